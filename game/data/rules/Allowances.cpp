#include "game/data/rules/Allowances.h"

namespace game::rules {
namespace {

struct ConfiguredAllowance {
  ActivityType type{};
  Config value{};
  int fallback = 0;
};

constexpr ConfiguredAllowance kConfiguredAllowances[] = {
    {ActivityType::Oem, Config(10137), 28800},    {ActivityType::Treat, Config(10144), 1},
    {ActivityType::Train, Config(10143), 1},      {ActivityType::Read, Config(10142), 1},
    {ActivityType::PillType_1, Config(10145), 1}, {ActivityType::PillType_2, Config(10145), 1},
    {ActivityType::PillType_3, Config(10145), 1}};
constexpr int kMatchesWithoutLevel = 5;

}  // namespace

int AllowanceOf(ActivityType type, const BioLevelFix* level, const Table<ConfigFix>& config) {
  for (const ConfiguredAllowance& allowance : kConfiguredAllowances) {
    if (allowance.type == type) return ValueIn(config, allowance.value, allowance.fallback);
  }
  if (type == ActivityType::OutCout) return level ? level->OutCount : kMatchesWithoutLevel;
  return 0;
}

}  // namespace game::rules
