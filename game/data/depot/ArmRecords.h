// The server's records of the player's arms, and of the equipment that all heroes share.
#pragma once

#include "game/data/heroes/HeroRecords.h"

namespace game {

struct WeaponNet {
  std::string weaponGUID{};
  int weaponID = 0, weaponType = 0, quality = 0;
  int leftTime = 0;                                             // durability
  int value1Percent = 0, value2Percent = 0, value3Percent = 0;  // rolled percentages of the table's ability counts

  std::string ToString() const;
  FIELDS(WeaponNet, weaponGUID, weaponID, weaponType, quality, leftTime, value1Percent, value2Percent, value3Percent)
};

// WeaponPvpNet is an arm as outings report it.
struct WeaponPvpNet {
  std::string weaponGUID{};
  int weaponID = 0, weaponType = 0, quality = 0, leftTime = 0;
  std::vector<PropNet> props{};
  FIELDS(WeaponPvpNet, weaponGUID, weaponID, weaponType, quality, leftTime, props)
};

enum class EquipmentBaseType { Bat = 1, Knife, Mask, Cloth, Glove, Trousers, Medkit, Shovel };
ENUM(EquipmentBaseType, Bat, Knife, Mask, Cloth, Glove, Trousers, Medkit, Shovel)

struct ArmEquipDataNet {
  std::string armGUID{};
  int armID = 0;                                              // the row of its present level
  int armType = 0;                                            // an EquipmentBaseType
  int value = 0;                                              // grown by enhancing
  int slot1 = 0, slot2 = 0, slot3 = 0, slot4 = 0, slot5 = 0;  // item ids; 0 is empty

  std::vector<int> SlotList() const;
  FIELDS(ArmEquipDataNet, armGUID, armID, armType, value, slot1, slot2, slot3, slot4, slot5)
};

struct UpdateArms {
  std::vector<ArmEquipDataNet> arms{};
  FIELDS(UpdateArms, arms)
};

}  // namespace game
