// The older windows, which only scripts open.
#include "game/base/work/BuildHelper.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(SeedPane, BusyMotel) {
  Excuse("processText says");  // the seeds grow on between two looks of the window, which are a second apart
  UIWindows::ReadyWindow(WindowID::SeedPane);
  RunFrames(2);
  MsgCenter::SendMsgEasy(UISeedPanel::Show, Building(BuildType::VegetationPool));
  MsgCenter::SendMsgEasy(UISeedList::Show);
  Click({"SeedListItem", "TogtherBtn"});
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::Seed, 1001) == 0; }));
}

SWEEP(SeedList, BusyMotel) {
  UIWindows::OpenWindow(WindowID::SeedList);
}

SWEEP(SeedingPanel, BusyMotel) {
  MsgCenter::SendMsgEasy(SeedingPanel::Show, Building(BuildType::VegetationPool));
  Click({"Seed2"});
}

SWEEP(FuelDevice, BusyMotel) {
  UIWindows::ReadyWindow(WindowID::FuelDevice);
  MsgCenter::SendMsgEasy(UIFuelDevice::Show, BuildFunc::Make, Building(BuildType::WaterPump));
  Look("tank");
  MsgCenter::SendMsgEasy(UIFuelDevice::ShowGramophone, BuildFunc::Make, Building(BuildType::Gramophone));
  Click({"GramophoneItem"});
}

std::vector<ItemInfo> ThingsWithTheLongestNames(size_t count) {
  std::vector<std::pair<size_t, ItemInfo>> things;
  for (const auto& [type, rows] : StaticData::Current().GetItemFixData())
    for (const auto& [id, row] : rows) things.push_back({row->itemName.size(), {type, id, 12}});
  std::ranges::stable_sort(things, std::greater(), &std::pair<size_t, ItemInfo>::first);
  std::vector<ItemInfo> longest;
  for (const auto& [length, thing] : things) longest.push_back(thing);
  longest.resize(count);
  return longest;
}

SWEEP(GetItem, BusyMotel) {
  UIWindows::ReadyWindow(WindowID::GetItem);
  const std::vector<ItemInfo> things = ThingsWithTheLongestNames(30);
  size_t shown = 0;
  for (const size_t count : {2, 6, 12, 24, 30}) {
    MsgCenter::SendMsgEasy(UIGetItem::Show, std::vector<ItemInfo>(things.begin() + shown, things.begin() + count));
    shown = count;
    RunSeconds(1.2 + 0.1 * double(count), 0.1);
    Look(std::to_string(count));
  }
}

SWEEP(MakeSetList, BusyMotel) {
  UIWindows::ReadyWindow(WindowID::MakeSetList);
  MsgCenter::SendMsgEasy(UIMakeSetList::ShowWeaponFactory, Building(BuildType::WeaponFactory));
  Look("recipes");
  MsgCenter::SendMsgEasy(UIMakeSetList::ShowMakeList, ChosenItems{{1002, {ItemType::Components, 1002, 3}}},
                         Building(BuildType::CraftsmanTable));
}

}  // namespace
}  // namespace game
