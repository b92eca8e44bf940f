#include "model/TopBottomStructure.h"

#include "model/EndStrip.h"
#include "model/Level.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord TopBottomStructure::ms_kRTTI("TopBottomStructure", &RoomStructure::ms_kRTTI);

BRENLIX_REFERENCE_OF(TopBottomStructure, MODEL::Level, Level)

TopBottomStructure::TopBottomStructure() {
    registerAs(QObject::tr("Decken-Boden-Struktur"));
}

TopBottomStructure::~TopBottomStructure() {
    TopBottomStructure::clear();
}

void TopBottomStructure::setEndStrips(const std::vector<SmartPtr<EndStrip>>& endStrips) {
    m_endStrips = endStrips;
}

void TopBottomStructure::clear() {
    RoomStructure::clear();
    m_Level = nullptr;
    m_levelOffset = 0.0;
    m_fallingGradientAngle = 0.0;
    m_fallingGradientDirectionAngle = 0.0;
    m_fallingGradientPoint = {};
    m_endStrips.clear();
}

} // namespace Brenlix::MODEL
