#pragma once

#include <QEvent>
#include <QObject>
#include <QSet>

namespace Brenlix {

/// Swallows the events of some types that are meant for the objects it is installed on
/// (`QObject::installEventFilter`).
class ObjectEventFilter : public QObject {
    Q_OBJECT

public:
    explicit ObjectEventFilter(QObject* parent);
    ObjectEventFilter(QObject* parent, QEvent::Type type);
    ObjectEventFilter(QObject* parent, const QSet<QEvent::Type>& types);

    /// Each answers whether it changed anything.
    bool addEvent(QEvent::Type type);
    bool addEvents(const QSet<QEvent::Type>& types);
    bool removeEvent(QEvent::Type type);
    bool removeEvent(const QSet<QEvent::Type>& types);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QSet<QEvent::Type> m_types;
};

} // namespace Brenlix
