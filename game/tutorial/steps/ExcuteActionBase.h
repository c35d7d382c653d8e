// A step of a tutorial scene: a component below its EventScene. It is current from ActionEnter until somebody posts
// EventSceneCheck::FinishAction, which a step may do itself, even while it is being entered.
#pragma once

#include "game/Common.h"
#include "game/framework/MsgProcess.h"

namespace game {

class EventScene;

class ExcuteActionBase : public MsgProcess {
 public:
  Ref<EventScene> myEventScene;
  int myEventId = 0;      // its place in the scene's list
  bool excuting = false;  // it has been executed
  FIELDS(ExcuteActionBase, myEventScene, myEventId, excuting)

  virtual void InitalAction(EventScene& scene, int index);
  virtual void ActionEnter();
  virtual void ActionExcute();
  virtual void AllActionComplete();
};

// The settings of a step that has several.
struct ActionDataBase : Hookable {
  int acitonId = 0;
  bool finish = false;
  FIELDS(ActionDataBase, acitonId, finish)
};

// For scripts: a step under a number of its own.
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
