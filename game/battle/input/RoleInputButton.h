// RoleInputButton is where the battle's on-screen controls leave what the player did. InputService collects it once a
// tick:
//   RoleInputButton::SetClickData(stack, count, int(InputCmdUseType::DropItem));
//   RoleInputButton::SetButtonTouch(PVPKeyCode::Drop, true);
#pragma once

#include "engine/ui/events/Event.h"
#include "game/battle/lockstep/InputCmd.h"
#include "game/input/InputCheckData.h"

namespace game {

struct ClickState {
  bool downState = false;  // a press that was not read yet
  bool keepState = false;  // the button is held
  FIELDS(ClickState, downState, keepState)
};

// ClickData is the use or the purchase that goes with the next press.
struct ClickData : Hookable {
  InputCmdUseType useType{};
  int useID = 0;
  int16_t useNum = 0;
  int castId = 0, castNum = 0;
  int shopId = 0;  // the shop's row + 10000 x its SID
  FIELDS(ClickData, useType, useID, useNum, castId, castNum, shopId)

  void Clean();  // keeps only the shop
};

class RoleInputButton : public Hookable {
 public:
  ClickData clickDate;
  FPVec2 JoyLeftOffset, JoyRightOffset, StoneOffect;
  FIELDS(RoleInputButton, clickDate, JoyLeftOffset, JoyRightOffset, StoneOffect, _buttonTouchStatus)

  static Dictionary<PVPKeyCode, ClickState>& buttonTouchStatus();
  static void Reset();  // for the start of a battle

  // GetButtonDown and GetButton use the press up. Stone and ListItem count as held only until then.
  static bool GetButtonDown(PVPKeyCode key);
  static bool GetButton(PVPKeyCode key);
  // SetButtonTouch with false also takes back a press that was not read yet.
  static void SetButtonTouch(PVPKeyCode key, bool isDown);

  static void SetClickData(int id, int num, int itemType);
  static void SetBuyData(int id, int num, int shopId);
  static ClickData GetClickData();
  static void CleanClick();

  // These are for JoyStick_Left, JoyStick_Right and Stone. While CancelSkill is held, no stick moves and no stone is
  // thrown.
  static FPVec2 GetJoyStick(PVPKeyCode key);
  static void SetJoyStick(PVPKeyCode key, FPVec2 offset);

  static InputCmdUseType ItemTypeToUseType(int itemType);

 private:
  Dictionary<PVPKeyCode, ClickState> _buttonTouchStatus;
};

// RoleInputButtonMono makes its object one of these buttons. A tap that ends before the next tick still counts.
class RoleInputButtonMono : public Component {
 public:
  PVPKeyCode buttonType{};
  FIELDS(RoleInputButtonMono, buttonType)

  void SetType(PVPKeyCode key);
  void SetButtonDownTouch(const ui::Event& event);
  void SetButtonUpTouch(const ui::Event& event);
  void SetButtonOutTouch(const ui::Event& event);

 private:
  void LetGo();
};

}  // namespace game
