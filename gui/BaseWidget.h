#pragma once

#include <QPropertyAnimation>
#include <QWidget>

namespace Brenlix::GUI {

/// The base of nearly every panel: the skin can paint it, it hears of a new language, and it can fold.
class BaseWidget : public QWidget {
    Q_OBJECT

public:
    explicit BaseWidget(QWidget* parent = nullptr, Qt::WindowFlags flags = {});

    /// Moves the maximum size to `size`. With `restoreMaximum` the limit that was moved is lifted at the end.
    void changeSizeAnimated(QSize size, bool restoreMaximum);

public Q_SLOTS:
    void scrollingFinished();

protected:
    virtual void updateLanguage() {}

    void changeEvent(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    QPropertyAnimation m_animation{this, "maximumSize"};
    QSize m_savedMaximum{QWIDGETSIZE_MAX, QWIDGETSIZE_MAX};
};

} // namespace Brenlix::GUI
