// NPCBehaviourFsmMgr has the states of what an NPC is doing. A blow that has begun runs to its end unless the NPC is
// stunned, felled or killed.
#pragma once

#include "game/offline/characters/BehaviourMachine.h"

namespace game::offline {

struct NPCBehaviourFsmMgr : AbstractCharactorBehaviourFsmMgr {
  FIELDS(NPCBehaviourFsmMgr)
  explicit NPCBehaviourFsmMgr(OffLineCharactorView* view);
};

class NPCState : public AbStractCharactorBehaviourState {
 protected:
  using AbStractCharactorBehaviourState::AbStractCharactorBehaviourState;
  NPCOfflineView& Npc() const;
};

struct NPCIdleState : BehaviourState<NPCState, Behaviour::Idle> {
  FIELDS(NPCIdleState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;
};

struct NPCPathfindingState : BehaviourState<NPCState, Behaviour::Move> {
  Vec3 currTargetPos;
  FIELDS(NPCPathfindingState, currTargetPos)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;
  void OnExit() override;
};

struct NPCSearchState : BehaviourState<NPCState, Behaviour::Search> {
  float searchTimer = 0;
  FIELDS(NPCSearchState, searchTimer)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;
};

struct NPCAttackState : BehaviourState<NPCState, Behaviour::Atk_Normal> {
  float atkCheckTime = 0;
  bool check = false;  // the blow has been dealt
  float atkEndTime = 0;
  FIELDS(NPCAttackState, atkCheckTime, check, atkEndTime)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExcute() override;
  void OnExit() override;
};

// The three reactions to a hit all report Hurt. None restarts itself, but a stun replaces a fall and a fall a stun.
struct NPCReactionState : BehaviourState<NPCState, Behaviour::Hurt> {
  float hurtTime = 0;
  FIELDS(NPCReactionState, hurtTime)
  void OnExcute() override;
};

struct NPCHurtState : NPCReactionState {
  FIELDS(NPCHurtState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void OnExit() override;
};

struct NPCStunState : NPCReactionState {
  static constexpr Behaviour kKey = Behaviour::Stun;
  FIELDS(NPCStunState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
};

struct NPCLayDownState : NPCReactionState {
  static constexpr Behaviour kKey = Behaviour::LayDown;
  FIELDS(NPCLayDownState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
};

struct NPCDeadState : BehaviourState<NPCState, Behaviour::Die> {
  FIELDS(NPCDeadState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
  void SetDrop();
  static Routine DesBody(Ref<NPCOfflineView> view);
  static void SetDestroyType(NPCOfflineView* view);
};

struct NPCStateEndState : BehaviourState<NPCState, Behaviour::StateEnd> {
  FIELDS(NPCStateEndState)
  bool ChangeBehaviourState(Behaviour target) override;
  void OnEnter() override;
};

}  // namespace game::offline
