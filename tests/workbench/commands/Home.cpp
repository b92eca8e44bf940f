#include "tests/workbench/commands/Home.h"

#include "globals/settings/ConfigManager.h"
#include "model/Breakthrough.h"
#include "tests/support/WorkbenchDescription.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/ChangePlaneMaterialCmd.h"
#include "workbench/commands/CreateGroundPlotCmd.h"
#include "workbench/commands/CreateLightCmd.h"
#include "workbench/commands/DeleteObjectBreakthroughCmd.h"
#include "workbench/commands/DeleteObjectCmd.h"
#include "workbench/commands/LightOptionCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/commands/MoveLightCmd.h"
#include "workbench/commands/MoveObjectCmd.h"
#include "workbench/commands/RotateObjectCmd.h"
#include "workbench/commands/ScaleObjectCmd.h"
#include "workbench/commands/SunOptionCmd.h"
#include "workbench/environment/Environment.h"
#include "workbench/scene/objectTree.h"
#include "wrapper/mapping/UpdateMapping.h"

#include <QDir>

namespace Brenlix::TESTS {

using namespace COMMANDS;
using BASE::Vector2;
using BASE::Vector3;
using Helper = WORKBENCH::ManipulationHelper;

namespace {

std::unique_ptr<MoveObjectCmd> placeAt(const Home::ObjectPtr& object, BASE::BaseObject* parent,
                                       const BASE::Translation& translation) {
    auto command = std::make_unique<MoveObjectCmd>(object);
    command->setPreTranslation(object->getTranslation());
    command->setPreParent(object->getParent());
    WORKBENCH::detachObject(object, object->getParent());
    WORKBENCH::attachObject(object, parent);
    object->setTranslation(translation);
    WRAPPER::UpdateMapping::getInstance()->updateObject(object, true);
    command->setPostTranslation(translation);
    command->setPostParent(parent);
    return command;
}

} // namespace

Home::Home() {
    buildRoom();
    table = putOnFloor(box({120, 76, 80}), {40, -20});
    lamp = putOnTop(box({20, 40, 20}), table);
    chair = putOnFloor(box({44, 90, 44}), {-80, -60});
    entrance = putAtWall(door(), {-100, -150}, 0);
    pane = putAtWall(window(), EAST, 90);
    workSpace.clearUndoStack(0);
    lookFrom({-180, 160, 130}, {100, 70, -100});
}

void Home::move(const ObjectPtr& object, const BASE::BaseObjectPtr& parent,
                const BASE::Translation& translation) {
    push(placeAt(object, parent.get(), translation).release());
}

bool Home::moveOpening(const ObjectPtr& object, const Vector2& point, float lift) {
    auto close = std::make_unique<DeleteObjectBreakthroughCmd>(object);
    EXPECT_TRUE(Helper::deleteObjectBreakthrough(object, close.get(), 0, true));
    const SmartPtr<MODEL::Wall> wall = wallAt(point);
    const float height = (object->getWorldMatrix() * Vector3()).y() + lift;
    auto shift = placeAt(object, wall.get(),
                         wall->getWorldMatrix().inverted() * Vector3(point.x(), height, point.y()));
    auto cut = std::make_unique<BuildObjectBreakthroughCmd>(object);
    if (!Helper::buildObjectBreakthrough(object, cut.get(), close.get(), 0, true)) {
        cut->undo();
        shift->undo();
        close->undo();
        return false;
    }
    const unsigned int token = undoManager.beginMacro(shift->text(), 0);
    undoManager.pushUndoCommand(std::move(close), token);
    undoManager.pushUndoCommand(std::move(shift), token);
    undoManager.pushUndoCommand(std::move(cut), token);
    return undoManager.endMacro(token);
}

void Home::turn(const ObjectPtr& object, double degrees) {
    auto* const command = new RotateObjectCmd(object);
    command->rotate({E_AO_YXY, degrees / 2, 0, 0});
    command->rotate({E_AO_YXY, degrees, 0, 0});
    push(command);
}

void Home::resize(const ObjectPtr& object, double factor) {
    auto* const command = new ScaleObjectCmd(object);
    command->scale({factor, factor, factor});
    workSpace.disableCollisionVisualisation();
    push(command);
}

void Home::remove(const ObjectPtr& object) {
    const unsigned int token = undoManager.beginMacro("Entfernen", 0);
    auto close = std::make_unique<DeleteObjectBreakthroughCmd>(object);
    if (Helper::deleteObjectBreakthrough(object, close.get(), token, true))
        undoManager.pushUndoCommand(std::move(close), token);
    undoManager.pushUndoCommand(std::make_unique<DeleteObjectCmd>(object->getObjectId()), token);
    undoManager.endMacro(token);
}

SmartPtr<BASE::Material> Home::material(int catalogId) {
    const QColor hue = QColor::fromHsv(catalogId * 67 % 360, 200, 230);
    const BASE::Color color(float(hue.redF()), float(hue.greenF()), float(hue.blueF()), 1.0f);
    const SmartPtr<BASE::Material> material = new BASE::Material(color, color, {0.0f, 0.0f, 0.0f, 1.0f});
    material->setCatalogId(std::to_string(catalogId));
    material->setFixedBaseWidth(20 + catalogId);
    material->setFixedBaseHeight(30 + catalogId);
    return material;
}

void Home::paint(const PlanePtr& plane, int catalogId) {
    push(new ChangePlaneMaterialCmd(plane->getObjectId(), catalogId != 0 ? material(catalogId) : nullptr));
}

std::string Home::wornBy(const PlanePtr& plane) {
    return plane->getGeometry()->getMaterial(0)->getCatalogId();
}

std::vector<Home::PlanePtr> Home::boardsAt(const Vector2& point) const {
    std::map<double, PlanePtr> byStart;
    for (const SmartPtr<MODEL::EndStrip>& board : innerFaceAt(point)->getEndStrips())
        byStart[board->getTranslation().xTrans()] =
            board->getPlanesByType(MODEL::E_PLANE_INNERENDSTRIP).at(0);
    std::vector<PlanePtr> fronts;
    for (const auto& [start, front] : byStart)
        fronts.push_back(front);
    return fronts;
}

Home::PlanePtr Home::revealOf(const ObjectPtr& object, size_t number) {
    return dynamic_cast<MODEL::BreakthroughObject&>(*object).getBreakthroughs().at(0)->getFillPlanes().at(
        number);
}

Home::LightPtr Home::addLight(E_LightType type) {
    push(new CreateLightCmd(type, E_IT_BULB_200W));
    return floorplan()->getLights().back();
}

void Home::setLight(const LightPtr& light, const std::vector<std::pair<E_LightOption, QVariant>>& values) {
    auto* const command = new LightOptionCmd;
    command->setLightId(light->getObjectId().c_str());
    for (const auto& [option, value] : values)
        command->addPostOption(option, value);
    push(command);
}

void Home::moveLight(const LightPtr& light, const Vector3& position) {
    push(new MoveLightCmd(light, light->getPosition(), position));
    light->setPosition(position);
    WRAPPER::UpdateMapping::getInstance()->updateLight(light);
}

void Home::setSun(E_EnvironmentOption option, double value) {
    WORKBENCH::Environment& sky = *workSpace.getEnvironment();
    auto* const command = new SunOptionCmd;
    command->addPreOption(E_EO_SUN_LATITUDE, double(sky.getSunLatitude()));
    command->addPreOption(E_EO_SUN_TEMPERATURE, double(sky.getSunDiffuseTemperatur()));
    command->addPreOption(E_EO_SUN_POWER, double(sky.getSunPower()));
    command->addPostOption(option, value);
    if (option == E_EO_SUN_LATITUDE) sky.setSunLatitude(float(value));
    if (option == E_EO_SUN_TEMPERATURE) sky.setSunDiffuseTemperatur(float(value));
    if (option == E_EO_SUN_POWER) sky.setSunPower(float(value));
    push(command);
}

std::string Home::saveUserImage(const QString& name, int width, int height) {
    QImage image(width, height, QImage::Format_RGB32);
    image.fill(Qt::red);
    const QDir folder(ConfigManager::getPath(E_PT_USER_PLOT_IMAGES));
    EXPECT_TRUE(folder.mkpath(".") && image.save(folder.filePath(name)));
    return name.toStdString();
}

void Home::putPlot(const std::string& fileName) {
    lookFromAbove();
    push(new CreateGroundPlotCmd(true, fileName));
}

QStringList Home::describe() {
    return describeWorkSpace(workSpace, ogre.scene) << QString("%1 entities, %2 lights, %3 selected")
                                                           .arg(ogre.scene.getMovableObjects("Entity").size())
                                                           .arg(ogre.scene.getMovableObjects("Light").size())
                                                           .arg(!workSpace.getSelectedLight().empty());
}

QImage Home::picture() {
    lookFrom({-180, 160, 130}, {100, 70, -100});
    workSpace.setSceneState(MOVE_STATE);
    return ogre.picture();
}

testing::AssertionResult areSame(const QStringList& actual, const QStringList& expected) {
    if (actual == expected) return testing::AssertionSuccess();
    testing::AssertionResult failure = testing::AssertionFailure();
    for (const QString& line : actual)
        if (!expected.contains(line)) failure << "\n+ " << line.toStdString();
    for (const QString& line : expected)
        if (!actual.contains(line)) failure << "\n- " << line.toStdString();
    return failure;
}

testing::AssertionResult areSame(const QImage& actual, const QImage& expected) {
    constexpr int SEAM_PIXELS = 20; // where surfaces meet, the order of drawing decides
    int different = 0;
    for (int y = 0; y < expected.height(); ++y)
        for (int x = 0; x < expected.width(); ++x) {
            const QRgb a = actual.pixel(x, y), b = expected.pixel(x, y);
            different +=
                qAbs(qRed(a) - qRed(b)) + qAbs(qGreen(a) - qGreen(b)) + qAbs(qBlue(a) - qBlue(b)) > 6;
        }
    if (different <= SEAM_PIXELS) return testing::AssertionSuccess();
    return testing::AssertionFailure() << different << " pixels differ";
}

} // namespace Brenlix::TESTS
