// What the window costs, with its skin: the waiting dialog beside the work that it reports, and switching
// between the views.

#include "gui/DockContainerWidget.h"
#include "gui/GuiElementFactory.h"
#include "gui/Skin.h"
#include "gui/TitledToolBar.h"
#include "gui/dialogs/BrenlixWaitingWidget.h"
#include "tests/gui/WindowTest.h"

#include <QAction>
#include <QApplication>
#include <benchmark/benchmark.h>
#include <chrono>

using namespace Brenlix;
using namespace Brenlix::GUI;

namespace {

/// There is one main window for the life of the application.
class Window : TESTS::WindowTest {
public:
    static void open() {
        static Window* window = nullptr;
        if (window) return;
        window = new Window;
        qAddPostRoutine([] { delete window; });
    }

private:
    Window() {
        if (!Skin::load()) qFatal("There is no skin.");
        Skin::apply();
        manager.setAutoUpdate(false, 10);
        const auto action = [this](const char* name) {
            return GuiElementFactory::generateAction(&frame, name, false, false);
        };
        manager.addActionForRenderWidget(action("action-photo"));
        manager.addModeAction(action("action-walk"), Manager::E_DS_RENDERVIEW);
        manager.addWidget(
            "dock", GuiElementFactory::generateDockContainerWidget(&frame, true, Qt::RightDockWidgetArea, {}),
            Manager::E_DS_RENDERVIEW, Manager::E_DA_RIGHT_DOCK, false, false);
        manager.addWidget("bar", GuiElementFactory::generateTitledToolBar(&frame, Qt::TopToolBarArea, "bar"),
                          Manager::E_DS_RENDERVIEW, Manager::E_DA_TOP_TOOLBAR, false, false);
    }
    void TestBody() override {}
};

void work() {
    using Clock = std::chrono::steady_clock;
    for (const auto end = Clock::now() + std::chrono::microseconds(100); Clock::now() < end;) {
    }
}

void longAction(benchmark::State& state, bool showsDialog) {
    constexpr int NUM_STEPS = 10'000;
    Window::open();
    BrenlixWaitingWidget& dialog = *BrenlixWaitingWidget::getInstance();
    StateHandler& handler = *StateHandler::getInstance();
    for (auto _ : state) {
        if (showsDialog) dialog.beginWaiting();
        handler.newProcess("Laden", true, true);
        handler.addProgressStep("step", ProgressStep::E_PGT_STEPS, "Objekte", {}, false,
                                ProgressStep::E_PGS_WAITING);
        ProgressStep& step = *handler.getStepData("step");
        step.setProgressBarSteps(NUM_STEPS);
        step.setProgressStepState(ProgressStep::E_PGS_ACTIVE);
        for (int done = 0; done < NUM_STEPS; ++done) {
            work();
            step.incrementCurrentProgressBarStep();
        }
        if (dialog.isVisible() != showsDialog) state.SkipWithError("the dialog is not as it should be");
        dialog.endWaiting();
        handler.newProcess({}, false, false);
    }
}
BENCHMARK_CAPTURE(longAction, shown, true)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(longAction, hidden, false)->Iterations(3)->Unit(benchmark::kMillisecond);

/// Answers how many widgets there are afterwards. It goes round the three views and ends in the menu.
int switchViews(int64_t count) {
    WindowManager& manager = *WindowManager::getInstance();
    for (int64_t left = count - 1; left >= 0; --left) {
        manager.switchState(WindowManager::E_DisplayState(1 + (left + 1) % 3));
        manager.setStateMessage(left % 2 ? E_ST_INFO : E_ST_DONE, "Bereit", QString::number(left), 0);
        QCoreApplication::processEvents();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    return QApplication::allWidgets().size();
}

void stateSwitches(benchmark::State& state) {
    Window::open();
    const int numWidgets = switchViews(6);
    for (auto _ : state)
        if (switchViews(state.range(0)) > numWidgets) state.SkipWithError("the number of widgets has grown");
}
BENCHMARK(stateSwitches)->Arg(200)->Arg(400)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
