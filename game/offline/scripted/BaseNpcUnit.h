// BaseNpcUnit steers an NPC by a sensor of its own instead of an AI manager: the NPC patrols, searches the boxes that
// it passes, and fights its enemies to the death. Its object needs an NPCOfflineView and an agent.
#pragma once

#include "game/offline/scripted/SensorEnums.h"
#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

class INpcBag : public IContentBase {
 public:
  Dictionary<int, int> content;  // counts by item id

  const Dictionary<int, int>& GetContent() const { return content; }
  bool AddContent(int id, int number);
  bool SubContent(int id, int number);  // takes all if there are fewer
};

class BaseNpcUnit : public SensorUnit,
                    public IPathFinding,
                    public IBattleAgent,
                    public ISearchCollection,
                    public INpcBag {
 public:
  bool openSearchMonster = false, openSearchCollect = false;
  int tempHP = 100;
  Ref<NPCOfflineView> _view;
  float endReachedDis = 1.5f;
  Vec3 currTargetPoint;  // the patrol point that was drawn last; lifeData has the point that the NPC is walking to
  Vec3 originPos;
  float randomPatrolRadius = 15;
  AI_State currState{};
  NpcStateEnum npcState{}, beforNpcState{};
  float _atkDis = 5, _atkAngle = 60, _dmg = 10;
  Dictionary<NpcStateEnum, int> allState;     // the row and the column of each state in
  std::vector<std::vector<int>> priorityTab;  // which has 1 where the row's state may change to the column's
  std::vector<Vec3> patrolQueue;
  Signal<> OnPursuit, AttackJudgement;  // raised every frame
  FIELDS(BaseNpcUnit, patrolType, patrolPoints, camp, enemyCamp, openSearchMonster, openSearchCollect, tempHP, selfCamp,
         campInfo, _view, isPatrol, endReachedDis, currTargetPoint, arrivedTarget, arrivedPatrol, arrivedBattle,
         originPos, randomPatrolRadius, currState, npcState, pathfindingType, searchedUnit, searchTargetUnit, content,
         _atkDis, _atkAngle, _dmg, beforNpcState, allState, priorityTab, patrolQueue, OnPursuit, AttackJudgement)

  Object* Pos() const override {
    HOOK_INLINE(&BaseNpcUnit::Pos, this);
    return &Owner();
  }
  OffLineCharactorView* view() const override;
  NPCOfflineView* Walker() const override { return _view.Get(); }
  float atkDis() const override {
    HOOK_INLINE(&BaseNpcUnit::atkDis, this);
    return _atkDis;
  }
  float atkAngle() const override {
    HOOK_INLINE(&BaseNpcUnit::atkAngle, this);
    return _atkAngle;
  }
  float senderDmg() const override {
    HOOK_INLINE(&BaseNpcUnit::senderDmg, this);
    return _dmg;
  }

  // ---- States, wounds and death.
  void InitialNpcState();
  bool ChangeNpcState(NpcStateEnum target);
  void ClearBeforeState(NpcStateEnum left);
  void ExcuteTargetNpcState(NpcStateEnum entered);
  void UpdateNpcState();
  void BeHurt(IBattleAgent* sender, HurtSendType hurtType) override;
  void BeHurt();
  void UnitDead();
  Routine DelayDestoryObj();
  void Attack();

  // The patrol, here and below in BaseNpcUnitWalks.cpp.
  bool GetNextPatrolPath(Vec3& point);
  bool GetNextRandomPath(Vec3& point);
  bool GetNextCyclePath(Vec3& point);
  bool GetNextOncePath(Vec3& point);
  void PathfindingStart();
  void ArrivePatrolPoint() override;

  // The fight.
  IBattleAgent* BattleTarget() const override;
  void SetRecordBT(IBattleAgent* found) override;
  void SeachBattleUnit();
  void OnSearchBattleUnit() override;
  void TempBattleUnitJudge();
  void BattleTargetWithNull();
  void BattleEscape();
  void UpdateBattleTargetPos();
  void ArriveBattlePoint() override;
  void UpdateJudgeAttack();
  void ExitAttackAction();

  // Boxes. The NPC only marks them as empty.
  void SeachCollectionBox();
  void OnSearchCollectUnit() override;
  void ArriveCurrTargetPoint() override;
  void UpdateCollectState();
  void ExitSearchAction();

  void SensorUpdete() override;
  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  bool SetOutForNextPoint(const char* logLine);
  void Strike();
  float DistanceToTarget() const;
  void FinishCollecting(const char* logLine);
};

}  // namespace game::offline
