// What it costs to bring the surfaces of a building into the scene and to take them out again, beside the
// same meshes put into OGRE by hand, and to move them there. Every tenth surface is of glass.

#include "base/scene/Geometry.h"
#include "model/Plane.h"
#include "model/Wall.h"
#include "tests/support/OgreScene.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <benchmark/benchmark.h>

using namespace Brenlix;

namespace {

constexpr unsigned int NUM_ROWS = 10; ///< of vertices, and as many columns

SmartPtr<BASE::Geometry> surface(const SmartPtr<BASE::Material>& material) {
    const SmartPtr<BASE::Geometry> geometry = new BASE::Geometry;
    std::vector<BASE::Vertex> vertices;
    std::vector<BASE::Triangle> triangles;
    for (unsigned int i = 0; i < NUM_ROWS * NUM_ROWS; ++i) {
        const auto row = float(i / NUM_ROWS), column = float(i % NUM_ROWS);
        BASE::Vertex vertex({column * 10, 0, row * 10}, {0, 1, 0});
        vertex.addTexCoord({column, row});
        vertices.push_back(vertex);
        if (i < NUM_ROWS || i % NUM_ROWS == 0) continue;
        triangles.emplace_back(i, i - 1, i - NUM_ROWS);
        triangles.emplace_back(i - 1, i - NUM_ROWS - 1, i - NUM_ROWS);
    }
    geometry->getVertexDataRef().setVertices(vertices);
    geometry->getTriangleDataRef().setTriangles(triangles);
    geometry->addMaterialLayer(new BASE::MaterialLayer(material, 0));
    return geometry;
}

void perPlane(benchmark::State& state) {
    state.counters["per plane"] = benchmark::Counter(
        double(state.range(0)), benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}

/// A wall with many surfaces, which is not in the scene yet.
struct ManySurfaces {
    explicit ManySurfaces(int64_t number) {
        const SmartPtr<BASE::Material> plaster = new BASE::Material, glass = new BASE::Material;
        glass->setDiffuseColor({1.0f, 1.0f, 1.0f, 0.5f});
        for (int64_t i = 0; i < number; ++i) {
            const SmartPtr<MODEL::Plane> plane = new MODEL::Plane(wall, MODEL::E_PLANE_INNERWALL);
            plane->setGeometry(surface(i % 10 == 0 ? glass : plaster));
            wall->addPlane(plane);
        }
        WRAPPER::SceneRenderingManager::getInstance();
    }
    ~ManySurfaces() { ogre.scene.destroySceneNode(node); }

    const TESTS::OgreScene ogre;
    const SmartPtr<MODEL::Wall> wall = new MODEL::Wall;
    const SmartPtr<MODEL::Wall> parent = new MODEL::Wall; ///< anything that has a node
    Ogre::SceneNode* const node = ogre.scene.getRootSceneNode()->createChildSceneNode(parent->getObjectId());
};

void mapAndRemove(benchmark::State& state) {
    const ManySurfaces scene(state.range(0));
    WRAPPER::ForwardMapping& mapping = *WRAPPER::ForwardMapping::getInstance();
    for (auto _ : state) {
        if (!mapping.mapAndAddWall(scene.wall, scene.parent)) state.SkipWithError("not mapped");
        mapping.removeWall(scene.wall);
    }
    perPlane(state);
}

/// What follows each step of the mouse: of one surface among the others, or of all.
void move(benchmark::State& state, bool all) {
    const ManySurfaces scene(state.range(0));
    WRAPPER::ForwardMapping& mapping = *WRAPPER::ForwardMapping::getInstance();
    WRAPPER::UpdateMapping& update = *WRAPPER::UpdateMapping::getInstance();
    mapping.mapAndAddWall(scene.wall, scene.parent);
    const SmartPtr<MODEL::Plane> plane = scene.wall->getPlanes().front();
    double position = 0;
    for (auto _ : state) {
        BASE::Node& moved = all ? static_cast<BASE::Node&>(*scene.wall) : *plane;
        moved.setTranslation(BASE::Translation(++position, 0, 0));
        if (!(all ? update.updateWall(scene.wall, false) : update.updatePlane(plane, false)))
            state.SkipWithError("not updated");
    }
    mapping.removeWall(scene.wall);
    if (all) perPlane(state);
}

/// One buffer of positions, normals and texture coordinates, and one of indices.
Ogre::MeshPtr bareMesh(const std::string& name, const std::vector<float>& vertices,
                       const std::vector<uint16_t>& indices) {
    constexpr auto WRITE_ONLY = Ogre::HardwareBuffer::HBU_STATIC_WRITE_ONLY;
    Ogre::HardwareBufferManager& buffers = Ogre::HardwareBufferManager::getSingleton();
    const Ogre::MeshPtr mesh = Ogre::MeshManager::getSingleton().createManual(name, Ogre::RGN_DEFAULT);
    Ogre::SubMesh& part = *mesh->createSubMesh();
    part.useSharedVertices = false;
    part.vertexData = new Ogre::VertexData;
    part.vertexData->vertexCount = NUM_ROWS * NUM_ROWS;
    Ogre::VertexDeclaration& layout = *part.vertexData->vertexDeclaration;
    layout.addElement(0, 0, Ogre::VET_FLOAT3, Ogre::VES_POSITION);
    layout.addElement(0, 12, Ogre::VET_FLOAT3, Ogre::VES_NORMAL);
    layout.addElement(0, 24, Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES);
    const auto vertexBuffer = buffers.createVertexBuffer(32, part.vertexData->vertexCount, WRITE_ONLY);
    vertexBuffer->writeData(0, vertices.size() * sizeof(float), vertices.data(), true);
    part.vertexData->vertexBufferBinding->setBinding(0, vertexBuffer);
    part.indexData->indexCount = indices.size();
    part.indexData->indexBuffer =
        buffers.createIndexBuffer(Ogre::HardwareIndexBuffer::IT_16BIT, indices.size(), WRITE_ONLY);
    part.indexData->indexBuffer->writeData(0, indices.size() * sizeof(uint16_t), indices.data(), true);
    part.setMaterialName("BaseWhite");
    mesh->_setBounds({0, 0, 0, 100, 0, 100});
    mesh->buildTangentVectors(Ogre::VES_TANGENT, 0, 0, false, false, true);
    mesh->load();
    return mesh;
}

void byHand(benchmark::State& state) {
    const TESTS::OgreScene ogre;
    const SmartPtr<BASE::Geometry> source = surface(new BASE::Material);
    std::vector<float> vertices;
    for (const BASE::Vertex& vertex : source->getVertexDataRef().getVertices())
        vertices.insert(vertices.end(), {vertex.getPoint().x(), vertex.getPoint().y(), vertex.getPoint().z(),
                                         0, 1, 0, vertex.getTexCoord(0).x(), vertex.getTexCoord(0).y()});
    std::vector<uint16_t> indices;
    for (const BASE::Triangle& triangle : source->getTriangleDataRef().getTriangles())
        for (const unsigned int corner : {0, 1, 2})
            indices.push_back(uint16_t(triangle.getIndex(corner)));

    for (auto _ : state) {
        Ogre::SceneNode* const wall = ogre.scene.getRootSceneNode()->createChildSceneNode();
        std::vector<Ogre::Entity*> entities;
        for (int64_t i = 0; i < state.range(0); ++i) {
            const std::string name = "plane" + std::to_string(i);
            entities.push_back(ogre.scene.createEntity(name, bareMesh(name, vertices, indices)));
            wall->createChildSceneNode(name)->attachObject(entities.back());
        }
        for (Ogre::Entity* const entity : entities) {
            const Ogre::MeshPtr mesh = entity->getMesh();
            ogre.scene.destroySceneNode(entity->getParentSceneNode());
            ogre.scene.destroyEntity(entity);
            Ogre::MeshManager::getSingleton().remove(mesh);
        }
        ogre.scene.destroySceneNode(wall);
    }
    perPlane(state);
}

BENCHMARK(byHand)->Arg(100)->Arg(400)->Arg(1600)->Unit(benchmark::kMillisecond);
BENCHMARK(mapAndRemove)->Arg(100)->Arg(400)->Arg(1600)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(move, one, false)->Arg(100)->Arg(400)->Arg(1600)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(move, all, true)->Arg(100)->Arg(400)->Arg(1600)->Unit(benchmark::kMillisecond);

} // namespace
