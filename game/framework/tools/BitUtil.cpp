/*
 * Treats an integer as a row of small digits of 1, 3 or 4 bits, with position 0 the lowest. The
 * public methods pass their arguments to one of three Digits constants, which do the shifting and
 * masking.
 */
#include "game/framework/tools/BitUtil.h"

#include "game/Common.h"

namespace game {
namespace {

struct Digits {
  int bits = 1;
  int lastPosition = 0;

  // A position past the last one is taken as the last, which also keeps the shift below 64. Octal
  // position 25 becomes 20, a shift of 60.
  int Shift(int position) const { return bits * std::min(position, lastPosition); }
  int64_t Greatest() const { return (1 << bits) - 1; }
  // The mask drops the higher digits and the sign bits that the shift brings in. For 0x2A,
  // hexadecimal position 1 gives 2.
  uint16_t Get(int64_t packed, int position) const { return uint16_t(packed >> Shift(position) & Greatest()); }

  int64_t Set(int64_t packed, int position, int64_t digit) const {
    // The old digit is cleared before the new one is put in. A digit that is too large is capped,
    // so it cannot spill into its neighbour: 9 is stored as 7 in octal.
    return (packed & ~(Greatest() << Shift(position))) | std::min(digit, Greatest()) << Shift(position);
  }
};

constexpr Digits kBinary{1, 31};
constexpr Digits kOctal{3, 20};
constexpr Digits kHexadecimal{4, 15};

// Members of enumerations are plain numbers in scripts.
struct Flags {
  // All bits of `other` must be set: 5 has flag 4 but not 3. An `other` of 0 always gives true.
  static bool HasFlag(int32_t self, int32_t other) { return (self & other) == other; }
};
const bool kFlagsExposed = script::Expose<&Flags::HasFlag>("BitUtil");

}  // namespace

bool BitUtil::GetBitValue(int32_t int32, uint16_t number) {
  HOOK(&BitUtil::GetBitValue, int32, number);
  return kBinary.Get(int32, number) != 0;
}

int32_t BitUtil::InversionBitValue(int32_t int32, uint16_t number) {
  HOOK(&BitUtil::InversionBitValue, int32, number);
  return SetBitValue(int32, number, !GetBitValue(int32, number));
}

int32_t BitUtil::SetBitValue(int32_t int32, uint16_t number, bool value) {
  HOOK(&BitUtil::SetBitValue, int32, number, value);
  // Setting bit 31 gives a 64-bit value beyond int32_t, and the cast turns it into the negative
  // number with the same low 32 bits.
  return int32_t(kBinary.Set(int32, number, value));
}

uint16_t BitUtil::GetOctValue(int64_t int64, uint16_t number) {
  HOOK(&BitUtil::GetOctValue, int64, number);
  return kOctal.Get(int64, number);
}

int64_t BitUtil::SetOctValue(int64_t int64, uint16_t number, uint16_t value) {
  HOOK(&BitUtil::SetOctValue, int64, number, value);
  return kOctal.Set(int64, number, value);
}

uint16_t BitUtil::GetHexValue(int64_t int64, uint16_t number) {
  HOOK(&BitUtil::GetHexValue, int64, number);
  return kHexadecimal.Get(int64, number);
}

int64_t BitUtil::SetHexValue(int64_t int64, uint16_t number, uint16_t value) {
  HOOK(&BitUtil::SetHexValue, int64, number, value);
  return kHexadecimal.Set(int64, number, value);
}

}  // namespace game
