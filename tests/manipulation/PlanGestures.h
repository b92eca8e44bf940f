#pragma once

#include "tests/manipulation/Gestures.h"
#include "tests/support/WorkbenchDrawing.h"
#include "workbench/floorconstruct/ConstructionSpace.h"
#include "workbench/floorconstruct/ConstructionSpaceUpdateEventHandler.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/wallChain.h"
#include "workbench/project/Project.h"

#include <gtest/gtest.h>

namespace Brenlix::TESTS {

/// The hands on the floor plan, seen from above.
struct PlanGestures : testing::Test, Gestures, WorkbenchDrawing {
    static constexpr float PIXEL = 2.5f; ///< in centimetres

    static inline const Corners PENTAGON = {{-300, -200}, {300, -200}, {400, 100}, {0, 300}, {-400, 100}};

    PlanGestures() : WorkbenchDrawing(ogre) { startAnew(); }

    void startAnew() {
        driver.dropManipulator();
        workSpace.clear(true, 0);
        ogre.camera.setOrthoWindow(WIDTH * PIXEL, HEIGHT * PIXEL);
    }
    /// Anew, without the tools.
    void drawPlan(const Corners& corners, bool closed) {
        startAnew();
        draw(corners);
        space().getUpdateEventHandler()->undoRedoTriggered(); // places the angles' labels
        FLOORCONSTRUCT::Validator validator(&construct());
        if (closed) {
            ASSERT_TRUE(FLOORCONSTRUCT::closeWallChain(workSpace, validator));
        }
        project().setDirty(false);
    }

    /// The first move only brings the tool to life.
    void takeTool(WorkSpace::E_InputUsage tool) {
        useTool(tool);
        moveTo({1, 1});
    }
    void clickAt(const BASE::Vector2& point) { click(pixelOfPlan(point)); }

    static WORKBENCH::ConstructionSpace& space() { return *WORKBENCH::ConstructionSpace::getInstance(); }
    BASE::Vector2 corner(unsigned int index) const { return construct().getPositions().at(index); }
    std::string lastStep() const { return undoManager.undoText().toStdString(); }

    /// "corner 2", "wall 0", "room" or nothing.
    std::string selection() const {
        std::string selected = construct().isSelected() ? "room" : "";
        unsigned int index = 0;
        if (construct().getSelectedPointIdx(&index)) selected += "corner " + std::to_string(index);
        if (construct().getSelectedEdgeIdx(&index)) selected += "wall " + std::to_string(index);
        return selected;
    }

    void expectCorners(const Corners& expected, float tolerance = 0.01f) const {
        ASSERT_EQ(construct().getNumConstructPoints(), expected.size());
        for (unsigned int i = 0; i < expected.size(); ++i)
            EXPECT_LE(corner(i).distance(expected[i]), tolerance)
                << "corner " << i << " is at " << corner(i).x() << ", " << corner(i).y();
    }

    /// The drawing and its picture, once the tool has taken its own guides away.
    std::string look() {
        driver.dropManipulator();
        return describe() + describeScene();
    }

    /// Since `before` there is one more step of that name, which undo and redo take back and forth exactly.
    void expectOneStep(const std::string& text, const std::string& before, bool hasToBeSaved = true) {
        const std::string after = look();
        EXPECT_EQ(leftBehind(), "");
        EXPECT_EQ(lastStep(), text);
        EXPECT_EQ(project().isDirty(false), hasToBeSaved);
        undo();
        EXPECT_EQ(look(), before);
        redo();
        EXPECT_EQ(look(), after);
    }

    /// Since `drawPlan` and `before`.
    void expectNoTrace(const std::string& before) {
        EXPECT_EQ(look(), before);
        EXPECT_EQ(leftBehind(), "");
        EXPECT_FALSE(project().isDirty(false));
    }
};

} // namespace Brenlix::TESTS
