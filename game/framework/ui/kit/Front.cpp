#include "game/framework/ui/kit/Front.h"

#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/visuals/Group.h"
#include "engine/ui/visuals/Plate.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Cover.h"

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
    const bool isLayer = canvas && canvas->overrideSorting;
    height.insert(height.begin(), isLayer ? canvas->sortingOrder : at->SiblingIndex());
    if (isLayer) break;
  }
  return height;
}

// None for a window that a script has opened.
const UIPanel* WindowOf(const ui::WindowFrame& frame) {
  return frame.Owner().GetAbove<UIPanel>();
}

// From the top down.
std::vector<Ref<ui::WindowFrame>> OpenFrames() {
  std::vector<ui::WindowFrame*> open = ui::WindowFrame::All();
  std::erase_if(open, [](const auto* frame) { return !frame->IsOpen(); });
  std::ranges::sort(open, std::ranges::greater(), [](const auto* frame) { return HeightOf(frame->Owner()); });
  return {open.begin(), open.end()};
}

void LeaveThose(bool (*isMeant)(const UIPanel* window)) {
  for (const Ref<ui::WindowFrame>& frame : OpenFrames())  // some may go with one that is left before them
    if (frame && frame->IsOpen() && isMeant(WindowOf(*frame))) frame->Leave();
}

// None if something without a frame lies over them all, such as a black screen.
const ui::WindowFrame* FrontFrame() {
  const std::vector<Ref<ui::WindowFrame>> open = OpenFrames();
  if (open.empty()) return nullptr;
  const Object* cover = kit::CoveringWindow();
  return cover && HeightOf(*cover) > HeightOf(open.front()->Owner()) ? nullptr : open.front().Get();
}

ui::Button* AnswerOf(const ui::WindowFrame& frame) {
  if (frame.answer) return frame.answer->Get<ui::Button>();
  ui::Button* amber = nullptr;
  for (ui::Button* button : frame.Owner().GetAllBelow<ui::Button>()) {
    const auto* plate = button->Owner().Get<ui::Plate>();
    if (!plate || plate->style != "MainButton" || !button->IsInteractable() || !ui::IsShown(button->Owner())) continue;
    if (amber) return nullptr;
    amber = button;
  }
  return amber;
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
    if (const UIPanel* window = WindowOf(*frame); window && window != &own) return window;
  return nullptr;
}

bool LiesAbove(const Object& window, const Object& other) {
  return HeightOf(window) > HeightOf(other);
}

bool IsBehindWindow(const Object& widget) {
  const std::vector<Ref<ui::WindowFrame>> open = OpenFrames();
  return !open.empty() && HeightOf(open.front()->Owner()) > HeightOf(widget);
}

bool LeaveFrontWindow() {
  const ui::WindowFrame* frame = FrontFrame();
  return frame && frame->Leave();
}

bool MenuMayCome() {
  const Object* cover = CoveringWindow();
  if (!cover || cover->Get<ui::WindowFrame>()) return true;
  return !cover->GetBelow<ui::WindowFrame>() && cover->GetBelow<ui::Button>();
}

bool AnswerFrontWindow() {
  const ui::WindowFrame* frame = FrontFrame();
  ui::Button* answer = frame ? AnswerOf(*frame) : nullptr;
  if (answer) answer->clicked.Raise();
  return answer;
}

bool TypeInFrontWindow(int digit) {
  const ui::WindowFrame* frame = FrontFrame();
  const Object* keypad = frame ? frame->Owner().FindBelow("Digits_n") : nullptr;
  const Object* key = keypad ? keypad->FindChild(std::to_string(digit)) : nullptr;
  if (key) key->Get<ui::Button>()->clicked.Raise();
  return key;
}

void LeaveWindows() {
  LeaveThose([](const UIPanel* window) { return window && window->Fix()->UIType == WindowType::Normal; });
}

void LeaveEveryWindow() {
  LeaveThose([](const UIPanel*) { return true; });
}

}  // namespace kit

TYPES(Aside, KeepClear);

}  // namespace game
