#include "globals/settings/ConfigManager.h"
#include "tests/journeys/Journey.h"

#include <QDirIterator>
#include <QLineF>
#include <QRegularExpression>

using namespace Brenlix;
using namespace TESTS::PLACES;

namespace {

// In the plan of `drawRoom`.
constexpr QPoint FIRST_WALL{600, 294}, LAST_CORNER{450, 620};

struct Piece {
    Article article;
    QVector3D place;
};

// On the floor, and on the walls that face the first camera.
const std::vector<Piece> OPENINGS = {
    {DOOR, {-286, 110, -30}}, {WINDOW, {-150, 150, -300}}, {WINDOW, {150, 150, -300}}};
const std::vector<Piece> FURNITURE = {{SOFA, {-150, 0, -210}},
                                      {TABLE, {170, 0, -130}},
                                      {TABLE_LAMP, {170, 42, -130}},
                                      {PICTURE, {-290, 160, -190}}};

QStringList filesIn(const QString& folder, const QString& pattern) {
    QStringList files;
    for (QDirIterator each(folder, {pattern}, QDir::Files, QDirIterator::Subdirectories); each.hasNext();)
        files += each.next();
    return files;
}

/// Equal but for rounding: a baseboard that closes again behind a door is computed anew.
bool isAlike(const QString& a, const QString& b) {
    static const QRegularExpression separator("[ \"<>]");
    const QStringList left = a.split(separator), right = b.split(separator);
    return std::equal(left.begin(), left.end(), right.begin(), right.end(),
                      [](const QString& x, const QString& y) {
                          bool isNumber = false, isNumberToo = false;
                          const double gap = std::abs(x.toDouble(&isNumber) - y.toDouble(&isNumberToo));
                          return x == y || (isNumber && isNumberToo && gap < 0.01);
                      });
}

/// The first lines in which two texts differ; empty when there are none.
std::string difference(const QString& a, const QString& b) {
    constexpr int MOST = 4000, LONGEST_LINE = 200; // characters
    const QStringList left = a.split('\n'), right = b.split('\n');
    QString lines;
    for (int i = 0; i < std::max(left.size(), right.size()) && lines.size() < MOST; ++i)
        if (!isAlike(left.value(i), right.value(i)))
            lines += left.value(i).left(LONGEST_LINE) + " | " + right.value(i).left(LONGEST_LINE) + '\n';
    return lines.toStdString();
}

struct Home : TESTS::Journey {
    using Journey::Journey;

    /// Saving after each piece makes the next one a change that can be waited for.
    void place(const std::vector<Piece>& pieces) {
        for (const Piece& piece : pieces) {
            const int before = count(savedProject(), piece.article);
            carry(piece.article, piece.place);
            m_desktop.releaseAndGoOn({"ctrl+s"});
            waitUntil(QString("article %1 in the project").arg(piece.article.id),
                      [&] { return count(savedProject(), piece.article) > before; });
            waitForProject(SAVED);
        }
    }

    void enter(QPoint field, const QString& number) {
        m_desktop.click(field);
        m_desktop.enter(number);
    }

    /// Undoes or redoes all: no click is lost, and after the last one the button is off.
    void exhaust(QPoint button, size_t steps) {
        for (; steps > 0; --steps)
            m_desktop.click(button);
        waitUntil("the end of the history", [&] {
            const QImage window = m_desktop.picture();
            return isEnabled(window, PHOTO) && !isEnabled(window, button);
        });
    }

    QPointF corner(int index) const {
        const QDomDocument project = savedProject();
        const QDomElement position =
            project.elementsByTagName("WallPoint").at(index).firstChildElement("Position");
        return {position.attribute("x").toDouble(), position.attribute("y").toDouble()};
    }
    int numSaved(const QString& tag) const { return savedProject().elementsByTagName(tag).size(); }
    QString saved() const { return contents(savedProject()); }

    void planRoom();
    void lightRoom();
    void walk();
    void takePhoto();
    void takePanorama();
    void exportModel();
};

void Home::planRoom() {
    drawRoom();
    m_desktop.click(SELECT_IN_PLAN);
    m_desktop.click(FIRST_WALL);
    enter(WALL_LENGTH, "6,2");
    station("the plan");
    chooseMode(FURNISHING_MODE);
    saveAs("Wohnzimmer");
    EXPECT_EQ(numSaved("WallPoint"), 6);
    EXPECT_NEAR(QLineF(corner(0), corner(1)).length(), 640, 3) << "between the middles of walls of 20 cm";
    station("the bare room");
}

void Home::lightRoom() {
    const int numLights = numSaved("Light");
    m_desktop.click(LIGHT_PAGE);
    m_desktop.click(ADD_LIGHT);
    save();
    EXPECT_EQ(numSaved("Light"), numLights + 1);

    const QString before = saved();
    m_desktop.click(SUN_PAGE);
    enter(SUN_DIRECTION, "120");
    save();
    EXPECT_NE(difference(saved(), before), "");
    station("light and sun");
}

void Home::walk() {
    const QVector3D from = savedCamera().position;
    const QImage before = m_desktop.picture();
    m_desktop.click(VIEW.bottomRight() - QPoint(200, 50)); // on the floor
    m_desktop.send({"keydown", "w"});
    waitUntil("the view to move", [&] { return changedShare(before, m_desktop.picture(), VIEW) > 0.1; });
    m_desktop.send({"keyup", "w"});
    station("a walk");

    enter(SUN_DIRECTION, "140"); // the camera alone is no reason to save
    save();
    EXPECT_EQ(savedCamera().kind.toStdString(), "person");
    EXPECT_GT(savedCamera().position.distanceToPoint(from), 1);
}

void Home::takePhoto() {
    const auto photos = [] {
        return filesIn(ConfigManager::getPath(E_PT_USER_SCREENSHOT), "Wohnzimmer*.png");
    };
    m_desktop.click(PHOTO);
    waitUntil("the photo", [&] { return !photos().isEmpty(); });
    waitForProject(SAVED);
    const QImage photo(photos().first());
    EXPECT_GT(changedShare(photo, photo.mirrored(), photo.rect()), 0.2) << "floor and ceiling differ";
}

void Home::takePanorama() {
    m_desktop.click(PANORAMA);
    waitUntil("the page of the 360-degree view", [&] {
        return m_desktop.picture().pixelColor(PORTAL - QPoint(0, 11)).saturationF() > 0.5 &&
               m_desktop.activeTitle() == TESTS::Desktop::MAIN_TITLE && showsPicture(VIEW);
    });
    EXPECT_EQ(filesIn(m_serverFolder + "/showrooms", "*.jpg").size(), 6);
    station("all around");
}

void Home::exportModel() {
    QDir::current().mkdir("export");
    const QString folder = QDir::current().filePath("export");
    m_desktop.click(MENU);
    m_desktop.click(EXPORT_OBJ);
    waitForDialog("Open Directory");
    m_desktop.enter(folder);
    waitForDialog("Erfolg");
    station("exported");
    m_desktop.key("Return");
    waitForDialog(TESTS::Desktop::MAIN_TITLE);

    EXPECT_EQ(filesIn(folder, "Door*.obj").size(), 1);
    EXPECT_EQ(filesIn(folder, "Window*.obj").size(), 2);
    const QStringList furniture = filesIn(folder, "Object*.obj");
    EXPECT_EQ(furniture.size(), 5);
    for (const QString& name : furniture) {
        QFile model(name);
        EXPECT_TRUE(model.open(QIODevice::ReadOnly) && model.readAll().contains("\nf "))
            << name.toStdString();
    }
}

TEST_F(Home, FromTheFirstClickToThePhotoAndBackTheNextDay) {
    start();
    planRoom();
    place(OPENINGS);
    place(FURNITURE);
    station("furnished");
    chooseMode(SURFACE_MODE);
    place({{HERRINGBONE, {150, 0, -10}}, {MOSAIC, {0, 180, -300}}});
    station("materials");
    chooseMode(FURNISHING_MODE);
    m_desktop.click(WALK);
    lightRoom();
    place({{PENDANT, {-150, 270, -230}}});
    m_desktop.click(SUN_PAGE);
    walk();
    takePhoto();
    takePanorama();
    exportModel();
    const QString home = saved();
    quit();

    start();
    m_desktop.key("ctrl+o");
    waitUntil("the project in the list", [&] { return showsPicture(QRect(FIRST_PROJECT, QSize(40, 40))); });
    station("the list");
    m_desktop.click(FIRST_PROJECT);
    waitForMode(FURNISHING_MODE);
    waitForProject(SAVED);
    station("the next day");

    // Only what was read can be written again.
    m_desktop.click(LIGHT_PAGE);
    m_desktop.click(ADD_LIGHT);
    save();
    m_desktop.key("ctrl+z");
    save();
    EXPECT_EQ(difference(saved(), home), "");
    quit();
    EXPECT_EQ(loggedErrors().join('\n').toStdString(), "");
}

struct HomeOnAFineScreen : Home {
    HomeOnAFineScreen() : Home(TESTS::Desktop::USUAL_DPI * 2) {}
};

TEST_F(HomeOnAFineScreen, TheFurnishingIsUndoneAndRedoneAndTheRoomRebuilt) {
    start();
    drawRoom();
    chooseMode(FURNISHING_MODE);
    saveAs("Wohnzimmer");
    const QString bare = saved();
    std::vector<Piece> pieces(OPENINGS.begin(), OPENINGS.begin() + 2);
    pieces.insert(pieces.end(), FURNITURE.begin(), FURNITURE.end());
    place(pieces);
    const QString furnished = saved();
    station("furnished");

    exhaust(UNDO, pieces.size());
    save();
    station("undone");
    EXPECT_EQ(difference(saved(), bare), "");

    exhaust(REDO, pieces.size());
    save();
    station("redone");
    EXPECT_EQ(difference(saved(), furnished), "");

    const QPointF before = corner(5);
    chooseMode(PLAN_MODE);
    m_desktop.click(SELECT_IN_PLAN);
    station("the plan again");
    m_desktop.drag(LAST_CORNER, LAST_CORNER - QPoint(60, 0));
    waitForProject(UNSAVED);
    station("a corner moved");
    m_desktop.click(FURNISHING_MODE);
    answer("Änderungen am Raum?", "alt+j");
    answer("Baue neuen Raum", "alt+j");
    waitForMode(FURNISHING_MODE);
    save();
    station("rebuilt");
    EXPECT_NEAR(corner(5).x(), before.x() - 100, 15);
    EXPECT_EQ(count(savedProject(), SOFA), 0) << "as the question has said";
    quit();
    EXPECT_EQ(loggedErrors().join('\n').toStdString(), "");
}

} // namespace
