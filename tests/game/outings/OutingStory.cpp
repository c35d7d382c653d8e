// Outings by clicks and keys: whatever ends one, its haul is in the motel once, and the hero is home.
#include "tests/game/outings/OutingStory.h"

#include "game/battle/goods/Fixtures.h"
#include "game/battle/hud/maps/PlaceSketch.h"
#include "game/battle/rules/MonsterService.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/Face.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/input/camera/Pointing.h"
#include "game/net/replay/NetVirtual.h"
#include "game/net/requests/OutingRequests.h"
#include "game/outings/drive/CameraDrawLine.h"
#include "services/motel/News.h"
#include "services/outings/Car.h"
#include "services/outings/Missions.h"
#include "services/outings/Outings.h"
#include "services/production/Armoury.h"
#include "tests/support/NewsStorm.h"
#include "tests/support/YardPlayer.h"

namespace game {
namespace {

TEST_F(OutingStory, AStopIsSearchedAndTheBagComesHome) {
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  FindSomething();
  KeepShot("Story_stopSearched");
  const Goods due = Sum(Owned(), InBag());
  LeaveByTheExit();
  ArriveAt(GameSceneID::Main_Motel);
  EXPECT_TRUE(RunUntil([] { return IsToldOfGains(); }, 3)) << "the list of gains does not open";
  ComeHome();
  EXPECT_EQ(Owned(), due);

  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  FindSomething();
  GiveUp();
  ComeHome();
  EXPECT_EQ(Owned(), due) << "a hero who gives up leaves the bag there";
}

TEST_F(OutingStory, AHaulOfMoreThanTwoDozenKindsIsListedWhole) {
  constexpr size_t kKinds = 27;
  std::vector<ItemNet> haul;
  for (const ItemType type : {kRubbish, ItemType::Material_Chip, ItemType::Components, ItemType::DIYPill})
    for (const auto& [id, row] : *StaticData::Current().GetItemFixData().Find(type))
      if (haul.size() < kKinds) haul.push_back({int(type), id, 2});
  ASSERT_EQ(haul.size(), kKinds);
  OnServer([&](services::Player& player) {
    services::TellUntilShown(player, "OnBroughtHome", {{"items", WriteNested(haul)}});
  });
  ASSERT_TRUE(WaitUntil([] { return IsToldOfGains(); })) << "the list of gains does not open";
  RunSeconds(5, 0.1);
  KeepShot("Story_longHaul");
  const Object& window = dynamic_cast<UIPanel&>(*UIWindows::Loaded(WindowID::GetItem)).Owner();
  std::string listed;
  for (const ui::Text* text : window.GetAllBelow<ui::Text>()) listed += text->GetText() + "\n";
  for (const ItemNet& item : haul)
    EXPECT_THAT(listed, testing::HasSubstr(items::NameOf(ItemType(item.itemType), item.itemID))) << item.itemID;
  EXPECT_THAT(listed, testing::Not(testing::HasSubstr("X0")));
  ReadOfGains();
  EXPECT_FALSE(IsToldOfGains());
}

TEST_F(OutingStory, AStopSurvivesALostLineAndARestartAndTheHaulCountsOnce) {
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  FindSomething();
  Goods due = Sum(Owned(), InBag());
  servers->Faults().DropAfter("logic.dungeonHandler.singleFinish");
  LeaveByTheExit();
  RunSeconds(12, 0.1);
  ComeHome();
  EXPECT_EQ(Owned(), due);

  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  FindSomething();
  due = Sum(Owned(), InBag());
  Quit();
  Launch();
  SignIn();
  ComeHome();
  EXPECT_EQ(Owned(), due);
  EnterStop("Last petrol", GameSceneID::OffLine_PVE021);
}

TEST_F(OutingStory, TheIslandIsCrossedAndItsHaulComesHome) {
  const int fuel = Stock::Count(IdentityValueType::Energy);
  EnterIsland();
  EXPECT_EQ(Stock::Count(IdentityValueType::Energy), fuel - 10);
  KeepShot("Story_island");
  EXPECT_FALSE(Player::Find("Well1")) << "there is no stall here";
  IslandPlayer::MakeTough();  // the boat goes only three times a day, and the hero might die on each
  ASSERT_TRUE(IslandPlayer::Take(GoodsType::ThingArms));
  Goods due;
  const size_t islands = IslandPlayer::Run().line.size();  // the outing ends on the last of them
  for (size_t place = 0; place < islands; ++place) {
    if (place < 3) IslandPlayer::TakeSomeLoot();
    KeepShot(fmt::format("Story_island{}", place));
    due = Sum(Owned(), InIslandBag());
    ASSERT_TRUE(IslandPlayer::Cross(place));
  }
  Add(due, Stock::Of(IdentityValueType::Energy, 5));  // the exit is nearer home
  ComeHome();
  EXPECT_EQ(Owned(), due);
}

TEST_F(OutingStory, ThumbsAreOfferedNoStonesOnTheIslandAndNoShieldAgainstThem) {
  Quit();
  GlobalConfig::Current().platform = Platform::MOBILE;
  Launch();
  SignIn();
  EnterIsland();
  KeepShot("Story_islandByThumbs");
  EXPECT_TRUE(Player::Find("FistAtkBtn"));
  for (const char* button : {"BrickBtn", "DefenceBtn"}) EXPECT_FALSE(Player::Find(button)) << button;
}

TEST_F(OutingStory, TheBoatGoesThreeTimesADayAndTheBoardSaysWhenItHas) {
  Player::Click("OuterTaskBtn");
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("10 fuel, 3 of 3 left today"));
  KeepShot("Story_boatIsThere");
  OnServer([](services::Player& player) {
    for (int crossing = 0; crossing < 3; ++crossing) services::CountMission(player, 5000);
  });
  EXPECT_TRUE(InStep());
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("Tomorrow again"));
  KeepShot("Story_boatIsDone");
}

// A match would begin without the player.
TEST_F(OutingStory, TheBoatWaitsWhileTheWindowIsMinimized) {
  const int fuel = Stock::Count(IdentityValueType::Energy);
  SetOut("The island");
  RunSeconds(1);
  EXPECT_EQ(Stock::Spendable(IdentityValueType::Energy), fuel - 10) << "the hero is on the way to the boat";
  EXPECT_FALSE(world.RunsInBackground());
  ArriveAt(GameSceneID::PVE_Fuel_Beh);
}

// Phones pause the game everywhere. A hero who was out already has set out, whatever has become of the bag.
TEST_F(OutingStory, AfterALongAbsenceThePlayerReadsWhichHeroHasNotSetOut) {
  const auto readsSoAfterALongPause = [this] {
    world.SetPaused(true);
    world.SetPaused(false);
    RunFrames(1, 100);
    Await("the new sign-in", [] { return GameScene::CurrentGSID() == GameSceneID::Virtual; });
    WaitForScene(GameSceneID::Main_Motel);
    AwaitQuietLine();
    RunSeconds(2, 0.1);
    const bool reads = Player::Sees("has not set out");
    EXPECT_EQ(Stock::Spendable(IdentityValueType::Energy), Stock::Count(IdentityValueType::Energy)) << "no boat waits";
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
    return reads;
  };
  for (const char* outing : {"The picnic place", "The island", "A drive"}) {
    SetOut(outing);
    RunSeconds(3);
    EXPECT_TRUE(readsSoAfterALongPause()) << outing;
  }
  EXPECT_FALSE(readsSoAfterALongPause()) << "no hero was about to set out";
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  EXPECT_FALSE(readsSoAfterALongPause()) << "on a stop";
  EnterIsland();
  EXPECT_FALSE(readsSoAfterALongPause()) << "on the island";
  SetOut("The hospital");
  RunSeconds(3);
  EXPECT_FALSE(readsSoAfterALongPause()) << "before a match";
}

TEST_F(OutingStory, AFallWhileTheWindowIsMinimizedIsToldAtHomeWithTheFateOfTheBag) {
  for (const bool looksAway : {true, false}) {
    EnterStop("The picnic place", GameSceneID::OffLine_PVE);
    auto& attacker = *Ref<offline::NPCOfflineView>(world.FindByType<offline::NPCOfflineView>());
    if (looksAway) attacker.Numbers().campValue *= -1;
    const char* cause = looksAway ? "The monsters were too strong." : "The people there were too strong.";
    Hero().BeHurt(&attacker, 10000, offline::HurtSendType::Hurt, false);
    RunSeconds(1);
    EXPECT_TRUE(Player::Sees(cause)) << "it is told on the way home";
    if (!looksAway) Player::Press(Key::W);
    ArriveAt(GameSceneID::Main_Motel);
    RunSeconds(2, 0.1);
    EXPECT_TRUE(Player::Sees("is home, but the bag is not."));
    EXPECT_FALSE(Player::Sees("Fetched home, but without the bag.")) << "that would be the same in other words";
    EXPECT_EQ(Player::Sees(cause), looksAway);
    EXPECT_EQ(MsgBoxTipView::IsUp(), looksAway) << "the line above the yard goes by itself";
    ComeHome();
  }
}

TEST_F(OutingStory, AnArmThatWearsOutOnTheWayIsNamedWhereTheEndOfTheOutingIsToldAndOnlyThere) {
  constexpr const char* kWornOut = "Worn out on the way: Wooden bat.";
  constexpr struct {
    services::Bag bag;
    int found;
  } kReturns[] = {{services::Bag::IsHome, 1}, {services::Bag::IsHome, 0}, {services::Bag::StayedThere, 0}};
  for (const auto& [bag, found] : kReturns) {
    SignInAgainAfter([](services::Player& player) {
      player.State<services::Armoury>().arms = {{.weaponGUID = "bat",
                                                 .weaponID = 1001,
                                                 .weaponType = int(ArmWeaponType::Weapon),
                                                 .quality = 1,
                                                 .leftTime = 1}};
    });
    OnServer([bag = bag, found = found](services::Player& player) {
      const int place = int(GameSceneID::OffLine_PVE);
      const std::string guid = services::SendOut(player, player.account.heroes[0], place, 600, {"bat"}).guid;
      const std::vector<ItemInfo> haul(size_t(found), {kRubbish, 1001, 1});
      services::BringHome(player, guid, {haul, 60}, bag);
    });
    const bool isPassing = bag == services::Bag::IsHome && found == 0;  // an empty bag is no news to wait for
    Await("the news", [&] { return isPassing ? Player::Sees(kWornOut) : IsToldOfGains() || MsgBoxTipView::IsUp(); });
    RunSeconds(isPassing ? 0 : 2);
    KeepShot(fmt::format("Story_wornOut_{}_{}", int(bag), found));
    EXPECT_TRUE(Player::Sees(kWornOut));
    EXPECT_EQ(Player::Sees("is back from the outing"), isPassing);
    if (isPassing) RunSeconds(8, 0.1);
    ComeHome();
    EXPECT_FALSE(Player::Sees(kWornOut)) << "it has been told";
  }
}

TEST_F(OutingStory, TheWayOutLeadsUpToTheWayOffEachIslandAndOverItWhenAskedForAgain) {
  EnterIsland();
  LetNewsPour(*servers);
  PVEScene& island = IslandPlayer::Run();
  const std::vector<PlaceSketch::Sign> signs = PlaceSketch::Of(island.world()).signs;
  const auto shown = [&](std::string_view icon) { return std::ranges::count(signs, icon, &PlaceSketch::Sign::icon); };
  EXPECT_EQ(shown("door"), island.line.size() - 1) << "one can step through every door on the map";
  EXPECT_EQ(shown("exit"), 1);
  const BattlePlace& plan = *island.world().place;
  const size_t islands = island.line.size();  // the outing ends on the last of them
  for (size_t place = 0; place < islands; ++place) {
    const bool isLast = place + 1 == islands, isHunted = place % 2 == 1;
    MonsterService& monsters = Service<MonsterService>();  // they might block the way
    for (const int group : monsters.spawnNumbers.Keys()) monsters.DestroySpawnMonster(group);
    const Vec3 portal =
        std::ranges::find(plan.islands, island.line[place], &BattlePlace::Island::name)->departure.Flat();
    const auto distance = [&] { return (island.player->position().ToFloat() - portal).Flat().Length(); };
    const float farAway = distance();
    EXPECT_EQ(Player::Sees("Its exit leads home."), isLast) << "it is told on arrival, before the hero is hunted";
    bool wasThere = false;  // a step on, the hero is on the next island, which may lie beside this one
    const auto isOver = [&] {
      wasThere |= distance() < 3;
      return isLast ? !Service<INetworkService>().IsConnected : wasThere && distance() > 5;
    };
    Player::Click("BackOriginPosBtn");
    Player::Hold(Key::LeftShift, true);  // running alone does not end it
    ASSERT_TRUE(RunUntil([&] { return distance() < farAway - 1; }, 20)) << island.line[place];
    Player::Hold(Key::LeftShift, false);
    const char* words = isLast ? "One step ahead leads home." : "There is no way back, only home by the menu.";
    const auto isTold = [&] {
      if (isHunted && distance() < 4) island.player->truth().currHp -= FP(1) / 100;
      return Player::Sees(words);
    };
    ASSERT_TRUE(RunUntil(isTold, 60)) << island.line[place];
    RunSeconds(2);
    KeepShot(fmt::format("Story_way_off_{}", place));
    EXPECT_LT(distance(), 2.5f) << island.line[place];
    Player::Click(isHunted ? "TrueOrFalsePanel/'Leave'" : "BackOriginPosBtn");
    ASSERT_TRUE(RunUntil(isOver, 5)) << island.line[place];
    RunSeconds(1);
  }
  ComeHome();
}

TEST_F(OutingStory, AfterADriveHomeWithoutAMouseTheArrowsWalk) {
  SetOut("A drive");
  RunSeconds(11, 0.1);
  AwaitMap();
  DriveOn();
  const auto press = [this](std::initializer_list<Key> keys) {
    for (const Key key : keys) {
      Player::Press(key);
      RunSeconds(0.5);
    }
  };
  press({Key::E, Key::Tab, Key::DownArrow, Key::Return});  // at the car, which drives off
  AwaitMap();
  press({Key::Tab});
  for (int steps = 0; kit::Focus()->name != "ReturnBaseBtn"; ++steps) {
    ASSERT_LT(steps, 40);
    press({Key::Tab});
  }
  // The game asks whether to end the drive, because the car could drive on, and wants to hear the answer twice.
  press({Key::Return, Key::Return, Key::Return});
  ComeHome();
  EXPECT_FALSE(kit::Focus()) << kit::Focus()->name;
}

TEST_F(OutingStory, TheWayOutAndTheBagCanBeUsedWithoutAMouse) {
  const auto after = [](Key key) {
    Player::Press(key);
    return kit::Focus() ? kit::Focus()->name : "none";
  };
  const std::string wayOut = "BackOriginPosBtn";
  EnterIsland();
  const auto place = [] { return IslandPlayer::Run().player->position().ToFloat(); };
  const Vec3 before = place();
  for (int steps = 0; after(Key::Tab) != wayOut; ++steps) ASSERT_LT(steps, 40);
  EXPECT_FALSE(DoesMouseAim());
  KeepShot("Story_islandByKeys");
  EXPECT_EQ(after(Key::Return), wayOut);
  EXPECT_TRUE(RunUntil([&] { return (place() - before).Length() > 1; }, 5));
  for (const Key key : {Key::W, Key::J, Key::Space, Key::Escape}) {
    EXPECT_EQ(after(key), "none") << EnumName(key) << " is for the game again";
    EXPECT_EQ(after(Key::Tab), wayOut);
  }
  EXPECT_NE(after(Key::Tab), wayOut);
  Player::Hold(Key::LeftShift, true);
  EXPECT_EQ(after(Key::Tab), wayOut);
  Player::Hold(Key::LeftShift, false);
  after(Key::Escape);

  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOK, NetCode::LINE_LOST, Action<>([] {}));
  ASSERT_TRUE(RunUntil([] { return MsgBoxTipView::IsUp(); }, 2));
  RunSeconds(0.5);
  after(Key::Space);
  RunSeconds(0.5);
  EXPECT_TRUE(MsgBoxTipView::IsUp()) << "the hero has put up a guard";
  after(Key::Return);
  EXPECT_TRUE(RunUntil([] { return !MsgBoxTipView::IsUp(); }, 2));

  ASSERT_TRUE(IslandPlayer::Take(GoodsType::ThingPick));
  EXPECT_EQ(after(Key::B), "none");
  RunSeconds(0.5);
  after(Key::Tab);
  ASSERT_TRUE(kit::Focus());
  EXPECT_EQ(kit::Focus()->GetAbove<UIPanel>(), UIWindows::Loaded(WindowID::RoleCollectItemBagPanel));

  after(Key::Escape);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::RoleCollectItemBagPanel));
  EXPECT_EQ(after(Key::UpArrow), "none") << "the hero walks on";
  after(Key::Escape);
  for (int steps = 0; after(Key::DownArrow) != "btn_Exit"; ++steps) ASSERT_LT(steps, 10);
  after(Key::Return);
  EXPECT_TRUE(Player::Sees("The outing ends here, and the bag comes home."));
}

TEST_F(OutingStory, TheMenuTellsAtEachStageWhatTurningBackCosts) {
  const auto isAskedAfterPress = [this](const std::string& button, const char* question) {
    if (!Player::Find(button)) Player::Press(Key::Escape);
    RunSeconds(0.5);
    Player::Click(button);
    RunSeconds(0.5);
    return Player::Sees(question);
  };
  SetOut("A drive");
  RunSeconds(1);
  Player::Click("'Setting out'");
  EXPECT_FALSE(Player::Sees("Away")) << "the hero has not left yet";
  EXPECT_TRUE(isAskedAfterPress("PushBtn", "The outing has not begun, and nothing is lost."));
  Player::Click("CancelBtn");
  RunSeconds(10, 0.1);

  AwaitMap();
  EXPECT_TRUE(isAskedAfterPress("btn_Exit", "what fits into the boot comes home"));
  Player::Click("CancelBtn");
  Player::Press(Key::Escape);
  RunSeconds(0.5);
  DriveOn();
  constexpr const char* kPromise = "what is in the boot comes home";
  EXPECT_TRUE(isAskedAfterPress("btn_Back", kPromise));
  Player::Click("LeftCancelBtn");
  Player::Press(Key::Escape);
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Find("btn_Back"));
  Hero().Request(offline::Behaviour::Die);
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("Down and out."));
  EXPECT_FALSE(Player::Find("btn_Back")) << "the hero has fallen while the menu was open";
  EXPECT_TRUE(isAskedAfterPress("btn_Exit", "We will leave the light on."));
}

TEST_F(OutingStory, ADriveThatEndsBadlyBringsTheHeroAndTheBootHome) {
  const auto driveToAStop = [this] {
    SetOut("A drive");
    RunSeconds(11, 0.1);
    AwaitMap();
    DriveOn();
  };
  driveToAStop();
  LetNewsPour(*servers);
  FindSomething();
  const Goods owned = Owned();
  ASSERT_TRUE(LetHeroDie());
  ComeHome();
  EXPECT_EQ(Owned(), owned);

  driveToAStop();
  Quit();
  Launch();
  SignIn();
  ComeHome();
  driveToAStop();
}

TEST_F(OutingStory, FiveStopsByCarFillTheBootAndTheCarDrivesHome) {
  constexpr int kLargerTank = 1002;  // the first tank does not always reach the fifth stop
  SignInAgainAfter([](services::Player& player) { player.State<services::Car>().tankLv = kLargerTank; });
  SetOut("A drive");
  RunSeconds(11, 0.1);
  Goods due;
  for (int stop = 1; stop <= 5; ++stop) {
    AwaitMap();
    EXPECT_TRUE(InStep()) << "on the map of stop " << stop;
    KeepShot(fmt::format("Story_map{}", stop));
    auto& map = dynamic_cast<UIPanel&>(*UIWindows::Loaded(WindowID::PVEMapPanel));
    const LineCanvas& paper = *map.Owner().GetAllBelow<CameraDrawLine>().at(0)->lineCanvas;
    EXPECT_EQ(paper.PlaceOfHome().Length() < 100, stop == 1) << "the map is made anew, but the car has come a long way";
    EXPECT_EQ(int(paper.Driven().size()), stop - 1) << "the way is marked on it in pencil";
    DriveOn();
    KeepShot(fmt::format("Story_stop{}", stop));
    PickUp();  // the finds of five stops may be too heavy for the boot
    due = Sum(due, InBag());
    if (stop == 2) {
      ASSERT_NO_FATAL_FAILURE(OpenTheBoot());
      KeepShot("Story_boot");
      Player::Click("DepositAllItemBtn");
      ASSERT_TRUE(WaitUntil([] { return InBag().empty(); }));
      EXPECT_FALSE(Player::CanPress("DepositAllItemBtn")) << "nothing is left to be stowed";
      KeepShot("Story_bootFull");
      Player::Click("SetAllItemBtn");
      ASSERT_TRUE(WaitUntil([] { return InTheBoot().empty(); }));
      EXPECT_EQ(InBag(), due) << "all that was in the boot";
      EXPECT_FALSE(Player::CanPress("SetAllItemBtn")) << "the boot is empty";
      Player::Click("DepositAllItemBtn");
      ASSERT_TRUE(WaitUntil([] { return InBag().empty(); }));
      Player::Click("PVECarTrunkPanel/CloseBtn");
    }
    if (stop == 3) {
      servers->Faults().DropAfter("logic.dungeonHandler.putItem");
      ASSERT_NO_FATAL_FAILURE(OpenTheBoot());
      Player::Click("DepositAllItemBtn");
      ASSERT_TRUE(WaitUntil([] { return Player::Find("MsgTipPanel/Note"); }))
          << "the player was not told that the line is lost";
      RunSeconds(0.5);
      KeepShot("Story_note");
      Player::Click("PVECarTrunkPanel/CloseBtn");
    }
    LeaveByTheExit();
  }
  AwaitMap();
  KeepShot("Story_mapEnd");
  EXPECT_EQ(InTheBoot(), due);
  due = Sum(Owned(), due);
  DriveHome();
  ComeHome();
  EXPECT_EQ(Owned(), due);
}

TEST_F(OutingStory, AChasedHeroLosesNothingFromTheBootAndTheRoadMapTellsWhatStayed) {
  constexpr int kRubble = 1003, kCarParts = 2001;
  const std::vector<ItemNet> boot{{int(kRubbish), kRubble, 13}};  // 28.6 of its 30 kg
  SetOut("A drive");
  AwaitMap();
  DriveOn();
  OnServer([&](services::Player& player) {
    for (const services::Hero& hero : player.account.heroes)
      if (services::Outing* drive = services::OutingOf(player, hero.heroGUID))
        drive->trunk = {{int(kRubbish), kRubble, 13}};
  });
  model::Dungeon().heroNet->UpdateCatTrunkItems(BagOf(boot));
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Material_Chip, kCarParts, 2, false));
  SendAFoe().battleData.checkTargetMaxDis = false;
  ASSERT_TRUE(RunUntil([] { return Hero().IsChased(); }, 2));
  Hero().m_Agent->Warp(World::Current().FindByName("Exit")->Position());
  ASSERT_TRUE(RunUntil([] { return Player::Sees("Car parts\u00A0X1"); }, 2));
  const float health = Hero().Numbers().hp;
  RunSeconds(5);
  EXPECT_EQ(Hero().Numbers().hp, health) << "nobody strikes before the answer";
  Player::Click("TrueOrFalsePanel/'Drive off'");
  AwaitMap();
  for (int press = 0; press < 3; ++press) {
    Player::Press(Key::Return);  // the key that the player still presses from the fight
    RunSeconds(0.2);
  }
  KeepShot("Story_stayed");
  EXPECT_TRUE(Player::Sees("Car parts\u00A0X1."));
  EXPECT_EQ(InTheBoot(), (Goods{{"Material_Chip 2001", 1}, {"Material_Rubbish 1003", 13}}));
  DriveHome();
  ComeHome();
}

TEST_F(OutingStory, ABoatThatLeavesDuringALongPauseComesHomeAndNotToTheLessons) {
  EnterIsland();
  Face::facade().SendNotice(ProcessID::Start_Net_Virtual, NetLine::RealNet);
  IslandPlayer::Run().DirectBackScene();
  ArriveAt(GameSceneID::Main_Motel);
}

TEST_F(OutingStory, AFullBagCanBeEmptiedWhileACratesListIsOpen) {
  const auto carried = [] { return InBag().begin()->second; };
  EnterStop("The picnic place", GameSceneID::OffLine_PVE);
  PickUp();
  MsgCenter::SendMsgEasy(PvP_RoleItemListPanel::Show);
  Player::Press(Key::B);
  RunSeconds(0.5);
  Player::Click("DropItemBtn_Enable");
  RunSeconds(0.5);
  Player::Press(Key::Alpha1);
  KeepShot("Story_drop");
  Player::Press(Key::Return);
  EXPECT_EQ(carried(), kFound - 1);
}

TEST_F(OutingStory, OnTheWayHomeNoFurtherStopCanBeChosen) {
  SetOut("A drive");
  RunSeconds(11, 0.1);
  AwaitMap();
  ChooseAPin();
  servers->Faults().AnswerLate("logic.dungeonHandler.finish", std::chrono::milliseconds(300));
  GiveUp();
  EXPECT_FALSE(Player::CanPress("ToNext"));
  ArriveAt(GameSceneID::Main_Motel);
}

TEST_F(OutingStory, WhatTheBagCannotTakeAnyMoreGoesBackIntoTheBoot) {
  DriveOnceAndFindSomething();
  DriveOn();
  const Goods found = InTheBoot();
  ASSERT_FALSE(found.empty());
  Lua("changes = 0; Bus.Listen(PVECarTrunkPanel.UpdateItemData, function() changes = changes + 1 end)");
  DungeonRemoveRequest take;
  take.dungeonGUID = model::Dungeon().dungeonGUID;
  take.items = ItemsOf(model::Dungeon().heroNet->carTrunkItems);
  ASSERT_TRUE(take.Requset());
  Hero().Numbers().currItemWeight = Hero().Numbers().maxItemWeight;  // filled up before the answer came
  EXPECT_TRUE(WaitUntil([&] { return Lua("return changes").As<int>() == 2; })) << "out of the boot, and back";
  EXPECT_EQ(InTheBoot(), found);
  EXPECT_TRUE(InBag().empty());
}

TEST_F(OutingStory, ADoublePressInTheBootTakesOneStack) {
  constexpr int kKinds[] = {1001, 1002, 1003};  // of rubbish
  SetOut("A drive");
  AwaitMap();
  DriveOn();
  std::vector<ItemNet> boot;
  for (const int id : kKinds) boot.push_back({int(kRubbish), id, 1});
  OnServer([&](services::Player& player) {
    for (const services::Hero& hero : player.account.heroes)
      if (services::Outing* drive = services::OutingOf(player, hero.heroGUID))
        for (const int id : kKinds) drive->trunk.push_back({int(kRubbish), id, 1});
  });
  model::Dungeon().heroNet->UpdateCatTrunkItems(BagOf(boot));
  UIWindows::OpenWindow(WindowID::PVECarTrunkPanel);
  RunSeconds(1, 0.1);
  const Vec2 first = Player::MiddleOf("Trunk_Item_c");
  Player::ClickAt(first);
  ASSERT_TRUE(WaitUntil([&] { return InTheBoot().size() == 2; }));
  Player::ClickAt(first);
  RunSeconds(1, 0.1);
  EXPECT_EQ(InTheBoot().size(), 2u) << "the second half of a double press";
  Player::ClickAt(first);
  EXPECT_TRUE(WaitUntil([&] { return InTheBoot().size() == 1; })) << "a press of its own";
}

TEST_F(OutingStory, TheBootIsWidenedAndTheNextDriveHasTheRoom) {
  SignInAgainAfter([](services::Player& player) { player.Give({ItemType::Material_Chip, 2001, 2}); });
  RunSeconds(1);
  ASSERT_TRUE(YardPlayer::GoTo(CellOf(BuildType::Car)));
  Player::Press(Key::E);
  if (MsgBoxTipView::IsUp()) Player::Press(Key::Escape);  // the dog may come by, and beg
  RunSeconds(0.2);
  Player::Click("btn_Work");
  RunSeconds(0.5);
  Player::Click("WeightUpper");
  KeepShot("Story_garage");
  Player::Click("ExcuteBtn");
  const auto car = Building(BuildType::Car);
  ASSERT_TRUE(RunUntil([&] { return !car->inTaskWork; }, 120));
  ASSERT_TRUE(WaitUntil([&] { return !car->progressDict.Empty(); }));
  EXPECT_TRUE(InStep());
  Choose("A drive");
  EXPECT_TRUE(Player::Sees("The car is in pieces") && !Player::CanPress("GoBtn"));
  KeepShot("Story_inPieces");
  Player::Click("RedarPanel/CloseBtn");

  servers->SkipTime(41);
  ASSERT_TRUE(WaitUntil([&] { return car->progressDict.Empty(); }));
  ComeHome();
  SetOut("A drive");
  RunSeconds(11, 0.1);
  AwaitMap();
  EXPECT_EQ(model::Dungeon().carMaxWeight, 40000);
}

}  // namespace
}  // namespace game
