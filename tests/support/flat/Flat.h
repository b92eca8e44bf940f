#pragma once

#include "base/scene/Light.h"
#include "model/Floorplan.h"
#include "model/GroundArea.h"
#include "model/Object.h"
#include "model/Plane.h"
#include "model/Room.h"
#include "widgets/OverlayWidget.h"
#include "widgets/Widget.h"

#include <map>

namespace Brenlix::TESTS {

/// A furnished flat in its surroundings, built and put into the scene by the calls that the program makes for
/// a user's, and taken out again when it ends. The rendering manager has to be initialised.
///
///     x -500    -380       60      220          500
///   z -380        /----w----+----------w----------+
///               w           |       KITCHEN       |       w  window
///     -240    /    LIVING   +----------d----------+ -80   d  doorway
///             w             d        HALL         D       D  door
///       40    +-------------+       +-------------+  80
///             w   BEDROOM   d       d    BATH     |
///      380    +------w------+-------+------w------+
///
/// The toolbox closes one ring of walls into one room, so between two rooms two thin walls stand back to
/// back. Lengths are in centimetres.
class Flat {
public:
    static constexpr float HEIGHT = 260;

    enum RoomName { LIVING, KITCHEN, HALL, BATH, BEDROOM };

    Flat();
    ~Flat();
    Flat(const Flat&) = delete;
    Flat& operator=(const Flat&) = delete;

    SmartPtr<MODEL::Room> room(RoomName name) const { return floorplan->getRooms()[name]; }
    SmartPtr<MODEL::Plane> floorOf(RoomName name) const;

    /// From outside, the walls that stand in the way are left out: their outer faces are for those inside.
    void beSeenFrom(const BASE::Vector3& eye);

    /// The plan with its guides and labels in place of the building, or the building again.
    void showDrawing(bool show);

    const SmartPtr<MODEL::Floorplan> floorplan = new MODEL::Floorplan; ///< its lights are the three lamps
    const SmartPtr<BASE::Light> sun = new BASE::Light;
    std::map<std::string, SmartPtr<MODEL::Object>> furniture;
    std::vector<SmartPtr<WIDGETS::Widget>> guides;
    std::vector<SmartPtr<WIDGETS::OverlayWidget>> labels;

private:
    void build();
    void cutOpenings();
    void furnish();
    void light();
    void draw();

    /// The wall of the room that passes this point of the plan.
    SmartPtr<MODEL::Wall> wallAt(RoomName name, const BASE::Vector2& point) const;

    const SmartPtr<BASE::Light> m_drawingLight = new BASE::Light;
    SmartPtr<MODEL::GroundArea> m_ground, m_drawingBoard;
};

} // namespace Brenlix::TESTS
