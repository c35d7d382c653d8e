/*
 * Steers two kinds of robot. One copies the tapped monster from the UnitManager in each frame and
 * leaves the walking to its PathFollower. The other moves itself: it collects building footprints,
 * glides towards a waypoint, and swaps that waypoint for a building's corner when it comes near
 * one that lies between it and the target. Each new waypoint raises a flag, and the next SetTarget
 * then works out the buildings in between again.
 */
#include "game/base/night/scripted/EarlierRobots.h"

#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"

namespace game {
namespace {

// Null if the record is gone or has no cell in the scene; callers skip such a building.
const Object* FigureOf(const std::string& guid) {
  const auto building = model::Buildings().Find(guid);
  const BuildCell* cell = building ? BuildCell::Of(*building) : nullptr;
  return cell ? &cell->Owner() : nullptr;
}

bool IsStrictlyBetween(float value, float a, float b) {
  // The bounds may come in either order: 3 lies between 5 and 1, but 5 does not.
  return std::min(a, b) < value && value < std::max(a, b);
}

}  // namespace

void SweeopingRobotAI::OnCreated() {
  agent = &Owner().GetOrAdd<PathFollower>();
  agent->speed = 3;
}

void SweeopingRobotAI::OnFrame() {
  // While a UnitManager exists, it overwrites any target set on this component. Without a target,
  // the robot heads for originPoint.
  if (const UnitManager* units = UnitManager::Instance()) target = units->sweepingRobotTarget;
  if (!agent) return Log::Info("sweepingRobot Target is null!");
  agent->target = target ? &target->Owner() : originPoint.Get();
}

void SweeopingRobotAI::RobotHitJudgment() {
  HOOK(&SweeopingRobotAI::RobotHitJudgment, this);
  // There is no timer here, so each call within 1 unit takes the full attack again; the caller
  // sets the pace.
  if (target && Distance(target->Owner().Position(), Owner().Position()) <= 1) target->Hurt(attack);
}

void RobotPathFindingAI::OnStarted() {
  if (target) SetPathFindingTarget(target->Position());
}

void RobotPathFindingAI::OnFrame() {
  if (!night::InMotel()) return;
  // Runs even without a target, so the footprints are there before SetTarget looks them up.
  GetBuildingsVertex();
  if (!target) return;
  // Covers a share of what is left, so the robot slows as it nears: 10 units away, a frame of 0.02
  // seconds moves it 0.06. It would never quite arrive, which is why SetTarget accepts a point
  // that is close enough.
  Owner().SetPosition(Lerp(Owner().Position(), pathFindingTarget, Clock::Delta() * smooth));
  SetTarget();
  RotateTarget(pathFindingTarget);
}

void RobotPathFindingAI::SetPathFindingTarget(Vec3 point) {
  HOOK_AS("RobotPathFindingAI.set_PathFindingTarget", &RobotPathFindingAI::SetPathFindingTarget, this, point);
  pathFindingTarget = point;
  // Writing the field directly would skip this flag, and SetTarget would go on with the old list
  // of buildings.
  pathFindingTargetIsChanged = true;
  RotateTarget(point);
}

void RobotPathFindingAI::RotateTarget(Vec3 point) {
  HOOK(&RobotPathFindingAI::RotateTarget, this, point);
  TurnTowards(Owner(), point);
}

float RobotPathFindingAI::GetSelf2TargetDtistance(Vec3 self, Vec3 goal) {
  HOOK(&RobotPathFindingAI::GetSelf2TargetDtistance, self, goal);
  return Distance(self.Flat(), goal.Flat());
}

void RobotPathFindingAI::GetBuildingsVertex() {
  HOOK(&RobotPathFindingAI::GetBuildingsVertex, this);
  for (const auto& [guid, building] : model::Buildings().allBuildings) {
    // Each building is measured once. One without a figure or a table row is tried again in the
    // next frame.
    const Object* figure = buildingsVertex.Contains(guid) ? nullptr : FigureOf(guid);
    const auto* type = figure ? StaticData::Current().StaticFix<BuildingFix>(building->buildingID) : nullptr;
    if (!type) continue;
    const Vec3 at = figure->Position();
    buildingsVertex.Add(guid, GetBuildingVertexFunction(at.x, at.z, building->orientation, type->RangeX, type->RangeZ));
  }
}

BuildingVertex RobotPathFindingAI::GetBuildingVertexFunction(float posX, float posZ, int orientation, int rangeX,
                                                             int rangeZ) {
  HOOK(&RobotPathFindingAI::GetBuildingVertexFunction, posX, posZ, orientation, rangeX, rangeZ);
  const BuildingOrientation side{orientation};
  if (side < BuildingOrientation::forward || side > BuildingOrientation::left) return {};
  if (side == BuildingOrientation::right || side == BuildingOrientation::left) std::swap(rangeX, rangeZ);
  // Whole-number division comes first, so ranges of 2 and 3 both give 1.5. A building at (10, 20)
  // with ranges 3 and 5 that faces right is swapped to 5 by 3, and covers x from 7.5 to 12.5 and z
  // from 18.5 to 21.5.
  const float halfWidth = float(rangeX / 2) + 0.5f, halfDepth = float(rangeZ / 2) + 0.5f;
  return {posX - halfWidth, posX + halfWidth, posZ + halfDepth, posZ - halfDepth};
}

RobotPathFindingAI::Quarter RobotPathFindingAI::GetRelativePosition(float robotPosX, float robotPosZ, float targetPosX,
                                                                    float targetPosZ) {
  HOOK(&RobotPathFindingAI::GetRelativePosition, robotPosX, robotPosZ, targetPosX, targetPosZ);
  // In a tie the answer does not matter to SetTarget: no building lies strictly between two equal
  // coordinates, so its list is empty.
  if (robotPosX == targetPosX || robotPosZ == targetPosZ) return Quarter::LT;
  if (robotPosZ > targetPosZ) return robotPosX < targetPosX ? Quarter::LT : Quarter::RT;
  return robotPosX < targetPosX ? Quarter::LB : Quarter::RB;
}

std::vector<std::string> RobotPathFindingAI::GetAllExtentBuildingFunction(Vec3 robot, Vec3 goal) const {
  HOOK(&RobotPathFindingAI::GetAllExtentBuildingFunction, this, robot, goal);
  std::vector<std::string> between;
  for (const auto& [guid, footprint] : buildingsVertex) {
    const Object* figure = FigureOf(guid);
    if (figure && IsStrictlyBetween(figure->Position().x, robot.x, goal.x) &&
        IsStrictlyBetween(figure->Position().z, robot.z, goal.z))
      between.push_back(guid);
  }
  return between;
}

// The robot goes by way of a corner of the building: the one on the robot's own side in z, and on the target's side in
// x.
void RobotPathFindingAI::SetTarget() {
  HOOK(&RobotPathFindingAI::SetTarget, this);
  constexpr float kCloseEnough = 0.5f;
  const Vec3 here = Owner().Position(), goal = target->Position();
  if (std::exchange(pathFindingTargetIsChanged, false)) {
    relativePos = GetRelativePosition(here.x, here.z, goal.x, goal.z);
    selectedBuildings = GetAllExtentBuildingFunction(here, goal);
  }
  const bool fromLeft = relativePos == Quarter::LT || relativePos == Quarter::LB;
  const bool fromTop = relativePos == Quarter::LT || relativePos == Quarter::RT;
  for (const std::string& guid : selectedBuildings) {
    const BuildingVertex footprint = buildingsVertex.Get(guid);
    const Object* figure = FigureOf(guid);
    if (!figure || GroundDistance(Owner(), *figure) > footprint.Radius()) continue;
    // For a robot at (0, 10), a target at (10, 0) and a footprint from 3.5 to 6.5 both ways, the
    // corner is x 6.5, z 6.5. If several buildings are near, the last one in the list decides.
    SetPathFindingTarget(
        {fromLeft ? footprint.rightX : footprint.liftX, fiexedY, fromTop ? footprint.forwardZ : footprint.backZ});
  }
  // The target's position is read anew in each frame, so a target that has moved is followed from
  // here on.
  if (GetSelf2TargetDtistance(here, pathFindingTarget) <= kCloseEnough) SetPathFindingTarget(goal);
}

TYPES(SweeopingRobotAI, RobotPathFindingAI, BuildingVertex, RelativePositionOfRobotAndTarget,
      RobotPathFindingAI::BuildingOrientation);
LIVE_FIELDS(RobotPathFindingAI, buildingsVertex, selectedBuildings);

}  // namespace game
