// NpcAiFsmMgr decides what a hero's figure does. Without an order it moves between the states of NpcLifeStates.h; the
// states of NpcWorkStates.h are entered and left only on an order.
#pragma once

#include "game/base/heroes/NpcFsmMgr.h"
#include "game/data/heroes/NpcMsgBase.h"

namespace game {

class HeroAttribute;
class NpcAiFsmMgr;
class NpcCtrl;

class NpcAiStateAbstarct : public Hookable {
 public:
  Ref<NpcAiFsmMgr> currNpcAiFsmMgr;
  int aiStateweight = 0;
  FIELDS(NpcAiStateAbstarct, currNpcAiFsmMgr, aiStateweight)

  NpcAiStateAbstarct(NpcAiFsmMgr* machine, int weight) : currNpcAiFsmMgr(machine), aiStateweight(weight) {}
  virtual ~NpcAiStateAbstarct() = default;

  virtual void OnEnter();
  virtual void OnUpdate();
  virtual void OnExit();

 protected:
  NpcView& Figure() const;
  NpcCtrl& Legs() const;
  HeroAttribute& Hero() const;
  void Animate(NpcState animation) const;
  void SwitchTo(NpcAiState state) const;
};

class NpcAiFsmMgr : public Entry {
 public:
  Ref<NpcView> currNpcView;
  NpcAiState currNpcAiState_Enum = NpcAiState::Think;
  std::shared_ptr<NpcAiStateAbstarct> currNpcAiState;
  Dictionary<NpcAiState, std::shared_ptr<NpcAiStateAbstarct>> currNpcAiState_Dic;
  FIELDS(NpcAiFsmMgr, currNpcView, currNpcAiState_Enum, currNpcAiState, currNpcAiState_Dic)

  explicit NpcAiFsmMgr(NpcView* view);

  // ChangeFsmState returns false for the current state and for a state that is not in the table. Unless `ignorWeight`
  // is set, it also returns false if the target state is not lighter than the current one.
  bool ChangeFsmState(NpcAiState targetState, bool ignorWeight);
  void OnAiUpdate();
};

}  // namespace game
