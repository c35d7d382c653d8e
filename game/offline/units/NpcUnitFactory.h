// NpcUnitFactory sends NPCs in waves once the clock, a trigger or a hit has started it. The NPCs come from the shared
// pools and outlive the factory. Deaths make room for more NPCs at a time, but the total number stays limited.
#pragma once

#include "game/offline/characters/CharactorEnums.h"
#include "game/offline/units/PatrolRoute.h"

namespace game::offline {

// UnitFactoryMonitor is a component of every NPC that a factory has made.
class UnitFactoryMonitor : public Component {
 public:
  Signal<UnitFactoryMonitor*> Act_OnUnitDead;
  FIELDS(UnitFactoryMonitor, Act_OnUnitDead)

  void DeadStateMonitor();
  void SetDeadState();  // returns the NPC to the pool
  void CallBackExample();

  void OnDestroyed() override;
};

class NpcUnitFactoryConfigData : public Component {
 public:
  std::vector<Ref<Object>> npcList;  // templates, used in turn
  float valueFactor = 1;
  int curAliveCount = 0, curAliveMaxCount = 10;
  int maxBornNum = 15, bornNum = 0;
  float npcBornInterval = 1;  // also before the first wave
  int turnbornNum = 2;
  float lifeTime = 1000;
  Ref<Object> bornPos;  // the factory's own place if there is none
  float randomBornRange = 2;
  NpcMoveCtrlTypeEnum moveType{};
  NpcPatrolType childPatrolType = NpcPatrolType::Cycle;
  std::vector<PatrolInfo> bornUnitPatrolPos;
  bool bornOrder = false;
  bool isAuto = false;
  float autoBornTime = 0;
  Ref<Object> triggerUnit;
  std::string enterTriggerTargetName = "player";
  bool selfObjBeHurt = false;
  int unrealized = 0;
  FIELDS(NpcUnitFactoryConfigData, npcList, valueFactor, curAliveCount, curAliveMaxCount, maxBornNum, bornNum,
         npcBornInterval, turnbornNum, lifeTime, bornPos, randomBornRange, moveType, childPatrolType, bornUnitPatrolPos,
         bornOrder, isAuto, autoBornTime, triggerUnit, enterTriggerTargetName, selfObjBeHurt, unrealized)

  void ReSetReferenceConfigItem();
  void OnCreated() override { ReSetReferenceConfigItem(); }
};

class NpcUnitFactory : public Component {
 public:
  using Route = std::vector<PatrolInfo>;
  using DeathListener = Action<UnitFactoryMonitor*>;

  Ref<NpcUnitFactoryConfigData> configData;
  float currTime = 0;
  bool firstBornOrder = true, firstCtrl = true;
  int currFlag = 0;                               // number of the next template
  std::vector<Ref<UnitFactoryMonitor>> monitors;  // of the living NPCs
  int test1 = 0;
  FIELDS(NpcUnitFactory, configData, currTime, firstBornOrder, firstCtrl, currFlag, monitors, test1)

  void Initial();
  void InitialTrigger();
  void ClearTriggerAction();

  // ---- The start.
  void JudgeAutoBorn();
  void OnTargetEnterTrigger(Collider* other);
  void OnSelfBeHurt();
  void SetOpenBornOrder();
  void BornOrderMonitor();

  // ---- The waves.
  Routine NpcGenerate(float npcBornInterval, int turnbornNum);
  void WhetherCanCreate();
  bool WhetherInTheLifeCycle();
  bool WhetherContinueToCreate();
  Object* GetNpcObj();
  int GetNextListPos(int length, int& position);
  void CreateNpcUnit(Object* npcObj, Vec3 pos, Quat rotation, bool useObjectPool);  // always uses the pool
  void CreateNpcUnit(Object* npcObj, Vec3 pos, Quat rotation);                      // makes a plain copy
  void CreateNpcUnit();                                                             // without route or monitor
  Vec3 GetReachableTargetPos(Object* npc, Vec3 targetPos, Vec3 originPos);
  void SetNpcPatrolInfo(Object* npc, NpcMoveCtrlTypeEnum gait, NpcPatrolType kind, const Route& route, Vec3 pos,
                        Quat rotation);
  void SetNpcPatrolInfo(Object* npc, NpcMoveCtrlTypeEnum gait, NpcPatrolType kind, const Route& route);
  void SetNpcPatrolInfo(Object* npc, NpcPatrolType kind, int length, const std::vector<Ref<Object>>& points,
                        float stayTime);

  // ---- The deaths.
  void AddMonitorToUnit(Object* npc);
  void AddMonitorToUnitWithObjSharePool(Object* npc);
  void AddMonitorToUnitWithObjPool(Object* npc);
  void JudgeAction(Signal<UnitFactoryMonitor*>& listeners, const DeathListener& listener);
  void OnCreateUnitDead(UnitFactoryMonitor* monitor);
  void UnLoadMonitor();

  void DestroyJudgement();
  Routine EndlessLoop();

  void OnStarted() override { Initial(); }
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void CountBirth();
};

}  // namespace game::offline
