#include "model/Room.h"

#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/RoomPart.h"
#include "model/Wall.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Room::ms_kRTTI("Room", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_CHILDREN_OF(Room, Wall, Wall, Walls)
BRENLIX_CHILDREN_OF(Room, RoomPart, RoomPart, RoomParts)

Room::Room() {
    registerAs(QObject::tr("Raum"));
}

Room::~Room() {
    Room::clear();
}

SmartPtr<Ground> Room::getGround() const {
    return m_ground;
}

void Room::setGround(const SmartPtr<Ground>& ground) {
    detachChild(*this, m_ground);
    m_ground = ground;
    attachChild(*this, m_ground);
}

SmartPtr<Ceiling> Room::getCeiling() const {
    return m_ceiling;
}

void Room::setCeiling(const SmartPtr<Ceiling>& ceiling) {
    detachChild(*this, m_ceiling);
    m_ceiling = ceiling;
    attachChild(*this, m_ceiling);
}

void Room::clear() {
    AttributedBaseObject::clear();
    clearChild(m_ground);
    clearChild(m_ceiling);
    clearChildren(m_RoomParts);
    m_Walls.clear();
    setDescriptionIds({});
}

} // namespace Brenlix::MODEL
