#include "tests/support/engine/Player.h"

#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Widgets.h"

namespace engine::ui {
namespace {

constexpr int kDragSteps = 8;

void Frame() {
  World::Current().Frame(1.0 / 60);
}

Object* FindIn(const Object& parent, std::string_view path) {
  const size_t slash = path.find('/');
  for (Object* child : parent.Children()) {
    if (!child->IsActive() || child->IsDoomed()) continue;
    const bool named = child->name == path.substr(0, slash);
    if (named && slash == path.npos && IsShown(*child)) return child;
    if (Object* below = named && slash != path.npos ? FindIn(*child, path.substr(slash + 1)) : nullptr) return below;
    if (Object* below = FindIn(*child, path)) return below;
  }
  return nullptr;
}

Object& Need(std::string_view widget) {
  Object* object = Player::Find(widget);
  if (!object) throw std::runtime_error("no widget \"" + std::string(widget) + "\" is shown");
  return *object;
}

}  // namespace

Object* Player::Find(std::string_view widget) {
  return FindIn(World::Current().Root(), widget);
}

Vec2 Player::MiddleOf(std::string_view widget) {
  PerWorld<Canvases>().LayOut();
  const auto* rectangle = Need(widget).GetBelow<Rectangle>();
  if (!rectangle) throw std::runtime_error("\"" + std::string(widget) + "\" is no widget");
  return rectangle->ScreenArea().Center();
}

std::string Player::Read(std::string_view widget) {
  const Object& object = Need(widget);
  if (const auto* field = object.Get<InputField>()) return field->GetText();
  const auto* text = object.GetBelow<Text>();
  return text ? text->GetText() : "";
}

bool Player::Sees(std::string_view words) {
  for (const Text* text : World::Current().FindAllByType<Text>()) {
    if (text->IsRunning() && IsShown(text->Owner()) && text->GetText().find(words) != std::string::npos) return true;
  }
  return false;
}

void Player::Click(std::string_view widget) {
  const Vec2 point = MiddleOf(widget);
  const Object* hit = PerWorld<EventSystem>().HitAt(point).object;
  if (!hit || !hit->IsInside(Need(widget))) {
    throw std::runtime_error("a click on \"" + std::string(widget) + "\" would hit " + (hit ? hit->Path() : "nothing"));
  }
  ClickAt(point);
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
