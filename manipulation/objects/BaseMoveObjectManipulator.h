#pragma once

#include "base/math/Matrix4x4.h"
#include "base/registry/BaseObject.h"
#include "globals/options/ObjectOptions.h"
#include "manipulation/ManipulatorBase.h"

#include <optional>
#include <string>
#include <vector>

class QPoint;

namespace Brenlix::MODEL {
class Object;
class Plane;
} // namespace Brenlix::MODEL
namespace Brenlix::WRAPPER {
struct S_RayCastResult;
}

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

    /// The pointer enters a room through the wall that can't be seen, and that turns the object's back to the
    /// user. This turns it round once it has left the wall, and also when it would face a wall.
    void faceViewerWhenFree();
    /// A chair stands at a table, and not with its back through the top.
    void faceTableBehind(const std::vector<BASE::BaseObjectPtr>& ignored);

    void updateParentParameter(); ///< after the object has got another parent by other means
    void updateObjectDimension(); ///< after it has got another size

    std::string currentParentId() const;                   ///< empty without a plane or an object as parent
    BASE::Vector3 parentNormal() const;                    ///< in the world
    BASE::Vector3 toWorld(const BASE::Vector3& way) const; ///< a direction of the parent's frame, of length 1
    BASE::Vector3 calculateObjectCenterOnParent() const;   ///< the foot of its centre, in the world
    bool isInParentDimensions() const; ///< whether that lies on the parent object; true on a plane

    // What the object can stand on: BaseMoveObjectManipulator_Surfaces.cpp

    /// What a place in the picture means for the object: where it would be put, and on what. An upright face
    /// of furniture carries nothing: it means the top, or else the floor in front. The skirting means the
    /// floor at its foot, and the wall behind it for what belongs there. So does the top of a wall with no
    /// other wall behind it.
    WRAPPER::S_RayCastResult pickSurface(const QPoint& pixel, std::vector<BASE::BaseObjectPtr> ignored) const;
    /// Stands the object there, or on the floor in front where a wall would push it off its carrier. Tells
    /// where it was put.
    WRAPPER::S_RayCastResult standOn(WRAPPER::S_RayCastResult hit,
                                     const std::vector<BASE::BaseObjectPtr>& ignored);
    /// Takes an object from the rug on which a stored home has it: what lies flat on the floor carries
    /// nothing.
    void standOnFloor();
    /// Why the object can't stand on that one, for the user; empty when it can.
    virtual QString refusalOf(const BASE::BaseObject& target) const;
    static QString refusal(const QString& detail = {});
    static QString refusalForSize(); ///< of what is larger than its place
    QString refusalForPlace() const; ///< the same, with the way out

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
    bool m_isBreakthrough = false; ///< a door or a window
    bool m_isAtItsWall = false;    ///< its back was at a wall when it was picked up, and hasn't left that
    bool m_hasRoom = true;         ///< false when it was to go where it doesn't fit
    QString m_objection;           ///< then: why, for the user
    std::optional<float> m_height; ///< in the world, for a door on the floor: it doesn't follow the pointer's
    float m_heightFromAbove = 0;   ///< the same, for what is put on a wall by pointing at its top

    SmartPtr<MODEL::Plane> m_parentPlane; ///< at most one of the two is set
    ObjectPtr m_parentObject;

    // In the parent's frame.
    BASE::Vector3 m_extent;       ///< of the object's box
    BASE::Vector3 m_lastPosition; ///< where it stays when it has no room

    std::vector<ObjectPtr> m_copies;

private:
    /// The same, for what stands on furniture and floors, at a point of a piece.
    WRAPPER::S_RayCastResult placeAt(MODEL::Object& pointedAt, WRAPPER::S_RayCastResult hit,
                                     const std::vector<BASE::BaseObjectPtr>& ignored) const;
    std::optional<WRAPPER::S_RayCastResult>
    floorInFront(MODEL::Object& pointedAt, const BASE::Vector3& point,
                 const std::vector<BASE::BaseObjectPtr>& ignored) const;
    BASE::Vector3 uprightSize() const; ///< of the object, before it is turned
    std::optional<WRAPPER::S_RayCastResult> floorBelow(const BASE::Vector3& point) const;
    std::optional<WRAPPER::S_RayCastResult> placeOnWallBelow(const MODEL::Plane& top,
                                                             WRAPPER::S_RayCastResult hit) const;
    bool fitsOn(E_ValidParent kind) const;
    bool liesFlat() const; ///< like a rug, which may lie there before it is made smaller
    /// By floor and furniture, of what isn't put there. From above, ceilings and most walls can't be pointed
    /// at: then it tells how it goes.
    QString refusalBelow(const QString& detail) const;
    static QString refusalUnderCeiling();
    QString refusalOfPlane(const MODEL::Plane& plane) const;

    BASE::BaseObject* parent() const;
    void updateObjectParent(const std::string& parentId, const BASE::Vector3& point);
    void leaveParent();
    void updateObjectPosition(const BASE::Vector3& point);

    BASE::Matrix4x4 m_parentToWorld, m_worldToParent, m_parentNormalMatrix;
    bool m_isHeldBack = false; ///< by a wall
    bool m_copyModifierDown = false;
};

} // namespace Brenlix::MANIPULATION
