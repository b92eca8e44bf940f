#pragma once

#include <QPropertyAnimation>
#include <QWidget>
#include <functional>
#include <vector>

namespace Brenlix::GUI {

/// The base of nearly every panel: the skin can paint it, it hears of a new language, and it can fold.
class BaseWidget : public QWidget {
    Q_OBJECT

public:
    explicit BaseWidget(QWidget* parent = nullptr, Qt::WindowFlags flags = {});

    /// Moves the maximum size to `size`. With `restoreMaximum` the limit that was moved is lifted at the end.
    /// A widget without height is hidden, so that its fields don't take the focus, until it unfolds again.
    void changeSizeAnimated(QSize size, bool restoreMaximum);

public Q_SLOTS:
    void scrollingFinished();

protected:
    /// Runs `show` with the translated text, now and after each change of the language. `text` is marked by
    /// `QT_TR_NOOP` in the class whose constructor is running.
    void translate(const char* text, const std::function<void(const QString&)>& show);

    /// Answer `widget`, whose text or tool tip follows the language from now on.
    template<typename Widget>
    Widget* withText(Widget* widget, const char* text) {
        translate(text, [widget](const QString& translated) { widget->setText(translated); });
        return widget;
    }
    template<typename Widget>
    Widget* withToolTip(Widget* widget, const char* text) {
        translate(text, [widget](const QString& translated) { widget->setToolTip(translated); });
        return widget;
    }

    /// For the texts that `translate` cannot keep; runs after those that it does.
    virtual void updateLanguage() {}

    void changeEvent(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    QPropertyAnimation m_animation{this, "maximumSize"};
    QSize m_savedMaximum{QWIDGETSIZE_MAX, QWIDGETSIZE_MAX};
    std::vector<std::function<void()>> m_translations;
};

} // namespace Brenlix::GUI
