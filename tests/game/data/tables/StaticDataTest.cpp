/*
 * Tests how design tables are loaded, cached, translated and read, both from C++ and from scripts.
 * Most cases supply JSON rows for a row type, query the tables directly or through the config and
 * text helpers, and then compare the values. The reads counter shows when a table file is looked
 * up, and the captured log shows which problems are reported without an exception. The last two
 * cases build rows by hand and need no tables at all.
 */
#include "engine/script/Machine.h"
#include "game/data/scripted/StaticDataURL.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/UIPanelData.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Texts.h"
#include "game/framework/Configs.h"
#include "tests/game/data/tables/TablesFixture.h"

namespace game {
namespace {

using DesignTables = TablesFixture;

TEST_F(DesignTables, LoadOnceOnDemandInFileOrder) {
  Give<StoryFix>(R"({"id": 30, "nextId": -1, "unknown": [1]}, {"id": 10, "talkValue": "Hello"}, {"id": 20})");
  // Supplying rows reads nothing; the first query does.
  EXPECT_EQ(reads, 0);

  // The keys come in file order, 30 before 10, so a sorted container would fail here.
  EXPECT_EQ(data.AllStaticFix<StoryFix>().Keys(), (std::vector{30, 10, 20}));
  EXPECT_EQ(data.StaticFix<StoryFix>(10)->talkValue, "Hello");
  // Only row 30 sets nextId, so row 10 shows the default for an absent column.
  EXPECT_EQ(data.StaticFix<StoryFix>(10)->nextId, 0);
  EXPECT_EQ(data.StaticFix<StoryFix>(11), nullptr);
  EXPECT_EQ(reads, 1);

  // No rows were given for LogFix. The first query looks for the file and the second is answered
  // from the remembered empty table, so reads goes from 1 to 2 and not to 3.
  EXPECT_TRUE(data.AllStaticFix<LogFix>().Empty());
  EXPECT_EQ(data.StaticFix<LogFix>(1), nullptr);
  EXPECT_EQ(reads, 2) << "a missing file is not looked for again";
}

TEST_F(DesignTables, ABrokenFileThrowsAndIsTriedAgain) {
  // The four inputs are JSON that is cut off, a repeated id, a repeated id followed by a good row,
  // and a row that is no object. Each must throw, and none may leave a half-filled table behind
  // for the next attempt.
  for (const char* rows : {R"({"id": )", R"({"id": 1}, {"id": 1})", R"({"id": 1}, {"id": 1}, {"id": 2})", "5"}) {
    Give<StoryFix>(rows);
    EXPECT_THROW(data.AllStaticFix<StoryFix>(), std::runtime_error) << rows;
  }
  Give<StoryFix>(R"({"id": 1})");
  EXPECT_EQ(data.AllStaticFix<StoryFix>().Size(), 1u);
}

TEST_F(DesignTables, ALanguageChangeRefillsTheSameTableWithNewRows) {
  Give<StoryFix>(R"({"id": 2, "nextId": 1, "talkValue": "Two"}, {"id": 1, "talkValue": "One"})");
  const Table<StoryFix>& table = data.AllStaticFix<StoryFix>();
  // This row is held across the language change to show below that reloading puts new rows in the
  // table and leaves old ones as they were.
  const auto kept = table.Get(2);

  // The translation has a row 3 that the table lacks and no row 1. Row 3 is ignored, row 2 changes
  // only its text and keeps nextId 1, and row 1 stays in English.
  Translate<StoryFix>(R"({"id": 3, "talkValue": "三"}, {"id": 2, "talkValue": "二"})");
  data.ResetLang();

  EXPECT_EQ(reads, 2) << "unused tables stay unread";
  // Callers may keep a reference to the table, so a reload has to refill the same object.
  EXPECT_EQ(&data.AllStaticFix<StoryFix>(), &table);
  EXPECT_EQ(table.Keys(), (std::vector{2, 1}));
  EXPECT_EQ(table.Get(2)->talkValue, "二");
  EXPECT_EQ(table.Get(2)->nextId, 1);
  EXPECT_EQ(table.Get(1)->talkValue, "One");
  EXPECT_EQ(kept->talkValue, "Two");
}

TEST_F(DesignTables, ABrokenReloadLosesNoRows) {
  Give<StoryFix>(R"({"id": 1, "talkValue": "One"})");
  data.AllStaticFix<StoryFix>();

  // A broken translation costs one log line and does not throw; a broken base file, further down,
  // does throw. In both cases the rows already loaded must survive.
  Translate<StoryFix>("{oops");
  data.ResetLang();
  EXPECT_EQ(TakeLog().size(), 1u);

  Give<StoryFix>("{oops");
  EXPECT_THROW(data.ResetLang(), std::runtime_error);
  EXPECT_EQ(data.StaticFix<StoryFix>(1)->talkValue, "One");
}

TEST_F(DesignTables, StartOverOnceDropped) {
  const Ref<StaticData> first = &data;
  EXPECT_TRUE(world.FindByName("[StaticData]")->IsKept());
  StaticData::Drop();
  // The second Drop finds nothing to drop and must do no harm.
  StaticData::Drop();
  EXPECT_FALSE(first);
  EXPECT_FALSE(world.FindByName("[StaticData]"));
  // Asking for the current instance after a drop creates a new one.
  EXPECT_EQ(StaticData::Current().Owner().name, "[StaticData]");
}

TEST_F(DesignTables, TheRegistryKnowsFilesByRowType) {
  EXPECT_EQ(StaticDataURL::GetValue("Item_14RuFix"), "ItemDataBase/14Rubbish_Common .json");
  // Files are numbered in the order of their declaration, so the index after MarchMissionFix
  // belongs to MarchInfoFix.
  EXPECT_EQ(StaticDataURL::GetFieldName(StaticDataURL::GetFieldIndex("MarchMissionFix") + 1), "MarchInfoFix");
  EXPECT_EQ(StaticDataURL::GetFieldName(StaticDataURL::FieldsLength()), std::nullopt);
  EXPECT_EQ(StaticDataURL::GetValue("Nothing"), std::nullopt);
  // Only the unknown name is logged; the index one past the end gives nullopt silently.
  EXPECT_EQ(TakeLog(), Lines{"Nothing"});
}

TEST_F(DesignTables, ConfigValuesAreReadOnlyAsTheirOwnType) {
  // The space before -15 is deliberate: leading blanks are accepted in a number.
  Give<ConfigFix>(R"({"configID": 10103, "valueType": "i", "value": " -15"},
                     {"configID": 1, "valueType": "f", "value": "0.25"},
                     {"configID": 2, "valueType": "I", "value": "7"},
                     {"configID": 3, "valueType": "i", "value": "7.5"},
                     {"configID": 4, "value": "7"})");
  EXPECT_EQ(ConfigExtensions::Value<int>(Config::NightSweepingRobotCD), -15);
  // Both enumerators lead to the single row 10103.
  EXPECT_EQ(ConfigExtensions::Value<int>(Config::PVERandomSearchDoorNum), -15);
  EXPECT_EQ(data.ConfigData<float>(Config(1)), 0.25f);
  EXPECT_EQ(data.ConfigData<std::string>(Config(2)), "7");
  // A config without a row reads as zero, while a row of the wrong type throws.
  EXPECT_EQ(data.ConfigData<int>(Config::InitHopeVal), 0);
  // As int, row 1 fails because it is a float, row 2 because of its capital letter, row 3 because
  // 7.5 is not whole, and row 4 because it has no type.
  for (int key : {1, 2, 3, 4}) EXPECT_THROW(data.ConfigData<int>(Config(key)), std::runtime_error) << key;
  EXPECT_THROW(data.ConfigData<std::string>(Config(4)), std::runtime_error);
}

TEST_F(DesignTables, ConfigAssetsAreKeptButMissesAreNot) {
  Configs& configs = Configs::Manager();
  EXPECT_EQ(configs.GetData<UIPanelData>("Late"), nullptr);
  EXPECT_EQ(configs.Load("", TypeOf<UIPanelData>()), nullptr);

  // The file appears only after the first request has failed. If that miss were remembered, the
  // next request would still return null.
  AddContent("Configs/Late.json", R"({"outerTaskOpenTime": 2})");
  const auto late = configs.GetData<UIPanelData>("Late");
  ASSERT_TRUE(late);
  EXPECT_EQ(late->outerTaskOpenTime, 2);
  // The JSON does not set this field, so it keeps the default of its type.
  EXPECT_EQ(late->PVP16_SmallMapSize.x, 512);
  EXPECT_EQ(configs.GetData<UIPanelData>("Late"), late);
  // The asset called Late is a UIPanelData, so asking for it as another type finds nothing.
  EXPECT_EQ(configs.GetData<ItemInfo>("Late"), nullptr);
  EXPECT_TRUE(configs.GetData<UIPanelData>());
  EXPECT_EQ(TakeLog(), Lines{});
}

TEST_F(DesignTables, TextsComeFromTwoTablesOrFallBackToTheirName) {
  EXPECT_EQ(TxTExtensions::String(0), "");
  EXPECT_EQ(TxTExtensions::txt(TxT::null_null), "null_null");
  EXPECT_EQ(reads, 0);

  // Numbers below 1000 are looked up in this table and the others in LanguageFix, so the misplaced
  // row 1000 is never shown.
  Give<Language_WaFix>(R"({"id": 999, "value": "warning"}, {"id": 1000, "value": "misplaced"})");
  Give<LanguageFix>(R"({"id": 1000, "value": "main"}, {"id": 1012}, {"id": 1035, "value": "{1} min {0:D2} s"})");
  EXPECT_EQ(TxTExtensions::String(999), "warning");
  EXPECT_EQ(TxTExtensions::String(1000), "main");
  // A row without a value gives an empty text. A missing row gives the enumerator's name, or the
  // bare number if there is no enumerator.
  EXPECT_EQ(TxTExtensions::txt(TxT::panel_cancel), "");
  EXPECT_EQ(TxTExtensions::txt(TxT::login_load), "login_load");
  EXPECT_EQ(TxTExtensions::txt(TxT(4321)), "4321");
  // Places are filled by number and not by position: {1} takes 2, and {0:D2} pads 5 to 05.
  EXPECT_EQ(TxTExtensions::txt_f(TxT::panel_minutes_f2, 5, 2), "2 min 05 s");
  EXPECT_EQ(TxTExtensions::txt_f(TxT::DayTime, 3, "abc"), "DayTime[3,abc]");
}

TEST_F(DesignTables, ScriptsNameATableByItsRowType) {
  Give<StoryFix>(R"({"id": 30, "talkValue": "a"}, {"id": 10, "talkValue": "b"})");
  Give<ConfigFix>(R"({"configID": 10021, "valueType": "i", "value": "80"})");
  Give<LanguageFix>(R"({"id": 1706, "value": "Day {0}"})");
  Give<Item_14RuFix>(R"({"itemID": 4, "itemName": "Tyre"})");
  script::Machine machine;
  // The loop joins the texts in file order, giving "ab"; the other four values follow, separated
  // by spaces. An unknown id gives nil, but an unknown row type raises a script error, which pcall
  // catches.
  const script::Value read = machine.Evaluate(R"lua(
    local tables, text = StaticData.Current(), ""
    for _, row in ipairs(tables:AllStaticFix("StoryFix")) do text = text .. row.talkValue end
    assert(tables:StaticFix("StoryFix", 11) == nil)
    assert(not pcall(tables.StaticFix, tables, "NoSuchFix", 1))
    return table.concat({text, tables:StaticFix("StoryFix", 10).talkValue, tables:ConfigData(Config.InitHopeVal),
                         TxTExtensions.txt(TxT.DayTime), tables:ItemStaticFix(14, 4).itemName}, " ")
  )lua");
  EXPECT_EQ(read.As<std::string>(), "ab b 80 Day {0} Tyre");
}

TEST_F(DesignTables, ScriptsFillTextsReadSettingsAndReplaceTheMethodsOfRows) {
  Give<LanguageFix>(R"({"id": 1706, "value": "{0:D2} {1} {2} {3}"})");
  Give<Item_14RuFix>(R"({"itemID": 4})");
  AddContent("Configs/Slow.json", R"({"outerTaskOpenTime": 2})");
  script::Machine machine;
  const auto run = [&](const std::string& text) { return machine.Evaluate(text).As<std::string>(); };

  // Script values are formatted as C# would do it: 3 becomes 03 under D2, and true becomes True.
  EXPECT_EQ(run("return TxTExtensions.txt_f(TxT.DayTime, 3, 0.1, 'dusk', true)"), "03 0.1 dusk True");
  // GetData wants a type first, so passing only a name must fail. The results end in .0 because
  // both fields are floats.
  EXPECT_EQ(run(R"lua(
    local configs = Configs.Manager()
    assert(configs:GetData(UIPanelData, "Missing") == nil and not pcall(configs.GetData, configs, "Config"))
    return configs:GetData(UIPanelData, "Slow").outerTaskOpenTime .. " " .. configs:GetData(UIPanelData).PVE_SmallMapSize.x
  )lua"),
            "2.0 256.0");

  // The method is replaced on the base type Item_Fix, yet the C++ call on an Item_14RuFix row
  // reaches it, and self:Index() gives its itemID, 4.
  run("replace(Item_Fix, 'GetColorString', function(self, name) return name .. self:Index() end)");
  EXPECT_EQ(data.StaticFix<Item_14RuFix>(4)->GetColorString("Tyre"), "Tyre4");
}

TEST(Rows, AnItemShowsItsQualityAsAColour) {
  Item_3MaFix item;
  item.itemType = ItemType::Meterial;
  item.itemQuality = 1;
  EXPECT_EQ(item.GetColorString("Wood"), "<color=#808080FF>Wood</color>");
  item.itemQuality = 7;
  EXPECT_EQ(item.GetColorString("Wood"), "Wood</color>");
  EXPECT_NE(item.ToString().find("类型 : Meterial</color>\n"), std::string::npos);
}

TEST(Rows, StrengtheningLevelsOutOfRangeReadZero) {
  OfflineBuildingFixedData row;
  row.LimitLv1 = 10, row.LimitLv2 = 20, row.LimitLv3 = 30, row.LimitLv4 = 40, row.LimitLv5 = 50;
  row.LevelUpItemNeed4 = 8;
  EXPECT_EQ(row.GetLimitWithLv(0), 0);
  EXPECT_EQ(row.GetLimitWithLv(5), 50);
  EXPECT_EQ(row.GetLevelUpItemWithLv(5), 0);
  // A limit belongs to its own level: 10 is still level 1 and 11 is level 2. Values above the last
  // limit, 50, stay at level 5.
  EXPECT_EQ(row.GetEnhanceLvWithCurrEnhanceValue(10), 1);
  EXPECT_EQ(row.GetEnhanceLvWithCurrEnhanceValue(11), 2);
  EXPECT_EQ(row.GetEnhanceLvWithCurrEnhanceValue(999), 5);
}

}  // namespace
}  // namespace game
