#include "widgets/WidgetFactory.h"
#include "base/registry/BaseRegistry.h"
#include "widgets/AngleOverlayWidget.h"
#include "widgets/AreaOverlayWidget.h"
#include "widgets/BaseBoardWidget.h"
#include "widgets/LightWidget.h"
#include "widgets/RoomWidget.h"
#include "widgets/SceneImageWidget.h"
#include "widgets/ScreenImageWidget.h"
#include "widgets/ScreenTextWidget.h"
#include "widgets/SnapLineWidget.h"
#include "widgets/WallLengthOverlayWidget.h"
#include "widgets/WallPointWidget.h"
#include "widgets/WallWidget.h"

namespace Brenlix::WIDGETS {

using BASE::Geometry;
using BASE::Triangle;
using BASE::Vector3;
using BASE::Vertex;

static SmartPtr<Geometry> createGeometry(const std::vector<Vertex>& vertices,
                                         const std::vector<Triangle>& triangles) {
    const SmartPtr<Geometry> geometry(new Geometry);
    geometry->getVertexDataRef().setVertices(vertices);
    geometry->getTriangleDataRef().setTriangles(triangles);
    return geometry;
}

WidgetFactory* WidgetFactory::s_instance = nullptr;

WidgetFactory* WidgetFactory::getInstance() {
    if (!s_instance) s_instance = new WidgetFactory;
    return s_instance;
}

WidgetFactory::~WidgetFactory() {
    s_instance = nullptr;
}

template<typename W>
SmartPtr<Widget> WidgetFactory::createDrawnWidget(E_WidgetType type) {
    return new W(type, new Geometry, E_WRT_OWN_GEOMETRY, nullptr);
}

SmartPtr<Widget> WidgetFactory::createWidget(E_WidgetType type) {
    switch (type) {
    case E_WT_WALL_POINT:
        return createDrawnWidget<WallPointWidget>(type);
    case E_WT_WALL:
        return createDrawnWidget<WallWidget>(type);
    case E_WT_OMNI_LIGHT:
    case E_WT_SPOT_LIGHT:
        return createLightWidget(type);
    case E_WT_ROOM:
        return createDrawnWidget<RoomWidget>(type);
    case E_WT_BASE_BOARD:
        return createDrawnWidget<BaseBoardWidget>(type);
    case E_WT_LINE:
        return createDrawnWidget<LineWidget>(type);
    case E_WT_SNAP_LINE:
        return createDrawnWidget<SnapLineWidget>(type);
    }
    return nullptr;
}

SmartPtr<Widget> WidgetFactory::createLightWidget(E_WidgetType type) {
    const bool isSpot = type == E_WT_SPOT_LIGHT;
    const SmartPtr<BASE::BaseObject> prepared = BASE::BaseRegistry::getInstance()->getObjectByName(
        isSpot ? SPOT_LIGHT_GEOMETRY : OMNI_LIGHT_GEOMETRY);
    const SmartPtr<Geometry> geometry = prepared && prepared->isExactlyClass(Geometry::getRTTIst())
                                            ? static_cast<Geometry*>(prepared.get())->createCopy()
                                            : createIkosaeder();
    geometry->setShadowCaster(false);

    constexpr double SIZE = 25.0; // of a marker, in centimetres
    const Vector3 extent = geometry->getMax() - geometry->getMin();
    const double size = isSpot ? extent.y() : std::max({extent.x(), extent.y(), extent.z()});
    const double scale = size > 0.0 ? SIZE / size : 1.0;

    const SmartPtr<Widget> widget(new LightWidget(type, geometry, E_WRT_STATIC_GEOMETRY, nullptr));
    widget->setScaling(BASE::Scaling(scale, scale, scale));
    return widget;
}

SmartPtr<OverlayWidget> WidgetFactory::createOverlayWidget(E_OverlayWidgetType type) {
    switch (type) {
    case E_OWT_SCREEN_TEXT:
        return new ScreenTextWidget(type, E_WRT_OWN_GEOMETRY);
    case E_OWT_SCREEN_IMAGE:
        return new ScreenImageWidget(type, E_WRT_OWN_GEOMETRY);
    case E_OWT_SCENE_TEXT:
        return new SceneTextWidget(type, E_WRT_OWN_GEOMETRY);
    case E_OWT_SCENE_IMAGE:
        return new SceneImageWidget(type, E_WRT_OWN_GEOMETRY);
    case E_OWT_ANGLE:
        return new AngleOverlayWidget(type, E_WRT_OWN_GEOMETRY);
    case E_OWT_WALL_LENGTH:
        return new WallLengthOverlayWidget(type, E_WRT_OWN_GEOMETRY);
    case E_OWT_AREA:
        return new AreaOverlayWidget(type, E_WRT_OWN_GEOMETRY);
    }
    return nullptr;
}

SmartPtr<Widget> WidgetFactory::createInstanceWidget(E_WidgetType type, SmartPtr<BASE::BaseObject> parent) {
    return new Widget(type, nullptr, E_WRT_INSTANCE, parent);
}

SmartPtr<Geometry> WidgetFactory::createIkosaeder() {
    constexpr float X = 0.525731f;
    constexpr float Z = 0.850651f;
    const Vector3 corners[] = {{-X, 0, Z}, {X, 0, Z},   {-X, 0, -Z}, {X, 0, -Z}, {0, Z, X},  {0, Z, -X},
                               {0, -Z, X}, {0, -Z, -X}, {Z, X, 0},   {-Z, X, 0}, {Z, -X, 0}, {-Z, -X, 0}};
    constexpr unsigned int FACES[][3] = {{0, 4, 1},  {0, 9, 4},  {9, 5, 4},  {4, 5, 8},  {4, 8, 1},
                                         {8, 10, 1}, {8, 3, 10}, {5, 3, 8},  {5, 2, 3},  {2, 7, 3},
                                         {7, 10, 3}, {7, 6, 10}, {7, 11, 6}, {11, 0, 6}, {0, 1, 6},
                                         {6, 1, 10}, {9, 0, 11}, {9, 11, 2}, {9, 2, 5},  {7, 2, 11}};

    std::vector<Vertex> vertices;
    for (const Vector3& corner : corners)
        vertices.emplace_back(corner, corner.normalized(), BASE::Color());
    // The faces are wound inwards: their normals are those of the reversed triangles.
    std::vector<Triangle> triangles;
    for (const auto& [a, b, c] : FACES)
        triangles.emplace_back(a, b, c, calculateFaceNormal(corners[c], corners[b], corners[a]));
    return createGeometry(vertices, triangles);
}

SmartPtr<Geometry> WidgetFactory::createOctaPyramid() {
    const Vector3 tip;
    const Vector3 up(0, 1, 0);
    const Vector3 base[] = {{-1, 1, -0.5f}, {-1, 1, 0.5f}, {-0.5f, 1, 1}, {0.5f, 1, 1},
                            {1, 1, 0.5f},   {1, 1, -0.5f}, {0.5f, 1, -1}, {-0.5f, 1, -1}};

    std::vector<Vertex> vertices{Vertex(up, up)};
    for (const Vector3& corner : base)
        vertices.emplace_back(corner, up);
    std::vector<Triangle> triangles;
    for (unsigned int i = 0; i < 8; ++i)
        triangles.emplace_back(0, i + 1, (i + 1) % 8 + 1);

    // The sides have corners of their own, so that each is flat.
    for (unsigned int i = 0; i < 8; ++i) {
        const Vector3& next = base[(i + 1) % 8];
        const Vector3 normal = calculateFaceNormal(tip, base[i], next);
        const auto first = static_cast<unsigned int>(vertices.size());
        for (const Vector3& corner : {tip, base[i], next})
            vertices.emplace_back(corner, normal);
        triangles.emplace_back(first, first + 1, first + 2);
    }
    return createGeometry(vertices, triangles);
}

Vector3 WidgetFactory::calculateFaceNormal(Vector3 a, Vector3 b, Vector3 c) {
    return (b - a).cross(c - a).normalized();
}

} // namespace Brenlix::WIDGETS
