// BuildCI: look-ups in the tables of building types and levels.
#include "game/base/work/BuildCI.h"

#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"

namespace game {
namespace {

const BuildingLvFix* Level(int id) {
  return StaticData::Current().StaticFix<BuildingLvFix>(id);
}

int FirstLevelID(BuildType type) {
  const auto* row = StaticData::Current().StaticFix<BuildingFix>(int(type));
  return row ? row->BuildingLvID : 0;
}

}  // namespace

const BuildingLvFix* BuildCI::LevelOf(const BuildingNet& building) {
  return Level(GetCurrBuildingLvID(building.Kind(), building.buildingLvID));
}

int BuildCI::GetNeedPersonCount(const BuildingNet& building) {
  HOOK(&BuildCI::GetNeedPersonCount, building);
  return building.Kind() == BuildType::Desk ? 1 : ColumnOf(LevelOf(building), &BuildingLvFix::WorkerCount);
}

int BuildCI::GetMaxHp(const BuildingNet& building) {
  HOOK(&BuildCI::GetMaxHp, building);
  return ColumnOf(LevelOf(building), &BuildingLvFix::HP);
}

int BuildCI::GetBuildLevel(const BuildingNet& building) {
  HOOK(&BuildCI::GetBuildLevel, building);
  return ColumnOf(LevelOf(building), &BuildingLvFix::BuildingLv);
}

int BuildCI::GetCurrBuildingLvID(BuildType type, int buildingLvID) {
  HOOK(&BuildCI::GetCurrBuildingLvID, type, buildingLvID);
  return Level(buildingLvID) ? buildingLvID : FirstLevelID(type);
}

int BuildCI::GetBuildMaxLevel(BuildType type) {
  HOOK(&BuildCI::GetBuildMaxLevel, type);
  int highest = 1;
  const BuildingLvFix* level = Level(FirstLevelID(type));
  // The steps are counted, so that a table whose levels form a circle cannot hang the game.
  for (size_t left = StaticData::Current().AllStaticFix<BuildingLvFix>().Size(); level && left > 0; --left) {
    level = Level(level->NextBuildingLvID);
    if (level) highest = std::max(highest, level->BuildingLv);
  }
  return highest;
}

Color BuildCI::GetColorByQuality(int quality) {
  HOOK(&BuildCI::GetColorByQuality, quality);
  constexpr uint32_t kColours[] = {0xFFF7CA, 0x54C98E, 0x42ACF9, 0xC87DD8}, kOther = 0xFF0000;
  return Color::Hex(quality >= 1 && quality <= int(std::size(kColours)) ? kColours[quality - 1] : kOther);
}

TYPES(BuildCI);

}  // namespace game
