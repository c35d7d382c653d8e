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

enum class Standing { Stranger, Known, InAMatch };

// Each address may keep only so many lines at a server, or they would use up the descriptors. The next one takes the
// place of the least who is there: of a stranger, if possible of one who has said nothing yet, or else of whoever came
// last. So a crowd moves only itself, however much more it talks than those who play. Null while there is room.
template <class Clients, class Judge>
auto* WhoMakesRoom(Clients& clients, const std::string& address, int mostLines, Judge standingOf) {
  decltype(&clients.front()) least = nullptr;
  Standing lowest{};
  int lines = 0;
  for (auto& client : clients) {
    if (client.address != address) continue;
    ++lines;
    const Standing standing = standingOf(client);
    const auto goesFirst = [&] { return standing != Standing::Stranger || client.heard < least->heard; };
    if (least && (standing > lowest || (standing == lowest && !goesFirst()))) continue;
    least = &client;
    lowest = standing;
  }
  return lines < mostLines ? nullptr : least;
}

}  // namespace services
