#include "engine/ui/WidgetSearch.h"

#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Widgets.h"

namespace engine::ui {
namespace {

using Found = std::vector<Object*>;

void FindIn(const Object& parent, std::string_view path, Found& found);

void FindSaying(const Object& parent, std::string_view path, Found& found) {
  const size_t end = std::min(path.find("'/", 1), path.size() - 1);
  const std::string_view words = path.substr(1, end - 1), rest = path.substr(std::min(end + 2, path.size()));
  Found whole, partly;
  for (const Text* text : parent.GetAllBelow<Text>()) {
    const std::string said = text->IsRunning() && IsShown(text->Owner()) ? WidgetSearch::WithoutTags(*text) : "";
    if (said.find(words) != said.npos) (said == words ? whole : partly).push_back(&text->Owner());
  }
  whole.insert(whole.end(), partly.begin(), partly.end());
  for (Object* text : whole) {
    if (rest.empty()) found.push_back(text);
    const size_t before = found.size();
    for (const Object* around = text; !rest.empty() && around && found.size() == before; around = around->Parent()) {
      FindIn(*around, rest, found);
      // The search must not go on from a row that lacks the widget to the neighbouring row. Rows are recognised by
      // siblings of the same name.
      const Found siblings = around->Parent() ? around->Parent()->Children() : Found{};
      const auto isTwin = [around](const Object* other) { return other != around && other->name == around->name; };
      if (!around->name.empty() && std::any_of(siblings.begin(), siblings.end(), isTwin)) break;
    }
  }
}

void FindIn(const Object& parent, std::string_view path, Found& found) {
  if (path.starts_with('\'')) return FindSaying(parent, path, found);
  const size_t slash = path.find('/');
  for (Object* child : parent.Children()) {
    if (!child->IsActive() || child->IsDoomed()) continue;
    const bool named = child->name == path.substr(0, slash);
    if (named && slash == path.npos && IsShown(*child)) found.push_back(child);
    if (named && slash != path.npos) FindIn(*child, path.substr(slash + 1), found);
    FindIn(*child, path, found);
  }
}

Found NeedAll(std::string_view widget) {
  Found found;
  FindIn(World::Current().Root(), widget, found);
  if (found.empty()) throw std::runtime_error("no widget \"" + std::string(widget) + "\" is shown");
  return found;
}

Vec2 Middle(const Object& widget) {
  PerWorld<Canvases>().LayOut();
  const auto* rectangle = widget.GetBelow<Rectangle>();
  if (!rectangle) throw std::runtime_error(widget.Path() + " is no widget");
  return rectangle->ScreenArea().Center();
}

void ScrollTo(const Object& widget) {
  const auto* rectangle = widget.GetBelow<Rectangle>();
  for (const Object* above = widget.Parent(); above && rectangle; above = above->Parent()) {
    auto* list = above->Get<ScrollView>();
    if (list && list->content && widget.IsInside(list->content->Owner())) list->Reveal(*rectangle);
  }
}

// DrawingRank returns where the object is drawn: the turn of its canvas, then its places among its siblings from the
// top down.
std::vector<int> DrawingRank(const Object& object) {
  const std::vector<Canvas*> canvases = PerWorld<Canvases>().InOrder();
  std::vector<int> rank;
  for (const Object* at = &object; at; at = at->Parent()) {
    const auto canvas = std::find(canvases.begin(), canvases.end(), at->Get<Canvas>());
    rank.insert(rank.begin(), canvas == canvases.end() ? at->SiblingIndex() : int(canvas - canvases.begin()));
    if (canvas != canvases.end()) break;
  }
  return rank;
}

}  // namespace

Object* WidgetSearch::Find(std::string_view widget) {
  Found found;
  FindIn(World::Current().Root(), widget, found);
  return found.empty() ? nullptr : found.front();
}

Vec2 WidgetSearch::MiddleOf(std::string_view widget) {
  return Middle(*NeedAll(widget).front());
}

std::string WidgetSearch::Read(std::string_view widget) {
  const Object& object = *NeedAll(widget).front();
  if (const auto* field = object.Get<InputField>()) return field->GetText();
  const auto* text = object.GetBelow<Text>();
  return text ? text->GetText() : "";
}

std::string WidgetSearch::WithoutTags(const Text& text) {
  std::u32string characters;
  for (const Letter& letter : ReadLetters(text.GetText(), {}, text.ReadsTags())) characters += letter.character;
  return EncodeUtf8(characters);
}

bool WidgetSearch::Sees(std::string_view words) {
  for (Text* text : World::Current().FindAllByType<Text>()) {
    const bool says = text->GetText().find(words) != words.npos || WithoutTags(*text).find(words) != words.npos;
    if (says && IsSeen(*text)) return true;
  }
  return false;
}

Area WidgetSearch::Unclipped(const Object& widget, Area onScreen) {
  for (const Object* at = &widget; at; at = at->Parent()) {
    if (const auto* mask = at->Get<Mask>()) onScreen = onScreen.Within(mask->Box().ScreenArea());
    if (const auto* canvas = at->Get<Canvas>(); canvas && canvas->overrideSorting) break;
  }
  return onScreen.Within({{}, ScreenSize()});
}

bool WidgetSearch::IsSeen(Text& text) {
  if (!text.IsRunning() || !IsShown(text.Owner())) return false;
  for (const Object* at = &text.Owner(); at; at = at->Parent())
    if (const auto* group = at->Get<Group>(); group && group->alpha == 0) return false;
  PerWorld<Canvases>().LayOut();
  const Area seen = Unclipped(text.Owner(), text.Box().ToScreen().BoundsOf(text.InkArea()));
  if (seen.IsEmpty()) return false;
  const Object* hit = PerWorld<Canvases>().HitAt(seen.Center());
  return !hit || hit->Get<Visual>()->color.a == 0 || DrawingRank(*hit) <= DrawingRank(text.Owner());
}

std::string WidgetSearch::ObstacleTo(Object& widget) {
  PerWorld<Canvases>().LayOut();
  ScrollTo(widget);
  const Vec2 point = Middle(widget);
  const Object* hit = Area{{}, ScreenSize()}.Contains(point) ? PerWorld<EventSystem>().HitAt(point).object : nullptr;
  if (!hit) return "nothing";
  // A click on a caption is meant for the caption's button.
  const Control* control = widget.Get<Text>() ? widget.GetAbove<Control>() : nullptr;
  return hit->IsInside(control ? control->Owner() : widget) ? "" : hit->Path();
}

Vec2 WidgetSearch::PointToClick(std::string_view widget) {
  const Found found = NeedAll(widget);
  for (Object* candidate : found)
    if (ObstacleTo(*candidate).empty()) return Middle(*candidate);
  throw std::runtime_error("a click on \"" + std::string(widget) + "\" would hit " + ObstacleTo(*found.front()));
}

}  // namespace engine::ui
