#include "game/battle/world/BattleWorld.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/rules/SafeZones.h"
#include "game/battle/systems/GameSystems.h"

namespace game {

BattleWorld::BattleWorld(GameSceneID place, RelayInfo& record) : sceneId(place), match(record) {
  current_ = this;
  services.table.relayInfo = &match;
  if (IDExtensions::IsPharosPVP(place) || place == GameSceneID::TrainStation_PVE_Teach)
    services.AddService<WorldLogicPharosService>();
  if (IDExtensions::IsZPharosPVP(place)) services.AddService<WorldLogicZPharosService>();
}

// However far the start got.
BattleWorld::~BattleWorld() {
  BattleWorld* outer = std::exchange(current_, this);
  Guarded("the end of a battle", [this] {
    if (systems_) {
      systems_->DeactivateReactiveSystems();
      systems_->TearDown();
    }
    if (servicesInitialised_) services.TearDown();
  });
  systems_.reset();
  contexts.Reset();
  goods.reset();
  current_ = outer == this ? nullptr : outer;
}

BattleWorld& BattleWorld::ThrowNoBattle() {
  throw std::logic_error("there is no battle");
}

void BattleWorld::Start() {
  if (!map) LoadPlace();
  InitServices();
  BuildSystems();
}

void BattleWorld::LoadPlace() {
  throw std::runtime_error(fmt::format("there is no plan of {}", EnumName(sceneId)));
}

void BattleWorld::InitServices() {
  const Scope scope(*this);
  servicesInitialised_ = true;
  services.Initialize();
}

void BattleWorld::BuildSystems() {
  const Scope scope(*this);
  systems_ = std::make_unique<GameSystems>(contexts);
  systems_->Initialize();
}

void BattleWorld::Execute() {
  const Scope scope(*this);
  systems_->Run();
}

void BattleWorld::Reconcile(OutputFrame frame) {
  const Scope scope(*this);
  const int number = frame.frameNum;
  Service<FrameService>().OutputFrame(std::move(frame));
  Execute();
  reconciled.Raise(number);
}

StateHash BattleWorld::Hash() {
  const Scope scope(*this);
  StateHash hash;
  for (const IService* service : services.GetAllServices()) service->Hash(hash);
  hash.Section("things");
  goods->Hash(hash);
  hash.Section("cells");
  for (const CellGrid& grid : map->allMap)
    for (const auto& cell : grid.cells) hash.Add(static_cast<const GridNodePVP&>(*cell).type);
  return hash;
}

}  // namespace game
