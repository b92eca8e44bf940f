#include "widgets/QuadWidget.h"

namespace Brenlix::WIDGETS {

using BASE::Vector2;
using BASE::Vector3;

QuadWidget::QuadWidget(E_WidgetType type, SmartPtr<BASE::Geometry> geometry,
                       E_WidgetResourceType resourceType, SmartPtr<BASE::BaseObject> parent, float height,
                       const BASE::Color& color)
    : Widget(type, geometry, resourceType, parent), m_geometry(geometry), m_height(height) {
    setColor(color);
    m_geometry->addMaterialLayer(new BASE::MaterialLayer(m_material, 0));
    buildGeometry();
}

void QuadWidget::setShape(const BASE::BoundingBox2& shape) {
    m_shape = shape;
    buildGeometry();
}

void QuadWidget::setColor(const BASE::Color& color) {
    m_color = color;
    m_material->setDiffuseColor(color);
}

void QuadWidget::setHeight(float height) {
    m_height = height;
    buildGeometry();
}

bool QuadWidget::buildGeometry() {
    const Vector2 corners[] = {
        m_shape.getVertex(BASE::E_BB2_LOWER_LEFT), m_shape.getVertex(BASE::E_BB2_LOWER_RIGHT),
        m_shape.getVertex(BASE::E_BB2_UPPER_RIGHT), m_shape.getVertex(BASE::E_BB2_UPPER_LEFT)};
    const auto isStraight = [&corners](int middle) {
        const Vector2 before = (corners[middle] - corners[middle - 1]).normalized();
        const Vector2 after = (corners[middle + 1] - corners[middle]).normalized();
        return std::abs(1.0f - std::abs(before * after)) < 0.00001f;
    };
    const bool firstThreeInLine = isStraight(1);
    if (firstThreeInLine && isStraight(2)) return false;

    // The diagonal that splits the quadrilateral must not run along three corners in a line.
    const int start = firstThreeInLine ? 1 : 0;
    std::vector<BASE::Vertex> vertices;
    for (int i = 0; i < 4; ++i) {
        const Vector2& corner = corners[(start + i) % 4];
        vertices.emplace_back(Vector3(corner.x(), m_height, corner.y()), Vector3(0.0f, 1.0f, 0.0f));
    }
    m_geometry->getVertexDataRef().setVertices(vertices);
    m_geometry->getTriangleDataRef().setTriangles({BASE::Triangle(0, 1, 2), BASE::Triangle(0, 2, 3)});
    refresh();
    return true;
}

} // namespace Brenlix::WIDGETS
