#include "model/Ceiling.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Ceiling::ms_kRTTI("Ceiling", &TopBottomStructure::ms_kRTTI);

Ceiling::Ceiling() {
    registerAs(QObject::tr("Decke"));
}

void Ceiling::clear() {
    TopBottomStructure::clear();
    m_thickness = 0.0;
}

} // namespace Brenlix::MODEL
