/*
 * Gathers timed sections as events in memory and writes them as trace JSON when the recording
 * ends. Record starts a recording, each Section hands its start time to Add as it closes, and Stop
 * or the end of the per-world Recording calls Write. The shared flag recording_ gates this path,
 * and Write clears it first, so a second Write does nothing.
 */
#include "engine/core/Profiler.h"

#include <fmt/format.h>

#include <chrono>
#include <iterator>
#include <utility>
#include <vector>

#include "engine/core/PerWorld.h"

namespace engine {

struct Profiler::Recording {
  struct Event {
    std::string_view name{};
    double begin = 0, length = 0;
  };

  Files::Path file{};
  std::vector<Event> events{};

  ~Recording() { Write(); }  // the game may close during a recording

  void Write() {
    if (!std::exchange(recording_, false)) return;
    std::string text = "{\"traceEvents\": [";
    for (const Event& event : std::exchange(events, {}))
      fmt::format_to(std::back_inserter(text),
                     "{}\n{{\"name\": \"{}\", \"ph\": \"X\", \"pid\": 1, \"tid\": 1, \"ts\": {:.1f}, \"dur\": {:.1f}}}",
                     text.back() == '[' ? "" : ",", event.name, event.begin, event.length);
    Files::Replace(file, text + "\n]}\n");
  }
};

double Profiler::Now() {
  return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void Profiler::Record(const Files::Path& file) {
  // The old events must go out before `file` changes, or they would land in the new file.
  Stop();
  PerWorld<Recording>().file = file;
  recording_ = true;
}

void Profiler::Add(std::string_view name, double begin) {
  constexpr double kWorthRecording = 1;  // microseconds
  const double length = Now() - begin;
  if (length >= kWorthRecording) PerWorld<Recording>().events.push_back({name, begin, length});
}

void Profiler::Stop() {
  if (recording_) PerWorld<Recording>().Write();
}

}  // namespace engine
