// One building as it stands in the motel: it shows its record's state, knows its place on the grid and where heroes
// work at it, and tells the scene when the avatar comes near. It reads its record and never changes it.
#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Int2.h"
#include "engine/physics/Collider.h"
#include "game/base/building/BuildBars.h"
#include "game/data/buildings/BuildingNet.h"

namespace game {

class GameTrigger;
struct BuildingFix;
struct BuildingLvSpecialFix;
struct DispelNet;

// The cells that a building covers, as BuildSceneMap counts them.
struct Footprint {
  Int2 center{};
  Int2 width{};
  Int2 depth{};
};

// Lets a bed of a farm plot show what grows there; the farm PROVIDES it.
struct ICrops {
  virtual ~ICrops() = default;
  virtual void GrowIn(Object& bed, const std::shared_ptr<BuildingNet>& plot) = 0;
};

class BuildCell : public Component, public IBuildingFigure, public IProgressBar, public IWaterPump {
 public:
  BuildType buildingID{};
  bool needPurifyLand = false;
  Int2 width, depth;   // the footprint's offsets, before turning
  int rotateRate = 0;  // quarter turns
  Int2 node;
  Ref<Collider> cellCollider;  // bars and markers hang over it
  Signal<> TimerAction_SecondReal;
  float waterUsedTime = 0;
  float cacheTime = 0;  // real seconds that its clock owes
  FIELDS(BuildCell, m_build, state_, buildingID, needPurifyLand, width, depth, rotateRate, node, cellCollider,
         waterUsedTime, cacheTime)

  static BuildCell* Of(const BuildingNet& building) { return static_cast<BuildCell*>(building.BuildGO()); }
  // Without a level, the type's own template.
  static std::string TemplatePath(const BuildingFix& type, const BuildingLvFix* level);

  // None for the preview of a new building. The first record stays: another level needs another cell.
  std::shared_ptr<BuildingNet> Build() const;
  void SetBuild(const std::shared_ptr<BuildingNet>& building);
  BuildState State() const override;
  void SetState(BuildState state) override;

  // Its place on the grid.
  void TakeType(const BuildingFix& type);
  void MoveTo(Int2 cell);
  void Turn(int quarters);
  Footprint TurnedFootprint() const;
  void Occupy(const std::string& guid);
  void Release();
  void TakePlaceOf(const BuildCell& old);
  void RemoveFromBase() override;

  // A purifier cleans the land around it, and may not be torn down while others are busy on that land.
  void SetDispelRange(int buildingLvID);
  void ShowPlan(bool shown);  // while it is being moved: what it will cover and clean
  bool CanTear() const;

  // Without such a child, the building's own position twice.
  FigurePoint GetWorkPoint(int workIndex) override;
  FigurePoint GetUsePoint(int workIndex) override;
  FigurePoint GetActPoint(int workIndex) override;

  Vec3 ScreenPoint() const override;
  float Progress() const override;
  int LeftTime() const override;
  bool LayerHide() const override;
  int RoleId() const override;
  float WaterProgress() const override;
  bool WaterLayerHide() const override;
  float UsedTime() const override;

  void UpdateWaterUsedTime();
  void StartUpdateWaterTime() override;
  void UpdateCacheTime();

  void EnterTrigger(Collider* other, GameTrigger* trigger);
  void ExitTrigger(Collider* other, GameTrigger* trigger);
  void AddCompoentBuildingUnit();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void ChooseMusic();
  void AnimatePurifier(const Object& states);
  void Purify();
  void StopPurifying();
  FigurePoint Point(std::string_view kind, int index) const;
  const BuildingLvSpecialFix* Special() const;
  const DispelNet* Tank() const;

  std::shared_ptr<BuildingNet> m_build;
  BuildState state_ = BuildState::WaitBuild;
  bool occupies_ = false;
  std::optional<Footprint> purified_;
  Tween rise_;
};

}  // namespace game
