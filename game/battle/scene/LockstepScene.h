// LockstepScene is the base of every scene that shows a battle. It owns the BattleWorld and takes the steps of its
// start: services and transport, map, players and monsters, camera and HUD, and at last the running loop.
#pragma once

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/LockstepLauncher.h"
#include "game/battle/vision/FOVCenter.h"
#include "game/data/GameData.h"
#include "game/data/tables/TxT.h"
#include "game/scene/GameScene.h"

namespace game {

class LockstepScene : public GameScene, public BattleStage {
 public:
  bool simpleModel = false;  // the scene plays its sample instead of the match
  bool sceneReady = false;
  float playBackTime = 4;  // seconds in grey after the local player's death
  bool showPlayBack = false;
  Ref<Object> controller;  // the parent of all figures
  Ref<LockstepController> lockstep;
  Ref<FOVCenter> fov;  // the fog of war, if the scene has laid it by FOVCenter::Cover
  FIELDS(LockstepScene, simpleModel, sceneReady, playBackTime, showPlayBack, controller, lockstep, fov)

  BattleWorld& world() const;

  void EntryScene() override;  // does nothing here: the scene is entered when the loop starts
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
  void OnFrame() override;
  void OnDestroyed() override;

 protected:
  bool HasWorld() const { return world_ != nullptr; }
  // The steps of the start, in their order. An override must call the base's function.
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

  void ShowClocks(bool withFuel);  // shows them on the strip that most matches have
  void AnnounceMatch() const;      // tells the panels of clock, batteries, zone and maps
  // WatchTheWayOut is for each tick in which the player may leave the place: it stops a player who is led to an exit
  // one step before it, and tells what that step does. A hunted hero is asked where time stands still for a question.
  // WhatTheStepDoes gets the exit's index among those of the scene's data.
  void WatchTheWayOut();
  virtual TxT WhatTheStepDoes(size_t exit) const;
  void ApplyCamera(bool indoors);
  void KeepLookInside(bool indoors) const;
  Rect Stray() const;
  Object* MainFigure() const;

 private:
  void InitialLockstep();
  void AskToLeave(TxT whatTheStepDoes);
  std::optional<size_t> ExitAhead() const;  // null also if thorns still close it
  Routine WaitForSceneReady(float waitTime, int waitNumber);
  Routine PlayBackDeath(int overReason);
  void RelayGameOver(int over);

  std::shared_ptr<DynamicData> model_;  // has the match record, which world_ refers to until the scene ends
  std::unique_ptr<BattleWorld> world_;
};

}  // namespace game
