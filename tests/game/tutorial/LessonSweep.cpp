#include "game/data/outings/Teach_PveModel.h"
#include "game/tutorial/lesson/TeachBuildData.h"
#include "game/tutorial/story/StoryMessages.h"
#include "game/tutorial/talk/TeachTalk.h"
#include "tests/support/MotelTest.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(TeachLogPanel, MotelTest) {
  UIWindows::ReadyWindow(WindowID::TeachLogPanel);
  auto& talk = Object::Create("Talk").Add<TeachTalk>();
  talk.actionList = {{.nameID = 1004, .logID = 2354, .roleIcon = ActionRoleIcon::LittleGirl_1004},
                     {.nameID = 1000, .logID = 3301, .roleIcon = ActionRoleIcon::OldMan}};
  MsgCenter::SendMsgEasy(TeachLog::Show);
  talk.StartShow();
  RunSeconds(4);
  Look("first");
  ui::Player::Click("next");
  RunSeconds(4);
}

SWEEP(TeachMainPanle, MotelTest) {
  MsgCenter::SendMsgEasy(UIMainPanel::Hide);
  UIWindows::OpenWindow(WindowID::TeachMainPanle);
  for (const char* part : {"EnegryTaskText_p", "OuterTaskBtn_p", "IValue_p"})
    MsgCenter::SendMsgEasy(TeachMain::ConfigComponentCtrl_Open, std::string(part));
  MsgCenter::SendMsgEasy(TeachMain::GetFixInfo, true, std::vector<TeachRepairItem>());
}

SWEEP(TeachLogShowPanel, MotelTest) {
  UIWindows::OpenWindow(WindowID::TeachLogShowPanel);
  MsgCenter::SendMsgEasy(TeachLogPanel::ShowTime, 1846, 5.0f);
  MsgCenter::SendMsgEasy(TeachLogPanel::ShowTrigger, 1847, 5.0f);
  MsgCenter::SendMsgEasy(TeachLogPanel::ShowOff, 1871);
}

SWEEP(ConstructPanel_Teach, MotelTest) {
  struct Job {
    ConstructPanelCmd cmd{};
    int buildId = 0;
    const char* button = "";
    TeachBuildBonusData goods{};
  };
  const Job jobs[] = {{ConstructPanelCmd::Delete, 1051, "TakeDownBtn", {ItemType::Material_Rubbish, 1001, 1}},
                      {ConstructPanelCmd::Build, 1054, "BuildBtn", {ItemType::Material_Chip, 1001, 2}},
                      {ConstructPanelCmd::Fix, 1029, "RepairBtn", {ItemType::Other, 1002, 1}},
                      {ConstructPanelCmd::Function_Decompose, 1017, "MakeBtn", {ItemType::Material_Rubbish, 1001, 1}},
                      {ConstructPanelCmd::Function_Compose, 1015, "MakeBtn", {ItemType::Components, 1001, 1}},
                      {ConstructPanelCmd::Function_Treat, 1023, "MakeBtn", {}}};
  for (const Job& job : jobs) {
    UIWindows::DeleteWindow(WindowID::ConstructPanel_Teach);
    UIWindows::ReadyWindow(WindowID::ConstructPanel_Teach);
    auto data = std::make_shared<TeachBuildData>();
    data->buildId = job.buildId;
    data->cmd = job.cmd;
    data->waitId = 25002;
    data->titleId = 25004;
    data->actionTime = 6;
    if (job.goods.id) data->bonusList = {job.goods};
    MsgCenter::SendMsgEasy(TeachConstructionPanel::Open, data);
    Look(EnumName(job.cmd));
    ui::Player::Click(job.button);
    Look(EnumName(job.cmd) + "-job");
  }
}

SWEEP(RepairTools_Teach, MotelTest) {
  UIWindows::ReadyWindow(WindowID::RepairTools_Teach);
  MsgCenter::SendMsgEasy(TeachRepairTools::ShowData, std::vector<TeachRepairItem>{{ItemType::Components, 1001, 1},
                                                                                  {ItemType::Material_Chip, 1002, 2}});
}

SWEEP(TeachSkill, MotelTest) {
  for (const char* key : {"Ctrl", "Shift"}) Excuse(key);
  MsgCenter::SendMsgEasy(UIMainPanel::Hide);
  UIWindows::ReadyWindow(WindowID::TeachSkill);
  using Skill = StorySkillUI;
  for (const MsgId part :
       {MsgId(Skill::ShowAtkUI), MsgId(Skill::ShwoSneakUI), MsgId(Skill::ShowGhostRunUI), MsgId(Skill::ShowItemMenu),
        MsgId(Skill::ShowItemNode), MsgId(Skill::OpenMenu), MsgId(Skill::ShowComposeTip)})
    MsgCenter::SendMsgEasy(part);
  for (const int id : {1001, 1002, 1003}) MsgCenter::SendMsgEasy(TeachSceneSkillUI::UpdateComposeInfo, id, id - 1001);
  MsgCenter::SendMsgEasy(TeachSceneSkillUI::ShowTimeBar, 60.0f);
  MsgCenter::SendMsgEasy(StoryTask::Show, 25033);
  Look("deeds");
  MsgCenter::SendMsgEasy(Skill::ShowMenuTwo);
}

SWEEP(Talk, MotelTest) {
  UIWindows::ReadyWindow(WindowID::Talk);
  MsgCenter::SendMsgEasy(UITalk::Show, 1014);
  RunSeconds(5);
  Look("voice");
  MsgCenter::SendMsgEasy(UITalk::ChangeImage, std::string("Reusing_HeadIcon_Atlas"), std::string("BaseCon_Avatar1"));
}

SWEEP(TeachUICar, MotelTest) {
  UIWindows::ReadyWindow(WindowID::TeachUICar);
}

SWEEP(TeachUIBlackScreen, MotelTest) {
  UIWindows::ReadyWindow(WindowID::TeachUIBlackScreen);
}

}  // namespace
}  // namespace game
