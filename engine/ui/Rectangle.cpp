// Rectangle.cpp has the anchors and sizes. Measuring and arranging a tree of rectangles is in layout/Arranging.cpp.
#include "engine/ui/Rectangle.h"

#include "engine/scene/Layers.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/layout/SizeFitter.h"

namespace engine::ui {
namespace {

Vec2 Flat(Vec3 v) {
  return {v.x, v.y};
}

// JoinLayer puts widgets on the layer "UI", unless their template names another one.
void JoinLayer(Object& object) {
  if (object.layer == Layers::kDefault) object.layer = Layers::kUI;
}

}  // namespace

// Sides holds what a template states for one axis: `low` is left or bottom, `high` is right or
// top. One routine can then serve both axes.
struct Rectangle::Sides {
  std::optional<float> low{};
  std::optional<float> high{};
  std::optional<float> fromMiddle{};
  std::optional<float> size{};
};

Rectangle& Rectangle::Of(Object& object) {
  if (auto* present = object.Get<Rectangle>()) return *present;
  JoinLayer(object);
  Rectangle& added = object.Add<Rectangle>();
  added.anchorMin = added.extraSize = {};
  added.anchorMax = {1, 1};
  added.anchored = true;
  // A rectangle that runs already must be placed with the new anchors here; otherwise OnEnabled
  // does it.
  if (added.IsRunning()) added.Place();
  return added;
}

void Rectangle::OnLoaded() {
  JoinLayer(Owner());
  // The sides are worked out once only, so loading does not overwrite anchors that are valid
  // already.
  if (std::exchange(anchored, true)) return;
  // Anchors other than the default middle count as given. The width and height then become the
  // extra size, x and y the anchored position, and the four sides are not used.
  const bool anchorsGiven = anchorMin != Vec2{0.5f, 0.5f} || anchorMax != anchorMin;
  if (anchorsGiven) {
    extraSize = {width.value_or(0), height.value_or(0)};
    anchoredPosition = {x.value_or(0), y.value_or(0)};
    return;
  }
  ResolveSides(kAcross, {left, right, x, width});
  ResolveSides(kUp, {bottom, top, y, height});
}

void Rectangle::ResolveSides(Axis axis, const Sides& sides) {
  const float low = sides.low.value_or(0);
  const float high = sides.high.value_or(0);
  // An axis stretches if both sides are stated, or nothing at all. With 10 on the low side, 20 on
  // the high one and a pivot of 0.5, the extra size is -30 and the position -5; in a parent 400
  // wide that spans 10 to 380.
  const bool stretches = sides.low ? sides.high.has_value() : !sides.high && !sides.fromMiddle && !sides.size;
  if (stretches) {
    On(anchorMin, axis) = 0;
    On(anchorMax, axis) = 1;
    On(extraSize, axis) = -low - high;
    On(anchoredPosition, axis) = low + On(extraSize, axis) * On(pivot, axis);
    return;
  }
  // A single side draws both the anchors and the pivot to it, replacing the pivot that was set. A
  // high side of 20 then gives the position -20.
  if (sides.low || sides.high) On(anchorMin, axis) = On(anchorMax, axis) = On(pivot, axis) = sides.low ? 0 : 1;
  On(anchoredPosition, axis) = sides.low || sides.high ? low - high : sides.fromMiddle.value_or(0);
  On(extraSize, axis) = sides.size.value_or(0);
  if (!sides.size) Owner().GetOrAdd<SizeFitter>().Fit(axis, true);
}

// Every setter first takes over a move of the object, so that the move counts before the change.

void Rectangle::SetAnchors(Vec2 min, Vec2 max) {
  if (anchorMin == min && anchorMax == max) return;
  Place();
  anchorMin = min;
  anchorMax = max;
  ShowChange();
}

void Rectangle::SetPivot(Vec2 share) {
  Place();
  pivot = share;
  ShowChange();
}

void Rectangle::FillParent() {
  SetAnchors({0, 0}, {1, 1});
  SetOffsets({}, {});
}

Vec2 Rectangle::AnchoredPosition() const {
  if (!WasMoved()) return anchoredPosition;
  // Under the same parent, the move is measured from the anchor point of the last placing, so that
  // a parent resized since then does not count as part of it. A new parent needs a fresh point.
  const bool sameParent = placedUnder_ && *placedUnder_ == Owner().Parent();
  return Flat(Owner().LocalPosition()) - (sameParent ? anchorPoint_ : AnchorPointIn(ParentArea()));
}

void Rectangle::SetAnchoredPosition(Vec2 position) {
  // Makes the object count as unmoved; otherwise Place would work out the position from the move
  // and drop the new one.
  placedAt = Flat(Owner().LocalPosition());
  anchoredPosition = position;
  Place();
}

Vec2 Rectangle::Size() const {
  return anchorMin == anchorMax ? extraSize : ParentArea().Size() * (anchorMax - anchorMin) + extraSize;
}

void Rectangle::SetSize(Vec2 size) {
  SetSizeOn(kAcross, size.x);
  SetSizeOn(kUp, size.y);
}

void Rectangle::SetSizeOn(Axis axis, float size) {
  std::optional<float>& own = axis == kAcross ? width : height;
  // The exchange stores the size as the rectangle's own even when nothing else has to change.
  // Returning needs both the earlier request and the real size to match.
  if (std::exchange(own, size) == size && On(Size(), axis) == size) return;
  // With anchors spanning a parent 400 wide, a size of 300 needs an extra size of -100.
  On(extraSize, axis) = size - On(ParentArea().Size() * (anchorMax - anchorMin), axis);
  MarkChanged();
}

void Rectangle::SetExtraSize(Vec2 extra) {
  // The extra size is the whole size only where the anchors meet, so only there is it also the own
  // width or height.
  if (anchorMin.x == anchorMax.x) width = extra.x;
  if (anchorMin.y == anchorMax.y) height = extra.y;
  extraSize = extra;
  MarkChanged();
}

void Rectangle::SetOffsets(Vec2 min, Vec2 max) {
  // The size goes first, since the position is worked out from the new extraSize.
  SetExtraSize(max - min);
  SetAnchoredPosition(min + extraSize * pivot);
}

void Rectangle::PutAt(Vec2 fromTopLeft, Vec2 size) {
  anchorMin = anchorMax = {0, 1};
  extraSize = size;
  // The distance runs down but y points up: 30 from the top with a height of 40 and a pivot of 0.5
  // gives -50.
  anchoredPosition = Vec2{fromTopLeft.x, -fromTopLeft.y - size.y} + size * pivot;
  // Keeps the next placing from reading the old position as a move, which would replace the one
  // just set.
  placedAt = Flat(Owner().LocalPosition());
}

Area Rectangle::LocalArea() const {
  // Where the anchors meet, the parent's size is multiplied by zero, so an empty area will do and
  // the climb through the parents ends.
  return AreaWithin(anchorMin == anchorMax ? Area{} : ParentArea());
}

Rect Rectangle::LocalRect() const {
  const Area area = LocalArea();
  return {area.min.x, area.min.y, area.Size().x, area.Size().y};
}

std::optional<Vec2> Rectangle::ScreenToLocal(Vec2 screenPoint) const {
  const Mapping toScreen = ToScreen();
  return toScreen.IsCollapsed() ? std::nullopt : std::optional(toScreen.Back(screenPoint));
}

bool Rectangle::ContainsScreenPoint(Vec2 screenPoint) const {
  const auto local = ScreenToLocal(screenPoint);
  return local && LocalArea().Contains(*local);
}

Rectangle* Rectangle::ParentRectangle() const {
  return Owner().Parent() ? Owner().Parent()->GetAbove<Rectangle>() : nullptr;
}

void Rectangle::MarkChanged() {
  anchored = true;
  for (Rectangle* rectangle = this; rectangle; rectangle = rectangle->ParentRectangle()) rectangle->changed_ = true;
}

void Rectangle::ShowChange() {
  Place();
  MarkChanged();
}

Area Rectangle::ParentArea() const {
  const Rectangle* parent = ParentRectangle();
  return parent ? parent->LocalArea() : Area{};
}

Area Rectangle::AreaWithin(const Area& parent) const {
  const Vec2 size = parent.Size() * (anchorMax - anchorMin) + extraSize;
  // The area is measured from the pivot: a width of 200 with a pivot of 0.25 spans -50 to 150.
  return {-size * pivot, size - size * pivot};
}

bool Rectangle::WasMoved() const {
  return Flat(Owner().LocalPosition()) != placedAt;
}

void Rectangle::PlaceWithin(const Area& parent) {
  // This must come first: AnchoredPosition detects and measures a move by the old placedAt,
  // anchorPoint_ and placedUnder_, which are overwritten below.
  anchoredPosition = AnchoredPosition();
  anchored = true;
  anchorPoint_ = AnchorPointIn(parent);
  placedUnder_ = Owner().Parent();
  placedAt = anchorPoint_ + anchoredPosition;
  Owner().SetLocalPosition({placedAt.x, placedAt.y, Owner().LocalPosition().z});
}

TYPES(Rectangle);

}  // namespace engine::ui
