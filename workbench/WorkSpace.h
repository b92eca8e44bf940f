#pragma once

#include "globals/options/LightTypes.h"
#include "globals/options/Lod.h"
#include "workbench/project/Project.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/StaticScene.h"
#include "workbench/scene/collisionGlow.h"

#include <QImage>
#include <QVector3D>
#include <memory>
#include <string>
#include <vector>

namespace Brenlix::FLOORCONSTRUCT {
class Validator;
}

namespace Brenlix::WORKBENCH {

class ConstructionSpace;
class ModelQueryManager;
class ObjectEdits;
class OverlayWidgetManager;
class RedoUndoManager;
class WorkSpaceLock;

/// The root of all work on a project: it holds the project, the scene and the undo stack, and knows the
/// working mode, the tool and who holds the lock. What concerns the picture and the selection is the work of
/// its `Scene`, which `workbench/` uses directly; for `manipulation/` and `app/` it is passed on here.
///
/// Start-up is `setActive`, `initData` and, once the signals are connected, `initScene`. GUI thread only.
class WorkSpace : public QObject, public SmartObject {
    Q_OBJECT

public:
    enum E_WorkingMode : int {
        E_WM_NONE = 0,
        E_WM_FLOORPLAN = 1, ///< the chain of walls is drawn on the construction plane
        E_WM_WALLS_AND_FLOORS = 2,
        E_WM_OBJECTS = 3
    };

    /// The tool in the user's hand. 1, 10 and 12 are accepted too, and show nothing in the scene.
    enum E_InputUsage : int {
        E_IU_NONE = 0,
        E_IU_CREATE_WALL_POINT = 2,
        E_IU_SELECT_WALL_POINT = 3,
        E_IU_DELETE_WALL_POINT = 4,
        E_IU_SELECT_OBJECT = 5,
        E_IU_MOVE_OBJECT = 6,
        E_IU_ROTATE_OBJECT = 7,
        E_IU_SCALE_OBJECT = 8,
        E_IU_DELETE_OBJECT = 9,
        E_IU_SELECT_TEXTURE_AREA = 11,
        E_IU_REMOVE_TEXTURE = 13,
        E_IU_MOVE_GROUND_PLOT = 14,
        E_IU_SCALE_GROUND_PLOT = 15,
        E_IU_MOVE_LIGHT = 16
    };

    using S_RotAxisSetup = RotationAxes;
    using S_ObjectProperties = ObjectProperties;

    // States of older versions. Nothing asks for them any more.
    static constexpr int ManipulationStateArraySize = 2;
    static constexpr const char* ManipulationStateArray[ManipulationStateArraySize] = {
        "BREAKTHROUGH_CONSTRUCTION_STATE", "COAT_WALL_STATE"};

    WorkSpace();
    ~WorkSpace() override;

    static SmartPtr<WorkSpace> getActiveWorkspace(); ///< null before the first `setActive`

    void initData();  ///< makes the project and the environment; needs the OGRE scene
    void initScene(); ///< builds what every scene holds: construction area, standard materials, markers

    // The lock marks one holder as the owner of the project for a while. It neither blocks nor nests, and is
    // best held by a `WorkSpaceLock`. Whatever takes a token refuses all but the holder's while it is held.

    /// A token that no lock has had before; 0 when the lock is taken. `wait` travels in `lockLocked`.
    unsigned int lock(bool wait);
    bool releaseLock(unsigned int token, bool dirty); ///< false for a token that is refused
    bool isLocked() const { return m_locked; }
    bool compareToken(unsigned int token) const { return token == m_lockToken; }
    bool acceptsToken(unsigned int token) const { return !m_locked || compareToken(token); }

    // The project and its services

    SmartPtr<Project> getProject(); ///< makes one when there is none
    bool hasProject() const { return bool(m_project); }
    bool setProject(SmartPtr<Project> project); ///< starts a fresh project, whatever it is given
    void initializeProject();                   ///< gives a project without a floor plan an empty one
    SmartPtr<Environment> getEnvironment() const;
    ModelRegistry* getModelRegistry() { return &m_scene.registry; }
    RedoUndoManager* getRedoUndoManager() const { return m_redoUndoManager.get(); }
    Scene& getScene() { return m_scene; }
    OverlayWidgetManager* getOverlayWidgetManager() const;
    void clearUndoStack(unsigned int token);
    bool changeObjectName(const std::string& id, const std::string& name);
    void exportToObj();
    void setOption(E_LightOption option, const QString& id, const QVariant& value); ///< tells the light panel
    NAVIGATION::E_NavigationMetapher getLastActiveNavigation() const { return m_scene.lastNavigation; }
    void setLastActiveNavigation(NAVIGATION::E_NavigationMetapher kind) { m_scene.lastNavigation = kind; }

    // Picking

    ModelQueryManager* getQueryManager(unsigned int token) const; ///< null for a token that is refused
    bool isLastQueryResultValid() const;
    double getLastQueryResultDistance() const; ///< -1 when nothing was hit
    std::string getLastQueryResultObjectId() const;
    double getLastQueryIntersectX() const;
    double getLastQueryIntersectY() const;
    double getLastQueryIntersectZ() const;

    // Clearing, and building the room

    /// Empties the workspace for a new room; with `full` for a new project: the construction and its guides
    /// go too, and sun and sky are as at first.
    bool clear(bool full, unsigned int token);
    void clearGroundPlot(); ///< takes the traced image off the construction area

    /// True when more objects than the fixed scene, the empty plan and `kept` have outlived a `clear`.
    bool checkRemainingObjects(const std::vector<BASE::BaseObjectPtr>& kept);

    /// Replaces the floor plan, furniture and all, by the room that the construction describes. Only the
    /// lamps stay, as sun and sky do. True also when there is nothing to build.
    bool buildRoom();
    bool hasRoom() const { return m_hasRoom; }
    void setHasRoom() { m_hasRoom = true; }

    // Modes and tools

    /// Leaving a changed floor plan asks the user and builds the room. False when the mode stays; who is told
    /// that there can be no such room reads the `consequence` below.
    bool setWorkingMode(E_WorkingMode mode, const QString& consequence = {});
    E_WorkingMode getWorkingMode() const { return m_workingMode; }
    E_WorkingMode getPreviousWorkingMode() const { return m_previousWorkingMode; }
    void setInputUsageHint(E_InputUsage hint);
    E_InputUsage getInputUsageHint() const { return m_inputUsageHint; }
    E_InputUsage getLastInputUsageHint(E_WorkingMode mode) const; ///< from the settings
    void setLastInputUsageHint(E_WorkingMode mode, E_InputUsage hint);
    /// While the mode or the tool is changing, which may ask the user, with the event loop running.
    bool isSwitching() const { return m_isSwitching; }
    bool isCameraInsideRoom();

    // The state of the scene: drawn fast while something moves, in full quality after a quiet interval

    void setSceneState(E_SceneState state);
    E_SceneState getSceneState() const { return m_scene.states.getSceneState(); }
    bool isInWallConstructionMode() const { return m_scene.states.isInWallConstructionMode(); }
    bool isInPolygonMode() const { return getSceneState() == POLYGON_VIEW_STATE; }
    void enableWallConstructionMode(bool enable) { m_scene.states.enableWallConstructionMode(enable); }
    void enablePolygonMode(bool enable) { m_scene.states.enablePolygonMode(enable); }
    void handleInteraction(QEvent* event) { m_scene.states.handleInteraction(*event); }
    void handleManipulation(bool started) { m_scene.states.handleManipulation(started); }
    void handleResize(QSize) { m_scene.states.handleResize(); }
    void handleResized(QSize size) { m_scene.states.handleResized(size); }
    void quitMoveState() { m_scene.states.quitMoveState(); }
    void enableAutomaticSceneStateSwitch(bool on) { m_scene.states.enableAutomaticSceneStateSwitch(on); }
    void enableAutomaticRerendering(bool enable) { m_scene.states.enableAutomaticRerendering(enable); }
    QMap<E_GraphicOption, QVariant> getGraphicOptions() { return m_scene.states.getGraphicOptions(); }
    void setGraphicOptions(const QMap<E_GraphicOption, QVariant>& options) {
        m_scene.states.setGraphicOptions(options);
    }
    int getObjectPriority() const { return m_scene.states.getObjectPriority(); }
    E_Lod getObjectLod() const { return FULL; }
    QImage getScreenShot(E_SceneState state); ///< null for a state of which no picture is kept
    QImage getScreenShot(bool byRenderedState);
    void clearScreenshotImages();
    QByteArray getHardwareHash();

    // The selection: any number of objects and, apart from them, one light

    bool select(BASE::BaseObjectPtr object) { return selection().select(object); }
    bool select(const std::string& id);
    bool deselect(BASE::BaseObjectPtr object) { return selection().deselect(object); }
    bool deselect(const std::string& id);
    void deselectAll() { selection().deselectAll(); }
    bool isSelected(const BASE::BaseObjectPtr& object) const { return selection().isSelected(object); }
    bool isSelected(const std::string& id) const;
    std::vector<BASE::BaseObjectPtr> getAllSelected() const;
    std::vector<std::string> getAllSelectedIds() const;
    unsigned int getNumAllSelected() const { return unsigned(selection().getObjects().size()); }
    unsigned int getNumSelectedObjects() const { return getNumAllSelected(); }
    std::string getFirstSelectedName() const;
    void getCenterOfSelection(double& x, double& y, double& z) const;

    void selectLight(SmartPtr<BASE::Light> light) { selection().selectLight(light); }
    void selectLight(const std::string& id); ///< an empty id: none
    void deselectLight(SmartPtr<BASE::Light> light) { selection().deselectLight(light); }
    void deselectLight(const std::string& id);
    bool isLightSelected(const std::string& id) const { return !id.empty() && getSelectedLight() == id; }
    std::string getSelectedLight() const; ///< its id; empty for none

    S_ObjectProperties getObjectProperties(const std::string& id); ///< the defaults for what is no object
    void updateSelectedObjectProperties() { selection().updateProperties(); }
    bool isScaleable(const std::string& catalogId) { return selection().isScaleable(catalogId); }

    // Edits of the property panel. With `keepOpen` further edits of the object join the same undo step, until
    // `finishObjectChanges`. Without `takeLock` they work under whoever holds the lock.

    bool rotateObject(const std::string& id, double first, double second, double third, bool keepOpen,
                      bool takeLock);
    bool scaleObject(const std::string& id, double x, double y, double z, bool keepOpen, bool takeLock);
    bool setObjectDist(E_DirectionType direction, double distance, bool keepOpen); ///< of the one selected
    void finishObjectChanges();
    void resetAllSelectedObjects();
    void deleteAllSelectedObjects();
    void deleteObject(const std::string& id); ///< for good: there is no undo step

    const S_RotAxisSetup* getRotationAxisSetup() const { return &m_scene.rotationAxes; }
    bool isRotationAxisLocked(E_RotAxisType axis) const { return !m_scene.rotationAxes.isFree(axis); }
    void setRotationAxisLocked(bool locked, E_RotAxisType axis);
    void resetRotationAxisSetup();
    bool getObjectRelocation() const { return m_objectRelocation; }
    bool canRelocateObjects() const { return m_objectRelocation; }
    void setObjectRelocation(bool relocation);

    // The symbol of the tool at the selection. Each is shown under its own tool only.

    void updateMoveOverlayWidget(bool show) { selection().updateSymbol(Selection::Symbol::MOVE, show); }
    void updateRotateOverlayWidget(bool show) { selection().updateSymbol(Selection::Symbol::ROTATE, show); }
    void updateScaleOverlayWidget(bool show) { selection().updateSymbol(Selection::Symbol::SCALE, show); }

    // The glow on surfaces that an object cuts into

    bool getCheckCollisionsState() const { return m_scene.checksCollisions; }
    void setCheckCollisionsState(bool state);
    void updateObjectCollisionVisulisation() { updateCollisionGlow(); }
    void disableCollisionVisualisation() { hideCollisionGlow(); }
    void clearCollisionVisualisation() { clearCollisionGlow(); }

public Q_SLOTS:
    bool setActive(bool active, unsigned int token = 0);
    void renderFrame() { m_scene.states.renderFrame(); }
    void focusEvent(QFocusEvent* event) { m_scene.states.handleFocus(*event); }
    void handleShowRequest();
    void triggerRendering() { m_scene.states.triggerRendering(); }
    void forceViewportUpdate() { m_scene.states.forceViewportUpdate(); }
    void interactionTimeUp() { m_scene.states.interactionTimeUp(); }
    void handleRequestHardwarePerformanceChange(bool decrease) {
        m_scene.states.handleRequestHardwarePerformanceChange(decrease);
    }
    void handleCameraPositionChanged(QVector3D position, Brenlix::NAVIGATION::E_NavigationMetapher metaphor);

Q_SIGNALS:
    void closeProject(Brenlix::WORKBENCH::ProjectPtr project);
    void newProject(Brenlix::WORKBENCH::ProjectPtr project);
    void lockLocked(bool locked, bool wait);
    void lockReleased(bool released);
    void rotationAxisSetupChanged();
    void selectionChanged(int num_sel_objs);
    void updateSelectedObject(Brenlix::WORKBENCH::WorkSpace::S_ObjectProperties properties);
    void inputUsageHintChanged(Brenlix::WORKBENCH::WorkSpace::E_InputUsage hint);
    void collisionStateChanged();
    void relocationStateChanged();
    void workingModeChanged(Brenlix::WORKBENCH::WorkSpace::E_WorkingMode mode);
    void workspaceSetOption(Brenlix::E_LightOption option, QString id, QVariant value);
    void enableObjectProperties(bool translation, bool rotation, bool scaling);

protected Q_SLOTS:
    void startShaderedRendering();
    void finishShaderedRendering();

private:
    static constexpr unsigned int FREE_TOKEN = 1; ///< the token while nobody holds the lock

    void replaceProject();
    void enablePropertiesOf(const MODEL::Object* object); ///< null: none can be edited
    ObjectEdits edits();                                  ///< under the lock of the moment, whoever holds it
    Selection& selection() { return m_scene.selection; }
    const Selection& selection() const { return m_scene.selection; }

    void adaptSelectionTo(E_WorkingMode mode);
    bool leaveChangedFloorPlan(const QString& consequence);
    bool closeChain(FLOORCONSTRUCT::Validator& validator);
    bool rebuildRoomOrDropEdits();
    bool dropFloorPlanEdits();
    void showConstructionOverlays(bool show);
    void showLightWidgets(bool show);

    void clearKeepingIdentity(unsigned int token);
    bool createRoom(WorkSpaceLock lock);

    static SmartPtr<WorkSpace>& s_active;

    E_InputUsage m_inputUsageHint = E_IU_SELECT_OBJECT;
    bool m_objectRelocation = false;
    E_WorkingMode m_workingMode = E_WM_NONE;
    E_WorkingMode m_previousWorkingMode = E_WM_NONE;
    bool m_isSwitching = false;
    bool m_hasRoom = false;

    bool m_locked = false;
    unsigned int m_lockToken = FREE_TOKEN;
    unsigned int m_lastLockToken = FREE_TOKEN;
    unsigned int m_shaderedRenderingToken = 0;

    StaticScene m_staticScene;
    Scene m_scene; ///< outlives the undo stack, whose commands use it
    SmartPtr<Project> m_project;
    SmartPtr<ModelQueryManager> m_queryManager;
    std::unique_ptr<RedoUndoManager> m_redoUndoManager;
    ConstructionSpace* m_constructionSpace = nullptr; ///< null before `initData`
};

} // namespace Brenlix::WORKBENCH

Q_DECLARE_METATYPE(Brenlix::WORKBENCH::WorkSpace::E_WorkingMode)
Q_DECLARE_METATYPE(Brenlix::WORKBENCH::WorkSpace::E_InputUsage)
Q_DECLARE_METATYPE(Brenlix::WORKBENCH::WorkSpace::S_ObjectProperties)
