// The testers' routes. The game server lets only game masters reach a route that begins with "gm.".
#include "services/motel/DayClock.h"
#include "services/motel/Jobs.h"
#include "services/motel/Routes.h"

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
  for (int id = 1001; id <= 1004; ++id) player.Give({ItemType::Resource, id, amount.count});
  player.Give(Pb(amount.count));
  return player.WithStock();
}

json::object Event(const std::string& guid, int type, int left, int used) {
  return {{"eventGUID", guid}, {"eventType", type}, {"leftTime", left}, {"usedTime", used}};
}

Answer ListEvents(Player& player) {
  const Day& day = player.account.day;
  json::array events;
  if (!day.pause) events.push_back(Event(kDayEvent, kDayEventType, day.leftTime, day.totalTime - day.leftTime));
  for (const Job& job : player.account.jobs) {
    events.push_back(Event(job.eventGUID, static_cast<int>(job.kind), job.buildLeftTime, job.usedTime));
  }
  return json::object{{"events", events}};
}

Answer FinishEvent(Player& player, const EventRequest& request) {
  if (request.eventGUID == kDayEvent) {
    AdvanceDay(player, player.account.day.leftTime);
    return Code::Ok;
  }
  for (Job& job : player.account.jobs) {
    if (job.eventGUID != request.eventGUID) continue;
    job.usedTime += std::exchange(job.buildLeftTime, 0);
    player.Push("OnUpdateBuildingProcesses", {{"buildingProcesses", WriteNested(std::vector{job})}});
    AdvanceJobs(player, 0);
    return Code::Ok;
  }
  return Code::BadRequest;
}

}  // namespace

void AddGameMasterRoutes(Routes& routes) {
  routes.Add("gm.cgmHandler.addItem", AddItem);
  routes.Add("gm.cgmHandler.addResource", AddResources);
  routes.Add("gm.cgmHandler.getEvents", ListEvents);
  routes.Add("gm.cgmHandler.finishEvent", FinishEvent);
}

}  // namespace services
