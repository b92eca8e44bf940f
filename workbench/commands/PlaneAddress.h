#pragma once

#include "model/Plane.h"

namespace Brenlix::COMMANDS {

/// Finds a plane again after any number of steps of undo and redo.
///
/// Most planes stay the same objects. The boards along a wall don't: they are destroyed and made anew when
/// doors come and go. Their faces are told by where they are.
class PlaneAddress {
public:
    explicit PlaneAddress(const SmartPtr<MODEL::Plane>& plane);

    SmartPtr<MODEL::Plane> find() const; ///< null when no board stands there now

private:
    SmartPtr<MODEL::Plane> m_plane; ///< the plane itself, or the wall's face along which its board runs

    const BASE::ClassRecord* m_boardClass = nullptr; ///< null for a plane that belongs to no board
    double m_boardStart = 0.0;                       ///< along the wall's face
    MODEL::E_PlaneType m_type;
    size_t m_position = 0; ///< among the board's faces of that type
};

} // namespace Brenlix::COMMANDS
