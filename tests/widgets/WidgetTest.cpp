#include "widgets/Widget.h"
#include "base/registry/Group.h"
#include "widgets/BaseBoardWidget.h"
#include "widgets/LightWidget.h"
#include "widgets/RoomWidget.h"
#include "widgets/SnapLineWidget.h"
#include "widgets/WallPointWidget.h"
#include "widgets/WallWidget.h"
#include "widgets/WidgetFactory.h"

#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::WIDGETS;
using BASE::BoundingBox2;
using BASE::Color;
using BASE::Geometry;
using BASE::Vector3;

namespace {

const Color WHITE;
const Color BLACK(0.0f, 0.0f, 0.0f, 1.0f);
const Color INVISIBLE(0.0f, 0.0f, 0.0f, 0.0f);
const Color BLUE(0.0f, 0.61961f, 0.8902f, 1.0f);
const Color RED(0.7451f, 0.0784f, 0.1294f, 1.0f);

template<typename W = Widget>
SmartPtr<W> make(E_WidgetType type) {
    return dynamic_cast<W*>(WidgetFactory::getInstance()->createWidget(type).get());
}

/// The colour in which the geometry is drawn.
Color paint(const SmartPtr<Geometry>& geometry) {
    return geometry->getMaterialLayer(0)->getMaterial()->getDiffuseColor();
}

std::vector<Vector3> points(const SmartPtr<Geometry>& geometry) {
    std::vector<Vector3> result;
    for (const BASE::Vertex& vertex : geometry->getVertexDataRef().getVertices())
        result.push_back(vertex.getPoint());
    return result;
}

/// Reveals what is for factories and subclasses only.
struct OpenWidget : Widget {
    OpenWidget(E_WidgetResourceType type, SmartPtr<BASE::BaseObject> parent)
        : Widget(E_WT_WALL, nullptr, type, parent) {}
    void setState(E_WidgetState state) override {
        ++changes;
        Widget::setState(state);
    }
    int changes = 0;
};

} // namespace

TEST(Widget, OnlyInstancesAreBoundToAParent) {
    const SmartPtr<BASE::BaseObject> parent(new BASE::Group);
    for (const int type : {0, 1, 2, 4}) {
        const SmartPtr<OpenWidget> widget(new OpenWidget(E_WidgetResourceType(type), parent));
        EXPECT_EQ(widget->getWidgetResourceType(), type == 1 ? 1 : 2);
        EXPECT_EQ(widget->getParent(), nullptr);
    }
    const SmartPtr<Widget> instance =
        WidgetFactory::getInstance()->createInstanceWidget(E_WT_OMNI_LIGHT, parent);
    EXPECT_EQ(instance->getWidgetResourceType(), E_WRT_INSTANCE);
    EXPECT_EQ(instance->getWidgetType(), E_WT_OMNI_LIGHT);
    EXPECT_EQ(instance->getParent(), parent);
    EXPECT_EQ(instance->getGeometry(), nullptr);
    instance->clear();
    EXPECT_EQ(instance->getParent(), nullptr);
}

TEST(Widget, StatesChangeOnlyWhenABitDoes) {
    const SmartPtr<OpenWidget> widget(new OpenWidget(E_WRT_OWN_GEOMETRY, nullptr));
    widget->addState(E_WS_SELECTED);
    widget->addState(E_WS_SELECTED | E_WS_SNAPPED);
    EXPECT_EQ(widget->getState(), E_WS_SELECTED);
    widget->addState(E_WS_SNAPPED);
    widget->removeState(E_WS_REFERENCED);
    EXPECT_EQ(widget->changes, 2);
    widget->removeState(E_WS_REFERENCED | E_WS_SELECTED);
    EXPECT_EQ(widget->getState(), E_WS_SNAPPED);
    EXPECT_EQ(widget->changes, 3);
}

TEST(Widget, EachTypeHasItsIdentity) {
    struct Case {
        E_WidgetType type;
        std::string className;
        std::string name;
    };
    const Case cases[] = {
        {E_WT_WALL_POINT, "WallPointWidget", "Wandpunkt-Widget1"},
        {E_WT_WALL, "WallWidget", "Wand-Widget1"},
        {E_WT_OMNI_LIGHT, "LightWidget", "Licht-Widget1"},
        {E_WT_SPOT_LIGHT, "LightWidget", "Licht-Widget1"},
        {E_WT_ROOM, "RoomWidget", "Raum-Widget1"},
        {E_WT_BASE_BOARD, "BaseBoardWidget", "Sockelleisten-Widget1"},
        {E_WT_LINE, "LineWidget", "Linien-Widget1"},
        {E_WT_SNAP_LINE, "SnapLineWidget", "Snap-Linien-Widget1"},
    };
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.className);
        const bool isLight = expected.className == "LightWidget";
        const SmartPtr<Widget> widget = make(expected.type);
        EXPECT_EQ(widget->getWidgetType(), expected.type);
        EXPECT_EQ(widget->getObjectId(), expected.className + "1");
        EXPECT_EQ(widget->getName(), expected.name);
        EXPECT_TRUE(widget->isExactlyClass(expected.className));
        EXPECT_EQ(widget->isDerivedFromClass(Widget::getRTTIst()), !isLight);
        EXPECT_EQ(widget->getWidgetResourceType(), isLight ? E_WRT_STATIC_GEOMETRY : E_WRT_OWN_GEOMETRY);
    }
    EXPECT_EQ(make(E_WidgetType(0)), nullptr);
    EXPECT_EQ(make(E_WidgetType(9)), nullptr);
}

TEST(Widget, AWallPointIsADiscUponAnother) {
    const auto widget = make<WallPointWidget>(E_WT_WALL_POINT);
    const SmartPtr<Geometry> lower = widget->getGeometry(), upper = lower->getChildGeometry(0);
    EXPECT_EQ(upper->getParentGeometry(), lower.get());
    for (const auto& [disc, height, radius] : {std::tuple(lower, 5.0f, 0.6f), {upper, 6.0f, 0.5f}}) {
        const std::vector<Vector3> corners = points(disc);
        ASSERT_EQ(corners.size(), 33u);
        EXPECT_EQ(corners[0], Vector3(radius, height, 0));
        EXPECT_EQ(corners[8], Vector3(0, height, radius));
        EXPECT_EQ(corners[32], Vector3(0, height, 0));
        EXPECT_EQ(disc->getTriangleDataRef().getNumTriangles(), 32u);
        EXPECT_EQ(disc->getTriangleDataRef().getTriangle(0), BASE::Triangle(1, 0, 32));
        EXPECT_EQ(disc->getTriangleDataRef().getTriangle(31), BASE::Triangle(0, 31, 32));
    }

    for (const unsigned int segments : {2u, 257u}) {
        widget->setCircleSegments(segments);
        EXPECT_FALSE(widget->buildGeometry());
        EXPECT_EQ(points(upper).size(), 33u);
    }
    widget->setCircleSegments(3);
    EXPECT_EQ(points(upper).size(), 4u);
    widget->setUpperCircle(BASE::Circle2(0.001f));
    EXPECT_FALSE(widget->buildGeometry());
}

TEST(Widget, AWallPointShowsItsState) {
    const auto widget = make<WallPointWidget>(E_WT_WALL_POINT);
    const Color grey(0.25f, 0.25f, 0.25f, 1.0f);
    struct Case {
        E_WidgetState state;
        Color lower;
        Color upper;
        float radius;
    };
    const Case cases[] = {{E_WS_ERROR | E_WS_SELECTED, WHITE, RED, 0.6f},
                          {E_WS_REFERENCED, WHITE, BLUE, 0.6f},
                          {E_WS_SNAPPED | E_WS_SELECTED, grey, BLUE, 0.9f},
                          {E_WS_NONE, WHITE, BLACK, 0.6f}};
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.state);
        widget->setLowerCircle(BASE::Circle2(5.0f));
        widget->setState(expected.state);
        const SmartPtr<Geometry> lower = widget->getGeometry();
        EXPECT_EQ(paint(lower), expected.lower);
        EXPECT_EQ(paint(lower->getChildGeometry(0)), expected.upper);
        EXPECT_EQ(points(lower)[0], Vector3(expected.radius, 5, 0));
    }
}

TEST(Widget, QuadrilateralsLieFlatAtTheirHeight) {
    const auto wall = make<WallWidget>(E_WT_WALL);
    EXPECT_EQ(points(wall->getGeometry()),
              std::vector<Vector3>({{-1, 3, 1}, {1, 3, 1}, {1, 3, -1}, {-1, 3, -1}}));
    EXPECT_EQ(points(make(E_WT_BASE_BOARD)->getGeometry())[0], Vector3(-1, 4, 1));
    EXPECT_EQ(points(make(E_WT_SNAP_LINE)->getGeometry())[0], Vector3(0, 2, 1.5f));

    const auto line = make<LineWidget>(E_WT_LINE);
    EXPECT_EQ(points(line->getGeometry()),
              std::vector<Vector3>({{0, 0, 1.5f}, {1, 0, 1.5f}, {1, 0, -1.5f}, {0, 0, -1.5f}}));
    line->getMax();
    line->setThickness(8);
    line->setLineHeight(2);
    EXPECT_EQ(line->getMax(), Vector3(1, 2, 4)) << "the node knows of the new shape";
}

TEST(Widget, QuadrilateralsAreSplitWhereThereIsACorner) {
    const auto wall = make<WallWidget>(E_WT_WALL);
    wall->setShape(BoundingBox2({0, 0}, {1, 0}, {2, 0}, {1, 2}));
    const std::vector<Vector3> expected{{1, 3, 0}, {2, 3, 0}, {1, 3, 2}, {0, 3, 0}};
    EXPECT_EQ(points(wall->getGeometry()), expected);
    EXPECT_EQ(wall->getGeometry()->getTriangleDataRef().getTriangles(),
              std::vector<BASE::Triangle>({{0, 1, 2}, {0, 2, 3}}));

    wall->setShape(BoundingBox2({0, 0}, {1, 1}, {2, 2}, {3, 3}));
    EXPECT_FALSE(wall->buildGeometry());
    EXPECT_EQ(points(wall->getGeometry()), expected);
}

TEST(Widget, ColoursTellTheState) {
    const Color boardGrey(0.33f, 0.33f, 0.33f, 1.0f);
    const Color tint(0.85546875f, 0.9375f, 0.98046875f, 0.5f), selectedTint(0.0f, 0.61961f, 0.8902f, 0.5f);
    struct Case {
        E_WidgetType type;
        Color fresh;
        Color selected;
        Color error;
        Color none;
    };
    const Case cases[] = {
        {E_WT_WALL, BLACK, BLUE, RED, INVISIBLE},
        {E_WT_BASE_BOARD, boardGrey, boardGrey, RED, boardGrey},
        {E_WT_ROOM, tint, selectedTint, selectedTint, tint},
    };
    for (const Case& expected : cases) {
        const SmartPtr<Widget> widget = make(expected.type);
        SCOPED_TRACE(widget->getObjectId());
        EXPECT_EQ(paint(widget->getGeometry()), expected.fresh);
        widget->addState(E_WS_SELECTED);
        EXPECT_EQ(paint(widget->getGeometry()), expected.selected);
        widget->addState(E_WS_ERROR);
        EXPECT_EQ(paint(widget->getGeometry()), expected.error);
        widget->setState(E_WS_NONE);
        EXPECT_EQ(paint(widget->getGeometry()), expected.none);
    }
}

TEST(Widget, ARoomTakesAGeometryOver) {
    const auto room = make<RoomWidget>(E_WT_ROOM);
    const SmartPtr<Geometry> floor(new Geometry);
    floor->getVertexDataRef().setVertices({BASE::Vertex({1, 0, 2}), BASE::Vertex({3, 0, 4})});
    room->setRoomGeometry(floor);
    EXPECT_EQ(room->getGeometry(), floor);
    EXPECT_EQ(points(floor), std::vector<Vector3>({{1, 1, 2}, {3, 1, 4}}));
    const Color green(0.0f, 1.0f, 0.0f, 1.0f);
    room->setColor(green);
    EXPECT_EQ(paint(floor), green);

    // As undo and redo hand the same geometries back and forth.
    room->setRoomGeometry(new Geometry);
    room->setRoomGeometry(floor);
    EXPECT_EQ(floor->getNumMaterialLayer(), 1u);
}

TEST(Widget, ALightDimsAndBrightensItsMarker) {
    const auto light = make<LightWidget>(E_WT_OMNI_LIGHT);
    const auto color = [](int red, int green, int blue, int alpha) {
        Color result;
        int channel = 0;
        for (const int value : {red, green, blue, alpha})
            result[channel++] = static_cast<unsigned char>(value);
        return result;
    };
    light->setLightColor(color(200, 100, 40, 255));
    EXPECT_EQ(light->getWidgetColor(), color(50, 25, 10, 64));
    light->setState(E_WS_ACTIVE | E_WS_SELECTED);
    EXPECT_EQ(light->getWidgetColor(), color(255, 150, 60, 255));
}
