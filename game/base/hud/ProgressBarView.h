// The layer for widgets that hang over things in the yard. So far that is the sign over the building on offer.
#pragma once

#include "engine/physics/Collider.h"
#include "engine/ui/Widgets.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class ProgressBarView : public UIPanel {
 public:
  FIELDS(ProgressBarView)

  // None takes the sign down.
  void SetInteractTarget(Object* target, int buildingType);
  void UpdateInteractTarget();

  PanelTables Tables() override;
  void Initial() override;
  void OnCreated() override;
  void OnLate() override { UpdateInteractTarget(); }

 private:
  Ref<Object> sign_;
  Ref<ui::Image> icon_;
  Ref<ui::Text> name_;
  Ref<ui::Text> description_;
  Ref<Object> target_;
  Ref<Collider> targetCollider_;
};

}  // namespace game
