#include "game/data/buildings/TowerProduceInfo.h"

#include "game/Common.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"

namespace game {

TowerProduceInfo::TowerProduceInfo() {
  HOOK_NEW();
  timers_.Attach(TimerAction::OneSecond, [this] { SecondUpdate(); });
}

void TowerProduceInfo::ClearFields() {
  HOOK(&TowerProduceInfo::ClearFields, this);
  timers_.Detach();
}

bool TowerProduceInfo::HasCore() const {
  HOOK(&TowerProduceInfo::HasCore, this);
  return currCore && currCore->item.itemID != 0 && currCore->leftTime != 0;
}

void TowerProduceInfo::UpdateCoreLeftTime(int seconds) {
  HOOK(&TowerProduceInfo::UpdateCoreLeftTime, this, seconds);
  if (currCore) currCore->leftTime = seconds;
}

void TowerProduceInfo::SecondUpdate() {
  HOOK(&TowerProduceInfo::SecondUpdate, this);
  const auto tower = model::Buildings().GetSignalTower();
  if (!recordTime || !currCore || (tower && tower->State() == BuildState::Broken))
    return;  // the countdown stands still in a broken tower
  if (currCore->leftTime < 1)
    recordTime = false;
  else
    --currCore->leftTime;
}

TYPES(TowerProduceInfo, TowerCoreNet);

}  // namespace game
