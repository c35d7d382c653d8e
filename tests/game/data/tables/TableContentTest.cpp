// The tables that ship with the game, and the checker that guards them.
#include "engine/assets/Resources.h"
#include "engine/ui/Sprite.h"
#include "game/Common.h"
#include "game/bundles/LocalManager.h"
#include "game/data/rules/Worth.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Outings.h"
#include "tests/game/data/tables/TableChecker.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using TableContent = WorldTest;

std::string Lines(const std::vector<std::string>& lines) {
  std::string text;
  for (const std::string& line : lines) text += line + "\n";
  return text;
}

TEST_F(TableContent, IsSound) {
  EXPECT_EQ(Lines(CheckTables()), "");
}

TEST_F(TableContent, IsWalkedInBothLanguagesWithoutALogLine) {
  std::vector<std::string> log;
  const Subscription listening = Log::Received().Subscribe([&](const LogLine& line) { log.push_back(line.text); });
  StaticData& data = StaticData::Current();
  const Table<BuildingFix>& buildings = data.AllStaticFix<BuildingFix>();

  for (const auto& [language, cancel, kitchen] :
       {std::tuple("ZH_CN", "取消", "厨房"), std::tuple("EN_US", "Cancel", "Kitchen"),
        std::tuple("ZH_TW", "取消", "厨房")}) {
    data.Run(LocalManager::Instance().ResetLang(language));
    RunFrames(10);
    data.ResetLang();
    for (int id = 0; id < int(TableId::Count); ++id) data.Load(TableId(id));
    data.GetItemFixData();
    data.GetBonusConfigFixData();
    data.GetAdiveFix();
    data.GetBattleBuffData();

    EXPECT_EQ(TxTExtensions::txt(TxT::panel_cancel), cancel);
    EXPECT_EQ(buildings.Get(int(BuildType::Cook))->BuildingName, kitchen);
  }
  Log::Deliver();
  EXPECT_EQ(Lines(log), "");
}

TEST_F(TableContent, PlacesBuildingsAndHeroesHaveTheirPictures) {
  const auto expectPicture = [](const std::string& path) {
    EXPECT_TRUE(ui::Sprite::Find("Pictures/" + path)) << path << ": build/quick/take-pictures takes it";
  };
  for (const auto& [id, mission] : StaticData::Current().AllStaticFix<MarchMissionFix>())
    if (!mission->MissionDesc.empty()) expectPicture(fmt::format("Large/{}", id));
  const Table<BuildingFix>& types = StaticData::Current().AllStaticFix<BuildingFix>();
  for (const auto& [id, type] : types)
    if (type->GUIIndex > 0) expectPicture(fmt::format("Buildings/{}", id));
  constexpr int kOnlyInLessons = 2;
  for (const auto& [id, level] : StaticData::Current().AllStaticFix<BuildingLvFix>())
    if (types.Get(level->BuildingId)->IsNotNeedBuild != kOnlyInLessons) expectPicture("Standing/" + level->Prefab);
  for (const auto& [id, level] : StaticData::Current().AllStaticFix<BuildingLvFix>())
    for (const auto& [seed, row] : StaticData::Current().AllStaticFix<Item_18SeFix>())
      if (level->BuildingId == int(BuildType::VegetationPool))
        expectPicture(fmt::format("Standing/{}-{}", level->Prefab, seed));
  for (const auto& [id, role] : StaticData::Current().AllStaticFix<RoleFix>())
    for (const char* pose : {"", "-won", "-lost", "-late"}) expectPicture(fmt::format("Heroes/{}{}", id, pose));
}

TEST_F(TableContent, EveryLevelChainLeadsBackToItsBuilding) {
  StaticData& data = StaticData::Current();
  for (const auto& [type, building] : data.AllStaticFix<BuildingFix>()) {
    int previous = 0;
    int number = 0;
    for (const auto* level = data.StaticFix<BuildingLvFix>(building->BuildingLvID); level;
         level = data.StaticFix<BuildingLvFix>(level->NextBuildingLvID)) {
      EXPECT_EQ(level->BuildingId, type);
      EXPECT_EQ(level->BuildingLv, ++number) << level->BuildingLvID;
      ASSERT_EQ(level->PreBuildingLvID, std::exchange(previous, level->BuildingLvID));
    }
  }
}

// The tower's level caps every other building, so a step that asks too many build points would end the game.
TEST_F(TableContent, EveryTowerLevelCanBeEarnedWithTheLevelsBelowIt) {
  StaticData& data = StaticData::Current();
  for (const auto& [id, tower] : data.AllStaticFix<BuildingLvFix>()) {
    if (BuildType(tower->BuildingId) != BuildType::SignalTower) continue;
    int points = 0;
    for (const auto& [levelId, level] : data.AllStaticFix<BuildingLvFix>()) {
      const bool onBuildList = data.StaticFix<BuildingFix>(level->BuildingId)->IsNotNeedBuild == 0;
      if (onBuildList && level->BuildingLv <= tower->BuildingLv) points += level->BuildPointPlus;
    }
    EXPECT_GE(points + tower->BuildPointPlus, tower->NeedBuildPoint) << id;
  }
}

// Several texts tell the player so.
TEST_F(TableContent, WhatIsWorkedInWorksFromSixtyPercentOfItsDurabilityUp) {
  for (const auto& [id, level] : StaticData::Current().AllStaticFix<BuildingLvFix>()) {
    const bool isWorkedIn = BuildType(level->BuildingId) != BuildType::DefenseDoor && level->LeastWorkHP > 0;
    if (isWorkedIn) {
      EXPECT_EQ(level->LeastWorkHP * 100, level->HP * 60) << level->BuildingLvName;
    }
  }
}

// The window of a searched box shows what a thing yields. If other things showed a yield, the player would leave better
// finds behind for them.
TEST_F(TableContent, PromisesAYieldOnlyOfWhatTheCrusherTakes) {
  for (const auto& [kind, items] : StaticData::Current().GetItemFixData()) {
    for (const auto& [id, item] : items)
      EXPECT_EQ(item->CrushBonusID != 0, kind == ItemType::Material_Rubbish) << item->itemName;
  }
}

// The windows show kilograms with one decimal.
TEST_F(TableContent, WeighsNothingLighterThanTheWindowsCanShow) {
  for (const auto& [kind, items] : StaticData::Current().GetItemFixData())
    for (const auto& [id, item] : items) EXPECT_TRUE(item->itemWeight == 0 || item->itemWeight >= 50) << item->itemName;
}

// Such a thing is not among what the hero has brought home, and would seem lost.
TEST_F(TableContent, SaysOfEverythingThatTurnsIntoScoreThatItDoes) {
  constexpr int kScore = 1004;
  for (const auto& [kind, items] : StaticData::Current().GetItemFixData()) {
    for (const auto& [id, item] : items) {
      const ItemInfo worth = rules::WorthAtHome(*item);
      if (worth.itemCount > 0 && worth.itemType == ItemType::Resource && worth.itemID == kScore) {
        EXPECT_THAT(item->Desc, testing::HasSubstr("At home it turns into score.")) << item->itemName;
      }
    }
  }
}

struct Damage {
  const char* name;
  std::string file;
  std::string from;
  std::string to;
  std::string fault;
};

class DamagedTables : public WorldTest, public testing::WithParamInterface<Damage> {};

TEST_P(DamagedTables, AreFound) {
  const Damage& damage = GetParam();
  std::string text = engine::Resources::ReadFile(damage.file).value();
  ASSERT_NE(text.find(damage.from), text.npos);
  AddContent(damage.file, text.replace(text.find(damage.from), damage.from.size(), damage.to));

  const std::string faults = Lines(CheckTables());
  EXPECT_NE(faults.find(damage.fault), faults.npos) << faults;
}

Damage AddedRow(const char* name, const std::string& file, const std::string& row, const std::string& fault) {
  return {name, file, "[", "[" + row + ",", fault};
}

const std::string kMail = "DataSheet/Message/Mail_Common.json";
const std::string kLoot = "DataSheet/BonusConfig_Common.json";
const std::string kChinese = "Translations_ZH_CN/Language_Common.json";

INSTANTIATE_TEST_SUITE_P(
    Checker, DamagedTables,
    testing::Values(
        AddedRow("Syntax", kMail, "{oops}", "Mail_Common.json: "),
        AddedRow("KeyTwice", kMail, R"({"mailId": 7}, {"mailId": 7})", "two rows have the key 7"),
        AddedRow("MisspeltColumn", kMail, R"({"mailId": 7, "bonusID": 1})", "row 7: there is no column bonusID"),
        AddedRow("LinkToNowhere", kMail, R"({"mailId": 7, "bonusId": 8})", "bonusId 8 is not in Bonus_Common.json"),
        AddedRow("Untranslated", kMail, R"({"mailId": 7, "mailTitle": "Hi"})", "row 7 has no mailTitle"),
        AddedRow("UnknownMaterial", "DataSheet/Buiding_Common.json",
                 R"({"BuildingID": 7, "build3Type": 15, "BuildMat3": 8})", "BuildMat3 names Material_Chip 8"),
        AddedRow("UnknownIcon", "DataSheet/Buiding_Common.json",
                 R"({"BuildingID": 7, "Atlas": "Icons", "Sprite": "unicorn"})", "no icon Icons/unicorn"),
        Damage{"UnknownFigure", "DataSheet/BuildingLv_Common.json", "Cook_2", "Cook_9",
               "row 2002: there is no file Scene/Build/Cook/Cook_9.json"},
        Damage{"UnknownGuest", "DataSheet/Guest_Common.json", "Guest_Coat", "Guest_Hat",
               "no file Character/Guest/Guest_Hat.json"},
        AddedRow("NothingToDivideBy", "DataSheet/BioLevel_Common.json", R"({"BioLevel": 7})", "Wrk must be above 0"),
        AddedRow("UnknownArm", "DataSheet/Buildings/WeaponFactory_Common.json",
                 R"({"Number": 7, "ArmType": 2, "EquipID": 8})", "EquipID 8 is not in Equipment_Common.json"),
        AddedRow("LootCell", kLoot, R"({"BonusId": 7, "SafeBonus": "6-1", "RandomBonus": "X"})", "SafeListErro:ID:7"),
        AddedRow("UnknownLoot", kLoot, R"({"BonusId": 7, "SafeBonus": "X", "RandomBonus": "6-8-1-1-50"})",
                 "RandomBonus names Food 8"),
        AddedRow("AdviceCell", "DataSheet/Message/Advice_Common.json", R"({"id": 7, "configValue": "Day"})",
                 "ErroID:7"),
        AddedRow("ConfigValue", "DataSheet/Config_Common.json", R"({"configID": 7, "valueType": "i", "value": "1.5"})",
                 "config row 7 holds '1.5'"),
        AddedRow("StrayTranslation", kChinese, R"({"id": 7, "value": "七"})", "row 7 is not in the table"),
        Damage{"TranslatedFigure", "Translations_ZH_CN/Buiding_Common.json", "1011,", R"(1011, "NumLimit": 9,)",
               "NumLimit is not a text"},
        Damage{"LostPlace", kChinese, "第{0}天", "第几天", "other places to fill"},
        Damage{"RenamedButton", kChinese, R"("记入清单")", R"("收藏")", "“记入清单” is no name"},
        Damage{"MissingText", "DataSheet/Language_Common.json", R"("id": 1012,)", R"("id": 999999,)",
               "panel_cancel (1012) is missing"},
        Damage{"MissingConfig", "DataSheet/Config_Common.json", "10021", "7", "row 10021 is missing"}),
    [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace game
