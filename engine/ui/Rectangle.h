// A Rectangle is the place and size of an object on the canvas, tied to its parent's rectangle by anchors. The object's
// own position follows the rectangle, and moving the object moves the rectangle: either may be used.
#pragma once
#include <optional>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/ui/Geometry.h"

namespace engine::ui {

class Canvas;
class Control;
class Entrance;
class Group;
class Layout;
class Mask;
class SizeFitter;
class Visual;

class Rectangle final : public Component {
 public:
  // Templates state distances to the parent's sides and a size, and the anchors are worked out from them on loading.
  // See content/Theme/README.md.
  std::optional<float> left, right, top, bottom, x, y;

  // Layouts use these fields. Call MarkChanged after writing them.
  std::optional<float> width, height;  // Absent: what the content needs.
  Vec2 minSize{};
  Vec2 maxSize{1e6f, 1e6f};
  float grow = 0;      // The rectangle's share of the spare room in a row or column.
  bool loose = false;  // The parent's layout leaves this rectangle alone.

  FIELDS(Rectangle, left, right, top, bottom, x, y, width, height, minSize, maxSize, grow, loose, anchorMin, anchorMax,
         pivot, anchoredPosition, extraSize, placedAt, anchored)

  // Of returns the object's rectangle. If the object has none yet, it gets one that fills its parent.
  static Rectangle& Of(Object& object);

  // Anchors are shares of the parent's size, and the pivot of the rectangle's own, from the lower left.
  Vec2 AnchorMin() const { return anchorMin; }
  Vec2 AnchorMax() const { return anchorMax; }
  Vec2 Pivot() const { return pivot; }
  void SetAnchors(Vec2 min, Vec2 max);
  void SetPivot(Vec2 share);
  void FillParent();

  // AnchoredPosition leads from the anchors to the pivot.
  Vec2 AnchoredPosition() const;
  void SetAnchoredPosition(Vec2 position);

  // Size is the real size; ExtraSize is the part of it that exceeds the span of the anchors. They are equal when the
  // anchors meet.
  Vec2 Size() const;
  Vec2 ExtraSize() const { return extraSize; }
  void SetSize(Vec2 size);
  void SetSizeOn(Axis axis, float size);
  void SetExtraSize(Vec2 extra);

  // `min` leads from the lower left anchor to the lower left corner, and `max` from the upper right anchor to the upper
  // right corner.
  void SetOffsets(Vec2 min, Vec2 max);

  // LocalRect and LocalArea are measured from the pivot. On a canvas, world space is the screen in pixels.
  Rect LocalRect() const;
  Area LocalArea() const;
  Mapping ToScreen() const { return Mapping::Of(Owner().WorldMatrix()); }
  Area ScreenArea() const { return ToScreen().BoundsOf(LocalArea()); }
  std::optional<Vec2> ScreenToLocal(Vec2 screenPoint) const;  // None while the rectangle is scaled to nothing.
  bool ContainsScreenPoint(Vec2 screenPoint) const;

  Rectangle* ParentRectangle() const;

  // MarkChanged asks for a new layout, which happens before drawing, and only where something has changed. ForceLayout
  // does it inside the call.
  void MarkChanged();
  void ForceLayout();

  // These are for layouts: the size that the rectangle asks for, where the height may depend on a given width, and
  // putting the rectangle into a part of its parent.
  float WantedSize(Axis axis, float givenWidth = 0);
  bool HasOwnSize(Axis axis) const { return (axis == kAcross ? width : height).has_value(); }
  void PutAt(Vec2 fromTopLeft, Vec2 size);

  // Parts are the running components of the object and the active rectangles below it, gathered when the tree has
  // changed.
  struct Parts {
    std::vector<Rectangle*> children{};
    std::vector<Visual*> visuals{};
    Canvas* canvas = nullptr;
    Control* control = nullptr;
    Entrance* entrance = nullptr;
    Group* group = nullptr;
    Layout* layout = nullptr;
    Mask* mask = nullptr;
    SizeFitter* fitter = nullptr;
  };
  const Parts& Gathered();

  // ArrangedArea is LocalArea as of the last layout, for drawing and hit tests.
  const Area& ArrangedArea() const { return arranged_; }

  void OnLoaded() override;
  void OnEnabled() override { Place(); }

 private:
  struct Sides;
  void ResolveSides(Axis axis, const Sides& sides);
  void ShowChange();
  Area ParentArea() const;
  Area AreaWithin(const Area& parent) const;
  Vec2 AnchorPointIn(const Area& parent) const { return parent.At(anchorMin + (anchorMax - anchorMin) * pivot); }
  bool WasMoved() const;
  void Place() { PlaceWithin(ParentArea()); }
  void PlaceWithin(const Area& parent);
  void Arrange(const Area& parent, bool placedByLayout);
  void FitToContent(const SizeFitter& fitter, const Area& parent);
  float ContentSize(Axis axis, float givenWidth);

  Vec2 anchorMin{0.5f, 0.5f};
  Vec2 anchorMax{0.5f, 0.5f};
  Vec2 pivot{0.5f, 0.5f};
  Vec2 anchoredPosition{};
  Vec2 extraSize{100, 100};
  Vec2 placedAt{};        // The local position last given to the object; any other was set by other code.
  bool anchored = false;  // The anchors are valid: neither this rectangle nor its copies read the sides again.

  // `placedAt` was measured from this point, under this parent.
  Vec2 anchorPoint_{};
  std::optional<Ref<Object>> placedUnder_;
  Area arranged_{};
  Parts parts_;
  std::optional<uint32_t> gatheredVersion_;
  bool changed_ = true;
};

// Widget is the base of the components that live on a rectangle.
class Widget : public Component {
 public:
  FIELDS(Widget)

  Rectangle& Box() const { return Rectangle::Of(Owner()); }

  void OnLoaded() override { Box(); }
  void OnCreated() override { Box(); }

 protected:
  template <class T>
  void ChangeLayout(T& field, const T& value) {
    if (field == value) return;
    field = value;
    Box().MarkChanged();
  }
};

}  // namespace engine::ui
