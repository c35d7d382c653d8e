#include "game/debug/cheats/MonsterDrill.h"

#include "game/base/night/MonsterGenerateFactory.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/base/yard/BuildCell.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"

namespace game {

void MonsterDrill::OnCreated() {
  for (const auto& [guid, building] : model::Buildings().allBuildings) statusBefore_.Add(guid, building->status);
  UnitManager::Instance()->TakeNightHealth();
  Owner().GetOrAdd<MonsterGenerateFactory>().GenerateMonsterCtrl();
}

// The drill ends when the night begins, because the night has monsters of its own. The drill's monsters and its
// factory, whose waves are spent, must be gone by then.
void MonsterDrill::OnFrame() {
  auto* factory = Owner().Get<MonsterGenerateFactory>();
  const UnitManager& units = *UnitManager::Instance();
  if (units.generateMonsterModelState && units.stage != NightStage::Day && factory) factory->DistoryAllMonsterCtrl();
  if (units.generateMonsterModelState) return;
  Destroy(factory);
  DestroyNow(this);
  night::RestoreDay();
}

void MonsterDrill::OnDestroyed() {
  for (const auto& [guid, status] : statusBefore_) {
    const auto building = model::Buildings().Find(guid);
    if (!building || building->status != int(BuildState::Broken)) continue;
    building->status = status;
    if (BuildCell* cell = BuildCell::Of(*building)) cell->SetState(BuildState(status));
  }
}

TYPES(MonsterDrill);

}  // namespace game
