#include "game/base/night/MonsterUnit.h"

#include "game/base/night/MonsterGenerateFactory.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitHPBars.h"
#include "game/base/night/UnitManager.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/rules/NightRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"

namespace game {
namespace {

constexpr float kStrideCheckSeconds = 0.3f;
constexpr float kLeastStride = 0.1f;
constexpr float kMonsterReach = 3;
constexpr int kIrresistible = 10;
constexpr float kCorpseSeconds = 2;

// Each monster takes the next of the waiting point's children, so that the waiting monsters form a crowd.
Object* NextWaitingPlace() {
  const UnitManager* units = UnitManager::Instance();
  Object* point = units ? units->lastTargetPoint.Get() : nullptr;
  if (!point || point->ChildCount() == 0) return point;
  Object& place = point->Child(0);
  place.SetAsLastSibling();
  return &place;
}

}  // namespace

void MonsterUnit::OnCreated() {
  type = UnitType::Monster;
  if (!Owner().Get<MonsterFigure>())
    Log::Warning("{} has no MonsterFigure: use Character/Monster/Attacker", Owner().name);
  figure_ = &Owner().GetOrAdd<MonsterFigure>();
  aniBase = &Owner().Add<AnimatorMonsterBaseModel>();
  agent = &Owner().GetOrAdd<PathFollower>();
  agent->speed = pathFindingSpeed * figure_->pace;
  target = targetPoint = NextWaitingPlace();
  LoadMonsterInfoFixData();
  CallAfter(kStrideCheckSeconds, Act<&MonsterUnit::DelayedProcess>(this), kStrideCheckSeconds);
  Owner().Add<MonsterUnitHPBar>().hpBarOffest = figure_->height;
  figure_->Appear();
  aniBase->Move();
}

void MonsterUnit::OnDestroyed() {
  if (UnitManager* units = UnitManager::Instance(); units && !isDie) units->RemoveUnit(type, Owner().name);
}

void MonsterUnit::LoadMonsterInfoFixData() {
  HOOK(&MonsterUnit::LoadMonsterInfoFixData, this);
  if (!night::InMotel() || !night::Monsters() || !night::Waves()) return;
  const rules::MonsterStrength strength = rules::StrengthOf(*night::Monsters(), *night::Waves());
  health = maxHealth = strength.health;
  attackPower = strength.blow;
  attackSpeed = strength.secondsPerBlow;
}

void MonsterUnit::OnFrame() {
  MonsterAI();
  if (isDie || !UnitManager::Instance()) return;
  SetTargetForCuriosity();
  if (!targetUnit) SetAstarTarget(target.Get());
  if (targetUnit && setAttackPoint) SetAstarTarget(targetUnit->GetAttackPoint(monsterListIndex));
  // On its way, the path follower turns the monster.
  if (pathfindOver && targetUnit) RotateTarget(target.Get());
  ArriveTargetJudgment();
}

void MonsterUnit::SetTargetForCuriosity() {
  HOOK(&MonsterUnit::SetTargetForCuriosity, this);
  if (targetUnit && targetUnit->Owner().IsActive() && target == &targetUnit->Owner()) return HoldSlot();
  Object* building = GetTargetForEagerPoint();
  Choose(building ? building : targetPoint.Get());
}

void MonsterUnit::Choose(Object* goal) {
  if (target == goal && !targetUnit && goal == targetPoint.Get()) return;
  target = goal;
  targetUnit = goal ? goal->Get<BuildingUnit>() : nullptr;
  setAttackPoint = arriveTarget = false;
}

void MonsterUnit::HoldSlot() {
  if (!std::exchange(setAttackPoint, true)) monsterListIndex = targetUnit->AddMonsterToList(this);
  if (monsterListIndex < 0 || targetUnit->Exposed() == 0) Choose(targetPoint.Get());
}

Object* MonsterUnit::GetTargetForEagerPoint() const {
  HOOK(&MonsterUnit::GetTargetForEagerPoint, this);
  const UnitManager& units = *UnitManager::Instance();
  if (BuildingUnit* door = units.Standing(BuildType::DefenseDoor))
    return door->MonsterListIsFull() ? nullptr : &door->Owner();

  BuildingUnit* best = nullptr;
  for (const auto& [name, building] : units.newBuildingUnit) {
    if (building->eagerPointDynamic == 0 || building->Exposed() == 0) continue;
    if (building->eagerPointDynamic == kIrresistible) return &building->Owner();
    if (!best || GetCuriosity(building.Get()) > GetCuriosity(best)) best = building.Get();
  }
  return best ? &best->Owner() : nullptr;
}

int MonsterUnit::GetCuriosity(BuildingUnit* building) const {
  HOOK(&MonsterUnit::GetCuriosity, this, building);
  const int distance = DistanceFloat2DistanceInt(GetSelf2TargetDtistance(&Owner(), &building->Owner()));
  return GetMonsterCuriosity(distance, building->eagerPointDynamic);
}

int MonsterUnit::GetMonsterCuriosity(int distance, int eagerness) const {
  HOOK(&MonsterUnit::GetMonsterCuriosity, this, distance, eagerness);
  return eagerness * coefficientA - distance * coefficientB;
}

void MonsterUnit::SetAstarTarget(Object* goal) {
  HOOK(&MonsterUnit::SetAstarTarget, this, goal);
  if (agent) agent->target = goal;
}

void MonsterUnit::RotateTarget(Object* goal) {
  HOOK(&MonsterUnit::RotateTarget, this, goal);
  if (goal) TurnTowards(Owner(), goal->Position());
}

void MonsterUnit::DelayedProcess() {
  HOOK(&MonsterUnit::DelayedProcess, this);
  if (target) GetPathFindingState(&Owner(), target.Get());
}

// The attack points of a wide building are farther from its middle than a monster's reach, so a monster that stands on
// its point has arrived.
void MonsterUnit::GetPathFindingState(Object* self, Object* goal) {
  HOOK(&MonsterUnit::GetPathFindingState, this, self, goal);
  lastDistance = std::exchange(currentDistance, Distance(self->Position(), goal->Position()));
  if (std::exchange(firstSet, false)) return;
  const bool atItsPoint = agent && agent->EndOfWay() == WayEnd::Arrived;
  pathfindOver = std::abs(currentDistance - lastDistance) < kLeastStride;
  arriveTarget = targetUnit && (currentDistance <= kMonsterReach || atItsPoint);

  if (!pathfindOver) return aniBase->Move();
  if (!arriveTarget) return aniBase->Prepare();
  aniBase->Attack();
  if (aniBase->ani) aniBase->ani->SetFloat("AttackSpeed", GetAnimatorClipSpeed(1, attackSpeed));
}

float MonsterUnit::GetAnimatorClipSpeed(float baseTime, float cycle) {
  HOOK(&MonsterUnit::GetAnimatorClipSpeed, baseTime, cycle);
  return cycle > 0 ? baseTime / cycle : 1;
}

void MonsterUnit::ArriveTargetJudgment() {
  HOOK(&MonsterUnit::ArriveTargetJudgment, this);
  if (arriveTarget && pathfindOver) EnemyAttackLogic(targetUnit.Get(), attackPower, attackSpeed);
}

// The blow lands in the middle of each cycle.
void MonsterUnit::EnemyAttackLogic(UnitBase* victim, int power, float cycle) {
  HOOK(script::overload<void(UnitBase*, int, float)>(&MonsterUnit::EnemyAttackLogic), this, victim, power, cycle);
  if (!aniBase->AttackState() || cycle <= 0) return;
  timer += Clock::Delta();
  if (!victim) return;
  if (canProduceHurt && timer > cycle / 2) {
    canProduceHurt = false;
    const auto* building = dynamic_cast<BuildingUnit*>(victim);
    victim->Hurt(building ? std::min(power, building->Exposed()) : power);
    figure_->Strike();
  }
  if (timer <= cycle) return;
  canProduceHurt = true;
  timer -= cycle;
}

void MonsterUnit::Flinch() {
  figure_->Flinch();
}

void MonsterUnit::MonsterAI() {
  HOOK(&MonsterUnit::MonsterAI, this);
  MonsterDeathProcess();
}

void MonsterUnit::MonsterDeathProcess() {
  HOOK(&MonsterUnit::MonsterDeathProcess, this);
  if (!HasFallen() || std::exchange(isDie, true)) return;
  CancelCalls();
  aniBase->Die();
  figure_->Fall();
  if (UnitManager* units = UnitManager::Instance()) {
    units->RemoveUnit(type, Owner().name);
    // When the fight is over, the monsters that are left fall, too, but nobody has beaten them.
    const auto* waves = units->Owner().Get<MonsterGenerateFactory>();
    units->beatenCount += waves && waves->startGenerateMonster;
  }
  Destroy(agent.Get());
  Destroy(Owner().Get<Collider>());  // or the dead monster would catch taps on the living
  Destroy(&Owner(), kCorpseSeconds);
}

void MonsterUnit::SetTarget() {
  HOOK(&MonsterUnit::SetTarget, this);
  if (targetUnit) HoldSlot();
  for (const auto& [name, building] : UnitManager::Instance()->buildingUnit) {
    if (Distance(Owner().Position(), building->Owner().Position()) >= detectionRange) continue;
    if (targetUnit && building->compatibility <= targetUnit->compatibility) continue;
    if (targetUnit && setAttackPoint) targetUnit->DeleteMonsterByListIndex(monsterListIndex);
    Choose(&building->Owner());
  }
}

void MonsterUnit::MoveCtrl(Object* goal) {
  HOOK(&MonsterUnit::MoveCtrl, this, goal);
  if (!goal) return;
  RotateTarget(goal);
  Owner().SetPosition(MoveTowards(Owner().Position(), goal->Position(), speed * Clock::Delta()));
}

void MonsterUnit::SetTargetPointAStar() {
  HOOK(&MonsterUnit::SetTargetPointAStar, this);
  if (Owner().ChildCount() > 1) Owner().Child(1).layer = 1;
  if (agent) agent->SetEnabled(false);
  if (NavGrid* grid = NavGrid::Active()) grid->Scan();
}

Object* MonsterUnit::SetTargetPosition(UnitBase* unit, int slot) {
  HOOK(&MonsterUnit::SetTargetPosition, unit, slot);
  const auto* building = dynamic_cast<BuildingUnit*>(unit);
  return building ? building->GetAttackPoint(slot) : nullptr;
}

int MonsterUnit::GetBuildingLvFuntion(int buildingID) {
  HOOK(&MonsterUnit::GetBuildingLvFuntion, buildingID);
  const BuildingsInfo::List found = model::Buildings().GetBuildingsWithType(BuildType(buildingID));
  if (found.empty()) Log::Warning("the motel has no building {}", buildingID);
  return found.empty() ? 0 : found.front()->buildingLvID % 10;
}

void MonsterUnit::EnemyAttackLogic(Object* victim, int8_t power) {
  HOOK(script::overload<void(Object*, int8_t)>(&MonsterUnit::EnemyAttackLogic), this, victim, power);
  constexpr float kSecondsPerBlow = 0.1f;
  timer += Clock::Delta();
  auto* building = victim ? victim->Get<BuildingUnit>() : nullptr;
  if (timer <= kSecondsPerBlow || !building) return;
  timer = 0;
  building->Hurt(power);
}

void MonsterUnit::ReSetTarget() {
  HOOK(&MonsterUnit::ReSetTarget, this);
}

void MonsterUnit::EagerPointLimit(int eagerness) {
  HOOK(&MonsterUnit::EagerPointLimit, this, eagerness);
}

int MonsterUnit::GetMonsterWavesFixIDFunction(int day, bool old) {
  HOOK(&MonsterUnit::GetMonsterWavesFixIDFunction, day, old);
  return 1000 + std::clamp(day, 1, 10);
}

UnitBase* MonsterUnit::GetTargetUnitFunction(Object* goal) {
  HOOK(&MonsterUnit::GetTargetUnitFunction, goal);
  return goal ? goal->Get<UnitBase>() : nullptr;
}

float MonsterUnit::GetDistanceFunction(Vec3 from, Vec3 to) {
  HOOK(&MonsterUnit::GetDistanceFunction, from, to);
  return Distance(from, to);
}

float MonsterUnit::GetSelf2TargetDtistance(Object* self, Object* goal) {
  HOOK(&MonsterUnit::GetSelf2TargetDtistance, self, goal);
  return GetDistanceFunction(self->Position(), goal->Position());
}

int MonsterUnit::DistanceFloat2DistanceInt(float distance) {
  HOOK(&MonsterUnit::DistanceFloat2DistanceInt, distance);
  return RoundToInt(distance);
}

TYPES(AttackMode, MonsterUnit);

}  // namespace game
