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
  Ref<Object> field;              // the latest that has heard a key, unless that has ended the line
  double pressedAt = 0;           // that key
  bool typesOn = false;           // though a cover has come up over it
  Ref<ui::InputField> comesBack;  // to this one, once the cover has gone
};

void HearNoKeysAtCover() {
  if (const ui::Cover* cover = HighestCover()) ui::IgnorePresses(cover->Owner());
}

// Whoever presses Enter, or a button with the mouse, has written what he wanted, and waits for what comes of it.
bool EndsTheLine(Key key) {
  return key == Key::Return || key == Key::KeypadEnter || IsMouseButton(key);
}

// Until he pauses, his keys mean the field that he has typed into.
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
  constexpr double kThinks = 10;  // seconds, about the next word
  auto& typist = PerWorld<Typist>();
  typist.comesBack = &field;
  typist.typesOn = typist.field == &field.Owner() && Clock::RealTime() - typist.pressedAt < kThinks;
  if (typist.typesOn) HearNoKeysAtCover();
}

void LetHimTypeOn() {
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
  if (const auto& field = PerWorld<Typist>().comesBack; field && !LiesUnderCover(field->Owner())) LetHimTypeOn();
}

}  // namespace game::kit
