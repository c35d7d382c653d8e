/*
 * Fires homing shells at the night's monsters. In each frame the turret checks its fuel, keeps or
 * picks a target, shoots if its timer allows and turns the launch point. A shell gets its own copy
 * of the turret's numbers, then flies and bursts without it. Both find monsters through
 * UnitManager::monsterUnit.
 */
#include "game/base/night/scripted/DefenceUnit.h"

#include "game/base/night/UnitManager.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

float DistanceBetween(const Component& a, const Component& b) {
  return Distance(a.Owner().Position(), b.Owner().Position());
}

}  // namespace

void DefenceUnit::OnFrame() {
  FuelConsumeJudgment();
  if (!startAttack || !ammunitionLaunchPoint || !UnitManager::Instance()) return;
  SetAttackTarget();
  LaunchAmmunitionJudgment();
  if (attackTargetUB) TurnTowards(*ammunitionLaunchPoint, attackTargetUB->Owner().Position());
}

void DefenceUnit::FuelConsumeJudgment() {
  HOOK(&DefenceUnit::FuelConsumeJudgment, this);
  // Nothing here sets startAttack again, so refuelling must do that too. With 50 fuel and 1 per
  // shot, the turret stops after 50 shots.
  if (currentFuel <= 0) startAttack = false;
}

void DefenceUnit::SetAttackTarget() {
  HOOK(&DefenceUnit::SetAttackTarget, this);
  if (attackTargetUB) {
    // A target at exactly the radius is kept, but would not be picked. After a loss, the search
    // waits for the next frame.
    if (attackTargetUB->HasFallen() || DistanceBetween(*this, *attackTargetUB) > defenceAttackRadius)
      attackTargetUB = nullptr;
    return;
  }
  // The last match in the dictionary's order wins, not the nearest.
  for (const auto& [name, monster] : UnitManager::Instance()->monsterUnit) {
    if (DistanceBetween(*this, *monster) < defenceAttackRadius) attackTargetUB = monster;
  }
}

void DefenceUnit::LaunchAmmunitionJudgment() {
  HOOK(&DefenceUnit::LaunchAmmunitionJudgment, this);
  // Time also builds up without a target, so the first shot after a wait comes at once. With
  // frames of 0.2 seconds and a limit of 0.5, shots come every 0.6 seconds.
  timer += Clock::Delta();
  if (!attackTargetUB || timer <= defenceAttackSpeed) return;
  currentFuel -= fuelConsumeSpeed;
  LoadAmmunition(ammunitionPath, attackTargetUB.Get());
  timer = 0;
}

void DefenceUnit::LoadAmmunition(const std::string& path, UnitBase* target) {
  HOOK(&DefenceUnit::LoadAmmunition, this, path, target);
  Object* object = Resources::LoadGO(path);
  if (!object) return;
  object->SetPosition(ammunitionLaunchPoint->Position());
  object->SetRotation(ammunitionLaunchPoint->Rotation());
  auto& shell = object->Add<AmmunitionJudgment>();
  shell.attackTarget = target;
  shell.defenceAttackPower = defenceAttackPower;
  shell.defenceSputteringRadius = defenceSputteringRadius;
  shell.ammunitionSpeed = ammunitionSpeed;
}

void AmmunitionJudgment::OnFrame() {
  ActionCtrl();
  if (attackTarget && !isHit && UnitManager::Instance()) HitJudgment();
}

void AmmunitionJudgment::ActionCtrl() {
  HOOK(&AmmunitionJudgment::ActionCtrl, this);
  if (!attackTarget) return Destroy(&Owner());
  TurnTowards(Owner(), attackTarget->Owner().Position());
  Owner().SetPosition(Owner().Position() + Owner().Forward() * (ammunitionSpeed * Clock::Delta()));
}

void AmmunitionJudgment::HitJudgment() {
  HOOK(&AmmunitionJudgment::HitJudgment, this);
  isHit = DistanceBetween(*this, *attackTarget) < 1;
  if (!isHit) return;
  for (const auto& [name, monster] : UnitManager::Instance()->monsterUnit) {
    // The splash is measured from the target, not from the shell.
    if (DistanceBetween(*attackTarget, *monster) < defenceSputteringRadius) monster->Hurt(defenceAttackPower);
  }
  Destroy(&Owner());
}

TYPES(DefenceUnit, AmmunitionJudgment);

}  // namespace game
