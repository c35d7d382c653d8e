// BuildCI tells facts about a building's level. A building whose own level is not in the table counts as being at the
// first level of its type.
#pragma once

#include "game/data/buildings/BuildingNet.h"

namespace game {

// 0 without a row.
inline int ColumnOf(const BuildingLvFix* level, int BuildingLvFix::*column) {
  return level ? level->*column : 0;
}

struct BuildCI {
  FIELDS(BuildCI)

  static const BuildingLvFix* LevelOf(const BuildingNet& building);

  // Without any level row these functions return 0.
  static int GetNeedPersonCount(const BuildingNet& building);
  static int GetMaxHp(const BuildingNet& building);
  static int GetBuildLevel(const BuildingNet& building);
  static int GetCurrBuildingLvID(BuildType type, int buildingLvID);

  static int GetBuildMaxLevel(BuildType type);
  static Color GetColorByQuality(int quality);
};

}  // namespace game
