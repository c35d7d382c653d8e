// What the producing buildings report by themselves: crops, water, fuel and the signal tower's core.
#include "game/data/buildings/DispelInfo.h"
#include "game/data/buildings/TowerProduceInfo.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

void FileJob(const JsonObject& reply) {
  if (auto job = reply.Find<BuildingProcessNet>("process")) model::Buildings().UpdateProcess(*job);
}

void FileFuel(const DispelNet& fuel) {
  model::Dispel().AddDispelNetData(fuel.buildingGUID, fuel);
}

}  // namespace

NET_HANDLER(UpdateOnPlantOK, Silent) {
  FileJob(reply);
  AnalysisItems(reply);
}

NET_HANDLER(UpdatePumpOK, StopWithTip) {
  FileJob(reply);
  AnalysisResouce(reply);
  AnalysisItems(reply);
}

NET_HANDLER(UpdateFuel, StopWithTip) {
  for (const DispelNet& fuel : reply.Get<std::vector<DispelNet>>("fuels")) FileFuel(fuel);
}

NET_HANDLER(UpdateDispelFuel, StopWithTip) {
  if (reply.Has("buildingGUID")) FileFuel(reply.As<DispelNet>());
  for (const BuildingNet& record : reply.Get<std::vector<BuildingNet>>("buildings"))
    if (auto building = model::Buildings().Find(record.buildingGUID))
      building->radiationStatus = record.radiationStatus;
  Post(UIFuelDevice::Update);
}

NET_HANDLER(UpdateTowerCore, StopWithTip) {
  auto core = reply.Find<TowerCoreNet>("core");
  if (!core) return;
  model::Tower().currCore = core;
  model::Tower().recordTime = true;
}

NET_HANDLER(UpdateTowerFuel, Untested) {
  Log::Info("OnUpdateTowerFuel {}", reply.ToString());
}

}  // namespace game
