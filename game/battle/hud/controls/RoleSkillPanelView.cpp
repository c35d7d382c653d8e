/*
 * Runs the touch controls of a battle: which buttons are visible, which can be pressed, and how
 * long the stone and the heavy blow must wait. Messages that merely show or hide a child go
 * through a table read in ProcessEvent, and the others have methods of their own, bound in
 * OnCreated. Those methods store what they are told and then redraw through ShowWaits or
 * ShowPrompt, so the fields must be set before the redraw. OnLate counts the two waits down.
 */
#include "game/battle/hud/controls/RoleSkillPanelView.h"

#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/controls/RoleSkillPanelStone.h"
#include "game/battle/rules/CastItems.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/input/InputCheckData.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

using Pad = PvP_RoleSkillPanel;

// The same text stands beside the guard's key in the legend of PVPRoleUseItemTipView.
constexpr TxT kWardOff{19109};

// Each row has the messages that show and hide one child.
constexpr struct {
  // A path to a child of the panel. OnCreated and ProcessEvent both loop over the table, so a new
  // pair of messages needs no more than a row.
  const char* child;
  MsgId show, hide;
} kPadSwitches[] = {{"WeaponSkillBtn", Pad::Attack_HightShow, Pad::Attack_HightHide},
                    {"FistAtkBtn", Pad::Attack_LightShow, Pad::Attack_LightHide},
                    {"WeaponAtkBtn", Pad::WeaponAttackShow, Pad::WeaponAttackHide},
                    {"ChangeBtn", Pad::ChangeShow, Pad::ChangeHide},
                    {"SkillCancel", Pad::CancelSkillShow, Pad::CancelSkillHide},
                    {"DefenceBtn", Pad::DefineShow, Pad::DefineHide},
                    {"SprintBtn", Pad::RunShow, Pad::RunHide},
                    {"SneakBtn", Pad::SneakShow, Pad::SneakHide},
                    {"BrickBtn", Pad::StoneShow, Pad::StoneHide},
                    {"AttackHightCD_Text", Pad::SkillCDShow, Pad::SkillCDHide},
                    {"StoneCD_Text", Pad::StoneCDShow, Pad::StoneCDHide}};

}  // namespace

void RoleSkillPanelView::OnCreated() {
  HOOK_OVER(&RoleSkillPanelView::OnCreated, Component::OnCreated, this);
  using Self = RoleSkillPanelView;
  OpensAndClosesOn(Pad::Show, Pad::Hide);
  // Ignore stands in as the handler of these messages; the showing and hiding is done by the loop
  // in ProcessEvent.
  for (const auto& row : kPadSwitches)
    for (const MsgId id : {row.show, row.hide}) On<&Self::Ignore>(id);
  On<&Self::ShowDepot>(Pad::ShowDepot);
  On<&Self::HideDepot>(Pad::HideDepot);
  On<&Self::ShowDepotBtn>(Pad::ShowDepotBtn);
  On<&Self::HideDepotBtn>(Pad::HideDepotBtn);
  On<&Self::AllowHeavyBlow>(Pad::SetAttackHightInteracTable);
  On<&Self::AllowStone>(Pad::SetStoneInteracTable);
  On<&Self::SetStoneCD>(Pad::SetStoneCD);
  On<&Self::SetAttackHightCD>(Pad::SetAttackHightCD);
  On<&Self::SetStoneNum>(Pad::SetStoneNum);
  On<&Self::ChangeWeaponIcon>(Pad::ChangeWeaponIcon);
  On<&Self::SetPlayer>(Pad::SetPlayer);
  On<&Self::ShowOil>(Pad::Mobile_ShowOil);
  On<&Self::ShowTouch>(Pad::Mobile_ShowTouch);
  On<&Self::HideTouch>(Pad::Mobile_HideTouch);
  On<&Self::SetTouch>(Pad::Mobile_SetTouch);
  On<&Self::UpdateCastItem>(Pad::Mobile_UpdateCastItem);
  On<&Self::ShowBandage>(Pad::Mobile_ShowBandage);
  On<&Self::ShowDoor>(Pad::ShowOrHideOpenDoorBtn);
}

void RoleSkillPanelView::Initial() {
  HOOK_OVER(&RoleSkillPanelView::Initial, ControlsPanel::Initial, this);
  ControlsPanel::Initial();
  Child("OpenDoorBtn").OnClick([] { HudActions::Current().OpenDoor(); });
  Child("ChangeBtn").OnClick([this] {
    // weaponId is read at the moment of the press, so the button follows later changes of the
    // weapon.
    PressInMatch(PVPKeyCode::ChangeWeapon, InputCmdUseType::WeaponUse, weaponId, 1);
  });
  // The button needs this tip, because its shield looks as if it helped against blows too.
  Child("DefenceBtn").Tip(TxTExtensions::txt(kWardOff));
  // With no wait and no stones yet, this hides both rings, allows the heavy blow and disables the
  // stone until SetStoneNum brings a count.
  ShowWaits();
}

void RoleSkillPanelView::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&RoleSkillPanelView::ProcessEvent, ControlsPanel::ProcessEvent, this, msg);
  // The base comes first, so that the handlers have run before the island rule at the end.
  ControlsPanel::ProcessEvent(msg);
  for (const auto& row : kPadSwitches)
    if (msg && (msg->msgId == row.show || msg->msgId == row.hide)) Child(row.child).Show(msg->msgId == row.show);
  // The guard wards off stones only. On the islands there are no stones, and no players to throw them.
  if (!IDExtensions::IsBeachPVE(GameScene::CurrentGSID())) return;
  // This has to stay last. ChangeWeaponIcon shows the guard and SetStoneNum shows the stone's
  // button, and hiding both after each message undoes that on the islands.
  for (const char* child : {"BrickBtn", "DefenceBtn"}) Child(child).Hide();
}

void RoleSkillPanelView::OnLate() {
  HOOK_OVER(&RoleSkillPanelView::OnLate, Component::OnLate, this);
  FollowHero();
  // With both waits at zero there is nothing to redraw. The frame in which a wait reaches zero
  // still gets through to ShowWaits, which removes the ring and frees the button.
  if (!IsVisible() || (stoneCDCache <= 0 && hightCDCache <= 0)) return;
  stoneCDCache = std::max(stoneCDCache - Clock::Delta(), 0.0f);
  hightCDCache = std::max(hightCDCache - Clock::Delta(), 0.0f);
  ShowWaits();
}

// ShowWaits derives rings, numbers and buttons from the fields alone, so it can be called after
// any change. With 3 seconds left of 12, the ring is a quarter full and the text reads "3.0".
void RoleSkillPanelView::ShowWaits() {
  const auto show = [this](const char* ring, const char* words, float left, float whole) {
    Child(ring).Show(left > 0).Fill(ShareOf(left, whole));
    Child(words).Show(left > 0).Text(Format("{0:0.0}", left));
  };
  show("StoneCD_Image", "StoneCD_Text", stoneCDCache, stoneCD);
  show("AttackHightCD_Image", "AttackHightCD_Text", hightCDCache, hightCD);
  // The icon and the stick's knob make room for the number while the wait lasts.
  Child("WeaponSkillBtn/Icon_n").Show(hightCDCache <= 0);
  Child("Knob").Show(stoneCDCache <= 0);
  // The stone needs both a stock and no wait: two stones with 1.5 seconds left are still disabled.
  // The messages bound to AllowStone and AllowHeavyBlow set the same buttons, and the next call of
  // ShowWaits overrides them.
  AllowStone(stoneNum > 0 && stoneCDCache <= 0);
  AllowHeavyBlow(hightCDCache <= 0);
}

void RoleSkillPanelView::SetStoneCD(FP seconds) {
  HOOK(&RoleSkillPanelView::SetStoneCD, this, seconds);
  // The whole and the rest start equal, so the ring begins full. A message during a wait starts it
  // anew.
  stoneCD = stoneCDCache = seconds.ToFloat();
  ShowWaits();
}

void RoleSkillPanelView::SetAttackHightCD(FP seconds) {
  HOOK(&RoleSkillPanelView::SetAttackHightCD, this, seconds);
  hightCD = hightCDCache = seconds.ToFloat();
  ShowWaits();
}

void RoleSkillPanelView::SetStoneNum(int count) {
  HOOK(&RoleSkillPanelView::SetStoneNum, this, count);
  stoneNum = count;
  Child("StoneNum").Text(count);
  // A count of zero does not hide the button; ShowWaits disables it, and the player still sees
  // that the stones are used up.
  if (count > 0) Child("BrickBtn").Show();
  ShowWaits();
}

void RoleSkillPanelView::SetPlayer(Object* hero) {
  HOOK(&RoleSkillPanelView::SetPlayer, this, hero);
  // RoleSkillPanelStone ignores presses until it has a hero.
  Child("BrickBtn").As<RoleSkillPanelStone>().player = hero;
}

void RoleSkillPanelView::ChangeWeaponIcon(int weapon) {
  HOOK(&RoleSkillPanelView::ChangeWeaponIcon, this, weapon);
  constexpr int kEmptyHand = 1000;
  weaponId = weapon;
  // The empty hand has a number of its own, which is also the initial value of weaponId. Fists get
  // one button; a weapon gets two, for the blow and for the heavy blow.
  const bool armed = weapon != kEmptyHand;
  Child("FistAtkBtn").Show(!armed);
  Child("WeaponAtkBtn").Show(armed);
  Child("WeaponSkillBtn").Show(armed);
  if (!armed) SendMsgEasy(PvP_RoleEquibInfoPanel::SetWeapon_Activit_False);
  // At a stop the guard's button is left as it is.
  if (!HudActions::Current().IsStop()) Child("DefenceBtn").Show();
}

void RoleSkillPanelView::ShowPrompt() {
  using enum TouchType;
  // Thorns are missing from this list because they have the button for oil below, which is
  // independent of the prompt.
  const TouchType type = inTouch ? None : FirstWithinReach({Shop, Pick, Search, Portal});
  const kit::Node button = Child("Mobile_Touch").Show(type != None);
  if (type != None)
    button.Text(VerbOf(type))
        .Icon(type == Portal ? "exit"
              : type == Shop ? "shop"
              : type == Pick ? "pick-up"
                             : "search");
  const std::string find = type == Pick ? HudActions::Current().OfferedFind() : "";
  Child("Find").Show(!find.empty())["FindTxt"].Text(find);
  // The door has its own button, so it can be offered beside the prompt.
  Child("OpenDoorBtn").Show(isAtDoor_ && !OffersNothing()).Text(WordsOfDoor());
  // The button is visible if the hero has oil or stands at thorns, but works only with both. Two
  // bottles and no thorns give a grey button, and so do thorns without a bottle.
  Child("UseOil").Show(bottles_ > 0 || touchDic.Get(Thorn)).Enable(bottles_ > 0 && touchDic.Get(Thorn));
}

void RoleSkillPanelView::ShowDoor(bool shown) {
  isAtDoor_ = shown;
  ShowPrompt();
}

void RoleSkillPanelView::ShowOil(int count) {
  HOOK(&RoleSkillPanelView::ShowOil, this, count);
  // ShowPrompt reads bottles_ to decide about the button for oil, so the count is stored first.
  bottles_ = count;
  Child("txt_OilNum").Text(count);
  ShowPrompt();
}

void RoleSkillPanelView::UpdateCastItem(const Dictionary<int, int>& carried) {
  HOOK(&RoleSkillPanelView::UpdateCastItem, this, carried);
  if (const int* count = carried.Find(int(CastItem::Health))) ShowCount(Child("Mobile_HP"), *count);
  if (const int* count = carried.Find(int(CastItem::Breath))) ShowCount(Child("Mobile_Vit"), *count);
  // Oil goes through ShowOil rather than ShowCount, so that bottles_ and the button follow. An
  // item missing from the dictionary keeps its old count.
  if (const int* count = carried.Find(int(CastItem::Oil))) ShowOil(*count);
}

TYPES(RoleSkillPanelView);

}  // namespace game
