// What a hero can be doing, and the order that sends them to do it.
#pragma once

#include "game/Common.h"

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

// What a hero's portrait waits for or shows.
enum class TaskType {
  None,
  PVPTask,
  MarchTask,
  CaveTask,
  BaseBuildTask,
  PVETask,
  TeachPve = 9,
  OffLineMap = 1001,
  OffLine
};
ENUM(TaskType, None, PVPTask, MarchTask, CaveTask, BaseBuildTask, PVETask, TeachPve, OffLineMap, OffLine)

struct NpcMsgBase {
  int id = 0;  // of the hero
  NpcAiState targetState = NpcAiState::None;
  Vec3 pos{}, lookAtPos{};      // where to walk, and what to face there
  Vec3 usePos{}, useLookPos{};  // the bed or seat, for states that use one
  FIELDS(NpcMsgBase, id, targetState, pos, lookAtPos, usePos, useLookPos)
};

}  // namespace game
