// The signs of the buildings: each can be read beside its building, whatever else the main screen shows.
#include "engine/core/Device.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/visuals/Plate.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/heroes/NpcView.h"
#include "game/base/hud/Headroom.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

// Runs the real game, places the old man before buildings and compares areas on the screen: the
// sign against the building, the figures and the speech bubbles. StandAt comes first in each
// check, because the camera and the sign need time to settle before SignArea is worth reading.
// Headroom supplies the areas of buildings and figures, while messages make the guests talk. After
// a message some frames have to run before the bubble is measured.
struct SignsTest : MotelTest {
  void StandAt(const BuildCell& building, Vec3 place) {
    OldMan().SetPosition(place);
    OldMan().LookAt(building.Owner().Position().Flat());
    RunSeconds(2.5, 0.1);  // until the camera is there, and the sign has found its side
  }

  static ui::Area SignArea() { return ui::Rectangle::Of(*Player::Find("Sign_n")).ScreenArea(); }
};

TEST_F(SignsTest, EachStandsAtItsBuildingAndHidesNeitherThatNorTheOldMan) {
  constexpr float kFurthest = 0.6f, kMost = 0.4f;
  for (const auto& [platform, width, height] :
       {std::tuple{Platform::STANDALONE, 1920, 1080}, {Platform::MOBILE, 1280, 720}}) {
    // The platform and the screen size change between Quit and Launch, so that the game starts up
    // with them already in force.
    Quit();
    GlobalConfig::Current().platform = platform;
    Device::SetScreenSize(width, height);
    Launch();
    SignIn();
    model::Player().currAssestsData.Set(IdentityValueType::Food, 0);
    model::Player().suggestTips = {1002};
    MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
    MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1003, AchievementAchievedState::Unachieved);
    for (const auto& record : model::Buildings().allBuildings.Values()) {
      BuildCell& building = *BuildCell::Of(*record);
      StandAt(building, Motel().PlaceToUse(building));
      // A building that is not the one on offer at this spot is passed over, because a sign is
      // expected only where the old man can use the building.
      if (Motel().OfferedBuilding() != &building) continue;
      const std::string name = fmt::format("{}-{}", EnumName(building.buildingID), EnumName(platform));
      KeepShot(name);
      ASSERT_TRUE(Player::Find("Sign_n")) << name;
      const ui::Area sign = SignArea(), subject = Headroom::AreaOf(building.Owner()),
                     man = Headroom::FigureAt(OldMan().Position());
      // The gap allowed depends on the sign's own height: a sign 50 high may stand up to 30 away,
      // being 0.6 of 50.
      const auto touches = [&](const ui::Area& thing) {
        return !sign.Within(thing.Grown(sign.Size().y * kFurthest)).IsEmpty();
      };
      // One neighbour is enough, since the sign may keep to the building or to the old man.
      EXPECT_TRUE(touches(subject) || touches(man)) << name << " has lost its sign";
      EXPECT_LT(Headroom::ShareBehind(sign, subject), kMost) << name;
      EXPECT_LT(Headroom::ShareBehind(sign, man), kMost) << name;
      EXPECT_EQ(Player::Find("Sign_n")->Get<ui::Plate>()->color.a, 1) << name;
      // Cutting the sign to the screen gives back the same area only if no part of it sticks out.
      EXPECT_EQ(sign.Within({{}, ui::ScreenSize()}), sign) << name;
    }
  }
}

TEST_F(SignsTest, WhatIsSaidBesideOneMovesAwayFromIt) {
  BuildCell& kitchen = CellOf(BuildType::Cook);
  // Measured from the building's point on the screen, the sign's place does not change when the
  // camera alone moves.
  const auto shift = [&] {
    const Vec3 building = kitchen.ScreenPoint();
    return SignArea().Center() - Vec2{building.x, building.y};
  };
  StandAt(kitchen, Motel().PlaceToUse(kitchen));
  const Vec2 before = shift();
  // The same words come twice from the same speaker, so the sign has to hold still through a
  // repeated message as well.
  for (int guests = 0; guests < 2; ++guests)
    MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalks, &kitchen.Owner(), "One room, please. With walls.");
  RunFrames(3);
  KeepShot("said-beside-a-sign");
  EXPECT_LT((shift() - before).Length(), 3);
  const ui::Area bubble = ui::Rectangle::Of(*Player::Find("'One room, please. With walls.'")).ScreenArea();
  // Together with the limit of 3 above, this means that the bubble has to give way and not the
  // sign.
  EXPECT_TRUE(bubble.Within(SignArea()).IsEmpty());
}

TEST_F(SignsTest, ABubbleBesideOneStillPointsAtWhoeverSpeaks) {
  constexpr float kFurthest = 40;
  Object& speaker = Motel().npcMgr->currActiveNpc.Get(1001)->Owner();
  for (const BuildType type : {BuildType::Training, BuildType::Cook}) {
    BuildCell& building = CellOf(type);
    StandAt(building, Motel().PlaceToUse(building));
    // Seven values of x and five of z make 35 places around each building, among them its very
    // middle at 0, 0.
    for (float x = -6; x <= 6; x += 2)
      for (float z = -6; z <= 6; z += 3) {
        speaker.SetPosition(building.Owner().Position() + Vec3{x, 0, z});
        MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalk, &speaker, "Who holds the door at night?");
        RunFrames(3);
        const std::string place = fmt::format("{}-{}-{}", EnumName(type), x, z);
        KeepShot("speaker-at-" + place);
        // The tail is measured and not the whole bubble, which may be pushed aside as long as its
        // tail ends within 40 of the speaker.
        const ui::Area tail = ui::Rectangle::Of(*Player::Find("talkTran/Bubble_n/Tail_n")).ScreenArea(),
                       man = Headroom::FigureAt(speaker.Position());
        EXPECT_FALSE(tail.Within(man.Grown(kFurthest)).IsEmpty()) << place;
      }
  }
}

TEST_F(SignsTest, NoGuestsBubbleHidesTheOldManToWhomItIsSaid) {
  Object& speaker = Motel().npcMgr->currActiveNpc.Get(1001)->Owner();
  BuildCell& pool = CellOf(BuildType::Training);
  StandAt(pool, pool.Owner().Position() + Vec3{0, 0, 3});
  // The old man stands 3 from the pool along z. The first two guests are therefore farther from it
  // than he is, the next two level with him, and the last between him and the pool.
  for (const Vec3 beside : {Vec3{-1, 0, 1}, {1, 0, 1}, {-1, 0, 0}, {1, 0, 0}, {0.3f, 0, -1}}) {
    speaker.SetPosition(OldMan().Position() + beside);
    MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalk, &speaker, "I saw your sign from a long way off.");
    RunFrames(10);
    KeepShot(fmt::format("guest-{}-{}", beside.x, beside.z));
    const ui::Area bubble = ui::Rectangle::Of(*Player::Find("talkTran/Bubble_n")).ScreenArea();
    EXPECT_LT(Headroom::ShareBehind(bubble, Headroom::FigureAt(OldMan().Position())), 0.3f) << beside.x << beside.z;
  }
}

}  // namespace
}  // namespace game
