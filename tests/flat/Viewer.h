#pragma once

#include "navigation/NavigationMetapher.h"
#include "renderhost/OgreWidget.h"

#include <QTimer>

namespace Brenlix::TESTS {

class Flat;

/// Joins the view, the navigations and the renderer as the program does, so that the flat can be flown
/// through, walked through and looked down upon.
class Viewer : public QObject {
public:
    /// The picture is a fast one until there has been no input for `restMilliseconds`.
    Viewer(RENDERHOST::OgreWidget& view, Flat& flat, int restMilliseconds);
    ~Viewer() override;

    void navigate(NAVIGATION::E_NavigationMetapher metapher);

private:
    void handleInteraction(const QEvent* event);
    void startMoving();
    void comeToRest();

    RENDERHOST::OgreWidget& m_view;
    QTimer m_frames, m_rest;
    int m_numHeld = 0; ///< keys and buttons that move the camera
};

} // namespace Brenlix::TESTS
