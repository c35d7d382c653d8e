// One battle on one client: its entities, services, map and things. It needs no scene and no window, and several can
// live side by side; whatever asks for "the" battle gets the current one.
//   BattleWorld world(GameSceneID::PVP_Fuel_Hsp, match);
//   world.Start();
//   world.Reconcile(frame);
//   world.Hash().FirstDifference(other.Hash());
#pragma once

#include "game/battle/entities/Contexts.h"
#include "game/battle/lockstep/CommandTrees.h"
#include "game/battle/world/BattleStage.h"
#include "game/battle/world/Services.h"
#include "game/data/expeditions/RelayInfo.h"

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
  // Makes a battle the current one for a while. Outside all scopes that is the one made last.
  class Scope {
   public:
    explicit Scope(BattleWorld& world) : outer_(std::exchange(current_, &world)) {}
    Scope(const Scope&) = delete;
    ~Scope() { current_ = outer_.Get(); }

   private:
    Ref<BattleWorld> outer_;
  };

  // The match must outlive it. Services can be added or replaced until they are initialised.
  BattleWorld(GameSceneID scene, RelayInfo& record);
  ~BattleWorld() override;

  static BattleWorld& Current() { return current_ ? *current_ : ThrowNoBattle(); }
  static BattleWorld* CurrentIfAny() { return current_; }

  // The three steps of a start; a scene takes them one by one. The place is loaded only if there is no map yet.
  void Start();
  void LoadPlace();
  void LoadPlace(std::shared_ptr<const BattlePlace> loaded);
  void InitServices();
  void BuildSystems();  // makes the players and the monsters

  // One run of all systems. Whichever commands were set since the last one decide which pass it is.
  void Execute();
  // One tick of the truth.
  void Reconcile(OutputFrame frame);

  // Views and the prediction stay out of it.
  StateHash Hash();

  const GameSceneID sceneId;
  RelayInfo& match;
  std::shared_ptr<const BattlePlace> place;
  std::shared_ptr<GamePVPSceneData> sceneData;
  std::shared_ptr<PVPSceneMap> map;
  std::shared_ptr<SceneGoods> goods;
  Contexts contexts;
  GameServices services;
  BehaviorController_Lockstep asyncCtrl{true}, syncCtrl{false};  // the local player's tree; the robots'

  BattleStage* stage = &plainStage_;
  MatchReports reports;
  Signal<int> reconciled;  // after every tick of the truth, with its number

  // The engine's frame and real time, which only go into the views' anchors. Whoever drives the battle sets them.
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
