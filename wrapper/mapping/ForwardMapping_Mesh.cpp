#include "base/scene/Geometry.h"
#include "globals/Exception.h"
#include "globals/logging/logging.h"
#include "globals/progress/StateHandler.h"
#include "model/EndStrip.h"
#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/GroundArea.h"
#include "model/ModelParser.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "widgets/Widget.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/MeshBuffers.h"
#include "wrapper/mapping/SkirtingListener.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/materials/SceneResources.h"
#include "wrapper/scene/SceneNames.h"

#include <Ogre.h>

namespace Brenlix::WRAPPER {

namespace {

/// What the exception that is being handled says.
std::string currentException(const char* unknown) {
    try {
        throw;
    } catch (const Ogre::Exception& exception) {
        return exception.getFullDescription();
    } catch (const Exception& exception) {
        return exception.getDescription();
    } catch (const std::exception& exception) {
        return exception.what();
    } catch (...) {
        return unknown;
    }
}

void discard(const Ogre::MeshPtr& mesh) {
    // OGRE frees the parts of a mesh only when it was loaded, and what failed never was.
    while (!mesh->getSubMeshes().empty())
        mesh->destroySubMesh(0);
    Ogre::MeshManager::getSingleton().remove(mesh);
}

/// One that is only half filled can't be drawn.
void destroySubMesh(Ogre::Mesh& mesh, const Ogre::SubMesh* subMesh) {
    const Ogre::Mesh::SubMeshList& all = mesh.getSubMeshes();
    const auto position = std::find(all.begin(), all.end(), subMesh);
    if (position != all.end()) mesh.destroySubMesh(static_cast<unsigned short>(position - all.begin()));
}

/// A mesh gets its bounds once everything else is in it.
bool isComplete(const Ogre::MeshPtr& mesh) {
    return !mesh->getSubMeshes().empty() && mesh->getBounds().isFinite();
}

/// The mesh of that name when it is complete, else an empty one.
Ogre::MeshPtr takeMesh(const std::string& name, const std::string& group) {
    constexpr auto WRITE_ONLY = Ogre::HardwareBuffer::HBU_STATIC_WRITE_ONLY;
    const auto take = [&] {
        return Ogre::static_pointer_cast<Ogre::Mesh>(
            Ogre::MeshManager::getSingleton()
                .createOrRetrieve(name, group, true, nullptr, nullptr, WRITE_ONLY, WRITE_ONLY, true, true)
                .first);
    };
    const Ogre::MeshPtr mesh = take();
    if (mesh->getSubMeshes().empty() || isComplete(mesh)) return mesh;
    discard(mesh);
    return take();
}

/// Where the largest triangle lies.
void findMirrorPlane(BASE::Material& mirror, BASE::Geometry& geometry) {
    const BASE::VertexDataRef vertices = geometry.getVertexDataRef();
    float largest = 0;
    for (const BASE::Triangle& triangle : geometry.getTriangleDataRef().getTriangles()) {
        const BASE::Vector3 corner = vertices.getVertex(triangle[0]).getPoint();
        const BASE::Vector3 normal = (vertices.getVertex(triangle[1]).getPoint() - corner)
                                         .cross(vertices.getVertex(triangle[2]).getPoint() - corner);
        if (normal.length() <= largest) continue;
        largest = normal.length();
        mirror.setMirrorNormal(normal);
        mirror.setMirrorPoint(corner);
    }
}

/// The picture in a mirror belongs to its material, and copies of a model share theirs.
void giveOwnMirrors(BASE::Geometry& part) {
    for (unsigned int i = 0; i < part.getNumMaterialLayer(); ++i) {
        if (!part.getMaterial(i) || !part.getMaterial(i)->isMirroring()) continue;
        if (part.getAllMaterialLayer()[i]->getRefCount() > 1) {
            std::vector<SmartPtr<BASE::MaterialLayer>> layers = part.getAllMaterialLayer();
            layers[i] = layers[i]->createCopy();
            part.setMaterialLayers(layers);
        }
        BASE::Material& mirror = *part.getMaterial(i);
        if (mirror.getMirrorNormal().length() == 0) findMirrorPlane(mirror, part);
    }
}

void placeMirrors(const SmartPtr<BASE::Geometry>& geometry, bool isFurniture, Ogre::SceneNode& node,
                  const std::string& mesh) {
    if (isFurniture) giveOwnMirrors(*geometry);
    for (const SmartPtr<BASE::MaterialLayer>& layer : geometry->getAllMaterialLayer()) {
        const SmartPtr<BASE::Material> material = layer->getMaterial();
        if (!material || !material->isMirroring()) continue;
        placeMirror(*material, node, mesh);
        break;
    }
    for (const SmartPtr<BASE::Geometry>& part : geometry->getAllChildGeometries())
        placeMirrors(part, isFurniture, node, mesh);
}

/// The progress bar of a floor plan counts the triangles that are in the scene.
void reportTriangles(unsigned int numTriangles) {
    ProgressStep* const step = StateHandler::getInstance()->getActiveStep();
    if (!step) return;
    const ProgressStep::E_ProgressType type = step->getStepType();
    if (type != ProgressStep::E_PGT_PERCENT && type != ProgressStep::E_PGT_STEPS) return;
    if (step->getNumberOfProgressBarSteps() == 0) step->setProgressBarSteps(numTriangles);
    const unsigned int done = step->getCurrentProgressBarStep() + numTriangles;
    step->setCurrentProgressBarStep(done);
    if (const unsigned int all = step->getNumberOfProgressBarSteps())
        step->setProgressStepProgress(static_cast<unsigned int>(100ull * done / all));
}

Ogre::MaterialPtr createGroundMaterial(const SmartPtr<BASE::Geometry>& geometry, bool transparent) {
    switch (groundKind(*geometry)) {
    case GroundKind::CONSTRUCTION:
        return MaterialGenerator(geometry, transparent).createConstructionPlaneMaterial();
    case GroundKind::AREA:
        return MaterialGenerator(geometry, transparent).createGroundPlaneMaterial();
    case GroundKind::NONE:
        break;
    }
    return nullptr;
}

/// Of the last layer that has a material which can be drawn.
Ogre::MaterialPtr createLayerMaterial(const BASE::Geometry& geometry, bool transparent, bool isOuterWall) {
    Ogre::MaterialPtr result;
    for (const SmartPtr<BASE::MaterialLayer>& layer : geometry.getAllMaterialLayer()) {
        const SmartPtr<BASE::Material> source = layer->getMaterial();
        if (!source) continue;
        Ogre::MaterialPtr material;
        if (isOuterWall) material = MaterialGenerator(source, transparent).createMaterial(true);
        if (!material) material = MaterialGenerator(source, transparent).createMaterial(false);
        if (material)
            result = material;
        else
            logError("Material: " + materialName(source->getObjectId()) +
                     " of Geomertry: " + geometry.getObjectId() + " could not be generated");
    }
    return result;
}

/// Without a material and colours of its own, a geometry wears what the next one above it wears.
void addInheritedLayer(BASE::Geometry& geometry) {
    const BASE::Geometry* parent = geometry.getParentGeometry();
    while (parent && parent->getNumMaterialLayer() == 0)
        parent = parent->getParentGeometry();
    if (parent) {
        const SmartPtr<BASE::MaterialLayer> layer = parent->getMaterialLayer(0);
        if (layer) geometry.addMaterialLayer(layer->createCopy());
        return;
    }
    const BASE::Color ambient(0.1f, 0.1f, 0.1f, 1.0f), blue(0.0f, 0.0f, 0.8f, 1.0f),
        black(0.0f, 0.0f, 0.0f, 1.0f);
    geometry.addMaterialLayer(new BASE::MaterialLayer(new BASE::Material(ambient, blue, black), 0));
}

/// Null for all but the faces of skirting boards.
const MODEL::EndStrip* boardWithFace(const BASE::BaseObject* object) {
    const auto* const plane = dynamic_cast<const MODEL::Plane*>(object);
    return plane ? dynamic_cast<const MODEL::EndStrip*>(plane->getParent()) : nullptr;
}

/// Until the user chooses something else for it, a board looks like the floor of its room. When that choice
/// is removed it wears the system's floor.
bool followsFloor(const MODEL::EndStrip& board, const BASE::Geometry& face) {
    const auto lookOf = [](const BASE::Geometry& geometry) {
        const SmartPtr<BASE::Material> material = geometry.getMaterial(0);
        const SmartPtr<BASE::Texture> pattern = material ? material->getDiffuseTexture() : nullptr;
        return std::pair(material ? material->getCatalogId() : "",
                         QString::fromStdString(pattern ? pattern->getFileName() : "").toLower());
    };
    const std::pair systemFloor(std::string(), QString("default_floor_diff.jpg"));
    if (lookOf(face) == systemFloor) return true;
    const SmartPtr<MODEL::Room> room = board.getParent() ? board.getParent()->getRoom() : nullptr;
    const SmartPtr<MODEL::Ground> ground = room ? room->getGround() : nullptr;
    if (!ground || ground->getPlanes().empty() || !ground->getPlanes().front()->getGeometry()) return false;
    return lookOf(face) == lookOf(*ground->getPlanes().front()->getGeometry());
}

/// Shows the mean colour of the textures. Boards are too narrow for the pattern of a floor: of a herringbone
/// they would show slanted pieces.
void makePlain(const Ogre::Material& material) {
    constexpr float SMALLEST_MIP_MAP = 14;
    for (Ogre::Technique* const technique : material.getTechniques())
        for (Ogre::Pass* const pass : technique->getPasses())
            for (Ogre::TextureUnitState* const unit : pass->getTextureUnitStates())
                if (unit->getContentType() == Ogre::TextureUnitState::CONTENT_NAMED)
                    unit->setTextureMipmapBias(SMALLEST_MIP_MAP);
}

bool isInnerWallOrReveal(const BASE::BaseObject* object) {
    const auto* const plane = dynamic_cast<const MODEL::Plane*>(object);
    if (!plane) return false;
    const MODEL::E_PlaneType type = plane->getPlaneType();
    return type == MODEL::E_PLANE_INNERWALL || type == MODEL::E_PLANE_INNERBOTTOMEXT ||
           type == MODEL::E_PLANE_INNERTOPEXT || type == MODEL::E_PLANE_INNERSIDEEXT;
}

/// Gives `result` the vertices of a surface that reaches a hair's breadth into those around it: a wall into
/// floor, ceiling and the next walls, a reveal out of its opening. Rounding moves each surface a little, and
/// the sky would show through single pixels where two of them meet.
void overlapNeighbours(BASE::Geometry& surface, BASE::VertexDataRef result) {
    constexpr float OVERLAP = 0.02f, TOLERANCE = 0.001f; // centimetres
    const BASE::Vector3 min = surface.getMin(), max = surface.getMax();
    const auto moved = [](float value, float low, float high) {
        if (high - low < TOLERANCE) return value; // across the surface
        return value < low + TOLERANCE ? value - OVERLAP : value > high - TOLERANCE ? value + OVERLAP : value;
    };
    result.setVertices(surface.getVertexDataRef().getVertices());
    for (unsigned int i = 0; i < result.getNumVertices(); ++i) {
        BASE::VertexRef vertex = result.getVertexRef(i);
        const BASE::Vector3 point = vertex.getPoint();
        vertex.setPoint({moved(point.x(), min.x(), max.x()), moved(point.y(), min.y(), max.y()),
                         moved(point.z(), min.z(), max.z())});
    }
}

/// Null when the renderer can't make one.
Ogre::MaterialPtr createMaterialOf(BASE::BaseObject* object, const SmartPtr<BASE::Geometry>& geometry,
                                   bool transparent) {
    if (auto* const widget = dynamic_cast<WIDGETS::Widget*>(object))
        return MaterialGenerator(widget, transparent, geometry).createWidgetMaterial();
    if (dynamic_cast<MODEL::GroundArea*>(object)) return createGroundMaterial(geometry, transparent);

    const auto* const plane = dynamic_cast<MODEL::Plane*>(object);
    const auto isPlane = [plane](MODEL::E_PlaneType type) { return plane && plane->getPlaneType() == type; };
    if (const Ogre::MaterialPtr material =
            createLayerMaterial(*geometry, transparent, isPlane(MODEL::E_PLANE_OUTERWALL))) {
        // The cut through a wall hides the top of a window that reaches up to it.
        if (isPlane(MODEL::E_PLANE_TOPWALL)) material->setDepthBias(1, 1);
        const MODEL::EndStrip* const board = boardWithFace(object);
        if (board && followsFloor(*board, *geometry)) makePlain(*material);
        return material;
    }
    if (geometry->getVertexDataRef().getVertexRef(0).hasColor())
        if (const Ogre::MaterialPtr material =
                MaterialGenerator(geometry, transparent).createMaterialFromVertexColor())
            return material;
    addInheritedLayer(*geometry);
    const SmartPtr<BASE::MaterialLayer> layer = geometry->getMaterialLayer(0);
    return layer ? MaterialGenerator(layer->getMaterial(), transparent).createMaterial(false) : nullptr;
}

} // namespace

bool ForwardMapping::mapAndAddGeometry(std::string nodeName, SmartPtr<BASE::Geometry> geometry,
                                       Ogre::SceneNode* node) {
    if (nodeName.empty() || !geometry || !node) return false;

    const Ogre::MeshPtr mesh = takeMesh(meshName(nodeName), m_meshGroup);
    TransparentMeshes transparent;
    if (!isComplete(mesh)) {
        if (!geometry->isIntegrityChecked()) geometry->checkGeometryIntegrity();
        placeMirrors(geometry, dynamic_cast<MODEL::Object*>(m_currentObject), *node, mesh->getName());
        const bool built = createSubMesh(geometry, mesh, transparent);
        if (built && !mesh->getSubMeshes().empty()) prepareMesh(geometry, mesh);

        // What could not be finished must not be found by the next mapping.
        if (!built || !isComplete(mesh)) discard(mesh);
        for (const auto& [part, castsShadows] : transparent)
            if (!isComplete(part) || (!built && !isInUse(part))) discard(part);
        if (!built) return false;
    }

    const auto addEntity = [&](const std::string& name, const Ogre::MeshPtr& shape, bool castsShadows) {
        if (!isComplete(shape)) return;
        Ogre::Entity* const entity = m_layout.scene.createEntity(name, shape);
        entity->setCastShadows(castsShadows);
        if (boardWithFace(m_currentObject)) entity->setListener(&SkirtingListener::getInstance());
        node->attachObject(entity);
    };
    try {
        addEntity(entityName(nodeName), mesh, geometry->isShadowCaster());
        for (const auto& [part, castsShadows] : transparent)
            addEntity(entityName(nodeName) + " " + part->getName(), part, castsShadows);
    } catch (const Ogre::InvalidParametersException& exception) {
        logError("An OGRE invalid parameter exception occured: " + exception.getFullDescription());
    } catch (const Ogre::FileNotFoundException& exception) {
        logError("An OGRE file not found exception occured: " + exception.getFullDescription());
    } catch (const std::exception& exception) {
        logError(std::string("A standard exception occured: ") + exception.what());
    } catch (...) {
        logError("An unknown exception occured.");
    }
    return true;
}

bool ForwardMapping::createSubMesh(SmartPtr<BASE::Geometry> geometry, Ogre::MeshPtr mesh,
                                   TransparentMeshes& transparent) {
    if (!mesh || !geometry) return false;

    Ogre::MeshPtr target = mesh;
    Ogre::SubMesh* subMesh = nullptr;
    try {
        const bool isTransparent = geometry->hasTransparency();
        if (isTransparent) {
            target = takeMesh(geometry->getObjectId(), m_meshGroup);
            transparent.emplace_back(target, geometry->isShadowCaster());
        }
        const bool isShared = isTransparent && isComplete(target); // another node shows it already
        const BASE::VertexDataRef vertices = geometry->getVertexDataRef();
        const BASE::TriangleDataRef triangles = geometry->getTriangleDataRef();
        if (!isShared) {
            subMesh = target->createSubMesh(geometry->getObjectId());
            subMesh->useSharedVertices = false;
            subMesh->vertexData = new Ogre::VertexData;
            if (vertices.getNumVertices() == 0) return false;
            if (!isFinite(toOgre(geometry->getMin())) || !isFinite(toOgre(geometry->getMax())))
                throw std::domain_error(geometry->getObjectId() + " reaches to infinity.");
            BASE::VertexData larger;
            const bool overlaps = isInnerWallOrReveal(m_currentObject);
            if (overlaps) overlapNeighbours(*geometry, larger.getVertexDataRef());
            MeshBuffers ownBuffers;
            (m_buffers ? *m_buffers : ownBuffers)
                .fill(*subMesh, overlaps ? larger.getVertexDataRef() : vertices, triangles);
        }
        reportTriangles(triangles.getNumTriangles());

        for (const SmartPtr<BASE::Geometry>& child : geometry->getAllChildGeometries())
            if (child->getVertexDataRef().getNumVertices() > 0) createSubMesh(child, mesh, transparent);

        if (isShared) return true;
        const Ogre::MaterialPtr material = createMaterialOf(m_currentObject, geometry, isTransparent);
        if (!material) return false;
        subMesh->setMaterial(material);
        if (!isTransparent) return true;
        prepareMesh(geometry, target);
        // What stands behind has to be drawn first. The nodes don't tell: surfaces lie far from theirs.
        subMesh->extremityPoints = {target->getBounds().getCenter()};
        return true;
    } catch (...) {
        logError(currentException("Unknown exception."));
        destroySubMesh(*target, subMesh);
        return false;
    }
}

void ForwardMapping::prepareMesh(SmartPtr<BASE::Geometry> geometry, Ogre::MeshPtr mesh) {
    const Ogre::Vector3 min = toOgre(geometry->getMin());
    mesh->_setBounds(Ogre::AxisAlignedBox(min, toOgre(geometry->getMax())));
    mesh->_setBoundingSphereRadius(mesh->getBounds().getCenter().distance(min));
    mesh->load();
}

bool ForwardMapping::mapAndAddMaterial(std::vector<SmartPtr<BASE::MaterialLayer>> layers) {
    if (layers.empty()) return true;
    const SmartPtr<BASE::Material> material = layers.front() ? layers.front()->getMaterial() : nullptr;
    if (material)
        MaterialGenerator(material, material->getDiffuseColor().alphaF() < 1.0f).createMaterial(false);
    return true;
}

unsigned int ForwardMapping::getNumTriangles(SmartPtr<MODEL::Floorplan> floorplan) {
    unsigned int count = 0;
    const auto add = [&count](const BASE::Node& node) {
        for (const E_Lod level : {FULL, LOD_MIN_CUBE})
            if (const SmartPtr<BASE::Geometry> geometry = node.getLodGeometry(level))
                count += geometry->getNumAllTriangles();
    };
    MODEL::ModelParser parser(floorplan);
    parser.parse();
    for (const SmartPtr<MODEL::Object>& object : parser.getFoundObjects())
        add(*object);
    for (const SmartPtr<MODEL::Plane>& plane : parser.getFoundPlanes())
        add(*plane);
    return count;
}

} // namespace Brenlix::WRAPPER
