#include "workbench/projectfile/converters/ModelConverter_1_1_To_1_3.h"

#include "toolbox/Triangulation.h"
#include "workbench/projectfile/converters/converting.h"

namespace Brenlix::WORKBENCH {

using namespace BASE;
using namespace CONVERTING;
using namespace MODEL;

namespace {

/// Corners without triangles, at one depth of a box.
SmartPtr<Geometry> createHole(const Outline& rectangle, const Vector3& min, float z) {
    std::vector<Vertex> corners;
    for (const Vector3& corner : rectangle)
        corners.emplace_back(Vector3(min.x() + corner.x(), min.y() + corner.z(), z));
    const SmartPtr<Geometry> hole = new Geometry;
    hole->getVertexDataRef().setVertices(corners);
    return hole;
}

/// Without reveals. Its origin is the lower left corner on the outer face: the opening keeps its own size
/// below a scaled object, but its place is scaled.
SmartPtr<Breakthrough> createOpening(BreakthroughObject& object, const Breakthrough& old, double thickness) {
    const Vector3 min = object.getGeometry()->getMin(), max = object.getGeometry()->getMax(),
                  size = max - min;
    const SmartPtr<Breakthrough> opening = new Breakthrough(&object, old.getFrontPlane(), old.getBackPlane());
    opening->setGeometry(new Geometry);
    opening->setFrontHoleGeometry(createHole(rectangleFacingUp(size.x(), size.y()), min, min.z()));
    opening->setBackHoleGeometry(createHole(rectangleFacingDown(size.x(), size.y()), min, max.z()));
    opening->setTranslation({-size.x() / 2, -size.y() / 2, -thickness / 2 / object.getScaling().zScale()});
    return opening;
}

/// The same kinds as the old ones, in their order and with copies of their geometries.
bool copyReveals(const Breakthrough& old, const SmartPtr<Breakthrough>& opening) {
    constexpr size_t NUM_REVEALS = 4;
    const auto add = [&opening](E_PlaneType type, const SmartPtr<Geometry>& geometry) {
        const SmartPtr<Plane> reveal = new Plane(opening, type);
        reveal->setGeometry(geometry ? geometry->createCopy() : new Geometry);
        opening->addFillPlane(reveal);
    };
    if (old.getFillPlanes().empty()) {
        warn("Breakthrough has no fill planes so we have to create them");
        for (const E_PlaneType type :
             {E_PLANE_INNERSIDEEXT, E_PLANE_INNERSIDEEXT, E_PLANE_INNERTOPEXT, E_PLANE_INNERBOTTOMEXT})
            add(type, nullptr);
        return true;
    }
    if (old.getFillPlanes().size() != NUM_REVEALS)
        return fail("There are more or less than four fill planes to convert");
    for (const SmartPtr<Plane>& reveal : old.getFillPlanes())
        add(reveal->getPlaneType(), reveal->getGeometry());
    return true;
}

struct Reveal {
    const char* name;
    SmartPtr<Plane> plane;
    float length;
    bool facesUp; ///< before it is turned
    Translation translation;
    Rotation rotation;
    bool isCentred;
};

bool rebuild(Reveal reveal, float depth) {
    Plane& plane = *reveal.plane;
    emptyMesh(*plane.getGeometry());
    const auto rectangle = reveal.facesUp ? rectangleFacingUp : rectangleFacingDown;
    if (!TOOLBOX::Triangulation::triangulateWithFourPoints(
            plane.getGeometry(), rectangle(reveal.length, depth), {0, reveal.facesUp ? 1.0f : -1.0f, 0},
            &reveal.translation, &reveal.rotation, reveal.isCentred))
        return fail(std::string("Could not triangulate ") + reveal.name + " extension plane in conversion");
    plane.setTranslation(reveal.translation);
    plane.setRotation(reveal.rotation);
    updatePlaneTexcoords(plane);
    return true;
}

} // namespace

/// Doors and windows go from the inner face to the wall, lose their rotation and get new openings.
bool ModelConverter_1_1_To_1_3::convertOpeningObjects(Wall& wall, Plane& innerFace) {
    for (const SmartPtr<Object>& candidate : std::vector(innerFace.getObjects())) {
        const SmartPtr<BreakthroughObject> object = dynamic_cast<BreakthroughObject*>(candidate.get());
        if (!object) continue;
        if (!object->getGeometry()) return fail("A breakthroughobject to convert has no geometry");
        if (object->getBreakthroughs().size() != 1)
            return fail("Breakthroughobject has more or less than one breakthroughs!");

        const SmartPtr<Breakthrough> old = object->getBreakthroughs().front();
        const SmartPtr<Breakthrough> opening = createOpening(*object, *old, thicknessOf(wall));
        Vector3 size =
            object->getScaling() * (object->getGeometry()->getMax() - object->getGeometry()->getMin());
        size.setZ(static_cast<float>(thicknessOf(wall)));
        if (!convertFillPlanes(*old, opening, size)) return false;
        m_newBreakthroughsByOld.emplace(old, opening);
        object->setBreakthroughs({opening});

        object->setTranslation(transformWorldToNodeCoordinates(object->getTranslation().toVector3(), &wall));
        object->setRotation({E_AO_XYZ, 0, 0, 0});
        innerFace.removeObject(object);
        object->setParent(&wall);
        wall.addBreakthroughObject(object);
    }
    return true;
}

/// `size` is the opening's width and height, and the wall's thickness.
bool ModelConverter_1_1_To_1_3::convertFillPlanes(const Breakthrough& old,
                                                  const SmartPtr<Breakthrough>& opening,
                                                  const Vector3& size) {
    if (!copyReveals(old, opening)) return false;
    std::map<E_PlaneType, std::vector<SmartPtr<Plane>>> byType;
    for (const SmartPtr<Plane>& reveal : opening->getFillPlanes())
        byType[reveal->getPlaneType()].push_back(reveal);
    const auto &sides = byType[E_PLANE_INNERSIDEEXT], &bottoms = byType[E_PLANE_INNERBOTTOMEXT],
               &tops = byType[E_PLANE_INNERTOPEXT];
    if (sides.size() > 2) return fail("More than two inner side extension planes to convert");
    if (sides.size() < 2 || bottoms.empty() || tops.empty())
        return fail("A side, the bottom or the top is missing among the fill planes to convert");

    const Rotation onEnd(E_AO_XYZ, 0, 0, 90);
    const Reveal reveals[] = {
        {"left inner side", sides[0], size.y(), false, {}, onEnd, true},
        {"right inner side", sides[1], size.y(), true, {size.x(), 0, 0}, onEnd, true},
        {"bottom", bottoms[0], size.x(), true, {}, {}, true},
        {"top", tops[0], size.x(), false, {0, size.y(), 0}, {E_AO_XYZ, 0, 0, 0}, false},
    };
    return std::all_of(std::begin(reveals), std::end(reveals),
                       [&size](const Reveal& reveal) { return rebuild(reveal, size.z()); });
}

} // namespace Brenlix::WORKBENCH
