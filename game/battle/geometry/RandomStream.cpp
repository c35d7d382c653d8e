#include "game/battle/geometry/RandomStream.h"

namespace game {

using script::overload;

int RandomStream::Int() {
  HOOK(overload<int()>(&RandomStream::Int), this);
  ++draws;
  return int(generator_() >> 1);
}

int RandomStream::Int(int minValue, int maxValue) {
  HOOK(overload<int(int, int)>(&RandomStream::Int), this, minValue, maxValue);
  const int64_t span = std::abs(int64_t(maxValue) - minValue);
  return int(std::min(minValue, maxValue) + Int() % std::max<int64_t>(span, 1));
}

FP RandomStream::FixedPoint() {
  HOOK(overload<FP()>(&RandomStream::FixedPoint), this);
  return FP(Int()) / INT32_MAX;
}

FP RandomStream::FixedPoint(float minValue, float maxValue) {
  HOOK(overload<FP(float, float)>(&RandomStream::FixedPoint), this, minValue, maxValue);
  const int least = int(std::min(minValue, maxValue) * 1000), most = int(std::max(minValue, maxValue) * 1000);
  return Floor(FP(most - least + 1) * FixedPoint() + least) / 1000;
}

bool RandomStream::Bool(FP chance) {
  HOOK(&RandomStream::Bool, this, chance);
  return FixedPoint() < chance;
}

FPVec2 RandomStream::Square(float halfRadius) {
  HOOK(&RandomStream::Square, this, halfRadius);
  if (halfRadius == 0) return {};
  const FP half = FP::FromFloat(halfRadius), side = FP::FromFloat(halfRadius + halfRadius);
  const FP drawn = FixedPoint(0, (side * side).ToFloat());
  return {drawn / side - half, drawn % side - half};
}

const bool kSeedExposed = script::ExposeNew<RandomStream, int>();
TYPES(RandomStream);

}  // namespace game
