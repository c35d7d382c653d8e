// What a goal wants of the player next: where, by which button, and in what words he is told.
#pragma once

#include "game/base/hud/MainBtnType.h"
#include "game/data/buildings/BuildingNet.h"

namespace game {

struct AchievementFixData;

struct GoalStep {
  std::shared_ptr<BuildingNet> building{};  // at which it is done, or which is being built
  std::optional<Vec3> place{};              // where the player stands to do it; none while others are at it
  std::optional<MainBtnType> button{};      // of the main screen, if the step begins there
  int toBuild = 0;                          // the type of the building that must be built first
  std::string words{};                      // for the goal's tips
};

const AchievementFixData* GoalInHand();  // null once it is reached

// An empty step for no goal.
GoalStep NextStepOf(const AchievementFixData* goal);

}  // namespace game
