#pragma once

#include "gui/BaseWidget.h"
#include "gui/controls/Gesture.h"

#include <QColor>

class QLabel;
class QLineEdit;

namespace Brenlix::GUI {

class SliderRow;

/// Lets the user choose a colour by hue, saturation and value, or type it in hexadecimal.
class ChooseColorWidget : public BaseWidget {
    Q_OBJECT

public:
    explicit ChooseColorWidget(QWidget* parent = nullptr); ///< shows white

    void setColor(QColor color); ///< emits nothing

Q_SIGNALS:
    void changeStarted();
    void changeFinished();
    void colorChanged(QColor color); ///< always valid, and always between the other two

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    SliderRow* addRow(const QString& icon, const QString& slider, int maximum, const QString& suffix,
                      const char* toolTip);
    QColor colorOfRows() const;
    void handleRowChanged();
    void handleEditValueChanged(const QString& text);
    void showInRows(const QColor& color);
    void showCode(const QColor& color);
    void refreshStyles(const QColor& color);

    Gesture m_gesture;
    SliderRow *m_hue, *m_saturation, *m_value;
    QLabel* m_swatch;
    QLineEdit* m_hex;
    QString m_validText; ///< what the hex field returns to when it is left with something that is no colour
};

} // namespace Brenlix::GUI
