// Signing in: who is let in, what the first pushes are, and what is kept in the account.
#include "engine/core/Files.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Shops.h"
#include "services/motel/Placement.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

using engine::Files;
using SessionTest = ServicesTest;

TEST_F(SessionTest, FromTheGateToTheEndOfTheBurst) {
  TestClient gate(servers->GatePort());
  EXPECT_EQ(gate.Greet({}).at("type"), "gate");
  // The gate's answer holds the port of the game server. The client is replaced by one that
  // connects there, as a real game would do after asking the gate.
  client.emplace(IntAt(gate.Ask("gate.gateHandler.queryEntry"), "/port"));
  const json::object info = client->Enter(ada);
  EXPECT_EQ(info.at("nickname"), "Ada");
  EXPECT_EQ(IntAt(info, "/login"), 1);
  EXPECT_FALSE(info.at("guides").as_array().empty());
  EXPECT_GT(IntAt(info, "/resource/propBuild"), 0);

  const auto burst = client->TakePushes();
  const std::vector<std::string> names = NamesOf(burst);
  ASSERT_GT(names.size(), 5u);
  EXPECT_EQ(names.front(), "OnUpdateBuildings");
  EXPECT_EQ(names.back(), "OnPushEnd");
  // Each search starts where the last one ended, so the names must come in this order, though
  // other pushes may stand between them. If one is missing, `place` stays at the end and the names
  // after it fail as well.
  auto place = names.begin();
  for (const char* name : {"OnUpdateHeros", "OnUpdateBuildingProcesses", "OnUpdateItems", "OnUpdateDay"})
    EXPECT_NE(place = std::find(place, names.end(), name), names.end()) << name;
  EXPECT_EQ(PushNamed(burst, "OnUpdateHeros").at("heros").as_array().size(), 4u);
}

TEST_F(SessionTest, EachFirstMotelHasRealItemsAndPlacesWhereItsBuildingsFit) {
  for (const char* motel : {"NewAccount", "GrownMotel", "SeventhDay"}) {
    // The option takes effect with the restart. The motel's name also serves as the player's name,
    // so every round signs in somebody else and gets a fresh account.
    options.firstMotel = motel;
    Restart();
    servers->WithPlayer(servers->SignIn(motel).userID, [](Player& player) {
      for (const Stack& stack : player.account.items) EXPECT_TRUE(player.design.HasItem(stack.itemType, stack.itemID));
      for (const Building& a : player.account.buildings) {
        // A building that can't be moved is excused from fitting. For the others Fits must not
        // count the building itself as an obstacle, since it already stands in the account.
        EXPECT_TRUE(!player.TypeOf(a).CanBeMoved || Fits(player, a)) << a.buildingID << " cannot be put down again";
        for (const Building& b : player.account.buildings) {
          // Two buildings are compared by address, so that one is not tested against itself.
          EXPECT_TRUE(&a == &b || !Footprint(player, a).Touches(Footprint(player, b)))
              << a.buildingID << ' ' << b.buildingID;
        }
      }
    });
  }
}

TEST_F(SessionTest, ANewcomerCanAffordAFarmAndHasCleanLandForIt) {
  options.firstMotel = "NewAccount";
  Restart();
  TestClient line(servers->GamePort());
  line.Enter(servers->SignIn("Eve"));
  const auto build = [&](int x, int z) {
    return CodeOf(line.Ask("logic.buildHandler.build",
                           {{"buildingID", int(BuildType::VegetationPool)}, {"posX", x}, {"posZ", z}}));
  };
  // The first place is refused for lack of room and the second accepted. Just one farm gets built,
  // so the starting stock has to cover the price of one.
  EXPECT_EQ(build(24, 6), Code::NoRoomThere);
  EXPECT_EQ(build(44, 6), Code::Ok);
}

TEST_F(SessionTest, OnlyTheTokenDecidesWhichPlayerSignsIn) {
  const Login eve = servers->SignIn("Eve");
  TestClient chatGate(servers->ChatGatePort());
  // The game server and the chat server must keep the same rules, so the whole exchange runs
  // against both. The chat server's port comes from its gate's greeting.
  for (const int port : {servers->GamePort(), IntAt(chatGate.Greet({}), "/connector/port")}) {
    TestClient line(port);
    // The userID of one player is sent without a token and then with another player's token. Both
    // greetings fail, yet the line stays usable for the correct one below.
    EXPECT_EQ(CodeOf(line.Greet({{"userID", ada.userID}})), Code::BadToken);
    EXPECT_EQ(CodeOf(line.Greet({{"userID", ada.userID}, {"token", eve.token}})), Code::BadToken);
    EXPECT_EQ(CodeOf(line.Ask("connector.loginHandler.login", {{"userID", ada.userID}})), Code::NotSignedIn);
    EXPECT_EQ(CodeOf(line.Greet({{"userID", eve.userID}, {"token", eve.token}})), Code::Ok);
    // A good greeting is not yet a sign-in. Until the login request has succeeded, other routes
    // answer NotSignedIn.
    EXPECT_EQ(CodeOf(line.Ask("logic.userHandler.userInfo")), Code::NotSignedIn);
    // The greeting has tied the line to Eve, so a login under another userID fails. With her own
    // userID it succeeds, and the nickname sent along does not rename her.
    EXPECT_EQ(CodeOf(line.Ask("connector.loginHandler.login", {{"userID", ada.userID}})), Code::BadToken);
    EXPECT_EQ(CodeOf(line.Ask("connector.loginHandler.login", {{"userID", eve.userID}, {"nickname", "Ada"}})),
              Code::Ok);
    if (port == servers->GamePort()) {
      EXPECT_EQ(line.Ask("logic.userHandler.userInfo").at("nickname"), "Eve");
    }
  }
  // The token may be handed to the client but must not be stored, so no file under the server's
  // home may contain it.
  for (const std::string& file : Files::List(home)) {
    EXPECT_EQ(Files::Read(home / file).value_or("").find(eve.token), std::string::npos) << file;
  }
}

TEST_F(SessionTest, WhatIsUnknownMalformedOrForbiddenIsRefused) {
  Enter();
  EXPECT_EQ(CodeOf(Ask("logic.shopHandler.steal")), Code::UnknownRoute);
  EXPECT_EQ(CodeOf(Ask("logic.buildHandler.build", {{"posX", "far away"}})), Code::BadRequest);
  EXPECT_EQ(CodeOf(Ask("logic.commHandler.nickname", {{"nickname", std::string(99, 'a')}})), Code::NameTooLong);
  // An ordinary player is refused here, while the same request from Master succeeds below. The
  // route exists, and it is the right that is missing.
  EXPECT_EQ(CodeOf(Ask("gm.cgmHandler.addResource", {{"count", 5}})), Code::NoRight);

  TestClient master(servers->GamePort());
  const int food = IntAt(master.Enter(servers->SignIn("Master")), "/resource/food");
  EXPECT_EQ(IntAt(master.Ask("gm.cgmHandler.addResource", {{"count", 5}}), "/resource/food"), food + 5);
  // Adding INT_MAX to a positive amount doesn't fit into an int. The sum has to stop at some
  // limit, because a wrapped one would be negative and so less than `food`.
  EXPECT_GT(IntAt(master.Ask("gm.cgmHandler.addResource", {{"count", INT_MAX}}), "/resource/food"), food);
  EXPECT_EQ(CodeOf(master.Ask("gm.cgmHandler.addItem", {{"itemType", 17}, {"itemID", 7}, {"count", 1}})),
            Code::BadRequest);
}

// The second client uses the same login as the first. The first line is closed with reason 905,
// and the count of 1 shows that the player is not held twice.
TEST_F(SessionTest, ASecondLoginKicksTheFirst) {
  Enter();
  TestClient second(servers->GamePort());
  EXPECT_EQ(CodeOf(second.Enter(ada)), Code::Ok);
  EXPECT_EQ(client->WaitForLoss(), R"({"reason":905})");
  EXPECT_EQ(servers->PlayersOnline(), 1u);
}

TEST_F(SessionTest, APurchaseIsGrantedOnceAndToTestersAlone) {
  const game::ChargeShopFix& pack = *design.All<game::ChargeShopFix>().begin()->second;
  const json::object purchase{
      {"purchaseGoogle", json::object{{"productId", "pb_" + std::to_string(pack.GoodsID)}, {"token", "t"}}}};
  Enter();
  EXPECT_EQ(CodeOf(Ask("logic.chargeHandler.purchase", purchase)), Code::NoRight);

  // Both names get the right to buy, so Eve's refusal at the end is due to the used purchase and
  // not to a missing right.
  options.gameMasters = {"Master", "Eve"};
  Restart();
  TestClient master(servers->GamePort()), eve(servers->GamePort());
  const json::object info = master.Enter(servers->SignIn("Master"));
  EXPECT_EQ(IntAt(info, "/sellsPb"), 1);
  // Both answers are compared with the amount from before the first purchase. If a pack gives 60
  // and the player had 100, both must say 160; a second grant would say 220.
  for (int repeat = 0; repeat < 2; ++repeat)
    EXPECT_EQ(IntAt(master.Ask("logic.chargeHandler.purchase", purchase), "/resource/pb"),
              IntAt(info, "/resource/pb") + pack.GetPB);
  eve.Enter(servers->SignIn("Eve"));
  // The same purchase from another account is refused outright, whereas its first owner gets a
  // normal answer when repeating it.
  EXPECT_EQ(CodeOf(eve.Ask("logic.chargeHandler.purchase", purchase)), Code::PurchaseUsed);
}

TEST_F(SessionTest, FaultsActOnTheirStepAsOftenAsAsked) {
  using namespace std::chrono_literals;
  const std::string route = "logic.commHandler.day";
  Enter();
  // Three faults wait on one route and are used up in the order in which they were set: two
  // answers with 500, one late answer and one dropped line. The four requests below meet them one
  // after another.
  servers->Faults().AnswerWith(route, 500, 2);
  servers->Faults().AnswerLate(route, 100ms);
  servers->Faults().DropAt(route);
  EXPECT_EQ(CodeOf(Ask(route)), Code::ServerError);
  EXPECT_EQ(CodeOf(Ask(route)), Code::ServerError);

  servers->Faults().DelayLines(50ms);
  const auto asked = std::chrono::steady_clock::now();
  EXPECT_EQ(CodeOf(Ask(route)), Code::Ok);
  // The fault's 100 ms and the line's 50 ms add up to 150. There is no upper bound, since a busy
  // machine may take longer.
  EXPECT_GE(std::chrono::steady_clock::now() - asked, 150ms);
  // The dropped line gives an empty answer, and the player is then no longer counted as online.
  EXPECT_TRUE(Ask(route).empty());
  EXPECT_EQ(servers->PlayersOnline(), 0u);
}

}  // namespace
}  // namespace services
