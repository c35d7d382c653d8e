#include "engine/core/Format.h"
#include "game/data/tables/rows/AllRows.h"
#include "tests/game/data/tables/TablesFixture.h"

namespace game {
namespace {

using TableIndexes = TablesFixture;

TEST_F(TableIndexes, ItemsAreJoinedSortedAndCheckedOnce) {
  const std::string icon = R"("atlasName": "Icons", "iconName": "wood")";
  Give<Item_14RuFix>(R"({"itemID": 1, "itemType": 14, "order": 5, )" + icon + R"(},
                        {"itemID": 2, "itemType": 14, "order": 1, )" +
                     icon + R"(},
                        {"itemID": 3, "itemType": 15, "order": 5, )" +
                     icon + "}");
  Give<Item_24CDFix>(R"({"itemID": 9, "itemType": 24, "atlasName": "Icons", "iconName": "unicorn"})");

  const ItemIndex& items = data.GetItemFixData();
  EXPECT_EQ(items.Size(), 31u);
  EXPECT_EQ(items.Keys().back(), ItemType::Other);
  EXPECT_FALSE(items.Contains(ItemType::Darg));
  EXPECT_EQ(items.Find(ItemType::Material_Rubbish)->Keys(), (std::vector{2, 1, 3}));
  EXPECT_EQ(TakeLog(), (Lines{"错误类型：Material_Rubbish，3", "错误图标：CD，9，Icons，unicorn"}));

  EXPECT_TRUE(data.ItemStaticFix(14, 3));
  EXPECT_TRUE(data.FindItem(ItemType::CD, 9));
  for (int type : {24, 8, 0, -1, 50}) EXPECT_FALSE(data.ItemStaticFix(type, 9)) << type;

  EXPECT_EQ(&data.GetItemFixData(), &items);
  Translate<Item_24CDFix>(R"({"itemID": 9, "itemName": "唱片"})");
  data.ResetLang();
  EXPECT_EQ(data.GetItemFixData().Find(ItemType::CD)->Get(9)->itemName, "唱片");
  EXPECT_EQ(items.Find(ItemType::CD)->Get(9)->itemName, "") << "the old index keeps the old rows";
  const std::weak_ptr<Item_Fix> old = items.Find(ItemType::CD)->Get(9);
  data.ResetLang();
  EXPECT_TRUE(old.expired()) << "but not for ever";
  EXPECT_EQ(TakeLog(), Lines{});
}

std::string Written(const std::vector<BonusConfigData>& list) {
  std::string text;
  for (const BonusConfigData& entry : list)
    text += entry.isEmpty
                ? Format("(empty {0})", entry.weight)
                : Format("({0} {1} {2}..{3} {4})", entry.type, entry.id, entry.minNum, entry.maxNum, entry.weight);
  return text;
}

TEST_F(TableIndexes, LootCellsDropWhatIsMalformedAndEndAtAMarker) {
  const struct {
    std::string safe, random, lists;
    Lines log;
  } cases[] = {
      {"6-1001-1-3,X,6-1002-1-1", "NULL", "(Food 1001 1..3 0)|", {}},
      {" +6 -1-1-2-99", "EMPTY-40,7-2001-1-2-60", "(Food 1 1..2 0)|(empty 40)(Water 2001 1..2 60)", {}},
      {"", "x,EMPTY,7-1-1-1-5", "|(Water 1 1..1 5)", {"SafeListErro:ID:1", "RandomErro:ID:1", "RandomErro:ID:1"}},
      {"6-1--1-3,6-2-1-1", "7-1-1-1", "(Food 2 1..1 0)|", {"SafeListErro:ID:1", "RandomErro:ID:1"}},
      {"6-99999999999-1-1", "X-1", "|", {"SafeListErro:ID:1"}},
  };
  for (const auto& test : cases) {
    Give<BonusConfigFix>(R"({"BonusId": 1, "SafeBonus": ")" + test.safe + R"(", "RandomBonus": ")" + test.random +
                         "\"}");
    data.ResetLang();
    const auto row = data.GetBonusConfigFixData().Get(1);
    EXPECT_EQ(Written(row->safeList) + "|" + Written(row->randomList), test.lists);
    EXPECT_EQ(TakeLog(), test.log) << test.safe;
  }
}

TEST_F(TableIndexes, ARewardEndsAtItsFirstEmptySlotAndKeepsItsFirstLanguage) {
  Give<BounsDataFix>(
      R"({"bonusID": 1, "bonusDesc": "Gift", "item1Type": 6, "item1ID": 10, "item1Count": 2, "item3ID": 30})");
  Give<BonusConfigFix>(R"({"BonusId": 4, "SafeBonus": "X", "RandomBonus": "X", "RandomMin": 3, "RandomMax": 1})");
  const auto& items = data.GetBounsFixData_Items().Get(1)->items;
  ASSERT_EQ(items.size(), 1u);
  EXPECT_EQ(items[0].itemCount, 2);

  Translate<BounsDataFix>(R"({"bonusID": 1, "bonusDesc": "礼物"})");
  data.ResetLang();
  EXPECT_EQ(data.GetBounsFixData().Get(1)->bonusDesc, "礼物");
  EXPECT_EQ(data.GetBounsFixData_Items().Get(1)->bonusDesc, "Gift");

  data.GetBonusConfigFixData();
  EXPECT_EQ(TakeLog(), Lines{"RandomDataErro:4"});
}

TEST_F(TableIndexes, AdviceCellsBecomeConditions) {
  Give<AdviceFix>(R"({"id": 1, "configValue": " DayCheck -3-10,ItemCheck_Id-15-1001-2-7-99,38-4-5,PASS-a"},
                     {"id": 2, "configValue": "BuildStateCheck_HP,BuildStateCheck_HP-1-2,39,-1"},
                     {"id": 3, "configValue": "ItemCheck_Id-1-2-3,daycheck-1-1,HavestCheck"},
                     {"id": 4})");
  const Table<AdviceFix>& advice = data.GetAdiveFix();
  const std::string third = "ErroID:3--ItemCheck_Id-1-2-3,daycheck-1-1,HavestCheck";
  EXPECT_EQ(TakeLog(), (Lines{third, third, "ErroID:4--"}));
  data.ResetLang();

  const auto& conditions = advice.Get(1)->adviceList;
  ASSERT_EQ(conditions.size(), 4u);
  const auto& day = dynamic_cast<DayCheckAdviceData&>(*conditions[0]);
  EXPECT_EQ(std::tuple(day.type, day.judge, day.judgeValue),
            std::tuple(AdviceType::DayCheck, JudgeType::GreaterThanOrEqual, 10));
  const auto& item = dynamic_cast<ItemCheckIdAdviceData&>(*conditions[1]);
  EXPECT_EQ(std::tuple(item.itemType, item.itemID, item.judge, item.judgeValue),
            std::tuple(ItemType::Material_Chip, 1001, JudgeType::LessThan, 7));
  EXPECT_EQ(dynamic_cast<RoleAllAttributeCheckAdviceData&>(*conditions[2]).judgeValue, 5);
  EXPECT_EQ(conditions[3]->type, AdviceType::PASS);

  EXPECT_TRUE(advice.Get(2)->adviceList.empty());
  ASSERT_EQ(advice.Get(3)->adviceList.size(), 1u);
  EXPECT_TRUE(dynamic_cast<HavestCheckAdviceData*>(advice.Get(3)->adviceList[0].get()));
}

TEST_F(TableIndexes, ArmsAreMarkedAgainAfterALanguageChange) {
  EXPECT_EQ(data.GetArmFix().Keys(), (std::vector{ArmWeaponType::Weapon, ArmWeaponType::Defense}));

  Give<WeaponCommonFix>(R"({"ID": 1, "Name": "Bat"})");
  Give<EquipCommonFix>(R"({"ID": 1, "Name": "Boots", "armWeaponType": 1})");
  data.ResetLang();
  for (const auto& [kind, arms] : data.GetArmFix()) {
    EXPECT_EQ(arms.Get(1)->armWeaponType, kind);
    EXPECT_EQ(arms.Get(1)->Name, kind == ArmWeaponType::Weapon ? "Bat" : "Boots");
  }
}

TEST_F(TableIndexes, GroupsStandInTheOrderOfTheirFirstRow) {
  Give<BadgeFixedData>(R"({"id": 9, "type": 3}, {"id": 5, "type": 1}, {"id": 2, "type": 3})");
  Give<EmblemFix>(R"({"id": 1, "EmblemType": 21}, {"id": 2, "EmblemType": 1})");
  EXPECT_EQ(data.GetBadgeFixData().Keys(), (std::vector{BadgeType::Speed, BadgeType::Hp}));
  EXPECT_EQ(data.GetBadgeFixData().Find(BadgeType::Speed)->Keys(), (std::vector{9, 2}));
  EXPECT_EQ(data.GetEmblemFixData().Keys(), (std::vector{EmblemType::Build_Cook, EmblemType::Hp}));
}

TEST_F(TableIndexes, BuffCellsAreParsed) {
  Give<BattleBuffFix>(
      R"({"buffId": 2015, "buffMutex_Str": "X,5003,oops,3001", "potency": "a/1/1/1,Null,0/1/-0.5/1,1/1/nan/1"},
                         {"buffId": 3001, "potency": "X"})");
  data.GetBattleBuffData();
  const std::string potency = "ErroId:2015,String:a/1/1/1,Null,0/1/-0.5/1,1/1/nan/1";
  EXPECT_EQ(TakeLog(), (Lines{"ErroId:2015,String:X,5003,oops,3001", potency, potency, "ErroId:3001,String:"}));

  data.ResetLang();
  const auto buff = data.GetBattleBuffData().Get(2015);
  EXPECT_EQ(buff->buffType, BuffGroupType::Electric_2);
  ASSERT_EQ(buff->buffMutexData.size(), 1u);
  EXPECT_EQ(buff->buffMutexData[0].group, BuffGroupType::Corrode_1);
  ASSERT_EQ(buff->paramaData.size(), 1u);
  EXPECT_EQ(buff->paramaData[0].targetValue, FP(-1) / FP(2));
  EXPECT_TRUE(buff->paramaData[0].desWhenRemove);
}

TEST_F(TableIndexes, TheFirstNoiseAndAttackWinButTheLastOrderAndWorkLevel) {
  Give<RoleNoiseFix>(R"({"noiseID": 8, "noiseLevel": 2}, {"noiseID": 7, "noiseLevel": 2})");
  Give<RoleAtkAnimFix>(R"({"id": 100199, "atkType": 2}, {"id": 100102, "atkType": 2})");
  Give<OemMissionFixed>(
      R"({"id": 2, "characterID": 1002, "bonusNum": 3}, {"id": 1, "characterID": 1002, "bonusNum": 5})");
  Give<WorkLevelFixData>(R"({"id": 2, "level": 4}, {"id": 1, "level": 4})");
  EXPECT_EQ(data.GetNoiseFix().Get(RoleNoiseState::Level_Two)->noiseID, 8);
  EXPECT_EQ(data.GetRoleAtkAnimFix().Find(1001)->Get(RoleAnimAtkType::BatLight)->id, 100199);
  EXPECT_EQ(data.GetOemBonusNumFromRoleId(1002), 5);
  EXPECT_EQ(data.GetOemBonusNumFromRoleId(1003), 0);
  EXPECT_EQ(data.GetWorkLevelDataFromLevel(4)->id, 1);
  EXPECT_EQ(data.GetWorkLevelDataFromLevel(5), nullptr);
}

TEST_F(TableIndexes, SmallLookups) {
  Give<ShopItemFix>(R"({"TradeID": 7, "ShopID": 2})");
  EXPECT_TRUE(data.GetItemByShopID(2, 7));
  EXPECT_FALSE(data.GetItemByShopID(1, 7));

  Give<HandBookFix>(R"({"HandBookID": 30}, {"HandBookID": 10}, {"HandBookID": 20})");
  EXPECT_EQ(data.GetHandBookList().front()->HandBookID, 10);
  EXPECT_EQ(data.GetHandBookList().back()->HandBookID, 30);

  Give<SensitiveWordsFix>(R"({"WordIndex": 1, "words": "Admin"})");
  EXPECT_TRUE(data.CheckSensitiveWords("TheAdmin1"));
  EXPECT_FALSE(data.CheckSensitiveWords("admin"));
  EXPECT_EQ(data.GetTeachUIString(1), "");

  Give<BuildNpcTalkFix>(R"({"roleId": 1, "wordStr1": "Hello"})");
  EXPECT_EQ(data.GetTalkFix().Get(1)->talkList.size(), 10u);
  Translate<BuildNpcTalkFix>(R"({"roleId": 1, "wordStr1": "你好"})");
  data.ResetLang();
  EXPECT_EQ(data.GetTalkFix().Get(1)->talkList.at(1), "你好");
}

}  // namespace
}  // namespace game
