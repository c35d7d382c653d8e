// ComposeService is about the weapon that a player makes and mends from materials during a match. A player carries one
// at most; making the next weapon of its chain replaces it.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

class ThingStatePVPArms;

// A material's count after a change, for the panel of recipes.
struct RoleWeaponInfoPanelItemCurrNum {
  int itemId = 0, currNum = 0;
  FIELDS(RoleWeaponInfoPanelItemCurrNum, itemId, currNum)
};

// GradeOfWeapon is the level of a melee weapon: the higher, the better. Bare hands have 0.
int GradeOfWeapon(int weaponId);
// IsNoBetter is true if the player has a weapon, and the one on the ground does not hit harder.
bool IsNoBetter(const PlayerEntity& player, const ThingStatePVPArms& arm);

class ComposeService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // NextWeapon returns the one after the carried weapon in its chain, or the hero's first.
  int NextWeapon(PlayerEntity& player) const;
  bool ComposeCheck(PlayerEntity& player) const;
  bool ComposeWeapon(PlayerEntity& player, int composeId);
  bool RepairCheck(PlayerEntity& player) const;
  bool RepairWeapon(PlayerEntity& player, int weaponId);  // mends as far as the materials go

  int GetBeforeWeapon(int weaponId) const;  // 0 for the first of a chain
  int GetRoleInitWeaponId(PlayerEntity& player) const;
  bool HasTargetWeapon(PlayerEntity& player, int weaponId) const;
  bool HasWeapon(PlayerEntity& player) const;
  std::optional<int> CarriedWeapon(PlayerEntity& player) const;

  // GetChangeId returns what the player's hand changes to: from a weapon `Id` to bare hands; from bare hands to the
  // weapon that the player has made, or else to the one brought along.
  int GetChangeId(PlayerEntity& player, int Id) const;
  void ChangeWeapon(PlayerEntity& player, int weaponId);
  // TakeUp picks a weapon up from the ground. It replaces the player's weapon, which is left there, and what that has
  // added to the player's attributes. A weapon given by its id is of plain quality. False if it is no melee weapon.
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
