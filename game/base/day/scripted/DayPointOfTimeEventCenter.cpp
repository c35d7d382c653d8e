#include "game/base/day/scripted/DayPointOfTimeEventCenter.h"

#include "engine/core/Random.h"
#include "game/data/Countdowns.h"

namespace game {
namespace {

using Timetable = DayPointOfTimeEventCenter;

struct CurrentTimetable {
  Ref<Timetable> timetable;
};

// The slots for each ExecuteMode, by the names that scripts know.
struct Slots {
  static Signal<>& get_Once(Timetable& timetable) { return timetable.Slot(ExecuteMode::Once); }
  static Signal<>& get_OnUpdate(Timetable& timetable) { return timetable.Slot(ExecuteMode::OnUpdate); }
  static Signal<>& get_OneSecondUpdate(Timetable& timetable) { return timetable.Slot(ExecuteMode::OnSecondUpdate); }
  static Signal<>& get_OnFixedTimeUpdate(Timetable& timetable) {
    return timetable.Slot(ExecuteMode::OnFixedTimeUpdate);
  }
};

struct FunctionTests {
  static void TestFuncAction(Timetable&, const std::function<std::string(int)>& function) { function(2); }
  static std::string TestFuncRetrun(Timetable&, int number) { return std::to_string(number); }
};

const bool kSlotsExposed =
    script::Expose<&Slots::get_Once, &Slots::get_OnUpdate, &Slots::get_OneSecondUpdate, &Slots::get_OnFixedTimeUpdate,
                   &FunctionTests::TestFuncAction, &FunctionTests::TestFuncRetrun>("DayPointOfTimeEventCenter");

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
  AddActionInfo(unexecutedAction,
                {.guid = GetGUID(), .action = action, .startTime = startTime, .endTime = endTime, .executeType = type});
}

void DayPointOfTimeEventCenter::AddActionInfo(ByGuid& actions, const PoTActionInfo& info) {
  HOOK(script::overload<void(ByGuid&, const PoTActionInfo&)>(&Timetable::AddActionInfo), this, actions, info);
  actions.Add(info.guid, info);
}

void DayPointOfTimeEventCenter::AddActionInfo(Listed& actions, const PoTActionInfo& info) {
  HOOK(script::overload<void(Listed&, const PoTActionInfo&)>(&Timetable::AddActionInfo), this, actions, info);
  if (std::ranges::count(actions, info.guid, &PoTActionInfo::guid) == 0) actions.push_back(info);
}

void DayPointOfTimeEventCenter::RemoveActionInfo(ByGuid& actions, const PoTActionInfo& info) {
  HOOK(script::overload<void(ByGuid&, const PoTActionInfo&)>(&Timetable::RemoveActionInfo), this, actions, info);
  actions.Remove(info.guid);
}

void DayPointOfTimeEventCenter::RemoveActionInfo(Listed& actions, const PoTActionInfo& info) {
  HOOK(script::overload<void(Listed&, const PoTActionInfo&)>(&Timetable::RemoveActionInfo), this, actions, info);
  std::erase_if(actions, [&](const PoTActionInfo& listed) { return listed.guid == info.guid; });
}

void DayPointOfTimeEventCenter::Attach(Signal<>& slot, const Action<>& action) {
  HOOK(&Timetable::Attach, this, slot, action);
  slot.AddOnce(action);
}

void DayPointOfTimeEventCenter::Remove(Signal<>& slot, const Action<>& action) {
  HOOK(&Timetable::Remove, this, slot, action);
  slot.Remove(action);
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
  if (size_t(type) < slots_.size()) Remove(Slot(type), action);
  for (const PoTActionInfo& waiting : unexecutedAction.Values()) {
    if (waiting.action == action) RemoveActionInfo(unexecutedAction, waiting);
  }
}

void DayPointOfTimeEventCenter::OnFrame() {
  currentPointOfTime += TakeWholeSeconds(gathered_);
  Slot(ExecuteMode::OnUpdate).Raise();
  if (dueOnce_.empty()) return;
  const std::vector<Action<>> due = std::exchange(dueOnce_, {});
  Slot(ExecuteMode::Once).Raise();
  for (const Action<>& action : due) Remove(Slot(ExecuteMode::Once), action);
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
    Attach(Slot(entry.executeType), entry.action);
    if (entry.executeType == ExecuteMode::Once)
      dueOnce_.push_back(entry.action);
    else
      AddActionInfo(executingAction, entry);
  }
  for (const PoTActionInfo& entry : executingAction.Values()) {
    if (entry.endTime > currentPointOfTime) continue;
    RemoveActionInfo(executingAction, entry);
    if (entry.onEnd) entry.onEnd();
    Remove(Slot(entry.executeType), entry.action);
  }
}

TYPES(DayPointOfTimeEventCenter, ExecuteMode, PoTActionInfo);
LIVE_FIELDS(PoTActionInfo, action, onStart, onEnd);
LIVE_FIELDS(DayPointOfTimeEventCenter, unexecutedAction, executingAction);

}  // namespace game
