// The car, and the car trip or single run that is under way.
#pragma once

#include "game/data/buildings/BuildingRecords.h"
#include "game/data/roles/DungeonHeroNet.h"

namespace game {

struct CarNet {
  std::string carGUID{};                           // that of its building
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

// How far a car trip has come.
struct PointData {
  int pointID = 0;     // the stop, 0 before the first
  int distance = 0;    // kilometres of the leg chosen last
  int maxDis = 0;      // of the longest leg there was to choose
  int whichPoint = 0;  // among the candidates
  FIELDS(PointData, pointID, distance, maxDis, whichPoint)
};

class DungeonInfo : public Hookable {
 public:
  void UpdateGas(float gas);
  void UpdateCarData(const CarNet& car);
  void UpdateCarData(const BuildingProcessNet& upgrade);
  void CleanCarProgress(const std::optional<BuildingProcessNet>& upgrade);

  // Starting what already runs changes nothing.
  void StartDungeon(const std::string& guid);
  void StartSingle(const std::string& guid);
  bool IsInPVE() const;
  void FinishDungeon();
  int GramsInTheBoot() const;
  // What would stay at the stop if he drove off with that: the boot keeps the best of what it holds and of his bag. A
  // single run has no boot, and loses nothing.
  std::vector<ItemInfo> LeftByTheBoot(const std::vector<ItemNet>& bag) const;

  // From the "hero", "weapons" and "trains" of the reply that starts a stop of a trip, whose trunk stays, or a single
  // run.
  void UpdateHero(const JsonObject& res);
  void UpdateHeroSingle(const JsonObject& res);

  // The end of a trip, here or in a game that was closed in the middle.
  void DungeoFinish(int state);
  void OffLineFinish(const std::string& guid, const DungeonFinishData& data);
  // The end of a single run, and of a stop of a trip, with what the hero carries.
  void DungeoFinishSingle(int state, const std::vector<ItemNet>& items, int campValue);
  void DungeoFightFinish(const std::vector<ItemNet>& items, int campValue);
  // The same end, on disk, in case the game does not come to report it.
  void KeepFinds(int state, const std::vector<ItemNet>& items, int campValue) const;

  void SetWhichPoint(int which);
  void SetDistance(int distance, int maxDistance);
  void NextPoint();

  CarData carData;
  float currGas = 0, carMaxWeight = 0;
  std::string dungeonGUID;                  // empty while everybody is at home
  std::shared_ptr<DungeonHeroNet> heroNet;  // of the last expedition started
  PointData pointData;
  std::vector<ItemInfo> leftAtTheStop;   // behind him, until he drives on: the boot had no room for it
  bool isFight = false;                  // a stop of this trip has been entered
  int reason = 0;                        // why the last stop closed: 1 left, 2 died, 3 abandoned
  bool isMap = false, isSingle = false;  // what has been chosen on the radar
  bool recordOfflineMapCancel = false;   // nightfall has cancelled a trip whose hero is still on the way to the car

  FIELDS(DungeonInfo, carData, currGas, carMaxWeight, dungeonGUID, heroNet, pointData, leftAtTheStop, isFight, reason,
         isMap, isSingle, recordOfflineMapCancel)
};

}  // namespace game
