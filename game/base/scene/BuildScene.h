// BuildScene is the motel, or a lesson that plays in one. It comes to life in a fixed order, each step set off by a
// message:
//   the grid's markers (AllMapReady) -> a cell for every building (AllBuildReady) -> the figures (AllRequestOK).
// Only then is the scene entered. While it runs, it is a Yard.
#pragma once

#include "game/base/heroes/NpcMgr.h"
#include "game/base/yard/Yard.h"

namespace game {

class BuildScene : public Yard {
 public:
  Ref<Component> guestSimu;  // MotelSimulationManager, for scripts
  Ref<NpcMgr> npcMgr;
  bool adviceIsOpen = false;  // for scripts
  FIELDS(BuildScene, guestSimu, npcMgr, adviceIsOpen)

  static BuildScene* Current() { return LevelScene::Scene<BuildScene>(); }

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

  // For a lesson, which counts down its building's job without the server: BuildSceneLesson.cpp.
  void OnBuildOk();
  void ResetBuildGO(const std::shared_ptr<BuildingNet>& building);

 private:
  void CreateMap();
  void StartDay();
  Routine WaitForBuildings(float waitTime, int waitNumber);
  void FinishLessonBuilding(const std::shared_ptr<BuildingNet>& building);
};

}  // namespace game
