#include "navigation/Navigation.h"
#include "navigation/NavigationHandler.h"
#include "tests/flat/FlatTest.h"
#include "tests/flat/Viewer.h"
#include "wrapper/mapping/UpdateMapping.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QTest>

using namespace Brenlix;
using namespace NAVIGATION;

namespace {

struct Walk : TESTS::FlatTest {
    static constexpr int REST = 200, PATIENCE = 200000; // in milliseconds

    Walk() {
        QObject::connect(&manager, &WRAPPER::SceneRenderingManager::renderingFinished, &viewer,
                         [this](E_SceneState state) { ++numFrames[state]; });
    }

    bool waitForFrames(E_SceneState state, int count) {
        const int goal = numFrames[state] + count;
        return QTest::qWaitFor([&] { return numFrames[state] >= goal; }, PATIENCE);
    }
    QVector3D eye() const { return handler.getCurrentNavigation()->getCameraPosition(); }

    NavigationHandler& handler = *NavigationHandler::getInstance();
    std::map<E_SceneState, int> numFrames;
    TESTS::Viewer viewer{ogre.view, flat, REST};
};

} // namespace

TEST_F(Walk, AStillViewRendersNothingUntilItIsTouched) {
    ASSERT_TRUE(waitForFrames(STILL_STATE, 1));
    const auto atRest = numFrames;
    const QVector3D place = eye();
    QTest::mouseMove(&ogre.view, {100, 100});
    QTest::qWait(3 * REST);
    EXPECT_EQ(numFrames, atRest);

    QTest::keyPress(&ogre.view, Qt::Key_W);
    ASSERT_TRUE(waitForFrames(MOVE_STATE, 3));
    QTest::keyRelease(&ogre.view, Qt::Key_W);
    const QVector3D released = eye();
    EXPECT_NE(released, place);
    ASSERT_TRUE(waitForFrames(STILL_STATE, 1));
    EXPECT_EQ(eye(), released);
}

TEST_F(Walk, ThePictureMovesForAsLongAsAnyKeyIsHeld) {
    viewer.navigate(E_NM_WALK);
    QTest::keyPress(&ogre.view, Qt::Key_W);
    QTest::keyClick(&ogre.view, Qt::Key_A);
    QTest::qWait(3 * REST);
    ASSERT_EQ(manager.getSceneState(), MOVE_STATE);
    EXPECT_TRUE(waitForFrames(MOVE_STATE, 2));
    EXPECT_FLOAT_EQ(eye().y(), 160);
}

TEST_F(Walk, AResizedViewKeepsItsProportions) {
    // Pixels for a metre across and for one upwards in the picture, in the middle of it.
    const auto expectSquareMetres = [this] {
        WRAPPER::BackwardMapping& mapping = *WRAPPER::BackwardMapping::getInstance();
        const BASE::Vector3 middle = mapping.getCameraPosition() + mapping.getCameraDirection() * 500;
        double x, y;
        mapping.projectPointOnScreen(
            middle + (mapping.getCameraRealRight() + mapping.getCameraRealUp()) * 100, x, y);
        EXPECT_NEAR(x - ogre.view.width() / 2.0, ogre.view.height() / 2.0 - y, 1);
    };
    for (const E_NavigationMetapher metapher : {E_NM_FLIGHT, E_NM_WALK, E_NM_SATELLITE})
        for (const QSize size : {QSize(700, 300), QSize(300, 500)}) {
            SCOPED_TRACE(metapher);
            viewer.navigate(metapher);
            ogre.resize(size.width(), size.height());
            EXPECT_EQ(ogre.picture().size(), size);
            expectSquareMetres();
        }
}

TEST_F(Walk, TheMirrorFollowsWhoLooksDown) {
    // Walking tilts the camera, flying its node.
    const AdjustmentSettings beforeTheMirror{-120, 160, -130, 180, 20};
    std::vector<QImage> pictures;
    for (const E_NavigationMetapher metapher : {E_NM_WALK, E_NM_FLIGHT}) {
        handler.setAdjustment(beforeTheMirror, metapher);
        viewer.navigate(metapher);
        WRAPPER::UpdateMapping::getInstance()->changeSceneState(STILL_STATE);
        pictures.push_back(ogre.save(QString::number(metapher)));
    }
    int numDifferent = 0;
    for (int y = 0; y < HEIGHT; ++y)
        for (int x = 0; x < WIDTH; ++x)
            numDifferent += std::abs(qGray(pictures[0].pixel(x, y)) - qGray(pictures[1].pixel(x, y))) > 8;
    EXPECT_LT(numDifferent, WIDTH * HEIGHT / 200);
}
