#include "globals/SmartObject.h"

namespace Brenlix {

std::atomic<unsigned int> SmartObject::s_numObjects{0};

SmartObject::SmartObject() {
    ++s_numObjects;
}

SmartObject::SmartObject(const SmartObject&) : SmartObject() {}

SmartObject::~SmartObject() {
    --s_numObjects;
}

} // namespace Brenlix
