// The requests of the testers' window. The server serves them only for the accounts that it was started for (--gm
// NAME).
#pragma once

#include "game/net/NetRequest.h"

namespace game {

struct AddItemRequest : NetRequest {
  static constexpr Route kRoute{"gm.cgmHandler.addItem", "AddItemResponse"};
  int itemType = 0, itemID = 0, count = 0;

  bool Request() const;
  FIELDS(AddItemRequest, itemType, itemID, count)
};

// AddResourceRequest adds `count` to every currency.
struct AddResourceRequest : NetRequest {
  static constexpr Route kRoute{"gm.cgmHandler.addResource", "AddUserResourceResponse"};
  int count = 0;

  bool Request() const;
  FIELDS(AddResourceRequest, count)
};

struct GetEventsRequest : NetRequest {
  static constexpr Route kRoute{"gm.cgmHandler.getEvents", "GetEventsResponse"};

  bool Request() const;
  FIELDS(GetEventsRequest)
};

struct FinishEventRequest : NetRequest {
  static constexpr Route kRoute{"gm.cgmHandler.finishEvent", "FinishEventResponse"};
  std::string eventGUID;

  bool Request() const;
  FIELDS(FinishEventRequest, eventGUID)
};

enum class TimeEvent {
  BUILDING = 1,
  UPGRADE = 4,
  REPAIRING = 5,
  TEARING = 7,
  DAY = 20,
  DISPEL_FUEL,
  RADIATION,
  DECOMPOSE,
  COMPOSE,
  PRODUCE,
  DRUG,
  COOK,
  PUMP,
  TREASURE,
  REFRESH_SHOP,
  TREAT,
  PLANT,
  TRAIN,
  MARCH,
  USE_HEALTH
};
ENUM(TimeEvent, BUILDING, UPGRADE, REPAIRING, TEARING, DAY, DISPEL_FUEL, RADIATION, DECOMPOSE, COMPOSE, PRODUCE, DRUG,
     COOK, PUMP, TREASURE, REFRESH_SHOP, TREAT, PLANT, TRAIN, MARCH, USE_HEALTH)

// An event that the server times for the player. Times are in seconds.
struct GetEvent {
  std::string eventGUID{};
  int eventType = 0;  // a TimeEvent
  int leftTime = 0, usedTime = 0;
  FIELDS(GetEvent, eventGUID, eventType, leftTime, usedTime)
};

}  // namespace game
