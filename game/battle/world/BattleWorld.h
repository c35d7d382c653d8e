// BattleWorld is one battle on one client: its entities, services, map and things. It needs no scene and no window, and
// several can live side by side; Current() is the one that code without a BattleWorld at hand works on.
//   BattleWorld world(GameSceneID::PVP_Fuel_Hsp, match);
//   world.Start();
//   world.Reconcile(frame);
//   world.Hash().FirstDifference(other.Hash());
#pragma once

#include "game/battle/entities/Contexts.h"
#include "game/battle/lockstep/CommandTrees.h"
#include "game/battle/world/BattleStage.h"
#include "game/battle/world/Services.h"
#include "game/data/outings/RelayInfo.h"

namespace engine {
class System;
}

namespace game {

class PVPSceneMap;
class SceneGoods;
struct BattlePlace;
struct GamePVPSceneData;

class BattleWorld : public Entry {
 public:
  // A Scope makes a battle the current one for as long as the Scope lives. Outside all Scopes, the battle made last is
  // current.
  class Scope {
   public:
    explicit Scope(BattleWorld& world) : outer_(std::exchange(current_, &world)) {}
    Scope(const Scope&) = delete;
    ~Scope() { current_ = outer_.Get(); }

   private:
    Ref<BattleWorld> outer_;
  };

  // `record` is the match, which must outlive the battle. Services can be added or replaced until InitServices.
  BattleWorld(GameSceneID scene, RelayInfo& record);
  ~BattleWorld() override;

  static BattleWorld& Current() { return current_ ? *current_ : ThrowNoBattle(); }
  static BattleWorld* CurrentIfAny() { return current_; }

  // Start takes three steps: LoadPlace (unless there is a map already), InitServices and BuildSystems. A scene takes
  // them one by one.
  void Start();
  void LoadPlace();
  void LoadPlace(std::shared_ptr<const BattlePlace> loaded);
  void InitServices();
  void BuildSystems();  // makes the players and the monsters

  // Execute runs all systems once. The commands that were set since the last run decide whether it is a prediction or
  // the truth.
  void Execute();
  // Reconcile carries out one tick of the truth.
  void Reconcile(OutputFrame frame);

  // Hash leaves out the views and the prediction, in which clients differ.
  StateHash Hash();

  const GameSceneID sceneId;
  RelayInfo& match;
  std::shared_ptr<const BattlePlace> place;
  std::shared_ptr<GamePVPSceneData> sceneData;
  std::shared_ptr<PVPSceneMap> map;
  std::shared_ptr<SceneGoods> goods;
  Contexts contexts;
  GameServices services;
  BehaviorController_Lockstep asyncCtrl{true}, syncCtrl{false};  // for the local player's tree, and for the robots'

  BattleStage* stage = &plainStage_;
  MatchReports reports;
  Signal<int> reconciled;  // after every tick of the truth, with its number

  // The engine's frame and real time, which only go into the views' anchors. LockstepLauncher sets them.
  int shownFrame = 0;
  float shownTime = 0;

  FIELDS(BattleWorld, contexts, services, asyncCtrl, syncCtrl)

 private:
  [[noreturn]] static BattleWorld& ThrowNoBattle();
  static inline BattleWorld* current_ = nullptr;

  BattleStage plainStage_;
  std::unique_ptr<System> systems_;
  bool servicesInitialised_ = false;
};

}  // namespace game
