// The eight pieces of equipment that grow with the player, each with five slots for parts and emblems.
#pragma once

#include "game/Common.h"

namespace game {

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

class ArmEquipDataInfo : public Hookable {
 public:
  ArmEquipDataInfo();

  // Both tell the scripts' data listeners "UpdateAllParts".
  void UpdateArmData(const std::vector<ArmEquipDataNet>& pieces);
  void UpdateArmData(const ArmEquipDataNet& piece);
  const ArmEquipDataNet* GetArmData(EquipmentBaseType type) const;

  Dictionary<EquipmentBaseType, ArmEquipDataNet> armequipDic;  // every kind, empty until the server reports it

  FIELDS(ArmEquipDataInfo, armequipDic)
};

}  // namespace game
