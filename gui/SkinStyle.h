#pragma once

#include <QProxyStyle>

namespace Brenlix::GUI {

/// The style beneath the skin's style sheet, the same on every desktop. It draws the dials, which a style
/// sheet can only give colours: `selection-background-color` for the mark, `background-color` for the face
/// and `alternate-background-color` for the rim.
class SkinStyle : public QProxyStyle {
public:
    SkinStyle() : QProxyStyle("Fusion") {}

    void drawComplexControl(ComplexControl control, const QStyleOptionComplex* option, QPainter* painter,
                            const QWidget* widget) const override;
};

} // namespace Brenlix::GUI
