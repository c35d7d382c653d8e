#include "services/matches/Portal.h"

#include "services/account/Tidings.h"
#include "services/expeditions/Outings.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

class PortalTest : public ServicesTest {
 protected:
  std::string BeginMatchOf(int hero) {
    std::string match;
    Edit([&](Player& player) {
      const Answer entered = EnterMatch(player, {.heroID = player.account.heroes[hero].heroID, .scene = 15});
      match = FromJson<std::string>(entered.body.at("outing"));
      BeginMatch(player, match);
    });
    return match;
  }

  // As the relay does when a game says that it leaves.
  void Leave(const std::string& match) {
    Edit([&](Player& player) { BookMatch(player, match, {.reason = MatchEnd::kLeft}); });
  }
};

TEST_F(PortalTest, WhoSignsInOnAnotherMachineDuringAMatchReadsOnceWhatThatHasCost) {
  const std::string hero = Stored().heroes.at(0).heroGUID;
  for (const char* leaves : {"before the other game knows its motel", "after it", "never"}) {
    SCOPED_TRACE(leaves);
    Enter();
    const std::string match = BeginMatchOf(0);
    TestClient other(servers->GamePort());
    ada = servers->SignIn("Ada");
    other.LogIn(ada);
    if (leaves[0] == 'b') Leave(match);
    other.Ask("logic.userHandler.userInfo");
    if (leaves[0] == 'a') Leave(match);
    other.Ask("logic.pvpHandler.finish", {{"heroGUID", hero}});
    EXPECT_EQ(std::ranges::count(NamesOf(other.TakePushes()), kServiceNotice), 1);
    client.emplace(servers->GamePort());
    client->Enter(ada);
    EXPECT_EQ(std::ranges::count(NamesOf(client->TakePushes()), kServiceNotice), 0);
  }
}

TEST_F(PortalTest, WhoGivesAMatchUpHasReadWhatItCostsBefore) {
  Enter();
  Leave(BeginMatchOf(0));
  Edit([](Player& player) { TellNow(player); });
  EXPECT_EQ(std::ranges::count(NamesOf(client->TakePushes()), kServiceNotice), 0);
}

}  // namespace
}  // namespace services
