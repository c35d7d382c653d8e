#include "game/equipment/loadout/EquipView.h"

#include "game/equipment/ArmWords.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

constexpr TxT kLoadoutTitle{17006}, kAllArms{19116}, kTakeAllOff{17007}, kNothingToWear{17008}, kBackBtn{10504};

}  // namespace

PanelTables EquipView::Tables() {
  const auto act = [this](void (EquipCtrl::*action)()) { return [this, action] { (ctrl.get()->*action)(); }; };
  const auto filter = [this](void (EquipCtrl::*toggle)(bool)) {
    return [this, toggle] { (ctrl.get()->*toggle)(true); };
  };
  return {.captions = {{"txt_Title", kLoadoutTitle},
                       {"txt_Empty", kNothingToWear},
                       {"txt_Hint", TxT{17005}},
                       {"txt_AllTab", kAllArms},
                       {"txt_WeaponTab", TxT{1018}},
                       {"txt_ShoesTab", TxT{1830}},
                       {"txt_BodyTab", TxT{1831}},
                       {"txt_HandTab", TxT{1832}},
                       {"txt_Weapon", TxT{1018}},
                       {"txt_Shoes", TxT{1830}},
                       {"txt_Body", TxT{1831}},
                       {"txt_Hand", TxT{1832}},
                       {"txt_Back", kBackBtn},
                       {"txt_EquipOff", kTakeAllOff},
                       {"txt_MaxBattle", TxT::outMission_auto},
                       {"txt_Go", TxT::outMission_go}},
          .clicks = {{"Weapon_Btn", act(&EquipCtrl::OnWeaponBtnClick)},
                     {"Shoes_Btn", act(&EquipCtrl::OnShoesBtnClick)},
                     {"Body_Btn", act(&EquipCtrl::OnBodyBtnClick)},
                     {"Hand_Btn", act(&EquipCtrl::OnHandBtnClick)},
                     {"All_Button", filter(&EquipCtrl::OnAllTgl)},
                     {"Weapon_Button", filter(&EquipCtrl::OnWeaponTgl)},
                     {"Shoes_Button", filter(&EquipCtrl::OnShoesTgl)},
                     {"Body_Button", filter(&EquipCtrl::OnBodyTgl)},
                     {"Hand_Button", filter(&EquipCtrl::OnHandTgl)},
                     {"SetEquipBtn", act(&EquipCtrl::EquipArm)},
                     {"MaxBattleBtn", act(&EquipCtrl::SetBestEquip)},
                     {"EquipOffBtn", act(&EquipCtrl::EquipOffAll)},
                     {"BackBtn", act(&EquipCtrl::Back)},
                     {"GoBtn", act(&EquipCtrl::GO)}}};
}

void EquipView::OnCreated() {
  HOOK_OVER(&EquipView::OnCreated, Component::OnCreated, this);
  On<&EquipView::Open>(EquipArmUI::Show);
  On<&UIPanel::CloseWindow>(EquipArmUI::Hide);
  On<&EquipView::Remove>(EquipArmUI::Delete);
  On<&EquipView::UpdateRole>(EquipArmUI::UpdateRole);
  On<&EquipView::UpdateArms>(EquipArmUI::UpdateArmData);
  On<&EquipView::ShowDetail>(EquipArmUI::ShowDetail);
  On<&EquipView::HideDetail>(EquipArmUI::HideDetail);
}

void EquipView::Initial() {
  HOOK_OVER(&EquipView::Initial, UIPanel::Initial, this);
  ctrl = std::make_shared<EquipCtrl>(*this);
  UIPanel::Initial();
}

void EquipView::Activate(const script::Values& args) {
  HOOK_OVER(&EquipView::Activate, UIPanel::Activate, this, args);
  if (!args.empty() && args[0].Is<ToPvPData>()) ctrl->Open(args[0].As<ToPvPData>());
}

void EquipView::Open(const ToPvPData& match) {
  UIWindows::OpenWindow(WindowID::Equip, {match});
}

void EquipView::Remove() {
  UIWindows::DeleteWindow(WindowID::Equip);
}

void EquipView::UpdateRole() {
  HOOK(&EquipView::UpdateRole, this);
  if (IsVisible()) ctrl->roleData.UpdateRole();
}

void EquipView::UpdateArms() {
  if (IsVisible()) FillAnew();
}

void EquipDepotComponent::SetData(const EquipListData& arm, bool mayCarry) {
  HOOK(&EquipDepotComponent::SetData, this, arm, mayCarry);
  data = arm;
  const kit::Node item(this);
  arms::ShowArm(item, arm);
  item.Select(arm.onSelect);
  item["OnEquip"].Show(arm.onEquip);
  item["CanNotEquip"].Show(!mayCarry);
}

TYPES(EquipView, EquipDepotComponent);

}  // namespace game
