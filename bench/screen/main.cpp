#include "tests/support/OgreScene.h"
#include "tests/support/TestHome.h"

#include <QApplication>
#include <benchmark/benchmark.h>

/// For measurements that draw: see "bench/CMakeLists.txt".
int main(int argc, char** argv) {
    const Brenlix::TESTS::TestHome home;
    const Brenlix::TESTS::TestScreen screen;
    const QApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    Brenlix::TESTS::OgreScene::close();
}
