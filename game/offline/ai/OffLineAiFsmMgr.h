// OffLineAiFsmMgr is an NPC's mind. It has two modes, in a fight and outside, and chooses the character that the NPC
// fights. The components on the NPC's object say which states each mode has.
#pragma once

#include "game/offline/Names.h"
#include "game/offline/characters/CharactorEnums.h"

namespace game::offline {

class BattleOffLineAiMgr;
class NormalOffLineAiMgr;

class OffLineAiComponent : public Component {
 public:
  int npcFixId = 1001;
  int campValue = 150, canAtkValue = 100;
  int hurtValue = -10, deadValue = -100;  // what a blow to the NPC, and its death, add to the hero's camp value
  int hatredValue = 0;
  bool needDesInTrigger = false;
  FIELDS(OffLineAiComponent, npcFixId, campValue, canAtkValue, hurtValue, deadValue, hatredValue, needDesInTrigger)

  void ChargeDate(NPCOfflineView* view) const;
};

class BaseOffLineAiState : public Hookable {
 public:
  FIELDS(BaseOffLineAiState)
  virtual ~BaseOffLineAiState() = default;

  virtual bool ChangeBaseState(OffLineAiBaseState mode);
  virtual void OnEnter();
  virtual void OnExcute();  // every frame
  virtual void OnExit();
};

struct NpcAiSort {
  FIELDS(NpcAiSort)

  static int Compare(OffLineCharactorView* x, OffLineCharactorView* y);  // the less hated character comes first
};

class OffLineAiFsmMgr : public Entry {
 public:
  Ref<NPCOfflineView> npcView;
  OffLineAiBaseState currAiBaseState = OffLineAiBaseState::Normal;
  std::shared_ptr<NormalOffLineAiMgr> normalAiMgr;
  std::shared_ptr<BattleOffLineAiMgr> battleAiMgr;
  std::vector<Ref<OffLineCharactorView>> triggerTargetList;  // characters in sight
  int timeCheck = 0;                                         // spreads the scans over five frames
  FIELDS(OffLineAiFsmMgr, npcView, currAiBaseState, normalAiMgr, battleAiMgr, triggerTargetList, timeCheck)

  explicit OffLineAiFsmMgr(NPCOfflineView* view);
  void AddNormalState();
  void AddBattleState();

  void NpcAiUpdate();
  void BattleCheck();

  // ChangeBattleState_CheckTrigger offers the NPC a target that it sees, ChangeBattleState one that has struck the NPC.
  // They return true if a fight begins. `log` is true if the offered target was as hated as the old one and won by
  // chance.
  bool ChangeBattleState_CheckTrigger(OffLineCharactorView* candidate, bool& log);
  bool ChangeBattleState(OffLineCharactorView* candidate);
  bool ChangeNormalState();
  bool ChangeBaseState(OffLineAiBaseState targetState);

 private:
  bool WinsTie() const;
  bool Engage(OffLineCharactorView* candidate);
};

}  // namespace game::offline
