/*
 * Keeps the list of running canvases and answers what is shown, in which order, and what lies
 * under a point. HitAt lays out first, because HitIn tests against the areas of the last layout,
 * then asks the canvases from the highest down. HitIn descends through one canvas and leaves out
 * those that sort by themselves, which get their own turn from InOrder.
 */
#include "engine/ui/Canvases.h"

#include "engine/scene/World.h"
#include "engine/ui/draw/CanvasDrawer.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/visuals/Group.h"
#include "engine/ui/visuals/Mask.h"
#include "engine/ui/visuals/Visual.h"

namespace engine::ui {
namespace {

bool IsCollapsed(const Object& object) {
  return Mapping::Of(object.WorldMatrix()).IsCollapsed();
}

bool LetsPointersIn(const Group* group) {
  return !group || !group->IsEnabled() || group->catchesPointers;
}

bool GroupsLetPointersIn(const Object* object) {
  return !object || (LetsPointersIn(object->Get<Group>()) && GroupsLetPointersIn(object->Parent()));
}

Object* HitIn(Rectangle& rectangle, Vec2 point) {
  const Mapping toScreen = rectangle.ToScreen();
  if (toScreen.IsCollapsed()) return nullptr;
  const Rectangle::Parts& parts = rectangle.Gathered();
  const Vec2 local = toScreen.Back(point);
  if (!LetsPointersIn(parts.group) || (parts.canvas && !parts.canvas->TakesPointers())) return nullptr;
  if (parts.mask && !rectangle.ArrangedArea().Contains(local)) return nullptr;

  // Later siblings lie on top, so they are asked first. The rectangle's own visuals come after all
  // children, which lie above them.
  for (auto child = parts.children.rbegin(); child != parts.children.rend(); ++child) {
    if (SortsByItself((*child)->Gathered())) continue;
    if (Object* hit = HitIn(**child, point)) return hit;
  }
  for (const Visual* visual : parts.visuals) {
    if (visual->catchesPointers && rectangle.ArrangedArea().Grown(visual->reach).Contains(local)) {
      return &rectangle.Owner();
    }
  }
  return nullptr;
}

}  // namespace

bool IsShown(const Object& object) {
  if (!object.IsActive() || IsCollapsed(object)) return false;
  for (const Canvas* canvas = object.GetAbove<Canvas>(); canvas; canvas = canvas->ParentCanvas()) {
    if (!canvas->IsRunning() || (canvas->camera && !canvas->camera->IsRunning())) return false;
  }
  return true;
}

Canvases::Canvases() : drawer_(std::make_unique<CanvasDrawer>(*this)) {
  World::Current().At(Stage::Layout, Act<&Canvases::LayOut>(this));
  PerWorld<EventSystem>();
}

// Defined here, where CanvasDrawer is a complete type, as the unique_ptr needs for deleting it.
Canvases::~Canvases() = default;

void Canvases::LayOut() {
  for (Canvas* canvas : running_) {
    if (!canvas->IsRoot()) continue;
    canvas->FitToScreen();
    canvas->Box().ForceLayout();
  }
}

std::vector<Canvas*> Canvases::InOrder() const {
  const auto rank = [](Canvas* canvas) {
    // Tuples compare from left to right: layer, then order, then distance. The distance is
    // negated, so of two canvases at 5 and 10 the one at 10 ranks lower.
    return std::tuple(canvas->sortingLayer != "Default", canvas->sortingOrder, -canvas->Root().planeDistance);
  };
  const auto isLower = [&](Canvas* a, Canvas* b) { return rank(a) < rank(b); };
  std::vector<Canvas*> shown;
  shown.reserve(running_.size());
  for (Canvas* canvas : running_) {
    // upper_bound inserts behind equal ranks, so canvases that tie stay in the order in which they
    // were added.
    if ((canvas->overrideSorting || canvas->IsRoot()) && IsShown(canvas->Owner()))
      shown.insert(std::upper_bound(shown.begin(), shown.end(), canvas, isLower), canvas);
  }
  return shown;
}

Object* Canvases::HitAt(Vec2 screenPoint) {
  LayOut();
  const std::vector<Canvas*> canvases = InOrder();
  for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
    Object* hit = HitIn((*canvas)->Box(), screenPoint);
    // HitIn checks groups only from the canvas downwards, so those above a nested canvas are
    // checked here.
    if (hit && GroupsLetPointersIn((*canvas)->Owner().Parent())) return hit;
  }
  return nullptr;
}

}  // namespace engine::ui
