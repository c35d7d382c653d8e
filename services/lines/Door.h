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

// Whoever opens line after line and says nothing must not keep the others out. Of each address only so many may be
// strangers, and the next one takes the place of the oldest. Null while there is room.
template <class Clients, class Test>
auto* WhoMakesRoom(Clients& clients, const std::string& address, Test isStranger) {
  constexpr int kMostStrangers = 120;
  decltype(&clients.front()) oldest = nullptr;
  int strangers = 0;
  for (auto& client : clients) {
    if (client.address != address || !isStranger(client)) continue;
    if (!oldest) oldest = &client;
    ++strangers;
  }
  return strangers >= kMostStrangers ? oldest : nullptr;
}

}  // namespace services
