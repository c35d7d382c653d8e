// Arranging.cpp measures and arranges a tree of rectangles. It does not enter a branch in which nothing has changed.
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/SizeFitter.h"
#include "engine/ui/visuals/Entrance.h"
#include "engine/ui/visuals/Group.h"
#include "engine/ui/visuals/Mask.h"
#include "engine/ui/visuals/Visual.h"

namespace engine::ui {
namespace {

// GatherChildren counts the children of an object without a rectangle as its parent's, because such an object only
// groups them.
void GatherChildren(const Object& parent, std::vector<Rectangle*>& children) {
  for (int i = 0; i < parent.ChildCount(); ++i) {
    const Object& child = parent.Child(i);
    if (!child.IsActiveSelf()) continue;
    if (auto* rectangle = child.Get<Rectangle>()) {
      children.push_back(rectangle);
    } else {
      GatherChildren(child, children);
    }
  }
}

// The fold stops at the first place whose type fits, so a component fills only one, and the order
// of the arguments matters. If two components fit the same place, the later one wins.
template <class... T>
void Sort(Component* component, T*&... places) {
  const auto take = []<class Part>(Component* candidate, Part*& place) {
    auto* part = dynamic_cast<Part*>(candidate);
    if (part) place = part;
    return part != nullptr;
  };
  (take(component, places) || ...);
}

}  // namespace

// Rebuilds the parts only when the tree version has moved on. That also sets changed_, so Arrange
// must call this before it decides whether to skip the branch.
const Rectangle::Parts& Rectangle::Gathered() {
  if (gatheredVersion_ == Owner().TreeVersion()) return parts_;
  gatheredVersion_ = Owner().TreeVersion();
  changed_ = true;
  parts_ = {};
  GatherChildren(Owner(), parts_.children);
  for (const auto& component : Owner().Components()) {
    if (component.get() == this || !component->IsEnabled()) continue;
    Visual* visual = nullptr;
    Sort(component.get(), visual, parts_.control, parts_.layout, parts_.fitter, parts_.mask, parts_.group,
         parts_.canvas, parts_.entrance);
    if (visual) parts_.visuals.push_back(visual);
  }
  return parts_;
}

void Rectangle::ForceLayout() {
  Rectangle* top = this;
  while (Rectangle* parent = top->ParentRectangle()) top = parent;
  top->Arrange({}, false);
}

void Rectangle::Arrange(const Area& parent, bool placedByLayout) {
  const Parts& parts = Gathered();
  const bool resized = AreaWithin(parent) != arranged_;
  // Under a layout the size is the layout's to give, so the fitter stays out.
  if (parts.fitter && !placedByLayout && (changed_ || resized)) FitToContent(*parts.fitter, parent);
  PlaceWithin(parent);
  // A change further down is reached only if changed_ is set here, too.
  if (!changed_ && !resized) return;

  // Cleared before the children are placed, so that a mark made meanwhile is kept for the next
  // pass.
  changed_ = false;
  arranged_ = AreaWithin(parent);
  if (parts.layout) parts.layout->Arrange(arranged_.Size());
  for (Rectangle* child : parts.children) child->Arrange(arranged_, parts.layout && !child->loose);
}

// The extra size is what the content needs beyond the span of the anchors: with a span of 100 and
// content of 150 it becomes 50. The width is fitted first, because the height is measured with it.
void Rectangle::FitToContent(const SizeFitter& fitter, const Area& parent) {
  const Vec2 span = parent.Size() * (anchorMax - anchorMin);
  for (const Axis axis : {kAcross, kUp}) {
    if (fitter.Fits(axis)) On(extraSize, axis) = ContentSize(axis, span.x + extraSize.x) - On(span, axis);
  }
}

float Rectangle::WantedSize(Axis axis, float givenWidth) {
  const SizeFitter* fitter = Gathered().fitter;
  const std::optional<float>& own = axis == kAcross ? width : height;
  return own && !(fitter && fitter->Fits(axis)) ? *own : ContentSize(axis, givenWidth);
}

float Rectangle::ContentSize(Axis axis, float givenWidth) {
  const Parts& parts = Gathered();
  float size = On(minSize, axis);
  // The maximum is applied last, so it wins over a larger minimum. With a layout, visuals and
  // children are not asked here.
  if (parts.layout) return std::min(std::max(size, parts.layout->Measure(axis, givenWidth)), On(maxSize, axis));

  for (Visual* visual : parts.visuals) size = std::max(size, visual->Measure(axis, givenWidth));
  for (Rectangle* child : parts.children) {
    if (child->loose) continue;
    const Vec2 span = child->anchorMax - child->anchorMin;
    // A stretched child's extra size is its margins, negated: at -20, a child that wants 80 needs
    // 100 from its parent.
    const float margins = On(span, axis) > 0 ? -On(child->extraSize, axis) : 0;
    size = std::max(size, child->WantedSize(axis, givenWidth * span.x + child->extraSize.x) + margins);
  }
  return std::min(size, On(maxSize, axis));
}

}  // namespace engine::ui
