#include "game/framework/ui/kit/Typist.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Cover.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/Surprise.h"
#include "game/framework/ui/kit/Hearing.h"

namespace game::kit {
namespace {

struct Typist {
  Ref<Object> field;              // the last one typed into; null after a key that ends the line
  double pressedAt = 0;           // when the last key was typed
  bool typesOn = false;           // the player is still typing, although a cover has come up over the field
  Ref<ui::InputField> comesBack;  // the field that gets the keys back when the cover is gone
};

void HearNoKeysAtCover() {
  if (const ui::Cover* cover = HighestCover()) ui::IgnorePresses(cover->Owner());
}

// EndsTheLine says whether a key ends the typing. After Enter or a click the player has written the text and expects
// what happens next.
bool EndsTheLine(Key key) {
  return key == Key::Return || key == Key::KeypadEnter || IsMouseButton(key);
}

// FollowKeys lets the cover ignore keys as long as the player types without a pause, because these keys are meant for
// the field.
void FollowKeys() {
  auto& typist = PerWorld<Typist>();
  const auto& events = PerWorld<ui::EventSystem>();
  typist.typesOn = typist.typesOn && ui::IgnoresKeys();
  for (const KeyEvent& press : Input::KeyEvents()) {
    if (!press.down) continue;
    const bool isDone = EndsTheLine(press.key);
    if (events.IsTyping()) {
      typist.field = isDone ? nullptr : events.Selected();
      typist.pressedAt = Clock::RealTime();
    }
    if (typist.typesOn && !isDone) HearNoKeysAtCover();
  }
}

void Interrupt(ui::InputField& field) {
  constexpr double kThinks = 10;  // seconds in which the player may think about the next word
  auto& typist = PerWorld<Typist>();
  typist.comesBack = &field;
  typist.typesOn = typist.field == &field.Owner() && Clock::RealTime() - typist.pressedAt < kThinks;
  if (typist.typesOn) HearNoKeysAtCover();
}

void ResumeTyping() {
  const Ref<ui::InputField> field = std::exchange(PerWorld<Typist>().comesBack, {});
  if (ui::IsShown(field->Owner()) && !PerWorld<ui::EventSystem>().Selected()) field->BeginEditing();
}

}  // namespace

void MindTypist() {
  FollowKeys();
  auto& events = PerWorld<ui::EventSystem>();
  if (events.Selected() && LiesUnderCover(*events.Selected())) {
    const Ref<ui::InputField> field = events.IsTyping() ? events.Selected()->Get<ui::InputField>() : nullptr;
    events.Select(nullptr);
    if (field) Interrupt(*field);
  }
  if (const auto& field = PerWorld<Typist>().comesBack; field && !LiesUnderCover(field->Owner())) ResumeTyping();
}

}  // namespace game::kit
