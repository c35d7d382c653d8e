// How the record of an expedition tells the server that a run or a stop has ended.
#include "game/data/expeditions/DungeonInfo.h"
#include "game/net/requests/ExpeditionRequests.h"

namespace game {

// Reports the end of a run with the totals of the hero's record. Without a hero nothing is sent.
void DungeonInfo::DungeoFinishSingle(int state, const std::vector<ItemNet>& items, int campValue) {
  HOOK(&DungeonInfo::DungeoFinishSingle, this, state, items, campValue);
  if (!heroNet) return;
  // Must come before GetFinishNetData, so that the haul is taken from the updated trunk.
  heroNet->UpdateCatTrunkItems(BagOf(items));
  const DungeonFinishData haul = heroNet->GetFinishNetData();
  DungeonSingleFinishRequest request;
  request.dungeonGUID = dungeonGUID;
  request.status = state;
  request.gas = haul.gasoline;
  request.propRadiation = haul.propRadiation;
  request.food = haul.food;
  request.water = haul.water;
  request.fuel = haul.fuel;
  request.pb = haul.pb;
  request.reputation = haul.requtation;
  request.items = haul.items;
  request.threat = campValue;
  request.Request();
}

// Reports one stop, named by pointID. The items go out just as passed in, and the hero's record is
// neither needed nor changed.
void DungeonInfo::DungeoFightFinish(const std::vector<ItemNet>& items, int campValue) {
  HOOK(&DungeonInfo::DungeoFightFinish, this, items, campValue);
  DungeonFinishFightRequest request;
  request.dungeonGUID = dungeonGUID;
  request.pointID = pointData.pointID;
  request.items = items;
  request.threat = campValue;
  request.Request();
}

}  // namespace game
