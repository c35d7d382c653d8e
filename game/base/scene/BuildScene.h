// BuildScene is the motel, or a lesson that plays in one. It comes to life in a fixed order, each step set off by a
// message:
//   the grid's markers (AllMapReady) -> a cell for every building (AllBuildReady) -> the figures (AllRequestOK).
// Only then is the scene entered. While it runs, it tells the HUD which building the avatar stands at.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "game/base/guests/simulator/MotelSimulationManager.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/yard/BuildCell.h"
#include "game/base/yard/BuildSceneMap.h"
#include "game/base/yard/GameBuildSceneData.h"
#include "game/net/handlers/BaseScene.h"
#include "game/scene/GameScene.h"

namespace game {

class IWindow;

struct BuildDiscPlayData {
  static constexpr int kFreeDisc = 1001;

  int id = kFreeDisc;
  std::string discName = "BGM_Free_1";
  float voluem = 1;
  FIELDS(BuildDiscPlayData, id, discName, voluem)
};

class BuildScene : public GameScene, public IBaseScene {
 public:
  BuildDiscPlayData discData;
  std::shared_ptr<GameBuildSceneData> sceneData;
  Ref<BuildSceneMap> buildMap;
  Ref<MotelSimulationManager> guestSimu;
  Ref<NpcMgr> npcMgr;
  Ref<Object> oldMan;         // the avatar
  bool adviceIsOpen = false;  // for scripts
  FIELDS(BuildScene, discData, sceneData, buildMap, guestSimu, npcMgr, oldMan, adviceIsOpen, allTriggers_,
         currentTrigger_, showTrigger_, roleTrans_, parList_)

  static BuildScene* Current() { return LevelScene::Scene<BuildScene>(); }
  BuildCell* OfferedBuilding() const { return currentTrigger_.Get(); }

  // Starting and leaving the scene, in BuildSceneStart.cpp.
  void OnCreated() override;
  void OnStarted() override;
  void InitialScenes();
  Routine WaitForAllBuildData(float waitTime, int waitNumber);
  void InitialCharacter();
  void InitialCamera(Object* man);
  void CreatePortal();
  void CreateStore();
  void AllRequestOK();
  void PVPBackLog();
  void EntryScene() override;
  void ExitScene() override;
  Doing Now() const override;  // depends on the stage of the night, then on a match being prepared
  void OnDestroyed() override;
  std::vector<MsgId> MessageID() const override;
  void Process(IMessage& message) override;

  // The building that the avatar stands at.
  void EnterBuildCell(BuildCell* cell);
  void ExitBuildCell(BuildCell* cell);
  void Update_BuildCell();
  void OnFrame() override { Update_BuildCell(); }

  void CameraRole();
  void CameraBuild(Object* trans);
  void UpdateBgm() override;
  BuildDiscPlayData& DiscData();

  // The grid that figures walk on. Without a grid, these functions return null, do nothing, and return false, kNoCell
  // and `position` itself.
  NavGrid* AStarGraph() const;
  void ScanAStar();
  void DelayScanAstar(float delayTime);
  bool CheckAStarPos(Vec3 pos) const;
  Int2 GetAStarNearest(Vec3 pos) const;
  Vec3 GetAStarRandomPos(Vec3 position, int radiusWidth, int radiusDepth) const;

  // For a lesson, which counts down its building's job without the server: BuildSceneLesson.cpp.
  void OnBuildOk();
  void ResetBuildGO(const std::shared_ptr<BuildingNet>& building);

 private:
  bool IsMotel() const { return IDExtensions::IsMainBuild(GSID()); }
  void CreateMap();
  void StartDay();
  Routine WaitForBuildings(float waitTime, int waitNumber);
  Routine ScanAfter(float delay);
  void Offer(BuildCell* cell);
  void FinishLessonBuilding(const std::shared_ptr<BuildingNet>& building);

  std::vector<Ref<BuildCell>> allTriggers_;  // the buildings whose trigger the avatar is inside
  Ref<BuildCell> currentTrigger_;
  bool showTrigger_ = false;
  Ref<IWindow> informedHud_;                  // the HUD that knows the offer; it may have been made anew since
  Ref<Object> roleTrans_;                     // the figure that the camera returns to
  std::vector<Ref<ParticleSystem>> parList_;  // the notes that rise while music plays
};

}  // namespace game
