#pragma once

#include "base/math/Rotation.h"
#include "base/math/Translation.h"
#include "manipulation/objects/BaseMoveObjectManipulator.h"

#include <memory>

namespace Brenlix::MANIPULATION {

class LiftedOpening;

/// What moving by mouse and by keys have in common: an object of the building leaves its place, a door or
/// window also its opening, and at the end the move becomes one undo step or is taken back.
class PlacedObjectManipulator : public BaseMoveObjectManipulator {
public:
    ~PlacedObjectManipulator() override;

    QString getManipulationName() const override;

protected:
    enum class Outcome { MOVED, UNCHANGED, NO_WALL, NO_ROOM_FOR_OPENING };

    explicit PlacedObjectManipulator(const std::string& objectId);

    bool abort() override;

    void selectAlone();
    bool pickUp(); ///< false when the wall of a door or window can't be closed

    /// To a point of its present parent. It stays where it would leave the object that carries it.
    void slideTo(const BASE::Vector3& point);
    void slideTo(const Stand& place);
    /// With its distances and the symbol of the tool, or the reason why it can't stay there.
    void moveTo(const Stand& place);
    /// Tells why it doesn't follow, until it does again.
    void refuse(const QString& reason);

    Outcome putDown(); ///< with any outcome but the first it is back where it was
    void resetToInitialState();

    std::optional<float> m_height; ///< in the world, of a door on the floor: it doesn't follow the pointer's
    QString m_objection;           ///< to the place where it is: it can't be put down there

private:
    void saveInitialState();
    Outcome recordMove();
    void finalizeManipiulation();
    void showMeasures();
    void withdrawRefusal();

    BASE::Translation m_initialTranslation;
    BASE::Rotation m_initialRotation;
    SmartPtr<BASE::BaseObject> m_initialParent; ///< set while the object is picked up
    std::unique_ptr<LiftedOpening> m_opening;
    QString m_refusal; ///< that the user sees, or has seen
};

} // namespace Brenlix::MANIPULATION
