// BuildCell, one building in the yard: what it passes on to its bars, its heroes, the music and the land around it.
#include "game/base/yard/BuildSceneMapGaEv.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "tests/support/MotelTest.h"
#include "tests/support/PostedMessages.h"

namespace game {
namespace {

class BuildCellTest : public MotelTest, protected MsgCenter {
 protected:
  static BuildSceneMap& Map() { return *Motel().buildMap; }
  static HeroAttribute& Hero(int id) { return *model::Heroes().Find(id); }
};

TEST_F(BuildCellTest, TheBarFillsByJobOneButCountsByTheFirstJob) {
  BuildCell& kitchen = CellOf(BuildType::Cook);
  EXPECT_TRUE(kitchen.LayerHide());
  kitchen.Build()->UpdateProgress({.buildLeftTime = 7, .usedTime = 7, .processID = 2});
  EXPECT_EQ(kitchen.Progress(), 0);
  kitchen.Build()->UpdateProgress(
      {.heroIdList = {Hero(1003).heroGUID}, .buildLeftTime = 90, .usedTime = 30, .processID = 1});
  EXPECT_EQ(std::tuple(kitchen.LayerHide(), kitchen.Progress(), kitchen.LeftTime(), kitchen.RoleId()),
            std::tuple(false, 0.25f, 7, 1003));
  kitchen.Build()->UpdateProgress({.processID = 1});
  EXPECT_EQ(kitchen.Progress(), 1);

  Building(BuildType::DefenseDoor)->UpdateProgress({.buildLeftTime = 7, .processID = 1});
  EXPECT_TRUE(CellOf(BuildType::DefenseDoor).LayerHide());
}

TEST_F(BuildCellTest, OnlyTheHeroesOfARunningJobGoBackToTheirPlaces) {
  BuildCell& pool = CellOf(BuildType::Training);
  for (const int status : {BuildingProcessNet::kPaused, BuildingProcessNet::kRunning}) {
    pool.Build()->UpdateProgress({.heroIdList = {"stranger", Hero(1002).heroGUID}, .processID = 1, .status = status});
    Map().build->InitBuildNPC(pool.Build());
    EXPECT_EQ(Hero(1002).currNpcState == NpcAiState::Train, status == BuildingProcessNet::kRunning);
  }
  EXPECT_EQ(Hero(1002).currPos, pool.Owner().FindChild("WorkPoint1")->Position());
  EXPECT_EQ(Hero(1002).currUsePos, pool.Owner().FindChild("ActPoint1")->Position());
}

TEST_F(BuildCellTest, TheGramophonePlaysTheDiscOfItsJobOrElseTheUsual) {
  const std::pair<const char*, int> discs[] = {
      {"{disc:1003}", 1003}, {R"({"discID": 1002})", 1002}, {"{disc:7}", 1001}, {"", 1001}};
  const auto gramophone = Building(BuildType::Gramophone);
  for (const auto& [data, disc] : discs) {
    gramophone->UpdateProgress({.processID = 1, .data = data});
    SendMsgEasy(BuildSceneBuilding::BuildLevelUp, gramophone);  // makes the gramophone's cell anew
    EXPECT_EQ(Motel().DiscData().id, disc) << data;
  }
}

TEST_F(BuildCellTest, TheStoreNoticesOnlyTheOldMan) {
  PostedMessages hud({UIMainPanel::ShowBuildStoreBtn, UIMainPanel::HideBuildStoreBtn});
  for (Object* figure : {&Motel().npcMgr->currActiveNpc.Get(1001)->Owner(), &OldMan()}) {
    for (const Vec3 place : {world.FindByName("BuildStoreOBJ")->Position(), figure->Position()}) {
      figure->SetPosition(place);
      RunSeconds(0.1);
    }
  }
  EXPECT_EQ(hud.Ids(), (std::vector<MsgId>{UIMainPanel::ShowBuildStoreBtn, UIMainPanel::HideBuildStoreBtn}));
}

TEST_F(BuildCellTest, APurifierCleansLandFromItsFinishToItsRemovalAndGuardsWorkOnIt) {
  const GridNodeBuild& land = *Map().GetNodeGrid(kOpenGround + Int2{3, 0});
  BuildCell& purifier = Conjure(BuildType::RadiationMachine, kOpenGround, BuildState::Building);
  EXPECT_FALSE(land.Purified());
  purifier.SetState(BuildState::Normal);
  purifier.SetState(BuildState::Making);
  EXPECT_EQ(land.purifiedLv, 1);

  EXPECT_TRUE(purifier.CanTear());
  Conjure(BuildType::Desk, kOpenGround + Int2{5, 0}, BuildState::Building);
  EXPECT_FALSE(purifier.CanTear());
  purifier.RemoveFromBase();
  EXPECT_FALSE(land.Purified());
}

TEST_F(BuildCellTest, AScriptReadsABuildingAndSetsItsState) {
  Lua(R"(local cell = Object.Find("SceneBuilding"):Child(0):Get("BuildCell")
         assert(cell.build.buildingID == cell.buildingID and cell.leftTime == 0)
         assert(LevelScene.scene()._DiscData.id == 1001)
         cell.State = BuildState.Broken)");
  EXPECT_TRUE(Map().build->sceneBuilding->Child(0).FindChild("BuildState/Broken")->IsActive());
  EXPECT_EQ(TakeErrors(), std::vector<std::string>());
}

TEST_F(BuildCellTest, ThePumpsClockWorksOffAStallOverSeveralFrames) {
  BuildCell& pump = CellOf(BuildType::WaterPump);
  int ticks = 0;
  pump.TimerAction_SecondReal.Add([&ticks] { ++ticks; });
  pump.cacheTime = 0;
  RunFrames(1, 10);
  EXPECT_EQ(ticks, 6);
  RunFrames(3, 0);
  EXPECT_EQ(ticks, 10);
}

}  // namespace
}  // namespace game
