// BattleOffLineAiMgr steers an NPC in a fight. The NPC chases and strikes its target, and backs off to its home when
// the target or the home is too far away. An NPC that backs off does not fight again before it is home.
#pragma once

#include "game/offline/ai/NpcBattleData.h"
#include "game/offline/ai/OffLineAiFsmMgr.h"

namespace game::offline {

class BattaleOffLineAiState : public BaseOffLineAiState {
 public:
  Ref<BattleOffLineAiMgr> battleAiMgr;
  OffLineAiBattleState battleAiState;
  FIELDS(BattaleOffLineAiState, battleAiMgr, battleAiState)

  BattaleOffLineAiState(BattleOffLineAiMgr* manager, OffLineAiBattleState id);
  virtual bool ChangeBattleAiState(OffLineAiBattleState target);

 protected:
  NPCOfflineView& Npc() const;
  void SetPace(NPCChaseMoveType pace) const;
};

struct ChaseBattleAiState : BattaleOffLineAiState {
  FIELDS(ChaseBattleAiState)
  using BattaleOffLineAiState::BattaleOffLineAiState;
  void OnEnter() override;
  void OnExcute() override;
};

struct AttackBattleAiState : BattaleOffLineAiState {
  FIELDS(AttackBattleAiState)
  using BattaleOffLineAiState::BattaleOffLineAiState;
  void OnEnter() override;
  void OnExcute() override;
};

struct BackOffAiState : BattaleOffLineAiState {
  FIELDS(BackOffAiState)
  using BattaleOffLineAiState::BattaleOffLineAiState;
  bool ChangeBattleAiState(OffLineAiBattleState target) override;
  void OnEnter() override;
  void OnExcute() override;
};

class BattleOffLineAiMgr : public Entry {
 public:
  Ref<OffLineAiFsmMgr> aiMgr;
  OffLineAiBaseState aiBaseState = OffLineAiBaseState::Battle;
  std::shared_ptr<BattaleOffLineAiState> currState;  // null outside a fight
  Dictionary<OffLineAiBattleState, std::shared_ptr<BattaleOffLineAiState>> battleAiStateDic;
  FIELDS(BattleOffLineAiMgr, aiMgr, aiBaseState, currState, battleAiStateDic)

  explicit BattleOffLineAiMgr(OffLineAiFsmMgr* manager) : aiMgr(manager) {}

  void SetAiBattleState(OffLineAiBattleState state);
  bool OnBattleEnter(OffLineAiBattleState targetState);
  void OnBattleExit();
  bool ChangeBattleAiState(OffLineAiBattleState target);
  void OnBattleAiUpdate();

  bool IsIn(OffLineAiBattleState state) const { return currState && currState->battleAiState == state; }
  bool HoldsBack() const;  // the NPC is passive, and not yet hurt badly enough

 private:
  OffLineAiBattleState WantedState() const;
};

}  // namespace game::offline
