#include "gui/WindowManager.h"

#include "gui/frame/StatusLine.h"

#include <QDrag>
#include <QMessageBox>

namespace Brenlix::GUI {

void WindowManager::showStatusMessage(const QString& msg, E_StateType type, int timeout) {
    if (type == E_StateType{} && msg.isEmpty()) // the state handler has cleared its message
        setStateMessage(E_ST_INFO, {}, CLEAR_NOW);
    else
        setStateMessage(type, msg, timeout);
}

void WindowManager::withdrawStatusMessage(const QString& msg) {
    if (m_statusLine->shows(msg.section("::", 0, 0), msg.section("::", 1, 1)))
        forceClearComplexStateMessage();
}

void WindowManager::setStateMessage(E_StateType type, const QString& text, int timeout) {
    setStateMessage(type, text.section("::", 0, 0), text.section("::", 1, 1), timeout);
}

void WindowManager::setStateMessage(E_StateType type, const QString& headline, const QString& description,
                                    int timeout) {
    const bool isEmpty = headline.isEmpty() && description.isEmpty();
    const bool yields = (type == E_ST_INFO || type == E_ST_WAIT) && m_statusTimer.isActive();
    if (!m_statusLine || type < E_ST_NONE || type > E_ST_WAIT || yields || (isEmpty && timeout < 1)) return;
    if (isEmpty || timeout == CLEAR_NOW) return forceClearComplexStateMessage();

    m_statusLine->setMessage(type, headline, description);
    if (timeout > 0) m_statusTimer.start(timeout);
}

void WindowManager::setPermanentStateMessage(E_StateType type, const QString& headline,
                                             const QString& description) {
    const bool isEmpty = headline.isEmpty() && description.isEmpty();
    setPermanentStateMessage(type, isEmpty ? QString() : headline + "::" + description);
}

void WindowManager::setPermanentStateMessage(E_StateType type, const QString& text) {
    m_permanentType = type;
    m_permanentText = text;
    if (text.isEmpty())
        forceClearComplexStateMessage(false);
    else if (m_state == E_DS_RENDERVIEW)
        setStateMessage(type, text, 0);
}

void WindowManager::clearComplexStateMessage(bool force_clear, bool restore_perm_msg) {
    if (!m_statusLine || (m_statusTimer.isActive() && restore_perm_msg && !force_clear)) return;
    m_statusTimer.stop();
    if (restore_perm_msg && !m_permanentText.isEmpty() && m_state == E_DS_RENDERVIEW)
        setStateMessage(m_permanentType, m_permanentText, 0);
    else
        m_statusLine->setMessage(E_ST_NONE, {}, {});
}

void WindowManager::showMessageBox(const QString& title, const QString& msg, E_LogLevel msgType) {
    showMessageBox(title, msg, msgType, Qt::PlainText);
}

void WindowManager::showMessageBox(const QString& title, const QString& text, E_LogLevel level,
                                   Qt::TextFormat format) {
    const auto [icon, usualTitle] = level == E_LL_DEBUG ? std::pair{QMessageBox::Information, tr("Debug")}
                                    : level == E_LL_STATUS
                                        ? std::pair{QMessageBox::Information, tr("Information")}
                                    : level == E_LL_WARNING ? std::pair{QMessageBox::Warning, tr("Warning")}
                                                            : std::pair{QMessageBox::Critical, tr("Error")};
    QMessageBox box(icon, title.isEmpty() ? usualTitle : title, text, QMessageBox::Ok);
    box.setDefaultButton(QMessageBox::Ok);
    box.setTextFormat(format);
    QDrag::cancel(); // a download can fail in the middle of one, which would keep all input from the box
    box.exec();
}

} // namespace Brenlix::GUI
