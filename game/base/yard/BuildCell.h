// BuildCell is one building as it stands in the motel: it shows the state of the building's record, knows its place on
// the grid and where heroes work at it, and tells the scene when the avatar comes near. It reads the record and never
// changes it.
#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Int2.h"
#include "engine/physics/Collider.h"
#include "game/base/yard/BuildBars.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/data/tables/rows/BuildType.h"

namespace game {

class BuildCell;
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

// ICrops lets a bed of a farm plot show what grows there. The farm PROVIDES it.
struct ICrops {
  virtual ~ICrops() = default;
  virtual int SeedIn(const BuildingNet& plot) const = 0;  // whose crop the beds show, or 0
  virtual void GrowIn(Object& bed, const std::shared_ptr<BuildingNet>& plot) = 0;
};

// IGarrison gives a building its part in the night's fight. The night PROVIDES it.
struct IGarrison {
  virtual ~IGarrison() = default;
  virtual void Enlist(BuildCell& building) = 0;
};

class BuildCell : public Component, public IBuildingFigure, public IProgressBar, public IWaterPump {
 public:
  BuildType buildingID{};
  bool needPurifyLand = false;
  Int2 width, depth;   // the footprint's offsets, before the building is turned
  int rotateRate = 0;  // quarter turns
  Int2 node;
  Ref<Collider> cellCollider;  // bars and markers hang over it
  Signal<> TimerAction_SecondReal;
  float waterUsedTime = 0;
  float cacheTime = 0;  // real seconds that the building's clock still has to count
  FIELDS(BuildCell, m_build, state_, buildingID, needPurifyLand, width, depth, rotateRate, node, cellCollider,
         waterUsedTime, cacheTime)

  static BuildCell* Of(const BuildingNet& building) { return static_cast<BuildCell*>(building.BuildGO()); }
  // Without a level, the path of the type's own template, which is the preview.
  static std::string TemplatePath(const BuildingFix& type, const BuildingLvFix* level);

  // Build() is empty for the preview of a new building. A cell keeps the record that it was given first, because
  // another level needs another cell.
  std::shared_ptr<BuildingNet> Build() const;
  void SetBuild(const std::shared_ptr<BuildingNet>& building);
  BuildState State() const override;
  void SetState(BuildState state) override;

  // The building's place on the grid.
  void TakeType(const BuildingFix& type);
  void MoveTo(Int2 cell);
  void Turn(int quarters);
  Footprint TurnedFootprint() const;
  void Occupy(const std::string& guid);
  void Release();
  void TakePlaceOf(const BuildCell& old);
  void RemoveFromBase() override;

  // SetDispelRange shows how much land a purifier cleans. CanTear is false for a purifier while other buildings on that
  // land are busy.
  void SetDispelRange(int buildingLvID);
  void ShowPlan(bool shown);  // while the building is being moved: its footprint and the land it will clean
  bool CanTear() const;

  // The points where a hero works, sits or acts, and where the hero looks. Without such a child in the template, both
  // are the building's own position.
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
