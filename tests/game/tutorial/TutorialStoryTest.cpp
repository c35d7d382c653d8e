#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/visuals/Image.h"
#include "game/account/Event_Teach.h"
#include "game/base/avatar/CharactorView.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/heroes/NpcView.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/scene/LockstepScene.h"
#include "game/core/GlobalConfig.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/Configs.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/tutorial/TeachCommands.h"
#include "game/tutorial/scripted/Hints.h"
#include "game/tutorial/steps/TeachRequest.h"
#include "game/tutorial/story/StoryFight.h"
#include "game/tutorial/story/StoryMessages.h"
#include "game/tutorial/story/TeachStoryView.h"
#include "services/motel/Player.h"
#include "services/outings/Fighters.h"
#include "tests/game/tutorial/TutorialTest.h"
#include "tests/support/AnyLine.h"
#include "tests/support/OnFoot.h"

namespace game {
namespace {

class TutorialStory : public TutorialTest {
 protected:
  struct Lesson {
    GameSceneID scene{};
    const char* spot = "";
    const char* job = "";  // the button that opens the lesson's job; null for the trade
    int before = 1;
  };
  static constexpr Lesson kLessons[] = {{GameSceneID::MainBuild_Teach, "Heap", "TakeDownBtn", 1},
                                        {GameSceneID::MainBuild_Teach_2, "Plot", "BuildBtn", 2},
                                        {GameSceneID::MainBuild_Teach_3, "CrushMachine", "MakeBtn", 1},
                                        {GameSceneID::MainBuild_Teach_4, "CraftsmanTable", "MakeBtn", 1},
                                        {GameSceneID::MainBuild_Teach_5, "Reception", nullptr, 1},
                                        {GameSceneID::MainBuild_Teach_6, "DefenseDoor", "RepairBtn", 2},
                                        {GameSceneID::MainBuild_Teach_7, "TreatMent", "MakeBtn", 2}};

  // GoOnAfter signs in a player who has finished the tutorial up to that step.
  void GoOnAfter(Event_Teach step) {
    SignInAs("Dot");
    Reach(kPrologue);
    OnServer([step](services::Player& player) { player.account.guides = {int(step)}; });
    Quit();
    SignInAs("Dot");
  }

  // Begin plays a lesson up to the press that sends a hero to work.
  void Begin(const Lesson& lesson) {
    Listen(lesson.before);
    RunSeconds(0.5);
    EXPECT_TRUE(Shows("StickCtrl")) << "a phone has no keys";
    KeepPicture("task");
    EXPECT_TRUE(Shows("SkipLessonsBtn"));
    EXPECT_TRUE(ShowsTheWay());
    for (const Object* mark : World::Current().FindByName("guide_parent")->Children())
      if (mark->IsActive()) ExpectNobodyAt(mark->Position());
    WalkTo(lesson.spot, lesson.job ? "TrgBtn" : "FixBtn");
    RunFrames(1);
    EXPECT_FALSE(ShowsTheWay()) << "it covers the old man";
    KeepPicture("offer");
    ui::Player::Press(Key::E);
    RunSeconds(0.4);
    if (lesson.job) {
      ui::Player::Click("ConstructPanel_Teach/" + std::string(lesson.job));
      RunSeconds(0.4);
      KeepPicture("job");
      if (Shows("RepairShowText")) {
        EXPECT_EQ(ui::Player::Read("Sum_n"), "300/300") << "as much as a kit mends in the motel";
      }
      ui::Player::Click(Shows("WorkBtn") ? "WorkBtn" : "ExcuteBtn");
    } else {
      KeepPicture("job");
      ui::Player::Click("EnterBtn");
    }
  }

  // Do plays a lesson up to the next words of the heroes.
  void Do(const Lesson& lesson) {
    Begin(lesson);
    if (lesson.job) {
      RunSeconds(3, 0.05);
      KeepPicture("work");
      ui::Player::Press(Key::E);  // to look at the work
      RunSeconds(0.4);
      KeepPicture("look");
    }
    ASSERT_TRUE(RunUntil([] { return Shows("next"); }, 20));
    EXPECT_FALSE(UIWindows::IsVisible(WindowID::ConstructPanel_Teach));
    EXPECT_FALSE(Shows("StickCtrl")) << "half covered by the speaker";
    ExpectNobodyAt(World::Current().FindByType<CharactorView>()->Owner().Position());
    EXPECT_FALSE(ShowsTheWay());
  }

  static void ExpectNobodyAt(Vec3 place) {
    for (const auto& [id, hero] : NpcMgr::Instance()->currActiveNpc)
      EXPECT_GT(Distance(hero->Owner().Position().Flat(), place.Flat()), 0.8f) << "hero " << id;
  }

  static bool ShowsTheWay() {
    const Object* line = World::Current().FindByName("guide_parent");
    return line && std::ranges::any_of(line->Children(), &Object::IsActive);
  }

  // The board offers one mission, and one hero for it.
  void GoOut() {
    ASSERT_TRUE(RunUntil([] { return Shows("OuterTaskBtn_p"); }));
    RunSeconds(0.5);
    KeepPicture("task");
    ui::Player::Click("OuterTaskBtn_p");
    RunSeconds(0.5);
    KeepPicture("board");
    ui::Player::Click("GoBtn");
  }

  struct Stop {
    int column = 0, row = 0;  // on the plan of the place
    bool takes = false;       // a thing lies there to be picked up
  };

  // Gather walks through a lesson's battle by the keys, from the hero's start on the plan to the portal home.
  void Gather(Stop start, std::initializer_list<Stop> way) {
    RunSeconds(2, 0.05);
    KeepPicture("match");
    const auto* scene = LevelScene::Scene<LockstepScene>();
    ASSERT_TRUE(scene);
    const auto hero = [scene] {
      const BattleWorld::Scope scope(scene->world());
      return Service<PlayerService>().mainPlayer->view().Figure()->Position();
    };
    const GameSceneID battle = scene->GSID();
    const OnFoot walker{.place = hero, .wayTo = [&](Vec3) { return std::vector{hero()}; }};
    const Vec3 begin = hero();
    for (const Stop& stop : way) {
      const Vec3 goal = begin + Vec3{float(stop.column - start.column), 0, float(start.row - stop.row)};
      const bool arrived = walker.WalkTo(goal, [&] { return !IsIn(battle) || (goal - hero()).Flat().Length() < 0.7f; });
      EXPECT_TRUE(arrived) << "towards " << stop.column << ',' << stop.row;
      KeepPicture(fmt::format("way-{}-{}", stop.column, stop.row));
      Object* hint = ui::Player::Find("ShowTxt_Time");
      if (hint && IsIn(battle)) {
        const Vec3 seen = Camera::Main()->WorldToScreen(hero());
        EXPECT_FALSE(ui::Rectangle::Of(*hint).ScreenArea().Contains({seen.x, seen.y})) << "the hint covers the hero";
      }
      if (stop.takes) Take();
    }
  }

  // Take bends down again if a rival's blow has kept the hero from it.
  void Take() {
    const auto carried = [] {
      const Teach_PveModel& lesson = *Face::facade().RetrieveModel<Teach_PveModel>();
      return lesson.Food + lesson.Water + lesson.energy;
    };
    const int before = carried();
    for (int attempt = 0; attempt < 10 && carried() == before; ++attempt) {
      ui::Player::Press(Key::E);
      RunSeconds(1.5);
    }
    EXPECT_GT(carried(), before);
  }

  void FetchFuel() { Gather({3, 5}, {{8, 6, true}, {19, 7}, {19, 13}, {26, 13}, {29, 16}, {36, 16}, {37, 16}}); }
  void FetchSupper() {
    Gather({5, 23}, {{9, 19},
                     {9, 16},
                     {9, 14, true},
                     {6, 12},
                     {6, 8},
                     {10, 7, true},
                     {6, 8},
                     {6, 12},
                     {9, 15},
                     {9, 20},
                     {9, 21},
                     {26, 21},
                     {30, 23}});
  }
};

// StepOfPrologue returns the story's counter. The screen says what the player must do at each step.
int StepOfPrologue() {
  const auto* story = World::Current().FindByType<TeachStoryView>();
  return story ? story->questId : -1;
}

TEST_F(TutorialStory, TheCallOutIsPlayedToItsEnd) {
  SignInAs("Dot");
  Reach(kPrologue);
  Input::FeedPointer({960, 300});
  Object& hero = *World::Current().FindByName("MainRole");
  const auto goal = [&hero](int step) {
    if (const auto* view = hero.Get<CharactorView>(); view && !view->itemInfos.empty()) return hero.Position();
    const char* name = step < 13   ? "BreathlessTrigger"
                       : step < 24 ? "Item_1_2001_"
                       : step < 36 ? "SneakTrigger"
                       : step < 44 ? "GhostTrigger"
                                   : "SourceBox";
    Object* object = World::Current().FindByName(name);
    if (object && object->IsActive()) return object->Position();
    for (const Object* drop : World::Current().FindByName("BoxDrop")->Children())
      if (drop->IsActive()) return drop->Position();
    return hero.Position();
  };
  const auto blowsToGo = [] {
    int blows = 0;
    for (const StoryMonster* monster : World::Current().FindAllByType<StoryMonster>()) blows += monster->blows;
    return blows;
  };
  int lastStep = -2;
  bool hasGoneTooFar = false, hasLookedInTheBag = false, hasReadOnAPhone = false, hasSlowedDown = false,
       hasHeldHit = false;
  const double patience = Clock::PreciseTime() + 400;
  while (IsIn(kPrologue) && Clock::PreciseTime() < patience) {
    const int step = StepOfPrologue();
    if (std::exchange(lastStep, step) != step) KeepPicture(fmt::format("step{:02}", step));
    const Vec3 way = goal(step) - hero.Position();
    Input::FeedKey(Key::A, way.x < -0.4f);
    Input::FeedKey(Key::D, way.x > 0.4f);
    Input::FeedKey(Key::W, way.z > 0.4f);
    Input::FeedKey(Key::S, way.z < -0.4f);
    Input::FeedKey(Key::LeftControl, Shows("Sneak") && step < 36);
    // A player who stops running just before the gate is reminded to run while the gate hides the button.
    if (step == 43 && way.Length() < 2 && !std::exchange(hasSlowedDown, true))
      MsgCenter::SendMsgEasy(StoryTask::Repeat, RoleMoveState::Ghost);
    EXPECT_FALSE(step == 48 && Shows("GhostRun"));
    if (Shows("Sneak") && Shows("Task") && !std::exchange(hasReadOnAPhone, true)) {
      GlobalConfig::Current().platform = Platform::MOBILE;
      RunSeconds(1.1, 0.05);
      EXPECT_TRUE(ui::Player::Sees("(hold Sneak)"));
      GlobalConfig::Current().platform = Platform::EDITOR;
    }
    // The story must go on for a player who does not find the key for running, and no blow may need aiming.
    Object* box = World::Current().FindByName("SourceBox");
    const Vec3 toBox = box ? (box->Position() - hero.Position()).Flat() : Vec3{};
    if (box && box->IsActive() && step >= 49 && toBox.Length() < 2) hero.SetRotation(Quat::LookRotation(-toBox));
    if (step == 51 && !std::exchange(hasGoneTooFar, true)) {
      const std::pair<Vec3, const char*> places[] = {
          {{4, 0, 0}, "arrow-left"}, {{-4, 0, 0}, "arrow-right"}, {{0, 0, -3}, "arrow-up"}};
      for (const auto& [beside, arrow] : places) {
        hero.SetPosition(box->Position() + beside);
        RunSeconds(1.2, 0.05);
        EXPECT_EQ(ui::Player::Find("Task/Icon_n")->Get<ui::Image>()->GetSprite()->name, arrow);
      }
    }
    if (hero.Get<CharactorView>()->itemC > 0 && !std::exchange(hasLookedInTheBag, true)) {
      ui::Player::Click("ItemMenu");
      EXPECT_TRUE(ui::Player::Sees("Only parts for an axe"));
    }
    if (Shows("AtkFist") && blowsToGo() > 0 && !std::exchange(hasHeldHit, true)) {
      const Vec2 button = ui::Player::MiddleOf("AtkFist"), road{960, 300};
      const std::tuple<Vec2, Key, const char*> ways[] = {
          {button, Key::Mouse0, "the button"}, {road, Key::E, "its key"}, {road, Key::Mouse0, "as in matches"}};
      for (const auto& [pointer, held, name] : ways) {
        ui::Player::MoveTo(pointer);
        ui::Player::Hold(held, true);
        for (int blow = 1; blow <= 2; ++blow)
          EXPECT_TRUE(RunUntil([&, before = blowsToGo()] { return blowsToGo() < before; }))
              << name << ", blow " << blow;
        ui::Player::Hold(held, false);
      }
    }
    if (Shows("TalkPanel/Tip")) ui::Player::ClickAt({960, 500});
    if (Shows("ItemMenu") && step == 26 && !Shows("UseItem_1")) ui::Player::Click("ItemMenu");
    ui::Player::Press(Key::E);
    RunFrames(4, 0.03);
  }
  Reach(GameSceneID::MainMotel_Empty);
  // The prologue comes only once.
  Quit();
  SignInAs("Dot");
  Reach(GameSceneID::MainMotel_Empty);
}

TEST_F(TutorialStory, SkippingTheTutorialLeadsToTheMotelForGood) {
  SignInAs("Dot");
  Reach(kPrologue);
  ui::Player::Click("SettingBtn");  // not every phone has a key for the menu
  ui::Player::Click("btn_Close");
  ui::Player::Click("SkipBtn");
  ui::Player::Click("MsgTipPanel/CancelBtn");
  RunSeconds(1);
  EXPECT_TRUE(IsIn(kPrologue));
  Skip("SkipBtn");
  Reach(GameSceneID::MainMotel_Empty);
  ui::Player::Press(Key::Escape);
  RunSeconds(0.4);
  EXPECT_FALSE(Shows("JumpAllBtn")) << "the menu has the screen to itself";
  ui::Player::Click("btn_Close");
  RunSeconds(0.4);
  Skip("JumpAllBtn");
  Reach(GameSceneID::Main_Motel);
  Quit();
  SignInAs("Dot");
  Reach(GameSceneID::Main_Motel);
}

TEST_F(TutorialStory, SkippingTheLessonsDuringAJobFreesAllHeroes) {
  GoOnAfter(Event_Teach::TeachBasement_WFCheck);
  Reach(kLessons[0].scene);
  Begin(kLessons[0]);
  RunSeconds(1, 0.05);
  EXPECT_EQ(model::Heroes().GetFreeHeros().size(), 3u);
  Skip("SkipLessonsBtn");
  Reach(GameSceneID::Main_Motel);
  EXPECT_EQ(model::Heroes().GetFreeHeros().size(), 4u);
}

TEST_F(TutorialStory, AClickOnTheArrowLeadsToItsSpotAndTheNextOneOpensTheJob) {
  const std::pair<Event_Teach, Lesson> kSpots[] = {{Event_Teach::TeachBasement_WFCheck, kLessons[0]},
                                                   {Event_Teach::TeachBuild_BuildCheck_4, kLessons[4]},
                                                   {Event_Teach::TeachBuild_BuildCheck_5, kLessons[5]}};
  SignInAs("Dot");
  Reach(kPrologue);
  for (const auto& [done, lesson] : kSpots) {
    OnServer([done = done](services::Player& player) { player.account.guides = {int(done)}; });
    Quit();
    SignInAs("Dot");
    Reach(lesson.scene);
    Listen(lesson.before);
    RunSeconds(0.5);
    const Vec3 arrow = World::Current().FindByName("Here")->Position();
    const auto click = [arrow] {
      const Vec3 seen = Camera::Main()->WorldToScreen(arrow);
      ui::Player::ClickAt({seen.x, seen.y});
    };
    click();
    const char* offer = lesson.job ? "TrgBtn" : "FixBtn";
    ASSERT_TRUE(RunUntil([offer] { return Shows(offer); }, 20)) << lesson.spot;
    RunSeconds(0.5);
    click();
    RunSeconds(0.4);
    EXPECT_TRUE(UIWindows::IsVisible(lesson.job ? WindowID::ConstructPanel_Teach : WindowID::RepairTools_Teach))
        << lesson.spot;
  }
}

TEST_F(TutorialStory, AClickOnTheDrainLeadsToTheBoard) {
  GoOnAfter(Event_Teach::TeachBasement_Enter);
  Reach(GameSceneID::Teach_Basement_ItemCheck);
  Listen(2);
  ASSERT_TRUE(RunUntil([] { return Shows("OuterTaskBtn_p"); }));
  RunSeconds(0.5);
  const Vec3 seen = Camera::Main()->WorldToScreen(World::Current().FindByName("WayOut")->Position());
  ui::Player::ClickAt({seen.x, seen.y});
  EXPECT_TRUE(RunUntil([] { return Shows("GoBtn"); }, 10));
}

TEST_F(TutorialStory, OnAPhoneTheLessonsGoOnAfterALongPause) {
  const auto stayAway = [this] {
    world.SetPaused(true);
    world.SetPaused(false);
    RunFrames(1, 100);
    ASSERT_TRUE(RunUntil([] { return LevelScene::id() == int(GameSceneID::Virtual); }, 20));
  };
  SignInAs("Dot");
  Reach(kPrologue);
  Skip("SkipBtn");
  Reach(GameSceneID::MainMotel_Empty);
  stayAway();
  Reach(GameSceneID::MainMotel_Empty);
  Listen(6);
  Reach(GameSceneID::Teach_Basement);

  OnServer([](services::Player& player) { player.account.guides = {int(Event_Teach::TeachBasement_WFCheck)}; });
  stayAway();
  Reach(kLessons[0].scene);
  Begin(kLessons[0]);
  stayAway();
  Reach(kLessons[0].scene);
  Do(kLessons[0]);
  Listen(1);
  Reach(kLessons[1].scene);
}

TEST_F(TutorialStory, ALessonIsAsItWasAfterTheWindowWasMinimizedForLong) {
  const auto staysAsItIs = [this] {
    const Ref<LevelScene> scene = LevelScene::scene();
    const double time = Clock::PreciseTime();
    world.SetSeen(false);
    RunFrames(1);
    RunSeconds(100, 0.25);
    EXPECT_NEAR(Clock::PreciseTime(), time, 1);
    world.SetSeen(true);
    RunSeconds(1);
    return scene && !world.IsPaused();
  };
  SignInAs("Dot");
  Reach(kPrologue);
  EXPECT_TRUE(staysAsItIs());
  Skip("SkipBtn");
  Reach(GameSceneID::MainMotel_Empty);
  OnServer([](services::Player& player) { player.account.guides = {int(Event_Teach::TeachBasement_WFCheck)}; });
  Quit();
  SignInAs("Dot");
  Reach(kLessons[0].scene);
  Begin(kLessons[0]);
  EXPECT_TRUE(staysAsItIs());
  ASSERT_TRUE(RunUntil([] { return Shows("next"); }, 20)) << "the job goes on";
}

TEST_F(TutorialStory, ASignInElsewhereIsToldInThePrologueAndInTheLessons) {
  constexpr int kSignedInElsewhere = 905;
  const auto isToldAndSignsInAgain = [this] {
    servers->Kick(model::Login().UserID, kSignedInElsewhere);
    ASSERT_TRUE(RunUntil([] { return ui::Player::Sees("Sign in again"); }, 20));
    RunSeconds(1);
    ui::Player::Click("TrueBtn");
    Reach(GameSceneID::Login);
    EXPECT_EQ(Clock::TimeScale(), 1);
  };
  SignInAs("Dot");
  Reach(kPrologue);
  isToldAndSignsInAgain();
  ui::Player::Click("Login_Dev_c");
  Reach(kPrologue);
  Skip("SkipBtn");
  Reach(GameSceneID::MainMotel_Empty);
  isToldAndSignsInAgain();
}

TEST_F(TutorialStory, NoLessonIsSkippedOrRepeatedOnABadLine) {
  GoOnAfter(Event_Teach::TeachBuild_BuildCheck);
  Reach(kLessons[1].scene);
  // The server's answer about the lesson before was lost, so it has been asked for again, and comes twice.
  MsgCenter::SendMsgEasy(EventSceneCheck::NextEvent, int(Event_Teach::TeachBuild_BuildCheck));
  RunSeconds(1, 0.05);
  ASSERT_TRUE(IsIn(kLessons[1].scene));

  Begin(kLessons[1]);
  servers->Faults().DropAt("connector.handshake", 3);
  DropLines();
  ASSERT_TRUE(RunUntil([] { return Shows("next"); }, 20));
  EXPECT_FALSE(IsLineQuiet());
  AwaitQuietLine();
  RunSeconds(1.5, 0.05);
  AwaitQuietLine();
  Quit();
  SignInAs("Dot");
  Reach(kLessons[2].scene);
}

TEST_F(TutorialStory, ABuildingFromTheListHasNoClockOnceItStands) {
  GoOnAfter(Event_Teach::TeachBuild_BuildCheck);
  Reach(kLessons[1].scene);
  const auto machine = std::make_shared<BuildingNet>();
  machine->buildingGUID = "machine";
  machine->buildingID = int(BuildType::RadiationMachine);
  machine->status = int(BuildState::Building);
  machine->UpdateProgress({.buildingGUID = "machine", .buildLeftTime = 2, .processID = 1});
  Face::facade().ModifyModel<Teach_PveModel>().building = machine;
  ASSERT_TRUE(RunUntil([&] { return machine->State() == BuildState::Normal; }, 10));
  EXPECT_TRUE(machine->progressDict.Empty());
}

class TutorialOnAnyLine : public TutorialStory, public OnAnyLine {
 protected:
  // One press must be enough to go on, and no message about the line may come up.
  void ComeTo(GameSceneID scene) {
    ASSERT_TRUE(WaitUntil([&] {
      RunFrames(1, 0.05);
      return IsIn(scene) || MsgBoxTipView::IsUp();
    }));
    EXPECT_FALSE(MsgBoxTipView::IsUp()) << int(scene);
    Reach(scene);
    AwaitQuietLine();
  }
};

TEST_P(TutorialOnAnyLine, FinishedAndSkippedLessonsStaySo) {
  SignInAs("Dot");
  Reach(kPrologue);
  BreakTheLine(servers);
  Skip("SkipBtn");
  ComeTo(GameSceneID::MainMotel_Empty);
  servers->Faults().Clear();
  BreakTheLine(servers);
  Listen(6);
  ComeTo(GameSceneID::Teach_Basement);
  servers->Faults().Clear();
  BreakTheLine(servers);
  Skip("JumpAllBtn");
  ComeTo(GameSceneID::Main_Motel);
  EXPECT_TRUE(InStep());
}
ON_ANY_LINE(TutorialOnAnyLine)

// From an empty home to the motel. With a restart in each scene, the tutorial must go on at the same place.
TEST_F(TutorialStory, LeadsFromAnEmptyHomeToTheMotel) {
  for (const bool restarts : {false, true}) {
    SCOPED_TRACE(restarts ? "with a restart in each scene" : "in one go");
    const std::string name = restarts ? "Eve" : "Dot";
    const auto reach = [&](GameSceneID scene, GameSceneID afterRestart) {
      Reach(scene);
      if (!restarts) return;
      Quit();
      SignInAs(name);
      Reach(afterRestart);
    };
    SignInAs(name);
    reach(kPrologue, kPrologue);
    Skip("SkipBtn");
    reach(GameSceneID::MainMotel_Empty, GameSceneID::MainMotel_Empty);
    Listen(6);
    reach(GameSceneID::Teach_Basement, GameSceneID::Teach_Basement_ItemCheck);
    Listen(restarts ? 2 : 3);
    GoOut();
    reach(GameSceneID::TrainStation_PVE_Teach, GameSceneID::Teach_Basement_ItemCheck);
    if (restarts) {
      Listen(2);
      GoOut();
      Reach(GameSceneID::TrainStation_PVE_Teach);
    }
    FetchFuel();
    reach(GameSceneID::Teach_Basement_ItemCheck, GameSceneID::Teach_Basement_WFCheck);  // the can has reached the motel
    Listen(restarts ? 2 : 2 + 4);
    GoOut();
    reach(GameSceneID::Teach_PVE, GameSceneID::Teach_Basement_WFCheck);
    if (restarts) {
      Listen(2);
      GoOut();
      Reach(GameSceneID::Teach_PVE);
    }
    if (!restarts) RunSeconds(60, 0.05);  // another character is there, but leaves the supper
    FetchSupper();
    reach(GameSceneID::Teach_Basement_WFCheck, GameSceneID::MainBuild_Teach);
    if (!restarts) Listen(2 + 2);
    for (const Lesson& lesson : kLessons) {
      SCOPED_TRACE(int(lesson.scene));
      Reach(lesson.scene);
      Do(lesson);
      if (restarts) {
        Quit();
        SignInAs(name);  // a finished lesson does not come again
      } else {
        Listen(1);
      }
    }
    if (!restarts) {
      Reach(GameSceneID::MainBuild_Teach_8);
      ui::Player::Click("JumpAllBtn");
      ui::Player::Click("MsgTipPanel/CancelBtn");
      Listen(3);
    }
    Reach(GameSceneID::Main_Motel);
    EXPECT_TRUE(InStep());
    Quit();
  }
}

// If the hero falls, the time runs out or the player turns back, the tutorial offers the same outing again.
TEST_F(TutorialStory, AHeroIsAsStrongInTheLessonsAsInTheMotel) {
  SignInAs("Dot");
  Reach(kPrologue);
  std::vector<services::Fighter> fighters;
  OnServer([&](services::Player& player) {
    for (const services::Hero& hero : player.account.heroes) fighters.push_back(FighterOf(player, hero.heroGUID, {}));
  });
  for (const services::Fighter& fighter : fighters) {
    const auto lesson = Configs::Manager().GetData<TeachPVERoleData>(fmt::format("Role_{}_Data", fighter.heroID));
    ASSERT_TRUE(lesson);
    const std::pair<Prop_PVP, float> shown[] = {{Prop_PVP::HP, lesson->HP},
                                                {Prop_PVP::ENERGY, lesson->ENERGY},
                                                {Prop_PVP::ENERGY_RECOVER, lesson->ENERGY_RECOVER},
                                                {Prop_PVP::ATTACK, lesson->ATTACK},
                                                {Prop_PVP::ATTACK_SPPED, lesson->ATTACK_SPPED},
                                                {Prop_PVP::MOVE_SPEED, lesson->MOVE_SPEED},
                                                {Prop_PVP::CRITICAL, lesson->CRITICAL},
                                                {Prop_PVP::EXPLORE, lesson->EXPLORE},
                                                {Prop_PVP::DEFENCE, lesson->DEFENCE},
                                                {Prop_PVP::TREAT, lesson->TREAT},
                                                {Prop_PVP::LOAD, lesson->LOAD}};
    for (const auto& [prop, value] : shown) {
      const auto own = std::ranges::find(fighter.props, int(prop), &PropNet::id);
      ASSERT_NE(own, fighter.props.end());
      EXPECT_NEAR(value, own->val, 0.01f) << "property " << int(prop) << " of hero " << fighter.heroID;
    }
  }
}

TEST_F(TutorialStory, AnOutingThatIsLostOrLeftIsOfferedAgain) {
  SignInAs("Dot");
  Reach(kPrologue);
  Skip("SkipBtn");
  Reach(GameSceneID::MainMotel_Empty);
  Listen(6);
  Reach(GameSceneID::Teach_Basement);
  Listen(3);
  const auto goOut = [this] {
    GoOut();
    Reach(GameSceneID::TrainStation_PVE_Teach);
    RunSeconds(2, 0.05);
  };
  goOut();
  {
    const BattleWorld::Scope scope(LevelScene::Scene<LockstepScene>()->world());
    PlayerEntity& hero = *Service<PlayerService>().mainPlayer;
    Object& spot = Object::Create("Spot");
    spot.SetPosition(hero.view().position());
    spot.Add<SphereCollider>().isTrigger = true;
    spot.Add<TriggerShow>().showTxtId = int(TxT::build_VegetationPoolMain_noneSeed);
    RunSeconds(0.5);
    EXPECT_TRUE(ui::Player::Sees("Nothing is sown")) << "a hint at the hero's place";
    Service<ItemService>().SetItem(hero, ItemType::Components, 1002, 2);
    hero.truth().currHp = 0;
    Service<HpService>().PerishIfSpent(hero);
  }
  Reach(GameSceneID::Teach_Basement_ItemCheck);
  EXPECT_EQ(Face::facade().ModifyModel<Teach_PveModel>().currItemBag[ItemType::Components][1002].itemNum, 2);
  EXPECT_TRUE(RunUntil([] { return ui::Player::Sees("carried"); }, 5));
  Listen(1 + 2);
  goOut();
  LevelScene::Scene<LockstepScene>()->world().match.surplusTime = 1;
  Reach(GameSceneID::Teach_Basement_ItemCheck);
  EXPECT_TRUE(RunUntil([] { return ui::Player::Sees("fetched"); }, 5));
  Listen(1 + 2);
  goOut();
  ui::Player::Press(Key::Escape);
  RunSeconds(0.4);
  KeepPicture("menu");
  ui::Player::Click("btn_Back");
  RunSeconds(0.4);
  KeepPicture("leave");
  ui::Player::Click("LeftOKBtn");
  Reach(GameSceneID::Teach_Basement_ItemCheck);
  Listen(2);

  // In this scene, "Back" leads nowhere else, so it only closes the menu.
  ui::Player::Click("SettingBtn");
  RunSeconds(0.4);
  KeepPicture("menu");
  ui::Player::Click("btn_Back");
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Menu_Main));
  goOut();

  // The player has skipped the other lessons before leaving, but the line was slow.
  TeachRequest::SkipLessons();
  RunSeconds(1);
  ui::Player::Press(Key::Escape);
  RunSeconds(0.4);
  ui::Player::Click("btn_Back");
  RunSeconds(0.4);
  ui::Player::Click("LeftOKBtn");
  Reach(GameSceneID::Main_Motel);
}

}  // namespace
}  // namespace game
