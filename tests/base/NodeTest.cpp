#include "base/scene/Node.h"
#include "globals/Exception.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

SmartPtr<Geometry> box(const Vector3& min, const Vector3& max) {
    SmartPtr<Geometry> geometry = new Geometry;
    geometry->getVertexDataRef() << Vertex(min) << Vertex(max);
    return geometry;
}

SmartPtr<Geometry> cube(float half) {
    return box(Vector3(-half, -half, -half), Vector3(half, half, half));
}

bool isEmpty(Node& node) {
    return node.getMin().x() == FLOAT_INF && node.getWorldMax().x() == FLOAT_NEG_INF;
}

} // namespace

TEST(Node, MatricesFollowEveryNodeAbove) {
    Node root, middle, leaf;
    root.attach(&middle);
    middle.attach(&leaf);
    leaf.setTranslation(Translation(1, 0, 0));
    EXPECT_EQ(leaf.getWorldMatrix() * Vector3(), Vector3(1, 0, 0));
    root.setRotation(Rotation(E_AO_XYZ, 0, 0, 90));
    middle.setTranslation(Translation(0, 0, 3));
    EXPECT_EQ(leaf.getWorldMatrix() * Vector3(), Vector3(0, 1, 3));
    EXPECT_TRUE(root.detach(&middle));
    EXPECT_EQ(leaf.getWorldMatrix() * Vector3(), Vector3(1, 0, 3));
}

TEST(Node, AParentsScalingIsUndoneUnlessReceived) {
    Node parent, child;
    parent.attach(&child);
    child.setScaling(Scaling(3, 3, 3));
    child.setTranslation(Translation(1, 1, 1));
    parent.setScaling(Scaling(2, 4, 2));
    EXPECT_EQ(child.getFullScaling(), Scaling(1.5, 0.75, 1.5));
    EXPECT_EQ(child.getWorldMatrix() * Vector3(1, 1, 1), Vector3(5, 7, 5));

    // The box of height 2 is 6 high instead of 24: it moves down by half of the 4.5 lost in the parent's
    // frame.
    child.setGeometry(cube(1));
    EXPECT_EQ(child.getFullTranslation(), Translation(1, 1 - 2.25, 1));

    child.setReceiveParentScaling(true);
    child.refresh();
    EXPECT_EQ(child.getFullScaling(), Scaling(3, 3, 3));
    EXPECT_EQ(child.getFullTranslation(), Translation(1, 1, 1));
    EXPECT_EQ(child.getWorldMatrix() * Vector3(1, 1, 1), Vector3(8, 16, 8));
}

TEST(Node, AParentsScalingIsUndoneWhicheverWayTheChildIsTurned) {
    Node parent, child;
    parent.attach(&child);
    parent.setScaling(Scaling(2, 1, 1));
    child.setTranslation(Translation(10, 0, 0));
    child.setScaling(Scaling(3, 1, 1));
    child.setRotation(Rotation(E_AO_XYZ, 0, 90, 0));
    const Vector3 end = child.getWorldMatrix() * Vector3(1, 0, 0);
    EXPECT_NEAR(end.distance(Vector3(20, 0, -3)), 0, 1e-5);
}

TEST(Node, AReceivingNodeKeepsItsScalingFromItsOwnChildren) {
    Node root, receiving, child;
    root.attach(&receiving);
    receiving.attach(&child);
    receiving.setReceiveParentScaling(true);
    EXPECT_EQ(child.getWorldMatrix(), Matrix4x4::IDENTITY);
    receiving.setScaling(Scaling(2, 2, 2));
    EXPECT_EQ(child.getWorldMatrix(), Matrix4x4::IDENTITY);
}

TEST(Node, AFlatParentCountsAsSlightlyThick) {
    Node parent, child;
    parent.attach(&child);
    for (const double factor : {0.0, 1e-6}) {
        parent.setScaling(Scaling(1, factor, -factor));
        EXPECT_NEAR(child.getFullScaling().yScale(), 1e5, 1e-3);
    }
    EXPECT_NEAR(child.getFullScaling().zScale(), -1e5, 1e-3);
}

TEST(Node, BoundsIncludeAllBelowInEachFrame) {
    Node root, child;
    EXPECT_TRUE(isEmpty(root));
    root.attach(&child);
    root.setTranslation(Translation(100, 0, 0));
    child.setTranslation(Translation(10, 0, 0));
    child.setGeometry(cube(1));
    EXPECT_EQ(child.getMin(), Vector3(-1, -1, -1));
    EXPECT_EQ(child.getNodeMin(), Vector3(9, -1, -1));
    EXPECT_EQ(child.getWorldMin(), Vector3(109, -1, -1));
    EXPECT_EQ(root.getMin(), Vector3(9, -1, -1));
    EXPECT_EQ(root.getNodeMax(), Vector3(111, 1, 1));

    // An empty geometry must not pull the bounds to its origin.
    root.setGeometry(new Geometry);
    EXPECT_EQ(root.getMin(), Vector3(9, -1, -1));
    EXPECT_EQ(root.getWorldMin(), Vector3(109, -1, -1));

    child.setRotation(Rotation(E_AO_XYZ, 0, 0, 45));
    EXPECT_NEAR(root.getWorldMax().y(), std::sqrt(2.0f), 1e-5);
    root.detach(&child);
    EXPECT_EQ(root.getWorldMin().x(), FLOAT_INF);

    Vector3 min(500, 500, 500), max(500, 500, 500);
    child.calculateMinMax(Matrix4x4(Scaling(2, 2, 2)), min, max);
    EXPECT_EQ(max, Vector3(2, 2, 2));
}

TEST(Node, ChangedVerticesShowAfterRefresh) {
    Node root, node;
    root.attach(&node);
    node.setGeometry(cube(1));
    EXPECT_EQ(root.getWorldMax(), Vector3(1, 1, 1));
    node.getGeometry()->transform(Matrix4x4(Scaling(3, 3, 3)));
    EXPECT_EQ(root.getWorldMax(), Vector3(1, 1, 1));
    node.refresh();
    EXPECT_EQ(root.getWorldMax(), Vector3(3, 3, 3));
}

TEST(Node, AttachRefusesWhatWouldNotBeATree) {
    Node top, middle, bottom, other;
    EXPECT_TRUE(top.attach(&middle));
    EXPECT_TRUE(middle.attach(&bottom));
    EXPECT_FALSE(top.attach(&middle));
    EXPECT_FALSE(top.attach(nullptr));
    EXPECT_FALSE(top.attach(&top));
    EXPECT_TRUE(other.attach(&middle)); // its parent now, but it still lies below `top`
    EXPECT_FALSE(bottom.attach(&top));
    EXPECT_FALSE(top.detach(&bottom));
}

TEST(Node, ADyingNodeLeavesAllThatListIt) {
    Node plan, room;
    {
        Node wall, plane;
        wall.attach(&plane);
        wall.setGeometry(cube(1));
        EXPECT_TRUE(plan.attach(&wall));
        EXPECT_TRUE(room.attach(&wall));
        EXPECT_EQ(wall.getParentNode(), &room);
        EXPECT_EQ(plan.getWorldMax(), Vector3(1, 1, 1));
        EXPECT_TRUE(plan.detach(&wall));
        EXPECT_EQ(wall.getParentNode(), nullptr);
        EXPECT_TRUE(plan.attach(&wall));
    }
    EXPECT_TRUE(isEmpty(plan));
    EXPECT_TRUE(isEmpty(room));
    plan.clear();

    Node child;
    {
        Node parent;
        parent.attach(&child);
    }
    EXPECT_EQ(child.getParentNode(), nullptr);
    child.refresh();
}

TEST(Node, AGeometryKnowsTheNodeThatShowsIt) {
    Node node, other;
    const auto geometry = cube(1);
    node.setGeometry(geometry);
    node.setGeometry(nullptr);
    EXPECT_EQ(geometry->getParentNode(), &node);
    other.setGeometry(geometry);
    node.removeGeometry();
    EXPECT_EQ(geometry->getParentNode(), &other);
    other.setGeometry(cube(2));
    EXPECT_EQ(geometry->getParentNode(), nullptr);

    Geometry* const heldByItsNode = other.getGeometry().get();
    heldByItsNode->clear();
    EXPECT_EQ(other.getGeometry(), nullptr);
}

TEST(Node, OneLevelOfDetailIsShown) {
    Node node;
    node.setLodGeometry(LOD_MIN_CUBE, cube(5));
    EXPECT_EQ(node.getGeometry(), nullptr);
    EXPECT_EQ(node.getLodNode(E_Lod(3)), nullptr);
    const auto shown = [&node](const E_Lod& level) { return node.getLodNode(level)->getVisibility(); };
    node.setLod(LOD_MIN_CUBE);
    EXPECT_FALSE(shown(FULL));
    EXPECT_TRUE(shown(LOD_MIN_CUBE));
    node.setLod(E_Lod(3));
    EXPECT_FALSE(shown(FULL) || shown(LOD_MIN_CUBE));
    node.setTranslation(Translation(1, 2, 3));
    EXPECT_EQ(node.getLodNode(FULL)->getWorldMatrix(), node.getWorldMatrix());
    EXPECT_EQ(Node(true).getWorldMatrix(), Matrix4x4::IDENTITY);
}

TEST(Node, ClearTakesTheSubtreeApart) {
    Node root, middle, leaf;
    root.attach(&middle);
    middle.attach(&leaf);
    for (Node* node : {&root, &middle, &leaf}) {
        node->setOperationStatus(Translation(1, 2, 3), Scaling(2, 2, 2), Rotation(E_AO_XYZ, 10, 20, 30));
        node->setGeometry(cube(1));
        node->setLod(LOD_MIN_CUBE);
        node->setVisibility(false);
    }
    root.clear();
    for (Node* node : {&root, &middle, &leaf}) {
        EXPECT_EQ(node->getParentNode(), nullptr);
        EXPECT_EQ(node->getWorldMatrix(), Matrix4x4::IDENTITY);
        EXPECT_EQ(node->getRotation().getAxisOrder(), E_AO_XYZ);
        EXPECT_EQ(node->getGeometry(), nullptr);
        EXPECT_EQ(node->getLod(), FULL);
        EXPECT_FALSE(node->getVisibility());
        EXPECT_TRUE(isEmpty(*node));
        node->setTranslation(Translation(1, 0, 0));
        EXPECT_EQ(node->getLodNode(FULL)->getWorldMatrix() * Vector3(), Vector3(1, 0, 0));
    }
}

TEST(Node, DistanceToTheParentIsMeasuredFromItsUpperFace) {
    Node parent, child;
    child.setReceiveParentScaling(true);
    child.setGeometry(cube(1));
    EXPECT_EQ(child.getDistanceToParentWS(false), 0.0);
    parent.attach(&child);
    parent.setGeometry(cube(5));
    parent.setScaling(Scaling(1, 2, 1));
    child.setTranslation(Translation(0, 5.7, 0));
    EXPECT_NEAR(child.getDistanceToParentWS(false), -0.6, 1e-5);
    child.setTranslation(Translation(0, 4.5, 0));
    EXPECT_NEAR(child.getDistanceToParentWS(false), -3.0, 1e-5);
    EXPECT_NEAR(child.getDistanceToParentWS(true), 1.0, 1e-5);
}

TEST(Node, ItTellsWhereItWouldBeInAnotherPose) {
    Node floor, table, vase;
    table.setGeometry(cube(5));
    table.setScaling(Scaling(1, 2, 1));
    vase.setGeometry(cube(1));
    floor.attach(&vase);
    const Matrix4x4 before = vase.getWorldMatrix();
    const Pose pose{&table, Translation(1, 7, 2), Rotation(E_AO_YXY, 0, 0, 30)};
    const Matrix4x4 expected = vase.getWorldMatrix(pose);
    const double distance = vase.getDistanceToParentWS(pose, false);
    EXPECT_EQ(vase.getWorldMatrix(), before);

    floor.detach(&vase);
    table.attach(&vase);
    vase.setTranslation(pose.translation);
    vase.setRotation(pose.rotation);
    EXPECT_EQ(vase.getWorldMatrix(), expected);
    EXPECT_EQ(vase.getDistanceToParentWS(false), distance);
}

TEST(Node, PointsChangeFrames) {
    Node parent, child, other;
    parent.attach(&child);
    parent.setRotation(Rotation(E_AO_XYZ, 0, 0, 90));
    child.setTranslation(Translation(1, 0, 0));
    other.setTranslation(Translation(0, 0, 5));
    EXPECT_EQ(transformNodeToWorldCoordinates(&child, Vector3(1, 0, 0)), Vector3(0, 2, 0));
    EXPECT_EQ(transformNodeToNodeCoordinates(&child, &other, Vector3(1, 0, 0)), Vector3(0, 2, -5));
    EXPECT_EQ(transformNodeToNodeCoordinates(&child, &child, Vector3(1, 2, 3)), Vector3(1, 2, 3));

    const auto failure = [](auto function) {
        try {
            function();
        } catch (const Exception& exception) {
            return std::string(exception.getDescription());
        }
        return std::string();
    };
    EXPECT_EQ(failure([&] { transformNodeToNodeCoordinates(&child, nullptr, Vector3()); }), "Node is NULL");
    other.setScaling(Scaling(0, 0, 1));
    EXPECT_EQ(failure([&] { transformWorldToNodeCoordinates(Vector3(), &other); }),
              "Could not invert the node matrix.");
}
