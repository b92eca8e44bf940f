#include "tests/workbench/floorconstruct/DrawingTools.h"

#include <QtMath>

using namespace Brenlix;
using namespace FLOORCONSTRUCT;
using WIDGETS::E_WS_ERROR;

namespace {

struct Validating : TESTS::DrawingTools {
    /// "corner 1 wall 0 "
    std::string marks() const {
        std::string found;
        const auto note = [&found](const char* kind, unsigned int i, const WIDGETS::Widget& widget) {
            if (widget.hasState(E_WS_ERROR)) found += kind + std::to_string(i) + ' ';
        };
        for (unsigned int i = 0; i < construct().getNumConstructEdges(); ++i) {
            note("corner ", i, *point(i).getWallPointWidget());
            note("line ", i, *edge(i).getWallLineWidget());
            note("wall ", i, *edge(i).getWallWidget());
            note("board ", i, *edge(i).getBaseBoardWidget());
        }
        return found;
    }

    static Corners spike(double degrees) {
        return {{0, 0}, {400, 0}, {400, float(400 * std::tan(qDegreesToRadians(degrees)))}};
    }
    /// A point of the room comes this near to the wall across.
    static Corners waist(float gap) { return {{0, 0}, {400, 0}, {400, 300}, {200, gap}, {0, 300}}; }
};

} // namespace

TEST_F(Validating, MarksAndNamesTheFirstFault) {
    const struct {
        Corners corners;
        std::string marks;
        QString title;
        bool hasGround;
    } cases[] = {
        {{{0, 0}, {1, 0}}, "", "", true},
        {L_SHAPE, "", "", true},
        {{{0, 0}, {200, 0}, {400, 0}, {400, 300}}, "", "", true},
        {{{0, 0}, {400, 0}, {400, 300}, {5, 300}, {0, 300}}, "", "", true},
        {{{0, 0}, {400, 0}, {400, 4.99f}, {0, 300}}, "corner 1 corner 2 ", "Überlagernde Wandpunkte", false},
        {spike(6), "", "", true},
        {spike(4), "line 0 line 2 ", "Überlagernde Wände", false},
        {{{0, 0}, {400, 0}, {300, 0}, {300, 300}}, "line 0 line 1 ", "Überlagernde Wände", false},
        {{{0, 0}, {400, 0}, {0, 300}, {300, 300}}, "wall 1 wall 3 ", "Überschneidende Wände", false},
        {{{0, 0}, {100, -8}, {108, 16}, {108, 24}, {400, 0}, {400, 300}, {0, 300}},
         "wall 2 ",
         "Überschneidende Wände",
         false},
        {waist(4), "board 0 board 2 board 3 ", "Überschneidende Sockelleisten", true},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        startAnew();
        draw(test.corners);
        Validator validator(&construct());
        EXPECT_EQ(validator.validate(), test.marks.empty());
        EXPECT_EQ(marks(), test.marks);
        EXPECT_EQ(validator.hasValidGround(), test.hasGround);
        validator.printLastErrorMessage();
        EXPECT_EQ(messageBoxes.takeTitles().join(""), test.title);
    }
}

TEST_F(Validating, TellsWallsThatAreTooThickFromCrossingOnes) {
    const auto explain = [this](const Corners& corners) {
        startAnew();
        draw(corners);
        Validator validator(&construct());
        EXPECT_FALSE(validator.validate());
        EXPECT_TRUE(validator.hasCuttedWalls());
        validator.printLastErrorMessage();
        return messageBoxes.lastText();
    };
    const Corners pillar{{0, 0}, {200, 0}, {200, 35}, {235, 35}, {235, 0}, {400, 0}, {400, 300}, {0, 300}};
    const QString crossing = "Der Raum kann nicht erstellt werden - Wände überschneiden sich (rot gefärbt).\n"
                             "Bitte entfernen Sie die Überschneidung(en)";
    EXPECT_EQ(explain({{0, 0}, {400, 0}, {0, 300}, {300, 300}}), crossing);
    const QString advised = explain(pillar);
    EXPECT_TRUE(advised.startsWith(crossing)) << advised.toStdString();
    EXPECT_TRUE(advised.contains("Wandstärke"));
}

TEST_F(Validating, BaseBoardsThatAreOffCannotCross) {
    draw(waist(4));
    construct().setBaseBoardsEnabled(false);
    EXPECT_TRUE(Validator(&construct()).validate());
}

TEST_F(Validating, RestoresTheMarksThatItFound) {
    drawRoom({{0, 0}, {400, 0}, {0, 300}, {300, 300}});
    ASSERT_EQ(marks(), "wall 1 wall 3 ");
    Validator validator(&construct());
    point(2).setConstructionPoint({401, 0});
    EXPECT_FALSE(validator.validate());
    EXPECT_EQ(marks(), "corner 1 corner 2 ");
    validator.restoreErrorStates();
    EXPECT_EQ(marks(), "wall 1 wall 3 ");
}

TEST_F(Validating, FollowsAnUndoThatTakesACornerAway) {
    drawRoom(RECTANGLE);
    insertCorner(4, {-200, 148});
    Validator validator(&construct());
    EXPECT_FALSE(validator.validate());
    undo();
    EXPECT_TRUE(validator.validate());
}
