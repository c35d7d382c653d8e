/*
 * Defines the six layers and the canvas object that stands for each of them at run time. A canvas
 * takes its distance and base order from its layer's description, then hands out sorting orders
 * upwards from that base as views are shown. UIManager must have its camera set before a canvas is
 * created, because the canvas copies it then.
 */
#include "game/scriptframe/ui/UILayer.h"

#include <algorithm>

#include "game/scriptframe/ui/UIManager.h"

namespace game::scriptframe {

// The last number is the layer's first sorting order. With 10 orders per window, NormalLayer hands
// out 2000, 2010 and so on, so 50 slices fit below the game's other windows at 2500.
const UILayers::Layer UILayers::SceneLayer{"SceneLayer", 1000, 0};
const UILayers::Layer UILayers::BackgroudLayer{"BackgroudLayer", 900, 1000};
const UILayers::Layer UILayers::NormalLayer{"NormalLayer", 800, 2000};
const UILayers::Layer UILayers::InfoLayer{"InfoLayer", 700, 3000};
const UILayers::Layer UILayers::TipLayer{"TipLayer", 600, 4000};
const UILayers::Layer UILayers::TopLayer{"TopLayer", 500, 5000};

namespace {

constexpr int kUiObjectLayer = 5;

const bool kUILayerExposed =
    script::Expose<&UILayers::SceneLayer, &UILayers::BackgroudLayer, &UILayers::NormalLayer, &UILayers::InfoLayer,
                   &UILayers::TipLayer, &UILayers::TopLayer, &UILayers::Choose, &UILayers::WalkSort,
                   &UILayer::PopWindowOder, &UILayer::PushWindowOrder>();

}  // namespace

std::vector<UILayers::Layer> UILayers::Choose(const std::function<bool(const Layer&)>& func) {
  std::vector<Layer> chosen;
  for (const Layer* layer : {&SceneLayer, &BackgroudLayer, &NormalLayer, &InfoLayer, &TipLayer, &TopLayer})
    if (func(*layer)) chosen.push_back(*layer);
  return chosen;
}

void UILayers::WalkSort(std::vector<Layer> layers, const std::function<int(const Layer&, const Layer&)>& sort_func,
                        const std::function<void(const Layer&)>& walk_func) {
  // The sort is stable, so layers that compare equal keep the order in which they were passed.
  std::stable_sort(layers.begin(), layers.end(), [&](const Layer& a, const Layer& b) { return sort_func(a, b) < 0; });
  for (const Layer& layer : layers) walk_func(layer);
}

void UILayer::OnCreate(const Values& args) {
  UIBaseComponent::OnCreate(args);
  const auto layer = args.at(0).As<UILayers::Layer>();
  const UIManager& manager = UIManager::Instance();
  gameObject->layer = kUiObjectLayer;

  engine_canvas = &gameObject->GetOrAdd<ui::Canvas>();
  engine_canvas->camera = manager.UICamera;
  engine_canvas->planeDistance = float(layer.PlaneDistance);
  engine_canvas->sortingLayer = kSortingLayer;
  engine_canvas->sortingOrder = layer.OrderInLayer;
  engine_canvas_scaler = &gameObject->GetOrAdd<ui::CanvasScaler>();
  engine_canvas_scaler->SetReference(manager.Resolution);
  engine_graphic_raycaster = &gameObject->GetOrAdd<ui::CanvasHitTest>();
  top_window_order = min_window_order = layer.OrderInLayer;
}

void UILayer::OnDestroy() {
  engine_canvas = nullptr;
  engine_graphic_raycaster = nullptr;
  engine_canvas_scaler = nullptr;
  UIBaseComponent::OnDestroy();
}

// Returns the old mark and raises it by one slice: at 2000 with slices of 10, the caller gets 2000
// and the next caller 2010.
int UILayer::PopWindowOder() {
  return std::exchange(top_window_order, top_window_order + UIManager::Instance().MaxOderPerWindow);
}

// Must match an earlier PopWindowOder, since the mark is not held at min_window_order.
void UILayer::PushWindowOrder() {
  top_window_order -= UIManager::Instance().MaxOderPerWindow;
}

}  // namespace game::scriptframe
