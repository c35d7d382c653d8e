// What every server of lines asks of its clients: to talk no faster than it can listen, and to say who they are.
#pragma once

#include <algorithm>
#include <chrono>
#include <string>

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

// Each address may keep only so many lines at a server, or they would use up the descriptors. The next one takes the
// place of a stranger, if possible of one who has said nothing yet, or else of the player who has been silent the
// longest. Null while there is room.
template <class Clients, class Test>
auto* WhoMakesRoom(Clients& clients, const std::string& address, Test isStranger) {
  constexpr int kMostLines = 100;
  decltype(&clients.front()) first = nullptr;
  int lines = 0;
  const auto rank = [&](const auto& client) { return std::pair(!isStranger(client), client.heard); };
  for (auto& client : clients) {
    if (client.address != address) continue;
    if (!first || rank(client) < rank(*first)) first = &client;
    ++lines;
  }
  return lines >= kMostLines ? first : nullptr;
}

}  // namespace services
