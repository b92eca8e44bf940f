#include "widgets/WallPointWidget.h"
#include "widgets/WidgetColors.h"

#include <QObject>

namespace Brenlix::WIDGETS {

const BASE::ClassRecord WallPointWidget::ms_kRTTI("WallPointWidget", &Widget::ms_kRTTI);

static const BASE::Circle2 LOWER_CIRCLE(0.6f);
static const BASE::Circle2 SNAPPED_LOWER_CIRCLE(0.9f);
static const BASE::Circle2 UPPER_CIRCLE(0.5f);

WallPointWidget::Disc::Disc(SmartPtr<BASE::Geometry> shape, float heightOfDisc)
    : geometry(shape), height(heightOfDisc) {
    geometry->addMaterialLayer(new BASE::MaterialLayer(material, 0));
}

void WallPointWidget::Disc::setColor(const BASE::Color& newColor) {
    color = newColor;
    material->setDiffuseColor(newColor);
}

WallPointWidget::WallPointWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry,
                                 E_WidgetResourceType resourceType, SmartPtr<BASE::BaseObject> parent)
    : Widget(type, geometry, resourceType, parent), m_lower(geometry, 5.0f),
      m_upper(new BASE::Geometry(geometry.get()), 6.0f) {
    registerAs(QObject::tr("Wandpunkt-Widget"));
    geometry->addChildGeometry(m_upper.geometry);
    recolor();
}

void WallPointWidget::setCircleSegments(const unsigned int& segments) {
    m_circleSegments = segments;
    buildGeometry();
}

void WallPointWidget::setCircle(Disc& disc, const BASE::Circle2& circle) {
    disc.circle = circle;
    buildGeometry();
}

bool WallPointWidget::buildGeometry() {
    const auto isPoint = [](const Disc& disc) { return std::abs(disc.circle.getRadius()) <= 0.001f; };
    if (isPoint(m_lower) || isPoint(m_upper)) return false;
    if (m_circleSegments < 3 || m_circleSegments > 256) return false;
    for (const Disc* disc : {&m_lower, &m_upper})
        buildCircleGeoemtry(disc->geometry, disc->circle, m_circleSegments, disc->height);
    refresh();
    return true;
}

void WallPointWidget::buildCircleGeoemtry(SmartPtr<BASE::Geometry> geometry, const BASE::Circle2& circle,
                                          unsigned int segments, float height) {
    const BASE::Vector2& centre = circle.getPosition();
    const float step = 2.0f * static_cast<float>(M_PI) / static_cast<float>(segments);
    std::vector<BASE::Vertex> vertices;
    std::vector<BASE::Triangle> triangles;
    const auto addVertex = [&](float x, float z) {
        vertices.emplace_back(BASE::Vector3(x, height, z), BASE::Vector3(0.0f, 1.0f, 0.0f));
    };
    for (unsigned int i = 0; i < segments; ++i) {
        const float angle = static_cast<float>(i) * step;
        addVertex(circle.getRadius() * std::cos(angle) + centre.x(),
                  circle.getRadius() * std::sin(angle) + centre.y());
        if (i > 0) triangles.emplace_back(i, i - 1, segments);
    }
    addVertex(centre.x(), centre.y());
    triangles.emplace_back(0, segments - 1, segments);
    geometry->getVertexDataRef().setVertices(vertices);
    geometry->getTriangleDataRef().setTriangles(triangles);
}

void WallPointWidget::recolor() {
    const bool isSnapped = hasState(E_WS_SNAPPED);
    setLowerCircleColor(isSnapped ? COLORS::GREY : COLORS::WHITE);
    if (hasState(E_WS_ERROR))
        setUpperCircleColor(COLORS::INVALID);
    else
        setUpperCircleColor(hasState(E_WS_SELECTED | E_WS_REFERENCED) ? COLORS::SELECTED : COLORS::BLACK);

    const BASE::Circle2& lower = isSnapped ? SNAPPED_LOWER_CIRCLE : LOWER_CIRCLE;
    if (lower != m_lower.circle) setLowerCircle(lower);
    if (UPPER_CIRCLE != m_upper.circle) setUpperCircle(UPPER_CIRCLE);
}

} // namespace Brenlix::WIDGETS
