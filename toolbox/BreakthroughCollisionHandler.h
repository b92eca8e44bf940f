#pragma once

#include "model/Plane.h"

#include <map>
#include <string>

namespace Brenlix::BASE {
class BoundingBox2;
}

namespace Brenlix::MODEL {
class Floorplan;
class Ground;
class Object;
} // namespace Brenlix::MODEL

namespace Brenlix::TOOLBOX {

/// Knows where openings and strips lie on the faces of walls: keeps openings apart, divides the base boards
/// that an opening cuts, and joins them again when it goes.
///
/// Remove what was added before it ends, or `clear` everything.
class BreakthroughCollisionHandler {
public:
    static BreakthroughCollisionHandler* getInstance();
    ~BreakthroughCollisionHandler();
    BreakthroughCollisionHandler(const BreakthroughCollisionHandler&) = delete;
    BreakthroughCollisionHandler& operator=(const BreakthroughCollisionHandler&) = delete;

    /// Takes its openings and strips as they are: nothing is divided.
    void addFloorplan(SmartPtr<MODEL::Floorplan> floorplan);

    /// Whether a door or window would overlap there one that has its opening in this face.
    bool isTaken(MODEL::Object& door, const BASE::Pose& pose, MODEL::Plane& face) const;

    /// True when the opening overlaps another one on its wall: then nothing has changed. The ground is the
    /// one that lists the room's base boards.
    bool addBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough, SmartPtr<MODEL::Ground> ground);
    bool addEndStrip(SmartPtr<MODEL::EndStrip> endStrip); ///< true when it has been added

    /// False when the opening is not known, and when the boards beside it could not be joined: then it goes,
    /// and they stay as they are.
    bool removeBreakthrough(SmartPtr<MODEL::Breakthrough> breakthrough, SmartPtr<MODEL::Ground> ground);
    bool removeEndStrip(SmartPtr<MODEL::EndStrip> endStrip); ///< false when it is not known

    void clear();

protected:
    BreakthroughCollisionHandler();

    static bool collides(SmartPtr<BASE::BoundingBox2> a, SmartPtr<BASE::BoundingBox2> b);

    // These keep the records of the wall's other openings right, which name the pieces beside them.
    void adaptStructurAfterEndstripDivision(SmartPtr<MODEL::Breakthrough> breakthrough,
                                            MODEL::Plane::S_BaseBoardSplit split);
    void adaptStructurAfterEndstripUnion(SmartPtr<MODEL::Breakthrough> breakthrough,
                                         MODEL::Plane::S_BaseBoardSplit split);

private:
    struct Entry {
        SmartPtr<BASE::BoundingBox2> box; ///< in x and z of the plane's frame
        std::string planeId;
    };

    /// Takes the opening out of the strip and records the pieces beside it in `split`. A strip that can't be
    /// divided stays as it is.
    void divideEndStrip(const SmartPtr<MODEL::Breakthrough>& breakthrough, MODEL::Ground& ground,
                        const SmartPtr<MODEL::EndStrip>& strip, MODEL::Plane::S_BaseBoardSplit& split);
    static bool meet(const Entry& a, const Entry& b);
    bool meetsOpening(const Entry& entry) const;
    void addPiece(const SmartPtr<MODEL::EndStrip>& strip);

    // By object id.
    std::map<std::string, Entry> m_openings;
    std::map<std::string, Entry> m_endStrips;
};

} // namespace Brenlix::TOOLBOX
