// The testers' routes. The game server lets only game masters reach a route that begins with "gm.".
#include "game/data/tables/rows/BuildType.h"
#include "game/net/requests/GameMasterRequests.h"
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"
#include "services/motel/Jobs.h"

namespace services {
namespace {

constexpr const char* kDayEvent = "day";

Answer AddItem(Player& player, const game::AddItemRequest& item) {
  if (item.count <= 0 || !player.design.HasItem(item.itemType, item.itemID)) return Code::BadRequest;
  player.Give({ItemType(item.itemType), item.itemID, item.count});
  return player.WithStock();
}

Answer AddResources(Player& player, const game::AddResourceRequest& amount) {
  if (amount.count <= 0) return Code::BadRequest;
  for (const auto currency : {Food, Water, Fuel, Score, Pb, Petrol}) player.Give(currency(amount.count));
  return player.WithStock();
}

// EventTypeOf looks at the building for the care of heroes, which has one kind of timer for all its buildings.
int EventTypeOf(const Player& player, const Timer& timer) {
  if (const int type = KindOf(timer).eventType; type != 0) return type;
  const Building* building = player.FindBuilding(timer.buildingGUID);
  if (building && building->Is(BuildType::Training)) return int(game::TimeEvent::TRAIN);
  if (building && building->Is(BuildType::TreatMent)) return int(game::TimeEvent::TREAT);
  return 0;
}

// ListEvents leaves a night's end out, because a night ends with the fight, which the game leads.
Answer ListEvents(Player& player, const game::GetEventsRequest&) {
  const game::DayNet& day = player.account.day;
  std::vector<game::GetEvent> events;
  if (DayIsPassing(player))
    events.push_back({kDayEvent, int(game::TimeEvent::DAY), day.leftTime, day.totalTime - day.leftTime});
  for (const Timer& timer : player.account.timers)
    events.push_back({timer.eventGUID, EventTypeOf(player, timer), timer.leftTime, timer.usedTime});
  return json::object{{"events", WriteNested(events)}};
}

Answer FinishEvent(Player& player, const game::FinishEventRequest& request) {
  if (request.eventGUID == kDayEvent) {
    if (!DayIsPassing(player)) return Code::NotNow;
    AdvanceDay(player, player.account.day.leftTime);
    return Code::Ok;
  }
  Timer* timer = FindEvent(player, request.eventGUID);
  if (!timer) return Code::BadRequest;
  timer->usedTime += std::exchange(timer->leftTime, 0);
  if (KindOf(*timer).isJob)
    player.Push("OnUpdateBuildingProcesses", {{"buildingProcesses", json::array(1, JobRecord(player, *timer))}});
  FinishTimer(player, *timer);
  return Code::Ok;
}

}  // namespace

FEATURE(GameMaster) {
  feature.Serves(AddItem);
  feature.Serves(AddResources);
  feature.Serves(ListEvents);
  feature.Serves(FinishEvent);
}

}  // namespace services
