#include "tests/support/Workbench.h"
#include "workbench/environment/Environment.h"
#include "workbench/scene/lights.h"

#include <cmath>

using namespace Brenlix;
using BASE::Vector2;

namespace {

struct Exposure {
    double brightness = 0; ///< 0 to 1
    double white = 0;      ///< the part of the picture that is burnt out
};

Exposure exposureOf(const QImage& picture) {
    constexpr int BURNT_OUT = 250;
    Exposure exposure;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x) {
            const QRgb colour = picture.pixel(x, y);
            exposure.brightness += (qRed(colour) + qGreen(colour) + qBlue(colour)) / (3 * 255.0);
            exposure.white += std::min({qRed(colour), qGreen(colour), qBlue(colour)}) >= BURNT_OUT;
        }
    const double numPixels = double(picture.width()) * picture.height();
    return {exposure.brightness / numPixels, exposure.white / numPixels};
}

struct Lamps : testing::Test, TESTS::Workbench {
    Lamps() { ogre.resize(WIDTH / 2, HEIGHT / 2); } // a smaller view shows the same, and sooner

    /// Seen from a corner, at the height of the eyes.
    void furnish(const Vector2& size, unsigned int article) {
        const Vector2 half = size / 2;
        workSpace.clear(true, 0);
        buildRoom({{-half.x(), -half.y()}, {half.x(), -half.y()}, half, {-half.x(), half.y()}});
        putOnFloor(catalogObject(article), {0, 0});
        lookFrom({20 - half.x(), 160, half.y() - 20}, {half.x() / 2, 80, -half.y() / 2});
    }

    /// New lamps around the middle of the room, as far away as that part of its size.
    void light(size_t numLamps, const Vector2& size, double distance) {
        project().removeAllLights();
        for (size_t i = 0; i < numLamps; ++i) {
            const double turn = 2.4 * double(i); // the golden angle spreads them evenly
            const double away = distance * std::sqrt((double(i) + 0.5) / double(numLamps));
            project().addLight(POINT, {float(away * std::cos(turn)) * size.x(), 200,
                                       float(away * std::sin(turn)) * size.y()});
        }
    }

    Exposure show(E_SceneState state, const QString& name) {
        workSpace.setSceneState(state);
        return exposureOf(ogre.save(name));
    }
};

} // namespace

TEST_F(Lamps, lightARoomAlikeWhetherThePictureMovesOrRests) {
    constexpr unsigned int TOILET = 1022, SOFA = 1001;
    const std::pair<Vector2, unsigned int> rooms[] = {{{160, 280}, TOILET}, {{800, 500}, SOFA}};
    const struct {
        const char* name;
        float longitude, latitude;
    } hours[] = {{"noon", -90, 80}, {"sunset", 155, 7}, {"night", 90, -20}};
    constexpr double CLOSE_TOGETHER = 0.05, APART = 0.4;

    for (const auto& [size, article] : rooms) {
        furnish(size, article);
        for (size_t numLamps = 1; numLamps <= WORKBENCH::MAX_LIGHTS; ++numLamps) {
            light(numLamps, size, numLamps % 2 ? APART : CLOSE_TOGETHER);
            for (const auto& [hour, longitude, latitude] : hours) {
                workSpace.getEnvironment()->setSunLongitude(longitude);
                workSpace.getEnvironment()->setSunLatitude(latitude);
                const QString name = QString("%1-%2-%3").arg(size.x()).arg(numLamps).arg(hour);
                SCOPED_TRACE(name.toStdString());
                const Exposure moving = show(MOVE_STATE, name + "-moving");
                const Exposure still = show(STILL_STATE, name + "-still");
                EXPECT_NEAR(moving.brightness / still.brightness, 1, 0.15);
                EXPECT_LT(moving.white, still.white + 0.05);
            }
        }
    }
}
