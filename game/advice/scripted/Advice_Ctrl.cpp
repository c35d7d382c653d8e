// Advice_Ctrl has the earlier advice panel's clock, which ticks once a second, and its buttons.
#include "game/advice/scripted/Advice_View.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/local/PrefSetting.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/framework/CenterTimer.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

constexpr int kSwitchedOff = 2;

}  // namespace

Advice_Ctrl::Advice_Ctrl(Advice_View* view) : UICtrl(view) {
  HOOK_NEW(view);
  tempAllOperableRole = {AdviceRole::Role_1001, AdviceRole::Role_1002, AdviceRole::Role_1003, AdviceRole::Role_1004};
  view->Act_close.Add(Act<&Advice_Ctrl::btn_close>(this));
  view->Act_veto.Add(Act<&Advice_Ctrl::btn_veto>(this));
  view->Act_done.Add(Act<&Advice_Ctrl::btn_done>(this));
  view->Act_check.Add(Act<&Advice_Ctrl::btn_check>(this));
  view->Act_check1.Add(Act<&Advice_Ctrl::btn_check1>(this));
  view->Act_check2.Add(Act<&Advice_Ctrl::btn_check2>(this));
  view->Act_check3.Add(Act<&Advice_Ctrl::btn_check3>(this));
  view->Act_check4.Add(Act<&Advice_Ctrl::btn_check4>(this));
  view->Act_checkOldman.Add(Act<&Advice_Ctrl::btn_checkOldman>(this));
  view->Act_param.Add(Act<&Advice_Ctrl::btn_param>(this));
  On<&Advice_Ctrl::Appear>(UIEvents_Build::Initial);
}

void Advice_Ctrl::Appear() {
  ShowByScale(&Panel().Owner(), true);
}

void Advice_Ctrl::OnRegister() {
  HOOK_OVER(&Advice_Ctrl::OnRegister, UICtrl::OnRegister, this);
  UICtrl::OnRegister();
  appearTime = ConfigExtensions::Value<int>(Config::AdviceUIAppearTime);
  adviceRefreshTime = ConfigExtensions::Value<int>(Config::AdviceRefreshTime);
  blackListClearTime = ConfigExtensions::Value<int>(Config::AdviceBlackListClearTime);
  CenterTimer::AttachTimerAction(TimerAction::OneSecond, Act<&Advice_Ctrl::OnOneSecondJudgeFun>(this));
}

void Advice_Ctrl::OnRemove() {
  HOOK_OVER(&Advice_Ctrl::OnRemove, UICtrl::OnRemove, this);
  UICtrl::OnRemove();
  CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&Advice_Ctrl::OnOneSecondJudgeFun>(this));
}

// OnOneSecondJudgeFun also shows and hides the panel, because UIWindows does not open it.
void Advice_Ctrl::OnOneSecondJudgeFun() {
  HOOK(&Advice_Ctrl::OnOneSecondJudgeFun, this);
  const bool isOn = PrefSetting::PS().G_Advice() != kSwitchedOff;
  ShowByScale(&Panel().Owner(), isOn);
  if (!isOn || GameScene::CurrentGSID() != GameSceneID::Main_Motel) return;
  isShow |= ++recordTime > appearTime;
  UpdateAvailableRoleList();
  SolveRoleAdvice();
  RefreshAdvice();
  ClearBlackList();
}

void Advice_Ctrl::UpdateAvailableRoleList() {
  HOOK(&Advice_Ctrl::UpdateAvailableRoleList, this);
  for (const AdviceRole role : tempAllOperableRole) {
    std::vector<AdviceRole>& from = Panel().IsFree(role) ? Panel().busyRole : Panel().freeRole;
    std::vector<AdviceRole>& to = Panel().IsFree(role) ? Panel().freeRole : Panel().busyRole;
    if (std::erase(from, role) == 0) continue;
    to.push_back(role);
    roleListIsChanged = true;
  }
  if (!std::exchange(roleListIsChanged, false)) return;
  Log::Info("在此次执行过程中，角色列表因角色忙碌状态变动而发生了改变");
  numCount = 0;
  JudgeRoleState();
}

void Advice_Ctrl::JudgeRoleState() {
  HOOK(&Advice_Ctrl::JudgeRoleState, this);
  for (const AdviceRole role : std::vector(Panel().busyRole)) {
    if (!Panel().ButtonOf(role)) continue;
    Panel().roleAdvice.Remove(role);
    Panel().GetNewRoleAdvice(role);
  }
}

void Advice_Ctrl::SolveRoleAdvice() {
  HOOK(&Advice_Ctrl::SolveRoleAdvice, this);
  tempRole.clear();
  for (const auto& [role, id] : Panel().roleAdvice) {
    if (Panel().JudgeCurrRoleAdvice(id, role)) continue;
    Log::Info("{}:{}当前建议已无法通过", EnumName(role), id);
    tempRole.push_back(role);
  }
  for (const AdviceRole outdated : tempRole) {
    Panel().roleAdvice.Remove(outdated);
    AdviceRole role = AdviceRole::None;
    int id = 0;
    const bool found = Panel().GetAdviceByProiority(role, id);
    if (found) Panel().roleAdvice.Add(role, id);
    if (const auto button = Panel().ButtonOf(outdated)) Panel().btnRole.Set(*button, found ? role : AdviceRole::None);
    Panel().ReSetRoleHeadIconByBtnRole();
  }
}

void Advice_Ctrl::RefreshAdvice() {
  HOOK(&Advice_Ctrl::RefreshAdvice, this);
  if (++refreshTimer <= adviceRefreshTime) return;
  refreshTimer = numCount = 0;
  Log::Info("执行了一次刷新操作");
}

void Advice_Ctrl::ClearBlackList() {
  HOOK(&Advice_Ctrl::ClearBlackList, this);
  if (Panel().blackList.empty() || ++blackListTimer <= blackListClearTime) return;
  Panel().blackList.clear();
  blackListTimer = 0;
  Log::Info("清空一次黑名单");
}

void Advice_Ctrl::ReSetAdvice() {
  HOOK(&Advice_Ctrl::ReSetAdvice, this);
  Panel().roleAdvice.Clear();
  std::vector<std::pair<RoleHeadIconBtnName, AdviceRole>> found;
  for (const auto& [button, shown] : Panel().btnRole) {
    AdviceRole role = AdviceRole::None;
    int id = 0;
    if (shown != AdviceRole::None || !Panel().GetAdviceByProiority(role, id)) continue;
    Panel().roleAdvice.Add(role, id);
    found.emplace_back(button, role);
  }
  for (const auto& [button, role] : found) {
    Panel().btnRole.Set(button, role);
    Panel().ReSetRoleHeadIconByBtnRole();
  }
  Log::Info("刷新出了几项{}", found.size());
}

void Advice_Ctrl::btn_close() {
  HOOK(&Advice_Ctrl::btn_close, this);
  Panel().CloseOrOpenDescribe(true);
}

void Advice_Ctrl::btn_veto() {
  HOOK(&Advice_Ctrl::btn_veto, this);
  Panel().CloseOrOpenDescribe(true);
  Panel().VetoOrDoneAdvice();
}

void Advice_Ctrl::btn_done() {
  HOOK(&Advice_Ctrl::btn_done, this);
  Panel().CloseOrOpenDescribe(true);
  Panel().VetoOrDoneAdvice();
}

void Advice_Ctrl::btn_check(Object* clicked) {
  HOOK(&Advice_Ctrl::btn_check, this, clicked);
  Panel().CloseOrOpenDescribe(false);
  Panel().SetCurrContent(Panel().btnRole.Get(Advice_View::GetBtnLintKeyByName(clicked->name)));
}

void Advice_Ctrl::ShowOwn(AdviceRole role) {
  Panel().CloseOrOpenDescribe(false);
  if (!Panel().roleAdviceID.Contains(role)) Panel().UsedAdvice(role);
  Panel().SetContent(role);
}

void Advice_Ctrl::btn_check1() {
  HOOK(&Advice_Ctrl::btn_check1, this);
  ShowOwn(AdviceRole::Role_1001);
}

void Advice_Ctrl::btn_check2() {
  HOOK(&Advice_Ctrl::btn_check2, this);
  ShowOwn(AdviceRole::Role_1002);
}

void Advice_Ctrl::btn_check3() {
  HOOK(&Advice_Ctrl::btn_check3, this);
  ShowOwn(AdviceRole::Role_1003);
}

void Advice_Ctrl::btn_check4() {
  HOOK(&Advice_Ctrl::btn_check4, this);
  ShowOwn(AdviceRole::Role_1004);
}

void Advice_Ctrl::btn_checkOldman() {
  HOOK(&Advice_Ctrl::btn_checkOldman, this);
  ShowOwn(AdviceRole::OldMan);
}

void Advice_Ctrl::btn_param(Object* clicked) {
  HOOK(&Advice_Ctrl::btn_param, this, clicked);
  Log::Info("{}", clicked->name);
}

void Advice_Ctrl::btn_click() {
  HOOK(&Advice_Ctrl::btn_click, this);
  Log::Info("btn_click");
}

void Advice_Ctrl::LogCtrl() {
  HOOK(&Advice_Ctrl::LogCtrl, this);
  Log::Info("LogCtrl");
}

}  // namespace game
