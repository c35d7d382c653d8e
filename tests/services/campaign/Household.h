// A motel that is led by the servers' routes alone, and the ledger that is kept of it. Time passes only with what
// is done.
#pragma once

#include "game/data/tables/rows/Account.h"
#include "services/motel/Realm.h"
#include "tests/services/campaign/Ledger.h"

namespace services {

class Household {
 public:
  Household(const std::filesystem::path& folder, const Design& design, uint32_t seed)
      : Household(folder, design, {.speed = 0, .seed = seed, .tutorial = false}) {}
  // Of a player who may have been there before.
  Household(const std::filesystem::path& folder, const Design& design, const Options& options,
            const std::string& name = "Ada");

  template <class Request>
  requires requires { Request::kRoute; }
  Code Ask(const Request& request) { return Ask(Request::kRoute.route, WriteNested(request).as_object()); }
  Code Ask(const std::string& route, const json::object& body = {});
  // What reaches the server by another way than a route.
  Code Do(Realm::Work work);
  // The last answer, and what the server has pushed since this was last asked for.
  const json::object& Reply() const { return reply_; }
  std::vector<std::pair<std::string, json::object>> TakePushes() { return std::exchange(pushes_, {}); }

  void Pass(int seconds);
  int Minute() const { return passed_ / 60; }  // since the start
  bool IsDusk() const { return motel_->account.day.leftTime <= 0; }

  // The account as it stands. Changes to it come to nothing.
  Player& Motel() { return *motel_; }
  std::optional<Building> Find(BuildType type) {
    const Building* found = motel_->FindFinished(type);
    return found ? std::optional(*found) : std::nullopt;
  }
  int Count(const ItemInfo& kind) { return motel_->Count(kind); }
  bool IsFree(const Hero& hero);

  // To what the ledger puts down all that comes and goes from now on.
  void For(std::string purpose) { purpose_ = std::move(purpose); }
  DayPage& Page() { return ledger.pages.back(); }
  void Note(std::string deed) { Page().deeds.push_back(std::move(deed)); }

  // Null if all have been claimed.
  const game::AchievementFixData* GoalInHand() const;

  const Design& design;
  Ledger ledger;
  std::vector<int> goals{};             // that are still to be claimed, in the game's order
  std::map<int, int> goalsReachedAt{};  // minute

 private:
  void Look();

  AccountStore accounts_;
  Realm realm_;
  Seat seat_;
  json::object reply_;
  std::vector<std::pair<std::string, json::object>> pushes_;
  int passed_ = 0, owed_ = 0;  // seconds; the latter have been spent, and are still to pass
  std::string purpose_ = "the start";
  Account account_;
  Amounts stock_;
  std::optional<Player> motel_;
};

}  // namespace services
