#include "engine/ui/controls/Button.h"
#include "game/base/construction/ConstructControl.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/tables/rows/BuildType.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(BaseBuild, MotelTest) {
  constexpr int kCable = 1004;
  model::Depot().UpdateItemDic({int(ItemType::Components), kCable, 0});  // the purifier on the last page needs some
  MsgCenter::SendMsgEasy(UIBaseBuild::Show);
  for (int page = 1; ui::Player::Find("RightBtn")->Get<ui::Button>()->interactable; ++page) {
    Look(std::to_string(page));
    ui::Player::Click("RightBtn");
  }
  Look("last");
  for (const char* button : {"ItemListBtn", "OKBtn"}) ui::Player::Click(button);
}

SWEEP(BuildConstruction, MotelTest) {
  MsgCenter::SendMsgEasy(BuildSceneBuilding::SelectConstruction, &CellOf(BuildType::Cook));
  RunSeconds(1, 0.1);
}

class AtABuilding : public MotelTest {
 protected:
  static void Visit(BuildType type) {
    const bool stands = !model::Buildings().GetBuildingsWithType(type).empty();
    ConstructControl_Ctrl::OpenFor(stands ? Building(type) : Conjure(type, kOpenGround).Build());
  }
};

// clang-format off
SWEEP(ConstructControl, AtABuilding) { Visit(BuildType::Fence); }
SWEEP(ConstructControl_CrushMachine, AtABuilding) { Visit(BuildType::CrushMachine); }
SWEEP(ConstructControl_CraftsmanTable, AtABuilding) { Visit(BuildType::CraftsmanTable); }
SWEEP(ConstructControl_Cook, AtABuilding) { Visit(BuildType::Cook); }
SWEEP(ConstructControl_BiochemicalTable, AtABuilding) { Visit(BuildType::BiochemicalTable); }
SWEEP(ConstructControl_WeaponFactory, AtABuilding) { Visit(BuildType::WeaponFactory); }
SWEEP(ConstructControl_Rubbish, AtABuilding) { Visit(BuildType::Rubbish2); }
SWEEP(ConstructControl_DefenseDoor, AtABuilding) { Visit(BuildType::DefenseDoor); }
SWEEP(ConstructControl_Car, AtABuilding) { Visit(BuildType::Car); }
// clang-format on

SWEEP(Construct, AtABuilding) {
  Building(BuildType::Cook)->curHp = 30;
  for (const char* action : {"LevelUp", "TakeDown"}) {
    Visit(BuildType::Cook);
    ui::Player::Click(std::string("btn_") + action);
    Look(action);
    ui::Player::Click("CancelBtn");
  }
  Visit(BuildType::Cook);
  ui::Player::Click("btn_Repair");
  for (int kits = 0; kits < 2; ++kits) ui::Player::Click("RepairItem_c/'6'/addBtn");
}

SWEEP(ConstructAgent, AtABuilding) {
  Visit(BuildType::Cook);
  ui::Player::Click("btn_Agent");
}

SWEEP(CommonShuoMing, MotelTest) {
  UIWindows::ReadyWindow(WindowID::CommonShuoMing);
  MsgCenter::SendMsgEasy(UICommonShuoMing::Show, BuildFunc::LevelUp, Building(BuildType::Cook));
}

}  // namespace
}  // namespace game
