// The weapon that a player makes and mends from materials during a match. They carry one at most; making the next of
// its chain replaces it.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

// A material's count after a change, for the panel of recipes.
struct RoleWeaponInfoPanelItemCurrNum {
  int itemId = 0, currNum = 0;
  FIELDS(RoleWeaponInfoPanelItemCurrNum, itemId, currNum)
};

// The level of a melee weapon: the better ones have more. Bare hands have none.
int GradeOfWeapon(int weaponId);

class ComposeService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // The next of the carried weapon's chain, or the hero's first.
  int NextWeapon(PlayerEntity& player) const;
  bool ComposeCheck(PlayerEntity& player) const;
  bool ComposeWeapon(PlayerEntity& player, int composeId);
  bool RepairCheck(PlayerEntity& player) const;
  bool RepairWeapon(PlayerEntity& player, int weaponId);  // as far as the materials go

  int GetBeforeWeapon(int weaponId) const;  // 0 for the first of a chain
  int GetRoleInitWeaponId(PlayerEntity& player) const;
  bool HasTargetWeapon(PlayerEntity& player, int weaponId) const;
  bool HasWeapon(PlayerEntity& player) const;
  std::optional<int> CarriedWeapon(PlayerEntity& player) const;

  // Bare hands for one who holds `Id`; for bare hands, the weapon that they made, or else the one they brought.
  int GetChangeId(PlayerEntity& player, int Id) const;
  void ChangeWeapon(PlayerEntity& player, int weaponId);
  // A weapon from the ground takes the place of the one that the player had, which is left there, and so does what it
  // adds to their blows. Those that lie about are of plain quality. False if it is no melee weapon.
  bool TakeUp(PlayerEntity& player, int weaponId);
  void TakeUp(PlayerEntity& player, RoleNetEquipData weapon);
  void DropWeapon(PlayerEntity& player);
  bool IsEmptyWeapon(int weaponId) const;
  WeaponCommonType GetWeaponType(PlayerEntity& player) const;
  bool IsUseWeaponId(PlayerEntity& player, int weaponId) const;
  bool IsUseEmpty(PlayerEntity& player) const;

  int defaultEmptyWeaponId = 0, defaultBatWeaponId = 0, defaultAxeWeaponId = 0, defaultLanceWeaponId = 0;
  FIELDS(ComposeService, defaultEmptyWeaponId, defaultBatWeaponId, defaultAxeWeaponId, defaultLanceWeaponId)
};

}  // namespace game
