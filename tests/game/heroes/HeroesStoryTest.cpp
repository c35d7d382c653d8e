// Looking after the four survivors, as a player does it.
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Control.h"
#include "game/base/heroes/portraits/RoleStateView.h"
#include "game/framework/Resources.h"
#include "tests/support/Inspection.h"
#include "game/base/heroes/NpcView.h"
#include "game/base/heroes/pickers/PersonManager.h"
#include "game/base/heroes/portraits/Outing.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "tests/game/heroes/HeroesAtHome.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class HeroesStory : public HeroesAtHome {
 protected:
  static NpcView& FigureOf(int heroId) { return *Motel().npcMgr->currActiveNpc.Get(heroId); }
  static bool MayPress(std::string_view button) {
    return Ref<Object>(Player::Find(button))->Get<ui::Control>()->IsInteractable();
  }

  [[nodiscard]] bool JobIs(int heroId, int status) {
    return WaitUntil([=] {
      const auto& job = heroes::Record(heroId).processNet;
      return job && job->status == status;
    });
  }

  void ExpectSettledAt(BuildType type, int heroId, const char* clip) {
    ASSERT_TRUE(RunUntil([heroId] { return !FigureOf(heroId).IsOnTheWay(); }, 40));
    OldMan().SetPosition(CellOf(type).GetWorkPoint(1).position);
    RunSeconds(2, 0.05);
    EXPECT_EQ(FigureOf(heroId).Owner().Position(), CellOf(type).GetActPoint(0).position);
    EXPECT_EQ(FigureOf(heroId).ctrl->anim->CurrentState().tag, clip);
    KeepShot(fmt::format("Story_{}", clip));
  }

  [[nodiscard]] bool Finishes(int heroId) {
    if (const auto job = heroes::Record(heroId).processNet) servers->SkipTime(job->buildLeftTime + 60);
    return WaitUntil([heroId] { return heroes::IsFree(heroId) && !heroes::Record(heroId).processNet; });
  }
};

TEST_F(HeroesStory, OneTrainsOneIsTreatedOneReadsAndARestartFindsThemAtIt) {
  constexpr int kReader = 1003;
  const float vitality = heroes::Attribute(kDot, HeroPROP::ENERGY);
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "TrueBtn", "TrainEnterPanel/CloseBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));
  for (const char* widget : {"Role1001/Button", "PushBtn"}) Player::Click(widget);
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kPaused));
  EXPECT_TRUE(heroes::IsFree(kDot));
  Visit(BuildType::Training, {"TrainBtn", "Head2"});
  EXPECT_TRUE(Player::Find("OccupyBtn")) << "a paused session keeps the pool";
  for (const char* widget : {"Head1", "PauseAndResumeBtn", "TrueBtn", "TrainEnterPanel/CloseBtn"})
    Player::Click(widget);
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));

  Visit(BuildType::TreatMent, {"CoursesBtn", "AutoBtn", "'Herb bath'", "TreatPanel/WorkBtn"});
  ASSERT_TRUE(JobIs(kWren, BuildingProcessNet::kRunning)) << "only Wren is irradiated";

  Visit(BuildType::Desk, {"CoursesBtn", "SelectHeroBtn"});
  Player::Click("RoleSelectListNewPanel/'" + heroes::Role(kReader).defaultName + "'");
  for (const char* widget : {"SelectPersonOkBtn", "BookBtn", "OKBtn"}) Player::Click(widget);
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::Book, 1001) == 1; }));
  for (const char* widget : {"'Do It Yourself'", "ReadingPanel/WorkBtn"}) Player::Click(widget);
  ASSERT_TRUE(JobIs(kReader, BuildingProcessNet::kRunning));
  EXPECT_TRUE(InStep());

  ComeBack();
  ExpectSettledAt(BuildType::Training, kDot, "Train");
  ExpectSettledAt(BuildType::TreatMent, kWren, "Treatment");
  ExpectSettledAt(BuildType::Desk, kReader, "Reading");
  for (const int hero : {kWren, kReader, kDot}) {
    ASSERT_TRUE(Finishes(hero));
  }
  EXPECT_GT(heroes::Attribute(kDot, HeroPROP::ENERGY), vitality);
  EXPECT_EQ(heroes::Record(kWren).currRadiation, 10);
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, PillsAndBadgesGoToWhomTheyHelp) {
  OfferPill(kIodine);
  EXPECT_FALSE(MayPress("Role1_c/UsePill"));
  Player::Click("Role2_c/UsePill");
  ASSERT_TRUE(WaitUntil([] { return heroes::Record(kWren).currRadiation == 30; }));

  const float health = heroes::Attribute(kDot, HeroPROP::HP);
  OfferPill(kTonic);
  Player::Click("Role1_c/UsePill");
  ASSERT_TRUE(WaitUntil([=] { return heroes::Attribute(kDot, HeroPROP::HP) == health + 4; }));
  OfferPill(kTonic);
  EXPECT_FALSE(MayPress("Role1_c/UsePill")) << "one of a kind a day";
  EXPECT_TRUE(MayPress("Role2_c/UsePill"));
  Player::Click("btn_Close");

  Player::Click("AvoidPersonBtn");
  Player::Click("badage_c");
  for (int step = 1; step <= 5; ++step) {
    Player::Click("BadgeProgressBtn");
    ASSERT_TRUE(WaitUntil([=] { return Player::Read("txt_BadgeProgressValue") == fmt::format("{}/25", 5 * step); }));
  }
  EXPECT_FALSE(MayPress("BadgeProgressBtn") || MayPress("BadgeLevelBtn"));
  EXPECT_EQ(heroes::Attribute(kDot, HeroPROP::HP), health + 4 + 25);

  UIWindows::CloseWindow(WindowID::RoleInfoPanel_NEW);
  OfferPill(kSerum);
  Player::Click("Role1_c/UsePill");
  Player::Click("AvoidPersonBtn");
  Player::Click("badage_c");
  ASSERT_TRUE(WaitUntil([] { return MayPress("BadgeLevelBtn"); }));
  Player::Click("BadgeLevelBtn");
  EXPECT_TRUE(WaitUntil([] { return Player::Read("txt_BadgeProgressValue") == "25/50"; }));
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, ADiscPlaysOnAfterARestartAndThePoolIsStrengthened) {
  const int pb = Stock::Count(IdentityValueType::PB);
  Visit(BuildType::Gramophone, {"ShowMusicBtn", "'Vacancy Waltz'/PlayBtn"});
  ASSERT_TRUE(WaitUntil([] { return Motel().DiscData().id == 1003; }));
  ComeBack();
  Visit(BuildType::Gramophone, {"ShowMusicBtn", "'Last Petrol'/PlayBtn"});
  EXPECT_TRUE(MsgBoxTipView::IsUp());
  EXPECT_EQ(Motel().DiscData().id, 1003);
  Player::Click("ShowStringCloseBtn");
  servers->SkipTime(301);
  ASSERT_TRUE(WaitUntil([] { return Player::Find("txt_FreeMusic") != nullptr; }));
  EXPECT_EQ(Stock::Count(IdentityValueType::PB), pb - 10);
  Player::Click("GramophonePanel/CloseBtn");

  Visit(BuildType::Training, {"StrengthenBtn", "Offers/StrengthenBtn"});
  EXPECT_TRUE(WaitUntil([] { return Player::Read("TrainStrengthenProgressTxt") != "0/30"; }));
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, BothPickersKeepToTheNumberOfHandsAndLeaveTheBusyOut) {
  model::Heroes().Find(1004)->currNpcState = NpcAiState::GoPVE;
  const auto row = [](const char* list, int id) { return fmt::format("{}/'{}'", list, heroes::Role(id).defaultName); };
  std::vector<int> chosen;
  const PersonOKCallback answer(&Motel(), [&chosen](EPersonSelectBtn, const std::vector<int>& ids) { chosen = ids; });
  PersonManager::GetInstance().Show(true, 2, BuildFunc::LevelUp, Building(BuildType::Cook), {kDot}, answer);
  for (const int id : {1004, 1003, kDot, kDot}) Player::Click(row("PersonScrollViewContent_c", id));
  Player::Click("SelectPersonOkBtn");
  EXPECT_EQ(chosen, (std::vector{1003, kDot}));

  const RoleListDelegate take(&Motel(), [&chosen](const std::vector<int>& ids) { chosen = ids; });
  const RoleSelectParameter job{Building(BuildType::Training), BuildFunc::Make};
  MsgCenter::SendMsgEasy(UIRoleSelectList_New::Show, job, take);
  for (const int id : {kDot, kWren, 1004}) Player::Click(row("RoleSelectListNewPanel", id));
  Player::Click("SelectPersonOkBtn");
  EXPECT_EQ(chosen, std::vector{kWren}) << "the earlier choice gives way";
}

TEST_F(HeroesStory, WhoIsCalledBackDuringTheCountdownOrCannotLeaveIsFreeAgain) {
  for (const bool calledBack : {true, false}) {
    model::Heroes().Find(kDot)->currNpcState = NpcAiState::GoPVE;
    MsgCenter::SendMsgEasy(UIRoleState_Panel::Refresh, kDot, TaskType::OffLine);
    RunSeconds(3.5, 0.05);
    MsgCenter::SendMsgEasy(UIRoleState_Panel::Refresh, kDot, TaskType::None);  // must not stop the count
    EXPECT_EQ(Player::Read("Role1001/PVPCout"), "3");
    EXPECT_FALSE(heroes::IsFree(kDot));
    if (calledBack) {
      for (const char* widget : {"Role1001/Button", "PushBtn"}) Player::Click(widget);
    } else {
      RunSeconds(Outing::kCountdown - 3, 0.05);  // no request has been parked
    }
    EXPECT_TRUE(heroes::IsFree(kDot));
    EXPECT_FALSE(Player::Find("Role1001/PVPCout"));
  }
}

TEST_F(HeroesStory, TheElderPanelsShowAReadingUnderWayAndThePartysDishes) {
  const auto place = [](const char* name) -> Object& {
    return Copy(*Resources::Load(name), UIWindows::canvas()->Owner().FindChild("NormalWindows"));
  };
  Visit(BuildType::Desk, {"CoursesBtn", "AutoBtn", "BookBtn", "OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::Book, 1001) == 1; }));
  Player::Click("ReadingPanel/CloseBtn");
  UIWindows::ReadyWindow(WindowID::TrainOrTreatment);
  MsgCenter::SendMsgEasy(UITrainOrTreatmentPanel::ShowWhichPanel, BuildFunc::Make, Building(BuildType::Desk));
  for (const char* widget : {"AutoBtn", "'Do It Yourself'", "ExecuteBtn"}) Player::Click(widget);
  ASSERT_TRUE(WaitUntil([] { return Player::Find("WorkingPanel") != nullptr; }));
  EXPECT_TRUE(Player::Sees("0/3"));
  Object& strip = place("UIPanel/RoleStateStrip");
  strip.Get<RoleStateView>()->InitRoleStateList();
  RunFrames();
  KeepShot("Story_elderReading");
  EXPECT_EQ(Player::Read("RoleStateItem/txt_TaskName"), TxTExtensions::txt(TxT::role_inRead));
  ASSERT_TRUE(Finishes(kDot));
  RunFrames();
  EXPECT_TRUE(Player::Find("Choice"));
  UIWindows::CloseWindow(WindowID::TrainOrTreatment);
  DestroyNow(&strip);

  Object& menu = place("UIPanel/PartyPanel");
  RunFrames(3);
  KeepShot("Story_party");
  EXPECT_TRUE(Player::Find("PartyItem"));
  EXPECT_EQ(Inspect(menu, false), std::vector<std::string>());
}

}  // namespace
}  // namespace game
