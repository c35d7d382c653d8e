// SessionEnd tells the player that the session is over, and leads to a new sign-in. Its box waits until the player is
// out of danger, and whatever closes the box takes the way out:
//   end.Offer(message.code, [] { Application().ReLogin(); });
//   end.Feel();  // in every frame
#pragma once

#include "engine/scene/Routine.h"
#include "game/Common.h"

namespace game {

class SessionEnd {
 public:
  explicit SessionEnd(const Component* session) : session_(session) {}

  // Offer takes the text that says why the session is over, and what happens when the player has read it.
  void Offer(int reason, Action<> wayOut);
  void Feel();
  // InterruptOnceLoaded shows a box that waits as soon as the place is loaded, even in danger: time then stands still.
  Routine InterruptOnceLoaded();
  // TellAgain returns false if it is not yet time to tell the player, or if the player has taken the way out.
  bool TellAgain();
  void Forget();  // after a new sign-in

  bool Waits() const { return state_ == State::Waits; }
  // IsOver says whether the player has been told, or is about to be: then the time stands still.
  bool IsOver() const { return state_ == State::Interrupts || state_ == State::Told; }

 private:
  // Missed says that no window could show the box, so the player is told at the next request.
  enum class State { SessionGoesOn, Waits, Interrupts, Missed, Told };

  void Tell();
  void TakeWayOut();

  const Component* session_;  // the box outlives it when the game is closed
  State state_ = State::SessionGoesOn;
  int reason_ = 0;
  Action<> wayOut_;
};

}  // namespace game
