// The care of the four heroes, by clicks.
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/visuals/Text.h"
#include "game/base/heroes/Departure.h"
#include "game/base/heroes/NpcView.h"
#include "game/base/heroes/pickers/PersonManager.h"
#include "game/base/heroes/portraits/RoleStateView.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HeroEatPillInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/Care.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Front.h"
#include "tests/game/heroes/HeroesAtHome.h"
#include "tests/support/Inspection.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

// Plays the care of the heroes through the windows: a test clicks widgets, waits until the hero's
// processNet shows the status the server gave the job, and then looks at figures, stock and texts.
// Visit opens a building's windows, SkipTime moves the servers' clock so that jobs and days end
// early, and OnServer changes the account behind the client's back. Since answers arrive later
// than clicks, a step that depends on one waits for it first. ComeBack in the middle of a story
// checks that the same state is rebuilt from the login.
class HeroesStory : public HeroesAtHome {
 protected:
  static NpcView& FigureOf(int heroId) { return *Motel().npcMgr->currActiveNpc.Get(heroId); }

  static int HeroesInSight() {
    return int(std::ranges::count_if(Motel().npcMgr->currActiveNpc.Values(), [](const auto& figure) {
      return figure->Owner().IsActive() && figure->Owner().LocalScale() != Vec3{};
    }));
  }

  // Fetches the record anew at each look, because the job may be missing at first or be replaced.
  // No job at all counts as not there yet.
  [[nodiscard]] bool JobIs(int heroId, int status) {
    return WaitUntil([=] {
      const auto& job = heroes::Record(heroId).processNet;
      return job && job->status == status;
    });
  }

  // The old man is sent to the other work point so that he does not stand in the way. The position
  // is compared exactly, as a settled hero is placed on the act point. A failed assertion leaves
  // only this helper, and the test goes on.
  void ExpectSettledAt(BuildType type, int heroId, const char* clip) {
    ASSERT_TRUE(RunUntil([heroId] { return !FigureOf(heroId).IsOnTheWay(); }, 40));
    OldMan().SetPosition(CellOf(type).GetWorkPoint(1).position);
    RunSeconds(2, 0.05);
    EXPECT_EQ(FigureOf(heroId).Owner().Position(), CellOf(type).GetActPoint(0).position);
    EXPECT_EQ(FigureOf(heroId).ctrl->anim->CurrentState().tag, clip);
    KeepShot(fmt::format("Story_{}", clip));
  }

  // Skips a minute more than the job has left. A hero with a paused job is free too, so being free
  // does not prove the end, and the job must be gone as well. Without a job nothing is skipped.
  [[nodiscard]] bool Finishes(int heroId) {
    if (const auto job = heroes::Record(heroId).processNet) servers->SkipTime(job->buildLeftTime + 60);
    return WaitUntil([heroId] { return heroes::IsFree(heroId) && !heroes::Record(heroId).processNet; });
  }
};

TEST_F(HeroesStory, ChoosingAHeroForAnOutingShowsTheHealthThatRadiationLeavesAndLeadsToTheCure) {
  // The fixture gave Wren a radiation of 60, which leaves 40 per cent of the health, rounded down.
  // A full health of 250 would read 100/250.
  const int health = int(heroes::Attribute(kWren, HeroPROP::HP));
  const std::string left = fmt::format("{}</color>/{}", health * 40 / 100, health);
  Player::Click("AvoidPersonBtn");
  Player::Click("RoleToggle_1002");
  EXPECT_NE(Player::Read("HpValue").find(left), std::string::npos) << Player::Read("HpValue");
  Player::Click("RoleInfoPanel_NEW/CloseBtn");
  Player::Click("OuterTaskBtn");
  AwaitWindow(WindowID::RedarPanel);
  RunSeconds(1);
  KeepShot("Story_irradiated");

  // A negative number damages the room and a positive one repairs it. The push tells the client
  // about the server's change, and the wait makes sure that the next click already meets the new
  // state.
  const auto mendTheRoomBy = [this](int hitPoints) {
    OnServer([hitPoints](services::Player& player) {
      services::Building& room = *player.FindFinished(BuildType::TreatMent);
      player.Mend(room, hitPoints);
      player.Push("OnUpdateDefenseGate", {{"building", WriteNested(room)}});
    });
    const BuildState due = hitPoints > 0 ? BuildState::Normal : BuildState::Broken;
    return WaitUntil([due] { return Building(BuildType::TreatMent)->State() == due; });
  };
  ASSERT_TRUE(mendTheRoomBy(-10'000));
  Player::Click("RedarPanel/CureBtn");
  EXPECT_TRUE(Player::Sees("The treatment room is too badly damaged")) << "this window shows no treatment room";
  Player::Click("ShowStringCloseBtn");
  // The cure needs a sound room, so it is mended before the same button is tried again.
  ASSERT_TRUE(mendTheRoomBy(10'000));

  for (const char* widget : {"RedarPanel/CureBtn", "'Herb bath'", "TreatPanel/WorkBtn"}) Player::Click(widget);
  EXPECT_TRUE(JobIs(kWren, BuildingProcessNet::kRunning));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::RedarPanel));
}

TEST_F(HeroesStory, HeroesTrainGetTreatedAndReadAlsoAfterARestart) {
  constexpr int kReader = 1003;
  // Read before the training starts, as the gain is checked only after the restart.
  const float vitality = heroes::Attribute(kDot, HeroPROP::ENERGY);
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "OKBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));
  for (const char* widget : {"Role1001/Button", "PushBtn"}) Player::Click(widget);
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kPaused));
  EXPECT_TRUE(heroes::IsFree(kDot));
  Visit(BuildType::Training, {"TrainBtn", "Head2"});
  EXPECT_TRUE(Player::Find("OccupyBtn")) << "a paused session keeps the pool";
  for (const char* widget : {"Head1", "PauseAndResumeBtn", "OKBtn"}) Player::Click(widget);
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));

  Visit(BuildType::TreatMent, {"CoursesBtn", "AutoBtn", "'Herb bath'", "TreatPanel/WorkBtn"});
  ASSERT_TRUE(JobIs(kWren, BuildingProcessNet::kRunning)) << "only Wren is irradiated";
  Visit(BuildType::TreatMent, {"CoursesBtn"});
  // Wren is the only irradiated hero and already in treatment, so the automatic choice and the
  // list both have to give the same answer.
  for (const char* way : {"AutoBtn", "SelectHeroBtn"}) {
    Player::Click(way);
    EXPECT_TRUE(Player::Sees("Whoever needs treating is busy")) << way;
    Player::Click("ShowStringCloseBtn");
  }
  Click({"RoleSelectListNewPanel/ClosePanel", "TreatPanel/CloseBtn", "TreatMentPanel/CloseBtn"});

  Visit(BuildType::Desk, {"CoursesBtn", "SelectHeroBtn"});
  Player::Click("RoleSelectListNewPanel/'" + heroes::Role(kReader).defaultName + "'");
  for (const char* widget : {"SelectPersonOkBtn", "SelectHeroBtn"})
    Player::Click(widget);  // opening the list again must not undo the choice
  for (const char* widget : {"SelectPersonOkBtn", "BookBtn", "OKBtn"}) Player::Click(widget);
  // The book has to arrive in stock before the reading can begin, and it comes with the server's
  // answer, not with the click.
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::Book, 1001) == 1; }));
  for (const char* widget : {"'Do It Yourself'", "ReadingPanel/WorkBtn"}) Player::Click(widget);
  ASSERT_TRUE(JobIs(kReader, BuildingProcessNet::kRunning));
  EXPECT_TRUE(InStep());

  // All three jobs are running now, so each figure has to find its way back to its own building
  // from the login alone.
  ComeBack();
  ExpectSettledAt(BuildType::Training, kDot, "Train");
  ExpectSettledAt(BuildType::TreatMent, kWren, "Treatment");
  ExpectSettledAt(BuildType::Desk, kReader, "Reading");
  // The clock moves for everybody, so skipping for one hero may end the others' jobs too; Finishes
  // then finds no job and skips nothing.
  for (const int hero : {kWren, kReader, kDot}) {
    ASSERT_TRUE(Finishes(hero));
  }
  EXPECT_GT(heroes::Attribute(kDot, HeroPROP::ENERGY), vitality);
  // The herb bath has taken 50 of the 60 that the fixture gave her.
  EXPECT_EQ(heroes::Record(kWren).currRadiation, 10);
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, ThePortraitShowsTheRunningJobAndAfterItTheOneThatWasPausedForIt) {
  // Opens the hero's panel from the portrait, presses the button and waits for the status, so the
  // next step never starts on an old state.
  const auto tell = [this](const char* button, int status) {
    for (const char* widget : {"Role1001/Button", button}) Player::Click(widget);
    return JobIs(kDot, status);
  };
  // Builds up two jobs for one hero: the training is paused, the reading is begun and paused, and
  // then the training is resumed. The record shows one job at a time, which must be the running
  // one.
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "OKBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning) && tell("PushBtn", BuildingProcessNet::kPaused));
  Visit(BuildType::Desk, {"ReadBtn", "EnterBtn", "OKBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning) && tell("PushBtn", BuildingProcessNet::kPaused));
  Visit(BuildType::Training, {"TrainBtn", "PauseAndResumeBtn", "OKBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));

  ComeBack();  // the login burst names the paused reading last
  EXPECT_TRUE(Player::Read("Role1001/txt_State").starts_with("Training"));
  // When the training ends, the paused reading takes its place in the record, hence the wait for
  // kPaused and not for an empty job.
  servers->SkipTime(heroes::Record(kDot).processNet->buildLeftTime + 60);
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kPaused));
  ASSERT_TRUE(tell("RoleState/WorkBtn", BuildingProcessNet::kRunning));
  // The status alone does not tell which job was resumed; the desk and the reading clip do.
  ExpectSettledAt(BuildType::Desk, kDot, "Reading");
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, ASessionThatBeganAsTheLineBrokeGoesOn) {
  // Set before the click, so that the fault is already waiting when the start request goes out.
  servers->Faults().DropAfter("logic.trainHandler.start");
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "OKBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));
  EXPECT_FALSE(heroes::IsFree(kDot));
  EXPECT_TRUE(InStep());
  ExpectSettledAt(BuildType::Training, kDot, "Train");
}

TEST_F(HeroesStory, TheSessionsWindowNamesWhatTheCourseUnderWayBrings) {
  // Called once with nothing running and once during a course, and the two pairs of names have to
  // differ.
  const auto window = [this] {
    Visit(BuildType::Training, {"TrainBtn"});
    return std::pair(Player::Read("Gain1Name"), Player::Read("Gain2Name"));
  };
  const auto session = window();
  // Closes everything, so that the next Visit begins from the motel and not from the sessions
  // window.
  kit::LeaveWindows();
  Visit(BuildType::Training, {"CoursesBtn", "AutoBtn", "Toggle", "TrainPanel/WorkBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));
  EXPECT_NE(window(), session);
  RunSeconds(1);
  KeepShot("Story_courseUnderWay");
  Player::Click("Head2");
  EXPECT_EQ(std::pair(Player::Read("Gain1Name"), Player::Read("Gain2Name")), session)
      << "each hero has gains of their own";
}

TEST_F(HeroesStory, WhatCannotBeginIsGreyAndSaysWhy) {
  // Changed on the server only; signing in again brings the empty tank to the client.
  OnServer([](services::Player& player) { player.account.resource.fuel = 0; });
  ComeBack();
  Visit(BuildType::Training, {"CoursesBtn", "AutoBtn", "Toggle"});
  EXPECT_FALSE(Player::CanPress("TrainPanel/WorkBtn"));
  EXPECT_TRUE(Player::Sees("Not enough fuel"));
  Click({"TrainPanel/CloseBtn", "TrainEnterPanel/CloseBtn"});

  // This session starts with no fuel at all, unlike the course above, whose button stayed grey.
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "OKBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));
  for (const char* widget : {"Role1001/Button", "PushBtn"}) Player::Click(widget);
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kPaused));
  Building(BuildType::Training)->inTaskWork = true;  // as if a hero were on the way to raise the pool
  Player::Click("Role1001/Button");
  EXPECT_FALSE(Player::CanPress("RoleState/WorkBtn"));
  EXPECT_TRUE(Player::Sees("Something is still going on there"));
  // Has to be cleared before the resume, since the button stays grey as long as the flag is up.
  Building(BuildType::Training)->inTaskWork = false;
  for (const char* widget : {"Role1001/Button", "Role1001/Button", "RoleState/WorkBtn"}) Player::Click(widget);
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning) && Finishes(kDot));

  // The finished session has used up Dot's turn for the day. The refusal concerns one hero and not
  // the building, so the second head can still enter.
  Visit(BuildType::Training, {"TrainBtn", "Head1"});
  EXPECT_FALSE(Player::CanPress("EnterBtn"));
  EXPECT_TRUE(Player::Sees("This hero has had today's turn. Somebody else still may."));
  RunSeconds(1);
  KeepShot("Story_hadHisSession");
  Player::Click("Head2");
  EXPECT_TRUE(Player::CanPress("EnterBtn"));

  Player::Press(Key::Escape);
  Player::Press(Key::Escape);
  Visit(BuildType::Training, {"CoursesBtn", "AutoBtn", "Toggle"});
  EXPECT_TRUE(Player::Sees("Not enough fuel")) << "the chosen hero still has a session left";
  Click({"TrainPanel/CloseBtn", "TrainEnterPanel/CloseBtn"});
  Visit(BuildType::Desk, {"CoursesBtn", "AutoBtn"});
  EXPECT_TRUE(Player::Sees("Choose one from the list"));
  Player::Click("Toggle");
  EXPECT_FALSE(Player::CanPress("ReadingPanel/WorkBtn"));
  EXPECT_TRUE(Player::Sees("Buy the book first"));
  Click({"ReadingPanel/CloseBtn", "DeskEnterPanel/CloseBtn"});
  // Breaks only the client's copy of the desk; the server is not told.
  Building(BuildType::Desk)->status = int(BuildState::Broken);
  Visit(BuildType::Desk, {"CoursesBtn"});
  EXPECT_TRUE(Player::Sees("too badly damaged"));
  Player::Click("ShowStringCloseBtn");
  Visit(BuildType::Training, {"StrengthenBtn", "Offers/StrengthenBtn"});
  EXPECT_TRUE(Player::Sees("Not enough fuel"));
}

TEST_F(HeroesStory, AHeroWhoseSessionWentDownWithItsBuildingIsFree) {
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "OKBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));
  for (const char* widget : {"Role1001/Button", "PushBtn"}) Player::Click(widget);
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kPaused));
  // The pool is taken down while its session is merely paused, so the job has to vanish along with
  // the building.
  Visit(BuildType::Training, {"TakeDownBtn", "ExcuteBtn", "OKBtn"});
  // The building leaves the model only when the demolition is over, and the hero's state is worth
  // checking only after that.
  ASSERT_TRUE(RunUntil([] { return model::Buildings().GetBuildingsWithType(BuildType::Training).empty(); }, 120));
  EXPECT_TRUE(heroes::IsFree(kDot) && !heroes::Record(kDot).processNet);
  EXPECT_TRUE(RunUntil([] { return Player::Find("Role1001/txt_HeartCout") != nullptr; }))
      << "the hero may go out again";
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, OrdersAroundNightfallEndAllSleepAndTheMorningRenewsTheirAllowances) {
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "OKBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));
  const auto crusher = Building(BuildType::CrushMachine);
  // Set before the order is given, because the walk to the crusher must outlast supper.
  heroes::Record(kWren).runSpeed = 0.1f;                         // slow, so that night falls during the walk
  Visit(BuildType::CrushMachine, {"btn_LevelUp", "ExcuteBtn"});  // Wren is the first free hero
  // Skips the whole of endTime and not just what is left of it, so the day is over however far on
  // it is.
  servers->SkipTime(model::Player().endTime);
  ASSERT_TRUE(WaitUntil([] { return Units().stage == NightStage::Dusk; }));
  AwaitWindow(WindowID::NightBeginePanel);
  HaveSupper();
  // The rest proves something only if Wren is still on her way at this point.
  ASSERT_TRUE(crusher->inTaskWork && FigureOf(kWren).IsOnTheWay());
  Player::Click("StartOKButton");
  // The order was given by day and still has to be carried out, though Wren never reaches the
  // crusher before everybody sleeps.
  Await("the crusher's next level", [&] { return crusher->BuildingLv() == 2; });
  EXPECT_FALSE(crusher->inTaskWork);
  EXPECT_EQ(HeroesInSight(), 0);
  EXPECT_FALSE(Motel().npcMgr->dogAI);

  bool sent = false;
  // An order to a sleeping hero must also send its request, and must not leave the hero standing
  // about in the night.
  NpcMgr::Order(NpcAiState::WorkRepair, 1003, *crusher, [&sent] { sent = true; });
  Await("the sleeper's errand", [&] { return sent; });
  EXPECT_EQ(HeroesInSight(), 0) << "back to bed";

  GreetTheMorning();
  Await("everybody to be up", [] { return HeroesInSight() == 4; });
  // Keeps looking for eight seconds after all four are up, since a second waking would hide them
  // again for a while.
  for (int second = 0; second < 8; ++second) {
    RunSeconds(1, kLongFrame);
    EXPECT_EQ(HeroesInSight(), 4) << "woken twice";
  }
  KeepShot("Story_morning");
  EXPECT_TRUE(Motel().npcMgr->dogAI);
  EXPECT_EQ(model::Heroes().GetFreeHeros().size(), 4u);
  // Dot trained the day before and yet has a turn again, so the night has renewed the allowance.
  EXPECT_EQ(heroes::Record(kDot).GetActivityCout(ActivityType::Train), 1);
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, ANightSleptThroughLeavesASessionRunningAndTheEveningsPillInTheStomach) {
  // Stops 100 before the end of the day, which leaves time to start a session and take a pill. The
  // 101 skipped further down then crosses into dusk.
  servers->SkipTime(model::Player().endTime - model::Player().currTime - 100);
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "OKBtn"});
  ASSERT_TRUE(JobIs(kDot, BuildingProcessNet::kRunning));
  OfferPill(kTonic);
  Player::Click("Role2_c/UsePill");
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::DIYPill, kTonic) == 1; }));
  servers->SkipTime(101);
  AwaitWindow(WindowID::NightBeginePanel);
  HaveSupper();
  Player::Click("SkipButton");
  GreetTheMorning();
  Await("everybody to be up", [] { return HeroesInSight() == 4; });
  EXPECT_FALSE(heroes::IsFree(kDot));
  EXPECT_TRUE(InStep());
  // The banner would lie over the buttons that are clicked next.
  RunSeconds(3);  // until the banner of the new day has gone

  OfferPill(kTonic);
  // Wren took this pill the evening before, and the night alone does not make room for another.
  EXPECT_FALSE(Player::CanPress("Role2_c/UsePill"));
  EXPECT_TRUE(Player::Sees("Still digesting"));
  Player::Click("UsePillPanel/btn_Close");
  // These 80, the rest of Dot's session and the minute that Finishes adds are enough for the pill
  // to be digested.
  servers->SkipTime(80);
  ASSERT_TRUE(Finishes(kDot));
  OfferPill(kTonic);
  Player::Click("Role2_c/UsePill");
  // The fixture gave two tonics: one was used in the evening, and this is the last.
  EXPECT_TRUE(WaitUntil([] { return Stock::Count(ItemType::DIYPill, kTonic) == 0; }));
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, PillsAndBadgesAreOfferedToHeroesWhomTheyHelp) {
  OfferPill(kIodine);
  // Dot has no radiation, so the iodine is of no use to him. For Wren one pill takes 60 down to
  // 30.
  EXPECT_FALSE(Player::CanPress("Role1_c/UsePill"));
  Player::Click("Role2_c/UsePill");
  ASSERT_TRUE(WaitUntil([] { return heroes::Record(kWren).currRadiation == 30; }));

  const float health = heroes::Attribute(kDot, HeroPROP::HP);
  OfferPill(kTonic);
  Player::Click("Role1_c/UsePill");
  ASSERT_TRUE(WaitUntil([=] { return heroes::Attribute(kDot, HeroPROP::HP) == health + 4; }));
  // Gives the window time to redraw after the answer before its headline is read.
  RunFrames();
  EXPECT_THAT(Player::Read("Headline1_c/txt_Name"), testing::HasSubstr("Iron tonic")) << "the next one is for Wren";
  OfferPill(kTonic);
  EXPECT_FALSE(Player::CanPress("Role1_c/UsePill")) << "one of a kind a day";
  EXPECT_TRUE(Player::CanPress("Role2_c/UsePill"));
  Player::Click("UsePillPanel/btn_Close");
  // The limit is filed under the hero's GUID, the kind of limit and the pill, so it does not touch
  // Wren.
  EXPECT_TRUE(
      model::HeroLimits().GetEatPillTimeLimit(heroes::Record(kDot).heroGUID, int(LimitType::USE_HEALTH), kTonic));
  EXPECT_TRUE(InStep());
  Player::Click("WarehousePanel/ClosePanel");

  Player::Click("AvoidPersonBtn");
  Player::Click("badage_c");
  // Each press adds 5, and waiting for the shown value keeps the next press from overtaking the
  // answer. After five presses the badge stands at 25/25.
  for (int step = 1; step <= 5; ++step) {
    Player::Click("BadgeProgressBtn");
    ASSERT_TRUE(WaitUntil([=] { return Player::Read("txt_BadgeProgressValue") == fmt::format("{}/25", 5 * step); }));
  }
  // With the badge full, progress has to stop, and the next badge level stays closed until the
  // serum has raised Dot's bio level.
  EXPECT_FALSE(Player::CanPress("BadgeProgressBtn") || Player::CanPress("BadgeLevelBtn"));
  // Of the gain, 4 comes from the tonic and 25 from the full badge.
  EXPECT_TRUE(WaitUntil([=] { return heroes::Attribute(kDot, HeroPROP::HP) == health + 4 + 25; }));

  UIWindows::CloseWindow(WindowID::RoleInfoPanel_NEW);
  OfferPill(kSerum);
  EXPECT_TRUE(Player::Sees("5 food, then 10")) << "what the higher level eats";
  // Puts Wren at the top level in the client's record only, so that her card has less to say than
  // Dot's. The old level is kept and put back below.
  const int wrensLevel = std::exchange(heroes::Record(kWren).bioLevel, rules::kTopBioLevel);
  // The record was changed by hand, so the open window has to be told to draw itself again.
  UIWindows::Outdate();
  RunSeconds(0.3);
  EXPECT_EQ(Player::MiddleOf("Role1_c/UsePill").y, Player::MiddleOf("Role2_c/UsePill").y) << "Wren's card says less";
  heroes::Record(kWren).bioLevel = wrensLevel;
  Player::Click("Role1_c/UsePill");
  Player::Click("WarehousePanel/ClosePanel");
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("Dot has reached bio level 2"); }));
  KeepShot("pill_told");
  Player::Click("AvoidPersonBtn");
  Player::Click("badage_c");
  ASSERT_TRUE(WaitUntil([] { return Player::CanPress("BadgeLevelBtn"); }));
  Player::Click("BadgeLevelBtn");
  // The new level keeps the 25 already earned and raises the goal from 25 to 50.
  EXPECT_TRUE(WaitUntil([] { return Player::Read("txt_BadgeProgressValue") == "25/50"; }));
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, ADiscPlaysOnAfterARestartAndThePoolIsStrengthened) {
  constexpr int pb = 20, meant = 16;  // `meant` is set aside for another order
  OnServer([](services::Player& player) { player.account.resource.pb = pb; });
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(IdentityValueType::PB) == pb; }));
  // The amount stays reserved for as long as this pointer lives. With 16 of the 20 set aside, the
  // shop may offer only 4.
  std::shared_ptr<const void> order = Stock::SetAside({Stock::Of(IdentityValueType::PB, meant)});
  Visit(BuildType::Gramophone, {"ShowMusicBtn", "'Vacancy Waltz'/PlayBtn"});
  EXPECT_TRUE(Player::Sees("You have 4; what is missing goes on credit"));
  Player::Click("OKBtn");
  // Gives the 16 back. The price of 10 can then be taken from the full 20, which is why 10 are
  // left further down.
  order.reset();
  ASSERT_TRUE(WaitUntil([] { return Motel().DiscData().id == 1003; }));
  ComeBack();
  Visit(BuildType::Gramophone, {"ShowMusicBtn", "'Last Petrol'/PlayBtn"});
  // While one disc plays, choosing another brings up a tip and leaves the first one running.
  EXPECT_TRUE(MsgBoxTipView::IsUp());
  EXPECT_EQ(Motel().DiscData().id, 1003);
  Player::Click("ShowStringCloseBtn");
  // Skips past the end of the disc, after which the window offers the free music again.
  servers->SkipTime(301);
  ASSERT_TRUE(WaitUntil([] { return Player::Find("txt_FreeMusic") != nullptr; }));
  EXPECT_EQ(Stock::Count(IdentityValueType::PB), pb - 10);
  Player::Click("GramophonePanel/CloseBtn");

  Visit(BuildType::Desk, {"StrengthenBtn"});
  EXPECT_EQ(Player::Find("ConsumeTxt")->Get<ui::Text>()->color, kit::ColorOf(kit::Ink::Short));
  Player::Click("Offers/StrengthenBtn");
  EXPECT_TRUE(Player::Sees("Not enough PB")) << "books are not sold on credit";
  for (const char* button : {"ShowStringCloseBtn", "DeskStrengthenPanel/CloseBtn", "DeskEnterPanel/CloseBtn"})
    Player::Click(button);

  const int fuel = Stock::Count(IdentityValueType::Energy);
  // Leaves exactly one unit to spend: with 100 in stock, 99 would be taken. The price is thus out
  // of reach although the stock itself would cover it.
  order = Stock::SetAside({Stock::Of(IdentityValueType::Energy, fuel - 1)});
  Visit(BuildType::Training, {"StrengthenBtn"});
  EXPECT_TRUE(Player::Sees(fmt::format("You have 1 ({} taken)", fuel - 1)));
  RunSeconds(0.5);
  KeepShot("Story_promised");
  Player::Click("Offers/StrengthenBtn");
  EXPECT_TRUE(Player::Sees(fmt::format("{} is taken by orders that are under way.", fuel - 1)));
  Player::Click("ShowStringCloseBtn");
  // Releases the fuel, and the same button then works without the window being opened again.
  order.reset();
  Player::Click("Offers/StrengthenBtn");
  ASSERT_TRUE(WaitUntil([] { return Building(BuildType::Training)->enhance > 0; }));
  // The gain is read from the building and not written down here, so the test holds for any amount
  // above zero.
  EXPECT_EQ(Player::Read("TrainStrengthenProgressTxt"), fmt::format("{}/30", Building(BuildType::Training)->enhance));
  EXPECT_TRUE(Player::Sees(fmt::format("You have {}", Stock::Count(IdentityValueType::Energy)))) << "less the price";
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, BothPickersKeepToTheNumberOfHandsAndLeaveTheBusyOut) {
  // Setting the state is enough to make this hero count as out; no outing is started.
  model::Heroes().Find(1004)->currNpcState = NpcAiState::GoPVE;
  const auto press = [this](const char* list, int id) {  // presses also on heroes who cannot be chosen
    RunSeconds(0.5);                                     // a new list ignores presses for a moment
    Player::ClickAt(Player::PointToClick(fmt::format("{}/'{}'", list, heroes::Role(id).defaultName)));
  };
  std::vector<int> chosen;
  const PersonOKCallback answer(&Motel(), [&chosen](EPersonSelectBtn, const std::vector<int>& ids) { chosen = ids; });
  // At most two may be chosen, and Dot is chosen from the start.
  PersonManager::GetInstance().Show(true, 2, BuildFunc::LevelUp, Building(BuildType::Cook), {kDot}, answer);
  // The first press is refused, as 1004 is out. The next adds 1003 beside Dot, the third takes Dot
  // off and the last puts him back behind 1003, which explains the order expected below.
  for (const int id : {1004, 1003, kDot, kDot}) press("PersonScrollViewContent_c", id);
  Player::Click("SelectPersonOkBtn");
  EXPECT_EQ(chosen, (std::vector{1003, kDot}));

  const RoleListDelegate take(&Motel(), [&chosen](const std::vector<int>& ids) { chosen = ids; });
  const RoleSelectParameter job{Building(BuildType::Training), BuildFunc::Make};
  MsgCenter::SendMsgEasy(UIRoleSelectList_New::Show, job, take);
  // This list holds a single choice: Wren replaces Dot, and pressing the absent 1004 changes
  // nothing.
  for (const int id : {kDot, kWren, 1004}) press("RoleSelectListNewPanel", id);
  Player::Click("SelectPersonOkBtn");
  EXPECT_EQ(chosen, std::vector{kWren}) << "the earlier choice gives way";
}

TEST_F(HeroesStory, AHeroWhoIsCalledBackDuringTheCountdownOrCannotLeaveIsFreeAgain) {
  for (const bool calledBack : {true, false}) {
    model::Heroes().Find(kDot)->currNpcState = NpcAiState::GoPVE;
    // Starts the countdown on the portrait by message, without any request to the server.
    MsgCenter::SendMsgEasy(UIRoleState_Panel::Refresh, kDot, TaskType::OffLine);
    // The extra half second keeps the reading away from the moment the number changes: three whole
    // seconds are gone, so the portrait shows kCountdown - 3.
    RunSeconds(3.5, 0.05);
    MsgCenter::SendMsgEasy(UIRoleState_Panel::Refresh, kDot, TaskType::None);  // must not stop the count
    EXPECT_EQ(Player::Read("Role1001/PVPCout"), std::to_string(Departure::kCountdown - 3));
    EXPECT_FALSE(heroes::IsFree(kDot));
    if (calledBack) {
      for (const char* widget : {"Role1001/Button", "PushBtn"}) Player::Click(widget);
    } else {
      // Together with the 3.5 seconds above this goes half a second beyond the end of the
      // countdown.
      RunSeconds(Departure::kCountdown - 3, 0.05);  // then the hero fails to leave, because no request waits for it
    }
    EXPECT_TRUE(heroes::IsFree(kDot));
    EXPECT_FALSE(Player::Find("Role1001/PVPCout"));
  }
}

TEST_F(HeroesStory, AHeroWhoHasNotLeftWhenTheNightBeginsStaysAtHome) {
  for (const char* widget : {"OuterTaskBtn", "'The picnic place'", "GoBtn"}) Player::Click(widget);
  // Dot is taken from the moment the outing is ordered, even before leaving the motel.
  EXPECT_FALSE(heroes::IsFree(kDot));
  ReachDusk();
  HaveSupper();
  Player::Click("SkipButton");
  Await("the night", [] { return model::Player().dayType == DayType::Night; });
  // The night has to give Dot back without anybody calling off the outing.
  Await("Dot's return", [] { return heroes::IsFree(kDot); });
  GreetTheMorning();
  EXPECT_TRUE(InStep());
}

TEST_F(HeroesStory, TheElderPanelsShowAReadingUnderWayAndThePartysDishes) {
  // Puts a copy of the prefab under the canvas, outside the management of UIWindows, so
  // CloseWindow does not remove it.
  const auto place = [](const char* name) -> Object& {
    return Copy(*Resources::Load(name), UIWindows::canvas()->Owner().FindChild("NormalWindows"));
  };
  Visit(BuildType::Desk, {"CoursesBtn", "AutoBtn", "BookBtn", "OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return Stock::Count(ItemType::Book, 1001) == 1; }));
  Click({"ReadingPanel/CloseBtn", "DeskEnterPanel/CloseBtn"});
  // The window is readied first, because the message that follows is meant for its panel.
  UIWindows::ReadyWindow(WindowID::TrainOrTreatment);
  MsgCenter::SendMsgEasy(UITrainOrTreatmentPanel::ShowWhichPanel, BuildFunc::Make, Building(BuildType::Desk));
  for (const char* widget : {"AutoBtn", "'Do It Yourself'", "ExecuteBtn"}) Player::Click(widget);
  ASSERT_TRUE(WaitUntil([] { return Player::Find("WorkingPanel") != nullptr; }));
  EXPECT_TRUE(Player::Sees("0/3"));
  Object& strip = place("UIPanel/RoleStateStrip");
  // The strip was placed by hand, so its list has to be filled by hand too.
  strip.Get<RoleStateView>()->InitRoleStateList();
  RunFrames();
  KeepShot("Story_elderReading");
  EXPECT_EQ(Player::Read("RoleStateItem/txt_TaskName"), TxTExtensions::txt(TxT::role_inRead));
  ASSERT_TRUE(Finishes(kDot));
  RunFrames();
  // Once the reading is over, the panel must offer a choice again in place of the work under way.
  EXPECT_TRUE(Player::Find("Choice"));
  UIWindows::CloseWindow(WindowID::TrainOrTreatment);
  // Removed at once, so that the strip is neither in the next shot nor found by the lookups after
  // it.
  DestroyNow(&strip);

  Object& menu = place("UIPanel/PartyPanel");
  RunFrames(3);
  KeepShot("Story_party");
  EXPECT_TRUE(Player::Find("PartyItem"));
  EXPECT_EQ(Inspect(menu, false), std::vector<std::string>());
}

}  // namespace
}  // namespace game
