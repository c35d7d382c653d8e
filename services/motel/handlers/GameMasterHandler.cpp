// The testers' routes. The game server lets only game masters reach a route that begins with "gm.".
#include "services/motel/DayClock.h"
#include "services/motel/Jobs.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

constexpr const char* kDayEvent = "day";
constexpr int kDayEventType = 20;

struct EventRequest {
  std::string eventGUID{};
  FIELDS(EventRequest, eventGUID)
};

Answer AddItem(Player& player, const Stack& item) {
  if (item.count <= 0 || !player.design.HasItem(item.itemType, item.itemID)) return Code::BadRequest;
  player.Give({ItemType(item.itemType), item.itemID, item.count});
  return player.WithStock();
}

Answer AddResources(Player& player, const Stack& amount) {
  if (amount.count <= 0) return Code::BadRequest;
  for (const auto currency : {Food, Water, Fuel, Score, Pb, Petrol}) player.Give(currency(amount.count));
  return player.WithStock();
}

json::object Event(const std::string& guid, int type, int left, int used) {
  return {{"eventGUID", guid}, {"eventType", type}, {"leftTime", left}, {"usedTime", used}};
}

Answer ListEvents(Player& player) {
  const game::DayNet& day = player.account.day;
  json::array events;
  if (!day.pause) events.push_back(Event(kDayEvent, kDayEventType, day.leftTime, day.totalTime - day.leftTime));
  for (const Timer& timer : player.account.timers)
    events.push_back(Event(timer.eventGUID, KindOf(timer).eventType, timer.leftTime, timer.usedTime));
  return json::object{{"events", events}};
}

Answer FinishEvent(Player& player, const EventRequest& request) {
  if (request.eventGUID == kDayEvent) {
    AdvanceDay(player, player.account.day.leftTime);
    return Code::Ok;
  }
  Timer* timer = FindEvent(player, request.eventGUID);
  if (!timer) return Code::BadRequest;
  timer->usedTime += std::exchange(timer->leftTime, 0);
  if (KindOf(*timer).isJob)
    player.Push("OnUpdateBuildingProcesses", {{"buildingProcesses", json::array(1, JobRecord(*timer))}});
  FinishTimer(player, *timer);
  return Code::Ok;
}

}  // namespace

FEATURE(GameMaster) {
  feature.Serves("gm.cgmHandler.addItem", AddItem);
  feature.Serves("gm.cgmHandler.addResource", AddResources);
  feature.Serves("gm.cgmHandler.getEvents", ListEvents);
  feature.Serves("gm.cgmHandler.finishEvent", FinishEvent);
}

}  // namespace services
