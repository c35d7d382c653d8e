// A ScrollView moves a content rectangle inside its parent, the viewport: by dragging, the wheel or a scrollbar. The
// content glides on after a drag and springs back from beyond its ends.
#pragma once
#include "engine/ui/controls/Scrollbar.h"

namespace engine::ui {

class ScrollView final : public Widget, public EventHandler {
 public:
  Signal<Vec2> moved;  // Raised with the normalised position, in every frame in which the content has moved.
  Ref<Rectangle> content;
  Ref<Scrollbar> scrollbar;  // Active only while there is something to scroll.
  bool horizontal = false;
  bool vertical = true;
  float fade = 0;  // The height of the fading band of the viewport's mask while there is more below.
  FIELDS(ScrollView, content, scrollbar, horizontal, vertical, fade)

  // ContentPosition is the content's anchored position.
  Vec2 ContentPosition() const { return content->AnchoredPosition(); }
  void SetContentPosition(Vec2 position) { content->SetAnchoredPosition(position); }

  // A normalised position of 0 shows the content's left or lower end, 1 its right or upper end.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 share);

  // Reveal scrolls as little as is needed to show an item inside the content.
  void Reveal(const Rectangle& item);

  void StopMovement() { velocity_ = wheelOwed_ = {}; }

  bool Handles(EventKind kind) const override;
  void OnEvent(EventKind kind, const Event& event) override;
  void OnStarted() override;
  void OnLate() override;
  void OnDisabled() override;

 private:
  Rectangle& Viewport() const { return *content->ParentRectangle(); }
  Vec2 Freedom() const { return {horizontal ? 1.f : 0.f, vertical ? 1.f : 0.f}; }
  Area Range() const;
  void Drag(const Event& event);
  void Glide(const Area& range, float seconds);
  void ShowPosition(const Area& range);
  void OnScrollbar(float value);

  Vec2 velocity_{};
  Vec2 wheelOwed_{};
  std::optional<Vec2> grip_;  // While dragged: from the pointer to the content's position, in the viewport.
  Vec2 lastPosition_{};
  std::optional<Area> lastRange_;
  bool showing_ = false;  // The view itself is setting the scrollbar.
};

}  // namespace engine::ui
