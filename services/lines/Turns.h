// Turns shares the servers' thread among the clients. Their requests are done one by one, in rounds: a client that
// keeps asking has one turn in each round, and a client that has not asked for a round comes first. So no client waits
// for a crowd that asks without end.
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

  // Add queues work of one client. It is done in order, and no faster than the pace allows. False if too much of this
  // client's work waits already. Only for the loop's thread.
  [[nodiscard]] bool Add(const std::string& client, std::function<void()> work);

 private:
  struct Client {
    Quota quota;
    std::deque<std::function<void()>> waiting{};
    uint64_t round = 0;  // of the client's next turn
    uint64_t since = 0;  // within a round, the lowest comes first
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
  std::set<Client*, Sooner> ready_;        // clients whose work can be done…
  std::vector<Client*> tired_;             // …and clients that have used up their quota
  uint64_t round_ = 1, count_ = 0;
  size_t nextLook_ = 8;  // the number of clients at which silent ones are removed
  bool servesSoon_ = false;
};

}  // namespace services
