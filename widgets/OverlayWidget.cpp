#include "widgets/OverlayWidget.h"

#include <QObject>
#include <algorithm>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord OverlayWidget::ms_kRTTI("OverlayWidget", &BaseObject::ms_kRTTI);

OverlayWidget::OverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType)
    : m_type(type), m_resourceType(resourceType) {
    registerAs(QObject::tr("Überlagerungs-Widget"));
}

OverlayWidget::~OverlayWidget() {
    for (const SmartPtr<OverlayWidget>& child : m_children)
        release(*child);
}

void OverlayWidget::setVisible(const bool& visible) {
    m_isVisible = visible;
    for (const SmartPtr<OverlayWidget>& child : m_children)
        if (child->m_deriveParentVisibility) child->setVisible(visible);
}

void OverlayWidget::setVisibility(const double& visibility) {
    m_visibility = std::clamp(visibility, 0.0, 1.0);
}

bool OverlayWidget::addChild(SmartPtr<OverlayWidget> child) {
    if (!child || child == this || getChild(child->getObjectId())) return false;
    child->m_parent = this;
    m_children.push_back(child);
    return true;
}

void OverlayWidget::setChilds(std::vector<SmartPtr<OverlayWidget>> children) {
    for (const SmartPtr<OverlayWidget>& child : m_children)
        release(*child);
    children.erase(std::remove_if(children.begin(), children.end(),
                                  [this](const auto& child) { return !child || child == this; }),
                   children.end());
    m_children = std::move(children);
    for (const SmartPtr<OverlayWidget>& child : m_children)
        child->m_parent = this;
}

SmartPtr<OverlayWidget> OverlayWidget::getChild(const unsigned int& index) const {
    return index < m_children.size() ? m_children[index] : nullptr;
}

SmartPtr<OverlayWidget> OverlayWidget::getChild(const std::string& objectId) const {
    return getChild(indexOf(objectId));
}

bool OverlayWidget::removeChild(const unsigned int& index) {
    if (index >= m_children.size()) return false;
    release(*m_children[index]);
    m_children.erase(m_children.begin() + index);
    return true;
}

bool OverlayWidget::removeChild(const std::string& objectId) {
    return removeChild(indexOf(objectId));
}

unsigned int OverlayWidget::indexOf(const std::string& objectId) const {
    const auto child = std::find_if(m_children.begin(), m_children.end(), [&](const auto& candidate) {
        return candidate->getObjectId() == objectId;
    });
    return static_cast<unsigned int>(child - m_children.begin());
}

/// A child that has moved on to another label keeps that one as its parent.
void OverlayWidget::release(OverlayWidget& child) const {
    if (child.m_parent == this) child.m_parent = nullptr;
}

} // namespace Brenlix::WIDGETS
