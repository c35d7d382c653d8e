// NormalOffLineAiMgr steers an NPC that is not in a fight. The NPC patrols, and turns aside to search a box or to
// follow a character.
#pragma once

#include "game/offline/ai/OffLineAiFsmMgr.h"

namespace game::offline {

class NormalOffLineAiState : public BaseOffLineAiState {
 public:
  Ref<NormalOffLineAiMgr> normalAiMgr;
  OffLineAiNormalState normalAiState;
  FIELDS(NormalOffLineAiState, normalAiMgr, normalAiState)

  NormalOffLineAiState(NormalOffLineAiMgr* manager, OffLineAiNormalState id);
  virtual bool ChangeNormalAiState(OffLineAiNormalState target);
  void UpdateSearchInfo();  // turns the NPC to a box within reach

 protected:
  NPCOfflineView& Npc() const;
  NpcNormalData& Models() const;
  bool HasArrivedAt(Vec3 point) const;
};

struct PatrolNormalAiState : NormalOffLineAiState {
  bool startTalk = false;
  float timer = 0, frequency = 0.5f;
  bool flagSwitch = false;
  Vec3 foreRecord, backRecord;  // where the NPC stood at the last two checks
  bool isPathfindState = false, isStayState = false;
  float stayTime = 0;
  FIELDS(PatrolNormalAiState, startTalk, timer, frequency, flagSwitch, foreRecord, backRecord, isPathfindState,
         isStayState, stayTime)

  using NormalOffLineAiState::NormalOffLineAiState;
  void OnEnter() override;
  void OnExcute() override;
  void PatrolStateUpdate();
  void SetPatrolTalk();
  void UpdateFollowInfo();
  void AgentJudgeUpdate();  // an NPC that is stuck at a wall gives up the point it wanders to
};

struct SearchNormalAiState : NormalOffLineAiState {
  FIELDS(SearchNormalAiState)
  using NormalOffLineAiState::NormalOffLineAiState;
  void OnEnter() override;
  void OnExcute() override;
  void DoSearch();
  void OnSearchTargetIsNull();
};

struct FollowNormalAiState : NormalOffLineAiState {
  FIELDS(FollowNormalAiState)
  using NormalOffLineAiState::NormalOffLineAiState;
  void OnEnter() override;
  void OnExcute() override;
  void OnEndFollow();
};

// TalkNormalAiState does nothing, unless a script fills it in.
struct TalkNormalAiState : NormalOffLineAiState {
  FIELDS(TalkNormalAiState)
  using NormalOffLineAiState::NormalOffLineAiState;
};

class NormalOffLineAiMgr : public Entry {
 public:
  Ref<OffLineAiFsmMgr> aiMgr;
  OffLineAiBaseState aiBaseState = OffLineAiBaseState::Normal;
  std::shared_ptr<NormalOffLineAiState> currState;  // null during a fight
  Dictionary<OffLineAiNormalState, std::shared_ptr<NormalOffLineAiState>> normalAiStateDic;
  FIELDS(NormalOffLineAiMgr, aiMgr, aiBaseState, currState, normalAiStateDic)

  explicit NormalOffLineAiMgr(OffLineAiFsmMgr* manager) : aiMgr(manager) {}

  void SetAiNormalState(OffLineAiNormalState state);
  bool ChangeNormalAiState(OffLineAiNormalState target);
  void OnNormalAiUpdate();
  bool OnNormalEnter(OffLineAiNormalState target);
  void OnNormalExit();

  bool IsIn(OffLineAiNormalState state) const { return currState && currState->normalAiState == state; }
};

}  // namespace game::offline
