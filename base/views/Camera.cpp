#include "base/views/Camera.h"

#include "base/views/Filter.h"

#include <algorithm>

namespace Brenlix::BASE {

namespace {

/// Null when there is none.
template<typename Iterator>
Filter* firstOfType(Iterator begin, Iterator end, E_FilterType type) {
    const Iterator found =
        std::find_if(begin, end, [type](const Filter* filter) { return filter->getType() == type; });
    return found == end ? nullptr : *found;
}

} // namespace

bool Camera::insert(Filter* filter, int position) {
    if (!filter) return false;
    m_filters.insert(position, filter);
    return true;
}

bool Camera::addFilterBack(Filter* filter) {
    return insert(filter, m_filters.size());
}

bool Camera::addFilterFront(Filter* filter) {
    return insert(filter, 0);
}

bool Camera::addFilterBefore(Filter* filter, const int& position) {
    return hasPosition(position) && insert(filter, position);
}

bool Camera::addFilterAfter(Filter* filter, const int& position) {
    return hasPosition(position) && insert(filter, position + 1);
}

bool Camera::moveFilterToFront(Filter* filter) {
    return m_filters.removeOne(filter) && insert(filter, 0);
}

bool Camera::moveFilterToBack(Filter* filter) {
    return m_filters.removeOne(filter) && insert(filter, m_filters.size());
}

bool Camera::moveNextTo(Filter* filter, Filter* target, int offset) {
    if (filter == target || !m_filters.contains(target) || !m_filters.removeOne(filter)) return false;
    return insert(filter, m_filters.indexOf(target) + offset);
}

bool Camera::moveBefore(Filter* filter, Filter* target) {
    return moveNextTo(filter, target, 0);
}

bool Camera::moveAfter(Filter* filter, Filter* target) {
    return moveNextTo(filter, target, 1);
}

bool Camera::removeFilter(const int& position) {
    if (!hasPosition(position)) return false;
    m_filters.remove(position);
    return true;
}

/// A filter may stand in the chain more than once: none of its places may outlive it.
bool Camera::destroy(Filter* filter) {
    m_filters.removeAll(filter);
    delete filter;
    return filter;
}

bool Camera::removeFirstFilter(const E_FilterType& type) {
    return destroy(firstOfType(m_filters.cbegin(), m_filters.cend(), type));
}

bool Camera::removeLastFilter(const E_FilterType& type) {
    return destroy(firstOfType(m_filters.crbegin(), m_filters.crend(), type));
}

bool Camera::removeAllFilter(const E_FilterType& type) {
    const bool hasAny = removeFirstFilter(type);
    while (removeFirstFilter(type)) {
    }
    return hasAny;
}

void Camera::removeAllFilter() {
    while (!m_filters.isEmpty())
        destroy(m_filters.first());
}

} // namespace Brenlix::BASE
