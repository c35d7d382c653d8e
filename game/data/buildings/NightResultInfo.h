// NightResultInfo says how the last night went. The records are those in which the server reports it.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/data/json/JsonNet.h"
#include "game/data/player/PlayerRecords.h"

namespace game {

// BuildingInfoPartNet is a building after a night. The client reports only its hit points, by writing group ONE.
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
  // These three functions set the four counters and nothing else.
  void UpdateNightResultFlags(const NightResultNet& result);
  void UpdateNightResult(const NightResultNet& result);
  void Analysis_NightResult(const JsonObject& reply);

  int gateDestroyed = 0, towerDestroyed = 0, destroyedCount = 0, brokenCount = 0;
  std::vector<std::string> hurt;  // buildings behind the door, by GUID
  bool isMissed = false;          // the player left in the middle of the night
  std::string result, meeting;    // GUIDs of the news of the night, and of the morning meeting

  FIELDS(NightResultInfo, gateDestroyed, towerDestroyed, destroyedCount, brokenCount, hurt, isMissed, result, meeting)
};

}  // namespace game
