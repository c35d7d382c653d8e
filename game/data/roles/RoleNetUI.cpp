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
    script::Expose<&RoleNetUITime::SetGameTime, &RoleNetUITime::SetRadiationTime, &RoleNetUITime::SetBirerTime>(),
};

}  // namespace
}  // namespace game
