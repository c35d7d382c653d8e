// The road map is drawn by chance, and yet every pin and sign of it must be within reach of a click.
#include <cfloat>

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "game/base/heroes/WayHome.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Answer.h"
#include "game/offline/scene/OffLineSceneChoose.h"
#include "game/outings/drive/PVEMaps_View.h"
#include "tests/support/Inspection.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

class RoadMapTest : public MotelTest {
 protected:
  static float FromTheRouteTo(Vec2 place, const CameraDrawLine& map, const MapWayPoint& stop) {
    constexpr int kLooks = 20;  // on each leg
    float nearest = FLT_MAX;
    for (size_t i = 1; i < stop.wayToHear.size(); ++i) {
      for (int look = 0; look <= kLooks; ++look) {
        const Vec2 seen = Lerp(stop.wayToHear[i - 1], stop.wayToHear[i], float(look) / kLooks);
        nearest = std::min(nearest, (map.GetCavansPosition(seen.x, seen.y) - place).Length());
      }
    }
    return nearest;
  }

  // On a drive that has just begun.
  CameraDrawLine& OpenMap(float petrol) {
    DungeonInfo& drive = model::Dungeon();
    offline::OffLineSceneChoose::singleton().InitOffLineGame();
    drive.UpdateGas(petrol);
    drive.StartDungeon(fmt::format("drive {}", petrol));
    MsgCenter::SendMsgEasy(BuildPVEMaps::StartPVE);
    UIWindows::OpenWindow(WindowID::PVEMapPanel);
    RunFrames(2);
    return *dynamic_cast<UIPanel&>(*UIWindows::Loaded(WindowID::PVEMapPanel)).Owner().GetAllBelow<CameraDrawLine>()[0];
  }

  static void CloseMap() {
    UIWindows::CloseWindow(WindowID::PVEMapPanel);
    model::Dungeon().FinishDungeon();
  }
};

TEST_F(RoadMapTest, EverySignCanBeReadAndClickedWhereverTheCarStands) {
  DungeonInfo& drive = model::Dungeon();
  std::map<std::string, int> findings;
  for (int seed = 1; seed <= 40; ++seed) {
    Random::Seed(uint64_t(seed));
    offline::OffLineSceneChoose::singleton().InitOffLineGame();
    drive.UpdateGas(20);
    drive.StartDungeon(fmt::format("drive {}", seed));
    MsgCenter::SendMsgEasy(BuildPVEMaps::StartPVE);
    for (drive.pointData.pointID = 0; drive.pointData.pointID < 5; ++drive.pointData.pointID) {
      UIWindows::OpenWindow(WindowID::PVEMapPanel);
      RunFrames(2);
      Object& window = dynamic_cast<UIPanel&>(*UIWindows::Loaded(WindowID::PVEMapPanel)).Owner();
      auto& map = *window.GetAllBelow<CameraDrawLine>().at(0);
      EXPECT_FALSE(map.playerPoint->nextPoints.empty());
      for (const std::string& finding : Inspect(window, false))
        if (!finding.starts_with("txt_Place"))
          ++findings[finding];  // the place names are printed, and the paper runs on
      const Vec2 home = map.lineCanvas->PlaceOfHome();
      const ui::Area title = ui::Rectangle::Of(*window.FindBelow("Head_n")).ScreenArea();
      for (const auto& label : map.textList) {
        const Vec2 off = ui::Rectangle::Of(*label->textBG).AnchoredPosition() - home;
        if (IsShownByScale(*label->textBG) && std::abs(off.x) < 100 && std::abs(off.y) < 44)
          ++findings["a distance covers HOME"];
      }
      const auto pinOf = [](const MapWayPoint& stop) { return stop.pointButton->FindBelow("Pin"); };
      if (pinOf(*map.playerPoint)->IsActive()) ++findings["a pin covers the car"];
      Object& name = *window.FindBelow("txt_PlaceHome");
      const Vec3 motel = name.Parent()->Position();
      for (const auto& stop : map.playerPoint->nextPoints) {
        const ui::Area pin = ui::Rectangle::Of(*pinOf(*stop)).ScreenArea();
        if (!pin.Within(ui::Rectangle::Of(name).ScreenArea()).IsEmpty()) ++findings["a pin covers HOME"];
        if (!pin.Within({{motel.x - 20, motel.y - 10}, {motel.x + 20, motel.y + 10}}).IsEmpty())
          ++findings["a pin stands on the motel"];
        if (!pin.Within(title).IsEmpty()) ++findings["the map's name covers a pin"];
        constexpr Vec2 kToTheMotel{0, 48};
        if (drive.pointData.pointID > 0 && FromTheRouteTo(home + kToTheMotel, map, *stop) < 60)
          ++findings["a road to another stop leads through HOME"];
      }
      const auto next = map.playerPoint->nextPoints.at(size_t(seed) % map.playerPoint->nextPoints.size());
      const Vec2 driven = next->point - map.playerPoint->point;
      map.lineCanvas->MarkDriven(next->wayToHear);
      map.lineCanvas->Move(driven.x, driven.y);
      map.NextPoint();
      const Vec2 car = map.GetCavansPosition(map.playerPoint->point.x, map.playerPoint->point.y);
      const Vec2 endOfTheWay = map.lineCanvas->Driven().back().back() + map.lineCanvas->PaperPlace();
      if ((endOfTheWay - car).Length() > 1) ++findings["the car does not stand where it has driven to"];
      UIWindows::CloseWindow(WindowID::PVEMapPanel);
    }
  }
  std::string all;
  for (const auto& [finding, times] : findings) all += fmt::format("{} x {}\n", times, finding);
  EXPECT_EQ(all, "");
  drive.FinishDungeon();
}

TEST_F(RoadMapTest, TheRoadMapSaysWhenThePetrolReachesNoStop) {
  for (const bool reaches : {true, false}) {
    const auto stops = OpenMap(reaches ? 20 : 0.3f).playerPoint->nextPoints;
    EXPECT_EQ(ui::Player::Sees("Choose a pin"), reaches);
    EXPECT_EQ(ui::Player::Sees("The petrol reaches none of these"), !reaches);
    EXPECT_EQ(kit::FrontAnswer() == nullptr, reaches) << "Enter drives home only when nothing else is left";
    MsgCenter::SendMsgEasy(BuildPVEMaps::selectPoint, stops.at(0));
    RunFrames(2);
    EXPECT_EQ(ui::Player::CanPress("ToNext"), reaches);
    EXPECT_EQ(ui::Player::Sees("The petrol reaches none of these"), !reaches);
    KeepShot(fmt::format("RoadMap_petrol{}", reaches));
    CloseMap();
  }
}

TEST_F(RoadMapTest, AStopIsReachedWithThePetrolThatItNamesAndKeepsItsRating) {
  auto& stop = *OpenMap(20).playerPoint->nextPoints.at(0);
  stop.data.distance = 22;  // 3.08 litres
  for (const auto& [petrol, reaches] : {std::pair{3.06f, true}, {3.04f, false}}) {
    model::Dungeon().UpdateGas(petrol);
    MsgCenter::SendMsgEasy(BuildPVEMaps::selectPoint, stop.shared_from_this());
    RunFrames(2);
    EXPECT_TRUE(ui::Player::Sees("3.1"));
    EXPECT_EQ(ui::Player::CanPress("ToNext"), reaches) << petrol;
  }
  ui::Player::Click("ReturnSelectBtn");
  RunFrames(2);
  EXPECT_TRUE(ui::Player::Sees("Press this to choose it"));
  ui::Player::Click("TargetPoint");
  RunFrames(2);
  EXPECT_TRUE(ui::Player::Sees(fmt::format("{} boxes", stop.boxes)));
  CloseMap();
}

TEST_F(RoadMapTest, ADoubleClickChoosesAStopAndNothingElseIsOfferedOnTheWayThere) {
  using ui::Player;
  CameraDrawLine& map = OpenMap(20);
  const auto& stop = map.playerPoint->nextPoints.at(0);
  const Vec2 sign = Player::MiddleOf(stop->textData->textBG->name);
  RunSeconds(0.5);  // what has just come up hears nothing yet
  const auto clickTwice = [&] {
    for (int click = 0; click < 2; ++click) Player::ClickAt(sign);
    RunSeconds(0.5);
  };
  clickTwice();
  EXPECT_TRUE(Player::CanPress("ToNext"));
  Player::ClickAt(sign);
  RunFrames(2);
  EXPECT_FALSE(stop->click) << "another click takes it back";

  RunSeconds(0.5);
  clickTwice();
  MsgCenter::SendMsgEasy(BuildPVEMaps::StartFight);
  RunFrames(2);
  ASSERT_TRUE(map.isMove);
  const Ref<AudioSource> engine = Player::Find("CarIcon")->Get<AudioSource>();
  EXPECT_TRUE(engine->IsPlaying());
  for (const char* button : {"TargetPoint", "ReturnSelectBtn", "PVEMapPanel/CloseBtn"})
    EXPECT_FALSE(Player::CanPress(button)) << button;
  const auto start = stop->parent.lock();
  EXPECT_FALSE(start->pointButton->FindBelow("Pin")->IsActive()) << "it would stand on the car";
  const auto& left = start->nextPoints;
  for (size_t other = 1; other < left.size(); ++other)
    EXPECT_FALSE(left[other]->pointButton->Get<ui::Button>()->IsInteractable());
  KeepShot("RoadMap_driving");
  MsgCenter::SendMsgEasy(RoadMap::AskToGoHome);  // from the menu
  RunFrames(2);
  EXPECT_TRUE(Player::Sees("Not while the car is moving"));
  map.isMove = false;
  CloseMap();
  EXPECT_FALSE(engine && engine->IsPlaying());
}

TEST_F(RoadMapTest, AtHomeTheRoadMapOffersNoStopOfTheLastDrive) {
  CameraDrawLine& map = OpenMap(20);
  ASSERT_TRUE(map.playerPoint);
  EXPECT_GT(map.points.size(), 1u);
  UIWindows::CloseWindow(WindowID::PVEMapPanel);

  model::Dungeon().pointData.pointID = 5;
  model::Dungeon().FinishDungeon();
  UIWindows::OpenWindow(WindowID::PVEMapPanel);
  RunFrames(2);
  KeepShot("RoadMap_home");
  EXPECT_EQ(map.points.size(), 1u);
  EXPECT_EQ(map.buttonCache.size(), 1u);
  Object& window = dynamic_cast<UIPanel&>(*UIWindows::Loaded(WindowID::PVEMapPanel)).Owner();
  EXPECT_FALSE(IsShownByScale(*kit::Node(&window)["FinishBG"].Get()));

  ui::Player::Click("GoOutBtn");
  RunFrames(2);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::PVEMapPanel));
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::RedarPanel));
}

// Only scripts ask for this list. It takes the stops off the map.
TEST_F(RoadMapTest, TheHeroesAreListedOnAMapWithoutStops) {
  OpenMap(20);
  CloseMap();
  UIWindows::OpenWindow(WindowID::PVEMapPanel);
  RunFrames(2);
  PVEMaps_Ctrl& ctrl = *Face::facade().RetrieveCtrl<PVEMaps_Ctrl>();
  ctrl.ShowSelectView();
  ctrl.ReturnSelectBtnCallBack();
  RunFrames(2);
  KeepShot("RoadMap_heroes");
  const Object& window = dynamic_cast<UIPanel&>(*UIWindows::Loaded(WindowID::PVEMapPanel)).Owner();
  EXPECT_EQ(window.GetAllBelow<PVEMaps_RoleItem>().size(), heroes::Recruited().size());
  UIWindows::CloseWindow(WindowID::PVEMapPanel);
}

}  // namespace
}  // namespace game
