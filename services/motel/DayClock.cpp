/*
 * Runs day and night as a countdown stored in the account itself. AdvanceDay takes off the passed
 * seconds until the phase is used up, and HoldPhase then stops the clock until BeginDay or
 * BeginNight is called. The lengths come from the weekday's row: Daytime for the day, the rest of
 * Totaltime for the night.
 */
#include "services/motel/DayClock.h"

#include "game/data/tables/rows/Defence.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"

namespace services {
namespace {

using game::DayType;

constexpr int kDaysInAWeek = 7;
constexpr int kLastLesson = 1010;  // among the guides that a player finishes one by one

// IsNewHere is true during the tutorial, in which the first day's clock stands still.
bool IsNewHere(const Player& player) {
  return std::ranges::none_of(player.account.guides, [](int guide) { return guide >= kLastLesson; });
}

const game::WeekFix& Weekday(const Player& player) {
  return player.design.Get<game::WeekFix>(1000 + player.account.day.day);
}

void BeginPhase(game::DayNet& day, DayType phase, int seconds) {
  day.dayOrNight = static_cast<int>(phase);
  // A phase lasts at least one second, even if the table leaves it none.
  day.totalTime = day.leftTime = std::max(1, seconds);
  day.pause = 0;
}

void PushDay(Player& player) {
  player.Push("OnUpdateDay", DayMessage(player));
}

}  // namespace

bool IsNight(const Player& player) {
  return DayType(player.account.day.dayOrNight) == DayType::Night;
}

void BeginDay(Player& player, int dayCount) {
  Account& account = player.account;
  account.day.dayCount = account.day.relativeDay = dayCount;
  // Day 7 gives 6 % 7 + 1 = 7, and day 8 gives 7 % 7 + 1 = 1. This has to be set before Weekday is
  // called below, which looks up row 1000 plus this number.
  account.day.day = (dayCount - 1) % kDaysInAWeek + 1;
  BeginPhase(account.day, DayType::Day, Weekday(player).Daytime);
  if (dayCount == 1) return;

  for (Activity& activity : account.activities) activity.accumulated = 0;
  if (!account.activities.empty()) player.PushActivities();
  for (const Features::Step step : Features::All().mornings) step(player);
  player.Report({.what = happened::kDayBegan, .amount = dayCount});
}

Code BeginNight(Player& player, Supper supper) {
  BeginPhase(player.account.day, DayType::Night, Weekday(player).Totaltime - Weekday(player).Daytime);
  player.Report({.what = happened::kNightBegan, .amount = player.account.day.dayCount});
  return ServeSupper(player, supper);
}

void HoldPhase(Player& player) {
  game::DayNet& day = player.account.day;
  day.leftTime = 0;
  // The pause also marks that the end has been reported: a second call in the same phase finds it
  // set and reports nothing.
  if (std::exchange(day.pause, 1)) return;
  player.Report({.what = IsNight(player) ? happened::kDawn : happened::kDusk, .amount = day.dayCount});
}

bool DayIsPassing(const Player& player) {
  return !player.account.day.pause && !IsNight(player) && !IsNewHere(player);
}

void AdvanceDay(Player& player, int seconds) {
  game::DayNet& day = player.account.day;
  // Seconds are taken off only if the clock is neither paused nor in the tutorial. With 5 left and
  // 8 passed, leftTime is -3 until HoldPhase sets it to 0.
  if (day.pause || IsNewHere(player) || (day.leftTime -= seconds) > 0) return;
  HoldPhase(player);
  if (!IsNight(player)) PushDay(player);  // during a night, the game would take the push for the end of the fight
}

int SecondsToMorning(const Player& player) {
  const game::WeekFix& day = Weekday(player);
  return player.account.day.leftTime + (IsNight(player) ? 0 : day.Totaltime - day.Daytime);
}

json::object DayMessage(const Player& player, bool changed) {
  // This is a copy, so isChange goes into the message but not into the account.
  game::DayNet day = player.account.day;
  day.isChange = changed;
  return {{"day", WriteNested(day)}, {"needFood", FoodForSupper(player)}};
}

FEATURE(DayClock) {
  feature.AtLogin(PushDay, Burst::Day);
}

}  // namespace services
