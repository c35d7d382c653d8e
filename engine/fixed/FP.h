// FP is the number type of the lockstep simulation: signed 64 bits, 32 of them after the point, equal on every machine.
// All operations saturate and none traps.
#pragma once

#include <compare>
#include <cstdint>
#include <string_view>

#include "engine/core/Type.h"

namespace engine {

struct FP {
  int64_t raw = 0;
  FIELDS(FP, raw)

  static constexpr int kFractionBits = 32;
  static constexpr int64_t kOne = int64_t(1) << kFractionBits;

  constexpr FP() = default;
  constexpr FP(int whole) : raw(whole * kOne) {}
  // A float must go through FromFloat, where a reader notices it.
  FP(float) = delete;
  FP(double) = delete;

  static constexpr FP FromRaw(int64_t raw) {
    FP number;
    number.raw = raw;
    return number;
  }
  static constexpr FP Max() { return FromRaw(INT64_MAX); }
  static constexpr FP Min() { return FromRaw(INT64_MIN); }
  static constexpr FP Pi() { return FromRaw(13'493'037'705); }

  // FromFloat and FromText cut toward zero. Not-a-number gives 0; text that is no decimal number throws.
  static constexpr FP FromFloat(double value) {
    const double scaled = value * kOne;
    if (scaled >= 0x1p63) return Max();
    if (scaled <= -0x1p63) return Min();
    return FromRaw(scaled == scaled ? int64_t(scaled) : 0);
  }
  static FP FromText(std::string_view text);

  constexpr float ToFloat() const { return float(raw) / kOne; }
  constexpr double ToDouble() const { return double(raw) / kOne; }
  constexpr int ToInt() const { return int(raw >> kFractionBits); }  // rounded down

  friend constexpr auto operator<=>(const FP&, const FP&) = default;
  friend constexpr FP operator-(FP a) { return Saturated(-Wide(a.raw)); }
  friend constexpr FP operator+(FP a, FP b) { return Saturated(Wide(a.raw) + b.raw); }
  friend constexpr FP operator-(FP a, FP b) { return Saturated(Wide(a.raw) - b.raw); }
  friend constexpr FP operator*(FP a, FP b) { return Saturated(Wide(a.raw) * b.raw >> kFractionBits); }  // rounded down

  // Division cuts toward zero. Division by zero gives the greatest value with the dividend's sign, and 0 / 0 is 0.
  friend constexpr FP operator/(FP a, FP b) {
    if (b.raw == 0) return a.raw > 0 ? Max() : a.raw < 0 ? -Max() : FP();
    return Saturated(Wide(a.raw) * kOne / b.raw);
  }
  friend constexpr FP operator%(FP a, FP b) { return b.raw == 0 ? FP() : Saturated(Wide(a.raw) % b.raw); }

  constexpr FP& operator+=(FP b) { return *this = *this + b; }
  constexpr FP& operator-=(FP b) { return *this = *this - b; }
  constexpr FP& operator*=(FP b) { return *this = *this * b; }
  constexpr FP& operator/=(FP b) { return *this = *this / b; }

 private:
  using Wide = __int128;

  static constexpr FP Saturated(Wide value) {
    return value > INT64_MAX ? Max() : value < INT64_MIN ? Min() : FromRaw(int64_t(value));
  }
};

constexpr FP Abs(FP value) {
  return value < 0 ? -value : value;
}

constexpr FP Floor(FP value) {
  return FP::FromRaw(value.raw & ~(FP::kOne - 1));
}

constexpr FP Ceiling(FP value) {
  return Floor(value) == value ? value : Floor(value) + 1;
}

// These functions use integer arithmetic only. Angles are radians.
FP Sqrt(FP value);  // rounded down; 0 for less than 0
FP Sin(FP angle);
FP Cos(FP angle);
FP Atan2(FP y, FP x);
FP Acos(FP value);  // clamped to -1 to 1

}  // namespace engine
