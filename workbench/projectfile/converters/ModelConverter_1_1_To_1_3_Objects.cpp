#include "workbench/projectfile/converters/ModelConverter_1_1_To_1_3.h"

#include "globals/filenames.h"
#include "model/Ceiling.h"
#include "model/Ground.h"
#include "model/Room.h"
#include "rozozodozeri/ModelHandler.h"
#include "rozozodozeri/ModelMetaData.h"
#include "workbench/projectfile/ModelFit.h"
#include "workbench/projectfile/converters/converting.h"

namespace Brenlix::WORKBENCH {

using namespace BASE;
using namespace CONVERTING;
using namespace MODEL;

namespace {

using Objects = std::vector<SmartPtr<Object>>;

/// An object on another one. It used to be stretched with its carrier, and from now on is not.
struct Child {
    Object* object;
    Object* carrier;
    Scaling scaling;
    Vector3 worldPosition;
};

Vector3 extentOf(const SmartPtr<Geometry>& geometry) {
    return geometry ? geometry->getMax() - geometry->getMin() : Vector3();
}

std::vector<Child> collectChildObjects(const Objects& objects) {
    std::vector<Child> children;
    for (const SmartPtr<Object>& object : objects) {
        auto* const carrier = dynamic_cast<Object*>(object->getParent());
        if (carrier && !isOpening(*object))
            children.push_back({object.get(), carrier, object->getScaling(), {}});
    }
    return children;
}

void applyParentScalings(const std::vector<Child>& children) {
    for (const Child& child : children) {
        const Scaling &own = child.scaling, &inherited = child.carrier->getScaling();
        child.object->setReceiveParentScaling(true);
        child.object->setScaling({own[0] / inherited[0], own[1] / inherited[1], own[2] / inherited[2]});
    }
}

void saveChildWorldPositions(std::vector<Child>& children) {
    for (Child& child : children)
        child.worldPosition = child.object->getWorldMatrix() * Vector3();
}

void restoreChildScalings(const std::vector<Child>& children) {
    for (const Child& child : children) {
        child.object->setReceiveParentScaling(false);
        child.object->setScaling(child.scaling);
    }
}

/// A node that undoes its parent's scaling sinks by half the height that this costs; that is made up for.
void placeChildObjects(const std::vector<Child>& children) {
    for (const Child& child : children) {
        const double height = child.object->getScaling().yScale() * extentOf(child.object->getGeometry()).y();
        const double lostHeight = height - height / child.carrier->getScaling().yScale();
        const Translation place = child.carrier->getWorldMatrix().inverted() * child.worldPosition;
        child.object->setTranslation(place + Translation(0, lostHeight / 2, 0));
    }
}

/// In centimetres; zero for what the catalog doesn't know.
Vector3 catalogSizeOf(const QString& catalogId) {
    const auto* const article =
        isPlainFileName(catalogId) ? ROZOZODOZERI::ModelHandler().getModelMetaData(catalogId) : nullptr;
    return article && article->isValid() ? WORKBENCH::catalogSizeOf(*article) : Vector3();
}

/// The node takes over what the geometry loses, so that nothing changes in the picture.
void resizeGeometry(Object& object, const Vector3& target) {
    constexpr float FLAT = 1e-5f;
    const Vector3 size = extentOf(object.getGeometry());
    Scaling stretch, scaling = object.getScaling();
    for (unsigned int axis = 0; axis < 3; ++axis) {
        if (size[axis] < FLAT || target[axis] < FLAT) continue;
        stretch[axis] = static_cast<double>(target[axis]) / size[axis];
        scaling[axis] /= stretch[axis];
    }
    if (stretch == Scaling()) return; // the mesh stays shared with the other objects of its model
    object.getGeometry()->transform(Matrix4x4(stretch));
    object.setScaling(scaling);
}

} // namespace

void ModelConverter_1_1_To_1_3::convertObjects() {
    const Objects objects = collectObjects();
    for (const SmartPtr<Object>& object : objects) {
        const auto* const plane = dynamic_cast<Plane*>(object->getParent());
        if (plane && plane->getPlaneType() == E_PLANE_BOTTOMCEILING)
            turnNode(*object, Rotation(E_AO_YXY, 180, 0, 0));
    }

    // For a moment, what stands on others is stretched with it again, to see where that puts it.
    std::vector<Child> children = collectChildObjects(objects);
    applyParentScalings(children);
    saveChildWorldPositions(children);
    restoreChildScalings(children);

    fitGeometriesToCatalog(objects);
    placeChildObjects(children);
}

Objects ModelConverter_1_1_To_1_3::collectObjects() const {
    std::vector<SmartPtr<RoomStructure>> structures;
    for (const SmartPtr<Room>& room : m_floorplan->getRooms()) {
        // A room that lists no walls is about to get those of the plan.
        const auto& walls = room->getWalls().empty() ? m_floorplan->getWalls() : room->getWalls();
        structures.insert(structures.end(), {room->getGround(), room->getCeiling()});
        structures.insert(structures.end(), walls.begin(), walls.end());
    }

    Objects objects;
    const auto append = [&objects](const auto& more) {
        objects.insert(objects.end(), more.begin(), more.end());
    };
    for (const SmartPtr<RoomStructure>& structure : structures) {
        if (!structure) continue;
        append(structure->getBreakthroughObjects());
        for (const SmartPtr<Plane>& plane : structure->getPlanes())
            append(plane->getObjects());
    }
    for (size_t i = 0; i < objects.size(); ++i)
        append(objects[i]->getObjects());
    return objects;
}

void ModelConverter_1_1_To_1_3::fitGeometriesToCatalog(const Objects& objects) {
    std::map<std::string, Vector3> sizes; // by catalog id: the server is asked once, whatever it answers
    for (const SmartPtr<Object>& object : objects) {
        if (!object->getGeometry()) continue;
        const auto [size, isNew] = sizes.try_emplace(object->getCatalogId());
        if (isNew) size->second = catalogSizeOf(QString::fromStdString(size->first));
        resizeGeometry(*object, size->second);
    }
}

} // namespace Brenlix::WORKBENCH
