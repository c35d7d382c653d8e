// Replies about the strengthening of the five facilities: about one step, and about the next grade.
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HeroRecords.h"
#include "game/data/player/PlayerInfo.h"
#include "game/facilities/strengthen/Facility.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

void RefreshFacilityWindows(const BuildingNet& record) {
  HOOK_AS("NetBehaviour.UpdateUI", &RefreshFacilityWindows, record);
  const auto building = model::Buildings().Find(record.buildingGUID);
  if (!building || !building->BuildGO()) return;
  if (const Facility* facility = Facility::Of(building->Kind())) {
    Post(facility->messages.updateStrengthen);
    Post(facility->messages.updateEnter);
  }
}

}  // namespace

NET_HANDLER(EnhanceConstruction, StopWithTip) {
  model::Player().UpdateAssestsData(reply.RequireObject("resource"));
  if (auto activity = reply.Find<HeroActivityNet>("activity"))
    model::Buildings().UpdatAccumulatedBuildEnhanceLimite(*activity);
  const auto record = reply.Find<BuildingNet>("building");
  if (!record) return;
  if (auto building = model::Buildings().Find(record->buildingGUID)) {
    building->enhance = record->enhance;
    building->enhanceValue = record->enhanceValue;
    if (record->enhanceLevel > 0) building->enhanceLevel = record->enhanceLevel;
  }
  RefreshFacilityWindows(*record);
}

NET_HANDLER(EnhanceUpgradeConstruction, StopWithTip) {
  model::Player().UpdateAssestsData(reply.RequireObject("resource"));
  const auto record = reply.Find<BuildingNet>("building");
  if (!record) return;
  if (auto building = model::Buildings().Find(record->buildingGUID)) building->enhanceLevel = record->enhanceLevel;
  RefreshFacilityWindows(*record);
}

}  // namespace game
