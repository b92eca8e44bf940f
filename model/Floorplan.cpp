#include "model/Floorplan.h"

#include "base/scene/Light.h"
#include "model/Floor.h"
#include "model/Level.h"
#include "model/Room.h"
#include "model/Wall.h"
#include "model/WallPoint.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Floorplan::ms_kRTTI("Floorplan", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_CHILDREN_OF(Floorplan, BASE::Light, Light, Lights)
BRENLIX_CHILDREN_OF(Floorplan, WallPoint, WallPoint, WallPoints)
BRENLIX_CHILDREN_OF(Floorplan, Level, Level, Levels)
BRENLIX_CHILDREN_OF(Floorplan, Wall, Wall, Walls)
BRENLIX_CHILDREN_OF(Floorplan, Floor, Floor, Floors)
BRENLIX_CHILDREN_OF(Floorplan, Room, Room, Rooms)
BRENLIX_REFERENCE_OF(Floorplan, Level, CurBaseLevel)

Floorplan::Floorplan() {
    registerAs(QObject::tr("Grundriss"));
}

Floorplan::~Floorplan() {
    Floorplan::clear();
}

void Floorplan::clear() {
    AttributedBaseObject::clear();
    Node::clear();
    clearChildren(m_Rooms);
    clearChildren(m_Floors);
    clearChildren(m_Walls);
    clearChildren(m_Levels);
    clearChildren(m_WallPoints);
    m_CurBaseLevel = nullptr;
}

} // namespace Brenlix::MODEL
