#include "workbench/projectfile/ProjectHeader.h"

#include <QXmlStreamReader>

namespace Brenlix::WORKBENCH {

ProjectHeader::ProjectHeader(const QByteArray& document) {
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

} // namespace Brenlix::WORKBENCH
