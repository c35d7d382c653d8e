// Realm holds all motels and their time, without the sockets. Every change to an account goes through Realm, on a
// draft: it either succeeds whole, and is on disk before any game is told, or changes nothing. Only for the servers'
// thread.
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

  // The constructor mends the stored accounts that need it.
  Realm(AccountStore& accounts, const Design& design, const Options& options);

  // AccountNamed returns the account of that name; an unknown name gets a new motel.
  const Account& AccountNamed(const std::string& name);

  bool IsGameMaster(const Account& account) const;

  // Run and Serve take the account as it is, so call CatchUp first. An answer other than Ok drops the draft.
  Answer Run(const Seat& seat, Work work);
  Answer Serve(const Seat& seat, const std::string& route, const json::object& body);
  Telling WouldTell(const std::string& userID);

  void Arrive(const Seat& seat, Audience::Outlet outlet);
  void Leave(const Seat& seat);
  // ForgetEndedTimers is called when the game has had the login burst and sends further requests: the ends of timers
  // need not be told again.
  void ForgetEndedTimers(const std::string& userID);

  int64_t Now() const;
  // CatchUp brings an account up to now. Timers go on during an absence; the day does not.
  void CatchUp(const std::string& userID);
  // Tick catches up the connected players for whom something is due.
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
  std::set<std::string> waiting_;  // players told that their time cannot be saved at the moment
};

}  // namespace services
