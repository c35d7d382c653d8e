/*
 * Computes roots, sines and arc tangents in whole numbers, so that the results do not hang on the
 * processor's rounding. Angles and ratios are widened to 60 fraction bits, pass through a short
 * power series and are rounded once at the end. Cos shares the series of Sin, and Acos goes
 * through WholeRoot and Atan2.
 */
#include "engine/fixed/FP.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace engine {
namespace {

using Wide = __int128;

// The series run with 60 fraction bits, so that their rounding errors do not reach the result's 32.
constexpr int kFineBits = 60;
constexpr int kExtraBits = kFineBits - FP::kFractionBits;
constexpr int64_t kFineOne = int64_t(1) << kFineBits;
constexpr int64_t kFinePi = 0x3243F6A8885A308D;

int64_t Multiply(int64_t a, int64_t b) {
  return int64_t(Wide(a) * b / kFineOne);
}

int64_t Divide(Wide a, Wide b) {
  return int64_t(a * kFineOne / b);
}

// Division cuts towards zero, so half a unit is added away from zero first: 1.5 units become 2,
// and -1.5 become -2.
FP Rounded(int64_t fine) {
  constexpr int64_t kHalf = int64_t(1) << (kExtraBits - 1);
  return FP::FromRaw((fine + (fine < 0 ? -kHalf : kHalf)) / (2 * kHalf));
}

FP SineOfFine(Wide angle) {
  // The angle is folded into a quarter turn either side of zero, where the series converges fast.
  // 5/4 pi becomes -3/4 pi and then -1/4 pi, which has the same sine.
  int64_t x = int64_t(angle % (2 * kFinePi));
  if (std::abs(x) > kFinePi) x -= x > 0 ? 2 * kFinePi : -2 * kFinePi;
  if (std::abs(x) > kFinePi / 2) x = (x > 0 ? kFinePi : -kFinePi) - x;
  const int64_t square = Multiply(x, x);
  int64_t sum = x;
  for (int64_t n = 2, term = x; n <= 16; n += 2) {
    term = -Multiply(term, square) / (n * (n + 1));
    sum += term;
  }
  return Rounded(sum);
}

// FineArcTangent takes ratios from 0 to 1. Above 0.4 it takes the series around 45 degrees, where few terms are enough.
int64_t FineArcTangent(int64_t ratio) {
  const bool shifted = ratio > kFineOne / 5 * 2;
  // For ratios from 0.4 to 1 this runs from about -0.43 to 0, so the series never gets a large
  // argument.
  const int64_t x = shifted ? Divide(ratio - kFineOne, ratio + kFineOne) : ratio;
  const int64_t square = Multiply(x, x);
  int64_t sum = shifted ? kFinePi / 4 : 0;
  for (int64_t n = 1, power = x; n <= 29; n += 2, power = -Multiply(power, square)) sum += power / n;
  return sum;
}

// WholeRoot takes the processor's root only as a first guess, so the processor's rounding does not matter.
int64_t WholeRoot(unsigned __int128 value) {
  using Square = unsigned __int128;
  auto root = uint64_t(std::sqrt(double(uint64_t(value >> 64)) * 0x1p64 + double(uint64_t(value))));
  while (Square(root) * root > value) --root;
  while (Square(root + 1) * (root + 1) <= value) ++root;
  return int64_t(root);
}

}  // namespace

FP FP::FromText(std::string_view text) {
  const bool negative = text.starts_with('-');
  const std::string_view digits = text.substr(negative || text.starts_with('+'));
  const std::string_view whole = digits.substr(0, digits.find('.'));
  const std::string_view fraction = digits.substr(std::min(whole.size() + 1, digits.size()));
  const auto allDigits = [](std::string_view part) { return part.find_first_not_of("0123456789") == part.npos; };
  if (whole.size() + fraction.size() == 0 || !allDigits(whole) || !allDigits(fraction))
    throw std::runtime_error("not a decimal number: " + std::string(text));

  Wide value = 0;
  // The cap at each digit keeps a long number from overflowing; Saturated then limits the result.
  for (const char digit : whole) value = std::min<Wide>(value * 10 + (digit - '0'), kOne);
  int64_t part = 0;
  // Digits are taken from the last to the first: for "25", 5 gives 0.5, and 2 then gives 0.25.
  for (auto digit = fraction.rbegin(); digit != fraction.rend(); ++digit) part = (part + (*digit - '0') * kOne) / 10;
  value = value * kOne + part;
  return Saturated(negative ? -value : value);
}

FP Sqrt(FP value) {
  // The shift makes up for the root halving the fraction bits. Zero and negative values give zero.
  return value.raw > 0 ? FP::FromRaw(WholeRoot(Wide(value.raw) << FP::kFractionBits)) : FP();
}

FP Sin(FP angle) {
  return SineOfFine(Wide(angle.raw) << kExtraBits);
}

FP Cos(FP angle) {
  return SineOfFine((Wide(angle.raw) << kExtraBits) + kFinePi / 2);
}

FP Atan2(FP y, FP x) {
  const Wide up = Abs(y).raw;
  const Wide across = Abs(x).raw;
  if (up == 0 && across == 0) return {};
  // Dividing the smaller by the larger keeps the ratio within 0 to 1 and the divisor above zero.
  // The signs are applied afterwards: y = 1, x = -1 gives pi/4, then 3/4 pi.
  int64_t angle = up <= across ? FineArcTangent(Divide(up, across)) : kFinePi / 2 - FineArcTangent(Divide(across, up));
  if (x < 0) angle = kFinePi - angle;
  return Rounded(y < 0 ? -angle : angle);
}

FP Acos(FP value) {
  // Without the clamp, a value just beyond 1 would make the number under the root negative.
  const int64_t cosine = std::clamp<FP>(value, -1, 1).raw;
  const int64_t sine = WholeRoot(Wide(FP::kOne) * FP::kOne - Wide(cosine) * cosine);
  return Atan2(FP::FromRaw(sine), FP::FromRaw(cosine));
}

}  // namespace engine
