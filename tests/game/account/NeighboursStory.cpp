// Two games at the same services, each with a player of its own; the players meet.
#include "game/data/depot/Stock.h"
#include "tests/game/account/Market.h"
#include "tests/support/SecondGame.h"

namespace game {
namespace {

using ui::Player;

constexpr double kPatience = 120;  // both games may have to share one core

// Name answers the question for the name of a new motel.
void Name(const std::string& name) {
  Player::Type("InputNickName", name);
  Player::Click("UserNickNamePanel/OKBtn");
}

void Say(const std::string& line) {
  Player::Type("InputField", line);
  Player::Press(Key::Return);
}

class NeighboursStory : public Market {
 protected:
  NeighboursStory() {
    OnServer(eve.userID, [](services::Player& player) { player.account.resource.food = 500; });
    for (const std::string& userID : {eve.userID, Own()})
      OnServer(userID, [](services::Player& player) { player.account.nickname.clear(); });
    Quit();
    Launch();
    SignIn();
  }
};

TEST_F(NeighboursStory, TwoNeighboursChatAndOneRelievesTheOther) {
  Name("Last Resort");
  SecondGame neighbour(home, "OtherMotel");
  ASSERT_TRUE(WaitUntil([] { return !UIWindows::IsVisible(WindowID::UserNickName); }));
  RunSeconds(8, 0.1);
  OpenRelief();
  Player::Click("salvationBtn");
  ASSERT_TRUE(WaitUntil([] { return model::Player().isSalvation; }));
  for (const char* button : {"ShowStringCloseBtn", "CloseBtn", "btn_Close"}) Player::Click(button);

  Player::Click("ChatBtn");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Is anybody there?"); }, kPatience));
  Say("Yes. <size=90>Hungry</size>.");
  const int before = Stock::Count(IdentityValueType::Food);
  ASSERT_TRUE(WaitUntil([=] { return Stock::Count(IdentityValueType::Food) > before; }, kPatience));
  Player::Click("ChatPanel/CloseBtn");
  EXPECT_EQ(neighbour.Wait(), 0);

  OpenRelief();
  EXPECT_TRUE(Player::Sees("Eve's Rest")) << "the notice must name the helper";
  for (const char* button : {"CloseBtn", "btn_Close", "RankBtn", "PveToggle", "RenownBtn"}) Player::Click(button);
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("Eve's Rest") && Player::Sees("Last Resort"); }));
  Player::Click("RankPanel/ClosePanel");
  EXPECT_TRUE(InStep());
}

TEST_F(Market, ACallThatIsOverLeavesTheListAtOnce) {
  OnServer(Own(), [](services::Player& player) { player.account.resource.food = 500; });
  EveCallsForRelief();
  OpenRelief();
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Eve") && Player::CanPress("FundingBtn"); }));
  OnServer(eve.userID, [](services::Player& player) { player.account.timers.clear(); });  // the lorry has helped Eve
  Player::Click("FundingBtn");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Somebody else was faster"); }));
  Player::Press(Key::Escape);
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("Nobody is calling"); }, 2)) << "before the next look at the list";
  EXPECT_EQ(Stock::Count(IdentityValueType::Food), 500);
}

class OtherMotel : public GameTest {
 protected:
  OtherMotel() : GameTest(SecondGame::Host()) {}
};

TEST_F(OtherMotel, DISABLED_PlaysEvesPart) {
  Launch();
  SignIn("Eve");
  Name("Eve's Rest");
  ASSERT_TRUE(WaitUntil([] { return !UIWindows::IsVisible(WindowID::UserNickName); }));
  RunSeconds(8, 0.1);
  Player::Click("ChatBtn");
  Say("Is anybody there?");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Yes. <size=90>Hungry</size>."); }, kPatience));
  Player::Click("ChatPanel/CloseBtn");

  Market::StepUpToTheTower();
  RunSeconds(0.5, 0.05);
  Market::ClickThroughToRelief();
  RunSeconds(1.2, 0.1);
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Last Resort"); }));
  Player::Click("'Last Resort'/FundingBtn");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Help is on its way"); }));
}

}  // namespace
}  // namespace game
