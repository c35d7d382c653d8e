#include "game/data/rules/CarRules.h"

namespace game::rules {

int LeastPetrol(const Table<ConfigFix>& config) {
  constexpr int kRow = 10104, kFallback = 12;
  const auto row = config.Get(kRow);
  return row ? std::stoi(row->value) : kFallback;
}

}  // namespace game::rules
