#include "globals/SmartObject.h"

namespace Brenlix {

std::atomic<unsigned int> SmartObject::_obj_count{0};

SmartObject::SmartObject() {
    ++_obj_count;
}

SmartObject::SmartObject(const SmartObject&) : SmartObject() {}

SmartObject::~SmartObject() {
    --_obj_count;
}

} // namespace Brenlix
