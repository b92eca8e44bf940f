#include "base/math/BoundingBox3.h"
#include "globals/units/MeasurementManager.h"
#include "model/Wall.h"
#include "model/WallPoint.h"
#include "tests/support/flat/Flat.h"
#include "widgets/AngleOverlayWidget.h"
#include "widgets/AreaOverlayWidget.h"
#include "widgets/QuadWidget.h"
#include "widgets/RoomWidget.h"
#include "widgets/WallLengthOverlayWidget.h"
#include "widgets/WidgetFactory.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QtMath>

namespace Brenlix::TESTS {

using BASE::Vector2;
using BASE::Vector3;
using namespace WIDGETS;

namespace {

Vector3 onBoard(const Vector2& point) {
    return {point.x(), 0, point.y()};
}

BASE::BoundingBox2 outlineOf(const MODEL::Wall& wall) {
    const auto corner = [&wall](BASE::E_BoundingBox3VertexType which) {
        const Vector3 point = wall.getBoundingBox()->getVertex(which);
        return Vector2(point.x(), point.z());
    };
    return {corner(BASE::E_BB3_BOTTOM_LOWER_LEFT), corner(BASE::E_BB3_BOTTOM_LOWER_RIGHT),
            corner(BASE::E_BB3_BOTTOM_UPPER_RIGHT), corner(BASE::E_BB3_BOTTOM_UPPER_LEFT)};
}

} // namespace

/// The plan while the user moves the corner at which the slanted wall begins: the living room is measured.
void Flat::draw() {
    WidgetFactory& factory = *WidgetFactory::getInstance();
    const auto addGuide = [&](E_WidgetType type) {
        return guides.emplace_back(factory.createWidget(type)).get();
    };
    const auto addLabel = [&](E_OverlayWidgetType type) {
        return labels.emplace_back(factory.createOverlayWidget(type)).get();
    };

    const SmartPtr<MODEL::WallPoint> moved = room(LIVING)->getWalls().front()->getStartPoint();
    for (const SmartPtr<MODEL::Wall>& wall : floorplan->getWalls())
        static_cast<QuadWidget*>(addGuide(E_WT_WALL))->setShape(outlineOf(*wall));
    double area = 0;
    for (const RoomName name : {LIVING, KITCHEN, HALL, BATH, BEDROOM}) {
        const SmartPtr<BASE::Geometry> floor = floorOf(name)->getGeometry()->createCopy();
        floor->setMaterialLayers({});
        floor->transform(floorOf(name)->getWorldMatrix());
        static_cast<RoomWidget*>(addGuide(E_WT_ROOM))->setRoomGeometry(floor);
        area += floorOf(name)->getArea();
    }
    Widget& snapLine = *addGuide(E_WT_SNAP_LINE);
    snapLine.setScaling({3000, 1, 1});
    snapLine.setTranslation({-1500, 0, moved->getPos().y()});

    const std::vector<SmartPtr<MODEL::Wall>>& walls = room(LIVING)->getWalls(); // the last one first
    for (size_t i = 0; i < walls.size(); ++i) {
        const Vector2 start = walls[i]->getStartPoint()->getPos(), end = walls[i]->getEndPoint()->getPos();
        const Vector2 ahead = (end - start).normalized();
        const Vector2 back = (walls[(i + 1) % walls.size()]->getStartPoint()->getPos() - start).normalized();

        Widget& point = *addGuide(E_WT_WALL_POINT);
        point.setTranslation(onBoard(start));
        point.setScaling({30, 1, 30});
        if (walls[i]->getStartPoint() == moved) point.addState(E_WS_SELECTED | E_WS_SNAPPED);
        auto& length = static_cast<WallLengthOverlayWidget&>(*addLabel(E_OWT_WALL_LENGTH));
        length.setWallLength(start.distance(end));
        length.setPosition(onBoard((start + end) / 2 - ahead.getOrthogonal() * 55));
        auto& angle = static_cast<AngleOverlayWidget&>(*addLabel(E_OWT_ANGLE));
        angle.setAngle(qRadiansToDegrees(ahead.angular(back)));
        angle.setPosition(onBoard(start + (ahead + back).normalized() * 75));
    }
    auto& total = static_cast<AreaOverlayWidget&>(*addLabel(E_OWT_AREA));
    total.setArea(float(area));
    total.setShowArea(true);
    total.setPosition({1, 0});
    total.setBorderWidth(6);

    for (const SmartPtr<OverlayWidget>& label : labels) {
        auto& text = dynamic_cast<TextWidget&>(*label);
        text.setFontName(MeasurementManager::getInstance()->getMeasurementFontName().toStdString());
        text.setCharHeight(18);
        const Vector2 size = WRAPPER::BackwardMapping::getInstance()->getTextSize(
            text.getText(), text.getFontName(), text.getCharHeight());
        text.setTextWidth(size.x());
        text.setTextHeight(size.y());
        label->setVisible(false);
    }
}

} // namespace Brenlix::TESTS
