#include "server/http/messages.h"

#include "server/xml.h"

#include <QFile>
#include <QFileInfo>

namespace Brenlix::SERVER {

namespace {

QString headerOf(const Request& request, const char* name) {
    return QString::fromStdString(request.get_header_value(name));
}

const char* usualReason(Status status) {
    switch (status) {
    case UNAUTHORIZED:
        return "The password is wrong.";
    case FORBIDDEN:
        return "The request comes from a foreign page.";
    case NOT_FOUND:
        return "There is no such thing.";
    case TOO_LARGE:
    case URI_TOO_LONG:
        return "The request is too large.";
    case INTERNAL_ERROR:
        return "The server has failed.";
    default:
        return "The request is malformed.";
    }
}

} // namespace

QString originOf(const Request& request) {
    const bool byName = headerOf(request, "Host").section(':', 0, 0) == "localhost";
    return QString("http://%1:%2").arg(byName ? "localhost" : "127.0.0.1").arg(request.local_port);
}

Language languageOf(const Request& request) {
    return headerOf(request, "Accept-Language").startsWith("de") ? GERMAN : ENGLISH;
}

QString cookieOf(const Request& request, const QString& name) {
    for (const QString& cookie : headerOf(request, "Cookie").split(';'))
        if (cookie.section('=', 0, 0).trimmed() == name) return cookie.section('=', 1);
    return {};
}

QString matchOf(const Request& request, int group) {
    return QString::fromStdString(request.matches[group]);
}

QByteArray fieldOf(const Request& request, const char* name) {
    const auto field = request.files.find(name);
    if (field == request.files.end()) return {};
    return QByteArray::fromRawData(field->second.content.data(),
                                   static_cast<int>(field->second.content.size()));
}

void reply(Response& response, const QByteArray& content, const char* contentType) {
    response.set_content(content.constData(), static_cast<size_t>(content.size()), contentType);
}

void respond(Response& response, const QString& elements) {
    reply(response, xmlElement("Response", {}, elements).toUtf8(), "application/brenlix_response");
}

void refuse(Response& response, Status status, const QString& reason) {
    response.status = status;
    respond(response, xmlElement("Error", {}, xmlText(reason.isEmpty() ? usualReason(status) : reason)));
}

void sendFile(Response& response, const QString& fileName, const char* contentType) {
    if (!QFileInfo(fileName).isFile()) return refuse(response, NOT_FOUND);
    QFile file(fileName);
    if (!file.open(QIODevice::ReadOnly)) return refuse(response, INTERNAL_ERROR, file.errorString());
    response.body.resize(static_cast<size_t>(file.size()));
    if (file.read(response.body.data(), file.size()) != static_cast<qint64>(response.body.size()))
        return refuse(response, INTERNAL_ERROR, file.errorString());
    response.set_header("Content-Type", contentType);
}

} // namespace Brenlix::SERVER
