// The part of DungeonInfo that reports the end of a drive or a stop to the server.
#include "game/data/outings/DungeonInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/net/requests/KeptResult.h"
#include "game/net/requests/OutingRequests.h"

namespace game {
namespace {

template <class Finish>
Finish Report(const std::string& guid, int state, const DungeonFinishData& haul) {
  Finish request;
  request.dungeonGUID = guid;
  request.status = state;
  request.gas = haul.gasoline;
  request.propRadiation = haul.propRadiation;
  request.food = haul.food;
  request.water = haul.water;
  request.fuel = haul.fuel;
  request.pb = haul.pb;
  request.reputation = haul.requtation;
  request.items = haul.items;
  return request;
}

// Souvenirs are reported as items. The server accepts no score from the game, but it knows what each souvenir is worth.
void AddSouvenirs(const ItemBag& trunk, std::vector<ItemNet>& items) {
  for (const ItemNet& stack : ItemsOf(trunk)) {
    const Item_Fix* item = StaticData::Current().FindItem(ItemType(stack.itemType), stack.itemID);
    if (item && item->itemType == ItemType::Score) items.push_back(stack);
  }
}

}  // namespace

void DungeonInfo::DungeoFinish(int state) {
  HOOK(&DungeonInfo::DungeoFinish, this, state);
  if (!IsInPVE()) return Log::Error("不在PVE中");
  const bool found = isFight && heroNet;  // before the first stop there is nothing to report
  Report<DungeonFinishRequest>(dungeonGUID, state, found ? heroNet->GetFinishNetData() : DungeonFinishData{}).Request();
}

void DungeonInfo::OffLineFinish(const std::string& guid, const DungeonFinishData& data) {
  HOOK(&DungeonInfo::OffLineFinish, this, guid, data);
  Report<DungeonFinishRequest>(guid, int(PVEFinishStatus::OffLine), data).Request();
}

void DungeonInfo::DungeoFinishSingle(int state, const std::vector<ItemNet>& items, int campValue) {
  HOOK(&DungeonInfo::DungeoFinishSingle, this, state, items, campValue);
  if (!heroNet) return;
  heroNet->UpdateCatTrunkItems(BagOf(items));
  auto request = Report<DungeonSingleFinishRequest>(dungeonGUID, state, heroNet->GetFinishNetData());
  AddSouvenirs(heroNet->carTrunkItems, request.items);
  request.threat = campValue;
  request.Request();
}

void DungeonInfo::DungeoFightFinish(const std::vector<ItemNet>& items, int campValue) {
  HOOK(&DungeonInfo::DungeoFightFinish, this, items, campValue);
  DungeonFinishFightRequest request;
  request.dungeonGUID = dungeonGUID;
  request.pointID = pointData.pointID;
  request.items = items;
  request.threat = campValue;
  request.Request();
}

void DungeonInfo::KeepFinds(int state, const std::vector<ItemNet>& items, int campValue) const {
  HOOK(&DungeonInfo::KeepFinds, this, state, items, campValue);
  if (!IsInPVE() || !heroNet) return;
  if (isSingle) {
    // If the stop ended now, before the hero has found anything, it would not have to count as a visit. So nothing is
    // kept.
    if (items.empty() && state == int(PVEFinishStatus::returnBuild)) return ForgetResult(dungeonGUID);
    DungeonSingleFinishRequest end;
    end.dungeonGUID = dungeonGUID;
    end.status = state;
    end.propRadiation = int(heroNet->allRoleProps.Get(Prop_PVP::RADIATION));
    end.items = items;
    end.threat = campValue;
    return KeepResult(dungeonGUID, DungeonSingleFinishRequest::kRoute, NetRequest::Json(end));
  }
  DungeonFinishFightRequest end;
  end.dungeonGUID = dungeonGUID;
  end.pointID = pointData.pointID;
  end.items = items;
  end.threat = campValue;
  KeepResult(dungeonGUID, DungeonFinishFightRequest::kRoute, NetRequest::Json(end), ItemsOf(heroNet->carTrunkItems));
}

}  // namespace game
