#include "gui/dialogs/BrenlixWaitingWidget.h"
#include "gui/dialogs/LauncherWin.h"
#include "gui/dialogs/PasswordDialog.h"
#include "gui/dialogs/StepRow.h"
#include "tests/gui/WindowTest.h"
#include "tests/support/Hand.h"

#include <QAction>
#include <QDialog>
#include <QInputDialog>
#include <QLabel>
#include <QLineEdit>
#include <QMessageBox>
#include <QProgressBar>
#include <QPushButton>
#include <QSignalSpy>
#include <QTimer>
#include <QVBoxLayout>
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
    addStep("a");
    dialog.close();
    EXPECT_TRUE(dialog.isVisible());
    QTest::keyClick(&dialog, Qt::Key_Escape);
    EXPECT_TRUE(handler.wasAborted());

    handler.newProcess("Speichern", false, false);
    addStep("a");
    QTest::keyClick(&dialog, Qt::Key_Escape);
    EXPECT_FALSE(handler.wasAborted());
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

TEST_F(Waiting, KeepsAClickForItsButtonButNotWhenAQuestionHasCome) {
    addStep("a");
    QPushButton button("Rückgängig", &frame);
    button.setGeometry(300, 300, 100, 30);
    button.setAttribute(Qt::WA_NativeWindow); // above the 3D view
    button.show();
    QCursor::setPos(button.mapToGlobal(button.rect().center()));
    QSignalSpy clicks(&button, &QPushButton::clicked);
    const auto countsClick = [&](Qt::MouseButton mouseButton, const std::function<void()>& afterwards) {
        clicks.clear();
        dialog.beginWaiting();
        EXPECT_FALSE(button.isEnabled());
        Hand().click(&button, button.rect().center(), mouseButton);
        EXPECT_EQ(clicks.count(), 0);
        dialog.endWaiting();
        afterwards();
        return clicks.count();
    };
    const auto goOn = [] { QTest::qWait(50); };
    EXPECT_EQ(countsClick(Qt::LeftButton, goOn), 1);
    EXPECT_EQ(countsClick(Qt::RightButton, goOn), 0);
    EXPECT_EQ(countsClick(Qt::LeftButton,
                          [] {
                              QDialog question;
                              QTimer::singleShot(50, &question, &QDialog::accept);
                              question.exec();
                          }),
              0);

    // A key that comes after the click takes its turn behind it.
    QAction save("Speichern");
    save.setShortcut(Qt::CTRL + Qt::Key_S);
    save.setShortcutContext(Qt::ApplicationShortcut);
    save.setEnabled(false);
    frame.addAction(&save);
    connect(&button, &QPushButton::clicked, [&] { save.setEnabled(true); });
    const QSignalSpy saves(&save, &QAction::triggered);
    EXPECT_EQ(countsClick(Qt::LeftButton,
                          [&] {
                              QTest::keyClick(frame.windowHandle(), Qt::Key_S, Qt::ControlModifier);
                              goOn();
                          }),
              1);
    EXPECT_EQ(saves.count(), 1);
}

TEST_F(Waiting, DoesAfterwardsWhatWasClickedBeforeOneCouldSeeIt) {
    addStep("a");
    QPushButton buttons[] = {QPushButton("Drehen", &frame), QPushButton("Löschen", &frame)};
    QStringList clicked;
    for (int index : {0, 1}) {
        QPushButton& button = buttons[index];
        button.setGeometry(300 + 200 * index, 300, 100, 30);
        button.setAttribute(Qt::WA_NativeWindow); // above the 3D view
        button.show();
        connect(&button, &QPushButton::clicked, [&] { clicked << button.text(); });
    }
    const auto clickBothAfter = [&](int milliseconds) {
        clicked.clear();
        dialog.endWaiting();
        dialog.beginWaiting();
        QTest::qWait(milliseconds);
        for (QPushButton& button : buttons) {
            Hand().click(&button);
            QCursor::setPos(button.mapToGlobal(button.rect().center()));
        }
        EXPECT_EQ(clicked, QStringList());
        dialog.endWaiting();
        QTest::qWait(50);
        return clicked;
    };
    EXPECT_EQ(clickBothAfter(0), QStringList({"Drehen", "Löschen"}));
    EXPECT_EQ(clickBothAfter(1000), QStringList("Löschen"));

    // Nor does the dialog take a click that was meant for what it has just covered.
    clicked.clear();
    for (const bool isNoticed : {false, true}) {
        dialog.beginWaiting();
        if (isNoticed) QTest::qWait(1000);
        Hand().click(part("btn_progress_abort"));
        EXPECT_EQ(handler.isAborted(), isNoticed);
        dialog.endWaiting();
    }

    // Nor does it take that with it if it has gone when the program hears of the click.
    const QWidget& abort = *part("btn_progress_abort");
    for (const bool isNoticed : {false, true}) {
        dialog.beginWaiting();
        if (isNoticed) QTest::qWait(1000);
        const Hand hand;
        hand.moveTo(part("btn_progress_abort"), abort.rect().center());
        buttons[0].move(frame.mapFromGlobal(abort.mapToGlobal({0, 0})));
        dialog.endWaiting();
        hand.press();
        hand.release();
        QTest::qWait(50);
        EXPECT_EQ(clicked.size(), isNoticed ? 0 : 1);
        clicked.clear();
    }
}

TEST_F(Waiting, IsOverBeforeTheKeysThatFollowed) {
    addStep("a");
    QLineEdit field(&frame);
    field.setGeometry(300, 300, 100, 30);
    field.setAttribute(Qt::WA_NativeWindow); // above the 3D view
    field.show();
    dialog.endWaiting();
    dialog.beginWaiting();
    Hand().click(&field);
    for (const char key : {'4', '2'})
        QTest::keyClick(frame.windowHandle(), key);
    EXPECT_EQ(field.text(), "");
    dialog.endWaiting();
    EXPECT_TRUE(QTest::qWaitFor([&] { return field.text() == "42"; })) << field.text().toStdString();

    // Also those that come before one has seen it, without a click.
    for (const bool isNoticed : {false, true}) {
        dialog.beginWaiting();
        if (isNoticed) QTest::qWait(1000);
        QTest::keyClick(frame.windowHandle(), '7');
        dialog.endWaiting();
        QTest::qWait(50);
    }
    EXPECT_EQ(field.text(), "427");
}

TEST_F(Waiting, LeavesANameToTheDialogThatAsksForIt) {
    addStep("a");
    QAction save("Speichern");
    save.setShortcut(Qt::CTRL + Qt::Key_S);
    frame.addAction(&save);
    QInputDialog question;
    question.setTextValue("neues Projekt");
    connect(&save, &QAction::triggered, &question, &QDialog::exec);
    connect(&question, &QInputDialog::textValueChanged, &question,
            [&](const QString& name) { name == "Bad" ? question.accept() : void(); });
    QTimer::singleShot(5000, &question, &QDialog::reject);

    dialog.endWaiting();
    dialog.beginWaiting();
    QTest::keyClick(frame.windowHandle(), Qt::Key_S, Qt::ControlModifier);
    for (const char letter : {'B', 'a', 'd'})
        QTest::keyClick(frame.windowHandle(), letter);
    dialog.endWaiting();
    EXPECT_TRUE(QTest::qWaitFor([&] { return question.result() == QDialog::Accepted; }));
}

using Clicks = WindowTest;

TEST_F(Clicks, FindWhatTheOneBeforeHasMoved) {
    QWidget panel(&frame);
    QVBoxLayout rows(&panel);
    QLabel tabs("Objekt, Sonne, Licht");
    QPushButton height("Raumhöhe"), thickness("Wandstärke");
    for (QWidget* const row : std::initializer_list<QWidget*>{&tabs, &height, &thickness}) {
        row->setFixedHeight(30);
        rows.addWidget(row);
    }
    rows.addStretch();
    panel.setGeometry(300, 300, 200, 200);
    panel.show();
    const QSignalSpy clicks(&thickness, &QPushButton::clicked);

    const Hand hand;
    hand.moveTo(&panel, height.geometry().center());
    tabs.hide();
    hand.press();
    hand.release();
    EXPECT_EQ(clicks.size(), 1);
}

using Questions = WindowTest;

TEST_F(Questions, AreOnlyAnsweredByWhoCouldReadThem) {
    QApplication::setDoubleClickInterval(200); // so that the slower one is long before one could read
    QDialog first, second;
    QPushButton yes("Ja", &first), reallyYes("Ja", &second), no("Nein", &second);
    no.move(100, 0);
    for (QDialog* const question : {&first, &second}) {
        question->setModal(true);
        question->setGeometry(300, 300, 200, 100);
    }
    QObject::connect(&yes, &QPushButton::clicked, [&] {
        first.hide();
        second.show();
    });
    QSignalSpy answers(&reallyYes, &QPushButton::clicked), refusals(&no, &QPushButton::clicked);

    const Hand hand;
    const auto clickAgain = [&](QWidget& button) {
        hand.moveTo(&button, button.rect().center());
        hand.press();
        hand.hold();
        hand.release();
    };
    const auto read = [] { QTest::qWait(1100); };
    for (const int pause : {0, 150}) { // as a double click, and slower than one
        second.hide();
        first.show();
        read();
        hand.click(&yes);
        for (int more = 0; more < 2; ++more) {
            QTest::qWait(pause);
            clickAgain(reallyYes);
        }
        EXPECT_EQ(answers.count(), 0) << pause;
    }
    hand.click(&no); // who goes there has read
    EXPECT_EQ(refusals.count(), 1);
    read();
    QPushButton below("Beenden", &frame);
    below.setGeometry({frame.mapFromGlobal(reallyYes.mapToGlobal({})), reallyYes.size()});
    below.show();
    const QSignalSpy unasked(&below, &QPushButton::clicked);
    QObject::connect(&reallyYes, &QPushButton::clicked, &second, &QWidget::hide);
    clickAgain(reallyYes);
    EXPECT_EQ(answers.count(), 1);
    clickAgain(below); // to be sure
    EXPECT_EQ(unasked.count(), 0);
}

TEST_F(Questions, ArentAnsweredByWhatWasBeingTyped) {
    QMessageBox question(QMessageBox::Question, "Raum", "Der Raum verliert seine Einrichtung.");
    question.addButton("&Ja", QMessageBox::YesRole);
    question.setModal(true);
    question.show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&question));
    for (const char key : {'J', 'a', 'j', ' ', '\r'}) {
        QTest::keyClick(question.windowHandle(), key);
        QTest::qWait(300); // without a pause, that is still one name
        EXPECT_TRUE(question.isVisible()) << key;
    }
    QTest::qWait(600);
    QTest::keyClick(question.windowHandle(), 'J');
    EXPECT_TRUE(QTest::qWaitFor([&] { return !question.isVisible(); }));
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
