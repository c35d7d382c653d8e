// What it costs and brings to build, repair and tear down.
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

// The two items of the kind ItemType::Other that repair a building at once.
inline constexpr int kRepairCrate = 1001, kRepairKit = 1002;

// CraftOf returns the emblem that makes this work faster and its orders cheaper. Building work itself has the workshop
// BuildType::None.
EmblemType CraftOf(BuildType workshop, ArmWeaponType made = ArmWeaponType::None);

// MayWorkAt says whether work may begin at a building where a job may already be running. A crop that grows on a plot
// does not prevent other work.
constexpr Refusal MayWorkAt(BuildType type, BuildState state, bool jobRuns) {
  const bool isSite = state <= BuildState::Building;
  const bool onlyGrows = type == BuildType::VegetationPool && state != BuildState::Repairing;
  return isSite || (jobRuns && !onlyGrows) ? Refusal::AtWork : Refusal::None;
}

// IsSound says whether a building is sound enough to be used. A building that is not is broken.
constexpr bool IsSound(int hitPoints, const BuildingLvFix& level) {
  return hitPoints >= std::max(1, level.LeastWorkHP);
}

// MayWorkIn says whether a building can be used for orders, sowing or care.
constexpr Refusal MayWorkIn(BuildState state) {
  if (state <= BuildState::Building) return Refusal::AtWork;
  return state == BuildState::Broken ? Refusal::TooDamaged : Refusal::None;
}

// MayRise says whether a building may rise from this level. The materials are checked after that.
Refusal LevelCap(const BuildingLvFix& level, int towerLevel);  // nothing rises above the signal tower
Refusal MayRise(const BuildingLvFix& level, int towerLevel, int buildPoints);

// PointsAMinute is the work that a hero does in a minute. The emblem of the craft adds `emblemPercent`.
constexpr float PointsAMinute(float work, int emblemPercent) {
  return work + work * float(emblemPercent) / 100;
}
// WorkTime returns seconds, rounded up; 0 if nobody works.
int WorkTime(double workPoints, double pointsAMinute);

// WaterFor rounds up, so add up the work of an order before calling it.
int WaterFor(double workPoints, const Table<ConfigFix>& config, int savedPercent = 0);

// FuelFor returns what the building burns in that time, rounded up.
int FuelFor(const BuildingFix& type, float seconds);

// BuildPointsOf returns the points of a finished building: those of its level and of all levels before it.
int BuildPointsOf(const BuildingLvFix& level, const Table<BuildingLvFix>& levels);

// HitPointsFrom returns what repair crates or kits restore. A crate restores a share of the level's hit points, a kit a
// fixed number.
int HitPointsFrom(int itemID, int count, const BuildingLvFix& level, const Table<ConfigFix>& config);

// A set has one of each of the level's own repair materials.
int HitPointsOfASet(const BuildingLvFix& level);
// SetsToMend returns how many sets mend the building wholly, or 0 if they restore nothing.
int SetsToMend(const BuildingLvFix& level, int hitPoints);
std::array<ItemInfo, 4> RepairSets(const BuildingLvFix& level, int sets);

// RefundOf returns all materials that went into the building, less the share by which it is damaged. For a purifier the
// rarest materials are not returned.
std::vector<ItemInfo> RefundOf(const BuildingFix& type, const BuildingLvFix& level, int hitPoints,
                               const Table<BuildingLvFix>& levels);

}  // namespace game::rules
