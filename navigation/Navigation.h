#pragma once

#include "globals/KeyTimer.h"
#include "navigation/AdjustmentSettings.h"
#include "navigation/NavigationMetapher.h"
#include "navigation/NavigationSettings.h"
#include "renderhost/EventHandler.h"

#include <OgrePrerequisites.h>
#include <QPoint>
#include <QSize>
#include <QVector2D>
#include <QVector3D>
#include <array>
#include <optional>

namespace Brenlix::NAVIGATION {

/// A way to move the main camera by keys, mouse and wheel. All of them move the one camera by its node.
///
/// A held key moves it as far as the time asks for: a slow picture makes larger steps and not a slower
/// camera.
class Navigation : public RENDERHOST::EventHandler {
    Q_OBJECT

public:
    ~Navigation() override;

    bool onKeyPress(QKeyEvent* event) override;
    bool onKeyRelease(QKeyEvent* event) override;
    bool onMousePress(QMouseEvent* event) override;
    bool onMouseRelease(QMouseEvent* event) override;
    bool onMouseMove(QMouseEvent* event) override;
    bool onWheel(QWheelEvent* event) override;
    bool onEnterLeaveEvent(QEvent* event) override;
    bool onFocusEvent(QFocusEvent* event) override;
    void abort(QEvent* event) override;

    virtual void resetCamera(AdjustmentSettings adjustment) = 0;
    virtual void centerViewToPoint(double x, double y, double z) = 0;
    virtual AdjustmentSettings getAdjustmentSettings() const; ///< brings the camera back where it is now
    virtual E_NavigationMetapher getMetapher() const = 0;
    virtual void resized(QSize size) = 0; ///< of the view
    virtual void activte() = 0;           ///< prepares the view
    virtual bool handleWheel(QWheelEvent* event) = 0;
    virtual bool handleMouseMove(QMouseEvent* event) = 0;

    Ogre::Camera* getCamera() const { return m_camera; }
    void setCamera(Ogre::Camera* camera) { m_camera = camera; }
    S_NavigationSettings getNavigationSettings() const { return m_settings; }
    void setNavigationsSettings(S_NavigationSettings settings) { m_settings = settings; }

    bool isEnables() const { return m_enabled; }
    void setEnabled() { m_enabled = true; }
    void setDisabled() { m_enabled = false; }
    bool isLocked() const { return m_locked; } ///< the user can lock the camera where it is
    void setLocked(bool locked) { m_locked = locked; }

    void setMinMaxFov(double min, double max);
    /// The camera never leaves it.
    void setNavigationCube(double minX, double minY, double minZ, double maxX, double maxY, double maxZ);

    // Between these two the camera follows the mouse without a button.
    void init();
    void release();
    void stopNavigation();

    // In the scene.
    QVector3D getCameraPosition() const;
    QVector3D getCameraDirection() const;
    QVector3D getCameraUp() const;
    double getCameraFov() const; ///< vertical, in degrees
    QVector2D getCameraOrthoSize() const;

public Q_SLOTS:
    // One step, or with `wheel` false as much as a held key moves in `m_timeToMove`.
    virtual void stepForward(bool wheel = false) = 0;
    virtual void stepLeft(bool wheel = false) = 0;
    virtual void stepRight(bool wheel = false) = 0;
    virtual void stepBackward(bool wheel = false) = 0;
    virtual void stepUp(bool wheel = false) = 0;
    virtual void stepDown(bool wheel = false) = 0;
    virtual void turnLeft(bool wheel = false) = 0;
    virtual void turnRight(bool wheel = false) = 0;
    virtual void turnUp() = 0;
    virtual void turnDown() = 0;

Q_SIGNALS:
    void interactionEvent(QEvent* event); ///< the user begins, goes on or ends to move the camera
    void cameraPositionChanged(QVector3D cam_pos);
    void cameraOrthographicSizeChanged(QVector2D ortho_size);

protected:
    enum Movement { FORWARD, LEFT, RIGHT, BACKWARD, UP, DOWN, TURN_LEFT, TURN_RIGHT, NUM_MOVEMENTS };

    /// What one direction of the wheel does, and how often for each of its steps.
    struct WheelAction {
        void (Navigation::*step)(bool wheel);
        int repeats;
    };
    struct WheelActions {
        WheelAction forwardWithAlt, backWithAlt, forward, back, left, right;
    };

    explicit Navigation(S_NavigationSettings settings);

    void performMovement(Ogre::Vector3 way); ///< as the camera's node is turned
    void performLeftRightTurn(float degrees);
    bool performWheel(const QWheelEvent& event, const WheelActions& actions);

    /// Whether a movement of the mouse moves the camera.
    static bool isNavigating(const QMouseEvent& event);
    QPoint takeMouseWay(const QMouseEvent& event); ///< since the last call, in pixels

    Ogre::SceneNode& node() const;
    static Ogre::Viewport* findView(); ///< null while there is none
    static QSizeF viewSize();          ///< in the pixels of the mouse; empty while there is none

    bool m_rapid = false;    ///< with Shift
    double m_timeToMove = 0; ///< in milliseconds
    float m_pitch = 0.0f;    ///< up, in degrees
    QPoint m_localMousePosition;
    bool m_mouseInside = false;
    S_NavigationSettings m_settings;
    Ogre::Camera* m_camera;

private:
    enum MouseState { IDLE = 1, DRAGGING, FREE_LOOK };

    struct KeyBinding {
        int key;
        Movement movement;
        std::optional<Movement> withControl;
    };
    static const KeyBinding* findBinding(int key);

    bool refusesInput(); ///< tells the user when it is because of the lock
    void endMovement(Movement movement, const QKeyEvent& release);
    void moveFor(qint64 milliseconds, Movement movement);

    std::array<KeyTimer, NUM_MOVEMENTS> m_keys;
    bool m_enabled = true;
    bool m_locked = false;
    bool m_freeLook = false;
    QPoint m_mousePosition; ///< on the screen
    MouseState m_mouseState = IDLE;
    int m_wheelRemainder = 0; ///< what is not a whole step yet
    QVector3D m_cubeMin, m_cubeMax;
    double m_minFov = 20.0;
    double m_maxFov = 120.0;
};

} // namespace Brenlix::NAVIGATION
