#pragma once

#include "globals/SmartPtr.h"
#include "workbench/undo/RedoUndoMacro.h"
#include "workbench/undo/RedoUndoProxy.h"

#include <QObject>
#include <QPointer>
#include <QUndoStack>
#include <memory>
#include <vector>

class QAction;
class QUndoView;

namespace Brenlix::WORKBENCH {

class WorkSpace;

/// The workspace's undo stack. Whatever takes a token is refused, silently and without effect, while
/// somebody with another token holds the workspace's lock.
///
/// What changes nothing is no step: it is taken back, and what could be undone and redone stays as it was.
///
/// Commands that are still to run are grouped by `beginMacro` and `endMacro`. Commands that have run already
/// are collected in the one pending `RedoUndoMacro`, which becomes a step before anything else is done here.
///
/// A visit to the floor plan has a history of its own. So undo ends where the plan was entered, and the steps
/// before are there again afterwards.
class RedoUndoManager : public QObject {
    Q_OBJECT

public:
    explicit RedoUndoManager(WorkSpace* workSpace);
    ~RedoUndoManager() override;

    /// Runs the command's `redo`. A refused command is deleted.
    bool pushUndoCommand(std::unique_ptr<QUndoCommand> command, unsigned int token);

    /// Returns the token for the pushes and for `endMacro`, or 0 when refused. Takes the lock if it is free;
    /// `endMacro` then releases it.
    unsigned int beginMacro(const QString& text, unsigned int token);
    bool endMacro(unsigned int token);

    bool undo(unsigned int token);
    bool redo(unsigned int token);

    // These four count a pending macro as the last step. Nothing can be undone or redone under a lock.
    bool canUndo() const;
    bool canRedo() const;
    QString undoText() const;
    QString redoText() const;

    /// While the stack is empty. The plan's steps have no limit: the way back to its entrance stays open.
    bool setUndoLimit(int limit, unsigned int token);

    /// Whether the steps that are done are those that were done at the last `noteSaved`.
    bool isSaved() const;
    void noteSaved();

    SmartPtr<RedoUndoMacro> createRedoUndoMacro(const QString& text, unsigned int token); ///< null: refused
    SmartPtr<RedoUndoMacro> getRedoUndoMacro(unsigned int token); ///< null when refused or none is pending

    QAction* getUndoAction() const { return m_undoAction; }
    QAction* getRedoAction() const { return m_redoAction; }
    QUndoView* getUndoView(); ///< one for the whole program, made without a parent
    RedoUndoProxy* getProxy() const { return m_proxy; }

public Q_SLOTS:
    // Token 0 stands for the token under which the macro was last asked for.
    bool finishRedoUndoMacro(unsigned int token = 0); ///< false also when none is pending
    void abortRedoUndoMacro(unsigned int token = 0);  ///< undoes its commands and drops them

Q_SIGNALS:
    void stepsChanged(); ///< or which of them are done

protected:
    friend class WorkSpace;

    void setInPlan(bool inPlan); ///< leaving it forgets its steps
    bool takeBackPlan();         ///< undoes the visit so far, for a redo; false when some of it was saved
    void setActive(bool active);
    void clear(); ///< drops the pending macro too, without undoing it

    // The workspace tells when its lock has changed hands. The controls go off only once events run under it:
    // a frame is over by then, and a button that is off for an instant forgets that it is pressed.
    void lock() { QMetaObject::invokeMethod(this, &RedoUndoManager::enableControls, Qt::QueuedConnection); }
    void unlock() { enableControls(); }

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    /// One that `beginMacro` has opened. The first change puts it onto the stack, where it ends what could be
    /// redone.
    struct Macro {
        QString text;
        bool tookLock;
        bool isOnStack = false;
        std::vector<std::unique_ptr<QUndoCommand>> waiting = {}; ///< none of them makes it a step so far
    };

    void putMacrosOnStack(); ///< with what has waited
    void record(RedoUndoMacro& macro);

    bool move(void (QUndoStack::*step)(), unsigned int token);
    SmartPtr<RedoUndoMacro> takePending(unsigned int token); ///< null when refused or none is pending
    void pushPending();                                      ///< whoever has the lock
    void takeView();
    void announceSteps();
    void enableControls();

    static QPointer<QUndoView> s_undoView;

    WorkSpace* m_workSpace;
    QUndoStack m_furnishing;
    QUndoStack m_plan;
    QUndoStack* m_stack = &m_furnishing; ///< the one in use
    SmartPtr<RedoUndoMacro> m_pending;
    std::vector<Macro> m_macros; ///< the innermost last
    QAction* m_undoAction;
    QAction* m_redoAction;
    RedoUndoProxy* m_proxy;
};

} // namespace Brenlix::WORKBENCH
