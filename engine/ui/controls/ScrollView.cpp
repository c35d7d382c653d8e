/*
 * Moves a content rectangle by its anchored position and brings it back to the range in which it
 * covers its parent. A drag places the content directly and holds grip_, while the wheel only adds
 * to wheelOwed_. OnLate does the rest: with a grip it measures velocity_, without one Glide spends
 * the velocity and the wheel's debt and springs back from beyond the ends. If the position or the
 * range has changed, ShowPosition updates the mask and the scrollbar; the player's use of the
 * scrollbar returns through OnScrollbar.
 */
#include "engine/ui/controls/ScrollView.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/visuals/Mask.h"

namespace engine::ui {
namespace {

constexpr float kWheelStep = 112;  // The height of a list row and its gap.
constexpr float kFriction = 3;     // This and the next two are rates per second.
constexpr float kSpring = 16;
constexpr float kWheelEasing = 20;
constexpr float kSlowest = 4;
// A press on a list that runs faster than this is meant to stop the list, not to click a row.
constexpr float kRunning = 200;
constexpr float kFarthestPull = 160;
constexpr float kSmallestHandle = 0.1f;

Vec2 Clamped(Vec2 point, const Area& range) {
  return {std::clamp(point.x, range.min.x, range.max.x), std::clamp(point.y, range.min.y, range.max.y)};
}

// Resisted makes the content follow the pointer less and less beyond its ends.
float Resisted(float beyond) {
  // The pull starts at half the pointer's way and approaches kFarthestPull without reaching it:
  // 320 beyond the end gives 320 * 160 / 640 = 80.
  return beyond * kFarthestPull / (std::abs(beyond) + 2 * kFarthestPull);
}

}  // namespace

// Range returns the positions at which the content covers the viewport. Content that is too small rests at the top
// left.
Area ScrollView::Range() const {
  const Vec3 place = content->Owner().LocalPosition();
  const Vec3 scale = content->Owner().LocalScale();
  const Area own = content->LocalArea();
  // The ends are compared in local positions, but the result must be an anchored one. Moving the
  // viewport by the difference between the two converts it.
  const Area view = Viewport().LocalArea().Moved(ContentPosition() - Vec2{place.x, place.y});
  const Vec2 lowEndsMeet = view.min - own.min * Vec2{scale.x, scale.y};
  const Vec2 highEndsMeet = view.max - own.max * Vec2{scale.x, scale.y};
  // With a viewport from 0 to 400 and content from -1000 to 0 at scale 1, the upper ends meet at
  // 400 and the lower ones at 1000, so 600 is hidden. With content of only 100, both limits become
  // 400 and it rests at the top.
  return {{std::min(highEndsMeet.x, lowEndsMeet.x), highEndsMeet.y},
          {lowEndsMeet.x, std::max(lowEndsMeet.y, highEndsMeet.y)}};
}

Vec2 ScrollView::NormalizedPosition() const {
  const Area range = Range();
  const Vec2 position = ContentPosition();
  // Both axes are reversed, because the content moves against the view: at the lowest y the upper
  // ends meet, which is 1. In a range from 400 to 1000, a y of 550 gives 0.75.
  return {InverseLerp(range.max.x, range.min.x, position.x), 1 - InverseLerp(range.min.y, range.max.y, position.y)};
}

void ScrollView::SetNormalizedPosition(Vec2 share) {
  Box().ForceLayout();
  StopMovement();
  const Vec2 target = Range().At({1 - Clamp01(share.x), 1 - Clamp01(share.y)});
  // Freedom is 0 on an axis that does not scroll, so the content keeps its place there.
  SetContentPosition(ContentPosition() + (target - ContentPosition()) * Freedom());
}

void ScrollView::Reveal(const Rectangle& item) {
  Box().ForceLayout();
  const auto low = Viewport().ScreenToLocal(item.ScreenArea().min);
  const auto high = Viewport().ScreenToLocal(item.ScreenArea().max);
  if (!low || !high) return;
  Area view = Viewport().LocalArea();
  view.min.y += fade;  // rows in the fading band can hardly be read, so the item must lie above it
  Vec2 shift;
  for (const Axis axis : {kAcross, kUp}) {
    // An item that sticks out below is pushed up, one that sticks out above is pulled down. If it
    // is larger than the view, its upper end wins: in a view from 0 to 400, an item from -200 to
    // 300 moves by min(200, 100) = 100.
    On(shift, axis) = std::min(std::max(0.f, On(view.min - *low, axis)), On(view.max - *high, axis));
  }
  StopMovement();
  const Vec2 target = Clamped(ContentPosition() + shift, Range());
  SetContentPosition(ContentPosition() + (target - ContentPosition()) * Freedom());
}

bool ScrollView::Handles(EventKind kind) const {
  using enum EventKind;
  return content && (kind == PotentialDrag || kind == BeginDrag || kind == Drag || kind == EndDrag || kind == Scroll);
}

void ScrollView::OnEvent(EventKind kind, const Event& event) {
  if (event.button != PointerButton::Left) return;
  if (kind == EventKind::Scroll) {
    // A view that scrolls only sideways also obeys the ordinary vertical wheel.
    const Vec2 notches = vertical ? event.scroll : Vec2{event.scroll.x - event.scroll.y, 0};
    wheelOwed_ -= notches * Freedom() * kWheelStep;
  }
  if (kind == EventKind::PotentialDrag) {
    // The speed must be read before StopMovement clears it.
    if (velocity_.Length() > kRunning) PerWorld<EventSystem>().CancelClick(event);
    StopMovement();
  }
  if (kind == EventKind::BeginDrag) {
    PerWorld<EventSystem>().CancelClick(event);
    // Measured from where the press began, so the way the pointer went before the drag was
    // recognised is not lost.
    grip_ = ContentPosition() - Viewport().ScreenToLocal(event.pressPosition).value_or(Vec2{});
  }
  if (kind == EventKind::Drag) Drag(event);
  if (kind == EventKind::EndDrag) grip_.reset();
}

void ScrollView::Drag(const Event& event) {
  const auto point = Viewport().ScreenToLocal(event.position);
  if (!point || !grip_) return;
  const Vec2 wanted = *point + *grip_;
  const Vec2 allowed = Clamped(wanted, Range());
  // Worked out afresh from the grip, not added to the last position, so the resistance does not
  // pile up and the content returns by the same path.
  const Vec2 target = allowed + Vec2{Resisted(wanted.x - allowed.x), Resisted(wanted.y - allowed.y)};
  SetContentPosition(ContentPosition() + (target - ContentPosition()) * Freedom());
}

void ScrollView::OnStarted() {
  if (scrollbar) scrollbar->changed.Add(Act<&ScrollView::OnScrollbar>(this));
}

void ScrollView::OnLate() {
  if (!content || Box().ToScreen().IsCollapsed()) return;
  Box().ForceLayout();
  const Area range = Range();
  const float seconds = Clock::UnscaledDelta();
  if (!grip_) {
    Glide(range, seconds);
  } else if (seconds > 0) {
    // Blends in the newest speed, by a third at 60 frames per second, so that one jerky frame does
    // not decide the glide. lastPosition_ must still be the previous one here.
    velocity_ = Lerp(velocity_, (ContentPosition() - lastPosition_) / seconds, 20 * seconds);
  }
  const bool hasMoved = std::exchange(lastPosition_, ContentPosition()) != ContentPosition();
  // The exchange stands first, so that lastRange_ is stored even when hasMoved alone would decide.
  // A range that changes without movement also needs a new handle size.
  if (std::exchange(lastRange_, range) != range || hasMoved) ShowPosition(range);
  if (hasMoved) moved.Raise(NormalizedPosition());
}

void ScrollView::OnDisabled() {
  StopMovement();
  grip_.reset();
}

void ScrollView::Glide(const Area& range, float seconds) {
  const Vec2 from = ContentPosition();
  Vec2 position = from + velocity_ * seconds;
  if (wheelOwed_ != Vec2{}) {
    // Pays the same part of the debt in equal times, whatever the frame rate: about 28% in a
    // sixtieth of a second. A rest shorter than 1 is paid at once, or it would never run out.
    const Vec2 paid = wheelOwed_ * (wheelOwed_.Length() < 1 ? 1 : 1 - std::exp(-kWheelEasing * seconds));
    wheelOwed_ -= paid;
    position = Clamped(position + paid, range);
  }
  const Vec2 allowed = Clamped(position, range);
  const Vec2 beyond = (position - allowed) * Freedom();
  // Beyond an end the speed dies away at 32 per second instead of 3, so that the spring soon wins.
  velocity_ *= std::exp(-(beyond == Vec2{} ? kFriction : 2 * kSpring) * seconds);
  if (velocity_.Length() < kSlowest) velocity_ = {};
  position = beyond.Length() < 0.5f ? allowed : allowed + beyond * std::exp(-kSpring * seconds);
  if (!horizontal) position.x = from.x;
  if (!vertical) position.y = from.y;
  if (Distance(position, from) > 1e-3f) SetContentPosition(position);
}

void ScrollView::ShowPosition(const Area& range) {
  if (auto* mask = Viewport().Owner().Get<Mask>(); mask && fade > 0) {
    // The band shrinks with what is still hidden below: with a fade of 60 and 25 left, it is 25,
    // and at the end 0.
    mask->fade = std::clamp(range.max.y - ContentPosition().y, 0.f, fade);
  }
  if (!scrollbar) return;
  const Axis axis = scrollbar->horizontal ? kAcross : kUp;
  const float hidden = On(range.Size(), axis);
  const float shown = On(Viewport().Size(), axis);
  scrollbar->Owner().SetActive(hidden > 0.5f);
  scrollbar->SetSize(std::max(kSmallestHandle, shown / (shown + hidden)));
  // SetValue raises changed inside the call. Without this flag OnScrollbar would set the position
  // again and stop the glide.
  showing_ = true;
  scrollbar->SetValue(On(NormalizedPosition(), axis));
  showing_ = false;
}

void ScrollView::OnScrollbar(float value) {
  if (showing_ || !content) return;
  Vec2 share = NormalizedPosition();
  On(share, scrollbar->horizontal ? kAcross : kUp) = value;
  SetNormalizedPosition(share);
}

TYPES(ScrollView);

}  // namespace engine::ui
