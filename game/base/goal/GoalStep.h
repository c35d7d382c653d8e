// GoalStep is what the player has to do next for a goal, or for a wish: where, by which button, and in what words the
// player is told.
#pragma once

#include <functional>

#include "game/base/goal/MainBtnType.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/data/tables/rows/Account.h"
#include "game/framework/MessageIds.h"

namespace game {

MESSAGE_GROUP(GoalWayNews, 41370, 41374, Asked)

// Wanted is what is to be done for a goal, or for a tip of the day to which the player wishes to be led.
struct Wanted {
  GoalWay way{};
  int kind = 0;                // of the building where it is done, or 0
  int product = 0;             // the medicine to hand out, or the type of the crop to grow; 0 for any
  std::optional<Vec3> spot{};  // where in the yard, if not at a building
  int count = 1;               // how many such buildings there are to be, if it is to build
  std::string words{};         // that tell the player how
};

struct GoalStep {
  std::shared_ptr<BuildingNet> building{};  // where it is done, or the building under construction
  std::optional<Vec3> spot{};               // where the player stands to do it; none while all such buildings are busy
  std::optional<MainBtnType> button{};      // the button of the main screen, if the step begins with one
  int toBuild = 0;                          // the type of the building that must be built first, or 0
  std::string words{};                      // for the goal's tips
};

const AchievementFixData* CurrentGoal();  // null once it is reached
bool HasEverSentHeroOut();
bool IsSettingOut();  // a hero who has been sent out is still in the motel
// GoalInHand is the goal that the player is led to: one that the player wants to be shown, or else the current one, or
// the goal beside it while the current one would lead to a locked button. Null if there is none, while a wish is shown
// instead, and while the player still stands where the way has led.
const AchievementFixData* GoalInHand();
// GoalBeside is a later goal for which the player can begin something at once while this one takes its time: nights
// have to pass, materials are lacking, or each day allows only a part of it. Of several, it is the one that lacks the
// fewest steps, and it stays until nothing can be begun for it. It takes nothing that this goal's next step needs. It
// is a reached goal if that one's reward, which waits to be taken, brings what is lacking. Null if this goal can be
// reached at one go, or if there is nothing to begin.
std::shared_ptr<const AchievementFixData> GoalBeside(const AchievementFixData& goal);
// NextStep is that of the goal or wish in hand. It is empty if there is neither.
GoalStep NextStep();
GoalStep NextStepOf(const AchievementFixData* goal);
GoalStep NextStepOf(const Wanted& wanted);
// NextToBuild is the type of the building that the next step needs, or else the goal beside the current one; or 0.
int NextToBuild();
bool IsAvatarThere(const GoalStep& step);  // where it is done

Wanted WishFor(GoalWay way, int kind);
// ShowWish leads there instead of to a goal, until `holds` is false. LeadTo leads to that goal and ShowCurrentGoal to
// the current one, until the player is there or gets on with it. All post GoalWayNews::Asked, so that the way is shown
// anew even if it was in sight.
void ShowWish(const Wanted& wish, std::function<bool()> holds);
void LeadTo(int goal);
void ShowCurrentGoal();

}  // namespace game
