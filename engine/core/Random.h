// Random is the general random generator, for everything that need not agree between clients.
#pragma once

#include <cstdint>

namespace engine {

class Random {
 public:
  static void Seed(uint64_t seed);  // without a seed every run differs

  static float Value();                         // 0 to 1, both included
  static float Range(float least, float most);  // both included
  static int Range(int least, int end);         // `end` excluded; an empty range gives `least`
};

}  // namespace engine
