// Requests about the portal to a match: the way in and the way out.
#pragma once

#include "game/net/NetRequest.h"

namespace game {

struct PvpPortalStartRequest : NetRequest {
  static constexpr Route kRoute{"logic.pvpHandler.start", "PvpPortalStartResponse"};
  std::string heroGUID;
  int missionID = 0, playerCount = 0;
  std::optional<std::vector<std::string>> weapons;  // GUIDs; if not set, those published in the lobby

  bool Request() const;
  FIELDS(PvpPortalStartRequest, heroGUID, missionID, playerCount, weapons)
};

// PvpPortalFinishRequest brings a hero home from a match. If heroGUID is not set, the hero who is out comes home.
struct PvpPortalFinishRequest : NetRequest {
  static constexpr Route kRoute{"logic.pvpHandler.finish", "PvpPortalFinishResponse"};
  std::optional<std::string> heroGUID;

  bool Request() const;
  FIELDS(PvpPortalFinishRequest, heroGUID)
};

}  // namespace game
