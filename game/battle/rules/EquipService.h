// EquipService is about the three pieces of armour that a player finds during a match: for the head, the hands and the
// body.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

class EquipService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // ChangeEquip lays the piece that is replaced on the ground, unless it is worn out.
  bool ChangeEquip(PlayerEntity& player, int equipId, FP equipHp);
  void DropEquip(PlayerEntity& player, int id, FP hp);
  FP GetValue(FP point, FP changeFactor, FP denominator, FP baseValue) const;
  // SetEquipDamage, for scripts, wears a piece down. False for a bare slot. `newDamage` is what reaches the wearer.
  bool SetEquipDamage(PlayerEntity& player, EquibTypeEnum dmgType, FP dmg, FP& newDamage);

  int defaultHeadId = 0, defaultBodyId = 0, defaultHandId = 0;
  FP defaultChangeFactor, defaultDenominator, defaultBaseValue;
  FIELDS(EquipService, defaultHeadId, defaultBodyId, defaultHandId, defaultChangeFactor, defaultDenominator,
         defaultBaseValue)
};

}  // namespace game
