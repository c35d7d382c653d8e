// Whole nights, by clicks: held, lost and slept through, and with the line or the game lost at every step.
#include "engine/render/Camera.h"
#include "engine/ui/controls/Button.h"
#include "game/Game.h"
#include "game/base/goal/GoalStep.h"
#include "game/base/guests/GateCrossing.h"
#include "game/base/night/KeptNight.h"
#include "game/base/night/MonsterGenerateFactory.h"
#include "game/base/night/MonsterUnit.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/SweepingRobots.h"
#include "game/battle/hud/markers/RoleBloodBarOtherPanelView.h"
#include "game/data/buildings/NightResultInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/input/camera/SceneCamera.h"
#include "game/net/requests/DayRequests.h"
#include "services/Faults.h"
#include "services/motel/DayClock.h"
#include "services/motel/Player.h"
#include "services/motel/handlers/NightReckoning.h"
#include "tests/support/AnyLine.h"
#include "tests/support/NightTest.h"
#include "tests/support/engine/Shots.h"
#include "tests/support/engine/Thumb.h"

namespace game {
namespace {

using enum IdentityValueType;
using ui::Player;

constexpr int kSupperFood = 20, kSupperPB = 10, kRobotPB = 5;
constexpr int kTowersFuel = 48;  // each morning

int SizeOf(const Object& tree) {
  int size = 1;
  for (const Object* child : tree.Children()) size += SizeOf(*child);
  return size;
}

class NightStory : public NightTest {
 protected:
  static std::shared_ptr<BuildingNet> Door() { return Building(BuildType::DefenseDoor); }

  static MonsterUnit* AMonsterAtTheDoor() {
    for (const auto& [name, unit] : Units().monsterUnit) {
      if (auto& monster = static_cast<MonsterUnit&>(*unit); monster.arriveTarget) return &monster;
    }
    return nullptr;
  }

  void SendRobot() {
    Await("an attacker", [] { return AMonsterAtTheDoor() != nullptr; });
    Player::Click("ActiveAttackButton");
    Player::Press(Key::Escape);
    EXPECT_FALSE(UIWindows::IsVisible(WindowID::Menu_Main)) << "Escape puts the robot away";
    Player::Click("ActiveAttackButton");
    const Vec3 chest = Camera::Main()->WorldToScreen(AMonsterAtTheDoor()->Owner().Position() + Vec3::Up() * 2);
    const int pb = Owned(PB);
    kit::Ask("This lies over the monster.", {});
    Player::ClickAt({chest.x, chest.y});
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
    RunSeconds(0.5);
    EXPECT_EQ(Owned(PB), pb) << "a click on a window is none on the monster behind it";
    Player::ClickAt({chest.x, chest.y});
    Await("the robot", [this] { return world.FindByType<SweepingRobotAI>() != nullptr; });
  }

  void Restart() {
    Quit();
    Launch();
    SignIn();
  }

  void ExpectAnOrdinaryDay(int day) {
    EXPECT_EQ(model::Player().currDays, day);
    EXPECT_EQ(model::Player().dayType, DayType::Day);
    EXPECT_TRUE(OldMan().IsActive());
    EXPECT_TRUE(Player::Find("StoreBtn") && Player::Find("Role1001"));
    EXPECT_EQ(Camera::Main()->greyScale, 0);
    EXPECT_FALSE(UIWindows::IsVisible(WindowID::NightMainPanel) ||
                 UIWindows::IsVisible(WindowID::NightDefenceModelPanel));
    for (const auto& [guid, building] : model::Buildings().allBuildings) {
      ASSERT_TRUE(building->BuildGO()) << building->buildingID;
      EXPECT_EQ(BuildCell::Of(*building)->State(), building->State()) << building->buildingID;
    }
    EXPECT_TRUE(CellOf(BuildType::DefenseDoor).Owner().Child(0).IsActive());
    EXPECT_FALSE(Motel().CheckAStarPos({72.5f, 0, 70.6f})) << "the gate lets the old man out";
    EXPECT_TRUE(InStep());
  }

  // `food` and `fuel` are the amounts before supper.
  void ExpectTheFirstNightHeld(int food, int fuel) {
    AwaitResult();
    EXPECT_TRUE(Player::Sees("The motel stands") && Player::Sees("Monsters beaten: 6"));
    GreetTheMorning();
    ExpectAnOrdinaryDay(2);
    EXPECT_EQ(Owned(Food), food - kSupperFood);
    EXPECT_EQ(Owned(Energy), fuel - model::Player().useFuel + kTowersFuel);
  }
};

TEST_F(NightStory, AWatchedASleptAndALostNightEndAsTheyShould) {
  const int food = Owned(Food), pb = Owned(PB), fuel = Owned(Energy), fullDoor = Door()->curHp;
  BeginFight();
  SendRobot();
  const Ref<SweepingRobotAI> robot = world.FindByType<SweepingRobotAI>();
  const Ref<UnitBase> victim = robot->target;
  Await("the blast", [&] { return !robot || !robot->IsEnabled(); });
  KeepShot("night-blast");
  EXPECT_EQ(Owned(PB), pb - kRobotPB);
  EXPECT_TRUE(!victim || victim->health <= victim->maxHealth / 2);
  EXPECT_TRUE(InStep(1));
  ExpectTheFirstNightHeld(food, fuel);
  EXPECT_LT(Door()->curHp, fullDoor);
  EXPECT_GT(Door()->curHp, fullDoor * 9 / 10);

  const int doorBefore = Door()->curHp;
  Player::Click("BigWareHouseBtn");  // a window that is open at nightfall must close
  ReachDusk();
  const int pbAtDusk = Owned(PB);
  HaveSupper("CostPB");
  EXPECT_FALSE(Player::Find("StoreBtn") || Player::Find("Role1001")) << "the day's screen is put away";
  Player::Click("SkipButton");
  AwaitResult();
  EXPECT_EQ(Owned(PB), pbAtDusk - kSupperPB);
  EXPECT_FALSE(Player::Sees("Monsters beaten")) << "they have slept";
  GreetTheMorning();
  ExpectAnOrdinaryDay(3);
  EXPECT_EQ(Owned(Food), food - kSupperFood);
  EXPECT_LT(Door()->curHp, doorBefore);

  OnServer([](services::Player& player) {
    player.account.resource.food = player.account.resource.fuel = 0;
    player.account.day.dayCount = 5;
  });
  ReachDusk();
  HaveSupper("CostHope");
  Player::Click("StartOKButton");
  EXPECT_TRUE(Player::Sees("No fuel"));
  Await("the door's fall", [] { return !Units().Standing(BuildType::DefenseDoor); });
  RunSeconds(4, kLongFrame);
  KeepShot("night-overrun");
  AwaitResult();
  EXPECT_TRUE(Player::Sees("We were overrun"));
  GreetTheMorning();
  ExpectAnOrdinaryDay(6);
  EXPECT_EQ(model::Player().currHopeValue, 0);
  EXPECT_EQ(Door()->curHp, 0);
  EXPECT_EQ(Door()->State(), BuildState::Broken);
  Await("what is said of the supper", [] { return Player::Sees("Everybody is starving"); });
}

TEST_F(NightStory, ANewMotelsFirstNightCostsAFewPercentAndNeglectLosesTheDoorWithinAWeek) {
  Quit();
  servers.reset();
  servers = std::make_unique<services::Services>(
      services::Options{.home = home, .content = content, .speed = 0, .seed = 7, .tutorial = false});
  Launch();
  SignIn("Newcomer");
  Player::Type("InputNickName", "The Last Resort");
  Player::Click("OKBtn");
  Await("the goals", [] { return Player::Find("AchievementsPanel/CloseBtn") != nullptr; });
  RunSeconds(8, kLongFrame);  // while the day's banner is shown
  Player::Click("AchievementsPanel/CloseBtn");
  std::vector<int> percentLeft;
  while (Door()->curHp > 0 && percentLeft.size() < 7) {
    ReachDusk();
    HaveSupper("CostPB");
    Player::Click("StartOKButton");
    RunSeconds(11, kLongFrame);
    KeepShot("night-of-a-new-motel");
    GreetTheMorning();
    percentLeft.push_back(Door()->CurrHpPercent());
  }
  SCOPED_TRACE(testing::PrintToString(percentLeft));
  EXPECT_GE(percentLeft.front(), 90);
  EXPECT_GE(percentLeft.size(), 4u);
  EXPECT_EQ(percentLeft.back(), 0);
}

// The tower and the door have the levels that a player with one outing a day has reached by then.
TEST_F(NightStory, LateNightsAreFeltAndAreHeldByAMotelThatHasKeptUp) {
  for (const auto& [day, level] : {std::pair{11, 3}, {20, 4}, {30, 5}}) {
    OnServer([day = day, level = level](services::Player& player) {
      player.account.day.dayCount = day;
      player.Give(services::Food(100));
      player.Give(services::Fuel(100));
      for (const auto& [type, row] : {std::pair{BuildType::SignalTower, 2400}, {BuildType::DefenseDoor, 2900}}) {
        services::Building& building = *player.FindFinished(type);
        building.buildingLvID = row + level;
        building.curHp = player.LevelOf(building).HP;
      }
    });
    Restart();
    const rules::NightCosts foretold = night::LostAsleep();
    BeginFight();
    RunSeconds(30, kLongFrame);
    KeepShot(fmt::format("night-{}-on-watch", day));
    RunSeconds(30, kLongFrame);
    KeepShot(fmt::format("night-{}", day));
    GreetTheMorning();
    EXPECT_LT(Door()->CurrHpPercent(), 96) << day;
    EXPECT_GE(Door()->CurrHpPercent(), 70) << day;
    EXPECT_GT(model::Player().useFuel, 0) << day;
    EXPECT_LE(model::Player().useFuel, foretold.fuelOnWatch) << day;
    EXPECT_LT(foretold.fuelOnWatch, foretold.fuel) << day << ": a watch needs less fuel than a night asleep";
  }
}

// Each evening is played twice, asleep and on watch.
TEST_F(NightStory, AWatchedNightCostsNoMoreThanASleptOneAndWhatFellIsDownAtDawn) {
  const struct { int day, doorPercent, fuel; } evenings[] = {{6, 20, 0}, {6, 20, 10}, {8, 60, 0}, {8, 0, 10}};
  int lastSupper = 0;
  for (const auto& evening : evenings) {
    SCOPED_TRACE(testing::Message() << "day " << evening.day << ", door " << evening.doorPercent << "%, fuel "
                                    << evening.fuel);
    std::map<std::string, int> asleep, seen;
    for (const char* way : {"SkipButton", "StartOKButton"}) {
      OnServer([&](services::Player& player) {
        player.account.day.dayCount = evening.day;
        player.account.resource.fuel = evening.fuel;
        player.account.resource.food = 100;
        for (services::Building& building : player.account.buildings) player.Mend(building, 999'999);
        services::Building& door = *player.FindFinished(BuildType::DefenseDoor);
        player.Mend(door, door.curHp * evening.doorPercent / 100 - door.curHp);
      });
      Restart();
      ReachDusk();
      const bool haveEaten = std::exchange(lastSupper, evening.day) == evening.day;
      haveEaten ? AwaitWindow(WindowID::NightDefenceModelPanel) : HaveSupper();
      const std::string forecast = Player::Find("txt_Yard") ? Player::Read("txt_Yard") : "";
      Player::Click(way);
      Await("the end", [&] {
        if (Units().stage != NightStage::Fight) return UIWindows::IsVisible(WindowID::NightDefenceResultPanel);
        for (const auto& [name, unit] : Units().allBuildingUnit) seen[unit->Record()->buildingGUID] = unit->HitPoints();
        for (const auto& [name, fallen] : Units().destroyedBuildingUnit) seen[fallen->buildingGUID] = 0;
        return false;
      });
      RunSeconds(1);
      KeepShot(fmt::format("night-{}-{}-{}", evening.doorPercent, evening.fuel, way));
      for (const std::string& guid : model::NightResult().hurt) {
        const auto& hurt = *model::Buildings().Find(guid);
        const std::string& name = StaticData::Current().StaticFix<BuildingFix>(hurt.buildingID)->BuildingName;
        EXPECT_TRUE(forecast.find(name) != forecast.npos && Player::Sees(name)) << name << " in " << forecast;
        EXPECT_GT(hurt.curHp, 0);
      }
      EXPECT_LE(model::NightResult().hurt.size(), 2u);
      if (std::string(way) == "SkipButton") {
        EXPECT_EQ(forecast.empty(), model::NightResult().hurt.empty());
      }
      if (model::NightResult().gateDestroyed == 0) {
        EXPECT_TRUE(model::NightResult().hurt.empty()) << "a door that stands protects everything";
      }
      for (const auto& [guid, building] : model::Buildings().allBuildings) {
        if (!asleep.contains(guid)) {
          asleep[guid] = building->curHp;
          continue;
        }
        EXPECT_GE(building->curHp, asleep[guid]) << building->buildingID;
        if (seen.contains(guid)) {
          EXPECT_EQ(building->curHp, seen[guid]) << building->buildingID;
        }
      }
      GreetTheMorning();
    }
  }
}

TEST_F(NightStory, TheWatchIsAdvisedOnlyIfTheFuelLasts) {
  OnServer([](services::Player& player) {
    player.account.day.dayCount = 6;
    player.account.resource.fuel = 5;
    services::Building& door = *player.FindFinished(BuildType::DefenseDoor);
    player.Mend(door, -door.curHp * 4 / 5);
  });
  Restart();
  ReachDusk();
  HaveSupper();
  EXPECT_TRUE(Player::Sees("the guns may run out of fuel") && Player::Sees("Buy some first"));
  RunSeconds(1);
  KeepShot("night-little-fuel");
  OnServer([](services::Player& player) { player.account.resource.fuel = 100; });
  Await("the advice", [] { return Player::Sees("Better to stand watch"); });
  EXPECT_FALSE(Player::Sees("Buy some first"));
}

TEST_F(NightStory, TheWatchIsAdvisedOnlyWhereItSavesTheDoor) {
  const struct {
    int day, doorLevel, doorPercent;
    const char* advice;
    bool holds;
  } evenings[] = {{12, 3, 25, "Better to stand watch", true}, {14, 1, 100, "On watch it may fall, too", false}};
  for (const auto& evening : evenings) {
    OnServer([&](services::Player& player) {
      player.account.day.dayCount = evening.day;
      player.account.resource.fuel = player.account.resource.food = 100;
      services::Building& door = *player.FindFinished(BuildType::DefenseDoor);
      door.buildingLvID = 2900 + evening.doorLevel;
      door.curHp = player.LevelOf(door).HP * evening.doorPercent / 100;
    });
    Restart();
    ReachDusk();
    HaveSupper();
    EXPECT_TRUE(Player::Sees(evening.advice));
    Player::Click("StartOKButton");
    AwaitResult();
    EXPECT_EQ(Door()->curHp > 0, evening.holds) << evening.advice;
    GreetTheMorning();
  }
}

TEST_F(NightStory, WhatTheOrderedSupperCostsIsNotSpentOnAnythingElse) {
  const auto orderSupperWith = [this](int pb) {
    OnServer([pb](services::Player& player) {
      player.account.resource.food = player.account.resource.fuel = 0;
      player.account.resource.pb = pb;
      player.Mend(*player.FindFinished(BuildType::DefenseDoor), 999'999);  // no turret without a door
    });
    Restart();
    ReachDusk();
    HaveSupper("CostPB");
  };
  orderSupperWith(kSupperPB + 2);
  Player::Click("BuyFuelButton");
  EXPECT_TRUE(Player::Sees("You have 2; what is missing goes on credit."));
  Player::Press(Key::Escape);
  Player::Click("StartOKButton");
  EXPECT_TRUE(Player::Sees("5 PB on credit")) << "a robot's price";
  AwaitResult();
  GreetTheMorning();

  const int mostOwed = model::Player().configPbPoint;
  orderSupperWith(2 * kSupperPB - mostOwed);
  EXPECT_TRUE(Player::Sees("not even on credit"));
  Player::Click("SkipButton");
  AwaitResult();
  EXPECT_EQ(Owned(PB), kSupperPB - mostOwed);
  EXPECT_EQ(model::Player().currHopeValue, 1) << "they have eaten";
}

TEST_F(NightStory, ANightAsleepCostsWhatWasForetold) {
  struct Eve {
    int day = 0, fuel = 0, doorPercent = 0;
  };
  for (const Eve& eve : {Eve{3, 80, 100}, Eve{14, 9, 90}, Eve{33, 60, 20}}) {
    OnServer([&eve](services::Player& player) {
      player.account.day.dayCount = eve.day;
      player.account.resource.fuel = eve.fuel;
      for (services::Building& building : player.account.buildings) player.Mend(building, 10000);
      services::Building& door = *player.FindFinished(BuildType::DefenseDoor);
      player.Mend(door, -door.curHp * (100 - eve.doorPercent) / 100);
    });
    Restart();
    ReachDusk();
    HaveSupper();
    const rules::NightCosts foretold = night::LostAsleep();
    std::map<std::string, int> due;
    for (const auto& [guid, building] : model::Buildings().allBuildings) due[guid] = building->curHp;
    due[Door()->buildingGUID] -= foretold.doorDamage;
    for (const rules::YardDamage& blow : foretold.yard) due[blow.guid] -= blow.hitPoints;
    const int left = Owned(Energy) - foretold.fuel;
    Player::Click("SkipButton");
    AwaitResult();
    OnServer([&](services::Player& player) {
      EXPECT_EQ(player.account.resource.fuel, left) << "day " << eve.day;
      for (const services::Building& building : player.account.buildings)
        EXPECT_EQ(building.curHp, due[building.buildingGUID]) << "day " << eve.day << ", " << building.buildingID;
    });
    GreetTheMorning();
  }
}

TEST_F(NightStory, NoWatchIsOfferedWhenThereIsNothingLeftToLose) {
  OnServer([](services::Player& player) {
    for (services::Building& building : player.account.buildings) player.Mend(building, 1 - building.curHp);
    player.Mend(*player.FindFinished(BuildType::DefenseDoor), -1);
  });
  Restart();
  ReachDusk();
  HaveSupper();
  EXPECT_TRUE(Player::Sees("nothing else to break"));
  EXPECT_FALSE(Player::CanPress("StartOKButton"));
  Player::Click("SkipButton");
  GreetTheMorning();
}

TEST_F(NightStory, TheChoiceIsMadeOnceHoweverLongTheAnswerTakes) {
  OnServer([](services::Player& player) { player.account.resource.fuel = 0; });
  ReachDusk();
  HaveSupper();
  EXPECT_TRUE(Player::CanPress("BuyFuelButton"));
  servers->Faults().DropAt(StartNightRequest::kRoute.route);
  Player::Click("SkipButton");
  RunFrames(2);
  EXPECT_FALSE(Player::CanPress("BuyFuelButton"));
  EXPECT_FALSE(Player::CanPress("SkipButton"));
  EXPECT_FALSE(Player::CanPress("StartOKButton"));
  GreetTheMorning();
  ExpectAnOrdinaryDay(2);
}

// After the lost line, the result comes before the answer to the choice.
TEST_F(NightStory, TheResultReplacesTheChoiceAlsoIfItsAnswerWasLost) {
  ReachDusk();
  HaveSupper();
  servers->Faults().DropAfter(SkipNightRequest::kRoute.route);
  Player::Click("SkipButton");
  AwaitResult();
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::NightDefenceModelPanel));
  GreetTheMorning();
  ExpectAnOrdinaryDay(2);
  TakeErrors();  // about the lost line
}

TEST_F(NightStory, WhatASupperLacksIsCountedFromTheCreditThatIsLeft) {
  OnServer([](services::Player& player) { player.account.resource.pb = -95; });
  ReachDusk();
  EXPECT_FALSE(Player::CanPress("CostPB"));
  EXPECT_EQ(Player::Read("CostPB/Means_n"), "5 short");
}

TEST_F(NightStory, WhatIsPromisedToAnOrderBuysNoSupper) {
  ReachDusk();
  const auto order = Stock::SetAside({Stock::Of(IdentityValueType::Food, Owned(Food)),
                                      Stock::Of(IdentityValueType::PB, model::Player().GetAbsolutelyPbPoint())});
  UIWindows::Outdate();
  RunFrames(2);
  for (const char* supper : {"CostPB", "CostFood"}) EXPECT_FALSE(Player::CanPress(supper)) << supper;
}

TEST_F(NightStory, APlayerInDebtHasNoMoneyButStillGetsCreditForSupper) {
  OnServer([](services::Player& player) { player.account.resource.pb = -50; });
  ReachDusk();
  EXPECT_EQ(Player::Read("CostPB/Means_n"), "You have 0; what is missing goes on credit");
}

TEST_F(NightStory, HelpAfterDarkChangesWhatIsForSupperButFeedsNoGuns) {
  OnServer([](services::Player& player) { player.account.resource.food = player.account.resource.fuel = 0; });
  ReachDusk();
  RunSeconds(1);
  OnServer([](services::Player& player) { player.account.resource.food = 100; });
  Await("the food", [] { return Owned(Food) > 0; });
  Player::ClickAt(Player::PointToClick("CostPB"));
  EXPECT_TRUE(Player::Sees("Supper time")) << "the click was meant for what was there a moment ago";
  HaveSupper();
  Player::Click("StartOKButton");
  OnServer([](services::Player& player) { player.account.resource.fuel = 100; });
  Await("the fuel", [] { return Owned(Energy) > 0; });
  RunSeconds(1);
  EXPECT_TRUE(Player::Sees("No fuel")) << "the guns have what there was at dusk";
}

TEST_F(NightStory, FuelThatIsShortAtDuskIsBoughtOnCredit) {
  OnServer([](services::Player& player) { player.account.resource.fuel = player.account.resource.pb = 0; });
  ReachDusk();
  HaveSupper();
  EXPECT_TRUE(Player::Sees("No fuel, no guns"));
  Player::Click("BuyFuelButton");
  EXPECT_TRUE(Player::Sees("You have 0; what is missing goes on credit"));
  RunSeconds(1);
  KeepShot("night-fuel-on-credit");
  Player::Click("OKBtn");
  Await("the fuel", [] { return Owned(Energy) > 0; });
  Await("the new forecast", [] { return Player::Sees("On watch it costs less, and your fuel is enough"); });
  EXPECT_LT(Owned(PB), 0);
}

TEST_F(NightStory, FuelIsSoldAtDuskOnlyWhileTheShopHasSomeAndTheCreditLasts) {
  const auto set = [this](int pb) {
    OnServer([pb](services::Player& player) {
      player.account.resource.fuel = 0;
      player.account.resource.pb = pb;
    });
    Await("the purse", [pb] { return Owned(PB) == pb && Owned(Energy) == 0; });
    RunFrames(2);
  };
  const auto isOffered = [] { return Player::Find("BuyFuelButton")->Get<ui::Button>()->interactable; };
  ReachDusk();
  HaveSupper();
  set(-1000);
  EXPECT_TRUE(!isOffered() && Player::Sees("not even on credit"));
  KeepShot("night-no-credit");
  set(100);
  for (int left = 3; left > 0; --left) {
    ASSERT_TRUE(isOffered() && Player::Sees("Buy some first")) << left;
    Player::Click("BuyFuelButton");
    Player::Click("OKBtn");
    Await("the fuel", [] { return Owned(Energy) > 0; });
    set(100);
  }
  EXPECT_TRUE(!isOffered() && Player::Sees("The shop has no fuel left"));
  KeepShot("night-sold-out");
  EXPECT_TRUE(InStep());
}

TEST_F(NightStory, ThePlayerLooksAroundDuringTheFightAndGetsTheDaysViewBack) {
  const Object& eye = Camera::Main()->Owner();
  const Quat byDay = eye.Rotation();
  const Vec3 oldMan = OldMan().Position();
  BeginFight();
  const Vec3 atTheGate = eye.Position();
  RunSeconds(2);
  EXPECT_LT(Distance(eye.Position(), atTheGate), 0.1f) << "the view drifts off the gate";
  EXPECT_TRUE(Player::Sees("Drag to look around"));
  Player::Drag({700, 700}, {1100, 500});
  RunSeconds(2);
  EXPECT_GT(Distance(eye.Position(), atTheGate), 2);
  EXPECT_FALSE(Player::Sees("Drag to look around")) << "the player knows it now";

  Player::Press(Key::Tab);
  RunFrames(2);
  EXPECT_TRUE(Player::Sees("Look around with W, A, S and D")) << "without a mouse the player cannot drag";
  const Vec3 before = eye.Position();
  Player::Hold(Key::W, true);
  RunSeconds(1);
  Player::Hold(Key::W, false);
  RunSeconds(1);
  EXPECT_GT(Distance(eye.Position(), before), 5);
  EXPECT_FALSE(Player::Sees("Look around"));
  EXPECT_LT(Distance(OldMan().Position(), oldMan), 0.1f) << "the old man does not walk meanwhile";
  GreetTheMorning();
  EXPECT_LT(Angle(eye.Rotation(), byDay), 0.1f);
  EXPECT_EQ(Motel().camera()->followTarget, &OldMan());
}

TEST_F(NightStory, ThePlacesBehindWindowsGiveTheCameraBack) {
  const Camera* days = Camera::Main();
  MsgCenter::SendMsgEasy(UIGetItem::Show, std::vector<ItemInfo>{{ItemType::Resource, 1002, 30}});
  RunSeconds(1.5, kLongFrame);
  EXPECT_NE(Camera::Main(), days) << "it looks at what has come";
  Player::Click("GetItemPanel/CloseBtn");
  RunSeconds(0.5);
  EXPECT_EQ(Camera::Main(), days);

  ReachDusk();
  HaveSupper();
  EXPECT_NE(Camera::Main(), days) << "it looks at the gate";
  Player::Click("StartOKButton");
  EXPECT_EQ(Camera::Main(), days) << "the player steers it during the fight";

  AwaitResult();
  EXPECT_NE(Camera::Main(), days) << "it looks at the morning";
  GreetTheMorning();
  EXPECT_EQ(Camera::Main(), days);
  ExpectAnOrdinaryDay(2);

  BeginFight();
  Restart();
  days = Camera::Main();
  AwaitResult();
  Player::Click("ReConnectOKButton");
  EXPECT_NE(Camera::Main(), days) << "a player who has missed the morning sees it, too";
  GreetTheMorning();
  EXPECT_EQ(Camera::Main(), days);
  ExpectAnOrdinaryDay(3);
}

TEST_F(NightStory, TheMarksOfTheWayToAGoalLieInNoneOfTheNightsPictures) {
  const auto isLed = [this] {
    return std::ranges::any_of(world.FindByName("guide_parent")->Children(), &Object::IsActive);
  };
  ShowWish({.way = GoalWay::Visit, .kind = int(BuildType::DefenseDoor)}, {});
  Await("the marks", isLed);
  for (const char* way : {"SkipButton", "StartOKButton"}) {
    ReachDusk();
    HaveSupper();
    KeepShot("gate-at-dusk");
    EXPECT_FALSE(isLed());
    Player::Click(way);
    AwaitResult();
    RunSeconds(2, kLongFrame);
    EXPECT_FALSE(isLed()) << way;
    GreetTheMorning();
    Await("the marks", isLed);
  }
}

TEST_F(NightStory, AFingerSendsARobotWhileAThumbRestsOnAPlate) {
  BeginFight();
  Await("an attacker", [] { return AMonsterAtTheDoor() != nullptr; });
  Player::Click("ActiveAttackButton");
  ui::Thumb(1).Press("Defence_n");
  const Vec3 chest = Camera::Main()->WorldToScreen(AMonsterAtTheDoor()->Owner().Position() + Vec3::Up() * 2);
  ui::Thumb finger;
  finger.Press({chest.x, chest.y});
  finger.SlideTo({chest.x, chest.y + 12});
  finger.Lift();
  Await("the robot", [this] { return world.FindByType<SweepingRobotAI>() != nullptr; });
}

TEST_F(NightStory, WithoutAMouseARobotIsSentToTheMonsterInTheMiddleOfTheView) {
  BeginFight();
  const int pb = Owned(PB);
  Await("an attacker", [] { return AMonsterAtTheDoor() != nullptr; });
  for (int steps = 0; !(kit::Focus() && kit::Focus()->name == "ActiveAttackButton"); ++steps) {
    ASSERT_LT(steps, 10);
    Player::Press(Key::Tab);
  }
  Player::Press(Key::Return);
  Await("the robot", [this] { return world.FindByType<SweepingRobotAI>() != nullptr; });
  EXPECT_TRUE(world.FindByType<SweepingRobotAI>()->target);
  EXPECT_EQ(Owned(PB), pb - kRobotPB);
}

TEST_F(NightStory, AsManyMonstersWaitAtTheLairAsHaveYetToCome) {
  const auto waiting = [this] {
    const auto isWaiting = [](const Object* part) { return part->name.starts_with("Waiting") && part->IsActive(); };
    return std::ranges::count_if(world.FindByType<MonsterHideProcessCtrl>()->Owner().Children(), isWaiting);
  };
  BeginFight();
  const auto& monsters = *Units().Owner().Get<MonsterGenerateFactory>();
  const int all = monsters.wavesCount * monsters.monsterCount;
  Await("the first wave", [&] { return int(Units().monsterUnit.Size()) == monsters.monsterCount; });
  KeepShot("lair");
  EXPECT_EQ(waiting(), all - monsters.monsterCount);
  EXPECT_EQ(Player::Read("MonsterStepText"), fmt::format("{}/{}", monsters.monsterCount, all));
  Await("the last monster", [&] { return monsters.finishGenerateMonster; });
  EXPECT_EQ(waiting(), 0);
}

TEST_F(NightStory, TheDaysScreenComesBackOnceTheFightsHasGone) {
  BeginFight();
  Units().Owner().Get<MonsterGenerateFactory>()->DistoryAllMonsterCtrl();
  Await("the result", [] {
    EXPECT_FALSE(UIWindows::IsVisible(WindowID::NightMainPanel) && Player::Find("StoreBtn"));
    return UIWindows::IsVisible(WindowID::NightDefenceResultPanel);
  });
  GreetTheMorning();
  ExpectAnOrdinaryDay(2);
}

TEST_F(NightStory, WhatWasOpenAtDuskIsPutAway) {
  Player::Click("Role1001/Button");
  EXPECT_TRUE(Player::Sees("What they are up to"));
  Player::Click("StoreBtn");
  AwaitWindow(WindowID::Store);
  ReachDusk();
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Store));
  HaveSupper();
  Player::Click("SkipButton");
  GreetTheMorning();
  ExpectAnOrdinaryDay(2);
  EXPECT_FALSE(Player::Sees("What they are up to")) << "it lies over the morning's gift";
}

TEST_F(NightStory, DuskSaysWhetherThereIsEnoughForSupper) {
  OnServer([](services::Player& player) {
    player.account.heroes[0].level = 2;  // needs twice as much food
    player.account.resource.food = kSupperFood + 4;
  });
  Restart();
  model::Player().leftTime = 4;
  Await("the banner", [] { return Player::Sees("Supper is 1 food short."); });
  ReachDusk();
  RunFrames(2);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::BuildShowTime)) << "the banner lies over supper";
}

TEST_F(NightStory, AMealByDayBringsHopeBackAndBeginsNoNight) {
  const int food = Owned(Food);
  Player::Click("Starvefill");
  EXPECT_FALSE(Player::CanPress("ChargeBtn"));
  EXPECT_TRUE(Player::Sees("Nobody is starving"));
  Player::Press(Key::Escape);

  OnServer([](services::Player& player) { player.account.resource.hope = 0; });
  Await("the hunger", [] { return model::Player().currHopeValue == 0; });
  Player::Click("Starvefill");
  Player::Click("ChargeBtn");
  RunSeconds(1, kLongFrame);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::NightBeginePanel));
  EXPECT_FALSE(world.FindByName("NightBeginPanel")->FindBelow("Dusk_n")->IsActive()) << "it is no dusk";
  RunSeconds(6, kLongFrame);
  Await("the meal", [] { return model::Player().currHopeValue == 1; });
  EXPECT_EQ(Owned(Food), food - kSupperFood);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::NightBeginePanel));
  ExpectAnOrdinaryDay(1);

  OnServer([](services::Player& player) { player.account.resource.hope = player.account.resource.food = 0; });
  Await("the empty larder", [] { return model::Player().currHopeValue == 0 && Owned(Food) == 0; });
  Player::Click("Starvefill");
  EXPECT_FALSE(Player::CanPress("ChargeBtn"));
  EXPECT_TRUE(Player::Sees("Not enough food. A kitchen cooks it, outings find it, and the shop has some every day."));
  RunSeconds(0.5);
  KeepShot("Starving");
}

// Scripts can open supper by day. The server refuses a meal then, and no night follows that would take the price.
TEST_F(NightStory, SupperByDaySetsNothingAsideForTheNight) {
  for (const char* choice : {"CostFood", "CostPB"}) {
    MsgCenter::SendMsgEasy(NightBeginUI::Show);
    RunSeconds(1);
    Player::Click(choice);
    RunSeconds(8, kLongFrame);
    AwaitQuietLine();
    EXPECT_EQ(Stock::Spendable(IdentityValueType::Food), Owned(Food)) << choice;
    EXPECT_EQ(Stock::Unspent(IdentityValueType::PB), Owned(PB)) << choice;
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  }
  TakeErrors();  // the refused meal
  ExpectAnOrdinaryDay(1);
}

TEST_F(NightStory, ALineCutAtAnyStepLosesNothingAndChargesNothingTwice) {
  OnServer([](services::Player& player) { player.Give(services::Food(500)); });
  ASSERT_TRUE(InStep());
  int day = 1;
  for (const bool takenBeforeTheCut : {false, true}) {
    for (const char* step : {"logic.resHandler.hunger", "logic.nightHandler.startNight", "logic.nightHandler.result",
                             "logic.nightHandler.startDay"})
      takenBeforeTheCut ? servers->Faults().DropAfter(step) : servers->Faults().DropAt(step);
    const int food = Owned(Food), fuel = Owned(Energy);
    ReachDusk();
    HaveSupper();
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
    Player::Click("StartOKButton");

    int doorLeft = 0;
    Await("the fight's end", [&] {
      if (Units().stage == NightStage::Fight) doorLeft = Units().Standing(BuildType::DefenseDoor)->HitPoints();
      return Units().stage != NightStage::Fight;
    });
    const int burnt = model::Player().useFuel;
    Await("the morning", [] { return Units().stage == NightStage::Day; });
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
    GreetTheMorning();
    ExpectAnOrdinaryDay(++day);
    EXPECT_EQ(Owned(Food), food - kSupperFood);
    EXPECT_EQ(Owned(Energy), fuel - burnt + kTowersFuel);
    EXPECT_EQ(Door()->curHp, doorLeft);
  }
  TakeErrors();  // about the lost lines
}

class NightOnAnyLine : public NightStory, public OnAnyLine {
 protected:
  void HaveSupper() {
    NightStory::HaveSupper();
    AwaitQuietLine();
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  }

  // GetARobot does what the notice of a lost line says: it looks whether a robot has come before it orders again.
  void GetARobot() {
    const auto isThere = [this] { return world.FindByType<SweepingRobotAI>() != nullptr; };
    for (int tries = 0; !isThere(); ++tries) {
      if (tries == 4) throw std::runtime_error("no robot has come");
      const auto isAttacked = [] { return AMonsterAtTheDoor() != nullptr; };
      Await("an attacker", isAttacked);
      if (!Player::Sees("Pick a monster")) Player::Click("ActiveAttackButton");
      Await("another one, if the monster has fallen meanwhile", isAttacked);
      const Vec3 chest = Camera::Main()->WorldToScreen(AMonsterAtTheDoor()->Owner().Position() + Vec3::Up() * 2);
      Player::ClickAt({chest.x, chest.y});
      MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
      Await("the robot, or word of the line", [&] { return isThere() || IsLineQuiet(); });
      RunFrames(3);
    }
  }
};

TEST_P(NightOnAnyLine, AWatchedAndASleptNightAreEachPaidForOnce) {
  BreakTheLine(servers);
  const int food = Owned(Food), fuel = Owned(Energy), pb = Owned(PB);
  ReachDusk();
  HaveSupper();
  Player::Click("StartOKButton");
  GetARobot();
  EXPECT_EQ(Owned(PB), pb - kRobotPB);
  ExpectTheFirstNightHeld(food, fuel);

  ReachDusk();
  HaveSupper();
  Player::Click("SkipButton");
  GreetTheMorning();
  ExpectAnOrdinaryDay(3);
  EXPECT_EQ(Owned(Food), food - 2 * kSupperFood);
}
ON_ANY_LINE(NightOnAnyLine)

// The line is lost before the server has heard of nightfall, or in the middle of the fight.
TEST_F(NightStory, ANightThatIsWonWithoutALineCountsHoweverLateItIsReported) {
  OnServer([](services::Player& player) {  // keeps a reached goal from opening its window at each sign-in
    json::object states = player.account.states.Write();
    states["GoalBook"] = json::object{{"records", json::array()}};
    player.account.states = services::States(states);
  });
  int day = 1;
  for (const bool beforeTheNight : {true, false}) {
    SCOPED_TRACE(beforeTheNight);
    const auto cutTheLine = [this] {
      AwaitQuietLine();
      servers->Faults().DropAt("connector.handshake", 1000);
      DropLines();
    };
    ReachDusk();
    HaveSupper();
    if (beforeTheNight) cutTheLine();
    Player::Click("StartOKButton");
    if (!beforeTheNight) {
      Await("the night", [] { return model::Player().dayType == DayType::Night; });
      cutTheLine();
    }
    int doorLeft = 0;
    Await("the fight's end", [&] {
      if (Units().stage != NightStage::Fight) return true;
      doorLeft = Units().Standing(BuildType::DefenseDoor)->HitPoints();
      EXPECT_FALSE(MsgBoxTipView::IsUp()) << "the player has to aim";
      return HasFailure();
    });
    const int burnt = model::Player().useFuel;
    RunSeconds(8, kLongFrame);
    KeepShot("night-without-a-line");
    EXPECT_FALSE(Player::Sees("Pick a monster"));
    SignInOnceAskedTo();
    AwaitResult();
    EXPECT_TRUE(Player::Sees("The motel stands"));
    RunSeconds(1, kLongFrame);
    EXPECT_FALSE(UIWindows::IsVisible(WindowID::NewAchievementPanel)) << "the goal lies over it";
    EXPECT_EQ(model::Player().useFuel, burnt);
    GreetTheMorning();
    ExpectAnOrdinaryDay(++day);
    EXPECT_EQ(Door()->curHp, doorLeft);
  }
  TakeErrors();  // about the lost lines
}

// The player has gone on from another machine. Back at this one, the notice must come at the sign-in, and not twelve
// minutes later, at supper.
TEST_F(NightStory, ANightWatchedOnAnotherMachineIsToldAtTheSignInAndOnlyThen) {
  KeptNight{.day = model::Player().currDays - 1}.Keep();
  Restart();
  Await("word of it", [] { return Player::Sees("word of your fight came too late"); });
  Player::Click("'OK'");
  EXPECT_FALSE(KeptNight::Find());
  ReachDusk();
  EXPECT_FALSE(MsgBoxTipView::IsUp());
}

TEST_F(NightStory, ARestartAtAnyStepLeadsOnToTheMorning) {
  const int food = Owned(Food), fullDoor = Door()->curHp;
  ReachDusk();
  HaveSupper();
  Await("the bill", [&] { return Owned(Food) < food; });
  Restart();
  AwaitWindow(WindowID::NightBeginePanel);
  EXPECT_FALSE(Player::Sees("Supper time")) << "they have eaten";
  AwaitWindow(WindowID::NightDefenceModelPanel);
  Player::Click("StartOKButton");
  Await("the night", [] { return model::Player().dayType == DayType::Night; });
  Restart();
  AwaitResult();
  Player::Click("ReConnectOKButton");
  GreetTheMorning();
  ExpectAnOrdinaryDay(2);
  EXPECT_EQ(Owned(Food), food - kSupperFood);
  EXPECT_LT(Door()->curHp, fullDoor) << "leaving must not spare the door";

  ReachDusk();
  HaveSupper();
  Player::Click("SkipButton");
  AwaitResult();
  const int doorAtDawn = Door()->curHp;
  Restart();
  Await("the morning", [] { return model::Player().currDays == 3; });
  ExpectAnOrdinaryDay(3);
  EXPECT_EQ(Door()->curHp, doorAtDawn);
}

// The line is lost after the answer that begins the day and calls the meeting, before either of the pushes that follow.
TEST_F(NightStory, TheResultOfANightThatWasLeftComesBeforeTheMeetingWhereverTheLineIsLost) {
  const auto isMeeting = [] { return UIWindows::IsVisible(WindowID::WorkSuggestMeeting); };
  int day = 1;
  for (const char* push : {"OnNightOver", "OnMeeting"}) {
    SCOPED_TRACE(push);
    BeginFight();
    Quit();
    servers->Faults().DropAt(push);
    Launch();
    SignIn();
    Await("the first window", [&] { return isMeeting() || UIWindows::IsVisible(WindowID::NightDefenceResultPanel); });
    ASSERT_FALSE(isMeeting());
    Player::Click("ReConnectOKButton");
    Player::Click("EndOKButton");
    Await("the meeting", isMeeting);
    AttendTheMeeting();
    RunSeconds(3, kLongFrame);
    EXPECT_FALSE(isMeeting()) << "the repeated push calls it again";
    ExpectAnOrdinaryDay(++day);
  }
  TakeErrors();  // about the lost lines
}

TEST_F(NightStory, AnOrderedSupperIsNotAskedForAgainAfterARestart) {
  const int pb = Owned(PB);
  ReachDusk();
  Player::Click("CostPB");
  RunSeconds(1);
  Restart();
  AwaitWindow(WindowID::NightDefenceModelPanel);
  Player::Click("SkipButton");
  AwaitResult();
  EXPECT_EQ(Owned(PB), pb - kSupperPB);
}

TEST_F(NightStory, ANightsResultAndTheMeetingComeAgainUntilTheyHaveBeenRead) {
  ReachDusk();
  HaveSupper();
  Player::Click("SkipButton");
  AwaitResult();
  for (int restart = 0; restart < 2; ++restart) {
    Restart();
    AwaitResult();
    EXPECT_TRUE(Player::Sees("you have yet to hear how it went"));
  }
  Player::Click("ReConnectOKButton");
  Player::Click("EndOKButton");
  AwaitWindow(WindowID::WorkSuggestMeeting);
  Restart();
  AwaitWindow(WindowID::WorkSuggestMeeting);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::NightDefenceResultPanel));
  AttendTheMeeting();
  Restart();
  RunSeconds(3, kLongFrame);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::WorkSuggestMeeting));
  ExpectAnOrdinaryDay(2);
}

TEST_F(NightStory, MinimizingTheWindowKeepsTheWatchAndQuittingTellsWhatItCosts) {
  BeginFight();
  Player::Press(Key::Escape);
  Player::Click("btn_Exit");
  EXPECT_TRUE(Player::Sees("will have to see it out alone"));
  Player::Press(Key::Escape);
  Player::Press(Key::Escape);
  RunSeconds(1);

  world.SetSeen(false);
  RunFrames(1);
  EXPECT_FALSE(world.IsPaused());
  Await("the end of the watch", [this] { return world.IsPaused(); });
  EXPECT_EQ(Units().stage, NightStage::Dawn) << "the rest waits for the player";
  world.SetSeen(true);
  AwaitResult();
  EXPECT_TRUE(Player::Sees("The motel stands"));
  GreetTheMorning();
  ExpectAnOrdinaryDay(2);
}

TEST_F(NightStory, AfterALongAbsenceTheWatchedNightIsToldBeforeAllElse) {
  constexpr int kAway = 600;
  BeginFight();
  world.SetSeen(false);
  RunFrames(1);
  Await("the end of the watch, and the answers", [this] { return world.IsPaused() && IsLineQuiet(); });
  servers->SkipTime(kAway);
  world.SetSeen(true);
  RunFrames(1, kAway);
  AwaitWindow(WindowID::NightDefenceResultPanel);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::LogStatisticsPanel));
  Player::Click("ReConnectOKButton");
  Player::Click("EndOKButton");
  AwaitWindow(WindowID::WorkSuggestMeeting);
  AttendTheMeeting();
  AwaitWindow(WindowID::LogStatisticsPanel);
}

TEST_F(NightStory, TheMenuComesAtSupperAndAtTheQuestionThatFollows) {
  const auto comesAndGoes = [] {
    Player::Press(Key::Escape);
    const bool comes = UIWindows::IsVisible(WindowID::Menu_Main);
    Player::Press(Key::Escape);
    return comes && !UIWindows::IsVisible(WindowID::Menu_Main);
  };
  ReachDusk();
  RunSeconds(1);  // until the window, which came by itself, takes presses
  EXPECT_TRUE(comesAndGoes());
  HaveSupper();
  RunSeconds(1);
  EXPECT_TRUE(comesAndGoes());
  Player::Click("SkipButton");
  GreetTheMorning();
  ExpectAnOrdinaryDay(2);
}

TEST_F(NightStory, TheMenuSpeaksOfTheWatchOnlyWhileItLasts) {
  BeginFight();
  Player::Press(Key::Escape);
  ASSERT_TRUE(UIWindows::IsVisible(WindowID::Menu_Main));
  Player::Press(Key::Escape);
  Player::Click("ActiveAttackButton");
  Player::Click("NightMainPanel/SettingBtn");  // not every phone has a key for the menu
  EXPECT_TRUE(Player::Sees("The night goes on while this is open."));
  Player::Click("btn_Exit");
  AwaitResult();
  EXPECT_FALSE(Player::Sees("will have to see it out alone"));
  EXPECT_TRUE(MsgBoxTipView::IsUp()) << "the player may still quit";
  Player::Press(Key::Escape);
  EXPECT_FALSE(Player::Sees("The night goes on"));
  Player::Press(Key::Escape);
  GreetTheMorning();
  ExpectAnOrdinaryDay(2);
  Player::Press(Key::Escape);
  EXPECT_TRUE(Player::Sees("The day goes on while this is open.")) << "many take a menu for a pause";
}

TEST_F(NightStory, ClosingTheWindowDuringTheWatchLeavesAPlainQuestionOnceItIsOver) {
  BeginFight();
  game::Close();
  EXPECT_TRUE(Player::Sees("will have to see it out alone"));
  AwaitResult();
  EXPECT_FALSE(Player::Sees("will have to see it out alone"));
  EXPECT_TRUE(MsgBoxTipView::IsUp());
  Player::Press(Key::Escape);
  GreetTheMorning();
  ExpectAnOrdinaryDay(2);
}

TEST_F(NightStory, TheNewDayWaitsUntilTheReportOfTheNightIsClosed) {
  const auto secondsLeft = [this] {
    int seconds = 0;
    OnServer([&seconds](services::Player& player) { seconds = player.account.day.leftTime; });
    return seconds;
  };
  BeginFight();
  AwaitResult();
  Await("the day", [] { return model::Player().currDays == 2; });
  AwaitThatTheServersDayWaits();
  const int wholeDay = secondsLeft();
  servers->SkipTime(200);
  RunSeconds(5, kLongFrame);
  EXPECT_EQ(secondsLeft(), wholeDay);
  EXPECT_NEAR(model::Player().leftTime, wholeDay, 1);
  GreetTheMorning();
  AwaitThatTheServersDayWaits(false);
  servers->SkipTime(200);
  EXPECT_NEAR(secondsLeft(), wholeDay - 200, 2);
  ExpectAnOrdinaryDay(2);
}

// Only a tester's command brings dusk while the report is open.
TEST_F(NightStory, AReportLeftOpenUntilDuskIsNotFollowedByTheMorningsTalk) {
  BeginFight();
  AwaitResult();
  Await("the day", [] { return model::Player().currDays == 2; });
  OnServer([](services::Player& player) { services::AdvanceDay(player, player.account.day.leftTime); });
  AwaitWindow(WindowID::NightBeginePanel);
  RunSeconds(1);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::WorkSuggestMeeting));
  HaveSupper();
  Player::Click("SkipButton");
  GreetTheMorning();
  ExpectAnOrdinaryDay(3);
}

TEST_F(NightStory, AMorningsTalkLeftOpenUntilDuskSaysNoMoreOfLastNight) {
  ReachDusk();
  OnServer([](services::Player& player) { player.account.resource.food = 0; });
  Restart();
  AwaitWindow(WindowID::NightBeginePanel);
  HaveSupper("CostHope");
  Player::Click("SkipButton");
  AwaitResult();
  Player::Click("EndOKButton");
  AwaitWindow(WindowID::WorkSuggestMeeting);
  EXPECT_EQ(model::Player().currHopeValue, 0);
  ReachDusk();
  RunSeconds(5);
  EXPECT_FALSE(Player::Sees("Everybody is starving")) << "by now there is the next supper";
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::WorkSuggestTips));
}

// Each night is cut short after its first monsters have come. Guests, cars and health bars are left out: guests differ
// from day to day, and the number of bars is that of the most monsters at once.
TEST_F(NightStory, ThirtyDaysLeaveAsManyObjectsAliveAsThree) {
  OnServer([](services::Player& player) { player.Give(services::Food(1000)); });
  const auto countAfter = [this](int lastDay) {
    while (model::Player().currDays <= lastDay) {
      BeginFight();
      Await("a monster", [] { return !Units().monsterUnit.Empty(); });
      Units().Owner().Get<MonsterGenerateFactory>()->DistoryAllMonsterCtrl();
      GreetTheMorning();
    }
    RunSeconds(15, kLongFrame);
    int objects = world.LivingObjects();
    for (const GateCrossing* guest : world.FindAllByType<GateCrossing>(Inactive::Include))
      objects -= SizeOf(guest->Owner());
    for (const RoleBloodBarOtherGrid* bar : world.FindAllByType<RoleBloodBarOtherGrid>(Inactive::Include))
      objects -= SizeOf(bar->Owner());
    return objects;
  };
  const int afterThree = countAfter(3);
  // A speech bubble may be up by chance; one object lost in each night would be too many.
  EXPECT_LT(countAfter(30) - afterThree, 30 - 3);
}

}  // namespace
}  // namespace game
