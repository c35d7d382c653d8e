#include "game/battle/hud/scripted/RoleWeaponInfoPanelView.h"

#include "game/battle/hud/scripted/RoleGameInfoAboutPanelView.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

std::vector<ItemInfo> BattleMaterials(std::initializer_list<std::pair<int, int>> cells) {
  std::vector<ItemInfo> needs;
  for (const auto& [id, count] : cells)
    if (id != 0) needs.push_back({ItemType::Material_Battle, id, count});
  return needs;
}

std::vector<ItemInfo> MaterialsToMake(const WeaponFix& row) {
  return BattleMaterials({{row.mat0, row.mat0Need}, {row.mat1, row.mat1Need}, {row.mat2, row.mat2Need}});
}

}  // namespace

PanelTables RoleWeaponInfoPanelView::Tables() {
  constexpr TxT kMake{19124}, kImprove{19125}, kMend{19126}, kWeapon{19129};
  const auto make = [this] {
    Order(PVPKeyCode::MakeWeapon, InputCmdUseType::WeaponMake,
          isMake && NextWeapon() ? NextWeapon()->weaponID : currWeaponId);
  };
  return {.captions = {{"txt_Title", kWeapon}, {"txt_Make", kMake}, {"txt_Update", kImprove}, {"txt_Fix", kMend}},
          .clicks = {{"MakeBtn", make}, {"UpdateBtn", make}, {"FixBtn", [this] {
                                                                Order(PVPKeyCode::FixWeapon,
                                                                      InputCmdUseType::WeaponRepair, currWeaponId);
                                                              }}}};
}

void RoleWeaponInfoPanelView::OnCreated() {
  HOOK_OVER(&RoleWeaponInfoPanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PvP_RoleWeaponInfoPanel::Show, PvP_RoleWeaponInfoPanel::Hide);
  On<&RoleWeaponInfoPanelView::SetCurrNum>(PvP_RoleWeaponInfoPanel::SetCurrNum);
  On<&RoleWeaponInfoPanelView::SetWhichButton>(PvP_RoleWeaponInfoPanel::SetWhichButtonTrueOrFalse);
  On<&RoleWeaponInfoPanelView::Remove>(PvP_RoleWeaponInfoPanel::Delete);
}

void RoleWeaponInfoPanelView::Initial() {
  HOOK_OVER(&RoleWeaponInfoPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  InitialItemTarget();
  IsActiveButton();
}

void RoleWeaponInfoPanelView::InitialItemTarget() {
  HOOK_AS("RoleWeaponInfoPanelCtrl.InitialItemTarget", &RoleWeaponInfoPanelView::InitialItemTarget, this);
  int place = 0;
  for (const auto& [id, carried] : itemNum) {
    auto& target = Child(fmt::format("Item_{}", place++)).As<RoleWeaponInfoPanelView_ItemTarget_Component>();
    target.SetShow(id);
    target.SetData(carried);
  }
}

// SetWhichButton obeys orders for the large button only.
void RoleWeaponInfoPanelView::SetWhichButton(RoleWeaponInfoPanelView_MakeOrRepair which, bool on) {
  HOOK_AS("RoleWeaponInfoPanelCtrl.SetWhcihButtonFalseOrTrue", &RoleWeaponInfoPanelView::SetWhichButton, this, which,
          on);
  if (which == RoleWeaponInfoPanelView_MakeOrRepair::Make) Child(isMake ? "FixBtn" : "MakeBtn").Enable(on);
}

void RoleWeaponInfoPanelView::Remove() {
  HOOK(&RoleWeaponInfoPanelView::Remove, this);
  UIWindows::DeleteWindow(WindowID::RoleWeaponInfoPanel);
}

void RoleWeaponInfoPanelView::SetWeaponData(const WeaponFix* weapon) {
  HOOK_AS("RoleWeaponInfoPanelCtrl.SetWeaponData", &RoleWeaponInfoPanelView::SetWeaponData, this, weapon);
  if (!weapon) return;
  currWeaponId = weapon->weaponID;
  isMake = std::exchange(isInit, true);
  Child("WeaponIcon").Icon(*weapon).Tint(Color::White().WithAlpha(isMake ? 1 : 0.4f));
  Child("WeaponName").Text(weapon->weaponName);
  Child("WeaponData").Text(TxT::roleWeaponInfo_Info, weapon->weaponDesc);
  Child("WeaponSkill").Show(isMake).Text(TxT::roleWeaponInfo_skill, weapon->weaponSkillDesc);
  IsActiveButton();
}

const WeaponFix* RoleWeaponInfoPanelView::NextWeapon() const {
  const auto* weapon = StaticData::Current().StaticFix<WeaponFix>(currWeaponId);
  return weapon && !isTop ? StaticData::Current().StaticFix<WeaponFix>(weapon->composeId) : nullptr;
}

RoleWeaponInfoPanelView::Needs RoleWeaponInfoPanelView::OwnNeeds() const {
  const auto* row = StaticData::Current().StaticFix<WeaponFix>(currWeaponId);
  if (!row) return {};
  if (!isMake) return MaterialsToMake(*row);
  return BattleMaterials(
      {{row->repair0, row->repairNeed0}, {row->repair1, row->repairNeed1}, {row->repair2, row->repairNeed2}});
}

RoleWeaponInfoPanelView::Needs RoleWeaponInfoPanelView::UpgradeNeeds() const {
  return NextWeapon() ? MaterialsToMake(*NextWeapon()) : Needs{};
}

bool RoleWeaponInfoPanelView::ShowNeeds(const char* pattern, const Needs& needs) {
  Child(pattern).Repeat(needs, [this](kit::Node row, const ItemInfo& need) {
    row.As<kit::CostRow>().Show(need, itemNum.Get(need.itemID));
  });
  return std::ranges::all_of(needs,
                             [this](const ItemInfo& need) { return itemNum.Get(need.itemID) >= need.itemCount; });
}

void RoleWeaponInfoPanelView::IsActiveButton() {
  HOOK_AS("RoleWeaponInfoPanelCtrl.IsActiveButton", &RoleWeaponInfoPanelView::IsActiveButton, this);
  const bool enough = ShowNeeds("weaponMakeItem", OwnNeeds()) && isInit;
  const bool improvable = ShowNeeds("weaponUpItem", UpgradeNeeds()) && isMake && NextWeapon();
  Child("MakeBtn").Show(!isMake).Enable(enough);
  Child("FixBtn").Show(isMake).Enable(enough);
  Child("UpdateBtn").Enable(improvable);
  if (improvable || (enough && !isMake)) SendMsgEasy(PvP_RoleLv2PanelControlPanel::ShowUpdate);
}

void RoleWeaponInfoPanelView::SetCurrNum(const RoleWeaponInfoPanelItemCurrNum& carried) {
  HOOK(&RoleWeaponInfoPanelView::SetCurrNum, this, carried);
  if (!itemNum.Contains(carried.itemId)) return;
  itemNum[carried.itemId] = carried.currNum;
  InitialItemTarget();
  IsActiveButton();
  if (isTrackRepair) Announce(UpgradeNeeds());
  if (isTrackMake) Announce(OwnNeeds());
}

void RoleWeaponInfoPanelView::Announce(const Needs& needs) {
  HOOK_AS("RoleWeaponInfoPanelView_MakeOrRepair_Component.SendMessageToUpdata", &RoleWeaponInfoPanelView::Announce,
          this, needs);
  MsgId line = PvP_RoleGameInfoAboutPanel::UpdateItemAInfo;
  for (const ItemInfo& need : needs)
    SendMsgEasy(line++, PvP_RoleGameInfoAboutPanelView_ItemData{need.itemType, need.itemID, itemNum.Get(need.itemID),
                                                                need.itemCount});
}

void RoleWeaponInfoPanelView::Order(PVPKeyCode key, InputCmdUseType use, int weaponId) {
  SendMsgEasy(PvP_RoleLv2PanelControlPanel::CloseAll);
  PressInMatch(key, use, weaponId, 1);
}

void RoleWeaponInfoPanelView_ItemTarget_Component::SetShow(int materialId) {
  HOOK(&RoleWeaponInfoPanelView_ItemTarget_Component::SetShow, this, materialId);
  thisItemID = materialId;
  const Item_Fix* item = StaticData::Current().FindItem(ItemType::Material_Battle, materialId);
  kit::Node(this).Show(item);
  if (item) kit::Node(this).Icon(*item).Tip(item->itemName);
}

void RoleWeaponInfoPanelView_ItemTarget_Component::SetData(int count) {
  HOOK(&RoleWeaponInfoPanelView_ItemTarget_Component::SetData, this, count);
  kit::Node(this).Text(count);
}

TYPES(RoleWeaponInfoPanelView, RoleWeaponInfoPanelView_ItemTarget_Component, RoleWeaponInfoPanelView_MakeOrRepair);

}  // namespace game
