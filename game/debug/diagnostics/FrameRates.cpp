/*
 * Counts frames over an interval and divides by the time that passed, so a shown rate is an
 * average that changes only when an interval ends. FpsTool and FPSMono share Measure and run on
 * real time, while DrawOnGUI adds up frame deltas of its own. FpsTool and DrawOnGUI draw their
 * labels themselves; FPSMono only prepares a text and a colour for the box that collects IContent
 * lines.
 */
#include "game/debug/diagnostics/FrameRates.h"

#include "engine/core/Device.h"
#include "engine/core/Format.h"
#include "engine/ui/Diagnostics.h"

namespace game {
namespace {

constexpr Rect kCorner{8, 8, 300, 24};

// Measure returns the frame rate since the last measurement, if a new one is due.
std::optional<double> Measure(int& frames, double& since, float interval) {
  ++frames;
  const double now = Clock::RealTime();
  if (now <= since + interval) return std::nullopt;
  // The exchanges start the next interval while they yield the old values: 30 frames in 0.5
  // seconds give 60.
  return std::exchange(frames, 0) / (now - std::exchange(since, now));
}

}  // namespace

void FpsTool::OnStarted() {
  lastInterval = Clock::RealTime();
  frames = 0;
}

bool FpsTool::Count() {
  const auto rate = Measure(frames, lastInterval, updateInterval);
  if (rate) fps = float(*rate);
  return rate.has_value();
}

void FpsTool::OnFrame() {
  Count();
  PerWorld<ui::Diagnostics>().Label(kCorner, Format(" {0:F2}", fps));
}

void DrawOnGUI::RuntimeMethod() {
  HOOK(&DrawOnGUI::RuntimeMethod);
  Object& label = Object::Create("OnGUI_FPS\u00A0");
  label.Add<DrawOnGUI>();
  label.KeepAcrossScenes();
}

void DrawOnGUI::OnFrame() {
  ++m_FrameCount;
  timePassed += Clock::Delta();
  if (timePassed > fpsMeasuringDelta) {
    m_FPS = float(m_FrameCount) / timePassed;
    m_FrameCount = 0;
    timePassed = 0;
  }
  constexpr Color kOrange{1, 0.5f, 0, 1};
  const auto left = float(Device::ScreenWidth() / 2 - 40);
  PerWorld<ui::Diagnostics>().Label({left, 0, 200, 200}, Format("FPS: {0:0.0}", m_FPS), kOrange, 40);
}

void FPSMono::OnFrame() {
  if (const auto rate = Measure(frames, lastInterval, updateInterval)) fps = int(*rate);
  content_ = Format("FPS: {0}", fps);
}

Color FPSMono::color() const {
  HOOK(&FPSMono::color, this);
  constexpr Color kRed{1, 0, 0, 1}, kYellow{1, 0.92f, 0.016f, 1}, kGreen{0, 1, 0, 1};
  // Above 50 is white, 31 to 50 green, 16 to 30 yellow and below 16 red.
  return fps > 50 ? Color::White() : fps > 30 ? kGreen : fps < 16 ? kRed : kYellow;
}

TYPES(FpsTool, DrawOnGUI, FPSMono);

}  // namespace game
