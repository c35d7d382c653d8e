/*
 * Maps what a character should show to an animator trigger and tag, and keeps the animator in
 * step. ChangeState records the wanted pair and sets the trigger. OnUpdate later compares the
 * animator's tag with the recorded one and sets the trigger again while they differ. Each
 * character fills its own dictionaries from one table, so a subclass can drop single entries.
 */
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

struct AnimatorNames {
  CharactorState state;
  const char* trigger;
  const char* tag;
};

// Atk_Normal and Treat have no row, so ChangeState refuses them. Trigger and tag must not be mixed
// up: Move_Normal sets the trigger "Move_Normal" but is recognised by the tag "Move_Run".
constexpr AnimatorNames kAnimatorNames[] = {
    {CharactorState::Idle_Normal, "Idle_Normal", "Idle_Stand"},
    {CharactorState::Idle_Sneak, "Idle_Sneak", "Idle_Sneak"},
    {CharactorState::Idle_Breathless, "Idle_Injurny", "Idle_Injury"},
    {CharactorState::Move_Normal, "Move_Normal", "Move_Run"},
    {CharactorState::Move_Run, "Move_Sprint", "Move_Sprint"},
    {CharactorState::Move_Sneak, "Move_Sneak", "Move_Sneak"},
    {CharactorState::Move_Breathless, "Move_Jogging", "Jogging"},
    {CharactorState::Move_Walk, "Move_Walk", "Move_Walk"},
    {CharactorState::Search, "Search", "Search"},
    {CharactorState::Die, "Die", "Die"},
    {CharactorState::Defence, "Defence", "Defence"},
    {CharactorState::Atk_Normal_1, "Atk_Quan_1", "Atk01_Quan"},
    {CharactorState::Atk_Normal_2, "Atk_Quan_2", "Atk02_Quan"},
    {CharactorState::Atk_Axe_Normal_1, "Atk_Axe_1", "Axe_01"},
    {CharactorState::Atk_Axe_Normal_2, "Atk_Axe_2", "Axe_02"},
    {CharactorState::Atk_Bat_Normal_1, "Atk_Bat_1", "Bat_01"},
    {CharactorState::Atk_Bat_Normal_2, "Atk_Bat_2", "Bat_02"},
    {CharactorState::Atk_Knife_Normal_1, "Atk_Knife_1", "Knife_01"},
    {CharactorState::Atk_Knife_Normal_2, "Atk_Knife_2", "Knife_02"},
    {CharactorState::Atk_Axe_Skill, "Atk_Skill_Axe_1", "Skill_Axe"},
    {CharactorState::Atk_Bat_Skill, "Atk_Skill_Bat_1", "Skill_Bat"},
    {CharactorState::Atk_Knife_Skill, "Atk_Skill_Dao_1", "Skill_Knife"},
    {CharactorState::Hurt, "Hurt", "Hurt"},
    {CharactorState::LayDown_Forward, "LayDown_Forward", "LayDownForward"},
    {CharactorState::LayDown_Back, "LayDown_Back", "LayDownBack"},
    {CharactorState::Pick, "Pick", "Pick"},
    {CharactorState::Stun, "Stun", "Stun"},
    {CharactorState::Throw, "ThrowStone", "ThrowStone"},
    {CharactorState::UseItem, "UseItem", "Eat"},
};

}  // namespace

AbStractCharactorState::AbStractCharactorState(OffLineCharactorView* view, int checkId)
    : currView(view), defaultCheckId(checkId) {
  HOOK_NEW(view, checkId);
  for (const AnimatorNames& names : kAnimatorNames) {
    animTriggerDic.Add(names.state, names.trigger);
    animTagDic.Add(names.state, names.tag);
  }
}

PlayerAnimState::PlayerAnimState(OffLineCharactorView* view) : AbStractCharactorState(view, kEveryFrame) {
  HOOK_NEW(view);
  // Without these entries ChangeState(Stun) returns false for a player, and the animation recorded
  // before stays the wanted one.
  animTriggerDic.Remove(CharactorState::Stun);
  animTagDic.Remove(CharactorState::Stun);
}

// NPCs with different check ids are checked in different frames, which spreads the work. Without a
// scene the id is 0.
NPCAnimState::NPCAnimState(OffLineCharactorView* view)
    : AbStractCharactorState(view, OffLineScene::Current() ? OffLineScene::Current()->CHECKNUM() : 0) {}

bool AbStractCharactorState::ChangeState(CharactorState target) {
  HOOK(&AbStractCharactorState::ChangeState, this, target);
  // A fresh stateInfo already holds Idle_Normal, the enum's zero value, with empty strings. A
  // first request for Idle_Normal therefore returns false and sets no trigger.
  if (target == stateInfo.state || !animTriggerDic.Contains(target) || !animTagDic.Contains(target)) return false;
  Animator& animator = *currView->m_Anim;
  animator.ResetTrigger(stateInfo.animTrigger);  // an unused trigger would lead back to the old state
  stateInfo = {target, animTriggerDic[target], animTagDic[target]};
  animator.SetTrigger(stateInfo.animTrigger);
  enter = true;
  return true;
}

void AbStractCharactorState::OnUpdate() {
  HOOK(&AbStractCharactorState::OnUpdate, this);
  // The exchange clears the flag in either case. In the first step after a change FrameCheck is
  // not called at all.
  if (!std::exchange(enter, false) && !FrameCheck()) currView->m_Anim->SetTrigger(stateInfo.animTrigger);
}

bool AbStractCharactorState::FrameCheck() {
  HOOK(&AbStractCharactorState::FrameCheck, this);
  // Frames in which it is not this character's turn count as correct. So does an empty tag, which
  // means that no ChangeState has succeeded yet.
  if (!_FrameCheck() || stateInfo.animTag.empty()) return true;
  currAnimInfo = currView->m_Anim->CurrentState();
  return currAnimInfo.IsTag(stateInfo.animTag);
}

bool AbStractCharactorState::_FrameCheck() const {
  HOOK_AS("AbStractCharactorState.get__FrameCheck", &AbStractCharactorState::_FrameCheck, this);
  // With id 0 the frames 0, 3 and 6 are checked, with id 1 the frames 2, 5 and 8.
  return defaultCheckId == kEveryFrame || (Clock::FrameNumber() + defaultCheckId) % 3 == 0;
}

}  // namespace game::offline
