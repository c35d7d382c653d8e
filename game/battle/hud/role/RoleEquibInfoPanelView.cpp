/*
 * Messages keep a strip of four slots up to date, and clicks on them open a box with a piece's
 * name and text. Changes of armour or weapon store the id, then pass through ShowLevel to
 * ShowPicture, which draws from the state in slots_. OnLate feeds the same state with the arms
 * from home. A click reaches the box as two messages in a fixed order: Show opens it, then the
 * data message fills it or, for the slot already described, shuts it again.
 */
#include "game/battle/hud/role/RoleEquibInfoPanelView.h"

#include "game/battle/hud/HudActions.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

using StripSlot = RoleEquibInfoPanelView_Which;

// The cast needs EquibTypeEnum and the slots to share their numbers from Head to Body, so 3
// becomes Body. A missing row or a type outside that range gives None, which callers must handle
// before they touch a slot.
StripSlot SlotOfArmour(const EquipFix* row) {
  const bool known = row && row->EquibType >= EquibTypeEnum::Head && int(row->EquibType) <= int(StripSlot::Body);
  return known ? StripSlot(row->EquibType) : StripSlot::None;
}

}  // namespace

void RoleEquibInfoPanelView::OnCreated() {
  HOOK_OVER(&RoleEquibInfoPanelView::OnCreated, Component::OnCreated, this);
  using Message = PvP_RoleEquibInfoPanel;
  using Self = RoleEquibInfoPanelView;
  OpensAndClosesOn(Message::Show, Message::Hide);
  On<&Self::Empty<Which::Head>>(Message::SetHead_Activit_False);
  On<&Self::Empty<Which::Hand>>(Message::SetHand_Activit_False);
  On<&Self::Empty<Which::Body>>(Message::SetBody_Activit_False);
  On<&Self::Empty<Which::Weapon>>(Message::SetWeapon_Activit_False);
  On<&Self::ChangeEquib>(Message::SetEquip);
  On<&Self::ChangeWeapon>(Message::SetWeapon);
  On<&Self::ChangeWeapon>(PvP_RoleSkillPanel::ChangeWeaponIcon);
  On<&Self::SetEquibHpShow>(Message::SetEquipHp);
  On<&Self::SetWeaponHpShow>(Message::SetWeaponHp);
  On<&Self::SetWeaponBtnDo>(Message::SetWeaponBtnDo);
  On<&Self::ShowWeight>(Message::SetWeight);
}

void RoleEquibInfoPanelView::Initial() {
  HOOK_OVER(&RoleEquibInfoPanelView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  // Outside a battle defaultWeight keeps the value it had.
  if (const BattleWorld* battle = BattleWorld::CurrentIfAny()) defaultWeight = battle->sceneData->maxWeight.ToInt();
  for (const Which armour : {Which::Head, Which::Hand, Which::Body})
    SlotOf(armour).Show(!HudActions::Current().IsStop()).OnClick([this, armour] { Describe(armour); });
  SlotOf(Which::Weapon).Show(!HudActions::Current().IsStop()).OnClick([this] { UseWeaponSlot(); });
}

// SlotOf swaps "Armor" and "Hand", because scripts know the children for hand and body by each other's names.
kit::Node RoleEquibInfoPanelView::SlotOf(Which which, std::string_view part) const {
  // The names are indexed by the slot's number, so Hand with "LvText" finds the child
  // "ArmorLvText", and Body with the same part finds "HandLvText".
  constexpr const char* kNames[] = {"", "Hat", "Armor", "Hand", "Weapon"};
  return Child(fmt::format("{}{}", kNames[int(which)], part));
}

// Whatever is not armour ends at weaponID, None included, so ChangeEquib has to leave on None
// before it writes through this reference.
int& RoleEquibInfoPanelView::IdIn(Which which) {
  return which == Which::Head   ? headEquibID
         : which == Which::Hand ? handEquibID
         : which == Which::Body ? bodyEquibID
                                : weaponID;
}

// OnLate looks for arms from home in every frame, because a weapon from home can be exchanged for another at any time,
// and taken back.
void RoleEquibInfoPanelView::OnLate() {
  HOOK_OVER(&RoleEquibInfoPanelView::OnLate, Component::OnLate, this);
  // Head is not looked up here, so its fromHome stays null and an empty head slot shows the plain
  // helmet.
  for (const auto& [which, kind] : {std::pair{Which::Weapon, EquipShowType::Weapon},
                                    {Which::Hand, EquipShowType::Hand},
                                    {Which::Body, EquipShowType::Body}}) {
    const ArmCommonFix* brought = HudActions::Current().FromHome(kind);
    // The new pointer is stored and compared with the old one in one step, so a slot is redrawn
    // only in a frame in which its piece changed.
    if (std::exchange(slots_[size_t(which)].fromHome, brought) != brought) ShowPicture(which);
  }
}

// An absent level marks the slot as empty. Level 0 still counts as filled but has no level text,
// and since an empty optional compares as less than 0, the same test hides the text for an empty
// slot.
void RoleEquibInfoPanelView::ShowLevel(Which which, std::optional<int> level) {
  slots_[size_t(which)].isFilled = level.has_value();
  ShowPicture(which);
  SlotOf(which, "LvText").Show(level > 0).Text(TxT::roleEquip_LV, level.value_or(0));
  // The wear of the piece that has gone must not stay on an empty slot. ShowWear brings the text
  // back with the next piece's numbers.
  if (!level) SlotOf(which, "LifeText").Hide();
}

void RoleEquibInfoPanelView::ShowPicture(Which which) {
  constexpr const char* kFinds[] = {"", "helmet", "gloves", "armour-vest"};
  const bool isWeapon = which == Which::Weapon;
  const Slot& state = slots_[size_t(which)];
  // A piece from home is shown if it is the weapon itself, or if no armour that was found covers the slot.
  const bool fromHome = state.fromHome && state.isFilled == isWeapon;
  // The weapon's slot stays enabled even when empty, while an armour slot needs a piece, found or
  // from home, to be clicked.
  const kit::Node slot = SlotOf(which).Enable(isWeapon || state.isFilled || fromHome);
  const kit::Node picture = slot["Picture"];
  // The weapon's own icon is left alone here because ChangeWeapon sets it. The test for a weapon
  // also keeps the index inside kFinds, which ends at Body.
  if (!isWeapon && fromHome) picture.Icon(state.fromHome->AtlasName, state.fromHome->SpriteName);
  if (!isWeapon && !fromHome) picture.Icon(kFinds[size_t(which)]);
  picture.Tint(Color::White().WithAlpha(state.isFilled || fromHome ? 1 : 0.3f));
  slot["House"].Show(fromHome);
}

// The percentage is cut, not rounded: a share of 0.759 reads as 75. A full value of 0 stands for a
// piece without wear and hides the text.
void RoleEquibInfoPanelView::ShowWear(Which which, FP hp, int full) {
  SlotOf(which, "LifeText").Show(full > 0).Text(TxT::pvpTip_percentage, int(ShareOf(hp.ToFloat(), float(full)) * 100));
}

void RoleEquibInfoPanelView::ChangeEquib(int id) {
  HOOK(&RoleEquibInfoPanelView::ChangeEquib, this, id);
  const auto* row = StaticData::Current().StaticFix<EquipFix>(id);
  const Which which = SlotOfArmour(row);
  if (which == Which::None) return;
  IdIn(which) = id;
  // A row at _EmptyEquibLevel stands for bare skin: its id is kept, but the slot is shown as
  // empty.
  ShowLevel(which, row->EquibLevel == _EmptyEquibLevel ? std::nullopt : std::optional(row->EquibLevel));
}

void RoleEquibInfoPanelView::SetEquibHpShow(int id, FP hp) {
  HOOK(&RoleEquibInfoPanelView::SetEquibHpShow, this, id, hp);
  const auto* row = StaticData::Current().StaticFix<EquipFix>(id);
  if (const Which which = SlotOfArmour(row); which != Which::None)
    ShowWear(which, hp, row->EquibLevel == _EmptyEquibLevel ? 0 : row->EquibHp);
}

// An unknown id leaves the slot as it was. A row of type None still sets its icon and id, but the
// slot then counts as empty and the picture is dimmed.
void RoleEquibInfoPanelView::ChangeWeapon(int id) {
  HOOK(&RoleEquibInfoPanelView::ChangeWeapon, this, id);
  const auto* row = StaticData::Current().StaticFix<WeaponCommonFix>(id);
  if (!row) return;
  weaponID = id;
  SlotOf(Which::Weapon)["Picture"].Icon(row->AtlasName, row->SpriteName);
  ShowLevel(Which::Weapon, row->WeaponType == WeaponCommonType::None ? std::nullopt : std::optional(int(row->Level)));
}

// Only weapons made from materials wear out, and only those are in the table of recipes.
void RoleEquibInfoPanelView::SetWeaponHpShow(FP hp) {
  HOOK(&RoleEquibInfoPanelView::SetWeaponHpShow, this, hp);
  // The message carries no id, so the wear is measured against the weapon that ChangeWeapon stored
  // last.
  if (const auto* row = StaticData::Current().StaticFix<WeaponFix>(weaponID))
    ShowWear(Which::Weapon, hp, row->weaponType == WeaponType::Empty ? 0 : row->maxHp);
}

void RoleEquibInfoPanelView::ShowWeight(float grams, float limit) {
  HOOK(&RoleEquibInfoPanelView::ShowWeight, this, grams, limit);
  Child("txt_Weight").Text(items::LoadText(grams, limit, float(defaultWeight)));
  // A load exactly at the limit still has the normal icon.
  Child("WeightImage").Icon(grams > limit ? "warning" : "load");
}

void RoleEquibInfoPanelView::SetWeaponBtnDo(bool repairs) {
  HOOK(&RoleEquibInfoPanelView::SetWeaponBtnDo, this, repairs);
  weaponBtnDoFix = repairs;
}

void RoleEquibInfoPanelView::Describe(Which which) {
  // Without found armour there is no id worth describing, so the click goes to the bag's
  // information instead of the box.
  if (!slots_[size_t(which)].isFilled) return SendMsgEasy(PvP_NewBag::ShowInfo);
  show_Which = which;
  // Show has to come first, because ShowEQData may shut the box again on a second click, and a
  // later Show would reopen it.
  SendMsgEasy(PVP_RoleEQMessageBoxPanel::Show);
  SendMsgEasy(PVP_RoleEQMessageBoxPanel::ShowEQData, IdIn(which));
}

void RoleEquibInfoPanelView::UseWeaponSlot() {
  // Repair goes before any description while weaponBtnDoFix is set. Otherwise the weapon is
  // described in the side panel if that window is loaded, and in the box if not.
  if (weaponBtnDoFix) return PressInMatch(PVPKeyCode::FixWeapon, InputCmdUseType::WeaponRepair, weaponID, 1);
  if (UIWindows::Loaded(WindowID::RoleLv2PanelControlPanel))
    return SendMsgEasy(PvP_RoleLv2PanelControlPanel::ShowWhich, ShowWhichPanel::Weapon);
  SendMsgEasy(PVP_RoleEQMessageBoxPanel::Show);
  SendMsgEasy(PVP_RoleEQMessageBoxPanel::ShowWeaponData, weaponID);
}

void RoleEQMessageBoxView::OnCreated() {
  HOOK_OVER(&RoleEQMessageBoxView::OnCreated, Component::OnCreated, this);
  On<&RoleEQMessageBoxView::Open>(PVP_RoleEQMessageBoxPanel::Show);
  On<&RoleEQMessageBoxView::Shut>(PVP_RoleEQMessageBoxPanel::Hide);
  On<&RoleEQMessageBoxView::ShowEQData>(PVP_RoleEQMessageBoxPanel::ShowEQData);
  On<&RoleEQMessageBoxView::ShowWeaponData>(PVP_RoleEQMessageBoxPanel::ShowWeaponData);
}

void RoleEQMessageBoxView::Open() {
  HOOK(&RoleEQMessageBoxView::Open, this);
  OpenWindow();
  SendMsgEasy(PvP_RoleCloseAllLv2Panel::Show);
  // The old countdown is dropped so that each opening gets its full time: a box opened at 0 and
  // again at 4 seconds closes at 9, not at 5.
  StopRoutines();
  Run(ShutOnceRead());
}

// ShutOnceRead closes the box after a while, because it lies over the match's numbers, and a player in a fight does not
// click the slot again.
Routine RoleEQMessageBoxView::ShutOnceRead() {
  constexpr float kReads = 5;  // seconds
  AWAIT(Seconds(kReads));
  // Shut does not stop the countdown, so the box may already be closed when it ends.
  if (IsVisible()) Shut();
}

void RoleEQMessageBoxView::Shut() {
  // Without this reset, the next click on the same slot would pass for a second click and shut the
  // box at once.
  showWhich = StripSlot::None;
  CloseWindow();
  SendMsgEasy(PvP_RoleCloseAllLv2Panel::Hide);
}

// In ShowEQData and ShowWeaponData, a second click on the same slot closes the box.
void RoleEQMessageBoxView::ShowEQData(int id) {
  HOOK(&RoleEQMessageBoxView::ShowEQData, this, id);
  const auto* row = StaticData::Current().StaticFix<EquipFix>(id);
  if (!row) return;
  const StripSlot slot = SlotOfArmour(row);
  // The exchange records the new slot and yields the old one. Head followed by Hand replaces the
  // text, while Head followed by Head shuts the box.
  if (slot != StripSlot::None && std::exchange(showWhich, slot) == slot) return Shut();
  Child("Name").Text(row->EquibName);
  Child("Desc").Text(row->EquibDesc);
}

void RoleEQMessageBoxView::ShowWeaponData(int id) {
  HOOK(&RoleEQMessageBoxView::ShowWeaponData, this, id);
  const auto* row = StaticData::Current().StaticFix<WeaponCommonFix>(id);
  if (!row || std::exchange(showWhich, StripSlot::Weapon) == StripSlot::Weapon) return Shut();
  Child("Name").Text(row->Name);
  Child("Desc").Text(row->skillDesc);
}

TYPES(RoleEquibInfoPanelView, RoleEQMessageBoxView, RoleEquibInfoPanelView_Which);

}  // namespace game
