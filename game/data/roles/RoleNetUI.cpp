#include "game/data/roles/RoleNetUI.h"

namespace game {
namespace {

template <class Stats>
bool ExposeSetters() {
  return script::Expose<&Stats::SetHp, &Stats::SetHpMax, &Stats::SetVit, &Stats::SetVitMax, &Stats::SetAtk,
                        &Stats::SetAtkCritical, &Stats::SetAtkSpeed, &Stats::SetDefence, &Stats::SetMoveSpeed,
                        &Stats::SetWeight, &Stats::SetMaxWeight>();
}

const bool kRoleNetUIExposed[] = {
    ExposeSetters<RoleNetUI>(),
    ExposeSetters<DungeonHeroNrtUI>(),
    script::Expose<&RoleNetUI::RoleNetUIEvent::Add, &RoleNetUI::RoleNetUIEvent::Remove>(),
};

}  // namespace
void RoleNetUITime::SetGameTime(FP time) {
  HOOK(&RoleNetUITime::SetGameTime, this, time);
  GameTimeEvent.Raise((gameTime = time).ToFloat());
}

void RoleNetUITime::SetRadiationTime(FP time) {
  HOOK(&RoleNetUITime::SetRadiationTime, this, time);
  GameRadiationTimeEvent.Raise((radiationTime = time).ToFloat());
}

void RoleNetUITime::SetBirerTime(FP time) {
  HOOK(&RoleNetUITime::SetBirerTime, this, time);
  GameBrierTimeEvent.Raise((brierTime = time).ToFloat());
}

}  // namespace game
