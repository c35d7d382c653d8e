// A Behavior is one tree of one owner: its tasks, variables, events and settings. It has no clock and no random
// numbers; a runner ticks it.
#pragma once

#include <bitset>

#include "engine/core/Signal.h"
#include "engine/tree/TreeSource.h"

namespace engine::tree {

class Behavior : public Entry {
 public:
  // CheckForSerialization reads the asset once. A broken asset is logged and leaves no root.
  void CheckForSerialization();
  virtual std::string OwnerName() const { return "nobody"; }

  std::shared_ptr<SharedVariable> GetVariable(const std::string& name) const { return source.variables.Get(name); }
  void SetVariable(const std::string& name, std::shared_ptr<SharedVariable> variable);  // also in the tasks

  template <class VariableKind>
  void SetVariableValue(const std::string& name, typename VariableKind::Content value) {
    if (!dynamic_cast<VariableKind*>(GetVariable(name).get())) SetVariable(name, std::make_shared<VariableKind>());
    static_cast<VariableKind&>(*GetVariable(name)).Value = std::move(value);
  }

  // The first call of SaveResetValues remembers the values of the variables; every later one restores them.
  void SaveResetValues();

  void SendEvent(const std::string& name) { ++events_[name]; }
  int TimesSent(const std::string& name) const { return events_.Get(name); }

  void EachTask(FunctionRef<void(Task&)> visit) const;

  TaskStatus ExecutionStatus{};  // Running while a runner has the tree enabled
  bool StartWhenEnabled = true, PauseWhenDisabled = false, RestartWhenComplete = false, ResetValuesOnRestart = false;
  bool LogTaskChanges = false;
  FIELDS(Behavior, ExecutionStatus, StartWhenEnabled, PauseWhenDisabled, RestartWhenComplete, ResetValuesOnRestart,
         LogTaskChanges)

  TreeSource source;
  std::bitset<size_t(TaskEvent::Count)> HasEvent;
  Signal<> OnBehaviorStart, OnBehaviorRestart, OnBehaviorEnd;

 protected:
  std::shared_ptr<const TreeAsset> externalBehavior;
  bool hasSerialized = false, isPaused = false, initialized = false;

 private:
  Dictionary<std::string, int> events_;
  Dictionary<std::string, std::shared_ptr<void>> resetValues_;
};

// EventReceived succeeds if the event has been sent since the task last ended.
class EventReceived : public Task {
 public:
  EventReceived() : Task(TaskKind::Conditional) {}

  void OnAwake() override { OnEnd(); }
  TaskStatus OnUpdate() override { return StatusOf(Owner->TimesSent(event) != seen_); }
  void OnEnd() override { seen_ = Owner->TimesSent(event); }

  std::string event;
  FIELDS(EventReceived, event)

 private:
  int seen_ = 0;
};

}  // namespace engine::tree
