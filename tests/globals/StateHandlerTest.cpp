#include "globals/progress/StateHandler.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QPointer>
#include <QThread>
#include <gtest/gtest.h>
#include <thread>

using namespace Brenlix;

namespace {

class StateHandlerTest : public testing::Test {
protected:
    StateHandlerTest() {
        QObject::connect(handler, &StateHandler::statusMessage, &listener,
                         [this](const QString& text, E_StateType type, int time) {
                             EXPECT_EQ(QThread::currentThread(), qApp->thread());
                             messages << QString("%1|%2|%3").arg(text).arg(type).arg(time);
                         });
    }

    /// What a worker of the standard library does: its thread has no event loop of Qt.
    template<typename Work>
    static void inWorker(Work work) {
        std::thread(work).join();
    }

    static void runEventLoop(int milliseconds) {
        QElapsedTimer timer;
        timer.start();
        runEventLoopUntil([&] { return timer.hasExpired(milliseconds); });
    }

    template<typename Condition>
    static void runEventLoopUntil(Condition isMet) {
        do {
            QCoreApplication::processEvents();
            QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
            QThread::msleep(1);
        } while (!isMet());
    }

    bool isMessageGone() const { return handler->getCurrentMessage().isEmpty(); }

    void addStep(const QString& id, ProgressStep::E_ProgressType type = ProgressStep::E_PGT_PERCENT) {
        handler->addProgressStep(id, type, "Name", "Beschreibung", false, ProgressStep::E_PGS_WAITING);
    }

    StateHandler* const handler = StateHandler::getInstance();
    QObject listener;
    QStringList messages; ///< text|type|time
};

} // namespace

TEST_F(StateHandlerTest, MessagesOfWorkersArriveAndEnd) {
    inWorker([&] { handler->newStatusMessage("fertig", E_ST_DONE, 30); });
    EXPECT_EQ(handler->getCurrentMessage(), "fertig");
    EXPECT_TRUE(messages.isEmpty());
    runEventLoopUntil([&] { return isMessageGone(); });
    EXPECT_EQ(messages, QStringList({"fertig|3|30", "|0|1"}));
    EXPECT_NE(QMetaType::type("E_StateType"), QMetaType::UnknownType) << "lost in text-based connections";
}

TEST_F(StateHandlerTest, LastingMessagesOutliveOlderTimers) {
    handler->newStatusMessage("kurz", E_ST_INFO, 20);
    inWorker([&] { handler->newStatusMessage("auch kurz", E_ST_INFO, 20); }); // its timer is still to come
    handler->newStatusMessage("bleibt", E_ST_WAIT, 0);
    runEventLoop(80);
    EXPECT_EQ(handler->getCurrentMessage(), "bleibt");
    handler->clear();
    EXPECT_EQ(messages.last(), "|0|1");
}

TEST_F(StateHandlerTest, AddedTextsKeepTypeAndTimer) {
    handler->newStatusMessage("a", E_ST_ERROR, 20);
    handler->addStatusMessage("b");
    EXPECT_EQ(messages.last(), "a b|4|0");
    runEventLoopUntil([&] { return isMessageGone(); });
}

TEST_F(StateHandlerTest, AtMostOneStepIsActive) {
    addStep("a", ProgressStep::E_PGT_TEXT);
    addStep("b");
    ProgressStep* a = handler->getStepData("a");
    ProgressStep* b = handler->getStepData("b");
    EXPECT_EQ(b->getStepNumber(), 2u);
    inWorker([&] {
        a->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
        EXPECT_EQ(handler->getActiveStep(), a);
        handler->setProgressStepState("b", ProgressStep::E_PGS_ACTIVE);
        EXPECT_EQ(handler->getActiveStep(), b);
    });
    EXPECT_EQ(a->getStepState(), ProgressStep::E_PGS_FINISHED);
    EXPECT_EQ(a->getStepText(), "Abgeschlossen");
    b->setProgressStepState(ProgressStep::E_PGS_WAITING);
    EXPECT_EQ(b->getStepState(), ProgressStep::E_PGS_WAITING);
    EXPECT_EQ(handler->getActiveStep(), nullptr);
    b->setProgressStepState(ProgressStep::E_PGS_FINISHED);
    EXPECT_EQ(handler->getActiveStep(), nullptr);
    handler->setProgressStepText("unbekannt", "Text");
}

TEST_F(StateHandlerTest, ANewProcessDropsTheStepsOfTheLast) {
    addStep("a");
    const QPointer<ProgressStep> replaced = handler->getStepData("a");
    inWorker([&] { addStep("a"); });
    const QPointer<ProgressStep> step = handler->getStepData("a");
    EXPECT_NE(step, replaced);
    step->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    handler->setAbort();
    EXPECT_TRUE(handler->wasAborted());

    int listed = 0;
    QObject::connect(handler, &StateHandler::createNewProcessRequested, &listener,
                     [&] { listed = handler->getAllSteps().size(); });
    handler->newProcess("Projekt laden", true, false);
    EXPECT_EQ(listed, 1) << "listeners let go of the steps that they know";
    EXPECT_TRUE(handler->getAllSteps().isEmpty());
    EXPECT_EQ(handler->getActiveStep(), nullptr);
    EXPECT_FALSE(handler->wasAborted());
    ASSERT_TRUE(step);
    step->setProgressStepState(ProgressStep::E_PGS_WAITING);
    step->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    EXPECT_EQ(handler->getActiveStep(), nullptr) << "not a step of this process";
    runEventLoop(0);
    EXPECT_FALSE(step);
    EXPECT_FALSE(replaced);
}

TEST_F(StateHandlerTest, OnlyAnAbortButtonLetsEventsRun) {
    const auto click = [&] {
        QMetaObject::invokeMethod(handler, &StateHandler::setAbort, Qt::QueuedConnection);
    };
    handler->newProcess("ohne", false, false);
    click();
    EXPECT_FALSE(handler->wasAborted());
    handler->newProcess("mit", false, true);
    EXPECT_TRUE(handler->wasAborted());
}

TEST_F(StateHandlerTest, ManyThreadsReport) {
    addStep("a");
    ProgressStep* step = handler->getStepData("a");
    step->setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&, i] {
            for (int n = 0; n < 500; ++n) {
                step->incrementCurrentProgressBarStep();
                step->setProgressStepText(QString::number(n));
                handler->newStatusMessage(step->getStepText(), E_ST_INFO, 1);
                if (n % 50 == 0) addStep(QString("%1-%2").arg(i).arg(n));
            }
        });
    for (std::thread& thread : threads)
        thread.join();
    EXPECT_EQ(step->getCurrentProgressBarStep(), 2000u);
    EXPECT_EQ(handler->getAllSteps().size(), 41);
    runEventLoopUntil([&] { return isMessageGone(); });
}
