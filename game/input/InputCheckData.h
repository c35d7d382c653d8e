// What the controls of a fight share with its HUD.
#pragma once

#include <optional>

#include "engine/core/Math.h"
#include "game/data/tables/rows/ArmTypes.h"

namespace game {

// TouchType is what the touch button would do now.
enum class TouchType { None, Pick, Search, Thorn, Portal, Shop };
ENUM(TouchType, None, Pick, Search, Thorn, Portal, Shop)

// TouchOffer also says where the thing lies that the touch button would take.
struct TouchOffer {
  TouchType type{};
  std::optional<Vec3> place{};
  bool operator==(const TouchOffer&) const = default;
};

// clang-format off
enum class PVPKeyCode {
  None, AttackLight, JoyStick_Left, JoyStick_Right, AttackHigh, Run, Define, Sneak, ChangeWeapon, Pick, Search, Portal,
  Stone, CancelSkill, UseOil, Pill, MakeWeapon, FixWeapon, UpdateWeapon, AllListItem, ListItem, CloseListItem, Drop, Buy
};
// clang-format on
ENUM(PVPKeyCode, None, AttackLight, JoyStick_Left, JoyStick_Right, AttackHigh, Run, Define, Sneak, ChangeWeapon, Pick,
     Search, Portal, Stone, CancelSkill, UseOil, Pill, MakeWeapon, FixWeapon, UpdateWeapon, AllListItem, ListItem,
     CloseListItem, Drop, Buy)

struct InputCheckData {
  bool mouseOnUI = false;
  TouchType touchType{};
  WeaponSkillType skillType{};
  bool getAll = false;        // the take-all key is held
  bool isThrowState = false;  // a stone is being aimed
  FIELDS(InputCheckData, mouseOnUI, touchType, skillType, getAll, isThrowState)
};

}  // namespace game
