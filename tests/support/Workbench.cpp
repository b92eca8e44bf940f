#include "tests/support/Workbench.h"

#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/WallPoint.h"
#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "rozozodozeri/ModelHandler.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/commands/BuildObjectBreakthroughCmd.h"
#include "workbench/commands/LoadObjectCmd.h"
#include "workbench/commands/ManipulationHelper.h"
#include "workbench/floorconstruct/Builder.h"
#include "workbench/floorconstruct/CmdPusher.h"
#include "workbench/floorconstruct/ConstructEdge.h"
#include "workbench/floorconstruct/ConstructPoint.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/ElementFactory.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/Editor.h"
#include "workbench/projectfile/ObjectLoader.h"
#include "workbench/scene/StaticNames.h"

#include <QFile>
#include <QtMath>
#include <stdexcept>

namespace Brenlix::TESTS {

using namespace FLOORCONSTRUCT;
using namespace NAVIGATION;
using namespace WORKBENCH;
using BASE::Vector2;
using BASE::Vector3;
using ObjectPtr = Workbench::ObjectPtr;

namespace {

constexpr int UNDO_LIMIT = 100;

void require(bool condition, const char* complaint) {
    if (!condition) throw std::runtime_error(complaint);
}

/// The scene and the managers of its guides last as long as the process, so there can't be a second one.
WorkSpace& startedWorkSpace() {
    if (const SmartPtr<WorkSpace> active = WorkSpace::getActiveWorkspace()) return *active;
    const SmartPtr<WorkSpace> workSpace = new WorkSpace;
    workSpace->setActive(true);
    workSpace->getRedoUndoManager()->setUndoLimit(UNDO_LIMIT, 0);
    workSpace->initData();
    workSpace->initScene();
    ConstructionSpace::getInstance()->initialize();

    NavigationHandler* navigation = NavigationHandler::getInstance();
    QObject::connect(navigation, &NavigationHandler::cameraPositionChanged, workSpace.get(),
                     &WorkSpace::handleCameraPositionChanged);
    QObject::connect(navigation, &NavigationHandler::cameraOrthographicSizeChanged,
                     ConstructionSpace::getInstance()->getUpdateEventHandler(),
                     &ConstructionSpaceUpdateEventHandler::handleOrthographicSizeChanged);
    return *workSpace;
}

/// What a click of the drawing tool does to an open chain.
void appendCorner(WorkSpace& workSpace, const SmartPtr<FloorConstruct>& construct, const Vector2& position) {
    WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
    require(lock && construct->isSketch(), "No corner can be appended.");
    const unsigned int index = construct->getNumConstructPoints();
    const SmartPtr<ConstructPoint> point = ElementFactory::createConstructPoint(position);
    const SmartPtr<ConstructEdge> edges[] = {
        index >= 1 ? ElementFactory::createConstructEdge(*construct) : nullptr,
        index == 2 ? ElementFactory::createConstructEdge(*construct) : nullptr};
    Builder builder(construct);
    builder.addPoint(index, point, edges[0], edges[1]);

    Validator validator(construct);
    Editor editor(construct, &validator);
    for (unsigned int edge = std::max(index, 1U) - 1; edge < construct->getNumConstructEdges(); ++edge) {
        editor.setWallLineWidgetTransformation(edge, true);
        editor.updateLengthOverlay(edge, true);
        editor.showEdgeElements(edge, edge < index);
    }
    editor.setFloorConstructDirty();
    ElementFactory::addToScene(*point);
    for (const SmartPtr<ConstructEdge>& edge : edges)
        if (edge) ElementFactory::addToScene(*edge);

    CmdPusher pusher(&workSpace);
    pusher.beginEditing("Wandpunkt einfügen", lock.token());
    pusher.pushBuilderCommands(&builder);
    pusher.pushEditorCommands(&editor);
    pusher.endEditing();
}

ObjectPtr createObject(ROZOZODOZERI::ModelMetaData::E_ModelType type) {
    if (type == ROZOZODOZERI::ModelMetaData::E_MT_DOOR) return new MODEL::Door(nullptr);
    if (type == ROZOZODOZERI::ModelMetaData::E_MT_WINDOW) return new MODEL::Window(nullptr);
    return new MODEL::Object;
}

void turnUpright(MODEL::Object& object, BASE::BaseObject* parent) {
    object.setParent(parent);
    object.setRotation(ManipulationHelper::getOriginalRotation(object.getObjectId()));
}

/// How far the object's origin lies above its lowest point, as it is turned.
float heightOfOrigin(MODEL::Object& object) {
    Vector3 min, max;
    object.getGeometry()->getTransformedMinMax(object.getRotationQuaternion().toMatrix4x4(), min, max);
    return -min.y();
}

void navigate(E_NavigationMetapher metapher) {
    NavigationHandler* handler = NavigationHandler::getInstance();
    handler->setMetapherActive(metapher);
    handler->getCurrentNavigation()->resized({Workbench::WIDTH, Workbench::HEIGHT});
}

} // namespace

Workbench::Workbench() : workSpace(startedWorkSpace()), undoManager(*workSpace.getRedoUndoManager()) {
    ogre.resize(WIDTH, HEIGHT);
    workSpace.handleResized({WIDTH, HEIGHT});
    ConstructionSpace::getInstance()->getUpdateEventHandler()->handleResized({WIDTH, HEIGHT});
    workSpace.clear(true, 0);
    lookFromAbove();
}

Workbench::~Workbench() {
    workSpace.clear(true, 0);
}

FloorConstruct& Workbench::construct() const {
    return *ConstructionSpace::getInstance()->getFloorConstruct();
}

void Workbench::draw(const Corners& corners) {
    for (const Vector2& corner : corners)
        appendCorner(workSpace, &construct(), corner);
}

void Workbench::buildRoom(const Corners& corners) {
    draw(corners);
    messageBoxes.answer({QMessageBox::Yes});
    require(workSpace.setWorkingMode(WorkSpace::E_WM_OBJECTS), "The room can't be built.");
    messageBoxes.takeTitles();
}

SmartPtr<MODEL::Plane> Workbench::floor() const {
    return room()->getGround()->getPlanesByType(MODEL::E_PLANE_GROUND).at(0);
}

SmartPtr<MODEL::Plane> Workbench::ceiling() const {
    return room()->getCeiling()->getPlanesByType(MODEL::E_PLANE_BOTTOMCEILING).at(0);
}

SmartPtr<MODEL::Wall> Workbench::wallAt(const Vector2& point) const {
    const auto distanceTo = [&point](const SmartPtr<MODEL::Wall>& wall) {
        const Vector2 start = wall->getStartPoint()->getPos(), way = wall->getEndPoint()->getPos() - start;
        return point.distance(start + way * std::clamp((point - start) * way / way.squared(), 0.0f, 1.0f));
    };
    const std::vector<SmartPtr<MODEL::Wall>> walls = room()->getWalls();
    return *std::min_element(walls.begin(), walls.end(),
                             [&](const auto& a, const auto& b) { return distanceTo(a) < distanceTo(b); });
}

SmartPtr<MODEL::Plane> Workbench::innerFaceAt(const Vector2& point) const {
    return wallAt(point)->getPlanesByType(MODEL::E_PLANE_INNERWALL).at(0);
}

ObjectPtr Workbench::catalogObject(unsigned int catalogId) {
    const ROZOZODOZERI::ModelHandler catalog;
    ROZOZODOZERI::ModelMetaData* article = catalog.getModelMetaData(QString::number(catalogId));
    require(article, "The catalog has no such model.");
    catalog.startDownloadModel(article);
    require(catalog.waitForModelDownload(article->getCatalogId()), "The model can't be downloaded.");

    ObjectPtr object = createObject(article->getModelType());
    object->setFilename(QFile::encodeName(article->getLocalPath()).toStdString());
    object->setCatalogId(std::to_string(catalogId));
    object->setCatalogName(article->getCatalogName().toStdString());
    object->setBaseName(object->getCatalogName());
    require(ObjectLoader().loadGeometryFromFile(object, article), "The model can't be read.");
    return object;
}

ObjectPtr Workbench::box(const Vector3& size, const ObjectPtr& blank) {
    const BASE::BaseObjectPtr cube = BASE::BaseRegistry::getInstance()->getObjectByName(STATIC_PERF_0_CUBE);
    require(bool(cube), "The workspace has no cube.");
    const SmartPtr<BASE::Geometry> geometry = static_cast<BASE::Geometry&>(*cube).createCopy();
    geometry->transform(BASE::Matrix4x4(BASE::Scaling(size.x(), size.y(), size.z())));
    blank->setGeometry(geometry);
    return blank;
}

ObjectPtr Workbench::putOnFloor(const ObjectPtr& object, const Vector2& point) {
    putOnPlane(object, floor(), {point.x(), 0, point.y()});
    return object;
}

ObjectPtr Workbench::putUnderCeiling(const ObjectPtr& object, const Vector2& point) {
    putOnPlane(object, ceiling(), {point.x(), 0, point.y()});
    return object;
}

ObjectPtr Workbench::putOnTop(const ObjectPtr& object, const ObjectPtr& carrier) {
    object->setTranslation({0, carrier->getGeometry()->getMax().y() + heightOfOrigin(*object), 0});
    drop(object, carrier);
    return object;
}

ObjectPtr Workbench::putAtWall(const ObjectPtr& object, const Vector2& point, float height) {
    const auto floorLevel = static_cast<float>(floorplan()->getTranslation().yTrans());
    const Vector3 centre(point.x(), floorLevel + height - object->getGeometry()->getMin().y(), point.y());
    if (!object->isDerivedFromClass(MODEL::BreakthroughObject::getRTTIst())) {
        putOnPlane(object, innerFaceAt(point), centre);
        return object;
    }
    const SmartPtr<MODEL::Wall> wall = wallAt(point);
    turnUpright(*object, wall.get());
    object->setTranslation(wall->getWorldMatrix().inverted() * centre);
    drop(object, wall);
    return object;
}

void Workbench::putOnPlane(const ObjectPtr& object, const SmartPtr<MODEL::Plane>& plane,
                           const Vector3& point) {
    turnUpright(*object, plane.get());
    const Vector3 local = plane->getWorldMatrix().inverted() * point;
    object->setTranslation({local.x(), heightOfOrigin(*object), local.z()});
    drop(object, plane);
}

void Workbench::drop(const ObjectPtr& object, const BASE::BaseObjectPtr& parent) {
    auto load = std::make_unique<COMMANDS::LoadObjectCmd>(object, parent);
    require(load->isValid(), "The object can't stand there.");
    load->redo();
    auto cut = std::make_unique<COMMANDS::BuildObjectBreakthroughCmd>(object);
    require(!cut->isValid() ||
                ManipulationHelper::buildObjectBreakthrough(object, cut.get(), nullptr, 0, true),
            "The wall can't be opened there.");

    const unsigned int token = undoManager.beginMacro(load->text(), 0);
    require(token != 0, "The workspace is locked.");
    undoManager.pushUndoCommand(std::move(load), token);
    if (cut->isValid()) undoManager.pushUndoCommand(std::move(cut), token);
    undoManager.endMacro(token);
}

void Workbench::lookFromAbove() {
    navigate(E_NM_SATELLITE);
    NavigationHandler::getInstance()->resetCamera();
}

void Workbench::lookFrom(const Vector3& eye, const Vector3& target) {
    const Vector3 way = (target - eye).normalized();
    AdjustmentSettings view{eye.x(), eye.y(), eye.z()};
    view.yaw = qRadiansToDegrees(std::atan2(way.x(), -way.z()));
    view.pitch = qRadiansToDegrees(std::asin(-way.y()));
    view.fieldOfView = 60;
    navigate(E_NM_FLIGHT);
    NavigationHandler::getInstance()->getCurrentNavigation()->resetCamera(view);
    workSpace.handleCameraPositionChanged({eye.x(), eye.y(), eye.z()}, E_NM_FLIGHT);
    workSpace.handleManipulation(true); // or pictures would have shadows when enough time has passed
}

} // namespace Brenlix::TESTS
