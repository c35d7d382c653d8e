// Three ways to write the frame rate on the screen. A script can start the second with one line:
// DrawOnGUI.RuntimeMethod()
#pragma once

#include "game/debug/diagnostics/GUIMono.h"

namespace game {

class FpsTool : public Component {
 public:
  float updateInterval = 0.5f;  // real seconds
  double lastInterval = 0;
  int frames = 0;
  float fps = 0;
  FIELDS(FpsTool, updateInterval, lastInterval, frames, fps)

  bool Count();  // returns true when a new rate has been measured

  void OnStarted() override;
  void OnFrame() override;
};

// DrawOnGUI measures in game time.
class DrawOnGUI : public Component {
 public:
  float fpsMeasuringDelta = 1, timePassed = 0;
  int m_FrameCount = 0;
  float m_FPS = 0;
  FIELDS(DrawOnGUI, fpsMeasuringDelta, timePassed, m_FrameCount, m_FPS)

  static void RuntimeMethod();  // shows the rate from now on, in every scene

  void OnFrame() override;
};

// FPSMono shows the rate as a line of the diagnostics box.
class FPSMono : public Component, public IContent {
 public:
  float updateInterval = 0.5f;
  double lastInterval = 0;
  int frames = 0, fps = 0;
  FIELDS(FPSMono, updateInterval, lastInterval, frames, fps)

  const std::string& content() const override {
    HOOK_INLINE(&FPSMono::content, this);
    return content_;
  }
  Color color() const override;

  void OnCreated() override { lastInterval = Clock::RealTime(); }
  void OnFrame() override;

 private:
  std::string content_;
};

}  // namespace game
