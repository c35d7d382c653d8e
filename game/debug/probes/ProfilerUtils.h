// ProfilerUtils.BeginRecord() is for scripts: it counts down and then records five seconds of frames into
// profiler_<time>.log in the persistent folder, a file that trace viewers can open.
#pragma once

#include "game/Common.h"

namespace game {

class ProfilerUtils : public Hookable {
 public:
  class InternalBehaviour : public Component {
   public:
    std::string m_DebugInfo;  // the text on the screen
    Color color;
    FIELDS(InternalBehaviour, m_DebugInfo)

    void OnStarted() override { Run(Capture()); }
    void OnLate() override;
    void OnDestroyed() override;

   private:
    Routine Capture();
    Routine CountDown(std::string pattern, Color ink);
  };

  Ref<Object> profiler;
  FIELDS(ProfilerUtils, profiler)

  static void BeginRecord();  // does nothing while a capture runs
};

// ProfilerSample's methods are empty for scripts to replace.
class ProfilerSample : public Hookable {
 public:
  bool EnableProfilerSample = true, EnableFormatStringOutput = true;
  FIELDS(ProfilerSample, EnableProfilerSample, EnableFormatStringOutput)

  static ProfilerSample& Switches() { return PerWorld<ProfilerSample>(); }
  static void BeginSample(const std::string& name);
  static void BeginSample(const std::string& format, const std::vector<std::string>& arguments);
  static void EndSample();
};

}  // namespace game
