#include <set>

#include "engine/input/Input.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Widgets.h"
#include "game/battle/hud/HudActions.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/offline/hero/BrickOffLineCtrl.h"
#include "game/offline/road/StopPlan.h"
#include "game/offline/scene/SceneTriggers.h"
#include "game/offline/units/NpcUnitFactory.h"
#include "game/scriptframe/ScriptManager.h"
#include "tests/support/StopTest.h"
#include "tests/support/engine/Shots.h"

namespace game::offline {
namespace {

using ui::Player;

struct StopStory : StopTest {
  static int Carried(ItemType type, int id) { return Hero().Numbers().CountInBag(type, id); }

  // Beat strikes at the enemy while it is within reach, as long as there is breath.
  bool Beat(Ref<NPCOfflineView> enemy) {
    const bool won = RunUntil(
        [&] {
          AimAt(enemy->Position());
          Input::FeedKey(Key::Mouse0, GroundDistance(enemy->Position(), Hero().Position()) < 1.9f);
          return enemy->IsDead();
        },
        30);
    Input::FeedKey(Key::Mouse0, false);
    RunSeconds(1);
    return won;
  }

  void Take(BoxCollectionUnit& box) {
    ASSERT_TRUE(Search(box)) << box.Owner().name;
    Player::Press(Key::Space);
  }
};

struct EveryStopStory : StopTest, testing::WithParamInterface<std::string> {};

TEST_P(EveryStopStory, TheHeroReachesEveryBoxAndDoorAndThenTheExit) {
  Enter(GetParam());
  SendAway();
  std::vector<Ref<Object>> boxes = OffLineScene::Current()->goods;
  ASSERT_GE(boxes.size(), 10u);
  const Vec3 car = Hero().Position();
  while (!boxes.empty()) {
    const auto distance = [](const Ref<Object>& box) { return Distance(box->Position(), Hero().Position()); };
    const auto next =
        std::min_element(boxes.begin(), boxes.end(), [&](auto& a, auto& b) { return distance(a) < distance(b); });
    const auto* box = (*next)->Get<BoxCollectionUnit>();
    EXPECT_GT(GroundDistance(box->Point(), car), 4) << box->Owner().name << " is in the way to the car";
    ASSERT_TRUE(WalkTo(box->Point(), [&] { return Contains(Hero().searchObjList, box); }))
        << box->Owner().name << " at " << box->Point().x << "," << box->Point().z;
    boxes.erase(next);
    if (boxes.size() % 5 == 0) KeepShot(fmt::format("{}-{}", GetParam(), boxes.size()));
  }
  for (SearchDoorObj* door : world.FindByName("Room")->GetAllBelow<SearchDoorObj>()) {
    ASSERT_TRUE(GoIn(*door));
    Player::Click("CloseBtn");
    ASSERT_TRUE(RunUntil([] { return Hero().Doing() == Behaviour::Idle; }));
  }
  ASSERT_FALSE(OffLineScene::Current()->IsClosed());
  EXPECT_TRUE(WalkTo(world.FindByName("Exit")->Position(), [] { return OffLineScene::Current()->IsClosed(); }));
  EXPECT_EQ(model::Dungeon().reason, OffLineScene::kLeftByExit);
}

TEST_P(EveryStopStory, NoCharacterReachesTheHeroAtTheCarOrStandsInAWall) {
  Enter(GetParam());
  const StopPlan stop(GetParam());
  for (int second = 0; second < 70; ++second) {
    RunSeconds(1, 2 * kStride);
    for (const NPCOfflineView* npc : People()) {
      const Int2 cell{RoundToInt(npc->Position().x), stop.Area().Depth() - 1 - RoundToInt(npc->Position().z)};
      ASSERT_FALSE(StopPlan::IsBlocked(stop.Underfoot(cell))) << npc->Owner().name << " in " << cell.x << "," << cell.y;
    }
  }
  EXPECT_EQ(Hero().Numbers().hp, Hero().Numbers().maxHp);
}

TEST_P(EveryStopStory, NoCharacterSticksAtACorner) {
  Enter(GetParam());
  SendAway();  // time stands still for them, so none would step aside
  const StopPlan stop(GetParam());
  const std::vector<Int2> cells = stop.CellsOf(".:=_-");
  const auto anyPlace = [&] { return stop.Place(cells[Random::Range(0, int(cells.size()))]); };
  auto& walker = Object::Create("Walker").Add<NavAgent>();
  walker.speed = 2.2f;
  for (int walk = 0; walk < 150; ++walk) {
    const Vec3 from = anyPlace(), to = from + (anyPlace() - from).Normalized() * 12;
    walker.Warp(from);
    if (!walker.SetDestination(to)) continue;
    for (int step = 0; walker.HasPath() && step < 3000; ++step) walker.Advance(float(kStride));
    ASSERT_FALSE(walker.HasPath()) << "at " << walker.NextPosition().x << "," << walker.NextPosition().z
                                   << " on the way to " << to.x << "," << to.z;
  }
}

// A car that stands askew is drawn in whole squares. A hero who runs along it must not be held up between two of them.
TEST_P(EveryStopStory, AHeroWhoRunsAslantAlongACarIsNotHeldUp) {
  Enter(GetParam());
  SendAway();
  const StopPlan stop(GetParam());
  const auto isCar = [&](Int2 cell) { return stop.Area().At(cell) == '#'; };
  for (const Int2 cell : stop.CellsOf(".,:=-_")) {
    for (const Int2 way : {Int2{-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
      if (!isCar(cell + way) || !isCar({cell.x + way.x, cell.y}) || !isCar({cell.x, cell.y + way.y})) continue;
      const Key keys[] = {way.x < 0 ? Key::A : Key::D, way.y < 0 ? Key::W : Key::S};
      PutHero(stop.Place(cell));
      const Vec3 start = Hero().Position();
      for (const Key key : keys) Player::Hold(key, true);
      RunSeconds(1.5);
      for (const Key key : keys) Player::Hold(key, false);
      EXPECT_GT(GroundDistance(Hero().Position(), start), 0.3f) << "in " << cell.x << "," << cell.y;
    }
  }
}

INSTANTIATE_TEST_SUITE_P(StopStory, EveryStopStory, testing::ValuesIn(StopTest::AllStops()),
                         [](const auto& stop) { return stop.param; });

TEST_F(StopStory, AWardenAttacksTheHeroAndDropsASackWhenBeaten) {
  Enter("PVE024");
  SendAway("warden");
  const Ref<NPCOfflineView> warden = People().at(0);
  ASSERT_TRUE(WalkTo(warden->Position(), [&] { return warden->battleData.target == &Hero(); }));
  EXPECT_GT(Distance(warden->Position(), Hero().Position()), 4);
  ASSERT_TRUE(RunUntil([] { return Hero().Numbers().hp < 100; }));
  KeepShot("fight");
  ASSERT_TRUE(Beat(warden));
  KeepShot("won");

  const Ref<BoxCollectionUnit> sack = &Box("DropBox");
  const SearchListData loot = sack->GetAllAndItem().at(0);
  Take(*sack);
  RunSeconds(10, kStride);
  EXPECT_EQ(Carried(loot.itemType, loot.itemId), loot.itemNum);
  EXPECT_FALSE(sack) << "it goes when it is empty";
  EXPECT_FALSE(warden);
}

TEST_F(StopStory, AWardenWhoIsOutrunGoesBackToThePostAndStillKeepsWatch) {
  Enter("PVE024");
  SendAway("warden");
  NPCOfflineView& warden = *People().at(0);
  const Vec3 post = warden.Position(), car = Hero().Position();
  for (int visit = 0; visit < 2; ++visit) {
    ASSERT_TRUE(WalkTo(post, [&] { return bool(warden.battleData.target); }));
    ASSERT_TRUE(WalkTo(car));
    ASSERT_TRUE(RunUntil([&] { return !warden.battleData.target; }, 30));
    EXPECT_LT(Distance(warden.Position(), post), 2);
  }
}

TEST_F(StopStory, AHeroWhoDiesWithAFullBagEndsTheStopOnceWithNothing) {
  Enter("PVE024");
  SendAway("foreman");
  ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Food, 1001, 2, false));
  PutHero(People().at(0)->Position() + Vec3{2, 0, 0});
  ASSERT_TRUE(RunUntil([] { return OffLineScene::Current()->IsClosed(); }, 60));
  EXPECT_TRUE(Hero().IsDead());
  OffLineScene::Current()->CloseScene(OffLineScene::kLeftByExit);
  EXPECT_EQ(model::Dungeon().reason, OffLineScene::kDied);
  EXPECT_TRUE(Hero().Numbers().finishItem.empty());

  RunSeconds(2);
  EXPECT_FALSE(Hero().IsDead()) << "a stop that stands alone begins again";
  EXPECT_EQ(People().size(), 5u);
}

TEST_F(StopStory, ABrickStunsFromAfar) {
  Enter("PVE024");
  SendAway("warden");
  ASSERT_TRUE(WalkTo(Box("Bricks").Point(), 1.3f));
  Player::Press(Key::E);
  ASSERT_TRUE(RunUntil([] { return Hero().Numbers().stoneNum == 1; }));

  NPCOfflineView& warden = *People().at(0);
  PutHero(warden.Position() - Vec3{8, 0, 0});
  RunSeconds(2);  // for the camera
  Player::Press(Key::Alpha5);
  AimAt(warden.Position());
  RunFrames();
  KeepShot("aim");
  Player::Press(Key::Mouse0);
  ASSERT_TRUE(RunUntil([&] { return warden.HpRate() < 1; }, 3));
  RunSeconds(1.5);
  EXPECT_EQ(warden.Doing(), Behaviour::Hurt) << "a blow's flinch would be over";
  EXPECT_EQ(Hero().Numbers().stoneNum, 0);
  EXPECT_TRUE(RunUntil([&] { return warden.Doing() == Behaviour::Move && warden.IsAfter(Hero()); }, 5));
}

TEST_F(StopStory, ABrickPassesEachCornerThatTheAimingLinePasses) {
  Enter("PVE023");
  SendAway();
  const Vec3 corner = StopPlan("PVE023").Place(Vec2{41.5f, 29.5f});  // of the maize, which stands north-east of it
  const Vec3 hero = corner + Vec3{-1.3f, 0, 0.3f};
  for (const float clearance : {0.15f, -0.15f}) {
    PutHero(hero);
    Hero().methodCtrl->GetBrick(&Box("Bricks"));
    RunSeconds(2);  // for the camera
    Player::Press(Key::Alpha5);
    AimAt(hero + (corner - Vec3{0, 0, clearance} - hero) * 3);
    RunFrames();
    KeepShot(clearance > 0 ? "aim_past_a_corner" : "aim_into_a_corner");
    Player::Press(Key::Mouse0);
    const auto brick = [&] { return world.FindByType<BrickOffLineCtrl>(); };
    ASSERT_TRUE(RunUntil([&] { return brick() && brick()->needDes; }, 5));
    EXPECT_EQ(GroundDistance(brick()->Owner().Position(), hero) > 5, clearance > 0);
  }
}

TEST_F(StopStory, ABandageHealsOnceAndDressingsFoundAtTheStopStayThere) {
  Enter("Forest_01");
  SendAway();
  const int bandage = PlayerOffLineMethodCtrl::BandageId();
  Take(Box("Medicine"));
  ASSERT_EQ(Carried(ItemType::Pills, bandage), 1);
  Hero().Numbers().hp = 20;
  for (int attempt = 0; attempt < 2; ++attempt) {
    Player::Press(Key::Alpha4);
    RunSeconds(3);
    EXPECT_EQ(Hero().Numbers().hp, 55);
    EXPECT_EQ(Carried(ItemType::Pills, bandage), 0);
  }

  Hero().Numbers().currItemBag = BagOf({{int(ItemType::Pills), bandage, 2}, {int(ItemType::Food), 1001, 3}});
  OffLineScene::Current()->CloseScene(OffLineScene::kLeftByExit);
  ASSERT_EQ(Hero().Numbers().finishItem.size(), 1u);
  EXPECT_EQ(Hero().Numbers().finishItem[0].itemID, 1001);
}

TEST_F(StopStory, TheSafeOpensOnlyToTheKeyAndWhatIsTooHeavyStaysInIt) {
  Enter("PVE024");
  SendAway();
  BoxCollectionUnit& safe = Box("Safe");
  EXPECT_FALSE(Search(safe));
  Take(Box("KeyCase"));
  ASSERT_EQ(Carried(ItemType::Tools, 1001), 1);

  Hero().Numbers().maxItemWeight = 0;
  Take(safe);
  EXPECT_EQ(Carried(ItemType::Tools, 1001), 0) << "a bag that is over its limit still gives things up";
  EXPECT_EQ(Carried(ItemType::Material_Chip, 2001), 0);
  Hero().Numbers().maxItemWeight = 50000;
  Take(safe);
  EXPECT_EQ(Carried(ItemType::Material_Chip, 2001), 2);
}

TEST_F(StopStory, TheTraderAsksForHisKeyUntilTheSafeIsOpen) {
  for (const bool knowsHim : {true, false}) {
    Enter("PVE024");
    scriptframe::ScriptManager::Instance().GetLuaEnv()->Evaluate(R"(start(require("Road.LostKey").Await))");
    SendAway("trader");
    const NPCOfflineView& trader = *People().at(0);
    const auto says = [&](const char* line) {
      PutHero(trader.Position() - Vec3{0, 0, 8});
      RunSeconds(0.5);
      PutHero(trader.Position() - Vec3{0, 0, 2});
      return RunUntil([&] { return Player::Sees(line); }, 6);
    };
    if (knowsHim) {
      EXPECT_TRUE(says("Lost my key...")) << "beside the free sample";
      RunSeconds(6);
      EXPECT_TRUE(says("Lost my key..."));
    }
    ASSERT_TRUE(ItemUtil::SetItem(&Hero(), ItemType::Tools, 1001, 1, false));
    PutHero(Box("Safe").Point() + Vec3{1.5f, 0, 0});
    Take(Box("Safe"));
    EXPECT_EQ(says("A free sample!"), !knowsHim);
    EXPECT_FALSE(RunUntil([] { return Player::Sees("Lost my key..."); }, 6));
    EXPECT_FALSE(says("Lost my key..."));
  }
}

TEST_F(StopStory, AHouseIsSearchedAndLeftByOneKey) {
  Enter("PVE021");
  SendAway();
  Hero().Numbers().maxItemWeight = 50000;
  ASSERT_TRUE(GoIn(*world.FindByType<SearchDoorObj>()));
  RunSeconds(0.1);
  EXPECT_TRUE(Player::Sees("to search in turn"));
  Player::Press(Key::E);
  EXPECT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::RoleItemListPanel); }, 20))
      << "the key that leads to a container also looks into it";
  bool heardThatItIsAll = false;
  for (int presses = 0; presses < 60 && UIWindows::IsVisible(WindowID::HouseMapPanel); ++presses) {
    Player::Press(Key::E);
    RunSeconds(1);
    heardThatItIsAll |= Player::Sees("Nothing is left to search here.");
  }
  EXPECT_TRUE(heardThatItIsAll);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::HouseMapPanel));
  EXPECT_GT(Hero().Numbers().currItemWeight, 0);
}

TEST_F(StopStory, EachHouseOfTheVillageIsShownBehindItsOwnMap) {
  Enter("PVE022");
  SendAway();
  Object& doors = world.FindByType<PVESearchDoorRandomCtrller>()->Owner();
  for (const auto& [door, picture] : {std::pair{1, "9003-house2"}, {3, "9003-house4"}}) {
    doors.Child(door).SetActive(true);
    SearchDoorObj& house = *doors.Child(door).Get<SearchDoorObj>();
    PutHero(house.exitPos->Position());
    ASSERT_TRUE(GoIn(house));
    EXPECT_EQ(Player::Find("HouseMapsPanel/Place")->Get<ui::Image>()->GetSprite()->name, picture);
    KeepShot(fmt::format("house_{}", door));
    Player::Click("CloseBtn");
    ASSERT_TRUE(RunUntil([] { return !UIWindows::IsVisible(WindowID::HouseMapPanel); }, 20));
  }
}

TEST_F(StopStory, WhatIsLeftInAHouseIsStillThereWhenTheHeroComesBack) {
  Enter("PVE021");
  SendAway();
  Hero().Numbers().maxItemWeight = 0;
  SearchDoorObj& door = *world.FindByType<SearchDoorObj>();
  const auto lookIntoAll = [&] {
    int looks = 0;
    bool wasOpen = false;
    std::string told;
    for (int presses = 0; presses < 90 && UIWindows::IsVisible(WindowID::HouseMapPanel); ++presses) {
      if (Player::Sees("All searched. What is amber still holds something.")) told = "something is left";
      if (Player::Sees("Nothing is left to search here.")) told = "nothing is left";
      const bool isOpen = UIWindows::IsVisible(WindowID::RoleItemListPanel);
      looks += isOpen && !wasOpen;
      wasOpen = isOpen;
      Player::Press(isOpen ? Key::Escape : Key::E);
      RunSeconds(1);
    }
    return std::pair(looks, told);
  };
  ASSERT_TRUE(GoIn(door));
  const auto [looks, told] = lookIntoAll();
  EXPECT_EQ(looks, int(door.houseData->buttons->wayButtons.size()));
  EXPECT_EQ(told, "something is left");

  ASSERT_TRUE(GoIn(door));
  EXPECT_TRUE(Player::Sees("to search in turn"));
  EXPECT_GT(lookIntoAll().first, 0);
}

TEST_F(StopStory, AHouseThatWasLootedIsEmptyTheSecondTime) {
  Enter("PVE021");
  SendAway();
  SearchDoorObj& door = *world.FindByType<SearchDoorObj>();
  PutHero(door.exitPos->Position());
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("Go in"));
  ASSERT_TRUE(GoIn(door));
  const auto& containers = door.houseData->buttons->wayButtons;
  ASSERT_GE(containers.size(), 2u);
  for (const Ref<HouseMapWayButton>& container : containers) {
    container->Owner().name = fmt::format("Container{}", container->Owner().SiblingIndex());
    const std::string path = container->Owner().name + "/";
    Player::Click(path + "SelectBtn");
    RunFrames(2);
    EXPECT_EQ(Player::CanPress("HouseMapsPanel/CloseBtn"), door.houseData->playerIcon->stopMove);
    ASSERT_TRUE(RunUntil([&] { return door.houseData->playerIcon->stopMove; }, 20));
    RunSeconds(0.2);
    Player::Click(path + "CollectBtn");
    ASSERT_TRUE(container->unit->isCollect);
    RunSeconds(0.2);
    KeepShot("house_search");
    const auto areaOf = [](const std::string& part) { return ui::Rectangle::Of(*Player::Find(part)).ScreenArea(); };
    const ui::Area bar = areaOf("CollectBar");
    EXPECT_TRUE(bar.Within(areaOf("PlayerIcon")).IsEmpty()) << "the hero's face is hidden";
    EXPECT_TRUE(bar.Within(areaOf(path + "CollectBtn")).IsEmpty()) << "the container is hidden";
    ASSERT_TRUE(RunUntil([&] { return !container->unit->isCollect; }));
    RunSeconds(0.3);
    KeepShot("house_list");
    Player::Press(Key::Space);
    RunFrames();
    const bool isEmpty = container->unit->GetAllAndItem().empty();  // then its list has closed already
    RunSeconds(0.5);
    KeepShot("house_taken");
    EXPECT_TRUE(areaOf("'Picked up'").Within(areaOf(door.houseData->Owner().name)).IsEmpty()) << "it hides a room";
    if (!isEmpty && container != containers.back()) Player::Click("XBtn");
  }
  EXPECT_GT(Hero().Numbers().currItemWeight, 0);
  Player::Click("CloseBtn");  // the last list may stay open
  ASSERT_TRUE(RunUntil([] { return !UIWindows::IsVisible(WindowID::HouseMapPanel); }, 20));
  EXPECT_LT(Distance(Hero().Position(), door.exitPos->Position()), 0.3f);

  RunSeconds(0.5);
  KeepShot("house_empty");
  EXPECT_TRUE(Player::Sees("Searched"));
  ASSERT_TRUE(GoIn(door));
  EXPECT_TRUE(containers.front()->unit->GetAllAndItem().empty());
}

TEST_F(StopStory, TheWayBackLeadsRoundAGuardWhoHasNotNoticedTheHero) {
  Enter("Forest_01");
  const Vec3 post{30, 0, 14}, beyondGuard{38, 0, 14};
  NPCOfflineView& guard = *People().at(0);
  SendAway(guard.Owner().name);
  guard.m_Agent->Warp(post);
  PutHero(beyondGuard);
  HudActions::Current().FindWayOut();
  bool isNoticed = false;
  const auto isBack = [&] {
    guard.m_Agent->Warp(post);
    isNoticed |= guard.IsAfter(Hero());
    return Hero().isAtCar;
  };
  EXPECT_TRUE(RunUntil(isBack, 60));
  EXPECT_FALSE(isNoticed);
  EXPECT_TRUE(RunUntil([] { return Player::Sees("The car is right here."); }, 10));
}

TEST_F(StopStory, TheWayOutLeadsUpToTheExitFromWhereverItBeginsAndOntoItWhenAskedForAgain) {
  const std::optional<Vec3> begin;
  for (const auto& fromExit : {begin, {{8, 0, -2}}, {{-2, 0, 7}}, {{20, 0, 8}}, {{-5, 0, 0}}, {{4, 0, 2}}}) {
    RestartWorld();
    Enter("PVE024");
    SendAway();
    const Vec3 exit = world.FindByType<PlayerExitTrigger>()->Owner().Position();
    if (fromExit) PutHero(exit + *fromExit);
    RunSeconds(0.5);
    HudActions::Current().FindWayOut();
    EXPECT_TRUE(RunUntil([] { return Player::Sees("The car is right here."); }, 20)) << Hero().Position().x;
    RunSeconds(3);
    EXPECT_LT(GroundDistance(Hero().Position(), exit), 3.6f);
    EXPECT_FALSE(OffLineScene::Current()->IsClosed());
    HudActions::Current().FindWayOut();
    EXPECT_TRUE(RunUntil([] { return OffLineScene::Current()->IsClosed(); }, 3));
  }
}

TEST_F(StopStory, AHuntedHeroIsAskedBeforeTheExitUnlessNothingIsLeftOrThePlayerStepsOntoIt) {
  for (const auto& [isLed, isSearched] : {std::pair(true, false), {true, true}, {false, false}}) {
    RestartWorld();
    Enter("PVE024");
    SendAway();
    if (isSearched)
      for (const Ref<Object>& box : OffLineScene::Current()->goods) Destroy(box.Get());
    const Vec3 exit = world.FindByType<PlayerExitTrigger>()->Owner().Position();
    PutHero(exit + Vec3{8, 0, -2});
    AddChaser();
    if (isLed)
      HudActions::Current().FindWayOut();
    else
      PutHero(exit);
    if (isLed && !isSearched) {
      ASSERT_TRUE(RunUntil([] { return Player::Sees("It is not safe here."); }, 10));
      RunSeconds(0.5);
      KeepShot("stop_leave_chased");
      EXPECT_FALSE(OffLineScene::Current()->IsClosed());
      Player::Click("TrueOrFalsePanel/'Drive off'");
    }
    EXPECT_TRUE(RunUntil([] { return OffLineScene::Current()->IsClosed(); }, 10));
  }
}

TEST_F(StopStory, AChaserWaitsBeforeTheHouseThatTheHeroIsIn) {
  for (const auto& [stop, kind] : {std::pair{"PVE021", "cone"}, {"PVE023", "traveller"}}) {
    RestartWorld();
    Enter(stop);
    SendAway(kind);
    SearchDoorObj& door = *world.FindByType<SearchDoorObj>();
    PutHero(door.exitPos->Position());
    NPCOfflineView& npc = *People().at(0);
    npc.m_Agent->Warp(door.exitPos->Position() - Vec3{3, 0, 2});
    if (const auto& escort = npc.normalModel->followInfo) escort->UIEventTrigger();
    ASSERT_TRUE(GoIn(door));
    RunSeconds(3, kStride);
    for (int look = 0; look < 10; ++look) {
      RunSeconds(0.3, kStride);
      EXPECT_EQ(npc.m_AnimState->stateInfo.state, CharactorState::Idle_Normal) << kind;
      EXPECT_LT(GroundDistance(npc.Position(), door.exitPos->Position()), 2) << kind;
    }
  }
}

TEST_F(StopStory, AGuardWhoHasWaitedLongBeforeAHouseGoesHome) {
  Enter("PVE021");
  SendAway("cone");
  NPCOfflineView& guard = *People().at(0);
  SearchDoorObj& door = *world.FindByType<SearchDoorObj>();
  PutHero(door.exitPos->Position());
  guard.m_Agent->Warp(door.exitPos->Position() - Vec3{3, 0, 2});
  guard.battleData.originalPos = door.exitPos->Position() - Vec3{3, 0, 0};  // so near that the hero stays in sight
  ASSERT_TRUE(RunUntil([&] { return guard.IsAfter(Hero()); }, 3));
  ASSERT_TRUE(GoIn(door));
  ASSERT_TRUE(RunUntil([&] { return !guard.IsAfter(Hero()); }, 20));
  for (int look = 0; look < 10; ++look) {
    RunSeconds(0.5, kStride);
    EXPECT_FALSE(guard.IsAfter(Hero()));
  }
}

TEST_F(StopStory, TheTravellerFollowsTheHeroOutOfTheMaizeLeavesAHamperAndThanks) {
  Enter("PVE023");
  scriptframe::ScriptManager::Instance().GetLuaEnv()->Evaluate(R"(require("Road.Thanks").Start())");
  SendAway("traveller");
  NPCOfflineView& traveller = *People().at(0);
  ASSERT_TRUE(WalkTo(traveller.Position(), 2));
  KeepShot("traveller");
  Player::Press(Key::E);
  const Vec3 goal = world.FindByName("Goal")->Position();
  bool asksAgain = false;
  ASSERT_TRUE(WalkTo(goal, [&] {
    asksAgain |= Player::Sees("Lead me out?");
    return GroundDistance(Hero().Position(), goal) < 0.5f;
  }));
  EXPECT_FALSE(asksAgain);
  EXPECT_TRUE(Player::Sees("Lead him to the amber frame."));
  ASSERT_TRUE(RunUntil([&] { return !traveller.normalModel->followInfo->followState; }, 30));
  RunFrames();
  EXPECT_FALSE(Player::Sees("Lead him to the amber frame."));
  EXPECT_TRUE(RunUntil([] { return Player::Sees("Have my hamper."); }, 5));
  const auto thanks = [] {
    return std::ranges::any_of(std::array{"Thank you. The", "So kind! I had", "Do come to tea"}, Player::Sees);
  };
  EXPECT_TRUE(RunUntil(thanks, 5));
  KeepShot("thanks");
  Take(Box("Gift"));
  EXPECT_EQ(Carried(ItemType::Water, 1001), 2);
}

TEST_F(StopStory, AHeroWhoTurnsRoundWalksThroughWhoeverFollows) {
  Enter("PVE023");
  SendAway("traveller");
  const NPCOfflineView& follower = *People().at(0);
  const Vec3 place = follower.Position();
  PutHero(place + Vec3{1.4f, 0, 0});
  for (const bool follows : {false, true}) {
    if (follows) follower.normalModel->followInfo->UIEventTrigger();
    Player::Hold(Key::A, true);
    RunSeconds(0.8);
    Player::Hold(Key::A, false);
    EXPECT_EQ(Hero().Position().x < place.x - 0.5f, follows);
  }
  EXPECT_NEAR(Hero().Position().z, place.z, 0.05f);
}

TEST_F(StopStory, TheLooterStartsAtTheWireAndDropsASackWithTheLoot) {
  Enter("PVE021");
  SendAway("looter");
  const Ref<NPCOfflineView> looter = People().at(0);
  RunSeconds(20, kStride);
  EXPECT_FALSE(looter->normalModel->patrolInfo->startFirstPatorl);
  ASSERT_TRUE(WalkTo(looter->Position(), 2));
  RunSeconds(40, kStride);
  const std::vector<SearchListData> haul = loot::Remaining(*looter->normalModel->searchInfo->Content());
  ASSERT_GE(haul.size(), 2u);

  looter->BeHurt(&Hero(), 1000, {}, false);
  EXPECT_EQ(Box("DropBox").GetAllAndItem().size(), haul.size());
}

TEST_F(StopStory, TheQueueWakesInWavesAndTheFallenComeBackAsNew) {
  Enter("PVE025");
  for (NPCOfflineView* npc : People()) Destroy(&npc->Owner());
  const auto& waves = *world.FindByType<NpcUnitFactoryConfigData>();
  const Vec3 car = Hero().Position();
  RunSeconds(10, kStride);
  EXPECT_EQ(waves.bornNum, 0);
  ASSERT_TRUE(WalkTo(world.FindByName("Wire")->Position(), [&] { return waves.bornOrder; }));
  PutHero(car);
  RunSeconds(25, kStride);
  ASSERT_EQ(People().size(), 3u) << "no more may be alive";

  for (NPCOfflineView* npc : People()) npc->BeHurt(&Hero(), 1000, {}, false);
  RunSeconds(30, kStride);
  EXPECT_EQ(waves.bornNum, 6);
  ASSERT_EQ(People().size(), 3u);
  for (NPCOfflineView* npc : People()) {
    EXPECT_EQ(npc->Numbers().hp, npc->Numbers().maxHp);
    EXPECT_GT(Distance(npc->Position(), waves.Owner().Position()), 3) << "it is on its round";
  }
}

TEST_F(StopStory, MonstersAndRaidersFightEachOther) {
  Enter("PVE026");
  RunSeconds(39, 2 * kStride);
  EXPECT_TRUE(People("brute").empty());
  std::set<int> hurtCamps;
  const auto bothSidesBleed = [&] {
    for (NPCOfflineView* npc : People())
      if (npc->HpRate() < 1) hurtCamps.insert(npc->Numbers().campValue);
    return hurtCamps.contains(3000) && hurtCamps.contains(-3000);
  };
  EXPECT_TRUE(RunUntil(bothSidesBleed, 60));
}

TEST_F(StopStory, TenMinutesOfRandomKeysLeaveTheHeroFreeToGo) {
  constexpr Key kKeys[] = {Key::W,      Key::A,      Key::S,      Key::D,         Key::E,
                           Key::E,      Key::Space,  Key::Alpha4, Key::LeftShift, Key::LeftControl,
                           Key::Alpha5, Key::Mouse0, Key::Mouse1};
  Enter("PVE022");
  const StopPlan stop("PVE022");
  Destroy(world.FindByName("Exit"));
  std::vector<Ref<Object>> sights = OffLineScene::Current()->goods;
  for (const SearchDoorObj* door : world.FindByName("Room")->GetAllBelow<SearchDoorObj>())
    sights.insert(sights.end(), 4, &door->Owner());
  int secondsIndoors = 0;
  for (int second = 0; second < 600; ++second) {
    Hero().Numbers().hp = 100;
    const Ref<Object> sight = sights[Random::Range(0, int(sights.size()))];
    const bool indoors = bool(Hero().Wishes().door_currEnter);
    if (second % 10 == 0 && !indoors && sight) PutHero(sight->Position() - Vec3{0, 0, 0.8f});
    const bool onlyTouches = second % 30 < 4;  // otherwise no door would get its two seconds
    for (const Key key : kKeys) Input::FeedKey(key, (!onlyTouches || key == Key::E) && Random::Range(0, 3) == 0);
    Input::FeedPointer({Random::Range(0.f, 1280.f), Random::Range(0.f, 720.f)});
    RunSeconds(1, 2 * kStride);

    const Vec3 place = Hero().Position();
    const Int2 cell{RoundToInt(place.x), stop.Area().Depth() - 1 - RoundToInt(place.z)};
    if (!Hero().Wishes().door_currEnter) {
      ASSERT_FALSE(StopPlan::IsBlocked(stop.Area().At(cell))) << "in " << cell.x << "," << cell.y << " at " << second;
    } else if (++secondsIndoors % 8 == 0) {
      Input::FeedReleaseOfAll();
      RunSeconds(10, 2 * kStride);
      if (Hero().Wishes().door_currEnter) Player::Click("CloseBtn");
      ASSERT_TRUE(RunUntil([] { return !Hero().Wishes().door_currEnter; }, 20)) << "shut in at " << second;
    }
  }
  EXPECT_GT(secondsIndoors, 0);
  Input::FeedReleaseOfAll();
  UIWindows::CloseWindow(WindowID::HouseMapPanel);
  SendAway();
  EXPECT_TRUE(WalkTo(stop.PlaceOf('@')));
}

}  // namespace
}  // namespace game::offline
