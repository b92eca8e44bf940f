#include "gui/panels/BasePropertiesWidget.h"

#include "globals/options/FloorplanOptions.h"
#include "gui/controls/PushButton.h"
#include "gui/controls/layouts.h"

#include <algorithm>

namespace Brenlix::GUI {

BasePropertiesWidget::BasePropertiesWidget(QWidget* parent) : BaseWidget(parent) {
    connect(&m_gesture, &Gesture::finished, this, &BasePropertiesWidget::widgetFinishedOption);
}

bool BasePropertiesWidget::isEditingActive() const {
    return m_gesture.isOpen() || std::any_of(m_children.begin(), m_children.end(),
                                             std::mem_fn(&BasePropertiesWidget::isEditingActive));
}

void BasePropertiesWidget::forceFinishEditing() {
    for (BasePropertiesWidget* const child : qAsConst(m_children))
        child->forceFinishEditing();
    m_gesture.finish();
}

void BasePropertiesWidget::setOption(int option, const QString& id, const QVariant& value) {
    for (BasePropertiesWidget* const child : qAsConst(m_children))
        child->setOption(option, id, value);
    // Not `isNull`, which would also drop the position (0, 0).
    if (handlesOption(option) && value.isValid()) setOptionImpl(option, id, value);
}

void BasePropertiesWidget::emitOption(int option, const QString& id, const QVariant& value) {
    if (signalsBlocked()) return; // or an edit would be open whose start nobody has heard
    if (option != m_currentOption) m_gesture.finish();
    m_currentOption = option;
    if (!hasOptionFramedSignalSystem(option)) {
        Q_EMIT widgetSetOption(option, id, value);
        return;
    }

    const bool begins = !m_gesture.isOpen();
    m_gesture.change(nullptr, [&] {
        if (begins) {
            setOptionImpl(option, id, value); // the end of another edit has shown all values as they were
            Q_EMIT widgetStartOption(option, id);
        }
        Q_EMIT widgetSetOption(value);
    });
}

void BasePropertiesWidget::addChild(BasePropertiesWidget* child) {
    if (!child) return;
    using Panel = BasePropertiesWidget;
    const auto framedValue = qOverload<const QVariant&>(&Panel::widgetSetOption);
    const auto plainValue = qOverload<int, const QString&, const QVariant&>(&Panel::widgetSetOption);
    connect(child, &Panel::widgetStartOption, this, &Panel::widgetStartOption);
    connect(child, &Panel::widgetFinishedOption, this, &Panel::widgetFinishedOption);
    connect(child, framedValue, this, framedValue);
    connect(child, plainValue, this, plainValue);
    m_children.append(child);
}

void BasePropertiesWidget::removeChild(BasePropertiesWidget* child) {
    if (m_children.removeOne(child)) child->disconnect(this);
}

QLayout* BasePropertiesWidget::makeStepRow(int option, const char* previous, const char* next) {
    const auto makeButton = [&](const char* name, const char* text, E_CycleDirectionType direction) {
        auto* const button = withText(makeNamed<PushButton>(this, name), text);
        connect(button, &PushButton::clicked, this,
                [this, option, direction] { emitOption(option, {}, int(direction)); });
        return button;
    };
    QBoxLayout* const row = makeRow({makeButton("btn_property_prev", previous, E_CD_PREVIOUS), 5,
                                     makeButton("btn_property_next", next, E_CD_NEXT)});
    row->setContentsMargins(0, 5, 5, 0);
    return row;
}

void BasePropertiesWidget::leaveEvent(QEvent*) {
    if (!handlesOption(m_currentOption)) return;
    if (m_gesture.isOpen())
        m_gesture.finish();
    else if (hasOptionFramedSignalSystem(m_currentOption))
        Q_EMIT widgetFinishedOption();
    m_currentOption = NO_OPTION;
}

} // namespace Brenlix::GUI
