// Draft is one change in the making: copies of the accounts that it touches, and what is to be sent once they are
// saved. Destroying an uncommitted draft undoes everything.
#pragma once

#include <deque>

#include "services/motel/Realm.h"

namespace services {

class Draft {
 public:
  // The owner's account is taken as it is; accounts that Open adds are brought up to now.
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

  // Commit runs the listeners, saves, and then sends. If it throws, nothing has happened. With IfTold, a change that no
  // game is told of stays in memory for now.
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
