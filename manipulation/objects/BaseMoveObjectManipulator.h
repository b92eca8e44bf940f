#pragma once

#include "base/math/Matrix4x4.h"
#include "manipulation/ManipulatorBase.h"
#include "manipulation/objects/PlaceFinder.h"

#include <optional>
#include <string>
#include <vector>

namespace Brenlix::MANIPULATION {

/// Base of the manipulators that place an object. They choose a parent and a point on it; this class stands
/// the object there, stops it at walls, turns it to them, and makes copies of it.
class BaseMoveObjectManipulator : public ManipulatorBase {
public:
    ~BaseMoveObjectManipulator() override;

protected:
    using ObjectPtr = SmartPtr<MODEL::Object>;

    static constexpr Qt::KeyboardModifier COPY_MODIFIER = Qt::AltModifier;

    /// With an object that has a geometry and a parent, and with the lock, which it takes, the manipulator is
    /// valid. Without an id the subclass brings its own `m_object`.
    explicit BaseMoveObjectManipulator(const std::string& objectId = {});

    bool isValid() const override { return m_valid; }

    /// Stands the object on that plane or object, at a point of the world. A new parent resets its rotation
    /// and always shows it. Nothing happens for an empty id.
    void updateObject(bool visible, const std::string& parentId, BASE::Vector3 point);

    /// Stands the object on a surface that was picked for it, or on the floor in front where a wall would
    /// push it off its carrier. Tells where it was put.
    WRAPPER::S_RayCastResult standOn(WRAPPER::S_RayCastResult hit, const PlaceFinder::Objects& ignored);
    /// Takes an object from the rug on which a stored home has it: what lies flat on the floor carries
    /// nothing.
    void standOnFloor();

    /// The pointer enters a room through the wall that can't be seen, and that turns the object's back to the
    /// user. This turns it round once it has left the wall, and also when it would face a wall.
    void faceViewerWhenFree();
    /// A chair stands at a table, and not with its back through the top.
    void faceTableBehind(const PlaceFinder::Objects& ignored);

    void updateParentParameter(); ///< after the object has got another parent by other means
    void updateObjectDimension(); ///< after that, or after it has got another size

    std::string currentParentId() const;                   ///< empty without a plane or an object as parent
    BASE::Vector3 parentNormal() const;                    ///< in the world
    BASE::Vector3 toWorld(const BASE::Vector3& way) const; ///< a direction of the parent's frame, of length 1
    BASE::Vector3 calculateObjectCenterOnParent() const;   ///< the foot of its centre, in the world
    bool isInParentDimensions() const; ///< whether that lies on the parent object; true on a plane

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
    std::optional<PlaceFinder> m_places; ///< of a valid manipulator: where the object can stand
    bool m_isAtItsWall = false;    ///< its back was at a wall when it was picked up, and hasn't left that
    bool m_isTooLarge = false;     ///< for its room; a rug may lie there all the same
    QString m_objection;           ///< when it was to go where it has no room: why not, for the user
    std::optional<float> m_height; ///< in the world, for a door on the floor: it doesn't follow the pointer's

    SmartPtr<MODEL::Plane> m_parentPlane; ///< at most one of the two is set
    ObjectPtr m_parentObject;

    std::vector<ObjectPtr> m_copies;

private:
    BASE::BaseObject* parent() const;
    void updateObjectParent(const std::string& parentId, const BASE::Vector3& point);
    void leaveParent();
    void updateObjectPosition(const BASE::Vector3& point);

    BASE::Matrix4x4 m_parentToWorld, m_worldToParent, m_parentNormalMatrix;
    float m_heightOnParent = 0; ///< of the object's box, along the parent's normal
    bool m_isHeldBack = false;  ///< by a wall
    bool m_copyModifierDown = false;
};

} // namespace Brenlix::MANIPULATION
