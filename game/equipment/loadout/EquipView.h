// EquipView is the loadout: the hero, the four slots, the arms that the player owns, and the facts about the chosen
// arm. It opens before a match, with a ToPvPData.
#pragma once

#include "game/equipment/loadout/EquipCtrl.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class EquipView : public UIPanel {
 public:
  std::shared_ptr<EquipCtrl> ctrl;
  FIELDS(EquipView, ctrl)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override { ctrl->FillAnew(); }

 private:
  void Open(const ToPvPData& match);
  void Remove();
  void ShowDetail(const EquipListData& arm) { ctrl->ShowDetail(arm); }
  void HideDetail() { ctrl->HideDetail(); }
  void UpdateRole();
  void UpdateArms();
};

// EquipDepotComponent is one arm of the list.
class EquipDepotComponent : public Component {
 public:
  EquipListData data;
  FIELDS(EquipDepotComponent, data)

  void SetData(const EquipListData& arm, bool mayCarry);
};

}  // namespace game
