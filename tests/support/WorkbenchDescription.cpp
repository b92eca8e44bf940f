#include "tests/support/WorkbenchDescription.h"

#include "base/scene/Light.h"
#include "model/EndStrip.h"
#include "model/Ground.h"
#include "model/ModelParser.h"
#include "model/TextureArea.h"
#include "tests/support/Workbench.h"
#include "toolbox/CollisionHandler.h"
#include "workbench/commands/GroundPlot.h"
#include "workbench/environment/Environment.h"
#include "workbench/scene/ModelRegistry.h"
#include "workbench/scene/lights.h"
#include "wrapper/scene/SceneLayout.h"
#include "wrapper/scene/SceneNames.h"

#include <gmock/gmock.h>

namespace Brenlix::TESTS {

using BASE::Vector3;

namespace {

/// Rounding may differ between the way there and the way back.
QString text(double number) {
    return QString::number(std::floor(number * 100 + 0.37) / 100);
}
template<typename Triple>
QString textOf(const Triple& values) {
    return QString("(%1 %2 %3)").arg(text(values[0]), text(values[1]), text(values[2]));
}

QString inScene(const Ogre::SceneManager& scene, const std::string& id) {
    if (!scene.hasSceneNode(id) || !scene.hasEntity(WRAPPER::entityName(WRAPPER::lodNodeName(FULL, id))))
        return "not mapped";
    Ogre::SceneNode& node = *scene.getSceneNode(id);
    const Ogre::Entity& entity = *scene.getEntity(WRAPPER::entityName(WRAPPER::lodNodeName(FULL, id)));
    return QString("mapped at %1, %2, %3, %4 indices")
        .arg(textOf(node.getPosition()), textOf(node.getOrientation() * Ogre::Vector3(1, 2, 3)),
             textOf(node.getScale()))
        .arg(entity.getMesh()->getSubMesh(0)->indexData->indexCount);
}

QString surfaceOf(MODEL::Plane& plane) {
    BASE::Geometry& geometry = *plane.getGeometry();
    QString line = QString("plane %1 from %2 to %3, area %4, %5 coats,")
                       .arg(MODEL::E_PlaneTypeNames[plane.getPlaneType()],
                            textOf(plane.getWorldMatrix() * geometry.getMin()),
                            textOf(plane.getWorldMatrix() * geometry.getMax()))
                       .arg(std::round(plane.getArea()))
                       .arg(plane.getTextureAreas().size());
    for (const SmartPtr<BASE::MaterialLayer>& layer : geometry.getAllMaterialLayer())
        line += QString(" layer %1 '%2%3'")
                    .arg(layer->getTextureCoordinateIndex())
                    .arg(layer->getMaterial()->getCatalogId().c_str(),
                         layer->getMaterial()->getCatalogName().c_str());
    double tiles = 0;
    for (const BASE::Vertex& vertex : geometry.getVertexDataRef().getVertices())
        if (vertex.getNumTexCoords() > 0) tiles = std::max<double>(tiles, vertex.getTexCoord(0).length());
    return line + ", tiles " + text(tiles);
}

QString lightOf(WORKBENCH::WorkSpace& workSpace, const Ogre::SceneManager& scene, BASE::Light& light) {
    QString line = "light " + textOf(light.getPosition()) + " power " + text(light.getIlluminantPower());
    for (const auto& [option, value] : WORKBENCH::listLightOptions(workSpace.getScene(), light))
        if (option != E_LO_SELECTED) line += ' ' + value.toString();
    const Ogre::Light& shown = *scene.getLight(WRAPPER::lightName(light));
    // While the picture moves, the colour is as bright as the lamp.
    const Ogre::ColourValue colour = shown.getDiffuseColour();
    const float brightest = std::max({colour.r, colour.g, colour.b, 0.01f});
    return line + " shines " + textOf(colour / brightest) + " at " + text(shown.getPowerScale()) + " from " +
           textOf(shown.getDerivedPosition());
}

} // namespace

QStringList describeWorkSpace(WORKBENCH::WorkSpace& workSpace, const Ogre::SceneManager& scene) {
    const SmartPtr<MODEL::Floorplan> floorplan = workSpace.getProject()->getFloorplan(0);
    WORKBENCH::ModelRegistry& registry = *workSpace.getModelRegistry();
    registry.updateBaseObjectIndexColors();
    const auto registered = registry.getBaseObjectIdColorMap();
    auto materials = registry.getObjectCatalogMaterialIdMap();
    MODEL::ModelParser found(floorplan);
    found.parse();
    EXPECT_EQ(registered.size(), found.getFoundObjects().size() + found.getFoundPlanes().size());

    QStringList lines;
    for (const auto& object : found.getFoundObjects()) {
        const std::string id = object->getObjectId(), parent = object->getParent()->getObjectId();
        EXPECT_TRUE(registered.count(id)) << id;
        EXPECT_TRUE(TOOLBOX::CollisionHandler::getInstance()->updateObject(object)) << id;
        EXPECT_EQ(WRAPPER::placeOf(*scene.getSceneNode(id))->getName(), parent);
        // Where a point far off lies: several sets of angles are one rotation, and a small turn shows.
        lines << QString("%1 on %2 at %3 with %4, %5, %6, '%7'")
                     .arg(id.c_str(), parent.c_str(), textOf(object->getTranslation()),
                          textOf(object->getWorldMatrix() * Vector3(100, 200, 300)),
                          textOf(object->getScaling()), inScene(scene, id), object->getName().c_str());
    }
    for (const auto& plane : found.getFoundPlanes()) {
        const std::string id = plane->getObjectId();
        EXPECT_TRUE(registered.count(id)) << id;
        if (!plane->getGeometry()) continue;
        lines << surfaceOf(*plane) + ", registered '" + materials[id].c_str() + "', " + inScene(scene, id);
        materials.erase(id);
    }
    EXPECT_THAT(materials, testing::IsEmpty()) << "of planes that have gone";
    for (const auto& light : floorplan->getLights())
        lines << lightOf(workSpace, scene, *light);

    const WORKBENCH::Environment& sky = *workSpace.getEnvironment();
    lines << "sun " + textOf(Vector3(sky.getSunLatitude(), sky.getSunDiffuseTemperatur(), sky.getSunPower()));
    const auto plot = COMMANDS::GroundPlot().read();
    constexpr float PARTS = 10000; // its numbers are shares of the whole area
    lines << QString("plot '%1' %2 %3")
                 .arg(plot.fileName.c_str(),
                      textOf(Vector3(plot.translation.x(), plot.translation.y(), float(plot.rotation)) *
                             PARTS),
                      textOf(Vector3(plot.scale.x(), plot.scale.y(), 0) * PARTS));
    for (const SmartPtr<MODEL::Room>& room : floorplan->getRooms())
        lines << QString("%1 boards").arg(room->getGround()->getEndStrips().size());
    lines.sort();
    return lines;
}

} // namespace Brenlix::TESTS
