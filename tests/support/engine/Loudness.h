// Loudness measures how loud a stretch of sound is, by ITU-R BS.1770.
#pragma once

#include <span>

namespace engine {

struct Loudness {
  double lufs = 0;  // the perceived loudness, over the parts that are not nearly silent
  double peak = 0;  // in dBFS; no sound card plays more than 0
};

Loudness MeasureLoudness(std::span<const float> stereo, int sampleRate);

}  // namespace engine
