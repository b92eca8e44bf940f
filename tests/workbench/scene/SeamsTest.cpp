#include "tests/support/Workbench.h"
#include "workbench/environment/Environment.h"

#include <gtest/gtest.h>

namespace Brenlix::TESTS {

struct Seams : testing::Test, Workbench {};

TEST_F(Seams, NothingShowsThroughWhereTheSurfacesOfARoomMeet) {
    constexpr float ANGLE = 0.37f; // or the edges of neighbouring walls would be exactly the same
    const BASE::Vector2 along(std::cos(ANGLE), std::sin(ANGLE)), across(-along.y(), along.x());
    const auto at = [&](float x, float y) { return BASE::Vector2(37.3f, 81.9f) + along * x + across * y; };
    buildRoom({at(-250, 0), at(250, 0), at(250, 420), at(-250, 420)});
    putAtWall(door(), at(0, 0), 0);
    putAtWall(window(), at(250, 200), 90);
    ogre.resize(1200, 900);
    workSpace.handleResized({1200, 900});
    workSpace.getEnvironment()->setGroundPlaneVisible(false);
    Ogre::Viewport& view = *ogre.window.getViewport(0);
    const Ogre::ColourValue background = view.getBackgroundColour();
    view.setBackgroundColour(Ogre::ColourValue(1, 0, 1));

    const float floorLevel = floor()->getWorldMin().y();
    int numHoles = 0;
    for (int i = 0; i < 40; ++i) {
        const auto eye = at(float(i * 97 % 400 - 200), float(40 + i * 61 % 340));
        const auto corner = at(i % 2 ? -250 : 250, i % 4 < 2 ? 0 : 420);
        lookFrom({eye.x(), floorLevel + 160, eye.y()},
                 {corner.x(), floorLevel + float(i * 37 % 270), corner.y()});
        workSpace.setSceneState(MOVE_STATE);
        view.setSkiesEnabled(false);
        const QImage picture = ogre.picture();
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                numHoles += picture.pixel(x, y) == qRgb(255, 0, 255);
    }
    EXPECT_EQ(numHoles, 0);
    view.setBackgroundColour(background);
}

} // namespace Brenlix::TESTS
