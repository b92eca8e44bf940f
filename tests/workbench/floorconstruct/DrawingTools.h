#pragma once

#include "tests/support/Workbench.h"
#include "tests/support/WorkbenchDrawing.h"
#include "workbench/floorconstruct/Validator.h"
#include "workbench/floorconstruct/editors/MoveEditor.h"
#include "workbench/floorconstruct/editors/SelectionEditor.h"
#include "workbench/floorconstruct/panel/GuiEditor.h"

#include <functional>
#include <gtest/gtest.h>
#include <memory>

namespace Brenlix::FLOORCONSTRUCT {
class CmdPusher;
}

namespace Brenlix::TESTS {

/// Works the editors of the drawing as the tools and the panel do. Each edit that changes
/// something is one undo step.
class DrawingTools : public testing::Test, public Workbench, public WorkbenchDrawing {
public:
    using Indices = std::vector<unsigned int>;

    static inline const Corners CLOCKWISE = {{-200, -150}, {-200, 150}, {200, 150}, {200, -150}};
    static inline const Corners TRIANGLE = {{-200, -150}, {200, -150}, {-200, 150}};
    static inline const Corners L_SHAPE = {{-300, -200}, {300, -200}, {300, 0},
                                           {0, 0},       {0, 200},    {-300, 200}};

    static constexpr float AREA_TOLERANCE = 20; ///< the toolbox rounds to a tenth of a millimetre

    DrawingTools(); ///< walls are 20 thick, base boards 2

    void startAnew();
    void drawRoom(const Corners& corners); ///< anew, and closed
    bool close();
    void open();
    void insertCorner(unsigned int index, const BASE::Vector2& position); ///< of a closed room
    void removeCorner(unsigned int index); ///< of a closed room with four or more

    void moveCorner(unsigned int index, const BASE::Vector2& position);
    void moveWall(unsigned int index, const BASE::Vector2& offset);
    /// A move that is begun and cancelled.
    void cancelMove(const std::function<void(FLOORCONSTRUCT::MoveEditor&)>& drag);

    void select(const std::function<void(FLOORCONSTRUCT::SelectionEditor&)>& click);
    void setReference(unsigned int edgeIndex, E_ConstructEdgeReference reference);

    /// One edit in the panel, through all these values. False when it had no effect.
    template<typename GuiEditor>
    bool set(const QVariantList& values) {
        return set(GuiEditor(&construct()), values);
    }

    void undo() { ASSERT_TRUE(undoManager.undo(0)); }
    void redo() { ASSERT_TRUE(undoManager.redo(0)); }

    FLOORCONSTRUCT::ConstructPoint& point(unsigned int i) const { return *construct().getConstructPoint(i); }
    FLOORCONSTRUCT::ConstructEdge& edge(unsigned int i) const { return *construct().getConstructEdge(i); }
    Indices edgesWhere(const std::function<bool(const FLOORCONSTRUCT::ConstructEdge&)>& holds) const;
    Indices redWalls() const;
    Indices shownBaseBoards() const;

private:
    bool set(FLOORCONSTRUCT::GuiEditor&& editor, const QVariantList& values);
    void move(const std::function<void(FLOORCONSTRUCT::MoveEditor&)>& drag);
    std::unique_ptr<FLOORCONSTRUCT::MoveEditor> createMoveEditor(FLOORCONSTRUCT::Validator& validator) const;
    void push(const std::function<void(FLOORCONSTRUCT::CmdPusher&)>& addCommands);
    void push(FLOORCONSTRUCT::Editor& editor);
};

} // namespace Brenlix::TESTS
