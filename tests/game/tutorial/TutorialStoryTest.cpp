#include "game/tutorial/Teach_PveModel.h"
#include "game/tutorial/story/TeachStoryView.h"
#include "game/base/avatar/CharactorView.h"
#include "services/motel/Player.h"
#include "tests/game/tutorial/TutorialTest.h"

namespace game {
namespace {

class TutorialStory : public TutorialTest {
 protected:
  struct Lesson {
    GameSceneID scene{};
    const char* spot = "";
    const char* job = "";  // the button that opens it; none for the trade
    int before = 1;
  };
  static constexpr Lesson kLessons[] = {{GameSceneID::MainBuild_Teach, "Heap", "TakeDownBtn", 1},
                                        {GameSceneID::MainBuild_Teach_2, "Plot", "BuildBtn", 2},
                                        {GameSceneID::MainBuild_Teach_3, "CrushMachine", "MakeBtn", 1},
                                        {GameSceneID::MainBuild_Teach_4, "CraftsmanTable", "MakeBtn", 1},
                                        {GameSceneID::MainBuild_Teach_5, "Reception", nullptr, 1},
                                        {GameSceneID::MainBuild_Teach_6, "DefenseDoor", "RepairBtn", 2},
                                        {GameSceneID::MainBuild_Teach_7, "TreatMent", "MakeBtn", 2}};

  void Do(const Lesson& lesson) {
    Listen(lesson.before);
    KeepPicture("task");
    WalkTo(lesson.spot, lesson.job ? "TrgBtn" : "FixBtn");
    KeepPicture("offer");
    ui::Player::Press(Key::E);
    RunSeconds(0.4);
    if (lesson.job) {
      ui::Player::Click("ConstructPanel_Teach/" + std::string(lesson.job));
      RunSeconds(0.4);
      KeepPicture("job");
      ui::Player::Click(Shows("WorkBtn") ? "WorkBtn" : "ExcuteBtn");
      RunSeconds(3, 0.05);
      KeepPicture("work");
    } else {
      KeepPicture("job");
      ui::Player::Click("EnterBtn");
    }
    Listen(1);
  }
};

// A counter that tells where the story is; what to do then is on the screen.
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
  int lastStep = -2;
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
    Input::FeedKey(Key::LeftShift, Shows("GhostRun") && step < 44);
    if (Shows("TalkPanel/Tip")) ui::Player::ClickAt({960, 500});
    if (Shows("ItemMenu") && step == 26 && !Shows("UseItem_1")) ui::Player::Click("ItemMenu");
    ui::Player::Press(Key::E);
    RunFrames(4, 0.03);
  }
  Reach(GameSceneID::MainMotel_Empty);
  // Once is enough.
  Quit();
  SignInAs("Dot");
  Reach(GameSceneID::MainMotel_Empty);
}

TEST_F(TutorialStory, TheLessonsInTheYardLeadToTheMotel) {
  SignInAs("Dot");
  Reach(kPrologue);
  ui::Player::Click("SkipBtn");
  Reach(GameSceneID::MainMotel_Empty);
  Listen(4);
  Reach(GameSceneID::Teach_Basement);
  Listen(3);
  KeepPicture("trip");
  EXPECT_TRUE(Shows("OuterTaskBtn_p"));
  for (const int guide : {1002, 1003})
    servers->WithPlayer(model::Login().UserID,
                        [&](services::Player& player) { player.account.guides.push_back(guide); });
  Quit();
  SignInAs("Dot");
  for (const Lesson& lesson : kLessons) {
    SCOPED_TRACE(int(lesson.scene));
    Reach(lesson.scene);
    Do(lesson);
  }
  Reach(GameSceneID::MainBuild_Teach_8);
  Listen(3);
  Reach(GameSceneID::Main_Motel);
  EXPECT_TRUE(InStep());
}

}  // namespace
}  // namespace game
