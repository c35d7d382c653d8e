// The layer for widgets that hang over things in the yard. So far that is the sign over the building on offer,
// and the mark around its plot.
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
  void MarkPlot();

  Ref<Object> sign_;
  Ref<ui::Image> icon_;
  Ref<ui::Text> name_;
  Ref<ui::Text> description_;
  Ref<Object> plotMark_;  // in the scene
  Ref<Object> target_;
  Ref<Collider> targetCollider_;
};

}  // namespace game
