/*
 * Counts the time of tweens, eases it and hands the progress to their Show functions. Handles are
 * thin: copies of one change the same State. Runner::Step gives each playing tween the frame's
 * seconds; State::Advance turns them into rounds, and ShowAt shows a moment of the round on the
 * target and on a sequence's steps. Steps are paused themselves and follow the clock of their
 * sequence. Callbacks may kill or add tweens, so the loops check again as they go.
 */
#include "engine/animation/Tween.h"

#include "engine/scene/World.h"

namespace engine {

struct Tween::State {
  struct Step {
    float start = 0;
    std::shared_ptr<State> tween{};
    bool done = false;
  };

  Ref<const Entry> target;
  std::function<Show()> begin;
  Show show;
  Action<> completed;
  std::vector<Step> steps;
  float lastAppendedAt = 0;
  float duration = 0;
  float delay = 0;
  int rounds = 1;
  Ease ease = Ease::OutQuad;
  bool backAndForth = false;
  bool unscaled = false;

  float time = 0;  // seconds into this round; below 0 during the delay
  int round = 0;
  bool playing = true;
  bool listed = false;
  bool killed = false;

  bool IsAlive() const { return !killed && target; }

  void ShowAt(float seconds) {
    if (!IsAlive()) return;
    // The first call trades `begin` for the function it returns, so the start values are read once
    // and serve Restart too.
    if (begin) show = std::exchange(begin, nullptr)();
    if (show) show(Eased(ease, duration > 0 ? seconds / duration : 1));
    for (size_t i = 0; i < steps.size() && IsAlive(); ++i) ShowStep(i, seconds);
  }

  // ShowStep takes an index, because a callback may add steps to the list.
  void ShowStep(size_t index, float seconds) {
    // The step is copied, because a callback that adds steps may move the list's storage.
    const auto [start, tween, wasDone] = steps[index];
    // A step that was done is shown even before its start: a backward round that jumps over the
    // whole step in one frame must still bring it back to 0.
    if (seconds < start && !wasDone) return;
    const bool done = seconds >= start + tween->duration;
    if (done && wasDone) return;
    steps[index].done = done;
    tween->ShowAt(done ? tween->duration : std::max(seconds - start, 0.0f));
    if (done && tween->IsAlive()) tween->completed();
  }

  void Rewind() {
    for (Step& step : steps) {
      step.done = false;
      step.tween->Rewind();
    }
  }

  bool RunsBackwards() const { return backAndForth && round % 2 == 1; }

  void Finish() {
    // Cleared before the callbacks, so that a Restart from `completed` is not undone.
    playing = false;
    if (rounds > 0) round = rounds - 1;
    time = duration;
    ShowAt(RunsBackwards() ? 0 : duration);
    if (IsAlive()) completed();
  }

  void Advance(float seconds) {
    time += seconds;
    // Time left over goes to the next round: with a duration of 1, three rounds and 2.2 seconds,
    // two round ends are shown, then 0.2 of the third.
    while (time >= duration && playing && IsAlive()) {
      // Rounds below 0 never match, so the tween runs for ever. Without length it must finish
      // here, since subtracting 0 would never end the loop.
      if (round + 1 == rounds || duration <= 0) return Finish();
      ShowAt(RunsBackwards() ? 0 : duration);
      time -= duration;
      ++round;
      if (!backAndForth) Rewind();
    }
    if (time >= 0 && playing) ShowAt(RunsBackwards() ? duration - time : time);
  }
};

class Tween::Runner {
 public:
  Runner() { World::Current().At(Stage::Tweens, Act<&Runner::Step>(this)); }

  void Enlist(const std::shared_ptr<State>& tween) {
    if (!std::exchange(tween->listed, true)) tweens_.push_back(tween);
  }

  void KillAll(const Entry& target) {
    for (const std::shared_ptr<State>& tween : tweens_) tween->killed |= tween->target == &target;
  }

 private:
  // Tweens that a callback creates wait for the next frame.
  void Step() {
    for (size_t i = 0, count = tweens_.size(); i < count; ++i) {
      State& tween = *tweens_[i];
      if (!tween.playing || !tween.IsAlive()) continue;
      const float seconds = tween.unscaled ? Clock::UnscaledDelta() : Clock::Delta();
      if (!Guarded("a tween", [&] { tween.Advance(seconds); })) tween.killed = true;
    }
    // A tween that stands still stays listed while a handle to it exists: it may be played again, so KillAll must find
    // it.
    for (const std::shared_ptr<State>& tween : tweens_)
      tween->listed = tween->IsAlive() && (tween->playing || tween.use_count() > 1);
    // A sequence's hold on its steps counts as a handle, so KillAll finds the steps too.
    std::erase_if(tweens_, [](const std::shared_ptr<State>& tween) { return !tween->listed; });
  }

  std::vector<std::shared_ptr<State>> tweens_;
};

Tween::Tween(const Entry& target, float seconds, std::function<Show()> begin) : state_(std::make_shared<State>()) {
  state_->target = &target;
  state_->duration = std::max(0.0f, seconds);
  state_->begin = std::move(begin);
  PerWorld<Runner>().Enlist(state_);
}

Tween Tween::SetEase(Ease ease) const {
  if (state_) state_->ease = ease;
  return *this;
}

Tween Tween::SetDelay(float seconds) const {
  if (state_) state_->time = -(state_->delay = seconds);
  return *this;
}

Tween Tween::SetLoops(int rounds, bool backAndForth) const {
  if (!state_) return *this;
  state_->rounds = rounds == 0 ? 1 : rounds;
  state_->backAndForth = backAndForth;
  return *this;
}

Tween Tween::Unscaled() const {
  if (state_) state_->unscaled = true;
  return *this;
}

Tween Tween::OnComplete(Action<> action) const {
  if (state_) state_->completed = std::move(action);
  return *this;
}

Tween Tween::Sequence(const Entry& owner) {
  return {owner, 0, nullptr};
}

Tween Tween::Append(const Tween& next) const {
  // The next tween starts when all earlier ones have ended: after 1 second joined by 2 seconds, it
  // starts at 2.
  if (state_) state_->lastAppendedAt = state_->duration;
  return Join(next);
}

Tween Tween::Join(const Tween& beside) const {
  if (!state_ || !beside.state_) return *this;
  const float start = state_->lastAppendedAt + beside.state_->delay;
  // The sequence moves it from now on; left playing, the runner would move it as well.
  beside.Pause();
  state_->steps.push_back({start, beside.state_});
  state_->duration = std::max(state_->duration, start + beside.Duration());
  return *this;
}

Tween Tween::Wait(float seconds) const {
  if (state_) state_->lastAppendedAt = state_->duration += seconds;
  return *this;
}

Tween Tween::Call(Action<> action) const {
  // An empty sequence has no length, so it completes, and runs the action, once its start is
  // reached.
  return state_ && state_->target ? Append(Sequence(*state_->target).OnComplete(std::move(action))) : *this;
}

bool Tween::IsPlaying() const {
  return state_ && state_->playing && state_->IsAlive();
}

float Tween::Duration() const {
  return state_ ? state_->duration : 0;
}

void Tween::Play() const {
  // A finished tween needs Restart. If `begin` is still there, a tween without length was paused
  // before it was ever shown, and may play.
  if (!state_ || (state_->round + 1 == state_->rounds && state_->time >= state_->duration && !state_->begin)) return;
  state_->playing = true;
  PerWorld<Runner>().Enlist(state_);
}

void Tween::Pause() const {
  if (state_) state_->playing = false;
}

void Tween::Restart() const {
  if (!state_) return;
  state_->time = -state_->delay;
  state_->round = 0;
  state_->playing = true;
  state_->Rewind();
  PerWorld<Runner>().Enlist(state_);
}

void Tween::Kill() const {
  if (state_) state_->killed = true;
}

void Tween::KillAll(const Entry& target) {
  if (Runner* runner = PerWorldIfMade<Runner>()) runner->KillAll(target);
}

}  // namespace engine
