#include "model/Object.h"
#include "model/Plane.h"
#include "model/TopBottomStructure.h"
#include "model/Wall.h"
#include "widgets/SceneImageWidget.h"
#include "workbench/WorkSpace.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WORKBENCH {

using BASE::Matrix4x4;
using BASE::Vector3;
using MODEL::Object;

namespace {

using Selection = std::vector<SmartPtr<Object>>;

/// What an object stands on, as a plane through `point` in the frame that `toWorld` leads out of.
struct Support {
    Matrix4x4 toWorld;
    Vector3 point;
    Vector3 normal{0, 1, 0};

    Vector3 footOf(const Vector3& worldPoint) const {
        const Vector3 local = toWorld.inverted() * worldPoint;
        return toWorld * (local + normal * (((point - local) * normal) / (normal * normal)));
    }
};

std::optional<Support> supportOfSurface(const MODEL::Plane& surface, BASE::Node& frame) {
    const SmartPtr<BASE::Geometry> geometry = surface.getGeometry();
    if (!geometry || geometry->getVertexDataRef().getNumVertices() == 0) return std::nullopt;
    const BASE::Vertex vertex = geometry->getVertexDataRef().getVertex(0);
    Support support{frame.getWorldMatrix(), vertex.getPoint()};
    if (vertex.hasNormal()) support.normal = vertex.getNormal();
    return support;
}

/// Furniture has no surface to speak of: the level of the object's lowest corner counts.
Support supportOfFurniture(Object& object, Object& carrier) {
    const Matrix4x4 toWorld = carrier.getWorldMatrix();
    Vector3 lowest, highest;
    object.getGeometry()->getTransformedMinMax(toWorld.inverted() * object.getWorldMatrix(), lowest, highest);
    return {toWorld, lowest};
}

std::optional<Support> supportOf(Object& object) {
    BASE::BaseObject* parent = object.getParent();
    if (auto* plane = dynamic_cast<MODEL::Plane*>(parent)) return supportOfSurface(*plane, *plane);
    if (auto* wall = dynamic_cast<MODEL::Wall*>(parent)) {
        const auto faces = wall->getPlanesByType(MODEL::E_PLANE_INNERWALL);
        return faces.empty() ? std::nullopt : supportOfSurface(*faces.front(), *faces.front());
    }
    if (auto* slab = dynamic_cast<MODEL::TopBottomStructure*>(parent))
        return slab->getPlanes().empty() ? std::nullopt : supportOfSurface(*slab->getPlanes().front(), *slab);
    if (parent && parent->isExactlyClass(Object::getRTTIst()))
        return supportOfFurniture(object, static_cast<Object&>(*parent));
    return std::nullopt;
}

/// The mean of the objects' centres, in the world.
Vector3 centreOf(const Selection& selection) {
    Vector3 sum;
    for (const SmartPtr<Object>& object : selection)
        if (const SmartPtr<BASE::Geometry> geometry = object->getGeometry())
            sum += object->getWorldMatrix() * ((geometry->getMin() + geometry->getMax()) * 0.5f);
    return sum / static_cast<float>(selection.size());
}

/// Where the centre meets what the last object stands on.
Vector3 footOf(const Selection& selection) {
    const auto last = std::find_if(selection.rbegin(), selection.rend(), [](const SmartPtr<Object>& object) {
        return bool(object->getGeometry());
    });
    const std::optional<Support> support = last == selection.rend() ? std::nullopt : supportOf(**last);
    return support ? support->footOf(centreOf(selection)) : centreOf(selection);
}

/// Without an anchor it is hidden.
void placeGizmo(const char* name, const std::optional<Vector3>& anchor) {
    const SmartPtr<WIDGETS::SceneImageWidget> gizmo = dynamic_cast<WIDGETS::SceneImageWidget*>(
        OverlayWidgetManager::getInstance()->getOverlayWidgetById(name).get());
    if (!gizmo) return;
    if (anchor) gizmo->setPosition(*anchor);
    gizmo->setVisible(anchor.has_value());
    WRAPPER::UpdateMapping::getInstance()->updateOverlayWidget(gizmo, false, true, {});
}

} // namespace

void WorkSpace::updateMoveOverlayWidget(bool show) {
    if (!show || m_inputUsageHint == E_IU_MOVE_OBJECT)
        placeGizmo(OverlayWidgetManager::MOVE_GIZMO, show && !m_selectedObjects.empty()
                                                         ? std::optional(footOf(m_selectedObjects))
                                                         : std::nullopt);
}

void WorkSpace::updateRotateOverlayWidget(bool show) {
    if (!show || m_inputUsageHint == E_IU_ROTATE_OBJECT)
        placeGizmo(OverlayWidgetManager::ROTATE_GIZMO, show && !m_selectedObjects.empty()
                                                           ? std::optional(centreOf(m_selectedObjects))
                                                           : std::nullopt);
}

void WorkSpace::updateScaleOverlayWidget(bool show) {
    if (show && m_inputUsageHint != E_IU_SCALE_OBJECT) return;
    if (!show || m_selectedObjects.empty()) {
        placeGizmo(OverlayWidgetManager::SCALE_GIZMO, std::nullopt);
        placeGizmo(OverlayWidgetManager::SCALE_REFUSED_GIZMO, std::nullopt);
        return;
    }
    const Vector3 centre = centreOf(m_selectedObjects);
    const bool isAllowed = isScaleable(m_selectedObjects.front()->getCatalogId());
    placeGizmo(isAllowed ? OverlayWidgetManager::SCALE_GIZMO : OverlayWidgetManager::SCALE_REFUSED_GIZMO,
               centre);
}

void WorkSpace::updateOverlayWidgets(bool show) {
    updateMoveOverlayWidget(show);
    updateRotateOverlayWidget(show);
    updateScaleOverlayWidget(show);
}

void WorkSpace::showGizmoOfTool() {
    updateMoveOverlayWidget(m_inputUsageHint == E_IU_MOVE_OBJECT);
    updateRotateOverlayWidget(m_inputUsageHint == E_IU_ROTATE_OBJECT);
    updateScaleOverlayWidget(m_inputUsageHint == E_IU_SCALE_OBJECT);
    if (!m_selectedObjects.empty()) forceViewportUpdate();
}

} // namespace Brenlix::WORKBENCH
