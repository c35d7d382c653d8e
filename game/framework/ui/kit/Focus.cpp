#include "game/framework/ui/kit/Focus.h"

#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/WidgetSearch.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/Surprise.h"
#include "engine/ui/visuals/Plate.h"
#include "game/core/LevelScene.h"
#include "game/data/rules/Situations.h"
#include "game/framework/ui/kit/Answer.h"
#include "game/framework/ui/kit/Hearing.h"

namespace game::kit {
namespace {

using ui::Area;
using ui::EventKind;

// FocusPlace is where the focus frame is in one window, or on the main screen, which has no window.
struct FocusPlace {
  Ref<Object> window{};
  bool hasWindow = false;
  Ref<Object> widget{};
  Area area{};
  bool isChosen = false;  // by the player; otherwise the frame lies on the button that Enter would press
};

struct FocusState {
  bool isOn = false;               // since the player has pressed Tab, until the mouse is used again
  bool isAsleep = true;            // beside the game, whose keys are for walking until the player presses Tab
  std::vector<FocusPlace> places;  // the one in front is the last
  Ref<Object> pointed;             // the widget that has been sent Enter, as by a pointer
  Ref<Object> frame;
};

FocusState& State() {
  return PerWorld<FocusState>();
}

Area AreaOf(const Object& widget) {
  const auto* box = widget.Get<ui::Rectangle>();
  return box ? box->ScreenArea() : Area{};
}

const ui::ScrollView* ListOf(const Object& widget) {
  for (const Object* above = widget.Parent(); above; above = above->Parent()) {
    const auto* list = above->Get<ui::ScrollView>();
    if (list && list->content && widget.IsInside(list->content->Owner())) return list;
  }
  return nullptr;
}

// FillsTheScreen finds widgets that no frame should go round, such as the ground on which something is placed, or a
// talk that continues at a click anywhere.
bool FillsTheScreen(const Object& widget) {
  const Vec2 size = AreaOf(widget).Size(), screen = ui::ScreenSize();
  return size.x > 0.7f * screen.x && size.y > 0.7f * screen.y;
}

bool CanBePressed(const Object& widget) {
  const auto* control = widget.Get<ui::Control>();
  const auto* button = dynamic_cast<const ui::Button*>(control);
  return control && control->IsInteractable() && !(button && button->clicked.Empty());
}

// IsWorthAVisit says whether the arrows should stop at a widget: if it can be pressed, or has something to read, as a
// tooltip or as part of a list.
bool IsWorthAVisit(const Object& widget) {
  if (FillsTheScreen(widget)) return false;
  const auto handles = [&widget](EventKind kind) {
    return ui::HandlerAt(const_cast<Object*>(&widget), kind) == &widget;
  };
  if (widget.Get<ui::Scrollbar>() || widget.Get<ui::ScrollView>() || !handles(EventKind::Click)) return false;
  return CanBePressed(widget) || !widget.Get<ui::Control>() || ListOf(widget) || handles(EventKind::Enter);
}

// IsWithinReach says whether a widget is shown and nothing lies over it. A widget that is scrolled out of view counts
// as well, because GoTo scrolls it back.
bool IsWithinReach(const Object& widget) {
  if (!ui::IsShown(widget)) return false;
  const Area seen = ui::WidgetSearch::Unclipped(widget, AreaOf(widget));
  if (seen.IsEmpty()) return ListOf(widget) != nullptr;
  const Object* hit = PerWorld<ui::Canvases>().HitAt(seen.Center());
  return hit && hit->IsInside(widget);
}

// IsCross finds the first button of a frame, which closes the window. It comes last, because Escape presses it.
bool IsCross(const Object* widget) {
  const Object* frame = widget->Parent();
  if (!frame || !frame->Get<ui::WindowFrame>()) return false;
  for (const Object* part : frame->Children())
    if (part->Get<ui::Button>()) return part == widget;
  return false;
}

std::vector<Object*> WithinReach(const FocusPlace& place) {
  PerWorld<ui::Canvases>().LayOut();
  std::vector<Object*> found;
  const Object& top = place.window ? *place.window : World::Current().Root();
  for (const ui::Rectangle* box : top.GetAllBelow<ui::Rectangle>()) {
    Object& widget = box->Owner();
    const bool isMeant = &widget == place.widget.Get() || IsWorthAVisit(widget);  // a sold-out button keeps the frame
    if (isMeant && IsWithinReach(widget)) found.push_back(&widget);
  }
  std::stable_partition(found.begin(), found.end(), [](const Object* widget) { return !IsCross(widget); });
  return found;
}

bool IsBeside(const Area& list, const Area& from) {
  return from.Center().y > list.min.y && from.Center().y < list.max.y;
}

// Distance rates how far it is from one area to another in this direction; it is empty for areas that do not lie there.
// An area straight ahead is better than a nearer one to the side. To the left and right, everything in the same row is
// better than the rest. Up and down, another list beside the present widget comes last, whichever of its rows is in
// view.
std::optional<float> Distance(const Area& from, const Area& to, Vec2 way, bool isInListBeside) {
  const ui::Axis along = way.x != 0 ? ui::kAcross : ui::kUp, aside = way.x != 0 ? ui::kUp : ui::kAcross;
  const float sign = On(way, along), shift = sign * (On(to.Center(), along) - On(from.Center(), along));
  const float gap = sign > 0 ? On(to.min, along) - On(from.max, along) : On(from.min, along) - On(to.max, along);
  const float apart = std::max({0.f, On(to.min, aside) - On(from.max, aside), On(from.min, aside) - On(to.max, aside)});
  const float askew = std::abs(On(to.Center(), aside) - On(from.Center(), aside));
  const float overlap = apart > 0 ? 0 : 0.5f * std::min(On(from.Size(), along), On(to.Size(), along));
  if (shift < 1 || gap < -overlap) return std::nullopt;
  const bool isLast = apart > 0 && (way.x != 0 || isInListBeside);
  return std::max(gap, 0.f) + 3 * apart + 0.1f * askew + (isLast ? 3 * ui::ScreenSize().x : 0);
}

// DistanceInARow is for rows with buttons of their own, such as plus and minus. Moving right goes into the row, moving
// left out of it.
std::optional<float> DistanceInARow(const Object& from, const Object& to, float right) {
  const bool goesIn = to.IsInside(from);
  if (goesIn != (right > 0) || (goesIn && !CanBePressed(to))) return std::nullopt;
  const float apart = std::abs(AreaOf(to).min.x - AreaOf(from).min.x);
  return goesIn ? apart - ui::ScreenSize().x : apart;  // less than to anything outside the row
}

template <class Rate>
Object* Least(const std::vector<Object*>& widgets, Rate rate) {
  Object* best = nullptr;
  std::optional<float> least;
  for (Object* widget : widgets)
    if (const std::optional<float> rated = rate(*widget); rated && (!least || *rated < *least))
      best = widget, least = rated;
  return best;
}

// Nearest takes the cross only if there is nothing else, because a player who presses Enter once too often must not
// leave the window.
Object* Nearest(const std::vector<Object*>& widgets, const Area& area) {
  constexpr float kIfNothingElse = 1e6f;
  return Least(widgets, [&](const Object& widget) {
    return std::optional((AreaOf(widget).Center() - area.Center()).Length() + (IsCross(&widget) ? kIfNothingElse : 0));
  });
}

// WhatStandsThere returns the widget that is now where the last one was. For example, a container in a house has
// another button when the hero stands before it.
Object* WhatStandsThere(const FocusPlace& place) {
  const std::vector<Object*> all = WithinReach(place);
  const auto found = std::ranges::find_if(
      all, [&place](const Object* widget) { return AreaOf(*widget).Contains(place.area.Center()); });
  return found != all.end() ? *found : nullptr;
}

// RowOf returns what has to be in view when the frame is on this widget of a list: as much of what is around the widget
// as fits into the view, but not a whole grid that is higher.
Object& RowOf(Object& widget, const ui::ScrollView& list) {
  const Vec2 view = list.content->ParentRectangle()->ScreenArea().Size();
  const Object& content = list.content->Owner();
  Object* row = &widget;
  while (row != &content && row->Parent() != &content) {
    const Vec2 size = AreaOf(*row->Parent()).Size();
    if (size.x > view.x || size.y > view.y) break;
    row = row->Parent();
  }
  return *row;
}

void GoTo(FocusPlace& place, Object* widget) {
  place.widget = widget;
  if (!widget) return;
  PerWorld<ui::EventSystem>().Select(nullptr);  // otherwise a text field that the player has left would hear Enter, too
  if (const ui::ScrollView* list = ListOf(*widget))
    const_cast<ui::ScrollView*>(list)->Reveal(ui::Rectangle::Of(RowOf(*widget, *list)));
  place.area = AreaOf(*widget);
}

// FirstIn returns the button that Enter would press, or else the first widget that can be pressed.
Object* FirstIn(const std::vector<Object*>& widgets) {
  auto first = std::ranges::find(widgets, FrontAnswer());
  if (first == widgets.end())
    first = std::ranges::find_if(widgets, [](const Object* widget) { return CanBePressed(*widget); });
  return first != widgets.end() ? *first : nullptr;
}

// ScrollWords scrolls a text without widgets by the arrows. It returns false if there is no such text, or if it is at
// its end.
bool ScrollWords(const FocusPlace& place, const std::vector<Object*>& widgets, float up) {
  if (!place.window || up == 0) return false;
  for (const ui::ScrollView* list : place.window->GetAllBelow<ui::ScrollView>()) {
    if (!list->content || !list->vertical || !ui::IsShown(list->Owner())) continue;
    const Object& words = list->content->Owner();
    if (std::ranges::any_of(widgets, [&](const Object* widget) { return widget->IsInside(words); })) continue;
    const float hidden = list->content->Size().y - list->content->ParentRectangle()->Size().y;
    const float above = (1 - list->NormalizedPosition().y) * hidden;
    if (hidden < 1 || (up > 0 ? above : hidden - above) < 1) continue;
    ui::Send(&list->Owner(), EventKind::Scroll, {.scroll = {0, up}});
    return true;
  }
  return false;
}

bool IsOfTheMainScreen(const FocusPlace& place) {
  return !place.hasWindow;
}

// PlaceInFront returns the place of the window in front, and forgets those of windows that are gone.
FocusPlace& PlaceInFront() {
  Object* window = WindowForKeys();
  std::vector<FocusPlace>& places = State().places;
  std::erase_if(places, [](const FocusPlace& place) { return place.hasWindow && !place.window; });
  const auto known = std::ranges::find_if(
      places, [window](const FocusPlace& place) { return place.window == window && place.hasWindow == bool(window); });
  if (known != places.end()) {
    places.erase(known + 1, places.end());
    return places.back();
  }
  if (!window) places.clear();
  FocusPlace opened{window, window != nullptr};
  const Object* before = places.empty() ? nullptr : places.back().widget.Get();
  if (before && window && before->IsInside(*window)) opened.widget = places.back().widget;
  return places.emplace_back(opened);
}

// PointAt sends a widget the same events as a pointer, so that it shows its tooltip.
void PointAt(Object* widget) {
  Ref<Object>& pointed = State().pointed;
  if (pointed == widget) return;
  if (pointed) ui::Send(pointed.Get(), EventKind::Exit, {});
  pointed = widget;
  if (widget) ui::Send(widget, EventKind::Enter, {.position = AreaOf(*widget).Center()});
}

// WithItsKey adds the key cap of a button to its area. The cap may stand out of the button's corner, and the frame must
// not cut it.
Area WithItsKey(const Object& widget, Area area) {
  for (const ui::Plate* cap : widget.GetAllBelow<ui::Plate>()) {
    if (cap->style != "KeyCap" || !ui::IsShown(cap->Owner())) continue;
    const Area key = AreaOf(cap->Owner());
    area = {{std::min(area.min.x, key.min.x), std::min(area.min.y, key.min.y)},
            {std::max(area.max.x, key.max.x), std::max(area.max.y, key.max.y)}};
  }
  return area;
}

void ShowFrame(const Object* widget) {
  if (widget && FillsTheScreen(*widget)) widget = nullptr;
  constexpr float kGap = 5;
  Ref<Object>& frame = State().frame;
  if (!frame && widget) frame = CopyTemplate("UI/Focus");
  if (!frame) return;
  frame->SetActive(widget != nullptr);
  if (!widget) return;
  const float scale = frame->Get<ui::Canvas>()->ScaleFactor();
  const Area area = WithItsKey(*widget, ui::WidgetSearch::Unclipped(*widget, AreaOf(*widget))).Grown(kGap * scale);
  auto& box = ui::Rectangle::Of(*frame->FindChild("Frame_n"));
  box.SetAnchoredPosition(area.min / scale);
  box.SetSize(area.Size() / scale);
}

Object* FieldInUse() {
  const auto& events = PerWorld<ui::EventSystem>();
  return events.IsTyping() ? events.Selected() : nullptr;
}

// IsInAFight says whether the arrows and Enter are needed for a fight. Then the frame sleeps, even if a bag is open
// beside the game, until the player presses Tab, and again after the next other key.
bool IsInAFight() {
  return GameHearsKeys() && AnswersFor(LevelScene::Here()).isDangerous;
}

bool IsBesideTheGame(const FocusPlace& place) {
  return IsOfTheMainScreen(place) || IsInAFight();
}

bool IsSeen(const FocusPlace& place) {
  return State().isOn && !(IsBesideTheGame(place) && State().isAsleep);
}

void Sleep() {
  State().isAsleep = true;
  KeepFocus();
}

}  // namespace

const Object* Focus() {
  const std::vector<FocusPlace>& places = State().places;
  return !places.empty() && IsSeen(places.back()) ? places.back().widget.Get() : nullptr;
}

bool IsWithoutMouse() {
  return State().isOn;
}

void KeepFocus() {
  FocusState& state = State();
  if (!state.isOn) return;
  const bool isClicked = Input::WentDown(Key::Mouse0) || Input::WentDown(Key::Mouse1);
  if (isClicked || Input::PointerDelta() != Vec2{} || !Input::Touches().empty()) state.isOn = false;
  // A player who presses Enter once too often at a window that came up by itself must not press what the frame lay on
  // before.
  if (ui::IgnoresKeys()) state.isAsleep = true;
  const bool wasInAWindow = !state.places.empty() && state.places.back().hasWindow;
  FocusPlace& place = PlaceInFront();
  // When a box in a fight has been closed, the arrows are for walking again.
  if (wasInAWindow && IsOfTheMainScreen(place) && IsInAFight()) state.isAsleep = true;
  // The button that the player has pressed may be gone, because the hero has come to another place or out of a house.
  if (IsOfTheMainScreen(place) && IsInAFight() && place.widget && !ui::IsShown(*place.widget))
    place.widget = WhatStandsThere(place);
  if (IsOfTheMainScreen(place) && !place.widget) {
    place = {};
    state.isAsleep = true;
  }
  if (!IsSeen(place)) {
    PointAt(nullptr);
    return ShowFrame(nullptr);
  }
  PerWorld<ui::Canvases>().LayOut();
  if (Object* field = FieldInUse()) place.widget = field;
  if (!place.widget || !IsWithinReach(*place.widget)) {
    const std::vector<Object*> all = WithinReach(place);
    GoTo(place, place.area.IsEmpty() ? FirstIn(all) : Nearest(all, place.area));
  }
  const Object* answer = place.isChosen || !place.window || FieldInUse() ? nullptr : FrontAnswer();
  if (answer && answer != place.widget && answer->IsInside(*place.window)) GoTo(place, const_cast<Object*>(answer));
  if (place.widget) place.area = AreaOf(*place.widget);
  PointAt(place.widget.Get());
  ShowFrame(place.widget.Get());
}

bool StepFocus(bool backwards) {
  FocusPlace& place = PlaceInFront();
  ForgetMark();
  Object* field = FieldInUse();
  const bool wasSeen = IsSeen(place) || field;
  if (field) place.widget = field;
  State().isOn = true;
  place.isChosen = wasSeen;
  if (IsBesideTheGame(place)) State().isAsleep = false;
  std::vector<Object*> all = WithinReach(place);
  std::erase_if(all, [&place](const Object* widget) { return widget != place.widget && !CanBePressed(*widget); });
  const auto at = std::ranges::find(all, place.widget.Get());
  if (at == all.end()) {
    GoTo(place, FirstIn(all));
  } else if (wasSeen) {
    GoTo(place, all[(at - all.begin() + (backwards ? all.size() - 1 : 1)) % all.size()]);
  }
  KeepFocus();
  return true;
}

bool MoveFocus(Vec2 way) {
  if (!Focus()) return false;
  FocusPlace& place = PlaceInFront();
  Object* from = place.widget.Get();
  if (!from) return false;
  if (way.x != 0 && from->Get<ui::Slider>()) {
    ui::Send(from, EventKind::Move, {.direction = way});
    return true;
  }
  ForgetMark();
  const ui::ScrollView* list = ListOf(*from);
  const std::vector<Object*> all = WithinReach(place);
  if (ScrollWords(place, all, way.y)) return true;
  Object* next = Least(all, [&](const Object& widget) -> std::optional<float> {
    constexpr float kHardlySeen = 20;  // pixels of a row at the end of another list
    const Area whole = AreaOf(widget);
    const ui::ScrollView* own = ListOf(widget);
    const Area seen = own == list ? whole : ui::WidgetSearch::Unclipped(widget, whole);
    if (&widget == from || seen.Size().y < std::min(kHardlySeen, whole.Size().y)) return std::nullopt;
    if (way.x != 0 && (widget.IsInside(*from) || from->IsInside(widget))) return DistanceInARow(*from, widget, way.x);
    const Area start = AreaOf(*from);
    const bool isInListBeside = own && own != list && IsBeside(AreaOf(own->Owner()), start);
    return Distance(start, seen, way, isInListBeside);
  });
  place.isChosen = true;
  if (next) GoTo(place, next);
  KeepFocus();
  return true;
}

bool PressFocus(const std::string& keyCaption) {
  if (!Focus()) return false;
  FocusPlace& place = PlaceInFront();
  const Ref<Object> widget = place.widget;
  if (!widget || widget->Get<ui::Slider>()) return widget != nullptr;
  place.isChosen = true;
  if (widget->Get<ui::InputField>()) {
    PerWorld<ui::EventSystem>().Select(nullptr);
    PerWorld<ui::EventSystem>().Select(widget.Get());
    return true;
  }
  const ui::Event press{.position = AreaOf(*widget).Center()};
  for (const EventKind kind : {EventKind::Down, EventKind::Up})  // some widgets only listen to these two
    if (widget) ui::Send(widget.Get(), kind, press);
  if (auto* button = widget ? widget->Get<ui::Button>() : nullptr) {
    PressByKey(*button, keyCaption);
  } else if (widget) {
    ui::Send(widget.Get(), EventKind::Click, press);
  }
  return true;
}

bool LeaveFocus() {
  if (!Focus() || !IsOfTheMainScreen(PlaceInFront())) return false;
  Sleep();
  return true;
}

void LoosenFocus() {
  if (!Focus()) return;
  FocusPlace& place = PlaceInFront();
  if (IsBesideTheGame(place)) return Sleep();
  place.isChosen = false;
}

}  // namespace game::kit
