// Feeding the dog, and the errand that follows.
#include <gmock/gmock.h>

#include "game/base/heroes/NpcMgr.h"
#include "game/data/Model.h"
#include "game/data/depot/Stock.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/net/NetBehaviour.h"
#include "game/net/requests/OutingRequests.h"
#include "tests/support/MotelTest.h"
#include "tests/support/YardPlayer.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class DogStory : public MotelTest {
 protected:
  static constexpr const char* kStart = MarchStartRequest::kRoute.route;

  static Ref<DogMoveAI> Dog() { return Motel().npcMgr->dogAI; }
  static int Food() { return Stock::Count(IdentityValueType::Food); }

  static void Feed() {
    ASSERT_TRUE(YardPlayer::GoToTheDog());
    Player::Press(Key::E);
    Player::Press(Key::Return);
  }

  [[nodiscard]] bool SetsOut() {
    return WaitUntil([] { return !model::Missions().dogAtHome && model::Missions().isFed; });
  }
};

TEST_F(DogStory, TheFedDogGoesOnAnErrandThroughARestartBringsFindsAndGrowsHungryAgain) {
  const int food = Food();
  Feed();
  ASSERT_TRUE(SetsOut());
  EXPECT_EQ(Food(), food - 10);
  RunSeconds(1, 0.05);
  KeepShot("Story_dogFed");
  EXPECT_TRUE(Player::Sees("The dog is off"));
  EXPECT_TRUE(InStep());

  Quit();
  Launch();
  SignIn();
  EXPECT_FALSE(Dog());
  MarchFinishRequest finish;
  finish.eventGUID = model::Missions().allMarchMission.begin()->first;
  servers->SkipTime(181);
  ASSERT_TRUE(WaitUntil([] { return bool(Dog()); }));
  RunSeconds(1, 0.05);
  KeepShot("Story_dogBack");
  EXPECT_TRUE(Player::Sees("The dog is back") && Player::Sees("The dog brought"));
  EXPECT_TRUE(InStep());

  ASSERT_TRUE(finish.Request());  // as scripts do; a refusal would fail the test
  AwaitQuietLine();
  EXPECT_FALSE(MsgBoxTipView::IsUp());

  ASSERT_TRUE(MarchStartRequest().Request());
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("not hungry"); }));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("not hungry")));
  Player::Click("ShowStringCloseBtn");
  servers->SkipTime(180);
  EXPECT_TRUE(InStep());
  RunSeconds(16, 0.1);
  Feed();
  ASSERT_TRUE(SetsOut());

  DropLines();  // the login burst tells of the first return again, which must not count as the second
  ASSERT_TRUE(RunUntil([] { return !Dog(); }, 60));
  EXPECT_TRUE(InStep());
}

TEST_F(DogStory, TheDogEatsOnceIfTheMealsAnswerIsLostAndBringsItsFindsHome) {
  const int food = Food();
  servers->Faults().DropAfter(kStart);
  Feed();
  ASSERT_TRUE(WaitUntil([] { return NetBehaviour::Instance()->retry > 0; }));
  AwaitQuietLine();
  ASSERT_TRUE(SetsOut());
  EXPECT_TRUE(InStep());
  EXPECT_EQ(Food(), food - 10);

  DropLines();  // during the dog's way home
  servers->SkipTime(181);
  ASSERT_TRUE(WaitUntil([] { return model::Missions().dogAtHome; }, 60));
  EXPECT_TRUE(InStep());
}

TEST_F(DogStory, AMealThatTheServerRefusesOrAnErrandThatIsCalledOffKeepsTheDogInTheYard) {
  const int food = Food();
  const Ref<DogMoveAI> dog = Dog();
  servers->Faults().AnswerWith(kStart, 553);
  Feed();
  ASSERT_TRUE(WaitUntil([] { return MsgBoxTipView::IsUp(); }));
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Not enough of that")));
  Player::Click("ShowStringCloseBtn");
  RunSeconds(30, 0.1);
  ASSERT_TRUE(dog);
  EXPECT_EQ(Food(), food);

  Feed();
  ASSERT_TRUE(SetsOut());
  MarchFinishRequest finish;
  MarchCancelRequest cancel;
  finish.eventGUID = cancel.eventGUID = model::Missions().allMarchMission.begin()->first;
  ASSERT_TRUE(finish.Request());
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("still out"); })) << "no finds before the errand's end";
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("still out")));
  ASSERT_TRUE(cancel.Request());
  ASSERT_TRUE(WaitUntil([] { return model::Missions().dogAtHome; }));
  RunSeconds(30, 0.1);
  EXPECT_TRUE(Dog());
  EXPECT_TRUE(InStep());
}

}  // namespace
}  // namespace game
