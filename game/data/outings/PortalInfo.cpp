#include "game/data/outings/PortalInfo.h"

#include "game/data/GameData.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

constexpr int kBasePortal = 1001;

}  // namespace

PortalInfo::PortalInfo() {
  HOOK_NEW();
  if (const PVEPortalFix* row = GameData::Static().StaticFix<PVEPortalFix>(kBasePortal)) pvePortalData = *row;
}

Vec3 PortalInfo::GetPortalHeroPos() const {
  HOOK(&PortalInfo::GetPortalHeroPos, this);
  return {static_cast<float>(pvePortalData.PosX), 0, static_cast<float>(pvePortalData.PosZ)};
}

void PortalInfo::ClearFields() {
  HOOK(&PortalInfo::ClearFields, this);
}

TYPES(PortalInfo);

}  // namespace game
