// All motels and their time, without the sockets. Whatever changes an account goes through here, on a draft: it
// either succeeds whole, and is on disk before anybody hears of it, or changes nothing. Servers' thread only.
#pragma once

#include <chrono>

#include "services/Options.h"
#include "services/Telling.h"
#include "services/motel/Audience.h"
#include "services/motel/Player.h"

namespace services {

class Realm {
 public:
  using Work = engine::FunctionRef<Answer(Player&)>;

  // Mends the stored accounts that need it.
  Realm(AccountStore& accounts, const Design& design, const Options& options);

  // The account of that name; an unknown name gets a new motel.
  const Account& AccountNamed(const std::string& name);

  bool IsGameMaster(const Account& account) const;

  // Both take the account as it is: CatchUp comes first. An answer other than Ok drops the draft.
  Answer Run(const Seat& seat, Work work);
  Answer Serve(const Seat& seat, const std::string& route, const json::object& body);
  Telling WouldTell(const std::string& userID);

  void Arrive(const Seat& seat, Audience::Outlet outlet);
  void Leave(const Seat& seat);
  // The game has had the login burst and talks on, so the ends of timers need not be told again.
  void ForgetEndedTimers(const std::string& userID);

  int64_t Now() const;
  // Timers go on while the player is away; the day waits for him.
  void CatchUp(const std::string& userID);
  // Catches up those who are here and have something due.
  void Tick();
  void SkipTime(int seconds);

  AccountStore& accounts;
  const Design& design;
  Audience audience;

 private:
  void CatchUpOrLog(const std::string& userID);

  Options options_;
  std::chrono::steady_clock::time_point started_ = std::chrono::steady_clock::now();
  int64_t timeAtStart_;
  int64_t lastTick_ = 0;
  std::set<std::string> waiting_;  // until their time can be saved; they have been told
};

}  // namespace services
