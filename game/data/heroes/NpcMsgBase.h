// What a hero can be doing, and NpcMsgBase, the order that sends a hero to do it.
#pragma once

#include "game/Common.h"
#include "game/data/tables/rows/Outings.h"

namespace game {

enum class NpcAiState {
  None,
  Think,
  RandomAi,
  Stay,
  WalkAround,
  RandomAiOver,
  Chat,
  InRoom,
  GoBackToRoom,
  ChatWithMainRole,
  SaveStateStart,
  WorkBuild,
  WorkLevelUp,
  WorkRepair,
  WorkTakeDown,
  WorkMake,
  Treat,
  Train,
  Reading,
  GoMarch,
  Sleep,
  Born,
  SaveStateEnd,
  GoPVP,
  GoPVE,
  GoTargetPoint,
  Other
};
ENUM(NpcAiState, None, Think, RandomAi, Stay, WalkAround, RandomAiOver, Chat, InRoom, GoBackToRoom, ChatWithMainRole,
     SaveStateStart, WorkBuild, WorkLevelUp, WorkRepair, WorkTakeDown, WorkMake, Treat, Train, Reading, GoMarch, Sleep,
     Born, SaveStateEnd, GoPVP, GoPVE, GoTargetPoint, Other)

constexpr bool IsOut(NpcAiState state) {
  return state == NpcAiState::GoPVP || state == NpcAiState::GoPVE;
}

struct NpcMsgBase {
  int id = 0;  // the hero's id
  NpcAiState targetState = NpcAiState::None;
  Vec3 pos{}, lookAtPos{};      // where to walk, and what to face there
  Vec3 usePos{}, useLookPos{};  // the bed or seat, for states that use one
  FIELDS(NpcMsgBase, id, targetState, pos, lookAtPos, usePos, useLookPos)
};

}  // namespace game
