#include "game/data/outings/RelayInfo.h"

#include "game/Common.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/ToPvPData.h"

namespace game {

void RelayInfo::Initialize() {
  HOOK(&RelayInfo::Initialize, this);
  RelayInfo fresh;
  fresh.limitedTime = limitedTime;
  *this = fresh;
}

std::shared_ptr<RelayRoleNet> RelayInfo::RoleNetMain() const {
  HOOK_AS("RelayInfo.get_roleNet_main", &RelayInfo::RoleNetMain, this);
  for (const auto& role : roleNets)
    if (role->actorNr == actorNr) return role;
  return nullptr;
}

int RelayInfo::RoleBioLv() const {
  HOOK_AS("RelayInfo.get_role_BioLv", &RelayInfo::RoleBioLv, this);
  const HeroAttribute* hero = model::Heroes().Find(roleId_pvpe);
  return hero ? hero->bioLevel : 0;
}

TYPES(RelayInfo, ToPvPData);

}  // namespace game
