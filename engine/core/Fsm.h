// A finite-state machine with one table of guards.
#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Dictionary.h"

namespace engine {

// State has Enter(), Update() and Exit().
template <class Id, class State>
class Fsm {
 public:
  using Condition = std::function<bool(Id from, Id to)>;

  // False, and the first one stays, if the id is taken.
  bool Add(Id id, std::unique_ptr<State> state) { return states_.Add(id, std::move(state)); }

  State* Find(Id id) const {
    const auto* state = states_.Find(id);
    return state ? state->get() : nullptr;
  }

  // A state without a row may go anywhere.
  void Allow(Id from, std::vector<Id> targets) { targets_.Set(from, std::move(targets)); }

  // Every change must also pass all conditions. A name that is taken replaces the earlier one.
  void Require(std::string_view name, Condition condition) { conditions_.Set(name, std::move(condition)); }

  // The initial state is current without its Enter.
  void SetInitial(Id id) {
    if (State* state = Find(id)) current_ = state, currentId_ = id;
  }

  // False, and nothing happens, if the state is missing. Unless forced, also if it is current or a guard says no.
  // A change asked for inside Enter happens at once and is judged by the new state.
  bool Change(Id id, bool force = false) {
    State* next = Find(id);
    if (!next || (!force && (next == current_ || !Permits(id)))) return false;
    if (current_) current_->Exit();
    current_ = next;
    currentId_ = id;
    next->Enter();
    return true;
  }

  void Update() {
    if (current_) current_->Update();
  }

  State* Current() const { return current_; }

  // A state with a ReportedId(own) method may go by another id than its own.
  Id CurrentId() const {
    if constexpr (requires { current_->ReportedId(currentId_); }) {
      if (current_) return current_->ReportedId(currentId_);
    }
    return currentId_;
  }

 private:
  bool Permits(Id to) const {
    if (!current_) return true;
    const std::vector<Id>* targets = targets_.Find(currentId_);
    if (targets && std::find(targets->begin(), targets->end(), to) == targets->end()) return false;
    for (const auto& [name, condition] : conditions_)
      if (!condition(currentId_, to)) return false;
    return true;
  }

  Dictionary<Id, std::unique_ptr<State>> states_;
  Dictionary<Id, std::vector<Id>> targets_;
  Dictionary<std::string, Condition> conditions_;
  State* current_ = nullptr;
  Id currentId_{};
};

}  // namespace engine
