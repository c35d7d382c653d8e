// MotelTest steers the avatar as a player's thumb would.
#include "tests/support/MotelTest.h"

#include "engine/input/Input.h"
#include "engine/navigation/NavGrid.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/News.h"
#include "tests/support/engine/Player.h"

namespace game {

MotelTest::MotelTest() {
  Launch();
  SignIn();
}

std::shared_ptr<BuildingNet> MotelTest::Building(BuildType type) {
  return model::Buildings().GetBuildingsWithType(type).at(0);
}

BuildCell& MotelTest::Conjure(BuildType type, Int2 cell, BuildState state, int orientation) {
  auto building = std::make_shared<BuildingNet>();
  building->buildingGUID = fmt::format("conjured {} at {} {}", int(type), cell.x, cell.y);
  building->buildingID = int(type);
  building->buildingLvID = StaticData::Current().StaticFix<BuildingFix>(int(type))->BuildingLvID;
  building->posX = cell.x;
  building->posZ = cell.y;
  building->orientation = orientation;
  building->status = int(state);
  MsgCenter::SendMsgEasy(BuildSceneBuilding::EnsureConstruction, building);
  return *BuildCell::Of(*building);
}

void MotelTest::AttendTheMeeting() {
  Await("the morning's news", [] { return !PerWorld<MorningNews>().isToCome; });  // the meeting waits for them, too
  RunFrames(3);
  while (UIWindows::IsVisible(WindowID::WorkSuggestMeeting)) engine::ui::Player::Press(engine::Key::Return);
}

void MotelTest::Click(std::initializer_list<const char*> widgets) {
  for (const char* widget : widgets) ui::Player::Click(widget);
}

void MotelTest::Visit(BuildType type, std::initializer_list<const char*> clicks) {
  OldMan().SetPosition(CellOf(type).GetWorkPoint(1).position);
  OldMan().LookAt(CellOf(type).Owner().Position().Flat());
  RunSeconds(0.5, 0.05);
  for (const MsgId passerBy : {UIMainPanel::HideFeedingDogBtn, UIMainPanel::HideSamllTalkBtn})
    MsgCenter::SendMsgEasy(passerBy);  // otherwise the button might take one of these offers
  ui::Player::Click("Touch_Btn");
  Click(clicks);
}

void MotelTest::ClearTheYard() {
  for (const auto& [guid, building] : model::Buildings().allBuildings) building->BuildGO()->RemoveFromBase();
  model::Buildings().allBuildings.Clear();
  Motel().npcMgr->NpcToSleep();
}

void MotelTest::SignInOnceAskedTo() {
  Await("the way out", [] { return ui::Player::Sees("The connection to the server is lost"); });
  servers->Faults().Clear();
  ui::Player::Click("TrueBtn");
  WaitForScene(GameSceneID::Login);
  SignIn();
}

bool MotelTest::WalkByStick(Vec3 goal) {
  constexpr float kThumbReach = 100;
  constexpr float kNearEnough = 0.1f;
  std::optional<NavPath> path;
  Motel().AStarGraph()->RequestPath(OldMan().Position(), goal, [&path](const NavPath& found) { path = found; });
  if (!RunUntil([&path] { return path.has_value(); }) || path->error) return false;

  const Vec2 middle = ui::Player::MiddleOf("StickBack_n");
  const Quat toScreen = Quat::Euler({0, -Motel().sceneData->cameraRotation.y, 0});
  Input::FeedTouch(0, middle, TouchPhase::Began);
  const auto reach = [&](Vec3 corner) {
    return RunUntil(
        [&] {
          const Vec3 way = (corner - OldMan().Position()).Flat();
          const Vec3 push = toScreen * way.Normalized() * kThumbReach;
          Input::FeedTouch(0, middle + Vec2{push.x, push.z}, TouchPhase::Moved);
          return way.Length() < kNearEnough;
        },
        60);
  };
  const bool arrived = std::all_of(path->corners.begin(), path->corners.end(), reach);
  Input::FeedTouch(0, middle, TouchPhase::Ended);
  RunFrames(3);
  return arrived;
}

}  // namespace game
