// DefenceUnit is the earlier turret. It picks one monster and fires shells at it. It works on any template that has
// this component.
#pragma once

#include "game/base/night/UnitBase.h"

namespace game {

class DefenceUnit : public Component {
 public:
  float defenceAttackSpeed = 0.5f;  // seconds between shots
  float defenceAttackRadius = 5, defenceSputteringRadius = 3, ammunitionSpeed = 10;
  int defenceAttackPower = 10;
  int fuelMax = 50, fuelConsumeSpeed = 1, currentFuel = 0;
  bool startAttack = true;
  std::string ammunitionPath = "Ammunition";
  Ref<Object> ammunitionLaunchPoint;
  Ref<UnitBase> attackTargetUB;
  float timer = 0;
  FIELDS(DefenceUnit, defenceAttackSpeed, defenceAttackRadius, defenceSputteringRadius, ammunitionSpeed,
         defenceAttackPower, fuelMax, fuelConsumeSpeed, currentFuel, startAttack, ammunitionPath, ammunitionLaunchPoint,
         attackTargetUB, timer)

  void FuelConsumeJudgment();
  void SetAttackTarget();
  void LaunchAmmunitionJudgment();
  void LoadAmmunition(const std::string& path, UnitBase* target);

  void OnStarted() override { currentFuel = fuelMax; }
  void OnFrame() override;
};

// AmmunitionJudgment is a shell. It follows its monster, and hits all monsters near that one when it bursts.
class AmmunitionJudgment : public Component {
 public:
  Ref<UnitBase> attackTarget;
  int defenceAttackPower = 0;
  float defenceSputteringRadius = 0, ammunitionSpeed = 0;
  bool isHit = false;
  FIELDS(AmmunitionJudgment, attackTarget, defenceAttackPower, defenceSputteringRadius, ammunitionSpeed, isHit)

  void ActionCtrl();
  void HitJudgment();

  void OnFrame() override;
};

}  // namespace game
