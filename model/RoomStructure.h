#pragma once

#include "base/registry/AttributedBaseObject.h"
#include "model/Children.h"
#include "model/PlaneType.h"

namespace Brenlix::MODEL {

class Breakthrough;
class BreakthroughObject;
class Plane;

/// What is built and has surfaces: a wall, a ground, a ceiling, a strip.
class RoomStructure : public BASE::AttributedBaseObject, public BASE::Node {
    BRENLIX_OBJECT
    BRENLIX_CHILDREN(BreakthroughObject, BreakthroughObject, BreakthroughObjects) ///< its doors and windows
    BRENLIX_CHILDREN(Breakthrough, Breakthrough, Breakthroughs) ///< the openings that they cut
    BRENLIX_CHILDREN(Plane, Plane, Planes)

public:
    ~RoomStructure() override;

    std::vector<SmartPtr<Plane>> getPlanesByType(E_PlaneType type) const;

    bool getGhost() const { return m_ghost; } ///< only stored with the project
    void setGhost(bool ghost) { m_ghost = ghost; }

    void clear() override;

protected:
    RoomStructure();

private:
    bool m_ghost = false;
};

} // namespace Brenlix::MODEL
