// What the motel gives the player for keeping at it: a reward for each day survived, the day's petrol, and a small
// credit.
#include "game/data/tables/rows/Account.h"
#include "game/net/requests/AccountRequests.h"
#include "services/account/Mailbox.h"
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"
#include "services/motel/Limits.h"

namespace services {
namespace {

constexpr Code kDayIsStillToCome{23804}, kDayIsClaimed{23805}, kPetrolTomorrow{1997}, kPetrolLater{23806},
    kCreditIsUsed{23807};
constexpr Config kPetrolOfADay{10071}, kPbOfADraw{10070};
constexpr int kCreditSeconds = 840;

struct DayRewards {
  std::vector<int> claimed{};
  FIELDS(DayRewards, claimed)
};

bool IsClaimed(const Player& player, int day) {
  const std::vector<int>& claimed = player.State<DayRewards>().claimed;
  return std::count(claimed.begin(), claimed.end(), day) > 0;
}

// ClaimedDays lists claimed days only: the game takes every listed day for a claimed one.
json::array ClaimedDays(const Player& player) {
  json::array days;
  for (const int day : player.State<DayRewards>().claimed) days.push_back(json::object{{"day", day}, {"award", 1}});
  return days;
}

void PushDays(Player& player) {
  player.Push("OnUpdateAliveDays", {{"days", ClaimedDays(player)}, {"login", player.account.day.dayCount}});
}

// ClaimDays gives the rewards of all requested days, or of none.
Answer ClaimDays(Player& player, const game::AliveDayRequest& request) {
  if (request.days.empty()) return Code::BadRequest;
  for (const int day : request.days) {
    const auto* row = player.design.Find<game::AliveDaysFixData>(day);
    if (!row) return Code::BadRequest;
    if (day > player.account.day.dayCount) return kDayIsStillToCome;
    if (IsClaimed(player, day)) return kDayIsClaimed;
    for (const Stack& stack : RollReward(player, row->bounsId))
      player.Give({ItemType(stack.itemType), stack.itemID, stack.count});
    player.State<DayRewards>().claimed.push_back(day);
  }
  return player.WithStock({{"days", ClaimedDays(player)}});
}

void BringPetrol(Player& player, const Timer&) {
  player.account.resource.gasbonus = 1;
}

void PushPetrol(Player& player, const Timer&);

constexpr TimerKind kPetrolRun{.name = "PetrolRun", .ends = BringPetrol, .tells = PushPetrol};

json::object PetrolRecord(Player& player) {
  const Timer* run = FindTimer(player, kPetrolRun);
  return {{"nextTimeLeft", run ? run->leftTime : 0}, {"resource", player.ResourceRecord()}};
}

void PushPetrol(Player& player, const Timer&) {
  player.Push("OnUpdateGasBonus", PetrolRecord(player));
}

// TakePetrol gives one can a day; the next one comes in the morning.
Answer TakePetrol(Player& player, const game::ReceiveGasRequset&) {
  if (player.account.day.gas == 1) return kPetrolTomorrow;
  if (player.account.resource.gasbonus == 0) return kPetrolLater;
  player.account.resource.gasbonus = 0;
  player.account.day.gas = 1;
  player.Give(Petrol(player.design.Value(kPetrolOfADay)));
  StartTimer(player, kPetrolRun, SecondsToMorning(player));
  // While the day clock is paused, the game would take the day's record for another dusk.
  if (!IsNight(player) && !player.account.day.pause) player.Push("OnUpdateDay", DayMessage(player));
  return PetrolRecord(player);
}

void RenewPetrol(Player& player) {
  player.account.day.gas = 0;
  if (const Timer* run = FindTimer(player, kPetrolRun)) FinishTimer(player, *run);
}

Answer DrawCredit(Player& player, const game::PBOverdraftRequest&) {
  if (!LimitsOf(player, LimitType::FREE_CHARGE).empty()) return kCreditIsUsed;
  player.Give(Pb(player.design.Value(kPbOfADraw)));
  const Limit period = StartLimit(player, LimitType::FREE_CHARGE, kCreditSeconds);
  return json::object{{"limit", WriteNested(period)}, {"resource", player.ResourceRecord()}};
}

}  // namespace

FEATURE(Allowances) {
  feature.Keeps<DayRewards>([](Player& player) { player.account.resource.gasbonus = 1; });
  feature.Serves(ClaimDays);
  feature.Serves(TakePetrol);
  feature.Serves(DrawCredit);
  feature.Runs(kPetrolRun);
  feature.EachMorning(RenewPetrol);
  feature.EachMorning(PushDays);
  feature.AtLogin(PushDays);
  feature.AtLogin([](Player& player) { player.Push("OnUpdateGasBonus", PetrolRecord(player)); });
}

}  // namespace services
