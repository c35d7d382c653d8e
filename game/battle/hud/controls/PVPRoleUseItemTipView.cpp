/*
 * Draws the controls for keys and mouse: the counts and key captions of the slots, a prompt for
 * the thing in reach, and a legend that shrinks as the player learns. Messages bound in OnCreated
 * bring the counts, and Initial builds the legend before Add writes the captions. Add runs again
 * when the key bindings are reset, so whatever depends on a binding is written there or in the
 * methods it calls. OnLate counts key presses in each frame and redraws the legend when one of its
 * lines has to come or go.
 */
#include "game/battle/hud/controls/PVPRoleUseItemTipView.h"

#include "game/battle/hud/HudActions.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/input/InputCheckData.h"
#include "game/input/KeyCap.h"
#include "game/input/KeyInput.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

// A line leaves the legend at this many presses. Any of its keys counts, so four presses of Up
// alone retire the whole line for walking.
constexpr int kPressesToKnow = 4;

}  // namespace

void PVPRoleUseItemTipView::OnCreated() {
  HOOK_OVER(&PVPRoleUseItemTipView::OnCreated, Component::OnCreated, this);
  using Message = PvP_RoleUseItemTip;
  using Self = PVPRoleUseItemTipView;
  On<&Self::UpdateCastItem>(Message::UpdateCastItem);
  On<&Self::ShowStone>(Message::ShowStone);
  On<&Self::ShowOil>(Message::ShowOil);
  On<&Self::ShowBandage>(Message::ShowBandage);
  On<&Self::SetTouch>(Message::SetTouch);
  On<&Self::ShowTouch>(Message::ShowTouch);
  On<&Self::HideTouch>(Message::HideTouch);
  On<&Self::ShowCd>(Message::ShowCd);
  On<&Self::ShowDepotBtn>(Message::ShowDepotBtn);
  On<&Self::HideDepotBtn>(Message::HideDepotBtn);
  On<&Self::ShowDepot>(Message::ShowDepot);
  On<&Self::HideDepot>(Message::HideDepot);
}

void PVPRoleUseItemTipView::Initial() {
  HOOK_OVER(&PVPRoleUseItemTipView::Initial, ControlsPanel::Initial, this);
  ControlsPanel::Initial();
  using enum KeyBtn;
  constexpr TxT kWalk{19106}, kStrike{19107}, kHeavyBlow{19108}, kWardOff{19109}, kSprint{19110}, kSneak{19111};
  // The legend has to be filled before Add below, which draws it. Each line needs at least one
  // key, because ShowLegend looks at the first.
  legend_ = {{{Up, Left, Down, Right}, kWalk},
             {{Flip}, kStrike},
             {{Thump}, kHeavyBlow},
             {{Sprint}, kSprint},
             {{Squat}, kSneak}};
  // The guard wards off stones only, and only players throw stones.
  if (IDExtensions::IsPVP(GameScene::CurrentGSID())) legend_.push_back({{Defense}, kWardOff});
  // On the islands there are no stones, and no players to throw them at.
  if (IDExtensions::IsBeachPVE(GameScene::CurrentGSID())) Child("Well3").Hide();
  Child("OfferBtn").OnClick([] { HudActions::Current().GoToOffer(); });
  Add();
  // The panel registers itself here, so OnDestroyed must remove the same action, or a later reset
  // would call a panel that is gone.
  KeyInput::AttachResetAction(Act<&PVPRoleUseItemTipView::Add>(this));
  OpenWindow();
}

void PVPRoleUseItemTipView::OnDestroyed() {
  HOOK_OVER(&PVPRoleUseItemTipView::OnDestroyed, ControlsPanel::OnDestroyed, this);
  ControlsPanel::OnDestroyed();
  KeyInput::RemoveResetAction(Act<&PVPRoleUseItemTipView::Add>(this));
}

void PVPRoleUseItemTipView::Add() {
  HOOK(&PVPRoleUseItemTipView::Add, this);
  using enum KeyBtn;
  constexpr std::pair<const char*, KeyBtn> kSlots[] = {
      {"Item1", UseCastHp}, {"Item2", UseCastVit}, {"Item3", Throw}, {"Item4", UseMolotov}, {"Item5", UseBandage}};
  for (const auto& [slot, key] : kSlots) ShowKeyCap(Child(slot)["KeyBg"], key);
  ShowKeyCap(Child("DepotBtn")["CarKey"], Touch);
  // The caption for Return disappears when the player has bound that key to something else.
  Child("OfferKey").Show(!KeyInput::IsTaken(Key::Return)).Text(KeyInput::CaptionOf(Key::Return));
  ShowLegend();
  ShowPrompt();
}

void PVPRoleUseItemTipView::ShowLegend() {
  // The lines are struck from a copy, because legend_ has to keep the counts of presses, and a
  // line may come back when a weapon is taken in hand or a key is bound again.
  std::vector<LegendLine> unknown = legend_;
  // A line is left out if it is known, if no key answers to its first button, or if it is the
  // heavy blow and the hero has no weapon.
  std::erase_if(unknown, [this](const LegendLine& line) {
    return line.presses >= kPressesToKnow || KeyInput::AnsweringKey(line.keys.front()) == Key::None ||
           (!armed_ && line.keys.front() == KeyBtn::Thump);
  });
  Child("Legend").Show(!unknown.empty());
  Child("LegendLine").Repeat(unknown, [](kit::Node row, const LegendLine& line) {
    std::string keys;
    for (const KeyBtn key : line.keys) keys += (keys.empty() ? "" : " ") + KeyInput::Caption(key);
    row["KeyBg"].Text(keys);
    row["Meaning"].Text(line.meaning);
  });
}

void PVPRoleUseItemTipView::OnLate() {
  HOOK_OVER(&PVPRoleUseItemTipView::OnLate, Component::OnLate, this);
  FollowHero();
  const bool armed = GradeOfWeapon(HudActions::Current().WeaponInHand()) > 0;
  // The exchange stores the new state and returns the old one, so this is true just in the frame
  // in which the hero arms or disarms.
  bool changes = std::exchange(armed_, armed) != armed;  // bare hands have no heavy blow
  // Several keys of one line pressed in the same frame count once. The step from 3 to 4 asks for a
  // redraw; after that the line is skipped, so its count stays at 4.
  for (LegendLine& line : legend_)
    if (line.presses < kPressesToKnow && std::ranges::any_of(line.keys, KeyInput::GetButtonDown))
      changes |= ++line.presses == kPressesToKnow;
  if (changes) ShowLegend();
  UseKeyForTheRest();
}

// UseKeyForTheRest is for the touch key, which serves the car, the things beside the hero, and people who offer to come
// along, in this order. If the key has just taken a thing, the prompt is gone already, so the prompt of the frame
// before counts.
void PVPRoleUseItemTipView::UseKeyForTheRest() {
  // This stands before the early returns, so that hadPrompt_ is renewed in frames without a press
  // too. Behind them it would hold the state of some earlier press.
  const bool hadPrompt = std::exchange(hadPrompt_, Child("Touch").Get()->IsActive());
  if (!KeyInput::GetButtonDown(KeyBtn::Touch)) return;
  if (Child("DepotBtn").Get()->IsActive()) return OnDepotTriggerBtn();
  if (!hadPrompt) SendMsgEasy(Companions::Invite);
}

void PVPRoleUseItemTipView::ShowPrompt() {
  using enum TouchType;
  // While the hero is busy with a touch, nothing is offered, and both the button and the prompt
  // are hidden.
  const TouchType type = inTouch ? None : FirstWithinReach({Shop, Pick, Search, Thorn, Portal});
  const bool isKeyTheCars = Child("DepotBtn").Get()->IsActive();
  // While the car's button is shown, the touch key belongs to the car, so the thing in reach gets
  // a button to click instead of a prompt with a key. At most one of the two is visible.
  const kit::Node button = Child("OfferBtn").Show(type != None && isKeyTheCars);
  const kit::Node prompt = Child("Touch").Show(type != None && !isKeyTheCars);
  if (type == None) return;
  button.Text(VerbOf(type));
  // Thorns are burnt with oil, so their prompt names the key for oil and not the touch key.
  prompt["TouchTxt"].Text(KeyInput::Caption(type == Thorn ? KeyBtn::UseMolotov : KeyBtn::Touch));
  prompt["Verb"].Text(type == Search && HudActions::Current().IsAtDoor() ? WordsOfDoor() : VerbOf(type));
  // An empty name hides the line, so a find left from an earlier prompt does not stay beside a
  // shop or a portal.
  const std::string find = type == Pick ? HudActions::Current().OfferedFind() : "";
  prompt["Find"].Show(!find.empty()).Text(find);
}

void PVPRoleUseItemTipView::UpdateCastItem(const Dictionary<int, int>& carried) {
  HOOK(&PVPRoleUseItemTipView::UpdateCastItem, this, carried);
  constexpr std::pair<const char*, CastItem> kSlots[] = {
      {"Item1", CastItem::Health}, {"Item2", CastItem::Breath}, {"Item4", CastItem::Oil}};
  // An item that is not in the dictionary keeps the count it had. Stones and bandages come by
  // their own messages.
  for (const auto& [slot, item] : kSlots)
    if (const int* count = carried.Find(int(item))) ShowCount(Child(slot), *count);
}

void PVPRoleUseItemTipView::ShowCd(float seconds) {
  HOOK(&PVPRoleUseItemTipView::ShowCd, this, seconds);
  // A wait of 2.5 reads "2.5s"; zero or less hides the whole display.
  Child("SkillCd").Show(seconds > 0)["CdTxt"].Text(Format("{0:0.0}s", seconds));
}

void PVPRoleUseItemTipView::ShowStone(int count) {
  HOOK(&PVPRoleUseItemTipView::ShowStone, this, count);
  ShowCount(Child("Item3"), count);
}

void PVPRoleUseItemTipView::ShowOil(int count) {
  HOOK(&PVPRoleUseItemTipView::ShowOil, this, count);
  ShowCount(Child("Item4"), count);
}

void PVPRoleUseItemTipView::ShowBandage(int count) {
  HOOK(&PVPRoleUseItemTipView::ShowBandage, this, count);
  ShowCount(Child("Item5"), count);
}

TYPES(PVPRoleUseItemTipView);

}  // namespace game
