#pragma once

#include <QtGlobal>

/// What client and server agree on; see server/PROTOCOL.md.
namespace Brenlix::ROZOZODOZERI {

constexpr char RESPONSE_TYPE[] = "application/brenlix_response";
constexpr char ACTION_TYPE[] = "application/brenlix_action";
constexpr char XML_TYPE[] = "application/xml";

constexpr qint64 MAX_BODY_SIZE = 64 << 20; ///< in bytes, of a request and of a reply

} // namespace Brenlix::ROZOZODOZERI
