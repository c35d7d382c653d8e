#include "game/input/YesKeys.h"

#include "engine/input/Input.h"
#include "engine/ui/events/EventSystem.h"
#include "game/framework/ui/kit/Cover.h"
#include "game/input/KeyInput.h"

namespace game {

bool SaysYes(const UIPanel& window) {
  const Object* cover = kit::CoveringWindow();
  if ((cover && cover != &window.Owner()) || PerWorld<ui::EventSystem>().IsTyping()) return false;
  return Input::WentUp(Key::Space) || Input::WentUp(Key::Return) || Input::WentUp(Key::KeypadEnter) ||
         KeyInput::GetButtonUp(KeyBtn::Touch);
}

}  // namespace game
