// The base of every scene that shows a battle. It owns the battle's world and walks its start: services and transport,
// map, players and monsters, camera and HUD, and at last the running loop.
#pragma once

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/LockstepLauncher.h"
#include "game/battle/vision/FOVCenter.h"
#include "game/scene/GameScene.h"

namespace game {

// Whoever speaks to the relay says PROVIDES, and puts its transport on the object.
class IRelayTransportMaker {
 public:
  virtual ~IRelayTransportMaker() = default;
  virtual INetworkService& AddTransport(Object& holder) = 0;
  // For a match that could not start, with or without a transport: leaves the room and ends the hero's mission.
  virtual void AbandonMatch() = 0;
};

class LockstepScene : public GameScene, public BattleStage {
 public:
  bool simpleModel = false;  // plays its sample instead of the match
  bool sceneReady = false;
  float playBackTime = 4;  // seconds in grey after the local player's death
  bool showPlayBack = false;
  Ref<Object> controller;  // the parent of all figures
  Ref<LockstepController> lockstep;
  Ref<FOVCenter> fov;  // the fog of war, where the scene has laid it: FOVCenter::Cover
  FIELDS(LockstepScene, simpleModel, sceneReady, playBackTime, showPlayBack, controller, lockstep, fov)

  BattleWorld& world() const;

  void EntryScene() override;  // nothing: the scene is entered when the loop starts
  std::vector<MsgId> MessageID() const override;
  void Process(IMessage& message) override;

  void SyncSystem(const SystemInputs& infos) override;
  void SyncSystem_BuyItem(const BuyItemInfo& info) override;
  void FovTarget(Object* figure) override;
  void Attack_PlayerToPlayer(PlayerEntity& sender, PlayerEntity& reciver) override;
  void OnNetPlayerDead(int deadNr, int deadRe) override;
  void OnNetGameOver() override;
  void LeaveFor(GameSceneID next) override { ToScene(next); }
  using GameScene::ToScene;
  void ToScene(int target_id) override;

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;

 protected:
  bool HasWorld() const { return world_ != nullptr; }
  // The steps of the start, in their order. Whoever overrides one calls it.
  virtual void SimpleModel();
  virtual void InitServices();
  virtual void InitScene_Start();
  virtual void OnMapReady();
  virtual void OnThingReady();
  virtual void OnSceneReady_OK();
  virtual void OnSceneReady_Error();
  virtual void InitScene_Finish();
  void LockstepReady();
  virtual void ClearServices();

  void ShowClocks(bool withFuel);  // on the strip that most matches have
  void AnnounceMatch() const;      // to the panels of clock, batteries, zone and maps
  void ApplyCamera(bool indoors);
  Object* MainFigure() const;

 private:
  void InitialLockstep();
  Routine WaitForSceneReady(float waitTime, int waitNumber);
  Routine PlayBackDeath(int overReason);
  void RelayGameOver(int over);

  std::unique_ptr<BattleWorld> world_;
};

}  // namespace game
