#include "model/Ceiling.h"
#include "model/Wall.h"
#include "tests/support/flat/Flat.h"
#include "tests/support/flat/Materials.h"
#include "tests/support/flat/Shape.h"

namespace Brenlix::TESTS {

using BASE::Vector3;
using namespace MATERIALS;

namespace {

// Each piece stands on its origin and has its back towards -z.

Shape table(float width, float height, float depth, const MaterialPtr& top, const MaterialPtr& legs) {
    const float x = width / 2, z = depth / 2;
    return Shape()
        .of(legs)
        .legs({3 - x, 0, 3 - z}, {x - 3, height - 3, z - 3}, 5)
        .of(top)
        .box({-x, height - 3, -z}, {x, height, z});
}

Shape chair() {
    return table(44, 46, 44, paint(0.75f, 0.2f, 0.15f), oak()).box({-22, 46, -22}, {22, 88, -19});
}

Shape sofa(float width) {
    const float x = width / 2;
    return Shape()
        .of(paint(0.2f, 0.35f, 0.55f))
        .box({-x, 8, -45}, {x, 80, -25})
        .box({-x, 8, -25}, {18 - x, 60, 45})
        .box({x - 18, 8, -25}, {x, 60, 45})
        .of(paint(0.3f, 0.45f, 0.65f))
        .box({18 - x, 8, -25}, {x - 18, 42, 43})
        .of(metal())
        .legs({4 - x, 0, -41}, {x - 4, 8, 41}, 4);
}

Shape cupboard(float width, float height, float depth, const MaterialPtr& body, const MaterialPtr& doors) {
    constexpr float GAP = 0.5f;
    const float x = width / 2, z = depth / 2, door = width / std::round(width / 55);
    Shape shape;
    shape.of(body).box({-x, 0, -z}, {x, height, z - 2}).of(doors);
    for (float left = -x; left < x - 1; left += door)
        shape.box({left + GAP, 8, z - 2}, {left + door - GAP, height - 3, z});
    return shape;
}

Shape shelves() {
    Shape shape;
    shape.of(oak()).frame({-50, 0, -15}, {50, 180, 15}, 3, true);
    for (const float y : {45, 90, 135})
        shape.box({-47, y, -15}, {47, y + 3, 15});
    return shape.of(paint(0.7f, 0.25f, 0.2f))
        .box({-47, 48, -12}, {-5, 75, 8})
        .of(paint(0.2f, 0.45f, 0.4f))
        .box({10, 93, -12}, {47, 118, 8});
}

Shape bed() {
    return Shape()
        .of(oak())
        .box({-85, 0, -105}, {85, 90, -100})
        .box({-85, 0, -100}, {85, 28, 105})
        .of(paint(0.85f, 0.85f, 0.8f))
        .box({-80, 28, -100}, {80, 46, 100})
        .box({-70, 46, -95}, {-8, 56, -55})
        .box({8, 46, -95}, {70, 56, -55})
        .of(paint(0.8f, 0.55f, 0.2f))
        .box({-82, 30, -40}, {82, 50, 102});
}

Shape bathtub() {
    return Shape()
        .of(paint(0.9f, 0.9f, 0.9f))
        .box({-85, 0, -38}, {85, 20, 38})
        .box({-85, 20, -38}, {85, 56, -31})
        .box({-85, 20, 31}, {85, 56, 38})
        .box({-85, 20, -31}, {-78, 56, 31})
        .box({78, 20, -31}, {85, 56, 31});
}

Shape plant() {
    return Shape()
        .of(paint(0.65f, 0.35f, 0.2f))
        .turned({}, {{0, 0}, {13, 0}, {19, 35}, {2, 35}, {1.5f, 80}})
        .of(paint(0.2f, 0.5f, 0.2f))
        .ball({0, 105, 0}, 30);
}

Shape vase() {
    return Shape().of(glass()).turned({}, {{0, 0.2f}, {6, 0.2f}, {9, 7}, {9, 14}, {5, 22}, {4, 28}});
}

// These hang: they lie on their backs, and the surface that carries them turns them.

Shape pendant(float length) {
    Shape shape;
    shape.of(lampShade()).ball({0, length, 0}, 16);
    shape.of(metal()).turned({}, {{6, 0}, {6, 2}, {0.5f, 2}, {0.5f, length - 16}});
    shape.geometry()->setShadowCaster(false); // the lamp is inside
    return shape;
}

Shape wallMirror() {
    constexpr float THICKNESS = 2;
    return Shape()
        .of(mirror(THICKNESS))
        .box({-45, 1, -60}, {45, THICKNESS, 60})
        .of(oak())
        .box({-50, 0, -65}, {50, 1.5f, 65});
}

} // namespace

void Flat::furnish() {
    const auto create = [this](const char* name, const Shape& shape, BASE::BaseObject* parent) {
        const SmartPtr<MODEL::Object> object = furniture[name] = new MODEL::Object(parent);
        object->setGeometry(shape.geometry());
        return object;
    };
    const auto put = [&](const char* name, const Shape& shape, const SmartPtr<MODEL::Plane>& surface,
                         const Vector3& place, double degrees) {
        const SmartPtr<MODEL::Object> object = create(name, shape, surface.get());
        const Vector3 onSurface = surface->getWorldMatrix().inverted() * place;
        object->setTranslation({onSurface.x(), 0, onSurface.z()});
        object->setRotation({E_AO_XYZ, 0, degrees, 0});
        surface->addObject(object);
    };

    const MaterialPtr white = paint(0.85f, 0.85f, 0.85f), slate = paint(0.25f, 0.27f, 0.3f);
    const struct {
        const char* name;
        Shape shape;
        RoomName room;
        float x, z;
        double degrees;
    } pieces[] = {
        {"sofa", sofa(210), LIVING, -200, -305, 0},
        {"armchair", sofa(95), LIVING, -30, -200, -75},
        {"glass table", table(110, 42, 60, glass(), metal()), LIVING, -200, -170, 0},
        {"shelves", shelves(), LIVING, -300, 16, 180},
        {"plant", plant(), LIVING, -385, -290, 0},
        {"counter", cupboard(240, 90, 60, slate, white), KITCHEN, 280, -324, 0},
        {"fridge", cupboard(60, 185, 62, metal(), white), KITCHEN, 440, -323, 0},
        {"table", table(80, 75, 80, oak(), oak()), KITCHEN, 130, -170, 0},
        {"chair", chair(), KITCHEN, 130, -235, 0},
        {"other chair", chair(), KITCHEN, 195, -165, -80},
        {"bench", table(100, 45, 35, oak(), slate), HALL, 400, 54, 180},
        {"bathtub", bathtub(), BATH, 436, 265, -90},
        {"washstand", cupboard(80, 85, 45, white, oak()), BATH, 330, 111, 0},
        {"bed", bed(), BEDROOM, -300, 153, 0},
        {"night table", cupboard(45, 50, 40, oak(), white), BEDROOM, -180, 68, 0},
        {"wardrobe", cupboard(150, 210, 60, oak(), white), BEDROOM, 22, 275, -90},
    };
    for (const auto& [name, shape, room, x, z, degrees] : pieces)
        put(name, shape, floorOf(room), {x, 0, z}, degrees);

    const SmartPtr<MODEL::Object> onTable = create("vase", vase(), furniture["table"].get());
    onTable->setTranslation({0, 75, 0});
    furniture["table"]->addObject(onTable);

    const auto ceilingOf = [this](RoomName name) {
        return room(name)->getCeiling()->getPlanesByType(MODEL::E_PLANE_BOTTOMCEILING).front();
    };
    put("lamp", pendant(65), ceilingOf(LIVING), {-200, HEIGHT, -170}, 0);
    put("hall lamp", pendant(55), ceilingOf(HALL), {140, HEIGHT, 120}, 0);
    put("mirror", wallMirror(), wallAt(LIVING, {-120, 40})->getPlanesByType(MODEL::E_PLANE_INNERWALL).front(),
        {-120, 130, 34}, 0);
}

} // namespace Brenlix::TESTS
