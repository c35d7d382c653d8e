// The effects of replies and pushes on the model, the figures and the windows.
#include <gmock/gmock.h>

#include "game/core/LevelScene.h"
#include "game/data/DynamicData.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/net/NetHandler.h"
#include "game/net/News.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Figure : public Component, public IBuildingFigure {
 public:
  void SetState(BuildState shown) override { state = shown; }
  FigurePoint GetWorkPoint(int index) override { return Visit("work", index); }
  FigurePoint GetUsePoint(int index) override { return Visit("use", index); }
  FigurePoint GetActPoint(int index) override { return Visit("act", index); }
  void StartUpdateWaterTime() override {}
  void RemoveFromBase() override { DestroyNow(&Owner()); }

  BuildState state = BuildState::WaitBuild;
  std::vector<std::string> visited;
  FIELDS(Figure)

 private:
  FigurePoint Visit(const std::string& kind, int index) {
    visited.push_back(kind + std::to_string(index));
    return {};
  }
};

class HandlersTest : public WorldTest {
 protected:
  // There are two heroes at a training ground that is still being built, in the motel's scene.
  HandlersTest() {
    Handle("UpdateHeros",
           R"({"heros": [{"heroID": 1001, "heroGUID": "fixer"}, {"heroID": 1002, "heroGUID": "scout"}]})");
    Handle("UpdateBuildings", R"({"buildings": [{"buildingGUID": "gym", "buildingID": 1018, "status": 1}]})");
    Handle("UpdateBuildingProcesses", R"({"buildingProcesses": [{"buildingGUID": "gym", "processID": 1,
        "heroIdList": ["fixer", "stranger", "scout"], "buildLeftTime": 50, "status": 2}]})");
    LevelScene::set_id(static_cast<int>(GameSceneID::Main_Motel));
    gym = model::Buildings().Find("gym");
    figure = &Object::Create("Gym").Add<Figure>();
    gym->buildGO = figure;
  }

  static void Handle(const std::string& name, const std::string& body, int code = NetCode::OK) {
    const NetHandler handler = FindNetHandler(name);
    ASSERT_TRUE(handler) << name;
    handler({.callbackName = name, .code = code, .response = JsonObject::Parse(body)});
  }

  static int HpOf(int levelID) { return GameData::Static().StaticFix<BuildingLvFix>(levelID)->HP; }

  std::shared_ptr<BuildingNet> gym;
  Ref<Figure> figure;
};

TEST_F(HandlersTest, TheBuildingListOnlyAddsAndDerivesTheHitPointsOfWhatIsBeingBuilt) {
  Handle("UpdateBuildings", R"({"buildings": [
      {"buildingGUID": "gym", "buildingID": 1018, "status": 2, "curHp": 9},
      {"buildingGUID": "rising", "buildingID": 1024, "status": 4, "buildingLvID": 2401},
      {"buildingGUID": "odd", "buildingID": 1, "status": 4, "maxHP": 5}]})");
  EXPECT_EQ(gym->curHp, 0);
  EXPECT_EQ(gym->maxHP, HpOf(1801));
  EXPECT_EQ(model::Buildings().Find("rising")->maxHP, HpOf(2402));
  EXPECT_EQ(model::Buildings().Find("rising")->MaxHP(), HpOf(2401));
  EXPECT_EQ(model::Buildings().Find("odd")->maxHP, 5);
}

TEST_F(HandlersTest, ABuildingThatWasPaidForIsKeptEvenWithoutTheMotelsScene) {
  Handle("BuildConstruction", R"({"building": {"buildingGUID": "new", "buildingID": 1020, "status": 1},
                                  "process": {"buildingGUID": "new", "processID": 1, "buildLeftTime": 9}})");
  ASSERT_TRUE(model::Buildings().Find("new"));
  EXPECT_EQ(model::Buildings().Find("new")->FindProgress(1)->buildLeftTime, 9);
}

TEST_F(HandlersTest, WhatAnOutingHasBroughtIsListedOnceHoweverOftenItIsTold) {
  const auto waiting = [] { return GameData::Dynamic().netClient.unreadNews.size(); };
  const auto tell = [](const char* guid) {
    Handle("OnBroughtHome",
           fmt::format(R"({{"guid": "{}", "items": [{{"itemType": 14, "itemID": 1001, "count": 2}}]}})", guid));
  };
  for (const char* guid : {"first", "first", "second"}) tell(guid);
  EXPECT_EQ(waiting(), 2u);
  News::HaveShown("first");
  tell("first");
  EXPECT_EQ(waiting(), 1u) << "the receipt was lost";

  GameData::Clear(false);
  model::Login().UserID = "another player at this computer";
  tell("first");
  EXPECT_EQ(waiting(), 1u) << "news of this player, with the same guid";
}

TEST_F(HandlersTest, AFinishCheckCorrectsTheClockOrEndsTheWork) {
  PostedMessages posted({NpcEvent::StopNpcWork});
  Handle("BuildTimeCheckBuilding", R"({"ok": 0, "buildingGUID": "gym", "buildLeftTime": 7, "status": 2})");
  EXPECT_EQ(gym->FindProgress(1)->buildLeftTime, 7);
  EXPECT_FALSE(gym->IsFinished());

  Handle("BuildTimeCheckBuilding", R"({"ok": 1, "buildingGUID": "gym", "status": 2, "curHp": 30})");
  EXPECT_EQ(figure->state, BuildState::Normal);
  EXPECT_EQ(gym->curHp, 30);
  EXPECT_THAT(posted.Numbers(NpcEvent::StopNpcWork), ElementsAre(1001, 1002));
  EXPECT_EQ(model::Heroes().Find(1001)->currNpcState, NpcAiState::Think);

  Handle("BuildTimeCheckTearing", R"({"ok": 1, "buildingGUID": "gym"})");
  EXPECT_FALSE(figure);
  EXPECT_FALSE(model::Buildings().Find("gym"));
}

TEST_F(HandlersTest, OutsideTheMotelOnlyTheModelChanges) {
  LevelScene::set_id(static_cast<int>(GameSceneID::PVE_Fuel_Beh));
  PostedMessages posted({UIBuildInfo::UpdateShow});
  Handle("UpdateOnComposeOK", R"({"building": {"buildingGUID": "gym", "status": 2}})");
  EXPECT_TRUE(gym->IsFinished());
  EXPECT_FALSE(gym->FindProgress(1));
  EXPECT_EQ(figure->state, BuildState::WaitBuild);
  EXPECT_THAT(posted.all, IsEmpty());
}

TEST_F(HandlersTest, AHeroWhoRaisesTheTurretHasAClockAndIsFreeOnceItIsDone) {
  Handle("BuildTimeCheckBuilding", R"({"ok": 1, "buildingGUID": "gym", "status": 2})");
  Handle("DefenseDoorResponse", R"({"building": {"buildingGUID": "gym", "status": 4}, "process": {
      "buildingGUID": "gym", "processID": 1, "heroIdList": ["scout"], "buildLeftTime": 60}})");
  const auto& work = model::Heroes().Find(1002)->processNet;
  ASSERT_TRUE(work);
  EXPECT_EQ(work->buildLeftTime, 60);
  EXPECT_EQ(work->status, BuildingProcessNet::kRunning) << "or it would stand still";

  Handle("UpdateUpgradeBuildingSkillOK", R"({"building": {"buildingGUID": "gym", "status": 2, "skillLvID": 5}})");
  EXPECT_FALSE(work);
  EXPECT_TRUE(gym->progressDict.Empty());
}

TEST_F(HandlersTest, TrainingSendsEachHeroToAPlaceAndItsEndCallsThemOff) {
  PostedMessages posted(
      {NpcEvent::SetNpcWork, NpcEvent::StopNpcWork, TrainDevelop::UpdateMainPanel, TrainDevelop::UpdateEnterPanel});
  Handle("StartTrainResponse",
         R"({"process": {"buildingGUID": "gym", "processID": 2, "heroIdList": ["scout", "fixer"]}})");
  EXPECT_THAT(figure->visited, ElementsAre("use0", "act0", "use1", "act1"));
  EXPECT_THAT(posted.Ids(), ElementsAre(NpcEvent::SetNpcWork, NpcEvent::SetNpcWork, TrainDevelop::UpdateMainPanel,
                                        TrainDevelop::UpdateEnterPanel));

  Handle("UpdateOfflineTrainDone", R"({"buildingGUID": "gym"})");
  EXPECT_TRUE(gym->FindProgress(2));
  Handle("UpdateOfflineTrainDone", R"({"buildingGUID": "gym", "processID": 2, "hero": {"heroID": 1002, "level": 3}})");
  EXPECT_THAT(posted.Numbers(NpcEvent::StopNpcWork), ElementsAre(1002, 1001));
  EXPECT_FALSE(gym->FindProgress(2));
  EXPECT_EQ(model::Heroes().Find(1002)->processNet.get(), gym->FindProgress(1)) << "the hero's other job goes on";
  EXPECT_EQ(model::Heroes().Find(1002)->bioLevel, 3);
}

TEST_F(HandlersTest, EachFailureFormTipsAndAppliesAsItSays) {
  struct Case {
    const char* handler;
    bool tips, applies;
  };
  int food = 0;
  for (const Case& form : {Case{"UpdateResource", true, false}, Case{"OnOfflineDone", true, true},
                           Case{"UpdateDay", false, false}, Case{"OnUserBattleInfo", false, true}}) {
    PostedMessages tips({UIMsgBoxTip::Show});
    Handle(form.handler, fmt::format(R"({{"resource": {{"food": {}}}}})", ++food), 553);
    EXPECT_EQ(tips.Numbers(UIMsgBoxTip::Show), form.tips ? std::vector{553} : std::vector<int>{}) << form.handler;
    EXPECT_EQ(model::Player().currAssestsData[IdentityValueType::Food] == food, form.applies) << form.handler;
  }
}

TEST_F(HandlersTest, ItemCountsAreTotalsAndADeltaOnlyAnnounces) {
  PostedMessages notices({PVP_RolePickItemInfoPanel::ShowItemData});
  Handle("UpdateItems", R"({"item": {"itemType": 15, "itemID": 1001, "count": 3},
      "items": [{"itemType": 15, "itemID": 1001, "count": 8}, {"itemType": 99, "itemID": 1, "count": 1}],
      "delta": [{"itemType": 15, "itemID": 7, "count": 1}, {"itemType": 15, "itemID": 1001, "count": 5}]})");
  EXPECT_EQ(DepotDataHelper::GetItemCount(ItemType::Material_Chip, 1001), 8);
  EXPECT_EQ(notices.all.size(), 1u);
  EXPECT_THAT(TakeComplaints(), ElementsAre("item not exist :[15--7]"));
}

TEST_F(HandlersTest, AnArmComesWearsAndGoes) {
  const int id = GameData::Static().AllStaticFix<WeaponCommonFix>().begin()->first;
  const auto& weapons = model::Arms().armDataDic[ArmWeaponType::Weapon];
  const auto report = [&](const char* durability) {
    Handle("UpdateEquips",
           fmt::format(R"({{"weapon": {{"weaponGUID": "bat", "weaponType": 1, "weaponID": {}{}}}}})", id, durability));
  };
  report(R"(, "leftTime": 20)");
  report("");
  ASSERT_TRUE(weapons.Find("bat"));
  EXPECT_EQ(weapons.Find("bat")->armCurrHp, 20);
  report(R"(, "leftTime": 0)");
  EXPECT_TRUE(weapons.Empty());
}

TEST_F(HandlersTest, ACourseLeavesTheBuildingAsStrongAsItWas) {
  gym->buildingLvID = 1801;
  Handle("TrainResponse", R"({"building": {"buildingGUID": "gym", "status": 2},
                              "process": {"processID": 2, "heroIdList": ["fixer"]}})");
  EXPECT_EQ(gym->State(), BuildState::Normal);
  EXPECT_EQ(gym->maxHP, HpOf(1801));
}

TEST_F(HandlersTest, TrainingRecordsGoToTheEmblemsOrToTheTrainingByTheirType) {
  Handle("UpdateTrain", R"({"trains": [{"heroGUID": "scout", "trainType": 3, "trainID": 10, "level": 2},
                                       {"heroGUID": "scout", "trainType": 3, "trainID": 1, "level": 2},
                                       {"heroGUID": "scout", "trainType": 4, "trainID": 9, "level": 1, "exp": 6}]})");
  EXPECT_EQ(model::Heroes().GetHeroEmblemLv(1002, EmblemType::Work), 2);
  EXPECT_EQ(model::Emblems().badgeDic[1002][BadgeType::Hp].level, 1) << "a badge needs the key exp";
  EXPECT_EQ(model::Trains().GetAllTrainTotalCount(3), 0);
  const auto& book = dynamic_cast<TrainData_Read&>(*model::Trains().TrainDic_New()[1002][TrainType::Read][9]);
  EXPECT_EQ(book.readNum, 6);
  EXPECT_TRUE(book.readCompelete);
}

TEST_F(HandlersTest, TheDayPushRaisesTheFlagsOfTheNight) {
  struct Case {
    int day, phase, leftTime, pause;
    bool clockRuns, startNight, resumeNight;
  };
  for (const Case& c : {Case{1, 1001, 9, 1, false, false, false}, Case{1, 1001, 0, 1, false, true, false},
                        Case{2, 1001, 9, 0, true, false, false}, Case{2, 1001, 9, 1, true, false, true},
                        Case{2, 1002, 0, 1, true, false, true}}) {
    GameData::Clear(false);
    const DayNet day{.dayCount = c.day, .dayOrNight = c.phase, .leftTime = c.leftTime, .pause = c.pause};
    const std::string body = JsonObject().Add("day", day).ToString();
    Handle("OnUpdateDayData", body);
    EXPECT_EQ(model::Player().recordTime, c.clockRuns) << body;
    EXPECT_EQ(model::Player().canStartNight, c.startNight) << body;
    EXPECT_EQ(model::Player().reconnect2Day, c.resumeNight) << body;
  }
}

TEST_F(HandlersTest, WhatIsPushedAgainAfterAReconnectionIsNeitherLostNorDoubled) {
  for (int checkOut : {0, 1}) {
    Handle("UpdateGuest", fmt::format(R"({{"guests": [{{"guestGUID": "g", "checkOut": {}}}]}})", checkOut));
    Handle("UpdateEmails", R"({"emails": [{"emailID": 4, "type": 3, "items": [{"count": 2}],
        "title": {"en_us": "Hello", "zh_cn": "Hello"}, "content": "{}"}]})");
  }
  ASSERT_EQ(model::Player().guestInfo.size(), 1u);
  EXPECT_EQ(model::Player().guestInfo[0]->checkOut, 1);
  ASSERT_EQ(model::Mail().allEmail.Size(), 1u);
  EXPECT_EQ(model::Mail().allEmail[4].email.title, "Hello");
  EXPECT_EQ(model::Mail().allEmail[4].email.items.size(), 1u);
}

TEST_F(HandlersTest, LimitsAreFiledAndEndedByTheirType) {
  Handle("UpdateTimeLimit", R"({"limits": [{"limitType": 3, "heroGUID": "scout", "eventGUID": "book"},
      {"limitType": 4}, {"limitType": 6, "eventGUID": "relief"}, {"limitType": 99}]})");
  EXPECT_TRUE(model::Missions().isFed);
  Handle("TimeLimitEnd", R"({"limitType": 6, "eventGUID": "relief"})");
  Handle("TimeLimitEnd", R"({"limitType": 6, "eventGUID": "other", "heroGUID": ""})");
  EXPECT_TRUE(model::Player().isSalvation);

  EXPECT_TRUE(model::HeroLimits().GetEatPillTimeLimit("scout", 3, 0));
  Handle("TimeLimitEnd", R"({"limitType": "3", "eventGUID": "book", "heroGUID": "scout"})");
  EXPECT_FALSE(model::HeroLimits().GetEatPillTimeLimit("scout", 3, 0));
}

}  // namespace
}  // namespace game
