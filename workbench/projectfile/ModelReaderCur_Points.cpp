#include "workbench/projectfile/ModelReaderCur.h"

#include "model/FreeActionPoint.h"
#include "model/Polygon.h"
#include "model/PolygonFreePoint.h"
#include "model/PolygonReferencePoint.h"
#include "model/PolygonWallPoint.h"
#include "model/ReferenceActionPoint.h"
#include "model/WallPoint.h"

namespace Brenlix::WORKBENCH {

using namespace MODEL;

/// `fill` gets the new point and its "Position", which for a point that refers to another is the offset.
template<typename Point, typename Fill>
SmartPtr<Point> ModelReaderCur::readPoint(const QDomElement& element, Fill fill) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Point>(element, "Found a point with the given name.")) return *known;
    const QDomElement position = element.firstChildElement("Position");
    if (position.isNull()) return refuse("The required element 'Position' is missing.");

    const SmartPtr<Point> point = new Point;
    readName(element, point);
    if constexpr (std::is_base_of_v<ActionPoint, Point>) readAttributeGroups(element, point, false);
    fill(point, position);
    return point;
}

SmartPtr<ActionPoint> ModelReaderCur::readActionPoint(const QDomElement& element) {
    const QDomElement reference = element.firstChildElement("Reference");
    if (reference.isNull())
        return readPoint<FreeActionPoint>(element, [](const auto& point, const QDomElement& position) {
            point->setPoint(readVector3(position));
        });

    return readPoint<ReferenceActionPoint>(element, [&](const auto& point, const QDomElement& offset) {
        point->setOffset(readVector3(offset));
        m_lateReferences.push_back(
            [this, point, name = reference.firstChildElement("ActionPointName").text()] {
                point->setActionPoint(findReference<ActionPoint>(name));
            });
    });
}

SmartPtr<Polygon> ModelReaderCur::readPolygon(const QDomElement& element) {
    if (!isPresent(element)) return nullptr;
    if (const auto known = findKnown<Polygon>(element, "Found a polygon with the given name.")) return *known;

    const SmartPtr<Polygon> polygon = new Polygon;
    readName(element, polygon);
    for (const QDomElement& child : childElements(element, "PolygonPoint"))
        polygon->addPolygonPoint(readPolygonPoint(child));
    return polygon;
}

SmartPtr<PolygonPoint> ModelReaderCur::readPolygonPoint(const QDomElement& element) {
    const QString type = element.attribute("type", "free");
    const QString name = element.attribute("reference");
    if (type == "free")
        return readPoint<PolygonFreePoint>(element, [](const auto& point, const QDomElement& position) {
            point->setPoint(readVector2(position));
        });
    if (type == "wall")
        return readPoint<PolygonWallPoint>(element, [&](const auto& point, const QDomElement& offset) {
            point->setOffset(readVector2(offset));
            point->setWallPoint(findReference<WallPoint>(name));
        });
    if (type != "reference") return refuse("Could not resolve the type of a polygon point.");

    return readPoint<PolygonReferencePoint>(element, [&](const auto& point, const QDomElement& offset) {
        point->setOffset(readVector2(offset));
        m_lateReferences.push_back(
            [this, point, name] { point->setPolygonPoint(findReference<PolygonPoint>(name)); });
    });
}

} // namespace Brenlix::WORKBENCH
