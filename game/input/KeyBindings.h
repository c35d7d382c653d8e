// The logical buttons and axes that the game asks for, and the keys that each is bound to. Their names and numbers are
// stored on players' devices, so they never change.
#pragma once

#include "engine/input/Key.h"
#include "game/Common.h"

namespace game {

// clang-format off
enum class KeyBtn {
  None, Up, Down, Right, Left, Touch, Squat, Sprint, Defense, Thump, Flip, Throw, Bag, Menu, Info,
  UseCastHp, UseCastVit, UseMolotov, UseBandage, GetAllList,
  // The Mobile_ buttons never have a binding.
  Mobile_Touch, Mobile_Squat, Mobile_Sprint, Mobile_Defense, Mobile_Thump, Mobile_Flip, Mobile_Throw,
  Mobile_UseCastHp, Mobile_UseCastVit, Mobile_UseMolotov, Mobile_UseBandage,
};
// clang-format on
ENUM(KeyBtn, None, Up, Down, Right, Left, Touch, Squat, Sprint, Defense, Thump, Flip, Throw, Bag, Menu, Info, UseCastHp,
     UseCastVit, UseMolotov, UseBandage, GetAllList, Mobile_Touch, Mobile_Squat, Mobile_Sprint, Mobile_Defense,
     Mobile_Thump, Mobile_Flip, Mobile_Throw, Mobile_UseCastHp, Mobile_UseCastVit, Mobile_UseMolotov, Mobile_UseBandage)

// kBoundByPlayers lists the buttons that the player can bind in the controls, in the order of their rows.
inline constexpr KeyBtn kBoundByPlayers[] = {
    KeyBtn::Up,         KeyBtn::Down,       KeyBtn::Left,      KeyBtn::Right,   KeyBtn::Squat,
    KeyBtn::Sprint,     KeyBtn::Touch,      KeyBtn::Throw,     KeyBtn::Defense, KeyBtn::UseCastHp,
    KeyBtn::UseCastVit, KeyBtn::UseMolotov, KeyBtn::UseBandage};

enum class KeyAxis { None, Joy1_Vertical, Joy1_Horizontal, Joy2_Vertical, Joy2_Horizontal };
ENUM(KeyAxis, None, Joy1_Vertical, Joy1_Horizontal, Joy2_Vertical, Joy2_Horizontal)

struct Btn {
  engine::Key Key{};
  FIELDS(Btn, Key)

  // What an on-screen control has reported: the last two states, and the frames of the last press and release.
  bool record = false;
  bool pressed = false;
  bool onPressed = false;
  int64_t lastPressedFrame = -5;
  int64_t releasedFrame = -5;
};

struct Axis {
  Key PositiveKey{};
  Key NegativeKey{};
  float Gravity = 0;  // how far the value moves in a second
  FIELDS(Axis, PositiveKey, NegativeKey, Gravity)

  float value = 0;  // -1 to 1
};

// BtnAxisDict is also the content of the binding file.
struct BtnAxisDict {
  Dictionary<KeyBtn, Btn> Btns{};
  Dictionary<KeyAxis, Axis> Axiss{};
  FIELDS(BtnAxisDict, Btns, Axiss)
};

enum class BindType { Button, Axis };
ENUM(BindType, Button, Axis)

// KeyBinding is one binding as a row of the key screens edits it.
struct KeyBinding {
  BindType bindType = BindType::Button;
  KeyBtn keyBtn{};
  Key keyCode{};
  KeyAxis keyAxis{};
  Key positiveKey{};
  Key negativeKey{};
  float gravity = 0;
  FIELDS(KeyBinding, bindType, keyBtn, keyCode, keyAxis, positiveKey, negativeKey, gravity)
};

}  // namespace game
