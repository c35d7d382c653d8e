// The dog's marches: a meal sends her off, and she comes back with a little of everything.
#include "game/data/rules/LootRolls.h"
#include "game/data/tables/rows/Expeditions.h"
#include "game/net/requests/ExpeditionRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Limits.h"
#include "services/motel/Notices.h"

namespace services {
namespace {

constexpr Code kDogIsOut{21801}, kDogIsFull{21802}, kNoSuchMarch{21803};
constexpr const char* kDogFed = "DogFed";

constexpr int kMarchSeconds = 180;
constexpr int kDogFullSeconds = 360;  // from the meal on: two marches a day
constexpr int kFindsOfArea = 3000;    // added to an area's id, it gives its row of the loot table

void BringFinds(Player& player, const Timer& march) {
  const int area = march.Carried<int>();
  const game::LootList finds = game::loot::RollWeighted(
      player.design.Get<game::BonusConfigFix>(kFindsOfArea + area),
      [&](ItemType type, int id) { return player.design.FindItem(int(type), id); },
      [&](int least, int end) { return player.Roll(least, end); });
  for (const auto& find : game::loot::Remaining(finds)) player.Give({find.itemType, find.itemId, find.itemNum});
  Notify(player, Notice::DogBack, {}, Shown::InTheLog);  // the game tells it by itself
}

void TellHomecoming(Player& player, const Timer& march);

constexpr TimerKind kMarch{.name = "March", .eventType = 34, .ends = BringFinds, .tells = TellHomecoming};

// Told again while she is on her next march, it would call her home.
void TellHomecoming(Player& player, const Timer& march) {
  if (!FindTimer(player, kMarch)) player.Push("OnMarchMissionOK", player.WithStock({{"eventGUID", march.eventGUID}}));
}

json::object MarchRecord(const Timer& march) {
  return {{"eventGUID", march.eventGUID},
          {"areaID", march.Carried<int>()},
          {"missionID", 0},  // it is none of the board's
          {"leftTime", march.leftTime},
          {"usedTime", march.usedTime}};
}

// The push says that she is out, even with an empty list.
void PushMarch(Player& player) {
  if (const Timer* march = FindTimer(player, kMarch))
    player.Push("OnUpdateMarchMission", {{"missions", json::array(1, MarchRecord(*march))}});
}

int DrawArea(Player& player) {
  const auto areas = player.design.All<game::MarchAreaFix>().Values();
  return areas.at(size_t(player.Roll(0, int(areas.size()))))->AreaID;
}

Answer StartMarch(Player& player) {
  if (FindTimer(player, kMarch)) return kDogIsOut;
  if (!LimitsOf(player, LimitType::DOG_FEED).empty()) return kDogIsFull;
  if (const Code code = player.Pay(Food(player.design.Value(Config::DogFeedConsume))); code != Code::Ok) return code;

  const Limit full = StartLimit(player, LimitType::DOG_FEED, kDogFullSeconds);
  player.Push("OnUpdateTimeLimit", {{"limits", WriteNested(std::vector{full})}});
  const int area = DrawArea(player);
  Timer& march = StartTimer(player, kMarch, kMarchSeconds);
  march.Carry(area);
  player.Report({.what = kDogFed});
  Notify(player, Notice::FeedDog, {}, Shown::InTheLog);
  return player.WithStock({{"mission", MarchRecord(march)}});
}

// She comes home at once and with nothing, and the meal stays eaten.
Answer CancelMarch(Player& player, const game::MarchCancelRequest& request) {
  const Timer* running = FindTimer(player, kMarch);
  if (!running || running->eventGUID != request.eventGUID) return kNoSuchMarch;

  const Timer march = *running;
  CancelTimer(player, march);
  player.account.endedTimers.push_back(march);  // to be told again if the line breaks now
  TellHomecoming(player, march);
  return json::object{{"eventGUID", march.eventGUID}};
}

// Her finds were given when she came home; this only confirms that she has.
Answer FinishMarch(Player& player, const game::MarchFinishRequest& request) {
  const auto isMeant = [&](const Timer& timer) { return timer == kMarch && timer.eventGUID == request.eventGUID; };
  if (FindIn(player.account.timers, isMeant)) return kDogIsOut;
  if (!FindIn(player.account.endedTimers, isMeant)) return kNoSuchMarch;
  return player.WithStock({{"eventGUID", request.eventGUID}});
}

}  // namespace

FEATURE(Marches) {
  feature.Serves(game::MarchStartRequest::kRoute.route, StartMarch);
  feature.Serves(CancelMarch);
  feature.Serves(FinishMarch);
  feature.Runs(kMarch);
  feature.AtLogin(PushMarch);
}

}  // namespace services
