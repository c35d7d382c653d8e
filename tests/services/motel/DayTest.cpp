// The day clock, with and without a client that leads it; hunger; and the away report.
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "services/motel/DayClock.h"

#include "game/data/rules/GuestRules.h"
#include "services/motel/Hunger.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

class DayTest : public ServicesTest {
 protected:
  // After EnterAs, the player is a new one, in the middle of the tutorial.
  void EnterAs(const std::string& newcomer) {
    options.firstMotel = "NewAccount";
    Restart();
    ada = servers->SignIn(newcomer);
    Enter();
    Ask("logic.commHandler.nickname", {{"nickname", "The Rest"}});
  }
  void FinishTheTutorial() { Ask("logic.guideHandler.finish", {{"guideID", 1010}}); }
};

TEST_F(DayTest, TheFirstDayWaitsForTheEndOfTheTutorial) {
  EnterAs("Eve");
  const int left = Stored().day.leftTime;
  servers->SkipTime(left + 60);
  EXPECT_EQ(Stored().day.leftTime, left);
  FinishTheTutorial();
  servers->SkipTime(60);
  EXPECT_EQ(Stored().day.leftTime, left - 60);
}

TEST_F(DayTest, TheClientLeadsThroughANight) {
  Enter();
  const Account evening = Stored();
  const Building door = BuildingOf(BuildType::DefenseDoor), tower = BuildingOf(BuildType::SignalTower);
  EXPECT_EQ(CodeOf(Ask("logic.nightHandler.startNight")), Code::NotNow);
  EXPECT_EQ(CodeOf(Ask("logic.nightHandler.skip")), Code::NotNow);

  servers->SkipTime(evening.day.leftTime);
  const json::object dusk = PushNamed(client->TakePushes(), "OnUpdateDay");
  EXPECT_EQ(IntAt(dusk, "/day/leftTime"), 0);
  EXPECT_EQ(IntAt(dusk, "/day/pause"), 1);
  const json::object night = Ask("logic.nightHandler.startNight", {{"method", 0}});
  EXPECT_EQ(IntAt(night, "/day/dayOrNight"), int(game::DayType::Night));
  EXPECT_EQ(IntAt(night, "/resource/food"), evening.resource.food - IntAt(dusk, "/needFood"));

  const json::array damage{json::object{{"buildingGUID", door.buildingGUID}, {"curHp", 0}},
                           json::object{{"buildingGUID", tower.buildingGUID}, {"curHp", 999'999}}};
  const json::object result = Ask("logic.nightHandler.result", {{"usedFuel", -50}, {"buildings", damage}});
  EXPECT_EQ(IntAt(result, "/nightResult/gateDestroyed"), 1);
  EXPECT_EQ(BuildingOf(BuildType::DefenseDoor).status, BuildState::Broken);
  EXPECT_EQ(BuildingOf(BuildType::SignalTower).curHp, tower.curHp);
  EXPECT_EQ(IntAt(result, "/nightResult/resource/fuel"), evening.resource.fuel);
  const json::object news = PushNamed(client->TakePushes(), "OnUpdateMessage");
  EXPECT_EQ(IntAt(news, "/messages/0/messageType"), int(game::MessageCenterID::NightOver));

  for (const int isChange : {1, 0}) {
    const json::object morning = Ask("logic.nightHandler.startDay");
    EXPECT_EQ(IntAt(morning, "/day/dayCount"), 2);
    EXPECT_EQ(IntAt(morning, "/day/isChange"), isChange);
  }
}

TEST_F(DayTest, TestersBringDuskForwardWhileTheDayIsPassing) {
  EnterAs("Master");
  const auto events = [this] { return Ask("gm.cgmHandler.getEvents").at("events").as_array().size(); };
  const auto finish = [this] { return CodeOf(Ask("gm.cgmHandler.finishEvent", {{"eventGUID", "day"}})); };
  EXPECT_EQ(finish(), Code::NotNow) << "the first day waits";
  const size_t others = events();
  FinishTheTutorial();
  EXPECT_EQ(events(), others + 1);
  EXPECT_EQ(finish(), Code::Ok);
  EXPECT_EQ(IntAt(PushNamed(client->TakePushes(), "OnUpdateDay"), "/day/leftTime"), 0);
  EXPECT_EQ(finish(), Code::NotNow);
  EXPECT_EQ(CodeOf(Ask("logic.nightHandler.startNight")), Code::Ok);
  EXPECT_EQ(finish(), Code::NotNow);
  EXPECT_EQ(events(), others);
}

TEST_F(DayTest, WithoutFoodTheNightCostsHope) {
  Edit([](Player& player) { player.account.resource.food = 0; });
  Enter();
  const Account evening = Stored();
  servers->SkipTime(evening.day.leftTime);
  EXPECT_EQ(CodeOf(Ask("logic.nightHandler.startNight", {{"method", 2}})), Code::NotEnoughFood);
  EXPECT_LT(IntAt(Ask("logic.nightHandler.startNight"), "/resource/hope"), evening.resource.hope);
}

TEST_F(DayTest, TheClockIsHeldAtDuskAndDawnAndTheNightEndsInSilence) {
  Edit([](Player& player) {
    player.isConnected = true;
    AdvanceDay(player, 100'000);
    AdvanceDay(player, 100'000);
    EXPECT_FALSE(IsNight(player));
    BeginNight(player, Supper::Nothing);
    player.pushes.clear();
    AdvanceDay(player, 100'000);
    AdvanceDay(player, 100'000);
    EXPECT_TRUE(IsNight(player) && player.account.day.pause);
    EXPECT_TRUE(player.pushes.empty());
  });
}

TEST_F(DayTest, TheDayWaitsForAnAbsentPlayer) {
  const int left = Stored().day.leftTime;
  Enter();
  servers->SkipTime(7);
  Restart();
  servers->SkipTime(100'000);
  Enter();
  EXPECT_EQ(IntAt(Ask("logic.commHandler.day"), "/leftTime"), left - 7);
}

TEST_F(DayTest, SupperIsPaidOnceHoweverOftenItIsAskedFor) {
  Enter();
  EXPECT_NE(CodeOf(Ask("logic.resHandler.hunger")), Code::Ok) << "no hero is hungry yet";
  const Account evening = Stored();
  servers->SkipTime(evening.day.leftTime);
  const int supper = IntAt(PushNamed(client->TakePushes(), "OnUpdateDay"), "/needFood");
  for (const char* route : {"logic.resHandler.hunger", "logic.resHandler.hunger", "logic.nightHandler.startNight",
                            "logic.nightHandler.startNight"})
    EXPECT_EQ(IntAt(Ask(route, {{"method", 1}}), "/resource/food"), evening.resource.food - supper) << route;
  EXPECT_EQ(Stored().resource.pb, evening.resource.pb);
  EXPECT_EQ(IntAt(Ask("logic.nightHandler.skip"), "/needFood"), 0) << "they have eaten";
  EXPECT_EQ(IntAt(Ask("logic.nightHandler.startDay"), "/needFood"), supper);
}

TEST_F(DayTest, FoodIsMissedOnlyIfItIsNotEnoughForSupperHoweverMuchTheHeroesEat) {
  constexpr int kFoodIsShort = 1002;
  for (const int level : {1, 5}) {
    for (const int lacking : {0, 1}) {
      Edit([&](Player& player) {
        for (Hero& hero : player.account.heroes) hero.level = level;
        player.account.resource.food = FoodForSupper(player) - lacking;
      });
      client.emplace(servers->GamePort());
      client->Enter(ada);
      const json::array tips = PushNamed(client->TakePushes(), "OnUpdateTip").at("tips").as_array();
      EXPECT_EQ(std::ranges::count(tips, json::value(kFoodIsShort)), lacking) << "level " << level;
    }
  }
}

TEST_F(DayTest, HopeEndsWithTheHungerClockAndAMealRestoresIt) {
  Enter();
  servers->SkipTime(48 * 3600 - 1);
  EXPECT_EQ(IntAt(Ask("logic.nightHandler.startDay"), "/nightResult/resource/hope"), 1);
  servers->SkipTime(1);
  EXPECT_EQ(IntAt(PushNamed(client->TakePushes(), "OnHunger"), "/resource/hope"), 0);
  const json::object meal = Ask("logic.resHandler.hunger");
  EXPECT_EQ(IntAt(meal, "/resource/hope"), 1);
  EXPECT_EQ(IntAt(meal, "/leftTime"), 48 * 3600);
}

TEST_F(DayTest, AReportIsCheckedAndTakenOnce) {
  const Building door = BuildingOf(BuildType::DefenseDoor);
  const auto report = [&](int curHp, int usedFuel) {
    const json::object told{{"buildingGUID", door.buildingGUID}, {"curHp", curHp}};
    return Ask("logic.nightHandler.result", {{"usedFuel", usedFuel}, {"buildings", json::array(1, told)}});
  };
  const auto beginNight = [&] {
    Ask("logic.nightHandler.startDay");
    servers->SkipTime(Stored().day.leftTime);
    Ask("logic.nightHandler.startNight");
  };
  Enter();
  beginNight();
  const int fuel = Stored().resource.fuel;
  for (const int curHp : {door.curHp - 20, 0})
    EXPECT_EQ(IntAt(report(curHp, 3), "/nightResult/resource/fuel"), fuel - 3);
  EXPECT_EQ(BuildingOf(BuildType::DefenseDoor).curHp, door.curHp - 20);
  EXPECT_EQ(CodeOf(Ask("logic.nightHandler.blowup")), Code::NotNow);

  Ask("logic.nightHandler.startDay");  // first, because the tower delivers its fuel in the morning
  Edit([](Player& player) { player.account.resource.fuel = 0; });
  beginNight();
  report(door.curHp, 0);
  EXPECT_LT(BuildingOf(BuildType::DefenseDoor).curHp, door.curHp - 20) << "no fuel, no robots, and not a scratch";
}

TEST_F(DayTest, ANightBreaksAPumpAtWorkAndMendedItIsAtWorkAgain) {
  Enter();
  servers->SkipTime(Stored().day.leftTime);
  const json::object pump{{"buildingGUID", BuildingOf(BuildType::WaterPump).buildingGUID}};
  Ask("logic.workHandler.addFuel", pump);
  EXPECT_EQ(BuildingOf(BuildType::WaterPump).status, BuildState::Making);
  Ask("logic.nightHandler.startNight");
  json::object ruined = pump;
  ruined["curHp"] = 1;
  const json::object result = Ask("logic.nightHandler.result", {{"buildings", json::array(1, ruined)}});
  EXPECT_EQ(IntAt(result, "/nightResult/brokenCount"), 1);
  EXPECT_EQ(BuildingOf(BuildType::WaterPump).status, BuildState::Broken);
  Edit([](Player& player) { player.Mend(*player.FindFinished(BuildType::WaterPump), 999'999); });
  EXPECT_EQ(BuildingOf(BuildType::WaterPump).status, BuildState::Making);
}

TEST_F(DayTest, ATowerThatIsDownFallsNoMoreAndDeliversNoFuel) {
  Edit([](Player& player) {
    for (const BuildType type : {BuildType::DefenseDoor, BuildType::SignalTower})
      player.Mend(*player.FindFinished(type), -999'999);
  });
  Enter();
  servers->SkipTime(Stored().day.leftTime);
  Ask("logic.nightHandler.startNight");
  const json::object result = Ask("logic.nightHandler.skip");
  EXPECT_EQ(IntAt(result, "/nightResult/gateDestroyed"), 1);
  EXPECT_EQ(IntAt(result, "/nightResult/towerDestroyed"), 0);
  const int fuel = Stored().resource.fuel;
  Ask("logic.nightHandler.startDay");
  EXPECT_EQ(Stored().resource.fuel, fuel);
}

TEST_F(DayTest, AMendedTowerStillDeliversTheDaysFuelAndItsCoreHasWaited) {
  const ItemInfo core{ItemType::TowerCore, 1001, 1}, kits{ItemType::Other, 1002, 40};
  Edit([&](Player& player) {
    player.Mend(*player.FindFinished(BuildType::DefenseDoor), -999'999);
    player.Give(core);
    player.Give(kits);
  });
  Enter();
  const auto stack = [](const ItemInfo& item) {
    return WriteNested(Stack{int(item.itemType), item.itemID, item.itemCount});
  };
  EXPECT_EQ(CodeOf(Ask("logic.towerHandler.use", {{"item", stack(core)}})), Code::Ok);
  const auto coreHour = [this] {
    const std::vector<Timer> timers = Stored().timers;
    return *std::ranges::find(timers, "CoreHour", &Timer::kind);
  };
  servers->SkipTime(Stored().day.leftTime);
  Ask("logic.nightHandler.startNight");
  const json::object result = Ask("logic.nightHandler.skip");
  const Building tower = BuildingOf(BuildType::SignalTower);
  EXPECT_EQ(IntAt(result, "/nightResult/towerDestroyed"), 1);
  EXPECT_EQ(result.at("nightResult").at("hurt").as_array().size(), 2u);
  EXPECT_EQ(result.at("nightResult").at("hurt").at(0).as_string(), tower.buildingGUID);
  EXPECT_GT(tower.curHp, 0);

  const int fuel = Stored().resource.fuel, coreLeft = coreHour().leftTime;
  Ask("logic.nightHandler.startDay");
  servers->SkipTime(120);
  EXPECT_EQ(Stored().resource.fuel, fuel);
  EXPECT_EQ(coreHour().leftTime, coreLeft);
  for (int time = 0; time < 2; ++time) {
    Ask("logic.buildHandler.repaire",
        {{"buildingGUID", tower.buildingGUID}, {"items", json::array{stack({ItemType::Other, 1002, 8})}}});
    EXPECT_EQ(BuildingOf(BuildType::SignalTower).status, BuildState::Normal);
    EXPECT_EQ(Stored().resource.fuel, fuel + 48) << "once";
  }
  servers->SkipTime(5);
  EXPECT_LT(coreHour().leftTime, coreLeft);
}

TEST_F(DayTest, ANightThatWasLeftInTheMiddleIsSettledBeforeItIsTold) {
  Enter();
  servers->SkipTime(Stored().day.leftTime);
  Ask("logic.nightHandler.startNight");
  const int door = BuildingOf(BuildType::DefenseDoor).curHp, pb = Stored().resource.pb;
  client.reset();
  Restart();
  servers->SkipTime(3600);
  client.emplace(servers->GamePort());
  client->Enter(ada);
  const auto burst = NamesOf(client->TakePushes());
  EXPECT_EQ(std::ranges::count(burst, "OnUpdateOfflineHistory"), 0);
  Ask("logic.nightHandler.startDay");
  const json::object told = PushNamed(client->TakePushes(), "OnUpdateOfflineHistory");
  EXPECT_GT(IntAt(told, "/history/defense/hp"), 0);
  EXPECT_EQ(IntAt(told, "/history/defense/hp"), door - BuildingOf(BuildType::DefenseDoor).curHp);
  EXPECT_GT(IntAt(told, "/history/guest/pb"), 0);
  EXPECT_EQ(IntAt(told, "/history/guest/pb"), Stored().resource.pb - pb);
}

TEST_F(DayTest, GuestsPayByTheDoorThatTheyWentToSleepBehind) {
  client.emplace(servers->GamePort());
  client->Enter(ada);
  int bill = 0;
  const game::GuestFeeFix& best = *design.All<game::GuestFeeFix>().Values().back();
  const json::object today = PushNamed(client->TakePushes(), "OnUpdateGuest");
  for (const json::value& guest : today.at("guests").as_array())
    bill += game::rules::RoomFee(design.Get<game::GuestFix>(IntAt(guest.as_object(), "/guestID")), best);
  ASSERT_GT(bill, 0);

  servers->SkipTime(Stored().day.leftTime);
  Ask("logic.nightHandler.startNight");
  Edit([](Player& player) { player.FindFinished(BuildType::DefenseDoor)->curHp = 1; });
  const int before = Stored().resource.pb;
  Ask("logic.nightHandler.startDay");
  EXPECT_EQ(Stored().resource.pb, before + bill);
}

TEST_F(DayTest, NoTwoOfFourGuestsLookAlike) {
  Edit([](Player& player) {
    player.FindFinished(BuildType::SignalTower)->buildingLvID = 2402;  // it has four rooms
    BeginDay(player, 2);
  });
  client.emplace(servers->GamePort());
  client->Enter(ada);
  const json::object today = PushNamed(client->TakePushes(), "OnUpdateGuest");
  std::set<std::string> looks;
  for (const json::value& guest : today.at("guests").as_array()) {
    const bool arrives = IntAt(guest.as_object(), "/checkOut") == 0;
    const std::string& look = design.Get<game::GuestFix>(IntAt(guest.as_object(), "/guestID")).GuestName;
    EXPECT_TRUE(!arrives || looks.insert(look).second) << look;
  }
  EXPECT_GE(looks.size(), 3u);
}

TEST_F(DayTest, TheLogTellsWhatCameInInTheMorningAlsoIfTheDaysAnswerWasLost) {
  Enter();
  servers->SkipTime(Stored().day.leftTime);
  Ask("logic.nightHandler.startNight");
  Ask("logic.nightHandler.skip");
  const auto before = Stored().resource;
  Ask("logic.nightHandler.startDay");
  const auto now = Stored().resource;
  client.emplace(servers->GamePort());
  client->Enter(ada);
  const json::object news = PushNamed(client->TakePushes(), "OnUpdateMessage");
  std::map<int, std::string> log;
  for (const json::value& notice : news.at("messages").as_array())
    log[IntAt(notice.as_object(), "/messageType")] = notice.at("data").as_string();
  EXPECT_EQ(log[int(game::MessageCenterID::GuestsPaid)], fmt::format("[{},2]", now.pb - before.pb));
  EXPECT_EQ(log[int(game::MessageCenterID::TowerFuel)], fmt::format("[{},2]", now.fuel - before.fuel));
}

TEST_F(DayTest, WagesThatCameInDuringAnAbsenceAreToldAsSuch) {
  Enter();
  const int pb = Stored().resource.pb;
  const json::object job = Ask("logic.oemHandler.start", {{"heroGUID", Stored().heroes.at(0).heroGUID}});
  const int shift = IntAt(job, "/process/buildLeftTime");
  client.reset();
  Restart();
  servers->SkipTime(shift + 600);
  client.emplace(servers->GamePort());
  client->Enter(ada);
  const json::object told = PushNamed(client->TakePushes(), "OnUpdateOfflineHistory");
  EXPECT_GT(IntAt(told, "/history/oem/score"), 0);
  EXPECT_EQ(IntAt(told, "/history/oem/score"), Stored().resource.pb - pb);
  EXPECT_EQ(IntAt(told, "/history/guest/pb"), 0);
}

TEST_F(DayTest, WhatCameInDuringALongAbsenceIsToldUntilItHasBeenRead) {
  const auto toldAfter = [&](int seconds, int water) {
    Restart();
    servers->SkipTime(seconds);
    Edit([&](Player& player) { player.Give(Water(water)); });
    client.emplace(servers->GamePort());
    client->Enter(ada);
    const auto pushes = client->TakePushes();
    const bool told = std::ranges::count(NamesOf(pushes), "OnUpdateOfflineHistory") > 0;
    return told ? IntAt(PushNamed(pushes, "OnUpdateOfflineHistory"), "/history/pump/water") : -1;
  };
  Enter();
  EXPECT_EQ(toldAfter(20, 3), -1);
  EXPECT_EQ(toldAfter(3600, 7), 7);
  EXPECT_EQ(toldAfter(20, 1), 8);
  Ask("logic.oemHandler.clearHistory");
  EXPECT_EQ(toldAfter(3600, 0), -1);
}

}  // namespace
}  // namespace services
