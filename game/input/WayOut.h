// WayOut is the rule of "Find the way out", in matches, on the island and at stops alike. The hero is led to one step
// before the way off, where the player is told what that step does. The next press takes the step, unless it comes
// before the player can have read that. A hero who is hunted, or was hurt in the last seconds, would be beaten while
// the player reads. He is only stopped there if a question can make time stand still, and each press asks it again. If
// it cannot, a hero who is hurt while he stands there goes on by himself. Any other order ends the leading, and so does
// a portal.
//
//   if (IsPressed()) wayOut.Press();
//   if (SaysYes()) wayOut.TakeTheStep();  // after Next::Ask
//   if (GivesAnotherOrder() || WentThroughAPortal()) wayOut.End();
//   const WayOut::Next next = wayOut.Feel({isAtStep, isHunted, health});  // in every frame or tick, led or not
#pragma once

#include <optional>

namespace game {

class WayOut {
 public:
  // Here is what the local player sees.
  struct Here {
    bool isAtStep = false;  // the next step leads off
    bool isHunted = false;
    float health = 0;
    bool canAsk = false;  // time stands still until the player has answered
  };
  // Stand and Ask come once: now the player must be told what the next step does, or asked whether to take it.
  enum class Next { Nothing, Lead, Stand, Ask, GoOn };

  void Press();
  void TakeTheStep() { state_ = State::TakesTheStep; }
  void End() { state_ = State::Free; }
  Next Feel(const Here& here);

  // IsLed is true from the press until another order, so also while the hero stands before the step.
  bool IsLed() const { return state_ != State::Free; }
  bool Stands() const { return state_ == State::Stands; }

 private:
  enum class State { Free, Walks, Stands, TakesTheStep };

  State state_ = State::Free;
  std::optional<double> toldAt_;  // when the player was told what the step does, since the hero came to it
  float health_ = 0;
  double isSafeFrom_ = 0;  // the time from which the latest wound counts no longer
};

}  // namespace game
