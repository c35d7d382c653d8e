// OffLineScene is the scene of a stop, which is an outing of its own or part of a drive. It creates the hero, prepares
// the HUD, and reports the end to the server, whose answer leads on. Started by itself, without an outing, the scene
// begins again when it ends.
#pragma once

#include "game/offline/Names.h"
#include "game/scene/GameScene.h"

namespace game::offline {

struct GameOffLineSceneData {
  Vec3 cameraOutdoorOffset{-0.83f, 8.39f, -5.39f}, cameraOutdoorRotation{53, 8.5f, 0};
  float cameraOutdoorSpeed = 9;
  Vec3 cameraIndoorOffset{0, 9, -5}, cameraIndoorRotation{60, 0, 0};
  float cameraIndoorSpeed = 9;
  Vec3 playerPositions{};
  float maxWeight = 8000;
  float pV1 = 1, pV2 = 1, pV3 = 1, pV4 = 1, pV5 = 1;  // the NPCs' strength at each stop of a drive
  FIELDS(GameOffLineSceneData, cameraOutdoorOffset, cameraOutdoorRotation, cameraOutdoorSpeed, cameraIndoorOffset,
         cameraIndoorRotation, cameraIndoorSpeed, playerPositions, maxWeight, pV1, pV2, pV3, pV4, pV5)

  float FactorAt(int pointID) const;
};

class OffLineScene : public GameScene {
 public:
  static constexpr const char* kBornTag = "OffLineBornPos";
  // Why a stop ends. Only kLeftByExit brings the bag home.
  static constexpr int kLeftByExit = 1, kDied = 2, kGivenUp = 3;

  // Three pairs of a group and the number of NPCs in it. NPCs spread their checks over frames in groups of five.
  int checkNum = 0, reciveNum = 0, triggerCheck = 0, triggerNum = 0, npcAiUpdate = 0, npcNum = 0;
  std::shared_ptr<DungeonHeroNet> roleNet;
  bool simpleModel = false;
  std::vector<Ref<Object>> goods;  // the boxes
  Ref<Object> player;
  Ref<PlayerOffLineView> playerView;
  std::shared_ptr<GameOffLineSceneData> sceneData;
  Vec3 offset;                  // added to the place of what is dropped
  Ref<BoxCollectionUnit> sack;  // the sack that the hero has laid down last
  FIELDS(OffLineScene, checkNum, reciveNum, triggerCheck, triggerNum, npcAiUpdate, npcNum, roleNet, simpleModel, goods,
         player, playerView, sceneData, offset, sack)

  static OffLineScene* Current() { return LevelScene::Scene<OffLineScene>(); }

  int CHECKNUM();
  int TRIGGERNUM();
  int NPCAIUPDATE();
  void DeadNpc();
  void DeadCheck();
  void DeadNUM();
  void DeadAi();

  // Each DropItem makes one box, from "BoxCollect" or from the given template. If there is no template, it makes none.
  void DropItem(Object* place, int id);
  void DropItem(Vec3 position, Quat rotation, int id);
  void DropItem(Object* place, INpcContent* content);
  void DropItem(Object* box, Object* place, int id);
  void DropItem(Object* box, Vec3 position, Quat rotation);
  void DropItem(Object* box, Object* place, INpcContent* content);
  // LayDown moves a stack from the bag to the hero's feet. What the hero lays down at one place goes into one sack.
  void LayDown(const ItemInfo& stack);

  // Only the first call of CloseScene counts. From then on the hero neither acts nor suffers.
  void CloseScene(int reason);
  // KeepFinds keeps the hero's finds on disk, in case the game is closed or killed during the stop.
  void KeepFinds();
  bool IsClosed() const { return closed_; }
  Doing Now() const override;
  void BackScene() override;

  void SimpleModel();
  void InitScene_Start();
  void InitScene_Finish();
  void SetSearchRoomRandomRule();
  void OnBattaleStart();

  std::vector<MsgId> MessageID() const override;
  void Process(IMessage& message) override;
  void EntryScene() override;
  void ExitScene() override;
  void OnCreated() override;
  void OnStarted() override;
  void OnQuitting() override;

 private:
  void GiveUp();
  void CreateHero();
  void KeepResultOf(int reason);
  Routine WatchTheBag();
  Routine Report(int reason);
  Routine BeginAgain();

  void EnterOnceReady();

  bool closed_ = false, hasFallen_ = false;
  bool isStaged_ = false, isPrepared_ = false;
};

// OffLineMapScene lies between the stops of a drive. It has the window of the road map, and nothing else.
class OffLineMapScene : public GameScene {
 public:
  FIELDS(OffLineMapScene)

  void AllRequestOK();
  void InitialScenes();

  Doing Now() const override;
  void EntryScene() override;
  void ExitScene() override;
  void BackScene() override;
  void OnStarted() override;
};

}  // namespace game::offline
