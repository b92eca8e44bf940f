// What the trail of risky steps costs: a bracketed step writes the settings twice, once before it begins and
// once after it ended. Beside it one plain write, through our settings and by Qt alone.

#include "globals/errorcodes/PECScopedPusher.h"
#include "globals/settings/ConfigManager.h"

#include <QSettings>
#include <QTemporaryDir>
#include <benchmark/benchmark.h>

using namespace Brenlix;

namespace {

/// Settings of its own, away from the user's.
ConfigManager* config() {
    static const QTemporaryDir home;
    qputenv("XDG_DATA_HOME", QFile::encodeName(home.path()));
    return ConfigManager::getInstance();
}

void bracketedSteps(benchmark::State& state) {
    config();
    for (auto _ : state)
        for (int i = 0; i < state.range(0); ++i)
            const PECScopedPusher step(E_PEC_UPDATE_RENDER_IMAGES);
}

void settingsWrites(benchmark::State& state) {
    for (auto _ : state)
        for (int i = 0; i < state.range(0); ++i)
            config()->setSetting("Application", "pec", i);
}

void bareSettingsWrites(benchmark::State& state) {
    QSettings settings(config()->getPath(E_PT_SETTINGS) + "bare.ini", QSettings::IniFormat);
    for (auto _ : state)
        for (int i = 0; i < state.range(0); ++i) {
            settings.setValue("Application/pec", i);
            settings.sync();
        }
}

} // namespace

BENCHMARK(bracketedSteps)->Arg(1000)->Arg(2000)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(settingsWrites)->Arg(1000)->Arg(2000)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(bareSettingsWrites)->Arg(1000)->Arg(2000)->Iterations(1)->Unit(benchmark::kMillisecond);
