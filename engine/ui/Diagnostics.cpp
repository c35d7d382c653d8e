/*
 * Records each drawing call as a closure and plays the closures back, in order, when Paint is
 * called. Paint leaves the list as it is; the handler at the Background stage empties it, so calls
 * made before that stage are lost if nothing has painted them. Button and Slider read the input
 * inside the call and return the result at once. The handler also notes where the mouse button
 * went down, for Slider.
 */
#include "engine/ui/Diagnostics.h"

#include "engine/core/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/draw/Painter.h"
#include "engine/ui/text/TextLayout.h"

namespace engine::ui {
namespace {

constexpr Color kButtonColor = Color::Hex(0x4A5B6B);
constexpr Color kAccent = Color::Hex(0xFFC566);
constexpr float kLinePitch = 1.3f;

Area OnScreen(const Rect& place) {
  // Turns y over: on a screen 1080 high, a place at y 100 with height 50 spans 930 to 980.
  const float top = static_cast<float>(Device::ScreenHeight()) - place.y;
  return {{place.x, top - place.height}, {place.x + place.width, top}};
}

void PaintText(Painter& painter, const Area& area, const std::string& text, Color color, float size) {
  const TextLayout layout = LayOutText(PerWorld<Font>(), ReadLetters(text, {.size = size}, false), area.Size().x);
  Vec2 pen{area.min.x, area.max.y - size};
  for (const TextLine& line : layout.lines) {
    for (size_t i = line.begin; i < line.end; ++i) {
      const Vec2 at = pen + Vec2{layout.letters[i].x, 0};
      // The dark copy goes first, so that the coloured letter lies over it.
      painter.Glyph(at, layout.letters[i], Color::Black().WithAlpha(0.6f), 1);
      painter.Glyph(at, layout.letters[i], color);
    }
    pen.y -= size * kLinePitch;
  }
}

}  // namespace

Diagnostics::Diagnostics() {
  PerWorld<Canvases>();
  World::Current().At(Stage::Background, [this] {
    strokes_.clear();
    if (Input::WentDown(Key::Mouse0)) pressedAt_ = Input::PointerPosition();
  });
}

void Diagnostics::Label(const Rect& place, std::string_view text, Color color, float size) {
  strokes_.push_back(
      [=, own = std::string(text)](Painter& painter) { PaintText(painter, OnScreen(place), own, color, size); });
}

void Diagnostics::Box(const Rect& place, Color color) {
  strokes_.push_back(
      [=](Painter& painter) { painter.Box(OnScreen(place), {.top = color, .bottom = color, .radius = 6}); });
}

bool Diagnostics::Button(const Rect& place, std::string_view text) {
  Box(place, kButtonColor);
  Label({place.x + 8, place.y + place.height / 2 - 10, place.width - 16, 20}, text);
  return Input::WentDown(Key::Mouse0) && OnScreen(place).Contains(Input::PointerPosition());
}

float Diagnostics::Slider(const Rect& place, float value, float min, float max) {
  // The test uses where the press began, so a drag goes on outside the slider, and one begun
  // elsewhere does not move it.
  if (Input::IsHeld(Key::Mouse0) && OnScreen(place).Contains(pressedAt_)) {
    value = Lerp(min, max, InverseLerp(place.x, place.x + place.width, Input::PointerPosition().x));
  }
  Box(place);
  Box({place.x, place.y, place.width * InverseLerp(min, max, value), place.height}, kAccent);
  return value;
}

void Diagnostics::Chart(const Rect& place, std::span<const float> values, float min, float max, Color color) {
  std::vector<Vec2> points;
  for (const float value : values) {
    // points.size() is the index of the current value, as each pass adds one point: five values
    // lie at 0, 0.25, 0.5, 0.75 and 1.
    const float along = InverseLerp(0, static_cast<float>(values.size() - 1), static_cast<float>(points.size()));
    points.push_back(OnScreen(place).At({along, InverseLerp(min, max, value)}));
  }
  // The points are worked out now, so the caller's values need not outlive the call.
  strokes_.push_back([points, color](Painter& painter) {
    for (size_t i = 1; i < points.size(); ++i) painter.Line(points[i - 1], points[i], 1.5f, color);
  });
}

void Diagnostics::Paint(Painter& painter) const {
  for (const auto& stroke : strokes_) stroke(painter);
}

}  // namespace engine::ui
