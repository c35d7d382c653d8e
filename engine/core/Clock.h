// Clock is the only source of time. The world advances it by the time that each frame is told has passed, so a test
// runs a whole day in a second. All values are seconds.
#pragma once

#include <cstdint>

namespace engine {

class Clock {
 public:
  // Delta and Time are game time: real time multiplied by the time scale, where a frame counts at most a third of a
  // second. Inside a physics step, Delta is the length of the step.
  static float Delta();
  static float Time();
  static double PreciseTime();
  static float SmoothDelta();  // mean of the last ten frames

  // UnscaledDelta and RealTime are real time: never capped or scaled, and pauses count.
  static float UnscaledDelta();
  static double RealTime();

  // WallTime counts from 1970, UTC. It starts from the system's clock and then follows real time.
  static double WallTime();

  static int64_t FrameNumber();

  static float TimeScale();
  static void SetTimeScale(float scale);
  static float StepLength();
  static void SetStepLength(float seconds);
  static int TargetFrameRate();  // at most 60: the camera and some bars move per frame
  static void SetTargetFrameRate(int rate);

 private:
  friend class World;
  static void Advance(double realSeconds);
  static void SetInStep(bool inStep);
};

}  // namespace engine
