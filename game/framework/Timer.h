// Timer is a countdown in game time. CenterTimer advances it for as long as its owner keeps it.
#pragma once

#include "engine/core/Signal.h"
#include "engine/core/Type.h"

namespace game {

class Timer : public engine::Entry {
 public:
  // Only the timer itself writes these fields.
  float StartTime = 0;
  float Duration = 0;
  float EndTime = 0;
  float CurTime = 0;
  int StartCount = 0;
  int FinishCount = 0;  // cancelled runs do not count
  bool IsStart = false;
  bool IsPause = false;
  float Rate = 0;

  engine::Signal<> OnStart, OnEnd, OnUpdate, OnCancel, OnPause, OnContinue;
  engine::Signal<float> OnUpdateRate;
  FIELDS(Timer, StartTime, Duration, EndTime, CurTime, StartCount, FinishCount, IsStart, IsPause, Rate, OnStart, OnEnd,
         OnUpdate, OnCancel, OnPause, OnContinue, OnUpdateRate)

  explicit Timer(float duration = 0);

  float Ratio() const;

  // Start starts or restarts a run; a paused timer stays paused.
  void Start();
  // Update ends the run in the first frame whose time is later than the run's end, not equal to it.
  virtual void Update();
  void Cancel();
  void Pause();
  void Continue();
  // Reset sets the length of the next run.
  void Reset(float duration);

 private:
  friend class CenterTimer;
  void End();
  float Share() const { return Duration > 0 ? 1 - (EndTime - CurTime) / Duration : 1; }

  int64_t lastFrame_ = -1;
};

}  // namespace game
