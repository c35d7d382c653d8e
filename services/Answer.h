// What a server says to a request: a body, or a refusal.
#pragma once

#include "engine/core/Json.h"

namespace services {

namespace json = boost::json;
using engine::FromJson;
using engine::ToJsonText;
using engine::WriteNested;

// The server's refusals that many features share. The game shows the text whose id is the code, so each has a row in
// content/DataSheet. A refusal of one feature alone is a constant in that feature's file.
enum class Code {
  Ok = 200,
  ServerError = 500,
  NotEnoughItems = 553,
  NotEnoughWater = 562,
  NotEnoughPb = 582,
  NotEnoughScore = 585,
  BadToken = 900,
  NotSignedIn = 901,
  UnknownRoute = 902,
  BadRequest = 903,
  NoRight = 904,
  SignedInElsewhere = 905,
  NoSuchBuilding = 906,
  BuildingBusy = 907,
  NoRoomThere = 908,
  TooManyOfKind = 909,
  NotForThisBuilding = 910,
  NothingToRepair = 911,
  NoSuchHero = 912,
  HeroBusy = 913,
  NotNow = 914,
  NoWorkTimeLeft = 915,
  PurchaseUsed = 916,
  LevelTooLow = 917,
  NoWorkplace = 918,
  NotEnoughBuildPoints = 1220,
  TowerLevelTooLow = 1223,
  NotEnoughFuel = 1297,
  NameTooLong = 1437,
  NameEmpty = 1439,
  HighestLevel = 1441,
  NotEnoughFood = 1716,
  StrengthenLimit = 2258,
  TooDamagedToWorkIn = 13800,
  NotEnoughPetrol = 28800,
  NotSaved = 28801,
};

struct Answer {
  Answer(Code code) : code(code) {}
  Answer(json::object body) : body(std::move(body)) {}

  Code code = Code::Ok;
  json::object body;
};

}  // namespace services
