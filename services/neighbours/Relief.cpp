// Relief between players. A small motel that is short of food or fuel calls for it, and another player pays and earns
// renown. If no player does, a passing lorry helps out.
#include "game/data/tables/rows/Account.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/NeighbourRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Limits.h"
#include "services/motel/Notices.h"
#include "services/motel/Tidings.h"

namespace services {
namespace {

using game::SalvationNet;

constexpr Code kTowerTooHigh{24802}, kHasCalledAlready{24803}, kHasEnough{24804}, kOthersWereFaster{24805};
constexpr int kHelpedWhileAway = 24007;  // a text's id
constexpr int kSecondsToTheLorry = 180;
enum Status { kWaiting, kHelped };

// The call stays here after it was answered, until the player's next one replaces it. Whether it
// is still open shows in the lorry's timer, which runs only as long as nobody has helped.
struct Relief {
  SalvationNet call{};  // the player's latest
  FIELDS(Relief, call)
};

void PushCall(Player& player) {
  player.Push("OnUpdateSalvation", {{"salvation", WriteNested(player.State<Relief>().call)}});
}

// The flags count as 0 or 1, so a thing that was not asked for stays in the list with an amount of
// 0. With needs of 30 food and 20 water, a call for food alone gives 30 and 0. The same list is
// the test of the caller's stock, the helper's price and the caller's gift.
std::vector<ItemInfo> AskedFor(const SalvationNet& call, const game::AssistFix& terms) {
  return {Food(call.food * terms.foodNeed), Water(call.water * terms.waterNeed), Fuel(call.fuel * terms.energyNeed)};
}

// Both ways of being helped end here. `bySystem` or the helper's name must be in the call already,
// because the push and the notice below send them on.
void Receive(Player& player, const game::AssistFix& terms) {
  SalvationNet& call = player.State<Relief>().call;
  call.status = kHelped;
  for (const ItemInfo& goods : AskedFor(call, terms)) player.Give(goods);
  player.Push("OnHelped", {{"resource", player.ResourceRecord()}});
  PushCall(player);
  Notify(player, Notice::Salvation, {call.bySystem, call.salvorNickname});
  if (!player.isLooking) Tell(player, kHelpedWhileAway);  // a player who looks has seen the notice
}

// This runs when the time is up and no player has helped. SendRelief cancels the timer, so the
// goods come only once. The terms are those of the tower level at the time of the call, even if
// the tower has grown since.
void SendLorry(Player& player, const Timer&) {
  SalvationNet& call = player.State<Relief>().call;
  call.bySystem = 1;
  Receive(player, player.design.Get<game::AssistFix>(call.level));
}

constexpr TimerKind kLorry{.name = "ReliefLorry", .ends = SendLorry};

// IsOpen reckons with the time since the account was last opened: its timers stand still until then, but the lorry may
// be due by now.
bool IsOpen(const Account& account, int64_t now) {
  const Timer* lorry = FindIn(account.timers, [](const Timer& timer) { return timer == kLorry; });
  // With 120 seconds left on the timer, a call is open if the account's clock is 100 seconds
  // behind, but not if it is 150 behind.
  return lorry && lorry->leftTime > now - account.clock;
}

Answer CallForRelief(Player& player, const game::SeekSalvationRequest& request) {
  constexpr Config kHighestTowerThatCalls{10086}, kSecondsBetweenCalls{10087};
  const int tower = player.TowerLevel();
  const auto* terms = player.design.Find<game::AssistFix>(tower);
  if (!terms || tower > player.design.Value(kHighestTowerThatCalls)) return kTowerTooHigh;
  // The limit decides this, not the lorry's timer, so a call that was answered early does not
  // permit another at once.
  if (!LimitsOf(player, LimitType::SALVATION).empty()) return kHasCalledAlready;

  SalvationNet call{.salvationGUID = player.account.userID + player.NewGuid('-'),
                    .userID = player.account.userID,
                    .nickname = player.account.nickname,
                    .level = tower,
                    .food = request.food != 0,
                    .water = request.water != 0,
                    .fuel = request.fuel != 0,
                    .dayCount = player.account.day.dayCount};
  if (call.food + call.water + call.fuel == 0) return Code::BadRequest;
  // One thing in sufficient supply refuses the whole call: with needs of 30 food and 20 fuel, a
  // player with 5 food and 20 fuel is refused. Amounts of 0 must be skipped, because any stock
  // would be enough for them.
  for (const ItemInfo& need : AskedFor(call, *terms))
    if (need.itemCount > 0 && player.Count(need) >= need.itemCount) return kHasEnough;

  // The call is stored only after all checks, so a refused request leaves the former call as it
  // was. SendLorry will read it from here.
  player.State<Relief>().call = call;
  StartTimer(player, kLorry, kSecondsToTheLorry);
  const Limit limit = StartLimit(player, LimitType::SALVATION, player.design.Value(kSecondsBetweenCalls));
  return json::object{{"salvation", WriteNested(call)}, {"limit", WriteNested(limit)}};
}

Answer ListCalls(Player& player, const game::QuerySalvationRequest&) {
  json::array calls;
  for (const auto& [userID, account] : player.everyone.All()) {
    if (userID != player.account.userID && IsOpen(account, player.Now()))
      calls.push_back(WriteNested(account.states.Of<Relief>().call));
  }
  return json::object{{"salvations", calls}};
}

// This also finds calls that are over. SendRelief tells them apart by the timer, so that a late
// helper hears that others were faster and not that the request was bad.
Player* FindCaller(Player& player, const std::string& salvationGUID) {
  for (const auto& [userID, account] : player.everyone.All()) {
    if (userID != player.account.userID && account.states.Of<Relief>().call.salvationGUID == salvationGUID)
      return player.Other(userID);
  }
  return nullptr;
}

Answer SendRelief(Player& player, const game::HelpSalvation& request) {
  // An empty GUID is refused before the search, where it could match an account that has never
  // called.
  Player* other = request.salvationGUID.empty() ? nullptr : FindCaller(player, request.salvationGUID);
  if (!other) return Code::BadRequest;
  SalvationNet& call = other->State<Relief>().call;
  const Timer* lorry = FindTimer(*other, kLorry);
  if (!lorry) return kOthersWereFaster;
  const auto& terms = player.design.Get<game::AssistFix>(call.level);
  // Payment comes before any change to the caller's account. If the helper cannot pay, the lorry's
  // timer runs on and others can still help.
  if (const Code code = player.Pay(AskedFor(call, terms)); code != Code::Ok) return code;

  // Only what was asked for earns renown: with bonuses of 5 for food, 6 for water and 8 for fuel,
  // a call for food and fuel earns 13.
  player.Give(Renown(call.food * terms.foodBonus + call.water * terms.waterBonus + call.fuel * terms.energyBonus));
  // The timer has to go before the goods are given, or the lorry would later bring them a second
  // time.
  CancelTimer(*other, *lorry);
  call.salvorID = player.account.userID;
  call.salvorNickname = player.account.nickname;
  Receive(*other, terms);
  return json::object{{"resource", player.ResourceRecord()}};
}

// As long as the limit runs, the client gets the call again at login, whether it is still open or
// was answered meanwhile.
void TellOwnCall(Player& player) {
  if (!LimitsOf(player, LimitType::SALVATION).empty()) PushCall(player);
}

}  // namespace

FEATURE(Relief) {
  feature.Keeps<Relief>();
  feature.Runs(kLorry);
  feature.Serves(CallForRelief);
  feature.Serves(ListCalls);
  feature.Serves(SendRelief);
  feature.AtLogin(TellOwnCall);
}

}  // namespace services
