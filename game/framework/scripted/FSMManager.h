// FSMManager is a small state machine that only scripts use. Its states are numbered in the order in which they are
// added. State 0 is current from the start, without a call of its OnEnter. A script makes plain states, replaces their
// methods, and tells them apart by their StateId.
#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Type.h"

namespace game {

class FSMState : public engine::Hookable {
 public:
  virtual ~FSMState() = default;

  // A change of state calls these four methods in this order, the first two on the state that is left.
  virtual void OnLeave();
  virtual void CopyState(FSMState& frontState);
  virtual void OnBeforEnter();
  virtual void OnEnter();

  virtual void Update();

  uint8_t StateId = 0;
  FIELDS(FSMState, StateId)
};

class FSMManager : public engine::Hookable {
 public:
  static constexpr int kMostStates = 256;  // because their numbers have 8 bits

  explicit FSMManager(int number) : slots_(size_t(std::clamp(number, 0, kMostStates))) {}

  void AddState(std::shared_ptr<FSMState> tmpState);  // ignored when all slots are taken
  void ChangeState(uint8_t stateId);                  // throws for a state that was not added; the current one stays
  FSMState* GetState(uint8_t stateId) const;
  FSMState* GetCurrtState() const;
  void Update();

  FIELDS(FSMManager, curStateId)

 private:
  size_t slots_;
  std::vector<std::shared_ptr<FSMState>> states_;
  uint8_t curStateId = 0;
};

}  // namespace game
