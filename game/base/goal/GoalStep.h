// GoalStep is what a goal wants the player to do next: where, by which button, and in what words the player is told.
#pragma once

#include <functional>

#include "game/base/goal/MainBtnType.h"
#include "game/data/buildings/BuildingNet.h"

namespace game {

struct AchievementFixData;
enum class GoalWay;

struct GoalStep {
  std::shared_ptr<BuildingNet> building{};  // where it is done, or the building under construction
  std::optional<Vec3> place{};              // where the player stands to do it; none while all such buildings are busy
  std::optional<MainBtnType> button{};      // the button of the main screen, if the step begins with one
  int toBuild = 0;                          // the type of the building that must be built first, or 0
  std::string words{};                      // for the goal's tips
};

// The goal that the player is led to: a hero's wish that the player wants to be shown, or else the current goal. Null
// once that is reached.
const AchievementFixData* GoalInHand();

// ShowWish leads to a wish instead of the current goal, until `holds` is false or ShowWish is called with null.
void ShowWish(std::shared_ptr<const AchievementFixData> wish, std::function<bool()> holds = {});
std::shared_ptr<const AchievementFixData> WishFor(GoalWay way, int place);
bool IsAvatarThere(const AchievementFixData& wish);  // where the next step is done

// Without a goal, the step is empty.
GoalStep NextStepOf(const AchievementFixData* goal);

}  // namespace game
