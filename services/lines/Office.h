// Office is the way to the accounts from another thread, such as the relay's. None of its methods waits: the work is
// done on the servers' thread, and `done` is called there too, so `done` should only post the result to the caller's
// own loop.
#pragma once

#include <functional>
#include <string>

#include "services/Answer.h"

namespace engine {
class SocketLoop;
}

namespace services {

class Player;
class Realm;
class Turns;

class Office {
 public:
  Office(engine::SocketLoop& loop, Turns& turns, Realm& realm) : loop_(loop), turns_(turns), realm_(realm) {}

  // FindTokenOwner finds the user id; it is empty if the token belongs to no account.
  void FindTokenOwner(std::string token, std::function<void(std::string userID)> done) const;
  // Run does `work` like a request of that player, whether the player is online or not. It waits only for other work
  // that Run was given for the same player, and is refused if too much of that waits already. An exception from `work`
  // is logged and answered with ServerError.
  void Run(std::string userID, std::function<Answer(Player&)> work, std::function<void(Answer)> done) const;
  // Invite lets the player into the chat of a match, or takes the player out of it again.
  void Invite(std::string userID, std::string room, bool invited) const;

 private:
  engine::SocketLoop& loop_;
  Turns& turns_;
  Realm& realm_;
};

}  // namespace services
