#pragma once

#include <QByteArray>
#include <QVector2D>
#include <QVector3D>
#include <vector>

namespace Brenlix::TESTS {

/// A furnished room, and its project file as an old version of the program would have written it.
///
/// No real file of those versions is at hand. So that these don't just mirror the readers, they are made from
/// plain geometry, without any of the program's libraries. Lengths are centimetres and angles degrees; a
/// point (x, y) of the plan is (x, 0, y) in the world. The walls run head to tail, their right sides face the
/// room.
struct OldHome {
    struct Wall {
        QVector2D start;
        float left = 12, right = 12;
    };

    /// Its geometry is centred on its origin.
    struct Model {
        QByteArray name;
        QVector3D size;    ///< before it is scaled
        int catalogId = 0; ///< 0 for a box whose mesh stands in the file
        QVector3D scale = {1, 1, 1};
    };

    /// Stands on the construction line. One that reaches the floor is a door.
    struct Opening {
        Model model;
        size_t wall;
        float along; ///< from the wall's start to its middle
        float sill = 0;
        bool turnedRound = false; ///< only before 1.3
    };

    enum Place { FLOOR, CEILING, WALL, CARRIER };
    struct Thing {
        Model model;
        Place place;
        size_t on;        ///< the number of the wall, or of an earlier thing that isn't turned
        QVector3D centre; ///< in the world
        double yaw = 0;   ///< only on the floor
    };

    static constexpr float HEIGHT = 250, BOARD_HEIGHT = 5, BOARD_STRENGTH = 1.5f, SOLID_THICKNESS = 3;
    static constexpr int FLOOR_MATERIAL = 492, FIRST_WALL_MATERIAL = 2010; ///< the other walls are painted

    /// Each project has a coat of 80 by 40 on its first wall, and one on its floor: their middles. A thin
    /// solid of the same outline lies on each.
    QVector3D wallCoat() const;
    QVector3D floorCoat() const;

    QByteArray toProject(const QByteArray& clientVersion) const;

    std::vector<Wall> walls;
    std::vector<Opening> openings; ///< those of one wall from its start to its end
    std::vector<Thing> things;
    bool boardsAreShown = true;
};

} // namespace Brenlix::TESTS
