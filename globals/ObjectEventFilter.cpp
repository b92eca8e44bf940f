#include "globals/ObjectEventFilter.h"

namespace Brenlix {

ObjectEventFilter::ObjectEventFilter(QObject* parent) : QObject(parent) {}

ObjectEventFilter::ObjectEventFilter(QObject* parent, QEvent::Type type) : QObject(parent), m_types{type} {}

ObjectEventFilter::ObjectEventFilter(QObject* parent, const QSet<QEvent::Type>& types)
    : QObject(parent), m_types(types) {}

bool ObjectEventFilter::addEvent(QEvent::Type type) {
    return addEvents({type});
}

bool ObjectEventFilter::addEvents(const QSet<QEvent::Type>& types) {
    const int before = m_types.size();
    m_types.unite(types);
    return m_types.size() != before;
}

bool ObjectEventFilter::removeEvent(QEvent::Type type) {
    return m_types.remove(type);
}

bool ObjectEventFilter::removeEvent(const QSet<QEvent::Type>& types) {
    const int before = m_types.size();
    m_types.subtract(types);
    return m_types.size() != before;
}

bool ObjectEventFilter::eventFilter(QObject* watched, QEvent* event) {
    if (!watched || !event || m_types.contains(event->type())) return true;
    return QObject::eventFilter(watched, event);
}

} // namespace Brenlix
