#include "tests/support/Inspection.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/WidgetSearch.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/events/EventListener.h"

namespace game {
namespace {

using ui::WidgetSearch;

constexpr float kSlack = 3;  // pixels

struct Label {
  ui::Text* text = nullptr;
  std::string words{};
  ui::Area ink{};                  // on the screen, without the room above and below its lines
  const ui::Mask* mask = nullptr;  // the nearest
};

std::string Describe(const Label& label) {
  return fmt::format("{} \"{}\"", label.text->Owner().name, label.words);
}

bool Holds(const ui::Area& outer, const ui::Area& inner) {
  return inner.Within(outer.Grown(kSlack)) == inner;
}

std::vector<Label> LabelsOf(const Object& window) {
  constexpr float kLeading = 6;
  std::vector<Label> labels;
  for (ui::Text* text : window.GetAllBelow<ui::Text>()) {
    if (!text->IsRunning() || text->GetText().empty() || !ui::IsShown(text->Owner())) continue;
    if (text->Owner().GetAbove<ui::InputField>() && text->Owner().GetAbove<ui::InputField>()->label == text) continue;
    ui::Area ink = text->InkArea();
    ink.min.y += kLeading;
    ink.max.y -= kLeading;
    labels.push_back({text, WidgetSearch::WithoutTags(*text), text->Box().ToScreen().BoundsOf(ink),
                      text->Owner().GetAbove<ui::Mask>()});
  }
  return labels;
}

// LeavesItsPlate ignores loose objects such as the key tag, which may stand out.
bool LeavesItsPlate(const Label& label) {
  for (Object* at = &label.text->Owner(); at && !at->Get<ui::Mask>(); at = at->Parent()) {
    if (const auto* plate = at->Get<ui::Plate>()) return !Holds(plate->Box().ScreenArea(), label.ink);
    if (const auto* box = at->Get<ui::Rectangle>(); box && box->loose) break;
  }
  return false;
}

// IsClipped ignores the direction in which a list scrolls, because a text may be out of view there.
bool IsClipped(const Label& label) {
  ui::Area ink = label.ink;
  const auto* list = label.text->Owner().GetAbove<ui::ScrollView>();
  if (list && label.mask) {
    const Vec2 toMiddle = label.mask->Box().ScreenArea().Center() - ink.Center();
    if (list->vertical) ink.min.y = ink.max.y = ink.Center().y + toMiddle.y;
    if (list->horizontal) ink.min.x = ink.max.x = ink.Center().x + toMiddle.x;
    return !Holds(label.mask->Box().ScreenArea(), ink);
  }
  return !Holds(WidgetSearch::Unclipped(label.text->Owner(), {{}, ui::ScreenSize()}), ink);
}

bool IsUnfilled(std::string_view words) {
  for (const char* leftover : {"{0", "{1", "{2", "*n", "<color", "</"})
    if (words.find(leftover) != words.npos) return true;
  return false;
}

bool IsEnglish(const std::string& words) {
  int lowerInARow = 0, longest = 0;
  for (const char32_t character : ui::DecodeUtf8(words)) {
    if (ui::IsChinese(character)) return false;
    lowerInARow = character >= 'a' && character <= 'z' ? lowerInARow + 1 : 0;
    longest = std::max(longest, lowerInARow);
  }
  return longest >= 3 && words.find("Tester") == words.npos && words != "Marrowick";
}

bool Overlap(const Label& a, const Label& b) {
  if (a.ink.Within(b.ink).Grown(-kSlack / 2).IsEmpty()) return false;
  const ui::Area both = WidgetSearch::Unclipped(a.text->Owner(), WidgetSearch::Unclipped(b.text->Owner(), a.ink));
  const bool seen = WidgetSearch::IsSeen(*a.text) && WidgetSearch::IsSeen(*b.text) && !both.Within(b.ink).IsEmpty();
  return seen || (a.mask && a.mask == b.mask);
}

// ButtonOver returns the button that is drawn after the text and over its words, or null. A "Shade_n" above the text
// belongs to a dialog of the window, which may cover it.
const Object* ButtonOver(const Label& label, const std::vector<ui::Rectangle*>& boxes) {
  const auto own = std::ranges::find(boxes, label.text->Owner().Get<ui::Rectangle>());
  for (auto box = own == boxes.end() ? own : own + 1; box != boxes.end(); ++box) {
    const Object& other = (*box)->Owner();
    if (other.name == "Shade_n" && ui::IsShown(other)) return nullptr;
    const auto* button = other.Get<ui::Button>();
    if (!button || !button->IsRunning() || !ui::IsShown(other) || other.GetAbove<ui::Mask>() != label.mask) continue;
    if (other.GetAbove<ui::Canvas>() != label.text->Owner().GetAbove<ui::Canvas>()) continue;  // a tip lies above all
    if (!(*box)->ScreenArea().Within(label.ink).Grown(-kSlack).IsEmpty()) return &other;
  }
  return nullptr;
}

void InspectTexts(const Object& window, bool chinese, std::vector<std::string>& findings) {
  const std::vector<Label> labels = LabelsOf(window);
  const std::vector<ui::Rectangle*> boxes = window.GetAllBelow<ui::Rectangle>();  // in the order of drawing
  for (auto label = labels.begin(); label != labels.end(); ++label) {
    const auto note = [&](const std::string& fault) { findings.push_back(Describe(*label) + " " + fault); };
    if (label->text->IsCut() || IsClipped(*label)) note("is cut");
    if (label->text->SplitsWord()) note("breaks inside a word");
    if (LeavesItsPlate(*label)) note("leaves its plate");
    if (const Object* button = ButtonOver(*label, boxes)) note("lies under " + button->name);
    if (IsUnfilled(label->words)) note("is not filled in");
    if (chinese && IsEnglish(label->words)) note("is not translated");
    for (auto other = label + 1; other != labels.end(); ++other)
      if (Overlap(*label, *other)) note("overlaps " + Describe(*other));
  }
}

bool ListensToPresses(Component& component) {
  const auto* handler = dynamic_cast<ui::EventHandler*>(&component);
  const auto* listener = dynamic_cast<ui::EventListener*>(&component);
  return std::ranges::any_of(std::array{ui::EventKind::Down, ui::EventKind::Click}, [&](ui::EventKind kind) {
    // A trigger handles all events, if only to pass them on, so its own listener is asked.
    return listener ? listener->EventListener::Handles(kind) : handler && handler->Handles(kind);
  });
}

// DoesNothing is true for a button without any handler. A button gives way under the pointer, which promises an effect.
bool DoesNothing(const ui::Control& control) {
  const auto* button = dynamic_cast<const ui::Button*>(&control);
  return button && button->clicked.Empty() &&
         std::ranges::none_of(control.Owner().GetAll<Component>(),
                              [button](Component* other) { return other != button && ListensToPresses(*other); });
}

// InspectControls lets a dialog of the window lie over the window's other controls.
void InspectControls(const Object& window, std::vector<std::string>& findings) {
  std::vector<std::pair<ui::ScrollView*, Vec2>> scrolled;
  for (ui::ScrollView* list : window.GetAllBelow<ui::ScrollView>())
    if (list->content) scrolled.push_back({list, list->ContentPosition()});
  for (ui::Control* control : window.GetAllBelow<ui::Control>()) {
    if (!control->IsRunning() || !control->IsInteractable() || !ui::IsShown(control->Owner())) continue;
    if (DoesNothing(*control)) findings.push_back(fmt::format("{} does nothing", control->Owner().name));
    const std::string obstacle = WidgetSearch::ObstacleTo(control->Owner());
    if (obstacle.empty() || (obstacle.starts_with(window.Path()) && obstacle.ends_with("/Shade_n"))) continue;
    findings.push_back(fmt::format("a click on {} hits {}", control->Owner().name, obstacle));
  }
  for (const auto& [list, position] : scrolled) list->SetContentPosition(position);
}

}  // namespace

std::vector<std::string> Inspect(Object& window, bool chinese) {
  PerWorld<ui::Canvases>().LayOut();
  std::vector<std::string> findings;
  InspectTexts(window, chinese, findings);
  InspectControls(window, findings);
  return findings;
}

}  // namespace game
