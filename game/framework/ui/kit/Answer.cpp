#include "game/framework/ui/kit/Answer.h"

#include "engine/scene/Template.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Cover.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/visuals/Plate.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/framework/ui/kit/Node.h"

namespace game::kit {
namespace {

// FirstLit returns the first lit button in the window that has one of these styles. In a list, each press thus takes
// one entry.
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
  for (const ui::WindowFrame* frame : Listeners()) {
    ui::Button* answer = !GameHearsKeys() || !takesOffers || frame->isOffer ? AnswerOf(*frame) : nullptr;
    if (answer) return answer;
  }
  const ui::Cover* cover = HighestCover();
  return cover ? AnswerIn(cover->Owner()) : nullptr;
}

// Mark is the button that has been marked with "Press Enter again", and that the next press of the key will press.
struct Mark {
  Ref<ui::Button> button;
  Ref<Object> words;
};

void SetMark(ui::Button& button, const std::string& key) {
  constexpr TxT kAgain_f1{10520};
  ForgetMark();
  Object* words = CopyTemplate("Theme/Again", &button.Owner());
  Node(words).Text(kAgain_f1, key);
  PerWorld<Mark>() = {&button, words};
}

}  // namespace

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

void CheckMark() {
  const Ref<ui::Button>& marked = PerWorld<Mark>().button;
  if (marked && marked != AnswerInFront(false) && &marked->Owner() != Focus()) ForgetMark();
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

}  // namespace game::kit
