#include "game/data/depot/BuildMakeItemListData.h"
#include "game/data/depot/ListOrders.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

void PlanTheNextLevelOf(BuildType building) {
  const ItemInfo needs[] = {{ItemType::Material_Chip, 1001, 12},
                            {ItemType::Components, 1004, 5},
                            {ItemType::Components, 1001, 2},
                            {ItemType::RawMaterial, 1002, 2}};
  MsgCenter::SendMsgEasy(BuildItemListPanel::MeterialList,
                         BuildMakeItemListData::Of(BuildMakeItemListType::LevelUp, int(building), needs));
}

SWEEP(WarehousePanel, BusyMotel) {
  OnServer([](services::Player& player) {
    player.Pay({ItemType::DIYPill, 1011, 1});
    player.Give({ItemType::Pills, 4001, 2});
  });
  Await("a bandage", [] { return Stock::Count(ItemType::Pills, 4001) == 2; });
  Click({"BigWareHouseBtn", "PhillsTog"});
  Look("bandage");
  OnServer([](services::Player& player) { player.Give({ItemType::DIYPill, 1011, 1}); });
  Await("a tonic", [] { return Stock::Count(ItemType::DIYPill, 1011) == 1; });
  Click({"RubbishTog"});
  Look("rubbish");
  for (const char* tab : {"ChipsTog", "ComponentsTog", "WeaponTog", "OtherTog", "PhillsTog"}) {
    Click({tab});
    Look(tab);
  }
  MsgCenter::SendMsgEasy(UIUsePillRecord::Show, StacksOf(ItemType::DIYPill).front());
}

SWEEP(MakeComponentPanel, BusyMotel) {
  PlanTheNextLevelOf(BuildType::CraftsmanTable);
  Visit(BuildType::CraftsmanTable, {"btn_Work", "addBtn"});
  for (int i = 0; i < 4; ++i) Click({InChinese() ? "'电缆'/addBtn" : "'Cable'/addBtn"});
  Look("order");
  // A script may tell how good two heroes are at the work.
  Lua("for i, hero in ipairs {1001, 1003} do "
      "Object.Find('MakeComponentPanel'):FindBelow('HeadIconBg' .. i):Get('CraftingHeroRow')"
      ":InitData(hero, EmblemType.Build_MakeItem) end");
}

SWEEP(MakeEquipPanel, BusyMotel) {
  Visit(BuildType::WeaponFactory, {"btn_Work"});
  Look("empty");
  Click({"PbToggle"});
  Look("improver");
  Click({InChinese() ? "木球棒" : "Wooden bat"});
  Look("improved");
  Click({InChinese() ? "烤箱手套" : "Oven gloves"});
  Look("longAbilities");
  OnServer([](services::Player& player) { player.account.resource.pb = 5; });
  EXPECT_TRUE(WaitUntil([] { return ui::Player::Find("txt_OnCredit") != nullptr; }));
}

SWEEP(BuildItemListPanel, BusyMotel) {
  PlanTheNextLevelOf(BuildType::TreatMent);  // the longest title
  Visit(BuildType::CrushMachine, {"btn_Work", "BuildList"});
}

// clang-format off
SWEEP(ResolveRubbishPanel, BusyMotel) { Visit(BuildType::CrushMachine, {"btn_Work", "addBtn"}); }
SWEEP(MakeFoodPanel, BusyMotel) { Visit(BuildType::Cook, {"btn_Work", "addBtn"}); }
SWEEP(MakeDrugPanel, BusyMotel) { Visit(BuildType::BiochemicalTable, {"btn_Work", "addBtn"}); }
SWEEP(RepairToolShopPanel, BusyMotel) { Visit(BuildType::RepairToolShop, {"AddBtn", "AddBtn", "AddBtn", "AddBtn", "AddBtn"}); }
// clang-format on

}  // namespace
}  // namespace game
