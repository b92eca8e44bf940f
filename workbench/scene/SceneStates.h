#pragma once

#include "globals/Constants.h"
#include "globals/options/GraphicOptions.h"

#include <QMap>
#include <QObject>
#include <QSize>
#include <QTimer>
#include <QVariant>

class QFocusEvent;

namespace Brenlix::WORKBENCH {

class ModelRegistry;

/// Draws the scene fast and simplified while something moves, and in full quality after a quiet interval.
///
/// Nothing is drawn unless a frame was asked for. Needs the OGRE scene, but for the options.
class SceneStates : public QObject {
    Q_OBJECT

public:
    explicit SceneStates(ModelRegistry& registry);

    void connectRenderer(); ///< to be told when it is too slow

    void setSceneState(E_SceneState state);
    E_SceneState getSceneState() const { return m_sceneState; }
    bool isInWallConstructionMode() const { return m_sceneState == WALL_CONSTRUCTION_STATE; }
    void enableWallConstructionMode(bool enable);
    void enablePolygonMode(bool enable);

    void handleInteraction(const QEvent& event); ///< for every input event of the 3D view
    void handleManipulation(bool started);
    void handleResize();
    void handleResized(QSize size);
    void handleFocus(const QFocusEvent& event);
    void restartQuietInterval(); ///< and leaves a still state
    void quitMoveState();        ///< ends the quiet interval at once, unless input is held
    void interactionTimeUp();

    void enableAutomaticSceneStateSwitch(bool enable);
    void enableAutomaticRerendering(bool enable);
    QMap<E_GraphicOption, QVariant> getGraphicOptions() const;
    void setGraphicOptions(const QMap<E_GraphicOption, QVariant>& options);

    void triggerRendering(); ///< after a change: leaves the still state and asks for a frame
    void forceViewportUpdate();
    void renderFrame();

    // Objects of a lower priority than this number are boxes while the camera moves. It follows the speed of
    // the graphics card.

    int getObjectPriority() const { return m_objectPriority; }
    void resetObjectPriority();
    void handleRequestHardwarePerformanceChange(bool decrease);

private:
    bool isStill() const;
    void ensureQuietInterval();
    void noteMovement();
    void showBoxes(bool show);
    void drawFirstStillFrame();

    ModelRegistry& m_registry;
    E_SceneState m_sceneState = STILL_STATE;
    E_SceneState m_previousSceneState{};
    int m_interactionCounter = 0; ///< keys and right mouse buttons that are held in the 3D view
    QTimer m_interactionTimer;    ///< runs out after the quiet interval
    QTimer m_movementTimer;       ///< runs out when the camera has come to rest
    bool m_showsBoxes = false;
    bool m_automaticSceneStateSwitch = true;
    bool m_automaticRerendering = true;
    bool m_firstStillFrame = true;
    int m_objectPriority;
};

} // namespace Brenlix::WORKBENCH
