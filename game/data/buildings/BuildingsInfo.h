// BuildingsInfo holds all buildings of the motel. Between the server's messages it only counts their running jobs down.
#pragma once

#include "game/data/Countdowns.h"
#include "game/data/buildings/BuildingNet.h"

namespace game {

struct HeroActivityNet;

class BuildingsInfo : public Hookable {
 public:
  using List = std::vector<std::shared_ptr<BuildingNet>>;

  BuildingsInfo();

  // AddBuilding keeps the existing record of a GUID that is already known.
  void AddBuilding(const std::shared_ptr<BuildingNet>& building);
  // Place adds a new building. Of a known building it changes only the place in the yard. It returns the model's
  // record.
  std::shared_ptr<BuildingNet> Place(const std::shared_ptr<BuildingNet>& record);
  std::shared_ptr<BuildingNet> Find(const std::string& guid) const;

  // UpdateProcess ignores jobs of unknown buildings.
  void UpdateProcess(const BuildingProcessNet& job);
  void UpdateProcess(const std::vector<BuildingProcessNet>& jobs);
  void RemoveProcess(const BuildingProcessNet& job);

  List GetBuildingsWithType(BuildType type) const;
  List GetFinishBuildingsWithType(BuildType type) const;
  List GetFinishBuilding(BuildType type) const;
  // These return the last building of the type, or null.
  std::shared_ptr<BuildingNet> GetSignalTower() const;
  std::shared_ptr<BuildingNet> GetDefenseDoor() const;
  int SignalTowerLevel() const;
  // GetDefenceDoorHpPercentage rounds up, so that only a fallen or missing door has 0.
  int GetDefenceDoorHpPercentage() const;

  void UpdatAccumulatedBuildEnhanceLimite(const HeroActivityNet& activity);
  void SetBuidingEnhanceWithBuildingType(BuildType type, int count);

  void ClearFields();

  Dictionary<std::string, std::shared_ptr<BuildingNet>> allBuildings;  // by GUID
  bool allBuildingsLoaded = false;                                     // the pushes that follow a sign-in have all come
  int PlantMaxNum = 0, tempheroID = 0;                                 // for scripts

  FIELDS(BuildingsInfo, allBuildings, allBuildingsLoaded, PlantMaxNum, tempheroID)

 private:
  std::shared_ptr<BuildingNet> LastOfType(BuildType type) const;
  void OneSecond();

  TimerActions timers_;
};

}  // namespace game
