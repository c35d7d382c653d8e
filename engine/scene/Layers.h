// Layers are the 32 layers by which cameras, rays and colliders choose objects. A name that is not built in takes the
// next free number when it is first used.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace engine {

class Layers {
 public:
  static constexpr int kDefault = 0;
  static constexpr int kUI = 5;
  static constexpr uint32_t kAll = ~0u;

  static int Number(std::string_view name);
  static std::string_view Name(int number);
  static uint32_t Mask(std::initializer_list<std::string_view> names);
  static constexpr bool Contains(uint32_t mask, int number) { return mask >> (number & 31) & 1; }
};

}  // namespace engine
