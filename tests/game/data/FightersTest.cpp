// The hero of an outing and the participants of a match, set up from the server's records.
#include <gmock/gmock.h>

#include "engine/script/Machine.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Items.h"
#include "tests/game/data/tables/TablesFixture.h"

namespace game {
namespace {

using testing::ElementsAre;

// A stop as the server reports it. The hero is named by GUID alone. Of the four weapons, "old" and
// "new" compete for one place, ID 2 has a table row without an EquipType, and ID 3 has no row. The
// trains with trainType 3 match emblem types 23 and 25; the one with trainType 1 matches 24 by
// number only.
const char* const kStop = R"({
  "hero": {"heroGUID": "scout", "props": [{"id": 1, "val": 1000}, {"id": 31, "val": 20.9}, {"id": 30, "val": 100}]},
  "weapons": [{"weaponGUID": "old", "weaponID": 1, "weaponType": 2, "leftTime": 9},
              {"weaponGUID": "new", "weaponID": 1, "weaponType": 2, "leftTime": 4,
               "props": [{"id": 9, "val": 1.5}, {"id": 10, "val": 7}]},
              {"weaponGUID": "nowhere", "weaponID": 2, "weaponType": 2},
              {"weaponGUID": "unknown", "weaponID": 3, "weaponType": 2}],
  "trains": [{"trainType": 3, "trainID": 23, "level": 1}, {"trainType": 3, "trainID": 25, "level": 1},
             {"trainType": 1, "trainID": 24, "level": 1}]})";

class FightersTest : public TablesFixture {
 protected:
  // The rows are kept to the few that the expected numbers below are worked out from, so changing
  // a value here shifts those sums.
  FightersTest() {
    Give<RoleFix>(R"({"roleID": 1002})");
    Give<WeaponFix>(R"({"weaponID": 1000}, {"weaponID": 1001})");
    Give<EquipCommonFix>(R"({"ID": 1, "EquipType": 3}, {"ID": 2})");
    Give<EmblemFix>(R"({"id": 1, "EmblemType": 23, "EmblemLevel": 1, "PassiveSkillType": 8, "PassiveSkillValue": 20},
                       {"id": 2, "EmblemType": 24, "EmblemLevel": 1, "PassiveSkillType": 9, "PassiveSkillValue": 5},
                       {"id": 3, "EmblemType": 25, "EmblemLevel": 1, "PassiveSkillType": 10, "PassiveSkillValue": 150})");
    // Only item 1 has a goods value, change rule 5 and food to restore at once; each of the others
    // misses at least one of these. There is no row for item 5.
    Give<Item_6FoFix>(R"({"itemID": 1, "GoodsValue": 1, "ScoreValue": 3, "ChangeRule": 5, "RestoreFood": 10},
                         {"itemID": 2, "GoodsValue": 1, "ScoreValue": 1000, "ChangeRule": 6},
                         {"itemID": 3, "ScoreValue": 1000, "ChangeRule": 5, "RestoreFood": 1000},
                         {"itemID": 4, "GoodsValue": 1, "ScoreValue": 100, "ChangeRule": 2})");
    // The roster has to learn that "scout" is hero 1002 first, because the stop gives no hero ID.
    model::Heroes().Analysis_Heros(JsonObject::Parse(R"({"hero": {"heroID": 1002, "heroGUID": "scout"}})"));
    TakeLog();  // drops the warnings about missing icons
  }

  // Drops the kind of the items, so equal IDs of two kinds can be told apart only by their place
  // in the list.
  static std::vector<std::pair<int, int>> Counts(const std::vector<ItemNet>& items) {
    std::vector<std::pair<int, int>> counts;
    for (const ItemNet& item : items) counts.emplace_back(item.itemID, item.count);
    return counts;
  }

  const JsonObject stop = JsonObject::Parse(kStop);
};

TEST_F(FightersTest, AStopSetsTheHeroUpAnewWearsTheirArmsAndKeepsTheTrunk) {
  // The weapon is known with 50 left before the stop reports 4, which lets the last check on
  // armCurrHp tell an update from a value that was there already.
  model::Arms().UpdateArmData(WeaponNet{.weaponGUID = "new", .weaponID = 1, .weaponType = 2, .leftTime = 50}, {});
  DungeonInfo& drive = model::Dungeon();
  drive.StartDungeon("drive");
  drive.UpdateHero(stop);
  drive.heroNet->UpdateCatTrunkItems(BagOf({{6, 1, 2}}));
  // Starting and updating a second time with the same record shows what is built anew and what is
  // carried over: bonuses must not pile up, but the trunk has to stay.
  drive.StartDungeon("drive");
  drive.UpdateHero(stop);

  DungeonHeroNet& hero = *drive.heroNet;
  EXPECT_TRUE(drive.isFight);
  EXPECT_EQ(hero.RoleId, 1002);
  // 1000 from property 1, less the 20.9 percent of property 31: 1000 - 209 = 791.
  EXPECT_FLOAT_EQ(hero.UI.hpMax, 791);
  // 100 from the record and 20 from the emblem of type 23. Adding the bonus to the old hero again
  // would give 140.
  EXPECT_EQ(hero.allRoleProps[Prop_PVP::LOAD], 120) << "the second stop adds no second bonus";
  EXPECT_EQ(hero.firePower, 1.5f);
  EXPECT_EQ(hero.stoneDmg, 0) << "a training is no emblem";
  EXPECT_EQ(hero.allRoleEquips[EquipShowType::Hand].guid, "new");
  // The values cover the property numbers 0 to 9, so the weapon's property 9 is the last one and
  // its property 10, with the value 7, is left out.
  EXPECT_THAT(hero.allRoleEquips[EquipShowType::Hand].propDic.Values(), ElementsAre(0, 0, 0, 0, 0, 0, 0, 0, 0, 1.5f));
  EXPECT_EQ(hero.allRoleEquips[EquipShowType::Body].id, 3000);
  EXPECT_EQ(hero.currWeaponBag[1000].weaponState, WeaponState::UnLock);
  EXPECT_EQ(hero.currWeaponBag[1001].weaponState, WeaponState::Lock);
  // The bag has an entry for each of the four food rows, whereas the trunk below holds just the
  // one item put into it.
  EXPECT_EQ(hero.currItemBag[ItemType::Food].Size(), 4u);
  EXPECT_EQ(ItemsOf(hero.carTrunkItems).size(), 1u);
  EXPECT_EQ(model::Arms().armDataDic[ArmWeaponType::Defense]["new"].armCurrHp, 4);

  // Unlike UpdateHero, this call does not carry the old trunk over to the new hero.
  drive.UpdateHeroSingle(stop);
  EXPECT_TRUE(drive.heroNet->carTrunkItems.Empty());
}

TEST_F(FightersTest, TheTrunkNeverGoesBelowZeroAndTurnsIntoTheHaul) {
  model::Dungeon().UpdateHeroSingle(stop);
  DungeonHeroNet& hero = *model::Dungeon().heroNet;
  // Item 1 of kind 6 comes twice and adds up to 2. Kind 8 uses the same item ID, and its count
  // must stay separate.
  hero.UpdateCatTrunkItems(BagOf({{6, 1, 1}, {6, 2, 1}, {6, 3, 1}, {6, 4, 2}, {6, 5, 3}, {6, 1, 1}, {8, 1, 6}}));
  // Item 4 has 2, so taking 3 is refused with a log line and the 2 remain. Item 5 has exactly 3,
  // so it reaches zero and its entry goes.
  hero.UpdateCatTrunkItems(BagOf({{6, 4, -3}, {6, 5, -3}}));
  EXPECT_THAT(TakeLog(), ElementsAre("DungeonInfo:ItemType:Food   ItemID:4   the wrong data"));
  EXPECT_FALSE(hero.carTrunkItems[ItemType::Food].Contains(5));

  // Item 2 has the rule of another kind, 3 is worth nothing, 4 stays an item, and kind 8 has no table.
  const DungeonFinishData haul = hero.GetFinishNetData();
  // Property 31 of the stop, 20.9, without its fraction.
  EXPECT_EQ(haul.propRadiation, 20);
  EXPECT_EQ(haul.food, 20);
  // Two of item 1 at 3 points and two of item 4 at 100: 6 + 200. The 1000 points of items 2 and 3
  // do not count.
  EXPECT_EQ(haul.score, 206);
  // The two of item 1 are missing because they became 2 * 10 food; the last pair is item 1 of kind
  // 8.
  EXPECT_EQ(Counts(haul.items), (std::vector<std::pair<int, int>>{{2, 1}, {3, 1}, {4, 2}, {1, 6}}));
  EXPECT_EQ(hero.GetFinishNetData().food, 20) << "a finish that is sent again loses and doubles nothing";
  EXPECT_EQ(hero.GetFinishNetData().score, 206);
}

TEST_F(FightersTest, AParticipantCountsInFixedPointAndTakesBackEachBuffsShare) {
  const auto role = std::make_shared<RelayRoleNet>();
  // Declared before the subscription whose callback writes to it, so it is destroyed after it.
  std::vector<float> shown;
  const Subscription hud = role->UI.WeightEvent.Subscribe([&](const std::vector<float>& weights) { shown = weights; });
  role->InitAttribute({{1, 100}, {31, 20}, {30, 100}}, RoleControl::Robot);
  role->InitEquipAI(stop.Get<std::vector<WeaponPvpNet>>("weapons"));
  role->InitEmblemList(stop.Get<std::vector<TrainItemNet>>("trains"));
  // 100 less 20 percent, by the same rule as for the hero of an outing but compared as an exact
  // fixed-point number.
  EXPECT_EQ(role->UI.hpMax, FP(80));
  EXPECT_EQ(role->firePower, FP(3) / 2);
  EXPECT_EQ(role->allRoleEquips[EquipShowType::Hand].guid, "");
  EXPECT_TRUE(role->allRoleProps.Contains(Prop_PVP::stifle));

  RoleValueDataBase& load = role->allRoleProps[Prop_PVP::LOAD];
  // Each share is filed under a key, here 42 and 43, so that it can be taken back later. The flag
  // decides whether it counts at present: 120 + 3 is shown as 123, without the 1000.
  load.SetValue(42, 3, true);
  load.SetValue(43, 1000, false);
  role->SetMaxWeight(true);
  EXPECT_THAT(shown, ElementsAre(0, 123));
  // The keys are given in another order than they were set, and one of them belongs to a share
  // that did not count. The value still returns to exactly 120.
  EXPECT_TRUE(load.RemoveValueWithKey({43, 42}));
  EXPECT_EQ(load.GetValue(), FP(120));

  EquibDataBase helmet{.currHp = 10};
  FP overflow;
  // SetHp takes its argument off the current points: 10 - 4 leaves 6 and returns false. The next
  // call takes 10 from 6, returns true and reports the missing 4 as a negative overflow.
  EXPECT_FALSE(helmet.SetHp(4, overflow));
  EXPECT_TRUE(helmet.SetHp(10, overflow));
  EXPECT_EQ(overflow, FP(-4));

  RelayInfo& match = model::Relay();
  // The participant to be found stands second, so a lookup that takes the first entry instead of
  // comparing actorNr would fail.
  match.roleNets = {std::make_shared<RelayRoleNet>(), role};
  match.actorNr = role->actorNr = 2;
  EXPECT_EQ(match.RoleNetMain(), role);
  match.Initialize();
  EXPECT_FALSE(match.RoleNetMain());
}

TEST_F(FightersTest, ScriptsReachTheFightersAndMapTheirRecordsBothWays) {
  model::Dungeon().UpdateHeroSingle(stop);
  script::Machine machine;
  // One list with a single entry goes through each mapping. Parse gives 1 entry, Hatch appends
  // another and makes 2, Cover replaces them and leaves 1, and the flat Deserialize skips lists of
  // records and gives 0. The length after Hatch is taken from the JSON, which tests the way back
  // as well. The 5.0 comes from the event that SetHp raises.
  const script::Value told = machine.Evaluate(R"lua(
    local hero, told = GameData.Dynamic().netDungeonData.dungeonInfo.heroNet, {}
    hero.UI.HPEvent:Add(function(values) told[1] = values[1] end)
    hero.UI:SetHp(5)

    local list = JsonObject.Parse('{"heroID": 7, "props": [{"id": 1}]}')
    local record = JsonNet.Parse(HeroNet, list)
    JsonNet.Hatch(record, list)
    told[2] = #JsonNet.Json(record):ToTable().props
    JsonNet.Cover(record, list)
    told[3], told[4] = #record.props, #JsonNetDeserializer.Deserialize(list, HeroNet).props
    assert(not pcall(JsonNet.Cover, {}, list) and GameData.Dynamic().netClient.playerInfo.IsSalvation == false)
    return table.concat(told, " ")
  )lua");
  EXPECT_EQ(told.As<std::string>(), "5.0 2 1 0");
}

}  // namespace
}  // namespace game
