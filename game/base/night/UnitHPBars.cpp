/*
 * Keeps the figures of the health bars in step with their units and tells the battle's panel when
 * a bar comes or goes. The flag announced_ lets HpBarConstruct and HpBarDestruct be called in any
 * frame, yet send a message only on a change.
 */
#include "game/base/night/UnitHPBars.h"

#include "game/base/night/BuildingUnit.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"

namespace game {

Vec3 UnitHPBar::ScreenPoint() const {
  HOOK_AS("UnitHPBar.get_ScreenPoint", &UnitHPBar::ScreenPoint, this);
  return UIWindows::WorldToCanvasPoint(Anchor() + Vec3::Up() * hpBarOffest);
}

void UnitHPBar::HpBarConstruct() {
  HOOK(&UnitHPBar::HpBarConstruct, this);
  if (!std::exchange(announced_, true))
    MsgCenter::SendMsgEasy<IHpBar*>(PvP_RoleBloodBarPanel::SetWhichIHpBar, this, true);
}

void UnitHPBar::HpBarDestruct() {
  HOOK(&UnitHPBar::HpBarDestruct, this);
  if (std::exchange(announced_, false))
    MsgCenter::SendMsgEasy<IHpBar*>(PvP_RoleBloodBarPanel::SetWhichIHpBar, this, false);
}

void MonsterUnitHPBar::OnStarted() {
  target = Owner().Get<UnitBase>();
  if (!target) return;
  // The health at the start counts as full, so the bar begins at a rate of 1.
  currHp = maxHp = float(target->health);
  HpBarConstruct();
}

void MonsterUnitHPBar::OnFrame() {
  // A target that no longer exists counts as health 0, which withdraws the bar.
  currHp = target ? float(std::max(0, target->health)) : 0;
  if (currHp <= 0) HpBarDestruct();
}

void BuildingUnitHPBar::OnStarted() {
  auto* building = Owner().Get<BuildingUnit>();
  if (!building) return;
  target = building;
  anchor_ = building->colliderCenter;
  maxHp = float(building->maxHealth * building->Magnification());
  currHp = float(building->health);
}

// The bar stays for a while after a blow, because a single monster strikes every two seconds, and the bar must not
// blink.
void BuildingUnitHPBar::OnFrame() {
  constexpr float kLingerSeconds = 2.2f;
  const float before = std::exchange(currHp, target ? float(std::max(0, target->health)) : 0);
  // Any change of health, a repair included, starts the wait anew. An unchanged health lets it
  // grow by the frame's time.
  quietFor_ = currHp == before ? quietFor_ + Clock::Delta() : 0;
  if (currHp != before) HpBarConstruct();
  if (quietFor_ > kLingerSeconds && IsAnnounced()) HpBarDestruct();
}

TYPES(UnitHPBar, MonsterUnitHPBar, BuildingUnitHPBar);

}  // namespace game
