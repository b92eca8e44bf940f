#include "workbench/undo/RedoUndoManager.h"

#include "workbench/WorkSpace.h"
#include "workbench/undo/PassingStep.h"
#include "workbench/undo/PrePostCmd.h"

#include <QAction>
#include <QEvent>
#include <QUndoView>

namespace Brenlix::WORKBENCH {

namespace {

/// The blanks keep the text apart from the action's icon.
void showStep(QAction& action, bool possible, const QString& text) {
    action.setEnabled(possible);
    action.setText(text.isEmpty() ? " " : "  " + text);
}

bool isPassing(const QUndoCommand& step) {
    bool isFound = dynamic_cast<const PassingStep*>(&step);
    for (int index = 0; index < step.childCount() && !isFound; ++index)
        isFound = isPassing(*step.child(index));
    return isFound;
}

/// Passing steps lead to a state that is as good as the saved one. It is noted as such, since the stack
/// forgets the steps that were undone with the next one.
void noteSavedState(QUndoStack& stack) {
    const auto [first, last] = std::minmax({stack.cleanIndex(), stack.index()});
    if (first < 0) return;
    for (int index = first; index < last; ++index)
        if (!isPassing(*stack.command(index))) return;
    stack.setClean();
}

} // namespace

QPointer<QUndoView> RedoUndoManager::s_undoView;

RedoUndoManager::RedoUndoManager(WorkSpace* workSpace)
    : m_workSpace(workSpace), m_undoAction(new QAction(this)), m_redoAction(new QAction(this)),
      m_proxy(new RedoUndoProxy(this)) {
    // Qt's own actions would call the stack past the lock and the pending macro.
    connect(m_undoAction, &QAction::triggered, this, [this] { undo(0); });
    connect(m_redoAction, &QAction::triggered, this, [this] { redo(0); });
    for (QUndoStack* const stack : {&m_furnishing, &m_plan})
        connect(stack, &QUndoStack::indexChanged, this, [this, stack] {
            noteSavedState(*stack);
            announceSteps();
        });
    showStep(*m_undoAction, false, {});
    showStep(*m_redoAction, false, {});
}

RedoUndoManager::~RedoUndoManager() {
    m_furnishing.disconnect(this);
    m_plan.disconnect(this);
}

bool RedoUndoManager::pushUndoCommand(std::unique_ptr<QUndoCommand> command, unsigned int token) {
    if (!command || !m_workSpace->acceptsToken(token)) return false;
    finishRedoUndoMacro(token);
    const bool awaitsOthers = !m_macros.empty() && MODELCOMMANDS::isFollower(*command);
    if (MODELCOMMANDS::isChange(*command) && !awaitsOthers) {
        putMacrosOnStack();
        m_stack->push(command.release());
    } else if (m_macros.empty()) {
        command->undo();
    } else {
        command->redo();
        m_macros.back().waiting.push_back(std::move(command));
    }
    return true;
}

unsigned int RedoUndoManager::beginMacro(const QString& text, unsigned int token) {
    if (!m_workSpace->acceptsToken(token)) return 0;
    finishRedoUndoMacro(token);
    const bool takesLock = !m_workSpace->isLocked();
    if (takesLock) token = m_workSpace->lock(true);
    m_macros.push_back({text, takesLock});
    return token;
}

void RedoUndoManager::putMacrosOnStack() {
    for (Macro& macro : m_macros) {
        if (!std::exchange(macro.isOnStack, true)) m_stack->beginMacro(macro.text);
        for (std::unique_ptr<QUndoCommand>& command : std::exchange(macro.waiting, {}))
            m_stack->push(command.release());
    }
}

bool RedoUndoManager::endMacro(unsigned int token) {
    if (!m_workSpace->compareToken(token) || m_macros.empty()) return false;
    finishRedoUndoMacro(token);
    if (m_macros.back().isOnStack || MODELCOMMANDS::areStep(m_macros.back().waiting)) putMacrosOnStack();
    const Macro macro = std::move(m_macros.back());
    m_macros.pop_back();
    if (macro.isOnStack) m_stack->endMacro();
    std::for_each(macro.waiting.rbegin(), macro.waiting.rend(),
                  [](const std::unique_ptr<QUndoCommand>& command) { command->undo(); });
    if (macro.tookLock) m_workSpace->releaseLock(token, false);
    return true;
}

bool RedoUndoManager::undo(unsigned int token) {
    return move(&QUndoStack::undo, token);
}

bool RedoUndoManager::redo(unsigned int token) {
    return move(&QUndoStack::redo, token);
}

bool RedoUndoManager::move(void (QUndoStack::*step)(), unsigned int token) {
    if (!m_workSpace->acceptsToken(token)) return false;
    finishRedoUndoMacro(token);
    (m_stack->*step)();
    m_workSpace->getScene().states.triggerRendering();
    return true;
}

bool RedoUndoManager::canUndo() const {
    return !m_workSpace->isLocked() && (m_pending || m_stack->canUndo());
}

bool RedoUndoManager::canRedo() const {
    return !m_workSpace->isLocked() && !m_pending && m_stack->canRedo();
}

QString RedoUndoManager::undoText() const {
    return m_pending ? m_pending->m_text : m_stack->undoText();
}

QString RedoUndoManager::redoText() const {
    return m_pending ? QString() : m_stack->redoText();
}

bool RedoUndoManager::setUndoLimit(int limit, unsigned int token) {
    if (!m_workSpace->acceptsToken(token)) return false;
    m_furnishing.setUndoLimit(limit);
    return true;
}

bool RedoUndoManager::isSaved() const {
    return !m_pending && m_furnishing.isClean() && m_plan.isClean();
}

void RedoUndoManager::noteSaved() {
    pushPending();
    m_furnishing.setClean();
    m_plan.setClean();
}

SmartPtr<RedoUndoMacro> RedoUndoManager::createRedoUndoMacro(const QString& text, unsigned int token) {
    if (!m_workSpace->acceptsToken(token)) return nullptr;
    finishRedoUndoMacro(token);
    m_pending = new RedoUndoMacro(m_workSpace->isLocked() ? token : 0, text);
    announceSteps();
    return m_pending;
}

SmartPtr<RedoUndoMacro> RedoUndoManager::getRedoUndoMacro(unsigned int token) {
    if (!m_workSpace->acceptsToken(token)) return nullptr;
    if (m_pending) m_pending->m_token = token;
    return m_pending;
}

SmartPtr<RedoUndoMacro> RedoUndoManager::takePending(unsigned int token) {
    if (!m_pending || !m_workSpace->acceptsToken(token != 0 ? token : m_pending->m_token)) return nullptr;
    return std::exchange(m_pending, nullptr);
}

bool RedoUndoManager::finishRedoUndoMacro(unsigned int token) {
    const SmartPtr<RedoUndoMacro> macro = takePending(token);
    if (macro) record(*macro);
    return bool(macro);
}

void RedoUndoManager::record(RedoUndoMacro& macro) {
    if (macro.isChange()) {
        putMacrosOnStack();
        macro.pushOnto(*m_stack);
    } else {
        macro.takeBack();
        announceSteps();
    }
}

void RedoUndoManager::abortRedoUndoMacro(unsigned int token) {
    const SmartPtr<RedoUndoMacro> macro = takePending(token);
    if (!macro) return;
    macro->takeBack();
    announceSteps();
}

QUndoView* RedoUndoManager::getUndoView() {
    if (!s_undoView) s_undoView = new QUndoView;
    takeView();
    return s_undoView;
}

void RedoUndoManager::takeView() {
    s_undoView->setStack(m_stack);
    s_undoView->installEventFilter(this);
    s_undoView->viewport()->installEventFilter(this);
    enableControls();
}

bool RedoUndoManager::eventFilter(QObject*, QEvent* event) {
    // The view moves the stack by itself, so the pending macro has to be on it before.
    if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::KeyPress) finishRedoUndoMacro();
    return false;
}

void RedoUndoManager::pushPending() {
    if (const SmartPtr<RedoUndoMacro> macro = std::exchange(m_pending, nullptr)) record(*macro);
}

void RedoUndoManager::setInPlan(bool inPlan) {
    pushPending();
    m_plan.clear();
    m_stack = inPlan ? &m_plan : &m_furnishing;
    if (s_undoView) takeView();
    announceSteps();
}

bool RedoUndoManager::takeBackPlan() {
    pushPending();
    m_plan.setIndex(0);
    return m_plan.isClean();
}

void RedoUndoManager::setActive(bool active) {
    m_stack->setActive(active);
    if (active && s_undoView) takeView();
}

void RedoUndoManager::clear() {
    if (const SmartPtr<RedoUndoMacro> macro = std::exchange(m_pending, nullptr)) macro->drop();
    m_furnishing.clear();
    m_plan.clear();
    announceSteps();
}

void RedoUndoManager::announceSteps() {
    Q_EMIT stepsChanged();
    enableControls();
    Q_EMIT m_proxy->undoTextChanged(undoText());
    Q_EMIT m_proxy->redoTextChanged(redoText());
}

void RedoUndoManager::enableControls() {
    showStep(*m_undoAction, canUndo(), undoText());
    showStep(*m_redoAction, canRedo(), redoText());
    if (s_undoView) s_undoView->setEnabled(!m_workSpace->isLocked());
}

} // namespace Brenlix::WORKBENCH
