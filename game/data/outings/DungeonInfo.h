// DungeonInfo holds the car, and the drive or the single stop that is under way. In its names, "Dungeon" is a drive and
// "Single" a single stop.
#pragma once

#include "game/data/buildings/BuildingRecords.h"
#include "game/data/roles/DungeonHeroNet.h"

namespace game {

struct CarNet {
  std::string carGUID{};                           // the GUID of the car's building
  int tankLv = 0, trunkLv = 0, consumptionLv = 0;  // rows of the car table, not level numbers
  FIELDS(CarNet, carGUID, tankLv, trunkLv, consumptionLv)
};

struct CarData {
  std::string CarGUID{};
  std::optional<CarNet> carnet{};
  Vec3 position{};
  std::optional<BuildingProcessNet> progress{};  // the upgrade under way

  bool IsWork() const {
    HOOK_INLINE(&CarData::IsWork, this);
    return progress.has_value();
  }
  FIELDS(CarData, CarGUID, carnet, position, progress)
};

// PointData says how far a drive has come.
struct PointData {
  int pointID = 0;     // the stop; 0 before the first
  int distance = 0;    // kilometres of the leg chosen last
  int maxDis = 0;      // kilometres of the longest leg that could be chosen
  int whichPoint = 0;  // the chosen one among the candidates
  FIELDS(PointData, pointID, distance, maxDis, whichPoint)
};

class DungeonInfo : public Hookable {
 public:
  void UpdateGas(float gas);
  void UpdateCarData(const CarNet& car);
  void UpdateCarData(const BuildingProcessNet& upgrade);
  void CleanCarProgress(const std::optional<BuildingProcessNet>& upgrade);

  // StartDungeon and StartSingle change nothing if that outing is already under way.
  void StartDungeon(const std::string& guid);
  void StartSingle(const std::string& guid);
  bool IsInPVE() const;
  void FinishDungeon();
  int GramsInTheBoot() const;
  // LeftByTheBoot returns what would stay at the stop if the hero drove off with this bag. A single stop has no boot,
  // and nothing is left behind.
  std::vector<ItemInfo> LeftByTheBoot(const std::vector<ItemNet>& bag) const;

  // UpdateHero and UpdateHeroSingle read the "hero", "weapons" and "trains" of the reply that starts a stop. In a drive
  // the content of the boot stays.
  void UpdateHero(const JsonObject& res);
  void UpdateHeroSingle(const JsonObject& res);

  // DungeoFinish ends the drive that is under way, OffLineFinish one from a game that was closed in the middle.
  void DungeoFinish(int state);
  void OffLineFinish(const std::string& guid, const DungeonFinishData& data);
  // DungeoFinishSingle ends a single stop, and DungeoFightFinish a stop of a drive, with what the hero carries.
  void DungeoFinishSingle(int state, const std::vector<ItemNet>& items, int campValue);
  void DungeoFightFinish(const std::vector<ItemNet>& items, int campValue);
  // KeepFinds writes the same result to disk, in case the game is closed before it can report it.
  void KeepFinds(int state, const std::vector<ItemNet>& items, int campValue) const;

  void SetWhichPoint(int which);
  void SetDistance(int distance, int maxDistance);
  void NextPoint();

  CarData carData;
  float currGas = 0, carMaxWeight = 0;
  std::string dungeonGUID;                  // empty while no hero is out with the car or at a stop
  std::shared_ptr<DungeonHeroNet> heroNet;  // the hero of the last outing
  PointData pointData;
  std::vector<ItemInfo> leftAtTheStop;   // what the boot had no room for, until the hero drives on
  bool isFight = false;                  // a stop of this drive has been entered
  int reason = 0;                        // why the last stop closed: 1 left, 2 died, 3 abandoned
  bool isMap = false, isSingle = false;  // what the player has chosen on the radar
  bool recordOfflineMapCancel = false;   // nightfall has cancelled a drive whose hero was still on the way to the car

  FIELDS(DungeonInfo, carData, currGas, carMaxWeight, dungeonGUID, heroNet, pointData, leftAtTheStop, isFight, reason,
         isMap, isSingle, recordOfflineMapCancel)
};

}  // namespace game
