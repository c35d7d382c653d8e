// UILayer.h has the six layers of the script-side windows. Each is a canvas of its own; the game's other windows are
// drawn between them, at 500, 2500 and 4500.
#pragma once

#include "engine/ui/Canvas.h"
#include "game/scriptframe/ui/UIBaseComponent.h"

namespace game::scriptframe {

inline constexpr const char* kSortingLayer = "UI";

struct UILayers {
  struct Layer {
    std::string Name{};
    int PlaneDistance = 0;
    int OrderInLayer = 0;
    FIELDS(Layer, Name, PlaneDistance, OrderInLayer)
  };

  static const Layer SceneLayer;
  static const Layer BackgroudLayer;  // the windows that begin an entry of the window stack
  static const Layer NormalLayer;     // the windows that the stack records over them
  static const Layer InfoLayer;
  static const Layer TipLayer;
  static const Layer TopLayer;  // its windows survive a scene switch

  static std::vector<Layer> Choose(const std::function<bool(const Layer&)>& func);
  // `sort_func` returns a number below 0 if its first layer comes first.
  static void WalkSort(std::vector<Layer> layers, const std::function<int(const Layer&, const Layer&)>& sort_func,
                       const std::function<void(const Layer&)>& walk_func);
};

// A UILayer has one creation argument: its UILayers::Layer.
class UILayer : public UIBaseComponent {
 public:
  Ref<ui::Canvas> engine_canvas;
  Ref<ui::CanvasHitTest> engine_graphic_raycaster;
  Ref<ui::CanvasScaler> engine_canvas_scaler;
  int top_window_order = 0;  // the order for the next window
  int min_window_order = 0;
  FIELDS(UILayer, engine_canvas, engine_graphic_raycaster, engine_canvas_scaler, top_window_order, min_window_order)

  void OnCreate(const Values& args) override;
  void OnDestroy() override;

  // A view takes a slice of sorting orders when it is shown, and gives one back when it is hidden.
  int PopWindowOder();
  void PushWindowOrder();
};

}  // namespace game::scriptframe
