// NightCourier sends the steps of a night to the server, one at a time and in their order, and sends a step again if
// the connection was lost before the answer. So the fight never waits for the connection, and its result is never lost,
// even if the game is closed. The server takes each step only once.
#pragma once

#include <deque>

#include "game/Common.h"
#include "game/net/requests/DayRequests.h"

namespace game {

class NightCourier : public Component {
 public:
  FIELDS(NightCourier)

  void StartNight();  // with the supper that was chosen
  void Skip();
  void Report();  // how the buildings have fared
  void StartDay();
  // FinishKeptNight sends the rest of a night that an earlier scene, or an earlier run of the game, could not finish
  // without a connection. It returns false if there is no such night.
  bool FinishKeptNight();
  // If the player has finished the kept night on another device, forgets it and tells the player so.
  static void DropOutdatedNight();

  void OnFrame() override;

 private:
  struct Letter {
    std::function<void()> send{};
    std::function<void(const NetMessage&)> answered{};
  };

  void BeginNight(int supper);
  void Report(const SendDefenceModuleResultRequest& report);
  void Enqueue(Letter letter);
  void SendFirst();
  void TakeOutcome(const NetMessage& outcome);
  void OnMorning(const NetMessage& outcome);

  std::deque<Letter> letters_;
  float retryIn_ = 0;
  bool underWay_ = false;
  bool askedForDay_ = false;
};

}  // namespace game
