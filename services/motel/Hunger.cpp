/*
 * Keeps the heroes fed or hungry through two values that SetFed changes together: hope in the
 * account's resources and a countdown in the kept Stomachs state. Passing time runs the countdown
 * down in GrowHungry. Eat answers the player's request, either with the day's supper through
 * ServeSupper or with a meal in between. The day of the last supper is stored so that one evening
 * is charged once.
 */
#include "services/motel/Hunger.h"

#include "game/data/rules/NightRules.h"
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"

namespace services {
namespace {

constexpr Code kNoHeroHungry{16800};
constexpr int kFullStomachSeconds = 48 * 3600;

struct Stomachs {
  int leftTime = kFullStomachSeconds;
  int lastSupper = 0;  // the number of its day
  FIELDS(Stomachs, leftTime, lastSupper)
};

void PushHunger(Player& player) {
  player.Push("OnUpdateHunger", {{"leftTime", player.State<Stomachs>().leftTime}});
}

void SetFed(Player& player, bool fed) {
  player.account.resource.hope = fed;
  player.State<Stomachs>().leftTime = fed ? kFullStomachSeconds : 0;
  PushHunger(player);
}

// GrowHungry does nothing until the player has left the game for the first time.
void GrowHungry(Player& player, int seconds) {
  if (!player.account.leftAt) return;
  int& left = player.State<Stomachs>().leftTime;
  // The first test keeps a clock that has run out from reporting hunger again. With 100 seconds
  // left and 150 gone, left becomes -50, and SetFed puts it back to 0.
  if (left <= 0 || (left -= seconds) > 0) return;
  SetFed(player, false);
  player.Push("OnHunger", {{"resource", player.ResourceRecord()}});
}

// Eat serves supper at dusk. At any other time it is only for heroes without hope.
Answer Eat(Player& player) {
  const bool suppertime = player.account.day.pause && !IsNight(player);
  if (!suppertime && player.account.resource.hope) return kNoHeroHungry;
  const Code code = suppertime ? ServeSupper(player, Supper::Food) : player.Pay(Food(FoodForTheNight(player)));
  if (code != Code::Ok) return code;
  // ServeSupper sets hope and clock itself. A meal in between does it here, once it is paid, and
  // leaves lastSupper alone, so it does not replace the evening's supper.
  if (!suppertime) SetFed(player, true);
  return player.WithStock({{"leftTime", player.State<Stomachs>().leftTime}});
}

// MendHope converts accounts of earlier versions, where hope counted up to 100.
bool MendHope(Player& player) {
  Resources& resource = player.account.resource;
  // An old 60 of 100 becomes 1 of 1 and returns true; a second run changes nothing and returns
  // false.
  const int hope = std::exchange(resource.hope, resource.hope > 0), most = std::exchange(resource.hopeMax, 1);
  return hope != resource.hope || most != 1;
}

}  // namespace

int FoodForSupper(const Player& player) {
  return player.State<Stomachs>().lastSupper == player.account.day.dayCount ? 0 : FoodForTheNight(player);
}

Code ServeSupper(Player& player, Supper supper) {
  const int today = player.account.day.dayCount;
  if (std::exchange(player.State<Stomachs>().lastSupper, today) == today) return Code::Ok;
  const int food = FoodForTheNight(player);
  // There are no part meals: with 12 food needed and 11 in store, the heroes go without.
  if (supper == Supper::WhatThereIs) supper = player.account.resource.food >= food ? Supper::Food : Supper::Nothing;
  SetFed(player, supper != Supper::Nothing);
  if (supper == Supper::Nothing) return Code::Ok;
  if (supper == Supper::Food) return player.Pay(Food(food));
  return player.Pay(Pb(game::rules::SupperInPB(food, player.design.All<game::ConfigFix>())));
}

FEATURE(Hunger) {
  feature.Keeps<Stomachs>();
  feature.Serves("logic.resHandler.hunger", Eat);
  feature.AsTimePasses(GrowHungry);
  feature.AtLogin(PushHunger);
  feature.Mends(MendHope);
}

}  // namespace services
