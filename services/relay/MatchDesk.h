// What the relay asks the game server. It never waits: `done` is called on the relay's own thread, perhaps at once.
#pragma once

#include <functional>
#include <string>

#include "services/Answer.h"
#include "services/relay/Referee.h"

namespace services {

// A hero who is out for a match. The outing's number makes sure that a result is booked once, and for the right one.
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
  // The match begins. False if the hero is not out for it any more.
  virtual void Begin(const Entrant& entrant, std::function<void(bool)> done) = 0;
  // As strong as this entrant's level: one record for each, as the room publishes them.
  virtual void MakeRobots(const Entrant& like, int count, std::function<void(std::vector<json::object>)> done) = 0;
  virtual void Pay(const Entrant& entrant, const Purchase& purchase, std::function<void(Code)> done) = 0;
  // Brings the hero home, with what the end says that he has earned, as far as the match was long enough for it.
  virtual void Book(const Entrant& entrant, const MatchEnd& end, std::function<void()> done) = 0;
  // To the chat of a room, while he is in it.
  virtual void Invite(const Entrant& entrant, const std::string& room, bool invited) = 0;

 protected:
  ~MatchDesk() = default;
};

}  // namespace services
