#include "engine/core/Random.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/MessageIds.h"
#include "game/offline/scene/OffLineSceneChoose.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(RedarPanel, MotelTest) {
  MsgCenter::SendMsgEasy(UIRedarPanel::Show);
  Look("board");
  model::Heroes().allHeroNet.begin()->second->heroActivityAccumulated.Set(ActivityType::OutCout, 3);
  constexpr int kTheStation = 3000;
  MsgCenter::SendMsgEasy(UIRedarPanel::ShowDetailInfo, *StaticData::Current().StaticFix<MarchMissionFix>(kTheStation));
  Look("spent");
  ui::Player::Click("SetWeaponBtn");
}

SWEEP(CarUpPanel, MotelTest) {
  UIWindows::OpenWindow(WindowID::CarUpPanel);
  ui::Player::Click("WeightUpper");
}

struct DriveTest : MotelTest {
  DriveTest() {
    Random::Seed(7);  // for the map
    offline::OffLineSceneChoose::singleton().InitOffLineGame();
    DungeonInfo& drive = model::Dungeon();
    drive.UpdateGas(3);
    drive.StartDungeon("drive");
    drive.heroNet->UpdateCatTrunkItems(
        BagOf({{14, 1001, 3}, {14, 1005, 7}, {15, 2001, 2}, {6, 1001, 12}, {25, 1001, 1}, {25, 1003, 1}}));
  }
  ~DriveTest() override { model::Dungeon().FinishDungeon(); }
};

SWEEP(PVEMapPanel, DriveTest) {
  Excuse("txt_Place");  // the paper runs on
  model::Dungeon().leftAtTheStop = {{ItemType::Material_Rubbish, 1001, 1}, {ItemType::Material_Chip, 1001, 3},
                                    {ItemType::Material_Chip, 1003, 2},    {ItemType::Material_Chip, 1002, 3},
                                    {ItemType::Material_Chip, 1004, 2},    {ItemType::Material_Rubbish, 1002, 12}};
  UIWindows::OpenWindow(WindowID::PVEMapPanel);
  RunSeconds(0.5);
  Look("map");
  for (int i = 0; i < 4; ++i) {
    if (!ui::Player::Sees(fmt::format("TextBG_{}", i))) continue;
    ui::Player::Click(fmt::format("TextBG_{}", i));
    break;
  }
}

SWEEP(PVECarTrunkPanel, DriveTest) {
  UIWindows::OpenWindow(WindowID::PVECarTrunkPanel);
  Look("boot");
  ui::Player::Click("Trunk_Item_c/'7'");
  EXPECT_TRUE(ui::Player::Find("Splits/ItemSplit")) << "what they yield decides whether they stay";
}

}  // namespace
}  // namespace game
