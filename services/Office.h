// The way to the accounts from another thread, such as the relay's. Nothing here waits: the work is done on the
// servers' thread, and `done` is called there too, so it should only post the result back to the caller's own loop.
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

  // The user id; empty if the token is nobody's.
  void WhoseToken(std::string token, std::function<void(std::string userID)> done) const;
  // Like a request of that player's, whether he is here or not, but it waits only for what else is asked about him
  // here, or is refused if too much of that waits already. What throws is logged and answered with ServerError.
  void Run(std::string userID, std::function<Answer(Player&)> work, std::function<void(Answer)> done) const;
  // To the chat of a match, while he is in its room.
  void Invite(std::string userID, std::string room, bool invited) const;

 private:
  engine::SocketLoop& loop_;
  Turns& turns_;
  Realm& realm_;
};

}  // namespace services
