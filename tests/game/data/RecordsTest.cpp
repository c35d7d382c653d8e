// The rules that the records of buildings and heroes keep by themselves.
#include <gmock/gmock.h>

#include "game/data/DynamicData.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class RecordsTest : public WorldTest {
 protected:
  RecordsTest() { Object::Create("Timer").Add<CenterTimer>(); }

  // The building's ID is the number of its type, and its level row comes from the table, so hit
  // points and other table values are real. The returned pointer is the one the model holds: a
  // test that changes the building changes the model.
  static std::shared_ptr<BuildingNet> AddBuilding(const std::string& guid, BuildType type, BuildState state) {
    auto building = std::make_shared<BuildingNet>();
    building->buildingGUID = guid;
    building->buildingID = static_cast<int>(type);
    building->status = static_cast<int>(state);
    building->buildingLvID = GameData::Static().StaticFix<BuildingFix>(building->buildingID)->BuildingLvID;
    model::Buildings().AddBuilding(building);
    return building;
  }

  // Takes the same way in as a message from the server, with either one "hero" or a list of
  // "heros".
  static void Report(const std::string& heroes) { model::Heroes().Analysis_Heros(JsonObject::Parse(heroes)); }
};

// Nothing is reported first, so all of this has to come from the tables alone. The check for
// complaints stands last because the look-ups before it may log some themselves.
TEST_F(RecordsTest, TheWholeModelIsMadeFromTheTablesWithoutComplaint) {
  EXPECT_EQ(model::Heroes().allHeroNet.Size(), 4u);
  EXPECT_EQ(DepotDataHelper::GetItemCount(ItemType::Material_Chip, 1001), 0);
  EXPECT_NE(model::Heroes().GetHeroEmblem(1001, EmblemType::Work), nullptr);
  EXPECT_EQ(model::Trains().TrainDic_New()[1001][TrainType::WorkLV].Size(), 1u);
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

TEST_F(RecordsTest, OnlyRunningJobsCountDownAndNoneEndsByItself) {
  auto pump = AddBuilding("pump", BuildType::WaterPump, BuildState::Normal);
  for (int status : {BuildingProcessNet::kReady, BuildingProcessNet::kRunning, BuildingProcessNet::kPaused})
    pump->UpdateProgress({.buildLeftTime = 3, .processID = status, .status = status});
  RunSeconds(5.5);
  EXPECT_EQ(pump->FindProgress(BuildingProcessNet::kReady)->buildLeftTime, 3);
  EXPECT_EQ(pump->FindProgress(BuildingProcessNet::kPaused)->buildLeftTime, 3);
  // More time passes than the job has left. It stops at 0 with 3 seconds used and can still be
  // found, as only a message may remove it.
  EXPECT_EQ(pump->FindProgress(BuildingProcessNet::kRunning)->buildLeftTime, 0);
  EXPECT_EQ(pump->FindProgress(BuildingProcessNet::kRunning)->usedTime, 3);
}

TEST_F(RecordsTest, LookUpsByTypeAndTheDoorsPercentage) {
  BuildingsInfo& buildings = model::Buildings();
  EXPECT_EQ(buildings.SignalTowerLevel(), 0);
  // Without a door the answer is 0 and not a division by zero.
  EXPECT_EQ(buildings.GetDefenceDoorHpPercentage(), 0);

  auto standing = AddBuilding("a", BuildType::SignalTower, BuildState::Broken);
  auto rising = AddBuilding("b", BuildType::SignalTower, BuildState::Building);
  // A broken tower counts as finished, and one under construction does not.
  EXPECT_THAT(buildings.GetFinishBuilding(BuildType::SignalTower), ElementsAre(standing));
  EXPECT_EQ(buildings.GetSignalTower(), rising);

  auto door = AddBuilding("door", BuildType::DefenseDoor, BuildState::Normal);
  // One hit point has to be less than one percent for the two roundings below to differ.
  ASSERT_GT(door->MaxHP(), 100);
  door->curHp = 1;
  // The door's percentage is rounded up, so a door that still stands does not show 0, while the
  // building's own percentage is rounded down.
  EXPECT_EQ(buildings.GetDefenceDoorHpPercentage(), 1);
  EXPECT_EQ(door->CurrHpPercent(), 0);
  door->curHp = door->MaxHP();
  EXPECT_EQ(buildings.GetDefenceDoorHpPercentage(), 100);
}

TEST_F(RecordsTest, AHeroTakesOnlyWhatARecordNames) {
  HerosInfo& roster = model::Heroes();
  // The heroes exist from the tables on, but none is free before the server has reported it.
  EXPECT_TRUE(roster.GetFreeHeros().empty());
  EXPECT_EQ(roster.GetHeroIdFromGUID(""), 0);

  // The record mixes two usable heroes with one whose ID is not in the roster and one without an
  // ID. Those two must not disturb the others; posX is 0 to show that a zero still counts as a
  // position.
  Report(R"({"heros": [{"heroID": 1002, "heroGUID": "scout", "level": 2, "posX": 0, "posZ": 5, "propRadiation": 9,
                        "props": [{"id": 1, "val": 80.5}]},
                       {"heroID": 77, "heroGUID": "nobody"}, {"heroGUID": "stranger"}, {"heroID": 1001, "heroGUID": "fixer"}]})");
  // This report finds the hero by GUID alone and the next one by ID alone. A field that is present
  // with the value 0 overwrites, while absent ones such as level and GUID keep what they had.
  Report(R"({"hero": {"heroGUID": "scout", "propRadiation": 0}})");
  Report(R"({"hero": {"heroID": 1002, "treated": 1}})");
  HeroAttribute& scout = *roster.Find(1002);
  EXPECT_EQ(scout.heroGUID, "scout");
  EXPECT_EQ(scout.bioLevel, 2);
  EXPECT_EQ(scout.currRadiation, 0);
  EXPECT_EQ(scout.currGrid, (Int2{0, 5}));
  EXPECT_EQ(scout.heroAttributePoint[HeroPROP::HP], 80.5f);
  // In the order of their IDs, not in the order of the report.
  EXPECT_THAT(roster.GetFreeHeros(), ElementsAre(1001, 1002));

  // A hero on the march is no longer free, but one asleep still is.
  roster.SetHeroState({.id = 1001, .targetState = NpcAiState::GoMarch});
  roster.SetHeroState({.id = 1002, .targetState = NpcAiState::Sleep});
  EXPECT_THAT(roster.GetFreeHeros(), ElementsAre(1002));
  // The state alone does not make an outing task.
  EXPECT_FALSE(roster.HasRoleOutingTask());

  const int allowance = scout.GetActivityCout(ActivityType::Train);
  // The count is what remains of the allowance. It is not held at zero: one more than allowed
  // gives -1.
  roster.UpdateAccumulated({"scout", static_cast<int>(ActivityType::Train), allowance + 1});
  EXPECT_EQ(scout.GetActivityCout(ActivityType::Train), -1);
}

TEST_F(RecordsTest, AJobIsHandedToItsHeroesAndTakenFromThem) {
  Report(R"({"hero": {"heroID": 1001, "heroGUID": "fixer"}})");
  auto cook = AddBuilding("cook", BuildType::Cook, BuildState::Normal);
  // The first GUID belongs to nobody in the roster, and the hero after it must still get the job.
  const BuildingProcessNet job{.buildingGUID = "cook", .heroIdList = {"stranger", "fixer"}, .processID = 1};
  model::Buildings().UpdateProcess(job);
  // Compares addresses: hero and building share one record, so a countdown on it is seen by both.
  EXPECT_EQ(model::Heroes().Find(1001)->processNet.get(), cook->FindProgress(1));
  // Removal has to clear the hero's pointer as well, or the hero would go on holding a job that
  // the building no longer has.
  model::Buildings().RemoveProcess(job);
  EXPECT_FALSE(model::Heroes().Find(1001)->processNet);
  EXPECT_EQ(cook->AgentState(), 0);
}

}  // namespace
}  // namespace game
