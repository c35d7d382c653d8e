/*
 * Works on copies of stored accounts and holds back what others would notice until the copies are
 * saved. A player's own pushes wait in the Player, while changes to channels and visibility wait
 * as closures in whenSaved_. Commit lets the listeners finish first, since they may still change
 * accounts or push, then saves, and sends last. IsIn and IsInvited ask the live audience, so they
 * do not see a Join that is still waiting.
 */
#include "services/motel/Draft.h"

#include "services/motel/Timers.h"

namespace services {
namespace {

// Of a longer absence only this much counts. Otherwise a repeating timer could keep the server busy.
constexpr int64_t kLongestAbsence = 7 * 24 * 60 * 60;
constexpr int kMostRounds = 100;

}  // namespace

Draft::Draft(Realm& realm, const Seat& seat) : realm_(realm), line_(seat.line) {
  Copy(realm.accounts.All().at(seat.userID));
}

Player* Draft::Open(const std::string& userID) {
  // Returning the copy that is already open keeps all changes to an account together; two copies
  // would compete when saved.
  if (Player* open = FindIn(players_, [&](const Player& player) { return player.account.userID == userID; }))
    return open;
  const Account* stored = realm_.accounts.Find(userID);
  if (!stored) return nullptr;
  Player& player = Copy(*stored);
  BringUpToNow(player);
  return &player;
}

void Draft::BringUpToNow(Player& player) {
  const int64_t now = realm_.Now();
  // A clock that has gone back counts as no time at all, and ten days away (864000 seconds) count
  // as 604800.
  PassTime(player, static_cast<int>(std::clamp<int64_t>(now - player.account.clock, 0, kLongestAbsence)));
  player.account.clock = now;
  if (player.isLooking) player.account.leftAt = now;
}

void Draft::SetSeen(const Player& player, bool isSeen) {
  whenSaved_.push_back([this, userID = player.account.userID, isSeen] { realm_.audience.SetSeen(userID, isSeen); });
}

void Draft::Join(const Player& player, const std::string& channel, bool joins) {
  whenSaved_.push_back([this, seat = Seat{player.account.userID, line_}, channel, joins] {
    realm_.audience.Join(seat, channel, joins);
  });
}

bool Draft::IsIn(const Player& player, const std::string& channel) const {
  return realm_.audience.IsIn({player.account.userID, line_}, channel);
}

bool Draft::IsInvited(const Player& player, const std::string& channel) const {
  return realm_.audience.IsInvited(player.account.userID, channel);
}

void Draft::Broadcast(const std::string& channel, std::string name, json::object body) {
  whenSaved_.push_back([this, channel, name = std::move(name), body = std::move(body)] {
    realm_.audience.Broadcast(channel, name, body);
  });
}

void Draft::Commit(Saving saving) {
  Settle();
  const bool told =
      !whenSaved_.empty() || FindIn(players_, [](const Player& player) { return !player.pushes.empty(); });
  // Remember takes a single account, so a draft that has opened a second player goes on to the
  // comparison and Save.
  if (saving == Saving::IfTold && !told && players_.size() == 1) return realm_.accounts.Remember(accounts_.front());

  std::vector<Account> changed;
  for (const Account& account : accounts_) {
    if (account != *realm_.accounts.Find(account.userID)) changed.push_back(account);
  }
  // All changed accounts go into one call, before the first message is sent.
  if (!changed.empty()) realm_.accounts.Save(std::move(changed));

  for (const Player& player : players_) {
    for (const auto& [name, body] : player.pushes) realm_.audience.Push({player.account.userID}, name, body);
  }
  for (const auto& send : whenSaved_) send();
}

Player& Draft::Copy(const Account& account) {
  // A deque does not move its elements when it grows at the end, so a Player& given out earlier
  // stays valid when Open adds another.
  Player& player = players_.emplace_back(accounts_.emplace_back(account), realm_.design, realm_.accounts, this);
  player.isConnected = realm_.audience.Has({account.userID});
  player.isLooking = realm_.audience.IsSeen(account.userID);
  player.isGameMaster = realm_.IsGameMaster(account);
  return player;
}

// Settle runs the listeners of all players until nothing is left to report: a listener may open another player, or
// report something about one whose listeners have already run.
void Draft::Settle() {
  for (int round = 0;; ++round) {
    bool heard = false;
    // The loop uses an index because a listener may open a player and so append to players_, which
    // would invalidate iterators.
    for (size_t index = 0; index < players_.size(); ++index) heard |= players_[index].TellListeners();
    if (!heard) break;
    if (round == kMostRounds) throw std::logic_error("the listeners never come to rest");
  }
  for (Player& player : players_) player.PushUntoldStock();
}

}  // namespace services
