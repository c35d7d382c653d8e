// Placing, moving, raising and tearing down buildings. Only construction takes time: the client treats the answers to
// the others as the finished deed.
#include "game/data/buildings/BuildingRecords.h"
#include "game/data/rules/BuildingRules.h"
#include "game/net/requests/BuildingRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"
#include "services/motel/Jobs.h"
#include "services/motel/NewAccount.h"
#include "services/motel/Placement.h"

namespace services {
namespace {

using game::rules::Refusal;

// FinishConstruction pushes nothing, because the game itself asks whether the building is finished.
void FinishConstruction(Player& player, const Timer& job) {
  // The lookup is dereferenced unchecked, so a construction timer must not outlive its building.
  // Tear calls CancelJobsAt before it erases the record for that reason.
  Building& building = *player.FindBuilding(job.buildingGUID);
  // Build stored the record with curHp 0, so the amount is the level's full HP and not a
  // difference, as it is in Upgrade.
  player.Mend(building, player.LevelOf(building).HP);
  player.Report(happened::kBuilt, building);
}

constexpr TimerKind kConstruction{
    .name = "Construction", .eventType = 1, .isJob = true, .isDoneToBuilding = true, .ends = FinishConstruction};

// The place is written into the record first, because Fits is handed the building and no separate
// coordinates. Any request with posX, posZ and orientation will do, which lets Build and Move
// share this.
bool PutAt(const Player& player, Building& building, const auto& place) {
  building.posX = place.posX;
  building.posZ = place.posZ;
  building.orientation = place.orientation;
  return Fits(player, building);
}

// The new building stays a local value until type, number, place and payment have all passed, so a
// refusal leaves the account's list of buildings as it was.
Answer Build(Player& player, const game::BuildConstructionRequest& request) {
  const auto* type = player.design.Find<game::BuildingFix>(request.buildingID);
  if (!type || type->IsNotNeedBuild != 0) return Code::NotForThisBuilding;
  std::vector<Building>& buildings = player.account.buildings;
  const auto isOfType = [&](const Building& other) { return other.buildingID == type->BuildingID; };
  // Buildings still under construction count too, since they are in the list from the start. With
  // a NumLimit of 2, one finished and one unfinished building give 2 >= 2, and a third is refused.
  if (std::count_if(buildings.begin(), buildings.end(), isOfType) >= type->NumLimit) return Code::TooManyOfKind;

  Building building = NewBuilding(player, *type);
  // The place is tested before the payment, so a spot that does not fit costs no materials.
  if (!PutAt(player, building, request)) return Code::NoRoomThere;
  if (const Code code = player.Pay(type->BuildMaterials()); code != Code::Ok) return code;

  // The exchange keeps the hit points from NewBuilding for WorkTime and leaves 0 in the record. If
  // curHp was 500, WorkTime gets 500 while the stored building starts at 0 and waits for
  // FinishConstruction.
  const int hitPoints = std::exchange(building.curHp, 0);
  building.status = BuildState::Building;
  // This stores a copy, so status and curHp must be set before it. It may also move the whole
  // vector, after which older pointers and references to buildings are invalid.
  buildings.push_back(building);
  const Timer job = StartJob(player, kConstruction, building, WorkTime(player, building, hitPoints));
  player.Push("OnUpdateUser", {{"resource", player.ResourceRecord()}});  // the game reads only the items of the answer
  return player.WithStock({{"building", WriteNested(building)}, {"process", JobRecord(player, job)}});
}

// Unlike Upgrade and Tear, moving does not ask CheckIdle, so a running job does not stop it. It
// costs nothing and starts no timer.
Answer Move(Player& player, const game::MoveConstructionRequest& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  if (!building) return Code::NoSuchBuilding;
  if (!player.TypeOf(*building).CanBeMoved) return Code::NotForThisBuilding;
  if (!PutAt(player, *building, request)) return Code::NoRoomThere;
  player.Report(happened::kMoved, *building);
  return json::object{{"building", WriteNested(*building)}};
}

Answer Upgrade(Player& player, const game::AppointedPersonRequest& request) {
  Building* building = player.FindBuilding(request.buildingGUID);
  // FindBuilding's result goes in unchecked and is dereferenced right after, so CheckIdle has to
  // refuse a null building as well as a busy one.
  if (const Code code = CheckIdle(player, building); code != Code::Ok) return code;
  const game::BuildingLvFix& level = player.LevelOf(*building);
  if (const auto no = game::rules::MayRise(level, player.TowerLevel(), player.BuildPoints()); no != Refusal::None)
    return Code(no);
  if (const Code code = player.PayWaterFor(level.WorkPoint); code != Code::Ok) return code;
  if (const Code code = player.Pay(level.LevelUpMaterials()); code != Code::Ok) return code;

  // From here on LevelOf returns the new level, while `level` still describes the old one. The
  // next line needs both.
  building->buildingLvID = level.NextBuildingLvID;
  // Only the difference between the levels is added, so earlier damage is not repaired by a raise.
  // Going from 100 to 150 HP with 60 left asks Mend for 50, not for 90.
  player.Mend(*building, player.LevelOf(*building).HP - level.HP);
  player.Report(happened::kRaised, *building, player.LevelOf(*building).BuildingLv);
  return player.WithStock({{"building", WriteNested(*building)}});
}

Answer Tear(Player& player, const game::AppointedPersonRequest& request) {
  const Building* building = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckIdle(player, building); code != Code::Ok) return code;
  if (!player.TypeOf(*building).CanBeRemoved) return Code::NotForThisBuilding;
  const game::BuildingLvFix& level = player.LevelOf(*building);
  if (const Code code = player.PayWaterFor(level.WorkPoint); code != Code::Ok) return code;

  const auto& levels = player.design.All<game::BuildingLvFix>();
  for (const ItemInfo& item : game::rules::RefundOf(player.TypeOf(*building), level, building->curHp, levels))
    player.Give(item);
  // This must come before the erase, because timer handlers such as RefundCourse look the building
  // up by its GUID and dereference the result.
  CancelJobsAt(player, *building);
  player.Report(happened::kTornDown, *building);
  // The predicate compares with the request's GUID, because `building` points into the vector
  // whose elements are being shifted. After this line that pointer must not be used.
  std::erase_if(player.account.buildings, [&](const Building& b) { return b.buildingGUID == request.buildingGUID; });
  return player.WithStock({{"buildingGUID", request.buildingGUID}});
}

// Without a construction timer both times are 0. The caller decides `finished`, since the same
// status means different things to IsBuilt and IsTornDown.
json::object FinishCheck(const Player& player, const Building& building, bool finished) {
  const Timer* job = FindTimer(player, kConstruction, building.buildingGUID);
  return engine::WriteFlat(game::BuildTimeCheckResponse{finished, building.buildingGUID, job ? job->leftTime : 0,
                                                        job ? job->usedTime : 0, int(building.status), building.curHp});
}

Answer IsBuilt(Player& player, const game::BuildTimeCheckRequest& request) {
  const Building* building = player.FindBuilding(request.buildingGUID);
  if (!building) return Code::NoSuchBuilding;
  return FinishCheck(player, *building, building->Finished());
}

// Tear removes the record at once, so a building that is still found has not been torn down. For a
// GUID that is not in the list, a temporary record with status Destroy fills the answer, and
// asking again gives the same result.
Answer IsTornDown(Player& player, const game::BuildTimeCheckRequest& request) {
  const Building* building = player.FindBuilding(request.buildingGUID);
  if (building) return FinishCheck(player, *building, false);
  return FinishCheck(player, {.buildingGUID = request.buildingGUID, .status = BuildState::Destroy}, true);
}

void PushBuildings(Player& player) {
  player.Push("OnUpdateBuildings", {{"buildings", WriteNested(player.account.buildings)}});
}

}  // namespace

FEATURE(Build) {
  feature.Serves(Build);
  feature.Serves(Move);
  // Upgrade and Tear share one request type, and so do IsBuilt and IsTornDown. The type alone
  // cannot tell them apart, so their routes are spelled out.
  feature.Serves("logic.buildHandler.upgrade", Upgrade);
  feature.Serves("logic.buildHandler.tear", Tear);
  feature.Serves("logic.buildHandler.buildOK", IsBuilt);
  feature.Serves("logic.buildHandler.tearOK", IsTornDown);
  feature.Runs(kConstruction);
  feature.AtLogin(PushBuildings, Burst::Buildings);
}

}  // namespace services
