#include "tests/workbench/commands/Home.h"

#include "globals/settings/ConfigManager.h"
#include "workbench/commands/CreateGroundPlotCmd.h"
#include "workbench/commands/TransformGroundPlotCmd.h"
#include "workbench/commands/importGroundPlot.h"

#include <QDir>
#include <QPainter>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QtEndian>

namespace Brenlix::TESTS {

using namespace COMMANDS;
using BASE::Vector2;

namespace {

/// A new project, in which walls are drawn.
struct GroundPlotCommands : testing::Test, Workbench {
    static GroundPlot::Placement plot() { return GroundPlot().read(); }
    void push(QUndoCommand* command) {
        undoManager.pushUndoCommand(std::unique_ptr<QUndoCommand>(command), 0);
    }
};

} // namespace

TEST(ImportingAPlan, scansOfAnyKindBecomeSmallEnoughForATexture) {
    const QTemporaryDir folder;
    const struct {
        const char* file;
        QImage::Format format;
        bool isFromTop;
    } cases[] = {
        {"lines.png", QImage::Format_Mono, false},      {"lines.bmp", QImage::Format_Mono, false},
        {"grey.png", QImage::Format_Grayscale8, false}, {"grey.jpg", QImage::Format_Grayscale8, false},
        {"colours.png", QImage::Format_RGB32, false},   {"colours.jpg", QImage::Format_RGB32, false},
        {"colours.bmp", QImage::Format_RGB32, false},   {"top.bmp", QImage::Format_RGB32, true},
    };
    for (const auto& [name, format, isFromTop] : cases) {
        SCOPED_TRACE(name);
        QImage scan(4100, 8200, QImage::Format_RGB32);
        scan.fill(Qt::white);
        QPainter(&scan).fillRect(0, 0, 4100, 4100, Qt::black);
        QFile file(folder.filePath(name));
        ASSERT_TRUE(scan.convertToFormat(format).save(file.fileName()));
        if (isFromTop) { // the same rows, which the sign of their number turns over
            constexpr int NUM_ROWS = 22;
            ASSERT_TRUE(file.open(QIODevice::ReadWrite) && file.seek(NUM_ROWS));
            const qint32 number = qToLittleEndian(-8200);
            file.write(reinterpret_cast<const char*>(&number), sizeof number);
            file.close();
        }
        const QString copy = importGroundPlot(file.fileName());
        const QImage plan(QDir(ConfigManager::getPath(E_PT_USER_PLOT_IMAGES)).filePath(copy));
        ASSERT_EQ(plan.size(), QSize(2048, 4096));
        EXPECT_EQ(plan.pixelColor(1000, 2000), isFromTop ? Qt::white : Qt::black);
        EXPECT_EQ(plan.pixelColor(1000, 2100), isFromTop ? Qt::black : Qt::white);
    }
}

TEST_F(GroundPlotCommands, anImageKeepsItsShapeAndFitsIntoTheView) {
    const struct {
        QSize image;
        Vector2 view, scale;
    } cases[] = {{{40, 20}, {4000, 3200}, {1, 0.5f}},
                 {{20, 40}, {4000, 3200}, {0.5f, 1}},
                 {{30, 30}, {4000, 3200}, {1, 1}},
                 {{40, 20}, {2000, 1500}, {0.5f, 0.25f}}};
    for (const auto& [image, view, scale] : cases) {
        ogre.camera.setOrthoWindow(view.x(), view.y());
        push(new CreateGroundPlotCmd(true, Home::saveUserImage("plan.png", image.width(), image.height())));
        EXPECT_EQ(plot().scale, scale);
    }
}

TEST_F(GroundPlotCommands, anImageIsShownAndThePanelIsTold) {
    const auto isRed = [this] {
        const QColor colour = ogre.readPixel(WIDTH / 2 + 7, HEIGHT / 2 + 7);
        return colour.red() > colour.green() + 100;
    };
    auto* const command = new CreateGroundPlotCmd(true, Home::saveUserImage("Küche.png", 40, 20));
    const QSignalSpy told(command, &CreateGroundPlotCmd::groundPlotOptionChanged);
    push(command);
    ogre.save("plot");
    EXPECT_TRUE(isRed());
    undoManager.undo(0);
    EXPECT_FALSE(isRed());

    ASSERT_EQ(told.size(), 2);
    EXPECT_EQ(told[0][0].value<E_GroundPlotOption>(), E_GPO_IMAGE);
    EXPECT_EQ(told[0][1].toString(), "Küche.png");
    EXPECT_EQ(told[1][1].toString(), "");
}

TEST_F(GroundPlotCommands, anImageThatTheSceneCannotShowIsRefused) {
    const QTemporaryDir elsewhere;
    ASSERT_TRUE(ogre.picture().save(elsewhere.filePath("plan.png")));
    EXPECT_FALSE(CreateGroundPlotCmd(true, elsewhere.filePath("plan.png").toStdString()).isValid());
    EXPECT_FALSE(CreateGroundPlotCmd(true, "missing.png").isValid());
    lookFrom({0, 100, 100}, {0, 0, 0});
    EXPECT_FALSE(CreateGroundPlotCmd(true, Home::saveUserImage("plan.png", 4, 4)).isValid());
}

TEST_F(GroundPlotCommands, offsetsFollowTheScaleAndQuarterTurns) {
    GroundPlot().write({"", {1, 3}, {0.5f, 0.25f}, 0});
    push(new TransformGroundPlotCmd(E_GPO_TRANSLATE, {0, 0}, {9, 9}, true));
    EXPECT_EQ(plot().translation, Vector2(1, 3)) << "it is on the screen already";
    push(new TransformGroundPlotCmd(E_GPO_SCALE, {0.5f, 0.25f}, {1, 0.5f}, false));
    EXPECT_EQ(plot().translation, Vector2(0.5f, 1.5f));

    push(new TransformGroundPlotCmd(-M_PI / 2, false));
    EXPECT_NEAR(plot().rotation, 1.5 * M_PI, 1e-6);
    EXPECT_EQ(plot().scale, Vector2(0.5f, 1));
    EXPECT_EQ(plot().translation, Vector2(1, 0.75f));
    push(new TransformGroundPlotCmd(M_PI, false));
    EXPECT_NEAR(plot().rotation, 0.5 * M_PI, 1e-6);
    EXPECT_EQ(plot().scale, Vector2(0.5f, 1));

    workSpace.clearGroundPlot();
    push(new TransformGroundPlotCmd(M_PI / 2, false));
    push(new TransformGroundPlotCmd(E_GPO_SCALE, {1, 1}, {0, 0}, false));
    EXPECT_EQ(plot().translation, Vector2(0, 0));
}

} // namespace Brenlix::TESTS
