// The time that a hired hero takes.
#pragma once

#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Table.h"

namespace game::rules {

// SecondsPerOrder returns how long a hired hero works for one wage. That is shorter for a better hero and for a better
// building. A hero whose level has no row gets 0.
inline int SecondsPerOrder(int heroLevel, int buildingLevel, const Table<WorkLevelFixData>& skills,
                           const Table<BuildingEnhanceFixData>& workshops) {
  constexpr int kRowOfLevelZero = 1000;
  const auto* skill = skills.Find(kRowOfLevelZero + heroLevel);
  const auto* tools = workshops.Find(kRowOfLevelZero + buildingLevel);
  if (!skill) return 0;
  const int seconds = (*skill)->timePerCount;
  if (!tools || (*tools)->WorkEfficiency <= 0) return seconds;
  return int(float(seconds) * 100 / float((*tools)->WorkEfficiency));
}

}  // namespace game::rules
