#pragma once

#include <gp_XY.hxx>
#include <optional>
#include <vector>

namespace Brenlix::TOOLBOX {

/// Where a piece of furniture fits into a room, both seen from above.
///
/// Places are told as ways from where it is now. Those on which it would cut one wall fill a convex polygon:
/// that wall, grown by the footprint. What no such polygon covers is free, when it lies in the room.
class FreePlaces {
public:
    static constexpr double TOUCHING = 0.01; ///< what sinks in less than this, in centimetres, only touches

    struct Wall {
        gp_XY start, end; ///< all walls of a room run the same way round
    };

    /// The convex hull of the points is the footprint.
    FreePlaces(const std::vector<Wall>& walls, const std::vector<gp_XY>& footprint);

    bool isFree(const gp_XY& way) const; ///< also where it touches a wall

    /// The shortest way to a free place; none when it fits nowhere.
    std::optional<gp_XY> nearest() const;

    /// The free place on a line that is nearest to `start`, between `least` and `most` times `direction` from
    /// there.
    std::optional<gp_XY> nearestAlong(const gp_XY& start, const gp_XY& direction, double least,
                                      double most) const;

    /// The numbers of the walls that it cuts there.
    std::vector<size_t> wallsCutAt(const gp_XY& way) const;

private:
    /// The half plane up to this distance along a normal of length 1.
    struct Side {
        gp_XY normal;
        double distance;
    };
    using Polygon = std::vector<Side>; ///< what lies in all of them

    /// Of a line, in lengths of its direction.
    struct Stretch {
        double from, to;
    };

    static double depthIn(const Polygon& grownWall, const gp_XY& way);
    /// Where a line lies at least that deep in the polygon; it ends before it begins when that is nowhere.
    static Stretch stretchIn(const Polygon& grownWall, const gp_XY& start, const gp_XY& direction,
                             double depth);
    bool isInRoom(const gp_XY& way) const;

    std::vector<Wall> m_walls;
    std::vector<Polygon> m_grownWalls;
    gp_XY m_centre; ///< of the footprint
};

} // namespace Brenlix::TOOLBOX
