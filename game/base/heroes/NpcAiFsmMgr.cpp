#include "game/base/heroes/NpcAiFsmMgr.h"

#include "game/base/heroes/NpcLifeStates.h"
#include "game/base/heroes/NpcView.h"
#include "game/base/heroes/NpcWorkStates.h"

namespace game {

void NpcAiStateAbstarct::OnEnter() {
  HOOK(&NpcAiStateAbstarct::OnEnter, this);
}

void NpcAiStateAbstarct::OnUpdate() {
  HOOK(&NpcAiStateAbstarct::OnUpdate, this);
}

void NpcAiStateAbstarct::OnExit() {
  HOOK(&NpcAiStateAbstarct::OnExit, this);
}

NpcView& NpcAiStateAbstarct::Figure() const {
  return *currNpcAiFsmMgr->currNpcView;
}

NpcCtrl& NpcAiStateAbstarct::Legs() const {
  return *Figure().ctrl;
}

HeroAttribute& NpcAiStateAbstarct::Hero() const {
  return *Figure().currNpcData;
}

void NpcAiStateAbstarct::Animate(NpcState animation) const {
  Figure().npcFsmMgr->ChangeFsmState(animation, true);
}

void NpcAiStateAbstarct::SwitchTo(NpcAiState state) const {
  currNpcAiFsmMgr->ChangeFsmState(state, true);
}

NpcAiFsmMgr::NpcAiFsmMgr(NpcView* view) : currNpcView(view) {
  HOOK_NEW(view);
  auto& states = currNpcAiState_Dic;
  states.Add(NpcAiState::Think, std::make_shared<NpcAiStateThink>(this, 1));
  states.Add(NpcAiState::WalkAround, std::make_shared<NpcAiStateWalkAround>(this, 0));
  states.Add(NpcAiState::Stay, std::make_shared<NpcAiStateStay>(this, 5));
  NpcAiStateWork::AddAllTo(*this);
  states.Add(NpcAiState::ChatWithMainRole, std::make_shared<NpcAiStateTalkWithMainRole>(this, 8));
  states.Add(NpcAiState::Sleep, std::make_shared<NpcAiStateSleep>(this, 8));
  states.Add(NpcAiState::Born, std::make_shared<NpcAiStateBorn>(this, 8));
  currNpcAiState = states.Get(currNpcAiState_Enum);
}

bool NpcAiFsmMgr::ChangeFsmState(NpcAiState targetState, bool ignorWeight) {
  HOOK(&NpcAiFsmMgr::ChangeFsmState, this, targetState, ignorWeight);
  if (targetState == currNpcAiState_Enum || !currNpcAiState) return false;
  const auto next = currNpcAiState_Dic.Get(targetState);
  if (!next || (!ignorWeight && next->aiStateweight >= currNpcAiState->aiStateweight)) return false;
  currNpcAiState->OnExit();
  currNpcAiState_Enum = targetState;
  currNpcAiState = next;
  next->OnEnter();
  return true;
}

void NpcAiFsmMgr::OnAiUpdate() {
  HOOK(&NpcAiFsmMgr::OnAiUpdate, this);
  if (currNpcAiState) currNpcAiState->OnUpdate();
}

}  // namespace game
