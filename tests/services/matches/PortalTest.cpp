/*
 * Checks that a player who signs in on a second machine during a match is told there that the
 * match was lost. The fixture enters and begins a match directly in the stored player, and can
 * book it as left. The test then tries the departure at different moments around the second
 * machine's requests and expects the same news every time.
 */
#include "services/matches/Portal.h"

#include "services/outings/Outings.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

class PortalTest : public ServicesTest {
 protected:
  // `hero` is an index into the account's heroes, not a heroID. The match is entered first,
  // because BeginMatch needs the name found in that answer.
  std::string BeginMatchOf(int hero) {
    std::string match;
    Edit([&](Player& player) {
      const Answer entered = EnterMatch(player, {.heroID = player.account.heroes[hero].heroID, .scene = 15});
      match = FromJson<std::string>(entered.body.at("outing"));
      BeginMatch(player, match);
    });
    return match;
  }

  // Leave books the match as the relay does when a game says that it leaves.
  void Leave(const std::string& match) {
    Edit([&](Player& player) { BookMatch(player, match, {.reason = MatchEnd::kLeft}); });
  }
};

TEST_F(PortalTest, ASignInOnAnotherMachineDuringAMatchTellsThereWhatItHasCost) {
  // The first letter picks the moment: 'b' leaves before the user info is asked for, 'a' after it,
  // and "never" matches neither test below.
  for (const char* leaves : {"before the other game knows its motel", "after it", "never"}) {
    SCOPED_TRACE(leaves);
    Enter();
    const std::string match = BeginMatchOf(0);
    TestClient other(servers->GamePort());
    // The new login replaces `ada`, so the next round enters with the latest one.
    ada = servers->SignIn("Ada");
    other.LogIn(ada);
    if (leaves[0] == 'b') Leave(match);
    other.Ask("logic.userHandler.userInfo");
    if (leaves[0] == 'a') Leave(match);
    other.Ask("logic.pvpHandler.finish");
    const json::object news = PushNamed(other.TakePushes(), "OnBroughtHome");
    EXPECT_EQ(news.at("isLost"), true);
    other.Ask("logic.userHandler.shown", {{"guid", news.at("guid")}});
  }
}

}  // namespace
}  // namespace services
