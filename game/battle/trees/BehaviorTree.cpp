/*
 * Turns a switch into calls on the controller, and keeps the flags that decide whether switching
 * on resumes, starts or does nothing. The first EnableBehavior also notes which events the tasks
 * hear, and the controller's TellTops reads that. A new external tree ends the current run first
 * and clears `initialized`, so the events are noted again.
 */
#include "game/battle/trees/BehaviorTree.h"

namespace game {

BehaviorTree::~BehaviorTree() {
  if (ctrl) Guarded("the end of a tree", [this] { ctrl->DestroyBehavior(*this); });
}

void BehaviorTree::SetEnabled(bool on) {
  HOOK(&BehaviorTree::SetEnabled, this, on);
  if (std::exchange(enabled, on) == on) return;
  if (!on) return DisableBehavior();
  // A paused tree is always resumed. Otherwise StartWhenEnabled counts only once EnableBehavior
  // has been called, so switching on before that starts nothing.
  if (std::exchange(isPaused, false) || (StartWhenEnabled && initialized)) EnableBehavior();
}

void BehaviorTree::EnableBehavior() {
  HOOK(&BehaviorTree::EnableBehavior, this);
  if (ctrl) ctrl->EnableBehavior(*this);
  if (std::exchange(initialized, true)) return;
  HasEvent.reset();
  EachTask([this](const tree::Task& task) {
    for (size_t event = 0; event < HasEvent.size(); ++event)
      if (task.Hears(tree::TaskEvent(event))) HasEvent.set(event);
  });
}

void BehaviorTree::DisableBehavior() {
  HOOK(script::overload<void()>(&BehaviorTree::DisableBehavior), this);
  DisableBehavior(PauseWhenDisabled);
}

void BehaviorTree::DisableBehavior(bool pause) {
  HOOK(script::overload<void(bool)>(&BehaviorTree::DisableBehavior), this, pause);
  if (!ctrl) return;
  ctrl->DisableBehavior(*this, pause);
  isPaused = pause;
}

std::vector<tree::TaskPointer> BehaviorTree::GetActiveTasks() {
  HOOK(&BehaviorTree::GetActiveTasks, this);
  return ctrl ? ctrl->GetActiveTasks(*this) : std::vector<tree::TaskPointer>();
}

std::shared_ptr<const tree::TreeAsset> BehaviorTree::ExternalBehavior() const {
  HOOK(&BehaviorTree::ExternalBehavior, this);
  return externalBehavior;
}

void BehaviorTree::SetExternalBehavior(std::shared_ptr<const tree::TreeAsset> asset) {
  HOOK(&BehaviorTree::SetExternalBehavior, this, asset);
  DisableBehavior(false);
  hasSerialized = initialized = false;
  externalBehavior = std::move(asset);
  if (StartWhenEnabled) EnableBehavior();
}

TYPES(BehaviorTree);

}  // namespace game
