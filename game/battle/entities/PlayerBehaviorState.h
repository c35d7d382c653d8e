// PlayerBehaviorState says what a player is doing. Each state is one bit, so that a set of states is one number.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class PlayerBehaviorState {
  None = 0,
  Idle_Normal = 1 << 0,
  Idle_Sneak = 1 << 1,
  Idle_Jogging = 1 << 2,  // "jogging" is being out of breath
  Move_Normal = 1 << 3,
  Move_Sneak = 1 << 4,
  Move_GhostRun = 1 << 5,  // the sprint
  Move_Jogging = 1 << 6,
  Attack_Light = 1 << 7,
  Attack_Height = 1 << 8,  // the weapon's skill
  Defence = 1 << 9,
  ChangeWeapon = 1 << 10,
  Hurt = 1 << 11,
  Dead = 1 << 12,
  CollectItem = 1 << 13,
  AutoMove = 1 << 14,
  MakeWeapon = 1 << 15,
  UseItem = 1 << 16,
  SetTrap = 1 << 17,
  ThrowStone = 1 << 18,
  Push = 1 << 19,
  Stun = 1 << 20,
  LayDown = 1 << 21,
  SearchItem = 1 << 22,
  ListItem = 1 << 23,
  RepairWeapon = 1 << 24,

  Idle = Idle_Normal | Idle_Sneak | Idle_Jogging,
  Move = Move_Normal | Move_Sneak | Move_GhostRun | Move_Jogging,
  Attack = Attack_Light | Attack_Height,
  UseThings = ChangeWeapon | MakeWeapon | SetTrap | ThrowStone | RepairWeapon,
  Collect = CollectItem | SearchItem,
  Passive = Hurt | Dead | Stun | LayDown
};
ENUM(PlayerBehaviorState, None, Idle_Normal, Idle_Sneak, Idle_Jogging, Move_Normal, Move_Sneak, Move_GhostRun,
     Move_Jogging, Attack_Light, Attack_Height, Defence, ChangeWeapon, Hurt, Dead, CollectItem, AutoMove, MakeWeapon,
     UseItem, SetTrap, ThrowStone, Push, Stun, LayDown, SearchItem, ListItem, RepairWeapon, Idle, Move, Attack,
     UseThings, Collect, Passive)

constexpr PlayerBehaviorState operator|(PlayerBehaviorState a, PlayerBehaviorState b) {
  return PlayerBehaviorState(int(a) | int(b));
}

// `set - states` is the set without these states.
constexpr PlayerBehaviorState operator-(PlayerBehaviorState set, PlayerBehaviorState states) {
  return PlayerBehaviorState(int(set) & ~int(states));
}

// BelongTo is false for None, whatever the set.
constexpr bool BelongTo(PlayerBehaviorState state, PlayerBehaviorState set) {
  return state != PlayerBehaviorState::None && state - set == PlayerBehaviorState::None;
}

}  // namespace game
