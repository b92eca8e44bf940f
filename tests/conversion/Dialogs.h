#pragma once

#include <QApplication>
#include <QFileDialog>
#include <QMessageBox>
#include <QTimer>

namespace Brenlix::TESTS {

/// Answers the dialogs of an export for as long as it lives.
class Dialogs {
public:
    /// An empty folder stands for "cancel".
    explicit Dialogs(const QString& folder) {
        QObject::connect(&m_timer, &QTimer::timeout, [this, folder] { answer(folder); });
        m_timer.start(0);
    }

    QString message;  ///< of the last box that waited for an answer
    QString progress; ///< the last text of the progress window

private:
    void answer(const QString& folder) {
        QDialog* const dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget());
        if (auto* const chooser = qobject_cast<QFileDialog*>(dialog)) {
            if (folder.isEmpty()) return dialog->reject();
            chooser->setDirectory(folder);
        } else if (auto* const result = qobject_cast<QMessageBox*>(dialog)) {
            message = result->windowTitle() + ": " + result->text();
            for (QWidget* window : QApplication::topLevelWidgets())
                if (auto* const box = qobject_cast<QMessageBox*>(window); box && box != result)
                    progress = box->text();
        }
        if (dialog) dialog->accept();
    }

    QTimer m_timer;
};

} // namespace Brenlix::TESTS
