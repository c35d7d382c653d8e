#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(MainPanel, MotelTest) {
  Look("calm");
  PlayerInfo& player = model::Player();
  for (auto& [resource, amount] : player.currAssestsData) amount = 12345;
  player.gas = 9.5f;
  player.gasState = PlayerInfo::kGasBonusHeld | PlayerInfo::kGasOfDayOpen;
  player.currHopeValue = 0;
  player.propBuild = 100000;
  Building(BuildType::DefenseDoor)->curHp = 1;
  for (const MsgId message : {UIMainPanel::UpdateAccountRelate, UIMainPanel::UpdateBuildAndHope})
    MsgCenter::SendMsgEasy(message);
  MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1001, AchievementAchievedState::Achieved);
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1001);
  MsgCenter::SendMsgEasy(UIMainPanel::ReadEmail, true);
  MsgCenter::SendMsgEasy(UIMainPanel::ShowFeedingDogBtn);
  RunSeconds(1.5, 0.1);
}

SWEEP(Input, MotelTest) {
  MsgCenter::SendMsgEasy(UIInputPanel::Show);
}

SWEEP(BuildObj, MotelTest) {}

SWEEP(ProgressBar, MotelTest) {
  OldMan().SetPosition(CellOf(BuildType::Cook).Owner().Position());
  RunSeconds(2, 0.1);
}

}  // namespace
}  // namespace game
