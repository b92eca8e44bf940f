#include "workbench/projectfile/ProjectHeader.h"

#include <QCryptographicHash>
#include <QXmlStreamReader>

namespace Brenlix::WORKBENCH {

namespace {

constexpr char NOTE[] = "<?known-states ";

} // namespace

ProjectHeader::ProjectHeader(const QByteArray& document) {
    if (const int note = document.lastIndexOf(NOTE); note >= 0)
        knownStates = document.mid(note + int(qstrlen(NOTE))).replace("?>", "").split(' ');

    QXmlStreamReader reader(document);
    reader.readNextStartElement();
    while (reader.readNextStartElement()) {
        if (reader.name() == "User")
            user = reader.readElementText();
        else if (reader.name() == "ProjectId")
            id = reader.readElementText();
        else if (reader.name() == "ProjectVersion")
            version = reader.readElementText().toInt();
        else if (reader.name() == "Floorplan") {
            name = reader.attributes().value("name").toString();
            return;
        } else
            reader.skipCurrentElement();
    }
}

QByteArray fingerprintOf(const QByteArray& document) {
    return QCryptographicHash::hash(document, QCryptographicHash::Sha256).toHex();
}

QByteArray noteOfKnownStates(const QByteArrayList& states) {
    return states.isEmpty() ? QByteArray() : NOTE + states.join(' ') + "?>";
}

} // namespace Brenlix::WORKBENCH
