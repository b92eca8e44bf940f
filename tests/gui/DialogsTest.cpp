#include "gui/dialogs/BrenlixWaitingWidget.h"
#include "gui/dialogs/LauncherWin.h"
#include "gui/dialogs/PasswordDialog.h"
#include "gui/dialogs/StepRow.h"
#include "tests/gui/WindowTest.h"
#include "tests/support/Hand.h"

#include <QDialog>
#include <QLineEdit>
#include <QMessageBox>
#include <QProcess>
#include <QProgressBar>
#include <QPushButton>
#include <QSignalSpy>
#include <thread>

namespace Brenlix::TESTS {

using namespace GUI;

namespace {

class Waiting : public WindowTest, public QObject {
protected:
    Waiting() {
        dialog.installEventFilter(this);
        dialog.beginWaiting();
        handler.newProcess("Laden", true, true);
    }
    ~Waiting() override { dialog.endWaiting(); }

    ProgressStep& addStep(const QString& id) {
        handler.addProgressStep(id, ProgressStep::E_PGT_PERCENT, id, {}, false, ProgressStep::E_PGS_WAITING);
        return *handler.getStepData(id);
    }
    bool reaches(int percent) {
        return QTest::qWaitFor([&] { return part<QProgressBar>("prg_progress")->value() == percent; });
    }
    bool eventFilter(QObject*, QEvent* event) override {
        paints += event->type() == QEvent::Paint;
        return false;
    }

    BrenlixWaitingWidget& dialog = *BrenlixWaitingWidget::getInstance();
    StateHandler& handler = *StateHandler::getInstance();
    int paints = 0;
};

} // namespace

TEST_F(Waiting, SumsUpTheVisibleStepsAlsoOfAWorker) {
    EXPECT_FALSE(dialog.isVisible());
    ProgressStep &first = addStep("a"), &second = addStep("b"), &third = addStep("a");
    addStep("hidden").setVisible(false);
    EXPECT_TRUE(dialog.isVisible() && dialog.isEnabled() && !frame.isEnabled());

    first.setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    first.setProgressStepProgress(50);
    EXPECT_TRUE(reaches(16));
    std::thread([&] { second.setProgressStepState(ProgressStep::E_PGS_FINISHED); }).join();
    EXPECT_TRUE(reaches(66));
    third.setProgressStepState(ProgressStep::E_PGS_FINISHED);
    EXPECT_TRUE(reaches(100));

    handler.newProcess({}, false, false);
    EXPECT_TRUE(dialog.findChildren<StepRow*>().isEmpty());
    addStep("of a process without a name");
    EXPECT_TRUE(!dialog.isVisible() && frame.isEnabled());
}

TEST_F(Waiting, IsPaintedWithoutTheEventLoopButNotForEveryUpdate) {
    ProgressStep& step = addStep("a");
    ASSERT_TRUE(QTest::qWaitForWindowExposed(&dialog));
    step.setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    paints = 0;
    int updates = 0;
    for (const QDeadlineTimer work(300); !work.hasExpired() || updates < 1000;)
        step.setProgressStepText(QString::number(++updates));
    EXPECT_GE(paints, 1);
    EXPECT_LT(paints, updates / 10);
}

TEST_F(Waiting, CanBeAbortedButNotClosed) {
    const auto letsClicksThrough = [&] {
        return dialog.windowHandle()->flags().testFlag(Qt::WindowTransparentForInput);
    };
    frame.activateWindow(); // which keeps the keyboard
    ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
    addStep("a");
    EXPECT_FALSE(letsClicksThrough());
    dialog.close();
    EXPECT_TRUE(dialog.isVisible());
    QTest::keyClick(frame.windowHandle(), Qt::Key_Escape);
    EXPECT_TRUE(handler.wasAborted());

    handler.newProcess("Speichern", false, false);
    addStep("a");
    EXPECT_TRUE(letsClicksThrough());
    QTest::keyClick(frame.windowHandle(), Qt::Key_Escape);
    EXPECT_FALSE(handler.wasAborted());
}

TEST_F(Waiting, TakesClicksOnItsButtonAlsoAfterOneThatLetThemThrough) {
    for (const bool hasButton : {false, true}) {
        handler.newProcess("Laden", hasButton, hasButton);
        addStep("a");
        ASSERT_TRUE(QTest::qWaitForWindowExposed(&dialog));
    }
    const QPoint button = part("btn_progress_abort")->mapToGlobal({10, 10});
    QProcess::execute("xdotool",
                      {"mousemove", QString::number(button.x()), QString::number(button.y()), "sleep", "0.1",
                       "mousedown", "1", "sleep", "0.1", "mouseup", "1"}); // as the screen gives them
    EXPECT_TRUE(QTest::qWaitFor([&] { return handler.wasAborted(); }));
}

TEST_F(Waiting, LeavesTheKeysToThe3DViewAndElsewhereWhereTheyWere) {
    addStep("a");
    dialog.endWaiting();
    QLineEdit field(&frame);
    field.show();
    for (const auto& [view, expected] :
         {std::pair<WindowManager::E_DisplayState, QWidget*>(WindowManager::E_DS_MANAGEMENTVIEW, &field),
          {WindowManager::E_DS_RENDERVIEW, manager.getRenderWidget()}}) {
        manager.switchState(view);
        field.setFocus();
        dialog.beginWaiting();
        EXPECT_FALSE(frame.isEnabled());
        dialog.endWaiting();
        EXPECT_EQ(frame.focusWidget(), expected);
    }
}

using Questions = WindowTest;

TEST_F(Questions, ArentAnsweredByTheSecondClickOfADoubleClick) {
    QDialog first, second;
    QPushButton yes("Ja", &first), reallyYes("Ja", &second), below("Beenden", &frame);
    for (QDialog* const question : {&first, &second}) {
        question->setModal(true);
        question->setGeometry(300, 300, 200, 100);
    }
    first.show();
    below.setGeometry({frame.mapFromGlobal(yes.mapToGlobal({})), yes.size()});
    below.setAttribute(Qt::WA_NativeWindow); // above the 3D view
    below.show();
    QObject::connect(&yes, &QPushButton::clicked, [&] {
        first.hide();
        second.show();
    });
    QObject::connect(&reallyYes, &QPushButton::clicked, &second, &QWidget::hide);
    const QSignalSpy answers(&reallyYes, &QPushButton::clicked), unasked(&below, &QPushButton::clicked);

    const Hand hand;
    const auto clickAgain = [&](QWidget& button) {
        hand.moveTo(&button, button.rect().center());
        hand.press();
        hand.hold();
        hand.release();
    };
    hand.click(&yes);
    clickAgain(reallyYes);
    EXPECT_EQ(answers.size(), 0);
    hand.click(&reallyYes);
    EXPECT_EQ(answers.size(), 1);
    clickAgain(below);
    EXPECT_EQ(unasked.size(), 0);
    hand.click(&below);
    EXPECT_EQ(unasked.size(), 1);
}

TEST_F(Questions, ArentAnsweredByALetterWithoutAlt) {
    QMessageBox question(QMessageBox::Question, "Raum", "Der Raum verliert seine Einrichtung.");
    question.addButton("&Ja", QMessageBox::YesRole);
    question.setModal(true);
    question.show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&question));
    const auto isAnswered = [&](Qt::KeyboardModifiers keys) {
        QTest::keyClick(question.windowHandle(), Qt::Key_J, keys);
        return QTest::qWaitFor([&] { return !question.isVisible(); }, 300);
    };
    EXPECT_FALSE(isAnswered(Qt::NoModifier));
    EXPECT_TRUE(isAnswered(Qt::AltModifier));
}

TEST(PasswordDialog, OffersADomainOnlyForAProxy) {
    for (const auto type : {ROZOZODOZERI::E_AT_PROXY, ROZOZODOZERI::E_AT_PAGE}) {
        PasswordDialog dialog(type);
        dialog.show();
        const auto visibleFields = [&] {
            const QList<QLineEdit*> fields = dialog.findChildren<QLineEdit*>();
            return std::count_if(fields.begin(), fields.end(), std::mem_fn(&QWidget::isVisible));
        };
        EXPECT_EQ(visibleFields(), 2);
        const QSize size = dialog.size();
        dialog.setDomain("home");
        QCoreApplication::sendPostedEvents(); // for the layout
        EXPECT_EQ(dialog.size(), size) << "it would leap from where the window manager has placed it";
        EXPECT_TRUE(dialog.hasDomain());
        EXPECT_EQ(visibleFields(), type == ROZOZODOZERI::E_AT_PROXY ? 3 : 2);

        QTest::keyClicks(dialog.findChild<QLineEdit*>(), "anna\r");
        EXPECT_EQ(dialog.result(), QDialog::Accepted);
        EXPECT_EQ(dialog.getUser(), "anna");
    }
}

TEST(Launcher, ReachesOnlyThePageThatShows) {
    LauncherWin launcher;
    launcher.show();
    launcher.setProgress(30);
    launcher.setMode(LauncherWin::E_DM_UNINSTALL);
    launcher.setProgress(60);
    for (const QProgressBar* const bar : launcher.findChildren<QProgressBar*>())
        EXPECT_LE(bar->value(), 30);

    const QSignalSpy uninstalls(&launcher, qOverload<bool>(&LauncherWin::startUninstall));
    for (QPushButton* const button : launcher.findChildren<QPushButton*>())
        if (button->isVisible()) Hand().click(button);
    ASSERT_EQ(uninstalls.size(), 1);
    EXPECT_FALSE(uninstalls[0][0].toBool()) << "personal data stay unless the user says otherwise";
}

} // namespace Brenlix::TESTS
