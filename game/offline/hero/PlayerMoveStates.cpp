// The hero's state machine, what its states share, and the states for standing and moving.
#include "game/offline/Offline.h"
#include "game/offline/hero/PlayerStates.h"

namespace game::offline {

PlayerBehaviourFsmMgr::PlayerBehaviourFsmMgr(OffLineCharactorView* view) : AbstractCharactorBehaviourFsmMgr(view) {
  HOOK_NEW(view);
  Register<PlayerIdleState, PlayerMoveState, PlayerSearchState, PlayerSearchListState, PlayerOpenDoorState,
           PlayerOpenDoorListState, PlayerPickState, PlayerAttackNormalState, PlayerAttackSkillState,
           PlayerDefenceState, PlayerThrowState, PlayerTreatState, PlayerStunState, PlayerLayDownState, PlayerHurtState,
           PlayerDeadState, PlayerStateEndState, PlayerDepotState>();
}

bool PlayerState::ChangeBehaviourState(Behaviour target) {
  HOOK(&PlayerState::ChangeBehaviourState, this, target);
  return Interrupts(target);
}

PlayerOffLineView& PlayerState::Hero() const {
  return static_cast<PlayerOffLineView&>(View());
}

PlayerOffLineMethodCtrl& PlayerState::method() const {
  return *Hero().methodCtrl;
}

bool PlayerState::IsFighting(Behaviour target) {
  return IsAnyOf(target, {Behaviour::Atk_Normal, Behaviour::Atk_Skill, Behaviour::Throw, Behaviour::Defence});
}

void PlayerState::ShowBar(float seconds) const {
  SendMsgEasy(PvP_RoleCollectBarPanel::Show);
  SendMsgEasy(PvP_RoleCollectBarPanel::UpdatePos, View().Position());
  SendMsgEasy(PvP_RoleCollectBarPanel::UpdateData, seconds);
}

void PlayerState::HideBar() {
  MsgCenter::SendMsgEasy(PvP_RoleCollectBarPanel::Hide);
}

bool PlayerIdleState::ChangeBehaviourState(Behaviour target) {
  HOOK(&PlayerIdleState::ChangeBehaviourState, this, target);
  if (target == Behaviour::Move) return inputInfo().HasMove();
  if (target == Behaviour::Defence) return dataInfo().vit > 0;
  return target != Behaviour::Idle;
}

void PlayerIdleState::OnExcute() {
  HOOK(&PlayerIdleState::OnExcute, this);
  DoIdle();
}

void PlayerIdleState::DoIdle() {
  HOOK(&PlayerIdleState::DoIdle, this);
  if (inputInfo().HasMove()) return Request(Behaviour::Move);
  const bool breathless = dataInfo().cd_Breathless > 0;
  using enum CharactorState;
  Show(breathless ? Idle_Breathless : inputInfo().isSneak ? Idle_Sneak : Idle_Normal);
  if (!breathless) View().sound->Stop_Move_Jogging();
}

bool PlayerMoveState::ChangeBehaviourState(Behaviour target) {
  HOOK(&PlayerMoveState::ChangeBehaviourState, this, target);
  using enum CharactorBehaviourState;
  if (target == Idle) return !inputInfo().HasMove();
  if (target == Defence) return dataInfo().vit > 0;
  return !IsAnyOf(target, {Move, OpenDoor, OpenDoorList, Depot, StateEnd});
}

bool PlayerMoveState::FindsOwnWay() const {
  return inputInfo().activeObj || inputInfo().pathfindingTruckDepotOrder;
}

void PlayerMoveState::OnEnter() {
  HOOK(&PlayerMoveState::OnEnter, this);
  lastStep_ = 0;
  View().m_Agent->isStopped = !FindsOwnWay();
  if (FindsOwnWay()) View().m_Agent->SetDestination(inputInfo().move);
}

void PlayerMoveState::OnExcute() {
  HOOK(&PlayerMoveState::OnExcute, this);
  DoMove();
}

void PlayerMoveState::DoMove() {
  HOOK(&PlayerMoveState::DoMove, this);
  const OffLineInputInfo& input = inputInfo();
  if (!input.HasMove()) return Request(Behaviour::Idle);
  NavAgent& agent = *View().m_Agent;
  agent.isStopped = agent.updatePosition = !FindsOwnWay();
  const float speed = dataInfo().spd_Move * ChooseGait();

  if (FindsOwnWay()) {
    // The player may choose a target in the middle of a walk.
    const Vec3 next = input.activeObj ? input.move : wayBack_.Next(View(), input.move);
    if (agent.Destination() != next || !agent.HasPath()) agent.SetDestination(next);
    SetSpeed(speed);
    View().FollowAgent();
  } else {
    const Vec3 way = input.move.Normalized();
    View().Face(View().Position() + way);
    const Vec3 step = way * (speed * Clock::SmoothDelta());
    View().m_Cc->Move(IsHeldFast(step) && !HasArrived(way) ? agent.WayPast(step) : step);
  }
}

// IsHeldFast says whether anything has kept the hero from moving in the last step.
bool PlayerMoveState::IsHeldFast(Vec3 step) {
  constexpr float kHardly = 0.1f;
  const Vec3 here = View().Position(), gone = here - std::exchange(lastPlace_, here);
  return Dot(gone, step) < kHardly * std::exchange(lastStep_, step.Length()) * step.Length();
}

// A hero who has come to a box, a door or the car stands still there, even if the player still holds the key.
bool PlayerMoveState::HasArrived(Vec3 way) const {
  const BoxCollectionUnit* box = Hero().inputCtrl->near.Get();
  const bool isAtBox = box && Dot(way, (box->Point() - View().Position()).Flat().Normalized()) > 0.7f;
  return isAtBox || inputInfo().door || Hero().isAtCar;
}

// ChooseGait shows the gait, subtracts its vitality, and returns its share of the speed.
float PlayerMoveState::ChooseGait() {
  const OffLineCharactorData& data = dataInfo();
  if (data.cd_Breathless > 0) {
    Show(CharactorState::Move_Breathless);
    if (inputInfo().isRun) Remind(TxT::pvpTip_vitDeficiency);
    View().sound->Play_Move_Jogging();
    return data.factor_MoveSpd_Breathless;
  }
  View().sound->Stop_Move_Jogging();
  if (inputInfo().isSneak) {
    Show(CharactorState::Move_Sneak);
    return data.factor_MoveSpd_Sneak;
  }
  if (inputInfo().isRun) {
    Show(CharactorState::Move_Run);
    method().UseVit(-data.factor_Move_Run_CastVit * Clock::SmoothDelta());
    return data.factor_MoveSpd_Run;
  }
  Show(CharactorState::Move_Normal);
  return data.factor_MoveSpd_Normal;
}

void PlayerMoveState::SetSpeed(float speed) {
  HOOK(&PlayerMoveState::SetSpeed, this, speed);
  View().m_Agent->speed = speed;
}

void PlayerMoveState::OnExit() {
  HOOK(&PlayerMoveState::OnExit, this);
  View().StopAgent();
}

bool PlayerStateEndState::ChangeBehaviourState(Behaviour target) {
  HOOK(&PlayerStateEndState::ChangeBehaviourState, this, target);
  return true;
}

void PlayerStateEndState::OnEnter() {
  HOOK(&PlayerStateEndState::OnEnter, this);
  // Once its target is cleared, `move` would be read as a direction.
  if (inputInfo().activeObj || inputInfo().pathfindingTruckDepotOrder) inputInfo().move = {};
  inputInfo().ClearTargets();
  Request(Behaviour::Idle);
}

}  // namespace game::offline
