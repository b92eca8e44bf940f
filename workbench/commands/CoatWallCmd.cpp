#include "workbench/commands/CoatWallCmd.h"

#include "globals/logging/logging.h"
#include "model/Plane.h"
#include "model/TextureArea.h"
#include "toolbox/GeometryToolbox.h"
#include "workbench/projectfile/MaterialReader.h"
#include "workbench/scene/Scene.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QFileDialog>
#include <algorithm>

namespace Brenlix::COMMANDS {

using BASE::Vector2;
using BASE::Vector3;

namespace {

constexpr float COAT_THICKNESS = 0.1f; ///< centimetres; each coat lies on all earlier ones

Vector3 centreOf(BASE::Geometry& geometry) {
    const std::vector<BASE::Vertex> vertices = geometry.getVertexDataRef().getVertices();
    Vector3 sum;
    for (const BASE::Vertex& vertex : vertices)
        sum += vertex.getPoint();
    return sum * (1.0f / static_cast<float>(vertices.size()));
}

} // namespace

CoatWallCmd::CoatWallCmd(unsigned int, const std::string& planeId)
    : ProjectCmd(QObject::tr("Gestalten der Wand.")),
      m_plane(dynamic_cast<MODEL::Plane*>(BASE::BaseRegistry::getInstance()->getObject(planeId).get())),
      m_textureArea(new MODEL::TextureArea(m_plane)) {}

CoatWallCmd::~CoatWallCmd() = default;

void CoatWallCmd::getWorldSpacePoint(const Vector2& pixel, Vector3& point, bool& found) const {
    found = false;
    WRAPPER::BackwardMapping::Objects coats;
    if (m_plane)
        coats.assign(m_plane->getTextureAreas().begin(), m_plane->getTextureAreas().end());
    else
        logWarning("Could not get world space point because plane is not valid.");
    if (!(pixel.x() >= 0 && pixel.y() >= 0)) return;

    const WRAPPER::S_RayCastResult result = WRAPPER::BackwardMapping::getInstance()->performRayCastFromScreen(
        static_cast<unsigned int>(pixel.x()), static_cast<unsigned int>(pixel.y()), coats, true, nullptr);
    found = result.className == MODEL::Plane::getRTTIst()->getName();
    if (found) point = result.point;
}

void CoatWallCmd::setStartPoint(const Vector3& point) {
    m_startPoint = point;
    if (!m_plane) return;
    m_textureArea->setGeometry(new BASE::Geometry);
    m_hasShape = false;
    m_plane->addTextureArea(m_textureArea);
}

void CoatWallCmd::setEndPoint(const Vector3& point) {
    m_endPoint = point;
    if (buildGeometry()) WRAPPER::ForwardMapping::getInstance()->mapAndAddTextureArea(m_textureArea, m_plane);
}

bool CoatWallCmd::buildGeometry() {
    if (!m_plane || !m_plane->inList(m_textureArea)) return false;

    // The coat hangs below the plane, so all of this happens in the plane's frame.
    TOOLBOX::GeometryToolbox& toolbox = *TOOLBOX::GeometryToolbox::getInstance();
    const BASE::Matrix4x4 toPlane = m_plane->getWorldMatrix().inverted();
    const Vector3 start = toPlane * m_startPoint, end = toPlane * m_endPoint;
    const Vector3 normal = toolbox.getNormalFromPointOnGeometry(start, m_plane->getGeometry());
    if (normal == Vector3() || normal != toolbox.getNormalFromPointOnGeometry(end, m_plane->getGeometry()))
        return false;

    Vector3 across, outwards, down;
    toolbox.buildONBFromNormal(normal, across, outwards, down);
    const Vector3 centre = centreOf(*m_plane->getGeometry());
    const auto extentAlong = [&](const Vector3& axis) {
        return std::minmax(
            {static_cast<float>((start - centre) * axis), static_cast<float>((end - centre) * axis)});
    };
    const auto [left, right] = extentAlong(across);
    const auto [top, bottom] = extentAlong(down);
    m_coatSize = Vector2(right - left, bottom - top);

    const float gap = COAT_THICKNESS * static_cast<float>(m_plane->getTextureAreas().size());
    const auto corner = [&](float x, float z, const Vector2& textureCoordinate) {
        return BASE::Vertex(centre + across * x + outwards * gap + down * z, normal,
                            BASE::Color(1.0f, 1.0f, 1.0f, 1.0f), {textureCoordinate});
    };
    BASE::Geometry& geometry = *m_textureArea->getGeometry();
    geometry.getVertexDataRef().setVertices({corner(left, bottom, {0, 0}), corner(right, bottom, {0, 1}),
                                             corner(right, top, {1, 1}), corner(left, top, {1, 0})});
    geometry.getTriangleDataRef().setTriangles({{0, 1, 3, normal}, {3, 1, 2, normal}});
    m_textureArea->refresh();
    m_hasShape = true;
    return true;
}

bool CoatWallCmd::buildCoat() {
    return m_hasShape && assignMaterial();
}

bool CoatWallCmd::assignMaterial() {
    const QString fileName =
        QFileDialog::getOpenFileName(nullptr, QObject::tr("Material öffnen"), "Materialien", "*.vlq");
    if (fileName.isEmpty()) return false;
    WORKBENCH::MaterialReader reader(fileName, true);
    if (!reader.readMaterial(nullptr, false) || !reader.getMaterial()) return false;

    fitTextures(*reader.getMaterial());
    return m_textureArea->getGeometry()->addMaterialLayer(new BASE::MaterialLayer(reader.getMaterial(), 0));
}

void CoatWallCmd::fitTextures(const BASE::Material& material) const {
    if (!material.useFixedBaseSize()) return;
    for (const SmartPtr<BASE::Texture>& texture :
         {material.getDiffuseTexture(), material.getNormalTexture(), material.getAnisotropyTexture(),
          material.getDirtTexture(), material.getGlowTexture(), material.getHeightTexture(),
          material.getShininessTexture(), material.getSpecularTexture(), material.getTranslucentTexture(),
          material.getTransparencyTexture()}) {
        if (!texture) continue;
        // On the coat, u runs upwards.
        texture->setUScale(m_coatSize.y() / material.getFixedBaseWidth());
        texture->setVScale(m_coatSize.x() / material.getFixedBaseHeight());
    }
}

void CoatWallCmd::removeCoat() {
    if (!m_plane) return;
    m_plane->removeTextureArea(m_textureArea);
    WRAPPER::ForwardMapping::getInstance()->removeTextureArea(m_textureArea);
}

void CoatWallCmd::apply(Side side) {
    if (side == Side::POST) {
        m_plane->addTextureArea(m_textureArea);
        WRAPPER::ForwardMapping::getInstance()->mapAndAddTextureArea(m_textureArea, m_plane);
    } else {
        removeCoat();
    }
    if (m_scene) m_scene->states.triggerRendering();
}

} // namespace Brenlix::COMMANDS
