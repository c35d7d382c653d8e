#include "game/tutorial/scripted/Hints.h"

#include "engine/physics/Collider.h"
#include "game/battle/views/ViewPlayer.h"
#include "game/framework/MsgCenter.h"

namespace game {

void TimeShow::DoWork() {
  HOOK(&TimeShow::DoWork, this);
  Run(ShowUI(timeShow));
}

Routine TimeShow::ShowUI(float seconds) {
  HOOK_ROUTINE(&TimeShow::ShowUI, this, seconds);
  AWAIT(Seconds(seconds));
  MsgCenter::SendMsgEasy(TeachLogPanel::ShowTime, showTxtId, timeClose);
}

void TriggerShow::OnStarted() {
  if (auto* collider = Owner().Get<FlatCollider>()) collider->isTrigger = true;
}

void TriggerShow::OnTriggerEnter(Collider* other) {
  HOOK(&TriggerShow::OnTriggerEnter, this, other);
  const auto* figure = other->Owner().Get<ViewPlayer>();
  if (!figure || !figure->selfEntity || !figure->selfEntity->isMain() || std::exchange(once, true)) return;
  MsgCenter::SendMsgEasy(TeachLogPanel::ShowTrigger, showTxtId, timeClose);
}

TYPES(TimeShow, TriggerShow);

}  // namespace game
