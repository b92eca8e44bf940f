#include "workbench/projectfile/statistics.h"

#include "model/Floorplan.h"
#include "model/ModelParser.h"
#include "model/Object.h"
#include "model/Plane.h"

#include <QXmlStreamWriter>
#include <cmath>
#include <map>

namespace Brenlix::WORKBENCH {

namespace {

using Amounts =
    std::map<std::string, double>; ///< by catalog id; whole numbers, so that their order makes no difference

void writeAmounts(QXmlStreamWriter& xml, const QString& tag, const QString& attribute,
                  const Amounts& amounts) {
    for (const auto& [catalogId, amount] : amounts) {
        if (catalogId.empty()) continue;
        xml.writeEmptyElement(tag);
        xml.writeAttribute("catalog-id", QString::fromStdString(catalogId));
        xml.writeAttribute(attribute, QString::number(amount, 'f', 0));
    }
}

} // namespace

QByteArray writeStatistics(const SmartPtr<MODEL::Floorplan>& floorplan) {
    MODEL::ModelParser parser(floorplan);
    parser.parse();

    Amounts counts, areas;
    for (const SmartPtr<MODEL::Object>& object : parser.getFoundObjects())
        ++counts[object->getCatalogId()];
    for (const SmartPtr<MODEL::Plane>& plane : parser.getFoundPlanes())
        if (const SmartPtr<BASE::Geometry> geometry = plane->getGeometry();
            geometry && geometry->getMaterial(0))
            areas[geometry->getMaterial(0)->getCatalogId()] += std::round(plane->getArea());

    QByteArray data;
    QXmlStreamWriter xml(&data);
    xml.setAutoFormatting(true);
    xml.writeStartDocument();
    xml.writeStartElement("Statistics");
    writeAmounts(xml, "Object", "count", counts);
    writeAmounts(xml, "Material", "area", areas);
    xml.writeEndDocument();
    return data;
}

} // namespace Brenlix::WORKBENCH
