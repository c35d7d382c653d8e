// The two windows of the squad's equipment: all pieces, and one of them. The main screen opens the first, and that the
// second.
#pragma once

#include "game/equipment/gear/GearFacts.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class UIEquipData_View : public UIPanel {
 public:
  FIELDS(UIEquipData_View)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override { Refresh(); }

 private:
  void Refresh();
};

class EquipDataDesc_View : public UIPanel {
 public:
  FIELDS(EquipDataDesc_View)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;

 private:
  void ShowEquipDesc(const ArmEquipDataNet& piece);
  void Refresh(const ArmEquipDataNet& piece);
  void ShowSlots(int slot, const Item_Fix& item);
  void Ignore() {}  // the same message refreshes the other window
};

}  // namespace game
