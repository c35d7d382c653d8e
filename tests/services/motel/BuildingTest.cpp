// Building, raising, repairing and working, through the routes and with the real design tables.
#include "game/data/buildings/BuildingRecords.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Strength.h"
#include "game/data/tables/rows/Defence.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Heroes.h"
#include "services/Telling.h"
#include "services/motel/Heroes.h"
#include "services/motel/NewAccount.h"
#include "services/motel/Notices.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

// Stocks start at this amount, so the tests can state what is left as kPlenty minus a price.
constexpr int kPlenty = 1000;

// BuildingTest has an empty yard except for the tower at its top level and the door, and plenty of all that buildings
// cost.
class BuildingTest : public ServicesTest {
 protected:
  // The yard is arranged before Enter, so the client signs in to the finished state and its counts
  // match the account.
  BuildingTest() {
    Edit([](Player& player) {
      std::erase_if(player.account.buildings,
                    [](const Building& b) { return !b.Is(BuildType::SignalTower) && !b.Is(BuildType::DefenseDoor); });
      // The tower and the door climb from level to level until there is no next one, shown by 0.
      // The large repair then fills the hit points of the level they have reached.
      for (Building& building : player.account.buildings) {
        while (const int next = player.LevelOf(building).NextBuildingLvID) building.buildingLvID = next;
        player.Mend(building, 1'000'000);
      }
      // The old items are cleared first, so that there is one stack of each kind with exactly
      // kPlenty in it. Otherwise a check of what is left could meet a stack from the first motel.
      player.account.items.clear();
      for (const int type : {14, 15, 16, 17, 50}) {
        for (int id = 1001; id < 1040; ++id) player.account.items.push_back({type, id, kPlenty});
      }
      player.account.resource.water = player.account.resource.fuel = kPlenty;
    });
    Enter();
  }

  // Positions count from the corner of the build space: x = 42 is sent as minX + 42. The tests
  // thus need not know where that corner lies.
  json::object Build(BuildType type, int x, int z, int orientation = 0) {
    return Ask("logic.buildHandler.build",
               {{"buildingID", int(type)}, {"posX", minX + x}, {"posZ", minZ + z}, {"orientation", orientation}});
  }

  // Put adds a finished building that lacks `damage` hit points.
  Building Put(BuildType type, int damage = 0) {
    // The building goes straight into the account, without price, building time or a check for
    // room. A negative repair takes hit points away, so damage equal to the level's HP leaves 0.
    Edit([&](Player& player) {
      Building building = NewBuilding(player, design.Get<game::BuildingFix>(int(type)));
      player.Mend(building, -damage);
      player.account.buildings.push_back(building);
    });
    return BuildingOf(type);
  }

  json::object AskFor(const std::string& route, const Building& building) {
    return Ask("logic.buildHandler." + route, {{"buildingGUID", building.buildingGUID}});
  }

  // Agent names the hero who does the agent work of `mission`.
  json::object Agent() {
    // If the account lacks the mission's hero, the result is an empty object, and a request made
    // with it names no hero.
    for (const Hero& hero : Stored().heroes) {
      if (hero.heroID == mission.characterID) return {{"heroGUID", hero.heroGUID}};
    }
    return {};
  }

  // These members are set in the order in which they stand here: firstLevel needs `pump`, and
  // `wages` needs `mission`, so neither pair may change places.
  int minX = design.Value(Config::BuildSpaceMinX), minZ = design.Value(Config::BuildSpaceMinZ);
  const game::BuildingFix& pump = design.Get<game::BuildingFix>(int(BuildType::WaterPump));
  const game::BuildingLvFix& firstLevel = design.Get<game::BuildingLvFix>(pump.BuildingLvID);
  const game::OemMissionFixed& mission = *design.All<game::OemMissionFixed>().begin()->second;
  const ItemInfo wages{ItemType(mission.bonusType), mission.bonusID};
  const int unit = design.All<game::WorkLevelFixData>().begin()->second->timePerCount;  // seconds
};

TEST_F(BuildingTest, ConstructionCostsItsMaterialsAndTakesItsTime) {
  const json::object reply = Build(BuildType::WaterPump, 42, 10);
  ASSERT_EQ(CodeOf(reply), Code::Ok);
  const ItemInfo material = pump.BuildMaterials()[0];
  EXPECT_EQ(IntAt(reply, "/items/0/count"), kPlenty - material.itemCount);
  const Building site = BuildingOf(BuildType::WaterPump);
  // A building under construction exists in the account already, but it can't be raised until it
  // is finished.
  EXPECT_EQ(CodeOf(AskFor("upgrade", site)), Code::BuildingBusy);
  // The server is asked what it would tell the player at this moment. The pump counts as a fuel
  // tank once it is finished: 0 tanks during construction and 1 afterwards.
  const auto tanks = [this] {
    return PushNamed(servers->WouldTell(ada.userID).pushes, "OnUpdateFuel").at("fuels").as_array().size();
  };
  EXPECT_EQ(tanks(), 0u);

  // One second is held back to test the boundary. Of 60 seconds 59 would pass here, leaving 1, and
  // the next skip of one second brings the end.
  servers->SkipTime(IntAt(reply, "/process/buildLeftTime") - 1);
  EXPECT_EQ(IntAt(AskFor("buildOK", site), "/ok"), 0);
  EXPECT_EQ(IntAt(AskFor("buildOK", site), "/buildLeftTime"), 1);
  servers->SkipTime(1);
  const json::object done = AskFor("buildOK", site);
  EXPECT_EQ(IntAt(done, "/ok"), 1);
  EXPECT_EQ(IntAt(done, "/status"), int(BuildState::Normal));
  EXPECT_EQ(IntAt(done, "/curHp"), firstLevel.HP);
  EXPECT_EQ(tanks(), 1u);
}

TEST_F(BuildingTest, TheBestBuilderSetsTheTimeOfAConstruction) {
  const int usual = IntAt(Build(BuildType::WaterPump, 42, 10), "/process/buildLeftTime");
  // No hero is named in a build request, so the server has to find the best builder itself. The
  // last hero is trained, which shows that it doesn't just take the first.
  Edit([](Player& player) {
    for (const game::EmblemType emblem : {game::EmblemType::Work, game::EmblemType::Build_BuildAbility})
      TrainingOf(player, player.account.heroes.back(), game::TrainType::EmblemUpdate, int(emblem)).level = 10;
  });
  // The first pump still stands at 42, so the second needs another place. Its time must get
  // shorter but stay above 0.
  const int learnt = IntAt(Build(BuildType::WaterPump, 30, 10), "/process/buildLeftTime");
  EXPECT_GT(learnt, 0);
  EXPECT_LT(learnt, usual);
}

TEST_F(BuildingTest, ARefusalChangesNothing) {
  // This building stands in the way of the pump that is tried at 44, 11 further down.
  ASSERT_EQ(CodeOf(Build(BuildType::Cook, 42, 10)), Code::Ok);
  // All of the pump's second material is paid away while the first stays plentiful. A payment that
  // took the first before it noticed the missing second would show in the comparison at the end.
  Edit([&](Player& player) {
    ItemInfo second = pump.BuildMaterials()[1];
    second.itemCount = player.Count(second);
    player.Pay(second);
  });
  // The account is written out after all preparations, so any difference at the end was made by
  // one of the refused requests.
  const json::value before = WriteAccount(Stored());
  const json::object towerMoved{
      {"buildingGUID", BuildingOf(BuildType::SignalTower).buildingGUID}, {"posX", minX + 52}, {"posZ", minZ + 10}};

  EXPECT_EQ(CodeOf(Ask("logic.buildHandler.move", towerMoved)), Code::NotForThisBuilding);
  // There is room at 52, 10, so the missing material is what counts here. The pumps after it lack
  // the material too, yet get NoRoomThere: the place is checked before the price.
  EXPECT_EQ(CodeOf(Build(BuildType::WaterPump, 52, 10)), Code::NotEnoughItems);
  EXPECT_EQ(CodeOf(Build(BuildType::WaterPump, 44, 11)), Code::NoRoomThere);
  EXPECT_EQ(CodeOf(Build(BuildType::WaterPump, 0, 6)), Code::NoRoomThere);
  EXPECT_EQ(CodeOf(Build(BuildType::WaterPump, 19, 19)), Code::NoRoomThere) << "its edge is in the fire";
  // The minX that Build adds cancels out, so posX arrives as INT_MAX. Adding the building's width
  // to it would overflow an int, and the place must still be refused.
  EXPECT_EQ(CodeOf(Build(BuildType::WaterPump, INT_MAX - minX, 20)), Code::NoRoomThere);
  // The place is one that has room, so it is the orientation 4 that is refused.
  EXPECT_EQ(CodeOf(Build(BuildType::WaterPump, 52, 10, 4)), Code::NoRoomThere);
  EXPECT_EQ(CodeOf(Build(BuildType::Rubbish1, 52, 10)), Code::NotForThisBuilding);
  EXPECT_EQ(CodeOf(AskFor("tear", BuildingOf(BuildType::SignalTower))), Code::NotForThisBuilding);
  EXPECT_EQ(CodeOf(AskFor("upgrade", BuildingOf(BuildType::SignalTower))), Code::HighestLevel);
  EXPECT_EQ(CodeOf(AskFor("quickRepaire", BuildingOf(BuildType::SignalTower))), Code::NothingToRepair);
  EXPECT_EQ(CodeOf(AskFor("upgrade", {.buildingGUID = "b999"})), Code::NoSuchBuilding);
  EXPECT_EQ(WriteAccount(Stored()), before);
}

TEST_F(BuildingTest, AFootprintTurnsWithItsBuildingAndATypeHasItsLimit) {
  // Turned by one step the fence doesn't fit at this spot, while unturned it does, so the check
  // has to use the turned width and depth.
  EXPECT_EQ(CodeOf(Build(BuildType::Fence, 48, 0, 1)), Code::NoRoomThere);
  ASSERT_EQ(CodeOf(Build(BuildType::Fence, 48, 0, 0)), Code::Ok);
  // The new place overlaps the old one, as the fence moves by a single step. The building being
  // moved must not block itself.
  const json::object ontoItself{{"buildingGUID", BuildingOf(BuildType::Fence).buildingGUID},
                                {"posX", minX + 49},
                                {"posZ", minZ},
                                {"orientation", 2}};
  EXPECT_EQ(IntAt(Ask("logic.buildHandler.move", ontoItself), "/building/posX"), minX + 49);

  // Put goes past the limit check, so the yard can be filled up to the limit before the route is
  // asked for one more.
  for (int i = 0; i < pump.NumLimit; ++i) Put(BuildType::WaterPump);
  EXPECT_EQ(CodeOf(Build(BuildType::WaterPump, 52, 10)), Code::TooManyOfKind);
}

TEST_F(BuildingTest, RaisingAndTearingDownGivesBackWhatWentIn) {
  // Skipping the whole time finishes the pump without a buildOK request.
  servers->SkipTime(IntAt(Build(BuildType::WaterPump, 42, 10), "/process/buildLeftTime"));
  const Building building = BuildingOf(BuildType::WaterPump);
  // Water is the one thing missing, so the refusal must name it. It is then restored for the real
  // upgrade.
  Edit([](Player& player) { player.account.resource.water = 0; });
  EXPECT_EQ(CodeOf(AskFor("upgrade", building)), Code::NotEnoughWater);
  Edit([](Player& player) { player.account.resource.water = kPlenty; });

  const json::object raised = AskFor("upgrade", building);
  EXPECT_EQ(IntAt(raised, "/building/buildingLvID"), firstLevel.NextBuildingLvID);
  EXPECT_EQ(IntAt(raised, "/building/curHp"), design.Get<game::BuildingLvFix>(firstLevel.NextBuildingLvID).HP);
  EXPECT_LT(Owned(firstLevel.LevelUpMaterials()[0]), kPlenty);

  // Asking for the end of a demolition that was never ordered answers 0 and must not remove the
  // building.
  EXPECT_EQ(IntAt(AskFor("tearOK", building), "/ok"), 0);
  EXPECT_EQ(CodeOf(AskFor("tear", building)), Code::Ok);
  EXPECT_EQ(IntAt(AskFor("tearOK", building), "/ok"), 1);
  // The materials of the construction and of the upgrade both come back in full, so every stack is
  // at its starting amount again.
  for (const Stack& stack : Stored().items) EXPECT_EQ(stack.count, kPlenty);
}

TEST_F(BuildingTest, ADamagedBuildingGivesBackOnlyItsShare) {
  const ItemInfo material = pump.BuildMaterials()[0];
  // Half the damage gives half the material, rounded up: with 5 pieces (5 + 1) / 2 = 3. An
  // undamaged pump returns everything and a ruined one nothing.
  const std::pair<int, int> cases[] = {
      {0, material.itemCount}, {firstLevel.HP / 2, (material.itemCount + 1) / 2}, {firstLevel.HP, 0}};
  for (const auto& [damage, refund] : cases) {
    // The stock is read anew in each round, because the earlier refunds have already raised it.
    const int before = Owned(material);
    ASSERT_EQ(CodeOf(AskFor("tear", Put(BuildType::WaterPump, damage))), Code::Ok);
    EXPECT_EQ(Owned(material) - before, refund) << damage;
  }
}

TEST_F(BuildingTest, TheTowerOfABareYardLacksTheBuildPointsForItsLastLevel) {
  // The tower is put one level below its top, so that a next level exists. With hardly anything
  // else in the yard the build points don't suffice for it.
  Edit([](Player& player) {
    Building& tower = *player.FindFinished(BuildType::SignalTower);
    tower.buildingLvID = player.LevelOf(tower).PreBuildingLvID;
  });
  EXPECT_EQ(CodeOf(AskFor("upgrade", BuildingOf(BuildType::SignalTower))), Code::NotEnoughBuildPoints);
}

TEST_F(BuildingTest, NoBuildingRisesAboveTheTower) {
  // The tower drops to its first level along with the door. The pump starts at its own first
  // level, and its second would be above the tower.
  Edit([](Player& player) {
    for (Building& building : player.account.buildings) building.buildingLvID = player.TypeOf(building).BuildingLvID;
  });
  EXPECT_EQ(CodeOf(AskFor("upgrade", Put(BuildType::WaterPump))), Code::TowerLevelTooLow);
}

TEST_F(BuildingTest, KitsRepairAtOnce) {
  // The damage equals the full hit points, so the pump starts at 0 and the first result shows what
  // one kit is worth.
  const Building broken = Put(BuildType::WaterPump, firstLevel.HP);
  const auto repair = [&](int count) {
    return Ask("logic.buildHandler.repaire",
               {{"buildingGUID", broken.buildingGUID}, {"items", WriteNested(std::vector<Stack>{{50, 1001, count}})}});
  };
  // A negative count must neither add kits nor take hit points away.
  EXPECT_EQ(CodeOf(repair(-3)), Code::BadRequest);
  // One kit restores a percentage of the full hit points, by default 20: of 150 points it would be
  // 150 * 20 / 100 = 30. The product comes before the division, because 20 / 100 alone is 0 in
  // whole numbers.
  EXPECT_EQ(IntAt(repair(1), "/building/curHp"), firstLevel.HP * design.Value(Config(100073), 20) / 100);
  const json::object whole = repair(100);
  EXPECT_EQ(IntAt(whole, "/building/curHp"), firstLevel.HP);
  EXPECT_EQ(IntAt(whole, "/building/status"), int(BuildState::Normal));
  // All the chosen kits are charged, even those beyond what was needed: 1 + 100 = 101. The refused
  // request cost nothing.
  EXPECT_EQ(IntAt(whole, "/items/0/count"), kPlenty - 101);
}

TEST_F(BuildingTest, WithoutChosenKitsTheLevelsOwnMaterialsMendTheWholeBuilding) {
  // The price is worked out for a pump with 1 hit point left, which is what damage of HP - 1
  // produces below.
  const ItemInfo price = game::rules::RepairSets(firstLevel, game::rules::SetsToMend(firstLevel, 1))[0];
  // If the price were a single piece, the test couldn't tell a full repair from one that used just
  // one piece.
  ASSERT_GT(price.itemCount, 1);
  EXPECT_EQ(IntAt(AskFor("repaire", Put(BuildType::WaterPump, firstLevel.HP - 1)), "/building/curHp"), firstLevel.HP);
  EXPECT_EQ(Owned(price), kPlenty - price.itemCount);
  // Without any items even one lost hit point can't be mended by this route.
  Edit([](Player& player) { player.account.items.clear(); });
  EXPECT_EQ(CodeOf(AskFor("repaire", Put(BuildType::Cook, 1))), Code::NotEnoughItems);
}

TEST_F(BuildingTest, AKitIsWorthTheSameByEitherRepair) {
  for (const auto& [id, level] : design.All<game::BuildingLvFix>()) {
    // Levels that are mended with some other material are passed over, since the comparison
    // concerns the kit.
    if (level->FixMat1 != game::rules::kRepairKit) continue;
    EXPECT_EQ(game::rules::HitPointsOfASet(*level),
              game::rules::HitPointsFrom(level->FixMat1, 1, *level, design.All<game::ConfigFix>()))
        << id;
  }
}

TEST_F(BuildingTest, TheEndOfAJobIsToldAgainAfterALostLineButNotForEver) {
  const int seconds = IntAt(AskFor("quickRepaire", Put(BuildType::WaterPump, 30)), "/process/buildLeftTime");
  // The line is cut before the time passes, so the repair ends while nobody is there to hear of
  // it. The news has to wait for the next sign-in.
  servers->DropLines();
  servers->SkipTime(seconds);
  client.emplace(servers->GamePort());
  // LogIn is used here so that the test itself can choose which request comes first after it.
  client->LogIn(ada);
  Ask("logic.commHandler.day");  // a request of the game may arrive before the one for the user info
  Ask("logic.userHandler.userInfo");
  EXPECT_EQ(IntAt(PushNamed(client->TakePushes(), "OnQuickRepaireOK"), "/building/curHp"), firstLevel.HP);

  // The news was delivered on the previous line, so another sign-in must not bring it again.
  client.emplace(servers->GamePort());
  client->Enter(ada);
  EXPECT_THAT(NamesOf(client->TakePushes()), testing::Not(testing::Contains("OnQuickRepaireOK")));
}

TEST_F(BuildingTest, StrengtheningIsRationedByTheDay) {
  const Building building = Put(BuildType::WaterPump);
  const auto& row = design.Get<game::OfflineBuildingFixedData>(building.buildingID);
  // No progress has been made yet, so the step to the next grade is refused.
  EXPECT_EQ(CodeOf(AskFor("enhanceUpgrade", building)), Code::NotNow);
  const json::object reply = AskFor("enhance", building);
  EXPECT_EQ(IntAt(reply, "/building/enhance"), row.ProgressEachEnhance1);
  EXPECT_EQ(IntAt(reply, "/resource/fuel"), kPlenty - row.NeedItemCount1);

  // The day's count is set to its limit directly, which saves repeating the request and paying for
  // it each time.
  Edit([&](Player& player) {
    player.ActivityOf("", ActivityType(7)).accumulated = design.Value(Config::WaterPumpEnhanceTimesLimit);
  });
  EXPECT_EQ(CodeOf(AskFor("enhance", building)), Code::StrengthenLimit);
  // The day must have run its full length before the night is started. After the night a new day
  // begins, and strengthening is allowed again.
  servers->SkipTime(design.Get<game::WeekFix>(1001).Daytime);
  Ask("logic.nightHandler.startNight");
  Ask("logic.nightHandler.startDay");
  EXPECT_EQ(CodeOf(AskFor("enhance", building)), Code::Ok);

  // The progress is complete now, so what still holds the grade back is the building's own level.
  // One upgrade removes that obstacle.
  Edit([&](Player& player) { player.FindBuilding(building.buildingGUID)->enhance = row.LimitLv1; });
  EXPECT_EQ(CodeOf(AskFor("enhanceUpgrade", building)), Code::LevelTooLow);
  AskFor("upgrade", building);
  EXPECT_EQ(IntAt(AskFor("enhanceUpgrade", building), "/building/enhanceLevel"), 2);
}

TEST_F(BuildingTest, TheDeskGetsAShelfAtATimeAndNoMoreThanTheTowerHasLevels) {
  const Building desk = Put(BuildType::Desk);
  const auto setGrade = [&](int grade) {
    Edit([&](Player& player) { player.FindBuilding(desk.buildingGUID)->enhanceLevel = grade; });
  };
  Edit([](Player& player) { player.Give(Pb(100'000)); });
  // One step below the top the desk can rise once more, while the tower still has its highest
  // level. After that the desk's own limit answers.
  setGrade(game::rules::kTopStrength - 1);
  EXPECT_EQ(IntAt(AskFor("enhance", desk), "/building/enhanceLevel"), game::rules::kTopStrength);
  EXPECT_EQ(CodeOf(AskFor("enhance", desk)), Code::HighestLevel);

  setGrade(game::rules::kTopStrength - 1);
  // The desk is back one step below the top, but the tower is lowered too. The same request now
  // fails because of the tower.
  Edit([](Player& player) {
    Building& tower = *player.FindFinished(BuildType::SignalTower);
    tower.buildingLvID = player.LevelOf(tower).PreBuildingLvID;
  });
  EXPECT_EQ(CodeOf(AskFor("enhance", desk)), Code::TowerLevelTooLow);
}

TEST_F(BuildingTest, TheDoorsWeaponIsRaisedByACrewOneLevelAheadOfTheDoor) {
  Edit([](Player& player) {
    player.FindFinished(BuildType::DefenseDoor)->buildingLvID = 2902;
    player.Give({ItemType::Material_Chip, 3001, 10});
  });
  const Building door = BuildingOf(BuildType::DefenseDoor);
  const std::string hero = Stored().heroes[0].heroGUID;
  const auto raise = [&](std::vector<std::string> crew) {
    // The crew travels as JSON text inside the request, which is why the list goes through
    // WriteNested.
    return Ask("logic.buildSkillHandler.upgrade",
               {{"buildingGUID", door.buildingGUID}, {"heroIdList", WriteNested(crew)}});
  };
  // The same hero named twice must not count as a crew of two. The refusal also leaves the hero
  // free for the request that follows.
  EXPECT_EQ(CodeOf(raise({hero, hero})), Code::HeroBusy);
  servers->SkipTime(IntAt(raise({hero}), "/process/buildLeftTime"));
  // The new level is read from the push, which arrives once the skipped time has ended the job.
  const int skill = IntAt(PushNamed(client->TakePushes(), "OnUpgradeBuildingSkillOK"), "/building/skillLvID");
  EXPECT_EQ(design.Get<game::DefenseGateFix>(skill).Level, 3);
  // The weapon has moved ahead of the door, so the next raise has to wait until the door itself is
  // raised.
  EXPECT_EQ(CodeOf(raise({hero})), Code::LevelTooLow);
}

TEST_F(BuildingTest, TheFuelInATankIsKeptWhenItsPumpIsTornDown) {
  const Building well = Put(BuildType::WaterPump);
  // The fuel is noted after the pump was put up, so that nothing but filling the tank and tearing
  // the pump down changes it.
  const int fuel = Stored().resource.fuel;
  ASSERT_EQ(CodeOf(Ask("logic.workHandler.addFuel", {{"buildingGUID", well.buildingGUID}})), Code::Ok);
  EXPECT_LT(Stored().resource.fuel, fuel);
  ASSERT_EQ(CodeOf(AskFor("tear", well)), Code::Ok);
  // What went from the stock into the tank comes back unburnt, to exactly the first amount.
  EXPECT_EQ(Stored().resource.fuel, fuel);
}

TEST_F(BuildingTest, AnAgentIsPaidForWorkAndNotForPauses) {
  const json::object hero = Agent();
  const int before = Owned(wages);
  EXPECT_EQ(CodeOf(Ask("logic.oemHandler.start", hero)), Code::NoWorkplace);
  // The workplace lacks one hit point, so that there is something for the quick repair to do
  // during the pause.
  const Building workplace = Put(BuildType(mission.buildingID), 1);
  const int seconds = IntAt(Ask("logic.oemHandler.start", hero), "/process/buildLeftTime");
  EXPECT_EQ(CodeOf(Ask("logic.oemHandler.start", hero)), Code::HeroBusy);

  servers->SkipTime(10);
  EXPECT_EQ(IntAt(Ask("logic.oemHandler.pause", hero), "/process/status"), game::BuildingProcessNet::kPaused);
  EXPECT_EQ(CodeOf(AskFor("quickRepaire", workplace)), Code::Ok) << "a paused job blocks nothing";
  // The repair now occupies the building, so the agent's job can't go on until it is done.
  EXPECT_EQ(CodeOf(Ask("logic.oemHandler.resume", hero)), Code::BuildingBusy);
  // This is time enough for the repair to end. The paused job must not use any of it: 10 seconds
  // were worked before the pause, so seconds - 10 are left afterwards.
  servers->SkipTime(seconds);
  EXPECT_EQ(IntAt(Ask("logic.oemHandler.resume", hero), "/process/buildLeftTime"), seconds - 10);
  servers->SkipTime(seconds);
  const auto pushes = client->TakePushes();
  EXPECT_THAT(NamesOf(pushes), testing::Contains("OnOfflineDone"));
  EXPECT_EQ(IntAt(PushNamed(pushes, "OnUpdateMessage"), "/messages/0/messageType"), int(Notice::HireOK));
  // Whole units of time are paid: with 3600 seconds, a unit of 600 and a bonus of 2 that makes 6 *
  // 2 = 12. The time spent in the pause adds nothing.
  EXPECT_EQ(Owned(wages), before + seconds / unit * mission.bonusNum);
  // The job is over, so there is nothing left to pause.
  EXPECT_EQ(CodeOf(Ask("logic.oemHandler.pause", hero)), Code::NotNow);
}

TEST_F(BuildingTest, AnAgentIsPaidForTheOrdersThatWereDoneWhenTheBuildingIsTornDown) {
  const json::object hero = Agent();
  for (const int orders : {0, 2}) {
    const int before = Owned(wages);
    const Building workplace = Put(BuildType(mission.buildingID));
    ASSERT_EQ(CodeOf(Ask("logic.oemHandler.start", hero)), Code::Ok);
    // The extra second makes sure that the last order is done. With 0 orders one second of work
    // earns nothing, and with 2 it is 2 * unit + 1 seconds that earn two bonuses.
    servers->SkipTime(orders * unit + 1);
    // A running job protects the building from being torn down. The agent has to be paused first,
    // and the finished orders are paid all the same.
    EXPECT_EQ(CodeOf(AskFor("tear", workplace)), Code::BuildingBusy);
    ASSERT_EQ(CodeOf(Ask("logic.oemHandler.pause", hero)), Code::Ok);
    ASSERT_EQ(CodeOf(AskFor("tear", workplace)), Code::Ok);
    EXPECT_EQ(Owned(wages), before + orders * mission.bonusNum);
  }
}

}  // namespace
}  // namespace services
