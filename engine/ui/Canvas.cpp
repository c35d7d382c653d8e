/*
 * Fits root canvases to the screen and works out their scale. Canvases announce themselves to the
 * world's Canvases while enabled, and a change to a CanvasScaler refits the canvas on its object
 * at once. ScaleFactor reads the scaler of the root only, so nested canvases share its scale.
 */
#include "engine/ui/Canvas.h"

#include "engine/core/Device.h"
#include "engine/core/PerWorld.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/Canvases.h"

namespace engine::ui {

Vec2 ScreenSize() {
  return {static_cast<float>(Device::ScreenWidth()), static_cast<float>(Device::ScreenHeight())};
}

Canvas* Canvas::ParentCanvas() const {
  return Owner().Parent() ? Owner().Parent()->GetAbove<Canvas>() : nullptr;
}

Canvas& Canvas::Root() {
  Canvas* parent = ParentCanvas();
  return parent ? parent->Root() : *this;
}

float Canvas::ScaleFactor() {
  const auto* scaler = Root().Owner().Get<CanvasScaler>();
  return scaler && scaler->IsEnabled() ? scaler->ScaleFor(ScreenSize()) : 1;
}

void Canvas::FitToScreen() {
  if (!IsRoot()) return;
  const Vec2 screen = ScreenSize();
  const float scale = ScaleFactor();
  const float above = Owner().Parent() ? Owner().Parent()->WorldScale().x : 1;
  // A zero scale above would be a divisor below, and the negated test also turns away a scale that
  // is not a number.
  if (above == 0 || !(scale > 0)) return;

  Rectangle& box = Box();
  // The anchors must meet before SetSize, so that the size does not depend on a parent.
  box.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  box.SetSize(screen / scale);
  Owner().SetLocalScale(Vec3::One() * (scale / above));
  Owner().SetRotation({});
  // The position is the pivot's, so this puts the lower left corner at the screen's origin.
  Owner().SetPosition({screen.x * box.Pivot().x, screen.y * box.Pivot().y, 0});
}

bool Canvas::TakesPointers() const {
  const auto* hitTest = Owner().GetAbove<CanvasHitTest>();
  return hitTest && hitTest->IsEnabled();
}

void Canvas::OnEnabled() {
  PerWorld<Canvases>().Add(*this);
  FitToScreen();
}

void Canvas::OnDisabled() {
  PerWorld<Canvases>().Remove(*this);
}

void CanvasScaler::SetReference(Vec2 size) {
  reference = size;
  Refit();
}

void CanvasScaler::SetMatch(std::optional<float> widthOrHeight) {
  match = widthOrHeight;
  Refit();
}

float CanvasScaler::ScaleFor(Vec2 screen) const {
  const float byWidth = screen.x / reference.x;
  const float byHeight = screen.y / reference.y;
  // For a 3840x1080 screen and a 1920x1080 reference the ratios are 2 and 1: no match gives 1, a
  // match of 0 gives 2, and 0.5 gives about 1.41.
  return match ? std::pow(byWidth, 1 - *match) * std::pow(byHeight, *match) : std::min(byWidth, byHeight);
}

void CanvasScaler::Refit() {
  if (auto* canvas = Owner().Get<Canvas>()) canvas->FitToScreen();
}

TYPES(Canvas, CanvasScaler, CanvasHitTest);

}  // namespace engine::ui
