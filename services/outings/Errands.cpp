// The dog's marches: a meal sends her off, and she comes back with a little of everything.
#include "game/data/rules/LootRolls.h"
#include "game/data/tables/rows/Outings.h"
#include "game/net/requests/OutingRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Limits.h"
#include "services/motel/Notices.h"

namespace services {
namespace {

constexpr Code kDogIsOut{21801}, kDogIsFull{21802}, kNoSuchErrand{21803};
constexpr const char* kDogFed = "DogFed";

constexpr int kErrandSeconds = 180;
constexpr int kDogFullSeconds = 360;  // from the meal on: two marches a day
constexpr int kFindsOfArea = 3000;    // added to an area's id, it gives its row of the loot table

void BringFinds(Player& player, const Timer& errand) {
  const int area = errand.Carried<int>();
  const game::LootList finds = game::loot::RollWeighted(
      player.design.Get<game::BonusConfigFix>(kFindsOfArea + area),
      [&](ItemType type, int id) { return player.design.FindItem(int(type), id); },
      [&](int least, int end) { return player.Roll(least, end); });
  for (const auto& find : game::loot::Remaining(finds)) player.Give({find.itemType, find.itemId, find.itemNum});
  Notify(player, Notice::DogBack, {}, Shown::InTheLog);  // the game tells it by itself
}

void TellHomecoming(Player& player, const Timer& errand);

constexpr TimerKind kErrand{.name = "March", .eventType = 34, .ends = BringFinds, .tells = TellHomecoming};

// Told again while she is on her next march, it would call her home.
void TellHomecoming(Player& player, const Timer& errand) {
  if (!FindTimer(player, kErrand)) player.Push("OnMarchMissionOK", player.WithStock({{"eventGUID", errand.eventGUID}}));
}

json::object ErrandRecord(const Timer& errand) {
  return {{"eventGUID", errand.eventGUID},
          {"areaID", errand.Carried<int>()},
          {"missionID", 0},  // it is none of the board's
          {"leftTime", errand.leftTime},
          {"usedTime", errand.usedTime}};
}

// The push says that she is out, even with an empty list.
void PushErrand(Player& player) {
  if (const Timer* errand = FindTimer(player, kErrand))
    player.Push("OnUpdateMarchMission", {{"missions", json::array(1, ErrandRecord(*errand))}});
}

int DrawArea(Player& player) {
  const auto areas = player.design.All<game::MarchAreaFix>().Values();
  return areas.at(size_t(player.Roll(0, int(areas.size()))))->AreaID;
}

Answer StartErrand(Player& player) {
  if (FindTimer(player, kErrand)) return kDogIsOut;
  if (!LimitsOf(player, LimitType::DOG_FEED).empty()) return kDogIsFull;
  if (const Code code = player.Pay(Food(player.design.Value(Config::DogFeedConsume))); code != Code::Ok) return code;

  const Limit full = StartLimit(player, LimitType::DOG_FEED, kDogFullSeconds);
  player.Push("OnUpdateTimeLimit", {{"limits", WriteNested(std::vector{full})}});
  const int area = DrawArea(player);
  Timer& errand = StartTimer(player, kErrand, kErrandSeconds);
  errand.Carry(area);
  player.Report({.what = kDogFed});
  Notify(player, Notice::FeedDog, {}, Shown::InTheLog);
  return player.WithStock({{"mission", ErrandRecord(errand)}});
}

// She comes home at once and with nothing, and the meal stays eaten.
Answer CancelErrand(Player& player, const game::MarchCancelRequest& request) {
  const Timer* running = FindTimer(player, kErrand);
  if (!running || running->eventGUID != request.eventGUID) return kNoSuchErrand;

  const Timer errand = *running;
  CancelTimer(player, errand);
  player.account.endedTimers.push_back(errand);  // to be told again if the line breaks now
  TellHomecoming(player, errand);
  return json::object{{"eventGUID", errand.eventGUID}};
}

// Her finds were given when she came home; this only confirms that she has.
Answer FinishErrand(Player& player, const game::MarchFinishRequest& request) {
  const auto isMeant = [&](const Timer& timer) { return timer == kErrand && timer.eventGUID == request.eventGUID; };
  if (FindIn(player.account.timers, isMeant)) return kDogIsOut;
  if (!FindIn(player.account.endedTimers, isMeant)) return kNoSuchErrand;
  return player.WithStock({{"eventGUID", request.eventGUID}});
}

}  // namespace

FEATURE(Errands) {
  feature.Serves(game::MarchStartRequest::kRoute.route, StartErrand);
  feature.Serves(CancelErrand);
  feature.Serves(FinishErrand);
  feature.Runs(kErrand);
  feature.AtLogin(PushErrand);
}

}  // namespace services
