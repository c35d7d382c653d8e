// A Signal is an ordered list of actions. Raising it runs the list as it stood at the start of the raise: later
// additions wait, removed actions still run, those of destroyed targets do not. An exception ends only the action it
// came from.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Action.h"
#include "engine/core/Log.h"

namespace engine {

// ActionList is the list behind a signal of any parameter types. It is copied when it is changed during a raise, so
// raising allocates nothing.
class ActionList {
 public:
  using Actions = std::vector<ActionBase>;

  void Add(const ActionBase& action);
  void Remove(const ActionBase& action);
  bool Contains(const ActionBase& action) const;
  std::shared_ptr<const Actions> Snapshot() const { return actions_; }

 private:
  Actions& Writable();

  std::shared_ptr<Actions> actions_;
};

// A Subscription takes its action out of the signal when it is dropped. It may outlive the signal.
class [[nodiscard]] Subscription {
 public:
  Subscription() = default;
  Subscription(std::weak_ptr<ActionList> list, ActionBase action);
  Subscription(Subscription&& other) noexcept = default;
  Subscription& operator=(Subscription&& other) noexcept;
  ~Subscription();

  void Detach();

 private:
  std::weak_ptr<ActionList> list_;
  ActionBase action_;
};

// A copy of a signal starts without listeners.
class SignalBase {
 public:
  SignalBase() = default;
  SignalBase(const SignalBase&) {}
  SignalBase(SignalBase&&) noexcept = default;
  SignalBase& operator=(const SignalBase&) { return *this; }
  SignalBase& operator=(SignalBase&&) noexcept = default;
  ~SignalBase();

  void Clear();
  size_t Size() const;
  bool Empty() const { return Size() == 0; }

 protected:
  ActionList& List();

  std::shared_ptr<ActionList> list_;
};

template <class... A>
class Signal : public SignalBase {
 public:
  using Listener = Action<A...>;

  // The action stays until it is removed or its target is destroyed.
  void Add(const Listener& action) { List().Add(action); }

  // AddOnce ignores an action that is already in the list.
  void AddOnce(const Listener& action) {
    if (!Contains(action)) Add(action);
  }

  // The action stays as long as the caller keeps the result.
  Subscription Subscribe(const Listener& action) {
    Add(action);
    return {list_, action};
  }

  // Remove takes out the last action that equals this one.
  void Remove(const Listener& action) {
    if (list_) list_->Remove(action);
  }

  bool Contains(const Listener& action) const { return list_ && list_->Contains(action); }

  void Raise(A... arguments) const {
    const auto actions = list_ ? list_->Snapshot() : nullptr;
    if (!actions) return;
    for (const ActionBase& action : *actions) Guarded("a listener", [&] { Listener::Call(action, arguments...); });
  }
};

}  // namespace engine
