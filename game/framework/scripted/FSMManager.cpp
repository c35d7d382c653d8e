/*
 * States sit in a vector where the index is the StateId, and curStateId picks the one that Update
 * runs. AddState fills the vector, and ChangeState moves between entries while calling the states'
 * methods around the switch. The methods of FSMState do nothing by themselves.
 */
#include "game/framework/scripted/FSMManager.h"
#include "game/Common.h"

namespace game {

const bool kFSMExposed = script::ExposeNew<FSMState>() && script::ExposeNew<FSMManager, int>();

void FSMManager::AddState(std::shared_ptr<FSMState> tmpState) {
  HOOK(&FSMManager::AddState, this, tmpState);
  if (!tmpState || states_.size() >= slots_) return;
  // The id is taken before the push, so it equals the index. With at most 256 slots it is at most
  // 255 and fits.
  tmpState->StateId = uint8_t(states_.size());
  states_.push_back(std::move(tmpState));
}

void FSMManager::ChangeState(uint8_t stateId) {
  HOOK(&FSMManager::ChangeState, this, stateId);
  if (stateId == curStateId) return;
  // Both lookups throw for an unknown id, and they come before any callback, so a failed change
  // has no effect.
  FSMState& next = *states_.at(stateId);
  FSMState& current = *states_.at(curStateId);
  current.OnLeave();
  current.CopyState(next);
  next.OnBeforEnter();
  // GetCurrtState still gives the old state during OnBeforEnter, and the new one from OnEnter on.
  curStateId = stateId;
  next.OnEnter();
}

FSMState* FSMManager::GetState(uint8_t stateId) const {
  HOOK(&FSMManager::GetState, this, stateId);
  return stateId < states_.size() ? states_[stateId].get() : nullptr;
}

void FSMManager::Update() {
  HOOK(&FSMManager::Update, this);
  states_.at(curStateId)->Update();
}

void FSMState::OnLeave() {
  HOOK(&FSMState::OnLeave, this);
}

void FSMState::CopyState(FSMState& frontState) {
  HOOK(&FSMState::CopyState, this, frontState);
}

void FSMState::OnBeforEnter() {
  HOOK(&FSMState::OnBeforEnter, this);
}

void FSMState::OnEnter() {
  HOOK(&FSMState::OnEnter, this);
}

void FSMState::Update() {
  HOOK(&FSMState::Update, this);
}

FSMState* FSMManager::GetCurrtState() const {
  HOOK(&FSMManager::GetCurrtState, this);
  return GetState(curStateId);
}

}  // namespace game
