// The registry of the night's units, by their objects' names, and the watchman who looks once a second whether the day
// has run out. Its object's first child is where robots set out; the next six are where monsters appear.
#pragma once

#include "game/base/night/BuildingUnit.h"
#include "game/data/rules/NightRules.h"
#include "game/framework/MsgProcess.h"

namespace game {

class NightCourier;

// Where the player is in the cycle. After a lost line the server may be a step ahead or behind.
enum class NightStage { Day, Dusk, Fight, Dawn };
ENUM(NightStage, Day, Dusk, Fight, Dawn)

class UnitManager : public MsgProcess {
 public:
  Dictionary<std::string, Ref<UnitBase>> monsterUnit;          // the living
  Dictionary<std::string, Ref<UnitBase>> buildingUnit;         // those with room for another attacker
  Dictionary<std::string, Ref<BuildingUnit>> newBuildingUnit;  // the same, as the monsters choose among them
  Dictionary<std::string, Ref<BuildingUnit>> allBuildingUnit;  // all that are still in the scene
  Dictionary<std::string, Ref<UnitBase>> fullEnemyUnit;
  Dictionary<std::string, std::shared_ptr<BuildingNet>> destroyedBuildingUnit;  // their objects are gone
  Ref<Object> lastTargetPoint;  // monsters without a building wait around it

  bool generateMonsterModelState = false;  // the waves are running
  bool canSetSweepingTarget = false;       // the next monster that is tapped gets a robot
  Ref<UnitBase> sweepingRobotTarget;
  int useSweepingCount = 0;

  NightStage stage = NightStage::Day;
  int supper = 0;                           // the DailyFoodMethod chosen at this dusk
  std::shared_ptr<const void> supperMoney;  // set aside until the night has begun, which pays for it
  FIELDS(UnitManager, lastTargetPoint, generateMonsterModelState, canSetSweepingTarget, sweepingRobotTarget,
         useSweepingCount, stage, supper)

  static UnitManager* Instance();  // none outside the motel
  NightCourier& Courier();

  void RegistUint(UnitType type, const std::string& name, UnitBase* unit);
  void RegistBuildingUnit(UnitType type, const std::string& name, UnitBase* unit);
  void RegistNewBuildingUnit(const std::string& name, BuildingUnit* unit);
  void RegistDestroyedBuildingUnit(const std::string& name, BuildingUnit* unit);
  void RemoveUnit(UnitType type, const std::string& name);
  void RemoveDontSetBuilding(const std::string& name, BuildingHitProperty hitProperty);
  void RemoveNewBuildingUnit(const std::string& name);

  BuildingUnit* Standing(BuildType type) const;  // the first of its type that has not fallen
  // Every building takes its record's hit points, times its factor. Not in the middle of a fight.
  void TakeNightHealth();
  // The hit points that the building would lose if everybody slept. A fight takes no more, and then they leave.
  int MostLost(const BuildingNet& building) const;
  bool HaveWhatTheyCameFor() const;
  void BeginFight();
  static int GetMonsterWavesFixIDFunction(int dayCount);

  void OnSecondJudgmentLogic();
  void StopPvPLineUp();
  void StopOfflineLineUp();
  void TargetPointCtrl();
  void RomdomDistroyOneMonster();  // for testers

  // Two later ways to start the watchman, for scripts that have stopped him.
  Routine DelayedStart();
  Routine IsMainMotelJudge();

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  void Watch();
  void BeginDusk();

  rules::NightCosts asleep_;
  bool hasLookedBack_ = false;  // whether a night on watch has been reported too late
};

}  // namespace game
