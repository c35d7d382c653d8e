// Takes the steps of a night to the server: one at a time, in their order, and again whenever the line goes first.
// So the fight never waits for the line, and its result is never lost, even if the game ends meanwhile. The server
// takes each step only once.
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
  // Goes on where an earlier scene, or an earlier game, has left off without a line. False if there is no such night.
  bool FinishKeptNight();
  // If another device has seen that night out, the player is told, once.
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
