#include "model/Level.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Level::ms_kRTTI("Level", &BASE::AttributedBaseObject::ms_kRTTI);

Level::Level() {
    registerAs(QObject::tr("Level"));
}

Level::Level(double height, std::string name) : Level() {
    m_height = height;
    if (!name.empty()) setName(name);
}

void Level::clear() {
    AttributedBaseObject::clear();
    m_height = 0.0;
}

} // namespace Brenlix::MODEL
