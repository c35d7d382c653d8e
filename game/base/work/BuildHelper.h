// BuildHelper computes how long building work takes and what it costs, to tell the player before the server is asked.
// Times are seconds; every result is rounded up. Work without a hero takes no time.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/EmblemTypes.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

struct WeaponFactoryFixedData;

using HeroIds = std::vector<int>;
using ChosenItems = Dictionary<int, ItemInfo>;

struct BuildHelper {
  FIELDS(BuildHelper)

  // Unknown heroes are left out.
  static HeroIds GetPersonRoleIdList(const std::vector<std::string>& guids);
  static std::vector<std::string> GetPersonRoleGUIDList(const HeroIds& heroes);

  static int GetPersonNeedTime(const HeroIds& heroes, const WeaponFactoryFixedData& recipe,
                               const BuildingNet& building);
  static int GetPersonNeedTime(BuildFunc action, const BuildingNet& building, const HeroIds& heroes,
                               const ChosenItems& items);
  // The seconds that the pump runs: with the fuel that remains, or else with a full tank.
  static int GetWaterPumpLeftTime(const BuildingNet& building, bool remaining);

  static int GetWaterConsume(BuildFunc action, const BuildingNet& building, const ChosenItems& items);
  static int GetPersonWaterConsume(const HeroIds& heroes, int time);  // 0, unless a script replaces it
  static int GetPersonFoodConsume(const HeroIds& heroes, int time);
  static int GetPersonEnergyConsume(const BuildingNet& building, float time);

  static int GetMakeCanSelectMaxCount(BuildType type);
  static int GetSingalTowerHope();
  static int GetBuildPoint();
};

// NamesOf lists buildings for the player; `buildings` are GUIDs. Each name is there once.
std::string NamesOf(const std::vector<std::string>& buildings);

struct EnumConversion {
  FIELDS(EnumConversion)

  // The emblem that speeds up work at a building. `weaponType` matters at the weapon works only.
  static EmblemType BuildTypeToEmblemType(BuildType type, ArmWeaponType weaponType);
};

}  // namespace game
