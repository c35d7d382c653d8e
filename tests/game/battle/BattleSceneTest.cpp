// The scene of a match in the running game, with a loopback instead of the relay.
#include <gmock/gmock.h>

#include "game/battle/lockstep/FrameService.h"
#include "game/battle/net/SimulateRelayLockstepNet.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/scene/PVPScene.h"
#include "game/core/GlobalConfig.h"
#include "game/core/Provided.h"
#include "game/data/Model.h"
#include "game/framework/ui/UIWindows.h"
#include "services/motel/Player.h"
#include "tests/support/Battles.h"
#include "tests/support/MotelTest.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

// Plays whole matches inside the running game and looks at what the scene does to the clock, the
// controls, the relay's state and the world. GoTo changes the scene and waits until it is there,
// so Scene and the battle's services may be used after it. The tests then let time pass with
// RunSeconds or RunFrames, because commands and answers take effect over later frames. WatchedRoom
// stands in for the relay where a match fails to start.
class BattleScene : public MotelTest {
 protected:
  void GoTo(GameSceneID place) {
    GameScene::scene()->ToScene(place);
    WaitForScene(place);
  }
  static PVPScene& Scene() { return *Ref<PVPScene>(GameScene::Scene<PVPScene>()); }
};

TEST_F(BattleScene, ASampleRunsOnTheClockCanBePatchedAndGivenUpAndLeavesNothingBehind) {
  // The second visit repeats all the checks after a complete return home, so anything left over
  // from the first would show.
  for (int visit = 0; visit < 2; ++visit) {
    GoTo(GameSceneID::PVP_Fuel_Hsp);
    ASSERT_EQ(AllPlayers().size(), 4u);
    EXPECT_NEAR(Clock::StepLength(), 0.022, 0.0001);
    const FP before = model::Relay().elapsedTime;
    RunSeconds(2);
    EXPECT_NEAR((model::Relay().elapsedTime - before).ToFloat(), 2, 0.15);

    // The script writes 2 and C++ reads 2 below, which shows that both work on the same player.
    // The replaced StateUpdate writes 7, so a 7 after the death proves that the patch ran.
    Lua(R"(local own = GameServices.sharedInstance():GetService('PlayerService').mainPlayer
           own.uniqueData.truthData.currArmsNum = 2
           replace(TSDeadSystem, 'StateUpdate', function(self, player) player.uniqueData.truthData.currArmsNum = 7 end))");
    PlayerEntity& own = *Service<PlayerService>().mainPlayer;
    EXPECT_EQ(own.truth().currArmsNum, 2);
    Service<IInputService>().OffLine();
    RunSeconds(1);
    EXPECT_TRUE(own.isDead());
    EXPECT_EQ(own.truth().currArmsNum, 7);
    // The patch is taken back before leaving, or it would still be in force on the second visit.
    Lua("replace(TSDeadSystem, 'StateUpdate', nil)");

    GoTo(GameSceneID::Main_Motel);
    EXPECT_FALSE(BattleWorld::CurrentIfAny());
    // The match runs on steps of 0.022, and going home has to put back 0.02.
    EXPECT_NEAR(Clock::StepLength(), 0.02, 0.0001);
  }
}

TEST_F(BattleScene, AfterALongFrameBoxesAndBlowsComeNoLaterThanBefore) {
  GoTo(GameSceneID::PVP_Fuel_Hsp);
  RunFrames(10, 0.1);
  // This one frame of 0.4 covers about 18 steps of 0.022. After a single ordinary frame nothing
  // may be left to catch up with.
  RunFrames(1, 0.4);
  RunFrames(1, 0.1);
  EXPECT_EQ(Service<FrameService>().PursueFrame(), 0);
}

TEST_F(BattleScene, TheControlsAreFreeAgainAfterADoorEvenIfTheTruthRefusesItOrNeverHearsOfIt) {
  GoTo(GameSceneID::PVP_Fuel_Hsp);
  PlayerEntity& own = *Service<PlayerService>().mainPlayer;
  const ThingStatePVPPortal* door = nullptr;
  // A roomID above 0 is taken below as being inside a room, so this picks a door that stands
  // outside. If several do, the last one counts.
  for (const auto& [id, portal] : Scene().world().goods->allThingStatePortal)
    if (portal->roomID < 1) door = portal.Get();
  ASSERT_TRUE(door);

  // Moves only the predicted position to the door and runs the command through the prediction. The
  // truth's position stays where it was, and the command is handed back without being offered to
  // the relay, so the caller decides whether the truth hears of it.
  const auto predictTheDoor = [&] {
    own.Get<OPPositionComponent>().value = door->portalPosition;
    InputCmd cmd = Service<IInputService>().CaptureInput().value();
    cmd.Use(InputCmdUseType::Portal, door->goods.SID);
    Service<FrameService>().InputFrame(cmd);
    Scene().world().Execute();
    return cmd;
  };
  predictTheDoor();
  RunSeconds(1);
  ASSERT_TRUE(Service<IInputService>().inPortal) << "the command has gone down with the line";
  // The first command was never offered, so no answer can free the controls; the restored line has
  // to do it.
  Service<IInputService>().OnLineRestored();
  EXPECT_FALSE(Service<IInputService>().inPortal);

  // The refusal comes first, while the truth still has the player away from the door. In the
  // second round the truth is moved there too, and the player ends up in the room.
  for (const bool reallyThere : {false, true}) {
    if (reallyThere) own.Get<TSPositionComponent>().value = door->portalPosition;
    const InputCmd cmd = predictTheDoor();
    ASSERT_TRUE(Service<IInputService>().inPortal);

    Service<IInputService>().OfferInput(cmd);
    RunSeconds(1);
    EXPECT_FALSE(Service<IInputService>().inPortal);
    EXPECT_EQ(Scene().roomID > 0, reallyThere);
    // Whether the door was refused or passed, the prediction has to agree with the truth again.
    EXPECT_EQ(own.Get<OPPositionComponent>().value, own.position());
  }
}

TEST_F(BattleScene, ThePortalIsFreeAgainWhenTheServerClosesItWithoutAHero) {
  // The recorder is set up before the server speaks, so that the answer cannot be missed.
  const PostedMessages posted({BuildObj::SetPortal});
  OnServer([](services::Player& player) { player.Push("OnLeavePvp", {}); });
  EXPECT_TRUE(WaitUntil([&] { return !posted.all.empty(); }));
  EXPECT_FALSE(model::Relay().isDisconnect) << "no hero waits, so none is called off";
}

TEST_F(BattleScene, OnlyATesterGetsTheSlowLineAndItsSwitch) {
  // The switch is set before the scene is entered, so that the match starts with it.
  GlobalConfig::Current().DEBUG_RELAY = true;
  GoTo(GameSceneID::PVP_Fuel_Hsp);
  UIWindows::CutCanvas(true);
  RunSeconds(4);
  EXPECT_THAT(Service<INetworkService>().DelayVal(), testing::AllOf(testing::Ge(1000), testing::Le(1150)));

  ui::Player::Click("Simulate");
  RunSeconds(2);
  EXPECT_LT(Service<INetworkService>().DelayVal(), 50);
}

// WatchedRoom replaces the relay for as long as it lives, and counts the calls of AbandonMatch.
struct WatchedRoom : IRelayTransportMaker {
  // The provider is a plain function pointer, and a lambda that captures nothing cannot know its
  // room. It finds the room through the static current, so two rooms must not be alive at once.
  WatchedRoom() { current = this; }
  ~WatchedRoom() override { provider<IRelayTransportMaker> = before; }
  INetworkService& AddTransport(Object& holder) override { return holder.Add<SimulateRelayLockstepNet>(); }
  void AbandonMatch() override { ++abandoned; }

  static inline IRelayTransportMaker* current = nullptr;
  // Installs the replacement and remembers the old provider in one step, for the destructor to put
  // back.
  IRelayTransportMaker* (*before)() = std::exchange(
      provider<IRelayTransportMaker>, +[] { return current; });
  int abandoned = 0;
};

TEST_F(BattleScene, AMatchThatCannotStartLeavesTheRoomAndLeadsHome) {
  WatchedRoom room;
  FillMatch(model::Relay(), GameSceneID::PVP_Fuel_Hsp, 2, 1);
  AddContent("Plans/Battles/Hospital.txt", "scene 18\nnonsense");
  GameScene::scene()->ToScene(GameSceneID::PVP_Fuel_Hsp);
  // Either sign will do: the scene may appear, or the match may be marked as over before a scene
  // can be seen.
  ASSERT_TRUE(WaitUntil([] { return GameScene::Scene<PVPScene>() || model::Relay().isGameOver == 2; }));
  WaitForScene(GameSceneID::Main_Motel);
  EXPECT_FALSE(BattleWorld::CurrentIfAny());
  // The room must be left exactly once, however many steps of the failed start notice the failure.
  EXPECT_EQ(room.abandoned, 1);
  EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("Hospital.txt")));
}

}  // namespace
}  // namespace game
