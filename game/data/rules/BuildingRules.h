// What building, mending and tearing down cost and bring.
#pragma once

#include <algorithm>
#include <vector>

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/BuildState.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/EmblemTypes.h"

namespace game::rules {

// The two things of the kind ItemType::Other that mend a building at once.
inline constexpr int kRepairCrate = 1001, kRepairKit = 1002;

// Whose emblem speeds this work up and makes its orders take less. A building's own work has no type.
EmblemType CraftOf(BuildType workshop, ArmWeaponType made = ArmWeaponType::None);

// Whether work may begin at a building, where a job may be running. What grows on a plot is in nobody's way.
constexpr Refusal MayWorkAt(BuildType type, BuildState state, bool jobRuns) {
  const bool isSite = state <= BuildState::Building;
  const bool onlyGrows = type == BuildType::VegetationPool && state != BuildState::Repairing;
  return isSite || (jobRuns && !onlyGrows) ? Refusal::AtWork : Refusal::None;
}

// Whether it is sound enough to be of use. What is not is broken.
constexpr bool IsSound(int hitPoints, const BuildingLvFix& level) {
  return hitPoints >= std::max(1, level.LeastWorkHP);
}

// Whether it can be worked in: orders, sowing, care.
constexpr Refusal MayWorkIn(BuildState state) {
  if (state <= BuildState::Building) return Refusal::AtWork;
  return state == BuildState::Broken ? Refusal::TooDamaged : Refusal::None;
}

// Whether a building may rise from this level. The materials are paid after that.
Refusal LevelCap(const BuildingLvFix& level, int towerLevel);  // nothing outgrows the signal tower
Refusal MayRise(const BuildingLvFix& level, int towerLevel, int buildPoints);

// What a hero does in a minute; the emblem of the craft adds so many percent.
constexpr float PointsAMinute(float work, int emblemPercent) {
  return work + work * float(emblemPercent) / 100;
}
// In seconds, rounded up. What nobody does takes no time.
int WorkTime(double workPoints, double pointsAMinute);

// Sum the work of an order first: the result is rounded up.
int WaterFor(double workPoints, const Table<ConfigFix>& config, int savedPercent = 0);

// What the building burns in that time, rounded up.
int FuelFor(const BuildingFix& type, float seconds);

// What a finished building of this level counts: its own points and those of all levels before it.
int BuildPointsOf(const BuildingLvFix& level, const Table<BuildingLvFix>& levels);

// A crate restores a share of the level's hit points, a kit a fixed number.
int HitPointsFrom(int itemID, int count, const BuildingLvFix& level, const Table<ConfigFix>& config);

// The level's own repair materials come in sets, one of each.
int HitPointsOfASet(const BuildingLvFix& level);
std::array<ItemInfo, 4> RepairSets(const BuildingLvFix& level, int sets);

// All that went into the building, less the share that it is damaged by. A purifier keeps its rarest parts.
std::vector<ItemInfo> RefundOf(const BuildingFix& type, const BuildingLvFix& level, int hitPoints,
                               const Table<BuildingLvFix>& levels);

}  // namespace game::rules
