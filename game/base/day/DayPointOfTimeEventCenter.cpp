#include "game/base/day/DayPointOfTimeEventCenter.h"

#include "engine/core/Random.h"
#include "game/data/Countdowns.h"

namespace game {
namespace {

struct CurrentTimetable {
  Ref<DayPointOfTimeEventCenter> timetable;
};

}  // namespace

DayPointOfTimeEventCenter* DayPointOfTimeEventCenter::Instance() {
  HOOK(&DayPointOfTimeEventCenter::Instance);
  return PerWorld<CurrentTimetable>().timetable.Get();
}

void DayPointOfTimeEventCenter::OnCreated() {
  PerWorld<CurrentTimetable>().timetable = this;
}

void DayPointOfTimeEventCenter::OnStarted() {
  CallAfter(0, Act<&DayPointOfTimeEventCenter::SecondUpdate>(this), 1);
}

std::string DayPointOfTimeEventCenter::GetGUID() {
  HOOK(&DayPointOfTimeEventCenter::GetGUID);
  std::string guid = "xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx";
  for (char& digit : guid) {
    if (digit == 'x') digit = "0123456789abcdef"[Random::Range(0, 16)];
  }
  return guid;
}

void DayPointOfTimeEventCenter::AddPoTAction(ExecuteMode type, const Action<>& action, int startTime, int endTime) {
  using Form = void(ExecuteMode, const Action<>&, int, int);
  HOOK(script::overload<Form>(&DayPointOfTimeEventCenter::AddPoTAction), this, type, action, startTime, endTime);
  if (size_t(type) >= slots_.size()) return;
  const std::string guid = GetGUID();
  unexecutedAction.Add(
      guid, {.guid = guid, .action = action, .startTime = startTime, .endTime = endTime, .executeType = type});
}

void DayPointOfTimeEventCenter::AddPoTAction(ExecuteMode type, const Action<>& action, int startTime) {
  using Form = void(ExecuteMode, const Action<>&, int);
  HOOK(script::overload<Form>(&DayPointOfTimeEventCenter::AddPoTAction), type, action, startTime);
  if (DayPointOfTimeEventCenter* timetable = Instance()) timetable->AddPoTAction(type, action, startTime, startTime);
}

void DayPointOfTimeEventCenter::AddPoTAction(ExecuteMode type, const Action<>& action, int startTime, int endTime,
                                             int fixedTime) {
  using Form = void(ExecuteMode, const Action<>&, int, int, int);
  HOOK(script::overload<Form>(&DayPointOfTimeEventCenter::AddPoTAction), type, action, startTime, endTime, fixedTime);
  DayPointOfTimeEventCenter* timetable = Instance();
  if (!timetable) return;
  timetable->fixedTime = fixedTime;
  timetable->AddPoTAction(type, action, startTime, endTime);
}

void DayPointOfTimeEventCenter::RemovePoTAction(ExecuteMode type, const Action<>& action) {
  HOOK(&DayPointOfTimeEventCenter::RemovePoTAction, this, type, action);
  if (size_t(type) < slots_.size()) Slot(type).Remove(action);
  for (const PoTActionInfo& waiting : unexecutedAction.Values()) {
    if (waiting.action == action) unexecutedAction.Remove(waiting.guid);
  }
}

void DayPointOfTimeEventCenter::OnFrame() {
  currentPointOfTime += TakeWholeSeconds(gathered_);
  Slot(ExecuteMode::OnUpdate).Raise();
  if (dueOnce_.empty()) return;
  const std::vector<Action<>> due = std::exchange(dueOnce_, {});
  Slot(ExecuteMode::Once).Raise();
  for (const Action<>& action : due) Slot(ExecuteMode::Once).Remove(action);
}

void DayPointOfTimeEventCenter::SecondUpdate() {
  HOOK(&DayPointOfTimeEventCenter::SecondUpdate, this);
  SetPointOfTimeAction();
  Slot(ExecuteMode::OnSecondUpdate).Raise();
  if (fixedTime > 0 && currentPointOfTime % fixedTime == 0) Slot(ExecuteMode::OnFixedTimeUpdate).Raise();
}

void DayPointOfTimeEventCenter::SetPointOfTimeAction() {
  HOOK(&DayPointOfTimeEventCenter::SetPointOfTimeAction, this);
  for (const PoTActionInfo& entry : unexecutedAction.Values()) {
    if (entry.startTime > currentPointOfTime || !unexecutedAction.Remove(entry.guid)) continue;
    if (entry.onStart) entry.onStart();
    Slot(entry.executeType).AddOnce(entry.action);
    if (entry.executeType == ExecuteMode::Once)
      dueOnce_.push_back(entry.action);
    else
      executingAction.Add(entry.guid, entry);
  }
  for (const PoTActionInfo& entry : executingAction.Values()) {
    if (entry.endTime > currentPointOfTime) continue;
    executingAction.Remove(entry.guid);
    if (entry.onEnd) entry.onEnd();
    Slot(entry.executeType).Remove(entry.action);
  }
}

TYPES(DayPointOfTimeEventCenter, ExecuteMode, PoTActionInfo);
LIVE_FIELDS(PoTActionInfo, action, onStart, onEnd);
LIVE_FIELDS(DayPointOfTimeEventCenter, unexecutedAction, executingAction);

}  // namespace game
