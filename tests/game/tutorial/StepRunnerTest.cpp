#include "game/data/outings/Teach_PveModel.h"
#include "game/tutorial/steps/EventScene.h"
#include "game/tutorial/steps/StepTypes.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/WindowTest.h"

namespace game {
namespace {

class StepRunnerTest : public WindowTest {
 protected:
  EventScene& Scene(const std::string& steps) {
    const std::string text =
        R"({"name": "EventScene", "EventScene": {"SceneType": "MainBuild"}, "children": [)" + steps + "]}";
    return *Build(ParseJson(text)).Get<EventScene>();
  }
  static void Post(MsgId id) { MsgCenter::SendMsgEasy(id); }
  void Forgive() { TakeComplaints(); }

  PostedMessages reports_{{EventSceneCheck::FinishEvent}};
};

TEST_F(StepRunnerTest, WorkThatEndsBeforeTheStartIsNoStep) {
  const EventScene& scene = Scene(R"({"name": "Wait", "BuildCheckExcuteAction": {}})");
  Post(EventSceneCheck::FinishAction);
  EXPECT_TRUE(reports_.all.empty());
  Post(EventSceneCheck::StartEvent);
  EXPECT_EQ(scene.currEventId, 0);
  Post(EventSceneCheck::FinishAction);
  EXPECT_EQ(reports_.all.size(), 1u);
}

TEST_F(StepRunnerTest, StepsThatEndAtOnceRunOnceAndTheGuideIsReportedOnce) {
  Face::facade().ModifyModel<Teach_PveModel>().energy = 10;
  const EventScene& scene = Scene(R"(
    {"name": "Free", "OldManCtrlExcuteAction": {"ctrl": "Release"}},
    {"name": "Free2", "OldManCtrlExcuteAction": {"ctrl": "Release"}},
    {"name": "Need", "ResourceCheckExcuteAction": {"actionData": {"checkData": [["Energy", 10], ["Gas", 999]]}}})");
  PostedMessages freed({CharacterEvent::ReleaseCtrl});
  Post(EventSceneCheck::StartEvent);
  EXPECT_EQ(scene.currEventId, 3);
  EXPECT_EQ(freed.all.size(), 2u);
  EXPECT_EQ(reports_.all.size(), 1u);
  Post(EventSceneCheck::FinishAction);
  EXPECT_EQ(reports_.all.size(), 1u);
}

TEST_F(StepRunnerTest, AStepBringsAndSendsAwayHeroes) {
  const EventScene& scene = Scene(R"(
    {"name": "Heroes", "NpcCtrlExcuteAction": {"actionData": {"checkData": [[1002, "Add"], [1003, "Remove"]]}}},
    {"name": "Building", "ConstructPanelExcuteAction": {}})");
  PostedMessages come({NpcEvent::RegistNewNpc}), go({NpcEvent::RemoveNpc});
  Post(EventSceneCheck::StartEvent);
  EXPECT_EQ(come.Numbers(NpcEvent::RegistNewNpc), std::vector{1002});
  EXPECT_EQ(go.Numbers(NpcEvent::RemoveNpc), std::vector{1003});
  EXPECT_EQ(scene.currEventId, 2);
}

TEST_F(StepRunnerTest, AStepWaitsForWhatIsShort) {
  struct Case {
    const char* step;
    bool passes;
  };
  Teach_PveModel& model = Face::facade().ModifyModel<Teach_PveModel>();
  model.Food = 10;
  model.currItemBag[ItemType::Food].Add(1001, ItemNumData(ItemType::Food, 1001, 2));
  const Case cases[] = {
      {R"("ResourceCheckExcuteAction": {"actionData": {"checkData": [["Food", 10]]}})", true},
      {R"("ResourceCheckExcuteAction": {"actionData": {"checkData": [["Food", 10], ["Water", 1]]}})", false},
      {R"("ResourceCheckExcuteAction": {"actionData": {"checkData": []}})", true},
      {R"("ResourceCheckExcuteAction": {})", false},
      {R"("ItemCheckExcuteAction": {"actionData": {"checkData": [[6, 1001, 2]]}})", true},
      {R"("ItemCheckExcuteAction": {"actionData": {"checkData": [[6, 1001, 3]]}})", false},
      {R"("ItemCheckExcuteAction": {"actionData": {"checkData": [[7, 1001, 0]]}})", false},
      {R"("ItemCheckExcuteAction": {})", true},
      {R"("LogExcuteAction": {})", true},  // with nothing to say
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.step);
    EventScene& scene = Scene(std::string(R"({"name": "Step", )") + each.step + "}");
    Post(EventSceneCheck::StartEvent);
    EXPECT_EQ(scene.currEventId, each.passes ? 1 : 0);
    DestroyNow(&scene.Owner());
  }
}

}  // namespace
}  // namespace game
