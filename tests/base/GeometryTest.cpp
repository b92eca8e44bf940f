#include "base/scene/Geometry.h"
#include "base/scene/Node.h"
#include "globals/Constants.h"

#include <gtest/gtest.h>
#include <thread>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

/// A box given by two opposite corners, with normals.
SmartPtr<Geometry> box(const Vector3& min, const Vector3& max) {
    SmartPtr<Geometry> geometry = new Geometry;
    geometry->getVertexDataRef() << Vertex(min, Vector3(1, 0, 0)) << Vertex(max, Vector3(1, 0, 0));
    geometry->getTriangleDataRef() << Triangle(0, 1, 0, Vector3(1, 0, 0));
    return geometry;
}

SmartPtr<MaterialLayer> layer(unsigned int textureCoordinateIndex) {
    return new MaterialLayer(new Material, textureCoordinateIndex);
}

void addChild(const SmartPtr<Geometry>& parent, const SmartPtr<Geometry>& child) {
    parent->addChildGeometry(child);
    child->setParentGeometry(parent.get());
}

} // namespace

TEST(Geometry, BoundsFollowTheVerticesOfTheWholeFamily) {
    const auto root = box(Vector3(10, 10, 10), Vector3(20, 20, 20));
    const auto child = box(Vector3(0, 12, 12), Vector3(15, 15, 15));
    const auto grandchild = box(Vector3(11, 11, 11), Vector3(12, 12, 12));
    addChild(root, child);
    addChild(child, grandchild);
    addChild(root, new Geometry); // has no vertices and no bounds
    EXPECT_EQ(root->getMin(), Vector3(0, 10, 10));

    grandchild->getVertexDataRef() << Vertex(Vector3(11, 50, 11), Vector3(1, 0, 0));
    EXPECT_EQ(root->getBBVertices()[2].getPoint(), Vector3(0, 20, 10));
    EXPECT_EQ(root->getMax(), Vector3(20, 50, 20));
    EXPECT_EQ(root->getBBVertices()[2].getPoint(), Vector3(0, 50, 10));

    EXPECT_TRUE(root->removeChildGeometryById(child->getObjectId()));
    EXPECT_FALSE(root->removeChildGeometryById(child->getObjectId()));
    EXPECT_EQ(root->getMin(), Vector3(10, 10, 10));
}

TEST(Geometry, AnEmptyChildReportsItsFirstVertices) {
    const auto root = box(Vector3(0, 0, 0), Vector3(1, 1, 1));
    const SmartPtr<Geometry> child = new Geometry;
    addChild(root, child);
    EXPECT_EQ(root->getMax(), Vector3(1, 1, 1));
    child->getVertexDataRef() << Vertex(Vector3(7, 0, 0));
    EXPECT_EQ(root->getMax(), Vector3(7, 1, 1));
}

TEST(Geometry, WithoutVerticesThereIsNoExtent) {
    const SmartPtr<Geometry> empty = new Geometry;
    addChild(empty, box(Vector3(1, 1, 1), Vector3(2, 2, 2)));
    EXPECT_EQ(empty->getMin(), Vector3());
    EXPECT_EQ(empty->getMax(), Vector3());
    Vector3 min, max;
    empty->getTransformedMinMax(Matrix4x4::IDENTITY, min, max);
    EXPECT_EQ(min.x(), FLOAT_INF);
    EXPECT_EQ(max.z(), FLOAT_NEG_INF);
}

TEST(Geometry, TurnedBoundsEncloseTheTurnedBox) {
    Matrix4x4 turn;
    turn.loadRotateZ(45);
    Vector3 min, max;
    box(Vector3(0, 0, 0), Vector3(1, 1, 1))->getTransformedMinMax(turn, min, max);
    const float half = std::sqrt(0.5f);
    EXPECT_EQ(min, Vector3(-half, 0, 0));
    EXPECT_EQ(max, Vector3(half, 2 * half, 1));
}

TEST(Geometry, TransformMovesPointsAndTurnsNormals) {
    const auto geometry = box(Vector3(0, 0, 0), Vector3(1, 2, 3));
    const auto child = box(Vector3(0, 0, 0), Vector3(1, 0, 0));
    addChild(geometry, child);
    Matrix4x4 turn;
    turn.loadRotateZ(90);
    geometry->transform(Matrix4x4(Translation(5, 0, 0)) * turn * Matrix4x4(Scaling(2, 1, 1)));

    EXPECT_EQ(geometry->getVertexDataRef()[1].getPoint(), Vector3(3, 2, 3));
    EXPECT_EQ(geometry->getVertexDataRef()[1].getNormal(), Vector3(0, 1, 0));
    EXPECT_EQ(geometry->getTriangleDataRef()[0].getNormal(), Vector3(0, 1, 0));
    EXPECT_EQ(child->getVertexDataRef()[1].getPoint(), Vector3(5, 2, 0));
    EXPECT_EQ(geometry->getMin(), Vector3(3, 0, 0));
}

TEST(Geometry, CopiesHaveEverythingOfTheirOwn) {
    const auto source = box(Vector3(0, 0, 0), Vector3(1, 1, 1));
    addChild(source, box(Vector3(0, 0, 0), Vector3(2, 2, 2)));
    source->addMaterialLayer(layer(1));
    source->setShadowCaster(false);
    source->getAttributeGroup("distance");
    Node node;
    node.setGeometry(source);

    const auto copy = source->createCopy();
    EXPECT_NE(copy->getObjectId(), source->getObjectId());
    EXPECT_EQ(copy->getParentNode(), nullptr);
    EXPECT_FALSE(copy->isShadowCaster());
    EXPECT_TRUE(copy->existAttributeGroup("distance"));
    ASSERT_EQ(copy->getNumChildGeometries(), 1u);
    EXPECT_EQ(copy->getChildGeometry(0)->getParentGeometry(), copy.get());
    EXPECT_NE(copy->getMaterial(0), source->getMaterial(0));

    copy->getChildGeometry(0)->transform(Matrix4x4(Scaling(10, 1, 1)));
    EXPECT_EQ(copy->getMax(), Vector3(20, 2, 2));
    EXPECT_EQ(source->getMax(), Vector3(2, 2, 2));
}

TEST(Geometry, AssignmentReplacesAndKeepsTheParents) {
    Node sourceNode, targetNode;
    const auto source = box(Vector3(0, 0, 0), Vector3(1, 1, 1));
    addChild(source, box(Vector3(0, 0, 0), Vector3(2, 2, 2)));
    source->addMaterialLayer(layer(0));
    sourceNode.setGeometry(source);
    {
        const auto target = source->createCopy();
        targetNode.setGeometry(target);
        const auto handle = target->getVertexDataRef();
        *target = *source;
        EXPECT_EQ(target->getNumChildGeometries(), 1u);
        EXPECT_EQ(target->getNumMaterialLayer(), 1u);
        EXPECT_EQ(target->getParentNode(), &targetNode);
        EXPECT_EQ(target->getMax(), Vector3(2, 2, 2));
        EXPECT_EQ(handle, target->getVertexDataRef());
        target->clear();
    }
    EXPECT_EQ(targetNode.getGeometry(), nullptr);
    EXPECT_EQ(sourceNode.getGeometry(), source);
}

TEST(Geometry, ThreadsCopyOneSharedGeometry) {
    const auto shared = box(Vector3(0, 0, 0), Vector3(1, 1, 1));
    addChild(shared, box(Vector3(0, 0, 0), Vector3(1, 1, 1)));
    shared->addMaterialLayer(layer(0));
    shared->getAttributeGroup("distance")["left"].setNumValue(1);
    std::atomic<int> failures{0};
    std::vector<std::thread> threads;
    for (int size = 1; size <= 8; ++size)
        threads.emplace_back([&, size] {
            for (int round = 0; round < 50; ++round) {
                const auto copy = shared->createCopy();
                copy->transform(Matrix4x4(Scaling(size, size, size)));
                if (copy->getMax() != Vector3(1, 1, 1) * float(size)) ++failures;
            }
        });
    for (std::thread& thread : threads)
        thread.join();
    EXPECT_EQ(failures, 0);
    EXPECT_EQ(shared->getMax(), Vector3(1, 1, 1));
}

TEST(Geometry, LayersAreFoundByTextureCoordinatesAndMaterialsByPosition) {
    const SmartPtr<Geometry> geometry = new Geometry;
    EXPECT_FALSE(geometry->addMaterialLayer(nullptr, false));
    EXPECT_FALSE(geometry->addMaterialLayer(new MaterialLayer, false));
    const auto second = layer(2);
    EXPECT_TRUE(geometry->addMaterialLayer(layer(5), false));
    EXPECT_TRUE(geometry->addMaterialLayer(second, false));
    EXPECT_EQ(geometry->getMaterialLayer(2), second);
    EXPECT_EQ(geometry->getMaterial(1), second->getMaterial());
    EXPECT_EQ(geometry->getMaterial(2), nullptr);
    EXPECT_TRUE(geometry->removeMaterialLayer(5));
    EXPECT_FALSE(geometry->layerExists(5));
}

TEST(Geometry, WhatOthersHoldOutlivesIt) {
    auto parent = box(Vector3(0, 0, 0), Vector3(1, 1, 1));
    const auto child = box(Vector3(0, 0, 0), Vector3(1, 1, 1));
    const auto shared = layer(0);
    addChild(parent, child);
    parent->addMaterialLayer(shared);
    parent = nullptr;
    EXPECT_EQ(child->getParentGeometry(), nullptr);
    EXPECT_NE(shared->getMaterial(), nullptr);
    child->transform(Matrix4x4(Scaling(2, 2, 2)));
    EXPECT_EQ(child->getMax(), Vector3(2, 2, 2));
}

TEST(Geometry, TransparencyComesFromFirstVertexAndFirstLayer) {
    const SmartPtr<Geometry> geometry = new Geometry;
    const SmartPtr<Material> material = new Material;
    material->setTransparencyTexture(new Texture);
    geometry->addMaterialLayer(new MaterialLayer(material, 0));
    EXPECT_FALSE(geometry->hasTransparency()); // nothing to see yet

    Vertex vertex;
    vertex.setColor(Color(1.0f, 1.0f, 1.0f, 1.0f));
    geometry->getVertexDataRef() << vertex;
    EXPECT_TRUE(geometry->hasTransparency());
    material->setTransparencyFactor(0);
    EXPECT_FALSE(geometry->hasTransparency());
    vertex.setColor(Color(1.0f, 1.0f, 1.0f, 0.5f));
    geometry->getVertexDataRef().setVertices({vertex});
    EXPECT_TRUE(geometry->hasTransparency());
}

TEST(Geometry, IntegrityMeansNormalsAndTextureCoordinates) {
    const SmartPtr<Geometry> geometry = new Geometry;
    geometry->getVertexDataRef() << Vertex(Vector3(1, 2, 3)) << Vertex(Vector3(4, 5, 6));
    geometry->checkGeometryIntegrity();
    EXPECT_TRUE(geometry->isIntegrityChecked());
    const Vertex vertex = geometry->getVertexDataRef()[1];
    EXPECT_EQ(vertex.getPoint(), Vector3(4, 5, 6));
    EXPECT_EQ(vertex.getNormal(), Vector3(0, 0, 1));
    EXPECT_EQ(vertex.getNumTexCoords(), 1u);
    geometry->getVertexDataRef().getVertexRef(0).setX(0);
    EXPECT_FALSE(geometry->isIntegrityChecked());
}
