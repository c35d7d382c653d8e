// A change over time. It starts with the next tween step, needs no handle to be kept, and ends silently with its
// target. Tweens.h and WidgetTweens.h make the usual ones:
//   tween::Scale(panel, Vec3::One(), 0.3f).SetEase(Ease::OutBack).OnComplete(…);
//   Tween::Sequence(this).Append(tween::Move(…)).Join(tween::Scale(…)).Wait(1).Call(…);
#pragma once

#include <functional>
#include <memory>

#include "engine/animation/Ease.h"
#include "engine/core/Action.h"

namespace engine {

class Tween {
 public:
  // Shows a progress, 0 to 1.
  using Show = std::function<void(float)>;

  Tween() = default;  // an empty handle ignores everything
  // `begin` runs when the tween first moves, so that it starts from what it finds then.
  Tween(const Entry& target, float seconds, std::function<Show()> begin);

  Tween SetEase(Ease ease) const;  // OutQuad unless told otherwise
  Tween SetDelay(float seconds) const;
  Tween SetLoops(int rounds, bool backAndForth = false) const;  // below 0 for ever
  Tween Unscaled() const;                                       // runs in real time
  Tween OnComplete(Action<> action) const;

  // A sequence takes over the tweens given to it; each plays one round.
  static Tween Sequence(const Entry& owner);
  Tween Append(const Tween& next) const;
  Tween Join(const Tween& beside) const;  // starts with the last one appended
  Tween Wait(float seconds) const;
  Tween Call(Action<> action) const;

  bool IsPlaying() const;
  float Duration() const;  // of one round
  void Play() const;       // goes on after a pause
  void Pause() const;
  void Restart() const;  // from the values it first found
  void Kill() const;     // for good, where it is
  static void KillAll(const Entry& target);

 private:
  struct State;
  class Runner;

  std::shared_ptr<State> state_;
};

}  // namespace engine
