#include "globals/progress/ProgressStep.h"

#include <gtest/gtest.h>
#include <vector>

using namespace Brenlix;

namespace {

/// A step, and what it has announced: "s" for a change of state, "u" for an update.
struct Announced : ProgressStep {
    explicit Announced(E_ProgressType type = E_PGT_PERCENT, E_ProgressState state = E_PGS_ACTIVE)
        : ProgressStep(1, "step", type, "Name", "Beschreibung", state) {
        connect(this, &ProgressStep::changeProgressStateRequested, this, [this] { signs += 's'; });
        connect(this, &ProgressStep::updateProgressStepRequested, this, [this] { signs += 'u'; });
    }
    std::string signs;
};

} // namespace

TEST(ProgressStep, AnnouncesOnlyRealChanges) {
    Announced step;
    step.setProgressStepProgress(250);
    EXPECT_EQ(step.getStepProgress(), 100u);
    step.setProgressStepProgress(100);
    step.setProgressBarSteps(100);
    step.setCurrentProgressBarStep(0);
    step.setProgressStepText("");
    step.setProgressStepDescription("Beschreibung");
    step.setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    step.setProgressBarStepDivFactor(2);
    EXPECT_EQ(step.signs, "u");
    step.incrementCurrentProgressBarStep();
    EXPECT_EQ(step.getCurrentProgressBarStep(), 1u);
    EXPECT_EQ(step.signs, "uu");
}

TEST(ProgressStep, PassesThroughActiveAndThenStaysFinished) {
    Announced step(ProgressStep::E_PGT_PERCENT, ProgressStep::E_PGS_WAITING);
    step.setProgressBarSteps(7);
    step.signs.clear();
    step.setProgressStepState(ProgressStep::E_PGS_FINISHED);
    EXPECT_EQ(step.signs, "susu");
    EXPECT_EQ(step.getCurrentProgressBarStep(), 7u);
    EXPECT_EQ(step.getStepDescription(), "");

    step.setProgressStepState(ProgressStep::E_PGS_ACTIVE);
    step.setProgressStepText("zu spät");
    step.handleProgressState(1, 2);
    EXPECT_EQ(step.signs, "susu");
    EXPECT_EQ(step.getStepText(), "");
    step.setVisible(false);
    EXPECT_FALSE(step.isVisible());
    EXPECT_EQ(step.signs, "susuu");
}

TEST(ProgressStep, BlockedStepsIgnoreChanges) {
    Announced step;
    step.setProgressStepBlocked(true);
    step.setProgressStepState(ProgressStep::E_PGS_FINISHED);
    step.setProgressStepText("Text");
    step.setVisible(false);
    EXPECT_EQ(step.signs, "");
    EXPECT_TRUE(step.isVisible());
    step.setProgressStepBlocked(false);
    step.setProgressStepText("Text");
    EXPECT_EQ(step.getStepText(), "Text");
}

TEST(ProgressStep, FollowsTransfers) {
    constexpr qint64 GIB = 1 << 30;
    const struct {
        double factor;
        qint64 received, total;
        unsigned int current, steps, percent;
    } cases[] = {
        {1, 512, 2048, 512, 2048, 25},
        {1, 29, 100, 29, 100, 29},
        {1024, 2047, 4096, 1, 4, 25},
        {0, 1, 2, 1, 2, 50},
        {1, 512, 0, 512, 512, 100},
        {1, 512, -1, 512, 512, 100}, // how Qt says that it doesn't know the total
        {1, -1, -1, 0, 0, 0},
        {1, 6 * GIB, 8 * GIB, 4294967295, 4294967295, 75},
    };
    for (const auto& transfer : cases) {
        SCOPED_TRACE(testing::Message() << transfer.received << " of " << transfer.total);
        Announced step(ProgressStep::E_PGT_TRANSFER);
        step.setProgressBarStepDivFactor(transfer.factor);
        step.handleProgressState(transfer.received, transfer.total);
        step.handleProgressState(transfer.received, transfer.total);
        EXPECT_EQ(step.signs, "u");
        EXPECT_EQ(step.getCurrentProgressBarStep(), transfer.current);
        EXPECT_EQ(step.getNumberOfProgressBarSteps(), transfer.steps);
        EXPECT_EQ(step.getStepProgress(), transfer.percent);
    }
}

TEST(ProgressStep, TextsTellTheSizeOfTransfers) {
    Announced step(ProgressStep::E_PGT_TEXT);
    step.setProgressStepText("Lade %2");
    step.signs.clear();
    step.handleProgressState(1, 2048);
    EXPECT_EQ(step.getStepText(), "Lade %2 (2 kB)");
    step.handleProgressState(2, 2048); // nothing new to read
    EXPECT_EQ(step.signs, "u");
    step.handleProgressState(512, -1);
    EXPECT_EQ(step.getStepText(), "Lade %2 (~1 kB)");
    step.setProgressStepState(ProgressStep::E_PGS_FINISHED);
    EXPECT_EQ(step.getStepText(), "Abgeschlossen");
}
