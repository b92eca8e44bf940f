// The user logs out, or shuts the computer down, while the program runs.
// LOGOUTS and LOGOUTS_SEED in the environment make more and other ones.

#include "globals/settings/ConfigManager.h"
#include "tests/journeys/Journey.h"
#include "tests/journeys/SessionManager.h"
#include "tests/support/FullDisk.h"
#include "tests/support/fromEnvironment.h"

#include <QDir>
#include <QRandomGenerator>
#include <QThread>
#include <QtMath>

#include <future>

using namespace Brenlix;
using namespace TESTS::PLACES;
using TESTS::fromEnvironment;

namespace {

constexpr QPoint LAST_CORNER(450, 620); // in the plan

struct Logout : TESTS::Journey {
    std::optional<TESTS::SessionManager> session{std::in_place};

    void logOut() {
        EXPECT_TRUE(session->askToEnd());
        session->end();
        expectRegularEnd(m_program);
    }

    void logIn() { launch(m_program, session->restartCommand().mid(1)); }

    void restore() {
        answer("Projekt wiederherstellen", "Return");
        waitForProject(UNSAVED);
    }

    void load() {
        waitForProject(SAVED);
        m_desktop.key("ctrl+o");
        waitUntil("the list", [this] { return showsPicture(QRect(FIRST_PROJECT, QSize(40, 40))); });
        m_desktop.click(FIRST_PROJECT);
        waitForMode(FURNISHING_MODE);
        waitForProject(SAVED);
    }

    void turnSun(int direction) {
        m_desktop.click(SUN_PAGE);
        m_desktop.click(SUN_DIRECTION);
        m_desktop.key("ctrl+a");
        m_desktop.enter(QString::number(direction));
        waitForProject(UNSAVED);
    }

    int savedSun() const {
        const QDomElement sun = savedProject().elementsByTagName("Sun").at(0).toElement();
        const QDomElement position = sun.firstChildElement("Direction");
        const double x = position.attribute("x").toDouble(), z = position.attribute("z").toDouble();
        return qRound(qRadiansToDegrees(std::atan2(std::abs(z), x)));
    }

    static bool isWorkKept() {
        return !QDir(ConfigManager::getPath(E_PT_APP_PROJECTS)).entryList({"*.avpk"}).isEmpty();
    }

    void dragCorner() {
        chooseMode(PLAN_MODE);
        m_desktop.click(SELECT_IN_PLAN);
        m_desktop.moveTo(LAST_CORNER);
        m_desktop.pressButton();
        m_desktop.moveTo(LAST_CORNER - QPoint(20, 0));
        m_desktop.moveTo(LAST_CORNER - QPoint(40, 0));
    }

    void dragSofa() {
        pickUp(SOFA);
        m_desktop.moveTo(VIEW.center());
    }
};

TEST_F(Logout, IsCalledOffByOthersOnly) {
    start();
    drawRoom();
    chooseMode(FURNISHING_MODE);
    EXPECT_TRUE(session->askToEnd());
    session->callOff();
    saveAs("Flur"); // one works on as before
    EXPECT_FALSE(isWorkKept());
    logOut();

    logIn();
    waitForProject(SAVED);
    drawRoom();
    session.reset(); // it has crashed
    expectRegularEnd(m_program);
    launch(m_program);
    restore();
}

TEST_F(Logout, IsCalledOffWhenTheDiskIsFullUnlessTheUserGivesTheWorkUp) {
    TESTS::FullDisk::surviveIt();
    start();
    drawRoom();
    std::optional<TESTS::FullDisk> full;
    for (const auto& [keys, isGivenUp] :
         {std::pair{QStringList("Return"), false}, {{"Tab", "Return"}, true}}) {
        full.reset();
        full.emplace(0, pid_t(m_program.processId()));
        auto agrees = std::async(std::launch::async, [this] { return session->askToEnd(); });
        waitForDialog("Ungespeicherte Änderungen");
        station("the question");
        for (const QString& key : keys)
            m_desktop.key(key);
        EXPECT_EQ(agrees.get(), isGivenUp);
    }
    session->callOff();
    waitForDialog("Einstellungen"); // they can't be written either
    full.reset();
    m_desktop.key("Return");
    saveAs("Flur");
}

TEST_F(Logout, LosesNothingWhateverIsUnderWay) {
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"while it saves", [this] { m_desktop.key("ctrl+s"); }},
        {"while a corner is dragged", [this] { dragCorner(); }},
        {"while it asks", [this] { m_desktop.key("ctrl+q"); }},
        {"while furniture is dragged", [this] { dragSofa(); }},
        {"with all work saved", [this] { save(); }},
        {"with unsaved work", [] {}},
    };
    const int logouts = fromEnvironment("LOGOUTS", 3), seed = fromEnvironment("LOGOUTS_SEED", 1);
    QRandomGenerator random{unsigned(seed)};

    start();
    drawRoom();
    chooseMode(FURNISHING_MODE);
    saveAs("Flur");
    for (int round = 1; round <= logouts; ++round) {
        const auto& [moment, begin] = moments[size_t(round - 1) % std::size(moments)];
        SCOPED_TRACE(testing::Message() << "LOGOUTS_SEED=" << seed << ", logout " << round << ' ' << moment);
        turnSun(round);
        begin();
        QThread::msleep(random.bounded(700));
        logOut();
        m_desktop.releaseButton();

        const bool isSaved = savedSun() == round, isKept = isWorkKept();
        std::cout << "logout " << round << ' ' << moment << (isSaved ? ": saved" : "")
                  << (isKept ? ": kept" : "") << std::endl;
        logIn();
        if (isSaved) {
            load(); // also when the program didn't hear of it any more
            EXPECT_FALSE(isWorkKept());
            continue;
        }
        restore();
        save();
        EXPECT_EQ(savedSun(), round);
        EXPECT_EQ(savedProject().elementsByTagName("Object").size(), 0) << "not even what was dragged";
        chooseMode(FURNISHING_MODE);
    }
}

} // namespace
