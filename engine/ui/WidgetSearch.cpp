#include "engine/ui/WidgetSearch.h"

#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Widgets.h"

namespace engine::ui {
namespace {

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
  Object* object = WidgetSearch::Find(widget);
  if (!object) throw std::runtime_error("no widget \"" + std::string(widget) + "\" is shown");
  return *object;
}

}  // namespace

Object* WidgetSearch::Find(std::string_view widget) {
  return FindIn(World::Current().Root(), widget);
}

Vec2 WidgetSearch::MiddleOf(std::string_view widget) {
  PerWorld<Canvases>().LayOut();
  const auto* rectangle = Need(widget).GetBelow<Rectangle>();
  if (!rectangle) throw std::runtime_error("\"" + std::string(widget) + "\" is no widget");
  return rectangle->ScreenArea().Center();
}

std::string WidgetSearch::Read(std::string_view widget) {
  const Object& object = Need(widget);
  if (const auto* field = object.Get<InputField>()) return field->GetText();
  const auto* text = object.GetBelow<Text>();
  return text ? text->GetText() : "";
}

bool WidgetSearch::Sees(std::string_view words) {
  for (const Text* text : World::Current().FindAllByType<Text>()) {
    if (text->IsRunning() && IsShown(text->Owner()) && text->GetText().find(words) != std::string::npos) return true;
  }
  return false;
}

Vec2 WidgetSearch::PointToClick(std::string_view widget) {
  const Vec2 point = MiddleOf(widget);
  const Object* hit = PerWorld<EventSystem>().HitAt(point).object;
  if (!hit || !hit->IsInside(Need(widget))) {
    throw std::runtime_error("a click on \"" + std::string(widget) + "\" would hit " + (hit ? hit->Path() : "nothing"));
  }
  return point;
}

}  // namespace engine::ui
