#include "base/math/Edge.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

using VertexPtr = SmartPtr<EdgeConnectionVertex>;

} // namespace

TEST(Edge, EqualsWhatJoinsTheSameVerticesAlongTheSameCurve) {
    const VertexPtr a(new EdgeConnectionVertex(1)), b(new EdgeConnectionVertex(2, {1, 0, 0}));
    const VertexPtr twin(new EdgeConnectionVertex(3, {1, 0, 0}));
    const auto edge = [](const VertexPtr& start, const VertexPtr& end, int degree,
                         std::vector<Vector3> points) {
        Edge result(7, start, end, degree);
        result.setControlPoints(points);
        return result;
    };
    EXPECT_TRUE(*b == *twin);
    EXPECT_TRUE(edge(a, b, 1, {{1, 1, 1}}) == edge(a, b, 1, {{2, 2, 2}}));
    EXPECT_FALSE(edge(a, b, 1, {}) == edge(a, twin, 1, {}));
    EXPECT_FALSE(edge(a, b, 1, {}) == edge(b, a, 1, {}));
    EXPECT_FALSE(edge(a, b, 1, {}) == edge(a, b, 3, {}));
    EXPECT_TRUE(edge(a, b, 3, {{1, 1, 1}}) == edge(a, b, 3, {{1.0005f, 1, 1}}));
    EXPECT_FALSE(edge(a, b, 3, {{1, 1, 1}}) == edge(a, b, 3, {{2, 1, 1}}));
    EXPECT_FALSE(edge(a, b, 3, {{1, 1, 1}}) == edge(a, b, 3, {{1, 1, 1}, {2, 2, 2}}));
}

TEST(Edge, OutlineDiesWithItsNeighbourLists) {
    VertexPtr vertex(new EdgeConnectionVertex(1));
    const int before = vertex->getObjCount();
    {
        const SmartPtr<Edge> edge(new Edge(1, vertex, new EdgeConnectionVertex(2), 1));
        const SmartPtr<Edge> other(new Edge(2, nullptr, vertex, 1));
        vertex->addNeighbour(edge);
        vertex->setNeighbours(edge, other); // adds
        edge->getEndVertex()->addNeighbour(edge);
        EXPECT_EQ(vertex->getNeighbours().size(), 3u);
        edge->getEndVertex()->setNeighbours({});
    }
    EXPECT_EQ(vertex->getObjCount(), before + 3);

    // The edges hold the last pointers to the vertex whose list is emptied.
    EdgeConnectionVertex* const last = vertex.get();
    vertex = nullptr;
    last->setNeighbours({});
    EXPECT_EQ(SmartPtr<Edge>(new Edge(3))->getObjCount(), before);
}
