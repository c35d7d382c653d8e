// The avatar as lessons and windows control it, and the camera that follows it.
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "game/base/avatar/CharactorView.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIWindows.h"
#include "game/input/camera/CameraRange.h"
#include "game/input/camera/SceneCamera.h"
#include "tests/support/MotelTest.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

class AvatarTest : public MotelTest, protected MsgCenter {
 protected:
  static CharactorView& View() { return *OldMan().Get<CharactorView>(); }

  // Stride returns the metres that the avatar walks in half a second, with W held.
  float Stride() {
    ui::Player::Hold(Key::W, true);
    const Vec3 from = OldMan().Position();
    RunSeconds(0.5);
    return Distance(from.Flat(), OldMan().Position().Flat());
  }
};

TEST_F(AvatarTest, LocksAndModesDecideHowFastTheAvatarWalks) {
  RunSeconds(1);
  Stride();
  PostedMessages steps({QuestEvent::QuestDo});
  SendMsgEasy(CharacterEvent::SheildCtrl);
  EXPECT_EQ(Stride(), 0);
  EXPECT_TRUE(View().currAnim->CurrentState().IsTag("Idle_Normal")) << "the avatar runs on the spot";
  SendMsgEasy(CharacterEvent::ReleaseCtrl);
  EXPECT_NEAR(Stride(), 1.25, 0.06);
  SendMsgEasy(CharacterEvent::ChangeCanMoveState, RoleMoveState::Sneak);
  EXPECT_EQ(Stride(), 0);
  SendMsgEasy(CharacterEvent::ChangeMoveState, RoleMoveState::Sneak, true);
  EXPECT_NEAR(Stride(), 0.4, 0.03);
  SendMsgEasy(CharacterEvent::ChangeMoveState, RoleMoveState::AiMove);
  EXPECT_EQ(View().moveSpeed, 0.8f);
  EXPECT_EQ(steps.all.size(), 3u);

  View().charactorCtrl->Move({0, 4, 3});
  EXPECT_NEAR(View().charactorCtrl->offset.z, 0.6, 1e-6);
}

TEST_F(AvatarTest, TheAvatarRunsAfterWalkingForAMomentAndAtOnceWithTheKeyHeld) {
  OldMan().SetPosition({45, 0, 48});
  RunSeconds(1);
  EXPECT_NEAR(Stride(), 1.25, 0.06);
  Stride();
  EXPECT_NEAR(Stride(), 2.5, 0.1);
  ui::Player::Hold(Key::W, false);
  RunSeconds(0.5);
  const Vec3 stop = OldMan().Position();
  RunSeconds(0.5);
  EXPECT_EQ(OldMan().Position(), stop);
  EXPECT_NEAR(Stride(), 1.25, 0.06);
  ui::Player::Hold(Key::W, false);
  RunSeconds(0.5);
  ui::Player::Hold(Key::LeftShift, true);
  EXPECT_GT(Stride(), 2);
}

TEST_F(AvatarTest, AClickOnABuildingLeadsTheAvatarThereAndTheNextOneUsesIt) {
  RunSeconds(1);
  const auto click = [](const Vec3& place) {
    const Vec3 seen = Camera::Main()->WorldToScreen(place);
    ui::Player::ClickAt({seen.x, seen.y});
  };
  const BuildCell& crusher = CellOf(BuildType::CrushMachine);
  const Vec3 start = OldMan().Position();
  click(crusher.Owner().Position());
  RunSeconds(0.5);
  ui::Player::Hold(Key::A, true);
  RunSeconds(0.3);
  ui::Player::Hold(Key::A, false);
  RunSeconds(0.5);
  const Vec3 stop = OldMan().Position();
  RunSeconds(1);
  EXPECT_TRUE(stop != start && OldMan().Position() == stop) << "a key ends the walk";

  click(crusher.Owner().Position());
  Await("the crusher", [&] { return Motel().OfferedBuilding() == &crusher; });
  RunSeconds(0.5);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::ConstructControl_CrushMachine));
  click(crusher.Owner().Position());
  Await("its window", [] { return UIWindows::IsVisible(WindowID::ConstructControl_CrushMachine); });
}

TEST_F(AvatarTest, AClickOnBareGroundOrOnThePortalLeadsThere) {
  OldMan().SetPosition({45, 0, 44});
  RunSeconds(2, 0.05);
  const Vec3 portal = World::Current().FindByName("PortalObj")->Child(0).Position();
  for (const Vec3 place : {Vec3{42, 0, 42}, portal}) {
    const Vec3 seen = Camera::Main()->WorldToScreen(place);
    ui::Player::ClickAt({seen.x, seen.y});
    RunSeconds(6, 0.05);
    EXPECT_LT(Distance(OldMan().Position().Flat(), place), place == portal ? 3 : 0.5f);
  }
}

TEST_F(AvatarTest, AClickOnABuildingAmongOthersEndsWhereThatOneIsOffered) {
  ClearTheYard();
  const BuildCell* buildings[] = {&Conjure(BuildType::VegetationPool, {44, 8}), &Conjure(BuildType::Desk, {44, 2}),
                                  &Conjure(BuildType::WaterPump, {36, 6}),
                                  &Conjure(BuildType::RadiationMachine, {50, 6})};
  for (const Vec3 start : {Vec3{61.5f, 0, 31}, {61.5f, 0, 40}, {69, 0, 33}, {52, 0, 36}}) {
    for (const BuildCell* building : buildings) {
      OldMan().SetPosition(start);
      RunSeconds(2, 0.05);
      if (Motel().OfferedBuilding() == building) continue;
      const Vec3 seen = Camera::Main()->WorldToScreen(building->Owner().Position());
      ui::Player::ClickAt({seen.x, seen.y});
      RunSeconds(10, 0.05);
      EXPECT_EQ(Motel().OfferedBuilding(), building)
          << EnumName(building->buildingID) << " from " << start.x << ", " << start.z;
    }
  }
}

TEST_F(AvatarTest, AClickOnTheSignOfTheStrollingDogLeadsToHerAndAsksWhetherToFeedHer) {
  const auto clickOnSign = [] { ui::Player::ClickAt(ui::Player::MiddleOf("DogPop")); };
  const auto asks = [] { return ui::Player::Sees("Give the dog"); };
  if (!Motel().npcMgr->dogAI) Motel().npcMgr->DogToBorn();
  OldMan().SetPosition({56, 0, 46});
  RunSeconds(3);
  DogMoveAI& dog = *Motel().npcMgr->dogAI;
  ASSERT_FALSE(dog.isBesideOldMan);
  clickOnSign();
  RunFrames(2);
  const float x = dog.Owner().Position().x;
  dog.Owner().SetPosition(dog.Owner().Position() + Vec3{x > 43 ? -5.0f : 5.0f, 0, 0});
  Await("the question", asks);
  EXPECT_LT(Distance(OldMan().Position(), dog.Owner().Position()), 3);

  ui::Player::Press(Key::Escape);
  RunSeconds(1);
  EXPECT_FALSE(asks()) << "she asks once";
  clickOnSign();
  Await("the question to a click beside her", asks);
}

TEST_F(AvatarTest, AnUnknownStateLeavesTheAvatarAbleToWalkAndAScriptCanAddIt) {
  SendMsgEasy(CharacterEvent::ChangeAtkType, RoleAttackType::Light);
  SendMsgEasy(CharacterEvent::DoTalk);
  Stride();
  EXPECT_TRUE(View().currAnim->CurrentState().IsTag("Run_Normal"));
  View().currAnim->SetTrigger("IdleTrigger");
  RunFrames(12);
  EXPECT_TRUE(View().currAnim->CurrentState().IsTag("Run_Normal"));

  Lua(R"(local machine = LevelScene.scene().oldMan:Get("CharactorView").currCharactorFsmMgr
         machine.currCharactorState_Dic[RoleState.MakeItem] =
             CharactorState_Make(machine, RoleAnimTrigger.SearchTrigger, RoleStateInfo.Search))");
  EXPECT_TRUE(View().currCharactorFsmMgr->ChangeFsmState(RoleState::MakeItem, true));
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

TEST_F(AvatarTest, TheHeroBesideTheAvatarIsItsTalkTarget) {
  const Ref<NpcView> fixer = Motel().npcMgr->currActiveNpc.Get(1001);
  PostedMessages hud({UIMainPanel::ShowSmallTalkBtn, UIMainPanel::HideSamllTalkBtn, NpcEvent::SetNpcWork});
  const Vec3 start = OldMan().Position();
  OldMan().SetPosition(fixer->Owner().Position() + Vec3{0, 0, -1.2f});
  RunSeconds(0.1);
  EXPECT_EQ(View().talkTarget, fixer);
  SendMsgEasy(CharacterEvent::DoTalk);
  OldMan().SetPosition(start);
  RunSeconds(0.1);
  EXPECT_FALSE(View().talkTarget);
  EXPECT_EQ(hud.Ids(),
            (std::vector<MsgId>{UIMainPanel::ShowSmallTalkBtn, NpcEvent::SetNpcWork, UIMainPanel::HideSamllTalkBtn}));
}

TEST_F(AvatarTest, AHeroWhoGoesIndoorsIsNoTalkTargetAnyMore) {
  OldMan().SetPosition(Motel().npcMgr->currActiveNpc.Get(1001)->Owner().Position() + Vec3{0, 0, -1.2f});
  RunSeconds(0.1);
  ASSERT_TRUE(View().talkTarget);
  Motel().npcMgr->NpcToSleep();
  RunSeconds(0.1);
  EXPECT_FALSE(View().talkTarget);
}

TEST_F(AvatarTest, AClickOnTheTalkMarkBesideABuildingTalksToTheHeroAndLeavesTheBuildingOffered) {
  NpcView& fixer = *Motel().npcMgr->currActiveNpc.Get(1001);
  const BuildCell& crusher = CellOf(BuildType::CrushMachine);
  OldMan().SetPosition(Doorstep(crusher));
  RunSeconds(1);
  fixer.Owner().SetPosition(OldMan().Position() + Vec3{0.8f, 0, 0});
  Await("the mark", [] { return ui::Player::Find("targetIcon") != nullptr; });
  ASSERT_EQ(Motel().OfferedBuilding(), &crusher);
  ui::Player::ClickAt(ui::Player::MiddleOf("targetIcon"));
  RunSeconds(0.3);
  EXPECT_EQ(fixer.AiState(), NpcAiState::ChatWithMainRole);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::ConstructControl_CrushMachine));
  EXPECT_TRUE(ui::Player::Sees("Use"));
}

// As on a night on watch, after which the heroes stand elsewhere.
TEST_F(AvatarTest, SwitchingTheAvatarOffForgetsItsTalkTarget) {
  const Vec3 start = OldMan().Position();
  OldMan().SetPosition(Motel().npcMgr->currActiveNpc.Get(1001)->Owner().Position() + Vec3{0, 0, -1.2f});
  RunSeconds(0.1);
  ASSERT_TRUE(View().talkTarget);
  PostedMessages hud({UIMainPanel::ShowSmallTalkBtn, UIMainPanel::HideSamllTalkBtn});
  OldMan().SetActive(false);
  EXPECT_EQ(hud.Ids(), std::vector<MsgId>{UIMainPanel::HideSamllTalkBtn});
  RunSeconds(0.1);
  OldMan().SetPosition(start);
  OldMan().SetActive(true);
  RunSeconds(0.1);
  EXPECT_FALSE(View().talkTarget);
}

TEST_F(AvatarTest, AThumbOnTheStickNeitherPansNorPinches) {
  const Camera& camera = *Camera::Main();
  Motel().camera()->CameraGesture_PanZoom(true);
  RunSeconds(4);
  const Vec3 home = camera.Owner().Position();
  const float fieldOfView = camera.fieldOfView;
  const Vec2 stick = ui::Player::MiddleOf("StickCtrl");
  const auto finger = [this](int number, Vec2 point, TouchPhase phase) {
    Input::FeedTouch(number, point, phase);
    RunSeconds(0.5);
  };

  finger(0, stick, TouchPhase::Began);
  finger(0, stick + Vec2{300, 0}, TouchPhase::Moved);
  EXPECT_LT(Distance(camera.Owner().Position(), home), 0.01f);
  finger(1, {900, 500}, TouchPhase::Began);
  finger(1, {1100, 500}, TouchPhase::Moved);
  EXPECT_GT(Distance(camera.Owner().Position(), home), 1);
  EXPECT_EQ(camera.fieldOfView, fieldOfView);
}

TEST_F(AvatarTest, ZoomedInTheGroundStaysUnderTheFingerAndAPinchEnlargesAsMuchAgain) {
  const Camera& camera = *Camera::Main();
  Motel().camera()->CameraGesture_PanZoom(true);
  RunSeconds(4);
  const auto shiftOfADrag = [&] {
    const float from = camera.WorldToScreen({50, 0, 45}).x;
    ui::Player::Drag({700, 500}, {760, 500});
    RunSeconds(4);
    return camera.WorldToScreen({50, 0, 45}).x - from;
  };
  const auto pinch = [&] {
    const float before = camera.fieldOfView;
    Input::FeedWheel({0, 3});
    RunSeconds(0.1);
    return before / camera.fieldOfView;
  };
  const float wide = shiftOfADrag();
  const float once = pinch(), twice = pinch();
  EXPECT_GT(once, 1.1f);
  EXPECT_NEAR(twice, once, 0.01f);
  EXPECT_NEAR(shiftOfADrag(), wide, wide / 5);
}

TEST_F(AvatarTest, ThePlayerPansWithinBoundsAndZoomsUntilTheCameraFollowsAgain) {
  Camera& camera = *Camera::Main();
  const Vec3 home = camera.Owner().Position();
  const float fieldOfView = camera.fieldOfView;
  Motel().camera()->CameraGesture_PanZoom(true);
  for (int i = 0; i < 3; ++i) ui::Player::Drag({1200, 500}, {500, 500});
  Input::FeedWheel({0, 2});
  RunSeconds(4);
  EXPECT_NEAR(camera.Owner().Position().x, camera.Owner().Get<CameraRange>()->pan.Max().x, 0.01);
  EXPECT_NEAR(camera.Owner().Position().y, home.y, 0.01);
  EXPECT_LT(camera.fieldOfView, fieldOfView);

  Motel().CameraRole();
  RunSeconds(4);
  EXPECT_LT(Distance(camera.Owner().Position(), home), 0.05f);
  EXPECT_EQ(camera.fieldOfView, fieldOfView);
}

}  // namespace
}  // namespace game
