// WillingDesk is a game server that accepts everything, and answers at once.
#pragma once

#include "services/matches/MatchDesk.h"

namespace services {

struct WillingDesk final : MatchDesk {
  void Begin(const Entrant&, std::function<void(bool)> done) override { done(true); }
  void MakeRobots(const Entrant&, int, std::function<void(std::vector<json::object>)> done) override { done({}); }
  void Pay(const Entrant&, const Purchase&, std::function<void(Code)> done) override { done(Code::Ok); }
  void Book(const Entrant&, const MatchEnd&, std::function<void()> done) override { done(); }
  void Invite(const Entrant&, const std::string&, bool) override {}
};

}  // namespace services
