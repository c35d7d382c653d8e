// The motel's side of a match: the hero who walks into the portal, what he is worth there, and what he brings home. The
// relay asks for these through the Office.
#pragma once

#include "services/motel/Player.h"
#include "services/relay/MatchDesk.h"

namespace services {

struct MatchWish {
  int heroID = 0, scene = 0;
  std::vector<std::string> arms{};  // GUIDs
};

// Who fights for this player, as the room publishes it. Usually he has been sent out before; otherwise the wish sends
// him now.
Answer EnterMatch(Player& player, const MatchWish& wish);
Answer BeginMatch(Player& player, const std::string& outing);
Answer RobotsOfLevel(Player& player, int level, int count);
Answer PayInMatch(Player& player, const std::string& outing, const Purchase& purchase);
Answer BookMatch(Player& player, const std::string& outing, const MatchEnd& end);

}  // namespace services
