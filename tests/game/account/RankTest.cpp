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

}  // namespace
}  // namespace game
