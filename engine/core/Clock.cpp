/*
 * Keeps the time of each world in one ClockState. Advance moves it on by one frame: game time is
 * capped and scaled, real time is not. SetInStep switches what Delta returns between the frame's
 * delta and the step length.
 */
#include "engine/core/Clock.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <numeric>

#include "engine/core/PerWorld.h"

namespace engine {
namespace {

constexpr int kHighestFrameRate = 60;
constexpr float kShortestStep = 0.0001f, kLongestDelta = 1.0f / 3;

struct ClockState {
  int64_t frame = 0;
  double time = 0;
  double realTime = 0;
  // Read once, when the state is made; WallTime adds real time to it, so later changes to the
  // system's clock have no effect.
  double wallTimeAtStart = std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
  float delta = 0;
  float unscaledDelta = 0;
  std::array<float, 10> lastDeltas{};
  float timeScale = 1;
  float stepLength = 0.02f;
  int frameRate = kHighestFrameRate;
  bool inStep = false;
};

ClockState& State() {
  return PerWorld<ClockState>();
}

}  // namespace

float Clock::Delta() {
  return State().inStep ? State().stepLength : State().delta;
}

float Clock::Time() {
  return float(State().time);
}

double Clock::PreciseTime() {
  return State().time;
}

float Clock::SmoothDelta() {
  const ClockState& state = State();
  // Slots not yet filled are 0, so the sum is divided by the frames so far: after three frames, by
  // 3. The lower bound of 1 avoids dividing by 0 before the first frame.
  const int64_t count = std::clamp<int64_t>(state.frame, 1, state.lastDeltas.size());
  return std::accumulate(state.lastDeltas.begin(), state.lastDeltas.end(), 0.0f) / float(count);
}

float Clock::UnscaledDelta() {
  return State().unscaledDelta;
}

double Clock::RealTime() {
  return State().realTime;
}

double Clock::WallTime() {
  return State().wallTimeAtStart + State().realTime;
}

int64_t Clock::FrameNumber() {
  return State().frame;
}

float Clock::TimeScale() {
  return State().timeScale;
}

void Clock::SetTimeScale(float scale) {
  State().timeScale = std::max(0.0f, scale);
}

float Clock::StepLength() {
  return State().stepLength;
}

void Clock::SetStepLength(float seconds) {
  State().stepLength = std::max(kShortestStep, seconds);
}

int Clock::TargetFrameRate() {
  return State().frameRate;
}

void Clock::SetTargetFrameRate(int rate) {
  // Zero and negative rates select the highest rate, and 144 is cut to 60.
  State().frameRate = rate > 0 ? std::min(rate, kHighestFrameRate) : kHighestFrameRate;
}

void Clock::Advance(double realSeconds) {
  ClockState& state = State();
  ++state.frame;
  state.unscaledDelta = float(realSeconds);
  state.realTime += realSeconds;
  // The cap comes before the scale: a frame of 2 seconds at scale 0.5 adds 1/6 second to game
  // time.
  state.delta = std::min(state.unscaledDelta, kLongestDelta) * state.timeScale;
  state.time += state.delta;
  state.lastDeltas[size_t(state.frame) % state.lastDeltas.size()] = state.delta;
}

void Clock::SetInStep(bool inStep) {
  State().inStep = inStep;
}

}  // namespace engine
