// UIBaseView is the root of a script-side window's components, and UICanvas the canvas that gives the window its place
// in the drawing order.
#pragma once

#include "engine/ui/Canvas.h"
#include "game/scriptframe/ui/UIBaseContainer.h"
#include "game/scriptframe/ui/UIBaseModel.h"

namespace game::scriptframe {

class UILayer;

// UICanvas has one creation argument: its order, counted from its window's.
class UICanvas : public UIBaseComponent {
 public:
  Ref<ui::Canvas> engine_canvas;
  Ref<ui::CanvasHitTest> engine_graphic_raycaster;
  FIELDS(UICanvas, engine_canvas, engine_graphic_raycaster)

  void OnCreate(const Values& args) override;
  void OnEnable() override;
  void OnDestroy() override;

  int GetOrder() const { return relativeOrder_; }
  void SetOrder(int relative_order);

 private:
  int relativeOrder_ = 0;
};

class UIBaseView : public UIBaseContainer, public UIListener {
 public:
  Ref<UIBaseModel> model;
  Ref<UIBaseCtrl> ctrl;
  Ref<UICanvas> canvas;
  int base_order = 0;  // the order that the layer gave the view when it was last shown
  FIELDS(UIBaseView, model, ctrl, canvas, base_order)

  void OnCreate(const Values& args) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  virtual void OnAddListener() {}
  virtual void OnRemoveListener() {}

  // Activate and Deactivate show and hide the view alone; the model is not told.
  void Activate();
  void Deactivate();

 private:
  UILayer& Layer() const;
  void FitToLayer();
};

}  // namespace game::scriptframe
