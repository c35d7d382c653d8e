#include "engine/ui/visuals/Group.h"
#include "game/advice/panel/Advices_Model.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(AdvicePanel, MotelTest) {
  Excuse("a click on ClosePanel");  // it surrounds the heroes' words
  RunSeconds(14, 0.1);
  Look("faces");
  for (const char* face : {"RoleHeadIcon_I", "RoleHeadIcon_II"}) {
    ui::Player::Click(face);
    Look(face);
    ui::Player::Click("AdvicePanel/CloseBtn");
  }
  ui::Player::Click("Role1002/Button");  // its sheet lies over the faces, which are back afterwards
  RunFrames(2);
  EXPECT_EQ(ui::Player::Find("Faces_n")->Get<ui::Group>()->alpha, 0);
  ui::Player::Click("Role1002/Button");
  RunFrames(2);
  ui::Player::Click("RoleHeadIcon_I");
}

SWEEP(WorkSuggestMeeting, MotelTest) {
  MsgCenter::SendMsgEasy(WorkSuggest::ShowMeeting, false);
  RunSeconds(3, 0.1);
}

SWEEP(WorkSuggestTips, MotelTest) {
  for (auto& [resource, amount] : model::Player().currAssestsData) amount = 0;
  for (const BuildType type : {BuildType::DefenseDoor, BuildType::SignalTower}) Building(type)->curHp = 1;
  model::Player().suggestTips = {1004, 1001, 1, 1002, 1003, 1005};
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
}

}  // namespace
}  // namespace game
