/*
 * Plays through the building list: what its cards offer, where it opens, and how placing, Escape,
 * Enter and scripts act on it. Most tests change the models or the depot, open the list by sending
 * UIBaseBuild::Show and then read the screen through Player. Stock and goals are set before Show,
 * so the list opens on the new state. The last two tests use a button of the list only as
 * something to lock, and check what RequestLock does when a request goes unanswered or cannot be
 * sent.
 */
#include <gmock/gmock.h>

#include "engine/ui/controls/Button.h"
#include "engine/ui/visuals/Plate.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/heroes/Engaged.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/NetBehaviour.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/BuildingRequests.h"
#include "tests/support/MotelTest.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using ui::Player;

class BuildListTest : public MotelTest {
 protected:
  // Show is sent on each call, and the pages are then turned to the right only, at most nine
  // times. If the name never appears this returns without an error, and the caller's next check
  // has to fail.
  static void TurnTo(const std::string& name) {
    MsgCenter::SendMsgEasy(UIBaseBuild::Show);
    for (int page = 0; page < 9 && !Player::Sees(name); ++page) Player::Click("RightBtn");
  }
};

// Three states of a card are covered: a building that stands already, one whose materials are
// lacking, and one that can be paid for.
TEST_F(BuildListTest, ACardOffersBuildingFetchingOrNothing) {
  const PostedMessages posted({CharacterBuilding::BuildConstruction, BuildItemListPanel::MeterialList});
  // The plot costs four of this item. Three in the depot give "3/4" on the card and one missing
  // stone in the plan.
  model::Depot().UpdateItemDic({15, 1003, 3});
  TurnTo("Kitchen");
  EXPECT_EQ(Player::Read("'Kitchen'/plotState"), "Already built");
  EXPECT_EQ(Player::Find("'Kitchen'/BuildBtn"), nullptr);
  EXPECT_THAT(Player::Read("'Kitchen'/itemCount"), HasSubstr("#FF0000"));
  EXPECT_EQ(Ref<Object>(Player::Find("'Kitchen'/item1Panel"))->Get<ui::Plate>()->style, "Card") << "nothing is to pay";

  TurnTo("Farm plot");
  EXPECT_TRUE(Player::Sees("3/4"));
  EXPECT_EQ(Player::Find("'Farm plot'/BuildBtn"), nullptr);
  Player::Click("'Farm plot'/ItemListBtn");
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("Missing: Stone\u00A0X1."));
  KeepShot("plan it");
  Player::Click("OKBtn");
  // Planning must post the material list alone. A construction message here would mean that
  // building had begun without the fourth stone.
  EXPECT_THAT(posted.Ids(), ElementsAre(BuildItemListPanel::MeterialList));
  EXPECT_EQ(Player::Read("'Farm plot'/txt_ItemList"), "Planned");
  KeepShot("planned");

  UIWindows::CloseWindow(WindowID::BuildItemListPanel);
  // The fourth stone meets the price, so the card now has the BuildBtn it lacked before.
  model::Depot().UpdateItemDic({15, 1003, 4});
  TurnTo("Farm plot");
  Player::Click("'Farm plot'/BuildBtn");
  // The message carries the building's type as a number, and the list closes to make way for
  // placing.
  EXPECT_THAT(posted.Numbers(CharacterBuilding::BuildConstruction), ElementsAre(int(BuildType::VegetationPool)));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::BaseBuild));
}

TEST_F(BuildListTest, TheAvatarStandsStillWhileTheListIsOpen) {
  const Vec3 start = OldMan().Position();
  MsgCenter::SendMsgEasy(UIBaseBuild::Show);
  // The key stays down to the end. After the list closes the avatar must move without a new press,
  // which also shows that the key works and that only the list had stopped it.
  Player::Hold(Key::A, true);
  RunSeconds(0.5);
  EXPECT_EQ(OldMan().Position().Flat(), start.Flat());
  Player::Click("ClosePanel");
  RunSeconds(0.5);
  EXPECT_NE(OldMan().Position().Flat(), start.Flat());
}

TEST_F(BuildListTest, EscapeLeadsBackToTheGameBeforeItOpensTheMenu) {
  MsgCenter::SendMsgEasy(UIBaseBuild::Show);
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, "The roof is on fire.");
  // Each entry is the window expected in front after one press. The first Escape takes only the
  // notice and leaves the list, the second closes the list, the third opens the menu and the
  // fourth closes it.
  for (const WindowID front : {WindowID::BaseBuild, WindowID::MainPanel, WindowID::Menu_Main, WindowID::MainPanel}) {
    Player::Press(Key::Escape);
    EXPECT_EQ(UIWindows::IsVisible(WindowID::BaseBuild), front == WindowID::BaseBuild);
    EXPECT_EQ(UIWindows::IsVisible(WindowID::Menu_Main), front == WindowID::Menu_Main);
  }
}

TEST_F(BuildListTest, EscapeGivesUpPlacingAndOpensNoMenu) {
  MsgCenter::SendMsgEasy(CharacterBuilding::BuildConstruction, int(BuildType::Cook));
  RunFrames(2);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::BuildConstruction));
  // One press may do only one thing: it ends the placing and must not go on to open the menu.
  Player::Press(Key::Escape);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::BuildConstruction));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Menu_Main));
}

TEST_F(BuildListTest, EnterAnswersANoticeBeforeItPlacesTheBuildingUnderIt) {
  MsgCenter::SendMsgEasy(CharacterBuilding::BuildConstruction, int(BuildType::Desk));
  RunFrames(2);
  kit::Tell("Supper is ready.");
  // Return could answer the notice and also confirm the placing. The window for placing must still
  // be open, so the key went to the notice alone.
  Player::Press(Key::Return);
  EXPECT_FALSE(Player::Sees("Supper is ready."));
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::BuildConstruction));
}

TEST_F(BuildListTest, TheListOpensAtWhatTheGoalWants) {
  constexpr int kMakeParts = 1003, kBuildALaboratory = 1026, kTowerAtLevel3 = 1024, kMakeMedicines = 1027;
  constexpr int kCopper = 1005;
  model::Depot().UpdateItemDic({15, kCopper, 50});  // for the laboratory and for the tower's cables
  // Without its CraftsmanTable the motel has a Workshop left to build, which the goal of making
  // parts needs.
  model::Buildings().allBuildings.Remove(Building(BuildType::CraftsmanTable)->buildingGUID);
  // The goal for medicines must be among the achievements before the tower's cases run, as they
  // are expected to lead to the Laboratory on its account.
  model::Achievements().allAchievement.Set(kMakeMedicines, {.achievementID = kMakeMedicines});
  const struct {
    int goal, progress;
    const char* building;
  } cases[] = {{0, 0, "Water pump"},
               {kMakeParts, 0, "Workshop"},
               {kBuildALaboratory, 0, "Laboratory"},
               {kTowerAtLevel3, 0, "Laboratory"},  // for the medicines that can be made while materials are lacking
               {kTowerAtLevel3, 2, "Laboratory"}};
  for (const auto& [goal, progress, building] : cases) {
    model::Achievements().allAchievement.Set(goal, {.achievementID = goal, .progress = progress});
    // Goals of earlier cases stay in allAchievement; only currAchieveID says which one counts.
    model::Achievements().currAchieveID = goal;
    MsgCenter::SendMsgEasy(UIBaseBuild::Show);
    RunSeconds(0.5);
    EXPECT_TRUE(Player::Sees(building)) << goal << " at " << progress;
    // The list is hidden after each case, so the next Show has to choose its page afresh.
    MsgCenter::SendMsgEasy(UIBaseBuild::Hide);
  }
}

TEST_F(BuildListTest, APlotSaysWhatGroundItNeeds) {
  // Starts placing, reads the hint and cancels, so that the next call does not begin with a
  // building still in hand.
  const auto place = [this](BuildType type) {
    MsgCenter::SendMsgEasy(CharacterBuilding::BuildConstruction, int(type));
    RunFrames(2);
    const std::string hint = Player::Read("txt_Hint");
    Player::Click("Cancel");
    return hint;
  };
  // Puts the avatar where the kitchen's cell lies three units straight ahead.
  OldMan().SetPosition(CellOf(BuildType::Cook).Owner().Position() - OldMan().Forward() * 3);
  EXPECT_EQ(place(BuildType::Desk), "There is room here.");
  CellOf(BuildType::RadiationMachine).RemoveFromBase();
  EXPECT_THAT(place(BuildType::VegetationPool), testing::HasSubstr("dotted ground"));
}

TEST_F(BuildListTest, AScriptTakesOverItsMessagesAndReadsThePage) {
  // The replacement keeps the message's data and never calls the method it replaces. That is why
  // Show, sent later, opens nothing.
  Lua(R"(replace(BaseBuildView, "ProcessEvent", function(self, msg) askedPage = msg.Data end))");
  MsgCenter::SendMsgEasy(UIBaseBuild::ShowScrollView, 3);
  EXPECT_EQ(Lua("return askedPage").As<int>(), 3);
  MsgCenter::SendMsgEasy(UIBaseBuild::Show);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::BaseBuild));
}

// Two equal requests are under way, and only the one sent through the lock may release the button
// or reach the callback.
TEST_F(BuildListTest, ALockWaitsForItsOwnRequestWhateverTheOutcome) {
  MsgCenter::SendMsgEasy(UIBaseBuild::Show);
  Object* button = Player::Find("RightBtn");
  RepairBuilding own;
  own.buildingGUID = "own";
  std::vector<int> outcomes;
  const RequestLock::Outcome note = [&](const NetMessage& outcome) { outcomes.push_back(outcome.code); };

  servers->Faults().NeverAnswer(RepairBuilding::kRoute.route);
  ASSERT_TRUE(RequestLock::Send(button, own, note));
  // The button is locked by the first request, so a second press is refused and sends nothing.
  EXPECT_FALSE(RequestLock::Send(button, own, note));
  own.Request();  // another one, to the letter the same, which is answered
  ASSERT_TRUE(WaitUntil([] { return UIWindows::IsVisible(WindowID::MsgTip); }));
  EXPECT_FALSE(button->Get<ui::Button>()->IsInteractable());
  // This error answers the other request: no building has the GUID "own". The button must stay
  // locked all the same.
  EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("no longer there")));

  DropLines();
  // After the line is lost the locked request turns up among the unanswered ones. The lock is then
  // held until that list has been settled.
  ASSERT_TRUE(WaitUntil([] { return !NetBehaviour::Instance()->Unanswered().empty(); }));
  RunFrames(2);
  EXPECT_TRUE(RequestLock::IsLocked(button)) << "it may have been done";
  ASSERT_TRUE(WaitUntil([&] { return button->Get<ui::Button>()->IsInteractable(); }));
  EXPECT_TRUE(NetBehaviour::Instance()->Unanswered().empty());
  // A single outcome shows that neither the refused press nor the other request's answer was
  // reported to this callback.
  EXPECT_THAT(outcomes, ElementsAre(NetCode::LINE_LOST));
}

// The line is down at the press, so the request never goes out. The hero and the water must then be free for other
// work, without a new sign-in.
TEST_F(BuildListTest, ARequestThatWasNeverSentKeepsNoHeroBusyAndNoWaterSetAside) {
  MsgCenter::SendMsgEasy(UIBaseBuild::Show);
  Object* button = Player::Find("RightBtn");
  RepairBuilding work;
  work.buildingGUID = "work";
  const int hero = model::Heroes().allHeroNet.Keys().front();
  const int water = Stock::Spendable(IdentityValueType::Water);

  // Breaking the handshake too keeps the line from coming back before the button is used.
  servers->Faults().DropAt("gate.handshake", 1000);
  DropLines();
  RunSeconds(1);
  // The hero is engaged for as long as the value moved into the callback lives. When Buy returns
  // false it must let go of the callback, or the hero would stay busy.
  EXPECT_FALSE(RequestLock::Buy(button, {Stock::Of(IdentityValueType::Water, 5)}, work,
                                [busy = heroes::Engage(hero)](const NetMessage&) {}));
  EXPECT_FALSE(heroes::IsEngaged(hero));
  // The five units of water set aside for the purchase have to be spendable again.
  EXPECT_EQ(Stock::Spendable(IdentityValueType::Water), water);
}

}  // namespace
}  // namespace game
