// Which things and players each cell knows, the paths between cells, and what stops a step.
#include "engine/core/Json.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/framework/MessageIds.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

// Builds small maps from rows of text and asks PVPSceneMap about them without a running battle.
// Figures are filed in cells by ColliderArrive, ColliderMove and ColliderLeave, things by
// ColliderEnter and ColliderExit; the tests then count cells with CellsThat or ask for paths,
// sight and steps. Many positions lie so close to an edge that a radius or a short step just
// reaches it, so small changes to the numbers can turn an answer round.
FPVec3 Spot(float x, float z) {
  return FPVec3::FromFloat({x, 0, z});
}

// The transform must stay declared before the body, because members are built in that order and
// the body is given the transform.
struct Figure {
  explicit Figure(FPVec3 at, float radius = 0.3f) : body(transform, FP::FromFloat(radius)) { transform.position = at; }

  TSTransformQuad transform;
  TSColliderQuadSphere body;
};

// Writes down each ring as one character, so that a single comparison checks both the number and
// the order of entries and exits.
struct Bell : ThingStatePVP {
  void OnQuadTriggerEnter(TSColliderQuad&) override { heard += '+'; }
  void OnQuadTriggerExit(TSColliderQuad&) override { heard += '-'; }

  std::string heard;
};

class BattleMapTest : public WorldTest {
 protected:
  // Row z of the text is the cells' z, and the middles of cells lie on whole metres.
  static AllGraphNodeData File(const std::vector<std::string>& rows) {
    const int width = int(rows[0].size()), depth = int(rows.size());
    std::vector<std::vector<int>> nodes(width);
    // The rows come z first, but the nodes are wanted x first, so each column is gathered across
    // all rows, which must be equally long. A '#' becomes 0 and any other character 1.
    for (int x = 0; x < width; ++x)
      for (const std::string& row : rows) nodes[x].push_back(row[x] != '#');
    // With a width of 3 the centre is at x 1 and the graph spans -0.5 to 2.5, which puts the
    // middles at 0, 1 and 2.
    return {.graphs = {{.Width = width,
                        .Depth = depth,
                        .NodesJson = ToJsonText(WriteNested(nodes)),
                        .unclampedSize = {float(width), float(depth)},
                        .center = {(width - 1) / 2.0f, 0, (depth - 1) / 2.0f},
                        .aspectRatio = 1,
                        .nodeSize = 1}}};
  }

  static AllGraphNodeData Field(int side) { return File(std::vector(side, std::string(side, '.'))); }

  static AllGraphNodeData WithWalls(AllGraphNodeData file, std::string x, std::string z) {
    // A precision of 10 makes the numbers tenths of a metre: x "[[34,34]]" with z "[[0,40]]" is a
    // wall at x 3.4 from z 0 to z 4. Each inner list is one line of joined points.
    file.polylines.push_back({.precision = 10,
                              .OpenLines_X_Json = x,
                              .OpenLines_Y_Json = x,
                              .OpenLines_Z_Json = z,
                              .CloseLines_X_Json = "[]",
                              .CloseLines_Y_Json = "[]",
                              .CloseLines_Z_Json = "[]"});
    return file;
  }

  int CellsThat(FunctionRef<bool(const GridNodePVP&)> test) const {
    return int(
        std::ranges::count_if(map.allMap[0].cells, [&](auto& it) { return test(static_cast<GridNodePVP&>(*it)); }));
  }

  PVPSceneMap map;
  std::vector<Int2> path;
};

TEST_F(BattleMapTest, WallsAreFiledOverFramesAndThenTheSceneIsTold) {
  // The line runs to and fro between (0, 0) and (1, 1), so its 301 points give 300 segments that
  // all touch cell {0, 0}.
  std::string line = "[[0";
  for (int i = 0; i < 300; ++i) line += i % 2 ? ",0" : ",10";
  map.allData = WithWalls(Field(3), line + "]]", line + "]]");
  map.Analysis();
  PostedMessages posted({PVPSceneCheck::SceneMapReady, PVPSceneCheck::NodeCollisionReady});
  Object::Create("Scene").Add<Component>().Run(map.RegistSegment());
  RunFrames(2);
  // Of the 300 segments the cell holds 256. Two frames are enough for that, but the messages must
  // wait for the third.
  EXPECT_EQ(map.GetNodeGrid({0, 0})->segments.size(), 256u);
  EXPECT_TRUE(posted.all.empty());
  RunFrames(1);
  EXPECT_EQ(posted.Ids(), (std::vector<MsgId>{51029, 51030}));
}

TEST_F(BattleMapTest, AFigureIsKnownAroundItsCellAndRingsTriggersOnlyAtTheirEdge) {
  map.Load(Field(9));
  Bell bell;
  bell.goods = ThingGoods(1, GoodsType::PVPShop);
  bell.quadTrans.position = {5, 0, 4};
  // A radius of 0.6 crosses the cell's sides, 0.5 from its middle, but not its corners, about 0.71
  // away. That makes the cell and its four neighbours, 5 in all.
  TSColliderQuadSphere trigger(bell.quadTrans, FP(6) / 10);
  trigger.isTrigger = true;
  map.ColliderEnter(trigger);
  EXPECT_EQ(CellsThat([](auto& cell) { return !cell.thingOthers.empty(); }), 5);

  Figure figure({3, 0, 4});
  map.ColliderArrive(Int2{3, 4}, figure.body);
  // Only the cells passed to ColliderMove change here, while the figure's transform stays put.
  // Each move must take the old cells' entries away, so that the 3 by 3 block stays at 9.
  for (int x = 3; x < 7; ++x) {
    map.ColliderMove(Int2{x, 4}, Int2{x + 1, 4}, figure.body);
    EXPECT_EQ(CellsThat([&](auto& cell) { return !cell.colliders.empty(); }), 9);
    EXPECT_EQ(map.GetNodeGrid({x + 2, 5})->colliders.size(), 1u);
  }
  // The trigger fills cells 4 to 6 of this row: the step into 4 rings once, 5 and 6 are quiet, and
  // the step into 7 rings the exit. The block around the figure does not ring, or the bell would
  // be heard on arrival.
  EXPECT_EQ(bell.heard, "+-");

  // The cell named must be the one the figure was last moved to, so that its whole block is
  // cleared.
  map.ColliderLeave(Int2{7, 4}, figure.body);
  map.ColliderExit(trigger);
  EXPECT_EQ(
      CellsThat([](auto& cell) { return cell.colliders.size() + cell.triggers.size() + cell.thingOthers.size() > 0; }),
      0);
}

TEST_F(BattleMapTest, ASolidThingFreesItsCellsButForThoseBesideAWall) {
  map.Load(WithWalls(Field(5), "[[34,34]]", "[[0,40]]"));
  TSTransformQuad place;
  place.position = Spot(2.5f, 2);
  // The box spans x 1.55 to 3.45 and z 1.55 to 2.45, so it locks cells {2, 2} and {3, 2}. The wall
  // at x 3.4 runs through the second, which therefore stays an obstacle when the box is gone.
  TSColliderQuadBox box(place, FPVec3::FromFloat({1.9f, 1, 0.9f}));
  map.ColliderEnter(box);
  EXPECT_EQ(CellsThat([](auto& cell) { return cell.typeLock; }), 2);
  map.ColliderExit(box);
  EXPECT_EQ(map.GetNodeGrid({2, 2})->type, PVPGridNodeT::Normal);
  EXPECT_EQ(map.GetNodeGrid({3, 2})->type, PVPGridNodeT::Obstacle);
}

TEST_F(BattleMapTest, APathLeadsRoundAWallToACellBesideTheEnd) {
  map.Load(File({".......", "...#...", "...#...", "...#...", "...#..."}));
  ASSERT_EQ(map.GetPathList(path, {1, 3}, {6, 3}), PVPSceneMap::kFound);
  // The path is listed from the end back to the start and contains neither of them.
  EXPECT_EQ(path, (std::vector<Int2>{{5, 2}, {4, 1}, {3, 0}, {2, 1}, {2, 2}}));
  EXPECT_EQ(CellsThat([](auto& cell) { return cell.type == PVPGridNodeT::Target; }), 0);
  EXPECT_FALSE(map.CanVisibleSpace({1, 3}, {6, 3}));
  // Cell {3, 3} is itself blocked: only what lies before the end hinders the view. The same holds
  // for the easy move to {3, 1} below.
  EXPECT_TRUE(map.CanVisibleSpace({1, 3}, {3, 3}));
  EXPECT_FALSE(map.CanEasyMove({2, 0}, {4, 1}));
  EXPECT_TRUE(map.CanEasyMove({2, 0}, {3, 1}));
}

TEST_F(BattleMapTest, ASearchThatFailsSaysWhyAndLeavesNoMarks) {
  std::vector<std::string> rows(20, std::string(40, '.'));
  // Two walls cut the map from edge to edge at x 4 and x 6, and the next two lines shut cell {0,
  // 0} in behind its three neighbours.
  for (std::string& row : rows) row[4] = row[6] = '#';
  rows[0].replace(0, 2, ".#");
  rows[1].replace(0, 2, "##");
  map.Load(File(rows));
  // The first end is 16 cells away and is not even searched for. From {2, 10} the search runs out
  // of cells before the wall at x 4, while from {10, 10} the wide east side lets it leave its
  // window first. Neighbours have no cell between them to make a path.
  const struct {
    Int2 start, end;
    int result;
  } cases[] = {{{10, 10}, {26, 10}, PVPSceneMap::kNotSearched}, {{2, 5}, {0, 0}, PVPSceneMap::kEnclosed},
               {{10, 10}, {2, 10}, PVPSceneMap::kLeftWindow},   {{2, 10}, {10, 10}, PVPSceneMap::kNoPath},
               {{10, 10}, {11, 10}, PVPSceneMap::kNoPath},      {{0, 0}, {2, 5}, PVPSceneMap::kEnclosed}};
  map.ResetSearch();
  for (const auto& it : cases) {
    // The path starts out filled, so that finding it empty shows that a failure clears it.
    path = {{1, 1}};
    EXPECT_EQ(map.GetPathList(path, it.start, it.end), it.result);
    EXPECT_TRUE(path.empty());
    EXPECT_EQ(CellsThat([](auto& cell) { return cell.type == PVPGridNodeT::Target; }), 0);
  }
  EXPECT_EQ(TakeComplaints().size(), 1u);

  // Five of the six cases above count as searches, all but the one that was not searched. Four
  // more succeed before the next is refused, which makes nine since ResetSearch.
  int searches = 5;
  while (map.GetPathList(path, {10, 10}, {14, 10}) == PVPSceneMap::kFound) ++searches;
  EXPECT_EQ(searches, 9);
}

TEST_F(BattleMapTest, BlockedCellsTurnAStepAlongAnAxis) {
  map.Load(File({"....#", "....#", "..#.#", "....#", "#####"}));
  // The slide keeps the axis that is still free, as along the wall at x 4, and is zero in a corner
  // or outside the map. At (1.1, 1.1) only the diagonal cell {2, 2} is blocked: equal shares turn
  // the step along x, and a larger z share turns it along z.
  const struct {
    FPVec3 at, towards;
    bool blocked;
    Int2 slide;
  } cases[] = {{Spot(3.1f, 0.5f), {1, 0, 1}, true, {0, 1}},   {Spot(3.1f, 3.1f), {1, 0, 1}, true, {0, 0}},
               {Spot(1.1f, 1.1f), {1, 0, 1}, true, {1, 0}},   {Spot(1.1f, 1.1f), {1, 0, 2}, true, {0, 1}},
               {Spot(1.1f, 1.1f), {-1, 0, 1}, false, {0, 0}}, {Spot(-3, 0), {1, 0, 0}, true, {0, 0}}};
  for (const auto& it : cases) {
    Figure figure(it.at);
    Int2 slide;
    bool turn = false;
    EXPECT_EQ(map.CehckStaticCollision(figure.body, it.towards, FP(1) / 5, slide, turn), it.blocked);
    EXPECT_EQ(slide, it.slide);
  }
}

TEST_F(BattleMapTest, WallsAndBodiesTurnAStepAlongThemselves) {
  map.Load(WithWalls(Field(12), "[[20,50,50]]", "[[20,20,50]]"));
  Figure other({9, 0, 9});
  map.ColliderArrive(Int2{9, 9}, other.body);
  TSTransformQuad place;
  place.position = {2, 0, 9};
  TSColliderQuadBox crate(place);
  map.ColliderEnter(crate);

  const auto walls = &PVPSceneMap::CehckPolylineCollision, bodies = &PVPSceneMap::CehckDynamicCollision;
  // The wall goes from (2, 2) to (5, 2) and up to (5, 5). At its end the expected slide is the way
  // plus the unit vector pointing off the end: (-0.6, 0.8) + (0, -1) = (-0.6, -0.2), normalized. A
  // figure that overlaps another at 8.7 may still walk away from it.
  const struct {
    decltype(walls) test;
    FPVec3 at, towards;
    bool blocked;
    Vec3 slide;
  } cases[] = {{walls, Spot(3, 1.6f), Spot(-0.6f, 0.8f), true, {-1, 0, 0}},
               {walls, Spot(3, 1.6f), Spot(0, 1), true, {}},
               {walls, Spot(3, 1.6f), Spot(0, -1), false, {}},
               {walls, Spot(2, 1.6f), Spot(-0.6f, 0.8f), true, Vec3{-0.6f, 0, -0.2f}.Normalized()},
               {walls, Spot(4.9f, 1.6f), Spot(0.6f, 0.8f), true, {1, 0, 0}},
               {bodies, Spot(8.3f, 9), Spot(0.8f, 0.6f), true, {0, 0, 1}},
               {bodies, Spot(8.7f, 9), Spot(-1, 0), false, {}},
               {bodies, Spot(2, 8.1f), Spot(-0.6f, 0.8f), true, {-1, 0, 0}}};
  for (const auto& it : cases) {
    SCOPED_TRACE(&it - cases);
    Figure figure(it.at);
    FPVec3 slide;
    EXPECT_EQ((map.*it.test)(figure.body, it.towards, FP(1) / 5, slide, 0), it.blocked);
    EXPECT_LT((slide.ToFloat() - it.slide).Length(), 1e-4f);
  }
}

// The truth pass may put players into a crate when their commands come late.
TEST_F(BattleMapTest, AFigureInsideACrateMayLeaveItAndNoneWalksIntoOne) {
  map.Load(Field(12));
  TSTransformQuad place;
  place.position = {6, 0, 6};
  TSColliderQuadBox crate(place, {4, 1, 1});
  map.ColliderEnter(crate);
  // The crate covers x 4 to 8 and z 5.5 to 6.5. From z 4.9 a figure of radius 0.3 reaches 5.2, and
  // a step of 0.02 is free; from 5.19 it reaches 5.49, and the same step north would touch.
  const struct {
    const char* where;
    FPVec3 at;
    const char* open;  // the free directions: north, east, south, west
  } cases[] = {{"before its long side", Spot(7, 4.9f), "xxxx"}, {"leaning on it", Spot(7, 5.19f), " xxx"},
               {"a little inside", Spot(7, 5.3f), " xxx"},      {"with the centre inside", Spot(7, 5.6f), " xxx"},
               {"right in the middle", Spot(6, 6), "xxxx"},     {"past a corner", Spot(8.1f, 5.4f), " xx "},
               {"near its end", Spot(7.9f, 6), "xxx "}};
  // The order must match the characters of open, since the loop writes one for each way.
  const FPVec3 ways[] = {{0, 0, 1}, {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}};
  for (const auto& it : cases) {
    Figure figure(it.at);
    FPVec3 slide;
    std::string open;
    for (const FPVec3 way : ways)
      open += map.CehckDynamicCollision(figure.body, way, FP::FromFloat(0.02f), slide, 0) ? ' ' : 'x';
    EXPECT_EQ(open, it.open) << it.where;
  }
}

TEST_F(BattleMapTest, AStoneIsStoppedByAnyBodyButTheOneSparedAndTheOneThatIsGone) {
  map.Load(Field(5));
  // The thrower is held by pointer so that he can be destroyed while the cells still have him
  // filed, without a ColliderLeave.
  auto thrower = std::make_unique<Figure>(FPVec3{2, 0, 2});
  map.ColliderArrive(Int2{2, 2}, thrower->body);
  Figure stone({2, 0, 2});
  TSColliderQuad* hit = nullptr;
  EXPECT_FALSE(map.TSQuadMove(stone.body, Spot(0.25f, 0), hit));
  EXPECT_EQ(hit, &thrower->body);
  EXPECT_TRUE(map.TSQuadMove(stone.body, Spot(0.25f, 0), hit, [&](auto* it) { return it == &thrower->body; }));
  thrower.reset();
  EXPECT_TRUE(map.TSQuadMove(stone.body, Spot(0.25f, 0), hit));
  // The refused move left the stone where it was, so the two that succeeded add up to 2 + 0.25 +
  // 0.25.
  EXPECT_EQ(stone.transform.position, Spot(2.5f, 2));
  // This move would end at x 4.5, the very edge of the field, and is refused with no body there.
  EXPECT_FALSE(map.TSQuadMove(stone.body, {2, 0, 0}, hit));
}

}  // namespace
}  // namespace game
