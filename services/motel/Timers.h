// TimerKind describes one kind of waiting. A feature registers it with Features::Runs, and starts any number of timers
// of it, like this:
//   constexpr TimerKind kLaying{.name = "Laying", .ends = Lay, .tells = TellOfEgg};
//   StartTimer(player, kLaying, 90).Carry(eggs);
// Timers end in the order in which they are due, also during an absence, and on a draft like a request. A repeating
// timer starts the next one in its `ends`. Pointers to timers last until one is started or removed.
#pragma once

#include "services/motel/Player.h"

namespace services {

struct TimerKind {
  const char* name = "";      // stored with the timer
  int eventType = 0;          // the number by which the testers' window labels the timer
  bool blocksHeroes = false;  // while the timer runs, and is not paused, no other work can be started with its heroes
  bool isJob = false;  // the game shows the timer as a process of its building, and the building is busy: see Jobs.h
  bool isProducing = false;       // a sound building is in the state Making while the timer runs
  bool isDoneToBuilding = false;  // the timer raises or mends its building, so it goes on while the building is broken
  // `ends` changes the account. The timer is no longer among the running ones.
  void (*ends)(Player&, const Timer&) = nullptr;
  // `tells` pushes the end. The login burst repeats it, because a game that lost its line learns of the end in no other
  // way. So `tells` must change nothing, and the building may be gone.
  void (*tells)(Player&, const Timer&) = nullptr;
  // `breaksOff` runs when the building is torn down: it pays for what is done, or gives back the price.
  void (*breaksOff)(Player&, const Timer&) = nullptr;
};

const TimerKind& KindOf(const Timer& timer);

inline bool operator==(const Timer& timer, const TimerKind& kind) {
  return timer.kind == kind.name;
}

// IsRunning says whether the timer counts down. Work in a building waits while that is broken, and blocks nothing.
bool IsRunning(const Account& account, const Design& design, const Timer& timer);
inline bool IsRunning(const Player& player, const Timer& timer) {
  return IsRunning(player.account, player.design, timer);
}
// PutOffWhatWaits is for heroes who begin other work: work of theirs that waits in a broken building is paused, so that
// they return to it only when the player says so.
void PutOffWhatWaits(Player& player, const std::vector<std::string>& heroGUIDs);

// StartTimer runs for at least a second. `owner` has the fields that name the building and the heroes.
Timer& StartTimer(Player& player, const TimerKind& kind, int seconds, Timer owner = {});
// FindTimer returns the first timer of that kind; with `ownerGUID`, the first that belongs to that building or hero.
Timer* FindTimer(const Player& player, const TimerKind& kind, const std::string& ownerGUID = "");
Timer* FindEvent(const Player& player, const std::string& eventGUID);
bool BelongsTo(const Timer& timer, const std::string& ownerGUID);

// CancelTimer removes a timer without any effect.
void CancelTimer(Player& player, const Timer& timer);
// FinishTimer ends a timer at once, as if its time were up.
void FinishTimer(Player& player, const Timer& timer);

// For the server.
struct TimerFailure : std::runtime_error {
  TimerFailure(const Timer& timer, const std::exception& cause)
      : std::runtime_error("the end of a timer " + timer.kind + " failed: " + cause.what()),
        eventGUID(timer.eventGUID) {}

  std::string eventGUID;
};

// SecondsToNextEnd counts until a timer ends or, for a player who looks at the game, the day's phase; INT_MAX if
// nothing runs.
int SecondsToNextEnd(const Account& account, const Design& design, bool isLooking);
void PassTime(Player& player, int seconds);

}  // namespace services
