#pragma once

#include "gui/BaseWidget.h"

namespace Brenlix::GUI {

class KeyRouter;
class ResizeWidget;

/// The program's window. It has no frame of the system's, so it maximises and resizes itself.
/// The user's wish to close it only reaches the application, which ends with `closeWindow`.
class MainFrame : public BaseWidget {
    Q_OBJECT

public:
    explicit MainFrame(QWidget* parent = nullptr);

    void closeWindow();

    const KeyRouter& keys() const { return m_keys; }

    bool isMax() const { return m_isMaximized; }
    /// Where the window was before it was last maximised.
    QPoint getNormPos() const { return m_normalPosition; }
    QSize getNormSize() const { return m_normalSize; }

public Q_SLOTS:
    void setMaximized(bool max);
    void showMinimized();
    void showNormal();

Q_SIGNALS:
    void resizingStarted();
    void resizingFinished();
    void shortcutEvent(QKeyEvent* event);
    void windowFocused();
    void showRequest(); ///< the window system has brought the window back
    void visibilityChanged(bool visible);
    void windowMoved();

protected:
    bool event(QEvent* event) override;
    void changeEvent(QEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void moveEvent(QMoveEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void showEvent(QShowEvent* event) override;

private:
    void noteMaximized(bool max, const QRect& normal);
    void placeGrip();

    KeyRouter& m_keys;
    ResizeWidget* const m_grip;
    bool m_isMaximized = false;
    QPoint m_normalPosition;
    QSize m_normalSize;
    bool m_isClosing = false;
};

} // namespace Brenlix::GUI
