#pragma once

// The controls that the object panel and the floor-plan panels are made of, in their common sizes.

#include "gui/controls/ElidedLabel.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"

#include <QVariant>

namespace Brenlix::GUI {

constexpr int PROPERTY_ROW_HEIGHT = 26;

/// A button or label that shows nothing but the skin's picture for `name`.
template<typename Widget>
Widget* makePictured(QWidget* parent, const QString& name) {
    return makeNamed<Widget>(parent, name, 30, 25);
}

template<typename Field>
Field* makePropertyField(QWidget* parent, int width = 70) {
    return makeNamed<Field>(parent, "dsp_property", width, PROPERTY_ROW_HEIGHT);
}

/// A `width` of 0 leaves it free.
inline QLabel* makePropertyCaption(QWidget* parent, int width = 0) {
    return makeNamed<ElidedLabel>(parent, "lbl_property_description", width, PROPERTY_ROW_HEIGHT);
}

/// Takes what is left of its row.
inline QLabel* makePropertyLabel(QWidget* parent, Qt::Alignment alignment = Qt::AlignLeft) {
    auto* const label = makeNamed<ElidedLabel>(parent, "lbl_property", 0, PROPERTY_ROW_HEIGHT);
    label->setAlignment(alignment | Qt::AlignVCenter);
    label->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    return label;
}

/// Whether the value is a number or a text that spells one.
inline bool isNumber(const QVariant& value) {
    bool converts = false;
    value.toDouble(&converts);
    return converts;
}

} // namespace Brenlix::GUI
