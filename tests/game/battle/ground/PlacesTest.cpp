// The twelve plans, checked against the rules that they were drawn by, and the errors that a broken plan reports.
#include <gmock/gmock.h>

#include <set>

#include "engine/assets/Resources.h"
#include "game/battle/monsters/Monster.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/places/PlaceScenery.h"
#include "game/battle/rules/MonsterService.h"
#include "tests/support/Battles.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

class PlacesTest : public WorldTest, public testing::WithParamInterface<GameSceneID> {
 protected:
  PlacesTest() {
    const int players = int(BattlePlace::Load(GetParam())->sceneData.playerPositions.size());
    FillMatch(match, GetParam(), players, 1);
    battle.emplace(GetParam(), match);
    battle->Start();
  }

  // Reachable returns the cells to which a player can walk from the first start, through portals and from island to
  // island.
  std::set<const GridNodePVP*> Reachable() {
    const PVPSceneMap& map = *battle->map;
    std::vector<const GridNodePVP*> open{map.GetNodeGridOnMap(battle->contexts.player.GetEntities()[0]->position())};
    for (const BattlePlace::Island& island : battle->place->islands)
      if (island.landing) open.push_back(map.GetNodeGridOnMap(*island.landing));
    std::set<const GridNodePVP*> reached;
    while (!open.empty()) {
      const GridNodePVP* cell = open.back();
      open.pop_back();
      if (cell->nodeType == 0 || cell->typeLock || !reached.insert(cell).second) continue;
      for (const Int2 step : {Int2{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) open.push_back(map.GetNodeGrid(cell->Node + step));
      if (const auto* portal = dynamic_cast<ThingStatePVPPortal*>(cell->thingPortal.Get()))
        open.push_back(map.GetNodeGridOnMap(battle->goods->allThingStatePortal.Get(portal->targetID)->portalPosition));
    }
    return reached;
  }

  RelayInfo match;
  std::optional<BattleWorld> battle;
};

TEST_P(PlacesTest, EverythingHasItsRowAndCanBeReachedOnceThornsAndBoxesAreGone) {
  SceneGoods& goods = *battle->goods;
  for (const ThingWrapper& record : goods.allThing)
    EXPECT_TRUE(record.modelName.empty() || Resources::ReadFile(record.modelRoot + record.modelName + ".json"));
  for (const auto& thing : goods.allThingState)
    EXPECT_NE(dynamic_cast<ThingStatePVP&>(*thing).thingName, "") << thing->name << " has no row in DataSheet/Thing";
  for (const ThingGoods* container : goods.gPackage.ItemsType(GoodsType::ThingSearchList))
    EXPECT_TRUE(container->valuable) << "row " << container->id;
  for (const int sid : goods.allCanBreakbleThing.Keys()) goods.RemoveThingState(sid);

  std::set<const void*> inReach;
  const std::set<const GridNodePVP*> reached = Reachable();
  for (const GridNodePVP* cell : reached) {
    for (const Ref<IQuadTrigger>& trigger : cell->triggers) {
      const auto& thing = dynamic_cast<ThingStatePVP&>(*trigger);
      if (thing.goods.type == GoodsType::ThingSpecial ||
          ToolsUtil::ContainDistance(cell->nodeTSPosition, thing.quadTrans.position, thing.distanceToAction))
        inReach.insert(&thing);
    }
  }
  for (const auto& thing : goods.allThingState) EXPECT_TRUE(!thing || inReach.contains(thing.get())) << thing->name;
  for (const PlayerEntity* player : battle->contexts.player.GetEntities())
    EXPECT_TRUE(reached.contains(battle->map->GetNodeGridOnMap(player->position())));
  for (const CharacterWrapper& monster : goods.allCharacter) {
    EXPECT_TRUE(reached.contains(battle->map->GetNodeGridOnMap(monster.Position())));
    EXPECT_TRUE(Service<MonsterService>().GetLevelFix(monster.id, 1));
  }
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

TEST_P(PlacesTest, RoutesLieOnFreeGroundAndEveryTrunkLeavesTheLoop) {
  for (const auto& line : battle->map->lines) {
    for (const auto& point : line->points) {
      const GridNodePVP* cell = battle->map->GetNodeGridOnMap(point->pos);
      EXPECT_EQ(cell->nodeType, 1) << cell->ToString();
      EXPECT_TRUE(!point->next || ToolsUtil::GetDistance(point->pos, point->next->pos) < FP(401) / 100);
    }
    const Waypoint& first = *line->points[0];
    EXPECT_EQ(first.loop && first.loop->line->lineType == WaypointLineType::Loop,
              line->lineType == WaypointLineType::Trunk);
  }
}

TEST_P(PlacesTest, TheSceneryHasModelsAndCoversEveryBlockedCell) {
  const PlaceDrawing& drawing = battle->place->drawing;
  const PlaceScenery scenery(drawing);
  std::set<std::string> models;
  std::set<std::pair<int, int>> standing;
  for (const PlaceScenery::Piece& piece : scenery.pieces) {
    models.insert(piece.model);
    if (!piece.isFloor) standing.insert({RoundToInt(piece.at.x), RoundToInt(piece.at.z)});
  }
  for (const std::string& model : models) EXPECT_TRUE(Resources::ReadFile("Models/" + model + ".json")) << model;
  for (const PlaceArea& area : drawing.areas) {
    area.EachCell([&](Int2 cell, char sign) {
      const Int2 spot = area.SpotOf(cell);
      EXPECT_TRUE(std::string_view("#%|").find(sign) == std::string_view::npos || standing.contains({spot.x, spot.y}));
    });
  }
}

TEST_P(PlacesTest, TheMonstersKeepOutOfWallsForAMinute) {
  for (int group = 1; group <= 11; ++group) Service<MonsterService>().CreateSpawnMonster(group);
  for (int frame = 1; frame <= 900; ++frame) {
    battle->Reconcile({.frameNum = frame});
    for (MonsterEntity* monster : battle->contexts.monster.GetEntities()) {
      const GridNodePVP* cell = battle->map->GetNodeGridOnMap(monster->body->quadTrans.position);
      ASSERT_TRUE(cell->nodeType == 1 && !cell->typeLock) << cell->ToString();
    }
  }
  for (PlayerEntity* player : battle->contexts.player.GetEntities())
    EXPECT_FALSE(player->Get<PlayTameComponent>().attakerMonster) << "bitten while standing at the start";
}

INSTANTIATE_TEST_SUITE_P(All, PlacesTest, testing::ValuesIn(BattlePlace::All()),
                         [](const auto& info) { return std::to_string(int(info.param)); });

using PlanTest = WorldTest;

TEST_F(PlanTest, AFaultIsNamedWithItsPlace) {
  const std::string head = "scene 12\nset park\nmiddle 1,1\n";
  const std::pair<std::string, const char*> faults[] = {
      {head + "area main at 0 0\n@..\n.?.", "Test:6:2: '?' is not in the legend"},
      {head + "area main at 0 0\n@..\n.M.", "Test:6:2: 'M' is not in this set"},
      {head + "area main at 0 0\n@$.\n...", "Test:5:2: '$' needs 2 by 1 cells"},
      {head + "area main at 0 0\n@.1", "Test:5:3: '1' is no pair"},
      {head + "area main at 0 0\n@.^", "Test: the header lacks \"thorns\""},
      {head + "area main at 0 0\n...", "Test: nobody can start anywhere"},
      {head + "area main at 0 x\n@..", "Test:4: area: \"x\" is no whole number"},
      {head + "area main at 0 0\n\n@..", "Test:4: area: no rows follow"},
      {head + "loop 0,0 2\narea main at 0 0\n@..", "Test:4: loop: \"2\" is no point"},
      {"set moon\narea main at 0 0\n@", "Test:1: set: the legend has no such set"}};
  for (const auto& fault : faults)
    EXPECT_THAT([&] { BattlePlace::Read("Test", fault.first); },
                testing::ThrowsMessage<PlanError>(testing::StrEq(fault.second)));
}

TEST_F(PlanTest, WithoutAreaKeysTheRowsFollowTheFirstEmptyLine) {
  const Plan plan = Plan::Read("Stop", "// a remark\nname Last  petrol\n\n//.\n.\n", {.signs = "/."});
  EXPECT_EQ(plan.Get("name").Rest(), "Last petrol");
  EXPECT_EQ(plan.areas.at(0).rows, (std::vector<std::string>{"//.", ".  "}));
}

TEST_F(PlanTest, ARoomIsRicherItsPortalsLeadToEachOtherAndNorthIsUp) {
  const auto place = BattlePlace::Read("Test",
                                       "scene 15\nset park\nmiddle 1,0\nrich 1\nholds t 3302\nzone 9 5>4\n"
                                       "area main at 10 20\nc1@\n@#t\n\nroom 1 at 40 0 Cellar\nc1t");
  std::vector<std::tuple<int, int, int>> things;
  for (const ThingWrapper& thing : place->things) things.emplace_back(thing.id, thing.positionX, thing.positionZ);
  EXPECT_EQ(things, (decltype(things){{3001, 1000, 2100},
                                      {1501, 1100, 2100},
                                      {3302, 1200, 2000},
                                      {3101, 4000, 0},
                                      {1511, 4100, 0},
                                      {3302, 4200, 0}}));
  EXPECT_EQ(place->sceneData.playerPositions, (std::vector<Int3>{{1000, 0, 2000}, {1200, 0, 2100}}));
  EXPECT_EQ(place->sceneData.worldCenter, (FPVec3{11, 0, 21}));
  EXPECT_EQ(place->sceneData.thirdTarget, 4);
}

}  // namespace
}  // namespace game
