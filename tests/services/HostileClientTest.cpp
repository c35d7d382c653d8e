// Clients that lie or send rubbish. They may hurt only themselves: the servers go on, and answer others correctly.
#include <random>

#include "engine/http/Http.h"
#include "game/data/tables/rows/Buildings.h"
#include "services/matches/Portal.h"
#include "services/motel/Feature.h"
#include "services/motel/Gear.h"
#include "services/neighbours/MatchTally.h"
#include "services/outings/Outings.h"
#include "services/web/WebServer.h"
#include "tests/services/RawLine.h"

namespace services {
namespace {

using engine::Frame;
using engine::FrameKind;
using testing::IsEmpty;

// Liar makes up bodies from the keys that the routes read: mostly with values that nearly make sense, so that they get
// deep into the handlers, and now and then with a value of the wrong kind.
class Liar {
 public:
  Liar(const Account& own, int seed) : chance_(seed) {
    for (const Building& building : own.buildings) buildings_.emplace_back(building.buildingGUID);
    for (const Hero& hero : own.heroes) heroes_.emplace_back(hero.heroGUID);
    for (const GearPiece& piece : own.states.Of<Gear>().pieces) pieces_.emplace_back(piece.armGUID);
    for (int later = 1; later <= 12; ++later) outings_.emplace_back(fmt::format("e{}", own.lastGuid + later));
    buildings_.emplace_back("b4711");
    heroes_.emplace_back("h4711");
  }

  json::object Body() {
    json::object body = Record();
    for (const char* list : {"items", "buildings", "statuses"})
      body[list] = Spoilt(Below(2) ? json::array{Record(), Record()} : json::array(1, Record()));
    body["item"] =
        Spoilt(json::object{{"itemType", 22 + 3 * Below(4)}, {"itemID", Spoilt(1001)}, {"count", Any(numbers_)}});
    for (const char* key : {"trainID", "treatmentID", "bookID", "discID"}) body[key] = Spoilt(1000 + Below(6));
    for (const char* key : {"food", "fuel", "listType", "shopID"}) body[key] = Spoilt(Below(4));
    body["tradeID"] = Spoilt(1000 * (1 + Below(3)) + Below(6));
    body["salvationGUID"] = Any(junk_);
    for (const char* key : {"emblemType", "emailID", "slotID", "times"}) body[key] = Spoilt(Any(numbers_));
    body["armGUID"] = Spoilt(Any(pieces_));
    body["achievementID"] = Spoilt(1001 + Below(40));
    body["days"] = Spoilt(json::array{Any(numbers_), 1});
    for (const char* key : {"dungeonGUID", "islandGUID"}) body[key] = Spoilt(Any(outings_));
    const size_t stop = Below(8);
    body["missionID"] = Spoilt(9000 + stop);
    body["sceneID"] = Spoilt(stop == 1 ? 1000 : 1019 + stop);
    body["pointID"] = Spoilt(1 + Below(6));
    body["length"] = Spoilt(16 + Below(12));
    for (const char* key : {"status", "finishMethod", "attribute"}) body[key] = Spoilt(1 + Below(4));
    for (const char* key : {"gas", "water", "propRadiation"}) body[key] = Spoilt(Any(numbers_));
    body["carGUID"] = body["buildingGUID"];
    body["heroIdList"] = Spoilt(json::array{Any(heroes_), Any(heroes_)});
    body["purchaseGoogle"] = Spoilt(json::object{{"productId", Any(junk_)}, {"token", Any(junk_)}});
    return body;
  }

 private:
  json::object Record() {
    json::object record{{"buildingGUID", Spoilt(Any(buildings_))}, {"heroGUID", Spoilt(Any(heroes_))},
                        {"buildingID", Spoilt(1000 + Below(40))},  {"itemType", Spoilt(50)},
                        {"itemID", Spoilt(1001 + Below(3))},       {"nickname", Any(junk_)}};
    for (const char* key : {"posX", "posZ", "orientation", "count", "curHp", "usedFuel", "method", "guideID"})
      record[key] = Spoilt(Any(numbers_));
    return record;
  }

  size_t Below(size_t limit) { return chance_() % limit; }
  json::value Any(const json::array& values) { return values[Below(values.size())]; }
  json::value Spoilt(json::value value) { return Below(20) == 0 ? Any(junk_) : value; }

  std::mt19937 chance_;
  json::array buildings_, heroes_, pieces_, outings_;
  const json::array numbers_{0, 1, 1, 2, 3, 20, 25, 30, -1, -100, INT_MAX, INT_MIN};
  const json::array junk_ =
      engine::ParseJson(
          R"([null, true, "", "\u0000", "%s{0}\n", "-5", 0.5, 1e300, -9e18, 4294967296, [], [[]], [null], {}])")
          .as_array();
};

class HostileClientTest : public ServicesTest {
 protected:
  HostileClientTest() { Enter(); }

  // After every test, the honest player must still be served, and no handler may have failed.
  void TearDown() override {
    EXPECT_EQ(CodeOf(Ask("logic.commHandler.day")), Code::Ok);
    EXPECT_THAT(TakeComplaints(), IsEmpty());
  }

  void ExpectSane(const Account& account) {
    const Resources& stock = account.resource;
    EXPECT_GE(std::min({stock.food, stock.water, stock.fuel, stock.hope}), 0);
    for (const Stack& stack : account.items) EXPECT_GE(stack.count, 0);
    for (const Timer& timer : account.timers) EXPECT_GT(timer.leftTime, 0);
    for (const Building& building : account.buildings) {
      EXPECT_GE(building.curHp, 0);
      EXPECT_LE(building.curHp, design.Get<game::BuildingLvFix>(building.buildingLvID).HP);
      EXPECT_GE(std::min({building.posX, building.posZ, building.orientation}), 0);
    }
  }

  const Login eve = servers->SignIn("Eve");
};

TEST_F(HostileClientTest, RubbishEndsOnlyItsOwnLine) {
  std::string huge = Bytes({FrameKind::Request, 1, "logic.commHandler.day", "{}"});
  huge.replace(6, 4, "\xFF\xFF\xFF\x7F");
  const std::string rubbish[] = {"GET / HTTP/1.1\r\n\r\n", std::string(100'000, '\0'), huge,
                                 Bytes({FrameKind::Kick, 0, "", R"({"reason":905})"}),
                                 Bytes({FrameKind::Push, 0, "OnPushEnd", "{}"})};
  for (const int port : {servers->GatePort(), servers->GamePort(), servers->ChatGatePort()}) {
    for (const std::string& bytes : rubbish) {
      RawLine line(port);
      line.Send(bytes);
      EXPECT_EQ(line.NextCode(), std::nullopt);
    }
    RawLine(port).Send(Bytes({FrameKind::Handshake, 1, "", "{}"}).substr(0, 11));  // hangs up in mid-frame
  }
  RawLine(servers->Web().Port()).Send(huge);
}

TEST_F(HostileClientTest, ABodyThatIsNoPlainObjectIsRefused) {
  const std::string bodies[] = {"", "[]", "7", "{", "{}{}", "{\"a\":\"\xFF\"}", R"({"a":)" + std::string(500'000, '[')};
  RawLine line(servers->GamePort());
  for (const std::string& body : bodies) {
    line.Send(Bytes({FrameKind::Handshake, 1, "", body}));
    EXPECT_EQ(line.NextCode(), Code::BadRequest);
  }
  for (const char* token : {"null", "true", "0", R"("")", "[]", "{}"}) {
    line.Send(Bytes({FrameKind::Handshake, 1, "", R"({"userID":")" + ada.userID + R"(","token":)" + token + '}'}));
    EXPECT_EQ(line.NextCode(), Code::BadToken);
  }
}

TEST_F(HostileClientTest, ALineCannotChangeItsPlayer) {
  TestClient line(servers->GamePort());
  line.Enter(eve);
  const json::object asAda{{"userID", ada.userID}, {"token", ada.token}};
  EXPECT_EQ(CodeOf(line.Greet(asAda)), Code::BadRequest);
  EXPECT_EQ(CodeOf(line.Ask("connector.loginHandler.login", asAda)), Code::BadToken);
  EXPECT_EQ(line.Ask("logic.userHandler.userInfo", asAda).at("nickname"), "Eve");

  servers->SignIn("Eve");
  EXPECT_EQ(CodeOf(TestClient(servers->GamePort()).Greet({{"userID", eve.userID}, {"token", eve.token}})),
            Code::BadToken)
      << "a newer token has ended it";
}

TEST_F(HostileClientTest, AClientThatAsksWithoutReadingIsCutOff) {
  RawLine line(*servers, eve);
  const std::string echo = Bytes(
      {FrameKind::Request, 3, "logic.testHandler.testMessageType", R"({"a":")" + std::string(60'000, 'a') + "\"}"});
  int sent = 0;
  while (sent < 8000 && line.Send(echo)) ++sent;
  EXPECT_LT(sent, 8000);
  EXPECT_TRUE(WaitUntil([&] { return servers->PlayersOnline() == 1; }));
}

class LiarTest : public HostileClientTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Seeds, LiarTest, testing::Range(1, 11));

TEST_P(LiarTest, NoLieOnAnyRouteBreaksAnAccountOrReachesAnother) {
  Edit([](Player& player) { player.account.buildings.back().buildingGUID = "b4711"; });
  const Account adaBefore = Stored();
  TestClient line(servers->GamePort());
  line.Enter(eve);
  servers->WithPlayer(eve.userID, [](Player& player) {
    for (const int id : {1001, 1002}) player.Give({ItemType::EnhanceParts, id, 20});
    player.Give({ItemType::ArmParts, 1001, 3});
  });
  const Account fresh = Stored(eve);
  Liar liar(fresh, GetParam());
  int granted = 0;
  const std::string_view kGifts[] = {"logic.chargeHandler.free", "logic.emailHandler.read",
                                     "logic.daycountHandler.award",
                                     "logic.buildHandler.tear"};  // gives back the fuel in a pump's tank

  for (int round = 0; round < 15 && !HasFailure(); ++round) {
    servers->WithAccount(eve.userID, [](Account& account) { account.day.pause = 1; });  // so that a night may begin
    for (const auto& [route, handler] : Features::All().routes) {
      const json::object body = liar.Body();
      SCOPED_TRACE(route + ToJsonText(body));
      Account before = Stored(eve);
      before.endedTimers.clear();  // any request clears them
      const Code code = CodeOf(line.Ask(route, body));
      const Account after = Stored(eve);
      EXPECT_NE(code, Code::ServerError);
      EXPECT_TRUE(code == Code::Ok || after == before);
      EXPECT_TRUE(!route.starts_with("gm.") || code == Code::NoRight);
      const bool morning = after.day.dayCount > before.day.dayCount;  // the guests pay, and the tower delivers fuel
      const bool haul = route.starts_with("logic.dungeon") || route.starts_with("logic.island");
      const bool gives = morning || haul || std::count(std::begin(kGifts), std::end(kGifts), route) > 0;
      const bool bought = after.resource.pb < before.resource.pb;
      EXPECT_TRUE(gives || after.resource.pb <= before.resource.pb);
      const bool emptiesATank = route == "logic.buildHandler.tear";  // of a pump
      EXPECT_TRUE(gives || bought || emptiesATank || after.resource.fuel <= before.resource.fuel);
      ExpectSane(after);
      granted += after != before;
    }
  }
  EXPECT_GT(granted, 20) << "or the lies never got past the door";
  EXPECT_TRUE(Stored() == adaBefore);
}

// The hero has begun another outing since.
TEST_F(HostileClientTest, ALateWordAboutAnOldOutingIsRefused) {
  Edit([](Player& player) { player.account.resource.gas = 18; });
  const std::string hero = Stored().heroes.at(0).heroGUID;
  const json::value drive = Ask("logic.dungeonHandler.start", {{"heroGUID", hero}}).at("dungeonGUID");
  EXPECT_EQ(CodeOf(Ask("logic.dungeonHandler.finish", {{"dungeonGUID", drive}, {"status", 1}})), Code::Ok);
  EXPECT_EQ(CodeOf(Ask("logic.pvpHandler.start", {{"heroGUID", hero}, {"missionID", 3000}, {"playerCount", 1}})),
            Code::Ok);
  const json::array items(1, json::object{{"itemType", 14}, {"itemID", 1001}, {"count", 1}});
  for (const char* late : {"startFight", "finishFight", "putItem", "removeItem", "finish", "singleFinish"}) {
    const json::object body{{"dungeonGUID", drive}, {"pointID", 1}, {"length", 16}, {"status", 1}, {"items", items}};
    EXPECT_EQ(CodeOf(Ask(std::string("logic.dungeonHandler.") + late, body)), Code{21804}) << late;
  }
  EXPECT_EQ(CodeOf(Ask("logic.islandHandler.finish", {{"islandGUID", drive}, {"finishMethod", 3}})), Code{21804});
}

TEST_F(HostileClientTest, AListAsLongAsAMessageCanBeHoldsUpNobody) {
  Edit([](Player& player) { player.account.resource.gas = 18; });
  const std::string hero = Stored().heroes.at(0).heroGUID;
  const json::value drive = Ask("logic.dungeonHandler.start", {{"heroGUID", hero}}).at("dungeonGUID");
  Ask("logic.dungeonHandler.startFight", {{"dungeonGUID", drive}, {"pointID", 1}, {"length", 16}});
  const auto listOf = [](int length) {
    json::array items;
    for (int i = 0; i < length; ++i)
      items.push_back(json::object{{"itemType", 14}, {"itemID", 1001 + i % 5}, {"count", 1}});
    return items;
  };
  json::object body{{"dungeonGUID", drive}, {"islandGUID", drive}, {"pointID", 1}, {"heroGUID", hero}, {"status", 1}};
  for (const char* list : {"items", "buildings", "statuses", "weapons", "heroIdList", "days"}) {
    body[list] = listOf(1'300);
    for (const auto& [route, handler] : Features::All().routes)
      if (!route.starts_with("chat.") && !route.starts_with("gm.")) {
        EXPECT_NE(CodeOf(Ask(route, body)), Code::ServerError) << route << ' ' << list;
      }
    body.erase(list);
  }
  body["items"] = listOf(20'000);
  EXPECT_EQ(CodeOf(Ask("logic.dungeonHandler.putItem", body)), Code::BadRequest) << "no bag holds so much";
}

// An outing brings no more than its time allows, and each kind is limited to a few a day.
TEST_F(HostileClientTest, AnOutingThatEndsAtOnceBringsNextToNothing) {
  const std::vector<Hero> heroes = Stored().heroes;
  const int fuel = Stored().resource.fuel;
  const json::object boast{{"finishMethod", 3}, {"fuel", INT_MAX}, {"pb", INT_MAX}};
  int crossings = 0;
  for (int attempt = 0; attempt < 10; ++attempt) {
    const json::object start = Ask("logic.islandHandler.start", {{"heroGUID", heroes[0].heroGUID}});
    if (CodeOf(start) != Code::Ok) continue;
    ++crossings;
    json::object finish = boast;
    finish["islandGUID"] = start.at("islandGUID");
    EXPECT_EQ(CodeOf(Ask("logic.islandHandler.finish", finish)), Code::Ok);
  }
  EXPECT_EQ(crossings, 3);
  EXPECT_EQ(Stored().resource.fuel, fuel - 30);

  Edit([](Player& player) { player.account.resource.gas = 18; });
  for (const auto& [route, most] : {std::pair("singleStart", 2), std::pair("start", 1)}) {
    int departures = 0;
    for (const Hero& hero : heroes)
      departures += CodeOf(Ask(std::string("logic.dungeonHandler.") + route,
                               {{"missionID", 9001}, {"sceneID", 1000}, {"heroGUID", hero.heroGUID}})) == Code::Ok;
    EXPECT_EQ(departures, most) << route;
  }
}

TEST_F(HostileClientTest, AMatchIsWorthNoMoreThanItsLength) {
  const MatchEnd boast{
      .reason = MatchEnd::kEscaped, .kill = INT_MAX, .score = INT_MAX, .frameNum = 8 * kFramesASecond, .pb = INT_MAX};
  const int pb = Stored().resource.pb;
  for (int match = 0; match < 2; ++match) {
    Edit([&](Player& player) {
      const Answer entered = EnterMatch(player, {.heroID = player.account.heroes[0].heroID, .scene = 15});
      const auto outing = FromJson<std::string>(entered.body.at("outing"));
      BeginMatch(player, outing);
      EXPECT_EQ(BookMatch(player, outing, boast).code, Code::Ok);
    });
  }
  const MatchTally tally = Stored().states.Of<MatchTally>();
  EXPECT_EQ(tally.kills, 2 * 8);
  EXPECT_LT(tally.score, 10'000);
  EXPECT_LT(Stored().resource.pb, pb + 500);
}

TEST_F(HostileClientTest, TheWebServerGivesNothingAway) {
  engine::Http& http = engine::PerWorld<engine::Http>();
  http.Trust(servers->AuthorityFile());
  const auto finish = [&](std::shared_ptr<engine::HttpRequest> request) {
    EXPECT_TRUE(WaitUntil([&] { return request->IsDone(); }));
    return request;
  };
  for (const std::string& path :
       {std::string("/updates/%2e%2e/authority.key"), std::string("/updates/..%2faccounts.jsonl"),
        "/updates/" + servers->AuthorityFile().string(), "/updates/" + std::string(8000, 'a'),
        '/' + std::string(100'000, 'a')}) {
    EXPECT_FALSE(finish(http.Get(servers->Url(path)))->Succeeded()) << path.substr(0, 80);
  }
  for (const char* range : {"-", "-5", "5-1", "0-1,2-3", "99999999-", "99999999999999999999999-"})
    EXPECT_LT(finish(http.Get(servers->Url("/login"), {std::string("Range: bytes=") + range}))->StatusCode(), 500)
        << range;
  EXPECT_FALSE(finish(http.Post(servers->Url("/log"), std::string(2 << 20, 'a')))->Succeeded());
  finish(http.Post(servers->Url("/log"), std::string(2 << 20, 'a'),
                   {"Transfer-Encoding: chunked", "Content-Type: text/plain"}));
  EXPECT_FALSE(std::filesystem::exists(home / "services/reports.log"));
  EXPECT_THAT(finish(http.Get(servers->Url("/login/userserver?serverID=1&loginID=7")))->Body(),
              testing::Not(testing::HasSubstr("userID")));
  EXPECT_TRUE(finish(http.Get(servers->Url("/login")))->Succeeded());
}

}  // namespace
}  // namespace services
