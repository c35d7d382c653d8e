// A building's part in the night: its health, the points around it from which monsters strike, and who holds them.
// The door, the tower and the pump have a companion that lays these points out in a shape of its own.
#pragma once

#include "game/base/building/BuildCell.h"
#include "game/base/night/UnitBase.h"

namespace game {

enum class BuildingHitProperty { None, Destroable, NonDestroable };
ENUM(BuildingHitProperty, None, Destroable, NonDestroable)

class BuildingUnit : public UnitBase {
 public:
  using Points = std::vector<Ref<Object>>;

  int eagerPointDynamic = 0;    // how strongly it draws monsters; 10 beats everything
  int eagerPointParameter = 0;  // the same as the table has it; at 0 it takes no part
  int monsterMaxCount = 4;
  int leastWorkHP = 0;
  int spared = 0;                                       // the health that is left to it, however the night goes
  int magnification_Door = 1, magnification_Other = 1;  // night health for each hit point
  BuildingHitProperty hitProperty = BuildingHitProperty::None;
  Ref<BuildCell> buildCell;
  Vec3 colliderCenter, colliderSize;
  int xCount = 0, zCount = 0, pointMaxCount = 0;
  Points pointTransform;                   // all around it
  Points attackedPoint;                    // the first of those, one for each slot
  std::vector<Ref<UnitBase>> monsterList;  // by slot
  FIELDS(BuildingUnit, eagerPointDynamic, eagerPointParameter, monsterMaxCount, leastWorkHP, spared, magnification_Door,
         magnification_Other, hitProperty, buildCell, colliderCenter, colliderSize, xCount, zCount, pointMaxCount,
         pointTransform, attackedPoint, monsterList)

  std::shared_ptr<BuildingNet> Record() const { return buildCell ? buildCell->Build() : nullptr; }
  bool Is(BuildType kind) const { return buildCell && buildCell->buildingID == kind; }
  int Magnification() const;
  // Its health as the server counts it. What still stands has at least 1.
  int HitPoints() const;
  void TakeNightHealth();
  int Exposed() const { return std::max(0, health - spared); }  // what monsters can still take

  int AddMonsterToList(UnitBase* monster);  // the slot, or -1
  Object* GetAttackPoint(int index) const;
  void DeleteMonsterByListIndex(int index);
  bool MonsterListIsFull() const;
  void DisposeExcute();
  void TestPrintMonsterList() const;

  void LoadConfigurationTable();
  void SetDistinctiveParameter();
  void InitializeOfGetAttackPoint();
  static int EdgeSize2MonsterCount(float size);
  static bool numberIsOdd(int number);
  void NewTransformArrayFuntion(int count);
  void GetPointPosition(Vec3 center, int x, int z, int pointCount);
  void SetAttackPoint(float xLT, float zLT, float xRB, float zRB, int alongX, int alongZ);

  void IsAllowSet();
  void MonsterListUpdate();
  void MonsterDeathDispose();
  void DoneDeath();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void Flinch() override;
  void Withdraw();
  void Collapse();

  float steadyAt_ = 0;  // when the last blow has stopped shaking it
  bool registered_ = false;
};

// Twelve points close around the foot, the corners first.
class SignalTowerAttackpoint : public Component {
 public:
  FIELDS(SignalTowerAttackpoint)

  void ReSetSignalTowerAttackPoint(const BuildingUnit::Points& attackPoint, Vec3 targetCenter, int count);
};

// A row along the outside.
class DefenseDoorAttackPoint : public Component {
 public:
  FIELDS(DefenseDoorAttackPoint)

  void ReSetDoorAttackPoint(const BuildingUnit::Points& attackPoint, Vec3 firstAttackPoint, float interval);
};

}  // namespace game
