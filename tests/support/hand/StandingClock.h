// The steady clock of this whole program, its servers' threads included: it goes on only when it is told to. So whoever
// plays by single commands may think for as long as he likes, and nobody runs into a time limit meanwhile.
//
// Programs that name the same file have the same clock: two games in one match.
#pragma once

#include <chrono>
#include <filesystem>

namespace engine {

class StandingClock {
 public:
  static void KeepIn(const std::filesystem::path& file);

  static double Seconds();
  static void Advance(double seconds);

  // Whether nobody has advanced it for a moment. Then whoever waits looks at it only after this pause.
  static bool IsResting();
  static constexpr std::chrono::milliseconds kRestingPause{50};
};

}  // namespace engine
