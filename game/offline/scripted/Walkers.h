// Units that need no NPCOfflineView: they steer the agent on their own object.
#pragma once

#include "game/offline/units/CommonTriggerFun.h"
#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

class AgentWalk {
 public:
  virtual ~AgentWalk() = default;

  std::vector<Ref<Object>> patrolPoints;  // places are read once, at the start
  float endReachedDis = 1;
  Vec3 currTargetPoint;
  Ref<NavAgent> agent;
  std::vector<Vec3> patrolQueue;

  bool OverPathJudge(NavAgent* walker, Vec3 self, Vec3 target);  // also without a path
  float GetWithTargetDic(Vec3 a, Vec3 b);

 protected:
  void TakeAgentOf(Object& owner);
  bool HasArrived();
  void HeadFor(Vec3 point);
};

// FixedPatrolUnit walks along its points again and again.
struct FixedPatrolUnit : UnitsBase, AgentWalk {
  FIELDS(FixedPatrolUnit, patrolPoints, endReachedDis, currTargetPoint, agent, patrolQueue)

  Vec3 GetPatrolPoint();
  void UpdateRePath();

  void OnStarted() override { TakeAgentOf(Owner()); }
  void OnFrame() override { UpdateRePath(); }
};

struct RandomPatrolUnit : UnitsBase, AgentWalk {
  Vec3 originPos;
  float radius = 5;
  FIELDS(RandomPatrolUnit, originPos, radius, endReachedDis, currTargetPoint, agent)

  Vec3 GetRondomPointWithOriginPoint(Vec3 origin, float range);
  void RotateTarget(Object* self, Object* target, float speed);
  void UpdateRePath();

  void OnStarted() override;
  void OnFrame() override { UpdateRePath(); }
};

// FixedOncePatrolUnit walks along its points once, after anything has entered its trigger, and tells the registry's
// listeners of each leg.
struct FixedOncePatrolUnit : UnitsBase, AgentWalk {
  Ref<CommonTriggerFun> triggerFun;
  bool testStartPatrol = false;
  FIELDS(FixedOncePatrolUnit, patrolPoints, endReachedDis, currTargetPoint, agent, triggerFun, patrolQueue,
         testStartPatrol)

  Vec3 GetPatrolPoint();  // throws if there is no point
  bool GetPatrolPoint(Vec3& point);
  void EnterTrigger(Collider* other);
  void ExitTrigger(Collider* other);
  void StayTrigger(Collider* other);
  void UpdateRePath();

  void OnStarted() override;
  void OnFrame() override { UpdateRePath(); }
};

// FixedOncePatrolPassiveUnit walks to where its commander is going.
struct FixedOncePatrolPassiveUnit : UnitsBase, AgentWalk, INpcNotice {
  Ref<FixedOncePatrolUnit> commander;
  bool testStartPatrol = false;  // an order is waiting
  FIELDS(FixedOncePatrolPassiveUnit, commander, endReachedDis, currTargetPoint, agent, testStartPatrol)

  FixedOncePatrolPassiveUnit() {
    HOOK_NEW();
    endReachedDis = 3;
  }

  void OnNotice(UnitsBase* target) override;
  void UpdatePatrolState();
  void UpdateRePath();

  void OnStarted() override { TakeAgentOf(Owner()); }
  void OnFrame() override { UpdateRePath(); }
};

// BattlePatrolUnit walks along its points once. If it is given a target, it chases and damages that. No search for
// enemies finds it.
struct BattlePatrolUnit : SensorUnit, AgentWalk, INpcCamp {
  static constexpr float atkAngle = 9, senderDmg = 9;

  Ref<IBattleAgent> battleTarget;
  float hp = 10;
  Ref<OffLineCharactorView> _view;
  Vec3 currPatrolPoint;  // where the unit goes on after a chase
  bool isInterrupt = false;
  float timer = 0;
  FIELDS(BattlePatrolUnit, patrolPoints, endReachedDis, currTargetPoint, agent, patrolQueue, battleTarget, hp, camp,
         enemyCamp, friendCamp, selfCamp, campInfo, _view, currPatrolPoint, isInterrupt, timer)

  BattlePatrolUnit() {
    HOOK_NEW();
    camp = Camp::Yellow;
  }

  Object* Pos() {
    HOOK_INLINE(&BattlePatrolUnit::Pos, this);
    return &Owner();
  }
  OffLineCharactorView* view();
  bool GetPatrolPoint(Vec3& point);
  void UpdateRePath();
  void SensorUpdete() override;
  void SetBattleTargetPath();
  void BattleUpdate();
  void SimulationBattle();

  void OnStarted() override;
  void OnFrame() override { UpdateRePath(); }
};

// BattleMonsterUnit only says which camp its object belongs to.
struct BattleMonsterUnit : UnitsBase, INpcCamp {
  Ref<NavAgent> agent;
  float hp = 10, _atkDis = 5, _atkAngle = 60, _dmg = 10;
  FIELDS(BattleMonsterUnit, agent, hp, _atkDis, _atkAngle, _dmg, camp, enemyCamp, friendCamp, selfCamp, campInfo)

  BattleMonsterUnit() {
    HOOK_NEW();
    camp = Camp::Red;
  }

  void OnStarted() override;
};

}  // namespace game::offline
