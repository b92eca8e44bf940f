// The pages with the real catalog, in the program's own web view.

#include "globals/settings/ConfigManager.h"
#include "globals/units/MeasurementManager.h"
#include "rozozodozeri/ApplicationStateHandler.h"
#include "rozozodozeri/ConnectionManager.h"
#include "rozozodozeri/MaterialHandler.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/ProjectHandler.h"
#include "tests/support/Browser.h"
#include "tests/support/OgreScene.h"
#include "tests/support/RecordedLog.h"
#include "tests/support/SmallCatalog.h"
#include "tests/support/TestServer.h"

#include <QDrag>
#include <QMimeData>
#include <QPainter>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>
#include <QWebFrame>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace Brenlix::ROZOZODOZERI;
using namespace Brenlix::TESTS;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

QImage filled(const QSize& size, const QColor& colour) {
    QImage image(size, QImage::Format_RGB32);
    image.fill(colour);
    return image;
}

bool isNear(const QColor& first, const QColor& second) {
    return qAbs(first.red() - second.red()) + qAbs(first.green() - second.green()) +
               qAbs(first.blue() - second.blue()) <
           30;
}

struct Pages : testing::Test {
    Pages() {
        ConfigManager::getInstance()->setPrefferedLang("de");
        QObject::connect(ConnectionManager::getInstance(), &ConnectionManager::actionsReceived, &browser,
                         [this](const std::vector<Action>& received) { actions = received; });
    }

    ~Pages() override { EXPECT_THAT(log.takeTexts(), ElementsAre()); } // scripts complain there

    void open(const QString& path) { browser.open(server.getUrl().resolved(QUrl(path))); }
    QColor colourAt(const QPoint& point) { return browser.grab().toImage().pixelColor(point); }

    void dragMouse(const QPoint& start, const QPoint& way) {
        QTest::mousePress(&browser, Qt::LeftButton, {}, start);
        moveMouse(start + way, Qt::LeftButton);
        QTest::mouseRelease(&browser, Qt::LeftButton, {}, start + way);
        moveMouse(start, Qt::NoButton);
    }
    void moveMouse(const QPoint& position, Qt::MouseButton held) {
        QMouseEvent move(QEvent::MouseMove, position, Qt::NoButton, held, {});
        QCoreApplication::sendEvent(&browser, &move);
    }

    QString save(const QString& name, const QImage& preview = {}) const {
        const QString id = ProjectHandler().requestProjectId();
        EXPECT_TRUE(ProjectHandler().uploadProject({id, name, "<Plan/>", "<Statistics/>", preview}));
        return id;
    }

    RecordedLog log;
    TestServer server;
    ApplicationStateHandler& state = *ConnectionManager::getInstance()->getStateHandler();
    Browser browser;
    std::vector<Action> actions;
};

} // namespace

TEST_F(Pages, AllFitTheirPlaceInBothLanguages) {
    const QSize wide(1000, 700), low(1000, 245), narrow(245, 560);
    const struct {
        const char* name;
        const char* path;
        QSize size;
    } pages[] = {
        {"portal", "/%1/", wide},
        {"projects", "/cl/projects", wide},
        {"help", "/cl/help", wide},
        {"feedback", "/cl/feedback", wide},
        {"profile", "/cl/profile", wide},
        {"models", "/cl/models", low},
        {"materials", "/cl/materials", low},
        {"model", "/cl/model_show_short/1001", narrow},
        {"resized-lamp", "/cl/model_show_short/1027?resized", narrow},
        {"material", "/cl/material_show_short/2005", narrow},
        {"unknown", "/cl/model_show_short/77", narrow},
        {"no-model", "/cl/model_show_short/", narrow},
        {"own-model", "/cl/model_show_short/?name=Omas+%3CSessel%3E", narrow},
        {"no-material", "/cl/material_show_short/", narrow},
        {"mode1", "/cl/help/1", narrow},
        {"mode2", "/cl/help/2", narrow},
        {"mode3", "/cl/help/3", narrow},
    };
    for (const QString language : {"de", "en"}) {
        ConfigManager::getInstance()->setPrefferedLang(language);
        for (const auto& [name, path, size] : pages) {
            SCOPED_TRACE(path);
            browser.resize(size);
            open(QString(path).replace("%1", language));
            EXPECT_EQ(browser.page()->mainFrame()->documentElement().attribute("lang"), language);
            EXPECT_FALSE(browser.page()->mainFrame()->toHtml().contains(QRegExp(R"(\[\[|\]\]|\{\{|\|)")));
            EXPECT_TRUE(
                browser.evaluate("Array.from(document.images).every(i => i.naturalWidth > 0)").toBool());
            EXPECT_LE(browser.evaluate("document.body.scrollWidth").toInt(), size.width());
            EXPECT_LE(browser.find(".row:not([hidden]) figcaption").geometry().bottom(), size.height());
            OgreScene::save(browser.grab().toImage(), language + '-' + name);
        }
        // A newcomer sees the German pages, somebody with projects the English ones.
        for (const char* id : {"492", "2005", "1001", "1013", ""})
            save(QString("A flat with a rather long name, number ") + id,
                 QImage(QCoreApplication::applicationDirPath() + "/catalog/" + id + ".png"));
    }
}

TEST_F(Pages, TheListShowsTheNewestProjectFirstWithItsPictureAndLoadsIt) {
    save("Older");
    const QString name = "<b>\"Küche\" & 'Bad'</b> {{user}}";
    const QString id = save(name, filled({400, 300}, Qt::red));
    QDir(server.getDataFolder()).mkpath("projects/0123456789abcdef"); // a first save that was cut short
    open("/cl/projects");
    EXPECT_EQ(browser.page()->mainFrame()->findAllElements(".project").count(), 2);
    EXPECT_EQ(browser.find(".project b").toPlainText(), name);
    EXPECT_EQ(browser.find(".project a").attribute("title"), name);
    EXPECT_EQ(browser.find(".project img").geometry().size(), QSize(240, 180));
    EXPECT_TRUE(isNear(colourAt(browser.find(".project img").geometry().center()), Qt::red));

    browser.click(".project img");
    ASSERT_TRUE(eventually([&] { return !actions.empty(); }));
    EXPECT_THAT(actions, ElementsAre(Action{ActionType::LOAD, ActionTarget::PROJECT, id}));
    EXPECT_EQ(browser.url().path(), "/cl/projects");
    EXPECT_THAT(browser.text(), HasSubstr("Older"));
}

TEST_F(Pages, ThePortalSignsInAndStartsAProject) {
    save("Secret");
    state.logout();
    open("/de/");
    EXPECT_THAT(browser.text(), Not(HasSubstr("Secret")));
    const auto signIn = [this] {
        browser.click("#login");
        ASSERT_TRUE(eventually([&] { return browser.find("#new").geometry().isValid(); }));
        EXPECT_EQ(state.getCurrentUser().getState(), User::E_US_LOGGED_IN);
        EXPECT_TRUE(eventually([&] { return browser.evaluate("document.readyState") == "complete"; }));
        EXPECT_THAT(browser.text(), HasSubstr("Secret"));
    };
    signIn();

    ApplicationStateHandler().logout(); // the program's own doesn't hear that the session has ended
    open("/de/");
    signIn();

    browser.click("#new");
    ASSERT_TRUE(eventually([&] { return !actions.empty(); }));
    EXPECT_THAT(actions, ElementsAre(Action{ActionType::NEW, ActionTarget::PROJECT, ""}));
}

TEST_F(Pages, EveryEntryOfTheCatalogsCarriesItsMetadataAndAClickLeadsNowhere) {
    for (const bool ofModels : {true, false}) {
        open(ofModels ? "/cl/models" : "/cl/materials");
        const QWebElementCollection pictures = browser.page()->mainFrame()->findAllElements(".row a img");
        EXPECT_EQ(pictures.count(), contentOf(QCoreApplication::applicationDirPath() + "/catalog/index.xml")
                                        .count(ofModels ? "<Model " : "<Material "));
        for (const QWebElement& picture : pictures) {
            const QUrl address(picture.attribute("data-metadata"));
            EXPECT_EQ(QUrl(picture.parent().attribute("href")), address);
            EXPECT_EQ(ModelHandler().getModelMetaData(address) != nullptr, ofModels);
            EXPECT_EQ(MaterialHandler().getMaterialMetaData(address) != nullptr, !ofModels);
        }
    }
    const QString shown = ".row:not([hidden]) img";
    const QString first = browser.find(shown).attribute("src");
    browser.click(".tabs button + button");
    EXPECT_NE(browser.find(shown).attribute("src"), first);

    QSignalSpy started(&browser, &QWebView::loadStarted);
    browser.click(shown);
    EXPECT_FALSE(started.count() > 0 || started.wait(200));
}

TEST_F(Pages, TheCatalogKeepsItsPlaceWhileThePageIsWider) {
    const QString place = "document.querySelector('.row').scrollLeft";
    const QSize narrow(500, 245), wide(2000, 245);
    browser.resize(narrow);
    open("/cl/models");
    for (const int kept : {150, 0}) {
        browser.evaluate(place + " = " + QString::number(kept));
        for (const QSize& size : {wide, narrow}) {
            QTest::qWait(100); // the page hears of it later that it has scrolled
            browser.resize(size);
        }
        EXPECT_TRUE(eventually([&] { return browser.evaluate(place) == kept; }));
        open("/cl/models");
        EXPECT_EQ(browser.evaluate(place), kept);
    }
}

TEST_F(Pages, ProjectsKeepTheirPlacesUntilTheListIsOpenedAnew) {
    const auto save = [](const QString& id, const QString& name) {
        EXPECT_TRUE(ProjectHandler().uploadProject({id, name, "<Plan/>", "<Statistics/>", {}}));
        QTest::qWait(1100); // the list knows seconds
    };
    const auto names = [this] {
        return browser.evaluate(
            "Array.from(document.querySelectorAll('.cards b')).map(b => b.innerText).join()");
    };
    const QString bath = ProjectHandler().requestProjectId();
    save(bath, "Bad");
    save(ProjectHandler().requestProjectId(), "Küche");
    open("/cl/projects");
    EXPECT_EQ(names(), "Küche,Bad");
    save(bath, "Bad");
    save(ProjectHandler().requestProjectId(), "Flur");
    browser.reload();
    EXPECT_TRUE(eventually([&] { return names() == "Flur,Küche,Bad"; })) << names().toString().toStdString();
    open("/cl/projects");
    EXPECT_EQ(names(), "Flur,Bad,Küche");
}

TEST_F(Pages, ADraggedEntryBringsItsAddress) {
    open("/cl/models");
    QString text;
    QPoint hotSpot;
    QTimer observer; // a drag runs an event loop of its own
    QObject::connect(&observer, &QTimer::timeout, [&] {
        const QDrag* drag = browser.findChild<QDrag*>();
        if (!drag || !drag->mimeData()) return;
        text = drag->mimeData()->text();
        hotSpot = drag->hotSpot();
        QDrag::cancel();
    });
    observer.start(10);
    const QUrl address = server.getUrl().resolved(QUrl("/cl/model/1001"));
    for (const char* const part : {".row img", ".row figcaption"}) {
        SCOPED_TRACE(part);
        text.clear();
        dragMouse(browser.find(part).geometry().center(), {60, 0});
        EXPECT_EQ(text, address.toString());
        EXPECT_LT(hotSpot.x(), 0) << "the picture must not hide what is under the pointer";
    }
}

TEST_F(Pages, SizesFollowTheUsersUnit) {
    const std::pair<E_MeasurementUnit, const char*> widths[] = {
        {E_MU_CM, "220 cm"}, {E_MU_M, "2,2 m"}, {E_MU_IN, "86,6 in"}};
    for (const auto& [unit, width] : widths) {
        MeasurementManager::getInstance()->setPrefferedArrangementUnit(unit);
        EXPECT_TRUE(state.sendMeasurementUnits());
        open("/cl/model_show_short/1001");
        EXPECT_THAT(browser.text(), HasSubstr(width));
    }
}

TEST_F(Pages, AResizedModelIsToldApartFromTheCatalogsSize) {
    open("/cl/model_show_short/1001?resized");
    EXPECT_THAT(browser.text(), HasSubstr("Originalgröße"));
    open("/cl/model_show_short/1001");
    EXPECT_THAT(browser.text(), Not(HasSubstr("Originalgröße")));
}

TEST_F(Pages, ALampSaysThatItGivesNoLight) {
    open("/cl/model_show_short/1027");
    EXPECT_THAT(browser.text(), HasSubstr("„Licht bewegen“"));
    open("/cl/model_show_short/1001");
    EXPECT_THAT(browser.text(), Not(HasSubstr("Licht")));
}

TEST_F(Pages, ShareNoStyleThatOneOfThemMayLeaveBehind) {
    const auto style = [this] {
        open("/cl/help");
        return browser.find("link").attribute("href");
    };
    EXPECT_NE(style(), style());
}

TEST_F(Pages, FeedbackStaysOnThisMachine) {
    const QString text = QString("Schön. ").repeated(2000);
    open("/cl/feedback");
    browser.find("textarea").setPlainText(" ");
    browser.loadBy([&] { browser.click("button"); });
    EXPECT_THAT(browser.text(), HasSubstr("Bitte schreiben Sie zuerst etwas"));
    browser.find("textarea").setPlainText(text);
    browser.loadBy([&] { browser.click("button"); });
    EXPECT_THAT(browser.text(), HasSubstr("Vielen Dank"));
    browser.loadBy([&] { browser.reload(); });
    const QDir reports(server.getDataFolder() + "/reports");
    EXPECT_EQ(reports.entryList({"*feedback*"}).size(), 1);
    EXPECT_EQ(contentOf(reports.filePath(reports.entryList({"*feedback*"}).value(0) + "/text.txt")),
              text.toUtf8());
}

TEST_F(Pages, The360DegreeViewTurnsAndTellsWhatIsThere) {
    // Each face has a colour, and a white patch in its upper left quarter.
    const QColor colours[] = {Qt::red, Qt::cyan, Qt::green, Qt::blue, Qt::yellow, Qt::magenta};
    QVector<QImage> faces;
    for (const QColor& colour : colours) {
        faces.append(filled({256, 256}, colour));
        QPainter(&faces.last()).fillRect(48, 48, 64, 64, Qt::white);
    }
    // In front stands a sofa on the middle of a floor.
    const QColor sofa(1, 2, 3), floor(1, 2, 4);
    QVector<QImage> indices(6, filled({256, 256}, Qt::white));
    indices[0] = filled({256, 256}, floor);
    QPainter(&indices[0]).fillRect(140, 130, 60, 60, sofa);
    const QString map =
        R"(var objectIdMap = '{"RED":[{"cValue":1 , "GREEN":[{"cValue":2, "BLUE":[{"cValue":3,)"
        R"("ObjectId":"Object1","CatalogId":"1001","Type":"Object","center":[2.820,-0.230],)"
        R"("distance":0.100, "bB":[2.8,-0.3,3.0,-0.3,2.8,-0.1,3.0,-0.1,2.8,-0.3,3.0,-0.3,2.8,-0.1,)"
        R"(3.0,-0.1]},{"cValue":4,"ObjectId":"Plane1","CatalogId":"2001","Type":"Material",)"
        R"("center":[2.820,-0.230],"distance":0.200}]}]}]}'; window.wasRun = true;)";
    const QString id = save("Flat");
    const QUrl page = ProjectHandler().uploadShowroom(id, faces, indices, map);
    open("/cl/projects");
    browser.loadBy([&] { browser.click(".badge"); });
    EXPECT_EQ(browser.url(), page);

    const QPoint middle = browser.rect().center();
    const auto shows = [&](const QColor& colour) {
        return eventually([&] {
            return isNear(colourAt(middle), colour) && isNear(colourAt(middle - QPoint(220, 220)), Qt::white);
        });
    };
    dragMouse({10, 10}, {0, 153}); // from a look a little down to one straight ahead
    EXPECT_TRUE(shows(colours[0]));
    ASSERT_TRUE(eventually([&] { return browser.find(".mark").geometry().x() > middle.x(); }));
    const QPoint mark = browser.find(".mark").geometry().center();
    EXPECT_GT(mark.y(), middle.y());
    const QPoint markOfFloor = browser.find(".mark.material").geometry().center();
    EXPECT_GT((markOfFloor - mark).manhattanLength(), 140) << "it would seem to mark the sofa";
    QTest::mouseClick(&browser, Qt::LeftButton, {}, mark + QPoint(30, 30));
    EXPECT_TRUE(eventually(
        [&] { return browser.page()->mainFrame()->childFrames().at(0)->toPlainText().contains("Sofa"); }));
    EXPECT_FALSE(browser.evaluate("window.wasRun === true").toBool());
    QTest::qWait(200);
    OgreScene::save(browser.grab().toImage(), "front");

    // The picture follows the mouse; 960 pixels are a quarter turn. The card doesn't stop it, nor hold it.
    dragMouse(browser.find("iframe").geometry().center() - QPoint(960, 0), {960, 0});
    EXPECT_TRUE(shows(colours[2]));
    const std::pair<QPoint, int> turns[] = {{{-960, 0}, 0}, {{-960, 0}, 3},   {{-960, 0}, 1},
                                            {{-960, 0}, 2}, {{-960, 960}, 4}, {{0, -1920}, 5}};
    for (const auto& [way, face] : turns) {
        dragMouse({10, 10}, way);
        EXPECT_TRUE(shows(colours[face])) << face;
    }
}
