#include "model/RoomPart.h"

#include "model/Polygon.h"
#include "model/Room.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord RoomPart::ms_kRTTI("RoomPart", &BASE::AttributedBaseObject::ms_kRTTI);

BRENLIX_REFERENCE_OF(RoomPart, Room, Room)
BRENLIX_REFERENCE_OF(RoomPart, Polygon, Polygon)

RoomPart::RoomPart() {
    registerAs(QObject::tr("Raumteil"));
}

RoomPart::~RoomPart() {
    RoomPart::clear();
}

void RoomPart::clear() {
    AttributedBaseObject::clear();
    clearChild(m_Polygon);
    m_Room = nullptr;
    setDescriptionIds({});
}

} // namespace Brenlix::MODEL
