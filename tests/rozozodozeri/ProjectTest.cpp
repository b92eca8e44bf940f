// Projects and the user, on the real server.

#include "globals/settings/ConfigManager.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ProjectHandler.h"
#include "tests/rozozodozeri/ScriptedServer.h"
#include "tests/support/SmallCatalog.h"
#include "tests/support/TestServer.h"

#include <QRegularExpression>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::ROZOZODOZERI;
using namespace Brenlix::TESTS;
using testing::ElementsAre;

namespace {

struct Projects : testing::Test {
    ProjectHandler::Upload upload(const QByteArray& xml) const {
        return {id, "Küche", xml, "<Statistics/>", {}};
    }

    const SmallCatalog catalog;
    TestServer server{catalog.path()};
    ApplicationStateHandler& state = *ConnectionManager::getInstance()->getStateHandler();
    ProjectHandler projects;
    const QString id = projects.requestProjectId();
    ShownErrors errors;
};

} // namespace

TEST_F(Projects, ComeBackByteForByteAfterARestart) {
    EXPECT_TRUE(QRegularExpression("^[0-9a-f]{16}$").match(id).hasMatch());
    EXPECT_NE(projects.requestProjectId(), id);
    EXPECT_EQ(projects.getProjectOwner(id).getName(), "");

    const QByteArray xml = "<?xml version='1.0'?>\r\n<Plan name='Küche'>" +
                           QByteArray("\r\n--\r\n\t ").repeated(300'000) + "</Plan>\r\n";
    EXPECT_TRUE(projects.uploadProject(upload("<Old/>")));
    EXPECT_TRUE(projects.uploadProject(upload(xml)));
    EXPECT_THAT(QDir(server.getDataFolder() + "/projects").entryList(QDir::Dirs | QDir::NoDotAndDotDot),
                ElementsAre(id));

    server.stop();
    const TestServer nextDay(catalog.path());
    EXPECT_TRUE(projects.downloadProject(id) == xml);
    EXPECT_NE(state.getCurrentUser().getName(), "");
    EXPECT_EQ(projects.getProjectOwner(id).getName(), state.getCurrentUser().getName());
    EXPECT_THAT(errors.take(), ElementsAre());
}

TEST_F(Projects, AFailedSaveSaysWhyAndLeavesTheOldProject) {
    ASSERT_TRUE(projects.uploadProject(upload("<Old/>")));
    EXPECT_FALSE(projects.uploadProject(upload("<Cut")));
    EXPECT_FALSE(projects.uploadProject(upload(QByteArray(64 << 20, ' ') + "<Huge/>")));
    server.stop();
    EXPECT_FALSE(projects.uploadProject(upload("<New/>")));
    EXPECT_EQ(projects.getProjectOwner(id).getName(), "");
    EXPECT_THAT(errors.take(), ElementsAre(ConnectionError::E_CE_SERVER, ConnectionError::E_CE_TOO_LARGE,
                                           ConnectionError::E_CE_UNREACHABLE));
    server.start();
    EXPECT_EQ(projects.downloadProject(id), "<Old/>");
    EXPECT_TRUE(projects.uploadProject(upload("<New/>")));
}

TEST_F(Projects, AreOnlyForTheUserWhoIsSignedIn) {
    ASSERT_TRUE(projects.uploadProject(upload("<Plan/>")));
    EXPECT_EQ(state.getCurrentUser().getAccount(), User::E_AC_FULL);
    std::vector<User::E_UserState> states;
    QObject::connect(&state, &ApplicationStateHandler::userStateChanged, &errors,
                     [&](User::E_UserState now) { states.push_back(now); });

    EXPECT_TRUE(state.logout());
    EXPECT_EQ(projects.downloadProject(id), "");
    EXPECT_FALSE(projects.uploadProject(upload("<Other/>")));
    EXPECT_THAT(errors.take(), ElementsAre(ConnectionError::E_CE_DENIED, ConnectionError::E_CE_DENIED));
    EXPECT_TRUE(state.login());
    EXPECT_EQ(projects.downloadProject(id), "<Plan/>");
    EXPECT_THAT(states, ElementsAre(User::E_US_LOGGED_OUT, User::E_US_LOGGED_IN));
}

TEST_F(Projects, ACrashReportHoldsTheLogsAndTheCodesAndNoPassword) {
    ConfigManager::writeDataToFile(ConfigManager::getPath(E_PT_LOGS) + "yesterday.log", "last words", false);
    EXPECT_TRUE(state.sendCrashReport("400;7014"));
    const QDir reports(server.getDataFolder() + "/reports");
    const QDir report(reports.filePath(reports.entryList({"*-crash-*"}).value(0)));
    EXPECT_THAT(contentOf(report.filePath("report.xml")).toStdString(), testing::HasSubstr("400;7014"));
    EXPECT_THAT(contentOf(report.filePath("logs.zip")).toStdString(), testing::HasSubstr("yesterday.log"));

    ConnectionManager::getInstance()->release();
    for (const QFileInfo& file : QDir(ConfigManager::getPath(E_PT_CLIENT_DATA)).entryInfoList(QDir::Files) +
                                     report.entryInfoList(QDir::Files))
        EXPECT_FALSE(contentOf(file.filePath()).contains(server.getPassword()))
            << qPrintable(file.fileName());
}
