#pragma once

#include <QMouseEvent>

namespace Brenlix {

/// In milliseconds, of the clock that `timeOf` reads.
qint64 now();

/// When it happened. The program may have been busy since then.
qint64 timeOf(const QInputEvent& event);

inline bool isPress(const QEvent& event) {
    return event.type() == QEvent::MouseButtonPress || event.type() == QEvent::MouseButtonDblClick;
}

/// As the second of a double click. Qt keeps it from the widgets, but counts it.
inline bool isMarked(const QMouseEvent& press) {
    return press.flags() & Qt::MouseEventCreatedDoubleClick;
}

} // namespace Brenlix
