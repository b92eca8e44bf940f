#include "base/views/Camera.h"
#include "base/views/ContrastFilter.h"
#include "base/views/SaturationFilter.h"
#include "base/views/SoftGlowFilter.h"

#include <functional>
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

/// A filter that leaves its name behind when it is deleted.
template<typename Kind>
struct Marked : Kind {
    Marked(char name, std::string* deleted) : name(name), deleted(deleted) {}
    ~Marked() override { *deleted += name; }
    char name;
    std::string* deleted;
};

FilterEvent event(E_FilterType type, int option, const QVariant& value) {
    FilterEvent event;
    event.setType(type);
    event.setOption(static_cast<E_FilterOption>(option));
    event.setValue(value);
    event.setFilterIndex(0);
    return event;
}

} // namespace

TEST(Camera, StartsAsAnUnnamedView) {
    const Camera camera;
    EXPECT_FALSE(camera.isValid());
    EXPECT_FALSE(Camera(QByteArray("")).isValid());
    EXPECT_TRUE(Camera(QByteArray("0")).isValid());
    EXPECT_FALSE(camera.hasImage());
    EXPECT_FALSE(camera.isOrthographic());
    EXPECT_EQ(camera.getDirection(), Vector3(1, 0, 0));
    EXPECT_EQ(camera.getUp(), Vector3(0, 1, 0));
    EXPECT_EQ(camera.getOrthographicSize(), Vector2(500, 500));
    EXPECT_EQ(camera.getAspectRatio(), 0.75);
    EXPECT_EQ(camera.getFieldOfView(), 45.0);
}

TEST(Camera, KeepsFiltersInOrder) {
    ContrastFilter a, b, c, stranger;
    const auto chain = [&](const Camera& camera) {
        std::string names;
        for (const Filter* filter : camera.getAllFilter())
            names += filter == &a ? 'A' : filter == &b ? 'B' : filter == &c ? 'C' : '?';
        return names;
    };
    const struct {
        std::function<bool(Camera&)> change;
        bool answer;
        const char* chain;
    } cases[] = {
        {[&](Camera& x) { return x.moveAfter(&a, &c); }, true, "BCA"},
        {[&](Camera& x) { return x.moveAfter(&c, &a); }, true, "ACB"},
        {[&](Camera& x) { return x.moveAfter(&b, &a); }, true, "ABC"},
        {[&](Camera& x) { return x.moveBefore(&c, &a); }, true, "CAB"},
        {[&](Camera& x) { return x.moveBefore(&a, &c); }, true, "BAC"},
        {[&](Camera& x) { return x.moveAfter(&a, &stranger); }, false, "ABC"},
        {[&](Camera& x) { return x.moveAfter(&stranger, &a); }, false, "ABC"},
        {[&](Camera& x) { return x.moveBefore(&a, &a); }, false, "ABC"},
        {[&](Camera& x) { return x.moveFilterToFront(&c); }, true, "CAB"},
        {[&](Camera& x) { return x.moveFilterToBack(&a); }, true, "BCA"},
        {[&](Camera& x) { return x.moveFilterToBack(&stranger); }, false, "ABC"},
        {[&](Camera& x) { return x.addFilterAfter(&stranger, 2); }, true, "ABC?"},
        {[&](Camera& x) { return x.addFilterAfter(&stranger, 3); }, false, "ABC"},
        {[&](Camera& x) { return x.addFilterBefore(&stranger, 0); }, true, "?ABC"},
        {[&](Camera& x) { return x.addFilterBefore(&stranger, -1); }, false, "ABC"},
        {[&](Camera& x) { return x.addFilterBack(nullptr); }, false, "ABC"},
        {[&](Camera& x) { return x.removeFilter(0); }, true, "BC"},
        {[&](Camera& x) { return x.removeFilter(3); }, false, "ABC"},
    };
    for (const auto& step : cases) {
        Camera camera;
        camera.addFilterBack(&b);
        camera.addFilterBack(&c);
        camera.addFilterFront(&a);
        ASSERT_EQ(chain(camera), "ABC");
        EXPECT_EQ(step.change(camera), step.answer);
        EXPECT_EQ(chain(camera), step.chain) << "case " << &step - cases;
    }
}

TEST(Camera, DeletesTheFiltersRemovedByType) {
    std::string deleted;
    Camera camera;
    camera.addFilterBack(new Marked<ContrastFilter>('c', &deleted));
    camera.addFilterBack(new Marked<SaturationFilter>('1', &deleted));
    camera.addFilterBack(new Marked<SaturationFilter>('2', &deleted));
    camera.addFilterBack(new Marked<SoftGlowFilter>('g', &deleted));
    camera.addFilterBack(new Marked<SaturationFilter>('3', &deleted));
    camera.addFilterBack(new Marked<SaturationFilter>('4', &deleted));
    camera.addFilterBack(camera.getAllFilter().last());
    EXPECT_FALSE(camera.removeAllFilter(static_cast<E_FilterType>(4)));
    EXPECT_TRUE(camera.removeFirstFilter(E_FLT_SATURATION));
    EXPECT_TRUE(camera.removeLastFilter(E_FLT_SATURATION));
    EXPECT_EQ(deleted, "14");
    EXPECT_TRUE(camera.removeAllFilter(E_FLT_SATURATION));
    EXPECT_EQ(deleted, "1423");
    EXPECT_FALSE(camera.removeAllFilter(E_FLT_SATURATION));
    EXPECT_EQ(camera.getAllFilter().size(), 2);
    camera.removeAllFilter();
    EXPECT_EQ(deleted, "1423cg");
    EXPECT_TRUE(camera.getAllFilter().isEmpty());
}

TEST(Filter, SettingsStayInTheirRanges) {
    ContrastFilter contrast;
    contrast.setMax(0.5);
    contrast.setMin(0.8);
    EXPECT_EQ(contrast.getMin(), 0.5);
    contrast.setMax(0.2);
    EXPECT_EQ(contrast.getMax(), 0.5);
    contrast.setMin(-1);
    contrast.setMax(7);
    contrast.setGamma(7);
    EXPECT_EQ(contrast.getMin(), 0.0);
    EXPECT_EQ(contrast.getMax(), 1.0);
    EXPECT_EQ(contrast.getGamma(), 5.0);

    SoftGlowFilter glow;
    EXPECT_EQ(glow.getRadius(), 20.0);
    EXPECT_EQ(glow.getSharpness(), 0.3);
    glow.setRadius(0);
    EXPECT_EQ(glow.getRadius(), 1.0);
    glow.setRadius(40);
    EXPECT_EQ(glow.getRadius(), 32.0);
}

TEST(Filter, FollowsOnlyItsOwnEvents) {
    ContrastFilter contrast;
    SaturationFilter saturation;
    SoftGlowFilter glow;
    const auto state = [&] {
        return std::vector<double>{contrast.getMin(),   contrast.getGamma(),   contrast.getMax(),
                                   glow.getRadius(),    glow.getBrightness(),  glow.getSharpness(),
                                   saturation.getMin(), saturation.getGamma(), saturation.getMax()};
    };
    // Entry i of the state is option i + 2.
    for (const E_FilterType type : {E_FLT_CONTRAST, E_FLT_SATURATION, E_FLT_SOFTGLOW})
        for (int option = 1; option <= 10; ++option) {
            const bool fits = (type == E_FLT_CONTRAST && option >= 2 && option <= 4) ||
                              (type == E_FLT_SOFTGLOW && option >= 5 && option <= 7) ||
                              (type == E_FLT_SATURATION && option >= 8);
            std::vector<double> expected = state();
            if (fits) expected[option - 2] = option == 5 ? 1 : 0.25;
            for (const QVariant& value : {QVariant("0.25"), QVariant("viel")}) {
                FilterEvent change = event(type, option, value);
                for (Filter* filter : {static_cast<Filter*>(&contrast), static_cast<Filter*>(&saturation),
                                       static_cast<Filter*>(&glow)}) {
                    filter->handleFilterEvent(&change);
                    filter->handleFilterEvent(nullptr);
                }
                EXPECT_EQ(state(), expected) << type << ' ' << option;
            }
        }
}
