// The turret on the night's door. While a monster is near its muzzle point it burns fuel, and each blast hits all of
// them. What it burns is added up in the player's `useFuel`; the server takes it off the stock at dawn.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/Common.h"

namespace game {

class DefenseUnit : public Component {
 public:
  Ref<Object> attackPoint;
  Ref<Object> glare;                                          // active while it fires
  float defenceAttackRaius = 3, defenceSputteringRadiue = 3;  // what starts it, and what a blast hits
  float defenceAttackSpeed = 0.5f;                            // seconds between blasts
  int defenceAttackPower = 10;
  float fuelConsumeRate = 1;  // seconds of fire between charges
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

  void OnCreated() override;
  void OnFrame() override;

 private:
  bool IsWithin(const Component& monster, float radius) const;
};

}  // namespace game
