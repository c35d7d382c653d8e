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

// The row of the door's weapon. It is as good as the door, or as it has been armed by itself if that is ahead.
constexpr int WeaponRowOf(int doorLevelID, int skillLevelID) {
  return std::max(doorLevelID, skillLevelID);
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
