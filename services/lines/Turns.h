// Whose turn it is on the servers' thread. What clients ask of it is done piece by piece, in rounds: whoever keeps
// asking has one turn in each, and who has not asked for a round comes before them all. So nobody waits for a crowd
// that asks without end.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>
#include <vector>

#include "services/lines/Door.h"

namespace engine {
class SocketLoop;
}

namespace services {

class Turns {
 public:
  Turns(engine::SocketLoop& loop, const TalkPace& pace) : loop_(loop), pace_(pace) {}

  // On the loop's thread only. The work of one client is done in its order, and no faster than the pace allows. False
  // if so much of it waits that nothing more is taken.
  [[nodiscard]] bool Add(const std::string& client, std::function<void()> work);

 private:
  struct Client {
    Quota quota;
    std::deque<std::function<void()>> waiting{};
    uint64_t round = 0;  // in which his next turn comes
    uint64_t since = 0;  // who has waited longer comes first in it
  };
  struct Sooner {
    bool operator()(const Client* a, const Client* b) const {
      return std::pair(a->round, a->since) < std::pair(b->round, b->since);
    }
  };

  void LineUp(Client& client);
  void ServeSoon();
  void ServeNext();
  void WakeTheTired();

  engine::SocketLoop& loop_;
  const TalkPace pace_;
  std::map<std::string, Client> clients_;  // until they have been silent for a while
  std::set<Client*, Sooner> ready_;        // those for whom work waits…
  std::vector<Client*> tired_;             // …and those who have used up their quota
  uint64_t round_ = 1, count_ = 0;
  size_t nextLook_ = 8;  // for clients who are silent: as soon as there are so many
  bool servesSoon_ = false;
};

}  // namespace services
