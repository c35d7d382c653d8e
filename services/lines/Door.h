// Limits on the clients of every socket server: on the rate of their messages, and on the lines of one address.
#pragma once

#include <algorithm>
#include <chrono>
#include <map>
#include <string>
#include <vector>

#include "services/Options.h"

namespace services {

// Quota allows `aSecond` messages a second, and after a pause `atOnce` at a time.
class Quota {
 public:
  explicit Quota(const TalkPace& pace) : pace_(pace), left_(pace.atOnce) {}

  double Left() const {
    const std::chrono::duration<double> since = std::chrono::steady_clock::now() - counted_;
    return std::min(left_ + since.count() * pace_.aSecond, pace_.atOnce);
  }
  bool IsWhole() const { return Left() == pace_.atOnce; }
  // Use takes one message off the quota; false if none is left.
  bool Use() {
    left_ = Left();
    counted_ = std::chrono::steady_clock::now();
    if (left_ < 1) return false;
    --left_;
    return true;
  }

 private:
  TalkPace pace_;
  double left_;
  std::chrono::steady_clock::time_point counted_ = std::chrono::steady_clock::now();
};

enum class Standing { Stranger, Known, InAMatch };

// FindClientToDrop returns the client that must go before `address` gets another line, or null while there is room. An
// address may keep `mostLines` at a server, or it could use up the descriptors. If more than a quarter of them are
// strangers (not signed in), the stranger who has waited longest goes. Otherwise the player who came last goes, but
// none from the older half of the motels, and none in a match while others are there. So a crowd displaces only itself,
// whenever it came and however much it talks.
template <class Clients, class Judge>
auto* FindClientToDrop(Clients& clients, const std::string& address, int mostLines, Judge standingOf) {
  using Client = typename Clients::value_type;
  std::map<Standing, std::vector<Client*>> neighbours;  // in the order of their arrival
  int lines = 0;
  for (Client& client : clients) {
    if (client.address != address) continue;
    neighbours[standingOf(client)].push_back(&client);
    ++lines;
  }
  if (lines < mostLines) return static_cast<Client*>(nullptr);
  const std::vector<Client*> strangers = std::move(neighbours[Standing::Stranger]);
  if (int(strangers.size()) > mostLines / 4) return strangers.front();
  neighbours.erase(Standing::Stranger);

  const std::vector<Client*>& least = neighbours.begin()->second;
  // Accounts are numbered in the order of their making, so a lower user id is an older motel.
  const auto motel = [](const Client* client) { return std::atoll(client->userID.c_str()); };
  std::vector<long long> motels;
  std::ranges::transform(least, std::back_inserter(motels), motel);
  const auto middle = motels.begin() + std::ssize(motels) / 2;
  std::ranges::nth_element(motels, middle);
  return *std::find_if(least.rbegin(), least.rend(), [&](const Client* client) { return motel(client) >= *middle; });
}

}  // namespace services
