// The leaderboard, the chat and the calls for relief, between accounts of the same services.
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "services/neighbours/MatchTally.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The base class signs in Ada, whose line is `client`. Eve and Bob get accounts here, but no line
// of their own; a test that needs one opens it.
class NeighboursTest : public ServicesTest {
 protected:
  NeighboursTest() { Enter(); }

  std::string TextAt(const json::object& message, std::string_view path) {
    return FromJson<std::string>(json::value(message).at_pointer(path));
  }

  // Keeps the order of the rows as well as their ranks, so the comparison also settles who stands
  // first among equals.
  std::vector<std::pair<int, std::string>> Ranks(int list) {
    std::vector<std::pair<int, std::string>> ranks;
    const json::object reply = Ask("rank.rankHandler.getList", {{"listType", list}});
    for (const json::value& row : reply.at("ranklist").as_array())
      ranks.emplace_back(row.at("rank").to_number<int>(), std::string(row.at("nickname").as_string()));
    return ranks;
  }

  void EditOf(const Login& login, const std::function<void(Player&)>& change) {
    servers->WithPlayer(login.userID, change);
  }

  // These are set before the constructor's body runs, so all three accounts exist by the time Ada
  // enters.
  Login eve = servers->SignIn("Eve"), bob = servers->SignIn("Bob");
};

// Three accounts with different figures show which figure a list goes by. Equal figures share a
// rank and the next rank is skipped, as in 1, 1, 3.
TEST_F(NeighboursTest, TheLeaderboardRanksTheNamedByEachFigure) {
  EditOf(ada, [](Player& player) { CountMatch(player, true, 3, 100); });
  EditOf(eve, [](Player& player) {
    CountMatch(player, true, 1, 400);
    CountMatch(player, false, 1, 0);
  });
  EditOf(bob, [](Player& player) { player.account.resource.reputation = 7; });
  // An account without a name appears in none of the expected lists.
  servers->WithAccount(servers->SignIn("Nameless").userID, [](Account& account) { account.nickname.clear(); });

  using Places = std::vector<std::pair<int, std::string>>;
  // List 2 fits the number of matches (Eve 2, Ada 1, Bob 0), list 3 those counted with true (1, 1,
  // 0), list 4 the last number (400, 100, 0), list 5 the sum of the third arguments (Ada 3, Eve 1
  // + 1 = 2, Bob 0), and list 8 the reputation, which Bob alone has.
  const std::pair<int, Places> expected[] = {{2, {{1, "Eve"}, {2, "Ada"}, {3, "Bob"}}},
                                             {3, {{1, "Ada"}, {1, "Eve"}, {3, "Bob"}}},
                                             {4, {{1, "Eve"}, {2, "Ada"}, {3, "Bob"}}},
                                             {5, {{1, "Ada"}, {2, "Eve"}, {3, "Bob"}}},
                                             {8, {{1, "Bob"}, {2, "Ada"}, {2, "Eve"}}}};
  for (const auto& [list, places] : expected) EXPECT_EQ(Ranks(list), places) << list;
  EXPECT_EQ(CodeOf(Ask("rank.rankHandler.getList", {{"listType", 9}})), Code::BadRequest);
}

TEST_F(NeighboursTest, AChatLineReachesItsChannelUnderTheNameOfTheToken) {
  // The gate is asked first and names the port of the connector, where both then log in.
  const int port = IntAt(TestClient(servers->ChatGatePort()).Greet({}), "/connector/port");
  TestClient adas(port), eves(port);
  adas.LogIn(ada);
  eves.LogIn(eve);
  // Every line claims to come from somebody else. The name that others see must be that of the
  // login.
  const auto say = [](TestClient& who, const char* channel, const std::string& line) {
    return CodeOf(who.Ask(
        "chat.chatHandler.chat",
        {{"type", 0}, {"channel", channel}, {"to", ""}, {"message", line}, {"from", {{"nickname", "Somebody else"}}}}));
  };

  // Blanks and line breaks around a line are cut off, but the tag within it stays as it was typed.
  EXPECT_EQ(say(adas, "global", " <size=99>Hello\n"), Code::Ok);
  const json::object heard = PushNamed(eves.TakePushes(), "onChat");
  EXPECT_EQ(TextAt(heard, "/messages/0/from/nickname"), "Ada");
  EXPECT_EQ(TextAt(heard, "/messages/0/message"), "<size=99>Hello");

  // Neither a channel that Ada is not in, nor a line of blanks, nor one of 201 letters gets
  // through. U+3000 is the wide space of East Asian scripts, which a check for ASCII blanks would
  // miss.
  EXPECT_NE(say(adas, "R1", "From outside"), Code::Ok);
  for (const std::string& line : {std::string(" \t"), std::string("\u3000"), std::string(201, 'a')})
    EXPECT_NE(say(adas, "global", line), Code::Ok);
  // The code alone would not prove that a refused line stayed away from the others, so Eve's
  // pushes are looked at too.
  EXPECT_THAT(eves.TakePushes(), IsEmpty());
  // Ada hears her own lines as well. Her pushes are emptied so that the next onChat is the new
  // one, whose id must be higher than the first.
  adas.TakePushes();
  EXPECT_EQ(say(adas, "global", "Still there?"), Code::Ok);
  EXPECT_GT(IntAt(PushNamed(adas.TakePushes(), "onChat"), "/messages/0/id"), IntAt(heard, "/messages/0/id"));
}

TEST_F(NeighboursTest, ACallForReliefIsAnsweredOnceAndPaidByTheHelper) {
  const auto& terms = design.Get<game::AssistFix>(1);
  // All three start with the same tower and with five more food than a call asks for. Ada
  // therefore has too much to call, and a helper who pays is left with exactly 5.
  for (const Login& login : {ada, eve, bob}) {
    servers->WithAccount(login.userID, [&](Account& account) {
      for (Building& building : account.buildings)
        if (building.Is(BuildType::SignalTower)) building.buildingLvID = 2401;
      account.resource.food = terms.foodNeed + 5;
    });
  }
  const json::object wish{{"food", 1}, {"water", 0}, {"fuel", 0}, {"message", ""}};
  EXPECT_EQ(CodeOf(Ask("logic.salvationHandler.seek", wish)), Code(24804)) << "Ada has enough";
  // With no food left the same wish is accepted. The second one meets 24803, as the first call is
  // still open.
  servers->WithAccount(ada.userID, [](Account& account) { account.resource.food = 0; });
  const std::string guid = TextAt(Ask("logic.salvationHandler.seek", wish), "/salvation/salvationGUID");
  EXPECT_EQ(CodeOf(Ask("logic.salvationHandler.seek", wish)), Code(24803));
  EXPECT_THAT(Ask("logic.salvationHandler.query").at("salvations").as_array(), IsEmpty()) << "it is Ada's own";
  // The query has hidden Ada's call from herself, but she knows its GUID, so the attempt to answer
  // it has to be refused as well.
  EXPECT_EQ(CodeOf(Ask("logic.salvationHandler.help", {{"salvationGUID", guid}})), Code::BadRequest);

  TestClient eves(servers->GamePort()), bobs(servers->GamePort());
  eves.Enter(eve);
  bobs.Enter(bob);
  EXPECT_EQ(TextAt(eves.Ask("logic.salvationHandler.query"), "/salvations/0/nickname"), "Ada");
  const json::object paid = eves.Ask("logic.salvationHandler.help", {{"salvationGUID", guid}});
  EXPECT_EQ(IntAt(paid, "/resource/food"), 5);
  EXPECT_EQ(IntAt(paid, "/resource/reputation"), terms.foodBonus);
  // Bob comes too late: the call is closed with the first help, and he can no longer see it
  // either.
  EXPECT_EQ(CodeOf(bobs.Ask("logic.salvationHandler.help", {{"salvationGUID", guid}})), Code(24805));
  EXPECT_THAT(bobs.Ask("logic.salvationHandler.query").at("salvations").as_array(), IsEmpty());

  // Ada kept her line open, so all the news of the help has arrived there. Her food was 0, so it
  // now equals foodNeed.
  const auto pushes = client->TakePushes();
  EXPECT_EQ(IntAt(PushNamed(pushes, "OnHelped"), "/resource/food"), terms.foodNeed);
  EXPECT_EQ(TextAt(PushNamed(pushes, "OnUpdateSalvation"), "/salvation/salvorNickname"), "Eve");
  EXPECT_THAT(NamesOf(pushes), testing::Contains("OnUpdateMessage").Times(1)) << "the log tells of it once";
}

// Ada calls for fuel and is then cut off. After 200 seconds the call must have been settled by the
// system, with nobody signed in for whom it was made.
TEST_F(NeighboursTest, ALorryAnswersACallThatNoNeighbourAnswersAlsoWhileThePlayerIsAway) {
  servers->WithAccount(ada.userID, [](Account& account) {
    for (Building& building : account.buildings)
      if (building.Is(BuildType::SignalTower)) building.buildingLvID = 2401;
    account.resource.fuel = 0;
  });
  const json::object wish{{"food", 0}, {"water", 0}, {"fuel", 1}, {"message", ""}};
  const std::string guid = TextAt(Ask("logic.salvationHandler.seek", wish), "/salvation/salvationGUID");
  Restart();  // ends Ada's line
  servers->SkipTime(200);

  TestClient eves(servers->GamePort());
  eves.Enter(eve);
  // For a neighbour a call that the lorry has answered is the same as one answered by another
  // player: gone from the query, and 24805 for whoever still has the GUID.
  EXPECT_THAT(eves.Ask("logic.salvationHandler.query").at("salvations").as_array(), IsEmpty());
  EXPECT_EQ(CodeOf(eves.Ask("logic.salvationHandler.help", {{"salvationGUID", guid}})), Code(24805));
  // The restart has ended the old line, so a new client takes its place. The fuel is already in
  // the reply to Enter, and the news follows as pushes.
  client.emplace(servers->GamePort());
  EXPECT_GE(IntAt(client->Enter(ada), "/resource/fuel"), design.Get<game::AssistFix>(1).energyNeed);
  const auto pushes = client->TakePushes();
  EXPECT_EQ(IntAt(PushNamed(pushes, "OnUpdateSalvation"), "/salvation/bySystem"), 1);
  EXPECT_EQ(IntAt(PushNamed(pushes, "OnServiceNotice"), "/text"), 24007) << "Ada has not seen it come";
}

}  // namespace
}  // namespace services
