#pragma once

#include "app/BaseController.h"
#include "app/project/AutosaveArchive.h"
#include "workbench/projectfile/ProjectHeader.h"

#include <QFuture>
#include <QTimer>

#include <functional>

namespace Brenlix::PROJECTMANAGER {

/// Keeps unsaved changes in a local archive, and offers what earlier runs have left there.
///
/// What a run leaves stays until it has been offered at a later start: no other run writes over it.
class Autosave : public BaseController {
    Q_OBJECT

public:
    /// What an earlier run has left, beside what the server has of that project.
    struct Remains {
        QString path;
        WORKBENCH::ProjectHeader work;
        QByteArray storedDocument; ///< empty when the server has no such project
        WORKBENCH::ProjectHeader stored;

        /// Whether a save of the work would replace only what it was made from, or an earlier save of its
        /// own.
        bool continuesStored() const;
        bool isOutrun() const { return !stored.id.isEmpty() && !continuesStored(); }
    };
    /// Opens it in place of the present project. False unless all of it is there.
    using Restorer = std::function<bool(const Remains& remains)>;

    explicit Autosave(Restorer restorer);
    ~Autosave() override;

    void initGui() override;

    /// If there is something new, in another thread. Removes it once all changes are saved or taken back.
    /// When the moment doesn't suit, it tries again soon.
    void update();
    void finish(); ///< waits until that is on the disk
    void stop() { m_timer.stop(); }
    bool force(); ///< at once, whoever holds the lock
    void leave(); ///< for a later start to offer
    void drop();

    void offerRestore(); ///< of what the previous run has left, as soon as the user is signed in

private:
    void handleFailure();
    QString getPath(); ///< of this run
    bool isObsolete() const;
    void askToRestore();

    const Restorer m_restorer;
    QTimer m_timer;
    QTimer m_retry;
    AutosaveArchive m_archive; ///< none until this run needs one
    QFuture<void> m_archiving; ///< the last one
    bool m_isRestorePending = false;
};

} // namespace Brenlix::PROJECTMANAGER
