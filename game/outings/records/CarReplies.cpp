// The server's messages about the car and the work on it.
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

// EndUpgrade frees the car's building and the hero who has worked on it.
void EndUpgrade(const std::shared_ptr<BuildingNet>& car) {
  ClearHeroAttribute(*car, 1);
  car->status = int(BuildState::Normal);
  if (IBuildingFigure* figure = car->BuildGO()) {
    figure->SetState(BuildState::Normal);
    Post(UIBuildInfo::UpdateShow, car);
  }
}

}  // namespace

NET_HANDLER(CarUpdateReponse, StopWithTip) {
  model::Dungeon().UpdateCarData(reply.Require<CarNet>("car"));
  Post(UIRoleStatePanel::Show);
  AnalysisItems(reply);
  AnalysisResouce(reply);
}

NET_HANDLER(OnCarUpgradeOK, StopWithTip) {
  if (const auto car = model::Buildings().Find(model::Dungeon().carData.CarGUID)) EndUpgrade(car);
  model::Dungeon().UpdateCarData(reply.Require<CarNet>("car"));
  model::Dungeon().CleanCarProgress({});
}

}  // namespace game
