// What the server reports about producing buildings without a request: water, fuel and the signal tower's core.
#include "game/data/buildings/DispelInfo.h"
#include "game/data/buildings/TowerProduceInfo.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

// FileFuel also takes the pump's status, because no other message says that a pump has run dry, or that a request whose
// answer was lost has filled it.
void FileFuel(const DispelNet& fuel) {
  model::Dispel().AddDispelNetData(fuel.buildingGUID, fuel);
  const auto isSound = [](int status) {
    return status == int(BuildState::Normal) || status == int(BuildState::Making);
  };
  const auto pump = model::Buildings().Find(fuel.buildingGUID);
  if (pump && pump->status != fuel.status && isSound(pump->status) && isSound(fuel.status))
    SetStatus(*pump, fuel.status);
}

}  // namespace

NET_HANDLER(UpdatePumpOK, StopWithTip) {
  if (auto job = reply.Find<BuildingProcessNet>("process")) model::Buildings().UpdateProcess(*job);
  AnalysisResouce(reply);
  AnalysisItems(reply);
}

NET_HANDLER(UpdateFuel, StopWithTip) {
  for (const DispelNet& fuel : reply.Get<std::vector<DispelNet>>("fuels")) FileFuel(fuel);
}

NET_HANDLER(UpdateDispelFuel, StopWithTip) {
  if (reply.Has("buildingGUID")) FileFuel(reply.As<DispelNet>());
  TakeRadiationStatuses(reply.Get<std::vector<BuildingNet>>("buildings"));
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
