#include "game/account/goals/GuideLine.h"

#include "engine/scene/World.h"
#include "game/base/goal/GoalStep.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

class GuideLineTest : public MotelTest {
 protected:
  // DrawTo draws the line and returns its last mark.
  Object& DrawTo(Vec3 place) {
    if (Object* other = World::Current().FindByName("guide_parent")) other->name = "the goal's own line";
    line_.emplace().DrawTo(place);
    RunSeconds(0.2, 0.05);
    std::vector<Object*> marks = World::Current().FindByName("guide_parent")->Children();
    std::erase_if(marks, [](const Object* mark) { return !mark->IsActive(); });
    return **std::ranges::min_element(marks, {}, [&](const Object* mark) { return Distance(mark->Position(), place); });
  }

 private:
  std::optional<GuideLine> line_;
};

TEST_F(GuideLineTest, WhoeverFollowsTheMarksToTheirEndCanUseTheBuilding) {
  const Vec3 middleOfTheYard = OldMan().Position();
  for (const auto& [guid, building] : model::Buildings().allBuildings) {
    BuildCell& cell = *BuildCell::Of(*building);
    for (const Vec3 start : {middleOfTheYard, Vec3{30, 0, 40}, Vec3{70, 0, 60}}) {
      OldMan().SetPosition(start);
      RunSeconds(0.2, 0.05);
      const Object& last = DrawTo(Motel().PlaceToUse(cell));
      OldMan().SetPosition(last.Position());
      OldMan().SetRotation(last.Rotation());
      RunSeconds(0.2, 0.05);
      EXPECT_EQ(Motel().OfferedBuilding(), &cell) << building->buildingID << " from " << start.x << ", " << start.z;
    }
  }
}

TEST_F(GuideLineTest, TheWayToTheTowerEndsBesideNoOtherBuildingThatCouldBeUsedByMistake) {
  constexpr float kLastSteps = 8;
  OldMan().SetPosition({50, 0, 52});
  RunSeconds(0.2, 0.05);
  const std::optional<Vec3> place = NextStepOf(Wanted{.way = GoalWay::Visit, .kind = int(BuildType::SignalTower)}).spot;
  ASSERT_TRUE(place);
  DrawTo(*place);
  for (const Object* mark : World::Current().FindByName("guide_parent")->Children()) {
    if (!mark->IsActive() || Distance(mark->Position(), *place) > kLastSteps) continue;
    OldMan().SetPosition(mark->Position());
    OldMan().SetRotation(mark->Rotation());
    RunSeconds(0.2, 0.05);
    const BuildCell* offered = Motel().OfferedBuilding();
    EXPECT_TRUE(!offered || offered == &CellOf(BuildType::SignalTower)) << Distance(mark->Position(), *place);
  }
}

TEST_F(GuideLineTest, WhoeverCanUseTheBuildingHasArrivedOnWhicheverSide) {
  const GoalStep step = NextStepOf(Wanted{.way = GoalWay::Visit, .kind = int(BuildType::VegetationPool)});
  BuildCell& plot = CellOf(BuildType::VegetationPool);
  for (const int side : {1, 2, 3}) {
    OldMan().SetPosition(plot.GetWorkPoint(side).position);
    OldMan().LookAt(plot.Owner().Position());
    RunSeconds(0.2, 0.05);
    ASSERT_EQ(Motel().OfferedBuilding(), &plot) << side;
    EXPECT_TRUE(IsAvatarThere(step)) << side;
  }
}

}  // namespace
}  // namespace game
