// Canvases has all running canvases of the world: it lays them out, puts them in order, tests points against them and
// has them drawn.
#pragma once
#include <memory>
#include <vector>

#include "engine/ui/Canvas.h"

namespace engine::ui {

class CanvasDrawer;

// SortsByItself tells whether the rectangle starts a canvas that is drawn and hit in its own turn, not with its parent.
inline bool SortsByItself(const Rectangle::Parts& parts) {
  return parts.canvas && parts.canvas->overrideSorting;
}

// IsShown is true for an object that is active, not scaled to nothing, and on a canvas that is shown.
bool IsShown(const Object& object);

class Canvases {
 public:
  Canvases();
  ~Canvases();

  void Add(Canvas& canvas) { running_.push_back(&canvas); }
  void Remove(Canvas& canvas) { std::erase(running_, &canvas); }

  void LayOut();

  // InOrder returns the shown canvases that have an order of their own, the lowest first.
  std::vector<Canvas*> InOrder() const;

  // HitAt returns the topmost object at the point that catches pointers.
  Object* HitAt(Vec2 screenPoint);

  CanvasDrawer& Drawer() { return *drawer_; }

 private:
  std::vector<Canvas*> running_;
  std::unique_ptr<CanvasDrawer> drawer_;
};

}  // namespace engine::ui
