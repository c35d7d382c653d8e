/*
 * Keeps one list of callbacks for each of three phases and runs it when that phase comes.
 * UpdateHandles adds and removes the callbacks of one object together, and Updatable stores what
 * UpdateMethods returned, so that removal looks for the same callbacks that were added.
 */
#include "game/scriptframe/UpdateManager.h"

#include <algorithm>

namespace game::scriptframe {
namespace {

const bool kUpdateManagerExposed =
    script::Expose<&UpdateManager::Instance, &UpdateManager::AddUpdate, &UpdateManager::AddLateUpdate,
                   &UpdateManager::AddFixedUpdate, &UpdateManager::RemoveUpdate, &UpdateManager::RemoveLateUpdate,
                   &UpdateManager::RemoveFixedUpdate, &UpdateManager::Dispose, &Updatable::AddUpdate,
                   &Updatable::RemoveUpdate, &Updatable::EnableUpdate>();

}  // namespace

void UpdateManager::Dispose() {
  for (Handles* handles : {&update_, &lateUpdate_, &fixedUpdate_}) handles->list.clear();
}

void UpdateManager::Handles::Remove(const Action<>& handle) {
  const auto last = std::find(list.rbegin(), list.rend(), handle);
  // A reverse iterator's base lies one past its element, hence the step. Removing A from A, B, A
  // leaves A, B.
  if (last != list.rend()) list.erase(std::next(last).base());
}

void UpdateManager::Handles::Run() {
  std::erase_if(list, [](const Action<>& handle) { return !handle; });
  // Callbacks may add or remove handles, which would upset a loop over list itself. One removed
  // during the tick still runs in it.
  running = list;
  for (const Action<>& handle : running) handle();
}

void UpdateHandles::Register() const {
  if (update) UpdateManager::Instance().AddUpdate(update);
  if (lateUpdate) UpdateManager::Instance().AddLateUpdate(lateUpdate);
  if (fixedUpdate) UpdateManager::Instance().AddFixedUpdate(fixedUpdate);
}

void UpdateHandles::Unregister() {
  // Existing avoids creating a manager only to unregister from it.
  if (UpdateManager* manager = UpdateManager::Existing()) {
    if (update) manager->RemoveUpdate(update);
    if (lateUpdate) manager->RemoveLateUpdate(lateUpdate);
    if (fixedUpdate) manager->RemoveFixedUpdate(fixedUpdate);
  }
  *this = {};
}

void Updatable::AddUpdate() {
  // Removing first keeps repeated calls from registering the methods twice.
  RemoveUpdate();
  handles_ = UpdateMethods();
  handles_.Register();
}

void Updatable::EnableUpdate(bool enable) {
  enable ? AddUpdate() : RemoveUpdate();
}

}  // namespace game::scriptframe
