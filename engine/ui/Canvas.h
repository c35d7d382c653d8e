// A Canvas is the root of a tree of rectangles. A canvas with none above it covers the screen; one inside another may
// take an order of its own. Higher orders are drawn later and hit first; inside a canvas, later siblings lie above
// earlier ones.
#pragma once
#include <string>

#include "engine/ui/Rectangle.h"

namespace engine::ui {

Vec2 ScreenSize();  // In pixels.

class Canvas final : public Widget {
 public:
  std::string sortingLayer = "Default";  // Every other layer lies above this one.
  int sortingOrder = 0;
  bool overrideSorting = false;
  Ref<Component> camera;    // With a camera, the canvas is shown only while that camera runs.
  float planeDistance = 0;  // Among equal orders the nearer canvas lies on top.
  FIELDS(Canvas, sortingLayer, sortingOrder, overrideSorting, camera, planeDistance)

  Canvas* ParentCanvas() const;
  bool IsRoot() const { return !ParentCanvas(); }
  Canvas& Root();

  // ScaleFactor returns the pixels per canvas unit.
  float ScaleFactor();

  // FitToScreen gives a root canvas the screen's size. Every layout calls it first.
  void FitToScreen();

  // TakesPointers tells whether a hit test looks at the canvas: the nearest CanvasHitTest at or above it must be
  // switched on.
  bool TakesPointers() const;

  void OnEnabled() override;
  void OnDisabled() override;
};

// CanvasScaler scales a root canvas so that its reference size fills the screen's width or height.
class CanvasScaler final : public Component {
 public:
  FIELDS(CanvasScaler, reference, match)

  Vec2 Reference() const { return reference; }
  void SetReference(Vec2 size);

  // A match of 0 fits the width, 1 the height. Without one, which is the default, the canvas takes the one that keeps
  // the whole reference size on screen.
  std::optional<float> Match() const { return match; }
  void SetMatch(std::optional<float> widthOrHeight);

  float ScaleFor(Vec2 screen) const;

  void OnEnabled() override { Refit(); }

 private:
  void Refit();

  Vec2 reference{1920, 1080};
  std::optional<float> match;
};

// CanvasHitTest lets pointers reach the canvas on its object, and the canvases inside it that have no hit test of their
// own.
class CanvasHitTest final : public Component {
 public:
  FIELDS(CanvasHitTest)
};

}  // namespace engine::ui
