// Advices_Ctrl decides when advice is judged anew, dropped and taken off the black list, and what the panel's buttons
// do.
#include "engine/core/Clock.h"
#include "game/advice/panel/Advices_View.h"
#include "game/audio/AudioController.h"
#include "game/base/night/NightScene.h"
#include "game/base/scene/BuildScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/local/PrefSetting.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/CenterTimer.h"

namespace game {
namespace {

using night::InMotel;

constexpr MsgId kOpenPanel = UIEvents_Build::Initial;
constexpr int kAdviceIsOff = 2;
constexpr float kSecondsOfANewDay = 5;

std::string NameOfABuildingToRaise() {
  const BuildingNet* building = BuildAdviceService::BuildingToRaise();
  const auto* type = building ? StaticData::Current().StaticFix<BuildingFix>(building->buildingID) : nullptr;
  return type ? type->BuildingName : "";
}

}  // namespace

Advices_Ctrl::Advices_Ctrl(Advices_View* view) : UICtrl(view) {
  HOOK_NEW(view);
  view->Act_close.Add(Act<&Advices_Ctrl::btn_close>(this));
  view->Act_veto.Add(Act<&Advices_Ctrl::btn_veto>(this));
  view->Act_done.Add(Act<&Advices_Ctrl::btn_done>(this));
  view->Act_check.Add(Act<&Advices_Ctrl::btn_check>(this));
  On<&Advices_Ctrl::ClearRoleAdvices>(Advice::Regain);
  On<&Advices_Ctrl::CloseDescription>(Advice::CloseDescribeUI);
  On<&Advices_Ctrl::Open>(kOpenPanel);
}

void Advices_Ctrl::Open() {
  Panel().OpenWindow();
}

void Advices_Ctrl::CloseDescription() {
  if (Panel().describeIsShow) {
    Model().NoteRead(Panel().currShowID);
    recordIsChange = true;
  }
  Panel().OpenOrCloseDescribe(false);
}

void Advices_Ctrl::OnRegister() {
  HOOK_OVER(&Advices_Ctrl::OnRegister, UICtrl::OnRegister, this);
  UICtrl::OnRegister();
  Model();
  StartUpdateLogic();
}

void Advices_Ctrl::OnRemove() {
  HOOK_OVER(&Advices_Ctrl::OnRemove, UICtrl::OnRemove, this);
  UICtrl::OnRemove();
  RemoveUpdateLogic();
  Model().WithdrawAll();
}

void Advices_Ctrl::StartUpdateLogic() {
  HOOK(&Advices_Ctrl::StartUpdateLogic, this);
  CenterTimer::AttachTimerAction(TimerAction::OneSecond, Act<&Advices_Ctrl::OnOneSecondJudgeFun>(this));
  CenterTimer::AttachTimerAction(TimerAction::OnUpdate, Act<&Advices_Ctrl::OnUpdateJudgeFun>(this));
}

void Advices_Ctrl::RemoveUpdateLogic() {
  HOOK(&Advices_Ctrl::RemoveUpdateLogic, this);
  CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&Advices_Ctrl::OnOneSecondJudgeFun>(this));
  CenterTimer::RemoveTimerAction(TimerAction::OnUpdate, Act<&Advices_Ctrl::OnUpdateJudgeFun>(this));
}

void Advices_Ctrl::OnOneSecondJudgeFun() {
  HOOK(&Advices_Ctrl::OnOneSecondJudgeFun, this);
  if (PrefSetting::PS().G_Advice() == kAdviceIsOff || !model::Achievements().JudgeShowAdvicesTime()) {
    isShow = false;
    if (Panel().IsVisible()) Panel().CloseWindow();
    return;
  }
  if (!isShow && recordTime > Model().appearTime && model::Player().IsDay()) {
    isShow = true;
    Panel().OpenWindow();
  }
  if (!InMotel()) return;
  shownWay_ = NextStep();
  ++recordTime;
  if (Panel().describeIsShow) return;
  RefreshClearAdvice();
  ClearBlackList();
}

// OnUpdateJudgeFun changes no advice while the player reads one.
void Advices_Ctrl::OnUpdateJudgeFun() {
  HOOK(&Advices_Ctrl::OnUpdateJudgeFun, this);
  if (!InMotel() || !isShow || Panel().describeIsShow) return;
  Model().UpdateRoleState();
  RefreshAdvice();
  RefreshRoleHeadUI();
  Panel().GiveWayTo(shownWay_);
}

bool Advices_Ctrl::AddNext() {
  AdvicesRole role{};
  int id = 0;
  if (!Model().GetAdvicesByPriority(role, id)) return false;
  Model().roleAdvices.Add(role, id);
  recordIsChange = true;
  return true;
}

void Advices_Ctrl::ReplaceOutdated() {
  Advices_Model& model = Model();
  std::vector<AdvicesRole> outdated;
  for (const auto& [role, id] : model.roleAdvices)
    if (!model.JudgeCurrRoleAdvice(id, role)) outdated.push_back(role);
  for (const AdvicesRole role : outdated) {
    model.Withdraw(role);
    recordIsChange = true;
    if (!AddNext()) return;
  }
}

void Advices_Ctrl::RefreshAdvice() {
  HOOK(&Advices_Ctrl::RefreshAdvice, this);
  if (!InMotel()) return;
  StartClearAdvices();
  const Advices_Model& model = Model();
  const auto missing = [&model] { return model.maxAdviceCount - int(model.roleAdvices.Size()); };
  const bool wasFull = missing() == 0;
  ReplaceOutdated();
  if (wasFull) return;
  for (int count = missing(); count > 0; --count) {
    if (AddNext()) continue;
    cantGetAdvice = true;
    return;
  }
}

void Advices_Ctrl::RefreshClearAdvice() {
  HOOK(&Advices_Ctrl::RefreshClearAdvice, this);
  if (!InMotel() || ++refreshTimer <= Model().adviceRefreshTime) return;
  refreshTimer = 0;
  Model().WithdrawAll();
  recordIsChange = true;
}

void Advices_Ctrl::ClearBlackList() {
  HOOK(&Advices_Ctrl::ClearBlackList, this);
  if (Model().blackList.empty() || ++blackListTimer <= Model().blackListClearTime) return;
  Model().ClearBlackList();
  blackListTimer = 0;
}

void Advices_Ctrl::ClearRoleAdvices() {
  HOOK(&Advices_Ctrl::ClearRoleAdvices, this);
  startClear = true;
}

void Advices_Ctrl::StartClearAdvices() {
  HOOK(&Advices_Ctrl::StartClearAdvices, this);
  if (!startClear) return;
  cleartimer += Clock::Delta();
  if (cleartimer <= kSecondsOfANewDay) return;
  Model().BeginDay();
  recordIsChange = true;
  startClear = false;
  cleartimer = 0;
  blackListTimer = 0;
}

void Advices_Ctrl::btn_close() {
  HOOK(&Advices_Ctrl::btn_close, this);
  CloseDescription();
}

void Advices_Ctrl::btn_veto() {
  HOOK(&Advices_Ctrl::btn_veto, this);
  Panel().OpenOrCloseDescribe(false);
  VetoAdvice();
}

void Advices_Ctrl::btn_done() {
  HOOK(&Advices_Ctrl::btn_done, this);
}

void Advices_Ctrl::btn_check(Object* clicked) {
  HOOK(&Advices_Ctrl::btn_check, this, clicked);
  Panel().OpenOrCloseDescribe(true);
  SetContent(Model().btnRole.Get(Advices_View::GetBtnLintKeyByName(clicked->name)));
}

void Advices_Ctrl::btn_click() {
  HOOK(&Advices_Ctrl::btn_click, this);
  Log::Info("btn_click");
}

void Advices_Ctrl::LogCtrl() {
  HOOK(&Advices_Ctrl::LogCtrl, this);
  Log::Info("LogCtrl");
}

void Advices_Ctrl::SetContent(AdvicesRole role) {
  HOOK(&Advices_Ctrl::SetContent, this, role);
  const int* id = Model().roleAdvices.Find(role);
  const AdviceFix* advice = id ? Advices_Model::Row(*id) : nullptr;
  if (!advice) return;
  const bool namesABuilding = advice->desc2.find("{0}") != std::string::npos;
  const std::string words = namesABuilding ? ReplaceAll(advice->desc2, "{0}", NameOfABuildingToRaise()) : advice->desc2;
  Panel().SetDescribeContent(advice->desc1, words, role);
}

// VetoAdvice leaves the place free. The next frame gives it to another adviser, whose face blinks.
void Advices_Ctrl::VetoAdvice() {
  HOOK(&Advices_Ctrl::VetoAdvice, this);
  Advices_Model& model = Model();
  const AdvicesRole role = Panel().currShowRole;
  model.EnterBlackList(Panel().currShowID);
  model.Withdraw(role);
  recordIsChange = true;
  for (const auto& [button, shown] : model.btnRole) {
    if (shown != role) continue;
    isClickVeto = true;
    currTwinkleBtn = button;
    return;
  }
}

void Advices_Ctrl::RefreshRoleHeadUI() {
  HOOK(&Advices_Ctrl::RefreshRoleHeadUI, this);
  if (!std::exchange(recordIsChange, false)) return;
  SetBtnRole();
  SetHead();
}

void Advices_Ctrl::SetBtnRole() {
  HOOK(&Advices_Ctrl::SetBtnRole, this);
  std::vector<AdvicesRole> roles = Model().roleAdvices.Keys();
  if (roles.size() > 2) return;
  const std::vector<AdvicesRole> before = Model().btnRole.Values();
  const auto isNew = [&before](AdvicesRole role) { return std::ranges::count(before, role) == 0; };
  if (std::ranges::any_of(roles, isNew)) AudioController::Instance().SoundPlay("Sound/notice", 0.5f);
  roles.resize(2, AdvicesRole::None);
  Model().btnRole.Set(RoleBtn::RoleHeadIcon_I, roles[0]);
  Model().btnRole.Set(RoleBtn::RoleHeadIcon_II, roles[1]);
}

void Advices_Ctrl::SetHead() {
  HOOK(&Advices_Ctrl::SetHead, this);
  for (const auto& [button, role] : Model().btnRole) {
    Panel().SetRoleHeadIcon(role, button);
    Panel().MarkUnread(!Model().IsRead(Model().roleAdvices.Get(role)), button);
    if (role != AdvicesRole::None && isClickVeto && button == currTwinkleBtn) {
      isClickVeto = false;
      Panel().TwinkleHead(button);
    } else {
      Panel().SetShowOrHideRoleHead(role != AdvicesRole::None, button);
    }
  }
}

}  // namespace game
