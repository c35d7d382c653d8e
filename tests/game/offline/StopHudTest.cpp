// The battle's windows at a stop, where they give the hero orders directly.
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/text/SmallPrint.h"
#include "game/audio/AudioController.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/bag/RoleCollectItemBagPanelView.h"
#include "game/battle/hud/bag/RoleItemListPanelView.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/SlidingLine.h"
#include "game/framework/ui/kit/Focus.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/offline/road/RoadStop.h"
#include "game/offline/road/StopPlan.h"
#include "game/offline/scene/SceneTriggers.h"
#include "tests/support/Inspection.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/StopTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game::offline {
namespace {

using StopHud = StopTest;

TEST_F(StopHud, ABoxIsEmptiedAStackDroppedAndTheHeroDrivesOff) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  BoxCollectionUnit* full = nullptr;
  for (const Ref<Object>& box : OffLineScene::Current()->goods)
    if (auto* unit = box ? box->Get<BoxCollectionUnit>() : nullptr;
        unit && !full && !unit->isLockBox && unit->GetAllAndItem().size() > 1)
      full = unit;
  ASSERT_TRUE(full && Search(*full));
  RunSeconds(0.4);
  KeepShot("stop_box");
  Player::Click("ItemGird/Well_n");
  const float firstStack = Hero().Numbers().currItemWeight;
  EXPECT_GT(firstStack, 0);
  Player::Press(Key::Space);
  const float all = Hero().Numbers().currItemWeight;
  EXPECT_GT(all, firstStack);
  if (UIWindows::IsVisible(WindowID::RoleItemListPanel)) Player::Click("XBtn");
  ASSERT_TRUE(RunUntil([] { return !UIWindows::IsVisible(WindowID::RoleItemListPanel); }));

  Player::Press(Key::B);
  for (const char* button : {"DropItemBtn_Enable", "ok", "BagBtn", "BackOriginPosBtn"}) {
    RunSeconds(0.3);
    Player::Click(button);
  }
  EXPECT_LT(Hero().Numbers().currItemWeight, all);
  ASSERT_TRUE(RunUntil([] { return !Hero().Wishes().pathfindingTruckDepotOrder; }, 90));
  RunSeconds(0.3);  // the place where the hero stops belongs to the car
  KeepShot("stop_car");
  Player::Click("DepotBtn");
  RunSeconds(0.3);
  Player::Click("'Drive off'");
  EXPECT_TRUE(OffLineScene::Current()->IsClosed()) << "the player is asked though nothing would be lost";
}

TEST_F(StopHud, OnceItIsDarkAtHomeSupperWaits) {
  Enter("Forest_01");
  PlayerInfo& player = model::Player();
  player.recordTime = true;
  player.dayType = DayType::Day;
  player.currTime = player.endTime - 100;
  MsgCenter::SendMsgEasy(GameDescPanel::SetOfflineSceneDesc);
  EXPECT_TRUE(ui::Player::Sees("No hurry, supper waits. Dark in") && ui::Player::Sees("1:40"));
  player.currTime = player.endTime + 5;
  RunFrames(2);
  EXPECT_TRUE(ui::Player::Sees("Supper at home waits for you"));
  EXPECT_FALSE(ui::Player::Sees("0:00"));
  KeepShot("stop_dusk");
  player.currTime = player.endTime - 100;  // the day at home has waited for the line, and the server says so
  RunFrames(2);
  EXPECT_TRUE(ui::Player::Sees("No hurry, supper waits. Dark in") && ui::Player::Sees("1:40"));
}

struct FullBoot : StopTest {
  // A drive, with a boot that takes one of the two cans that the hero has found.
  void EnterWithTwoCans() {
    constexpr int kCan = 1500;  // grams
    Enter("Forest_01");
    SendAway("cone");
    model::Dungeon().StartDungeon("drive");
    model::Dungeon().carMaxWeight = 1.5f * kCan;
    Hero().Numbers().bioLv = 1;  // the strength of new NPCs depends on it
    ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Gas, 1001, 2, false));
  }
};

TEST_F(FullBoot, IsSaidBeforeTheHeroDrivesOffAndCanBeOpenedInstead) {
  using ui::Player;
  EnterWithTwoCans();
  ASSERT_TRUE(WalkTo(world.FindByType<TruckDepotTrigger>()->Owner().Position()));
  RunSeconds(0.3);
  for (const char* answer : {"'Open the boot'", "'Drive off'"}) {
    Player::Press(Key::E);
    RunSeconds(0.3);
    Player::Click("BackBtn");
    RunSeconds(0.3);
    EXPECT_TRUE(Player::Sees("Can of petrol\u00A0X1"));
    EXPECT_FALSE(OffLineScene::Current()->IsClosed());
    KeepShot("stop_full_boot");
    Player::Click(std::string("TrueOrFalsePanel/") + answer);
    RunSeconds(0.3);
    if (UIWindows::IsVisible(WindowID::PVECarTrunkPanel)) UIWindows::CloseWindow(WindowID::PVECarTrunkPanel);
    RunSeconds(0.3);
  }
  EXPECT_TRUE(OffLineScene::Current()->IsClosed());
  for (const char* choice : {"BackBtn", "DepotOpenBtn"})
    EXPECT_FALSE(Player::Find(choice) && Player::CanPress(choice)) << "the server's answer is on its way";
}

TEST_F(FullBoot, SaysHowAStackComesOutThatTheBagCannotHold) {
  using ui::Player;
  constexpr int kRubble = 1003;
  EnterWithTwoCans();
  model::Dungeon().heroNet->UpdateCatTrunkItems(BagOf({{int(ItemType::Material_Rubbish), kRubble, 50}}));
  UIWindows::OpenWindow(WindowID::PVECarTrunkPanel);
  for (const char* says : {"takes what fits", "Drop something"}) {
    for (int press = 0; press < 2; ++press) {
      RunSeconds(0.5);
      Player::Click("Trunk_Item_c");
    }
    EXPECT_TRUE(Player::Sees(says));
    Hero().Numbers().currItemWeight = Hero().Numbers().maxItemWeight;
  }
}

TEST_F(FullBoot, IsSaidAtTheExitTooEvenIfTheHeroIsChased) {
  EnterWithTwoCans();
  for (const bool isChased : {false, true}) {
    PutHero(Box("Bricks").Point() - Vec3{1, 0, 0});
    RunSeconds(0.5);
    if (isChased) AddChaser().battleData.checkTargetMaxDis = false;
    PutHero(world.FindByName("Exit")->Position());
    RunSeconds(0.5);
    EXPECT_TRUE(ui::Player::Sees("Can of petrol\u00A0X1"));
    EXPECT_FALSE(OffLineScene::Current()->IsClosed()) << "the player has not agreed to leave a can behind";
    KeepShot(isChased ? "stop_full_boot_chased" : "stop_full_boot_at_exit");
    if (!isChased) ui::Player::Press(Key::Escape);
  }
  ui::Player::Click("TrueOrFalsePanel/'Drive off'");
  RunSeconds(0.1);
  EXPECT_TRUE(OffLineScene::Current()->IsClosed());
}

TEST_F(FullBoot, IsSaidWheneverTheWayOutLeadsOntoTheExit) {
  using ui::Player;
  EnterWithTwoCans();
  Player::Click("BackOriginPosBtn");
  ASSERT_TRUE(RunUntil([] { return Player::Sees("The car is right here."); }, 20));
  RunSeconds(1.1);  // to read it
  for (const char* press : {"the second", "the third"}) {
    Player::Click("BackOriginPosBtn");
    ASSERT_TRUE(RunUntil([] { return Player::Sees("Can of petrol\u00A0X1"); }, 3)) << press;
    Player::Press(Key::Escape);
    RunSeconds(1);
    EXPECT_FALSE(Player::Sees("Can of petrol\u00A0X1")) << press;
  }
  EXPECT_FALSE(OffLineScene::Current()->IsClosed());
}

TEST_F(FullBoot, IsSaidToAChasedHeroAtTheCar) {
  EnterWithTwoCans();
  ASSERT_TRUE(WalkTo(world.FindByType<TruckDepotTrigger>()->Owner().Position()));
  AddChaser();
  for (int press = 0; press < 2; ++press) {
    ui::Player::Press(Key::E);
    RunSeconds(0.1);
  }
  EXPECT_TRUE(ui::Player::Sees("Can of petrol\u00A0X1"));
  EXPECT_FALSE(OffLineScene::Current()->IsClosed());
}

TEST_F(StopHud, DroppedItemsLieInOneSack) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  PutHero(Hero().Position() + Vec3{4, 0, 4});  // at the car the key would mean the car
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Food, 1001, 2, false));
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Gas, 1001, 1, false));
  const float all = Hero().Numbers().currItemWeight;
  Player::Press(Key::B);
  for (int stack = 0; stack < 2; ++stack) {
    RunSeconds(0.3);
    Player::Click("DropItemBtn_Enable");
    RunSeconds(0.3);
    Player::Press(Key::Return);
  }
  EXPECT_LT(Hero().Numbers().currItemWeight, all);
  RunSeconds(0.3);
  const Ref<BoxCollectionUnit> sack = OffLineScene::Current()->sack;
  ASSERT_TRUE(sack);
  EXPECT_EQ(sack->GetAllAndItem().size(), 2u);
  Player::Press(Key::B);
  RunSeconds(0.3);
  KeepShot("stop_dropped");
  ASSERT_TRUE(Search(*sack));
  RunSeconds(0.3);
  Player::Press(Key::Space);
  EXPECT_EQ(Hero().Numbers().currItemWeight, all);
  RunFrames(2);
  EXPECT_FALSE(sack) << "an empty sack";
}

TEST_F(StopHud, BricksThatTheHeroCannotCarryLeaveTheKeyToTheBoxBesideThem) {
  Enter("PVE025");
  SendAway();
  BoxCollectionUnit &bricks = Box("Bricks"), &box = Box("Cargo");
  PutHero(box.Point() - Vec3{1.2f, 0, 0});
  bricks.Owner().SetPosition(Hero().Position() - Vec3{0.5f, 0, 0});
  const auto isOffered = [](std::string_view verb) { return ui::Player::Sees(verb); };
  EXPECT_TRUE(RunUntil([&] { return isOffered("Pick up"); }, 1)) << "they are nearer";
  Hero().Numbers().stoneNum = Hero().Numbers().maxStoneNum;
  EXPECT_TRUE(RunUntil([&] { return isOffered("Search"); }, 1));
  ui::Player::Press(Key::E);
  EXPECT_TRUE(RunUntil([] { return Hero().Doing() == Behaviour::SearchList; }, 15));
}

// A player in a hurry presses the key before letting go of the others.
TEST_F(StopHud, AHeroWhoRunsUpToABoxSearchesIt) {
  Enter("PVE025");
  SendAway();
  PutHero(Box("Cargo").Point() - Vec3{2, 0, 0});
  ui::Player::Hold(Key::D, true);
  ASSERT_TRUE(RunUntil([] { return ui::Player::Find("Touch/Verb"); }, 2));
  ui::Player::Press(Key::E);
  EXPECT_TRUE(RunUntil([] { return Hero().Doing() == Behaviour::SearchList; }, 15));
  ui::Player::Hold(Key::D, false);
}

TEST_F(StopHud, AClickBesideAnOpenBoxClosesItAndStrikesOnlyChasers) {
  using ui::Player;
  Enter("PVE025");
  SendAway("loomer");
  PutHero(Box("Cargo").Point() - Vec3{1.2f, 0, 0});
  for (const bool isChased : {false, true}) {
    ASSERT_TRUE(Search(Box("Cargo")));
    RunSeconds(0.5);
    Player::MoveTo({300, 200});
    if (isChased) AddChaser();
    Player::Hold(Key::Mouse0, true);
    const bool strikes = RunUntil([] { return Hero().Doing() == Behaviour::Atk_Normal; }, 0.5);
    Player::Hold(Key::Mouse0, false);
    EXPECT_FALSE(UIWindows::IsVisible(WindowID::RoleItemListPanel));
    EXPECT_EQ(strikes, isChased);
    RunSeconds(1.5);
  }
}

TEST_F(StopHud, RunningOutOfBreathIsToldOnce) {
  Enter("PVE025");
  SendAway();
  Hero().Numbers().vit = 1;
  for (const Key key : {Key::D, Key::LeftShift}) ui::Player::Hold(key, true);
  ASSERT_TRUE(RunUntil([] { return ui::Player::Sees("Out of breath."); }, 3));
  RunSeconds(0.5);
  EXPECT_EQ(std::ranges::count_if(world.FindAllByType<SlidingLine>(), [](auto* line) { return line->IsRunning(); }), 1);
  for (const Key key : {Key::D, Key::LeftShift}) ui::Player::Hold(key, false);
}

TEST_F(StopHud, AHeroWhoRunsUpToADoorOpensItUnlessThePlayerTurnsAway) {
  using ui::Player;
  Enter("PVE021");
  SendAway();
  const SearchDoorObj& door = *world.FindByType<SearchDoorObj>();
  const auto opensIt = [] { return Hero().Doing() == Behaviour::OpenDoor; };
  PutHero(door.Owner().Position() - Vec3{0, 0, 2});
  Player::Hold(Key::W, true);
  ASSERT_TRUE(RunUntil([&] { return Hero().Wishes().door == &door; }, 3));
  for (int press = 0; press < 2; ++press) {
    Player::Press(Key::E);
    EXPECT_TRUE(RunUntil(opensIt, 0.5f));
    RunSeconds(0.2);
  }
  EXPECT_TRUE(opensIt());
  Player::Hold(Key::W, false);
  Player::Hold(Key::S, true);
  EXPECT_TRUE(RunUntil([&] { return !Hero().Wishes().door; }, 2));
  Player::Hold(Key::S, false);
}

TEST_F(StopHud, TheNoteAboutAFullBootHasRoomForAllItems) {
  Enter("Forest_01");
  const ItemInfo left[] = {{ItemType::Material_Rubbish, 1001, 1}, {ItemType::Material_Chip, 1001, 3},
                           {ItemType::Material_Chip, 1003, 2},    {ItemType::Material_Chip, 1002, 3},
                           {ItemType::Material_Chip, 1004, 2},    {ItemType::Material_Rubbish, 1002, 12}};
  constexpr TxT kBootIsFull{21703};
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, TxTExtensions::txt_f(kBootIsFull, items::ListOf(left)));
  RunSeconds(0.5);
  KeepShot("stop_note");
  EXPECT_THAT(Inspect(*ui::Player::Find("Note"), false), testing::IsEmpty());
  ui::Player::Press(Key::Escape);
  RunSeconds(0.3);
  EXPECT_FALSE(ui::Player::Find("Note")) << "it would cover the menu's title";
}

TEST_F(StopHud, ADeathWhileTheMenuIsOpenIsTold) {
  Enter("Forest_01");
  UIWindows::OpenWindow(WindowID::Menu_Main);
  RunSeconds(0.3);
  Hero().BeHurt(People().at(0), 10000, HurtSendType::Hurt, false);
  RunSeconds(0.5);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::Menu_Main));
  EXPECT_TRUE(ui::Player::Sees("Down and out"));
  KeepShot("stop_fallen");
}

TEST_F(StopHud, AFallenHeroIsNotOfferedTheCar) {
  for (const Platform platform : {Platform::STANDALONE, Platform::MOBILE}) {
    GlobalConfig::Current().platform = platform;
    for (const bool choosesThere : {false, true}) {
      Enter("Forest_01");
      SendAway("cone");
      ASSERT_TRUE(WalkTo(world.FindByType<TruckDepotTrigger>()->Owner().Position()));
      RunSeconds(0.3);
      if (choosesThere) ui::Player::Click("DepotBtn");
      RunSeconds(0.3);
      EXPECT_TRUE(ui::Player::Find(choosesThere ? "DepotPanel" : "DepotBtn"));
      Hero().BeHurt(People().at(0), 10000, HurtSendType::Hurt, false);
      RunSeconds(0.5);
      KeepShot(fmt::format("stop_fallen_at_car_{}_{}", int(platform), choosesThere));
      for (const char* part : {"DepotBtn", "DepotPanel"}) EXPECT_FALSE(ui::Player::Find(part)) << part;
    }
  }
}

TEST_F(StopHud, TheArrowToAPrizeGoesWhenItIsEmpty) {
  Enter("PVE025");
  SendAway();
  RunFrames(2);
  EXPECT_TRUE(ui::Player::Find("ShowObjRectTran_pve"));
  Box("Cargo").GetAllAndClearPoolItem();
  RunFrames(2);
  EXPECT_FALSE(ui::Player::Find("ShowObjRectTran_pve"));
}

TEST_F(StopHud, TheKeyThatOpensTheChoicesAtTheCarDrivesOffOnlyOnPurpose) {
  Enter("Forest_01");
  SendAway("cone");
  ASSERT_TRUE(WalkTo(world.FindByType<TruckDepotTrigger>()->Owner().Position()));
  const auto drivesOffBy = [this](int presses) {
    for (; presses > 0; --presses) {
      RunSeconds(0.15);
      ui::Player::Press(Key::E);
    }
    RunFrames();
    return OffLineScene::Current()->IsClosed();
  };
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Food, 1001, 1, false));
  EXPECT_FALSE(drivesOffBy(2));
  EXPECT_TRUE(ui::Player::Sees("Press E again"));
  KeepShot("stop_leaving");
  ui::Player::Click("DepotPanel/CloseBtn");
  RunSeconds(0.3);
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Food, 1001, -1, false));
  EXPECT_FALSE(drivesOffBy(9)) << "the key that was pressed on the way is still being pressed";
  NPCOfflineView& foe = AddChaser();
  foe.battleData.originalPos += Vec3{20, 0, 0};
  foe.battleData.targetMaxDis = 0;
  EXPECT_FALSE(drivesOffBy(9)) << "the chaser has given up, and walks home";
  EXPECT_EQ(foe.battleData.target, &Hero());
  AddChaser();
  EXPECT_FALSE(drivesOffBy(1));
  EXPECT_TRUE(ui::Player::Sees("It is not safe here."));
  ui::Player::Click("TrueOrFalsePanel/'Drive off'");
  EXPECT_TRUE(OffLineScene::Current()->IsClosed());
}

TEST_F(StopHud, AHeroWhoRunsUpToTheCarStopsThereAndIsNotHeldUpByIt) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  const auto isAtIt = [] { return Hero().Doing() == Behaviour::Depot && Player::Find("DepotPanel"); };
  PutHero(Hero().Position() + Vec3{5, 0, 0});
  Player::Hold(Key::A, true);
  ASSERT_TRUE(RunUntil([] { return Player::Find("DepotBtn"); }, 5));
  Player::Press(Key::E);
  RunSeconds(0.5);
  EXPECT_TRUE(isAtIt());
  Player::Hold(Key::A, false);
  const Vec3 place = Hero().Position();
  Player::Hold(Key::D, true);
  RunSeconds(0.5);
  Player::Hold(Key::D, false);
  EXPECT_GT(Hero().Position().x, place.x);
  EXPECT_FALSE(Player::Find("DepotPanel"));
}

TEST_F(StopHud, AHeroWhoIsLedToTheCarStaysThereWhateverKeyIsStillHeld) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  PutHero(Hero().Position() + Vec3{8, 0, 0});
  Player::Hold(Key::D, true);
  RunSeconds(0.3);
  Player::Click("BackOriginPosBtn");
  ASSERT_TRUE(RunUntil([] { return Hero().isAtCar; }, 10));
  RunSeconds(3);
  EXPECT_TRUE(Hero().isAtCar);
  Player::Hold(Key::D, false);
  const Vec3 place = Hero().Position();
  Player::Hold(Key::D, true);
  RunSeconds(0.5);
  Player::Hold(Key::D, false);
  EXPECT_GT(Hero().Position().x, place.x);
}

TEST_F(StopHud, AHeroWhoDressesAWoundOnTheWayToTheCarIsLedOn) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  const Vec3 car = Hero().Position();
  ItemUtil::SetItem(&Hero(), ItemType::Pills, PlayerOffLineMethodCtrl::BandageId(), 2, false);
  const auto bandages = [] {
    return Hero().Numbers().CountInBag(ItemType::Pills, PlayerOffLineMethodCtrl::BandageId());
  };
  for (const bool isLedFirst : {true, false}) {
    PutHero(car + Vec3{9, 0, 0});
    RunSeconds(0.2);
    const int before = bandages();
    if (isLedFirst) Player::Click("BackOriginPosBtn");
    if (isLedFirst) RunSeconds(0.3);
    Player::Press(Key::Alpha4);
    RunSeconds(0.3);
    ASSERT_EQ(Hero().Doing(), Behaviour::Treat);
    if (!isLedFirst) Player::Click("BackOriginPosBtn");
    ASSERT_TRUE(RunUntil([] { return Hero().isAtCar; }, 15)) << isLedFirst;
    EXPECT_EQ(bandages(), before - 1) << isLedFirst;
    RunSeconds(1);
  }
}

TEST_F(StopHud, TheHeroStandsAtTheCarUntilItsBootIsClosed) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  ASSERT_TRUE(WalkTo(world.FindByType<TruckDepotTrigger>()->Owner().Position()));
  RunSeconds(0.3);
  Player::Press(Key::E);
  RunSeconds(0.3);
  EXPECT_EQ(Hero().Doing(), Behaviour::Depot);
  EXPECT_THROW(Player::CanPress("DepotOpenBtn"), std::exception) << "a single stop has no boot to fill";
  EXPECT_FALSE(world.FindByType<RoadStop>()->Owner().FindChild("BootMat")->IsActive());
  Player::Click("DepotPanel/CloseBtn");
  RunSeconds(0.3);
  model::Dungeon().isSingle = false;
  Player::Press(Key::E);
  RunSeconds(0.3);
  Player::Click("DepotOpenBtn");
  RunSeconds(0.3);
  ASSERT_TRUE(UIWindows::IsVisible(WindowID::PVECarTrunkPanel));
  const Vec3 place = Hero().Position();
  Player::Hold(Key::W, true);
  RunSeconds(0.5);
  EXPECT_EQ(Hero().Position(), place);
  UIWindows::CloseWindow(WindowID::PVECarTrunkPanel);
  RunSeconds(0.5);
  EXPECT_NE(Hero().Position(), place);
  Player::Hold(Key::W, false);
}

TEST_F(StopHud, ABlowClosesTheBootWhichHidesTheAttacker) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  model::Dungeon().isSingle = false;
  ASSERT_TRUE(WalkTo(world.FindByType<TruckDepotTrigger>()->Owner().Position()));
  RunSeconds(0.3);
  Player::Press(Key::E);
  RunSeconds(0.3);
  Player::Click("DepotOpenBtn");
  RunSeconds(0.3);
  ASSERT_TRUE(UIWindows::IsVisible(WindowID::PVECarTrunkPanel));
  Hero().Numbers().bioLv = 1;  // a foe is as strong as the hero
  AddChaser();
  ASSERT_TRUE(RunUntil([health = Hero().Numbers().hp] { return Hero().Numbers().hp < health; }));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::PVECarTrunkPanel));
  RunSeconds(0.2);
  EXPECT_FALSE(Hero().Wishes().inDepot);
}

TEST_F(StopHud, TheChoicesAtTheCarLeaveAFightInSight) {
  using ui::Player;
  for (const Platform platform : {Platform::STANDALONE, Platform::MOBILE}) {
    GlobalConfig::Current().platform = platform;
    Enter("Forest_01");
    SendAway();
    model::Dungeon().isSingle = false;
    ASSERT_TRUE(WalkTo(world.FindByType<TruckDepotTrigger>()->Owner().Position()));
    RunSeconds(0.3);
    Hero().Numbers().bioLv = 1;  // a foe is as strong as the hero
    NPCOfflineView& foe = AddChaser();
    Player::Click("DepotBtn");
    ASSERT_TRUE(RunUntil([health = Hero().Numbers().hp] { return Hero().Numbers().hp < health; }));
    KeepShot(fmt::format("stop_fight_at_car_{}", int(platform)));
    const ui::Area choices = ui::Rectangle::Of(*Player::Find("DepotPanel")).ScreenArea();
    for (const OffLineCharactorView* fighter : std::initializer_list<OffLineCharactorView*>{&Hero(), &foe}) {
      const Vec3 feet = UIWindows::WorldToCanvasPoint(fighter->Position());
      const Vec3 head = UIWindows::WorldToCanvasPoint(fighter->Position() + Vec3::Up() * 1.8f);
      EXPECT_FALSE(choices.Contains({feet.x, feet.y}) || choices.Contains({head.x, head.y})) << int(platform);
    }
  }
}

TEST_F(StopHud, NoWindowOpensBehindTheMenu) {
  using ui::Player;
  Enter("Forest_01");
  for (const bool hasMenu : {true, false}) {
    Player::Press(Key::Escape);
    ASSERT_EQ(UIWindows::IsVisible(WindowID::Menu_Main), hasMenu);
    Player::Press(Key::I);
    EXPECT_EQ(UIWindows::IsVisible(WindowID::PVP_RoleInfoEquipPanel), !hasMenu);
  }
}

TEST_F(StopHud, InAHouseTheBagAndTheAttributesOpenOverItsMap) {
  using ui::Player;
  Enter("PVE021");
  SendAway();
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Food, 1001, 2, false));
  ASSERT_TRUE(GoIn(*world.FindByType<SearchDoorObj>()));
  for (const auto& [key, button, window] : {std::tuple{Key::B, "BagBtn", WindowID::RoleCollectItemBagPanel},
                                            {Key::I, "InfoBtn", WindowID::PVP_RoleInfoEquipPanel}}) {
    Player::Press(key);
    RunSeconds(0.3);
    EXPECT_TRUE(UIWindows::IsVisible(window)) << button;
    KeepShot(fmt::format("house_{}", button));
    Player::Click(button);
    EXPECT_FALSE(UIWindows::IsVisible(window)) << button;
  }
  Player::Click("BagBtn");
  for (const char* button : {"DropItemBtn_Enable", "ok", "BagBtn"}) {
    RunSeconds(0.3);
    Player::Click(button);
  }
  EXPECT_EQ(Hero().Numbers().CountInBag(ItemType::Food, 1001), 0);
  EXPECT_EQ(Hero().Doing(), Behaviour::OpenDoorList) << "the hero is still inside";
}

TEST_F(StopHud, WhatIsDroppedInAHouseLiesBeforeItsDoorAndNotInTheHerosWay) {
  using ui::Player;
  Enter("PVE021");
  SendAway();
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Food, 1001, 2, false));
  SearchDoorObj& door = *world.FindByType<SearchDoorObj>();
  ASSERT_TRUE(GoIn(door));
  for (const char* button : {"BagBtn", "DropItemBtn_Enable", "ok", "BagBtn"}) {
    Player::Click(button);
    RunSeconds(0.3);
  }
  const auto leave = [&] {
    Player::Click("CloseBtn");
    const bool isOut = RunUntil([] { return !UIWindows::IsVisible(WindowID::HouseMapPanel); }, 20);
    RunSeconds(0.3);
    return isOut;
  };
  ASSERT_TRUE(leave());
  ASSERT_TRUE(GoIn(door)) << "the key is the sack's";
  ASSERT_TRUE(leave());
  const Ref<BoxCollectionUnit> sack = OffLineScene::Current()->sack;
  ASSERT_TRUE(sack);
  PutHero(sack->Point() + (sack->Point() - door.exitPos->Position()).Flat().Normalized());
  RunSeconds(0.3);
  ASSERT_TRUE(Search(*sack));
  RunSeconds(0.3);
  Player::Press(Key::Space);
  EXPECT_EQ(Hero().Numbers().CountInBag(ItemType::Food, 1001), 2);
}

TEST_F(StopHud, InAHouseEscapeLeavesTheBagAndThenOpensTheMenuAndClosesIt) {
  Enter("PVE021");
  SendAway();
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Food, 1001, 2, false));
  ASSERT_TRUE(GoIn(*world.FindByType<SearchDoorObj>()));
  ui::Player::Press(Key::B);
  for (const auto& [bag, menu] : {std::pair{true, false}, {false, false}, {false, true}, {false, false}}) {
    RunSeconds(0.3);
    EXPECT_EQ(UIWindows::IsVisible(WindowID::RoleCollectItemBagPanel), bag);
    EXPECT_EQ(UIWindows::IsVisible(WindowID::Menu_Main), menu);
    EXPECT_TRUE(UIWindows::IsVisible(WindowID::HouseMapPanel)) << "the hero is still inside";
    ui::Player::Press(Key::Escape);
  }
}

TEST_F(StopHud, WithoutAMouseAHouseKeepsTheFocusAndTheArrowsWalkOnceItIsLeft) {
  Enter("PVE021");
  SendAway();
  SearchDoorObj& door = *world.FindByType<SearchDoorObj>();
  ASSERT_TRUE(GoIn(door));
  const auto press = [](std::string_view button) {
    for (int steps = 0; !kit::Focus() || kit::Focus()->name != button; ++steps) {
      ASSERT_LT(steps, 40) << button;
      ui::Player::Press(Key::Tab);
    }
    ui::Player::Press(Key::Return);
  };
  press("SelectBtn");
  RunSeconds(0.5);
  ASSERT_TRUE(RunUntil([&] { return door.houseData->playerIcon->stopMove; }, 20));
  RunSeconds(0.2);
  ASSERT_TRUE(kit::Focus()) << "the container has another button now";
  EXPECT_EQ(kit::Focus()->name, "CollectBtn");
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::RoleItemListPanel); }, 20));
  ui::Player::Press(Key::Escape);

  press("CloseBtn");
  ASSERT_TRUE(RunUntil([] { return !UIWindows::IsVisible(WindowID::HouseMapPanel); }, 20));
  RunSeconds(0.5);
  const Vec3 before = Hero().Position();
  ui::Player::Hold(Key::DownArrow, true);
  RunSeconds(0.5);
  ui::Player::Hold(Key::DownArrow, false);
  EXPECT_GT(Distance(Hero().Position(), before), 0.5f);
}

TEST_F(StopHud, AtTheCarTheKeyIsTheCarsAndWhatLiesThereHasAButton) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  BoxCollectionUnit& bricks = Box("Bricks");
  bricks.Owner().SetPosition(Hero().Position() + Vec3{1, 0, 0});
  PutHero(Hero().Position() + Vec3{0.2f, 0, 0});
  ASSERT_TRUE(Contains(Hero().searchObjList, &bricks));
  KeepShot("stop_car_and_bricks");
  Player::Press(Key::E);
  RunSeconds(0.3);
  EXPECT_EQ(Hero().Doing(), Behaviour::Depot);
  EXPECT_FALSE(Player::Sees("Pick up"));
  Player::Press(Key::Escape);
  RunSeconds(0.3);
  EXPECT_EQ(Hero().Numbers().stoneNum, 0);
  Player::Click("'Pick up'");
  EXPECT_TRUE(RunUntil([] { return Hero().Numbers().stoneNum == 1; }, 3));
  RunSeconds(1);
  Player::Press(Key::Return);
  EXPECT_TRUE(RunUntil([] { return Hero().Numbers().stoneNum == 2; }, 3));
}

TEST_F(StopHud, TheHudHearsOfAnOfferOnceAndAPanelThatIsBuiltAnewAsks) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  BoxCollectionUnit& bricks = Box("Bricks");
  const Vec3 start = Hero().Position();
  PostedMessages posted({PvP_RoleUseItemTip::ShowTouch, PvP_RoleUseItemTip::ShowDepotBtn});
  PutHero(bricks.Point() + Vec3{0, 0, -1});
  RunSeconds(1);
  EXPECT_EQ(posted.Ids(), std::vector<MsgId>{PvP_RoleUseItemTip::ShowTouch});
  const auto buildAnew = [this] {
    UIWindows::DeleteWindow(WindowID::PVP_RoleUseItemTipPanel);
    UIWindows::OpenWindow(WindowID::PVP_RoleUseItemTipPanel);
    RunFrames(2);
  };
  buildAnew();
  EXPECT_TRUE(Player::Sees("Pick up"));
  PutHero(start);
  RunSeconds(1);
  EXPECT_EQ(posted.all.size(), 2u);
  buildAnew();
  EXPECT_TRUE(Player::Find("DepotBtn"));
  EXPECT_FALSE(Player::Sees("Pick up"));
}

// Trees, bushes and boulders that stand alone. The hero runs into half of their width.
TEST_F(StopHud, AHeroWhoRunsIntoSomethingSmallSlidesOffIt) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  const StopPlan stop(world.FindByType<RoadStop>()->plan);
  const auto isFreeAround = [&stop](Int2 cell) {
    for (int x = -1; x <= 1; ++x)
      for (int y = -2; y <= 2; ++y) {
        const char sign = stop.Area().At({cell.x + x, cell.y + y});
        const bool isIt = x == 0 && y == 0;
        if (!isIt && !StopPlan::IsOneOf(sign, StopPlan::kGround)) return false;
      }
    return true;
  };
  int tried = 0;
  for (const Int2 cell : stop.CellsOf("TY*o")) {
    if (!isFreeAround(cell)) continue;
    for (const float aside : {-0.6f, 0.f, 0.5f}) {
      ++tried;
      PutHero(stop.Place(cell) + Vec3{aside, 0, -1.4f});
      Player::Hold(Key::W, true);
      RunSeconds(1.2);
      Player::Hold(Key::W, false);
      EXPECT_GT(Hero().Position().z, stop.Place(cell).z + 0.5f) << "past " << stop.Area().At(cell) << " from " << aside;
    }
  }
  EXPECT_GT(tried, 5);
}

TEST_F(StopHud, TheCarIsOfferedToAHeroWhoRunsPastIt) {
  using ui::Player;
  constexpr float kFoot = 0.3f, kHalfOfTheMat = 0.95f;
  Enter("PVE021");
  SendAway();
  const Vec3 mat = world.FindByType<TruckDepotTrigger>()->Owner().Position();
  for (const Key way : {Key::D, Key::W, Key::S}) {
    for (float away = 0.8f; away < kHalfOfTheMat + kFoot; away += 0.1f) {
      PutHero(mat);
      Player::Hold(way, true);
      ASSERT_TRUE(RunUntil([&] { return Distance(Hero().Position().Flat(), mat.Flat()) > away; }, 3));
      Player::Press(Key::E);
      Player::Hold(way, false);
      RunSeconds(0.3);
      ASSERT_TRUE(Player::Find("DepotPanel")) << away << " metres from the middle of its mat";
      Player::Click("DepotPanel/CloseBtn");
      RunSeconds(0.3);
    }
  }
}

TEST_F(StopHud, APressDuringTheHerosLastBlowCountsWhenTheBlowIsOver) {
  using ui::Player;
  Enter("PVE021");
  SendAway();
  PutHero(Box("Bricks").Point() - Vec3{1, 0, 0});
  RunSeconds(1);
  AimAt(Hero().Position() + Vec3{3, 0, 0});
  Player::Press(Key::Mouse0);
  ASSERT_TRUE(RunUntil([] { return Hero().Doing() == Behaviour::Atk_Normal; }, 1));
  EXPECT_TRUE(Player::Sees("Pick up"));
  Player::Press(Key::E);
  EXPECT_TRUE(RunUntil([] { return Hero().Numbers().stoneNum == 1; }, 3));

  Hero().Numbers().weaponType = WeaponCommonType::Axe;
  Player::Press(Key::Mouse0);
  RunSeconds(0.2);
  ASSERT_EQ(Hero().Doing(), Behaviour::Atk_Normal);
  Player::Press(Key::Mouse1);
  EXPECT_TRUE(RunUntil([] { return Hero().Doing() == Behaviour::Atk_Skill; }, 1.5));

  const SearchDoorObj& door = *world.FindByType<SearchDoorObj>();
  PutHero(door.Owner().Position() - Vec3{0, 0, 2});
  Player::Hold(Key::W, true);
  ASSERT_TRUE(RunUntil([&] { return Hero().Wishes().door == &door; }, 3));
  Player::Press(Key::E);
  Player::Hold(Key::W, false);
  EXPECT_TRUE(RunUntil([] { return Hero().Doing() == Behaviour::OpenDoor; }, 1)) << "the hero was still walking";
}

TEST_F(StopHud, TheHeroAimsAtThePlaceUnderThePointer) {
  Enter("PVE021");
  SendAway();
  RunSeconds(1);  // until the camera has reached the hero
  for (const Vec3 way : {Vec3{4, 0, 0}, Vec3{3, 0, 3}, Vec3{-3, 0, 3}, Vec3{3, 0, -2}, Vec3{0, 0, 4}}) {
    AimAt(Hero().Position() + way);
    RunFrames();
    EXPECT_GT(Dot(Hero().inputCtrl->CursorDirection(), way.Normalized()), 0.9999f) << way.x << ", " << way.z;
  }
}

TEST_F(StopHud, KeysPressedUnderAMenuAreNotForTheHero) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Pills, PlayerOffLineMethodCtrl::BandageId(), 2, false));
  Hero().Numbers().hp /= 2;
  for (const bool hasMenu : {true, false}) {
    Player::Press(Key::Escape);
    ASSERT_EQ(UIWindows::IsVisible(WindowID::Menu_Main), hasMenu);
    const Vec3 place = Hero().Position();
    for (const Key key : {Key::W, Key::Alpha4}) {
      Player::Hold(key, true);
      RunSeconds(0.4);
      EXPECT_EQ(Hero().Doing() == Behaviour::Treat, key == Key::Alpha4 && !hasMenu);
      Player::Hold(key, false);
    }
    EXPECT_EQ(Hero().Position() == place, hasMenu);
  }
}

TEST_F(StopHud, ADragThatBeginsOnTheHudIsNoBlow) {
  using ui::Player;
  Enter("Forest_01");
  SendAway();
  RunSeconds(1);
  for (const bool onHud : {true, false}) {
    Player::MoveTo(onHud ? Player::MiddleOf("InfoBtn") : ui::ScreenSize() / 3);
    Player::Hold(Key::Mouse0, true);
    Player::MoveTo(ui::ScreenSize() / 2);
    EXPECT_EQ(RunUntil([] { return Hero().Doing() == Behaviour::Atk_Normal; }, 0.5), !onHud);
    Player::Hold(Key::Mouse0, false);
  }
}

TEST_F(StopHud, ABlowByAKeyFindsTheNearestFoe) {
  Enter("PVE024");
  SendAway("warden");
  NPCOfflineView& warden = *People().at(0);
  PutHero(warden.Position() - Vec3{1, 0, 0});
  RunSeconds(1);
  AimAt(Hero().Position() - Vec3{3, 0, 0});
  RunFrames();
  ui::Player::Press(Key::J);
  EXPECT_TRUE(RunUntil([&] { return warden.HpRate() < 1; }, 3));
}

TEST_F(StopHud, PainkillersAreNotCountedAsBandages) {
  constexpr int kPainkiller = 1002;
  Enter("Forest_01");
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Pills, PlayerOffLineMethodCtrl::BandageId(), 2, false));
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Pills, kPainkiller, 3, false));
  RunFrames();
  EXPECT_EQ(ui::Player::Read("Item5/Num"), "2");
  const auto& bag = dynamic_cast<RoleCollectItemBagPanelView&>(*UIWindows::Loaded(WindowID::RoleCollectItemBagPanel));
  ASSERT_EQ(bag.itemDataList.size(), 1U);
  EXPECT_EQ(bag.itemDataList[0].num, 3);
  EXPECT_EQ(bag.currWeight, Hero().Numbers().currItemWeight) << "the hero carries both";
}

TEST_F(StopHud, OnlyFoesWearABar) {
  Enter("PVE024");
  RunSeconds(0.5);
  for (const char* raider : {"cone", "warden"})
    for (NPCOfflineView* foe : People(raider)) EXPECT_FALSE(foe->LayerHide()) << raider;
  ASSERT_FALSE(People("trader").empty());
  NPCOfflineView& trader = *People("trader").front();
  EXPECT_TRUE(trader.LayerHide());
  trader.BeHurt(&Hero(), 5, HurtSendType::Hurt, false);
  EXPECT_FALSE(trader.LayerHide());
}

TEST_F(StopHud, WhomTheHeroLeadsIsNotMarkedAsAFoeOnceHurt) {
  for (const auto& [kind, isFoe] : {std::pair{"traveller", false}, {"skitter", true}}) {
    RestartWorld();
    Enter("PVE023");
    SendAway(kind);
    NPCOfflineView& person = *People(kind).at(0);
    PutHero(person.Position() + Vec3{1.5f, 0, 0});
    person.Numbers().hp -= 1;
    RunSeconds(0.5);
    KeepShot(fmt::format("hurt_{}", kind));
    ASSERT_TRUE(person.HpBar);
    EXPECT_EQ(person.HpBar->FindBelow("HPbar_Normal")->Get<ui::Plate>()->style, isFoe ? "MonsterBar" : "GoodBar");
    EXPECT_EQ(ui::Player::Find("PVEMiniMapPanel/Foe") != nullptr, isFoe);
  }
}

TEST_F(StopHud, ASpeechBubbleMakesWayForTheHeroButItsTailStaysWithTheSpeaker) {
  Enter("PVE024");
  SendAway("trader");
  NPCOfflineView& trader = *People().at(0);
  const auto onScreen = [](Vec3 point) {
    const Vec3 shown = Camera::Main()->WorldToScreen(point);
    return Vec2{shown.x, shown.y};
  };
  const auto areaOf = [](const char* part) { return ui::Rectangle::Of(*ui::Player::Find(part)).ScreenArea(); };
  for (const Vec3 way : {Vec3{0, 0, 1.6f}, Vec3{0.6f, 0, 1.4f}, Vec3{-0.6f, 0, 1.4f}, Vec3{0, 0, -2}}) {
    PutHero(trader.Position() + way);
    RunSeconds(1);
    trader.Say(trader.talkData.visualFieldInfo);
    RunSeconds(1);
    KeepShot(fmt::format("stop_words_{}_{}", way.x, way.z));
    EXPECT_FALSE(areaOf("Bubble_n").Contains(onScreen(Hero().Position() + Vec3::Up() * 1.6f)));
    EXPECT_LT(std::abs(areaOf("Tail_n").Center().x - onScreen(trader.Position()).x), ui::ScreenSize().x / 20);
  }
}

TEST_F(StopHud, AnEmptiedBoxIsMarkedNoLonger) {
  Enter("Forest_01");
  const auto isMarked = [](const BoxCollectionUnit& box) {
    return std::ranges::any_of(HudActions::Current().Things(),
                               [&](const HudActions::Thing& thing) { return thing.what.Get() == &box.Owner(); });
  };
  std::vector<BoxCollectionUnit*> full;
  for (const Ref<Object>& box : OffLineScene::Current()->goods)
    if (auto* unit = box ? box->Get<BoxCollectionUnit>() : nullptr; unit && !unit->GetAllAndItem().empty())
      full.push_back(unit);
  ASSERT_FALSE(full.empty());
  BoxCollectionUnit& box = *full.front();
  EXPECT_TRUE(isMarked(box));
  SendAway();
  ASSERT_TRUE(WalkTo(box.Point(), [&] { return Hero().inputCtrl->near == &box; }));
  box.GetAllAndClearPoolItem();
  RunFrames();
  EXPECT_FALSE(isMarked(box));
  EXPECT_NE(Hero().inputCtrl->near, &box) << "the box is still offered";
  EXPECT_TRUE(isMarked(Box("Bricks"))) << "they never run out";
}

TEST_F(StopHud, BoxesLeftAreThoseThatHoldSomethingPrizesToo) {
  Enter("PVE026");
  for (BoxCollectionUnit* box : world.FindAllByType<BoxCollectionUnit>()) {
    for (int draw = 0; draw < 50; ++draw) {
      box->Init(box->bonusId);
      ASSERT_TRUE(box->IsWorthSearching()) << box->thingName << " is counted on the road map, and empty";
    }
  }
  const HudActions::Boxes before = HudActions::Current().CountBoxes();
  EXPECT_EQ(before.left, before.all) << "no heap of bricks is ever emptied";
  Box("Hamper").GetAllAndClearPoolItem();
  EXPECT_EQ(HudActions::Current().CountBoxes().left, before.left - 1);
  EXPECT_EQ(HudActions::Current().CountBoxes().all, before.all);
}

TEST_F(StopHud, TheBeltHasNoPlaceForWhatOnlyMatchesSell) {
  for (const Platform platform : {Platform::STANDALONE, Platform::MOBILE}) {
    GlobalConfig::Current().platform = platform;
    Enter("Forest_01");
    for (const char* well : {"Well1", "Well2", "Well4"}) EXPECT_FALSE(ui::Player::Find(well)) << well;
    EXPECT_EQ(bool(ui::Player::Find("FistAtkBtn")), platform == Platform::MOBILE);
    KeepShot(fmt::format("stop_belt_{}", int(platform)));
  }
}

TEST_F(StopHud, AThumbStrikesThrowsHealsAndEntersAHouse) {
  using ui::Player;
  GlobalConfig::Current().platform = Platform::MOBILE;
  Enter("PVE021");
  SendAway("looter");
  NPCOfflineView& foe = *People().at(0);
  foe.Numbers().hp = foe.Numbers().maxHp = 1000;
  foe.Numbers().campValue = Hero().Numbers().campValue - 2000;
  RunSeconds(1);
  PutHero(foe.Position() - Vec3{1, 0, 0});
  KeepShot("stop_phone");
  Player::Click("FistAtkBtn");
  ASSERT_TRUE(RunUntil([&] { return foe.HpRate() < 1; }, 3));
  EXPECT_TRUE(AudioController::Instance().Owner().FindBelow("Sound/throw")) << "fists are heard, too";
  RunSeconds(2);

  Hero().Numbers().stoneNum = 1;
  Hero().methodCtrl->GetBrick(&Box("Bricks"));
  PutHero(foe.Position() - Vec3{5, 0, 0});
  RunSeconds(1);
  const float hp = foe.Numbers().hp;
  Player::Drag(Player::MiddleOf("BrickBtn"), Player::MiddleOf("BrickBtn") + Vec2{70, 0});
  EXPECT_TRUE(RunUntil([&] { return foe.Numbers().hp < hp; }, 3));
  EXPECT_EQ(Hero().Numbers().stoneNum, 1);
  SendAway();

  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Pills, PlayerOffLineMethodCtrl::BandageId(), 1, false));
  Hero().Numbers().hp = 20;
  RunSeconds(1);
  Player::Click("Mobile_Badage");
  EXPECT_TRUE(RunUntil([] { return Hero().Numbers().hp > 20; }, 5));

  const Vec3 door = world.FindByType<SearchDoorObj>()->Owner().Position();
  Box("Skip").Owner().SetPosition(door + Vec3{1, 0, 0});
  PutHero(door);
  RunSeconds(0.5);
  Player::Click("'Search'");
  RunSeconds(0.3);
  EXPECT_FALSE(Player::Find("OpenDoorBtn")) << "a press would be lost during the search";
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::RoleItemListPanel); }, 5));
  Player::Click("XBtn");
  Player::Click("OpenDoorBtn");
  EXPECT_TRUE(RunUntil([] { return Hero().Doing() == Behaviour::OpenDoorList; }, 5));
}

TEST_F(StopHud, TheRulesFoldOnceTheyAreReadAndTheCountOfBoxesStaysOnPhonesToo) {
  for (const Platform platform : {Platform::MOBILE, Platform::STANDALONE}) {
    RestartWorld();
    GlobalConfig::Current().platform = platform;
    Enter("PVE021");
    SendAway();
    EXPECT_TRUE(ui::Player::Sees("If you fall, the bag is lost."));
    RunSeconds(21);
    EXPECT_FALSE(ui::Player::Sees("If you fall, the bag is lost."));
    EXPECT_TRUE(ui::Player::Sees("Boxes left"));
    KeepShot(std::string("stop_rules_folded_") + EnumName(platform));
    ui::Player::Click("'Last petrol'");
    EXPECT_TRUE(ui::Player::Sees("How it works"));
    RunSeconds(21);
    EXPECT_TRUE(ui::Player::Sees("If you fall, the bag is lost."));
    ui::Player::Click("MinBtn");
    EXPECT_FALSE(ui::Player::Sees("If you fall, the bag is lost."));
    EXPECT_TRUE(ui::Player::Sees("Boxes left"));
    ui::Player::Click("MoreBtn");
    EXPECT_TRUE(ui::Player::Sees("If you fall, the bag is lost."));
  }
}

TEST_F(StopHud, TheRulesFoldAtTheFirstBlow) {
  Enter("PVE024");
  SendAway("trader");
  RunSeconds(1);
  EXPECT_TRUE(ui::Player::Sees("If you fall, the bag is lost."));
  Hero().BeHurt(People().at(0), 5, HurtSendType::Hurt, false);
  RunSeconds(0.3);
  EXPECT_FALSE(ui::Player::Sees("If you fall, the bag is lost."));
}

TEST_F(StopHud, AFoesBarCoversTheHerosAndItsEyesGoOutWhenItDies) {
  Enter("PVE023");
  SendAway("skitter");
  NPCOfflineView& foe = *People("skitter").at(0);
  PutHero(foe.Position() + Vec3{0.5f, 0, 0});
  RunSeconds(0.3);
  ASSERT_TRUE(foe.HpBar && Hero().HpBar);
  EXPECT_GT(foe.HpBar->SiblingIndex(), Hero().HpBar->SiblingIndex());
  const Object& eyes = *foe.Owner().FindBelow("eyes");
  EXPECT_GT(eyes.LocalScale().x, 0);
  foe.BeHurt(&Hero(), 1000, HurtSendType::Hurt, false);
  RunSeconds(1);
  EXPECT_EQ(eyes.LocalScale().x, 0);
}

TEST_F(StopHud, ItIsSaidThatBandagesStayWhenOneIsFoundAndWhenAWoundedHeroComesToTheCar) {
  constexpr const char* kTheyStay = "Field dressings stay here";
  Enter("Forest_01");
  SendAway();
  PutHero(Box("Bricks").Point() - Vec3{1, 0, 0});
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Pills, PlayerOffLineMethodCtrl::BandageId(), 1, false));
  RunSeconds(0.5);
  EXPECT_TRUE(ui::Player::Sees(kTheyStay));
  for (const auto& [isWounded, isTold] : {std::pair{false, false}, {true, true}, {true, false}}) {
    PutHero(Box("Bricks").Point() - Vec3{1, 0, 0});
    Hero().Numbers().hp = Hero().Numbers().realMaxHp - float(isWounded);
    RunSeconds(8);
    EXPECT_FALSE(ui::Player::Sees(kTheyStay));
    PutHero(world.FindByType<TruckDepotTrigger>()->Owner().Position());
    RunSeconds(0.5);
    EXPECT_EQ(ui::Player::Sees(kTheyStay), isTold);
  }
  ui::Player::Click("BackOriginPosBtn");
  ASSERT_TRUE(RunUntil([] { return ui::Player::Sees("The car is right here."); }, 20));
  RunSeconds(0.5);
  KeepShot("stop_note_at_car");
  EXPECT_THAT(Inspect(*ui::Player::Find("Note"), false), testing::IsEmpty()) << "it tells both";
}

TEST_F(StopHud, OnAPhoneANoticeCoversNoButton) {
  using ui::Player;
  GlobalConfig::Current().platform = Platform::MOBILE;
  PerWorld<ui::SmallPrint>().size = ui::SmallPrint::kOnPhones;
  const auto areaOf = [](const Object& part) { return part.Get<ui::Rectangle>()->ScreenArea(); };
  const auto isInUse = [&](const Object& button) {
    const Object* hit = PerWorld<ui::EventSystem>().HitAt(areaOf(button).Center()).object;
    return hit && hit->IsInside(button);
  };
  const auto expectNoneIsCovered = [&](const std::string& place, const char* offer) {
    RunSeconds(0.5);
    KeepShot("notice_" + place);
    EXPECT_TRUE(Player::Find(offer));
    const Object* words = Player::Find("'Field dressings stay here: use them.'");
    ASSERT_TRUE(words) << place;
    for (const ui::Button* button : world.FindAllByType<ui::Button>())
      if (isInUse(button->Owner())) {
        EXPECT_TRUE(areaOf(button->Owner()).Within(areaOf(*words->Parent())).IsEmpty())
            << button->Owner().name << " at the " << place;
      }
    RunSeconds(8);
  };
  const auto findBandage = [] {
    ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Pills, PlayerOffLineMethodCtrl::BandageId(), 1, false));
  };
  Enter("PVE021");
  SendAway();
  PutHero(world.FindByType<TruckDepotTrigger>()->Owner().Position());
  findBandage();
  expectNoneIsCovered("car", "DepotBtn");
  PutHero(world.FindByType<SearchDoorObj>()->Owner().Position());
  findBandage();
  expectNoneIsCovered("door", "OpenDoorBtn");
  Player::Click("OpenDoorBtn");
  ASSERT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::HouseMapPanel); }, 10));
  findBandage();
  expectNoneIsCovered("shop", "'Leave'");
}

TEST_F(StopHud, TheHealthBarHidesNobodySixMetresSouthOfTheHero) {
  Enter("PVE024");
  RunSeconds(0.5);
  const Vec3 feet = Camera::Main()->WorldToScreen(Hero().Position() - Vec3{0, 0, 6});
  EXPECT_GT(feet.y, ui::Rectangle::Of(*ui::Player::Find("'100 / 100'")).ScreenArea().max.y);
}

TEST_F(StopHud, WordsLeaveThePercentOfASearchFree) {
  Enter("PVE024");
  SendAway("trader");
  NPCOfflineView& trader = *People().at(0);
  const auto areaOf = [](const char* part) { return ui::Rectangle::Of(*ui::Player::Find(part)).ScreenArea(); };
  for (const Vec3 way : {Vec3{0, 0, 1.2f}, Vec3{0.6f, 0, -0.6f}, Vec3{-0.6f, 0, 0}}) {
    PutHero(trader.Position() + way);
    MsgCenter::SendMsgEasy(PvP_RoleCollectBarPanel::Show);
    MsgCenter::SendMsgEasy(PvP_RoleCollectBarPanel::UpdatePos, Hero().Position());
    MsgCenter::SendMsgEasy(PvP_RoleCollectBarPanel::UpdateData, 5.0f);
    trader.Say(trader.talkData.visualFieldInfo);
    RunSeconds(1.5);
    KeepShot(fmt::format("stop_percent_{}_{}", way.x, way.z));
    const auto percent = areaOf("CollectBar/ShowTex");
    EXPECT_FALSE(areaOf("Bubble_n").Contains(percent.Center()));
  }
}

TEST_F(StopHud, TheNumberOfTheLastBlowLeavesTheLastWordsFree) {
  Enter("Forest_01");
  SendAway("cone");
  NPCOfflineView& cone = *People().at(0);
  PutHero(cone.Position() + Vec3{1, 0, 0});
  RunSeconds(0.3);
  cone.BeHurt(&Hero(), 100, HurtSendType::Hurt, false);
  for (int tenth = 1; tenth < 7; ++tenth) {
    RunSeconds(0.1);
    Object *words = ui::Player::Find("Bubble_n"), *number = ui::Player::Find("'-100'");
    ASSERT_TRUE(words && number);
    const Vec2 middle = ui::Rectangle::Of(*number).ScreenArea().Center();
    EXPECT_FALSE(ui::Rectangle::Of(*words).ScreenArea().Contains(middle)) << tenth;
  }
  KeepShot("stop_last_words");
}

struct SkillCase {
  WeaponCommonType weapon;
  CharactorState victim;
  float damage;
};

struct WeaponSkill : StopTest, testing::WithParamInterface<SkillCase> {};

TEST_P(WeaponSkill, WorksAsItsWeaponPromises) {
  Enter("PVE024");
  SendAway("warden");
  NPCOfflineView& warden = *People().at(0);
  warden.Numbers().def = 0;
  warden.Numbers().hp = warden.Numbers().maxHp = 1000;
  OffLineCharactorData& hero = Hero().Numbers();
  hero.weaponType = GetParam().weapon;
  hero.skillDmg = 20;
  hero.skillTrigger = 1;
  hero.crt = hero.def = 0;
  hero.hp = hero.maxHp = 1000;
  PutHero(warden.Position() - Vec3{1, 0, 0});
  RunSeconds(1);
  AimAt(warden.Position());
  const float breath = hero.vit;
  ui::Player::Press(Key::Mouse1);
  const Model& body = *warden.Owner().GetBelow<Model>();
  const auto isRed = [&] { return body.colour.g < 0.9f; };
  ASSERT_TRUE(RunUntil([&] { return warden.HpRate() < 1; }, 3));
  EXPECT_TRUE(RunUntil(isRed, 0.1)) << "nothing shows whom the blow has struck";
  RunSeconds(0.3);
  EXPECT_FALSE(isRed());
  EXPECT_EQ(1000 - warden.Numbers().hp, GetParam().damage);
  EXPECT_EQ(warden.m_AnimState->stateInfo.state, GetParam().victim);
  EXPECT_LE(hero.vit, breath - hero.useVit_AtkSKill);
  EXPECT_GT(hero.cd_AtkSkill, 0);
}

INSTANTIATE_TEST_SUITE_P(StopHud, WeaponSkill,
                         testing::Values(SkillCase{WeaponCommonType::Bat, CharactorState::Stun, 20},
                                         SkillCase{WeaponCommonType::Axe, CharactorState::LayDown_Forward, 20},
                                         SkillCase{WeaponCommonType::Knife, CharactorState::Hurt, 40}),
                         [](const auto& skill) { return std::string(EnumName(skill.param.weapon)); });

}  // namespace
}  // namespace game::offline
