/*
 * Applies damage to monsters and buildings alike, enters them in the UnitManager's maps when they
 * start, and turns objects smoothly.
 */
#include "game/base/night/UnitBase.h"

#include "game/base/night/UnitManager.h"

namespace game {

void UnitBase::Hurt(int damage) {
  // Blows on a fallen unit are ignored, so it does not flinch again.
  if (HasFallen()) return;
  health = std::max(0, health - damage);
  Flinch();
}

void UnitBase::OnStarted() {
  HOOK_OVER(&UnitBase::OnStarted, Component::OnStarted, this);
  compatibility = 10;
  UnitManager* units = UnitManager::Instance();
  if (!units) return;
  // The type must be set by now, since it decides which map takes the unit.
  units->RegistUint(type, Owner().name, this);
  units->RegistBuildingUnit(type, Owner().name, this);
}

void TurnTowards(Object& object, Vec3 point) {
  constexpr float kDegreesPerSecond = 3 * kRadToDeg;
  const Vec3 way = point - object.Position();
  // A point at the object's own place gives no direction to turn to.
  if (way.SqrLength() < 1e-6f) return;
  object.SetRotation(RotateTowards(object.Rotation(), Quat::LookRotation(way), kDegreesPerSecond * Clock::Delta()));
}

TYPES(UnitBase, UnitType);

}  // namespace game
