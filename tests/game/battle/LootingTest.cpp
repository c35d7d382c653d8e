// Bags, containers, pills, weapons, armour and the shop, in the truth pass.
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/EquipService.h"
#include "game/battle/rules/LiveService.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/Items.h"
#include "tests/game/battle/BattleTest.h"
#include "tests/support/PostedMessages.h"

namespace game {
namespace {

using Looting = BattleTest;
using testing::ElementsAre;
constexpr int kPainkillers = 1002, kCan = 1001;

Item_Fix& EditableItem(ItemType type, int id) {
  return const_cast<Item_Fix&>(*StaticData::Current().FindItem(type, id));
}

TEST_F(Looting, ASearchOpensTheListAndWhatIsTooHeavyStaysInIt) {
  auto& crate = GoTo<ThingStatePVPSearchList>(ada);
  const int SID = crate.goods.SID;
  bob->role().currItemBag[ItemType::Pills][kBandage].itemNum = 3;
  bob->role().currItemBag[ItemType::Fuel][kCan].itemNum = 500;
  crate.InitDeadList(*bob);
  PostedMessages panel(
      {PvP_RoleItemListPanel::Show, PvP_RoleItemListPanel::Hide, PVP_RoleShowLogPanel::ShowStringData});

  Order(ada).Use(UseType::Collect, SID);
  Tick(2);
  Walk(ada, kEast, 1);
  EXPECT_EQ(ada->state(), State::Move_Normal) << "a step breaks the search off";
  Do(ada, UseType::Collect, SID);
  ASSERT_EQ(ada->state(), State::ListItem);

  Do(ada, UseType::ListItem, ItemDeserializationData::Pack(ItemType::Pills, kBandage).index, 1);
  EXPECT_EQ(CountInBag(*ada, ItemType::Pills, kBandage), 3);
  Do(ada, UseType::AllListItem, SID);
  EXPECT_EQ(CountInBag(*ada, ItemType::Fuel, kCan), 0);
  EXPECT_EQ(crate.GetAllAndItem().size(), 1u);
  EXPECT_THAT(panel.Ids(), ElementsAre(PvP_RoleItemListPanel::Show, PvP_RoleItemListPanel::Hide,
                                       PVP_RoleShowLogPanel::ShowStringData));
}

TEST_F(Looting, NothingIsHadFromAfarOrWithoutStock) {
  const int crate = Find<ThingStatePVPSearchList>()->goods.SID, door = Find<ThingStatePVPPortal>()->goods.SID;
  auto& bush = GoTo<ThingStatePVPThorn>(cy);
  Put(bob, {12, 0, 6});
  bob->role().castItemDic[1003] = 1;
  bob->truth().currHp = 50;
  const std::pair<UseType, int> attempts[] = {
      {UseType::Collect, crate}, {UseType::AllListItem, crate},
      {UseType::Portal, door},   {UseType::UseOil, bush.goods.SID},
      {UseType::Collect, -5},    {UseType::Pills, kBandage},
      {UseType::CastHp, 1001},   {UseType::WeaponMake, 1001},
      {UseType::ThrowStone, 0},  {UseType::DropItem, ItemDeserializationData::Pack(ItemType::Fuel, kCan).index}};
  for (const auto& [use, id] : attempts) EXPECT_LE(Do(bob, use, id, 1), 2) << EnumName(use);
  Do(cy, UseType::UseOil, bush.goods.SID);

  EXPECT_EQ(bob->position(), (FPVec3{12, 0, 6}));
  EXPECT_EQ(bob->truth().currItemWeight, 0);
  EXPECT_EQ(Hp(bob), 50);
  EXPECT_FALSE(bush.burnData.inBurn || Find<ThingStatePVPPickDrop>());

  cy->role().castItemDic[1003] = 1;
  Do(cy, UseType::UseOil, bush.goods.SID);
  EXPECT_TRUE(bush.burnData.inBurn);
  EXPECT_EQ(cy->role().castItemDic[1003], 0);
}

TEST_F(Looting, ASearchEndsWithNothingForAPlayerWhoHasMovedAway) {
  const int crate = GoTo<ThingStatePVPSearchList>(bob).goods.SID;
  Order(bob).Use(UseType::Collect, crate);
  Tick(2);
  ASSERT_EQ(bob->state(), State::SearchItem);
  Put(bob, {12, 0, 6});
  Finish(bob);
  EXPECT_EQ(bob->state(), State::Idle_Normal);
}

TEST_F(Looting, TheBandageSlotCountsNoOtherPill) {
  PostedMessages slot({PvP_RoleUseItemTip::ShowBandage});
  ASSERT_TRUE(Give(ada, ItemType::Pills, kPainkillers, 3));
  EXPECT_THAT(slot.Ids(), testing::IsEmpty());
  ASSERT_TRUE(Give(ada, ItemType::Pills, kBandage, 1));
  EXPECT_THAT(slot.Ids(), testing::SizeIs(1));
}

TEST_F(Looting, ADroppedStackGoesToOneOfTwoPlayersAndIsNeverDoubled) {
  const int cans = ItemDeserializationData::Pack(ItemType::Fuel, kCan).index;
  Put(ada, {10, 0, 8});
  Give(ada, ItemType::Fuel, kCan, 5);
  SetValue(ada, Prop_PVP::LOAD, 1);
  Do(ada, UseType::DropItem, cans, 1);
  EXPECT_FALSE(Find<ThingStatePVPPickDrop>()) << "an overloaded bag has refused";

  Do(ada, UseType::DropItem, cans, 5);
  const int stack = GoTo<ThingStatePVPPickDrop>(bob).goods.SID;
  GoTo<ThingStatePVPPickDrop>(cy);
  Order(cy).Use(UseType::Collect, stack);
  Do(bob, UseType::Collect, stack);
  EXPECT_EQ(CountInBag(*bob, ItemType::Fuel, kCan), 5);
  EXPECT_EQ(CountInBag(*cy, ItemType::Fuel, kCan) + CountInBag(*ada, ItemType::Fuel, kCan), 0);
  EXPECT_EQ(cy->state(), State::Idle_Normal);
}

TEST_F(Looting, APillCountsOnlyWhenItIsEatenToTheEnd) {
  Give(bob, ItemType::Pills, kBandage, 1);
  bob->truth().currHp = 10;
  Order(bob).Use(UseType::Pills, kBandage);
  Tick(5);
  Walk(bob, kNorth, 1);
  Tick(100);
  EXPECT_EQ(Hp(bob), 10);

  EXPECT_LT(Do(bob, UseType::Pills, kBandage), 60);
  Tick(100);
  EXPECT_EQ(CountInBag(*bob, ItemType::Pills, kBandage), 0);
  const Item_Fix& bandage = *StaticData::Current().FindItem(ItemType::Pills, kBandage);
  const float healed = Hp(bob) - 10;
  EXPECT_THAT(bandage.Desc, testing::StartsWith(fmt::format("{} health ", healed)));
}

TEST_F(Looting, ABoughtTonicWorksWhileThePlayerWalksAndOnlyOneAtATime) {
  auto& shop = GoTo<ThingStatePVPShop>(bob);
  const int stock = shop.shopData[1001];
  for (int status : {BuyItemInfo::kPaid, 500}) {
    auto purchase = std::make_shared<BuyItemInfo>();
    std::tie(purchase->actorNr, purchase->status, purchase->itemID, purchase->count, purchase->shopID) =
        std::tuple(bob->number(), status, 1001, 2, shop.goods.SID * 10000 + 1);
    relayWord.push_back(purchase);
  }
  Tick();
  EXPECT_EQ(shop.shopData[1001], stock - 2);

  bob->truth().currHp = 10;
  Do(bob, UseType::CastHp);
  Do(bob, UseType::CastHp);
  Walk(bob, -kNorth, 100);
  const PVPCastItemFix& tonic = *StaticData::Current().StaticFix<PVPCastItemFix>(1001);
  EXPECT_NEAR(Hp(bob), 10 + tonic.recover * tonic.time / 100, 1);
  EXPECT_EQ(bob->role().castItemDic[1001], 1);
}

TEST_F(Looting, APlayerWhoCannotDrinkIsToldWhy) {
  PostedMessages feed({PVP_RoleShowLogPanel::ShowStringHaveCD});
  const auto drink = [&] {
    feed.all.clear();
    Do(ada, UseType::CastHp);
    return feed.all.size();
  };
  EXPECT_EQ(drink(), 1u) << "there is none";
  ada->role().castItemDic[1001] = 2;
  EXPECT_EQ(drink(), 1u) << "there is no need";
  ada->truth().currHp = 10;
  EXPECT_EQ(drink(), 0u);
  EXPECT_EQ(drink(), 1u) << "one is working";
  EXPECT_EQ(ada->role().castItemDic[1001], 1);
}

TEST_F(Looting, AWeaponIsMadeOfAllItsMaterialsMendedAndPutAway) {
  WeaponFix& pipe = *StaticData::Current().AllStaticFix<WeaponFix>().Get(1001);
  std::tie(pipe.mat0, pipe.mat0Need, pipe.mat1, pipe.mat1Need, pipe.mat2Need) = std::tuple(1001, 1, 1001, 1, 0);
  Give(ada, ItemType::Material_Battle, 1001, 1);
  Do(ada, UseType::WeaponMake, 1001);
  EXPECT_EQ(ada->weaponInHand(), 1000) << "two slots name the one material";

  Give(ada, ItemType::Material_Battle, 1001, 1);
  Do(ada, UseType::WeaponMake, 1001);
  EXPECT_EQ(ada->weaponInHand(), 1001);
  EXPECT_EQ(ada->truth().currItemWeight, 0);

  ada->truth().bagWeaponCurrHp = pipe.maxHp - pipe.singleTimeRepair - 1;
  Give(ada, ItemType::Material_Battle, pipe.repair0, 5 * pipe.repairNeed0);
  Do(ada, UseType::WeaponRepair, 1001);
  EXPECT_EQ(ada->truth().bagWeaponCurrHp, pipe.maxHp);
  EXPECT_EQ(CountInBag(*ada, ItemType::Material_Battle, pipe.repair0), 3 * pipe.repairNeed0);

  for (int next : {1000, 1001}) {
    Do(ada, UseType::WeaponUse, ada->weaponInHand());
    EXPECT_EQ(ada->weaponInHand(), next);
  }
}

TEST_F(Looting, WeaponsAndArmourAreTakenFromTheGroundAndTheOldOnesStayThere) {
  constexpr int kWoodenBat = 1001;  // a brick has the same number
  bob->role().InitEquip_Teach(kWoodenBat);
  Service<ComposeService>().ChangeWeapon(*bob, kWoodenBat);
  Do(bob, UseType::Collect, GoTo<ThingStatePVPArms>(bob).goods.SID);
  EXPECT_EQ(Service<ComposeService>().GetWeaponType(*bob), WeaponCommonType::Axe);
  Do(bob, UseType::Collect, Find<ThingStatePVPArms>()->goods.SID);
  EXPECT_EQ(bob->weaponInHand(), kWoodenBat);
  EXPECT_EQ(bob->truth().currArmsNum, 0);

  const int piece = GoTo<ThingStatePVPEquip>(bob).thingEquipID;
  const EquibTypeEnum slot = StaticData::Current().StaticFix<EquipFix>(piece)->EquibType;
  Service<EquipService>().ChangeEquip(*bob, piece, 5);
  Do(bob, UseType::Collect, Find<ThingStatePVPEquip>()->goods.SID);
  EXPECT_GT(bob->role().currEquibHp[slot].currHp, 5);
  ASSERT_TRUE(Find<ThingStatePVPEquip>());
  Do(bob, UseType::Collect, Find<ThingStatePVPEquip>()->goods.SID);
  EXPECT_EQ(bob->role().currEquibHp[slot].currHp, 5);

  FP felt;
  EXPECT_TRUE(Service<EquipService>().SetEquipDamage(*bob, slot, 20, felt));
  EXPECT_EQ(felt, 20);
  EXPECT_FALSE(Service<EquipService>().SetEquipDamage(*bob, slot, 20, felt)) << "it has broken";
}

TEST_F(Looting, TheLastBatteryOfTheLighthouseEndsTheMatch) {
  Begin(GameSceneID::PVP_Pharos_Tns);
  match.currBatteryNum = 1;
  auto* lighthouse = Find<ThingStatePVPPharos>();
  Put(bob, lighthouse->quadTrans.position + kWest * 2);
  // Not every search yields a battery.
  for (int search = 0; search < 50 && match.currBatteryNum > 0; ++search)
    Do(bob, UseType::Collect, lighthouse->goods.SID);
  EXPECT_TRUE(Service<LiveService>().gameOver);
  EXPECT_EQ(bob->truth().scoreData.value().rank, 1);
}

TEST_F(Looting, TheBagBecomesTheResultByEachItemsRule) {
  using enum ItemChangeRule;
  const struct {
    ItemChangeRule rule;
    bool dead;
    int score, fuel, listed, left;
  } cases[] = {
      {None, false, 6, 0, 0, 0},     {None, true, 0, 0, 0, 0},   {Misc, true, 6, 0, 3, 0},
      {Spoils, false, 6, 0, 3, 0},   {Spoils, true, 0, 0, 0, 3}, {Live_Fuel, false, 6, 30, 0, 0},
      {Live_Fuel, true, 0, 0, 0, 3}, {Fuel, true, 6, 30, 0, 0},  {Live_Food, false, 0, 0, 0, 3},
  };
  auto& can = static_cast<Item_12FuFix&>(EditableItem(ItemType::Fuel, kCan));
  can.ScoreValue = 2;
  can.RestoreFuel = 10;
  for (const auto& each : cases) {
    Begin(GameSceneID::PVP_Fuel_Hsp);
    can.ChangeRule = each.rule;
    Give(bob, ItemType::Fuel, kCan, 3);
    bob->truth().isDead = each.dead;
    for (int twice = 0; twice < 2; ++twice) Service<ItemService>().SetPlayerScore(*bob);
    const RelayRoleNet& role = bob->role();
    EXPECT_EQ(std::tuple(role.score, role.fuel, int(role.allItem.size()), CountInBag(*bob, ItemType::Fuel, kCan)),
              std::tuple(each.score, each.fuel, each.listed, each.left))
        << EnumName(each.rule) << (each.dead ? ", dead" : "");
  }
}

}  // namespace
}  // namespace game
