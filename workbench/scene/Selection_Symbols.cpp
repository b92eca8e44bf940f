#include "workbench/scene/Selection.h"

#include "model/Object.h"
#include "model/Plane.h"
#include "model/TopBottomStructure.h"
#include "model/Wall.h"
#include "widgets/SceneImageWidget.h"
#include "workbench/scene/OverlayWidgetManager.h"
#include "workbench/scene/SceneStates.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::WORKBENCH {

using BASE::Matrix4x4;
using BASE::Vector3;
using MODEL::Object;

namespace {

using Objects = std::vector<SmartPtr<Object>>;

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
Vector3 centreOf(const Objects& selection) {
    Vector3 sum;
    for (const SmartPtr<Object>& object : selection)
        if (const SmartPtr<BASE::Geometry> geometry = object->getGeometry())
            sum += object->getWorldMatrix() * ((geometry->getMin() + geometry->getMax()) * 0.5f);
    return sum / static_cast<float>(selection.size());
}

/// Where the centre meets what the last object stands on.
Vector3 footOf(const Objects& selection) {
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
    if (!gizmo || !(anchor || gizmo->isVisible())) return;
    if (anchor) gizmo->setPosition(*anchor);
    gizmo->setVisible(anchor.has_value());
    WRAPPER::UpdateMapping::getInstance()->updateOverlayWidget(gizmo, false, true, {});
}

} // namespace

void Selection::setSymbol(Symbol symbol) {
    m_symbol = symbol;
    for (const Symbol each : {Symbol::MOVE, Symbol::ROTATE, Symbol::SCALE})
        updateSymbol(each, each == m_symbol);
    if (!m_objects.empty()) m_states.forceViewportUpdate();
}

void Selection::updateSymbols(bool show) {
    for (const Symbol each : {Symbol::MOVE, Symbol::ROTATE, Symbol::SCALE})
        updateSymbol(each, show);
}

void Selection::updateSymbol(Symbol symbol, bool show) {
    if (show && symbol != m_symbol) return;
    const bool isShown = show && !m_objects.empty();
    const auto at = [&](Vector3 (*place)(const Objects&), bool applies) {
        return isShown && applies ? std::optional(place(m_objects)) : std::nullopt;
    };
    switch (symbol) {
    case Symbol::NONE:
        return;
    case Symbol::MOVE:
        return placeGizmo(OverlayWidgetManager::MOVE_GIZMO, at(footOf, true));
    case Symbol::ROTATE:
        return placeGizmo(OverlayWidgetManager::ROTATE_GIZMO, at(centreOf, true));
    case Symbol::SCALE:
        const bool isAllowed = isShown && isScaleable(m_objects.front()->getCatalogId());
        placeGizmo(OverlayWidgetManager::SCALE_GIZMO, at(centreOf, isAllowed));
        placeGizmo(OverlayWidgetManager::SCALE_REFUSED_GIZMO, at(centreOf, !isAllowed));
    }
}

} // namespace Brenlix::WORKBENCH
