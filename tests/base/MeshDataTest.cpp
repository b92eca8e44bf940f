#include "base/math/Matrix4x4.h"
#include "base/mesh/DataArrayListener.h"
#include "base/mesh/LineData.h"
#include "base/mesh/TriangleData.h"
#include "base/mesh/VertexData.h"

#include <gtest/gtest.h>
#include <memory>
#include <thread>

using namespace Brenlix::BASE;

namespace {

/// Shows where the elements are stored.
struct OpenVertexData : VertexData {
    using VertexData::getElementPtr;
};

struct CountingListener : DataArrayListener {
    void onDataChanged() override { ++changes; }
    int changes = 0;
};

Vertex fullVertex(float x, unsigned int numTexCoords = 2) {
    Vertex vertex(Vector3(x, 2, 3), Vector3(0, 0, 1), Color(0.1f, 0.2f, 0.3f, 0.4f));
    for (unsigned int i = 0; i < numTexCoords; ++i)
        vertex.addTexCoord(Vector2(x, float(i)));
    return vertex;
}

std::vector<Vertex> points(unsigned int count) {
    std::vector<Vertex> vertices;
    for (unsigned int i = 0; i < count; ++i)
        vertices.emplace_back(Vector3(float(i), 0, 0));
    return vertices;
}

} // namespace

TEST(MeshData, VerticesComeBackAsTheyWere) {
    Vertex colored(Vector3(1, 2, 3));
    colored.setColor(Color(0.1f, 0.2f, 0.3f, 0.4f));
    const Vertex cases[] = {Vertex(Vector3(1, 2, 3)), Vertex(Vector3(1, 2, 3), Vector3(0, 1, 0)), colored,
                            fullVertex(5), fullVertex(5, 255)};
    for (const Vertex& vertex : cases) {
        VertexData data;
        EXPECT_TRUE(data.addVertex(vertex));
        EXPECT_TRUE(data.addVertex(vertex));
        EXPECT_EQ(data.getNumVertices(), 2u);
        EXPECT_EQ(data[1], vertex);

        const VertexRef reference = data.getVertexDataRef().getVertexRef(1);
        EXPECT_EQ(reference.getPoint(), vertex.getPoint());
        EXPECT_EQ(reference.hasNormal(), vertex.hasNormal());
        EXPECT_EQ(reference.getNormal(), vertex.getNormal());
        EXPECT_EQ(reference.getTexCoords(), vertex.getTextureCoordinates());
    }
}

TEST(MeshData, TheFirstVertexDecidesWhatAllCarry) {
    VertexData data;
    EXPECT_TRUE(data.addVertex(fullVertex(1)));
    EXPECT_FALSE(data.addVertex(fullVertex(1, 1)));
    EXPECT_FALSE(data.addVertex(fullVertex(1, 2 + 256)));
    EXPECT_FALSE(data.addVertex(Vertex(Vector3())));
    EXPECT_EQ(data.getNumVertices(), 1u);

    data.setVertices({fullVertex(1), fullVertex(2), Vertex(Vector3())});
    EXPECT_EQ(data.getNumVertices(), 0u);
    EXPECT_FALSE(data.hasNormal());
    EXPECT_FALSE(data.addVertex(fullVertex(1, 256)));
    EXPECT_TRUE(data.addVertex(Vertex(Vector3())));
}

TEST(MeshData, ListsAreStreamedWholeOrNotAtAll) {
    VertexData data;
    auto handle = data.getVertexDataRef();
    handle << std::vector<Vertex>{fullVertex(0), fullVertex(1)};
    handle << std::vector<Vertex>{fullVertex(2), Vertex(Vector3())};
    handle << std::vector<Vertex>{fullVertex(2)} << fullVertex(3) << DataArrayRef::end;
    ASSERT_EQ(data.getNumVertices(), 4u);
    for (unsigned int i = 0; i < 4; ++i)
        EXPECT_EQ(data[i], fullVertex(float(i)));
}

TEST(MeshData, TrianglesHaveNormalsAllOrNone) {
    TriangleData data;
    EXPECT_TRUE(data.addTriangle(Triangle(0, 1, 2, Vector3(0, 1, 0))));
    EXPECT_FALSE(data.addTriangle(Triangle(0, 1, 2)));
    ASSERT_EQ(data.getNumTriangles(), 1u);

    TriangleRef reference = data.getTriangleDataRef().getTriangleRef(0);
    reference.setIndex(2, 7);
    reference.setNormal(Vector3(1, 0, 0));
    EXPECT_EQ(data.getTriangle(0), Triangle(0, 1, 7));
    EXPECT_EQ(data.getTriangle(0).getNormal(), Vector3(1, 0, 0));

    Triangle turned(1, 2, 3);
    turned.invert();
    EXPECT_EQ(turned, Triangle(3, 2, 1));
    EXPECT_TRUE(turned.hasNormal());
}

TEST(MeshData, VerticesTurnWithTheirNormals) {
    Matrix4x4 turn;
    turn.loadRotateZ(90);
    Vertex vertex(Vector3(1, 0, 0), Vector3(0.6f, 0.8f, 0));
    vertex.transform(Matrix4x4(Translation(0, 0, 5)) * turn * Matrix4x4(Scaling(2, 1, 1)));
    EXPECT_EQ(vertex.getPoint(), Vector3(0, 2, 5));
    EXPECT_EQ(vertex.getNormal(), Vector3(-0.8f, 0.3f, 0).normalized());
}

TEST(MeshData, LinesComeBackAlsoAfterClear) {
    LineData data;
    Line line(3, 4);
    EXPECT_EQ(line.getColor(), Color(1.0f, 0.0f, 0.0f, 1.0f));
    line.setLineThickness(2.5f);
    for (int round = 0; round < 2; ++round) {
        data.addLine(Line());
        data.addLine(line);
        EXPECT_EQ(data.getLine(1)[1], 4u);
        EXPECT_EQ(data.getLine(1).getLineThickness(), 2.5f);
        EXPECT_EQ(data.getLineDataRef().getLineRef(1).getColor(), line.getColor());
        data.clear();
    }
}

TEST(MeshData, CopiesShareTheirBytesUntilOneWrites) {
    OpenVertexData source;
    source.setVertices(points(3000));
    OpenVertexData copy = source;
    OpenVertexData copyOfCopy = copy;
    EXPECT_EQ(source.getElementPtr(0), copyOfCopy.getElementPtr(0));

    copy.getVertexDataRef().getVertexRef(2999).setX(-1);
    EXPECT_NE(source.getElementPtr(0), copy.getElementPtr(0));
    EXPECT_EQ(source.getElementPtr(0), copyOfCopy.getElementPtr(0));
    EXPECT_EQ(copy[2999].getPoint().x(), -1);
    EXPECT_EQ(source[2999].getPoint().x(), 2999);

    // The last holder writes in place.
    copyOfCopy.clear();
    const unsigned char* const place = source.getElementPtr(0);
    source.getVertexDataRef().getVertexRef(0).setX(5);
    EXPECT_EQ(source.getElementPtr(0), place);
}

TEST(MeshData, ReferencesFollowTheirElement) {
    VertexData data;
    data.setVertices(points(1500));
    auto handle = data.getVertexDataRef();
    VertexRef reference = handle.getVertexRef(1023);
    const VertexRef other = handle.getVertexRef(1024);
    EXPECT_EQ(reference, handle.getVertexRef(1023));
    EXPECT_NE(reference, other);

    for (int i = 0; i < 5000; ++i)
        handle << Vertex(Vector3());
    reference.setY(1);
    EXPECT_EQ(data[1023].getPoint(), Vector3(1023, 1, 0));

    const VertexData copy = data; // takes over the bytes that the reference has pointed to up to now
    reference.setY(2);
    handle << DataArrayRef::end;
    reference.setZ(3);
    EXPECT_EQ(data[1023].getPoint(), Vector3(1023, 2, 3));
    EXPECT_EQ(copy[1023].getPoint(), Vector3(1023, 1, 0));
    EXPECT_EQ(other.x(), 1024);
}

TEST(MeshData, ReferencesEndWithTheirDataAndHandlesWithTheArray) {
    auto data = std::make_unique<VertexData>();
    data->setVertices(points(2));
    const auto handle = data->getVertexDataRef();
    const VertexRef old = handle.getVertexRef(0);
    data->setVertices(points(2));
    EXPECT_NE(old, old);
    EXPECT_EQ(handle, data->getVertexDataRef());

    const VertexRef reference = handle.getVertexRef(0);
    EXPECT_EQ(reference, reference);
    data = std::make_unique<VertexData>(); // may well stand at the same address
    data->setVertices(points(2));
    EXPECT_NE(reference, reference);
    EXPECT_NE(handle, handle);
    EXPECT_NE(handle, data->getVertexDataRef());
}

TEST(MeshData, TheListenerHearsOfEveryChange) {
    CountingListener listener;
    VertexData data;
    data.setDataArrayListener(&listener);
    const auto hears = [&](auto change) {
        const int before = listener.changes;
        change();
        return listener.changes > before;
    };
    EXPECT_TRUE(hears([&] { data.setVertices(points(2)); }));
    EXPECT_TRUE(hears([&] { data.addVertex(Vertex(Vector3())); }));
    EXPECT_TRUE(hears([&] { data.getVertexDataRef().getVertexRef(0).setX(1); }));
    EXPECT_TRUE(hears([&] { data.clear(); }));
    EXPECT_FALSE(hears([&] { VertexData(data).setVertices(points(2)); }));
}

TEST(MeshData, ThreadsCopyReadAndChangeOneSharedMesh) {
    VertexData source;
    source.setVertices(points(2000));
    std::vector<std::thread> threads;
    std::atomic<int> failures{0};
    for (int thread = 0; thread < 8; ++thread)
        threads.emplace_back([&, thread] {
            for (int round = 0; round < 50; ++round) {
                VertexData copy = source;
                copy.getVertexDataRef().getVertexRef(7).setY(float(thread));
                const bool good = copy[7].getPoint() == Vector3(7, float(thread), 0) &&
                                  source.getVertexDataRef().getVertexRef(7).getPoint() == Vector3(7, 0, 0);
                if (!good) ++failures;
            }
        });
    for (std::thread& thread : threads)
        thread.join();
    EXPECT_EQ(failures, 0);
}
