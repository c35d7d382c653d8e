// The heroes' advice, and the mornings on which the heroes meet.
#include <gmock/gmock.h>

#include "engine/render/Camera.h"
#include "engine/ui/visuals/Group.h"
#include "game/advice/BuildAdviceService.h"
#include "game/advice/scripted/Advice_View.h"
#include "game/base/goal/GoalStep.h"
#include "game/base/heroes/pickers/PersonManager.h"
#include "game/base/hud/Headroom.h"
#include "game/core/Provided.h"
#include "game/data/buildings/NightResultInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/local/PrefSetting.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/facilities/care/CareModel.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/kit/Hearing.h"
#include "tests/support/NightTest.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

// Plays the advice through its widgets in a running motel, while reading and arranging the model
// behind them directly.
class AdviceStory : public NightTest {
 protected:
  static Advices_Model& Advice() { return Face::facade().ModifyModel<Advices_Model>(); }
  static bool IsSeen(const char* widget) { return Player::Find(widget) != nullptr; }
  // The ids of the advice now given, in the order of the roles. It returns a copy, so a list taken
  // before a click can be compared with one taken after it.
  static std::vector<int> Given() { return Advice().roleAdvices.Values(); }
  void WaitForAdvice() {
    // Two pieces of advice are the full set, one for each face. The extra half second lets the
    // faces catch up with the model.
    Await("advice", [] { return Given().size() == 2; });
    RunSeconds(0.5, 0.1);
  }
};

TEST_F(AdviceStory, IdleHeroesGetFacesAndAVetoHolds) {
  EXPECT_FALSE(IsSeen("RoleHeadIcon_I"));
  WaitForAdvice();
  KeepShot("Advice_faces");
  ASSERT_TRUE(IsSeen("RoleHeadIcon_I") && IsSeen("RoleHeadIcon_II"));
  // Kept from before the veto, which replaces the first of them.
  const int first = Given()[0], second = Given()[1];

  Player::Click("RoleHeadIcon_I");
  // The expected words come from the table, so the test does not depend on which advice the hero
  // happened to give.
  const AdviceFix& advice = *Advices_Model::Row(first);
  EXPECT_EQ(Player::Read("DescribeTopTxt"), advice.desc1);
  RunSeconds(0.5, 0.1);
  KeepShot("Advice_described");
  Player::Click("VetoBtn");
  RunSeconds(0.5, 0.1);
  EXPECT_FALSE(IsSeen("DescribeContext") || IsSeen("RoleHeadIcon_I")) << "the face blinks";
  RunSeconds(1, 0.1);
  EXPECT_TRUE(IsSeen("RoleHeadIcon_I"));
  // The veto changes only the face on which it was clicked; the other hero keeps the same advice.
  EXPECT_THAT(Given(), testing::ElementsAre(testing::Ne(first), second));
  // Looks every second and not just at the end, because the vetoed advice could return for a short
  // while and vanish again. With the 1.5 seconds above, the veto is seen to hold for about 101
  // seconds.
  for (int seconds = 0; seconds < 100; ++seconds) {
    RunSeconds(1, 0.25);
    ASSERT_FALSE(std::ranges::count(Given(), first)) << "after " << seconds << " s";
  }
  // By now some 221 seconds have passed since the veto, and it must have lapsed.
  RunSeconds(120, 0.25);
  EXPECT_TRUE(Advice().blackList.empty());
}

TEST_F(AdviceStory, TheFacesGiveWayToTheBuildingToWhichThePlayerIsLed) {
  WaitForAdvice();
  // Both lambdas measure afresh at each call, since the faces move aside and the desk moves on the
  // screen with the camera.
  const auto faces = [] { return ui::Rectangle::Of(*Player::Find("Faces_n")).ScreenArea(); };
  BuildCell& cell = Conjure(BuildType::Desk, kOpenGround);
  const auto desk = [&cell] { return Headroom::AreaOf(cell.Owner()); };
  const ui::Area usual = faces();
  // Finds the ground that lies behind the faces. The ray meets height 0 at -origin.y /
  // direction.y: from a height of 10 with a slope of -0.5 that is 20 along the ray.
  const Ray ray = Camera::Main()->ScreenToRay(usual.Center());
  const Vec3 behind = ray.At(-ray.origin.y / ray.direction.y);
  // The camera follows the avatar, so moving him by the offset from that ground to the desk brings
  // the desk behind the faces. Flat keeps him on his own height.
  OldMan().SetPosition(OldMan().Position() + (cell.Owner().Position() - behind).Flat());
  RunSeconds(3, 0.1);
  KeepShot("Advice_in_the_way");
  // Ensures that the desk is really covered before anybody is led there; otherwise the faces would
  // have no reason to move.
  ASSERT_GT(Headroom::ShareBehind(faces(), desk()), 0.2f);
  // The wish asks this flag through a reference and lasts while it is true. Clearing it further
  // down ends the wish.
  bool isLed = true;
  ShowWish(WishFor(GoalWay::Visit, int(BuildType::Desk)), [&isLed] { return isLed; });
  const Vec3 spot = OldMan().Position();
  // Twenty steps of 0.2 take two seconds, and the faces must not shift in any of them.
  for (int step = 0; step < 20; ++step) {
    OldMan().SetPosition(OldMan().Position() + Vec3::Right() * 0.2f);
    RunSeconds(0.1, 0.1);
    ASSERT_EQ(faces().min, usual.min) << "while the avatar walks, step " << step;
  }
  // Back at the remembered spot the desk is covered again, so from here only the pointer can keep
  // the faces in place.
  OldMan().SetPosition(spot);
  // Faces that moved away from under the pointer would make the player miss the click, so they
  // must wait.
  Player::MoveTo(usual.Center());
  RunSeconds(4, 0.1);
  EXPECT_EQ(faces().min, usual.min) << "while the pointer is at them";
  Player::MoveTo({});
  RunSeconds(2, 0.1);
  KeepShot("Advice_aside");
  EXPECT_LT(Headroom::ShareBehind(faces(), desk()), 0.1f);
  Player::Click("RoleHeadIcon_II");
  RunSeconds(0.5, 0.1);
  KeepShot("Advice_described_aside");
  Player::Click("AdvicePanel/CloseBtn");
  isLed = false;
  RunSeconds(3, 0.1);
  // Once the wish has ended they return to exactly the place where they began.
  EXPECT_EQ(faces().min, usual.min);
}

TEST_F(AdviceStory, AWishToImproveSomethingNamesABuildingThatCanBeRaised) {
  WaitForAdvice();
  constexpr int kImproveSomething = 1019;
  (*StaticData::Current().GetAdiveFix().Find(kImproveSomething))->adviceList.clear();  // it always holds
  // Plenty of material, and 100 of each item that the depot already lists, so that costs do not
  // rule out raising a building.
  model::Player().propBuild = 100000;
  for (auto& [type, items] : model::Depot().depotItemDic)
    for (auto& [id, count] : items) count = 100;
  // The advice is set by hand, so the first button must also be tied to the hero whose words it is
  // to show.
  Advice().roleAdvices = {{AdvicesRole::Role_1001, kImproveSomething}, {AdvicesRole::Role_1002, 4001}};
  Advice().btnRole.Set(RoleBtn::RoleHeadIcon_I, AdvicesRole::Role_1001);
  Player::Click("RoleHeadIcon_I");
  const BuildingNet* building = BuildAdviceService::BuildingToRaise();
  // No building to raise is a valid answer, and the pointer is used below, so the test stops here
  // on null.
  ASSERT_TRUE(building);
  EXPECT_THAT(Player::Read("DescribeButtomTxt"),
              testing::HasSubstr(StaticData::Current().StaticFix<BuildingFix>(building->buildingID)->BuildingName));
}

TEST_F(AdviceStory, TheTrailToAWishEndsAlsoIfThereIsNoGoalToLeadToNext) {
  // The trail's pieces are the children of guide_parent, and one active child means that a trail
  // is shown.
  const auto isDrawn = [] {
    return std::ranges::any_of(World::Current().FindByName("guide_parent")->Children(), &Object::IsActive);
  };
  WaitForAdvice();
  model::Achievements().currAchieveID = 0;
  const Wanted toSow = WishFor(GoalWay::Visit, int(BuildType::VegetationPool));
  // The wish is captured by value because the condition is kept and asked again later. It ends as
  // soon as the avatar stands where the step leads.
  ShowWish(toSow, [toSow] { return !IsAvatarThere(NextStepOf(toSow)); });
  ASSERT_EQ(NextStep().building, Building(BuildType::VegetationPool));
  Await("the trail", isDrawn);
  OldMan().SetPosition(*NextStep().spot);
  RunSeconds(3, 0.1);
  EXPECT_FALSE(isDrawn());
}

TEST_F(AdviceStory, WorkingHeroesGiveNoAdviceAndThePlayerCanSwitchAdviceOff) {
  WaitForAdvice();
  for (const auto& [id, hero] : model::Heroes().allHeroNet) hero->currNpcState = NpcAiState::WorkMake;
  RunFrames(3);
  // The old man is no hero and may go on giving advice. The loop also passes if nobody gives any.
  for (const auto& [role, id] : Advice().roleAdvices) EXPECT_EQ(role, AdvicesRole::OldMan);
  PrefSetting::PS().Set_G_Advice(2);
  RunSeconds(2, 0.1);
  EXPECT_FALSE(IsSeen("RoleHeadIcon_I"));
}

TEST_F(AdviceStory, TheAdvisersFacesAreHiddenWhileABuildingIsPlaced) {
  WaitForAdvice();
  // The faces are hidden through the alpha of their group, so the group is fetched once and its
  // value read at each stage.
  const ui::Group& faces = *Player::Find("Faces_n")->Get<ui::Group>();
  ASSERT_EQ(faces.alpha, 1);
  Player::Click("BaseBuildBtn");
  Player::Click("BuildBtn");
  RunSeconds(1, 0.1);
  ASSERT_TRUE(UIWindows::IsVisible(WindowID::BuildConstruction));
  EXPECT_EQ(faces.alpha, 0);
  Player::Click("Cancel");
  Player::Click("ClosePanel");
  RunSeconds(1, 0.1);
  EXPECT_EQ(faces.alpha, 1);
}

TEST_F(AdviceStory, AdviceToTrainOrReadChoosesTheHeroAtTheBuilding) {
  const IHeroAdvice& advice = *Provided<IHeroAdvice>();
  // The roles carry the ids of their heroes: the desk must get 1003 from Role_1003. The old man's
  // advice names no hero, and for the training building the answer is 0.
  Advice().roleAdvices = {{AdvicesRole::OldMan, 1006}, {AdvicesRole::Role_1003, 5002}};
  EXPECT_EQ(advice.AdvisedHero(BuildType::Desk), 1003);
  EXPECT_EQ(advice.AdvisedHero(BuildType::Training), 0);
  auto& desk = Face::facade().ModifyModel<Desk_Model>();
  // The desk selects its hero by asking for the advised one, so opening it spares the player the
  // choice.
  desk.SetSelectRole();
  EXPECT_EQ(desk.selectRoleID, 1003);
}

TEST_F(AdviceStory, AWishStaysWithTheHeroWhoMadeIt) {
  constexpr int kCook = 1002, kTakeSerum = 1021;
  WaitForAdvice();
  // A reference, so the assignment cuts the model's own list to two rows. Both are looked up
  // before the list is replaced. With two rows for two heroes, any exchange between them would
  // show.
  auto& rows = Advice().adviceInfoByPriority;
  rows = {{kCook, rows.Get(kCook)}, {kTakeSerum, rows.Get(kTakeSerum)}};
  for (const auto& [id, row] : rows) row->adviceList.clear();  // they always hold
  // Starts the choice over, since the advice given so far came from the full list.
  Advice().BeginDay();
  WaitForAdvice();
  // Keyed by advice and not by role, so that comparing two maps shows whether a wish has passed to
  // another hero.
  const auto wishes = [] {
    std::map<int, AdvicesRole> made;
    for (const auto& [role, id] : Advice().roleAdvices) made[id] = role;
    return made;
  };
  const std::map<int, AdvicesRole> first = wishes();
  for (int refreshes = 0; refreshes < 5; ++refreshes) {
    // Each run of 61 seconds spans one refresh of the advice; the five add up to 305 seconds.
    RunSeconds(61, 0.25);
    ASSERT_EQ(wishes(), first) << "after " << refreshes + 1;
  }
  for (const int id : {kTakeSerum, kCook}) {
    // The role converts to the hero's id. When that hero starts to work the wish must vanish, even
    // if another hero is idle and could take it over.
    model::Heroes().Find(int(first.at(id)))->currNpcState = NpcAiState::WorkMake;
    RunSeconds(5, 0.1);
    EXPECT_FALSE(wishes().contains(id)) << "another hero says the same words";
  }
}

TEST_F(AdviceStory, AFaceHasItsSpeechMarkUntilItsAdviceHasBeenRead) {
  const auto marks = [] { return std::pair(IsSeen("RoleHeadIcon_I/Badge_n"), IsSeen("RoleHeadIcon_II/Badge_n")); };
  WaitForAdvice();
  EXPECT_EQ(marks(), std::pair(true, true));
  Player::Click("RoleHeadIcon_I");
  Player::Click("AdvicePanel/CloseBtn");
  RunSeconds(0.5, 0.1);
  KeepShot("Advice_read");
  EXPECT_EQ(marks(), std::pair(false, true));
  // A refresh happens in this time, but it must not mark advice as new when its words have already
  // been read.
  RunSeconds(61, 0.25);
  EXPECT_EQ(marks(), std::pair(false, true)) << "the same words are no news";
  Player::Click("RoleHeadIcon_I");
  Player::Click("VetoBtn");
  RunSeconds(2, 0.1);
  // The veto puts other advice on the first face, which is news and brings its mark back. The
  // second was never opened and has kept its own.
  EXPECT_EQ(marks(), std::pair(true, true)) << "somebody else has other advice";
}

TEST_F(AdviceStory, NobodyAsksForThePoolWhileItIsInUse) {
  constexpr int kTrain = 5001;
  (*StaticData::Current().GetAdiveFix().Find(kTrain))->adviceList.clear();
  WaitForAdvice();
  BuildingNet& pool = *CellOf(BuildType::Training).Build();
  EXPECT_TRUE(Advice().AcvanceCheck(kTrain, 1002));
  // An empty process in a slot is enough to count as use, so the advice is refused although its
  // conditions are cleared.
  pool.progressDict[2] = std::make_shared<BuildingProcessNet>();
  EXPECT_FALSE(Advice().AcvanceCheck(kTrain, 1002));
}

TEST_F(AdviceStory, NobodyAsksForWorkWhereSomebodyIsAboutToWork) {
  constexpr int kCrush = 3014, kImproveSomething = 1019;
  WaitForAdvice();
  model::Player().propBuild = 100000;
  for (auto& [type, items] : model::Depot().depotItemDic)
    for (auto& [id, count] : items) count = 100;
  (*StaticData::Current().GetAdiveFix().Find(kImproveSomething))->adviceList.clear();
  EXPECT_TRUE(Advice().AcvanceCheck(kCrush));
  EXPECT_TRUE(Advice().AcvanceCheck(kImproveSomething));
  // Marks every building, so that no other one is left which could still be raised or used for the
  // work.
  for (const auto& [guid, building] : model::Buildings().allBuildings) building->inTaskWork = true;
  EXPECT_FALSE(Advice().AcvanceCheck(kCrush));
  EXPECT_FALSE(Advice().AcvanceCheck(kImproveSomething));
}

// No code of the game opens EarlierAdvicePanel.
TEST_F(AdviceStory, TheFirstPanelStillServesScripts) {
  Object* panel = Resources::LoadGO("UIPanel/Build/EarlierAdvicePanel");
  // The usual panel has widgets with the same names, so the new name serves as a path prefix that
  // tells the two apart.
  panel->name = "Earlier";
  panel->SetParent(world.FindByTag("MainCanvas"), Keep::Local);
  auto& view = *panel->Get<Advice_View>();
  // The panel is not opened as a window here, so the test itself must call these two, in this
  // order.
  view.Initial();
  view.Ready();
  EXPECT_THAT(view.roleAdvice.Values(), testing::ElementsAre(3014, 3015));
  RunSeconds(1.2, 0.1);
  Player::Click("Earlier/RoleHeadIcon_I");
  EXPECT_EQ(Player::Read("Earlier/DescribeTopTxt"), Advices_Model::Row(3014)->desc1);
  KeepShot("Advice_earlier");
  Player::Click("Earlier/DoneBtn");
  RunSeconds(3, 0.1);
  EXPECT_THAT(view.blackList, testing::Contains(3014));
  // The panel keeps its own list and its own judgement, so each advice that it now shows must pass
  // its own check.
  for (const auto& [role, id] : view.roleAdvice) EXPECT_TRUE(view.JudgeCurrRoleAdvice(id, role)) << id;
  for (const auto& [id, hero] : model::Heroes().allHeroNet) hero->currNpcState = NpcAiState::WorkMake;
  RunSeconds(2, 0.1);
  for (const auto& [role, id] : view.roleAdvice) EXPECT_EQ(role, AdvicesRole::OldMan);
}

TEST_F(AdviceStory, TheMeetingSpeaksOfTheNightThatWas) {
  // If both fell, the words are about the tower, so it takes precedence over the door.
  const struct {
    int doorFell, towerFell;
    const char* words;
  } nights[] = {{0, 0, "The door held"}, {1, 0, "They came through the door"}, {1, 1, "The tower is broken"}};
  for (const auto& night : nights) {
    model::NightResult().gateDestroyed = night.doorFell;
    model::NightResult().towerDestroyed = night.towerFell;
    // The meeting is not closed between the nights, so each message must also replace the words of
    // the one before.
    MsgCenter::SendMsgEasy(WorkSuggest::ShowMeeting, false);
    RunSeconds(3, 0.1);
    EXPECT_TRUE(Player::Sees(night.words));
  }
}

TEST_F(AdviceStory, OnePressTooManyAtTheEndOfTheMeetingReachesNothingBehindIt) {
  const BuildCell& kitchen = CellOf(BuildType::Cook);
  // At the kitchen's doorstep the E key has something to act on, which the third kind of press
  // needs.
  OldMan().SetPosition(Doorstep(kitchen));
  RunSeconds(1);
  const Vec3 onScreen = Camera::Main()->WorldToScreen(kitchen.Owner().Position());
  // The points are worked out before the first meeting opens, so the presses strike what lies
  // behind it: a button, the kitchen, and the kitchen again by key.
  const Action<> presses[] = {[at = Player::PointToClick("BaseBuildBtn")] { Player::ClickAt(at); },
                              [at = Vec2{onScreen.x, onScreen.y}] { Player::ClickAt(at); },
                              [] { Player::Press(Key::E); }};
  for (const Action<>& press : presses) {
    MsgCenter::SendMsgEasy(WorkSuggest::ShowMeeting, true);
    RunSeconds(3, 0.1);
    ASSERT_TRUE(UIWindows::IsVisible(WindowID::WorkSuggestMeeting));
    press();
    RunSeconds(0.3);
    // The first press ends the meeting. This one follows 0.3 seconds later and must be swallowed,
    // so the game still hears keys because no window has opened.
    press();
    RunFrames(5);
    EXPECT_TRUE(kit::GameHearsKeys()) << "after press " << &press - presses;
    RunSeconds(0.4);
    // Some 0.7 seconds after the first press the player means it, and the same press must now open
    // something that takes the keys.
    press();
    RunFrames(5);
    EXPECT_FALSE(kit::GameHearsKeys()) << "press " << &press - presses << " is meant";
    // Closes what the press has opened, so that the next kind of press starts from the same state.
    Player::Press(Key::Escape);
    RunSeconds(0.5);
  }
}

TEST_F(AdviceStory, TheDaysListBeginsWithATowerThatIsDown) {
  const auto isListed = [] { return Player::Sees("Mend the signal tower first"); };
  // The damage is done to the server's account, from which the new day is told.
  OnServer([](services::Player& player) {
    for (services::Building& building : player.account.buildings)
      if (building.Is(BuildType::SignalTower)) building.curHp = 1;
  });
  ReachDusk();
  HaveSupper();
  Player::Click("SkipButton");
  GreetTheMorning();
  // The condition also acts: each time it is asked it dismisses a meeting that lies in the way,
  // whenever that appears.
  Await("the tips", [&] {
    if (UIWindows::IsVisible(WindowID::WorkSuggestMeeting)) Player::Press(Key::Return);  // it may come late
    return isListed();
  });
  Building(BuildType::SignalTower)->curHp = 1000;
  // Repairing the tower in the model does not redraw the list; the message makes it judge again.
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  EXPECT_FALSE(isListed());
}

TEST_F(AdviceStory, ANewMorningBringsTheMeetingAndThenTheBanner) {
  // Pays all but 25 of the food: from 100 it would take 75. The shortage is what the tips must
  // mention in the morning.
  OnServer([](services::Player& player) { player.Pay(services::Food(player.Count(services::Food(0)) - 25)); });
  // Recording starts before the night, so that a banner sent too early would be caught.
  const PostedMessages banner({BuildShowTime::ShowAlpha});
  ReachDusk();
  HaveSupper();
  Player::Click("SkipButton");
  AwaitResult();
  Player::Click("EndOKButton");
  AwaitWindow(WindowID::WorkSuggestMeeting);
  // The rebuilt windows must show the meeting again, and the reload must not count as its end,
  // which would release the banner.
  UIWindows::ReloadUI();  // as a change of language does
  RunFrames(5);
  AwaitWindow(WindowID::WorkSuggestMeeting);
  EXPECT_TRUE(banner.all.empty());
  // This click falls while a hero is still speaking and must not call up the adviser. The next
  // one, three seconds later, does, and the third closes the meeting.
  Player::Click("MeetingGround");
  EXPECT_FALSE(Player::Sees("The rest is work")) << "no adviser interrupts a hero";
  RunSeconds(3, 0.1);
  KeepShot("Advice_meeting");
  Player::Click("MeetingGround");
  RunSeconds(3, 0.1);
  EXPECT_TRUE(Player::Sees("The rest is work"));
  Player::Click("MeetingGround");
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::WorkSuggestMeeting));
  RunFrames(3);
  // Exactly one banner, and only after the meeting has closed.
  EXPECT_EQ(banner.all.size(), 1u);
  Await("the tips", [] { return Player::Sees("Not enough food"); });
  KeepShot("Advice_tips");
  Player::Click("StoreBtn");
  AwaitWindow(WindowID::Store);
  RunFrames(2);
  EXPECT_FALSE(Player::Sees("Not enough food")) << "the tips lie over the shop";
  Player::Click("StoreView/CloseBtn");
  RunFrames(2);
  EXPECT_TRUE(Player::Sees("Not enough food"));
  EXPECT_TRUE(InStep());

  // A second session on the same day brings back the tips, but not the meeting, which has already
  // been held.
  Quit();
  Launch();
  SignIn();
  Await("the tips on the same day", [] { return Player::Sees("Not enough food"); });
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::WorkSuggestMeeting));
}

}  // namespace
}  // namespace game
