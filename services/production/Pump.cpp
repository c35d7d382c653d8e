// The water pumps. Each burns the fuel in its tank step by step, and the water goes straight into the stores.
#include "game/data/rules/Strength.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/net/requests/FieldRequests.h"
#include "services/motel/Notices.h"
#include "services/production/Producing.h"

namespace services {
namespace {

constexpr Code kTankIsFull{14801};

struct PumpTank {
  std::string buildingGUID{};
  int fuel = 0, totalWater = 0, waterOfTank = 0;
  float fraction = 0;
  FIELDS(PumpTank, buildingGUID, fuel, totalWater, waterOfTank, fraction)
};

struct PumpTanks {
  std::vector<PumpTank> tanks{};
  FIELDS(PumpTanks, tanks)
};

PumpTank& TankOf(Player& player, const Building& pump) {
  std::vector<PumpTank>& tanks = player.State<PumpTanks>().tanks;
  PumpTank* known = FindIn(tanks, [&](const PumpTank& tank) { return tank.buildingGUID == pump.buildingGUID; });
  return known ? *known : tanks.emplace_back(PumpTank{pump.buildingGUID});
}

json::object TankRecord(Player& player, const Building& pump) {
  const PumpTank& tank = TankOf(player, pump);
  return {{"buildingGUID", pump.buildingGUID},
          {"fuel", tank.fuel},
          {"status", int(pump.status)},
          {"totalWater", tank.totalWater}};
}

void PumpAStep(Player& player, const Timer& ended);

constexpr TimerKind kPumping{.name = "Pumping", .eventType = 28, .isProducing = true, .ends = PumpAStep};

void KeepPumping(Player& player, Building& pump) {
  const bool hasFuel = TankOf(player, pump).fuel > 0;
  SetWorking(pump, hasFuel);
  if (!hasFuel || FindTimer(player, kPumping, pump.buildingGUID)) return;
  const int seconds = player.design.Get<game::BuildingLvSpecialFix>(pump.buildingLvID).ProductWaterTimeInterval;
  StartTimer(player, kPumping, seconds, {.buildingGUID = pump.buildingGUID});
}

void PumpAStep(Player& player, const Timer& ended) {
  Building& pump = *player.FindBuilding(ended.buildingGUID);
  PumpTank& tank = TankOf(player, pump);
  const int appetite = player.design.Get<game::BuildingLvSpecialFix>(pump.buildingLvID).ProductWaterConsumeFuel;
  const int burnt = std::min(tank.fuel, std::max(1, appetite));
  const float flow = game::rules::StrengthEffect(player.design.Get<game::OfflineBuildingFixedData>(pump.buildingID),
                                                 pump.enhanceLevel, pump.enhanceValue);
  const int water = WholeOf(float(burnt * player.LevelOf(pump).ProductSpeed) * flow, tank.fraction);
  tank.fuel -= burnt;
  tank.totalWater += water;
  tank.waterOfTank += water;
  player.Give(Water(water));
  if (tank.fuel == 0) Notify(player, Notice::WaterPumpOK, {std::exchange(tank.waterOfTank, 0)});
  KeepPumping(player, pump);
  player.Push("OnUpdateDispelFuel", TankRecord(player, pump));
}

// FillTank takes payment for the missing fuel only.
Answer FillTank(Player& player, const game::AddFuel& request) {
  Building* pump = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckWorkshop(pump, BuildType::WaterPump); code != Code::Ok) return code;
  const int room =
      player.design.Get<game::BuildingLvSpecialFix>(pump->buildingLvID).MaxFuel - TankOf(player, *pump).fuel;
  if (room < 1) return kTankIsFull;
  if (const Code code = player.Pay(Fuel(room)); code != Code::Ok) return code;
  TankOf(player, *pump).fuel += room;
  KeepPumping(player, *pump);
  player.Report(happened::kRefuelled, *pump, room);
  return player.WithStock(TankRecord(player, *pump));
}

// PushTanks sends all tanks, because the game takes a pump without a record for a full one. A pump has no tank while it
// is being built.
void PushTanks(Player& player) {
  json::array records;
  for (const Building& building : player.account.buildings) {
    if (building.Is(BuildType::WaterPump) && building.Finished()) records.push_back(TankRecord(player, building));
  }
  player.Push("OnUpdateFuel", {{"fuels", records}});
}

void TellOfNewPump(Player& player, const Happening& built) {
  if (BuildType(built.id) == BuildType::WaterPump) PushTanks(player);
}

void EmptyTank(Player& player, const Happening& tearing) {
  std::vector<PumpTank>& tanks = player.State<PumpTanks>().tanks;
  const auto isTorn = [&](const PumpTank& tank) { return tank.buildingGUID == tearing.buildingGUID; };
  if (const PumpTank* tank = FindIn(tanks, isTorn)) player.Give(Fuel(tank->fuel));
  std::erase_if(tanks, isTorn);
}

}  // namespace

FEATURE(Pump) {
  feature.Keeps<PumpTanks>();
  feature.Serves(FillTank);
  feature.Runs(kPumping);
  feature.AtLogin(PushTanks);
  feature.Hears(happened::kBuilt, TellOfNewPump);
  feature.Hears(happened::kTornDown, EmptyTank);
}

}  // namespace services
