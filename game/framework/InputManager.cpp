/*
 * Polls the input once per frame and raises the touch signals first, then those of the mouse.
 * Callbacks run synchronously inside OnFrame.
 */
#include "game/framework/InputManager.h"

#include "engine/input/Input.h"

namespace game {
namespace {

using M = InputManager;
const bool kInputManagerExposed =
    script::Expose<&M::Instance, &M::GetInputObj, &M::RegistTouchBegin, &M::RegistTouchMove, &M::RegistTouchEnd,
                   &M::RegistMouseDown, &M::RegistMouseMove, &M::RegistMouseUp, &M::UnRegistTouchBegin,
                   &M::UnRegistTouchMove, &M::UnRegistTouchEnd, &M::UnRegistMouseDown, &M::UnRegistMouseMove,
                   &M::UnRegistMouseUp>();

}  // namespace

InputManager* InputManager::Instance() {
  return PerWorld<Ref<InputManager>>().Get();
}

void InputManager::OnCreated() {
  PerWorld<Ref<InputManager>>() = this;
}

void InputManager::OnFrame() {
  // Only a lone finger counts: while two are down, no touch callback runs, so a begin need not be
  // followed by an end.
  if (Input::Touches().size() == 1) {
    const Touch touch = Input::Touches().front();
    if (touch.phase == TouchPhase::Began) touchBegin.Raise(touch.position);
    if (touch.phase == TouchPhase::Moved) touchMove.Raise(touch.position);
    if (touch.phase == TouchPhase::Ended) touchEnd.Raise(touch.position);
  }
  const Vec3 mouse{Input::PointerPosition().x, Input::PointerPosition().y, 0};
  if (Input::WentDown(Key::Mouse0)) mouseDown.Raise(mouse);
  // Raised in each frame while the button is held, even if the pointer rests, whereas touchMove
  // needs the Moved phase.
  if (Input::IsHeld(Key::Mouse0)) mouseMove.Raise(mouse);
  if (Input::WentUp(Key::Mouse0)) mouseUp.Raise(mouse);
}

TYPES(InputManager);

}  // namespace game
