#pragma once

#include "app/BaseController.h"
#include "app/project/Autosave.h"
#include "globals/SmartPtr.h"

#include <functional>

class QImage;

namespace Brenlix::ROZOZODOZERI {
class HeldBackError;
}

namespace Brenlix::PROJECTMANAGER {

/// Holds the one workspace, and sees to it that no work in it is lost: new, load, save, autosave and restore.
/// Projects are saved on the server.
class WorkSpaceManager : public BaseController {
    Q_OBJECT

public:
    explicit WorkSpaceManager(QObject* parent);
    ~WorkSpaceManager() override;

    void initGui() override;

    // Jobs. They ask the user where they have to, and answer false when the user or a failure stops them.
    bool newProject(); ///< and shows it
    /// Leaves an empty one, and the window as it is. What `leave` does comes between the questions and the
    /// end of the project, which stays with all its changes when that answers false.
    bool closeProject(const std::function<bool()>& leave = {});
    bool loadProject(const QString& id);
    bool save();
    /// Builds the room as it is drawn, or drops changes to the plan of one that is built. Where neither can
    /// be, the user is told the consequence, too.
    bool finishFloorPlan(const QString& consequence);
    bool mayClose(); ///< the program
    /// Of the stored project that is open when the program closes. Empty when there is none, or when unsaved
    /// work was kept, which the next start offers.
    QString getIdToResume() const;
    void startEmptyProject(); ///< without a question: an autosave stays for a later start

    // See `Autosave`.
    void autosave() { m_autosave.update(); }
    void finishAutosave() { m_autosave.finish(); }
    void offerRestore() { m_autosave.offerRestore(); }

    bool rescue(); ///< an autosave whoever holds the lock; false when there is none
    bool hasUnsavedWork() const;

Q_SIGNALS:
    void saveFinished(); ///< well or not

private:
    using Result = std::pair<bool, QString>; ///< success or, unless the user has aborted, what was wrong
    /// Reads a project into the emptied workspace, under the lock of that token.
    using Reader = std::function<Result(unsigned int token)>;

    bool settleChanges(bool mayKeep);
    Result replaceProject(const Reader& reader, bool isDownload);
    Result read(const Reader& reader, bool isDownload, unsigned int token);
    void clear(unsigned int token);

    enum class Upload { STORED, FAILED, OUTRUN }; ///< outrun by a save of somebody else, which stays
    /// `reason` holds the server's errors meanwhile.
    Upload upload(const ROZOZODOZERI::HeldBackError& reason);
    bool saveBesideNewer();
    bool restore(const Autosave::Remains& remains); ///< false unless all of it is there

    const SmartPtr<WORKBENCH::WorkSpace> m_workSpace;
    Autosave m_autosave;
    QString m_loadedId; ///< also when the project came in part, and so is to be saved as another one
    bool m_isWorkKept = false;
    bool m_isLoading = false;
};

} // namespace Brenlix::PROJECTMANAGER
