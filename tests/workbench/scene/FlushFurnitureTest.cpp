#include "base/materials/Material.h"
#include "globals/options/EnvironmentOptions.h"
#include "tests/support/Workbench.h"
#include "workbench/environment/Environment.h"
#include "workbench/project/Project.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"

#include <gtest/gtest.h>

namespace Brenlix::TESTS {

namespace {

using BASE::Vector3;

/// Two kitchen units, by the light of three lamps. Each shines in a colour that the other doesn't have at
/// all.
struct FlushFurniture : testing::Test, Workbench {
    static constexpr float WIDTH = 60, HEIGHT = 90, FRONT = -81.3f;
    static constexpr float EDGE = 1.5f; ///< more than a pixel

    FlushFurniture() {
        buildRoom();
        workSpace.getEnvironment()->setSunLatitude(-30);
        for (const float x : {-150.0f, 0.0f, 150.0f})
            project().addLight(POINT, {x, 200, 60});
    }

    ObjectPtr unit(const BASE::Color& color, float left) {
        const ObjectPtr unit = box({WIDTH, HEIGHT, 60});
        const BASE::Color none(0.0f, 0.0f, 0.0f, 1.0f);
        unit->getGeometry()->setMaterialLayers(
            {new BASE::MaterialLayer(new BASE::Material(color, color, none), 0)});
        return putOnFloor(unit, {left + WIDTH / 2, FRONT - 30});
    }

    /// Looks at a part of the front between two places along the wall. Which unit shows there, or what is
    /// wrong.
    std::string shownBetween(float left, float right) {
        const QImage picture = ogre.picture();
        int numRed = 0, numBlue = 0, numMixed = 0;
        for (float x = left + EDGE; x < right - EDGE; x += 0.5f)
            for (float y = EDGE; y < HEIGHT - EDGE; y += 0.5f) {
                double column, row;
                const Vector3 point(x, floor()->getWorldMin().y() + y, FRONT);
                WRAPPER::BackwardMapping::getInstance()->projectPointOnScreen(point, column, row);
                const QColor color = picture.pixelColor(int(column), int(row));
                const bool isRed = color.red() > 10, isBlue = color.blue() > 10;
                numRed += isRed && !isBlue;
                numBlue += isBlue && !isRed;
                numMixed += isRed == isBlue;
            }
        if (numMixed == 0 && numBlue == 0) return "red";
        if (numMixed == 0 && numRed == 0) return "blue";
        return std::to_string(numRed) + " red, " + std::to_string(numBlue) + " blue, " +
               std::to_string(numMixed) + " of both or none";
    }
};

} // namespace

TEST_F(FlushFurniture, WhereUnitsOverlapOneOfThemShows) {
    const ObjectPtr red = unit({1.0f, 0.0f, 0.0f, 1.0f}, -50), blue = unit({0.0f, 0.0f, 1.0f, 1.0f}, 2.3f);
    const Vector3 middle(6, 50, FRONT);
    for (const Vector3& eye : {Vector3(6, 160, 140), Vector3(-190, 160, 100), Vector3(190, 40, -60)})
        for (const E_SceneState state : {MOVE_STATE, STILL_STATE}) {
            lookFrom(eye, middle);
            workSpace.setSceneState(state);
            const std::string shown = shownBetween(2.3f, 10);
            ogre.save(QString("%1-%2").arg(eye.x()).arg(E_SceneStateNames[state - 1]));
            EXPECT_TRUE(shown == "red" || shown == "blue")
                << "from x = " << eye.x() << ", state " << state << ": " << shown;
        }
}

} // namespace Brenlix::TESTS
