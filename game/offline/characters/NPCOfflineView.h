// NPCOfflineView is an NPC: any character at a stop but the hero. The components beside the view say what the NPC is
// like. OffLineAiFsmMgr reads them, and steers the NPC through the input record, as the keys steer the hero.
#pragma once

#include "game/audio/SoundPlayer.h"
#include "game/offline/ai/NpcBattleData.h"
#include "game/offline/characters/OffLineCharactorView.h"
#include "game/offline/talk/NpcTalkData.h"

namespace game::offline {

struct OffLineNpcLifeCycleData {
  Ref<IBattleAgent> selfBA{};
  Ref<INpcContent> npcContent{};  // what the NPC has looted
  Ref<Object> pos{};
  bool isPathfinding = false;
  Vec3 currTargetPoint{};
  Vec3 nextPatrolPoint{};  // where the NPC goes on after a detour
  float endReachedDis = 1.5f;
  bool resetTarget = false;
  PathfindingTargetType pfTargetType{};
  Ref<IBattleAgent> battleTarget{}, recordBT{};
  bool searchOver = false;
  FIELDS(OffLineNpcLifeCycleData, selfBA, npcContent, pos, isPathfinding, currTargetPoint, nextPatrolPoint,
         endReachedDis, resetTarget, pfTargetType, battleTarget, recordBT, searchOver)
};

// The states that each mode of the AI begins with.
struct NpcOffLineModel {
  OffLineAiNormalState defaultNormalState = OffLineAiNormalState::Patrol;
  OffLineAiBattleState defaultBattleState = OffLineAiBattleState::Chase;
  FIELDS(NpcOffLineModel, defaultNormalState, defaultBattleState)
};

struct NPCOfflineCtrl : Hookable {
  Ref<NPCOfflineView> view{};
  FIELDS(NPCOfflineCtrl, view)

  void CtrlNormalMove(NpcMoveCtrlTypeEnum moveType);  // to currTargetPoint
  void CtrlSearch();
  void UpdateInput();
};

struct NpcOffLineCdCtrl : Hookable {
  Ref<NPCOfflineView> view{};
  FIELDS(NpcOffLineCdCtrl, view)

  void CdUpdate_BaseAtk();
};

class NPCOfflineView : public OffLineCharactorView {
 public:
  NPCOfflineCtrl ctrl;
  NpcOffLineModel npcModel;
  std::shared_ptr<NpcNormalData> normalModel;
  std::shared_ptr<OffLineAiFsmMgr> aiMgr;
  OffLineNpcLifeCycleData lifeData;
  NpcBattleData battleData;
  Ref<PVENPCTalk_OBJ> talkMod;
  NpcTalkData talkData;
  NpcOffLineCdCtrl cdCtrl;
  bool needDesInTrigger = false;
  AudioClipDataBase alertSound, deathSound;
  FIELDS(NPCOfflineView, ctrl, npcModel, normalModel, aiMgr, lifeData, battleData, talkMod, talkData, cdCtrl,
         needDesInTrigger, alertSound, deathSound)

  void Init();
  void InitValue();  // stronger with the hero's bio level, and with every stop of a drive
  void ReSet();      // prepares an object from the pool for a new life
  void InitialTalkInfo();

  bool IsSpeaking() const override;
  void BeHurt(OffLineCharactorView* sender, float dmg, HurtSendType hurtType, bool crt) override;
  bool IsHarmless() const override;
  bool LayerHide() const override;                       // a harmless NPC has no health bar until it is hurt
  bool IsAfter(const OffLineCharactorView& prey) const;  // an NPC that gives up keeps its target until it is home
  void SetBeHurtTalkData();
  void Say(const std::optional<TalkDataInfo>& talk);
  void Utter(const AudioClipDataBase& clip);
  void TryChangeState();

  // For the sensor-driven units.
  void CtrlMove();
  void CtrlMove(PathfindingTargetType type, Vec3 targetPos);
  void CtrlSearch();
  void CtrlAttack();
  void CtrlHurt();
  void CtrlDie();
  void UnitDead();
  void CtrlIdle();
  void ClearState();
  void AddSearchExitAction(const Action<>& action);
  void AddAttackExitAction(const Action<>& action);

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void Begin();
  void Suffer(OffLineCharactorView& sender, float dmg, HurtSendType hurtType);
  void ClearNormalModels();

  bool hasLived_ = false;
};

}  // namespace game::offline
