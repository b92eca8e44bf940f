#pragma once

#include "base/math/Matrix4x4.h"
#include "manipulation/ManipulatorBase.h"
#include "manipulation/objects/PlaceFinder.h"
#include "workbench/commands/footing.h"

#include <optional>
#include <string>
#include <vector>

namespace Brenlix::MANIPULATION {

/// Base of the manipulators that place an object. It holds the object and what carries that, takes it from
/// place to place, and makes copies.
class BaseMoveObjectManipulator : public ManipulatorBase {
public:
    ~BaseMoveObjectManipulator() override;

protected:
    using ObjectPtr = SmartPtr<MODEL::Object>;
    using Stand = WORKBENCH::Stand;

    static constexpr Qt::KeyboardModifier COPY_MODIFIER = Qt::AltModifier;

    /// With an object that has a geometry and a parent, and with the lock, which it takes, the manipulator is
    /// valid. Without an id the subclass brings its own `m_object`.
    explicit BaseMoveObjectManipulator(const std::string& objectId = {});

    bool isValid() const override { return m_valid; }

    void putTo(const Stand& stand);

    /// Takes an object from the rug on which a stored home has it: what lies flat on the floor carries
    /// nothing.
    void standOnFloor();

    void updateParentParameter(); ///< after the object has got another parent by other means

    BASE::Vector3 parentNormal() const;                    ///< in the world
    BASE::Vector3 toWorld(const BASE::Vector3& way) const; ///< a direction of the parent's frame, of length 1
    BASE::Vector3 calculateObjectCenterOnParent() const;   ///< the foot of its centre, in the world

    // Copies

    /// True once for each time that the copy modifier goes down; wants to see the modifiers of every event.
    bool asksForCopy(Qt::KeyboardModifiers modifiers);
    /// With all that stands on the object. The copy joins `m_copies`, but neither its parent nor the scene.
    ObjectPtr copyObject();
    /// Brings a fresh copy into the building and the scene; a door or window into the wall, without opening.
    void addObjectToParent(const ObjectPtr& copy);

    const SmartPtr<WORKBENCH::WorkSpace> m_workSpace;
    ObjectPtr m_object;
    bool m_valid = false;
    bool m_isBreakthrough = false;       ///< a door or a window
    std::optional<PlaceFinder> m_places; ///< where the object can stand, while it is in hand

    SmartPtr<MODEL::Plane> m_parentPlane; ///< at most one of the two is set
    ObjectPtr m_parentObject;

    std::vector<ObjectPtr> m_copies;

private:
    BASE::BaseObject* parent() const;
    void updateObjectParent(BASE::BaseObject* newParent);
    void leaveParent();

    BASE::Matrix4x4 m_parentToWorld, m_worldToParent, m_parentNormalMatrix;
    bool m_copyModifierDown = false;
};

} // namespace Brenlix::MANIPULATION
