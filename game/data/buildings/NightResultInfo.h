// How the last night went, and the records in which the server says so.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/data/json/JsonNet.h"
#include "game/data/player/PlayerRecords.h"

namespace game {

// A building after a night. The client reports only its hit points, by writing group ONE.
struct BuildingInfoPartNet {
  std::string buildingGUID{};
  int curHp = 0, status = 0;
  static constexpr FieldGroup kGroups[] = {{"status", static_cast<uint8_t>(JsonNetFlag::TWO)}};
  FIELDS(BuildingInfoPartNet, buildingGUID, curHp, status)
};

struct NightResultNet {
  int gateDestroyed = 0, towerDestroyed = 0, destroyedCount = 0, brokenCount = 0;
  std::vector<BuildingInfoPartNet> buildings{};
  std::vector<std::string> destroyed{};
  std::vector<ItemNet> items{}, delta{};
  UserResource resource{};
  FIELDS(NightResultNet, gateDestroyed, towerDestroyed, destroyedCount, brokenCount, buildings, destroyed, items, delta,
         resource)
};

class NightResultInfo : public Hookable {
 public:
  // All three take the four counters and nothing else.
  void UpdateNightResultFlags(const NightResultNet& result);
  void UpdateNightResult(const NightResultNet& result);
  void Analysis_NightResult(const JsonObject& reply);

  int gateDestroyed = 0, towerDestroyed = 0, destroyedCount = 0, brokenCount = 0;
  int guestFees = 0;              // what its guests paid in the morning, until the player has been told
  std::vector<std::string> hurt;  // buildings behind the door, by GUID
  bool isMissed = false;          // he left in the middle of it
  std::string result, meeting;    // the news that they are told by

  FIELDS(NightResultInfo, gateDestroyed, towerDestroyed, destroyedCount, brokenCount, guestFees, hurt, isMissed, result,
         meeting)
};

}  // namespace game
