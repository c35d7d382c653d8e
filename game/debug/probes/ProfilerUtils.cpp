/*
 * Runs a capture as a routine: it counts down, records to a file while it counts down again, shows
 * the path and removes itself. BeginRecord adds the component, OnStarted starts the routine, and
 * OnLate draws the text and colour that the routine has set last. ProfilerSample takes no part in
 * this and only offers hooks.
 */
#include "game/debug/probes/ProfilerUtils.h"

#include "engine/core/Device.h"
#include "engine/core/Format.h"
#include "engine/core/Profiler.h"
#include "engine/ui/Diagnostics.h"
#include "game/core/LocalTime.h"

namespace game {
namespace {

constexpr int kSeconds = 5;
constexpr float kSecondsOfTheResult = 10, kTextSize = 50;
constexpr Color kBeforeInk{0.35f, 0.55f, 1, 1}, kDuringInk{1, 0.2f, 0.2f, 1};

}  // namespace

void ProfilerUtils::BeginRecord() {
  HOOK(&ProfilerUtils::BeginRecord);
  Ref<Object>& holder = PerWorld<ProfilerUtils>().profiler;
  if (!holder) {
    holder = &Object::Create("#Profiler#");
    holder->KeepAcrossScenes();
  }
  // The component also stays for the ten seconds of the closing message, and until it is gone
  // another call starts nothing.
  holder->GetOrAdd<InternalBehaviour>();
}

Routine ProfilerUtils::InternalBehaviour::CountDown(std::string pattern, Color ink) {
  color = ink;
  for (int left = kSeconds; left > 0; --left) {
    // Shows 5, 4, 3, 2, 1 and returns a second after the 1. The second countdown is therefore what
    // sets the length of the recording.
    m_DebugInfo = Format(pattern, left);
    AWAIT(Seconds(1));
  }
}

Routine ProfilerUtils::InternalBehaviour::Capture() {
  AWAIT(CountDown("{0}s后开始保存Profiler日志", kBeforeInk));
  const Files::Path file = Files::Persistent() / fmt::format("profiler_{}.log", LocalTimeText("%Y%m%d%H%M%S"));
  Profiler::Record(file);
  AWAIT(CountDown("{0}s后结束保存Profiler日志", kDuringInk));
  Profiler::Stop();
  color = Color::White();
  m_DebugInfo = Format("保存完毕:{0}", file.string());
  AWAIT(Seconds(kSecondsOfTheResult));
  // Only when the component is gone can BeginRecord add a new one, whose OnStarted runs the next
  // capture.
  Destroy(this);
}

void ProfilerUtils::InternalBehaviour::OnLate() {
  const auto width = float(Device::ScreenWidth());
  PerWorld<ui::Diagnostics>().Label({8, 40, width - 16, 3 * kTextSize}, m_DebugInfo, color, kTextSize);
}

void ProfilerUtils::InternalBehaviour::OnDestroyed() {
  // Ends the recording if the component is destroyed in the middle of it.
  Profiler::Stop();
}

void ProfilerSample::BeginSample(const std::string& name) {
  HOOK(script::overload<void(const std::string&)>(&ProfilerSample::BeginSample), name);
}

void ProfilerSample::BeginSample(const std::string& format, const std::vector<std::string>& arguments) {
  HOOK((script::overload<void(const std::string&, const std::vector<std::string>&)>(&ProfilerSample::BeginSample)),
       format, arguments);
}

void ProfilerSample::EndSample() {
  HOOK(&ProfilerSample::EndSample);
}

TYPES(ProfilerUtils, ProfilerSample);

}  // namespace game
