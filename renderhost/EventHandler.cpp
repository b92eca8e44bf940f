#include "renderhost/EventHandler.h"

namespace Brenlix::RENDERHOST {

EventHandler::~EventHandler() = default;

} // namespace Brenlix::RENDERHOST
