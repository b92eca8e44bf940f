#pragma once

#include <QAbstractButton>
#include <QApplication>
#include <QMessageBox>
#include <QTimer>
#include <deque>
#include <utility>

namespace Brenlix::TESTS {

/// Answers every message box that opens while it lives, so that no test waits for a user.
class MessageBoxes : QObject {
public:
    MessageBoxes() { qApp->installEventFilter(this); }

    /// For the next boxes, in their order. A box beyond these is closed as by Escape.
    void answer(const std::deque<QMessageBox::StandardButton>& buttons) { m_answers = buttons; }

    QStringList takeTitles() { return std::exchange(m_titles, {}); } ///< of the boxes since the last call
    const QString& lastText() const { return m_lastText; }

private:
    bool eventFilter(QObject* watched, QEvent* event) override {
        auto* box = event->type() == QEvent::Show ? qobject_cast<QMessageBox*>(watched) : nullptr;
        if (box) QTimer::singleShot(0, box, [this, box] { close(*box); });
        return false;
    }

    void close(QMessageBox& box) {
        m_titles << box.windowTitle();
        m_lastText = box.text();
        QAbstractButton* button = m_answers.empty() ? nullptr : box.button(m_answers.front());
        if (!m_answers.empty()) m_answers.pop_front();
        if (button)
            button->click();
        else
            box.reject();
    }

    std::deque<QMessageBox::StandardButton> m_answers;
    QStringList m_titles;
    QString m_lastText;
};

} // namespace Brenlix::TESTS
