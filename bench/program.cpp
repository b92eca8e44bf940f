// What the running program costs: its start and its memory beside those of a bare program, and the processor
// time that it takes while nobody touches it.

#include "tests/journeys/Journey.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QThread>
#include <benchmark/benchmark.h>
#include <ctime>

using namespace Brenlix;
using namespace TESTS::PLACES;

namespace {

/// That a process has used so far, in seconds.
double processorTime(const QProcess& process) {
    clockid_t clock{};
    timespec time{};
    if (clock_getcpuclockid(pid_t(process.processId()), &clock) != 0 || clock_gettime(clock, &time) != 0)
        throw std::runtime_error("The system doesn't tell the processor time of the program.");
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

/// In MiB.
double residentMemory(const QProcess& process) {
    QFile status(QString("/proc/%1/status").arg(process.processId()));
    if (status.open(QIODevice::ReadOnly))
        for (const QByteArray& line : status.readAll().split('\n'))
            if (line.startsWith("VmRSS:")) return line.simplified().split(' ').at(1).toDouble() / 1024;
    throw std::runtime_error("The system doesn't tell the memory of the program.");
}

class User : TESTS::Journey {
public:
    struct Cost {
        double seconds, memory;
    };

    ~User() override { kill(); }

    /// Until the window shows the 3D view with the empty plan and takes input.
    Cost startProgram() {
        return costOf([this] {
            start();
            waitUntil("the plan", [this] { return viewColor() != Qt::black; });
        });
    }

    /// Until the window shows a 3D view, all blue. See "program/bare.cpp".
    Cost startBareProgram() {
        return costOf([this] {
            m_program.start(QCoreApplication::applicationDirPath() + "/bare-program", QStringList());
            waitUntil("the bare view", [this] { return viewColor() == Qt::blue; });
        });
    }

    void buildRoom(QPoint mode) {
        start();
        drawRoom();
        if (mode != PLAN_MODE) chooseMode(mode);
        saveAs("Zuhause");
    }

    /// In seconds.
    double timeOfRest(int seconds) {
        const double before = processorTime(m_program);
        QThread::sleep(seconds);
        return processorTime(m_program) - before;
    }

    using Journey::kill;
    using Journey::quit;

private:
    template<typename Start>
    Cost costOf(Start start) {
        QElapsedTimer time;
        time.start();
        start();
        return {double(time.nsecsElapsed()) / 1e9, residentMemory(m_program)};
    }
    QColor viewColor() const { return m_desktop.picture().pixelColor(VIEW.center()); }
    void TestBody() override {}
};

/// In milliseconds and MiB, each beside that of the bare program.
void start(benchmark::State& state) {
    User user;
    user.startProgram(); // fills the caches
    user.quit();
    double bareTime = 0, memory = 0, bareMemory = 0;
    for (auto _ : state) {
        const User::Cost cost = user.startProgram();
        user.quit();
        const User::Cost bare = user.startBareProgram();
        user.kill();
        state.SetIterationTime(cost.seconds);
        bareTime += bare.seconds * 1000;
        memory += cost.memory;
        bareMemory += bare.memory;
    }
    state.counters["beside"] = {bareTime, benchmark::Counter::kAvgIterations};
    state.counters["memory"] = {memory, benchmark::Counter::kAvgIterations};
    state.counters["memory beside"] = {bareMemory, benchmark::Counter::kAvgIterations};
}
BENCHMARK(start)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

void rest(benchmark::State& state, QPoint mode) {
    constexpr int SECONDS = 5;
    User user;
    user.buildRoom(mode);
    while (user.timeOfRest(SECONDS) > 0.5) {
    } // the picture of full quality is yet to come, and messages are yet to go
    for (auto _ : state)
        state.SetIterationTime(user.timeOfRest(SECONDS));
    state.counters["beside"] = SECONDS * 1000;
    user.quit();
}
BENCHMARK_CAPTURE(rest, plan, PLAN_MODE)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(rest, surfaces, SURFACE_MODE)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(rest, furnishing, FURNISHING_MODE)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv) {
    const TESTS::TestHome home;
    const QCoreApplication application(argc, argv);
    QCoreApplication::setOrganizationName("brenlix");
    QCoreApplication::setApplicationName("brenlix 3D-Reviziz");
    benchmark::Initialize(&argc, argv);
    try {
        benchmark::RunSpecifiedBenchmarks();
    } catch (const std::exception& failure) { // caught, so that the program and its screen go as well
        qCritical("%s", failure.what());
        return EXIT_FAILURE;
    }
}
