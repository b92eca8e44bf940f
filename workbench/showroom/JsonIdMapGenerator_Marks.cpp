#include "workbench/showroom/JsonIdMapGenerator.h"

#include "globals/settings/PresetManager.h"

#include <QPainter>

namespace Brenlix::WORKBENCH {

namespace {

// In pixels.
constexpr double POINT_WIDTH = 20.0;
constexpr double LINE_WIDTH = 5.0;

QPointF pixelOf(const BASE::Vector2& uv, const QImage& image) {
    return {uv.x() * double(image.width()), uv.y() * double(image.height())};
}

} // namespace

void JsonIdMapGenerator::paintMarks() {
    const auto paintObjects = [this](E_PresetValue isWanted, const auto& paint) {
        if (!PresetManager::getPreset(isWanted).toBool()) return;
        for (const auto& [color, item] : m_items)
            if (item.catalogType == BASE::E_CT_OBJECT) paint(item);
    };
    using Item = const BASE::VrItem&;
    paintObjects(E_PV_RENDER_CENTER_POINT, [this](Item item) { paintPoint(item.centerAngles, Qt::green); });
    paintObjects(E_PV_RENDER_CENTROID_POINT, [this](Item item) { paintPoint(item.centroidAngles, Qt::red); });
    paintObjects(E_PV_RENDER_OBJECT_BOUNDS, [this](Item item) { paintBox(item.cornerAngles); });
}

void JsonIdMapGenerator::paintPoint(const BASE::Vector2& angles, Qt::GlobalColor color) {
    E_CubeSide side;
    const BASE::Vector2 uv = calculateUV(angles, &side);
    QImage* const image = colorImageOf(side);
    if (!image) return;
    QPainter painter(image);
    painter.setPen(QPen(color, POINT_WIDTH));
    painter.drawPoint(pixelOf(uv, *image));
}

void JsonIdMapGenerator::paintBox(const std::vector<BASE::Vector2>& cornerAngles) {
    E_CubeSide side;
    BASE::Vector2 min = calculateUV(cornerAngles.front(), &side), max = min;
    for (const BASE::Vector2& angles : cornerAngles) {
        E_CubeSide cornerSide;
        const BASE::Vector2 uv = calculateUV(angles, &cornerSide);
        if (cornerSide != side) return;
        min.setMinimum(uv);
        max.setMaximum(uv);
    }
    QImage* const image = colorImageOf(side);
    if (!image) return;
    const QRectF box(pixelOf(min, *image), pixelOf(max, *image));
    QPainter painter(image);
    painter.setPen(QPen(Qt::green, LINE_WIDTH));
    painter.drawLines(QVector<QLineF>{{box.topLeft(), box.topRight()},
                                      {box.topLeft(), box.bottomLeft()},
                                      {box.topRight(), box.bottomRight()},
                                      {box.bottomLeft(), box.bottomRight()}});
}

BASE::Vector2 JsonIdMapGenerator::calculateUV(const BASE::Vector2& angles, E_CubeSide* side) const {
    const BASE::Vector2 uv = m_cube.transformPhiThetaToCubeUV(angles, side);
    if (uv.x() >= 0 && uv.x() <= 1 && uv.y() >= 0 && uv.y() <= 1) return uv;
    *side = E_CS_NONE;
    return {-1, -1};
}

QImage* JsonIdMapGenerator::colorImageOf(E_CubeSide side) {
    return m_colorImages.value(side - 1).isNull() ? nullptr : &m_colorImages[side - 1];
}

} // namespace Brenlix::WORKBENCH
