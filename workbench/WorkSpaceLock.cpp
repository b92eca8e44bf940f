#include "workbench/WorkSpaceLock.h"

#include "workbench/WorkSpace.h"

#include <utility>

namespace Brenlix::WORKBENCH {

WorkSpaceLock WorkSpaceLock::take(WorkSpace& workSpace, bool wait) {
    return {workSpace, workSpace.lock(wait), true};
}

WorkSpaceLock WorkSpaceLock::takeOrShare(WorkSpace& workSpace, unsigned int token, bool wait) {
    if (!workSpace.isLocked()) return take(workSpace, wait);
    return {workSpace, workSpace.compareToken(token) ? token : 0, false};
}

WorkSpaceLock::WorkSpaceLock(WorkSpaceLock&& other) noexcept {
    *this = std::move(other);
}

WorkSpaceLock& WorkSpaceLock::operator=(WorkSpaceLock&& other) noexcept {
    if (this == &other) return *this;
    release();
    m_workSpace = other.m_workSpace;
    m_token = std::exchange(other.m_token, 0);
    m_owned = other.m_owned;
    m_dirty = other.m_dirty;
    return *this;
}

void WorkSpaceLock::release() {
    const unsigned int token = std::exchange(m_token, 0);
    if (token == 0) return;
    if (m_owned)
        m_workSpace->releaseLock(token, m_dirty);
    else if (m_dirty)
        m_workSpace->getProject()->setDirty(true);
}

} // namespace Brenlix::WORKBENCH
