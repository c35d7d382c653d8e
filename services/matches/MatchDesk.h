// MatchDesk is what the relay asks the game server. No method waits: `done` is called on the relay's own thread,
// perhaps at once.
#pragma once

#include <functional>
#include <string>

#include "services/Answer.h"
#include "services/matches/Referee.h"

namespace services {

// Entrant is a hero who is out for a match. The outing's number makes sure that a result is booked once, and for the
// right outing.
struct Entrant {
  std::string userID{}, outing{};
  int scene = 0, level = 0;
  json::object properties{};  // as the room publishes them
};

inline constexpr int kFramesASecond = 15;

struct Purchase {
  int itemID = 0, count = 0, shopID = 0;
};

class MatchDesk {
 public:
  // Begin says that the match begins. `done` gets false if the hero is no longer out for it.
  virtual void Begin(const Entrant& entrant, std::function<void(bool)> done) = 0;
  // MakeRobots makes robots as strong as this entrant's level: one record for each, as the room publishes them.
  virtual void MakeRobots(const Entrant& like, int count, std::function<void(std::vector<json::object>)> done) = 0;
  virtual void Pay(const Entrant& entrant, const Purchase& purchase, std::function<void(Code)> done) = 0;
  // Book brings the hero home with the earnings that `end` names, as far as the match was long enough for them.
  virtual void Book(const Entrant& entrant, const MatchEnd& end, std::function<void()> done) = 0;
  // Invite lets the entrant's player into the room's chat, or takes the player out of it again.
  virtual void Invite(const Entrant& entrant, const std::string& room, bool invited) = 0;

 protected:
  ~MatchDesk() = default;
};

}  // namespace services
