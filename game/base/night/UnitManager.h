// UnitManager is the registry of the night's units, by the names of their objects. It also checks once a second whether
// the day has run out. The first child of its object is where robots set out; the next six are where monsters appear.
#pragma once

#include "game/base/night/BuildingUnit.h"
#include "game/data/rules/NightRules.h"
#include "game/framework/MsgProcess.h"

namespace game {

class NightCourier;

// NightStage is where the player is in the cycle of day and night. After a lost connection, the server may be one step
// ahead or behind.
enum class NightStage { Day, Dusk, Fight, Dawn };
ENUM(NightStage, Day, Dusk, Fight, Dawn)

class UnitManager : public MsgProcess {
 public:
  Dictionary<std::string, Ref<UnitBase>> monsterUnit;          // the monsters that are alive
  Dictionary<std::string, Ref<UnitBase>> buildingUnit;         // the buildings with room for another attacker
  Dictionary<std::string, Ref<BuildingUnit>> newBuildingUnit;  // the same; monsters choose from this list
  Dictionary<std::string, Ref<BuildingUnit>> allBuildingUnit;  // all buildings whose objects are still in the scene
  Dictionary<std::string, Ref<UnitBase>> fullEnemyUnit;
  Dictionary<std::string, std::shared_ptr<BuildingNet>> destroyedBuildingUnit;  // their objects are gone
  Ref<Object> lastTargetPoint;  // monsters without a building wait around it

  bool generateMonsterModelState = false;  // true while waves attack
  bool canSetSweepingTarget = false;       // true if the next monster that is tapped gets a robot
  Ref<UnitBase> sweepingRobotTarget;
  int useSweepingCount = 0;
  int beatenCount = 0;  // monsters that have fallen in the fight; 0 after a night asleep

  NightStage stage = NightStage::Day;
  int supper = 0;                           // the DailyFoodMethod that was chosen at this dusk
  std::shared_ptr<const void> supperMoney;  // set aside until the server has begun the night, and taken the price
  FIELDS(UnitManager, lastTargetPoint, generateMonsterModelState, canSetSweepingTarget, sweepingRobotTarget,
         useSweepingCount, beatenCount, stage, supper)

  static UnitManager* Instance();  // null outside the motel
  NightCourier& Courier();

  void RegistUint(UnitType type, const std::string& name, UnitBase* unit);
  void RegistBuildingUnit(UnitType type, const std::string& name, UnitBase* unit);
  void RegistNewBuildingUnit(const std::string& name, BuildingUnit* unit);
  void RegistDestroyedBuildingUnit(const std::string& name, BuildingUnit* unit);
  void RemoveUnit(UnitType type, const std::string& name);
  void RemoveDontSetBuilding(const std::string& name, BuildingHitProperty hitProperty);
  void RemoveNewBuildingUnit(const std::string& name);

  BuildingUnit* Standing(BuildType type) const;  // the first building of that type that has not fallen
  // TakeNightHealth gives each building its record's hit points, multiplied by the factor of the config table. It does
  // nothing during a fight.
  void TakeNightHealth();
  // The hit points that the building would lose if the player slept through the night. A fight takes no more than that:
  // when monsters have taken it from all buildings, they leave.
  int MostLost(const BuildingNet& building) const;
  bool HaveWhatTheyCameFor() const;
  void BeginFight();
  static int GetMonsterWavesFixIDFunction(int dayCount);

  void OnSecondJudgmentLogic();
  void StopPvPLineUp();
  void StopOfflineLineUp();
  void TargetPointCtrl();
  void RomdomDistroyOneMonster();  // for testers

  // Two delayed ways to start the check again, for scripts that have stopped it.
  Routine DelayedStart();
  Routine IsMainMotelJudge();

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  void Watch();
  void BeginDusk();

  rules::NightCosts asleep_;
  bool hasLookedBack_ = false;  // whether a kept night that is out of date has been looked for
};

}  // namespace game
