#include "manipulation/refusals.h"

#include <utility>

namespace Brenlix::MANIPULATION {

namespace {

QString lastRefusal;

} // namespace

void showRefusal(const QString& text, E_StateType style) {
    constexpr int DURATION_MS = 5000;
    lastRefusal = text;
    StateHandler::getInstance()->newStatusMessage(text, style, DURATION_MS);
}

void withdrawLastRefusal() {
    StateHandler::getInstance()->withdrawMessage(std::exchange(lastRefusal, {}));
}

} // namespace Brenlix::MANIPULATION
