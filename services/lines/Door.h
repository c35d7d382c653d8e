// What every server of lines asks of its clients: to talk no faster than it can listen, and to say who they are.
#pragma once

#include <algorithm>
#include <chrono>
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

// Each address may keep only so many lines at a server, or they would use up the descriptors. The next one takes the
// place of the least who is there: of a stranger, if possible of one who has said nothing yet, or else of whoever came
// last, but for the half whose motels are the oldest. So a crowd moves only itself, whether it was there first or keeps
// coming, and however much more it talks than those who play. Null while there is room.
template <class Clients, class Judge>
auto* WhoMakesRoom(Clients& clients, const std::string& address, int mostLines, Judge standingOf) {
  using Client = typename Clients::value_type;
  std::vector<Client*> least;  // in the order in which they came
  Standing lowest{};
  int lines = 0;
  for (Client& client : clients) {
    if (client.address != address) continue;
    ++lines;
    const Standing standing = standingOf(client);
    if (!least.empty() && standing > lowest) continue;
    if (standing < lowest) least.clear();
    lowest = standing;
    least.push_back(&client);
  }
  if (lines < mostLines) return static_cast<Client*>(nullptr);
  if (lowest == Standing::Stranger) return *std::ranges::min_element(least, {}, &Client::heard);

  // Accounts are numbered through.
  const auto motel = [](const Client* client) { return std::atoll(client->userID.c_str()); };
  std::vector<long long> motels;
  std::ranges::transform(least, std::back_inserter(motels), motel);
  const auto middle = motels.begin() + std::ssize(motels) / 2;
  std::ranges::nth_element(motels, middle);
  return *std::find_if(least.rbegin(), least.rend(), [&](const Client* client) { return motel(client) >= *middle; });
}

}  // namespace services
