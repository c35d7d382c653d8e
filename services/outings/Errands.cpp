// The dog's errands. A meal sends the dog off, and the dog comes back with a few things. Messages call an errand a
// march.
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
constexpr int kDogFullSeconds = 360;  // from the meal on, so the dog goes on two errands a day
constexpr int kFindsOfArea = 3000;    // plus an area's id: that area's row of the loot table

struct LastErrand {
  std::string eventGUID{};
  FIELDS(LastErrand, eventGUID)
};

void BringFinds(Player& player, const Timer& errand) {
  player.State<LastErrand>().eventGUID = errand.eventGUID;
  const int area = errand.Carried<int>();
  const game::LootList finds = game::loot::RollWeighted(
      player.design.Get<game::BonusConfigFix>(kFindsOfArea + area),
      [&](ItemType type, int id) { return player.design.FindItem(int(type), id); },
      [&](int least, int end) { return player.Roll(least, end); });
  json::array listed;  // type, id and count of each
  for (const auto& find : game::loot::Remaining(finds)) {
    player.Give({find.itemType, find.itemId, find.itemNum});
    for (const int number : {int(find.itemType), find.itemId, find.itemNum}) listed.push_back(number);
  }
  Notify(player, Notice::DogBack, std::move(listed), Shown::InTheLog);  // the client announces the return by itself
}

void TellHomecoming(Player& player, const Timer& errand);

constexpr TimerKind kErrand{.name = "March", .eventType = 34, .ends = BringFinds, .tells = TellHomecoming};

// During the dog's next errand this message is not repeated, because it would call the dog home.
void TellHomecoming(Player& player, const Timer& errand) {
  if (!FindTimer(player, kErrand)) player.Push("OnMarchMissionOK", player.WithStock({{"eventGUID", errand.eventGUID}}));
}

json::object ErrandRecord(const Timer& errand) {
  return {{"eventGUID", errand.eventGUID},
          {"areaID", errand.Carried<int>()},
          {"missionID", 0},  // an errand is no mission of the board
          {"leftTime", errand.leftTime},
          {"usedTime", errand.usedTime}};
}

// OnUpdateMarchMission tells the client that the dog is out, even if its list is empty.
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

// An errand that is called off brings nothing, and the meal is not given back.
Answer CancelErrand(Player& player, const game::MarchCancelRequest& request) {
  const Timer* running = FindTimer(player, kErrand);
  if (!running || running->eventGUID != request.eventGUID) return kNoSuchErrand;

  const Timer errand = *running;
  CancelTimer(player, errand);
  player.account.endedTimers.push_back(errand);  // so that TellHomecoming runs again if the line breaks now
  TellHomecoming(player, errand);
  return json::object{{"eventGUID", errand.eventGUID}};
}

// The finds were given when the dog came home. This request only confirms that the client knows of the return.
Answer FinishErrand(Player& player, const game::MarchFinishRequest& request) {
  const Timer* running = FindTimer(player, kErrand);
  if (running && running->eventGUID == request.eventGUID) return kDogIsOut;
  if (request.eventGUID.empty() || request.eventGUID != player.State<LastErrand>().eventGUID) return kNoSuchErrand;
  return player.WithStock({{"eventGUID", request.eventGUID}});
}

}  // namespace

FEATURE(Errands) {
  feature.Keeps<LastErrand>();
  feature.Serves(game::MarchStartRequest::kRoute.route, StartErrand);
  feature.Serves(CancelErrand);
  feature.Serves(FinishErrand);
  feature.Runs(kErrand);
  feature.AtLogin(PushErrand);
}

}  // namespace services
