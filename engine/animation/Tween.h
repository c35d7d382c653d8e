// A Tween is a change over time. It starts with the next tween step, needs no handle to be kept, and ends silently with
// its target. Tweens.h and WidgetTweens.h make the usual ones:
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
  // A Show function applies a progress from 0 to 1 to the target.
  using Show = std::function<void(float)>;

  Tween() = default;  // an empty handle ignores everything
  // `begin` runs when the tween first moves, so that the tween starts from the target's values at that moment.
  Tween(const Entry& target, float seconds, std::function<Show()> begin);

  Tween SetEase(Ease ease) const;  // OutQuad by default
  Tween SetDelay(float seconds) const;
  Tween SetLoops(int rounds, bool backAndForth = false) const;  // below 0 for ever
  Tween Unscaled() const;                                       // runs in real time
  Tween OnComplete(Action<> action) const;

  // A sequence takes over the tweens given to it; each plays one round.
  static Tween Sequence(const Entry& owner);
  Tween Append(const Tween& next) const;
  Tween Join(const Tween& beside) const;  // starts together with the last one appended
  Tween Wait(float seconds) const;
  Tween Call(Action<> action) const;

  bool IsPlaying() const;
  float Duration() const;  // of one round
  void Play() const;       // goes on after a pause
  void Pause() const;
  void Restart() const;  // from the values found at the first start
  void Kill() const;     // for good; the target stays as it is
  static void KillAll(const Entry& target);

 private:
  struct State;
  class Runner;

  std::shared_ptr<State> state_;
};

}  // namespace engine
