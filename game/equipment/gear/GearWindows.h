// The two windows of the squad's equipment: UIEquipData_View shows all pieces, and EquipDataDesc_View one of them. The
// main screen opens the first, and the first opens the second.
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
  void Ignore() {}  // without a piece, the message is UIEquipData_Panel::Refresh, which has the same id
};

}  // namespace game
