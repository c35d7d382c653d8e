// The registry of things, their timers, and the loot that they hand out.
#include "engine/physics/CharacterController.h"
#include "game/battle/goods/BonusService.h"
#include "game/battle/rules/RandomService.h"
#include "game/battle/scripted/ThingStatePVE.h"
#include "tests/game/battle/ground/GroundTest.h"

namespace game {
namespace {

using SceneGoodsTest = GroundTest;

TEST_F(SceneGoodsTest, EveryRecordTakesASerialNumberWhateverIsWrongWithIt) {
  SceneGoods goods("Test");
  std::string file = R"([{"id": 999, "type": 206, "precision": 10, "positionX": 15},
                         {"id": 5, "type": 204, "precision": 100},
                         {"id": 77, "type": 207, "precision": 0, "positionZ": 250},
                         {"id": 77, "type": 207, "precision": 100},
                         {"id": 21, "type": 280, "precision": 100, "extraId": "first"},
                         {"id": 1, "type": 5, "precision": 100}])";
  goods.loader = [&](const std::string&, const std::string&) { return file; };
  goods.ThingCheck = [](const ThingWrapper& record) { return record.id != 5; };
  int completions = 0;
  goods.Attach(SceneGoodsType::ThingStatePVP, [&] {
    ++completions;
    goods.Attach(SceneGoodsType::ThingStatePVP);
  });
  EXPECT_EQ(goods.allThingState.size(), 5u);
  EXPECT_EQ(goods.Find<ThingStatePVPSearchList>(1)->quadTrans.position.x, FP(3) / 2);
  EXPECT_EQ(goods.allThingStatePortal.Get(77)->portalPosition.z, FP(5) / 2);
  EXPECT_EQ(TakeComplaints().size(), 2u);

  file = "[{";
  goods.Attach(SceneGoodsType::ThingStatePVP, [&] { ++completions; });
  EXPECT_EQ(completions, 2);
  EXPECT_EQ(TakeComplaints().size(), 1u);

  goods.RemoveThingStateDelay(5);
  goods.RemoveThingStateDelay(5);
  goods.SyncFrame();
  for (const int sid : {0, 5, 6}) EXPECT_FALSE(goods.GetThingState(sid));
  for (const int aid : {200'999'999, 207'001'501, 211'000'005, 281'000'000, -211'001'001})
    EXPECT_FALSE(goods.AddThingStatePVP(aid, {}, {})) << aid;
  EXPECT_EQ(goods.AddThingStatePVP(211'001'001, {}, {})->goods.SID, 6);
}

TEST_F(SceneGoodsTest, ABrokenPatrolRouteIsNone) {
  CharacterWrapper record;
  record.patrolPoints = "1250.0.-300,1500.0.-300";
  EXPECT_EQ(record.GetPatrolPoints(), (std::vector<Int3>{{1250, 0, -300}, {1500, 0, -300}}));
  for (const char* broken : {"1.2", "1.2.x", "1.2.3,"}) {
    record.patrolPoints = broken;
    EXPECT_TRUE(record.GetPatrolPoints().empty()) << broken;
    EXPECT_EQ(TakeComplaints().size(), 1u) << broken;
  }
}

TEST_F(SceneGoodsTest, ThornsOpenTheWayByTimeByFireOrByBlowsThatIrradiate) {
  Draw("\n#^#^#^#\n@.....@");
  const Ref<ThingStatePVPThorn> cut = Things().allThornThing[1], burnt = Things().allThornThing[2],
                                left = Things().allThornThing[3];
  const GridNodePVP& gap = *battle->map->GetNodeGridOnMap(cut->currPos());
  EXPECT_EQ(gap.type, PVPGridNodeT::Obstacle);
  cut->Hurt(*ada, 1000);
  cut->Hurt(*ada, 1000);
  EXPECT_EQ(ada->Value(Prop_PVP::RADIATION), cut->returnRadiation);
  EXPECT_EQ(TicksUntil([&] { return !cut; }), 2);
  EXPECT_EQ(gap.type, PVPGridNodeT::Normal);

  burnt->StartBurn(FP(1) / 2);
  EXPECT_EQ(TicksUntil([&] { return !burnt->burnData.inBurn; }), 91);  // six seconds
  EXPECT_NEAR(burnt->currHp.ToFloat(), 60, 0.2);
  burnt->StartBurn(1);
  EXPECT_EQ(TicksUntil([&] { return !burnt; }), 32);
  EXPECT_EQ(TicksUntil([&] { return !left; }), 1819 + 2 - 125);
}

TEST_F(SceneGoodsTest, ABoxBreaksOnceAndWhatItLeavesBarsNothing) {
  Draw("\n#x#\n@.@");
  auto& box = *Things().Find<ThingStatePVPDropBox>(1);
  for (int blow = 0; blow < 4; ++blow) box.Hurt(*ada, 10);
  EXPECT_EQ(Things().allThingState.size(), 2u);
  EXPECT_FALSE(Things().allCanBreakbleThing[1]);
  const auto* spilt = Things().Find<ThingStatePVPSearchList>(2);
  EXPECT_TRUE(spilt->goods.valuable);
  EXPECT_EQ(battle->map->GetNodeGridOnMap(spilt->quadTrans.position)->type, PVPGridNodeT::Normal);
  EXPECT_THAT(battle->map->GetNodeGridOnMap(ada->position())->thingOthers, testing::ElementsAre(spilt));
}

TEST_F(SceneGoodsTest, AFindThatIsTooHeavyGivesOnlyTheRestNextTime) {
  Draw("\n.p.\n@.@");
  auto& find = *Things().Find<ThingStatePVPPick>(1);
  find.thingBonusID = 1001;  // six wood of 400 g and four iron of 500 g, for sure
  SetValue(ada, Prop_PVP::LOAD, 3000);
  for (int attempt = 0; attempt < 2; ++attempt) {
    EXPECT_FALSE(Service<BonusService>().SendBonusItem(*ada, find));
    Give(ada, ItemType::Material_Chip, 1001, -1);
  }
  EXPECT_TRUE(Service<BonusService>().SendBonusItem(*bob, find));
  const auto count = [](PlayerEntity* player, int id) { return CountInBag(*player, ItemType::Material_Chip, id); };
  EXPECT_EQ((std::array{count(ada, 1001), count(ada, 1002), count(bob, 1001), count(bob, 1002)}),
            (std::array{4, 0, 0, 4}));
  EXPECT_EQ(Service<RandomService>().goods.draws, 2);
}

TEST_F(SceneGoodsTest, TakingAllTakesTheBestFirstAndLeavesWhatDoesNotFit) {
  Draw("\n.c.\n@.@");
  auto& crate = *Things().Find<ThingStatePVPSearchList>(1);
  const SearchListData rubble{ItemType::Material_Rubbish, 1003, 1}, steel{ItemType::Material_Chip, 3001, 3};
  crate.searchListDic.Clear();
  loot::Add(crate.searchListDic, rubble);
  loot::Add(crate.searchListDic, steel);
  SetValue(ada, Prop_PVP::LOAD, 2500);
  Service<BonusService>().GetAllPoolItem(*ada, 1);
  Service<BonusService>().GetPoolItem(*ada, 1, rubble.itemType, rubble.itemId);
  EXPECT_EQ(CountInBag(*ada, steel.itemType, steel.itemId), 3);
  EXPECT_EQ(crate.GetAllAndItem(), std::vector{rubble});
}

TEST_F(SceneGoodsTest, ALairWakesForAnyHumanOnEveryClient) {
  Draw("\n.oo...................\n.oom..................\n...................@.@", "lairs wake");
  EXPECT_TRUE(Monsters().empty());
  ASSERT_FALSE(bob->isMain());
  Put(bob, {10, 0, 1});
  EXPECT_TRUE(Monsters().empty());
  Put(bob, {8, 0, 1});
  Put(ada, {7, 0, 0});
  EXPECT_EQ(Monsters().size(), 1u);
  EXPECT_FALSE(Things().GetThingState(1));
}

TEST_F(SceneGoodsTest, PackagesMergeStacksWithinTheirBounds) {
  const auto stack = [](int id, int count) {
    return std::make_shared<ItemGoods>(id, GoodsType::ItemMaterial_Chip, count);
  };
  ItemGoodsPackage mine, other;
  mine.PutInItemGoods(stack(1001, 2));
  mine.PutInItemGoods(stack(1006, ItemGoods::NUMBERMAX - 1));
  for (const int id : {1001, 1002, 1006}) other.PutInItemGoods(stack(id, 3));
  EXPECT_EQ(mine.DevourPackage(&other).size(), 3u);
  EXPECT_TRUE(other.isAllEmpty());
  EXPECT_FALSE(mine.GetItemGoods(115'001'006)->Plus(2));
  EXPECT_TRUE(mine.TakeOutItemGoods(stack(1006, 0)));
  EXPECT_EQ(mine.weight(), 5 * 400 + 3 * 500);
}

TEST_F(SceneGoodsTest, AThingOnTheEnginesCollidersKnowsWhenThePlayerStandsInIt) {
  const auto* heap =
      dynamic_cast<ThingStatePVEGarbageList*>(Things().AddThingStatePVE(212'003'004, {50, 0, 0}, Vec3::Forward()));
  ASSERT_TRUE(heap);
  EXPECT_FALSE(heap->isEmpty);
  Object& player = Object::Create("Player");
  player.tag = "Player";
  player.SetPosition({50, 0, 0});
  player.Add<CharacterController>();
  EXPECT_TRUE(RunUntil([&] { return heap->inTrigger && Things().hasTriggers; }, 1));
  Things().RemoveThingState(heap->goods.SID);
  EXPECT_FALSE(Things().hasTriggers);
}

}  // namespace
}  // namespace game
