#pragma once

#include "base/registry/AttributedBaseObject.h"
#include "model/Children.h"
#include "model/DescriptionIds.h"

namespace Brenlix::BASE {
class MaterialLayer;
}

namespace Brenlix::MODEL {

class ActionPoint;

/// A region of a surface with materials of its own, such as the coat on a part of a wall.
class TextureArea : public BASE::AttributedBaseObject, public BASE::Node, public DescriptionIds {
    BRENLIX_OBJECT
    BRENLIX_CHILDREN(TextureArea, TextureArea, TextureAreas)
    BRENLIX_CHILDREN(ActionPoint, ActionPoint, ActionPoints)
    BRENLIX_CHILDREN(BASE::MaterialLayer, MaterialLayer, MateriaLayer)

public:
    explicit TextureArea(const SmartPtr<BASE::BaseObject>& parent);
    ~TextureArea() override;

    using DescriptionIds::inList;

    /// What the area lies on; not kept alive.
    BASE::BaseObject* getParent() const { return m_parent; }
    void setParent(BASE::BaseObject* parent) { m_parent = parent; }

    void clear() override;

private:
    BASE::BaseObject* m_parent;
};

} // namespace Brenlix::MODEL
