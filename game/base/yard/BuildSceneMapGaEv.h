// BuildSceneMapGaEv puts things on the motel's grid: its markers, a BuildCell for each building record, and the
// building that the player is placing or moving. The messages of BuildSceneBuilding drive it.
#pragma once

#include "game/base/yard/BuildCell.h"
#include "game/base/yard/BuildSceneMap.h"
#include "game/framework/MsgProcess.h"

namespace game {

class BuildSceneMapGaEv : public MsgProcess {
 public:
  using Building = std::shared_ptr<BuildingNet>;

  Ref<BuildSceneMap> map;  // all messages are ignored until it is set
  Ref<Object> sceneMapNodes;
  Ref<Object> sceneBuilding;
  Ref<BuildCell> currentConstruction;  // the building being placed or moved
  FIELDS(BuildSceneMapGaEv, map, sceneMapNodes, sceneBuilding, currentConstruction)

  // StartCreateNodeGO makes the markers of a grid of this size, a row in each frame, then posts AllMapReady.
  void StartCreateNodeGO(BuildSceneMap* grid, Int2 size);
  Routine CreateNodeGO(Int2 size);

  // LoadConstruction makes the BuildCell of one building in each frame, then posts AllBuildReady.
  Routine LoadConstruction(std::vector<Building> buildings);
  BuildCell* NewCell(const std::string& path);  // from the template at `path`, without a record or a place yet
  BuildCell* BuildCreateCell(const Building& building);
  void BuildResetCell(const Building& building, BuildCell* cell);
  // InitBuildNPC gives the heroes of the building's running job their orders again.
  void InitBuildNPC(const Building& building);
  // Remove frees the building's cells and destroys it, even while the player is moving it. `rescanDelay` seconds later
  // the walking grid is scanned anew.
  void Remove(BuildCell& cell, float rescanDelay);

  void ProcessEvent(MsgBase* msg) override;
  void OnCreated() override;

 private:
  Routine CreateRows(Int2 size);
  Routine CreateCells(std::vector<Building> buildings);
  void CreateMarker(GridNodeBuild& cell, const Object* marker);
  void OnLoad(const std::vector<Building>& buildings);
  void OnLevelUp(const Building& building);
  void OnRepair(const Building& building);
  void OnTear(const Building& building);

  // Placing a building: these are in Placement.cpp.
  void OnCreate(int type, Object* avatar);
  void OnSelect(BuildCell* cell);
  void OnMove(Int2 step);
  void OnRotate(int turns);
  void OnConfirm();
  void OnAnswer(const Building& answer);
  void OnCancel();
  void OnRefusal();
  void BeginPlacing(BuildCell& cell);
  void TestPlace();
  void ClearPlace();
  bool SendPlace() const;
  void PlaceForLesson();
  void EndPlacing();
  bool CanAdjust() const;

  double answerDue_ = 0;  // real time until which a confirmed place cannot be changed
};

}  // namespace game
