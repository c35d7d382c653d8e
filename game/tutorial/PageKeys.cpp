#include "game/tutorial/PageKeys.h"

#include "engine/input/Input.h"
#include "engine/ui/events/EventSystem.h"
#include "game/framework/ui/kit/Cover.h"
#include "game/input/KeyInput.h"

namespace game {

bool TurnsPage() {
  if (PerWorld<ui::EventSystem>().IsTyping() || kit::CoveringWindow()) return false;
  return Input::WentDown(Key::Space) || Input::WentDown(Key::Return) || Input::WentDown(Key::KeypadEnter) ||
         KeyInput::GetButtonDown(KeyBtn::Touch);
}

}  // namespace game
