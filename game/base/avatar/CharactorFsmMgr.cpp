// The avatar's animation state machine, and what all its states have in common.
#include "game/base/avatar/CharactorFsmMgr.h"

#include "game/base/avatar/CharactorStates.h"
#include "game/base/avatar/CharactorView.h"

namespace game {
namespace {

constexpr int kFramesBetweenChecks = 10;

}  // namespace

CharactorState_Abstract::CharactorState_Abstract(CharactorFsmMgr* machine, RoleAnimTrigger trigger, RoleStateInfo info)
    : currRoleFsm_Mgr(machine), triggerStr(EnumName(trigger)), infoStr(EnumName(info)) {}

CharactorView& CharactorState_Abstract::View() const {
  // Both references are followed without a test, so a state can be used only while its machine and
  // the view exist.
  return *currRoleFsm_Mgr->currView;
}

void CharactorState_Abstract::OnEnter() {
  HOOK(&CharactorState_Abstract::OnEnter, this);
  if (View().currAnim) View().currAnim->SetTrigger(triggerStr);
}

void CharactorState_Abstract::OnUpdate() {
  HOOK(&CharactorState_Abstract::OnUpdate, this);
  // No test for the animator is needed here: FrameCheck returns true when there is none.
  if (!FrameCheck()) View().currAnim->SetTrigger(triggerStr);
}

bool CharactorState_Abstract::FrameCheck() {
  HOOK(&CharactorState_Abstract::FrameCheck, this);
  // True also stands for "not looked". Frame 20 is checked, while frames 21 to 29 pass at once, so
  // a wrong animation can last up to ten frames before its trigger is set again.
  if (Clock::FrameNumber() % kFramesBetweenChecks != 0 || infoStr.empty() || !View().currAnim) return true;
  currAnimatorStateInfo = View().currAnim->CurrentState();
  return currAnimatorStateInfo.IsTag(infoStr);
}

void CharactorState_Abstract::OnDataUpdate() {
  HOOK(&CharactorState_Abstract::OnDataUpdate, this);
}

void CharactorState_Abstract::OnExit() {
  HOOK(&CharactorState_Abstract::OnExit, this);
}

void CharactorState_Abstract::SetEffectSpeed(float speed) {
  HOOK(&CharactorState_Abstract::SetEffectSpeed, this, speed);
}

void CharactorState_Abstract::ReleaseEffectSpeed(float speed) {
  HOOK(&CharactorState_Abstract::ReleaseEffectSpeed, this, speed);
}

CharactorFsmMgr::CharactorFsmMgr(CharactorView* view) : currView(view) {
  HOOK_NEW(view);
  // The first state is put in place without OnEnter, so its trigger is not set here. It must agree
  // with the initial value of currCharactorState_Enum, or the first change to standing would be
  // judged wrongly.
  currCharactorState =
      std::make_shared<CharactorState_Idle_Normal>(this, RoleAnimTrigger::IdleTrigger, RoleStateInfo::Idle_Normal);
  currCharactorState_Dic.Add(RoleState::Idle_Normal, currCharactorState);
  currCharactorState_Dic.Add(RoleState::Move_Normal, std::make_shared<CharactorState_Move_Normal>(
                                                         this, RoleAnimTrigger::RunTrigger, RoleStateInfo::Run_Normal));
}

bool CharactorFsmMgr::ChangeFsmState(RoleState target, bool ignorWeight) {
  HOOK(&CharactorFsmMgr::ChangeFsmState, this, target, ignorWeight);
  // CharactorCtrl asks for a state in every step, and this test keeps the trigger from being set
  // each time.
  if (target == currCharactorState_Enum || !currCharactorState) return false;
  // The lookup comes before OnExit, so an unknown target leaves the current state running.
  const auto next = currCharactorState_Dic.Get(target);
  if (!next) return false;
  currCharactorState->OnExit();
  currCharactorState_Enum = target;
  currCharactorState = next;
  // OnEnter runs last, when the machine already names the new state. The local pointer keeps that
  // state alive even if OnEnter changes the machine again.
  next->OnEnter();
  return true;
}

void CharactorFsmMgr::OnCharactorStateUpdate() {
  HOOK(&CharactorFsmMgr::OnCharactorStateUpdate, this);
  if (currCharactorState) currCharactorState->OnUpdate();
}

void CharactorFsmMgr::ClearAnim() {
  HOOK(&CharactorFsmMgr::ClearAnim, this);
  if (currView->currAnim) currView->currAnim->SetInt(EnumName(CharactorAnimParameters::CurrState), -1);
}

}  // namespace game
