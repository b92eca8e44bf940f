// What a mesh costs beside a plain std::vector of structs: to fill, copy, transform and read back.

#include "base/scene/Geometry.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

/// Keeps freed memory in the process. Otherwise the time that the system takes to hand out fresh pages hides
/// everything else.
const bool keepsMemory = mallopt(M_MMAP_THRESHOLD, 1 << 30) && mallopt(M_TRIM_THRESHOLD, 1 << 30);

struct PlainVertex {
    Vector3 point;
    Vector3 normal;
    Vector2 texCoord;
};
using PlainMesh = std::vector<PlainVertex>;

Vector3 pointOf(unsigned int index) {
    return Vector3(static_cast<float>(index), 1, 2);
}

void fill(PlainMesh& mesh, unsigned int size) {
    for (unsigned int i = 0; i < size; ++i)
        mesh.push_back({pointOf(i), Vector3(0, 0, 1), Vector2(0.5f, 0.25f)});
}

void fill(Geometry& mesh, unsigned int size) {
    VertexDataRef vertices = mesh.getVertexDataRef();
    Vertex vertex(Vector3(), Vector3(0, 0, 1));
    vertex.addTexCoord(Vector2(0.5f, 0.25f));
    for (unsigned int i = 0; i < size; ++i) {
        vertex.setPoint(pointOf(i));
        vertices << vertex;
    }
    vertices << DataArrayRef::end;
}

void transform(PlainMesh& mesh, const Matrix4x4& matrix) {
    const Matrix4x4 normalMatrix = matrix.normalMatrix4x4();
    for (PlainVertex& vertex : mesh) {
        vertex.point = matrix * vertex.point;
        vertex.normal = (normalMatrix * vertex.normal).normalized();
    }
}

void transform(Geometry& mesh, const Matrix4x4& matrix) {
    mesh.transform(matrix);
}

float read(PlainMesh& mesh) {
    float sum = 0;
    for (const PlainVertex& vertex : mesh)
        sum += vertex.point * vertex.normal + vertex.texCoord.x();
    return sum;
}

float read(Geometry& mesh) {
    float sum = 0;
    const VertexDataRef vertices = mesh.getVertexDataRef();
    for (unsigned int i = 0; i < vertices.getNumVertices(); ++i) {
        const VertexRef vertex = vertices.getVertexRef(i);
        sum += vertex.getPoint() * vertex.getNormal() + vertex.getTexCoord(0).x();
    }
    return sum;
}

template<typename Mesh>
void fillMesh(benchmark::State& state) {
    for (auto _ : state) {
        Mesh mesh;
        fill(mesh, static_cast<unsigned int>(state.range(0)));
        benchmark::DoNotOptimize(mesh);
    }
}

template<typename Mesh>
void copyMesh(benchmark::State& state) {
    Mesh source;
    fill(source, static_cast<unsigned int>(state.range(0)));
    for (auto _ : state) {
        const Mesh copy(source);
        benchmark::DoNotOptimize(copy);
    }
}

template<typename Mesh>
void copyAndTransformMesh(benchmark::State& state) {
    Mesh source;
    fill(source, static_cast<unsigned int>(state.range(0)));
    Matrix4x4 turn;
    turn.loadRotateZ(30);
    for (auto _ : state) {
        Mesh copy(source);
        transform(copy, turn);
        benchmark::DoNotOptimize(copy);
    }
}

template<typename Mesh>
void readMesh(benchmark::State& state) {
    Mesh mesh;
    fill(mesh, static_cast<unsigned int>(state.range(0)));
    for (auto _ : state)
        benchmark::DoNotOptimize(read(mesh));
}

#define BENCHMARK_MESH(function)                                                                             \
    BENCHMARK_TEMPLATE(function, Geometry)                                                                   \
        ->Unit(benchmark::kMicrosecond)                                                                      \
        ->RangeMultiplier(10)                                                                                \
        ->Range(10000, 1000000);                                                                             \
    BENCHMARK_TEMPLATE(function, PlainMesh)                                                                  \
        ->Unit(benchmark::kMicrosecond)                                                                      \
        ->RangeMultiplier(10)                                                                                \
        ->Range(10000, 1000000)

BENCHMARK_MESH(fillMesh);
BENCHMARK_MESH(copyMesh);
BENCHMARK_MESH(copyAndTransformMesh);
BENCHMARK_MESH(readMesh);

} // namespace
