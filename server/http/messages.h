#pragma once

#include "server/Language.h"

#include <QByteArray>
#include <QString>
#include <httplib.h>

/// Reading requests and writing replies.
namespace Brenlix::SERVER {

using httplib::Request;
using httplib::Response;

enum Status : int {
    BAD_REQUEST = 400,
    UNAUTHORIZED = 401,
    FORBIDDEN = 403,
    NOT_FOUND = 404,
    TOO_LARGE = 413,
    URI_TOO_LONG = 414,
    INTERNAL_ERROR = 500,
    NOT_STORED = 507
};

/// The server's own address, as the caller spells it: "http://127.0.0.1:port" or the same with "localhost".
QString originOf(const Request& request);
Language languageOf(const Request& request);
QString cookieOf(const Request& request, const QString& name);
QString matchOf(const Request& request, int group = 1); ///< of the route's pattern

/// A field of a multipart form, without a copy: it lives as long as the request. Null when it is absent.
QByteArray fieldOf(const Request& request, const char* name);

void reply(Response& response, const QByteArray& content, const char* contentType);
void respond(Response& response, const QString& elements = {}); ///< with a `<Response>` around them
void refuse(Response& response, Status status, const QString& reason = {});
void sendFile(Response& response, const QString& fileName, const char* contentType); ///< or "not found"

} // namespace Brenlix::SERVER
