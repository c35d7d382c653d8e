// RoleWeaponInfoPanelView is for making, improving and mending a weapon from materials found in the match. The first
// weapon that it is given is still to be made. With the second, the weapon is in the hero's hands, and can be mended
// and improved.
#pragma once

#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/HudPanel.h"
#include "game/battle/rules/ComposeService.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

enum class RoleWeaponInfoPanelView_MakeOrRepair { None, Make, Update, Fix };
ENUM(RoleWeaponInfoPanelView_MakeOrRepair, None, Make, Update, Fix)

// This component is a slot with one of the six materials, and how many of it the hero carries.
class RoleWeaponInfoPanelView_ItemTarget_Component : public Component {
 public:
  int thisItemID = 0;
  FIELDS(RoleWeaponInfoPanelView_ItemTarget_Component, thisItemID)

  void SetShow(int materialId);
  void SetData(int count);
};

class RoleWeaponInfoPanelView : public HudPanel {
 public:
  int currWeaponId = 0;
  bool isTrackMake = false, isTrackRepair = false;  // which row the materials' panel follows
  bool isInit = false, isMake = false;
  bool isTop = false;  // the weapon cannot be improved any more
  // How many of each material the hero carries, by id.
  Dictionary<int, int> itemNum{{1001, 0}, {1003, 0}, {1002, 0}, {2002, 0}, {2001, 0}, {2003, 0}};
  FIELDS(RoleWeaponInfoPanelView, currWeaponId, isTrackMake, isTrackRepair, isInit, isMake, isTop, itemNum)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;

  void SetWeaponData(const WeaponFix* weapon);
  void IsActiveButton();
  void InitialItemTarget();

 private:
  using Needs = std::vector<ItemInfo>;

  const WeaponFix* NextWeapon() const;
  Needs OwnNeeds() const;  // to make the weapon, or to mend it
  Needs UpgradeNeeds() const;
  bool ShowNeeds(const char* pattern, const Needs& needs);  // returns whether they are met
  void Announce(const Needs& needs);
  void SetCurrNum(const RoleWeaponInfoPanelItemCurrNum& carried);
  void Order(PVPKeyCode key, InputCmdUseType use, int weaponId);
  void SetWhichButton(RoleWeaponInfoPanelView_MakeOrRepair which, bool on);
  void Remove();
};

}  // namespace game
