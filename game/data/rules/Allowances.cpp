#include "game/data/rules/Allowances.h"

namespace game::rules {
namespace {

struct ConfiguredAllowance {
  ActivityType type{};
  int configID = 0;
  int fallback = 0;
};

constexpr ConfiguredAllowance kConfiguredAllowances[] = {{ActivityType::Oem, 10137, 28800},
                                                         {ActivityType::Treat, 10144, 1},
                                                         {ActivityType::Train, 10143, 1},
                                                         {ActivityType::Read, 10142, 1}};
constexpr int kOutingsWithoutLevel = 5;

}  // namespace

int AllowanceOf(ActivityType type, const BioLevelFix* level, const Table<ConfigFix>& config) {
  for (const ConfiguredAllowance& allowance : kConfiguredAllowances) {
    if (allowance.type != type) continue;
    const auto row = config.Get(allowance.configID);
    return row ? std::stoi(row->value) : allowance.fallback;
  }
  if (type == ActivityType::OutCout) return level ? level->OutCount : kOutingsWithoutLevel;
  return type >= ActivityType::PillType_1 && type <= ActivityType::PillType_3 ? 1 : 0;
}

}  // namespace game::rules
