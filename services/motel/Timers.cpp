/*
 * Lets time pass for an account in stretches, none longer than the wait for the next end, so that
 * whatever an ending starts gets its full share of the time that remains. PassTime drives this:
 * CountDown moves the clock and the running timers, then EndDueTimers finishes those that have
 * reached zero. Timers lie by value in the account's vector, so starting or removing one can move
 * the others; a timer is therefore copied before it is finished.
 */
#include "services/motel/Timers.h"

#include <algorithm>
#include <climits>

#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

// TakesPlaceOf says that the game could not tell the two timers apart: the end of `earlier`, told again, would read as
// the end of `later`.
bool TakesPlaceOf(const Timer& later, const Timer& earlier) {
  if (later.buildingGUID != earlier.buildingGUID || later.processID != earlier.processID) return false;
  // Two jobs match on building and process alone: they may differ in kind and heroes and still
  // replace each other.
  if (KindOf(later).isJob && KindOf(earlier).isJob) return true;
  return later.kind == earlier.kind && later.heroIdList == earlier.heroIdList && later.payload == earlier.payload;
}

void CountDown(Player& player, int seconds) {
  player.account.clock += seconds;
  for (Timer& timer : player.account.timers) {
    if (!IsRunning(player, timer)) continue;
    timer.leftTime -= seconds;
    timer.usedTime += seconds;
  }
  // These steps still see the timers that run out in this very stretch, since EndDueTimers removes
  // them only afterwards. Agent work relies on this to count a shift's last seconds.
  for (const auto step : Features::All().passings) step(player, seconds);
  if (player.isLooking) AdvanceDay(player, seconds);
}

void EndDueTimers(Player& player) {
  const std::vector<Timer>& timers = player.account.timers;
  const auto isDue = [&player](const Timer& timer) { return timer.leftTime <= 0 && IsRunning(player, timer); };
  player.TellListeners();
  // The search starts afresh after each end, because `ends` may have added or removed timers.
  while (const Timer* found = FindIn(timers, isDue)) {
    const Timer due = *found;
    try {
      FinishTimer(player, due);
      player.TellListeners();
    } catch (const std::exception& error) {
      throw TimerFailure(due, error);
    }
  }
}

}  // namespace

const TimerKind& KindOf(const Timer& timer) {
  const auto& kinds = Features::All().timerKinds;
  const auto found = kinds.find(timer.kind);
  if (found == kinds.end()) throw std::logic_error("no feature runs timers of the kind " + timer.kind);
  return found->second;
}

bool IsRunning(const Account& account, const Design& design, const Timer& timer) {
  if (timer.paused || timer.buildingGUID.empty() || KindOf(timer).isDoneToBuilding) return !timer.paused;
  const Building* building =
      FindIn(account.buildings, [&](const Building& any) { return any.buildingGUID == timer.buildingGUID; });
  return !building || !IsBroken(design, *building);
}

void PutOffWhatWaits(Player& player, const std::vector<std::string>& heroGUIDs) {
  for (Timer& timer : player.account.timers) {
    const bool isTheirs = FindIn(heroGUIDs, [&](const std::string& guid) { return BelongsTo(timer, guid); });
    // Without the pause, this work would go on by itself once the building is mended, though its
    // heroes have begun something else.
    if (isTheirs && KindOf(timer).blocksHeroes && !IsRunning(player, timer)) timer.paused = true;
  }
}

Timer& StartTimer(Player& player, const TimerKind& kind, int seconds, Timer owner) {
  owner.kind = kind.name;
  owner.eventGUID = player.NewGuid('e');
  // At zero, a repeating timer would be due again as soon as its `ends` started it, and
  // EndDueTimers would not finish.
  owner.leftTime = std::max(1, seconds);
  if (KindOf(owner).isJob)
    std::erase_if(player.account.endedTimers, [&](const Timer& ended) { return TakesPlaceOf(owner, ended); });
  if (KindOf(owner).blocksHeroes) PutOffWhatWaits(player, owner.heroIdList);
  return player.account.timers.emplace_back(std::move(owner));
}

Timer* FindTimer(const Player& player, const TimerKind& kind, const std::string& ownerGUID) {
  return FindIn(player.account.timers, [&](const Timer& timer) {
    return timer == kind && (ownerGUID.empty() || BelongsTo(timer, ownerGUID));
  });
}

Timer* FindEvent(const Player& player, const std::string& eventGUID) {
  return FindIn(player.account.timers, [&](const Timer& timer) { return timer.eventGUID == eventGUID; });
}

bool BelongsTo(const Timer& timer, const std::string& ownerGUID) {
  return timer.buildingGUID == ownerGUID || std::count(timer.heroIdList.begin(), timer.heroIdList.end(), ownerGUID) > 0;
}

void CancelTimer(Player& player, const Timer& timer) {
  // The GUID is copied because `timer` may refer to an element of this vector, which erase_if
  // overwrites as it closes the gap.
  std::erase_if(player.account.timers,
                [guid = timer.eventGUID](const Timer& other) { return other.eventGUID == guid; });
}

void FinishTimer(Player& player, const Timer& timer) {
  Timer ended = timer;
  CancelTimer(player, ended);
  // The rest counts as used: 30 seconds used and 60 left become 90 and 0, so `ends` sees the whole
  // length.
  ended.usedTime += std::exchange(ended.leftTime, 0);
  const TimerKind& kind = KindOf(ended);
  if (kind.tells) {  // before `ends`, which may start a job in its place
    std::erase_if(player.account.endedTimers, [&](const Timer& earlier) { return TakesPlaceOf(ended, earlier); });
    player.account.endedTimers.push_back(ended);
  }
  if (kind.ends) kind.ends(player, ended);
  if (kind.tells) kind.tells(player, ended);
}

int SecondsToNextEnd(const Account& account, const Design& design, bool isLooking) {
  int seconds = isLooking && !account.day.pause ? account.day.leftTime : INT_MAX;
  for (const Timer& timer : account.timers) {
    if (IsRunning(account, design, timer)) seconds = std::min(seconds, timer.leftTime);
  }
  return std::max(0, seconds);
}

void PassTime(Player& player, int seconds) {
  while (seconds > 0) {
    // With 100 seconds to pass and only two ends ahead, in 30 and 80 seconds, the stretches are
    // 30, 50 and 20. A timer already due gives a stretch of 0 and ends before time moves on.
    const int stretch = std::min(seconds, SecondsToNextEnd(player.account, player.design, player.isLooking));
    seconds -= stretch;
    CountDown(player, stretch);
    EndDueTimers(player);
  }
}

}  // namespace services
