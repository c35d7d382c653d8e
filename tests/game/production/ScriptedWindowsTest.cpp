// The older windows, which only scripts open.
#include <gmock/gmock.h>

#include "game/base/hud/InfoText.h"
#include "game/base/work/BuildHelper.h"
#include "game/facilities/farm/VegetationPool_Model.h"
#include "game/framework/ui/UIPanel.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;
using ScriptedWindows = BusyMotel;

TEST_F(ScriptedWindows, TheSeedGridFillsTheFreePositionsAndCollectsTheRipeOnes) {
  const auto plot = Building(BuildType::VegetationPool);
  const auto sown = [&](std::vector<int> positions) {
    return WaitUntil([&] { return std::ranges::is_permutation(plot->progressDict.Keys(), positions); });
  };
  UIWindows::ReadyWindow(WindowID::SeedPane);
  RunFrames(2);
  MsgCenter::SendMsgEasy(UISeedPanel::Show, plot);
  MsgCenter::SendMsgEasy(UISeedList::Show);
  Click({"'Seed potatoes'", "SingleBtn"});
  ASSERT_TRUE(sown({1}));
  Click({"'Seed grain'", "TogtherBtn"});
  ASSERT_TRUE(sown({1, 2, 3}));

  servers->SkipTime(210);
  ASSERT_TRUE(WaitUntil([&] { return plot->FindProgress(1)->buildLeftTime == 0; }));
  RunSeconds(1.1, 0.1);
  EXPECT_TRUE(Player::Sees("100%"));
  Click({"GetBtn"});
  ASSERT_TRUE(sown({2, 3}));
  Click({"'Seed beans'", "TogtherBtn"});
  ASSERT_TRUE(sown({1, 2, 3, 4}));
  EXPECT_TRUE(InStep());
}

TEST_F(ScriptedWindows, WhatTheOlderPanelHasSownIsHarvestedInThePlotsOwnWindow) {
  const auto grain = [] { return Stock::Count(ItemType::OriginalMatOfFood, 1002); };
  const auto plot = Building(BuildType::VegetationPool);
  const int before = grain();
  MsgCenter::SendMsgEasy(SeedingPanel::Show, plot);
  Click({"Seed2"});
  const std::string promised = Player::Read("SeedingPanel/txt_Product");
  Click({"SeedingPanel/WorkBtn"});
  ASSERT_TRUE(WaitUntil([&] { return plot->FindProgress(1) != nullptr; }));
  Visit(BuildType::VegetationPool, {"VegetationPoolBtn"});
  EXPECT_TRUE(Player::Sees("Picked all at once"));
  EXPECT_EQ(VegetationPool_Model::Current().SecondsToTheEnd(), plot->FindProgress(1)->buildLeftTime);
  EXPECT_FALSE(Player::Sees("Harvest all"));
  servers->SkipTime(400);
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Harvest all"); }));
  RunSeconds(0.5);
  KeepShot("Story_ripe_plot");
  Click({"VegetationPoolMainPanel/GetBtn"});
  ASSERT_TRUE(WaitUntil([&] { return plot->progressDict.Keys().empty(); }));
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("Nothing is sown"));
  EXPECT_THAT(promised, testing::EndsWith(fmt::format("X{}", grain() - before)));
  EXPECT_TRUE(InStep());
}

TEST_F(ScriptedWindows, TheHarvestPanelStandsInASceneAndOpensAndClosesByItsMessages) {
  Lua("harvest = UIManager.instance():InitialPanle('UIPanel/SeedPanel'); "
      "harvest.name = 'HarvestPanel'; harvest:Add(BuildHarvestView)");
  const Ref<Object> panel = Player::Find("HarvestPanel");
  RunFrames(2);
  EXPECT_TRUE(IsShownByScale(*panel));
  for (const bool shown : {false, true}) {
    if (shown)
      MsgCenter::SendMsgEasy(HarvestPanel::Show, Building(BuildType::VegetationPool));
    else
      MsgCenter::SendMsgEasy(HarvestPanel::Hide);
    EXPECT_EQ(IsShownByScale(*panel), shown);
  }
  MsgCenter::SendMsgEasy(HarvestPanel::Delete);
  RunFrames(2);
  EXPECT_FALSE(panel);
}

TEST_F(ScriptedWindows, TheMakeListTakesUpAnEarlierChoiceAndHandsOnTheNewOne) {
  UIWindows::ReadyWindow(WindowID::MakeSetList);
  Lua("handed = Bus.Listen(UIMake.ShowMakeItemList, function(choice) count = choice[1002] and choice[1002].itemCount "
      "end)");
  MsgCenter::SendMsgEasy(UIMakeSetList::ShowMakeList, ChosenItems{{1002, {ItemType::Components, 1002, 3}}},
                         Building(BuildType::CraftsmanTable));
  Click({"'Nuts and bolts'/addBtn", "OkBtn"});
  EXPECT_EQ(Lua("return count").As<int>(), 4);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::MakeSetList));
}

TEST_F(ScriptedWindows, CancellingTheMakeListAlsoClearsTheStripOfHeroes) {
  const auto table = Building(BuildType::CraftsmanTable);
  UIWindows::ReadyWindows({WindowID::MakeSetList, WindowID::RoleSelect});
  RunFrames(2);
  MsgCenter::SendMsgEasy(UIRoleSelect::Show, BuildFunc::Make, table);
  const ChosenItems gears{{1003, {ItemType::Components, 1003, 3}}};
  MsgCenter::SendMsgEasy(UIRoleSelect::SaveMakeItem, gears);
  const auto chosen = [this] {
    return Lua("return #Object.Find('RoleSelect'):Get(RoleSelectView).m_makeItemDict").As<int>();
  };
  EXPECT_EQ(chosen(), 1);
  MsgCenter::SendMsgEasy(UIMakeSetList::ShowMakeList, gears, table);
  Click({"MakeItemListPanel/CancelBtn"});
  EXPECT_EQ(chosen(), 0);
}

TEST_F(ScriptedWindows, WhatDoesNotExistTakesNoLineAmongTheThingsReceived) {
  Lua("MsgCenter.SendMsgEasy(UIGetItem.Show, {{itemID = 1001, itemCount = 2}, "
      "{itemType = ItemType.Components, itemID = 1002, itemCount = 3}})");
  RunSeconds(1.2, 0.1);
  EXPECT_EQ(World::Current().FindAllByType<InfoText>().size(), 1);
  EXPECT_TRUE(Player::Sees("Nuts and bolts X3"));
  EXPECT_THAT(TakeComplaints(), testing::ElementsAre(testing::HasSubstr("there is no item 1001 of the kind 0")));
}

}  // namespace
}  // namespace game
