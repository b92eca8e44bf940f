#pragma once

#include "manipulation/Press.h"
#include "manipulation/objects/PlacedObjectManipulator.h"

#include <optional>

namespace Brenlix::MANIPULATION {

/// Drags an object with the mouse. It slides on its parent; with Control, the right button or the workspace's
/// relocation it goes onto whatever lies under the pointer. Each press of Alt leaves a copy.
class MoveObjectManipulator : public PlacedObjectManipulator {
public:
    /// `startPosition` is where the object was grabbed, when that was before the first event.
    explicit MoveObjectManipulator(const std::string& objectId,
                                   std::optional<QPoint> startPosition = std::nullopt);
    ~MoveObjectManipulator() override;

    void handleMoveTimeup(); ///< takes the object to where the pointer was seen last

protected:
    using ManipulatorBase::finishManipulation;

    bool initialiseManipulation(QEvent* event) override;
    bool manipulate(QEvent* event) override;
    bool finishManipulation() override;
    bool abort() override;

private:
    struct MoveRequest {
        QPoint position;
        bool reparent;
    };

    bool grab(const QPoint& position);
    void setDragPlane(const QPoint& position, const BASE::Vector3& point);
    void handleMouseEvent(const QMouseEvent& event);

    void carryTo(const Stand& place, const QPoint& position);
    BASE::Vector3 calculateMovePosition(const QPoint& position) const;
    /// At the point, or where a wall hides that; none if the object would still vanish behind a wall. Doors
    /// and windows are in theirs.
    std::optional<Stand> placeInSight(const QPoint& position, const BASE::Vector3& point) const;

    void copyIfAsked(Qt::KeyboardModifiers modifiers);
    void finalizeCopiedObjects();
    void removeCopy(const ObjectPtr& copy);

    const std::optional<QPoint> m_startPosition;
    std::vector<SmartPtr<BASE::BaseObject>> m_rayExclusions; ///< the object and all that stands on it

    // The pointer is followed on a plane through the grabbed point. That is parallel to the parent, but rises
    // away from the eye where it would be seen so flat that the hand couldn't steer.
    BASE::Vector3 m_grabPoint;
    BASE::Vector3 m_dragNormal; ///< towards the eye
    BASE::Vector3 m_grabOffset; ///< from the pointer on that plane to where the object stands

    std::optional<Press> m_press; ///< of the left button; none when the drag began with a long hold
    bool m_wasClick = false;
    QTimer m_moveTimer;
    std::optional<MoveRequest> m_request; ///< the newest that the timer has not yet applied
    bool m_rightButtonDown = false;
    bool m_isCarried = false;  ///< and not sliding; once it slides again, it keeps the turn that it has got
    bool m_parentValid = true; ///< false while the pointer is over a place that has been refused
};

} // namespace Brenlix::MANIPULATION
