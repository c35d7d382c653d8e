#include "game/base/night/BuildingUnit.h"

#include "engine/animation/Tweens.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/base/yard/BuildingKind.h"
#include "game/base/yard/Yard.h"
#include "game/core/Provided.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

// kDoorRowStart leads from the door's position to its first attack point. From the door's attack points monsters reach
// the middle of the door, and the turret reaches the monsters.
constexpr Vec3 kDoorRowStart{-2, 0, 1.9f};
constexpr float kDoorRowInterval = 0.8f;
constexpr int kRingPoints = 12;
constexpr float kShakeSeconds = 0.3f;

class Garrison final : public IGarrison {
 public:
  void Enlist(BuildCell& cell) override {
    Object& building = cell.Owner();
    if (BuildingKind::Of(cell.buildingID).IsHeap()) return;
    if (cell.State() > BuildState::Building) building.GetOrAdd<BuildingUnit>();
    if (cell.buildingID == BuildType::WaterPump || cell.buildingID == BuildType::SignalTower)
      building.GetOrAdd<SignalTowerAttackpoint>();
    if (cell.buildingID == BuildType::DefenseDoor) building.GetOrAdd<DefenseDoorAttackPoint>();
  }
};

}  // namespace

PROVIDES(IGarrison, &PerWorld<Garrison>());

void BuildingUnit::OnCreated() {
  type = UnitType::Building;
  buildCell = Owner().Get<BuildCell>();
}

void BuildingUnit::OnStarted() {
  HOOK_OVER(&BuildingUnit::OnStarted, UnitBase::OnStarted, this);
  UnitManager* units = UnitManager::Instance();
  if (!units || !Record() || !Record()->Level()) return;
  LoadConfigurationTable();
  SetDistinctiveParameter();
  InitializeOfGetAttackPoint();
  if (monsterMaxCount > pointMaxCount) Log::Warning("{} has too few points for its attackers", Owner().name);
  attackedPoint = pointTransform;
  attackedPoint.resize(size_t(std::clamp(monsterMaxCount, 0, pointMaxCount)));
  monsterList.resize(attackedPoint.size());
  if (eagerPointParameter == 0) return;

  // A building's object is named after its place among its siblings, and a new building may get the place and the name
  // of one that was torn down. The registry needs different names.
  std::string& name = Owner().name;
  while (units->allBuildingUnit.Contains(name) || units->destroyedBuildingUnit.Contains(name)) name += '+';
  registered_ = true;
  units->RegistNewBuildingUnit(name, this);
  UnitBase::OnStarted();
}

void BuildingUnit::OnDestroyed() {
  UnitManager* units = UnitManager::Instance();
  if (!units || !registered_) return;
  Withdraw();
  units->RemoveDontSetBuilding(Owner().name, BuildingHitProperty::Destroable);
}

void BuildingUnit::LoadConfigurationTable() {
  HOOK(&BuildingUnit::LoadConfigurationTable, this);
  const BuildingLvFix& level = *Record()->Level();
  eagerPointDynamic = eagerPointParameter = level.EagerPoint;
  monsterMaxCount = level.MonsterCount;
  leastWorkHP = level.LeastWorkHP;
  maxHealth = Record()->MaxHP();
}

void BuildingUnit::SetDistinctiveParameter() {
  HOOK(&BuildingUnit::SetDistinctiveParameter, this);
  magnification_Door = ConfigExtensions::Value<int>(Config::NightDefenseDoorHPMagnification);
  magnification_Other = ConfigExtensions::Value<int>(Config::NightOtherBuildingHPMagnification);
  if (std::min(magnification_Door, magnification_Other) < 1) Log::Warning("a night's health factor is below 1");
  const auto* kind = StaticData::Current().StaticFix<BuildingFix>(Record()->buildingID);
  hitProperty = kind && kind->CanDestory == 1 ? BuildingHitProperty::Destroable : BuildingHitProperty::NonDestroable;
  TakeNightHealth();
}

int BuildingUnit::Magnification() const {
  return std::max(1, Is(BuildType::DefenseDoor) ? magnification_Door : magnification_Other);
}

int BuildingUnit::HitPoints() const {
  return HasFallen() ? 0 : std::max(1, health / Magnification());
}

void BuildingUnit::TakeNightHealth() {
  health = Record()->curHp * Magnification();
  const UnitManager* units = UnitManager::Instance();
  spared = units ? std::max(0, health - units->MostLost(*Record()) * Magnification()) : 0;
}

// The first collider is the trigger that offers the building, and is much wider than its walls. The points are laid out
// around the first solid collider.
void BuildingUnit::InitializeOfGetAttackPoint() {
  HOOK(&BuildingUnit::InitializeOfGetAttackPoint, this);
  const std::vector<Collider*> colliders = Owner().GetAllBelow<Collider>();
  const auto walls = std::ranges::find(colliders, false, &Collider::isTrigger);
  colliderCenter = walls == colliders.end() ? Owner().Position() : (*walls)->WorldBounds().Center();
  colliderSize = walls == colliders.end() ? Vec3::One() : (*walls)->WorldBounds().Size();
  xCount = EdgeSize2MonsterCount(colliderSize.x);
  zCount = EdgeSize2MonsterCount(colliderSize.z);

  auto* ring = Owner().Get<SignalTowerAttackpoint>();
  pointMaxCount = 2 * (xCount + zCount) + (ring ? 8 : 4);
  NewTransformArrayFuntion(pointMaxCount);
  GetPointPosition(colliderCenter, xCount, zCount, pointMaxCount);
  if (ring) ring->ReSetSignalTowerAttackPoint(pointTransform, {}, kRingPoints);
  if (auto* row = Owner().Get<DefenseDoorAttackPoint>())
    row->ReSetDoorAttackPoint(pointTransform, Owner().Position() + kDoorRowStart, kDoorRowInterval);
}

int BuildingUnit::EdgeSize2MonsterCount(float size) {
  HOOK(&BuildingUnit::EdgeSize2MonsterCount, size);
  return int(size) + (double(std::fmod(size, 1.f)) > 0.6);
}

bool BuildingUnit::numberIsOdd(int number) {
  HOOK(&BuildingUnit::numberIsOdd, number);
  return number & 1;
}

void BuildingUnit::NewTransformArrayFuntion(int count) {
  HOOK(&BuildingUnit::NewTransformArrayFuntion, this, count);
  pointTransform.clear();
  for (int i = 0; i < count; ++i) pointTransform.push_back(&Owner().AddChild(fmt::format("attackPoint{}", i)));
}

void BuildingUnit::GetPointPosition(Vec3 center, int x, int z, int pointCount) {
  HOOK(script::overload<void(Vec3, int, int, int)>(&BuildingUnit::GetPointPosition), this, center, x, z, pointCount);
  const float halfWidth = float(x + 1) / 2, halfDepth = float(z + 1) / 2;
  SetAttackPoint(center.x - halfWidth, center.z + halfDepth, center.x + halfWidth, center.z - halfDepth, x, z);
}

void BuildingUnit::GetPointPosition(Object* center, int x, int z, int pointCount) {
  using Form = void(Object*, int, int, int);
  HOOK(script::overload<Form>(&BuildingUnit::GetPointPosition), this, center, x, z, pointCount);
  if (center) GetPointPosition(center->Position(), x, z, pointCount);
}

// SetAttackPoint places the points along the far side, the near side, the left and the right side, and then at the
// corners.
void BuildingUnit::SetAttackPoint(float xLT, float zLT, float xRB, float zRB, int alongX, int alongZ) {
  HOOK(&BuildingUnit::SetAttackPoint, this, xLT, zLT, xRB, zRB, alongX, alongZ);
  size_t next = 0;
  const auto place = [&](float x, float z) {
    if (next < pointTransform.size()) pointTransform[next++]->SetPosition({x, 0, z});
  };
  for (const float z : {zLT, zRB})
    for (int i = 1; i <= alongX; ++i) place(xLT + float(i), z);
  for (const float x : {xLT, xRB})
    for (int i = 1; i <= alongZ; ++i) place(x, zLT - float(i));
  for (const float x : {xLT, xRB})
    for (const float z : {zLT, zRB}) place(x, z);
}

int BuildingUnit::AddMonsterToList(UnitBase* monster) {
  HOOK(&BuildingUnit::AddMonsterToList, this, monster);
  const auto slot = std::ranges::find_if(monsterList, [](const Ref<UnitBase>& holder) { return !holder; });
  if (slot == monsterList.end()) return -1;
  *slot = monster;
  return int(slot - monsterList.begin());
}

Object* BuildingUnit::GetAttackPoint(int index) const {
  HOOK(&BuildingUnit::GetAttackPoint, this, index);
  return size_t(index) < attackedPoint.size() ? attackedPoint[index].Get() : nullptr;
}

void BuildingUnit::DeleteMonsterByListIndex(int index) {
  HOOK(&BuildingUnit::DeleteMonsterByListIndex, this, index);
  if (size_t(index) < monsterList.size()) monsterList[index] = nullptr;
}

bool BuildingUnit::MonsterListIsFull() const {
  HOOK(&BuildingUnit::MonsterListIsFull, this);
  return std::ranges::all_of(monsterList, [](const Ref<UnitBase>& holder) { return bool(holder); });
}

void BuildingUnit::DisposeExcute() {
  HOOK(&BuildingUnit::DisposeExcute, this);
  if (UnitManager* units = UnitManager::Instance())
    MonsterListIsFull() ? units->fullEnemyUnit.Add(Owner().name, this) : units->fullEnemyUnit.Remove(Owner().name);
}

void BuildingUnit::TestPrintMonsterList() const {
  HOOK(&BuildingUnit::TestPrintMonsterList, this);
  for (const Ref<UnitBase>& monster : monsterList) {
    if (monster) Log::Info("context:{} {}", Owner().name, monster->Owner().name);
  }
  Log::Info("{} has no further attackers", Owner().name);
}

void BuildingUnit::OnFrame() {
  const UnitManager* units = UnitManager::Instance();
  if (units && units->generateMonsterModelState && hitProperty != BuildingHitProperty::None) IsAllowSet();
}

void BuildingUnit::IsAllowSet() {
  HOOK(&BuildingUnit::IsAllowSet, this);
  MonsterListUpdate();
  MonsterDeathDispose();
  DoneDeath();
}

void BuildingUnit::MonsterListUpdate() {
  HOOK(&BuildingUnit::MonsterListUpdate, this);
  if (eagerPointParameter == 0 || HasFallen()) return;
  if (MonsterListIsFull()) return Withdraw();
  UnitManager& units = *UnitManager::Instance();
  if (units.buildingUnit.Contains(Owner().name)) return;
  units.RegistUint(type, Owner().name, this);
  units.RegistNewBuildingUnit(Owner().name, this);
}

void BuildingUnit::MonsterDeathDispose() {
  HOOK(&BuildingUnit::MonsterDeathDispose, this);
  for (Ref<UnitBase>& holder : monsterList) {
    if (holder && holder->HasFallen()) holder = nullptr;
  }
}

void BuildingUnit::DoneDeath() {
  HOOK(&BuildingUnit::DoneDeath, this);
  if (health <= leastWorkHP * Magnification() && buildCell->State() != BuildState::Broken) {
    buildCell->SetState(BuildState::Broken);
    Record()->status = int(BuildState::Broken);
  }
  if (!HasFallen()) return;
  Withdraw();
  UnitManager::Instance()->RemoveDontSetBuilding(Owner().name, hitProperty);
  if (hitProperty == BuildingHitProperty::Destroable) Collapse();
}

void BuildingUnit::Withdraw() {
  UnitManager::Instance()->RemoveUnit(type, Owner().name);
  UnitManager::Instance()->RemoveNewBuildingUnit(Owner().name);
}

void BuildingUnit::Collapse() {
  UnitManager::Instance()->RegistDestroyedBuildingUnit(Owner().name, this);
  if (Object* rubble = Resources::LoadGO("Effects/Collapse")) rubble->SetPosition(colliderCenter.Flat());
  if (Record()->curHp > 0) night::SoundAt("robot_blast", Owner().Position());
  if (Yard* motel = Yard::Current()) motel->DelayScanAstar(0.2f);
  Destroy(&Owner());
}

void BuildingUnit::Flinch() {
  Object* look = Owner().FindBelow("Gate");
  if (!look) look = Owner().FindChild("Body");
  if (!look || Clock::Time() < steadyAt_) return;
  steadyAt_ = Clock::Time() + 2 * kShakeSeconds;
  tween::PunchPosition(*look, {0.05f, 0, -0.16f}, kShakeSeconds);
}

void SignalTowerAttackpoint::ReSetSignalTowerAttackPoint(const BuildingUnit::Points& attackPoint, Vec3 targetCenter,
                                                         int count) {
  HOOK(&SignalTowerAttackpoint::ReSetSignalTowerAttackPoint, this, attackPoint, targetCenter, count);
  constexpr float kFar = 0.75f, kNear = 0.3f;
  constexpr Vec2 kRing[kRingPoints] = {{-kFar, -kFar},  {kFar, -kFar},  {-kFar, kFar},   {kFar, kFar},
                                       {kNear, -kFar},  {kFar, kNear},  {-kFar, kNear},  {kNear, kFar},
                                       {-kNear, -kFar}, {kFar, -kNear}, {-kFar, -kNear}, {-kNear, kFar}};
  for (size_t i = 0; i < std::min(attackPoint.size(), std::size(kRing)); ++i)
    attackPoint[i]->SetLocalPosition(targetCenter.Flat() + Vec3{kRing[i].x, 0, kRing[i].y});
}

void DefenseDoorAttackPoint::ReSetDoorAttackPoint(const BuildingUnit::Points& attackPoint, Vec3 firstAttackPoint,
                                                  float interval) {
  HOOK(&DefenseDoorAttackPoint::ReSetDoorAttackPoint, this, attackPoint, firstAttackPoint, interval);
  for (size_t i = 0; i < attackPoint.size(); ++i)
    attackPoint[i]->SetPosition(firstAttackPoint + Vec3::Right() * (interval * float(i)));
}

TYPES(BuildingUnit, BuildingHitProperty, SignalTowerAttackpoint, DefenseDoorAttackPoint);

}  // namespace game
