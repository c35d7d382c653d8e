/*
 * Builds the root of a window and gives it its place in the drawing order. On creation the view
 * adds a canvas to its own object and fits its rectangle to the layer. On each enabling it takes a
 * base order from the layer, and the canvases below add their relative orders to it; disabling
 * hands the order back.
 */
#include "game/scriptframe/ui/UIBaseView.h"

#include "game/scriptframe/ui/UIClasses.h"
#include "game/scriptframe/ui/UIManager.h"

namespace game::scriptframe {
namespace {

const bool kUIBaseViewExposed =
    script::Expose<&UICanvas::GetOrder, &UICanvas::SetOrder, &UIBaseView::Activate, &UIBaseView::Deactivate>();

}  // namespace

// UICanvas always uses the object's own canvas: one further down would leave the rest of the window out of order.
void UICanvas::OnCreate(const Values& args) {
  UIBaseComponent::OnCreate(args);
  engine_canvas = &gameObject->GetOrAdd<ui::Canvas>();
  engine_canvas->overrideSorting = true;
  engine_canvas->sortingLayer = kSortingLayer;
  engine_graphic_raycaster = &gameObject->GetOrAdd<ui::CanvasHitTest>();
  SetOrder(Argument(args, 0).As<int>());
}

void UICanvas::OnEnable() {
  UIBaseComponent::OnEnable();
  // The view may have got another base order since the last showing, so the sum is made anew.
  SetOrder(relativeOrder_);
}

void UICanvas::OnDestroy() {
  engine_canvas = nullptr;
  engine_graphic_raycaster = nullptr;
  UIBaseComponent::OnDestroy();
}

void UICanvas::SetOrder(int relative_order) {
  relativeOrder_ = relative_order;
  // With a base order of 200 and a relative order of 3 the canvas gets 203.
  if (engine_canvas) engine_canvas->sortingOrder = BaseOrder() + relative_order;
}

void UIBaseView::OnCreate(const Values& args) {
  UIBaseContainer::OnCreate(args);
  // This must follow the container's OnCreate, which finds the object and empties the list of
  // children.
  canvas = Add<UICanvas>("", {0});
  FitToLayer();
}

void UIBaseView::FitToLayer() {
  rectTransform = &ui::Rectangle::Of(*gameObject);
  gameObject->SetLocalScale(Vec3::One());
  // Without a fixed resolution the view stretches with its parent; otherwise it keeps the scaler's
  // reference size around the parent's centre.
  if (!UIManager::Instance().FixedResolution) return rectTransform->FillParent();
  rectTransform->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  rectTransform->SetSize(Layer().engine_canvas_scaler->Reference());
  rectTransform->SetAnchoredPosition({});
}

UILayer& UIBaseView::Layer() const {
  // The cast throws if the holder is not a layer.
  return dynamic_cast<UILayer&>(*holder);
}

void UIBaseView::OnEnable() {
  // The order must be known before the children are enabled, because UICanvas::OnEnable reads it
  // through BaseOrder.
  base_order = Layer().PopWindowOder();
  UIBaseContainer::OnEnable();
  OnAddListener();
}

void UIBaseView::OnDisable() {
  OnRemoveListener();
  UIBaseContainer::OnDisable();
  Layer().PushWindowOrder();
}

void UIBaseView::OnDestroy() {
  RemoveUIListeners();
  model = nullptr;
  ctrl = nullptr;
  UIBaseContainer::OnDestroy();
}

void UIBaseView::Activate() {
  // SetActive does not compare states itself; without this check a repeated call would take
  // another order from the layer.
  if (!GetActive()) SetActive(true);
}

void UIBaseView::Deactivate() {
  if (GetActive()) SetActive(false);
}

TYPES_BY(UIClasses::AddAll<UIBaseView, UICanvas>);

}  // namespace game::scriptframe
