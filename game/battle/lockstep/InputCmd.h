// InputCmd is what one player does in one tick, and its form on the wire. It is a plain value: each pass works on its
// own copy.
#pragma once

#include <span>

#include "engine/fixed/FPVector.h"
#include "game/Common.h"
#include "game/battle/entities/PlayerBehaviorState.h"

namespace game {

// Uses from UseOil on carry no count.
enum class InputCmdUseType : uint8_t {
  None,
  Pills,
  Misc,
  Meterial,
  Component,
  Tools,
  Food,
  Water,
  Darg,
  Badage,
  Special,
  Collection,
  Fuel,
  Material_Battle,
  Material_Rubbish,
  Material_Chip,
  RawMaterial,
  Components,
  Seed,
  OriginalMatOfFood,
  CookFood,
  OringinalMatOfPill,
  DIYPill,
  Resource,
  WeaponUse,
  WeaponMake,
  WeaponRepair,
  ThrowStone,
  TrapMeat,
  TrapHole,
  FireTrap,
  Portal,
  Collect,
  ListItem,
  AllListItem,
  CloseListItem,
  DropItem,
  UseOil,
  CastHp,
  CastVit,
  TestDead
};
ENUM(InputCmdUseType, None, Pills, Misc, Meterial, Component, Tools, Food, Water, Darg, Badage, Special, Collection,
     Fuel, Material_Battle, Material_Rubbish, Material_Chip, RawMaterial, Components, Seed, OriginalMatOfFood, CookFood,
     OringinalMatOfPill, DIYPill, Resource, WeaponUse, WeaponMake, WeaponRepair, ThrowStone, TrapMeat, TrapHole,
     FireTrap, Portal, Collect, ListItem, AllListItem, CloseListItem, DropItem, UseOil, CastHp, CastVit, TestDead)

// CmdKey names the bits of a command. Scripts read and write each as a property of the command: `cmd.Sneak = 1`.
enum class CmdKey {
  Up,
  Down,
  Left,
  Right,
  Move,  // the left stick or the keys carry a step
  Look,  // the right stick carries a facing
  Sneak,
  GhostRun,
  Define,  // guard against blows
  Attack_Light,
  Attack_Hight,
  UseThings,   // the command has a use: `useType`, `useID` and `useNum`
  Disconnect,  // added by the transport when the player is gone for good
  Off_Line     // the player's last command
};
ENUM(CmdKey, Up, Down, Left, Right, Move, Look, Sneak, GhostRun, Define, Attack_Light, Attack_Hight, UseThings,
     Disconnect, Off_Line)

// ExtraCmd is what came of a command. Prediction and truth must agree on it exactly, or the prediction is repaired.
struct ExtraCmd {
  PlayerBehaviorState state{};
  FPVec3 position{}, rotation{};
  FIELDS(ExtraCmd, state, position, rotation)

  bool Equals_Behavior(const ExtraCmd& other) const;
  bool Equals_Motion(const ExtraCmd& other) const;
  std::string ToString() const;
};

struct InputCmd {
  static constexpr FP FLOAT_INT_PARAM = 100;  // a stick is stored in hundredths

  int actorNr = 0;
  int inputIndex = 0;  // counts the player's commands from 1
  int keyBits = 0;
  int8_t js_lx = 0, js_ly = 0, js_lz = 0, js_rx = 0, js_ry = 0, js_rz = 0;
  InputCmdUseType useType{};
  int useID = 0;
  int16_t useNum = 0;
  int castId = 0, castNum = 0, shopId = 0;  // a purchase, which travels beside the command's bytes
  bool filler = false;  // made up by the transport for a silent player, so it counts as no tick of theirs
  ExtraCmd Extra{};
  FIELDS(InputCmd, actorNr, inputIndex, keyBits, js_lx, js_ly, js_lz, js_rx, js_ry, js_rz, useType, useID, useNum,
         castId, castNum, shopId, filler, Extra)

  bool Has(CmdKey key) const { return keyBits >> int(key) & 1; }
  void Set(CmdKey key, bool on = true) { keyBits = on ? keyBits | 1 << int(key) : keyBits & ~(1 << int(key)); }
  static int GetBit(int value, int position);
  static void SetBit(int& value, int position, int flag);  // a flag other than 0 or 1 changes nothing

  bool Uses(InputCmdUseType type) const { return Has(CmdKey::UseThings) && useType == type; }
  void Use(InputCmdUseType type, int id = 0, int count = 0);
  void ClearUse();
  bool HasUseType() const;
  bool HasUseID() const;
  bool HasUseNum() const;
  bool HasBuy() const;
  void InitBuyInput();

  // SetJoyStickLeft and SetJoyStickRight keep the direction only, not the length.
  FPVec3 JoyStickLeft() const;
  FPVec3 JoyStickRight() const;
  void SetJoyStickLeft(FPVec3 direction);
  void SetJoyStickRight(FPVec3 direction);
  bool HasJoyStickLeftInput() const;
  bool HasJoyStickRightInput() const;
  void ClearJoyStickLeft();
  void ClearJoyStickRight();
  bool HasKeyBoardInput() const;  // opposite keys cancel out
  void ClearKeyBoardInput();

  // Direction is that of the keys, or else that of the left stick.
  bool HasDirection() const { return HasKeyBoardInput() || HasJoyStickLeftInput(); }
  FPVec3 Direction() const;
  void ClearDirection();

  // IsOwnTick is true if the player made the command, so that its index counts as one of the player's ticks.
  bool IsOwnTick() const { return !filler && !Has(CmdKey::Disconnect); }
  // ClampSticks makes a command from outside safe: the sticks lie flat and are no longer than 1.
  void ClampSticks();

  // The command's keys and use take 14, 15, 19 or 21 bytes, without the actor and the purchase. SetKeyFromBytes refuses
  // too few bytes, and changes nothing then.
  std::vector<uint8_t> GetKeyBytes() const;
  bool SetKeyFromBytes(const std::vector<uint8_t>& bytes);

  bool IsEmpty() const;
  void Clear();                       // keeps the actor and the index
  void Clone(const InputCmd& other);  // copies all but the purchase and `Extra`
  std::string ToString() const;
};

}  // namespace game
