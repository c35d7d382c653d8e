// TimerManager has the scripts' timers: delayed and repeating calls counted in seconds, physics steps or frames. Timers
// are pooled: drop a timer once it is over, because the same object serves the next request.
#pragma once

#include "engine/script/Value.h"
#include "game/scriptframe/Owned.h"
#include "game/scriptframe/UpdateManager.h"

namespace game::scriptframe {

class Timer : public Entry {
 public:
  using Func = Action<const script::Value&>;

  Func func;  // empty: finished
  script::Value obj;
  float delay = 0;  // seconds, or frames
  bool one_shot = false;
  bool use_frame = false;
  bool unscaled = false;
  bool started = false;
  float left = 0;
  bool over = false;
  bool obj_not_nil = false;
  int64_t start_frame_count = 0;
  FIELDS(Timer, obj, delay, one_shot, use_frame, unscaled, started, left, over, obj_not_nil, start_frame_count)

  void Init(float period, Func function, script::Value argument, bool oneShot, bool useFrame, bool useUnscaled);
  void Start();
  void Pause() { started = false; }
  void Resume() { started = true; }
  void Stop();
  void Reset();
  bool IsOver() const { return over || !func; }
  void Update(bool is_fixed);

 private:
  bool Advance(bool is_fixed);  // true if the timer is due
};

class TimerManager : public Singleton<TimerManager> {
 public:
  FIELDS(TimerManager)

  void Startup();
  void Dispose() override { handles_.Unregister(); }
  void Cleanup();
  void Delete();

  // GetTimer and its siblings return a timer that is not started yet. It joins its phase at that phase's next tick.
  Timer& GetTimer(float delay, Timer::Func func, script::Value obj, bool one_shot, bool use_frame, bool unscaled);
  Timer& GetLateTimer(float delay, Timer::Func func, script::Value obj, bool one_shot, bool use_frame, bool unscaled);
  Timer& GetFixedTimer(float delay, Timer::Func func, script::Value obj, bool one_shot, bool use_frame);

 private:
  struct Phase {
    std::vector<Timer*> timers;
    std::vector<Timer*> toAdd;
  };

  Timer& InnerGetTimer(Phase& phase);
  void UpdateHandle() { Tick(update_, false); }
  void LateUpdateHandle() { Tick(lateUpdate_, false); }
  void FixedUpdateHandle() { Tick(fixedUpdate_, true); }
  void Tick(Phase& phase, bool is_fixed);
  void DelayRecycle(std::vector<Timer*>& timers);

  UpdateHandles handles_;
  Phase update_;
  Phase lateUpdate_;
  Phase fixedUpdate_;
  std::vector<Timer*> pool_;
  std::vector<Owned<Timer>> all_;
};

}  // namespace game::scriptframe
