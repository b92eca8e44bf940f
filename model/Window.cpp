#include "model/Window.h"

#include <QObject>

namespace Brenlix::MODEL {

const BASE::ClassRecord Window::ms_kRTTI("Window", &BreakthroughObject::ms_kRTTI);

Window::Window(const SmartPtr<BASE::BaseObject>& parent) : BreakthroughObject(parent) {
    registerAs(QObject::tr("Fenster"));
}

} // namespace Brenlix::MODEL
