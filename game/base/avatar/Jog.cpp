/*
 * Raises the avatar's speed smoothly from walking to running and changes animation and footsteps
 * to match. In each frame OnFrame first adopts a moveSpeed that others have set as the walking
 * speed, then asks WantsToRun, and only then writes its own speed back. A slowdown takes effect at
 * once.
 */
#include "game/base/avatar/Jog.h"

#include "game/input/KeyInput.h"

namespace game {

void Jog::OnFrame() {
  constexpr float kSecondsToFullSpeed = 0.25f;
  CharactorView* view = Owner().Get<CharactorView>();
  if (!view || !view->charactorCtrl) return;
  if (view->moveSpeed != speed_) walkingSpeed_ = view->moveSpeed;
  if (WantsToRun(*view) != runs_) ChangeGait();
  // With a walking speed of 1.5 and timesFaster 2, the speed grows by 6 per second and so reaches
  // 3 after 0.25 seconds.
  const float gain = walkingSpeed_ * (timesFaster - 1) * Clock::SmoothDelta() / kSecondsToFullSpeed;
  speed_ = runs_ ? std::min(view->moveSpeed + gain, walkingSpeed_ * timesFaster) : walkingSpeed_;
  view->moveSpeed = speed_;
}

bool Jog::WantsToRun(const CharactorView& view) {
  const bool walks = view.currCharactorFsmMgr->currCharactorState_Enum == RoleState::Move_Normal;
  // A stop takes the time that was walked back only little by little: between two keys, the player may press none.
  walked_ = std::clamp(walked_ + (walks ? 1 : -2) * Clock::SmoothDelta(), 0.0f, walksFirst);
  if (!walks || view.roleMoveState != RoleMoveState::Normal) return false;
  return walked_ >= walksFirst || KeyInput::GetButton(KeyBtn::Sprint);
}

void Jog::ChangeGait() {
  runs_ = !runs_;
  if (Animator* animator = Owner().Get<Animator>()) animator->SetBool("Runs", runs_);
  if (Footsteps* steps = Owner().Get<Footsteps>()) {
    // Swapping keeps the unused pair of values in Jog, so the next change of gait restores it.
    std::swap(steps->stride, stride);
    std::swap(steps->strideSeconds, strideSeconds);
  }
}

TYPES(Jog);

}  // namespace game
