#include "services/motel/DayClock.h"

#include "game/data/tables/rows/Defence.h"
#include "services/motel/Heroes.h"

namespace services {
namespace {

constexpr int kDaysInAWeek = 7;

const game::WeekFix& Weekday(const Player& player) {
  return player.design.Get<game::WeekFix>(1000 + player.account.day.day);
}

void BeginPhase(Day& day, int phase, int seconds) {
  day.dayOrNight = phase;
  day.totalTime = day.leftTime = std::max(1, seconds);
  day.pause = day.heldFor = 0;
}

Code Feed(Player& player, Supper supper) {
  const ItemInfo food{ItemType::Resource, 1001, FoodForTheNight(player)};
  if (supper == Supper::WhatThereIs) supper = player.Count(food) >= food.itemCount ? Supper::Food : Supper::Nothing;

  const Design& design = player.design;
  int hope = -design.Value(Config::CostHopeDownHopeAmount);
  Code paid = Code::Ok;
  if (supper == Supper::Food) {
    paid = player.Pay(food);
    hope = design.Value(Config::CostFoodUpHopeAmount);
  } else if (supper == Supper::Bought) {
    paid = player.Pay(Pb(static_cast<int>(float(food.itemCount) * design.Value<float>(Config::CostPBCoefficient))));
    hope = design.Value(Config::CostPBUpHopeAmount);
  }
  Resources& resource = player.account.resource;
  resource.hope = std::clamp(resource.hope + hope, 0, resource.hopeMax);
  return paid;
}

void BeginNextPhase(Player& player) {
  if (player.account.day.dayOrNight == Day::kDay) {
    BeginNight(player, Supper::WhatThereIs);
    player.Push("OnUpdateUser", player.WithStock());
  } else {
    BeginDay(player, player.account.day.dayCount + 1);
  }
  player.Push("OnUpdateDay", DayMessage(player, true));
}

}  // namespace

void BeginDay(Player& player, int dayCount) {
  Account& account = player.account;
  account.day.dayCount = account.day.relativeDay = dayCount;
  account.day.day = (dayCount - 1) % kDaysInAWeek + 1;
  BeginPhase(account.day, Day::kDay, Weekday(player).Daytime);

  if (account.activities.empty()) return;
  for (Activity& activity : account.activities) activity.accumulated = 0;
  player.PushActivities();
}

Code BeginNight(Player& player, Supper supper) {
  player.account.lastNight = {};
  BeginPhase(player.account.day, Day::kNight, Weekday(player).Totaltime - Weekday(player).Daytime);
  return Feed(player, supper);
}

void HoldPhase(Player& player) {
  player.account.day.leftTime = 0;
  player.account.day.pause = 1;
}

void AdvanceDay(Player& player, int seconds) {
  Day& day = player.account.day;
  while (seconds > 0) {
    const DayRules& rules = player.design.dayRules;
    const int wait = day.dayOrNight == Day::kDay ? rules.nightfallWait : rules.daybreakWait;
    if (day.pause && wait == 0) return;

    const int step = std::clamp(day.pause ? wait - day.heldFor : day.leftTime, 0, seconds);
    seconds -= step;
    if (day.pause) {
      day.heldFor += step;
      if (day.heldFor >= wait) BeginNextPhase(player);
    } else if ((day.leftTime -= step) <= 0) {
      HoldPhase(player);
      player.Push("OnUpdateDay", DayMessage(player));
    }
  }
}

json::object DayMessage(const Player& player, bool changed) {
  json::value day = WriteNested(player.account.day);
  day.as_object()["isChange"] = changed ? 1 : 0;
  return {{"day", day}, {"needFood", FoodForTheNight(player)}};
}

}  // namespace services
