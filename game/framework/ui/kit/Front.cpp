#include "game/framework/ui/kit/Front.h"

#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Cover.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/Surprise.h"
#include "engine/ui/visuals/Group.h"
#include "engine/ui/visuals/Plate.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

struct InFront {
  std::vector<Aside*> asides;
  std::vector<KeepClear*> kept;
};

// Where it is drawn: the order of its layer, then its places among its siblings from the top down.
std::vector<int> HeightOf(const Object& object) {
  std::vector<int> height;
  for (const Object* at = &object; at; at = at->Parent()) {
    const auto* canvas = at->Get<ui::Canvas>();
    const bool isLayer = canvas && (canvas->overrideSorting || canvas->IsRoot());
    height.insert(height.begin(), isLayer ? canvas->sortingOrder : at->SiblingIndex());
    if (isLayer) break;
  }
  return height;
}

bool IsHigher(const Component* one, const Component* other) {
  return HeightOf(one->Owner()) > HeightOf(other->Owner());
}

// None for a window that a script has opened.
const UIPanel* WindowOf(const ui::WindowFrame& frame) {
  return frame.Owner().GetAbove<UIPanel>();
}

// From the top down.
std::vector<Ref<ui::WindowFrame>> OpenFrames() {
  std::vector<ui::WindowFrame*> open = ui::WindowFrame::All();
  std::erase_if(open, [](const auto* frame) { return !frame->IsOpen(); });
  std::ranges::sort(open, IsHigher);
  return {open.begin(), open.end()};
}

void LeaveThose(bool (*isMeant)(const UIPanel* window)) {
  for (const Ref<ui::WindowFrame>& frame : OpenFrames())  // some may go with one that is left before them
    if (frame && frame->IsOpen() && isMeant(WindowOf(*frame))) frame->Leave();
}

// As it stands in this frame.
struct Hearing {
  bool isCovered = false;
  Ref<ui::Cover> cover;                      // the highest
  std::vector<Ref<ui::WindowFrame>> frames;  // those above it, from the top down
};

ui::Cover* HighestCover() {
  std::vector<ui::Cover*> shown = ui::Cover::All();
  std::erase_if(shown, [](const auto* cover) { return !cover->IsRunning() || !ui::IsShown(cover->Owner()); });
  return shown.empty() ? nullptr : *std::ranges::min_element(shown, IsHigher);
}

// Only one window is in front of a cover. Beside the game several may lie open, and each has its own keys.
std::vector<ui::WindowFrame*> Listeners() {
  std::vector<ui::WindowFrame*> open;
  const auto& [isCovered, cover, frames] = PerWorld<Hearing>();
  for (const Ref<ui::WindowFrame>& frame : frames)
    if (frame && frame->IsOpen() && (!isCovered || open.empty())) open.push_back(frame.Get());
  return open;
}

// The first lit button below it that has one of these styles: of a list, each press takes one.
ui::Button* FirstLit(const Object& window, std::initializer_list<std::string_view> styles) {
  for (ui::Button* button : window.GetAllBelow<ui::Button>()) {
    const auto* plate = button->Owner().Get<ui::Plate>();
    const bool isMeant = plate && std::ranges::find(styles, plate->style) != styles.end();
    if (isMeant && button->IsInteractable() && ui::IsShown(button->Owner())) return button;
  }
  return nullptr;
}

ui::Button* AnswerIn(const Object& window) {
  ui::Button* amber = FirstLit(window, {"MainButton", "CommitButton"});
  return amber ? amber : FirstLit(window, {"RiskButton"});
}

ui::Button* AnswerOf(const ui::WindowFrame& frame) {
  if (!frame.answer) return AnswerIn(frame.Owner());
  auto* named = frame.answer->Get<ui::Button>();
  return named && named->IsInteractable() && ui::IsShown(named->Owner()) ? named : nullptr;
}

ui::Button* AnswerInFront(bool takesOffers) {
  const auto& [isCovered, cover, frames] = PerWorld<Hearing>();
  for (const ui::WindowFrame* frame : Listeners()) {
    ui::Button* answer = isCovered || !takesOffers || frame->isOffer ? AnswerOf(*frame) : nullptr;
    if (answer) return answer;
  }
  return cover ? AnswerIn(cover->Owner()) : nullptr;
}

// The button that the next press of the key will press.
struct Mark {
  Ref<ui::Button> button;
  Ref<Object> words;
};

void SetMark(ui::Button& button, const std::string& key) {
  constexpr TxT kAgain_f1{10520};
  kit::ForgetMark();
  Object* words = CopyTemplate("Theme/Again", &button.Owner());
  kit::Node(words).Text(kAgain_f1, key);
  PerWorld<Mark>() = {&button, words};
}

struct Typist {
  Ref<Object> field;              // the latest that has heard a key, unless that has ended the line
  double pressedAt = 0;           // that key
  bool typesOn = false;           // though a cover has come up over it
  Ref<ui::InputField> comesBack;  // to this one, once the cover has gone
};

// Whoever presses Enter, or a button with the mouse, has written what he wanted, and waits for what comes of it.
bool EndsTheLine(Key key) {
  return key == Key::Return || key == Key::KeypadEnter || IsMouseButton(key);
}

// Until he pauses, his keys mean the field that he has typed into.
void MindTypist() {
  auto& typist = PerWorld<Typist>();
  const auto& events = PerWorld<ui::EventSystem>();
  typist.typesOn = typist.typesOn && ui::IgnoresPresses();
  for (const KeyEvent& press : Input::KeyEvents()) {
    if (!press.down) continue;
    const bool isDone = EndsTheLine(press.key);
    if (events.IsTyping()) {
      typist.field = isDone ? nullptr : events.Selected();
      typist.pressedAt = Clock::RealTime();
    }
    if (typist.typesOn && !isDone) ui::IgnorePresses();
  }
}

void InterruptTypist(ui::InputField& field) {
  constexpr double kThinks = 10;  // seconds, about the next word
  auto& typist = PerWorld<Typist>();
  typist.comesBack = &field;
  typist.typesOn = typist.field == &field.Owner() && Clock::RealTime() - typist.pressedAt < kThinks;
  if (typist.typesOn) ui::IgnorePresses();
}

void LetHimTypeOn() {
  const Ref<ui::InputField> field = std::exchange(PerWorld<Typist>().comesBack, {});
  if (ui::IsShown(field->Owner()) && !PerWorld<ui::EventSystem>().Selected()) field->BeginEditing();
}

ui::Area AreaOf(const Component& part) {
  return ui::Rectangle::Of(part.Owner()).ScreenArea();
}

}  // namespace

void KeepClear::OnCreated() {
  PerWorld<InFront>().kept.push_back(this);
}

void KeepClear::OnDestroyed() {
  if (auto* all = PerWorldIfMade<InFront>()) std::erase(all->kept, this);
}

void Aside::OnCreated() {
  PerWorld<InFront>().asides.push_back(this);
}

void Aside::OnDestroyed() {
  if (auto* all = PerWorldIfMade<InFront>()) std::erase(all->asides, this);
}

bool Aside::HasRoom(Vec2 beside) const {
  const ui::Area own = AreaOf(*this).Moved(AreaOf(*this).Size() * beside);
  const auto* window = Owner().GetAbove<UIPanel>();
  const auto inTheWay = [this, &own](const Component* other) {
    return !other->Owner().IsInside(Owner()) && ui::IsShown(other->Owner()) && !AreaOf(*other).Within(own).IsEmpty();
  };
  const auto& [asides, kept] = PerWorld<InFront>();
  return std::ranges::none_of(kept, inTheWay) &&
         std::ranges::none_of(asides, [&](const Aside* other) { return other->rank > rank && inTheWay(other); }) &&
         std::ranges::none_of(ui::WindowFrame::All(), [&](const ui::WindowFrame* frame) {
           return frame->IsOpen() && WindowOf(*frame) != window && inTheWay(frame);
         });
}

void Aside::OnLate() {
  if (!ui::IsShown(Owner())) return;
  auto& group = Owner().GetOrAdd<ui::Group>();
  group.catchesPointers = HasRoom();
  group.alpha = group.catchesPointers ? 1 : 0;
}

namespace kit {

const UIPanel* WindowInFrontOfAllBut(const UIPanel& own) {
  for (const Ref<ui::WindowFrame>& frame : OpenFrames())
    if (const UIPanel* window = WindowOf(*frame); window && window != &own && window->IsVisible()) return window;
  return nullptr;
}

bool LiesAbove(const Object& window, const Object& other) {
  return HeightOf(window) > HeightOf(other);
}

void DecideWhoHearsKeys() {
  Hearing& hearing = PerWorld<Hearing>();
  ui::Cover* cover = HighestCover();
  hearing = {cover != nullptr, cover, OpenFrames()};
  const Ref<ui::Button>& marked = PerWorld<Mark>().button;
  if (marked && marked != AnswerInFront(false) && &marked->Owner() != Focus()) ForgetMark();
  const std::vector<int> height = cover ? HeightOf(cover->Owner()) : std::vector<int>();
  const auto isCovered = [&](const Object& object) { return HeightOf(object) < height; };
  std::erase_if(hearing.frames, [&](const auto& frame) { return isCovered(frame->Owner()); });
  auto& events = PerWorld<ui::EventSystem>();
  MindTypist();
  if (events.Selected() && isCovered(*events.Selected())) {
    const Ref<ui::InputField> field = events.IsTyping() ? events.Selected()->Get<ui::InputField>() : nullptr;
    events.Select(nullptr);
    if (field) InterruptTypist(*field);
  }
  if (const auto& field = PerWorld<Typist>().comesBack; field && !isCovered(field->Owner())) LetHimTypeOn();
}

bool GameHearsKeys() {
  return !PerWorld<Hearing>().isCovered;
}

bool HearsKeys(const UIPanel& cover) {
  const Ref<ui::Cover>& highest = PerWorld<Hearing>().cover;
  return highest && highest->Owner().IsInside(cover.Owner());
}

bool MenuMayCome() {
  const auto& [isCovered, cover, frames] = PerWorld<Hearing>();
  return !isCovered || (cover && cover->isPlace);
}

Object* WindowForKeys() {
  const auto& [isCovered, cover, frames] = PerWorld<Hearing>();
  const auto whole = [](const Component& part) {
    const auto* window = part.Owner().GetAbove<UIPanel>();
    return window ? &window->Owner() : &part.Owner();
  };
  for (const ui::WindowFrame* frame : Listeners())
    if (isCovered || frame->CanBeLeft()) return whole(*frame);
  return cover ? whole(*cover) : nullptr;
}

bool LeaveFrontWindow() {
  const std::vector<ui::WindowFrame*> open = Listeners();
  return !open.empty() && open.front()->Leave();
}

bool AnswerFrontWindow(const YesKey& key) {
  ui::Button* answer = AnswerInFront(key.takesOffers);
  if (answer) PressByKey(*answer, key.caption);
  return answer != nullptr;
}

void PressByKey(ui::Button& button, const std::string& keyCaption) {
  if (!button.IsInteractable()) return;
  const auto* plate = button.Owner().Get<ui::Plate>();
  const bool isFinal = plate && (plate->style == "CommitButton" || plate->style == "RiskButton");
  if (isFinal && PerWorld<Mark>().button != &button) return SetMark(button, keyCaption);
  ForgetMark();
  button.clicked.Raise();
}

const Object* FrontAnswer() {
  const ui::Button* answer = AnswerInFront(false);
  return answer ? &answer->Owner() : nullptr;
}

bool AsksAgain() {
  return PerWorld<Mark>().words != nullptr;
}

void ForgetMark() {
  Destroy(std::exchange(PerWorld<Mark>(), {}).words.Get());
}

bool TypeInFrontWindow(int digit) {
  for (const ui::WindowFrame* frame : Listeners()) {
    const Object* keypad = frame->Owner().FindBelow("Digits_n");
    const Object* key = keypad ? keypad->FindChild(std::to_string(digit)) : nullptr;
    if (!key) continue;
    key->Get<ui::Button>()->clicked.Raise();
    return true;
  }
  return false;
}

void LeaveWindows() {
  LeaveThose([](const UIPanel* window) { return window && window->Fix()->UIType == WindowType::Normal; });
}

void LeaveEveryWindow() {
  LeaveThose([](const UIPanel*) { return true; });
}

void LayBesideFight(ui::Rectangle& frame) {
  constexpr float kMargin = 32;
  const Vec2 corner{0, GlobalConfig::IsOnPhone() ? 1.f : 0.f};  // above the stick, or at the bottom
  frame.SetAnchors(corner, corner);
  frame.SetPivot(corner);
  frame.SetAnchoredPosition({kMargin, corner.y > 0 ? -kMargin : kMargin});
}

}  // namespace kit

TYPES(Aside, KeepClear);

}  // namespace game
