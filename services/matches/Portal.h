// The motel's side of a match: which hero walks into the portal, with what arms and properties, and what the hero
// brings home. The relay calls these functions through the Office.
#pragma once

#include "services/matches/MatchDesk.h"
#include "services/motel/Player.h"

namespace services {

struct MatchWish {
  int heroID = 0, scene = 0;
  std::vector<std::string> arms{};  // GUIDs
};

// EnterMatch returns the hero as the other players see them. If no hero has been sent out for a match yet, `wish` says
// who goes.
Answer EnterMatch(Player& player, const MatchWish& wish);
Answer BeginMatch(Player& player, const std::string& outing);
Answer RobotsOfLevel(Player& player, int level, int count);
Answer PayInMatch(Player& player, const std::string& outing, const Purchase& purchase);
Answer BookMatch(Player& player, const std::string& outing, const MatchEnd& end);

}  // namespace services
