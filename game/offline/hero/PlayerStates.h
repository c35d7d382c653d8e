// PlayerBehaviourFsmMgr has the states of what the hero is doing. The ChangeBehaviourState of a state says which states
// may follow it.
#pragma once

#include "game/offline/characters/BehaviourMachine.h"
#include "game/offline/hero/QuietWay.h"

namespace game::offline {

class PlayerOffLineMethodCtrl;

struct PlayerBehaviourFsmMgr : AbstractCharactorBehaviourFsmMgr {
  FIELDS(PlayerBehaviourFsmMgr)
  explicit PlayerBehaviourFsmMgr(OffLineCharactorView* view);
};

class PlayerState : public AbStractCharactorBehaviourState {
 public:
  FIELDS(PlayerState)
  bool ChangeBehaviourState(Behaviour target) override;  // unless overridden, only what interrupts

 protected:
  using AbStractCharactorBehaviourState::AbStractCharactorBehaviourState;
  PlayerOffLineView& Hero() const;
  PlayerOffLineMethodCtrl& method() const;
  static bool IsFighting(Behaviour target);  // a blow, a throw or the defence
  void ShowBar(float seconds) const;
  static void HideBar();
};

template <Behaviour kId>
using PlayerStateOf = BehaviourState<PlayerState, kId>;

// Standing and moving: PlayerMoveStates.cpp.

struct PlayerIdleState : PlayerStateOf<Behaviour::Idle> {
  FIELDS(PlayerIdleState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnExcute() override;
  void DoIdle();
};

struct PlayerMoveState : PlayerStateOf<Behaviour::Move> {
  FIELDS(PlayerMoveState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;
  void OnExit() override;
  void DoMove();
  void SetSpeed(float speed);

 private:
  bool FindsOwnWay() const;
  bool IsHeldFast(Vec3 step);
  bool HasArrived(Vec3 way) const;
  float ChooseGait();

  QuietWay wayBack_;
  Vec3 lastPlace_;
  float lastStep_ = 0;
};

struct PlayerStateEndState : PlayerStateOf<Behaviour::StateEnd> {
  FIELDS(PlayerStateEndState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
};

// Dealing and taking blows: PlayerFightStates.cpp.

class PlayerAttackState : public PlayerState {
 public:
  float atkCheckTime = 0;
  bool check = false;  // the blow has been dealt
  float atkEndTime = 0;
  FIELDS(PlayerAttackState, atkCheckTime, check, atkEndTime)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnExit() override;

 protected:
  using PlayerState::PlayerState;
  void Begin(float checkTime, float length);
  void Land(bool hit);
};

struct PlayerAttackNormalState : BehaviourState<PlayerAttackState, Behaviour::Atk_Normal> {
  FIELDS(PlayerAttackNormalState)
  void OnEnter() override;
  void OnExcute() override;
  void DoAttack();
};

struct PlayerAttackSkillState : BehaviourState<PlayerAttackState, Behaviour::Atk_Skill> {
  FIELDS(PlayerAttackSkillState)
  void OnEnter() override;
  void OnExcute() override;
  void DoAttack();
};

struct PlayerDefenceState : PlayerStateOf<Behaviour::Defence> {
  FIELDS(PlayerDefenceState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;
  void DoDefence();
  bool CheckForward();
};

struct PlayerThrowState : PlayerStateOf<Behaviour::Throw> {
  float throwTime = 0;
  float time = 0.45f;  // seconds left when the brick leaves the hero's hand
  bool throwStone = false;
  FIELDS(PlayerThrowState, throwTime, time, throwStone)
  void OnEnter() override;
  void OnExcute() override;
};

// A new stun or fall starts the time again; a new hit does not.
class PlayerReactionState : public PlayerState {
 public:
  float hurtTime = 0;
  FIELDS(PlayerReactionState, hurtTime)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;

 protected:
  using PlayerState::PlayerState;
};

struct PlayerHurtState : BehaviourState<PlayerReactionState, Behaviour::Hurt> {
  FIELDS(PlayerHurtState)
};

struct PlayerStunState : BehaviourState<PlayerReactionState, Behaviour::Stun> {
  FIELDS(PlayerStunState)
};

struct PlayerLayDownState : BehaviourState<PlayerReactionState, Behaviour::LayDown> {
  FIELDS(PlayerLayDownState)
};

struct PlayerDeadState : PlayerStateOf<Behaviour::Die> {
  FIELDS(PlayerDeadState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void CloseDepotPanel();
  static Routine BackScene();
};

// Boxes, doors, the boot and bandages: PlayerWorkStates.cpp.

struct PlayerSearchState : PlayerStateOf<Behaviour::Search> {
  float searchTime = 0;
  FIELDS(PlayerSearchState, searchTime)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;
  void OnExit() override;

 private:
  bool finished_ = false;
};

struct PlayerSearchListState : PlayerStateOf<Behaviour::SearchList> {
  FIELDS(PlayerSearchListState)
  void OnEnter() override;
  void OnExcute() override;
  void OnExit() override;
};

struct PlayerPickState : PlayerStateOf<Behaviour::Pick> {
  float pickTime = 0;
  FIELDS(PlayerPickState, pickTime)
  void OnEnter() override;
  void OnExcute() override;
};

struct PlayerOpenDoorState : PlayerStateOf<Behaviour::OpenDoor> {
  float openDoorTime = 0;
  FIELDS(PlayerOpenDoorState, openDoorTime)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;
  void OnExit() override;
  static Vec3 GetModleCenterPos(Object* object);
};

struct PlayerOpenDoorListState : PlayerStateOf<Behaviour::OpenDoorList> {
  FIELDS(PlayerOpenDoorListState)
  void OnEnter() override;
  void OnExcute() override;
};

struct PlayerDepotState : PlayerStateOf<Behaviour::Depot> {
  FIELDS(PlayerDepotState)
  void OnEnter() override;
  void OnExcute() override;
  void OnExit() override;
};

struct PlayerTreatState : PlayerStateOf<Behaviour::Treat> {
  float treatTime = 0;
  FIELDS(PlayerTreatState, treatTime)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;
  void OnExit() override;
};

}  // namespace game::offline
