#pragma once

#include "base/math/Vector3.h"
#include "globals/SmartObject.h"
#include "globals/SmartPtr.h"
#include "globals/options/CameraOptions.h"
#include "globals/options/LightTypes.h"
#include "navigation/NavigationMetapher.h"
#include "workbench/projectfile/ModelWriter.h"

#include <QColor>
#include <QDate>
#include <QImage>
#include <QMap>
#include <QObject>
#include <QVariant>
#include <QVector3D>
#include <QVector>
#include <memory>
#include <string>
#include <utility>

namespace Brenlix {
class FilterEvent;
}

namespace Brenlix::BASE {
class Camera;
class Light;
} // namespace Brenlix::BASE

namespace Brenlix::MODEL {
class Floorplan;
}

namespace Brenlix::WORKBENCH {

class ProjectLoader;
class WorkSpace;

/// The document of the workspace: the floor plan with its lights, who it is on the server, whether it has
/// to be saved, and the views that the user stored. For the thread of the user interface only.
///
/// While the workspace is locked, operations that take a `token` refuse every token but that of the lock:
/// they change nothing and answer false, null or an error. A free workspace accepts any.
class Project : public QObject, public SmartObject {
    Q_OBJECT

public:
    explicit Project(WorkSpace* workspace);
    ~Project() override; ///< leaves the scene alone: that is the work of `clear`

    /// Back to a new project without a floor plan. The visibility switches stay, and nothing is emitted but
    /// the removal of the lights.
    bool clear(unsigned int token);

    // Who the project is.

    std::string getProjectId() const { return m_document.id; } ///< "0" until the server has given it one
    void setProjectId(const std::string& id) { m_document.id = id; }
    QDate getProjectCreationDate() const { return m_document.creationDate; }
    void setProjectCreationDate(const QDate& date) { m_document.creationDate = date; }
    unsigned int getProjectVersion() const { return m_document.version; } ///< a saved change counts it up
    void setProjectVersion(unsigned int version) { m_document.version = version; }
    QString getLastEditClientVerion() const { return m_document.lastEditClientVersion; }

    /// Fingerprints of what the server can have of the project while nobody else has saved it: what was
    /// opened or saved last, and later saves whose answer is missing. None for a new project.
    QByteArrayList getKnownStates() const { return m_document.knownStates; }
    void setKnownStates(const QByteArrayList& states) { m_document.knownStates = states; }

    /// Without a suffix; the standard name until it has one. The floor plan bears the same name, unless
    /// another object has it.
    QString getProjectFileName() const;
    void setProjectFileName(const QString& name, bool markDirty);
    bool hasFile() const { return m_document.hasFile; } ///< it has been saved under a name
    bool isWhole() const { return m_document.isWhole; } ///< no object was left out when it was loaded
    void setFile(bool hasFile) { m_document.hasFile = hasFile; }

    // The floor plan.

    bool hasFloorplan() const { return bool(m_floorplan); }
    SmartPtr<MODEL::Floorplan> getFloorplan(unsigned int token) const;
    bool setFloorplan(SmartPtr<MODEL::Floorplan> floorplan, bool markDirty, unsigned int token);
    std::string getFloorplanName() const; ///< the standard name while there is no floor plan
    bool setFloorplanName(const QString& name, bool markDirty, unsigned int token);
    unsigned int getNumRooms() const;
    unsigned int getNumWallPoints() const;
    bool isBreakthroughObject(const std::string& objectId) const; ///< a door or a window

    // What has to be written. The undo stack knows whether its steps are those of the last save; beside them
    // count the changes that are no undo step, from which nothing leads back.

    bool isDirty(bool sinceAutosave) const;
    void setDirty(bool dirty); ///< true: such a change was made; false: the project is as it is stored
    void noteSaved();          ///< somebody has stored it for good, as the next version if it was changed
    void noteFailedSave();     ///< the document of `createModelData` has arrived nowhere
    void noteFailedAutosave() { m_document.dirtySinceAutosave = true; }

    bool hasValidAutosave() const { return m_document.validAutosave; }
    void setValidAutosave() { m_document.validAutosave = true; }
    bool wasWritingFailureReported() const { return m_document.writingFailureReported; }
    void setWritingFailureReported() { m_document.writingFailureReported = true; }

    // Loading. `WorkSpace::clear` has to come first: the undo history and the selection are not touched.

    /// Success, and a message that counts only without it. Once reading has begun, a failure or an abort
    /// leaves an empty scene and no floor plan; the project then keeps the identity that it had.
    using LoadResult = std::pair<bool, QString>;

    /// An autosave has to belong to the current user. `spare` is only handed to the reader.
    LoadResult loadModel(const QByteArray& data, bool isAutosave, unsigned int token, bool spare);
    /// An archive when the suffix holds "vpk", else plain XML.
    LoadResult loadModel(const QString& fileName, bool isAutosave, unsigned int token, bool spare);

    // Saving. Unless it is an autosave, the project takes the name of the file.

    /// The project is clean afterwards, or its autosave is.
    ModelWriter::S_ProjectData writeModel(const QString& fileName, unsigned int token, bool isAutosave);
    /// For the server: checked against its schema, with the statistics, and without a file. The project stays
    /// changed until the server has it: tell it by `noteSaved` or `noteFailedSave`.
    ModelWriter::S_ProjectData createModelData(const QString& fileName, unsigned int token, bool isAutosave);
    bool forceWriteModel(const QString& fileName); ///< whoever holds the lock; no flag changes
    /// An autosave whose document is made. `getProjectData` of the writer archives it, in any thread. Null
    /// under a lock and without a floor plan.
    std::unique_ptr<ModelWriter> beginAutosave(const QString& fileName);

    // Lights, by their object ids. The light panel learns of new and removed ones through the workspace.

    void addLight(E_LightType type, BASE::Vector3 position); ///< tells the user when there are too many
    void addLight(const SmartPtr<BASE::Light>& light);
    void addLightToRoomCenter(E_LightType type);
    void activateLight(const std::string& lightId, bool on);
    void removeLight(const std::string& lightId);
    void removeAllLights(); ///< leaves their markers, and asks for no frame
    bool hasLight(const std::string& lightId) const;
    int getLightIndex(const std::string& lightId) const; ///< in the order of the floor plan; -1 for none
    void announceLight(const BASE::Light& light) const;  ///< all that the panel shows of it

    // An invalid colour, or the origin, when there is no such light.
    QColor getLightColor(const std::string& lightId, bool* found) const;
    QColor getLightDiffuseColor(const std::string& lightId) const;
    QColor getLightSpecularColor(const std::string& lightId) const;
    QVector3D getPositionOfLight(const std::string& lightId, bool* found) const;

    // Cameras. They belong to the project and are not saved with it; null where there is none.

    BASE::Camera* getActiveCamera() const { return m_activeCamera; }
    BASE::Camera* getCamera(int index) const { return m_cameras.value(index); }
    BASE::Camera* getCamera(const QByteArray& id) const;
    QVector<BASE::Camera*> getCameras() const { return m_cameras; }
    bool deleteCamera(int index);
    bool deleteCamera(const QByteArray& id);
    bool setCameraActive(const QByteArray& id);

    /// A project without cameras first gets one with the id "0".
    void setCameraOption(E_CameraOption option, const QByteArray& id, const QVariant& value);
    void handleFilterEvent(FilterEvent* event); ///< for a filter of the active camera

    bool storeActiveNavigation(); ///< adds a camera that shows what the user sees now
    QMap<QByteArray, QImage> getAllCameraImages(unsigned int size); ///< square, rendered anew
    QMap<QByteArray, QImage> getAllCameraPreviewImages() const;     ///< as they were when stored

    /// Shows outer walls and sky from inside the building, and hides them from outside.
    void handleCameraPositionChanged(BASE::Vector3 position, NAVIGATION::E_NavigationMetapher metapher);

    // Which surfaces of the building are drawn.

    bool getOuterWallsVisible() const { return m_outerWallsVisible; }
    void setOuterWallsVisible(bool visible);
    void showOuterWallsTo(const BASE::Camera& viewer); ///< or hides them, as they would be in the view
    bool getOverrideOuterWallsVisible() const { return m_overrideOuterWallsVisible; }
    void setOverrideOuterWallsVisible(bool always); ///< while true they stay, whatever is asked

    // These two switches reach the building and the scene with their `update`.
    bool getTopPlaneVisibility() const { return m_topPlanesVisible; }
    void setTopPlaneVisibility(bool visible) { m_topPlanesVisible = visible; }
    void updateTopPlaneVisibility();
    bool getEndStripVisibility() const { return m_endStripsVisible; }
    void setEndStripVisibility(bool visible) { m_endStripsVisible = visible; }
    void updateEndStripVisibility(); ///< only in a floor plan of one room

    /// Both switches, for a building that is about to be mapped: the scene is not told.
    void applyVisibilityBeforeMapping();

Q_SIGNALS:
    void projectDirty(); ///< it was clean
    void projectClean(); ///< it was dirty, and has been saved or is again as it was

private:
    /// All that a new project starts afresh with.
    struct Document {
        Document();

        std::string id = "0";
        QByteArrayList knownStates;
        unsigned int version = 0;
        QString lastEditClientVersion;
        QDate creationDate;
        QString fileName;
        bool hasFile = false;
        std::pair<QString, bool> beforeSave; ///< file name and whether it had a file
        bool isWhole = true;
        bool hasLastingChanges = false;
        bool dirtySinceAutosave = false;
        bool validAutosave = false;
        bool writingFailureReported = false;
    };

    bool refuses(unsigned int token) const;
    void noteStep();
    void announceState();
    void nameFloorplan();
    void dropFloorplan(); ///< takes it out of the scene and the collision data first

    LoadResult load(const QByteArray& data, bool isAutosave, bool spare);
    void discardEverything(); ///< the floor plan, and all that the workspace's services know of it
    void measureAndAnnounce();
    void finishLoading(const ProjectLoader& loader);

    // What isn't for the server becomes an archive among the user's files.
    ModelWriter::S_ProjectData save(const QString& fileName, unsigned int token, bool isAutosave,
                                    bool isForServer);
    ModelWriter::S_ProjectData write(const QString& fileName, bool isForServer);
    std::unique_ptr<ModelWriter> writeDocument(const QString& fileName, bool isForServer);

    SmartPtr<BASE::Light> findLight(const std::string& lightId) const;

    void deleteAllCameras();
    void showSurroundings(bool fromAbove, bool fromInside);
    bool isViewerInside() const;

    WorkSpace* const m_workspace;
    SmartPtr<MODEL::Floorplan> m_floorplan;
    Document m_document;
    bool m_wasDirty = false; ///< at the last signal

    QVector<BASE::Camera*> m_cameras; ///< owned
    BASE::Camera* m_activeCamera = nullptr;

    bool m_outerWallsVisible = false;
    bool m_overrideOuterWallsVisible = false;
    bool m_topPlanesVisible = true;
    bool m_endStripsVisible;
};

/// How signals and slots name a project.
using ProjectPtr = SmartPtr<Project>;

} // namespace Brenlix::WORKBENCH

Q_DECLARE_METATYPE(Brenlix::WORKBENCH::ProjectPtr)
