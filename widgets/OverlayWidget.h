#pragma once

#include "base/math/Vector2.h"
#include "base/registry/BaseObject.h"
#include "widgets/StatefulWidget.h"

#include <string>
#include <vector>

namespace Brenlix::WIDGETS {

/// A label that is drawn over the scene, with smaller labels that stand on it.
///
/// It describes the label only; the scene mapping draws it and has to be told of changes.
class OverlayWidget : public BASE::BaseObject, public StatefulWidget {
    BRENLIX_OBJECT
public:
    OverlayWidget(E_OverlayWidgetType type, E_WidgetResourceType resourceType);
    ~OverlayWidget() override;

    const E_OverlayWidgetType& getOverlayWidgetType() const { return m_type; }
    const E_WidgetResourceType& getWidgetResourceType() const { return m_resourceType; }
    const E_OverlayPrintType& getPrintType() const { return m_printType; }
    const E_OverlayMediaType& getMediaType() const { return m_mediaType; }

    /// The whole label with its frame, in pixels.
    virtual float getWidth() const = 0;
    virtual float getHeight() const = 0;

    const bool& isVisible() const { return m_isVisible; }
    /// Takes along the children that derive their visibility, and theirs.
    void setVisible(const bool& visible);
    const bool& getDeriveParentVisibility() const { return m_deriveParentVisibility; }
    void setDeriveParentVisibility(const bool& derive) { m_deriveParentVisibility = derive; }

    /// The opacity, from 0 to 1.
    const double& getVisibility() const { return m_visibility; }
    void setVisibility(const double& visibility);

    const unsigned int& getOrderNumber() const { return m_orderNumber; }
    void setOrderNumber(const unsigned int& number) { m_orderNumber = number; }

    /// Where the label stands on its parent, in pixels.
    const BASE::Vector2& getParentPosition() const { return m_parentPosition; }
    void setParentPosition(const BASE::Vector2& position) { m_parentPosition = position; }
    const E_ParentPositionMode& getParentPositionMode() const { return m_parentPositionMode; }
    void setParentPositionMode(const E_ParentPositionMode& mode) { m_parentPositionMode = mode; }

    /// Null for a label that stands by itself.
    OverlayWidget* getParent() const { return m_parent; }

    /// False for the label itself and for a child with the id of one that is there.
    bool addChild(SmartPtr<OverlayWidget> child);
    void setChilds(std::vector<SmartPtr<OverlayWidget>> children); ///< leaves out the label itself
    const std::vector<SmartPtr<OverlayWidget>>& getChilds() const { return m_children; }
    unsigned int getNumChilds() const { return static_cast<unsigned int>(m_children.size()); }

    // Null or false when there is no such child.
    SmartPtr<OverlayWidget> getChild(const unsigned int& index) const;
    SmartPtr<OverlayWidget> getChild(const std::string& objectId) const;
    bool removeChild(const unsigned int& index);
    bool removeChild(const std::string& objectId);

protected:
    E_OverlayPrintType m_printType = E_OPT_NONE;
    E_OverlayMediaType m_mediaType = E_OMT_NONE;

private:
    unsigned int indexOf(const std::string& objectId) const; ///< the number of children when none has it
    void release(OverlayWidget& child) const;

    E_OverlayWidgetType m_type;
    E_WidgetResourceType m_resourceType;
    E_ParentPositionMode m_parentPositionMode = E_PPM_PIXELS;
    bool m_isVisible = true;
    double m_visibility = 1.0;
    bool m_deriveParentVisibility = true;
    unsigned int m_orderNumber = 0;
    BASE::Vector2 m_parentPosition{0.5f, 0.5f};
    OverlayWidget* m_parent = nullptr;
    std::vector<SmartPtr<OverlayWidget>> m_children;
};

} // namespace Brenlix::WIDGETS
