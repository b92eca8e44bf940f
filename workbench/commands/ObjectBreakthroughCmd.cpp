#include "workbench/commands/ObjectBreakthroughCmd.h"

#include "model/Floorplan.h"
#include "model/Ground.h"
#include "model/Wall.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/MeasurementHandler.h"
#include "workbench/scene/Scene.h"
#include "workbench/scene/UpdateHandler.h"
#include "wrapper/mapping/UpdateMapping.h"

namespace Brenlix::COMMANDS {

namespace {

/// Others hold the plane's geometry, and it has attributes of its own: only mesh and materials are replaced.
void loadGeometry(BASE::Geometry& source, MODEL::Plane& plane) {
    BASE::Geometry& target = *plane.getGeometry();
    target.getVertexDataRef().setVertices(source.getVertexDataRef().getVertices());
    target.getTriangleDataRef().setTriangles(source.getTriangleDataRef().getTriangles());
    target.setMaterialLayers({});
    for (unsigned int i = 0; i < source.getNumMaterialLayer(); ++i)
        if (const SmartPtr<BASE::MaterialLayer> layer = source.getMaterialLayer(i))
            target.addMaterialLayer(layer->createCopy());
}

SmartPtr<BASE::Geometry> copyOf(const SmartPtr<BASE::Geometry>& geometry) {
    return geometry ? geometry->createCopy() : nullptr;
}

} // namespace

ObjectBreakthroughCmd::ObjectBreakthroughCmd(const SmartPtr<MODEL::Object>& object, Change change)
    : m_object(dynamic_cast<MODEL::BreakthroughObject*>(object.get())),
      m_original{change == Change::CLOSE}, m_new{change == Change::CUT} {
    m_valid = m_scene && m_object;
    if (m_valid) m_original.translation = m_object->getTranslation();
}

ObjectBreakthroughCmd::~ObjectBreakthroughCmd() = default;

void ObjectBreakthroughCmd::setPlanes(const SmartPtr<MODEL::Plane>& parentPlane,
                                      const SmartPtr<MODEL::Plane>& oppositePlane) {
    m_parentPlane = parentPlane;
    m_oppositePlane = oppositePlane;
}

void ObjectBreakthroughCmd::setParentWall(const SmartPtr<MODEL::Wall>& wall) {
    m_parentWall = wall;
}

void ObjectBreakthroughCmd::setOriginalGeoms(const SmartPtr<BASE::Geometry>& parent,
                                             const SmartPtr<BASE::Geometry>& opposite) {
    m_original.parentGeometry = copyOf(parent);
    m_original.oppositeGeometry = copyOf(opposite);
}

void ObjectBreakthroughCmd::setNewGeoms(const SmartPtr<BASE::Geometry>& parent,
                                        const SmartPtr<BASE::Geometry>& opposite) {
    m_new.parentGeometry = parent;
    m_new.oppositeGeometry = opposite;
}

void ObjectBreakthroughCmd::setTranslation(const BASE::Translation& translation) {
    m_new.translation = translation;
}

void ObjectBreakthroughCmd::setGround(const SmartPtr<MODEL::Ground>& ground) {
    m_ground = ground;
}

void ObjectBreakthroughCmd::setFloorplan(const SmartPtr<MODEL::Floorplan>& floorplan) {
    m_floorplan = floorplan;
}

void ObjectBreakthroughCmd::setOriginalBoards(const WallBoards& boards) {
    m_originalBoards = boards;
}

SmartPtr<MODEL::Breakthrough> ObjectBreakthroughCmd::getBreakthrough() const {
    return m_breakthroughs.empty() ? nullptr : m_breakthroughs.front();
}

bool ObjectBreakthroughCmd::isFilled() const {
    const auto hasSurface = [](const SmartPtr<MODEL::Plane>& plane) { return plane && plane->getGeometry(); };
    const auto hasFaces = [](const State& state) { return state.parentGeometry && state.oppositeGeometry; };
    return m_valid && getBreakthrough() && hasSurface(m_parentPlane) && hasSurface(m_oppositePlane) &&
           hasFaces(m_original) && hasFaces(m_new);
}

WallBoards ObjectBreakthroughCmd::presentBoards() const {
    return WallBoards(m_parentPlane, m_oppositePlane);
}

void ObjectBreakthroughCmd::apply(Side side) {
    if (side == Side::POST) {
        if (!m_originalBoards) m_originalBoards = presentBoards();
        changeTo(m_new, *m_originalBoards, nullptr);
    } else {
        changeTo(m_original, presentBoards(), &*m_originalBoards);
        m_originalBoards.reset();
    }
}

void ObjectBreakthroughCmd::changeTo(const State& state, const WallBoards& replaced,
                                     const WallBoards* pattern) {
    WORKBENCH::ModelRegistry& registry = m_scene->registry;
    replaced.unregisterFrom(registry);
    registry.unregisterPlaneMaterial(m_parentPlane);
    registry.unregisterPlaneMaterial(m_oppositePlane);

    loadGeometry(*state.parentGeometry, *m_parentPlane);
    loadGeometry(*state.oppositeGeometry, *m_oppositePlane);
    if (state.hasOpenings)
        addOpenings(state.translation);
    else
        removeOpenings(state.translation);
    if (pattern) pattern->restoreLooks();
    updateScene();

    registry.registerPlaneMaterial(m_parentPlane);
    registry.registerPlaneMaterial(m_oppositePlane);
    presentBoards().registerWith(registry);
    updatePlaneAreas();
    TOOLBOX::MeasurementHandler::getInstance()->update(m_object);
    if (m_scene->selection.isSelected(m_object)) m_scene->selection.select(m_object);
    WORKBENCH::UpdateHandler::getInstance()->updateRenderFrame();
}

void ObjectBreakthroughCmd::addOpenings(const BASE::Translation& translation) {
    WORKBENCH::ModelRegistry& registry = m_scene->registry;
    m_object->setTranslation(translation);
    for (const SmartPtr<MODEL::Breakthrough>& opening : m_breakthroughs) {
        m_object->addBreakthrough(opening);
        TOOLBOX::BreakthroughCollisionHandler::getInstance()->addBreakthrough(opening, m_ground);
        for (const SmartPtr<MODEL::Plane>& reveal : opening->getFillPlanes()) {
            registry.registerPlane(reveal);
            registry.registerPlaneMaterial(reveal);
        }
    }
}

void ObjectBreakthroughCmd::removeOpenings(const BASE::Translation& translation) {
    WORKBENCH::ModelRegistry& registry = m_scene->registry;
    for (const SmartPtr<MODEL::Breakthrough>& opening : m_breakthroughs) {
        for (const SmartPtr<MODEL::Plane>& reveal : opening->getFillPlanes()) {
            registry.unregisterPlaneMaterial(reveal);
            registry.unregisterPlane(reveal);
        }
        // The gap in the boards is measured from where the object stands: it moves last.
        TOOLBOX::BreakthroughCollisionHandler::getInstance()->removeBreakthrough(opening, m_ground);
        m_object->removeBreakthrough(opening);
    }
    m_object->setTranslation(translation);
}

void ObjectBreakthroughCmd::updateScene() {
    WRAPPER::UpdateMapping& mapping = *WRAPPER::UpdateMapping::getInstance();
    mapping.updateBreakthroughObject(m_object, true);
    mapping.updatePlane(m_parentPlane, true);
    mapping.updatePlane(m_oppositePlane, true);
}

void ObjectBreakthroughCmd::updatePlaneAreas() {
    for (const SmartPtr<MODEL::Plane>& face : {m_parentPlane, m_oppositePlane})
        face->setArea(TOOLBOX::MeasurementHandler::getInstance()->getPlaneArea(face));
}

} // namespace Brenlix::COMMANDS
