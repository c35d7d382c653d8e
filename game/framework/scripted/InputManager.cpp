/*
 * Once a frame, OnFrame reads the engine's input and raises the signals whose condition holds. The
 * Regist and UnRegist methods only edit the callback lists of those signals. The lists belong to
 * the instance, so callbacks registered on one instance do not pass to another that takes its
 * place.
 */
#include "game/framework/scripted/InputManager.h"

#include "engine/input/Input.h"

namespace game {

InputManager* InputManager::Instance() {
  HOOK(&InputManager::Instance);
  return PerWorld<Ref<InputManager>>().Get();
}

void InputManager::OnCreated() {
  // A later instance overwrites this reference, and from then on Instance returns that one.
  PerWorld<Ref<InputManager>>() = this;
}

void InputManager::OnFrame() {
  // Touch signals need exactly one finger. While a second one is down none is raised, so a
  // listener must not count on an end for every begin.
  if (Input::Touches().size() == 1) {
    const Touch touch = Input::Touches().front();
    if (touch.phase == TouchPhase::Began) touchBegin.Raise(touch.position);
    if (touch.phase == TouchPhase::Moved) touchMove.Raise(touch.position);
    if (touch.phase == TouchPhase::Ended) touchEnd.Raise(touch.position);
  }
  // The position is read once, before any mouse callback, so the three signals of a frame carry
  // the same point. The z of 0 only fills the Vec3.
  const Vec3 mouse{Input::PointerPosition().x, Input::PointerPosition().y, 0};
  if (Input::WentDown(Key::Mouse0)) mouseDown.Raise(mouse);
  // This is raised in every frame in which the button is held, even if the pointer rests, whereas
  // touchMove needs the Moved phase. Within a frame the order is down, move, up.
  if (Input::IsHeld(Key::Mouse0)) mouseMove.Raise(mouse);
  if (Input::WentUp(Key::Mouse0)) mouseUp.Raise(mouse);
}

Object* InputManager::GetInputObj() const {
  HOOK(&InputManager::GetInputObj, this);
  return inputObj.Get();
}

void InputManager::RegistTouchBegin(const Action<Vec2>& begin) {
  HOOK(&InputManager::RegistTouchBegin, this, begin);
  touchBegin.Add(begin);
}

void InputManager::RegistTouchMove(const Action<Vec2>& move) {
  HOOK(&InputManager::RegistTouchMove, this, move);
  touchMove.Add(move);
}

void InputManager::RegistTouchEnd(const Action<Vec2>& end) {
  HOOK(&InputManager::RegistTouchEnd, this, end);
  touchEnd.Add(end);
}

void InputManager::RegistMouseDown(const Action<Vec3>& down) {
  HOOK(&InputManager::RegistMouseDown, this, down);
  mouseDown.Add(down);
}

void InputManager::RegistMouseMove(const Action<Vec3>& move) {
  HOOK(&InputManager::RegistMouseMove, this, move);
  mouseMove.Add(move);
}

void InputManager::RegistMouseUp(const Action<Vec3>& up) {
  HOOK(&InputManager::RegistMouseUp, this, up);
  mouseUp.Add(up);
}

// Removal takes the callback itself, as no handle is given out on registering, so the caller has
// to keep what it registered.
void InputManager::UnRegistTouchBegin(const Action<Vec2>& begin) {
  HOOK(&InputManager::UnRegistTouchBegin, this, begin);
  touchBegin.Remove(begin);
}

void InputManager::UnRegistTouchMove(const Action<Vec2>& move) {
  HOOK(&InputManager::UnRegistTouchMove, this, move);
  touchMove.Remove(move);
}

void InputManager::UnRegistTouchEnd(const Action<Vec2>& end) {
  HOOK(&InputManager::UnRegistTouchEnd, this, end);
  touchEnd.Remove(end);
}

void InputManager::UnRegistMouseDown(const Action<Vec3>& down) {
  HOOK(&InputManager::UnRegistMouseDown, this, down);
  mouseDown.Remove(down);
}

void InputManager::UnRegistMouseMove(const Action<Vec3>& move) {
  HOOK(&InputManager::UnRegistMouseMove, this, move);
  mouseMove.Remove(move);
}

void InputManager::UnRegistMouseUp(const Action<Vec3>& up) {
  HOOK(&InputManager::UnRegistMouseUp, this, up);
  mouseUp.Remove(up);
}

TYPES(InputManager);
LIVE_FIELDS(InputManager, touchBegin, touchMove, touchEnd, mouseDown, mouseMove, mouseUp);

}  // namespace game
