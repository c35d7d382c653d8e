// Household is a motel that is led through the servers' routes alone, with a ledger of all that it gains and spends.
// Time passes only with what the player does.
#pragma once

#include "game/data/tables/rows/Account.h"
#include "services/motel/Realm.h"
#include "tests/services/campaign/Ledger.h"

namespace services {

class Household {
 public:
  Household(const std::filesystem::path& folder, const Design& design, uint32_t seed)
      : Household(folder, design, {.speed = 0, .seed = seed, .tutorial = false}) {}
  // For a player who may have an account already.
  Household(const std::filesystem::path& folder, const Design& design, const Options& options,
            const std::string& name = "Ada");

  template <class Request>
  requires requires { Request::kRoute; }
  Code Ask(const Request& request) { return Ask(Request::kRoute.route, WriteNested(request).as_object()); }
  Code Ask(const std::string& route, const json::object& body = {});
  // Do is for work that reaches the server by another way than a route.
  Code Do(Realm::Work work);
  // Reply is the last answer; TakePushes returns the pushes since its last call.
  const json::object& Reply() const { return reply_; }
  std::vector<std::pair<std::string, json::object>> TakePushes() { return std::exchange(pushes_, {}); }

  void Pass(int seconds);
  int Minute() const { return passed_ / 60; }  // since the start
  bool IsDusk() const { return motel_->account.day.leftTime <= 0; }

  // Motel is a copy of the account as it stands. Changes to it have no effect.
  Player& Motel() { return *motel_; }
  std::optional<Building> Find(BuildType type) {
    const Building* found = motel_->FindFinished(type);
    return found ? std::optional(*found) : std::nullopt;
  }
  int Count(const ItemInfo& kind) { return motel_->Count(kind); }
  bool IsFree(const Hero& hero);

  // For names the purpose under which the ledger books all gains and spending from now on.
  void For(std::string purpose) { purpose_ = std::move(purpose); }
  DayPage& Page() { return ledger.pages.back(); }
  void Note(std::string deed) { Page().deeds.push_back(std::move(deed)); }

  // GoalInHand is null if all goals have been claimed.
  const game::AchievementFixData* GoalInHand() const;

  const Design& design;
  Ledger ledger;
  std::vector<int> goals{};             // still to be claimed, in the game's order
  std::map<int, int> goalsReachedAt{};  // the minute, by goal

 private:
  void Look();

  AccountStore accounts_;
  Realm realm_;
  Seat seat_;
  json::object reply_;
  std::vector<std::pair<std::string, json::object>> pushes_;
  int passed_ = 0, owed_ = 0;  // seconds that have passed, and seconds that deeds have taken and that must still pass
  std::string purpose_ = "the start";
  Account account_;
  Amounts stock_;
  std::optional<Player> motel_;
};

}  // namespace services
