/*
 * Seats one player in a realm and keeps a copy of the account beside it. Ask and Do hand work to
 * the realm and then call Look, which renews the copy and books the change in stock under the
 * current purpose. Pass does the same after each step of time.
 */
#include "tests/services/campaign/Household.h"

#include "game/net/requests/AccountRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Jobs.h"

namespace services {
namespace {

constexpr int kSecondsForADeed = 12;  // to walk there, think, and click

}  // namespace

Household::Household(const std::filesystem::path& folder, const Design& design, const Options& options,
                     const std::string& name)
    : design(design),
      accounts_(folder / "accounts.jsonl"),
      realm_(accounts_, design, options),
      seat_{realm_.AccountNamed(name).userID} {
  realm_.Arrive(seat_, [this](const std::string& name, const json::object& body) { pushes_.emplace_back(name, body); });
  // The stock is taken before the first Ask, so that what the account already holds is not booked
  // as a gain.
  stock_ = StockOf(*accounts_.Find(seat_.userID));
  auto chain = design.All<game::AchievementFixData>().Values();
  std::ranges::stable_sort(chain, {}, [](const auto& goal) { return goal->order; });
  for (const auto& goal : chain) goals.push_back(goal->achieveID);
  Ask(kUserInfoRoute);
  if (account_.nickname.empty()) Ask(game::NickNameRequest{.nickname = name});
}

Code Household::Ask(const std::string& route, const json::object& body) {
  Answer answer = realm_.Serve(seat_, route, body);
  reply_ = std::move(answer.body);
  Look();
  if (answer.code == Code::Ok && !IsDusk()) owed_ += kSecondsForADeed;
  // Four successful deeds by day owe 4 * 12 = 48 seconds, which then pass at once. Refused ones
  // cost no time.
  if (owed_ >= 4 * kSecondsForADeed) Pass(std::exchange(owed_, 0));
  return answer.code;
}

Code Household::Do(Realm::Work work) {
  const Code code = realm_.Run(seat_, work).code;
  Look();
  return code;
}

void Household::Pass(int seconds) {
  const int longestStep = 60;
  const std::string purpose = std::exchange(purpose_, "meanwhile");
  // 150 seconds pass as 60, 60 and 30. Whether a hero is idle is judged at the start of each step.
  for (int step = 0; seconds > 0; seconds -= step) {
    step = std::min(longestStep, seconds);
    for (const Hero& hero : account_.heroes)
      if (IsFree(hero)) Page().idleSeconds += step;
    realm_.SkipTime(step);
    passed_ += step;
    Look();
  }
  purpose_ = purpose;
}

bool Household::IsFree(const Hero& hero) {
  return CheckFree(*motel_, &hero) == Code::Ok;
}

const game::AchievementFixData* Household::GoalInHand() const {
  return goals.empty() ? nullptr : &design.Get<game::AchievementFixData>(goals.front());
}

// Pointers into Motel() must not be kept across this, as motel_ is built anew.
void Household::Look() {
  account_ = *accounts_.Find(seat_.userID);
  motel_.emplace(account_, design, accounts_);
  Amounts now = StockOf(account_);
  ledger.Book(purpose_, stock_, now);
  stock_ = std::move(now);
}

}  // namespace services
