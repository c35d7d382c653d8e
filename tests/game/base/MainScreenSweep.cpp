#include "game/data/Model.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Heroes.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(MainPanel, MotelTest) {
  Look("calm");
  PlayerInfo& player = model::Player();
  for (auto& [resource, amount] : player.currAssestsData) amount = 12345;
  player.gas = 9.5f;
  player.nickName = "月光下的老汽车旅馆欢迎各位客人来";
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
  auto job = std::make_shared<BuildingProcessNet>();
  job->buildLeftTime = 3661;
  job->usedTime = 2000;
  job->heroIdList = {model::Heroes().Find(1002)->heroGUID};
  Building(BuildType::Cook)->progressDict.Set(1, job);
  Conjure(BuildType::WaterPump, CellOf(BuildType::Cook).node + Int2{-6, 0}, BuildState::Making);
  RunSeconds(2, 0.1);
}

SWEEP(SmallTalkPanel, MotelTest) {
  const auto& lines = StaticData::Current().GetTalkFix().begin()->second->talkList;
  Object* hero = &Motel().npcMgr->currActiveNpc.begin()->second->Owner();
  MsgCenter::SendMsgEasy(UISmallTalkPanel::AddTarget, hero);
  MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalk, &OldMan(), lines[0]);
  MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalks, &OldMan(), lines[1]);
  MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalks, hero, lines[2]);
}

SWEEP(MessageLogPanel, MotelTest) {
  Excuse("is mended");  // a notice that came by itself
  for (const TxT news : {TxT::motel_canUpSignal, TxT::mainPanel_gateWarning})
    MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, TxTExtensions::txt(news));
  RunSeconds(0.5);
}

SWEEP(RolePickItemInfoPanel, MotelTest) {
  for (int quality = 1; quality <= 4; ++quality) {
    const RolePickItemData gain{TxTExtensions::txt(TxT::MsgBoxTitle_Oil), quality * 7, quality};
    MsgCenter::SendMsgEasy(PVP_RolePickItemInfoPanel::ShowItemData, gain, true);
  }
  RunSeconds(0.7);
}

SWEEP(WorkMainPanel, MotelTest) {
  UIWindows::ReadyWindow(WindowID::WorkMainPanel);
  MsgCenter::SendMsgEasy(UIWorkMainPanel::Show);
}

SWEEP(BlackScreen, MotelTest) {
  UIWindows::ReadyWindow(WindowID::BlackScreen);
  MsgCenter::SendMsgEasy(UIBlackScreen::Show);
  RunSeconds(0.6);
}

SWEEP(Cover, MotelTest) {
  UIWindows::OpenWindow(WindowID::Cover);
}

}  // namespace
}  // namespace game
