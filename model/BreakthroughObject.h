#pragma once

#include "model/Object.h"

namespace Brenlix::MODEL {

class Breakthrough;

/// An object that cuts openings into the wall in which it stands.
class BreakthroughObject : public Object {
    BRENLIX_OBJECT
    BRENLIX_CHILDREN(Breakthrough, Breakthrough, Breakthroughs)

public:
    explicit BreakthroughObject(const SmartPtr<BASE::BaseObject>& parent);
    ~BreakthroughObject() override;

    /// Changing the list directly attaches no nodes.
    std::vector<SmartPtr<Breakthrough>>& getBreakthroughs() { return m_Breakthroughs; }

    using Object::inList;

    void clear() override; ///< clears its openings, too
};

/// Whether it is a door, a window, or something else that cuts its wall open.
inline bool isOpening(const BASE::BaseObject& object) {
    return object.isDerivedFromClass(BreakthroughObject::getRTTIst());
}

} // namespace Brenlix::MODEL
