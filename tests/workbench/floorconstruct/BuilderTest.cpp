#include "workbench/floorconstruct/Builder.h"
#include "workbench/floorconstruct/FloorConstruct.h"
#include "workbench/floorconstruct/modelcommands/FloorConstructCmd.h"
#include "workbench/floorconstruct/modelcommands/WallCmd.h"

#include <QUndoStack>
#include <functional>
#include <gtest/gtest.h>

using namespace Brenlix;
using namespace Brenlix::FLOORCONSTRUCT;

namespace {

/// A chain without widgets. A point is called by the letter that stands for its x.
class Chain : public testing::Test {
protected:
    struct Recorder : Builder {
        using Builder::Builder;
        using Builder::getFloorConstructCmds;
        using Builder::getWallCmds;
    };

    static SmartPtr<ConstructPoint> point(char name) {
        return new ConstructPoint({float(name), 0}, new MODEL::WallPoint, nullptr, nullptr);
    }
    static SmartPtr<ConstructEdge> edge() {
        return new ConstructEdge(new MODEL::Wall, nullptr, nullptr, nullptr, nullptr);
    }

    void startWith(unsigned int count) {
        construct->clear();
        Builder builder(construct);
        for (unsigned int i = 0; i < count; ++i)
            builder.addPoint(i, point(char('a' + i)), edge(), edge());
    }

    /// The points in their order. Also checks that every wall runs from its point to the next.
    std::string names() const {
        EXPECT_EQ(construct->getConstructEdges().size(), construct->getNumConstructEdges());
        const auto wallPoints = construct->getWallPoints();
        const auto walls = construct->getWalls();
        for (unsigned int i = 0; i < walls.size(); ++i) {
            EXPECT_TRUE(walls[i]->getStartPoint() == wallPoints[i]) << "wall " << i;
            EXPECT_TRUE(walls[i]->getEndPoint() == wallPoints[construct->step(i, 1)]) << "wall " << i;
        }
        std::string result;
        for (const BASE::Vector2& position : construct->getPositions())
            result += char(position.x());
        return result;
    }

    /// Runs the change, and takes it back and forth.
    void expectChange(unsigned int count, const std::function<void(Builder&)>& change,
                      const std::string& after) {
        SCOPED_TRACE(std::to_string(count) + " points to " + after);
        startWith(count);
        const std::string before = names();
        const FloorConstruct::Edges edgesBefore = construct->getConstructEdges();

        Recorder builder(construct);
        change(builder);
        QUndoStack stack;
        for (auto& entry : builder.getFloorConstructCmds().take())
            stack.push(entry.cmd.release());
        for (auto& entry : builder.getWallCmds().take())
            stack.push(entry.cmd.release());
        EXPECT_EQ(names(), after);
        const FloorConstruct::Edges edgesAfter = construct->getConstructEdges();
        for (const SmartPtr<ConstructEdge>& old : edgesBefore) {
            const bool isAttached = old->getWall()->getStartPoint() || old->getWall()->getEndPoint();
            EXPECT_EQ(isAttached, construct->getIndexFromConstructEdge(old, nullptr));
        }

        stack.setIndex(0);
        EXPECT_EQ(names(), before);
        EXPECT_TRUE(construct->getConstructEdges() == edgesBefore);
        stack.setIndex(stack.count());
        EXPECT_EQ(names(), after);
        EXPECT_TRUE(construct->getConstructEdges() == edgesAfter);
    }

    SmartPtr<FloorConstruct> construct = new FloorConstruct;
};

} // namespace

TEST_F(Chain, TakesAPointAtEveryIndex) {
    for (unsigned int count = 0; count <= 5; ++count)
        for (unsigned int index = 0; index <= count; ++index)
            expectChange(
                count, [index](Builder& builder) { builder.addPoint(index, point('X'), edge(), edge()); },
                std::string("abcde", count).insert(index, "X"));
}

TEST_F(Chain, TakesTwoPointsInARowOrAroundItsEnds) {
    for (unsigned int count = 0; count <= 4; ++count) {
        const std::string before("abcd", count);
        for (unsigned int index = 0; index <= count + (count > 0); ++index)
            expectChange(
                count,
                [index](Builder& builder) {
                    builder.addEdge(index, point('X'), point('Y'), edge(), edge(), edge());
                },
                index <= count ? std::string(before).insert(index, "XY") : "Y" + before + "X");
    }
}

TEST_F(Chain, LosesAPointAtEveryIndex) {
    for (unsigned int count = 1; count <= 5; ++count)
        for (unsigned int index = 0; index < count; ++index)
            expectChange(
                count, [index](Builder& builder) { builder.removePoint(index); },
                count == 3 && index == 1 ? "ca" : std::string("abcde", count).erase(index, 1));
}

TEST_F(Chain, LosesAnEdgeWithBothOfItsPoints) {
    const std::vector<std::vector<std::string>> leftOver = {
        {""}, {"c", "a", "b"}, {"cd", "da", "ab", "bc"}, {"cde", "ade", "abe", "abc", "bcd"}};
    for (unsigned int row = 0; row < leftOver.size(); ++row)
        for (unsigned int index = 0; index < leftOver[row].size(); ++index)
            expectChange(
                row + 2, [index](Builder& builder) { builder.removeEdge(index); }, leftOver[row][index]);
}
