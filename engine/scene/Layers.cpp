/*
 * Turns layer names into numbers and bit masks through a table of 32 names, where asking for an
 * unknown name claims a slot.
 */
#include "engine/scene/Layers.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <string>

#include "engine/core/PerWorld.h"

namespace engine {
namespace {

// New names start here, so the blanks at 2 to 4, 6 and 7 are not given to them.
constexpr int kFirstFree = 8;

struct LayerNames {
  std::array<std::string, 32> names{"Default", "TransparentFX", "", "", "", "UI"};
};

}  // namespace

int Layers::Number(std::string_view name) {
  auto& names = PerWorld<LayerNames>().names;
  auto place = std::find(names.begin(), names.end(), name);
  if (place == names.end()) {
    place = std::find(names.begin() + kFirstFree, names.end(), "");
    if (place == names.end()) throw std::runtime_error("no layer left for " + std::string(name));
    *place = name;
  }
  return int(place - names.begin());
}

std::string_view Layers::Name(int number) {
  return PerWorld<LayerNames>().names.at(size_t(number));
}

uint32_t Layers::Mask(std::initializer_list<std::string_view> names) {
  uint32_t mask = 0;
  // {"Default", "UI"} gives 1 | 32 = 33.
  for (const std::string_view name : names) mask |= 1u << Number(name);
  return mask;
}

}  // namespace engine
