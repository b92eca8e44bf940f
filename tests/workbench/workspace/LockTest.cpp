#include "tests/support/Workbench.h"
#include "workbench/WorkSpaceLock.h"
#include "wrapper/rendering/SceneRenderingManager.h"

#include <QSignalSpy>
#include <gmock/gmock.h>

using namespace Brenlix;
using namespace WORKBENCH;

namespace {
struct Lock : testing::Test, TESTS::Workbench {};
} // namespace

TEST_F(Lock, OnlyItsHolderPasses) {
    const unsigned int earlier = workSpace.lock(false);
    workSpace.releaseLock(earlier, false);
    const QSignalSpy locked(&workSpace, &WorkSpace::lockLocked);
    const unsigned int token = workSpace.lock(true);
    EXPECT_EQ(workSpace.lock(false), 0U);
    EXPECT_EQ(locked, (QList<QVariantList>{{true, true}}));

    for (const unsigned int foreign : {0U, 1U, earlier}) {
        EXPECT_FALSE(workSpace.releaseLock(foreign, true));
        EXPECT_FALSE(workSpace.clear(true, foreign));
        EXPECT_FALSE(workSpace.setActive(true, foreign));
        EXPECT_EQ(workSpace.getQueryManager(foreign), nullptr);
    }
    EXPECT_FALSE(workSpace.buildRoom());
    EXPECT_FALSE(project().isDirty(false));
    EXPECT_NE(workSpace.getQueryManager(token), nullptr);

    EXPECT_TRUE(workSpace.releaseLock(token, true));
    EXPECT_FALSE(workSpace.isLocked());
    EXPECT_TRUE(project().isDirty(false));
}

TEST_F(Lock, WhoWaitsForTheReleaseCanTakeIt) {
    unsigned int next = 0;
    const QObject waiter;
    QObject::connect(&workSpace, &WorkSpace::lockReleased, &waiter, [&] {
        if (next == 0) next = workSpace.lock(true);
    });
    workSpace.releaseLock(workSpace.lock(true), false);
    EXPECT_TRUE(workSpace.isLocked());
    EXPECT_TRUE(workSpace.releaseLock(next, false));
}

TEST_F(Lock, AGuardReleasesOnlyWhatItTook) {
    WorkSpaceLock kept;
    {
        WorkSpaceLock taken = WorkSpaceLock::takeOrShare(workSpace, 0);
        EXPECT_FALSE(WorkSpaceLock::take(workSpace));
        EXPECT_FALSE(WorkSpaceLock::takeOrShare(workSpace, 0));
        WorkSpaceLock shared = WorkSpaceLock::takeOrShare(workSpace, taken.token());
        EXPECT_EQ(shared.token(), taken.token());
        shared.markDirty();
        kept = std::move(taken);
    }
    EXPECT_TRUE(workSpace.isLocked());
    EXPECT_TRUE(project().isDirty(false));
    kept = {};
    EXPECT_FALSE(workSpace.isLocked());
}

TEST_F(Lock, AStillFrameBorrowsItButLeavesAnotherHoldersAlone) {
    const QSignalSpy locked(&workSpace, &WorkSpace::lockLocked);
    const auto drawFrame = [] { WRAPPER::SceneRenderingManager::getInstance()->renderFrame(true); };
    workSpace.setSceneState(STILL_STATE);
    drawFrame();
    EXPECT_EQ(locked, (QList<QVariantList>{{true, false}}));
    EXPECT_FALSE(workSpace.isLocked());

    const WorkSpaceLock lock = WorkSpaceLock::take(workSpace);
    drawFrame();
    EXPECT_TRUE(workSpace.isLocked());
}
