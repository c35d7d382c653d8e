// The script-side versions of the two windows of the squad's equipment, "EquipDataPanel" and "UIEquipDataDes". They use
// the same parts of the templates as the compiled windows, and learn of changes by the data broadcast "UpdateAllParts".
// Only scripts open them.
#pragma once

#include "game/equipment/gear/GearFacts.h"
#include "game/scriptframe/ui/UIBaseView.h"

namespace game::scriptframe {

class EquipDataModel : public UIBaseModel {
 public:
  FIELDS(EquipDataModel)

  void OnAddListener() override;
  void OnRemoveListener() override;

 private:
  void UpdateAllParts();
};

class EquipDataView : public UIBaseView {
 public:
  FIELDS(EquipDataView)

  void OnEnable() override;
  void OnAddListener() override;
  void OnRemoveListener() override;

 private:
  void UpdateSuit();
};

class EquipDataDesModel : public UIBaseModel {
 public:
  std::optional<ArmEquipDataNet> net;  // empty if the window was opened with something other than a piece
  FIELDS(EquipDataDesModel, net)

  void OnEnable(const Values& args) override;
  void OnDisable() override {
    HOOK_INLINE(&EquipDataDesModel::OnDisable, this);
    net.reset();
  }
  void OnAddListener() override;
  void OnRemoveListener() override;

 private:
  void UpdatePiece();
};

class UIEquipDataDescCtrl : public UIBaseCtrl {
 public:
  FIELDS(UIEquipDataDescCtrl)
};

class EquipDataDesView : public UIBaseView {
 public:
  FIELDS(EquipDataDesView)

  void OnEnable() override;
  void OnAddListener() override;
  void OnRemoveListener() override;

 private:
  void Refresh();
  void SelectAllSlots(int slot);
  void OpenSlots(int slot, const Item_Fix* fitted);
};

}  // namespace game::scriptframe
