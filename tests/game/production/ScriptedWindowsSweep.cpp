// The older windows, which only scripts open.
#include "game/base/work/BuildHelper.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(SeedPane, BusyMotel) {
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

SWEEP(GetItem, BusyMotel) {
  UIWindows::ReadyWindow(WindowID::GetItem);
  std::vector<ItemInfo> received{{ItemType::Components, 1006, 2}, {ItemType::Resource, 1002, 30}};
  MsgCenter::SendMsgEasy(UIGetItem::Show, received);
  RunSeconds(1.2, 0.1);
  Look("few");
  received.clear();
  for (const auto& [id, book] : StaticData::Current().AllStaticFix<Item_25BookFix>())
    received.push_back({ItemType::Book, id, 1});
  MsgCenter::SendMsgEasy(UIGetItem::Show, received);
  RunSeconds(1.2 + 0.1 * double(received.size()), 0.1);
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
