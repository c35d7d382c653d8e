// The board while it is open: it keeps what is chosen, and offers nothing that would be refused.
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/visuals/Image.h"
#include "game/core/MatchPlaces.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/outings/launcher/RedarPanelView.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

struct BoardTest : MotelTest {
  static constexpr int kWren = 1002;

  void Open(const std::string& mission) {
    ui::Player::Click("OuterTaskBtn");
    RunSeconds(0.5);
    ui::Player::Click("'" + mission + "'");
    RunSeconds(0.5);
  }

  void LetTheServerSpeak() {
    UIWindows::Outdate();
    RunSeconds(0.3);
  }

  static BuildingNet& CarBuilding() { return *Building(BuildType::Car); }
  static RedarPanelCtrl& Board() {
    return *dynamic_cast<RedarPanelView&>(*UIWindows::Loaded(WindowID::RedarPanel)).ctrl;
  }
};

TEST_F(BoardTest, TheChosenMissionHeroAndArmsStayWhileTheyCan) {
  const auto missions = [] { return World::Current().FindAllByType<MarchTaskItem>().size(); };
  Open("The picnic place");
  ui::Player::Click("'Wren'");
  RunSeconds(0.3);
  ui::Player::Click("'A drive'");
  RunSeconds(0.3);
  ASSERT_EQ(Board().sRId, kWren);
  Board().OffEquip(WeaponFactoryItemType::Weapon);

  const size_t few = missions();
  const auto tower = model::Buildings().GetSignalTower();
  tower->buildingLvID = tower->Level()->NextBuildingLvID;
  LetTheServerSpeak();
  EXPECT_GT(missions(), few);
  EXPECT_EQ(Board().m_marchMission->MarchName, "A drive");
  EXPECT_EQ(Board().sRId, kWren);
  EXPECT_EQ(Board().chooseArmDic[WeaponFactoryItemType::Weapon], "");
  KeepShot("Board_kept");

  model::Heroes().Find(kWren)->currNpcState = NpcAiState::Treat;
  LetTheServerSpeak();
  EXPECT_EQ(Board().m_marchMission->MarchName, "A drive");
  EXPECT_NE(Board().sRId, kWren);
  EXPECT_NE(Board().sRId, 0);

  for (const auto& [id, hero] : model::Heroes().allHeroNet) hero->currNpcState = NpcAiState::Treat;
  LetTheServerSpeak();
  EXPECT_EQ(Board().sRId, 0);
  const kit::Node traveller = kit::Node(ui::Player::Find("RedarPanel"))["Hero_n"];
  const auto& picture = traveller.As<ui::Image>();
  EXPECT_FALSE(picture.IsEnabled()) << "nobody goes";
  EXPECT_FALSE(ui::Player::CanPress("GoBtn"));
  model::Heroes().Find(kWren)->currNpcState = NpcAiState::Think;
  LetTheServerSpeak();
  EXPECT_EQ(Board().sRId, kWren);
  EXPECT_TRUE(picture.IsEnabled());
  EXPECT_TRUE(ui::Player::CanPress("GoBtn"));
}

TEST_F(BoardTest, OffersTheBestGearWhereThereIsSome) {
  Open("The picnic place");
  EXPECT_FALSE(ui::Player::CanPress("MaxBtn"));
  EXPECT_TRUE(ui::Player::Sees("no weapon to take along. Build a weapon works"));
  Conjure(BuildType::WeaponFactory, kOpenGround);
  LetTheServerSpeak();
  EXPECT_TRUE(ui::Player::Sees("no weapon to take along. The weapon works makes one"));
  constexpr auto kWeapon = ArmWeaponType::Weapon;
  model::Arms().armDataDic[kWeapon].Add(
      "bat", {.armGUID = "bat", .armType = kWeapon, .armID = 1001, .armCurrHp = 5, .armRare = ArmRareType::Blue});
  LetTheServerSpeak();
  EXPECT_FALSE(ui::Player::Sees("no weapon to take along"));
  ui::Player::Click("MaxBtn");
  EXPECT_EQ(Board().chooseArmDic[WeaponFactoryItemType::Weapon], "bat");
  EXPECT_FALSE(ui::Player::CanPress("MaxBtn")) << "the best is on already";
  Board().OffEquip(WeaponFactoryItemType::Weapon);
  EXPECT_TRUE(ui::Player::CanPress("MaxBtn"));
}

TEST_F(BoardTest, AmongAHundredArmsItsListShowsTheChosenOne) {
  constexpr auto kWeapon = ArmWeaponType::Weapon;
  for (int i = 0; i < 100; ++i) {
    const std::string guid = fmt::format("bat {}", i);
    model::Arms().armDataDic[kWeapon].Add(guid, {.armGUID = guid,
                                                 .armType = kWeapon,
                                                 .armID = 1001,
                                                 .armCurrHp = i,
                                                 .armRare = ArmRareType::Blue,
                                                 .armValue1 = float(i)});
  }
  Open("The picnic place");
  Board().ChangeEquip(WeaponFactoryItemType::Weapon, "bat 50", 1);
  ui::Player::Click("SetWeaponBtn");
  RunSeconds(0.5);
  KeepShot("Board_hundred_arms");
  ui::Player::Click("'50/12'");  // if that row were not in sight, the click would hit something else
  EXPECT_EQ(Board().chooseArmDic[WeaponFactoryItemType::Weapon], "");
}

TEST_F(BoardTest, AHeroCanCarryWhatThePackMuleEmblemAdds) {
  constexpr int kTwoKilos = 18002;
  model::Emblems().emblemDic[kWren].Set(EmblemType::PvP_Bag, kTwoKilos);
  Open("The picnic place");
  EXPECT_EQ(ui::Player::Read("'Wren'/txt_Load"), "22 kg");
}

TEST_F(BoardTest, OpensWhereTheChosenMissionIsInSight) {
  Open("The picnic place");
  auto& list = *World::Current().FindByType<MarchTaskItem>()->Owner().GetAbove<ui::ScrollView>();
  const auto position = [&list] { return list.NormalizedPosition().y; };
  const float top = position();
  list.SetNormalizedPosition({0, 1 - top});
  ASSERT_NE(position(), top);
  ui::Player::Press(Key::Escape);
  RunSeconds(0.5);
  ui::Player::Click("OuterTaskBtn");
  RunSeconds(0.5);
  EXPECT_EQ(position(), top);
}

TEST_F(BoardTest, EachPlaceOfMatchesIsAskedForWithAsManyPlayersAsItHolds) {
  Open("A drive");
  for (const MatchPlace& place : kMatchPlaces) {
    model::Relay().targetGSID = place.scene;
    EXPECT_EQ(Board().PlayerCount(), place.spawns) << int(place.scene);
  }
}

TEST_F(BoardTest, SaysHowLongItIsStillTimeToSetOut) {
  Open("The picnic place");
  EXPECT_FALSE(ui::Player::Sees("too late"));
  model::Player().currTime = ConfigExtensions::Value<int>(Config::PVEOutLatestTime) - 90;
  LetTheServerSpeak();
  EXPECT_TRUE(ui::Player::CanPress("GoBtn"));
  EXPECT_TRUE(ui::Player::Sees("too late"));
  KeepShot("Board_soon_too_late");
}

struct Hindrance {
  const char *name, *mission, *words;
  void (*arises)();
};

struct HinderedBoard : BoardTest, testing::WithParamInterface<Hindrance> {};

TEST_P(HinderedBoard, GreysItsButtonAndSaysWhy) {
  const Hindrance& hindrance = GetParam();
  Open(hindrance.mission);
  ASSERT_TRUE(ui::Player::CanPress("GoBtn"));
  hindrance.arises();
  LetTheServerSpeak();
  EXPECT_FALSE(ui::Player::CanPress("GoBtn"));
  EXPECT_TRUE(ui::Player::Sees(hindrance.words));
  KeepShot(std::string("Board_") + hindrance.name);
}

void SetPetrol(float litres, int allowance) {
  model::Player().gas = litres;
  model::Player().gasState = allowance;
}

const Hindrance kHindrances[] = {
    {"Wreck", "A drive", "a wreck", [] { BoardTest::CarBuilding().status = int(BuildState::Broken); }},
    {"PetrolAndNoCan", "A drive", "needs 10 petrol, and there is 3.0. The next can comes in the morning",
     [] { SetPetrol(3, 0); }},
    {"Petrol", "A drive", "needs 10 petrol, and there is 3.0. Press Petrol for the day's can",
     [] { SetPetrol(3, PlayerInfo::kGasBonusHeld | PlayerInfo::kGasOfDayOpen); }},
    {"Dusk", "The picnic place", "Too late", [] { model::Player().currTime = model::Player().endTime - 30; }},
    {"Fuel", "The island", "Not enough fuel",
     [] { model::Player().currAssestsData.Set(IdentityValueType::Energy, 9); }},
    {"Visits", "Last petrol", "enough for today",
     [] {
       model::Missions().AddMissionCount({9002, 2});
     }},
};

INSTANTIATE_TEST_SUITE_P(At, HinderedBoard, testing::ValuesIn(kHindrances),
                         [](const auto& hindrance) { return hindrance.param.name; });

}  // namespace
}  // namespace game
