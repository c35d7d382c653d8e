// BuildStore offers the store; BuildTriggerShow gives scripts a place to hook into.
#include "game/base/yard/BuildStore.h"

#include "game/base/yard/GameTrigger.h"
#include "game/framework/MsgCenter.h"

namespace game {

void BuildStore::OnTriggerEnter(Collider* other) {
  HOOK(&BuildStore::OnTriggerEnter, this, other);
  if (!IsPlayer(other)) return;
  isOldManHere = true;
  MsgCenter::SendMsgEasy(UIMainPanel::ShowBuildStoreBtn);
}

void BuildStore::OnTriggerExit(Collider* other) {
  HOOK(&BuildStore::OnTriggerExit, this, other);
  if (!IsPlayer(other)) return;
  isOldManHere = false;
  MsgCenter::SendMsgEasy(UIMainPanel::HideBuildStoreBtn);
}

void BuildTriggerShow::OnStarted() {
  if (auto* collider = Owner().Get<FlatCollider>()) collider->isTrigger = true;
}

void BuildTriggerShow::OnTriggerEnter(Collider* other) {
  HOOK(&BuildTriggerShow::OnTriggerEnter, this, other);
}

TYPES(BuildStore, BuildTriggerShow);

}  // namespace game
