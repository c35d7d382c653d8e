#include "tests/support/engine/Player.h"

#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Control.h"

namespace engine::ui {
namespace {

constexpr int kDragSteps = 8;

void Frame() {
  World::Current().Frame(1.0 / 60);
}

}  // namespace

void Player::Click(std::string_view widget) {
  ClickAt(PointToClick(widget));
}

bool Player::CanPress(std::string_view widget) {
  return Ref<Object>(Find(widget))->Get<Control>()->IsInteractable();
}

void Player::Type(std::string_view widget, const std::string& text) {
  Click(widget);
  Press(Key::A, Key::LeftControl);
  Press(Key::Backspace);
  Type(text);
}

void Player::MoveTo(Vec2 screenPoint) {
  Input::FeedPointer(screenPoint);
  Frame();
}

void Player::ClickAt(Vec2 screenPoint) {
  Input::FeedPointer(screenPoint);
  Hold(Key::Mouse0, true);
  Hold(Key::Mouse0, false);
}

void Player::Drag(Vec2 from, Vec2 to) {
  MoveTo(from);
  Hold(Key::Mouse0, true);
  for (int step = 1; step <= kDragSteps; ++step) MoveTo(Lerp(from, to, static_cast<float>(step) / kDragSteps));
  Hold(Key::Mouse0, false);
}

void Player::Hold(Key key, bool down) {
  Input::FeedKey(key, down);
  Frame();
}

void Player::Press(Key key, Key modifier) {
  Input::FeedKey(modifier, true);
  Hold(key, true);
  Input::FeedKey(modifier, false);
  Hold(key, false);
}

void Player::Type(const std::string& text) {
  Input::FeedText(text);
  Frame();
}

}  // namespace engine::ui
