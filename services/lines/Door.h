// What every server of lines asks of its clients: to talk no faster than it can listen, and to say who they are.
#pragma once

#include <algorithm>
#include <chrono>
#include <map>
#include <string>
#include <vector>

#include "services/Options.h"

namespace services {

// So many messages a second, and after a pause so many at once.
class Quota {
 public:
  explicit Quota(const TalkPace& pace) : pace_(pace), left_(pace.atOnce) {}

  double Left() const {
    const std::chrono::duration<double> since = std::chrono::steady_clock::now() - counted_;
    return std::min(left_ + since.count() * pace_.aSecond, pace_.atOnce);
  }
  bool IsWhole() const { return Left() == pace_.atOnce; }
  // False if there is none left.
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

// Each address may keep only so many lines at a server, or they would use up the descriptors. Strangers may have a
// quarter of them. If they have more, the next one takes the place of him who has had the longest to say who he is; if
// not, of the player who came last, but for the half whose motels are the oldest, and for those in a match while others
// are there. So a crowd moves only itself, whether it was there first or keeps coming, and however much more it talks
// than those who play. Null while there is room.
template <class Clients, class Judge>
auto* WhoMakesRoom(Clients& clients, const std::string& address, int mostLines, Judge standingOf) {
  using Client = typename Clients::value_type;
  std::map<Standing, std::vector<Client*>> neighbours;  // in the order in which they came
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
  // Accounts are numbered through.
  const auto motel = [](const Client* client) { return std::atoll(client->userID.c_str()); };
  std::vector<long long> motels;
  std::ranges::transform(least, std::back_inserter(motels), motel);
  const auto middle = motels.begin() + std::ssize(motels) / 2;
  std::ranges::nth_element(motels, middle);
  return *std::find_if(least.rbegin(), least.rend(), [&](const Client* client) { return motel(client) >= *middle; });
}

}  // namespace services
