#pragma once

#include "manipulation/plan/BaseWallPointManipulator.h"

namespace Brenlix::MANIPULATION {

/// The eraser of the floor plan: a click removes a corner, or a wall with both of its corners, and the walls
/// around close the gap. A room that would keep fewer than three corners opens first.
class DeleteWallPointManipulator : public BaseWallPointManipulator {
public:
    QString getManipulationName() const override;

protected:
    bool manipulate(QEvent* event) override;

private:
    bool remove(const ConstructElement& element);
};

} // namespace Brenlix::MANIPULATION
