// DefenseUnit is the turret on the door at night. While a monster is near the turret's muzzle, it burns fuel, and each
// blast hits all monsters near the muzzle. The fuel is added up in the player's `useFuel`; the server takes it off the
// stock at dawn.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/Common.h"

namespace game {

class DefenseUnit : public Component {
 public:
  Ref<Object> attackPoint;
  Ref<Object> glare;  // active while the turret fires
  // The radius that starts the fire, and the one that a blast hits.
  float defenceAttackRaius = 3, defenceSputteringRadiue = 3;
  float defenceAttackSpeed = 0.5f;  // seconds between blasts
  int defenceAttackPower = 10;
  float fuelConsumeRate = 1;  // seconds of fire for which one charge lasts
  int fuelConsumeSpeed = 1;   // fuel for each charge
  int currentFuel = 0, fuelMax = 100;
  bool isAttacking = false, attackStateIsChanged = false;
  float timerOfFuelConsume = 1, timersOfHurt = 0;
  FIELDS(DefenseUnit, attackPoint, glare, defenceAttackRaius, defenceSputteringRadiue, defenceAttackSpeed,
         defenceAttackPower, fuelConsumeRate, fuelConsumeSpeed, currentFuel, fuelMax, isAttacking, attackStateIsChanged,
         timerOfFuelConsume, timersOfHurt)

  void LoadFixParameterData();
  void AttackJudgment();
  void FuelConsumeDispose();
  void ParticlePlayJudgment();
  void HurtJudgment();
  static float GetSelf2TargetDistanceFuntion(Object* self, Object* target);

  void OnCreated() override;
  void OnFrame() override;

 private:
  bool IsWithin(const Component& monster, float radius) const;
};

}  // namespace game
