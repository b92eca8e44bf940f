#include "model/WallPoint.h"

#include "model/Level.h"

#include <QObject>
#include <cmath>

namespace Brenlix::MODEL {

const BASE::ClassRecord WallPoint::ms_kRTTI("WallPoint", &BASE::BaseObject::ms_kRTTI);

BRENLIX_CHILDREN_OF(WallPoint, Level, Level, Levels)

WallPoint::WallPoint() {
    registerAs(QObject::tr("Wandpunkt"));
}

WallPoint::~WallPoint() = default;

SmartPtr<Level> WallPoint::getLevelByHeight(double height) const {
    constexpr double TOLERANCE = 1e-10;
    for (const SmartPtr<Level>& level : m_Levels)
        if (level && std::abs(level->getHeight() - height) < TOLERANCE) return level;
    return nullptr;
}

void WallPoint::clear() {
    m_pos = {};
    m_Levels.clear();
}

} // namespace Brenlix::MODEL
