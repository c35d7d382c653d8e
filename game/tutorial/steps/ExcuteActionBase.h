// ExcuteActionBase is a step of a tutorial scene: a component below its EventScene. It is current from ActionEnter
// until EventSceneCheck::FinishAction is posted. A step may post it itself, even inside ActionEnter.
#pragma once

#include "game/Common.h"
#include "game/framework/MsgProcess.h"

namespace game {

class EventScene;

class ExcuteActionBase : public MsgProcess {
 public:
  Ref<EventScene> myEventScene;
  int myEventId = 0;      // the step's place in the scene's list
  bool excuting = false;  // ActionExcute has run
  FIELDS(ExcuteActionBase, myEventScene, myEventId, excuting)

  virtual void InitalAction(EventScene& scene, int index);
  virtual void ActionEnter();
  virtual void ActionExcute();
  virtual void AllActionComplete();
};

// The settings of a step.
struct ActionDataBase : Hookable {
  int acitonId = 0;
  bool finish = false;
  FIELDS(ActionDataBase, acitonId, finish)
};

// EventConfigBase is for scripts: a step with a number of its own.
class EventConfigBase : public Component {
 public:
  uint16_t eventId = 0;
  Ref<ExcuteActionBase> action;
  FIELDS(EventConfigBase, eventId, action)

  void InitalEvent(uint16_t id);
  void EventExcute();
  void ActionFinish(uint16_t id);
};

}  // namespace game
