#include "tests/journeys/Journey.h"

#include "globals/settings/ConfigManager.h"

#include <QCoreApplication>
#include <QDir>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QTextStream>
#include <QtMath>

namespace Brenlix::TESTS {

using namespace PLACES;

namespace {

QRect around(QPoint point, int radius) {
    return {point - QPoint(radius, radius), point + QPoint(radius, radius)};
}

bool hasEnded(QProcess& process) {
    return process.state() == QProcess::NotRunning || process.waitForFinished(0);
}

} // namespace

Journey::Journey(int dpi, const QStringList& windowManager)
    : m_desktop(dpi, windowManager),
      m_serverFolder(QStandardPaths::writableLocation(QStandardPaths::AppDataLocation) + "/server") {
    ConfigManager::getInstance()->setPrefferedLang("de");
}

void Journey::TearDown() {
    if (HasFailure()) {
        station("failure");
        ADD_FAILURE() << "In front: " << m_desktop.activeTitle().toStdString() << '\n'
                      << loggedErrors().join('\n').toStdString();
    }
    kill();
}

// The process

void Journey::launch(QProcess& process, const QStringList& arguments) {
    process.setProcessChannelMode(QProcess::ForwardedChannels);
    process.start(QCoreApplication::applicationDirPath() + "/brenlix", arguments);
}

void Journey::expectRegularEnd(QProcess& process) {
    waitFor("the end of the program", [&] { return hasEnded(process); });
    EXPECT_EQ(process.exitStatus(), QProcess::NormalExit);
    EXPECT_EQ(process.exitCode(), 0);
}

void Journey::start() {
    launch(m_program);
    waitForProject(SAVED);
}

void Journey::kill() {
    m_program.kill();
    m_program.waitForFinished();
    waitFor("the window to go", [this] { return !m_desktop.hasMainWindow(); });
}

void Journey::quit() {
    m_desktop.key("ctrl+q");
    expectRegularEnd(m_program);
}

QStringList Journey::loggedErrors() {
    QStringList errors;
    bool isRead = false;
    for (const QFileInfo& file : QDir(ConfigManager::getPath(E_PT_LOGS)).entryInfoList(QDir::Files))
        errors +=
            QString(ConfigManager::readDataFromFile(file.filePath(), isRead)).split('\n').filter("ERROR");
    return errors;
}

// Looking

void Journey::station(const QString& name) {
    const QDir folder(QString(BRENLIX_PICTURES "/journeys/") +
                      testing::UnitTest::GetInstance()->current_test_info()->name());
    folder.mkpath(".");
    m_desktop.picture().save(
        folder.filePath(QString("%1-%2.png").arg(++m_numStations, 2, 10, QChar('0')).arg(name)));
}

void Journey::waitUntil(const QString& what, const std::function<bool()>& isThere) {
    waitFor(what, [&] {
        if (hasEnded(m_program))
            throw std::runtime_error("The program has ended before " + what.toStdString());
        return isThere();
    });
}

void Journey::waitForDialog(const QString& title) {
    waitUntil("the dialog " + title, [&] { return m_desktop.activeTitle() == title; });
}

void Journey::waitForProject(ProjectState state) {
    waitUntil(state == SAVED ? "a saved project" : "an unsaved change", [&] { return showsProject(state); });
}

bool Journey::showsProject(ProjectState state) const {
    // What edits the project is off while a job has it; saving is on when there is something to save.
    const QImage window = m_desktop.picture();
    return m_desktop.activeTitle() == Desktop::MAIN_TITLE && isEnabled(window, PHOTO) &&
           isEnabled(window, SAVE) == (state == UNSAVED);
}

void Journey::waitForMode(QPoint tab) {
    waitUntil("the tab of the mode to be filled", [&] {
        const QImage window = m_desktop.picture();
        return m_desktop.activeTitle() == Desktop::MAIN_TITLE && isEnabled(window, PHOTO) &&
               window.pixelColor(tab - QPoint(0, 11)).saturationF() > 0.5;
    });
    // The tab comes first, the catalog last.
    if (tab != PLAN_MODE)
        waitUntil("the catalog", [this] { return showsPicture(QRect(SOFA.tile(), QSize(80, 30))); });
}

bool Journey::isEnabled(const QImage& window, QPoint button) {
    constexpr int INK = 120, PAPER = 200; // grey values; a window that is not painted yet is black
    const QImage icon = window.copy(around(button, 9)).convertToFormat(QImage::Format_Grayscale8);
    int darkest = 255, lightest = 0;
    for (int y = 0; y < icon.height(); ++y) {
        const auto [least, most] = std::minmax_element(icon.scanLine(y), icon.scanLine(y) + icon.width());
        darkest = std::min<int>(darkest, *least);
        lightest = std::max<int>(lightest, *most);
    }
    return darkest < INK && lightest > PAPER;
}

bool Journey::showsPicture(const QRect& area) const {
    const QImage window = m_desktop.picture();
    QImage blank = window;
    blank.fill(Qt::white);
    return changedShare(blank, window, area) > 0.1;
}

double Journey::changedShare(const QImage& before, const QImage& after, const QRect& area) {
    constexpr int NOTICEABLE =
        40; // summed over the channels; more than lies between moving and still picture
    int changed = 0;
    for (int y = area.top(); y <= area.bottom(); ++y)
        for (int x = area.left(); x <= area.right(); ++x) {
            const QRgb a = before.pixel(x, y), b = after.pixel(x, y);
            changed += qAbs(qRed(a) - qRed(b)) + qAbs(qGreen(a) - qGreen(b)) + qAbs(qBlue(a) - qBlue(b)) >
                       NOTICEABLE;
        }
    return double(changed) / (area.width() * area.height());
}

// Working

void Journey::answer(const QString& dialogTitle, const QString& key) {
    waitForDialog(dialogTitle);
    m_desktop.key(key);
}

void Journey::drawRoom() {
    for (const QPoint corner :
         {QPoint(450, 300), {800, 300}, {800, 500}, {650, 500}, {650, 620}, {450, 620}, {450, 300}})
        m_desktop.click(corner);
    waitForProject(UNSAVED);
}

void Journey::chooseMode(QPoint tab) {
    m_desktop.click(tab);
    waitForMode(tab);
}

void Journey::pickUp(const Article& article) {
    // The tab of the page that shows is underlined, and its tiles have their pictures.
    waitUntil("the page of the catalog", [&] {
        m_desktop.click(article.tab());
        return m_desktop.picture().pixelColor(article.tab() + QPoint(0, 18)).saturationF() > 0.5 &&
               showsPicture(QRect(article.tile(), QSize(80, 30)));
    });

    m_desktop.moveTo(article.tile());
    m_desktop.pressButton();
    for (const int lift : {20, 40})
        m_desktop.moveTo(article.tile() - QPoint(0, lift));
}

void Journey::carry(const Article& article, QVector3D target) {
    const QPoint aim = toScreen(target);
    pickUp(article);
    const QImage before = m_desktop.picture();
    // The picture that hangs on the pointer lies to its lower right. A material has no preview.
    const QRect preview(aim - QPoint(24, 24), QSize(22, 48));
    waitUntil(QString("the preview of article %1").arg(article.id), [&] {
        for (const int rest : {1, 0})
            m_desktop.moveTo(aim + QPoint(rest, 0));
        return article.isMaterial() || changedShare(before, m_desktop.picture(), preview) > 0.02;
    });
}

void Journey::drop(const Article& article, QVector3D target) {
    carry(article, target);
    m_desktop.releaseButton();
    waitForProject(UNSAVED);
}

void Journey::saveAs(const QString& name) {
    waitUntil("the question for the name", [this] {
        m_desktop.key("ctrl+s");
        return m_desktop.activeTitle() == "Projekt speichern";
    });
    m_desktop.enter(name);
    waitForProject(SAVED);
}

void Journey::save() {
    waitForProject(UNSAVED);
    m_desktop.key("ctrl+s");
    waitForProject(SAVED);
}

// What is stored

QString Journey::projectFile() const {
    const QFileInfoList projects =
        QDir(m_serverFolder + "/projects").entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot);
    if (projects.size() != 1) throw std::runtime_error("Stored projects: " + std::to_string(projects.size()));
    return projects.first().filePath() + "/project.xml";
}

QDomDocument Journey::savedProject() const {
    QFile file(projectFile());
    QDomDocument document;
    document.setContent(&file);
    return document;
}

QString Journey::contents(const QDomDocument& project) {
    QString text;
    QTextStream stream(&text);
    for (QDomElement part = project.documentElement().firstChildElement("Floorplan"); !part.isNull();
         part = part.nextSiblingElement())
        part.save(stream, 1);
    if (text.isEmpty()) throw std::runtime_error("The project has no floor plan.");
    return text;
}

int Journey::count(const QDomDocument& project, const Article& article) {
    return project.toString().count(QRegularExpression(QString("catalog(ID|-id)=\"%1\"").arg(article.id)));
}

Journey::Camera Journey::savedCamera() const {
    const QDomDocument project = savedProject();
    QDomElement camera = project.elementsByTagName("CameraAdjustment").at(0).toElement();
    while (!camera.isNull() && camera.attribute("active") != "1")
        camera = camera.nextSiblingElement();
    const auto angle = [&](const char* name) { return qDegreesToRadians(camera.attribute(name).toFloat()); };
    const auto at = [&](const char* axis) {
        return camera.firstChildElement("Position").attribute(axis).toFloat();
    };
    return {camera.attribute("metapher"),
            {at("x"), at("y"), at("z")},
            angle("yaw"),
            angle("pitch"),
            angle("fov")};
}

QPoint Journey::toScreen(QVector3D point) const {
    const auto [kind, position, yaw, pitch, fieldOfView] = savedCamera();
    const QVector3D right(std::cos(yaw), 0, std::sin(yaw));
    const QVector3D ahead(std::sin(yaw) * std::cos(pitch), -std::sin(pitch),
                          -std::cos(yaw) * std::cos(pitch));
    const QVector3D up = QVector3D::crossProduct(right, ahead);

    point -= position;
    const float scale = VIEW.height() / 2.F / std::tan(fieldOfView / 2) / QVector3D::dotProduct(point, ahead);
    return VIEW.center() + QPoint(qRound(QVector3D::dotProduct(point, right) * scale),
                                  qRound(-QVector3D::dotProduct(point, up) * scale));
}

} // namespace Brenlix::TESTS
