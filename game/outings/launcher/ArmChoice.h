// The gear that a hero takes along: one arm for each of four slots, chosen from lists or all at once by their points.
#pragma once

#include "game/data/depot/ArmInfo.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/Arms.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

class RedarPanelCtrl;

// The button of a slot.
struct ArmChooseBtnData {
  Ref<Object> defaultDesc{};  // shown while the slot is empty
  Ref<Object> name{}, point{}, hp{}, icon1{}, icon2{}, btn{};
  FIELDS(ArmChooseBtnData, defaultDesc, name, point, hp, icon1, icon2, btn)
};

// A row of the open list.
struct ArmChooseData : Hookable {
  WeaponFactoryItemType chooseType{};
  ArmWeaponType type{};
  std::string id;  // GUID
  int point = 0;
  Ref<Object> self;
  RedarPanelCtrl* ctrl = nullptr;
  FIELDS(ArmChooseData, chooseType, type, id, point, self)

  void OnBtnClick(bool on);
};

// A candidate for the button that chooses the best arms.
struct PowerData {
  ArmWeaponType type{};
  std::string guid{};
  int point = 0;
  FIELDS(PowerData, type, guid, point)
};

const ArmCommonFix* RowOf(const ArmData& arm);
bool Fits(WeaponFactoryItemType slot, const ArmCommonFix& row);
// ArmsFor returns the owned arms that fit the slot, the best first.
std::vector<PowerData> ArmsFor(WeaponFactoryItemType slot);

}  // namespace game
