// A building's window must react to that building alone.
#include "game/base/heroes/NpcMgr.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Front.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetHandler.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using ui::Player;

class BuildingWindowsTest : public MotelTest {
 protected:
  static void Use(BuildCell& cell) {
    MsgCenter::SendMsgEasy(UIMainPanel::ShowBuildInteractBtn, true, cell.Build());
    Player::Press(Key::E);
  }
};

TEST_F(BuildingWindowsTest, ASiteOffersNothingOfTheFinishedOneThatWasOpenBefore) {
  Use(Conjure(BuildType::WaterPump, kOpenGround));
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::WaterPumpEnterPanel));
  Player::Press(Key::Escape);
  Use(Conjure(BuildType::WaterPump, kOpenGround + Int2{6, 0}, BuildState::Building));
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::WaterPumpEnterPanel));
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::ConstructControl));
  for (const char* button : {"btn_LevelUp", "btn_Repair", "btn_TakeDown"}) EXPECT_FALSE(Player::CanPress(button));
}

TEST_F(BuildingWindowsTest, WindowsOfABuildingThatIsTornDownClose) {
  BuildCell& pump = Conjure(BuildType::WaterPump, kOpenGround);
  const std::string guid = pump.Build()->buildingGUID;
  Use(pump);
  Player::Click("StrengthenBtn");
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::WaterPumpStrengthenPanel));
  MsgCenter::SendMsgEasy(AddFuelPanel::Show, BuildFunc::Make, pump.Build());
  EXPECT_TRUE(UIWindows::IsVisible(WindowID::AddFuelPanel));
  FindNetHandler("UpdateTearOK")(
      {.code = NetCode::OK, .response = JsonObject::Parse(R"({"buildingGUID": ")" + guid + R"("})")});
  for (const WindowID window :
       {WindowID::WaterPumpEnterPanel, WindowID::WaterPumpStrengthenPanel, WindowID::AddFuelPanel})
    EXPECT_FALSE(UIWindows::IsVisible(window));
}

TEST_F(BuildingWindowsTest, TakingABuildingDownTellsWhatDoesNotComeBack) {
  BuildCell& crusher = CellOf(BuildType::CrushMachine);
  BuildingNet& record = *crusher.Build();
  for (const bool isWorn : {false, true}) {
    record.curHp = record.MaxHP() / (isWorn ? 2 : 1);
    record.enhance = isWorn;
    Use(crusher);
    Player::Click("btn_TakeDown");
    RunFrames(2);
    EXPECT_EQ(Player::Sees("only 50% of what went into it"), isWorn);
    EXPECT_EQ(Player::Sees("What strengthened it is lost"), isWorn);
    kit::LeaveWindows();
  }
}

TEST_F(BuildingWindowsTest, TakingABuildingDownTellsWhatIsUnfinishedThere) {
  const auto sees = [this](BuildType type, const char* loss) {
    Use(CellOf(type));
    Player::Click("TakeDownBtn");
    RunFrames(2);
    const bool told = Player::Sees(loss);
    kit::LeaveWindows();
    return told;
  };
  const std::pair<BuildType, const char*> losses[] = {{BuildType::VegetationPool, "What grows there is lost"},
                                                      {BuildType::Training, "What has been paused there is lost"}};
  for (const auto& [type, loss] : losses) {
    EXPECT_FALSE(sees(type, loss));
    Building(type)->UpdateProgress({.buildLeftTime = 40, .processID = 2, .status = BuildingProcessNet::kPaused});
    EXPECT_TRUE(sees(type, loss));
  }
}

TEST_F(BuildingWindowsTest, WorkThatEndsWithoutAnAnswerEndsInTheWindowToo) {
  BuildCell& crusher = CellOf(BuildType::CrushMachine);
  Use(crusher);
  const std::string idle = Player::Read("txt_WorkTaskValue");
  NpcMgr::Order(NpcAiState::WorkRepair, 1002, *crusher.Build(), {});
  RunFrames(2);
  EXPECT_NE(Player::Read("txt_WorkTaskValue"), idle);
  ASSERT_TRUE(RunUntil([&] { return !crusher.Build()->inTaskWork; }, 120));
  RunFrames(2);
  EXPECT_EQ(Player::Read("txt_WorkTaskValue"), idle);
}

TEST_F(BuildingWindowsTest, ACarIsNotFreeWhileItIsBeingImproved) {
  BuildCell& car = CellOf(BuildType::Car);
  Use(car);
  const std::string idle = Player::Read("txt_WorkTaskValue");
  Player::Press(Key::Escape);
  car.Build()->UpdateProgress({.buildLeftTime = 40, .processID = 1, .status = BuildingProcessNet::kRunning});
  Use(car);
  EXPECT_NE(Player::Read("txt_WorkTaskValue"), idle);
}

}  // namespace
}  // namespace game
