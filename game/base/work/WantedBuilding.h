// What the player needs next for the goal in hand.
#pragma once

#include <string>

namespace engine {
class Object;
}

namespace game {

struct AchievementFixData;

const AchievementFixData* GoalInHand();  // null once it is reached

// The type of the building that it asks for, or is about if he has taken that down; or 0.
int BuildingWantedByGoal();
// He has thrown too much of it away, and no heap is left that would give some.
bool IsRubbishWantedByGoal();
// He is to give somebody a medicine, and the warehouse has it: that is where it is given.
bool IsMedicineForGoalInStock();
// The dog, if she can be led to: not while she eats, is out or sleeps.
const engine::Object* DogInTheYard();

// What the goal's tips say, unless what they speak of is not there at the moment.
std::string HowToReach(const AchievementFixData& goal);

}  // namespace game
