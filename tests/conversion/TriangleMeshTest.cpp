#include "conversion/geometry/MeshUtilities.h"
#include "tests/conversion/models.h"

#include <gmock/gmock.h>
#include <lib3ds/mesh.h>
#include <memory>

using namespace Brenlix;
using CONVERSION::TriangleMesh;
using testing::ElementsAre;

namespace {

using Faces = std::vector<std::array<int, 3>>;

TriangleMesh meshOf(const Faces& faces) {
    TriangleMesh mesh;
    for (const auto& [a, b, c] : faces)
        mesh.InsertTriangle(a, b, c);
    return mesh;
}

Faces facesOf(const TriangleMesh& mesh) {
    Faces faces;
    for (const auto& [triangle, attribute] : mesh.GetTriangleMap())
        faces.push_back(triangle.v);
    return faces;
}

/// Writes a capital for each element that is created or destroyed, else a small letter.
struct Recording : TriangleMesh {
    void OnVertexInsert(int, bool created, void*&) override { calls += created ? 'V' : 'v'; }
    void OnVertexRemove(int, bool destroyed, void*) override { calls += destroyed ? 'V' : 'v'; }
    void OnEdgeInsert(const Edge&, bool created, void*&) override { calls += created ? 'E' : 'e'; }
    void OnEdgeRemove(const Edge&, bool destroyed, void*) override { calls += destroyed ? 'E' : 'e'; }
    void OnTriangleInsert(const Triangle&, bool created, void*&) override { calls += created ? "T " : "t "; }
    void OnTriangleRemove(const Triangle&, bool destroyed, void*) override {
        calls += destroyed ? "T " : "t ";
    }

    std::string calls;
};

} // namespace

TEST(TriangleMesh, TellsItsHooksWhatComesAndGoes) {
    Recording mesh;
    mesh.InsertTriangle(5, 2, 9);
    mesh.InsertTriangle(9, 5, 2);
    mesh.InsertTriangle(2, 5, 7);
    EXPECT_EQ(std::exchange(mesh.calls, {}), "VVVEEET vvveeet vvVeEET ");
    mesh.RemoveTriangle(2, 5, 9);
    mesh.RemoveTriangle(5, 2, 9);
    mesh.RemoveAllTriangles();
    EXPECT_EQ(mesh.calls, "vvVeEET VVVEEET ");
    EXPECT_EQ(mesh.GetVertexQuantity() + mesh.GetEdgeQuantity() + mesh.GetTriangleQuantity(), 0);
}

TEST(TriangleMesh, JoinsComponentsByEdgesOnly) {
    TriangleMesh mesh = meshOf({{2, 5, 6}, {0, 2, 3}, {0, 1, 2}});
    EXPECT_FALSE(mesh.IsConnected());
    EXPECT_FALSE(mesh.IsClosed());
    std::vector<int> starts;
    int* indices = nullptr;
    mesh.GetComponents(starts, indices);
    const std::unique_ptr<int[]> owner(indices);
    EXPECT_THAT(starts, ElementsAre(0, 6, 9));
    EXPECT_THAT(std::vector(indices, indices + 9), ElementsAre(0, 1, 2, 0, 2, 3, 2, 5, 6));

    int count = 0;
    mesh.RemoveComponent(count, indices);
    EXPECT_EQ(count, 6);
    EXPECT_TRUE(mesh.IsConnected());
    EXPECT_EQ(facesOf(*std::unique_ptr<TriangleMesh>(mesh.GetReversedOrderMesh())), (Faces{{2, 6, 5}}));

    std::vector<TriangleMesh*> components;
    EXPECT_FALSE(meshOf({{0, 1, 2}, {0, 1, 3}, {0, 1, 4}}).GetConsistentComponents(components));
}

TEST(TriangleMesh, DescribesItself) {
    int counts[3], maxima[3];
    float averages[3];
    meshOf({{0, 1, 2}, {0, 2, 3}})
        .GetStatistics(counts[0], counts[1], counts[2], averages[0], averages[1], averages[2], maxima[0],
                       maxima[1], maxima[2]);
    EXPECT_THAT(counts, ElementsAre(4, 5, 2));
    EXPECT_THAT(averages, ElementsAre(2.5f, 1.5f, 1.2f));
    EXPECT_THAT(maxima, ElementsAre(3, 2, 2));

    meshOf({{5, 2, 9}}).Print("mesh.txt");
    EXPECT_EQ(
        TESTS::readFile("mesh.txt").toStdString(),
        "vertex quantity = 3\nv<2> : e <2,5> <2,9> : t <2,9,5> \nv<5> : e <2,5> <5,9> : t <2,9,5> \n"
        "v<9> : e <2,9> <5,9> : t <2,9,5> \n\nedge quantity = 3\ne<2,5> : t <2,9,5> \ne<2,9> : t <2,9,5> \n"
        "e<5,9> : t <2,9,5> \n\ntriangle quantity = 1\nt<2,9,5>\n\n");
}

TEST(MeshUtilities, TurnsTheSoundFacesAlikeAndRemembersWhichTheyWere) {
    // A tetrahedron with one face turned, among a flat face, a repeated one and a third one at an edge.
    const Faces faces = {{4, 4, 7}, {0, 2, 1}, {0, 1, 2}, {0, 1, 3}, {0, 2, 3}, {1, 2, 3}, {0, 1, 9}};
    std::vector<Lib3dsFace> records(faces.size());
    for (size_t i = 0; i < faces.size(); ++i)
        std::copy(faces[i].begin(), faces[i].end(), records[i].points);
    Lib3dsMesh source{};
    source.faces = records.size();
    source.faceL = records.data();

    CONVERSION::MeshUtilities mesh;
    std::vector<TriangleMesh*> components;
    mesh.CorrectFaceWinding(&source);
    ASSERT_TRUE(mesh.GetConsistentComponents(components));
    ASSERT_EQ(components.size(), 1u);
    const std::unique_ptr<TriangleMesh> component(components.front());
    EXPECT_EQ(facesOf(mesh), (Faces{{0, 2, 1}, {0, 3, 2}, {0, 1, 3}, {1, 2, 3}}));
    EXPECT_EQ(facesOf(*component), facesOf(mesh));
    EXPECT_TRUE(mesh.IsClosed());
    EXPECT_EQ(mesh.GetData(0, 3, 2), reinterpret_cast<void*>(4));
    EXPECT_THAT(records[4].points, ElementsAre(0, 2, 3));

    mesh.ReverseFaceWinding(&source);
    EXPECT_THAT(records[4].points, ElementsAre(3, 2, 0));
}
