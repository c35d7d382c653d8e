// How strong a night's monsters are: the game fights by these figures, and the server reckons a night that nobody
// watched by them.
#pragma once

#include <algorithm>

#include "game/data/tables/rows/Defence.h"

namespace game::rules {

inline constexpr int kMonsterLevelRows = 1000;  // plus the signal tower's level

constexpr int WaveRowOf(int day, int lastRow) {
  return lastRow < day ? lastRow : std::max(day, 1);
}

struct MonsterStrength {
  int health = 0, blow = 0;
  float secondsPerBlow = 0;
};

inline MonsterStrength StrengthOf(const MonsterLevelFix& level, const MonsterWavesFix& night) {
  return {.health = level.BasicHP * night.HP / 100,
          .blow = level.BasicATK * night.ATK / 100,
          .secondsPerBlow = float(level.BasicSPD / 100 * night.SPD) / 100};
}

}  // namespace game::rules
