#include "toolbox/EndstripHelper.h"

#include "tests/support/RecordedLog.h"
#include "tests/toolbox/RoomWithOpenings.h"
#include "tests/toolbox/Surface.h"

#include <array>
#include <gmock/gmock.h>
#include <set>

namespace Brenlix::TOOLBOX {

using BASE::Vector3;
using Board = SmartPtr<MODEL::BaseBoard>;
using Opening = SmartPtr<MODEL::Breakthrough>;

namespace {

constexpr double HEIGHT = 15, STRENGTH = 1;

/// Where a board lies along its wall: the start of its back and of its front, the end of its front and of its
/// back.
using Place = std::array<double, 4>;

/// An L-shaped room. The wall with number 2 ends, and the next one starts, at the corner that juts into it.
class EndstripHelperTest : public testing::Test, protected RoomWithOpenings {
protected:
    EndstripHelperTest()
        : RoomWithOpenings({{0, 0}, {500, 0}, {500, 250}, {300, 250}, {300, 500}, {0, 500}}) {}

    Board addBoard(size_t wall, const SmartPtr<BASE::MaterialLayer>& layer = nullptr) {
        const Board board = helper->createAndAddEndstrip(room.wall(wall), HEIGHT, STRENGTH, layer);
        EXPECT_TRUE(registry->addEndStrip(board));
        std::vector<SmartPtr<MODEL::EndStrip>> boards = ground->getEndStrips();
        boards.push_back(board);
        ground->setEndStrips(boards);
        return board;
    }

    /// A door between these places along the wall, without the hole in the wall.
    Opening makeDoor(size_t wall, double left, double right, float foot = 0) {
        const Window door = hang({static_cast<float>(right - left), 200, 10},
                                 static_cast<float>(left + right) / 2, foot + 100, BASE::Scaling(), wall);
        const Opening opening =
            new MODEL::Breakthrough(door.get(), room.plane(wall, MODEL::E_PLANE_INNERWALL),
                                    room.plane(wall, MODEL::E_PLANE_OUTERWALL));
        door->addBreakthrough(opening);
        return opening;
    }

    Place placeOf(size_t wall, const MODEL::EndStrip& board) {
        const auto top = board.getPlanesByType(MODEL::E_PLANE_TOPENDSTRIP).front();
        const BASE::Matrix4x4 toWall = room.wall(wall)->getWorldMatrix().inverted() * top->getWorldMatrix();
        Place place;
        for (unsigned int i = 0; i < place.size(); ++i)
            place[i] = (toWall * top->getGeometry()->getVertexDataRef().getVertex(i).getPoint()).x();
        return place;
    }

    /// Both the wall and the ground list these boards, and no others.
    void expectBoards(size_t wall, const std::vector<Place>& expected) {
        std::vector<SmartPtr<MODEL::EndStrip>> boards =
            room.plane(wall, MODEL::E_PLANE_INNERWALL)->getEndStrips();
        EXPECT_THAT(ground->getEndStrips(), testing::UnorderedElementsAreArray(boards));
        std::vector<Place> places;
        for (const auto& board : boards)
            places.push_back(placeOf(wall, *board));
        std::sort(places.begin(), places.end());
        ASSERT_EQ(places.size(), expected.size());
        for (size_t i = 0; i < places.size(); ++i)
            EXPECT_THAT(places[i], testing::Pointwise(testing::DoubleNear(0.002), expected[i])) << i;
    }

    EndstripHelper* const helper = EndstripHelper::getInstance();
    TESTS::RecordedLog log;
};

/// What doors leave of a board. They are given by their sides, from left to right.
std::vector<Place> withoutDoors(Place board, const std::vector<std::pair<double, double>>& doors) {
    std::vector<Place> places;
    for (const auto& [left, right] : doors) {
        if (left > std::max(board[0], board[1])) places.push_back({board[0], board[1], left, left});
        board[0] = board[1] = right;
    }
    if (board[0] < std::min(board[2], board[3])) places.push_back(board);
    return places;
}

} // namespace

TEST_F(EndstripHelperTest, boardsMeetInTheCornersOfTheRoom) {
    const Place places[] = {{12, 13, 487, 488},   {12, 13, 237, 238}, {12, 13, 213, 212},
                            {-12, -13, 237, 238}, {12, 13, 287, 288}, {12, 13, 487, 488}};
    for (size_t wall = 0; wall < 6; ++wall)
        EXPECT_THAT(placeOf(wall, *addBoard(wall)),
                    testing::Pointwise(testing::DoubleNear(0.001), places[wall]));

    const auto expectBoard = [this](size_t wall, MODEL::E_PlaneType type, const Vector3& min,
                                    const Vector3& max, const Vector3& facing) {
        const auto board = room.plane(wall, MODEL::E_PLANE_INNERWALL)->getEndStrips().front();
        expectSurface(*board, type, min, max, facing);
    };
    const float d = std::sqrt(0.5f);
    expectBoard(0, MODEL::E_PLANE_INNERENDSTRIP, {13, 0, 13}, {487, 15, 13}, {0, 0, 1});
    expectBoard(0, MODEL::E_PLANE_TOPENDSTRIP, {12, 15, 12}, {488, 15, 13}, {0, 1, 0});
    expectBoard(0, MODEL::E_PLANE_CAPFRONTENDSTRIP, {12, 0, 12}, {13, 15, 13}, {-d, 0, d});
    expectBoard(0, MODEL::E_PLANE_CAPBACKENDSTRIP, {487, 0, 12}, {488, 15, 13}, {d, 0, d});
    expectBoard(2, MODEL::E_PLANE_CAPBACKENDSTRIP, {287, 0, 237}, {288, 15, 238}, {-d, 0, d});
    expectBoard(3, MODEL::E_PLANE_INNERENDSTRIP, {287, 0, 237}, {287, 15, 487}, {-1, 0, 0});
}

TEST(SlantedRoomTest, boardsMeetInTheCorners) {
    const TESTS::ReferenceRoom room({{0, 0}, {500, 0}, {500, 250}, {300, 250}, {200, 500}, {0, 500}});
    std::vector<SmartPtr<MODEL::Plane>> tops;
    for (const SmartPtr<MODEL::Wall>& wall : room.floorplan->getWalls()) {
        const Board board =
            EndstripHelper::getInstance()->createAndAddEndstrip(wall, HEIGHT, STRENGTH, nullptr);
        tops.push_back(board->getPlanesByType(MODEL::E_PLANE_TOPENDSTRIP).front());
    }
    const auto corner = [&tops](size_t wall, unsigned int number) {
        MODEL::Plane& top = *tops[wall % tops.size()];
        return top.getWorldMatrix() * top.getGeometry()->getVertexDataRef().getVertex(number).getPoint();
    };
    for (size_t wall = 0; wall < tops.size(); ++wall) {
        EXPECT_LT(corner(wall, 2).distance(corner(wall + 1, 1)), 0.001) << wall;
        EXPECT_LT(corner(wall, 3).distance(corner(wall + 1, 0)), 0.001) << wall;
    }
}

TEST_F(EndstripHelperTest, doorsDivideAndJoinABoardInEveryOrder) {
    const struct {
        size_t wall;
        Place board;
        std::vector<std::pair<double, double>>
            doors; ///< the outer ones reach to the ends of the wall's inner face
    } cases[] = {
        {0, {12, 13, 487, 488}, {{11.95, 102}, {130, 200}, {200.2, 270}, {400, 488.05}}},
        {2, {12, 13, 213, 212}, {{12, 50}, {50.2, 100}, {110, 150}, {160, 212}}},
        {3, {-12, -13, 237, 238}, {{-12, 50}, {70, 100}, {110, 150}, {150.2, 238}}},
    };
    for (const auto& [wall, board, doors] : cases) {
        addBoard(wall);
        std::vector<Opening> openings;
        for (const auto& [left, right] : doors)
            openings.push_back(makeDoor(wall, left, right));
        const SmartPtr<MODEL::Plane> face = room.plane(wall, MODEL::E_PLANE_INNERWALL);

        std::set<size_t> open;
        const auto check = [&, wall = wall, &board = board, &doors = doors] {
            std::vector<std::pair<double, double>> openDoors;
            for (const size_t door : open)
                openDoors.push_back(doors[door]);
            expectBoards(wall, withoutDoors(board, openDoors));
            EXPECT_EQ(face->getBaseBoardSplits().size(), open.size());
            for (const size_t door : open) {
                const auto [left, right] = face->getBaseBoardSplit(openings[door]);
                EXPECT_EQ(!left, door == 0);
                EXPECT_EQ(!right, door == 3);
                EXPECT_NEAR(left ? placeOf(wall, *left)[2] : doors[door].first, doors[door].first, 0.002);
                EXPECT_NEAR(right ? placeOf(wall, *right)[0] : doors[door].second, doors[door].second, 0.002);
            }
        };
        std::array<size_t, 4> cutting = {0, 1, 2, 3}, closing = {2, 0, 3, 1};
        do {
            SCOPED_TRACE(testing::PrintToString(cutting) + testing::PrintToString(closing));
            for (const size_t door : cutting) {
                EXPECT_FALSE(registry->addBreakthrough(openings[door], ground));
                open.insert(door);
                check();
            }
            for (const size_t door : closing) {
                EXPECT_TRUE(registry->removeBreakthrough(openings[door], ground));
                open.erase(door);
                check();
            }
            std::next_permutation(closing.begin(), closing.end());
        } while (std::next_permutation(cutting.begin(), cutting.end()));
        ground->setEndStrips({});
    }
    for (const std::string& text : log.takeTexts())
        EXPECT_EQ(text, "No endstrip top material");
}

TEST_F(EndstripHelperTest, onlyWhatReachesDownToABoardDividesIt) {
    addBoard(0);
    const struct {
        float foot;
        bool divides;
    } cases[] = {{0, true}, {-0.05f, true}, {14, true}, {15, false}, {16, false}, {100, false}};
    for (const auto& [foot, divides] : cases) {
        SCOPED_TRACE(foot);
        const Opening opening = makeDoor(0, 100, 200, foot);
        EXPECT_FALSE(registry->addBreakthrough(opening, ground));
        EXPECT_EQ(ground->getEndStrips().size(), divides ? 2u : 1u);
        EXPECT_TRUE(registry->removeBreakthrough(opening, ground));
        expectBoards(0, {{12, 13, 487, 488}});
    }

    // One that opens to the other side, and is stretched.
    const Opening opening = makeDoor(0, 100, 200);
    auto* const door = dynamic_cast<MODEL::Window*>(opening->getParent());
    door->setRotation(BASE::Rotation(E_AO_XYZ, 0, 180, 0));
    door->setScaling(BASE::Scaling(0.5, 1, 1));
    EXPECT_FALSE(registry->addBreakthrough(opening, ground));
    expectBoards(0, {{12, 13, 125, 125}, {175, 175, 487, 488}});
    EXPECT_TRUE(registry->removeBreakthrough(opening, ground));
    expectBoards(0, {{12, 13, 487, 488}});
}

TEST_F(EndstripHelperTest, piecesLookLikeTheBoard) {
    const auto makeLayer = [](double shininess) {
        const SmartPtr<BASE::Material> material = new BASE::Material;
        material->setShininess(shininess);
        material->setFixedBaseWidth(50);
        material->setFixedBaseHeight(5);
        return SmartPtr<BASE::MaterialLayer>(new BASE::MaterialLayer(material, 0));
    };
    const Board board = addBoard(0, makeLayer(10));
    board->getPlanesByType(MODEL::E_PLANE_INNERENDSTRIP)
        .front()
        ->getGeometry()
        ->setMaterialLayers({makeLayer(20)});
    board->setVisibility(false);
    const Opening opening = makeDoor(0, 100, 200);
    registry->addBreakthrough(opening, ground);

    const auto [left, right] = opening->getFrontPlane()->getBaseBoardSplit(opening);
    ASSERT_EQ(left, board);
    for (const Board& piece : {left, right}) {
        EXPECT_EQ(piece->getHeight(), HEIGHT);
        EXPECT_EQ(piece->getStrength(), STRENGTH);
        EXPECT_FALSE(piece->getVisibility());
        ASSERT_EQ(piece->getPlanes().size(), 4u);
        for (const SmartPtr<MODEL::Plane>& face : piece->getPlanes()) {
            SCOPED_TRACE(MODEL::E_PlaneTypeNames[face->getPlaneType()]);
            const SmartPtr<BASE::Geometry> geometry = face->getGeometry();
            const bool isFront = face->getPlaneType() == MODEL::E_PLANE_INNERENDSTRIP;
            ASSERT_EQ(geometry->getNumMaterialLayer(), 1u);
            EXPECT_EQ(geometry->getMaterial(0)->getShininess(), isFront ? 20 : 10);
            const auto corner = [&](unsigned int i) { return geometry->getVertexDataRef().getVertex(i); };
            const auto texture = [&](unsigned int i) { return corner(i).getTextureCoordinates().at(0); };
            EXPECT_NEAR(std::abs(texture(2).x() - texture(0).x()) * 50,
                        std::abs(corner(2).getPoint().x() - corner(0).getPoint().x()), 0.001);
        }
    }
    EXPECT_NEAR(right->getPlanesByType(MODEL::E_PLANE_INNERENDSTRIP).front()->getArea(), 287 * 15, 0.1);
    EXPECT_NEAR(left->getPlanesByType(MODEL::E_PLANE_INNERENDSTRIP).front()->getArea(), 87 * 15, 0.1);
    expectSurface(*left, MODEL::E_PLANE_CAPBACKENDSTRIP, {100, 0, 12}, {100, 15, 13}, {1, 0, 0});
    expectSurface(*right, MODEL::E_PLANE_CAPFRONTENDSTRIP, {200, 0, 12}, {200, 15, 13}, {-1, 0, 0});
    expectSurface(*right, MODEL::E_PLANE_INNERENDSTRIP, {200, 0, 13}, {487, 15, 13}, {0, 0, 1});
}

TEST_F(EndstripHelperTest, aBoardBehindADoorAsWideAsTheWallIsMadeAnew) {
    const SmartPtr<BASE::Material> parquet = new BASE::Material;
    parquet->setShininess(30);
    ground->getPlanes().front()->getGeometry()->addMaterialLayer(new BASE::MaterialLayer(parquet, 0));
    helper->setEndstripHeight(8);
    helper->setEndstripStrength(2);
    addBoard(2);
    const Opening opening = makeDoor(2, 12, 212);
    EXPECT_FALSE(registry->addBreakthrough(opening, ground));
    expectBoards(2, {});
    EXPECT_FALSE(helper->uniteEndStrips(opening, {}, nullptr));

    EXPECT_TRUE(registry->removeBreakthrough(opening, ground));
    expectBoards(2, {{12, 14, 214, 212}});
    const SmartPtr<MODEL::EndStrip> board = ground->getEndStrips().front();
    EXPECT_EQ(board->getHeight(), 8);
    EXPECT_EQ(board->getPlanes().front()->getGeometry()->getMaterial(0)->getShininess(), 30);
    EXPECT_FALSE(registry->addEndStrip(board)) << "it is registered";

    EXPECT_FALSE(registry->addBreakthrough(opening, ground));
    ground->setEndStrips({helper->createAndAddEndstrip(room.wall(0), 9, 3, nullptr)});
    EXPECT_TRUE(registry->removeBreakthrough(opening, ground));
    ASSERT_EQ(ground->getEndStrips().size(), 2);
    const MODEL::EndStrip& second = *ground->getEndStrips().back();
    EXPECT_THAT(placeOf(2, second), testing::Pointwise(testing::DoubleNear(0.002), Place{12, 15, 215, 212}));
    EXPECT_EQ(second.getHeight(), 9) << "like the room's other boards";
}

TEST_F(EndstripHelperTest, aBoardThatCannotBeRebuiltStaysAsItIs) {
    const Board board = addBoard(0);
    const Opening opening = makeDoor(0, 100, 200);
    const SmartPtr<MODEL::Plane> face = opening->getFrontPlane();
    const Place whole = {12, 13, 487, 488}, left = {12, 13, 100, 100}, right = {200, 200, 487, 488};

    board->setStrength(0);
    EXPECT_FALSE(registry->addBreakthrough(opening, ground));
    expectBoards(0, {whole});
    EXPECT_TRUE(face->getBaseBoardSplits().empty());
    EXPECT_EQ(log.takeTexts().back(), "Could not divide an endstrip: it stays whole");
    EXPECT_TRUE(registry->removeBreakthrough(opening, ground));

    board->setStrength(STRENGTH);
    EXPECT_FALSE(registry->addBreakthrough(opening, ground));
    expectBoards(0, {left, right});
    board->setStrength(0);
    EXPECT_FALSE(registry->removeBreakthrough(opening, ground));
    expectBoards(0, {left, right});
    EXPECT_TRUE(face->getBaseBoardSplits().empty());

    // The door comes back to its old place, and goes once more.
    board->setStrength(STRENGTH);
    EXPECT_FALSE(registry->addBreakthrough(opening, ground));
    expectBoards(0, {left, right});
    EXPECT_TRUE(registry->removeBreakthrough(opening, ground));
    expectBoards(0, {whole});
}

TEST_F(EndstripHelperTest, refusesStripsWithoutAShape) {
    const struct {
        double height, strength, length, startOffset, endOffset;
    } cases[] = {
        {15, 1, 0, 1, 1},        {15, 1, -5, 10, 10},  {15, 0, 10, 0, 0},
        {0, 1, 10, 0, 0},        {15, 1, 1.5, -1, -1}, // the sides of its top cross
        {15, 1, INFINITY, 0, 0},
    };
    for (const auto& [height, strength, length, startOffset, endOffset] : cases) {
        SCOPED_TRACE(testing::Message() << length << " " << strength);
        const Board board = new MODEL::BaseBoard;
        EXPECT_FALSE(helper->createEndstrip(board, height, strength, length, startOffset, endOffset, nullptr,
                                            nullptr));
        EXPECT_TRUE(board->getPlanes().empty());
        EXPECT_FALSE(log.takeTexts().empty());
    }
    EXPECT_FALSE(helper->createEndstrip(nullptr, 15, 1, 10, 0, 0, nullptr, nullptr));

    // Ends that are all but square become square, which leaves the top as it is.
    const Board board = new MODEL::BaseBoard;
    ASSERT_TRUE(helper->createEndstrip(board, 6, 1.5, 100, 0.005, -3, nullptr, nullptr));
    expectSurface(*board, MODEL::E_PLANE_CAPFRONTENDSTRIP, {0.005f, 0, 0}, {0.005f, 6, 1.5}, {-1, 0, 0});
    expectSurface(*board, MODEL::E_PLANE_TOPENDSTRIP, {0, 6, 0}, {100.005f, 6, 1.5}, {0, 1, 0});
}

TEST_F(EndstripHelperTest, boardStaysOnTheFloorBelowARibbonWindowAtTheCeiling) {
    const Board board = addBoard(0);
    ASSERT_TRUE(cut(hang({476, 30, 10}, 250, 235)));
    const Window door = hang({90, 200, 10}, 57, 100);
    ASSERT_TRUE(cut(door));
    ASSERT_TRUE(close(door));

    expectBoards(0, {{12, 13, 487, 488}});
    EXPECT_NEAR(board->getWorldMin().y(), 0, 0.001);
}

TEST_F(EndstripHelperTest, needsAWallWithOneInnerFace) {
    const auto expectNone = [this](const SmartPtr<MODEL::Wall>& wall, const char* reason) {
        EXPECT_FALSE(helper->createAndAddEndstrip(wall, HEIGHT, STRENGTH, nullptr));
        EXPECT_EQ(log.takeTexts().back(), reason);
    };
    expectNone(nullptr, "Wall to create breakthrough for is null!");
    expectNone(new MODEL::Wall, "More ore less than one inner planes");
    room.wall(1)->addPlane(new MODEL::Plane(room.wall(1), MODEL::E_PLANE_INNERWALL));
    expectNone(room.wall(1), "More ore less than one inner planes");
    room.wall(0)->clearOutline();
    expectNone(room.wall(0), "An endstrip needs a length, a height and a strength");
    EXPECT_TRUE(room.plane(0, MODEL::E_PLANE_INNERWALL)->getEndStrips().empty());
}

TEST_F(EndstripHelperTest, takesOverTheBoardsOfAStoredPlan) {
    addBoard(0);
    const Opening door = makeDoor(0, 100, 200), overlapping = makeDoor(0, 150, 250),
                  next = makeDoor(0, 300, 400);
    registry->addBreakthrough(door, ground);
    registry->clear();

    registry->addFloorplan(nullptr);
    registry->addFloorplan(new MODEL::Floorplan);
    registry->addFloorplan(room.floorplan);
    expectBoards(0, {{12, 13, 100, 100}, {200, 200, 487, 488}});

    EXPECT_TRUE(registry->removeBreakthrough(next, ground));
    EXPECT_FALSE(registry->removeBreakthrough(overlapping, ground)) << "the first one keeps its place";
    expectBoards(0, {{12, 13, 100, 100}, {200, 200, 487, 488}});
    EXPECT_FALSE(registry->addBreakthrough(next, ground));
    expectBoards(0, {{12, 13, 100, 100}, {200, 200, 300, 300}, {400, 400, 487, 488}});
    EXPECT_TRUE(registry->addBreakthrough(overlapping, ground));
    EXPECT_TRUE(registry->removeBreakthrough(door, ground));
    expectBoards(0, {{12, 13, 300, 300}, {400, 400, 487, 488}});
}

TEST_F(EndstripHelperTest, registersOnlyStripsThatLieOnAFace) {
    const Board board = new MODEL::BaseBoard;
    const auto expectRefusal = [&](const std::vector<std::string>& reason) {
        EXPECT_FALSE(registry->addEndStrip(board));
        EXPECT_EQ(log.takeTexts(), reason);
    };
    expectRefusal({"Parent of endstrip is null!"});
    board->setParent(room.plane(0, MODEL::E_PLANE_INNERWALL).get());
    expectRefusal({"EndStrip has no planes!"});
    board->addPlane(new MODEL::Plane(board, MODEL::E_PLANE_INNERENDSTRIP));
    expectRefusal({"Geometry of an endstrip plane is null."});
    board->clear();
    ASSERT_TRUE(helper->createEndstrip(board, HEIGHT, STRENGTH, 100, 0, 0, nullptr, nullptr));
    EXPECT_TRUE(registry->addEndStrip(board));
    expectRefusal({});
    EXPECT_TRUE(registry->removeEndStrip(board));
    EXPECT_FALSE(registry->removeEndStrip(board));
}

} // namespace Brenlix::TOOLBOX
