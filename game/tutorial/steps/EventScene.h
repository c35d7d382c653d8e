// EventScene leads through a tutorial scene. The steps below its object run one after another, from the base scene's
// start message on. After the last step it tells the server which guide (a part of the tutorial) is done, and the
// server's answer leads to the next scene.
#pragma once

#include "game/account/Event_Teach.h"
#include "game/base/heroes/Lesson.h"
#include "game/core/GameSceneID.h"
#include "game/tutorial/steps/ExcuteActionBase.h"

namespace game {

class EventScene : public MsgProcess, public ILessonCast {
 public:
  Event_Teach SceneType = Event_Teach::None;   // the guide that this scene completes
  Event_Teach TargetType = Event_Teach::None;  // the guide whose scene comes next
  std::vector<Ref<ExcuteActionBase>> eventList;
  Ref<ExcuteActionBase> excutingEvent;  // null before the start
  int currEventId = 0;
  int targetMissionId = 7000;  // the mission that the mission board offers
  // The heroes whom the player can see and send out in this scene. Heroes 1001 and 1003 take turns; obj_1001 or
  // obj_1003 stands in for the one who is not available.
  bool showNpc_1001 = true, showNpc_1002 = true, showNpc_1003 = true, showNpc_1004 = true;
  Ref<Object> obj_1001, obj_1003;
  FIELDS(EventScene, SceneType, TargetType, eventList, excutingEvent, currEventId, targetMissionId, showNpc_1001,
         showNpc_1002, showNpc_1003, showNpc_1004, obj_1001, obj_1003)

  static EventScene* eventScene();  // null outside such a scene

  void InitEvent();
  void EventEnter();
  void FinishAction();
  void Complete();

  // These are for scripts that write a scene. Each adds a step of its kind at the end.
  void AddLogAction();
  void AddItemCheckAction();
  void AddResourceCheckAction();
  void AddBuildCheckAction();
  void AddUICtrlAction();
  void AddTeachMainPanelCtrlAction();
  void AddToSceneEvent();
  void AddOldManCtrlEvent();

  bool WaitsForWork() const;  // whether the current step waits for work that the player has to begin
  bool ShowsHero(int heroId) const override;
  int TargetMissionId() const override {
    HOOK_INLINE(&EventScene::TargetMissionId, this);
    return targetMissionId;
  }

  void ProcessEvent(MsgBase* msg) override;
  void OnCreated() override;

 private:
  void OnFinishEvent();
  void OnNextEvent(int guide);
  void OnNextEventAlone() { GoOn(GameSceneID::Main_Motel); }
  void GoToNext();
  void GoOn(GameSceneID next);
  bool TellServer() const;  // returns false without a connection
  Routine ReportGuide();
  bool HasWhatItAsksFor() const;
  bool IsMoreWorkAhead() const;
  template <class Step>
  void AddStep();

  bool complete_ = false;
  bool isReporting_ = false, isKept_ = false, isLeaving_ = false;
};

}  // namespace game
