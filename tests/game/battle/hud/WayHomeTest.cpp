// The way from a match's result back to the motel, in the running game.
#include "game/Game.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/world/BattleWorld.h"
#include "game/framework/ui/UIWindows.h"
#include "game/net/requests/DayRequests.h"
#include "game/scene/GameScene.h"
#include "services/outings/Outings.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

// Ends matches in different ways and checks what the player is told afterwards. The motel speaks
// of the lost bag after a countdown nobody touched or a match that showed no result, but not after
// he has clicked the result away or given up. LoseABagInAMatch plays the server's part and is
// called once the motel is reached. The last test follows the warnings that come before quitting.
class BattleHudAtTheEnd : public MotelTest {
 protected:
  // LoseABagInAMatch returns once the game has heard of it, because the answer to its request comes behind the news.
  void LoseABagInAMatch() {
    // The server sends the first hero out and at once has him home without his bag, apart from the
    // match on the screen.
    OnServer([](services::Player& player) {
      const services::Hero& hero = player.account.heroes.front();
      const std::string outing = SendOut(player, hero, int(GameSceneID::PVP_Plumbum_Pak), 60).guid;
      BringHome(player, outing, {}, services::Bag::StayedThere);
    });
    DayAndNightRequest().Request();
    AwaitQuietLine();
  }
};

TEST_F(BattleHudAtTheEnd, TheButtonAndTheCountdownLeadHomeAndNoWindowComesAlong) {
  for (const bool clicks : {true, false}) {
    GameScene::scene()->ToScene(GameSceneID::PVP_Plumbum_Pak);
    WaitForScene(GameSceneID::PVP_Plumbum_Pak);
    Service<IInputService>().OffLine();
    ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::SettleAccounts); }));
    RunSeconds(0.5);
    // Without a click, 20 seconds must outlast the countdown.
    clicks ? ui::Player::Click("ButtonExit") : RunSeconds(20, 0.1);
    WaitForScene(GameSceneID::Main_Motel);
    LoseABagInAMatch();
    RunSeconds(2, 0.1);
    EXPECT_EQ(ui::Player::Sees("The last match is over. The bag stays there."), !clicks);
    // Loaded is asked rather than IsVisible, since a window that is merely hidden would have come
    // along too.
    for (const WindowID window : {WindowID::SettleAccounts, WindowID::PVPCastItemShopPanel, WindowID::MainBeach,
                                  WindowID::PVP_RoleUseItemTipPanel, WindowID::PVP_RoleBloodTipAnimPanel})
      EXPECT_FALSE(UIWindows::Loaded(window)) << int(window);
  }
  EXPECT_TRUE(InStep());
}

TEST_F(BattleHudAtTheEnd, WhoeverGivesUpKnowsOfTheBagAndTheNextOutingTellsItsOwnEnd) {
  // This only waits for the motel, so the caller must have set out for it already.
  const auto tellsAtHome = [this] {
    WaitForScene(GameSceneID::Main_Motel);
    LoseABagInAMatch();
    RunSeconds(2, 0.1);
    return ui::Player::Sees("The last match is over.");
  };
  const auto enter = [this] {
    GameScene::scene()->ToScene(GameSceneID::PVP_Plumbum_Pak);
    WaitForScene(GameSceneID::PVP_Plumbum_Pak);
  };
  enter();
  ui::Player::Press(Key::Escape);
  ui::Player::Click("btn_Back");
  RunSeconds(0.5);
  ui::Player::Click("OKBtn");
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::SettleAccounts); }));
  RunSeconds(20, 0.1);  // nobody touches anything any more
  // The countdown led home here as well, yet the motel is silent, because the player himself
  // confirmed that he gives up.
  EXPECT_FALSE(tellsAtHome());

  enter();
  GameScene::scene()->ToScene(GameSceneID::Main_Motel);  // as after a dead line, which shows no result
  // That silence must end with the outing it belongs to, or this second loss would go untold.
  EXPECT_TRUE(tellsAtHome());
  EXPECT_TRUE(ui::Player::Sees("The hero is home, but the bag is lost."));
}

TEST_F(BattleHudAtTheEnd, QuittingInAMatchTellsWhatItCosts) {
  GameScene::scene()->ToScene(GameSceneID::PVP_Plumbum_Pak);
  WaitForScene(GameSceneID::PVP_Plumbum_Pak);
  ui::Player::Press(Key::Escape);
  EXPECT_TRUE(ui::Player::Sees("You can be hurt while this is open."));
  ui::Player::Click("btn_Exit");
  EXPECT_TRUE(ui::Player::Sees("What you have found will be lost"));
  ui::Player::Press(Key::Escape);
  EXPECT_FALSE(ui::Player::Sees("What you have found will be lost"));
  // Escape has withdrawn the question, so the first Close asks it anew and must not quit. The
  // second finds it open and does.
  Close();
  EXPECT_TRUE(ui::Player::Sees("What you have found will be lost"));
  EXPECT_FALSE(world.QuitRequest());
  Close();
  EXPECT_TRUE(world.QuitRequest()) << "the cross asks a second time";
  Service<IInputService>().OffLine();
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::SettleAccounts); }));
  // Once the result is shown, the bag is no longer at stake.
  EXPECT_FALSE(GameScene::scene()->LosesBagIfQuit());
}

}  // namespace
}  // namespace game
