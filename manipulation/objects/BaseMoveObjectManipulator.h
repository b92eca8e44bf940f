#pragma once

#include "base/math/Matrix4x4.h"
#include "manipulation/ManipulatorBase.h"
#include "manipulation/objects/PlaceFinder.h"
#include "workbench/commands/footing.h"

#include <optional>
#include <string>
#include <vector>

namespace Brenlix::MANIPULATION {

/// Base of the manipulators that place an object. They choose a parent and a point on it; this class finds
/// out how the object comes to stand there, stopped by walls and turned to them, puts it there, and makes
/// copies.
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

    /// Where the object comes to stand when it is wanted somewhere.
    struct Place {
        BASE::Vector3 point; ///< that was wanted, in the world
        WORKBENCH::Stand stand;
        QString objection;          ///< why it can't stay there, for the user; empty when it can
        bool isAtItsWall = false;   ///< its back was at a wall when it was picked up, and hasn't left that
        float height = 0;           ///< of its box, along the normal of what it stands on
        BASE::Rotation ownRotation; ///< that it has there away from the walls
    };
    enum class Turn {
        KEPT, ///< on the surface where it is
        ANEW  ///< as if it came from elsewhere
    };

    // Looking for a place changes nothing. None is found on what can't carry an object, such as a wall.

    /// On that plane or object, at a point of the world.
    std::optional<Place> findPlace(const std::string& parentId, const BASE::Vector3& point,
                                   Turn turn = Turn::KEPT) const;
    /// On a surface that was picked for it, or on the floor in front where a wall would push it off its
    /// carrier. At a wall things stand beside each other.
    std::optional<Place> findPlace(const WRAPPER::S_RayCastResult& hit, const PlaceFinder::Objects& ignored,
                                   Turn turn = Turn::KEPT) const;
    /// The pointer enters a room through the wall that can't be seen, and that turns the object's back to the
    /// user. This turns it round where it is clear of the walls, and also when it would face one. And a chair
    /// stands at a table, and not with its back through the top.
    BASE::Pose turnToUser(const Place& place, const PlaceFinder::Objects& ignored) const;

    void putTo(const Place& place, bool visible = true); ///< on another parent it always shows
    /// Finds the place and puts it there.
    void updateObject(bool visible, const std::string& parentId, const BASE::Vector3& point);

    /// Takes an object from the rug on which a stored home has it: what lies flat on the floor carries
    /// nothing.
    void standOnFloor();

    void noteItsTurn();           ///< when it is picked up
    void updateParentParameter(); ///< after the object has got another parent by other means
    void updateObjectDimension(); ///< after that, or after it has got another size

    std::string currentParentId() const;                   ///< empty without a plane or an object as parent
    BASE::Vector3 parentNormal() const;                    ///< in the world
    BASE::Vector3 toWorld(const BASE::Vector3& way) const; ///< a direction of the parent's frame, of length 1
    BASE::Vector3 calculateObjectCenterOnParent() const;   ///< the foot of its centre, in the world
    /// Whether that would lie on the object that carries it there; true on a plane.
    bool isInParentDimensions(const BASE::Pose& pose) const;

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
    std::optional<float> m_height; ///< in the world, for a door on the floor: it doesn't follow the pointer's

    SmartPtr<MODEL::Plane> m_parentPlane; ///< at most one of the two is set
    ObjectPtr m_parentObject;

    std::vector<ObjectPtr> m_copies;

private:
    BASE::BaseObject* parent() const;
    Place findPlace(BASE::Node& parent, const BASE::Vector3& point, Turn turn) const;
    void updateObjectParent(BASE::BaseObject* newParent);
    void leaveParent();

    BASE::Matrix4x4 m_parentToWorld, m_worldToParent, m_parentNormalMatrix;
    float m_heightOnParent = 0;   ///< of the object's box, along the parent's normal
    bool m_isAtItsWall = false;   ///< see `Place`
    BASE::Rotation m_ownRotation; ///< likewise
    bool m_copyModifierDown = false;
};

} // namespace Brenlix::MANIPULATION
