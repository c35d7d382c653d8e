/*
 * Looks up clip lengths, and keeps the parameter "CurrState" in step with the animator:
 * AnimatorLock subscribes to stateEntered when it is created, and matches each entered state by
 * name with the members of MonsterState.
 */
#include "game/battle/scripted/AnimatorPlugins.h"

#include "game/battle/monsters/AnimClipsTime.h"

namespace game {

float AnimatorPlugins::GetClipLength(Animator* animator, const std::string& clip) {
  HOOK(&AnimatorPlugins::GetClipLength, animator, clip);
  const ClipSet* clips = animator ? animator->Clips() : nullptr;
  const Clip* found = clips ? clips->Find(clip) : nullptr;
  return found ? found->length : 0;
}

void AnimatorLock::OnCreated() {
  if (Animator* animator = Owner().Get<Animator>()) animator->stateEntered.Add(Act<&AnimatorLock::OnStateEnter>(this));
}

void AnimatorLock::OnStateEnter(const AnimatorStateInfo& stateInfo) {
  HOOK(&AnimatorLock::OnStateEnter, this, stateInfo);
  // A state whose name matches no member leaves the parameter at its last value.
  for (const EnumMember& state : TypeOf<MonsterState>().members)
    if (stateInfo.IsName(state.name)) Owner().Get<Animator>()->SetInt("CurrState", int(state.value));
}

TYPES(AnimatorPlugins, AnimatorLock);

}  // namespace game
