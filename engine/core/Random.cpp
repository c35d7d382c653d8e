#include "engine/core/Random.h"

#include <random>

#include "engine/core/PerWorld.h"

namespace engine {
namespace {

// The standard fixes this generator's numbers but not those of its distributions, so we scale them ourselves.
struct Generator {
  std::mt19937 next{std::random_device()()};
};

}  // namespace

void Random::Seed(uint64_t seed) {
  PerWorld<Generator>().next.seed(uint32_t(seed ^ seed >> 32));
}

float Random::Value() {
  constexpr uint32_t kSteps = (1 << 24) - 1;
  return float(PerWorld<Generator>().next() & kSteps) / kSteps;
}

float Random::Range(float least, float most) {
  return least + (most - least) * Value();
}

int Random::Range(int least, int end) {
  if (end <= least) return least;
  const uint64_t count = uint64_t(int64_t(end) - least);
  return int(least + int64_t(PerWorld<Generator>().next() * count >> 32));
}

}  // namespace engine
