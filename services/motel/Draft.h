// One change to the world in the making: copies of the accounts that it touches, and what is to be sent once they are
// saved. Dropping it undoes everything.
#pragma once

#include <deque>

#include "services/motel/Realm.h"

namespace services {

class Draft {
 public:
  // The account is taken as it is; others are brought up to now when they are opened.
  Draft(Realm& realm, const Seat& seat);
  Draft(const Draft&) = delete;

  Player& Owner() { return players_.front(); }
  Player* Open(const std::string& userID);
  void BringUpToNow(Player& player);

  void SetSeen(const Player& player, bool isSeen);
  void Join(const Player& player, const std::string& channel, bool joins);
  bool IsIn(const Player& player, const std::string& channel) const;
  bool IsInvited(const Player& player, const std::string& channel) const;
  void Broadcast(const std::string& channel, std::string name, json::object body);

  // Lets the listeners have their say, saves, and sends. If it throws, nothing has happened.
  enum class Saving { IfChanged, IfTold };
  void Commit(Saving saving = Saving::IfChanged);

 private:
  Player& Copy(const Account& account);
  void Settle();

  Realm& realm_;
  LineKind line_;
  std::deque<Account> accounts_;
  std::deque<Player> players_;
  std::vector<std::function<void()>> whenSaved_;
};

}  // namespace services
