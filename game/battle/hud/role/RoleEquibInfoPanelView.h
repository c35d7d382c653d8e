// RoleEquibInfoPanelView is the strip at the top left: what the hero wears and wields, how worn it is, and the hero's
// load. Arms that were found hide those from home, which are marked by a small house. A click on a piece opens the box
// that describes it. A piece from home is described beside the hero's attributes.
#pragma once

#include "engine/fixed/FP.h"
#include "game/battle/hud/HudPanel.h"
#include "game/data/tables/rows/Arms.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

enum class RoleEquibInfoPanelView_Which { None, Head, Hand, Body, Weapon };
ENUM(RoleEquibInfoPanelView_Which, None, Head, Hand, Body, Weapon)

class RoleEquibInfoPanelView : public HudPanel {
 public:
  int headEquibID = 0, handEquibID = 0, bodyEquibID = 0, weaponID = 0;
  int _EmptyEquibLevel = 0;
  int defaultWeight = 0;
  bool weaponBtnDoFix = false;
  RoleEquibInfoPanelView_Which show_Which{};
  FIELDS(RoleEquibInfoPanelView, headEquibID, handEquibID, bodyEquibID, weaponID, _EmptyEquibLevel, defaultWeight,
         weaponBtnDoFix, show_Which)

  void OnCreated() override;
  void Initial() override;
  void OnLate() override;

  void ChangeEquib(int id);
  void ChangeWeapon(int id);
  void SetEquibHpShow(int id, FP hp);
  void SetWeaponHpShow(FP hp);
  void ShowWeight(float grams, float limit);

 private:
  using Which = RoleEquibInfoPanelView_Which;

  kit::Node SlotOf(Which which, std::string_view part = "StateBtn") const;
  int& IdIn(Which which);
  void ShowLevel(Which which, std::optional<int> level);  // no level: nothing has been found
  void ShowPicture(Which which);
  void ShowWear(Which which, FP hp, int full);
  template <Which kSlot>
  void Empty() {
    ShowLevel(kSlot, {});
  }
  void SetWeaponBtnDo(bool repairs);
  void Describe(Which which);
  void UseWeaponSlot();

  struct Slot {
    bool isFilled = false;  // with a weapon, or with armour that was found
    const ArmCommonFix* fromHome = nullptr;
  };
  std::array<Slot, 5> slots_;  // by RoleEquibInfoPanelView_Which
};

class RoleEQMessageBoxView : public HudPanel {
 public:
  RoleEquibInfoPanelView_Which showWhich{};
  FIELDS(RoleEQMessageBoxView, showWhich)

  void OnCreated() override;

 private:
  void Open();
  Routine ShutOnceRead();
  void Shut();
  void ShowEQData(int id);
  void ShowWeaponData(int id);
};

}  // namespace game
