#include "game/base/night/DefenseUnit.h"

#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/NightRules.h"
#include "game/data/tables/rows/Defence.h"

namespace game {

void DefenseUnit::OnCreated() {
  attackStateIsChanged = true;
  LoadFixParameterData();
}

// A door that is raised during the night gets a new turret, but the fuel that has been burnt stays burnt.
void DefenseUnit::LoadFixParameterData() {
  HOOK(&DefenseUnit::LoadFixParameterData, this);
  const PlayerInfo& player = model::Player();
  currentFuel = fuelMax = std::max(0, player.currAssestsData.Get(IdentityValueType::Energy) - player.useFuel);
  const DefenseGateFix* level = night::Turret();
  if (!level) return;
  fuelConsumeRate = float(level->period);
  fuelConsumeSpeed = level->consume;
  defenceAttackPower = level->Atk;
  defenceAttackSpeed = float(level->SPD);
}

void DefenseUnit::OnFrame() {
  if (!UnitManager::Instance() || !attackPoint) return;
  AttackJudgment();
  FuelConsumeDispose();
  ParticlePlayJudgment();
  HurtJudgment();
}

bool DefenseUnit::IsWithin(const Component& monster, float radius) const {
  return GetSelf2TargetDistanceFuntion(&monster.Owner(), attackPoint.Get()) < radius;
}

void DefenseUnit::AttackJudgment() {
  HOOK(&DefenseUnit::AttackJudgment, this);
  bool fires = false;
  for (const auto& [name, monster] : UnitManager::Instance()->monsterUnit)
    fires = fires || (currentFuel > 0 && IsWithin(*monster, defenceAttackRaius));
  attackStateIsChanged |= std::exchange(isAttacking, fires) != fires;
}

void DefenseUnit::FuelConsumeDispose() {
  HOOK(&DefenseUnit::FuelConsumeDispose, this);
  if (!isAttacking) return;
  timerOfFuelConsume += Clock::Delta();
  const int charge = rules::BurnFuel(timerOfFuelConsume, fuelConsumeRate, fuelConsumeSpeed, currentFuel);
  currentFuel -= charge;
  model::Player().useFuel += charge;
}

void DefenseUnit::ParticlePlayJudgment() {
  HOOK(&DefenseUnit::ParticlePlayJudgment, this);
  if (!std::exchange(attackStateIsChanged, false)) return;
  for (ParticleSystem* flame : ParticleSystem::Group(Owner())) isAttacking ? flame->Play() : flame->Stop();
  if (glare) glare->SetActive(isAttacking);
}

void DefenseUnit::HurtJudgment() {
  HOOK(&DefenseUnit::HurtJudgment, this);
  if (!isAttacking || (timersOfHurt += Clock::Delta()) < defenceAttackSpeed) return;
  timersOfHurt = 0;
  night::SoundAt("turret", Owner().Position());
  for (const auto& [name, monster] : UnitManager::Instance()->monsterUnit) {
    if (IsWithin(*monster, defenceSputteringRadiue)) monster->Hurt(defenceAttackPower);
  }
}

float DefenseUnit::GetSelf2TargetDistanceFuntion(Object* self, Object* target) {
  HOOK(&DefenseUnit::GetSelf2TargetDistanceFuntion, self, target);
  return Distance(self->Position(), target->Position());
}

TYPES(DefenseUnit);

}  // namespace game
