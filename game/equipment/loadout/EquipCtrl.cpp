#include "game/equipment/loadout/EquipCtrl.h"

#include "game/battle/lobby/RelayGameUtil.h"
#include "game/data/heroes/HeroAttribute.h"
#include "game/equipment/ArmWords.h"
#include "game/equipment/loadout/EquipView.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

constexpr arms::DetailLines kLoadoutLines{"EquipName", "EquipLevel", "EquipValue_1", "EquipValue_2", "EquipHp"};

struct LoadoutSlot {
  EquipDepotShow slot;
  const char *button, *tab;
};
constexpr LoadoutSlot kLoadoutSlots[] = {{EquipDepotShow::Weapon, "Weapon_Btn", "Weapon_Button"},
                                         {EquipDepotShow::Shoes, "Shoes_Btn", "Shoes_Button"},
                                         {EquipDepotShow::Body, "Body_Btn", "Body_Button"},
                                         {EquipDepotShow::Hand, "Hand_Btn", "Hand_Button"}};

}  // namespace

EquipCtrl::EquipCtrl(EquipView& owner) : roleData(kit::Node(&owner)), window_(&owner) {
  HOOK_NEW(owner);
  for (const LoadoutSlot& each : kLoadoutSlots) currEquip.Add(each.slot, "");
}

void EquipCtrl::Open(const ToPvPData& match) {
  pvpData = match;
  roleData.InitRoleId(match.roleId);
  for (auto& [slot, guid] : currEquip) guid = match.arms.Get(WeaponFactoryItemType(slot));
  UpdateListData();
  currChooseType = EquipDepotShow::All;
  items::ScrollToTop(window_["Arms_n"]);
  HideDetail();
}

void EquipCtrl::FillAnew() {
  UpdateListData();
  roleData.UpdateRole();
  UpdateGridShow();
}

EquipListData* EquipCtrl::Find(const std::string& guid) {
  const auto found = std::ranges::find_if(currListData, [&](const auto& arm) { return arm.netData.armGUID == guid; });
  return found == currListData.end() ? nullptr : &*found;
}

// UpdateListData updates the list of arms. The chosen arm and the worn arms stay so if the player still has them.
void EquipCtrl::UpdateListData() {
  HOOK(&EquipCtrl::UpdateListData, this);
  const auto chosen = std::ranges::find_if(currListData, &EquipListData::onSelect);
  const std::string guid = chosen == currListData.end() ? "" : chosen->netData.armGUID;
  currListData = OwnedArms();
  if (EquipListData* arm = Find(guid)) arm->onSelect = true;
  Wear();
}

// Wear updates the marks, the slots and the hero's figures to the arms in `currEquip`.
void EquipCtrl::Wear() {
  for (EquipListData& arm : currListData) arm.onEquip = false;
  roleData.InitAddValue();
  for (auto& [slot, guid] : currEquip) {
    EquipListData* arm = Find(guid);
    if (!arm) {
      guid.clear();
      continue;
    }
    arm->onEquip = true;
    EquipRoleData::Count(roleData.add, *arm);
  }
}

void EquipCtrl::UpdateDataAndShow() {
  HOOK(&EquipCtrl::UpdateDataAndShow, this);
  UpdateListData();
  UpdateGridShow();
}

void EquipCtrl::UpdateGridShow() {
  HOOK(&EquipCtrl::UpdateGridShow, this);
  std::vector<EquipListData> shown = currListData;
  if (currChooseType != EquipDepotShow::All)
    std::erase_if(shown, [this](const EquipListData& arm) { return arm.type != currChooseType; });
  window_["txt_Empty"].Show(shown.empty());
  window_["EquipItem"].Repeat(
      shown,
      [this](kit::Node item, const EquipListData& arm) {
        item.As<EquipDepotComponent>().SetData(arm, roleData.MayCarry(arm));
      },
      [](const EquipListData& arm) { MsgCenter::SendMsgEasy(EquipArmUI::ShowDetail, arm); });

  window_["All_Button"].Select(currChooseType == EquipDepotShow::All);
  bool wearsAny = false;
  for (const auto& [slot, button, tab] : kLoadoutSlots) {
    window_[tab].Select(currChooseType == slot);
    const EquipListData* worn = Find(currEquip[slot]);
    worn ? arms::ShowArm(window_[button], *worn) : window_[button].As<kit::ItemSlot>().Clear();
    wearsAny |= worn != nullptr;
  }
  window_["EquipOffBtn"].Enable(wearsAny);
  window_["MaxBattleBtn"].Enable(!currListData.empty());
  const auto chosen = std::ranges::find_if(currListData, &EquipListData::onSelect);
  window_["DescPanel"].Show(chosen != currListData.end());
  window_["txt_Hint"].Show(chosen == currListData.end());
  if (chosen != currListData.end()) UpdateDetailBtn(*chosen);
}

void EquipCtrl::ShowDetail(const EquipListData& arm) {
  HOOK(&EquipCtrl::ShowDetail, this, arm);
  if (!Find(arm.netData.armGUID)) return;
  SetSelect(arm.netData.armType, arm.netData.armGUID);
  roleData.InitChangeValue();
  EquipRoleData::Count(roleData.change, arm);
  UpdateGridShow();
}

void EquipCtrl::UpdateDetailBtn(const EquipListData& arm) {
  HOOK(&EquipCtrl::UpdateDetailBtn, this, arm);
  const kit::Node panel = window_["DescPanel"];
  arms::ShowDetail(panel, kLoadoutLines, arm, roleData.BioLevel());
  panel["EquipRare"].Text(arms::NameOfRarity(arm.netData.armRare));
  const bool taken = !currEquip[arm.type].empty();
  panel["SetEquipBtnTxt"].Text(arm.onEquip ? TxT::equip_Unload : taken ? TxT::equip_Change : TxT::equip_equip);
  const bool hasSlot = arm.type != EquipDepotShow::All;
  panel["SetEquipBtn"].Enable(hasSlot && roleData.MayCarry(arm));
  roleData.UpdateDataShow(arm.onEquip);
}

void EquipCtrl::HideDetail() {
  HOOK(&EquipCtrl::HideDetail, this);
  InitSelect();
  UpdateGridShow();
}

void EquipCtrl::InitSelect() {
  HOOK(&EquipCtrl::InitSelect, this);
  for (EquipListData& arm : currListData) arm.onSelect = false;
  roleData.InitChangeValue();
  roleData.UpdateDataShow(true);
}

void EquipCtrl::SetSelect(ArmWeaponType type, const std::string& guId) {
  HOOK(&EquipCtrl::SetSelect, this, type, guId);
  for (EquipListData& arm : currListData) arm.onSelect = arm.netData.armType == type && arm.netData.armGUID == guId;
}

void EquipCtrl::OnWeaponBtnClick() {
  HOOK(&EquipCtrl::OnWeaponBtnClick, this);
  ShowSlot(EquipDepotShow::Weapon);
}

void EquipCtrl::OnShoesBtnClick() {
  HOOK(&EquipCtrl::OnShoesBtnClick, this);
  ShowSlot(EquipDepotShow::Shoes);
}

void EquipCtrl::OnBodyBtnClick() {
  HOOK(&EquipCtrl::OnBodyBtnClick, this);
  ShowSlot(EquipDepotShow::Body);
}

void EquipCtrl::OnHandBtnClick() {
  HOOK(&EquipCtrl::OnHandBtnClick, this);
  ShowSlot(EquipDepotShow::Hand);
}

void EquipCtrl::ShowSlot(EquipDepotShow slot) {
  Filter(true, slot);
  if (const EquipListData* worn = Find(currEquip[slot])) ShowDetail(*worn);
}

void EquipCtrl::OnAllTgl(bool on) {
  HOOK(&EquipCtrl::OnAllTgl, this, on);
  Filter(on, EquipDepotShow::All);
}

void EquipCtrl::OnWeaponTgl(bool on) {
  HOOK(&EquipCtrl::OnWeaponTgl, this, on);
  Filter(on, EquipDepotShow::Weapon);
}

void EquipCtrl::OnShoesTgl(bool on) {
  HOOK(&EquipCtrl::OnShoesTgl, this, on);
  Filter(on, EquipDepotShow::Shoes);
}

void EquipCtrl::OnBodyTgl(bool on) {
  HOOK(&EquipCtrl::OnBodyTgl, this, on);
  Filter(on, EquipDepotShow::Body);
}

void EquipCtrl::OnHandTgl(bool on) {
  HOOK(&EquipCtrl::OnHandTgl, this, on);
  Filter(on, EquipDepotShow::Hand);
}

void EquipCtrl::Filter(bool on, EquipDepotShow kind) {
  if (!on) return;
  InitSelect();
  currChooseType = kind;
  items::ScrollToTop(window_["Arms_n"]);
  UpdateGridShow();
}

void EquipCtrl::EquipArm() {
  HOOK(&EquipCtrl::EquipArm, this);
  const auto chosen = std::ranges::find_if(currListData, &EquipListData::onSelect);
  if (chosen == currListData.end() || !currEquip.Contains(chosen->type)) return;
  const bool takeOff = chosen->onEquip;
  currEquip[chosen->type] = takeOff ? "" : chosen->netData.armGUID;
  Wear();
  if (takeOff) InitSelect();
  roleData.UpdateDataShow(true);
  UpdateGridShow();
}

// SetBestEquip takes the first arm that fits each slot, because the list begins with the strongest.
void EquipCtrl::SetBestEquip() {
  HOOK(&EquipCtrl::SetBestEquip, this);
  for (auto& [slot, guid] : currEquip) {
    const auto best = std::ranges::find_if(currListData, [&, wanted = slot](const EquipListData& arm) {
      return arm.type == wanted && roleData.MayCarry(arm);
    });
    guid = best == currListData.end() ? "" : best->netData.armGUID;
  }
  Wear();
  HideDetail();
}

void EquipCtrl::EquipOffAll() {
  HOOK(&EquipCtrl::EquipOffAll, this);
  for (auto& [slot, guid] : currEquip) guid.clear();
  Wear();
  HideDetail();
}

void EquipCtrl::Back() {
  HOOK(&EquipCtrl::Back, this);
  MsgCenter::SendMsgEasy(EquipArmUI::Hide);
}

void EquipCtrl::GO() {
  HOOK(&EquipCtrl::GO, this);
  const HeroAttribute* hero = roleData.Hero();
  if (!hero) return;
  Dictionary<int, std::string> equips;
  for (const auto& [slot, guid] : currEquip) {
    if (Find(guid)) equips.Add(int(slot), guid);
  }
  RelayGameUtil::SetOut(*hero, RelayGameUtil::MissionIDToGSID(pvpData.missionId), pvpData.playerCount, equips);
  MsgCenter::SendMsgEasy(UIRedarPanel::Hide);
  MsgCenter::SendMsgEasy(EquipArmUI::Hide);
}

TYPES(EquipCtrl);

}  // namespace game
