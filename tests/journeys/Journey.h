#pragma once

#include "tests/journeys/Desktop.h"
#include "tests/journeys/places.h"
#include "tests/support/fromEnvironment.h"

#include <QDomDocument>
#include <QVector3D>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

/// A user in front of the real program, in a fresh German home: the steps that the journeys are made of.
///
/// A step returns when its effect can be seen from outside, and throws when it never is.
class Journey : public testing::Test {
protected:
    enum ProjectState { SAVED, UNSAVED };

    struct Camera {
        QString kind;
        QVector3D position;
        float yaw, pitch, fieldOfView; ///< in radians
    };

    explicit Journey(int dpi = fromEnvironment("JOURNEY_DPI", Desktop::USUAL_DPI),
                     const QStringList& windowManager = {"openbox"});
    void TearDown() override;

    // The process.
    static void launch(QProcess& process, const QStringList& arguments = {});
    static void expectRegularEnd(QProcess& process);
    void start();
    void kill();
    void quit();
    static QStringList loggedErrors();

    // Looking.
    void station(const QString& name); ///< saves a picture in the build folder
    void waitUntil(const QString& what, const std::function<bool()>& isThere); ///< or until the program dies
    void waitForDialog(const QString& title);
    void waitForProject(ProjectState state); ///< and until the window takes input
    void waitForMode(QPoint tab);
    static bool isEnabled(const QImage& window, QPoint button);
    bool showsPicture(const QRect& area) const; ///< on a web page, where there is white without one
    static double changedShare(const QImage& before, const QImage& after, const QRect& area);

    // Working.
    void answer(const QString& dialogTitle, const QString& key);
    void drawRoom(); ///< an L, whose inner corner lies near the origin
    void chooseMode(QPoint tab);
    void pickUp(const PLACES::Article& article);
    /// Without letting go. The target is in centimetres, as `toScreen` sees it.
    void carry(const PLACES::Article& article, QVector3D target);
    void drop(const PLACES::Article& article, QVector3D target);
    void saveAs(const QString& name);
    void save();

    // What is stored.
    QString projectFile() const; ///< of the only project on the server
    QDomDocument savedProject() const;
    static QString contents(const QDomDocument& project); ///< all but the cameras and the notes on the saving
    static int count(const QDomDocument& project, const PLACES::Article& article);
    Camera savedCamera() const;             ///< the active one
    QPoint toScreen(QVector3D point) const; ///< for the camera of the last save

    Desktop m_desktop;
    QProcess m_program;
    QString m_serverFolder;

private:
    bool showsProject(ProjectState state) const;

    int m_numStations = 0;
};

} // namespace Brenlix::TESTS
