// Yard is a base scene while it runs: its ground, its camera, its music, and the building that the avatar stands at.
// BuildScene, which derives from it, brings it to life. All who live in the motel know the Yard only.
#pragma once

#include "engine/animation/ParticleSystem.h"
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

class Yard : public GameScene, public IBaseScene {
 public:
  BuildDiscPlayData discData;
  std::shared_ptr<GameBuildSceneData> sceneData;
  Ref<BuildSceneMap> buildMap;
  Ref<Object> oldMan;  // the avatar
  FIELDS(Yard, discData, sceneData, buildMap, oldMan, allTriggers_, currentTrigger_, showTrigger_, roleTrans_, parList_)

  static Yard* Current() { return LevelScene::Scene<Yard>(); }
  BuildCell* OfferedBuilding() const { return currentTrigger_.Get(); }
  // PlaceToUse is the first work point of the building from which no neighbour is nearly as near, because that one
  // might be offered. If there is none, it is the point from which the building leads by most.
  Vec3 PlaceToUse(BuildCell& building) const;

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

 protected:
  bool IsMotel() const { return IDExtensions::IsMainBuild(GSID()); }

  Ref<Object> roleTrans_;  // the figure that the camera returns to

 private:
  Routine ScanAfter(float delay);
  void Offer(BuildCell* cell);

  std::vector<Ref<BuildCell>> allTriggers_;  // the buildings whose trigger the avatar is inside
  Ref<BuildCell> currentTrigger_;
  bool showTrigger_ = false;
  Ref<IWindow> informedHud_;                  // the HUD that knows the offer; it may have been made anew since
  std::vector<Ref<ParticleSystem>> parList_;  // the notes that rise while music plays
};

}  // namespace game
