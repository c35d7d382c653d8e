// The map file, and the rounding and the order of cells on which all clients of a battle must agree.
#include "game/maps/grid/SceneMap.h"

#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using Cells = std::vector<Int2>;

class SceneMapTest : public WorldTest {
 protected:
  SceneMapTest() {
    map.OnComplete.Add([this] { ++completions; });
  }

  void Load(std::optional<std::string> text) {
    map.loader = [text](const std::string&, const std::string&) { return text; };
    map.LoadSceneMap();
  }

  void LoadGrid(int width, int depth, std::string_view nodes, std::string_view more = R"("nodeSize": 1)") {
    Load(fmt::format(R"({{"graphs": [{{"Width": {0}, "Depth": {1}, "NodesJson": "{2}", "aspectRatio": 1,
                        "unclampedSize": {{"x": {0}, "y": {1}}}, {3}}}]}})",
                     width, depth, nodes, more));
  }

  void LoadLines(std::string_view openX, std::string_view openYZ, std::string_view closed) {
    Load(fmt::format(R"({{"polylines": [{{"precision": 100,
        "OpenLines_X_Json": "{0}", "OpenLines_Y_Json": "{1}", "OpenLines_Z_Json": "{1}",
        "CloseLines_X_Json": "{2}", "CloseLines_Y_Json": "{2}", "CloseLines_Z_Json": "{2}"}}]}})",
                     openX, openYZ, closed));
  }

  Cells Asked(Int2 node, int origin, bool clockwise, bool insideOut) {
    Cells asked;
    const auto note = [&](Int2 cell) {
      asked.push_back(cell - node);
      return false;
    };
    map.IsSpiralSpace(node, 1, note, origin, clockwise, insideOut);
    return asked;
  }

  SceneMapOf<GridNode>& map = Object::Create("Map").Add<SceneMapOf<GridNode>>();
  int completions = 0;
};

TEST_F(SceneMapTest, CellsLieAroundTheCentreAndMissingOnesStayEmpty) {
  LoadGrid(3, 2, "[[1,1],[1,0]]");
  EXPECT_EQ(map.GetNodeGrid({0, 0})->nodePosition, (Vec3{-1, 0, -0.5f}));
  EXPECT_EQ(Int3Extensions::ToInt3(map.GetNodeGrid({0, 0})->nodeTSPosition), (Int3{-1000, 0, -500}));
  EXPECT_EQ(map.GetNodeGrid({1, 1})->nodeType, 0);
  EXPECT_EQ(map.GetCenterPosition({-5, 0}, {1, 1}), (Vec3{-0.5f, 0, 0}));
  EXPECT_TRUE(map.IsOnMap(2, 1));
  EXPECT_FALSE(map.GetNodeGrid({2, 1}));
  EXPECT_EQ(map.NearNode(-4, 12), (Int2{0, 1}));
  EXPECT_EQ(map.NearNode(0, 0, -1), kNoCell);
  EXPECT_FALSE(map.GetNodeGridOnMap(Vec3{9, 0, 0}));
}

TEST_F(SceneMapTest, ABorderBelongsToTheEvenCell) {
  LoadGrid(4, 2, "[]");
  EXPECT_EQ(map.GetNodeOnMap(Vec3{-1, 0, 0}), (Int2{0, 0}));
  EXPECT_EQ(map.GetNodeOnMap(Vec3{0, 0, 0.1f}), (Int2{2, 1}));
  EXPECT_EQ(map.GetNodeOnMap(FPVec3{-1, 0, 0}), (Int2{0, 0}));
  EXPECT_EQ(map.GetNodeOnMap(FPVec3{70, 0, 70}), (Int2{3, 1}));
}

TEST_F(SceneMapTest, ATurnedAndScaledGridFindsItsOwnCells) {
  LoadGrid(2, 2, "[[1,1],[1,1]]",
           R"("nodeSize": 0.5, "rotation": {"y": 90}, "isometricAngle": 30, "center": {"x": 7})");
  for (const auto& cell : map.allMap[0].cells) {
    EXPECT_EQ(map.GetNodeOnMap(cell->nodePosition), cell->Node);
    EXPECT_EQ(map.GetNodeOnMap(cell->nodeTSPosition), cell->Node);
  }
  EXPECT_LT(map.GetNodeGrid({1, 0})->nodePosition.z, map.GetNodeGrid({0, 0})->nodePosition.z);
}

TEST_F(SceneMapTest, LinesBecomeSegments) {
  LoadLines("[[0,150,300]]", "[[0,0,0]]", "[[1,2,3],[4]]");
  ASSERT_EQ(map.allSegment.size(), 2u + 3 + 1);
  EXPECT_EQ(map.allSegment[0].B.x, FP(3) / 2);
  LoadLines("[[0,1],[2,3]]", "[[0,0]]", "[[1,2]]");
  EXPECT_EQ(map.allSegment.size(), 2u);
}

TEST_F(SceneMapTest, AMissingFileCompletesAndABrokenOneDoesNot) {
  Load(std::nullopt);
  EXPECT_THROW(LoadGrid(1, 2, "[[1],[1]]"), std::exception);
  EXPECT_THROW(LoadGrid(1, 1, "[[1,1]]"), std::exception);
  EXPECT_THROW(LoadGrid(-1, 1, "[]"), std::exception);
  EXPECT_THROW(LoadLines("[[0]]", "[[0,0]]", "[]"), std::exception);
  EXPECT_EQ(completions, 1);
}

TEST_F(SceneMapTest, TheLineWalkBreaksTiesTheSameWayEverywhere) {
  const struct {
    Int2 from, to;
    Cells between;
  } cases[] = {{{0, 0}, {3, 1}, {{1, 0}, {2, 0}, {2, 1}}},
               {{0, 0}, {1, 1}, {{0, 1}}},
               {{0, 0}, {2, 2}, {{0, 1}, {1, 1}, {1, 2}}},
               {{5, 5}, {2, 4}, {{4, 5}, {3, 5}, {3, 4}}},
               {{0, 0}, {0, -3}, {{0, -1}, {0, -2}}},
               {{0, 0}, {1, 0}, {}},
               {{4, 4}, {4, 4}, {}}};
  for (const auto& c : cases) {
    Cells cells{kNoCell};
    map.GetVisibleSpace(cells, c.from, c.to);
    EXPECT_EQ(cells, c.between);
    EXPECT_EQ(map.IsVisibleSpace(c.from, c.to, [](Int2) { return false; }), c.between.empty());
  }
}

TEST_F(SceneMapTest, RingsAreSearchedInAFixedOrder) {
  LoadGrid(10, 10, "[]");
  EXPECT_EQ(Asked({5, 5}, 0, true, true),
            (Cells{{0, 0}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}}));
  EXPECT_EQ(Asked({5, 5}, 0, false, false),
            (Cells{{-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {0, 0}}));
  EXPECT_EQ(Asked({-1, 0}, 5, true, true), (Cells{{0, 0}, {1, 1}, {1, 0}}));
}

TEST_F(SceneMapTest, MillimetresPassThroughSinglePrecision) {
  EXPECT_EQ(Int3Extensions::ToTSVector({1500, 0, -250}), FPVec3::FromFloat({1.50000012f, 0, -0.25f}));
  EXPECT_EQ(Int3::FromMetres({0.0025f, 0.0035f, 0}), (Int3{2, 4, 0}));
  EXPECT_LT(Distance(Int3Extensions::GetVector3({12345, 0, -678}, 2), {12.3f, 0, -0.6f}), 1e-5f);
}

}  // namespace
}  // namespace game
