// All buildings of the motel. Between the server's messages it only counts their running jobs down.
#pragma once

#include "game/data/Countdowns.h"
#include "game/data/buildings/BuildingNet.h"

namespace game {

struct HeroActivityNet;

class BuildingsInfo : public Hookable {
 public:
  using List = std::vector<std::shared_ptr<BuildingNet>>;

  BuildingsInfo();

  // A GUID that is already known keeps its record.
  void AddBuilding(const std::shared_ptr<BuildingNet>& building);
  // Adds a new one; a known one takes the record's place in the yard, and nothing else of it. Gives the model's own.
  std::shared_ptr<BuildingNet> Place(const std::shared_ptr<BuildingNet>& record);
  std::shared_ptr<BuildingNet> Find(const std::string& guid) const;

  // Jobs of unknown buildings are dropped.
  void UpdateProcess(const BuildingProcessNet& job);
  void UpdateProcess(const std::vector<BuildingProcessNet>& jobs);
  void RemoveProcess(const BuildingProcessNet& job);

  List GetBuildingsWithType(BuildType type) const;
  List GetFinishBuildingsWithType(BuildType type) const;
  List GetFinishBuilding(BuildType type) const;
  // Of several the last, of none null.
  std::shared_ptr<BuildingNet> GetSignalTower() const;
  std::shared_ptr<BuildingNet> GetDefenseDoor() const;
  int SignalTowerLevel() const;
  // Rounded up, so that only a fallen or missing door reads 0.
  int GetDefenceDoorHpPercentage() const;

  void UpdatAccumulatedBuildEnhanceLimite(const HeroActivityNet& activity);
  void SetBuidingEnhanceWithBuildingType(BuildType type, int count);

  void ClearFields();

  Dictionary<std::string, std::shared_ptr<BuildingNet>> allBuildings;  // by GUID
  bool allBuildingsLoaded = false;                                     // the pushes that follow a sign-in are over
  int PlantMaxNum = 0, tempheroID = 0;                                 // for scripts

  FIELDS(BuildingsInfo, allBuildings, allBuildingsLoaded, PlantMaxNum, tempheroID)

 private:
  std::shared_ptr<BuildingNet> LastOfType(BuildType type) const;
  void OneSecond();

  TimerActions timers_;
};

}  // namespace game
