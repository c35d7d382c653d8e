#include "game/data/buildings/NightResultInfo.h"

#include "game/Common.h"

namespace game {

void NightResultInfo::UpdateNightResultFlags(const NightResultNet& result) {
  HOOK(&NightResultInfo::UpdateNightResultFlags, this, result);
  gateDestroyed = result.gateDestroyed;
  towerDestroyed = result.towerDestroyed;
  destroyedCount = result.destroyedCount;
  brokenCount = result.brokenCount;
}

void NightResultInfo::UpdateNightResult(const NightResultNet& result) {
  HOOK(&NightResultInfo::UpdateNightResult, this, result);
  UpdateNightResultFlags(result);
}

void NightResultInfo::Analysis_NightResult(const JsonObject& reply) {
  HOOK(&NightResultInfo::Analysis_NightResult, this, reply);
  if (auto result = reply.Find<NightResultNet>("nightResult")) UpdateNightResult(*result);
}

TYPES(NightResultInfo, NightResultNet, BuildingInfoPartNet);

}  // namespace game
