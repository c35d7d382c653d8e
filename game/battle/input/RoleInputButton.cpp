/*
 * Keeps one record per world of what the on-screen controls did, so that widgets can write at any
 * moment and the battle can read later. Writers leave presses, click data and stick offsets there,
 * and the getters read the same record. Reading a press changes it, since both button getters go
 * through ReadPress. Click data has to be in place before its press is read, because the press
 * itself carries nothing but a key.
 */
#include "game/battle/input/RoleInputButton.h"

#include "game/framework/MsgCenter.h"
#include "game/framework/tools/GOTools.h"

namespace game {
namespace {

RoleInputButton& Buttons() {
  return PerWorld<RoleInputButton>();
}

// The pointer leads into the shared record, so a write through it moves the stick. It is null for
// a key without a stick, and callers must test for that.
FPVec2* StickOf(PVPKeyCode key) {
  if (key == PVPKeyCode::JoyStick_Left) return &Buttons().JoyLeftOffset;
  if (key == PVPKeyCode::JoyStick_Right) return &Buttons().JoyRightOffset;
  return key == PVPKeyCode::Stone ? &Buttons().StoneOffect : nullptr;
}

bool ReadPress(PVPKeyCode key, bool ClickState::*flag) {
  ClickState& state = RoleInputButton::buttonTouchStatus()[key];
  if (!(state.*flag)) return false;
  // A held button may be read again and again, but its press only once: {true, true} becomes
  // {false, true}, so GetButton stays true while GetButtonDown turns false.
  state.downState = false;
  if (key == PVPKeyCode::Stone || key == PVPKeyCode::ListItem) state.keepState = false;
  if (key == PVPKeyCode::Pick || key == PVPKeyCode::Search)
    MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::SearchOrPickHide);
  return true;
}

// The panels of these buttons write the click data first, and then press the button themselves.
bool IsPressedByItsPanel(PVPKeyCode key) {
  using enum PVPKeyCode;
  constexpr PVPKeyCode kKeys[] = {JoyStick_Right, ChangeWeapon, Stone,    Pill,          MakeWeapon,
                                  FixWeapon,      UpdateWeapon, ListItem, CloseListItem, Drop};
  // The table is needed just for keys up to Buy. A key added after Buy in PVPKeyCode counts as a
  // panel's key without an entry here.
  return key > Buy || std::ranges::count(kKeys, key) > 0;
}

}  // namespace

void ClickData::Clean() {
  HOOK(&ClickData::Clean, this);
  // Saved first, because the assignment below sets every field back to its default.
  const int shop = shopId;
  *this = {};
  shopId = shop;
}

Dictionary<PVPKeyCode, ClickState>& RoleInputButton::buttonTouchStatus() {
  HOOK(&RoleInputButton::buttonTouchStatus);
  Dictionary<PVPKeyCode, ClickState>& states = Buttons()._buttonTouchStatus;
  // Keys go in by number from 0, so the size is the first key still missing. An empty table, as
  // after Reset, gets 0 to Buy, and a filled one skips the loop.
  for (int key = int(states.Size()); key <= int(PVPKeyCode::Buy); ++key) states.Add(PVPKeyCode(key), {});
  return states;
}

void RoleInputButton::Reset() {
  Buttons() = {};
}

bool RoleInputButton::GetButtonDown(PVPKeyCode key) {
  HOOK(&RoleInputButton::GetButtonDown, key);
  return ReadPress(key, &ClickState::downState);
}

bool RoleInputButton::GetButton(PVPKeyCode key) {
  HOOK(&RoleInputButton::GetButton, key);
  return ReadPress(key, &ClickState::keepState);
}

void RoleInputButton::SetButtonTouch(PVPKeyCode key, bool isDown) {
  HOOK(&RoleInputButton::SetButtonTouch, key, isDown);
  if (key == PVPKeyCode::Stone) {
    if (GetButton(PVPKeyCode::CancelSkill)) return;
    SetClickData(0, 1, int(InputCmdUseType::ThrowStone));
  }
  // A release clears both flags, which is why LetGo has to save an unread press beforehand.
  buttonTouchStatus()[key] = {isDown, isDown};
}

void RoleInputButton::SetClickData(int id, int num, int itemType) {
  HOOK(&RoleInputButton::SetClickData, id, num, itemType);
  ClickData& click = Buttons().clickDate;
  click.useID = id;
  // The field has 16 bits: a count of 40000 is held at 32767, where a bare cast would make it
  // -25536.
  click.useNum = int16_t(std::clamp<int>(num, INT16_MIN, INT16_MAX));
  click.useType = InputCmdUseType(itemType);
}

void RoleInputButton::SetBuyData(int id, int num, int shopId) {
  HOOK(&RoleInputButton::SetBuyData, id, num, shopId);
  // The use fields stay as they are, so a purchase and a use can lie side by side until
  // CleanClick.
  ClickData& click = Buttons().clickDate;
  click.castId = id;
  click.castNum = num;
  click.shopId = shopId;
}

ClickData RoleInputButton::GetClickData() {
  HOOK(&RoleInputButton::GetClickData);
  return Buttons().clickDate;
}

void RoleInputButton::CleanClick() {
  HOOK(&RoleInputButton::CleanClick);
  Buttons().clickDate.Clean();
}

FPVec2 RoleInputButton::GetJoyStick(PVPKeyCode key) {
  HOOK(&RoleInputButton::GetJoyStick, key);
  const FPVec2* stick = StickOf(key);
  return stick ? *stick : FPVec2{};
}

void RoleInputButton::SetJoyStick(PVPKeyCode key, FPVec2 offset) {
  HOOK(&RoleInputButton::SetJoyStick, key, offset);
  if (GetButton(PVPKeyCode::CancelSkill)) return;
  if (FPVec2* stick = StickOf(key)) *stick = offset;
}

InputCmdUseType RoleInputButton::ItemTypeToUseType(int itemType) {
  HOOK(&RoleInputButton::ItemTypeToUseType, itemType);
  // Only 1 to Resource have a use type of the same number. Zero, negative and larger numbers give
  // None.
  return itemType >= 1 && itemType <= int(InputCmdUseType::Resource) ? InputCmdUseType(itemType)
                                                                     : InputCmdUseType::None;
}

void RoleInputButtonMono::SetType(PVPKeyCode key) {
  HOOK(&RoleInputButtonMono::SetType, this, key);
  buttonType = key;
  if (IsPressedByItsPanel(key)) return;
  GOTools::AddEvent(&Owner(), ui::EventKind::Down, Act<&RoleInputButtonMono::SetButtonDownTouch>(this));
  GOTools::AddEvent(&Owner(), ui::EventKind::Up, Act<&RoleInputButtonMono::SetButtonUpTouch>(this));
  GOTools::AddEvent(&Owner(), ui::EventKind::Exit, Act<&RoleInputButtonMono::SetButtonOutTouch>(this));
}

void RoleInputButtonMono::SetButtonDownTouch(const ui::Event& event) {
  HOOK(&RoleInputButtonMono::SetButtonDownTouch, this, event);
  // Drops a use or purchase left from before, so that it can't go with this press. A panel's key
  // keeps its data, which was written for this very press.
  if (!IsPressedByItsPanel(buttonType)) RoleInputButton::CleanClick();
  RoleInputButton::SetButtonTouch(buttonType, true);
}

void RoleInputButtonMono::SetButtonUpTouch(const ui::Event& event) {
  HOOK(&RoleInputButtonMono::SetButtonUpTouch, this, event);
  LetGo();
}

void RoleInputButtonMono::SetButtonOutTouch(const ui::Event& event) {
  HOOK(&RoleInputButtonMono::SetButtonOutTouch, this, event);
  LetGo();
}

void RoleInputButtonMono::LetGo() {
  // A quick tap goes from {true, true} to {false, false} and then, with this value put back, to
  // {true, false}: no longer held, but GetButtonDown still finds it once. If the press was already
  // read, nothing comes back.
  const bool unread = RoleInputButton::buttonTouchStatus()[buttonType].downState;
  RoleInputButton::SetButtonTouch(buttonType, false);
  RoleInputButton::buttonTouchStatus()[buttonType].downState = unread;
}

TYPES(RoleInputButton, RoleInputButtonMono, ClickData, ClickState, PVPKeyCode);

}  // namespace game
