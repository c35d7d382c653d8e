// The player's own record: user info with the login burst, nickname, guides, where the heroes stand, purchases.
#include "game/data/tables/rows/Shops.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/HeroRequests.h"
#include "services/accounts/Digest.h"
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"
#include "services/motel/NewAccount.h"
#include "services/neighbours/MatchTally.h"

namespace services {
namespace {

constexpr size_t kMaxGuides = 200;
constexpr int kGridLimit = 1000;

struct GuideRequest {
  int guideID = 0;
  FIELDS(GuideRequest, guideID)
};

json::object UserRecord(const Account& account) {
  const MatchTally& matches = account.states.Of<MatchTally>();
  return {{"userID", account.userID},   {"nickname", account.nickname}, {"score", account.resource.score},
          {"gameCount", matches.games}, {"winCount", matches.cameBack}, {"killCount", matches.kills}};
}

void PushItems(Player& player) {
  player.Push("OnUpdateItems", {{"items", WriteNested(player.account.items)}});
}

Answer UserInfo(Player& player) {
  const Account& account = player.account;
  json::object reply = player.WithStock(UserRecord(account));
  reply["login"] = account.day.dayCount;  // days pass only while the player is there, so this counts days of play
  reply["guides"] = WriteNested(account.guides);
  reply["sellsPb"] = int(player.isGameMaster);
  for (const auto& entry : Features::All().burst) entry.second(player);
  player.Push("OnPushEnd", {{"code", static_cast<int>(Code::Ok)}});
  return reply;
}

Answer Nickname(Player& player, const game::NickNameRequest& request) {
  if (const Code code = CheckName(player.design, request.nickname); code != Code::Ok) return code;
  if (player.account.nickname.empty()) {  // the first day waits for a name
    player.account.day.pause = 0;
    player.Push("OnUpdateDay", DayMessage(player));
  }
  player.account.nickname = request.nickname;
  player.Report({.what = happened::kNamed});
  return UserRecord(player.account);
}

Answer FinishGuide(Player& player, const GuideRequest& request) {
  std::vector<int>& guides = player.account.guides;
  if (request.guideID <= 0 || guides.size() >= kMaxGuides) return Code::BadRequest;
  if (std::find(guides.begin(), guides.end(), request.guideID) == guides.end()) {
    guides.push_back(request.guideID);
    player.Report({.what = happened::kGuideFinished, .id = request.guideID});
  }
  return json::object{{"guideID", request.guideID}};
}

Answer NoteWhetherPlayerLooks(Player& player, const game::UnseenRequest& request) {
  if (request.dayWaits == player.isLooking) request.dayWaits ? player.LookAway() : player.LookBack();
  return Code::Ok;
}

Answer SaveHeroPlaces(Player& player, const game::HeroStatusRequest& request) {
  for (const game::HeroStatus& place : request.statuses) {
    Hero* hero = player.FindHero(place.heroGUID);
    if (!hero) return Code::NoSuchHero;
    if (std::min(place.posX, place.posZ) < 0 || std::max(place.posX, place.posZ) >= kGridLimit) return Code::BadRequest;
    hero->posX = place.posX;
    hero->posZ = place.posZ;
  }
  return Code::Ok;
}

// Purchase is for testers only, because there is no store here to check a receipt with. Each receipt counts once,
// although the client repeats it until it is confirmed.
Answer Purchase(Player& player, const game::ChargeRequest& request) {
  if (!player.isGameMaster) return Code::NoRight;
  const game::PurchaseGoogleNet& receipt = request.purchaseGoogle;
  const auto* pack = player.design.Last<game::ChargeShopFix>(
      [&](const game::ChargeShopFix& row) { return "pb_" + std::to_string(row.GoodsID) == receipt.productId; });
  if (!pack || receipt.token.empty()) return Code::BadRequest;

  const std::string digest = Digest(receipt.token);
  for (const auto& [userID, other] : player.everyone.All()) {
    if (std::count(other.purchaseDigests.begin(), other.purchaseDigests.end(), digest) == 0) continue;
    return userID == player.account.userID ? Answer(player.WithStock()) : Code::PurchaseUsed;
  }
  player.account.purchaseDigests.push_back(digest);
  player.Give(Pb(pack->GetPB));
  return player.WithStock();
}

}  // namespace

FEATURE(User) {
  feature.Serves(kUserInfoRoute, UserInfo);
  feature.Serves(Nickname);
  feature.Serves(NoteWhetherPlayerLooks);
  feature.Serves("logic.guideHandler.finish", FinishGuide);
  feature.Serves(SaveHeroPlaces);
  feature.Serves(Purchase);
  feature.ServesRaw("logic.testHandler.testMessageType", [](Player&, const json::object& body) { return body; });
  feature.AtLogin(PushItems, Burst::Stock);
}

}  // namespace services
