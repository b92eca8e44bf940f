#pragma once

#include <QProxyStyle>

namespace Brenlix::GUI {

/// The style beneath the skin's style sheet, the same on every desktop. It draws the dials, which a style
/// sheet can only give colours: `selection-background-color` for the mark, `background-color` for the face
/// and `alternate-background-color` for the rim.
///
/// It also keeps the wheel from the controls: only a click gives them the focus, and without it they leave
/// the wheel to the page, which scrolls. So does a closed list in any case: it has the focus since its last
/// choice. A click on a button leaves the keys to the 3D view.
/// The handle of a slider comes to wherever it is pressed.
class SkinStyle : public QProxyStyle {
public:
    SkinStyle() : QProxyStyle("Fusion") {}

    using QProxyStyle::polish;
    void polish(QWidget* widget) override;

    int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                  QStyleHintReturn* result) const override;
    void drawComplexControl(ComplexControl control, const QStyleOptionComplex* option, QPainter* painter,
                            const QWidget* widget) const override;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;
};

} // namespace Brenlix::GUI
