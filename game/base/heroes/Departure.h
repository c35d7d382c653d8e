// An outing between the player's order and its start, while the hero's portrait counts: ten seconds for an expedition,
// the ready players for a match. Both strips of portraits start it and call it off through here.
#pragma once

#include "game/core/Provided.h"
#include "game/data/heroes/NpcMsgBase.h"

namespace game {

// The expeditions' launcher PROVIDES it.
class IParkedDepartures {
 public:
  // Sends the start request that it keeps for PVETask, OffLine or OffLineMap. False if none left.
  virtual bool SendParked(TaskType task) = 0;

 protected:
  ~IParkedDepartures() = default;
};

// The match lobby PROVIDES it.
class IWaitingRoom {
 public:
  struct Seats {
    int ready = 0;  // robots included
    int all = 0;    // 0 outside a room
  };

  virtual Seats CountSeats() const = 0;
  virtual void Disconnect() = 0;

 protected:
  ~IWaitingRoom() = default;
};

struct Departure {
  static constexpr int kCountdown = 10;

  static bool IsSolo(TaskType task);
  static IWaitingRoom::Seats Seats();
  // The hero comes back if dusk has fallen or the trip has been cancelled meanwhile, or its request cannot leave.
  static void Start(TaskType task, int heroId);
  static void CallOff(TaskType task, int heroId);
};

}  // namespace game
