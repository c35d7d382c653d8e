// What the player should see to today: the rows of the meeting's table whose stock or building has run low.
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/rows/Advice.h"
#include "game/data/tables/rows/Buildings.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"

namespace services {
namespace {

enum class Lack { None, Door, Food, Water, Fuel, Tower };

// LeftOf returns the door's health in percent, the suppers that the food is enough for, 1 for a working tower, and the
// amount of anything else.
int LeftOf(const Player& player, Lack kind) {
  switch (kind) {
    case Lack::Food:
      return player.Count(Food(0)) / std::max(1, FoodForTheNight(player));
    case Lack::Water:
      return player.Count(Water(0));
    case Lack::Fuel:
      return player.Count(Fuel(0));
    case Lack::Tower: {
      const Building* tower = player.FindFinished(BuildType::SignalTower);
      return !tower || game::rules::IsSound(tower->curHp, player.LevelOf(*tower));
    }
    default:
      break;
  }
  const Building* door = player.FindFinished(BuildType::DefenseDoor);
  return door ? door->curHp * 100 / std::max(1, player.LevelOf(*door).HP) : 100;
}

void PushTips(Player& player) {
  json::array tips;
  for (const auto& [id, tip] : player.design.All<game::MeetingFix>())
    if (tip->conditionType != 0 && LeftOf(player, Lack(tip->conditionType)) < tip->conditionCount) tips.push_back(id);
  player.Push("OnUpdateTip", {{"tips", tips}});
}

}  // namespace

FEATURE(Tips) {
  feature.AtLogin(PushTips);
  feature.EachMorning(PushTips);
}

}  // namespace services
