// The server's records of building jobs, and the short forms in which it reports changes to a building.
#pragma once

#include "engine/core/Type.h"

namespace game {

struct BuildingProcessNet {
  // Values of `status`. Only a running job is counted down.
  static constexpr int kReady = 1, kRunning = 2, kPaused = 3;

  std::string buildingGUID{};
  std::vector<std::string> heroIdList{};  // GUIDs
  int buildLeftTime = 0, usedTime = 0;    // seconds
  int processID = 0;
  std::string data{};  // JSON text whose keys depend on the kind of job
  int status = 0;
  FIELDS(BuildingProcessNet, buildingGUID, heroIdList, buildLeftTime, usedTime, processID, data, status)
};

// AppointedPersonResponse is a job in a reply that only changes a job which the building already has.
struct AppointedPersonResponse {
  std::string buildingGUID{};
  std::vector<std::string> heroIdList{};
  int buildLeftTime = 0, usedTime = 0, processID = 0;
  std::string data{};
  FIELDS(AppointedPersonResponse, buildingGUID, heroIdList, buildLeftTime, usedTime, processID, data)
};

struct BuildTimeCheckResponse {
  int ok = 0;  // 1: the job is finished
  std::string buildingGUID{};
  int buildLeftTime = 0, usedTime = 0, status = 0, curHp = 0;
  FIELDS(BuildTimeCheckResponse, ok, buildingGUID, buildLeftTime, usedTime, status, curHp)
};

struct BuildStatusPush {
  std::string buildingGUID{};
  int buildingLvID = 0, status = 0, curHp = 0, radiationStatus = 0, processID = 0;
  FIELDS(BuildStatusPush, buildingGUID, buildingLvID, status, curHp, radiationStatus, processID)
};

struct BuildingFuelNet {
  std::string buildingGUID{};
  int fuel = 0;
  FIELDS(BuildingFuelNet, buildingGUID, fuel)
};

}  // namespace game
