// Departure: an outing between the player's order and its start, while the hero's portrait counts down. A solo outing
// starts after ten seconds, a match as soon as its players are ready. Both strips of portraits use this class.
#pragma once

#include "game/core/Provided.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/data/tables/TxT.h"

namespace game {

// The board's launcher PROVIDES it.
class IParkedDepartures {
 public:
  // SendParked sends the start request that is kept for PVETask, OffLine or OffLineMap. It returns false if none was
  // sent.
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

  // WhyNobodyGoes returns the reasons that hold for every outing but a match.
  static TxT WhyNobodyGoes();
  static int SecondsToSetOut();  // today
  static bool IsCarInPieces();

  static bool IsSolo(TaskType task);
  static IWaitingRoom::Seats Seats();
  // The hero comes back if dusk has fallen, if the drive has been cancelled meanwhile, or if its request cannot leave.
  static void Start(TaskType task, int heroId);
  static void CallOff(TaskType task, int heroId);
};

}  // namespace game
