// Puts things on the motel's grid: its markers, a BuildCell for each building record, and the building that the player
// is placing or moving. It is driven by the messages of BuildSceneBuilding.
#pragma once

#include "game/base/building/BuildCell.h"
#include "game/base/grid/BuildSceneMap.h"
#include "game/framework/MsgProcess.h"

namespace game {

class BuildSceneMapGaEv : public MsgProcess {
 public:
  using Building = std::shared_ptr<BuildingNet>;

  Ref<BuildSceneMap> map;  // until it is set, all messages are ignored
  Ref<Object> sceneMapNodes;
  Ref<Object> sceneBuilding;
  Ref<BuildCell> currentConstruction;  // the building under placement
  FIELDS(BuildSceneMapGaEv, map, sceneMapNodes, sceneBuilding, currentConstruction)

  // Makes the markers of a grid of this size, a row in each frame, then posts AllMapReady.
  void StartCreateNodeGO(BuildSceneMap* grid, Int2 size);
  Routine CreateNodeGO(Int2 size);

  // Makes a cell in each frame, then posts AllBuildReady.
  Routine LoadConstruction(std::vector<Building> buildings);
  BuildCell* NewCell(const std::string& path);  // from that template, as yet without a record or a place
  BuildCell* BuildCreateCell(const Building& building);
  void BuildResetCell(const Building& building, BuildCell* cell);
  // Gives the heroes of a running job their orders again.
  void InitBuildNPC(const Building& building);
  // Frees its cells and destroys it, also from under the player's hand. The walking grid follows after so many seconds.
  void Remove(BuildCell& cell, float rescanDelay);

  void ProcessEvent(MsgBase* msg) override;
  void OnCreated() override;

 private:
  using Suits = bool (*)(const BuildSceneMap& map, const BuildCell& cell);

  Routine CreateRows(Int2 size);
  Routine CreateCells(std::vector<Building> buildings);
  void CreateMarker(GridNodeBuild& cell, const Object* marker);
  void OnLoad(const std::vector<Building>& buildings);
  void OnLevelUp(const Building& building);
  void OnRepair(const Building& building);
  void OnTear(const Building& building);

  // Placing: Placement.cpp.
  void OnCreate(int type, Object* avatar);
  void OnSelect(BuildCell* cell);
  void OnMove(Int2 step);
  void OnRotate(int turns);
  void OnConfirm();
  void OnAnswer(const Building& answer);
  void OnCancel();
  void OnRefusal();
  void MoveToRoomNear(BuildCell& cell, Int2 node) const;
  bool MovesToRoomNear(BuildCell& cell, Int2 node, bool onCleanLand) const;
  bool MovesToRoomNear(BuildCell& cell, Int2 node, bool onCleanLand, Suits suits) const;
  void BeginPlacing(BuildCell& cell);
  void TestPlace();
  void ClearPlace();
  bool SendPlace() const;
  void PlaceForLesson();
  void EndPlacing();
  bool CanAdjust() const;

  double answerDue_ = 0;  // real time; until then a confirmed place stays as it is
};

}  // namespace game
