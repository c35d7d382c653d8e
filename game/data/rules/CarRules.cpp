#include "game/data/rules/CarRules.h"

namespace game::rules {

int LeastPetrol(const Table<ConfigFix>& config) {
  constexpr Config kLeastPetrol{10104};
  return ValueIn(config, kLeastPetrol, 12);
}

}  // namespace game::rules
