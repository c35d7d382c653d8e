/*
 * Builds, runs and takes down one battle. The place and map come first, then the services, then
 * the things that draw on them, and last the systems. Each step after loading opens a Scope,
 * because services and systems find their battle through Current(). A tick of the truth goes to
 * the FrameService, the systems run on it, and `reconciled` is raised.
 */
#include "game/battle/world/BattleWorld.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/rules/SafeZones.h"
#include "game/battle/systems/GameSystems.h"

namespace game {
namespace {

struct ForMaps {
  // Scripts may ask while no battle exists, and then get null instead of the exception that
  // Current() throws.
  static PVPSceneMap* get_map() {
    const BattleWorld* world = BattleWorld::CurrentIfAny();
    return world ? world->map.get() : nullptr;
  }
};

const bool kMapExposed = script::Expose<&ForMaps::get_map>("PVPSceneMap");

}  // namespace

BattleWorld::BattleWorld(GameSceneID scene, RelayInfo& record) : sceneId(scene), match(record) {
  // From here on Current() answers with this battle, also for the services constructed below.
  current_ = this;
  services.table.relayInfo = &match;
  if (IDExtensions::IsPharosPVP(scene) || scene == GameSceneID::TrainStation_PVE_Teach)
    services.AddService<WorldLogicPharosService>();
  if (IDExtensions::IsZPharosPVP(scene)) services.AddService<WorldLogicZPharosService>();
}

// The destructor also clears up after a start that failed halfway.
BattleWorld::~BattleWorld() {
  // The teardown must find this battle as the current one. Afterwards the battle that was current
  // returns, or none if it was this one.
  BattleWorld* outer = std::exchange(current_, this);
  Guarded("the end of a battle", [this] {
    if (systems_) {
      systems_->DeactivateReactiveSystems();
      systems_->TearDown();
    }
    if (servicesInitialised_) services.TearDown();
  });
  // The systems were built on the contexts, so they go first.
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
  LoadPlace(BattlePlace::Load(sceneId));
}

// LoadPlace leaves the things to InitServices, because containers draw on the match's chance.
void BattleWorld::LoadPlace(std::shared_ptr<const BattlePlace> loaded) {
  place = std::move(loaded);
  sceneData = std::make_shared<GamePVPSceneData>(place->sceneData);
  map = std::make_shared<PVPSceneMap>();
  map->Load(place->map);
  map->RegistWaypoints(place->routes);
  goods = std::make_shared<SceneGoods>(place->name);
  // The loader holds its own share of the place, so the files stay available as long as it does.
  goods->loader = [from = place](const std::string&, const std::string& path) { return from->File(path); };
  map->SetGoods(goods.get());
}

void BattleWorld::InitServices() {
  const Scope scope(*this);
  // Set before Initialize, so that the destructor also tears down services whose start failed
  // halfway.
  servicesInitialised_ = true;
  services.Initialize();
  goods->Attach(SceneGoodsType::Character);
  goods->AttachThings(*map, {});
}

void BattleWorld::BuildSystems() {
  const Scope scope(*this);
  // The systems are stored before they are initialised, so the destructor can take them down if
  // that fails.
  systems_ = std::make_unique<GameSystems>(contexts);
  systems_->Initialize();
}

void BattleWorld::Execute() {
  const Scope scope(*this);
  systems_->Run();
}

void BattleWorld::Reconcile(OutputFrame frame) {
  const Scope scope(*this);
  // Read now, because the frame is moved away on the next line.
  const int number = frame.frameNum;
  Service<FrameService>().OutputFrame(std::move(frame));
  Execute();
  // Still inside the Scope, so listeners see this battle as the current one.
  reconciled.Raise(number);
}

StateHash BattleWorld::Hash() {
  const Scope scope(*this);
  StateHash hash;
  // The order is part of the hash: services go in the order of their registration, then the
  // things, then the cells.
  for (const IService* service : services.GetAllServices()) service->Hash(hash);
  hash.Section("things");
  goods->Hash(hash);
  hash.Section("cells");
  for (const CellGrid& grid : map->allMap)
    for (const auto& cell : grid.cells) hash.Add(static_cast<const GridNodePVP&>(*cell).type);
  return hash;
}

}  // namespace game
