// StandingClock is the steady clock of this whole program, including its servers' threads: it goes on only by Advance.
// So a player who plays by single commands may think for any time, and no time limit runs out meanwhile.
//
// Programs that name the same file in KeepIn share the clock: two games in one match.
#pragma once

#include <chrono>
#include <filesystem>

namespace engine {

class StandingClock {
 public:
  static void KeepIn(const std::filesystem::path& file);

  static double Seconds();
  static void Advance(double seconds);

  // IsResting is true if the clock has not been advanced for a moment. Waiting threads then look at it only after
  // kRestingPause.
  static bool IsResting();
  static constexpr std::chrono::milliseconds kRestingPause{50};
};

}  // namespace engine
