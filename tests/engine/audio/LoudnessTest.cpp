// Loudness is that of the standard's own example, and neither silence nor a whisper makes a sound quieter.
#include "tests/support/engine/Loudness.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <vector>

namespace engine {
namespace {

constexpr int kRate = 44100;

void AddTone(std::vector<float>& stereo, double left, double right, int seconds) {
  for (int i = 0; i < seconds * kRate; ++i) {
    const double wave = std::sin(2 * std::numbers::pi * 997 * i / kRate);
    stereo.insert(stereo.end(), {float(left * wave), float(right * wave)});
  }
}

TEST(LoudnessTest, ATonesLoudnessIsThatOfTheStandardWhateverIsQuietAroundIt) {
  std::vector<float> sound;
  AddTone(sound, 1, 0, 10);
  EXPECT_NEAR(MeasureLoudness(sound, kRate).lufs, -3.01, 0.02);
  EXPECT_NEAR(MeasureLoudness(sound, kRate).peak, 0, 0.01);

  sound.clear();
  AddTone(sound, 0.1, 0.1, 20);
  AddTone(sound, 0, 0, 20);
  AddTone(sound, 0.005, 0.005, 20);
  EXPECT_NEAR(MeasureLoudness(sound, kRate).lufs, -20, 0.1);
  EXPECT_NEAR(MeasureLoudness(sound, kRate).peak, -20, 0.01);
}

}  // namespace
}  // namespace engine
