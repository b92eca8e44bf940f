// What a crowd of scene nodes costs, beside the bare arithmetic for the same number of boxes.

#include "base/scene/Node.h"

#include <benchmark/benchmark.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

SmartPtr<Geometry> box() {
    SmartPtr<Geometry> geometry = new Geometry;
    geometry->getVertexDataRef() << Vertex(Vector3(-1, -1, -1)) << Vertex(Vector3(1, 1, 1));
    return geometry;
}

/// Nodes without a parent, each with a geometry.
std::vector<std::unique_ptr<Node>> makeNodes(int64_t count) {
    std::vector<std::unique_ptr<Node>> nodes;
    for (int64_t i = 0; i < count; ++i) {
        nodes.push_back(std::make_unique<Node>(Translation(double(i), 0, 0), Scaling(), Rotation()));
        nodes.back()->setGeometry(box());
    }
    return nodes;
}

void bareBoxes(benchmark::State& state) {
    std::vector<Matrix4x4> matrices(state.range(0));
    for (auto _ : state) {
        Vector3 min, max;
        for (const Matrix4x4& matrix : matrices)
            for (int corner = 0; corner < 8; ++corner) {
                const Vector3 point = matrix * Vector3(corner & 1, corner & 2, corner & 4);
                min.setMinimum(point);
                max.setMaximum(point);
            }
        benchmark::DoNotOptimize(min);
        benchmark::DoNotOptimize(max);
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}

void attachAndReadBounds(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        {
            const auto nodes = makeNodes(state.range(0));
            Node root;
            state.ResumeTiming();
            for (const auto& node : nodes)
                root.attach(node.get());
            benchmark::DoNotOptimize(root.getWorldMax());
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}

/// As when the user drags what carries all the others.
void moveAndReadBounds(benchmark::State& state) {
    const auto nodes = makeNodes(state.range(0));
    Node root;
    for (const auto& node : nodes)
        root.attach(node.get());
    double x = 0;
    for (auto _ : state) {
        root.setTranslation(Translation(++x, 0, 0));
        benchmark::DoNotOptimize(root.getWorldMax());
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}

BENCHMARK(bareBoxes)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);
BENCHMARK(attachAndReadBounds)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);
BENCHMARK(moveAndReadBounds)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

} // namespace
