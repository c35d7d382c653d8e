#include <gmock/gmock.h>

#include "game/base/construction/Construct_Model.h"
#include "game/base/goal/GoalStep.h"
#include "game/base/hud/MainPanelView.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildStore.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class MainScreenTest : public MotelTest {
 protected:
  MainScreenTest() { Motel().npcMgr->NpcToSleep(); }  // otherwise a hero nearby would offer to talk

  static MainPanelView& Hud() { return dynamic_cast<MainPanelView&>(*UIWindows::Loaded(WindowID::MainPanel)); }
  static float FillOf(const char* bar) { return Hud().GetGOComponent<ui::Image>(bar)->Fill(); }
};

TEST_F(MainScreenTest, TheClockTellsWhatIsLeftAndMovesInTwentiethsWhateverTheDaysLength) {
  const struct {
    int gone, length;
    float fill;
    const char *digits, *until, *left;
  } cases[] = {{0, 2500, 0.05f, "00:00", "Night in", "41:40"},  {249, 2500, 0.05f, "04:09", "Night in", "37:31"},
               {250, 2500, 0.1f, "04:10", "Night in", "37:30"}, {2500, 2500, 1, "41:40", "Night falls", "0:00"},
               {9999, 2500, 1, "41:40", "Night falls", "0:00"}, {5, 0, 0.05f, "00:05", "Night in", "0:00"},
               {19, 19, 0.05f, "00:19", "Night falls", "0:00"}};
  for (const auto& time : cases) {
    model::Player().currTime = time.gone;
    model::Player().endTime = time.length;
    Hud().UpdateTime();
    EXPECT_FLOAT_EQ(FillOf("oclockImage"), time.fill) << time.gone << " of " << time.length;
    EXPECT_EQ(Player::Read("txt_Oclock"), time.digits);
    EXPECT_EQ(Player::Read("txt_Until"), time.until);
    EXPECT_EQ(Player::Read("txt_TimeLeft"), time.left);
  }
}

TEST_F(MainScreenTest, ShortagesShowAndPassAtTheirThresholds) {
  PlayerInfo& player = model::Player();
  const auto money = [] { return Hud().GetGOComponent<ui::Text>("MoneyVal")->color; };
  const Color solvent = money();
  for (const bool isShort : {true, false}) {
    player.gas = isShort ? 9.5f : 10;
    player.currAssestsData.Set(IdentityValueType::PB, isShort ? -1 : 0);
    player.currHopeValue = isShort ? 0 : 2;
    MsgCenter::SendMsgEasy(UIMainPanel::UpdateAccountRelate);
    RunSeconds(1.1, 0.1);
    EXPECT_EQ(Player::Read("GasVal"), isShort ? "<color=#FF4444FF>9.5</color>" : "10.0");
    EXPECT_EQ(money() != solvent, isShort);
    EXPECT_EQ(Player::Find("StarvWarning") != nullptr, isShort);
  }

  BuildingNet& door = *Building(BuildType::DefenseDoor);
  const std::pair<int, const char*> kColours[] = {{60, "00FF00"}, {59, "FFFF00"}, {19, "FF0000"}, {20, "FFFF00"}};
  for (const auto& [percent, colour] : kColours) {
    door.curHp = door.MaxHP() * percent / 100;
    RunSeconds(1.1, 0.1);
    EXPECT_EQ(Player::Read("txt_Safe"), fmt::format("<color=#{}FF>{}%</color>", colour, percent));
    EXPECT_EQ(Player::Find("GateWarning") != nullptr, percent < 20) << percent;
  }
}

TEST_F(MainScreenTest, TheGaugesCountTheGuestsAndWhatTheTowerNeeds) {
  PlayerInfo& player = model::Player();
  player.guestInfo.clear();  // removes the guests that the server has sent
  for (const GuestNet& guest : {GuestNet{"a", 1, 0}, {"b", 1, 0}, {"a", 1, 0}, {"c", 1, 0}, {"b", 1, 1}})
    player.UpdateGuest(guest);
  RunSeconds(1.1, 0.1);
  EXPECT_THAT(Player::Read("txt_GuestNumInfo"), testing::StartsWith("2/"));

  const int needed = BuildCI::LevelOf(*Building(BuildType::SignalTower))->NeedBuildPoint;
  player.hungerLeftTime = 24 * 3600;
  for (const auto& [points, shown] : {std::pair{0, "0%"}, {needed - 1, "9"}, {needed * 2, "100%"}}) {
    player.propBuild = points;
    MsgCenter::SendMsgEasy(UIMainPanel::UpdateBuildAndHope);
    EXPECT_THAT(Player::Read("txt_BuildValue"), testing::StartsWith(shown));
    EXPECT_EQ(Player::Find("LevelupTip") != nullptr, points >= needed);
    EXPECT_EQ(Player::Read("txt_Starve"), "50%");
  }
}

TEST_F(MainScreenTest, ScoreAndRenownAreThereFromTheFirstOnesOn) {
  const auto counters = [](int score, int renown) {
    model::Player().currAssestsData.Set(IdentityValueType::Score, score);
    model::Player().currAssestsData.Set(IdentityValueType::Renown, renown);
    MsgCenter::SendMsgEasy(UIMainPanel::UpdateAccountRelate);
    return std::pair(Player::Find("ScoreBtn") != nullptr, Player::Find("HonourBtn") != nullptr);
  };
  EXPECT_EQ(counters(0, 0), std::pair(false, false));
  EXPECT_EQ(counters(0, 3), std::pair(false, true));
  EXPECT_EQ(counters(5, 0), std::pair(true, true));
  EXPECT_EQ(counters(0, 0), std::pair(true, true)) << "the player has spent them";
}

TEST_F(MainScreenTest, EveryFigureExplainsItself) {
  for (const auto earned : {IdentityValueType::Score, IdentityValueType::Renown})
    model::Player().currAssestsData.Set(earned, 1);
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateAccountRelate);
  const std::pair<const char*, const char*> kTaps[] = {
      {"OclickBtn", "The day's clock"}, {"MoneyBtn", "Guests pay in it"},  {"EnergyBtn", "Asleep, tonight takes"},
      {"WaterBtn", "Work is thirsty"},  {"FoodBtn", "Supper tonight"},     {"ScoreBtn", "Earned out there"},
      {"HonourBtn", "other motels"},    {"HopeValue", "Hope bonus: 1.00"}, {"BuildValue", "adds build points"},
      {"Safe", "The sounder the door"}};
  for (const auto& [widget, words] : kTaps) {
    Player::Click(widget);
    EXPECT_TRUE(Player::Sees(words)) << widget;
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  }
}

TEST_F(MainScreenTest, TheDoorsAlarmShowsTheWayToItUntilItIsMended) {
  BuildingNet& door = *Building(BuildType::DefenseDoor);
  const auto isLedToDoor = [&] { return NextStep().building.get() == &door; };
  door.curHp = 1;
  RunSeconds(1.1, 0.1);
  EXPECT_FALSE(isLedToDoor());
  Player::Click("GateWarning");
  EXPECT_TRUE(isLedToDoor());
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  RunSeconds(2, 0.1);
  EXPECT_TRUE(isLedToDoor());
  KeepShot("way_to_door");
  door.curHp = door.MaxHP();
  RunSeconds(1.1, 0.1);
  EXPECT_FALSE(isLedToDoor());
}

TEST_F(MainScreenTest, TheClockTellsAgainWhatIsToBeSeenToToday) {
  model::Player().suggestTips = {1001, 1002, 1003, 1004};
  Building(BuildType::DefenseDoor)->curHp = 1;
  Player::Click("OclickBtn");
  Player::Click("ShowStringCloseBtn");
  RunSeconds(0.5);
  KeepShot("clock");
  EXPECT_TRUE(Player::Sees("Today"));
}

TEST_F(MainScreenTest, TheDaysListFoldsOnceItHasBeenReadAndUnfoldsForWhatIsNew) {
  PlayerInfo& player = model::Player();
  const auto isOpen = [this] {
    RunFrames(2);
    return Player::Sees("Not enough food");
  };
  const auto enterAnew = [] {
    UIWindows::DeleteWindow(WindowID::WorkSuggestTips);
    UIWindows::ReadyWindow(WindowID::WorkSuggestTips);
    MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  };
  player.currAssestsData.Set(IdentityValueType::Food, 0);
  player.suggestTips = {1002};
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  RunSeconds(15, 0.1);
  EXPECT_TRUE(isOpen());
  RunSeconds(6, 0.1);
  EXPECT_FALSE(isOpen()) << "there was time to read it";
  for (const bool open : {true, false, true}) {
    Player::Click("'Today'");
    EXPECT_EQ(isOpen(), open);
  }
  Player::Click("WorkSuggestTipsPanel/CloseBtn");
  EXPECT_FALSE(isOpen());
  EXPECT_TRUE(Player::Sees("Today")) << "the list folds, but does not close";
  enterAnew();
  EXPECT_FALSE(isOpen()) << "the hero has only been out";
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  EXPECT_TRUE(isOpen()) << "the player has asked for it";
  Player::Click("WorkSuggestTipsPanel/CloseBtn");

  player.currAssestsData.Set(IdentityValueType::Water, 0);
  player.suggestTips = {1002, 1003};
  UIWindows::Loaded(WindowID::WorkSuggestTips)->FillAnew();
  EXPECT_TRUE(isOpen()) << "the water is new";
  Player::Click("WorkSuggestTipsPanel/CloseBtn");
  ++player.currDays;
  enterAnew();
  EXPECT_TRUE(isOpen()) << "it is another day";
}

TEST_F(MainScreenTest, TheLineAboutFoodGoesOnceThereIsEnoughForSupper) {
  model::Player().suggestTips = {1002};
  for (const auto& [id, hero] : model::Heroes().allHeroNet) hero->bioLevel = 3;
  for (const int lacking : {1, 0}) {
    model::Player().currAssestsData.Set(IdentityValueType::Food, heroes::FoodForSupper() - lacking);
    MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
    UIWindows::Loaded(WindowID::WorkSuggestTips)->FillAnew();
    RunFrames(2);
    EXPECT_EQ(Player::Sees("Not enough food"), lacking == 1);
  }
}

TEST_F(MainScreenTest, EachLineOfTheDaysListLeadsToWhereItIsSeenTo) {
  for (auto& [resource, amount] : model::Player().currAssestsData) amount = 5;  // enough water to cook
  Building(BuildType::DefenseDoor)->curHp = Building(BuildType::SignalTower)->curHp = 1;
  const std::pair<int, BuildType> kPlaces[] = {{1001, BuildType::DefenseDoor},
                                               {1002, BuildType::Cook},
                                               {1003, BuildType::WaterPump},
                                               {1004, BuildType::SignalTower},
                                               {1005, BuildType::SignalTower}};
  const auto isLedTo = [](BuildType type) { return NextStep().building == Building(type); };
  const Vec3 start = OldMan().Position();
  for (const auto& [tip, type] : kPlaces) {
    OldMan().SetPosition(start);
    model::Player().suggestTips = {tip};
    MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
    RunSeconds(0.5);
    Player::Click("WorkSuggestTipsPanel/Item_c");
    EXPECT_TRUE(isLedTo(type)) << tip;
    const Vec3 place = *NextStep().spot, building = CellOf(type).Owner().Position();
    for (const float metresAway : {2.2f, 0.f}) {
      OldMan().SetPosition(place + (place - building).Flat().Normalized() * metresAway);
      OldMan().LookAt(building.Flat());
      RunSeconds(0.2, 0.05);
      EXPECT_EQ(isLedTo(type), metresAway > 0) << tip << ": until the building is offered";
    }
  }
  Building(BuildType::SignalTower)->inTaskWork = true;
  Player::Click("WorkSuggestTipsPanel/Item_c");
  EXPECT_TRUE(Player::Sees("Something is still going on there"));
}

TEST_F(MainScreenTest, TheLineAboutFoodLeadsOnFromTheKitchenToThePlotAndToTheOutings) {
  model::Player().currAssestsData.Set(IdentityValueType::Food, 0);
  model::Player().suggestTips = {1002};
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  RunSeconds(0.5);
  Building(BuildType::Cook)->inTaskWork = true;
  Player::Click("WorkSuggestTipsPanel/Item_c");
  ASSERT_EQ(NextStep().building, Building(BuildType::VegetationPool));
  OldMan().SetPosition(*NextStep().spot);
  OldMan().LookAt(CellOf(BuildType::VegetationPool).Owner().Position().Flat());
  RunSeconds(0.2, 0.05);
  Player::Click("WorkSuggestTipsPanel/Item_c");
  EXPECT_EQ(NextStep().button, MainBtnType::OuterTask);
}

TEST_F(MainScreenTest, AchievementsBringTheButtonsAndTakeNoneAway) {
  auto& ranks = *Hud().GetGOComponent<MainPanelMainBtnOrder>("MainBtnsPanel");
  ranks.BaseBuild = 1, ranks.OuterTask = 2, ranks.AvoidPerson = 3;
  Hud().InitialMainBtnOrderData();
  const std::pair<int, std::string> kSteps[] = {{999, "S"}, {1002, "BOS"}, {1001, "BOS"}, {-1, "BOAS"}};
  for (const auto& [achievement, initials] : kSteps) {
    MsgCenter::SendMsgEasy(UIMainPanel::UpdateMainBtnShowState, achievement);
    std::string shown;
    for (const char* name : {"TeachBtn", "BaseBuildBtn", "OuterTaskBtn", "AvoidPersonBtn", "SettingBtn"})
      if (Player::Find(name)) shown += name[0];
    EXPECT_EQ(shown, initials) << achievement;
  }
}

TEST_F(MainScreenTest, AGoalsBuildingThatWasTornDownMayBeBuiltAnew) {
  constexpr int kMakeParts = 1003;
  Hud().InitialMainBtnOrderData();
  model::Achievements().allAchievement.Set(kMakeParts, {.achievementID = kMakeParts});
  model::Achievements().currAchieveID = kMakeParts;
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateMainBtnShowState, kMakeParts);
  for (const bool stands : {true, false}) {
    if (!stands) model::Buildings().allBuildings.Remove(Building(BuildType::CraftsmanTable)->buildingGUID);
    RunSeconds(1.1, 0.1);
    EXPECT_NE(Player::Find("BaseBuildBtn") != nullptr, stands);
  }
}

TEST_F(MainScreenTest, AGoalToCrushRubbishLeadsOutForMoreIfThereIsNone) {
  constexpr int kCrushRubbish = 1002;
  const std::shared_ptr<BuildingNet> crusher = Building(BuildType::CrushMachine);
  const auto heap = std::make_shared<BuildingNet>();
  heap->buildingGUID = "heap", heap->buildingID = int(BuildType::Rubbish1);
  for (const auto& building : model::Buildings().allBuildings.Values())
    if (BuildingKind::Of(building->Kind()).IsHeap()) model::Buildings().allBuildings.Remove(building->buildingGUID);
  for (const auto& [id, count] : model::Depot().depotItemDic.Get(ItemType::Material_Rubbish))
    model::Depot().UpdateItemDic({int(ItemType::Material_Rubbish), id, 0});
  Hud().InitialMainBtnOrderData();
  model::Achievements().allAchievement.Clear();  // no hero has been out yet
  model::Achievements().allAchievement.Set(kCrushRubbish, {.achievementID = kCrushRubbish});
  model::Achievements().currAchieveID = kCrushRubbish;
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateMainBtnShowState, kCrushRubbish);
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, kCrushRubbish);

  const struct {
    const char* has;
    int rubbish;
    bool isHeapLeft, isCrushing;
  } cases[] = {{"enough", 3, false, false},
               {"a heap", 0, true, false},
               {"it in the crusher", 0, false, true},
               {nullptr, 2, false, false}};
  for (const auto& player : cases) {
    model::Depot().UpdateItemDic({int(ItemType::Material_Rubbish), 1001, player.rubbish});
    model::Buildings().allBuildings.Remove(heap->buildingGUID);
    if (player.isHeapLeft) model::Buildings().allBuildings.Set(heap->buildingGUID, heap);
    crusher->inTaskWork = player.isCrushing;
    RunSeconds(1.1, 0.1);
    EXPECT_NE(Player::Find("OuterTaskBtn") != nullptr, player.has != nullptr)
        << (player.has ? player.has : "too little");
    EXPECT_NE(Player::Sees("nothing left to crush"), player.has != nullptr);
  }
}

TEST_F(MainScreenTest, TheWayOutIsMarkedUntilAHeroHasComeHome) {
  constexpr int kOverTheFence = 1013;
  for (const bool cameHome : {false, true}) {
    model::Achievements().allAchievement.Clear();
    model::Achievements().allAchievement.Set(kOverTheFence, {.achievementID = kOverTheFence, .progress = cameHome});
    MsgCenter::SendMsgEasy(UIMainPanel::UpdateMainBtnShowState, -1);
    RunFrames(2);
    EXPECT_NE(Player::Sees("New"), cameHome);
  }
}

TEST_F(MainScreenTest, AGoalsRingLiesOnItsButton) {
  Hud().GetGameObject("Touch_Btn")->SetActive(false);  // on a real device, either this button or the key's tag is there
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateMainBtnShowState, -1);
  constexpr int kBuildALaboratory = 1026, kComeHome = 1013, kRaiseEmblems = 1041;
  for (const auto& [goal, button] :
       {std::pair{kBuildALaboratory, "BaseBuildBtn"}, {kComeHome, "OuterTaskBtn"}, {kRaiseEmblems, "AvoidPersonBtn"}}) {
    MsgCenter::SendMsgEasy(UIMainPanel::ShowFocusUI, goal);
    RunFrames(2);
    const Vec2 off = Player::MiddleOf("AchievementFocusImg") - Player::MiddleOf(button);
    EXPECT_LT(std::abs(off.x) + std::abs(off.y), 8) << button;
  }
}

TEST_F(MainScreenTest, TheDaysGiftIsBackAfterABuildingWasPlacedAndWhenAllWindowsAreMadeAnew) {
  model::Player().loginDays = 1;
  RunSeconds(1.5, 0.1);
  ASSERT_TRUE(Player::Find("TimeBoxBtn"));
  MsgCenter::SendMsgEasy(UIMainPanel::BuildShow);
  RunSeconds(1.5, 0.1);
  EXPECT_FALSE(Player::Find("TimeBoxBtn"));
  MsgCenter::SendMsgEasy(UIMainPanel::BuildHide);
  EXPECT_TRUE(Player::Find("TimeBoxBtn"));
  UIWindows::ReloadUI();
  RunSeconds(1.5, 0.1);
  EXPECT_TRUE(Player::Find("TimeBoxBtn"));
}

TEST_F(MainScreenTest, ARebuiltMainPanelOffersTheBuildingWhereTheAvatarStands) {
  auto& store = *world.FindByType<BuildStore>();
  Collider& oldMan = *Motel().oldMan->Get<Collider>();
  for (const bool isThere : {true, false}) {
    isThere ? store.OnTriggerEnter(&oldMan) : store.OnTriggerExit(&oldMan);
    UIWindows::DeleteWindow(WindowID::MainPanel);
    UIWindows::OpenWindow(WindowID::MainPanel);
    RunFrames(2);
    EXPECT_EQ(Player::Find("Touch_Btn") != nullptr, isThere);
  }
}

TEST_F(MainScreenTest, TheGoalsTipsOutlastThePanel) {
  const std::string lines = StaticData::Current().StaticFix<AchievementFixData>(1002)->tutorial;
  const std::string tips = lines.substr(0, lines.find("*n"));
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1002);
  for (const bool open : {true, false}) {
    UIWindows::DeleteWindow(WindowID::MainPanel);
    UIWindows::OpenWindow(WindowID::MainPanel);
    RunFrames(2);
    ASSERT_EQ(Player::Sees(tips), open);
    if (open) Player::Click("AchievementCloseTipsBtn");
  }
}

TEST_F(MainScreenTest, TheGoalsStripSaysWhatToDoAndHowMuchOfItIsDone) {
  for (const int progress : {0, 2}) {
    model::Achievements().allAchievement.Set(1002, {.achievementID = 1002, .progress = progress});
    MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1002, AchievementAchievedState::Unachieved);
    RunFrames(2);
    EXPECT_TRUE(Player::Sees("Crush three pieces") && Player::Sees(fmt::format("{}/3", progress)));
  }
}

TEST_F(MainScreenTest, TheTipsGoWhenTheirGoalIsReached) {
  const std::string lines = StaticData::Current().StaticFix<AchievementFixData>(1002)->tutorial;
  const std::string tips = lines.substr(0, lines.find("*n"));
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1002);
  RunFrames(2);
  ASSERT_TRUE(Player::Sees(tips));
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateAchievementAbbrTxt, 1002, AchievementAchievedState::Achieved);
  RunFrames(2);
  EXPECT_FALSE(Player::Sees(tips));
}

TEST_F(MainScreenTest, TheGoalsTipsSpeakOfWhatIsThere) {
  constexpr int kMakeParts = 1003, kBuildAKitchen = 1006, kFeedTheDog = 1010;
  const auto say = [this](std::string_view words) {
    RunSeconds(1.1, 0.1);
    return Player::Sees(words);
  };
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, kFeedTheDog);
  EXPECT_TRUE(say("press Feed"));
  model::Missions().dogAtHome = false;
  EXPECT_TRUE(say("gone out") && !say("press Feed"));
  model::Missions().dogAtHome = true;
  EXPECT_TRUE(say("press Feed"));

  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, kMakeParts);
  EXPECT_FALSE(say("has none"));
  model::Buildings().allBuildings.Remove(Building(BuildType::CraftsmanTable)->buildingGUID);
  EXPECT_TRUE(say("Workshop: the yard has none"));
  auto site = std::make_shared<BuildingNet>();
  site->buildingID = int(BuildType::CraftsmanTable);
  model::Buildings().allBuildings.Add("site", site);
  EXPECT_TRUE(say("being built"));

  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, kBuildAKitchen);
  model::Buildings().allBuildings.Remove(Building(BuildType::Cook)->buildingGUID);
  EXPECT_TRUE(say("in the build list"));
  site->buildingID = int(BuildType::Cook);
  EXPECT_TRUE(say("being built")) << "or the player would pay for a second one";
}

TEST_F(MainScreenTest, TheGoalsTipsNeverHideWhatTheyExplain) {
  constexpr int kMakeParts = 1003, kRaiseTheDoor = 1017;  // the door must wait for the tower
  for (const auto& [goal, type] :
       {std::pair{kMakeParts, BuildType::CraftsmanTable}, {kRaiseTheDoor, BuildType::SignalTower}}) {
    MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, goal);
    const BuildCell& subject = CellOf(type);
    for (const Vec3 away : {Vec3{}, {-12, 0, 0}, {12, 0, 0}, {-8, 0, -6}, {-8, 0, 6}, {8, 0, 6}, {0, 0, 8}}) {
      OldMan().SetPosition(Doorstep(subject) + away);
      RunSeconds(2, 0.1);
      const ui::Area tips = ui::Rectangle::Of(*Player::Find("TipsSheet_n")).ScreenArea();
      const Vec3 seen = subject.ScreenPoint();
      EXPECT_FALSE(tips.Contains({seen.x, seen.y})) << goal << " from " << away.x << " " << away.z;
    }
  }
}

TEST_F(MainScreenTest, TheGoalsTipsNeverHideTheOldMan) {
  model::Player().currHopeValue = 0;  // one more warning moves them down
  MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1003, AchievementAchievedState::Unachieved);
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1003);
  for (const Vec3 place : {Vec3{76, 0, 66}, {30, 0, 34}, {72, 0, 60}, {40, 0, 36}}) {
    OldMan().SetPosition(place);
    RunSeconds(3, 0.1);
    const ui::Area tips = ui::Rectangle::Of(*Player::Find("TipsSheet_n")).ScreenArea();
    const Vec3 head = UIWindows::WorldToCanvasPoint(OldMan().Position() + Vec3::Up());
    EXPECT_FALSE(tips.Contains({head.x, head.y})) << place.x << ' ' << place.z;
  }
}

TEST_F(MainScreenTest, TheGoalsTipsComeBackBelowTheirStripAndGoWithTheDay) {
  MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1003, AchievementAchievedState::Unachieved);
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1003);
  const auto areAside = [this] {
    RunSeconds(2, 0.1);
    const Vec2 tips = Player::MiddleOf("TipsSheet_n"), below = Player::MiddleOf("AchievementTipsPanel");
    return (tips - below).Length() > 1;
  };
  const Vec3 start = OldMan().Position();
  ASSERT_FALSE(areAside());
  const Vec3 doorstep = Doorstep(CellOf(BuildType::CraftsmanTable));
  bool wereAside = false;
  for (const float away : {4.f, 8.f, 12.f}) {
    OldMan().SetPosition(doorstep + Vec3{-away, 0, -6});
    wereAside |= areAside();
  }
  EXPECT_TRUE(wereAside);
  OldMan().SetPosition(start);
  EXPECT_FALSE(areAside());
  ++model::Player().currDays;
  RunSeconds(1.5, 0.1);
  EXPECT_FALSE(Player::Find("TipsSheet_n"));
}

TEST_F(MainScreenTest, EscapeClosesTheGoalsTipsAndThenOpensTheMenuWhichTheButtonOpensAtOnce) {
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1003);
  for (const bool opensMenu : {false, true, false}) {
    RunSeconds(0.5);
    Player::Press(Key::Escape);
    RunSeconds(0.5);
    EXPECT_FALSE(Player::Find("TipsSheet_n"));
    EXPECT_EQ(UIWindows::IsVisible(WindowID::Menu_Main), opensMenu);
  }
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1003);
  RunSeconds(0.5);
  Player::Click("SettingBtn");
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::Menu_Main));
}

TEST_F(MainScreenTest, WhatTheGoalLeadsToIsSeenThroughItsStrip) {
  MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1017, AchievementAchievedState::Unachieved);
  ShowWish({.way = GoalWay::Visit, .kind = int(BuildType::DefenseDoor)}, {});
  const BuildCell& door = CellOf(BuildType::DefenseDoor);
  Object& strip = *Player::Find("AchievementAbbrBtn");
  const auto isCovered = [&] {
    const Vec3 seen = UIWindows::WorldToCanvasPoint(door.Owner().Position() + Vec3::Up());
    return ui::Rectangle::Of(strip).ScreenArea().Contains({seen.x, seen.y});
  };
  for (const auto& [place, covers] : {std::pair{Vec3{65, 0, 60}, true}, {{30, 0, 40}, false}}) {
    OldMan().SetPosition(place);
    RunSeconds(3, 0.1);
    KeepShot(fmt::format("goal-strip-{}", covers));
    EXPECT_EQ(isCovered(), covers);
    EXPECT_EQ(strip.Get<ui::Plate>()->color.a < 0.7f, covers);
  }
}

TEST_F(MainScreenTest, TheGoalsStripStaysSolidOverABuildingThatStandsJustBelowIt) {
  MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1017, AchievementAchievedState::Unachieved);
  ShowWish({.way = GoalWay::Visit, .kind = int(BuildType::CraftsmanTable)}, {});
  OldMan().SetPosition(Doorstep(CellOf(BuildType::CraftsmanTable)));
  RunSeconds(5, 0.1);
  KeepShot("just-below-the-strip");
  EXPECT_EQ(Player::Find("AchievementAbbrBtn")->Get<ui::Plate>()->color.a, 1);
}

TEST_F(MainScreenTest, GoingOutNamesTheHeroWhoIsOnTheRoad) {
  DungeonInfo& outing = model::Dungeon();
  outing.isMap = true;
  outing.heroNet = std::make_shared<DungeonHeroNet>();
  outing.heroNet->RoleId = 1003;
  Player::Click("OuterTaskBtn");
  EXPECT_TRUE(Player::Sees(StaticData::Current().StaticFix<RoleFix>(1003)->defaultName + " is on an outing already"));
}

TEST_F(MainScreenTest, TheButtonStaysWhileAnyOfferStandsAndTheKeyRestsUnderAMessage) {
  const auto kitchen = Building(BuildType::Cook);
  MsgCenter::SendMsgEasy(UIMainPanel::ShowBuildInteractBtn, true, kitchen);
  MsgCenter::SendMsgEasy(UIMainPanel::ShowSmallTalkBtn);
  MsgCenter::SendMsgEasy(UIMainPanel::HideSamllTalkBtn);
  EXPECT_TRUE(Player::Find("Touch_Btn"));

  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, "The roof is on fire.");
  Player::Press(Key::E);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::ConstructControl_Cook));
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  for (const char* button : {"Touch_Btn", "Touch_KeyBtn"}) {
    Player::Click(button);
    EXPECT_TRUE(UIWindows::IsVisible(WindowID::ConstructControl_Cook));
    EXPECT_EQ(Construct_Model::Current().InteractTarget, kitchen);
    UIWindows::CloseWindow(WindowID::ConstructControl_Cook);
    RunSeconds(1.1, 0.1);
  }

  MsgCenter::SendMsgEasy(UIMainPanel::BuildShow);
  MsgCenter::SendMsgEasy(UIMainPanel::ShowFeedingDogBtn);
  Player::Press(Key::E);
  EXPECT_FALSE(Player::Find("Touch_Btn") || MsgBoxTipView::IsUp());
  MsgCenter::SendMsgEasy(UIMainPanel::ShowBuildStoreBtn);
  EXPECT_TRUE(Player::Find("Touch_Btn"));

  MsgCenter::SendMsgEasy(UIMainPanel::UpdateMainBtnShowState, -1);  // as when the building has reached a goal
  EXPECT_FALSE(Player::Sees("Warehouse") || Player::Sees("Chat") || Player::Find("BaseBuildBtn"));
  MsgCenter::SendMsgEasy(UIMainPanel::BuildHide);
  EXPECT_TRUE(Player::Sees("Warehouse") && Player::Sees("Chat") && Player::Find("BaseBuildBtn"));
}

TEST_F(MainScreenTest, OnePressTakesOneOffer) {
  MsgCenter::SendMsgEasy(UIMainPanel::ShowBuildInteractBtn, true, Building(BuildType::Cook));
  MsgCenter::SendMsgEasy(UIMainPanel::ShowFeedingDogBtn);
  Player::Press(Key::E);
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::ConstructControl_Cook));
  EXPECT_FALSE(MsgBoxTipView::IsUp());
}

TEST_F(MainScreenTest, TheElderWaysOutSlideIntoTheirButtonAndOutAgain) {
  Hud().GetGameObject("OuterTaskWays")->SetActive(true);
  for (const bool out : {false, true}) {
    Player::Click("txt_OuterTask");
    UIWindows::CloseWindow(WindowID::RedarPanel);
    RunSeconds(1, 0.05);
    EXPECT_EQ(Player::Sees("Cave"), out);
    EXPECT_EQ(Player::Sees("Match"), out);
  }
}

TEST_F(MainScreenTest, TheDogGoesOutOnlyOnAFullBowl) {
  Motel().npcMgr->NpcToBorn();
  for (const int food : {9, 10}) {
    model::Player().currAssestsData.Set(IdentityValueType::Food, food);
    MsgCenter::SendMsgEasy(UIMainPanel::ShowFeedingDogBtn);
    Player::Press(Key::E);
    Player::Click("LeftOKBtn");
    EXPECT_EQ(Player::Sees("there is not that much"), food == 9);
    EXPECT_EQ(model::Missions().isFed, food == 10);
    EXPECT_EQ(Motel().npcMgr->dogAI->outState, food == 10);
    MsgCenter::SendMsgEasy(UIMsgBoxTip::Hide);
  }
}

}  // namespace
}  // namespace game
