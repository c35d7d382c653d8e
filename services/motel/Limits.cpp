/*
 * Stores each limit as a timer of one kind, with the limit's details carried along as the timer's
 * data. Limits are rebuilt from the running timers whenever they are asked for or pushed, so there
 * is no second list to keep up to date.
 */
#include "services/motel/Limits.h"

#include "services/motel/Feature.h"

namespace services {
namespace {

Limit LimitOf(const Timer& timer) {
  auto limit = timer.Carried<Limit>();
  // The timer is the authority for these three, as its times move on while the carried details
  // stay as they were at the start.
  limit.eventGUID = timer.eventGUID;
  limit.leftTime = timer.leftTime;
  limit.usedTime = timer.usedTime;
  return limit;
}

void TellLimitEnd(Player& player, const Timer& timer) {
  player.Push("OnTimeLimitEnd", WriteNested(LimitOf(timer)).as_object());
}

constexpr TimerKind kLimit{.name = "Limit", .eventType = 35, .tells = TellLimitEnd};

std::vector<Limit> RunningLimits(const Player& player) {
  std::vector<Limit> limits;
  for (const Timer& timer : player.account.timers) {
    if (timer == kLimit) limits.push_back(LimitOf(timer));
  }
  return limits;
}

void PushLimits(Player& player) {
  const std::vector<Limit> limits = RunningLimits(player);
  if (!limits.empty()) player.Push("OnUpdateTimeLimit", {{"limits", WriteNested(limits)}});
}

}  // namespace

Limit StartLimit(Player& player, LimitType type, int seconds, Limit details) {
  // The type must be set before Carry, because LimitsOf later filters by the carried value.
  details.limitType = static_cast<int>(type);
  Timer& timer = StartTimer(player, kLimit, seconds);
  timer.Carry(details);
  return LimitOf(timer);
}

std::vector<Limit> LimitsOf(const Player& player, LimitType type, const std::string& heroGUID) {
  std::vector<Limit> limits = RunningLimits(player);
  std::erase_if(limits, [&](const Limit& limit) { return limit.limitType != int(type) || limit.heroGUID != heroGUID; });
  return limits;
}

FEATURE(Limits) {
  feature.Runs(kLimit);
  feature.AtLogin(PushLimits);
}

}  // namespace services
