// RandomStream is one seeded sequence of chance, the same on every client. Every call makes exactly one draw, whatever
// its arguments, except a Square of no size, which makes none.
#pragma once

#include <random>

#include "engine/fixed/FPVector.h"
#include "game/Common.h"

namespace game {

class RandomStream : public Hookable {
 public:
  int64_t draws = 0;  // the number of draws so far, for the state hash
  FIELDS(RandomStream, draws)

  explicit RandomStream(int seed = 0) : generator_(uint32_t(seed)) {}

  int Int();                                      // 0 to 2^31 - 1
  int Int(int minValue, int maxValue);            // the upper bound is excluded; equal bounds give themselves
  FP FixedPoint();                                // 0 to 1, both included
  FP FixedPoint(float minValue, float maxValue);  // in thousandths, both included
  bool Bool(FP chance);
  FPVec2 Square(float halfRadius);

  // Element throws for an empty list.
  template <class T>
  const T& Element(const std::vector<T>& list) {
    return list.at(Int(0, int(list.size())));
  }

 private:
  std::mt19937 generator_;
};

}  // namespace game
