#include "game/offline/scene/SceneTriggers.h"

#include "game/offline/Offline.h"

namespace game::offline {

void OffLineDesTrigger::OnTriggerEnter(Collider* other) {
  const auto* npc = other->isTrigger ? nullptr : other->Owner().Get<NPCOfflineView>();
  if (npc && npc->needDesInTrigger) Destroy(&npc->Owner());
}

void OffLineLogTrigger::OnFrame() {
  if (type == OffLineLogShowType::Time && !CountDown(cd)) ShowOnce();
}

void OffLineLogTrigger::OnTriggerEnter(Collider* other) {
  if (type == OffLineLogShowType::Trigger && IsHero(other)) ShowOnce();
}

void OffLineLogTrigger::ShowOnce() {
  if (!std::exchange(once, true)) MsgCenter::SendMsgEasy(TeachLogPanel::ShowOff, showTxtId);
}

TYPES(TruckDepotTrigger, PlayerExitTrigger, OffLineDesTrigger, OffLineLogTrigger, OffLineLogShowType);

}  // namespace game::offline
