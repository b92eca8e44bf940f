#include "tests/support/flat/Flat.h"

#include "model/Ground.h"
#include "model/Wall.h"
#include "tests/support/flat/Materials.h"
#include "toolbox/BreakthroughCollisionHandler.h"
#include "toolbox/CollisionHandler.h"
#include "toolbox/ModelHelper.h"
#include "wrapper/mapping/ForwardMapping.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/materials/MaterialGenerator.h"
#include "wrapper/rendering/SceneRenderingManager.h"
#include "wrapper/scene/SceneNames.h"

#include <stdexcept>

namespace Brenlix::TESTS {

using BASE::Vector3;

namespace {

/// By this the scene knows what belongs to no project.
void mark(BASE::AttributedBaseObject& object, const std::string& kind, const std::string& type) {
    BASE::AttributeGroup information("Static_" + kind + "_Information");
    information.addAttribute(BASE::Attribute("Static_" + kind + "_Type", type, false));
    object.addAttributeGroup(information);
}

SmartPtr<MODEL::GroundArea> gridArea(const std::string& type, float size, float height) {
    const SmartPtr<BASE::Geometry> square = new BASE::Geometry;
    for (const BASE::Vector2& corner : {BASE::Vector2(0, 0), {0, 1}, {1, 1}, {1, 0}}) {
        BASE::Vertex vertex({corner.x() - 0.5f, 0, corner.y() - 0.5f}, {0, 1, 0});
        vertex.addTexCoord(corner);
        square->getVertexDataRef() << vertex;
    }
    square->getTriangleDataRef() << BASE::Triangle(0, 1, 3) << BASE::Triangle(3, 1, 2);
    square->addMaterialLayer(new BASE::MaterialLayer(MATERIALS::grid(size), 0));
    mark(*square, "Geometry", type);

    const SmartPtr<MODEL::GroundArea> area = new MODEL::GroundArea;
    area->setGeometry(square);
    area->setScaling({size, size, size});
    area->setTranslation({0, height, 0});
    return area;
}

} // namespace

Flat::Flat()
    : m_ground(gridArea("Ground_Area", 10000, -0.1f)),
      m_drawingBoard(gridArea("Construction_Area", 3000, 0)) {
    build();
    cutOpenings();
    furnish();
    light();
    draw();

    m_ground->getGeometry()->getMaterial(0)->setAmbientColor({0.165f, 0.165f, 0.165f, 1.0f});
    WRAPPER::MaterialGenerator().updateCubeMapMaterial("gray.bmp", false);

    WRAPPER::ForwardMapping& mapping = *WRAPPER::ForwardMapping::getInstance();
    bool isComplete = mapping.mapAndAddConstructionArea(m_drawingBoard) &&
                      mapping.mapAndAddLight(m_drawingLight) && mapping.mapAndAddGroundArea(m_ground) &&
                      mapping.mapAndAddLight(sun) && mapping.mapAndAddFloorplan(floorplan) &&
                      TOOLBOX::CollisionHandler::getInstance()->addFloorplan(floorplan);
    for (const SmartPtr<WIDGETS::Widget>& guide : guides)
        isComplete = isComplete && mapping.mapAndAddWidget(guide);
    for (const SmartPtr<WIDGETS::OverlayWidget>& label : labels)
        isComplete = isComplete && mapping.mapAndAddOverlayWidget(label, false, true, "");
    if (!isComplete) throw std::runtime_error("The scene doesn't take the flat.");

    // The scene sorts out what a state shows when it enters it.
    WRAPPER::UpdateMapping::getInstance()->changeSceneState(STILL_STATE);
    WRAPPER::UpdateMapping::getInstance()->changeSceneState(MOVE_STATE);
}

Flat::~Flat() {
    WRAPPER::ForwardMapping& mapping = *WRAPPER::ForwardMapping::getInstance();
    for (const SmartPtr<WIDGETS::OverlayWidget>& label : labels)
        mapping.removeOverlayWidget(label, true, "");
    for (const SmartPtr<WIDGETS::Widget>& guide : guides)
        mapping.removeWidget(guide);
    for (const SmartPtr<BASE::Light>& lamp : floorplan->getLights())
        mapping.removeLight(lamp);
    mapping.removeLight(sun);
    mapping.removeLight(m_drawingLight);
    mapping.removeFloorplan(floorplan);
    mapping.removeGroundArea(m_ground);
    mapping.removeConstructionArea(m_drawingBoard);

    TOOLBOX::CollisionHandler::getInstance()->clear();
    TOOLBOX::BreakthroughCollisionHandler::getInstance()->clear();
    floorplan->clear();
}

void Flat::light() {
    const struct {
        E_LightType type;
        Vector3 position;
        float attenuation;
    } lamps[] = {
        {POINT, {-200, 195, -170}, 1.05f}, // in the shade that hangs in the living room
        {SPOT, {260, HEIGHT - 10, -210}, 0.5f},
        {POINT, {140, 205, 120}, 1.6f},
    };
    for (const auto& [type, position, attenuation] : lamps) {
        const SmartPtr<BASE::Light> lamp = new BASE::Light;
        lamp->setLightType(type);
        lamp->setPosition(position);
        lamp->setOuterAngle(70);
        lamp->setTemperature(6000);
        lamp->setConstAttenuation(attenuation);
        lamp->setLinearAttenuation(0.0022f);
        lamp->setQuadraticAttenuation(0.00001f);
        floorplan->addLight(lamp);
    }

    mark(*sun, "Light", "Sun_Light");
    sun->setName(WRAPPER::SUN_LIGHT);
    sun->setLightType(DIRECTIONAL);
    sun->setUserColorFromTemperatur(6504);
    sun->setUserSpecularColorFromTemperatur(6504);
    sun->setDirection({0.62f, -0.6f, -0.5f}); // from the south-west
    WRAPPER::SceneRenderingManager& manager = *WRAPPER::SceneRenderingManager::getInstance();
    manager.setSunDerivedLightFactor(0.8);
    manager.setSunDerivedAmbientLightFactor(1.2);
    manager.setAmbientLight({1.0f / 3, 1.0f / 3, 1.0f / 3, 1.0f}, true);

    mark(*m_drawingLight, "Light", "Construction_Light");
    m_drawingLight->setName(WRAPPER::CONSTRUCTION_LIGHT);
    m_drawingLight->setLightType(DIRECTIONAL);
}

SmartPtr<MODEL::Plane> Flat::floorOf(RoomName name) const {
    return room(name)->getGround()->getPlanes().front();
}

void Flat::beSeenFrom(const Vector3& eye) {
    const bool isInside = TOOLBOX::ModelHelper::isCameraInsideFloorplan(floorplan, eye);
    for (const auto& plane : TOOLBOX::ModelHelper::setFloorplanOuterWallsVisible(floorplan, isInside))
        WRAPPER::UpdateMapping::getInstance()->updatePlane(plane, false);
}

void Flat::showDrawing(bool show) {
    WRAPPER::UpdateMapping& update = *WRAPPER::UpdateMapping::getInstance();
    for (const SmartPtr<WIDGETS::OverlayWidget>& label : labels) {
        label->setVisible(show);
        update.updateOverlayWidget(label, false, true, "");
    }
    update.changeSceneState(show ? WALL_CONSTRUCTION_STATE : MOVE_STATE);
}

} // namespace Brenlix::TESTS
