// Requests about the time of day, the steps of a night, and the away report, which the server forgets once it has been
// read.
#pragma once

#include "game/data/buildings/NightResultInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/net/NetRequest.h"

namespace game {

struct DayAndNightRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.commHandler.day", .back = "DayResponseCallBack", .quiet = true};

  bool Request() const;
  FIELDS(DayAndNightRequest)
};

// The next four requests are quiet, because NightCourier repeats them until the server has answered.
struct StartNightRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.nightHandler.startNight", .back = "StartNightResponse", .quiet = true};

  int method = 0;  // a DailyFoodMethod; 0: the heroes eat what there is
  bool Request() const;
  FIELDS(StartNightRequest, method)
};

struct SendDefenceModuleResultRequest : NetRequest {
  static constexpr Route kRoute{
      .route = "logic.nightHandler.result", .back = "SendDefenceModuleResultResponse", .quiet = true};

  int totalTime = 100, defenceTime = 80;
  int usedFuel = 0, robots = 0;
  std::vector<BuildingInfoPartNet> buildings;
  std::vector<ItemNet> items;
  std::optional<std::vector<MarchMissionNet>> missionCounts;
  bool Request() const;
  FIELDS(SendDefenceModuleResultRequest, totalTime, defenceTime, usedFuel, robots, buildings, items, missionCounts)
};

struct SkipNightRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.nightHandler.skip", .back = "SkipNightResponse", .quiet = true};

  bool Request() const;
  FIELDS(SkipNightRequest)
};

struct StartDayRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.nightHandler.startDay", .back = "StartDayResponse", .quiet = true};

  bool Request() const;
  FIELDS(StartDayRequest)
};

struct UseSweepintRobotRequest : NetRequest {
  static constexpr Route kRoute{"logic.nightHandler.blowup", "UseSweepingRobotResponse"};

  bool Request() const;
  FIELDS(UseSweepintRobotRequest)
};

struct ClearHistoryRequest : NetRequest {
  static constexpr Route kRoute{
      .route = "logic.oemHandler.clearHistory", .back = "ClearHistoryResponse", .quiet = true};

  bool Request() const;
  FIELDS(ClearHistoryRequest)
};

}  // namespace game
