// ArmEquipDataInfo holds the eight pieces of equipment that grow with the player, each with five slots for parts and
// emblems.
#pragma once

#include "game/Common.h"
#include "game/data/depot/ArmRecords.h"

namespace game {

class ArmEquipDataInfo : public Hookable {
 public:
  ArmEquipDataInfo();

  // Both functions send "UpdateAllParts" to the scripts' data listeners.
  void UpdateArmData(const std::vector<ArmEquipDataNet>& pieces);
  void UpdateArmData(const ArmEquipDataNet& piece);
  const ArmEquipDataNet* GetArmData(EquipmentBaseType type) const;

  Dictionary<EquipmentBaseType, ArmEquipDataNet> armequipDic;  // every kind, empty until the server reports it

  FIELDS(ArmEquipDataInfo, armequipDic)
};

}  // namespace game
