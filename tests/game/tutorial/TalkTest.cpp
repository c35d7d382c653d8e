#include "engine/core/Files.h"
#include "game/tutorial/talk/TeachController.h"
#include "game/tutorial/talk/TeachView.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/WindowTest.h"

namespace game {
namespace {

class TalkTest : public WindowTest {
 protected:
  TalkTest() {
    std::filesystem::remove(Files::Persistent() / "LoadActionData.dat");
    UIWindows::ReadyWindow(WindowID::TeachLogPanel);
  }

  static TeachTalkAction Line(const std::string& words) { return {.isTest = true, .nameTex = "Gus", .logTex = words}; }
  static std::string Said() { return ui::Player::Read("txt_Log"); }
  static TeachView& Panel() { return *Loaded<TeachView>(WindowID::TeachLogPanel); }
};

TEST_F(TalkTest, ALineTypesItselfAndAPressFinishesIt) {
  PostedMessages ends({EventSceneCheck::FinishAction});
  auto& talk = Object::Create("Talk").Add<TeachTalk>();
  talk.actionList = {Line("Peaches. Or dog food."), Line("It went down well.")};
  talk.StartShow();
  RunSeconds(0.2);
  EXPECT_LT(Said().size(), 10u);
  ui::Player::Click("dialog/Plate_n");
  EXPECT_EQ(Said(), "Peaches. Or dog food.");
  ui::Player::Press(Key::Return);
  RunSeconds(1);
  EXPECT_EQ(Said(), "It went down well.");
  EXPECT_TRUE(ends.all.empty());
  ui::Player::Click("next");
  EXPECT_EQ(ends.all.size(), 1u);
}

TEST_F(TalkTest, ColouredLettersAreTypedOneByOne) {
  Panel().StartShow("A<color=#FF0000>BC</color>D");
  ASSERT_EQ(Panel().showLog.size(), 4u);
  EXPECT_EQ(Panel().showLog[0], "A");
  EXPECT_NE(Panel().showLog[1].find("#FF0000"), std::string::npos);
  EXPECT_EQ(Panel().showLog[3], "D");
}

// Portraits, pictures and marks between the lines must not stop a talk.
TEST_F(TalkTest, EveryKindOfActionLeadsOn) {
  auto& talk = Object::Create("Talk").Add<TeachTalk>();
  for (const ActionEvent event :
       {ActionEvent::None, ActionEvent::Enter, ActionEvent::ChangeBG, ActionEvent::completion, ActionEvent::Exit})
    talk.actionList.push_back({.nameID = 1001, .actionEvent = event});
  talk.actionList.push_back(Line("Here."));
  talk.StartShow();
  for (const int way : {1, 4}) {
    ASSERT_EQ(talk.WhichAction(), way);
    RunSeconds(1.2);
    ui::Player::Click("next");
  }
  RunSeconds(1);
  EXPECT_EQ(Said(), "Here.");
}

TEST_F(TalkTest, ADialogueIsTakenUpWhereItWasLeft) {
  const auto stage = [] {
    Object& root = Object::Create("Dialogue");
    auto& talk = root.AddChild("Talk").Add<TeachTalk>();
    auto& choice = root.AddChild("Choice").Add<TeachSelectionsNode>();
    auto& answer = root.AddChild("Answer").Add<TeachTalk>();
    talk.actionList = {Line("One."), Line("Two.")};
    answer.actionList = {Line("Three.")};
    choice.dataList = {{.isTest = true, .node = &answer, .nameTex = "Go on"}};
    talk.AddNode(&choice);
    root.Add<TeachStart>();
    return &root;
  };
  Object* dialogue = stage();
  TeachController::Instance().StartAction();
  RunSeconds(1);
  ui::Player::Click("next");
  DestroyNow(dialogue);

  TeachController::Instance().LoadActionData();
  dialogue = stage();
  TeachController::Instance().StartAction();
  RunSeconds(1);
  EXPECT_EQ(Said(), "Two.");
  ui::Player::Click("next");
  RunFrames();
  ui::Player::Click("'Go on'");
  RunSeconds(1);
  EXPECT_EQ(Said(), "Three.");
  TeachController::Instance().ResetLoad();
  DestroyNow(dialogue);
  stage();
  TeachController::Instance().StartAction();
  RunSeconds(1);
  EXPECT_EQ(Said(), "One.");
}

}  // namespace
}  // namespace game
