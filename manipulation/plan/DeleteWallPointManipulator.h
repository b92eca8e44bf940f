#pragma once

#include "manipulation/plan/BaseWallPointManipulator.h"

namespace Brenlix::MANIPULATION {

/// The eraser of the floor plan: a click removes a corner, or a wall with both of its corners, and the walls
/// around close the gap. A room that would keep fewer than three corners opens first.
class DeleteWallPointManipulator : public BaseWallPointManipulator {
public:
    QString getManipulationName() const override;

protected:
    /// The press that calls for it has ended an edit in a panel, and was meant for nothing else.
    bool initialiseManipulation(QEvent*) override { return true; }
    bool manipulate(QEvent* event) override;

private:
    bool remove(const ConstructElement& element);
};

} // namespace Brenlix::MANIPULATION
