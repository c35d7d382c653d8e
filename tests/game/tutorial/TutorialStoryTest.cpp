#include "game/tutorial/Teach_PveModel.h"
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
