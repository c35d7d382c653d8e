// Placing, moving, raising and tearing down buildings. Only construction takes time: the client treats the answers to
// the others as the finished deed.
#include <climits>
#include <cmath>

#include "services/motel/Heroes.h"
#include "services/motel/Jobs.h"
#include "services/motel/NewAccount.h"
#include "services/motel/Placement.h"
#include "services/motel/Routes.h"

namespace services {
namespace {

struct PlaceRequest {
  std::string buildingGUID{};  // to move one
  int buildingID = 0;          // to build one
  int posX = 0, posZ = 0, orientation = 0;
  FIELDS(PlaceRequest, buildingGUID, buildingID, posX, posZ, orientation)
};

bool PutAt(const Player& player, Building& building, const PlaceRequest& place) {
  building.posX = place.posX;
  building.posZ = place.posZ;
  building.orientation = place.orientation;
  return Fits(player, building);
}

Answer Build(Player& player, const PlaceRequest& request) {
  const auto* type = player.design.Find<game::BuildingFix>(request.buildingID);
  if (!type || type->IsNotNeedBuild != 0) return Code::NotForThisBuilding;
  std::vector<Building>& buildings = player.account.buildings;
  const auto isOfType = [&](const Building& other) { return other.buildingID == type->BuildingID; };
  if (std::count_if(buildings.begin(), buildings.end(), isOfType) >= type->NumLimit) return Code::TooManyOfKind;

  Building building = NewBuilding(player, *type);
  if (!PutAt(player, building, request)) return Code::NoRoomThere;
  if (const Code code = player.Pay(type->BuildMaterials()); code != Code::Ok) return code;

  const int hitPoints = std::exchange(building.curHp, 0);
  building.status = BuildState::Building;
  buildings.push_back(building);
  const Job& job = StartJob(player, building, JobKind::Construction, WorkTime(player, building, hitPoints), hitPoints);
  player.Push("OnUpdateUser", {{"resource", player.ResourceRecord()}});  // the answer's reader takes only the items
  return player.WithStock({{"building", WriteNested(building)}, {"process", WriteNested(job)}});
}

Answer Move(Player& player, const PlaceRequest& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  if (!building) return Code::NoSuchBuilding;
  if (!player.TypeOf(*building).CanBeMoved) return Code::NotForThisBuilding;
  if (!PutAt(player, *building, request)) return Code::NoRoomThere;
  return json::object{{"building", WriteNested(*building)}};
}

Answer Upgrade(Player& player, const BuildingRequest& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckIdle(player, building); code != Code::Ok) return code;
  const game::BuildingLvFix& level = player.LevelOf(*building);
  if (level.NextBuildingLvID == 0) return Code::HighestLevel;
  if (!building->Is(BuildType::SignalTower) && level.BuildingLv >= player.TowerLevel()) return Code::TowerLevelTooLow;
  if (player.BuildPoints() < level.NeedBuildPoint) return Code::NotEnoughBuildPoints;
  if (const Code code = player.PayWaterFor(level.WorkPoint); code != Code::Ok) return code;
  if (const Code code = player.Pay(level.LevelUpMaterials()); code != Code::Ok) return code;

  building->buildingLvID = level.NextBuildingLvID;
  player.Mend(*building, player.LevelOf(*building).HP - level.HP);
  return player.WithStock({{"building", WriteNested(*building)}});
}

// All that went into the building; a purifier keeps its rarest parts.
std::vector<ItemInfo> Investment(const Player& player, const Building& building) {
  std::vector<ItemInfo> items;
  const auto add = [&](const std::array<ItemInfo, 4>& materials) {
    for (const ItemInfo& more : materials) {
      const auto known = std::find_if(items.begin(), items.end(), [&](const ItemInfo& item) {
        return item.itemType == more.itemType && item.itemID == more.itemID;
      });
      if (known != items.end()) known->itemCount += more.itemCount;
      if (known == items.end() && more.itemID != 0) items.push_back(more);
    }
  };
  add(player.TypeOf(building).BuildMaterials());
  if (building.Is(BuildType::RadiationMachine)) {
    int fewest = INT_MAX;
    for (const ItemInfo& item : items) fewest = std::min(fewest, item.itemCount);
    std::erase_if(items, [&](const ItemInfo& item) { return item.itemCount == fewest; });
  }
  const game::BuildingLvFix* level = &player.LevelOf(building);
  while ((level = player.design.Find<game::BuildingLvFix>(level->PreBuildingLvID))) add(level->LevelUpMaterials());
  return items;
}

Answer Tear(Player& player, const BuildingRequest& request) {
  const Building* building = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckIdle(player, building); code != Code::Ok) return code;
  if (!player.TypeOf(*building).CanBeRemoved) return Code::NotForThisBuilding;
  const game::BuildingLvFix& level = player.LevelOf(*building);
  if (const Code code = player.PayWaterFor(level.WorkPoint); code != Code::Ok) return code;

  const float share = float(building->curHp) / float(std::max(1, level.HP));
  for (ItemInfo item : Investment(player, *building)) {
    item.itemCount = static_cast<int>(std::ceil(float(item.itemCount) * share));
    player.Give(item);
  }
  std::erase_if(player.account.buildings, [&](const Building& b) { return b.buildingGUID == request.buildingGUID; });
  return player.WithStock({{"buildingGUID", request.buildingGUID}});
}

json::object FinishCheck(const Player& player, const Building& building, bool finished) {
  const Job* job = player.JobAt(building);
  return {{"ok", finished ? 1 : 0},
          {"buildingGUID", building.buildingGUID},
          {"buildLeftTime", job ? job->buildLeftTime : 0},
          {"usedTime", job ? job->usedTime : 0},
          {"status", static_cast<int>(building.status)},
          {"curHp", building.curHp}};
}

Answer IsBuilt(Player& player, const BuildingRequest& request) {
  const Building* building = player.FindBuilding(request.buildingGUID);
  if (!building) return Code::NoSuchBuilding;
  return FinishCheck(player, *building, building->Finished());
}

Answer IsTornDown(Player& player, const BuildingRequest& request) {
  const Building* building = player.FindBuilding(request.buildingGUID);
  if (building) return FinishCheck(player, *building, false);
  return FinishCheck(player, {.buildingGUID = request.buildingGUID, .status = BuildState::Destroy}, true);
}

}  // namespace

void AddBuildRoutes(Routes& routes) {
  routes.Add("logic.buildHandler.build", Build);
  routes.Add("logic.buildHandler.move", Move);
  routes.Add("logic.buildHandler.upgrade", Upgrade);
  routes.Add("logic.buildHandler.tear", Tear);
  routes.Add("logic.buildHandler.buildOK", IsBuilt);
  routes.Add("logic.buildHandler.tearOK", IsTornDown);
}

}  // namespace services
