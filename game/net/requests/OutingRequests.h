// Requests about outings: the car, drives, stops without the car, the island and the dog's errand.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/net/NetRequest.h"

namespace game {

// Improves one part of the car at a time. No target level is sent, only which part.
struct CarUpdateRequest : NetRequest {
  static constexpr Route kRoute{"logic.carHandler.upgrade", "CarUpdateReponse"};
  std::string carGUID;
  int attribute = 0;  // the part of the car to improve

  bool Request() const;
  FIELDS(CarUpdateRequest, carGUID, attribute)
};

// DungeonStartRequest starts a drive.
struct DungeonStartRequest : NetRequest {
  static constexpr Route kRoute{"logic.dungeonHandler.start", "DungeonStartResponse"};
  std::string heroGUID;
  // Always part of the request, even when empty, unlike the optional list in
  // PvpPortalStartRequest.
  std::vector<std::string> weapons;  // GUIDs

  bool Request() const;
  FIELDS(DungeonStartRequest, heroGUID, weapons)
};

// DungeonStartFightRequest starts a stop of the drive.
struct DungeonStartFightRequest : NetRequest {
  static constexpr Route kRoute{"logic.dungeonHandler.startFight", "DungeonStartFightReponse"};
  std::string dungeonGUID;
  int pointID = 0;
  int length = 0;  // of the road that led to the stop

  bool Request() const;
  FIELDS(DungeonStartFightRequest, dungeonGUID, pointID, length)
};

// Ends one stop of a drive, not the drive. It therefore has no status and no supplies such as food
// or water; DungeonFinishRequest brings those at the end.
struct DungeonFinishFightRequest : NetRequest {
  // KeepResult writes this route to disk beside the report, and SendKeptResult sends a report only
  // if its route is still in the list in KeptResult.cpp. If the text changes, reports kept under
  // the old one are no longer sent.
  static constexpr Route kRoute{
      .route = "logic.dungeonHandler.finishFight", .back = "DungeonFinishFightReponse", .quiet = true};
  std::string dungeonGUID;
  int pointID = 0;
  // SendKeptResult rewrites this field by its name, so it must stay "items". It adds the boot as
  // kept and subtracts what the server already has there: 2 found, 3 in the kept boot and 1 known
  // to the server are sent as 4.
  std::vector<ItemNet> items;
  int threat = 0;

  bool Request() const;
  FIELDS(DungeonFinishFightRequest, dungeonGUID, pointID, items, threat)
};

// DungeonPutItemRequest puts items into the trunk.
struct DungeonPutItemRequest : NetRequest {
  static constexpr Route kRoute{"logic.dungeonHandler.putItem", "DungeonPutItemReponse"};
  std::string dungeonGUID;
  std::vector<ItemNet> items;

  bool Requset() const;
  FIELDS(DungeonPutItemRequest, dungeonGUID, items)
};

// DungeonRemoveRequest takes items out of the trunk.
struct DungeonRemoveRequest : NetRequest {
  // The fields match those of DungeonPutItemRequest, so the route alone says that the items go out
  // and not in.
  static constexpr Route kRoute{"logic.dungeonHandler.removeItem", "DungeonRemoveItemReponse"};
  std::string dungeonGUID;
  std::vector<ItemNet> items;

  bool Requset() const;
  FIELDS(DungeonRemoveRequest, dungeonGUID, items)
};

// Sends the threat while the drive goes on. DungeonFinishFightRequest carries a threat too, at the
// end of a stop.
struct DungeonUpdateRequest : NetRequest {
  static constexpr Route kRoute{"logic.dungeonHandler.update", "DungeonUpdateReponse"};
  std::string dungeonGUID;
  int threat = 0;

  bool Request() const;
  FIELDS(DungeonUpdateRequest, dungeonGUID, threat)
};

// Ends the whole drive. The Report template in OutingReports.cpp fills this and
// DungeonSingleFinishRequest by member name, so the members it sets must keep the same names in
// both; their order may differ. Before the first stop, Report gets a default haul.
struct DungeonFinishRequest : NetRequest {
  static constexpr Route kRoute{"logic.dungeonHandler.finish", "DungeonFinishResponse"};
  std::string dungeonGUID;
  int status = 0, propRadiation = 0, food = 0;
  float gas = 0;
  int water = 0, fuel = 0, pb = 0, reputation = 0;
  std::vector<ItemNet> items;
  // Report does not set this, so it goes out as 0 from DungeonInfo. The server accepts no score
  // from the game.
  int score = 0;

  bool Request() const;
  FIELDS(DungeonFinishRequest, dungeonGUID, status, propRadiation, food, gas, water, fuel, pb, reputation, items, score)
};

// DungeonSingleStartRequest starts a stop without the car.
struct DungeonSingleStartRequest : NetRequest {
  static constexpr Route kRoute{"logic.dungeonHandler.singleStart", "DungeonStartSingleFightReponse"};
  // The place is chosen here, by mission and scene, since no drive has led the hero to a point.
  int missionID = 0, sceneID = 0;
  std::string heroGUID;
  std::vector<std::string> weapons;  // GUIDs

  bool Request() const;
  FIELDS(DungeonSingleStartRequest, missionID, sceneID, heroGUID, weapons)
};

// Ends a stop without the car, and with it the outing, so it carries both the finds and the
// supplies. DungeoFinishSingle adds the souvenirs to the items after Report has filled them in.
struct DungeonSingleFinishRequest : NetRequest {
  static constexpr Route kRoute{
      .route = "logic.dungeonHandler.singleFinish", .back = "DungeonFinishSingleResponse", .quiet = true};
  std::string dungeonGUID;
  // A PVEFinishStatus as a number. With returnBuild and no items, KeepFinds keeps no report, so
  // that an empty stop need not count as a visit.
  int status = 0;
  float gas = 0;
  int propRadiation = 0, food = 0, water = 0, fuel = 0, pb = 0, reputation = 0;
  std::vector<ItemNet> items;
  // The threat is set after Report has run, because DungeonFinishRequest has no such member and
  // the template could not fill it for both.
  int score = 0, threat = 0;

  bool Request() const;
  FIELDS(DungeonSingleFinishRequest, dungeonGUID, status, gas, propRadiation, food, water, fuel, pb, reputation, items,
         score, threat)
};

// Unlike DungeonSingleStartRequest, this names no mission and no scene: the hero and the weapons
// are all that is chosen.
struct PVE_IslandStartRequest : NetRequest {
  static constexpr Route kRoute{"logic.islandHandler.start", "PVE_IslandStartResponse"};
  std::string heroGUID;
  std::vector<std::string> weapons;  // GUIDs

  bool Request() const;
  FIELDS(PVE_IslandStartRequest, heroGUID, weapons)
};

// HeartbeatRequest says that the hero is still on the island. Request sends nothing in any other scene.
struct HeartbeatRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.islandHandler.update", .back = "PVEHeartResponse", .quiet = true};
  std::string islandGUID;
  // Lets the server follow the radiation during the stay; PVE_IslandFinishRequest reports it once
  // more at the end.
  int propRadiation = 0;

  bool Request(int scene) const;
  FIELDS(HeartbeatRequest, islandGUID, propRadiation)
};

// Ends the stay on the island. Report cannot build it, because the members are called islandGUID
// and finishMethod where the template sets dungeonGUID and status.
struct PVE_IslandFinishRequest : NetRequest {
  // This route is also in the list in KeptResult.cpp, so a kept report can be sent under it after
  // a restart.
  static constexpr Route kRoute{
      .route = "logic.islandHandler.finish", .back = "PVE_IslandFinishResponse", .quiet = true};
  std::string islandGUID;
  int finishMethod = 0, propRadiation = 0, food = 0, water = 0, fuel = 0, pb = 0, reputation = 0;
  std::vector<ItemNet> items;

  bool Request() const;
  FIELDS(PVE_IslandFinishRequest, islandGUID, finishMethod, propRadiation, food, water, fuel, pb, reputation, items)
};

// MarchStartRequest feeds the dog, which then leaves on its errand.
struct MarchStartRequest : NetRequest {
  // No fields are sent, so the caller cannot choose the errand or the food.
  static constexpr Route kRoute{"logic.marchHandler.start", "MarchStartResponse"};

  bool Request() const;
  FIELDS(MarchStartRequest)
};

// MarchCancelRequest and the request below it are for scripts.
struct MarchCancelRequest : NetRequest {
  static constexpr Route kRoute{"logic.marchHandler.cancel", "MarchCancelResponse"};
  std::string eventGUID;

  bool Request() const;
  FIELDS(MarchCancelRequest, eventGUID)
};

// Carries the same single GUID as MarchCancelRequest. The route decides whether the errand is
// finished or called off.
struct MarchFinishRequest : NetRequest {
  static constexpr Route kRoute{"logic.marchHandler.finish", "MarchFinishResponse"};
  std::string eventGUID;

  bool Request() const;
  FIELDS(MarchFinishRequest, eventGUID)
};

}  // namespace game
