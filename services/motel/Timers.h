// The one kind of waiting. A feature describes a kind of timer, enters it with Features::Runs, and starts as many as it
// likes:
//   constexpr TimerKind kLaying{.name = "Laying", .ends = Lay, .tells = TellOfEgg};
//   StartTimer(player, kLaying, 90).Carry(eggs);
// Timers end in the order in which they are due, also while the player is away, and on a draft like a request. One that
// is to repeat starts the next in its `ends`. Pointers to timers last until one is started or removed.
#pragma once

#include "services/motel/Player.h"

namespace services {

struct TimerKind {
  const char* name = "";          // stored with the timer
  int eventType = 0;              // by which the testers' window labels it
  bool blocksHeroes = false;      // while it runs, and is not paused, no other work can be started with its heroes
  bool isJob = false;             // the game shows it as a process of its building, which is taken up by it: see Jobs.h
  bool isProducing = false;       // a sound building is Making while it runs
  bool isDoneToBuilding = false;  // and not in it: it raises or mends its building, so it goes on in a broken one
  // What its end does to the account. The timer is no longer among the running ones.
  void (*ends)(Player&, const Timer&) = nullptr;
  // The push that tells of its end. A game that lost its line learns of it in no other way, so it is repeated in the
  // login burst: it changes nothing, and finds that the building may be gone.
  void (*tells)(Player&, const Timer&) = nullptr;
  // When its building is torn down: pays for what is done of it, or gives back what it has cost.
  void (*breaksOff)(Player&, const Timer&) = nullptr;
};

const TimerKind& KindOf(const Timer& timer);

inline bool operator==(const Timer& timer, const TimerKind& kind) {
  return timer.kind == kind.name;
}

// Whether it counts down. What is done in a building waits while that is broken, and blocks nothing.
bool IsRunning(const Account& account, const Design& design, const Timer& timer);
inline bool IsRunning(const Player& player, const Timer& timer) {
  return IsRunning(player.account, player.design, timer);
}
// For heroes who begin something else: to what waited for them they go back only when they are told to.
void PutOffWhatWaits(Player& player, const std::vector<std::string>& heroGUIDs);

// It runs for at least a second. `owner` has the fields that say whose it is.
Timer& StartTimer(Player& player, const TimerKind& kind, int seconds, Timer owner = {});
// The first of that kind; with a GUID, the first that belongs to that building or hero.
Timer* FindTimer(const Player& player, const TimerKind& kind, const std::string& ownerGUID = "");
Timer* FindEvent(const Player& player, const std::string& eventGUID);
bool BelongsTo(const Timer& timer, const std::string& ownerGUID);

// Removes it as if it had never been.
void CancelTimer(Player& player, const Timer& timer);
// Ends it at once, as if its time were up.
void FinishTimer(Player& player, const Timer& timer);

// For the server.
struct TimerFailure : std::runtime_error {
  TimerFailure(const Timer& timer, const std::exception& cause)
      : std::runtime_error("the end of a timer " + timer.kind + " failed: " + cause.what()),
        eventGUID(timer.eventGUID) {}

  std::string eventGUID;
};

// Until a timer or, for a player who is here, the day's phase ends; INT_MAX if nothing runs.
int SecondsToNextEnd(const Account& account, const Design& design, bool sees);
void PassTime(Player& player, int seconds);

}  // namespace services
