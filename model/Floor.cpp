#include "model/Floor.h"

#include "base/math/Edge.h"
#include "model/Level.h"
#include "model/Room.h"
#include "model/Wall.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Floor::ms_kRTTI("Floor", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_REFERENCE_OF(Floor, Level, BottomLevel)
BRENLIX_REFERENCE_OF(Floor, Level, TopLevel)
BRENLIX_CHILDREN_OF(Floor, Room, Room, Rooms)
BRENLIX_CHILDREN_OF(Floor, Wall, ContourWall, ContourWalls)

Floor::Floor() {
    registerAs(QObject::tr("Etage"));
}

Floor::~Floor() = default;

void Floor::setAllEdges(const std::vector<SmartPtr<BASE::Edge>>& edges) {
    m_allEdges = edges;
}

void Floor::clear() {
    AttributedBaseObject::clear();
    m_BottomLevel = nullptr;
    m_TopLevel = nullptr;
    m_Rooms.clear();
    m_ContourWalls.clear();
    setDescriptionIds({});
}

} // namespace Brenlix::MODEL
