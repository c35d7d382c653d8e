// The connection between a monster's animator and its state machine.
#pragma once

#include "engine/animation/Animator.h"
#include "game/Common.h"

namespace game {

struct AnimatorPlugins {
  FIELDS(AnimatorPlugins)

  static float GetClipLength(Animator* animator, const std::string& clip);  // 0 for a missing clip or animator
};

// AnimatorLock stands beside an animator, and writes the MonsterState that the animator has reached into its parameter
// "CurrState".
class AnimatorLock : public Component {
 public:
  FIELDS(AnimatorLock)

  void OnCreated() override;
  void OnStateEnter(const AnimatorStateInfo& stateInfo);
};

}  // namespace game
