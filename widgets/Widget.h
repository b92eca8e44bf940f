#pragma once

#include "base/registry/BaseObject.h"
#include "base/scene/Geometry.h"
#include "base/scene/Node.h"
#include "widgets/StatefulWidget.h"

namespace Brenlix::WIDGETS {

/// A guide that stands in the scene while the user plans: the marker of a wall point, of a light, a line.
///
/// Its node places it and holds its geometry. The scene mapping draws it and has to be told of changes.
class Widget : public BASE::BaseObject, public BASE::Node, public StatefulWidget {
    BRENLIX_OBJECT
public:
    const E_WidgetType& getWidgetType() const { return m_type; }
    const E_WidgetResourceType& getWidgetResourceType() const { return m_resourceType; }

    /// The object that an instance (`E_WRT_INSTANCE`) is bound to; null for all other widgets.
    SmartPtr<BASE::BaseObject> getParent() const;
    void setParent(SmartPtr<BASE::BaseObject> parent) { m_parent = parent; }

    /// Resets the node and lets go of geometry and parent.
    virtual void clear();

protected:
    friend class WidgetFactory;
    /// The parent counts for instances only. What is no resource type becomes `E_WRT_STATIC_GEOMETRY`.
    Widget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry, E_WidgetResourceType resourceType,
           SmartPtr<BASE::BaseObject> parent);

private:
    E_WidgetType m_type;
    E_WidgetResourceType m_resourceType;
    SmartPtr<BASE::BaseObject> m_parent;
};

} // namespace Brenlix::WIDGETS
