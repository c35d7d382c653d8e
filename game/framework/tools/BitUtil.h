// BitUtil reads and writes bits, octal digits and hexadecimal digits packed into integers, counted from the low end. A
// position or a digit that is too great is taken as the greatest.
#pragma once

#include <cstdint>
#include <type_traits>

namespace game {

struct BitUtil {
  static bool GetBitValue(int32_t int32, uint16_t number);
  static int32_t InversionBitValue(int32_t int32, uint16_t number);
  static int32_t SetBitValue(int32_t int32, uint16_t number, bool value);
  static uint16_t GetOctValue(int64_t int64, uint16_t number);
  static int64_t SetOctValue(int64_t int64, uint16_t number, uint16_t value);
  static uint16_t GetHexValue(int64_t int64, uint16_t number);
  static int64_t SetHexValue(int64_t int64, uint16_t number, uint16_t value);

  // HasFlag says whether every bit of `other` is set in `self`. Only enumerations have flags.
  template <class T>
  static constexpr bool HasFlag(T self, T other) {
    return std::is_enum_v<T> && (int32_t(self) & int32_t(other)) == int32_t(other);
  }
};

}  // namespace game
