// CharactorCtrl turns the player's input into the avatar's steps. It keeps the wanted direction up to date even while
// the avatar is locked, so that the avatar sets off as soon as it is free.
#include "game/base/avatar/CharactorCtrl.h"

#include "engine/scene/World.h"
#include "game/base/avatar/CharactorView.h"

namespace game {

CharactorCtrl::CharactorCtrl(CharactorView* owner) : view(owner), cc(owner->Owner().GetBelow<CharacterController>()) {}

void CharactorCtrl::Move(Vec3 direction) {
  HOOK(&CharactorCtrl::Move, this, direction);
  offset = ClampLength(direction, 1).Flat();
}

void CharactorCtrl::Idle() {
  HOOK(&CharactorCtrl::Idle, this);
  offset = {};
}

void CharactorCtrl::SetRoleCtrlState(RoleCtrlState state) {
  HOOK(&CharactorCtrl::SetRoleCtrlState, this, state);
  currRoleCtrlState = state;
  MsgCenter::SendMsgEasy(QuestEvent::QuestDo);
}

void CharactorCtrl::OnFixed() {
  HOOK(&CharactorCtrl::OnFixed, this);
  if (view->cantMoveState) return;
  CharactorFsmMgr& states = *view->currCharactorFsmMgr;
  const bool stands = offset == Vec3{};
  const bool wrongMode = view->canMoveStateEnum != RoleMoveState::None && view->canMoveStateEnum != view->roleMoveState;
  if (stands || wrongMode) {
    states.ChangeFsmState(RoleState::Idle_Normal, !stands);
    return;
  }
  if (currRoleCtrlState == RoleCtrlState::Sheild) return;

  states.ChangeFsmState(RoleState::Move_Normal, false);
  view->Owner().SetRotation(Quat::LookRotation(offset));
  if (cc) cc->Move(offset * (view->moveSpeed * Clock::SmoothDelta()));
}

void CharactorCtrl::NumCheck() {
  HOOK(&CharactorCtrl::NumCheck, this);
  constexpr int kEnough = 2;
  if (std::min({view->itemA, view->itemB, view->itemC}) >= kEnough) MsgCenter::SendMsgEasy(QuestEvent::QuestDo);
}

void CharactorCtrl::AiMove() {
  HOOK(&CharactorCtrl::AiMove, this);
}

// AttackVote breaks the supply boxes in the order of the list, and stops at the first one that is out of reach.
void CharactorCtrl::AttackVote() {
  HOOK(&CharactorCtrl::AttackVote, this);
  constexpr float kReach = 3;
  constexpr float kWidestAngle = 40;
  target = nullptr;
  auto* lesson = World::Current().FindByType<TeachSceneMgr>();
  if (!lesson) return;
  for (const Ref<SourceEnemyView>& box : std::vector(lesson->boxes)) {
    if (!box) continue;
    const Vec3 way = box->Owner().Position() - view->Owner().Position();
    if (way.Length() > kReach || Angle(view->Owner().Forward(), way) > kWidestAngle) return;
    box->Dead();
    target = box;
  }
  if (target) std::erase(lesson->boxes, target);
}

}  // namespace game
