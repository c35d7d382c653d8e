// The farm plots. A seed is put in, started, and then picked several times as it grows. The older way of planting sows
// up to sixteen positions, which wait to be collected when they are ripe.
#include "game/data/buildings/BuildingRecords.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/net/requests/FacilityRequests.h"
#include "game/net/requests/FieldRequests.h"
#include "services/motel/Jobs.h"
#include "services/motel/Notices.h"
#include "services/production/Producing.h"

namespace services {
namespace {

using Seed = game::Item_18SeFix;

constexpr Code kPlotIsGrowing{6015}, kSeedIsWaiting{6016}, kNothingIsSown{2234}, kNotRipeYet{14800};

struct WaitingSeed {
  std::string buildingGUID{};
  int itemID = 0;
  FIELDS(WaitingSeed, buildingGUID, itemID)
};

struct Seedbeds {
  std::vector<WaitingSeed> waiting{};  // seeds that are put in and not yet started
  FIELDS(Seedbeds, waiting)
};

struct Crop {
  int itemID = 0;
  int ticks = 1;  // which picking the crop is growing towards, from 1
  float fraction = 0;
  FIELDS(Crop, itemID, ticks, fraction)
};

void PickCrop(Player& player, const Timer& ended);
void RipenPosition(Player& player, const Timer& ended);
void TellOfPlot(Player& player, const Timer& ended);

constexpr TimerKind kGrowing{
    .name = "Growing", .eventType = 32, .isJob = true, .isProducing = true, .ends = PickCrop, .tells = TellOfPlot};
constexpr TimerKind kRipening{.name = "Ripening",
                              .eventType = 32,
                              .isJob = true,
                              .isProducing = true,
                              .ends = RipenPosition,
                              .tells = TellOfPlot};

// FindCrop finds a crop at any position if `position` is 0.
Timer* FindCrop(const Player& player, const std::string& plotGUID, int position = 0) {
  return FindIn(player.account.timers, [&](const Timer& timer) {
    return (timer == kGrowing || timer == kRipening) && timer.buildingGUID == plotGUID &&
           (position == 0 || timer.processID == position);
  });
}

Timer& StartCrop(Player& player, const TimerKind& kind, Building& plot, const Crop& crop, int seconds,
                 int position = 1) {
  SetWorking(plot, true);
  Timer& job = StartJob(player, kind, plot, seconds, {}, position);
  json::object data{{"seeds", json::array{crop.itemID}}, {"ticks", crop.ticks}, {"itemID", crop.itemID}};
  if (job == kRipening) data["waits"] = true;  // for the player to harvest it, when it is ripe
  job.data = ToJsonText(data);
  job.Carry(crop);
  return job;
}

Timer& Grow(Player& player, Building& plot, const Crop& crop) {
  const Seed& seed = player.design.Get<Seed>(crop.itemID);
  const int left = seed.GrowTime - seed.GrowInterval * (crop.ticks - 1);
  return StartCrop(player, kGrowing, plot, crop, seed.GrowInterval > 0 ? std::min(left, seed.GrowInterval) : left);
}

void GiveCrop(Player& player, const Building& plot, Crop& crop, int pickings) {
  const Seed& seed = player.design.Get<Seed>(crop.itemID);
  const auto& strength = player.design.Get<game::OfflineBuildingFixedData>(plot.buildingID);
  const float each = game::rules::CropOfPicking(strength, plot.enhanceLevel, plot.enhanceValue, seed);
  const ItemInfo picked{ItemType(seed.FieldBonusType), seed.FieldBonusID,
                        WholeOf(each * float(pickings), crop.fraction)};
  player.Give(picked);
  ReportItem(player, happened::kHarvested, picked, plot.buildingGUID);
}

void PickCrop(Player& player, const Timer& ended) {
  Building& plot = *player.FindBuilding(ended.buildingGUID);
  Crop crop = ended.Carried<Crop>();
  GiveCrop(player, plot, crop, 1);
  if (++crop.ticks <= game::rules::PickingsOf(player.design.Get<Seed>(crop.itemID)))
    Grow(player, plot, crop);
  else
    Notify(player, Notice::CropMaturity);
  SetWorking(plot, FindCrop(player, plot.buildingGUID));
}

// RipenPosition keeps a ripe position as a paused job with no time left.
void RipenPosition(Player& player, const Timer& ended) {
  Timer& ripe =
      StartCrop(player, kRipening, *player.FindBuilding(ended.buildingGUID), ended.Carried<Crop>(), 1, ended.processID);
  ripe.paused = true;
  ripe.leftTime = 0;
  ripe.usedTime = ended.usedTime;
  Notify(player, Notice::CropRipe);
}

void TellOfPlot(Player& player, const Timer& ended) {
  const Building* plot = player.FindBuilding(ended.buildingGUID);
  if (!plot) return;
  const Timer* job = FindCrop(player, ended.buildingGUID, ended.processID);
  const game::BuildingProcessNet over{
      .buildingGUID = ended.buildingGUID, .processID = ended.processID, .status = game::BuildingProcessNet::kReady};
  player.Push("OnPlantOK", player.WithStock({{"process", job ? JobRecord(player, *job) : WriteNested(over)},
                                             {"status", int(plot->status)}}));
}

// TellOfCrops pushes all growing plots at the sign-in. A game that reconnects keeps the buildings that it knows, so it
// would not learn otherwise that a plot has begun to work.
void TellOfCrops(Player& player) {
  for (const Building& building : player.account.buildings) {
    if (const Timer* crop = FindCrop(player, building.buildingGUID)) TellOfPlot(player, *crop);
  }
}

WaitingSeed* FindWaiting(const Player& player, const std::string& plotGUID) {
  return FindIn(player.State<Seedbeds>().waiting,
                [&](const WaitingSeed& seed) { return seed.buildingGUID == plotGUID; });
}

Code TakeSeed(Player& player, const std::string& plotGUID, int itemID) {
  if (!player.design.Find<Seed>(itemID)) return Code::BadRequest;
  if (FindWaiting(player, plotGUID)) return kSeedIsWaiting;
  const ItemInfo seed{ItemType::Seed, itemID, 1};
  ReportItem(player, happened::kSown, seed, plotGUID);
  return player.Pay(seed);
}

Answer AddSeed(Player& player, const game::PlantAddSeedsRequest& request) {
  const Building* plot = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckWorkshop(plot, BuildType::VegetationPool); code != Code::Ok) return code;
  if (request.seeds.size() != 1) return Code::BadRequest;
  if (FindCrop(player, request.buildingGUID)) return kPlotIsGrowing;
  if (const Code code = TakeSeed(player, request.buildingGUID, request.seeds[0]); code != Code::Ok) return code;
  player.State<Seedbeds>().waiting.push_back({request.buildingGUID, request.seeds[0]});
  return player.WithStock({{"seeds", WriteNested(request.seeds)}});
}

// StartGrowing can be repeated: then it answers with the crop that already grows.
Answer StartGrowing(Player& player, const game::PlantSeedStartRequest& request) {
  Building* plot = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckIs(plot, BuildType::VegetationPool); code != Code::Ok) return code;
  if (const WaitingSeed* seed = FindWaiting(player, request.buildingGUID)) {
    Grow(player, *plot, {seed->itemID});
    std::erase_if(player.State<Seedbeds>().waiting,
                  [&](const auto& any) { return any.buildingGUID == request.buildingGUID; });
  }
  const Timer* job = FindCrop(player, request.buildingGUID);
  if (!job) return kNothingIsSown;
  return json::object{{"process", JobRecord(player, *job)}, {"status", int(plot->status)}};
}

// StartAllWaiting starts seeds that were paid for, in case the game has lost its line before it could start them.
void StartAllWaiting(Player& player, const Happening&) {
  for (const WaitingSeed& seed : std::exchange(player.State<Seedbeds>().waiting, {})) {
    if (Building* plot = player.FindBuilding(seed.buildingGUID)) Grow(player, *plot, {seed.itemID});
  }
}

Answer PlantPositions(Player& player, const game::PlantBody& request) {
  Building* plot = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckWorkshop(plot, BuildType::VegetationPool); code != Code::Ok) return code;
  json::array jobs;
  for (const auto& [position, itemID] : request.plants) {
    if (position < 1 || position > game::rules::kPlantingPositions) return Code::BadRequest;
    if (FindCrop(player, request.buildingGUID, position)) return kPlotIsGrowing;
    if (const Code code = TakeSeed(player, request.buildingGUID, itemID); code != Code::Ok) return code;
    const Seed& seed = player.design.Get<Seed>(itemID);
    const float seconds = float(seed.GrowTime) / std::max(1.f, player.LevelOf(*plot).TimeSavingRate);
    const Crop crop{itemID, game::rules::PickingsOf(seed)};  // all pickings at once, at the end
    jobs.push_back(JobRecord(player, StartCrop(player, kRipening, *plot, crop, int(seconds), position)));
  }
  return player.WithStock({{"building", WriteNested(*plot)}, {"processes", jobs}});
}

Answer CollectPositions(Player& player, const game::PlantCollect& request) {
  Building* plot = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckIs(plot, BuildType::VegetationPool); code != Code::Ok) return code;
  for (const int position : request.processes) {
    const Timer* job = position > 0 ? FindCrop(player, request.buildingGUID, position) : nullptr;
    if (!job) return kNothingIsSown;
    if (job->leftTime > 0) return kNotRipeYet;
    Crop crop = job->Carried<Crop>();
    CancelTimer(player, Timer(*job));
    GiveCrop(player, *plot, crop, game::rules::PickingsOf(player.design.Get<Seed>(crop.itemID)));
  }
  SetWorking(*plot, FindCrop(player, request.buildingGUID));
  return player.WithStock({{"buildingGUID", request.buildingGUID},
                           {"status", int(plot->status)},
                           {"processes", WriteNested(request.processes)}});
}

}  // namespace

FEATURE(Farm) {
  feature.Keeps<Seedbeds>();
  feature.Serves(AddSeed);
  feature.Serves(StartGrowing);
  feature.Serves(game::Plant::kRoute.route, PlantPositions);
  feature.Serves(CollectPositions);
  feature.Runs(kGrowing);
  feature.Runs(kRipening);
  feature.AtLogin(TellOfCrops);
  feature.Hears(happened::kLeft, StartAllWaiting);
  feature.Hears(happened::kCameBack, StartAllWaiting);
}

}  // namespace services
