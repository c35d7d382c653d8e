#include "game/tutorial/steps/ExcuteActionBase.h"

#include "game/tutorial/steps/EventScene.h"

namespace game {

void ExcuteActionBase::InitalAction(EventScene& scene, int index) {
  HOOK(&ExcuteActionBase::InitalAction, this, scene, index);
  myEventId = index;
  myEventScene = &scene;
}

void ExcuteActionBase::ActionEnter() {
  HOOK(&ExcuteActionBase::ActionEnter, this);
  Log::Info("EnterAction{}", myEventId);
}

void ExcuteActionBase::ActionExcute() {
  HOOK(&ExcuteActionBase::ActionExcute, this);
  excuting = true;
  Log::Info("ExcuteAction{}", myEventId);
}

void ExcuteActionBase::AllActionComplete() {
  HOOK(&ExcuteActionBase::AllActionComplete, this);
  Log::Info("FinishAction{}", myEventId);
}

void EventConfigBase::InitalEvent(uint16_t id) {
  HOOK(&EventConfigBase::InitalEvent, this, id);
  eventId = id;
}

void EventConfigBase::EventExcute() {
  HOOK(&EventConfigBase::EventExcute, this);
  if (action) action->ActionEnter();
}

void EventConfigBase::ActionFinish(uint16_t id) {
  HOOK(&EventConfigBase::ActionFinish, this, id);
}

TYPES(ExcuteActionBase, EventConfigBase);

}  // namespace game
