#pragma once

#include "base/registry/BaseObject.h"
#include "globals/Constants.h"
#include "globals/options/GraphicOptions.h"
#include "globals/options/LightTypes.h"
#include "globals/options/Lod.h"
#include "globals/options/ObjectOptions.h"
#include "navigation/NavigationMetapher.h"
#include "workbench/project/Project.h"

#include <QImage>
#include <QMap>
#include <QObject>
#include <QTimer>
#include <QVariant>
#include <QVector3D>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class QFocusEvent;

namespace Brenlix::BASE {
class Light;
class Material;
} // namespace Brenlix::BASE
namespace Brenlix::FLOORCONSTRUCT {
class Validator;
}
namespace Brenlix::MODEL {
class GroundArea;
class Object;
} // namespace Brenlix::MODEL
namespace Brenlix::WRAPPER {
class ForwardMapping;
class SceneRenderingManager;
class UpdateMapping;
} // namespace Brenlix::WRAPPER

namespace Brenlix::WORKBENCH {

class ConstructionSpace;
class Environment;
class ModelQueryManager;
class ModelRegistry;
class OverlayWidgetManager;
class RedoUndoManager;
class WorkSpaceLock;

/// The root of all work on a project: it holds the project, its environment, the undo stack and the
/// selection, and knows the working mode, the tool, the state of the scene and who holds the lock.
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

    /// True for each axis about which the user may turn objects.
    struct S_RotAxisSetup {
        bool x = false;
        bool y = false;
        bool z = true;
    };

    /// What the property panel shows of one object. Lengths are centimetres, angles degrees.
    struct S_ObjectProperties {
        std::string objectId;
        std::string objectName;
        std::string parentName;
        std::string structureName; ///< of the wall, ground or ceiling that owns the parent; else the parent's
        std::string parentKind;    ///< "Wall" or "Other"
        std::string catalogId;
        bool scaleable = true;
        bool breakthrough = false; ///< a door, a window or another opening
        int numChildObjects = 0;
        double sizeX = 0;
        double sizeY = 0;
        double sizeZ = 0;
        double firstRot = 0;
        double secondRot = 0;
        double thirdRot = 0;
        double distNorth = 0;
        double distEast = 0;
        double distSouth = 0;
        double distWest = 0;
        double distParent = 0;
        double parentSizeWestEast = 0;
        double parentSizeSouthNorth = 0;
        double objectSizeWestEast = 0;
        double objectSizeSouthNorth = 0;
    };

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
    ModelRegistry* getModelRegistry() const { return m_modelRegistry.get(); }
    RedoUndoManager* getRedoUndoManager() const { return m_redoUndoManager.get(); }
    OverlayWidgetManager* getOverlayWidgetManager() const { return m_overlayWidgetManager; }
    void clearUndoStack(unsigned int token);
    bool changeObjectName(const std::string& id, const std::string& name);
    void exportToObj();
    void setOption(E_LightOption option, const QString& id, const QVariant& value); ///< tells the light panel
    NAVIGATION::E_NavigationMetapher getLastActiveNavigation() const { return m_lastActiveNavigation; }
    void setLastActiveNavigation(NAVIGATION::E_NavigationMetapher kind) { m_lastActiveNavigation = kind; }

    // Picking

    ModelQueryManager* getQueryManager(unsigned int token) const; ///< null for a token that is refused
    bool isLastQueryResultValid() const;
    double getLastQueryResultDistance() const; ///< -1 when nothing was hit
    std::string getLastQueryResultObjectId() const;
    double getLastQueryIntersectX() const;
    double getLastQueryIntersectY() const;
    double getLastQueryIntersectZ() const;

    // Clearing, and building the room

    /// Empties the workspace for a new project; with `full` the construction and its guides go too.
    bool clear(bool full, unsigned int token);
    void clearGroundPlot(); ///< takes the traced image off the construction area

    /// True when more objects than the fixed scene, the empty plan and `kept` have outlived a `clear`.
    bool checkRemainingObjects(const std::vector<BASE::BaseObjectPtr>& kept);

    /// Replaces the floor plan, furniture and all, by the room that the construction describes. True also
    /// when there is nothing to build.
    bool buildRoom();
    bool hasRoom() const { return m_hasRoom; }
    void setHasRoom() { m_hasRoom = true; }

    // Modes and tools

    /// Leaving a changed floor plan asks the user and builds the room. False when the mode stays.
    bool setWorkingMode(E_WorkingMode mode);
    E_WorkingMode getWorkingMode() const { return m_workingMode; }
    E_WorkingMode getPreviousWorkingMode() const { return m_previousWorkingMode; }
    void setInputUsageHint(E_InputUsage hint);
    E_InputUsage getInputUsageHint() const { return m_inputUsageHint; }
    E_InputUsage getLastInputUsageHint(E_WorkingMode mode) const; ///< from the settings
    void setLastInputUsageHint(E_WorkingMode mode, E_InputUsage hint);
    bool isCameraInsideRoom();

    // The state of the scene: drawn fast while something moves, in full quality after a quiet interval

    void setSceneState(E_SceneState state);
    E_SceneState getSceneState() const { return m_sceneState; }
    bool isInWallConstructionMode() const { return m_sceneState == WALL_CONSTRUCTION_STATE; }
    bool isInPolygonMode() const { return m_sceneState == POLYGON_VIEW_STATE; }
    void enableWallConstructionMode(bool enable);
    void enablePolygonMode(bool enable);
    void handleInteraction(QEvent* event); ///< for every input event of the 3D view
    void handleManipulation(bool started);
    void handleResize(QSize size);
    void handleResized(QSize size);
    void quitMoveState(); ///< ends the quiet interval at once, unless input is held
    void enableAutomaticSceneStateSwitch(bool enable);
    void enableAutomaticRerendering(bool enable);
    QMap<E_GraphicOption, QVariant> getGraphicOptions();
    void setGraphicOptions(const QMap<E_GraphicOption, QVariant>& options);
    int getObjectPriority() const { return m_objectPriority; }
    E_Lod getObjectLod() const { return m_objectLod; }
    QImage getScreenShot(E_SceneState state); ///< null for a state of which no picture is kept
    QImage getScreenShot(bool byRenderedState);
    void clearScreenshotImages();
    QByteArray getHardwareHash();

    // The selection: any number of objects and, apart from them, one light

    bool select(BASE::BaseObjectPtr object); ///< true when it is selected afterwards
    bool select(const std::string& id);
    bool deselect(BASE::BaseObjectPtr object); ///< true when it was selected
    bool deselect(const std::string& id);
    void deselectAll();
    bool isSelected(const BASE::BaseObjectPtr& object) const;
    bool isSelected(const std::string& id) const;
    std::vector<BASE::BaseObjectPtr> getAllSelected() const;
    std::vector<std::string> getAllSelectedIds() const;
    unsigned int getNumAllSelected() const { return static_cast<unsigned int>(m_selectedObjects.size()); }
    unsigned int getNumSelectedObjects() const { return getNumAllSelected(); }
    std::string getFirstSelectedName() const;
    void getCenterOfSelection(double& x, double& y, double& z) const; ///< of its bounds in the world

    void selectLight(SmartPtr<BASE::Light> light); ///< null or an empty id: none
    void selectLight(const std::string& id);
    void deselectLight(SmartPtr<BASE::Light> light);
    void deselectLight(const std::string& id);
    bool isLightSelected(const std::string& id) const;
    std::string getSelectedLight() const; ///< its id; empty for none

    S_ObjectProperties getObjectProperties(const std::string& id); ///< the defaults for what is no object
    void updateSelectedObjectProperties();
    bool isScaleable(const std::string& catalogId); ///< true for what the catalog doesn't know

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

    const S_RotAxisSetup* getRotationAxisSetup() const { return &m_rotationAxisFree; }
    bool isRotationAxisLocked(E_RotAxisType axis) const;
    void setRotationAxisLocked(bool locked, E_RotAxisType axis);
    void resetRotationAxisSetup();
    bool getObjectRelocation() const { return m_objectRelocation; }
    bool canRelocateObjects() const { return m_objectRelocation; }
    void setObjectRelocation(bool relocation);

    // The symbol of the tool at the selection. Each is shown under its own tool only.

    void updateMoveOverlayWidget(bool show);
    void updateRotateOverlayWidget(bool show);
    void updateScaleOverlayWidget(bool show);
    void updateOverlayWidgets(bool show); ///< all three

    // The glow on surfaces that an object cuts into

    bool getCheckCollisionsState() const { return m_checkCollisions; }
    void setCheckCollisionsState(bool state);
    void updateObjectCollisionVisulisation();
    void disableCollisionVisualisation(); ///< unmarks what collides now
    void clearCollisionVisualisation();   ///< unmarks all that the collision handler remembers

public Q_SLOTS:
    bool setActive(bool active, unsigned int token = 0);
    void renderFrame();
    void focusEvent(QFocusEvent* event);
    void handleShowRequest();
    void triggerRendering(); ///< after a change: leaves the still state and asks for a frame
    void forceViewportUpdate();
    void interactionTimeUp();
    void handleRequestHardwarePerformanceChange(bool decrease);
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
    void handleObjectUpdate(Brenlix::BASE::BaseObjectPtr object);

protected:
    void createConstructionScene();
    void createStandardMaterials();
    void loadStaticGeometries();

private:
    static constexpr unsigned int FREE_TOKEN = 1; ///< the token while nobody holds the lock

    void replaceProject();
    void enablePropertiesOf(const MODEL::Object& object);

    bool isStill() const;
    void restartQuietInterval(); ///< and leaves a still state
    void ensureQuietInterval();
    void drawFirstStillFrame();

    void announceSelection();
    void markLight(const SmartPtr<BASE::Light>& light, bool selected);
    void showGizmoOfTool();

    void adaptSelectionTo(E_WorkingMode mode);
    bool leaveChangedFloorPlan();
    bool closeChain(FLOORCONSTRUCT::Validator& validator);
    bool rebuildRoomOrDropEdits();
    bool dropFloorPlanEdits();
    void showConstructionOverlays(bool show);
    void showLightWidgets(bool show);

    void clearKeepingIdentity(unsigned int token);
    bool createRoom(WorkSpaceLock lock);

    void resetObject(const SmartPtr<MODEL::Object>& object);

    static SmartPtr<WorkSpace>& s_active;

    E_SceneState m_sceneState = STILL_STATE;
    E_SceneState m_previousSceneState{};
    E_InputUsage m_inputUsageHint = E_IU_SELECT_OBJECT;
    S_RotAxisSetup m_rotationAxisFree;
    bool m_checkCollisions = true;
    bool m_objectRelocation = false;
    E_WorkingMode m_workingMode = E_WM_NONE;
    E_WorkingMode m_previousWorkingMode = E_WM_NONE;
    NAVIGATION::E_NavigationMetapher m_lastActiveNavigation = NAVIGATION::E_NM_FLIGHT;
    bool m_hasRoom = false;

    int m_interactionCounter = 0; ///< keys and right mouse buttons that are held in the 3D view
    QTimer m_interactionTimer;    ///< runs out after the quiet interval
    bool m_automaticSceneStateSwitch = true;
    bool m_automaticRerendering = true;
    bool m_firstStillFrame = true;
    int m_objectPriority; ///< objects of a lower one are simplified while the scene moves
    E_Lod m_objectLod = FULL;

    bool m_locked = false;
    unsigned int m_lockToken = FREE_TOKEN;
    unsigned int m_lastLockToken = FREE_TOKEN;
    unsigned int m_shaderedRenderingToken = 0;

    SmartPtr<Environment> m_environment;
    SmartPtr<Project> m_project;
    SmartPtr<BASE::Light> m_constructionLight;
    SmartPtr<MODEL::GroundArea> m_constructionArea;
    std::vector<SmartPtr<BASE::Material>> m_standardMaterials; ///< found by name; only kept alive here
    std::vector<SmartPtr<MODEL::Object>> m_selectedObjects;    ///< in the order of selection
    SmartPtr<BASE::Light> m_selectedLight;
    std::map<std::string, bool> m_scaleableByCatalogId; ///< the catalog's answers since the selection changed
    std::unique_ptr<ModelRegistry> m_modelRegistry;
    SmartPtr<ModelQueryManager> m_queryManager;
    std::unique_ptr<RedoUndoManager> m_redoUndoManager;

    OverlayWidgetManager* m_overlayWidgetManager;
    ConstructionSpace* m_constructionSpace = nullptr; ///< this and the next three: null before `initData`
    WRAPPER::ForwardMapping* m_forwardMapping = nullptr;
    WRAPPER::UpdateMapping* m_updateMapping = nullptr;
    WRAPPER::SceneRenderingManager* m_renderer = nullptr;
};

} // namespace Brenlix::WORKBENCH

Q_DECLARE_METATYPE(Brenlix::WORKBENCH::WorkSpace::E_WorkingMode)
Q_DECLARE_METATYPE(Brenlix::WORKBENCH::WorkSpace::E_InputUsage)
Q_DECLARE_METATYPE(Brenlix::WORKBENCH::WorkSpace::S_ObjectProperties)
