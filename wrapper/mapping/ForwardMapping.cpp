#include "wrapper/mapping/ForwardMapping.h"

#include "wrapper/scene/SceneNames.h"

namespace Brenlix::WRAPPER {

ForwardMapping* ForwardMapping::getInstance() {
    static ForwardMapping* const instance = new ForwardMapping;
    return instance;
}

ForwardMapping::ForwardMapping() : m_meshGroup(MESH_GROUP) {}

} // namespace Brenlix::WRAPPER
