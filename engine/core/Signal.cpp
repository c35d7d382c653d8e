/*
 * Keeps each signal's actions in a copy-on-write vector. Add and Remove change it through
 * Writable, which first copies it if a raise still holds a snapshot. A Subscription refers to its
 * list weakly and removes its action when detached, overwritten or destroyed.
 */
#include "engine/core/Signal.h"

#include <algorithm>

namespace engine {

void ActionList::Add(const ActionBase& action) {
  if (!action) return;
  Actions& actions = Writable();
  // Actions that have gone dead are swept out here, whenever a new one is added.
  std::erase_if(actions, [](const ActionBase& old) { return !old; });
  actions.push_back(action);
}

void ActionList::Remove(const ActionBase& action) {
  // This check spares a needless copy of the list and ensures that the search below succeeds.
  if (!Contains(action)) return;
  Actions& actions = Writable();
  // base() points one past the element found, hence the - 1: in [a, b, a], removing a erases index
  // 2.
  actions.erase(std::find(actions.rbegin(), actions.rend(), action).base() - 1);
}

bool ActionList::Contains(const ActionBase& action) const {
  return actions_ && std::find(actions_->begin(), actions_->end(), action) != actions_->end();
}

ActionList::Actions& ActionList::Writable() {
  if (!actions_)
    actions_ = std::make_shared<Actions>();
  else if (actions_.use_count() > 1)
    actions_ = std::make_shared<Actions>(*actions_);
  return *actions_;
}

Subscription::Subscription(std::weak_ptr<ActionList> list, ActionBase action)
    : list_(std::move(list)), action_(std::move(action)) {}

Subscription& Subscription::operator=(Subscription&& other) noexcept {
  if (this == &other) return *this;
  Detach();
  list_ = std::move(other.list_);
  action_ = std::move(other.action_);
  return *this;
}

Subscription::~Subscription() {
  Detach();
}

void Subscription::Detach() {
  if (const auto list = std::exchange(list_, {}).lock()) list->Remove(action_);
  action_ = {};
}

SignalBase::~SignalBase() = default;

void SignalBase::Clear() {
  list_.reset();  // old subscriptions must not remove actions that are added from now on
}

size_t SignalBase::Size() const {
  const auto actions = list_ ? list_->Snapshot() : nullptr;
  if (!actions) return 0;
  return size_t(std::count_if(actions->begin(), actions->end(), [](const ActionBase& action) { return bool(action); }));
}

ActionList& SignalBase::List() {
  if (!list_) list_ = std::make_shared<ActionList>();
  return *list_;
}

}  // namespace engine
