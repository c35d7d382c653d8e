#include "tests/support/engine/Loudness.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <numeric>
#include <vector>

namespace engine {
namespace {

constexpr int kBlocksPerSecond = 10, kBlocksInAWindow = 4;  // windows of 400 ms, each a quarter further on

class Filter {
 public:
  Filter(std::array<double, 3> b, std::array<double, 3> a) : b_(b), a_(a) {}

  double operator()(double in) {
    const double middle = in - a_[1] / a_[0] * past_[0] - a_[2] / a_[0] * past_[1];
    const double out = (b_[0] * middle + b_[1] * past_[0] + b_[2] * past_[1]) / a_[0];
    past_ = {middle, past_[0]};
    return out;
  }

 private:
  std::array<double, 3> b_, a_;
  std::array<double, 2> past_{};
};

double Bend(double frequency, int sampleRate) {
  return std::tan(std::numbers::pi * frequency / sampleRate);
}

// Head raises high frequencies, as a listener's head does.
Filter Head(int sampleRate) {
  const double k = Bend(1681.974450955533, sampleRate), q = 0.7071752369554196;
  const double gain = std::pow(10, 3.999843853973347 / 20), slope = std::pow(gain, 0.4996667741545416);
  return {{gain + slope * k / q + k * k, 2 * (k * k - gain), gain - slope * k / q + k * k},
          {1 + k / q + k * k, 2 * (k * k - 1), 1 - k / q + k * k}};
}

// Ear lowers the lowest frequencies, which the ear hardly hears.
Filter Ear(int sampleRate) {
  const double k = Bend(38.13547087602444, sampleRate), q = 0.5003270373238773;
  const double scale = 1 + k / q + k * k;
  return {{scale, -2 * scale, scale}, {scale, 2 * (k * k - 1), 1 - k / q + k * k}};
}

double ToLufs(double power) {
  return -0.691 + 10 * std::log10(power);
}

double MeanAbove(double lufs, const std::vector<double>& powers) {
  double sum = 0;
  int count = 0;
  for (const double power : powers) {
    if (ToLufs(power) <= lufs) continue;
    sum += power;
    ++count;
  }
  return count ? sum / count : 0;
}

// PowersOfBlocks adds both channels.
std::vector<double> PowersOfBlocks(std::span<const float> stereo, int sampleRate) {
  const size_t samplesInABlock = 2 * size_t(sampleRate / kBlocksPerSecond);
  std::vector<double> powers(stereo.size() / samplesInABlock);
  for (const size_t side : {0, 1}) {
    Filter head = Head(sampleRate), ear = Ear(sampleRate);
    for (size_t i = side; i < powers.size() * samplesInABlock; i += 2) {
      const double heard = ear(head(stereo[i]));
      powers[i / samplesInABlock] += heard * heard / (double(samplesInABlock) / 2);
    }
  }
  return powers;
}

}  // namespace

Loudness MeasureLoudness(std::span<const float> stereo, int sampleRate) {
  constexpr double kSilence = -70, kBelowTheRest = 10;
  const std::vector<double> blocks = PowersOfBlocks(stereo, sampleRate);
  std::vector<double> windows;
  for (auto first = blocks.begin(); blocks.end() - first >= kBlocksInAWindow; ++first)
    windows.push_back(std::accumulate(first, first + kBlocksInAWindow, 0.0) / kBlocksInAWindow);

  float peak = 0;
  for (const float sample : stereo) peak = std::max(peak, std::abs(sample));
  const double loudness = ToLufs(MeanAbove(kSilence, windows));
  return {ToLufs(MeanAbove(loudness - kBelowTheRest, windows)), 20 * std::log10(peak)};
}

}  // namespace engine
