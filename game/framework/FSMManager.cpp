/*
 * Runs one state at a time from a list in which each state's id is its index.
 */
#include "game/framework/FSMManager.h"

namespace game {

void FSMManager::AddState(std::unique_ptr<FSMState> tmpState) {
  if (states_.size() >= slots_) return;
  tmpState->StateId = uint8_t(states_.size());
  states_.push_back(std::move(tmpState));
}

void FSMManager::ChangeState(uint8_t stateId) {
  if (stateId == curStateId) return;
  // Both lookups throw for an unknown id before any state is told to leave.
  FSMState& next = *states_.at(stateId);
  FSMState& current = *states_.at(curStateId);
  current.OnLeave();
  current.CopyState(next);
  next.OnBeforEnter();
  // OnBeforEnter still runs under the old id; OnEnter sees the new one.
  curStateId = stateId;
  next.OnEnter();
}

FSMState* FSMManager::GetState(uint8_t stateId) const {
  return stateId < states_.size() ? states_[stateId].get() : nullptr;
}

void FSMManager::Update() {
  states_.at(curStateId)->Update();
}

}  // namespace game
