// Stops, drives and the island as the server sees them: the game reports how they went, and may be wrong.
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/data/tables/rows/Outings.h"
#include "services/matches/Portal.h"
#include "services/outings/Car.h"
#include "services/outings/Outings.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

using testing::FloatNear;

class SoloOutingsTest : public ServicesTest {
 protected:
  SoloOutingsTest() {
    Edit([](Player& player) { player.account.resource.gas = 18; });
    Enter();
  }

  std::string Hero(size_t index = 0) { return Stored().heroes.at(index).heroGUID; }
  json::object Dungeon(const std::string& action, json::object body) {
    return Ask("logic.dungeonHandler." + action, body);
  }

  std::string StartDrive() {
    const json::object started = Dungeon("start", {{"heroGUID", Hero()}, {"weapons", json::array()}});
    servers->SkipTime(60);  // a shorter outing finds hardly anything
    return FromJson<std::string>(started.at("dungeonGUID"));
  }
  json::object Drive(const std::string& drive, int stop, int kilometres = 0) {
    return Dungeon(
        "startFight",
        {{"dungeonGUID", drive}, {"pointID", stop}, {"length", kilometres > 0 ? kilometres : 16 + 2 * (stop - 1)}});
  }
  static json::array Items(int type, int id, int count) {
    return json::array(1, json::object{{"itemType", type}, {"itemID", id}, {"count", count}});
  }
  int Count(ItemType type, int id) {
    int count = 0;
    Edit([&](Player& player) { count = player.Count({type, id, 1}); });
    return count;
  }
};

TEST_F(SoloOutingsTest, ADriveBurnsPetrolFillsTheTrunkAndBringsItHomeOnce) {
  const int rubbish = Count(ItemType::Material_Rubbish, 1001), food = Stored().resource.food;
  const int score = Stored().resource.score;
  const std::string drive = StartDrive();
  EXPECT_EQ(CodeOf(Drive(drive, 2)), Code{21806}) << "no stop can be left out";
  EXPECT_EQ(CodeOf(Drive(drive, 1, 1)), Code{21806}) << "none lies so near";
  for (int again = 0; again < 2; ++again)
    EXPECT_THAT(FromJson<float>(Drive(drive, 1).at("gas")), FloatNear(18 - 16 * 0.14f, 0.01f)) << "its answer was lost";
  EXPECT_THAT(Stored().resource.gas, FloatNear(18 - 16 * 0.14f, 0.01f));

  const json::object find{{"dungeonGUID", drive}, {"pointID", 1}, {"items", Items(14, 1001, 4)}};
  for (int again = 0; again < 2; ++again) EXPECT_EQ(IntAt(Dungeon("finishFight", find), "/delta/0/count"), 4);
  EXPECT_EQ(CodeOf(Drive(drive, 2)), Code::Ok);
  EXPECT_EQ(CodeOf(Dungeon("removeItem", {{"dungeonGUID", drive}, {"items", Items(14, 1001, 5)}})), Code{21805});
  EXPECT_EQ(CodeOf(Dungeon("removeItem", {{"dungeonGUID", drive}, {"items", Items(14, 1001, 1)}})), Code::Ok);
  EXPECT_EQ(IntAt(Dungeon("putItem", {{"dungeonGUID", drive}, {"items", Items(6, 1001, 2)}}), "/delta/0/count"), 2);
  EXPECT_EQ(IntAt(Dungeon("putItem", {{"dungeonGUID", drive}, {"items", Items(5, 1001, 1)}}), "/delta/0/count"), 1);
  EXPECT_EQ(Count(ItemType::Material_Rubbish, 1001), rubbish);

  for (int again = 0; again < 2; ++again)
    EXPECT_EQ(CodeOf(Dungeon("finish", {{"dungeonGUID", drive}, {"status", 1}, {"pb", 5000}, {"food", 5000}})),
              Code::Ok);
  EXPECT_EQ(Count(ItemType::Material_Rubbish, 1001), rubbish + 3);
  EXPECT_EQ(Stored().resource.food, food + 20) << "two tins, whatever the game says";
  EXPECT_EQ(std::pair(Stored().resource.score, Count(ItemType::Tools, 1001)), std::pair(score + 20, 0)) << "a key";
  EXPECT_EQ(CodeOf(Drive(drive, 3)), Code{21804});
}

TEST_F(SoloOutingsTest, ADriveWaitsOvernightWhileTheWindowIsMinimized) {
  const std::string drive = StartDrive();
  Ask("logic.userHandler.unseen", {{"dayWaits", true}});
  servers->SkipTime(10 * 60 * 60);
  Ask("logic.userHandler.unseen", {{"dayWaits", false}});
  EXPECT_EQ(CodeOf(Drive(drive, 1)), Code::Ok);
}

// The drive's finish route also ends the other kinds of outing, for a game that was closed in the middle, but it pays
// for none of them.
TEST_F(SoloOutingsTest, EachKindOfOutingIsPaidAtItsOwnEndAlone) {
  struct Kind {
    std::string start;
    json::object order;
    std::string finish, guid;
  };
  const Kind kinds[] = {{"dungeonHandler.singleStart",
                         {{"missionID", 9001}, {"sceneID", 1000}},
                         "dungeonHandler.singleFinish",
                         "dungeonGUID"},
                        {"islandHandler.start", {}, "islandHandler.finish", "islandGUID"},
                        {"dungeonHandler.start", {}, "dungeonHandler.finish", "dungeonGUID"}};
  const std::string hero = Hero();
  for (const Kind& run : kinds) {
    for (const Kind& end : kinds) {
      SCOPED_TRACE(run.start + " and " + end.finish);
      json::object order = run.order;
      order["heroGUID"] = hero;
      const json::value guid = Ask("logic." + run.start, order).at(run.guid);
      Ask("logic.islandHandler.update", {{"islandGUID", guid}});
      servers->SkipTime(60);

      const int rubbish = Count(ItemType::Material_Rubbish, 1001);
      const Account before = Stored();
      json::object report{{"status", 1}, {"finishMethod", 3}, {"food", 5}, {"pb", 5}, {"items", Items(14, 1001, 2)}};
      for (const char* key : {"dungeonGUID", "islandGUID"}) report[key] = guid;
      const bool isOwn = &run == &end, endsAll = end.finish == "dungeonHandler.finish";
      EXPECT_EQ(CodeOf(Ask("logic." + end.finish, report)), isOwn || endsAll ? Code::Ok : Code{21804});
      EXPECT_EQ(Count(ItemType::Material_Rubbish, 1001), rubbish + (isOwn && !endsAll ? 2 : 0));
      EXPECT_TRUE(isOwn || WriteNested(Stored().resource) == WriteNested(before.resource));
      EXPECT_EQ(CodeOf(Dungeon("finish", {{"dungeonGUID", guid}, {"status", 3}})), Code::Ok);
    }
  }
}

TEST_F(SoloOutingsTest, AHeroWhoWasCarriedHomeHasFoundNoMoreSince) {
  const json::value run = Ask("logic.islandHandler.start", {{"heroGUID", Hero()}}).at("islandGUID");
  servers->SkipTime(5000);
  Edit([&](Player& player) {
    const Outing& outing = *FindOuting(player, FromJson<std::string>(run));
    EXPECT_FALSE(IsAway(player, outing));
    EXPECT_EQ(TimeAway(player, outing), 90);
  });
}

TEST_F(SoloOutingsTest, TheBootTakesWhatItCanCarryAndTheBestFirst) {
  const std::string drive = StartDrive();
  Drive(drive, 1);
  json::array finds = Items(14, 1001, 40);
  finds.push_back(Items(15, 2001, 2)[0]);
  const json::object reply = Dungeon("putItem", {{"dungeonGUID", drive}, {"items", finds}});
  EXPECT_EQ(IntAt(reply, "/delta/0/itemType"), 15);
  Edit([&](Player& player) {
    int64_t grams = 0;
    for (const Stack& stack : FindOuting(player, drive)->trunk)
      grams += int64_t{stack.count} * player.design.FindItem(stack.itemType, stack.itemID)->itemWeight;
    EXPECT_GT(grams, 0);
    EXPECT_LE(grams, CarOf(player).Carries(player.design));
  });
}

TEST_F(SoloOutingsTest, TheBootKeepsWhatItHoldsAndTakesTheRarestOfTheBag) {
  const Stack stone{int(ItemType::Material_Chip), 1003, 45}, iron{int(ItemType::Material_Chip), 1002, 2},
      cloth{int(ItemType::Material_Chip), 1004, 2}, bolts{int(ItemType::Components), 1002, 2},
      petrol{int(ItemType::Gas), 1001, 1};
  const std::string drive = StartDrive();
  Drive(drive, 1);
  Edit([&](Player& player) { FindOuting(player, drive)->trunk = {stone}; });  // 27 of its 30 kg
  const json::value bag = WriteNested(std::vector<Stack>{iron, bolts, cloth, petrol});
  // All but the petrol are equally common, and the iron is worth least for its weight.
  const std::vector<Stack> loaded{petrol, cloth, bolts, {iron.itemType, iron.itemID, 1}};
  for (int again = 0; again < 2; ++again)
    EXPECT_EQ(Dungeon("finishFight", {{"dungeonGUID", drive}, {"pointID", 1}, {"items", bag}}).at("delta"),
              WriteNested(loaded));
  Edit([&](Player& player) {
    std::vector<Stack> trunk = loaded;
    trunk.insert(trunk.begin(), stone);
    EXPECT_EQ(WriteNested(FindOuting(player, drive)->trunk), WriteNested(trunk));
  });
}

TEST_F(SoloOutingsTest, AHeroWhoCannotGoStaysHomeAtNoCost) {
  const std::string hero = Hero();
  const std::tuple<const char*, json::object, Code> cases[] = {
      {"dungeonHandler.start", {{"heroGUID", "h4711"}}, Code::NoSuchHero},
      {"dungeonHandler.singleStart", {{"missionID", 9001}, {"sceneID", 1026}, {"heroGUID", hero}}, Code::BadRequest},
      {"dungeonHandler.singleStart", {{"missionID", 5000}, {"sceneID", 17}, {"heroGUID", hero}}, Code::BadRequest},
      {"dungeonHandler.singleStart",
       {{"missionID", 9007}, {"sceneID", 1026}, {"heroGUID", hero}},
       Code::TowerLevelTooLow},
      {"pvpHandler.start", {{"missionID", 8001}, {"heroGUID", hero}, {"playerCount", 1}}, Code::TowerLevelTooLow},
      {"islandHandler.start", {{"heroGUID", hero}, {"weapons", json::array{"w4711"}}}, Code{17800}},
      {"islandHandler.finish", {{"islandGUID", "e4711"}, {"finishMethod", 3}, {"pb", 100}}, Code{21804}}};
  const Account before = Stored();
  for (const auto& [route, body, code] : cases) {
    EXPECT_EQ(CodeOf(Ask(std::string("logic.") + route, body)), code) << route;
    EXPECT_TRUE(Stored() == before) << route;
  }
  Edit([](Player& player) {
    player.account.resource.gas = 3;
    const MatchWish wish{.heroID = player.account.heroes[0].heroID, .scene = int(game::GameSceneID::PVP_Pharos_whf)};
    EXPECT_EQ(EnterMatch(player, wish).code, Code::TowerLevelTooLow) << "asked for at the relay, it is the same place";
  });
  EXPECT_EQ(CodeOf(Dungeon("start", {{"heroGUID", hero}})), Code::NotEnoughPetrol);
  Edit([](Player& player) { player.Mend(*player.FindFinished(BuildType::Car), -999'999); });
  EXPECT_EQ(CodeOf(Dungeon("start", {{"heroGUID", hero}})), Code{21809}) << "a wreck does not drive";
}

TEST_F(SoloOutingsTest, ALegIsDrivenWhenTheTankLooksFullEnough) {
  constexpr int kLegs[] = {28, 30, 16};  // the last takes 2.24 litres, of which the game shows 2.2
  for (const auto& [spare, code] : {std::pair{-0.1f, Code::NotEnoughPetrol}, {-0.02f, Code::Ok}}) {
    Edit([spare = spare](Player& player) { player.account.resource.gas = 74 * 0.14f + spare; });
    const std::string drive = StartDrive();
    for (int stop = 1; stop <= 2; ++stop) {
      EXPECT_EQ(CodeOf(Drive(drive, stop, kLegs[stop - 1])), Code::Ok);
      Dungeon("finishFight", {{"dungeonGUID", drive}, {"pointID", stop}, {"items", json::array()}});
    }
    EXPECT_EQ(CodeOf(Drive(drive, 3, kLegs[2])), code);
    Dungeon("finishFight", {{"dungeonGUID", drive}, {"pointID", 3}, {"items", json::array()}});
    Dungeon("finish", {{"dungeonGUID", drive}, {"status", 1}});
  }
  EXPECT_THAT(Stored().resource.gas, FloatNear(0, 0.001f));
}

TEST_F(SoloOutingsTest, ALegWhoseAnswerWasLostCostsNothingIfItIsNotDriven) {
  const auto left = [](int kilometres) { return FloatNear(18 - float(kilometres) * 0.14f, 0.01f); };
  const std::string drive = StartDrive();
  for (const int kilometres : {28, 16, 20}) {
    EXPECT_THAT(FromJson<float>(Drive(drive, 1, kilometres).at("gas")), left(kilometres))
        << "the car takes another road";
    EXPECT_THAT(Stored().resource.gas, left(kilometres));
  }
  EXPECT_EQ(CodeOf(Drive(drive, 1, 1)), Code{21806});
  Dungeon("finishFight", {{"dungeonGUID", drive}, {"pointID", 1}, {"items", Items(14, 1001, 1)}});
  Drive(drive, 2, 30);
  for (int again = 0; again < 2; ++again) Dungeon("finish", {{"dungeonGUID", drive}, {"status", 1}});
  EXPECT_THAT(Stored().resource.gas, left(20)) << "the car goes home instead";
}

TEST_F(SoloOutingsTest, OpeningTheBootAtAStopProvesTheDriveThere) {
  const std::string drive = StartDrive();
  Drive(drive, 1, 28);
  Dungeon("putItem", {{"dungeonGUID", drive}, {"items", Items(14, 1001, 1)}});
  EXPECT_EQ(CodeOf(Drive(drive, 1, 16)), Code{21806});
  Dungeon("finish", {{"dungeonGUID", drive}, {"status", 1}});
  EXPECT_THAT(Stored().resource.gas, FloatNear(18 - 28 * 0.14f, 0.01f));
}

// The game has no line on the whole outing, so the boat's fuel is settled at the next sign-in. Reaching the exit saves
// half of it.
TEST_F(SoloOutingsTest, ABagFromTheIslandCostsTheBoatsFuelAsFarAsThereIsAny) {
  for (const auto& [fuelSince, left] : {std::pair{50, 45}, {2, 0}, {0, 0}}) {
    Edit([](Player& player) { player.account.resource.fuel = 50; });
    const int rubbish = Count(ItemType::Material_Rubbish, 1001);
    const json::value run = Ask("logic.islandHandler.start", {{"heroGUID", Hero()}}).at("islandGUID");
    servers->SkipTime(300);
    Dungeon("finish", {{"dungeonGUID", run}, {"status", 3}});
    EXPECT_EQ(Stored().resource.fuel, 50) << "as far as the server knows, the hero has never gone there";
    Ask("logic.islandHandler.update", {{"islandGUID", run}});

    Edit([fuel = fuelSince](Player& player) { player.account.resource.fuel = fuel; });
    const json::object bag{{"islandGUID", run}, {"finishMethod", 3}, {"items", Items(14, 1001, 1)}};
    for (int again = 0; again < 2; ++again) EXPECT_EQ(CodeOf(Ask("logic.islandHandler.finish", bag)), Code::Ok);
    EXPECT_EQ(Stored().resource.fuel, left);
    EXPECT_EQ(Count(ItemType::Material_Rubbish, 1001), rubbish + 1);
  }
}

TEST_F(SoloOutingsTest, VisitsThatAreToldOfLateAreMadeUpForTheNextDay) {
  constexpr int kForest = 9001, kVisitsADay = 2;
  const auto visit = [&](const std::string& hero) {
    return Dungeon("singleStart", {{"missionID", kForest}, {"sceneID", 1000}, {"heroGUID", hero}});
  };
  std::vector<json::value> visits;
  for (size_t hero = 0; hero <= kVisitsADay; ++hero) {
    visits.push_back(visit(Hero(hero)).at("dungeonGUID"));
    servers->SkipTime(30);
    Dungeon("finish", {{"dungeonGUID", visits.back()}, {"status", 3}});  // sent by a game that has not played the visit
  }
  const int rubbish = Count(ItemType::Material_Rubbish, 1001);
  for (const json::value& guid : visits)
    Dungeon("singleFinish", {{"dungeonGUID", guid}, {"status", 1}, {"items", Items(14, 1001, 1)}});
  EXPECT_EQ(Count(ItemType::Material_Rubbish, 1001), rubbish + kVisitsADay + 1) << "no bag is lost";
  EXPECT_EQ(CodeOf(visit(Hero())), Code{21807});

  servers->SkipTime(Stored().day.leftTime);
  for (const char* step : {"startNight", "skip", "startDay"}) Ask(std::string("logic.nightHandler.") + step);
  for (const bool isOpen : {true, false}) {
    const json::object begun = visit(Hero());
    EXPECT_EQ(CodeOf(begun), isOpen ? Code::Ok : Code{21807});
    if (!isOpen) break;
    Dungeon("singleFinish", {{"dungeonGUID", begun.at("dungeonGUID")}, {"status", 1}});
  }
}

TEST_F(SoloOutingsTest, ABagThatWaitsElsewhereSurvivesAClockThatIsSetBack) {
  const int rubbish = Count(ItemType::Material_Rubbish, 1001);
  servers->SkipTime(3600);
  const json::value stop =
      Dungeon("singleStart", {{"missionID", 9001}, {"sceneID", 1000}, {"heroGUID", Hero()}}).at("dungeonGUID");
  servers->SkipTime(60);
  Edit([](Player& player) { player.Give(Food(1)); });
  Restart();  // goes back to the machine's clock, without the skipped time
  Enter();
  Dungeon("finish", {{"dungeonGUID", stop}, {"status", 3}});
  Dungeon("singleFinish", {{"dungeonGUID", stop}, {"status", 1}, {"items", Items(14, 1001, 1)}});
  EXPECT_EQ(Count(ItemType::Material_Rubbish, 1001), rubbish + 1);
}

TEST_F(SoloOutingsTest, TheIslandGoesOnWhileItIsHeardOfAndItsDeadBringNothing) {
  const int fuel = Stored().resource.fuel, pb = Stored().resource.pb;
  const auto start = [this] {
    return FromJson<std::string>(Ask("logic.islandHandler.start", {{"heroGUID", Hero()}}).at("islandGUID"));
  };
  std::string run = start();
  EXPECT_EQ(Stored().resource.fuel, fuel - 10);
  for (int beat = 0; beat < 3; ++beat) {
    servers->SkipTime(60);
    EXPECT_EQ(CodeOf(Ask("logic.islandHandler.update", {{"islandGUID", run}})), Code::Ok);
  }
  EXPECT_EQ(CodeOf(Ask("logic.islandHandler.start", {{"heroGUID", Hero()}})), Code::HeroBusy);
  Ask("logic.islandHandler.finish", {{"islandGUID", run}, {"finishMethod", 2}, {"pb", 5}, {"propRadiation", 30}});
  EXPECT_EQ(Stored().resource.pb, pb);

  run = start();
  servers->SkipTime(100);  // the game was closed, and the hero has come home without it
  run = start();
  servers->SkipTime(60);
  Ask("logic.islandHandler.finish", {{"islandGUID", run}, {"finishMethod", 3}, {"pb", 5}});
  EXPECT_EQ(Stored().resource.pb, pb + 5);
}

TEST_F(SoloOutingsTest, ReachingTheIslandsEndSavesHalfTheBoatsFuelOnce) {
  for (const auto& [howItEnds, saved] : {std::pair{1, 0}, {2, 0}, {3, 5}}) {
    const int fuel = Stored().resource.fuel;
    const json::value run = Ask("logic.islandHandler.start", {{"heroGUID", Hero()}}).at("islandGUID");
    servers->SkipTime(60);
    for (int again = 0; again < 2; ++again)
      Ask("logic.islandHandler.finish", {{"islandGUID", run}, {"finishMethod", howItEnds}});
    EXPECT_EQ(Stored().resource.fuel, fuel - 10 + saved) << howItEnds;
  }
}

TEST_F(SoloOutingsTest, ACrossingThatTheGameNeverBeganCostsNothing) {
  const int fuel = Stored().resource.fuel;
  for (const bool begun : {false, true}) {
    const json::value run = Ask("logic.islandHandler.start", {{"heroGUID", Hero()}}).at("islandGUID");
    if (begun) Ask("logic.islandHandler.update", {{"islandGUID", run}});
    for (int again = 0; again < 2; ++again) Dungeon("finish", {{"dungeonGUID", run}, {"status", 3}});
    EXPECT_EQ(Stored().resource.fuel, fuel - (begun ? 10 : 0));
  }
}

TEST_F(SoloOutingsTest, AHeroHasAFewMatchesADayAndTheLobbyCostsNone) {
  const std::string hero = Hero();
  const auto matchesLeft = [&] {
    int left = 0;
    Edit([&](Player& player) { left = player.AllowanceLeft(*player.FindHero(hero), ActivityType::OutCout); });
    return left;
  };
  const auto goOut = [&](bool begins) {
    const json::object order{{"heroGUID", hero}, {"missionID", 3000}, {"playerCount", 1}};
    const Code code = CodeOf(Ask("logic.pvpHandler.start", order));
    if (code != Code::Ok) return code;
    Edit([&](Player& player) {
      const std::string outing = OutingOf(player, hero)->guid;
      for (int call = 0; begins && call < 2; ++call) BeginMatch(player, outing);
      BringHome(player, outing);
    });
    return code;
  };
  const int allowed = matchesLeft();
  ASSERT_GT(allowed, 0);
  EXPECT_EQ(goOut(false), Code::Ok);
  EXPECT_EQ(matchesLeft(), allowed);
  for (int match = 0; match < allowed; ++match) EXPECT_EQ(goOut(true), Code::Ok);
  EXPECT_EQ(matchesLeft(), 0);
  EXPECT_EQ(goOut(true), Code{6032});
}

TEST_F(SoloOutingsTest, EveryMissionOfTheBoardLeadsSomewhere) {
  Edit([](Player& player) {
    for (Building& tower : player.account.buildings)
      while (const int next = tower.Is(BuildType::SignalTower) ? player.LevelOf(tower).NextBuildingLvID : 0)
        tower.buildingLvID = next;
  });
  const std::map<game::TaskType, std::string> starts{{game::TaskType::PVPTask, "logic.pvpHandler.start"},
                                                     {game::TaskType::PVETask, "logic.islandHandler.start"},
                                                     {game::TaskType::OffLine, "logic.dungeonHandler.singleStart"},
                                                     {game::TaskType::OffLineMap, "logic.dungeonHandler.start"}};
  int missions = 0;
  for (const auto& [id, mission] : design.All<game::MarchMissionFix>()) {
    if (!mission->IsOpen) continue;
    ++missions;
    const json::object order{
        {"heroGUID", Hero()}, {"missionID", id}, {"sceneID", mission->SceneID}, {"playerCount", 1}};
    EXPECT_EQ(CodeOf(Ask(starts.at(game::TaskType(mission->BehaviorType)), order)), Code::Ok) << mission->MarchName;
    Edit([&](Player& player) { BringHome(player, OutingOf(player, Hero())->guid); });
  }
  EXPECT_EQ(missions, 17);
}

TEST_F(SoloOutingsTest, APartOfTheCarTakesMaterialsAndTimeAndTheCarStaysHomeMeanwhile) {
  Edit([](Player& player) { player.Give({ItemType::Material_Chip, 2001, 2}); });
  const std::string car = BuildingOf(BuildType::Car).buildingGUID;
  EXPECT_EQ(CodeOf(Ask("logic.carHandler.upgrade", {{"carGUID", car}, {"attribute", 4}})), Code::BadRequest);
  EXPECT_EQ(CodeOf(Ask("logic.carHandler.upgrade", {{"carGUID", car}, {"attribute", 1}})), Code::Ok);
  EXPECT_EQ(CodeOf(Ask("logic.carHandler.upgrade", {{"carGUID", car}, {"attribute", 1}})), Code::BuildingBusy);
  EXPECT_EQ(CodeOf(Dungeon("start", {{"heroGUID", Hero()}})), Code{676});
  client->TakePushes();
  servers->SkipTime(41);
  EXPECT_EQ(IntAt(PushNamed(client->TakePushes(), "OnCarUpgradeOK"), "/car/tankLv"), 1002);
}

}  // namespace
}  // namespace services
