// DayPointOfTimeEventCenter is a timetable for scripts: an action begins at a second of this component's own clock, and
// runs once, or every frame or every few seconds until another second. The game itself makes no timetable.
#pragma once

#include "game/Common.h"

namespace game {

enum class ExecuteMode { Once, OnUpdate, OnSecondUpdate, OnFixedTimeUpdate };
ENUM(ExecuteMode, Once, OnUpdate, OnSecondUpdate, OnFixedTimeUpdate)

struct PoTActionInfo {
  std::string guid{};
  Action<> action{}, onStart{}, onEnd{};
  int startTime = 0, endTime = 0;
  ExecuteMode executeType{};
  FIELDS(PoTActionInfo, guid, startTime, endTime, executeType)
};

class DayPointOfTimeEventCenter : public Component {
 public:
  using ByGuid = Dictionary<std::string, PoTActionInfo>;
  using Listed = std::vector<PoTActionInfo>;

  ByGuid unexecutedAction, executingAction;
  int currentPointOfTime = 0;
  int fixedTime = 5;  // seconds between the runs of OnFixedTimeUpdate actions
  FIELDS(DayPointOfTimeEventCenter, currentPointOfTime, fixedTime)

  static DayPointOfTimeEventCenter* Instance();  // the timetable made last, if it still exists

  void AddPoTAction(ExecuteMode type, const Action<>& action, int startTime, int endTime);
  // AddPoTAction adds the action to the timetable made last. `fixedTime` sets the seconds between the runs of all its
  // OnFixedTimeUpdate actions.
  static void AddPoTAction(ExecuteMode type, const Action<>& action, int startTime);
  static void AddPoTAction(ExecuteMode type, const Action<>& action, int startTime, int endTime, int fixedTime);
  // An action that has begun stops running, but its `onEnd` is still called.
  void RemovePoTAction(ExecuteMode type, const Action<>& action);
  static std::string GetGUID();

  // To add an action that is there already, or to remove one that is not, does nothing.
  void AddActionInfo(ByGuid& actions, const PoTActionInfo& info);
  void AddActionInfo(Listed& actions, const PoTActionInfo& info);
  void RemoveActionInfo(ByGuid& actions, const PoTActionInfo& info);
  void RemoveActionInfo(Listed& actions, const PoTActionInfo& info);
  void Attach(Signal<>& slot, const Action<>& action);
  void Remove(Signal<>& slot, const Action<>& action);
  Signal<>& Slot(ExecuteMode mode) { return slots_.at(size_t(mode)); }

  void SecondUpdate();
  void SetPointOfTimeAction();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  std::array<Signal<>, 4> slots_;
  std::vector<Action<>> dueOnce_;
  float gathered_ = 0;
};

}  // namespace game
