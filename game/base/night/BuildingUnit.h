// BuildingUnit is a building's part in the night: its health, the points around it from which monsters strike, and
// which monster holds each point. The door, the tower and the pump also have a component that arranges these points in
// another shape.
#pragma once

#include "game/base/night/UnitBase.h"
#include "game/base/yard/BuildCell.h"

namespace game {

enum class BuildingHitProperty { None, Destroable, NonDestroable };
ENUM(BuildingHitProperty, None, Destroable, NonDestroable)

class BuildingUnit : public UnitBase {
 public:
  using Points = std::vector<Ref<Object>>;

  int eagerPointDynamic = 0;    // how strongly it draws monsters; 10 beats everything else
  int eagerPointParameter = 0;  // the value from the table; 0: no part in the fight
  int monsterMaxCount = 4;
  int leastWorkHP = 0;
  int spared = 0;                                       // the health that no fight can take from it
  int magnification_Door = 1, magnification_Other = 1;  // health in the night for each hit point
  BuildingHitProperty hitProperty = BuildingHitProperty::None;
  Ref<BuildCell> buildCell;
  Vec3 colliderCenter, colliderSize;
  int xCount = 0, zCount = 0, pointMaxCount = 0;
  Points pointTransform;                   // all points around the building
  Points attackedPoint;                    // the first of them, one for each slot
  std::vector<Ref<UnitBase>> monsterList;  // by slot
  FIELDS(BuildingUnit, eagerPointDynamic, eagerPointParameter, monsterMaxCount, leastWorkHP, spared, magnification_Door,
         magnification_Other, hitProperty, buildCell, colliderCenter, colliderSize, xCount, zCount, pointMaxCount,
         pointTransform, attackedPoint, monsterList)

  std::shared_ptr<BuildingNet> Record() const { return buildCell ? buildCell->Build() : nullptr; }
  bool Is(BuildType kind) const { return buildCell && buildCell->buildingID == kind; }
  int Magnification() const;
  // The building's health in the server's hit points: at least 1 as long as it stands.
  int HitPoints() const;
  void TakeNightHealth();
  int Exposed() const { return std::max(0, health - spared); }  // the health that monsters can still take

  int AddMonsterToList(UnitBase* monster);  // returns the slot, or -1 if all are taken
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
  void GetPointPosition(Object* center, int x, int z, int pointCount);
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

  float steadyAt_ = 0;  // when the shaking from the last blow ends
  bool registered_ = false;
};

// SignalTowerAttackpoint arranges twelve points close around the foot of the building, the corners first.
class SignalTowerAttackpoint : public Component {
 public:
  FIELDS(SignalTowerAttackpoint)

  void ReSetSignalTowerAttackPoint(const BuildingUnit::Points& attackPoint, Vec3 targetCenter, int count);
};

// DefenseDoorAttackPoint arranges the points in a row along the door's outside.
class DefenseDoorAttackPoint : public Component {
 public:
  FIELDS(DefenseDoorAttackPoint)

  void ReSetDoorAttackPoint(const BuildingUnit::Points& attackPoint, Vec3 firstAttackPoint, float interval);
};

}  // namespace game
