#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "tests/game/account/Market.h"

namespace game {
namespace {

TEST_F(Market, TheOpenLeaderboardFollowsWhatItsPlayerGains) {
  ui::Player::Click("RankBtn");
  ui::Player::Click("PveToggle");
  ASSERT_TRUE(WaitUntil([] { return ui::Player::Sees("Eve"); }));
  OnServer(Own(), [](services::Player& player) { player.account.resource.reputation = 777; });
  EXPECT_TRUE(WaitUntil([] { return ui::Player::Sees("777"); }));
}

TEST_F(Market, ALeaderboardThatWasOpenedWithoutALineIsFilledOnceItIsBack) {
  servers->Faults().DropAt("connector.handshake", 1000);
  DropLines();
  RunSeconds(1);
  ui::Player::Click("RankBtn");
  ui::Player::Click("'OK'");
  EXPECT_FALSE(ui::Player::Sees("Eve"));
  servers->Faults().Clear();
  EXPECT_TRUE(WaitUntil([] { return ui::Player::Sees("Eve"); }));
  EXPECT_FALSE(MsgBoxTipView::IsUp()) << "the line is back";
  TakeErrors();  // about the lost line
}

}  // namespace
}  // namespace game
