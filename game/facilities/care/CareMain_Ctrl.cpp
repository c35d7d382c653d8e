#include "game/facilities/care/CareMain_Ctrl.h"

#include "game/base/construction/BuildingCare.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/heroes/Engaged.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/facilities/courses/Courses.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/HeroRequests.h"

namespace game {

struct CareLook {
  BuildType type{};
  std::vector<HeroPROP> columns{};  // columns A, B and C; a session raises the last two
  const char* titleChild = "";
  TxT title{}, result{}, leftTime{}, description{}, start{}, occupied{}, done{};
};

namespace {

const CareLook& CareLookOf(BuildType type) {
  static const CareLook kLooks[] = {{BuildType::Desk,
                                     {HeroPROP::TREAT, HeroPROP::EXPLORE},
                                     "DeskTitleTxt",
                                     TxT::build_DeskMain_DeskTitleTxt,
                                     TxT::build_DeskMain_ResultTitleTxt,
                                     TxT::build_DeskMain_LeftTimeTitleTxt,
                                     TxT::build_DeskMain_DescTxt,
                                     TxT::build_DeskMain_EnterBtnTxt,
                                     TxT::build_DeskMain_OccupyBtnTxt,
                                     TxT::build_DeskMain_readDone},
                                    {BuildType::Training,
                                     {HeroPROP::ENERGY, HeroPROP::MOVE_SPEED},
                                     "TrainTitleTxt",
                                     TxT::build_TrainMain_DeskTitleTxt,
                                     TxT::build_TrainMain_ResultTitleTxt,
                                     TxT::build_TrainMain_LeftTimeTitleTxt,
                                     TxT::build_TrainMain_DescTxt,
                                     TxT::build_TrainMain_EnterBtnTxt,
                                     TxT::build_TrainMain_OccupyBtnTxt,
                                     TxT::build_TrainMain_trainDone},
                                    {BuildType::TreatMent,
                                     {HeroPROP::ATTACK, HeroPROP::DEFENCE, HeroPROP::HP},
                                     "TreatMentTitleTxt",
                                     TxT::build_TreatMentMain_TreatMentTitleTxt,
                                     TxT::build_TreatMentMain_ResultTitleTxt,
                                     TxT::build_TreatMentMain_LeftTimeTitleTxt,
                                     TxT::build_TreatMentMain_DescTxt,
                                     TxT::build_TreatMentMain_EnterBtnTxt,
                                     TxT::build_TreatMentMain_OccupyBtnTxt,
                                     TxT::build_TreatMentMain_done}};
  return *std::ranges::find(kLooks, type, &CareLook::type);
}

DeskRoleState StatusOf(RoleBuildingTaskState task) {
  switch (task) {
    case RoleBuildingTaskState::NonUse:
      return DeskRoleState::Idle;
    case RoleBuildingTaskState::Playing:
      return DeskRoleState::Having;
    case RoleBuildingTaskState::Suspend:
      return DeskRoleState::Suspend;
    case RoleBuildingTaskState::Used:
      break;
  }
  return DeskRoleState::Finish;
}

}  // namespace

CareMain_Ctrl::CareMain_Ctrl(UIView* view, CareModel& shared)
    : UICtrl(view), model(shared), look_(CareLookOf(shared.facility.type)) {
  On<&CareMain_Ctrl::act_show>(model.facility.messages.updateMain);
}

void CareMain_Ctrl::OnRegister() {
  HOOK_OVER(&CareMain_Ctrl::OnRegister, UICtrl::OnRegister, this);
  Child("CloseBtn").OnClick(Act<&UIPanel::CloseWindow>(ViewComponent.Get()));
  for (const char* button : {"EnterBtn", "PauseAndResumeBtn"}) Child(button).OnClick([this] { btn_ok(); });
  timers_.Attach(TimerAction::OneSecond, [this] {
    if (ViewComponent && ViewComponent->IsVisible()) act_updateSecond();
  });
  MultiLanguageTxt();
}

void CareMain_Ctrl::MultiLanguageTxt() {
  HOOK(&CareMain_Ctrl::MultiLanguageTxt, this);
  Child(look_.titleChild).Text(look_.title);
  Child("ResultTitleTxt").Text(look_.result);
  Child("LeftTimeTitleTxt").Text(look_.leftTime);
  Child("EnterBtnTxt").Text(look_.start);
  Child("OccupyBtnTxt").Text(look_.occupied);
}

void CareMain_Ctrl::Activate(const script::Values& args) {
  HOOK_OVER(&CareMain_Ctrl::Activate, UICtrl::Activate, this, args);
  act_show();
}

void CareMain_Ctrl::act_show() {
  HOOK(&CareMain_Ctrl::act_show, this);
  model.UpdateGetBuildingTaskFormNet();
  model.SetSelectRole();
  UpdateUIInfo();
}

// act_updateSecond updates everything, and not only the times, because a session may end while the window is open.
void CareMain_Ctrl::act_updateSecond() {
  HOOK(&CareMain_Ctrl::act_updateSecond, this);
  model.UpdateGetBuildingTaskFormNet();
  UpdateUIInfo();
}

void CareMain_Ctrl::btn_select(int roleID) {
  HOOK(&CareMain_Ctrl::btn_select, this, roleID);
  model.selectRoleID = roleID;
  UpdateUIInfo();
}

void CareMain_Ctrl::UpdateUIInfo() {
  HOOK(&CareMain_Ctrl::UpdateUIInfo, this);
  BindTo(*ViewComponent, model.Building());
  ShowStanding(Child("Standing_n"), model.Building());
  for (const int id : model::Heroes().allHeroNet.Keys()) SetBaseRoleInfo(id);
  UpdateRoleTaskState();
  ShowGains();
  const int left = model.buildingTaskInfo.Get(model.selectRoleID).leftTime;
  Child("LeftTimeTxt").Text(left > 0 ? FormatClock(left, ClockStyle::HoursMinutesSeconds) : "--");
  const TrainBtnState button = model.GetTrainBtnState();
  const int bar = WhatBars(button);
  SetBtnState(button);
  for (const char* name : {"EnterBtn", "PauseAndResumeBtn"}) Child(name).Enable(bar == 0);
  Child("DescTxt")
      .Text(bar == 0 ? TxTExtensions::txt_f(look_.description, model.session.RadiationRemoved(Effect()))
                     : WhyNoCare(bar, *model.Building(), model.session.activity))
      .Tint(bar == 0 ? kit::Ink::Soft : kit::Ink::Short);
}

int CareMain_Ctrl::WhatBars(TrainBtnState button) const {
  const auto building = model.Building();
  if (!building || button == TrainBtnState::Pause || button == TrainBtnState::Occupied) return 0;
  if (model.GetRoleBusyState(model.selectRoleID)) return int(TxT::building_TrainState_busy);
  if (button == TrainBtnState::Resume) return BuildingCheck::Instance().IsResumeCheck(*building);
  return int(WhatBarsCare(*building, model.selectRoleID, model.session.activity));
}

// ShowGains shows the gains of the session, or of the course that the chosen hero is taking instead.
void CareMain_Ctrl::ShowGains() {
  const auto building = model.Building();
  const bool isIn = building && model.GetTrainBtnState() != TrainBtnState::Occupied;
  const std::optional<Course> course = isIn ? CourseUnderWay(*building) : std::nullopt;
  const std::string effect = Format("{0}", Effect());
  for (const int i : {0, 1}) {
    const rules::CareSession::Gain& gain = model.session.gains[i];
    const kit::Node name = Child(Format("Gain{0}Name", i + 1));
    course ? name.Text(i == 0 ? course->name : course->gain)
           : name.Text(Format("{0} +{1} ×", heroes::NameOf(gain.attribute), gain.points));
    Child(fmt::format("Value{:c}Interval", char('A' + look_.columns.size() - 2 + i))).Text(course ? "" : effect);
  }
}

void CareMain_Ctrl::SetBaseRoleInfo(int roleID) {
  HOOK(&CareMain_Ctrl::SetBaseRoleInfo, this, roleID);
  const kit::Node slot = SlotPart("Head{0}", roleID).Show(model.buildingTaskInfo.Contains(roleID));
  slot.Select(roleID == model.selectRoleID).OnClick([this, roleID] { btn_select(roleID); });
  slot["Name_n"].Text(heroes::Role(roleID).defaultName);
  heroes::ShowStanding(SlotPart("HeadIcon{0}Img", roleID), roleID);
  char letter = 'A';
  for (const HeroPROP attribute : look_.columns) {
    slot[fmt::format("Key{}_n", letter)].Text(heroes::NameOf(attribute));
    slot[fmt::format("Value{}{}Txt", letter++, roleID % 1000)].Text(heroes::AttributeText(roleID, attribute));
  }
  if (model.session.radiationRemoved == 0) return;
  const int radiation = heroes::Record(roleID).currRadiation;
  slot["RadiationKey_n"].Text(TxT::roleProp_radiate);
  slot["Radiation_n"].Text(TxT::item_percent_f1, radiation).Tint(radiation > 0 ? kit::Ink::Short : kit::Ink::Text);
}

void CareMain_Ctrl::UpdateRoleTaskState() {
  HOOK(&CareMain_Ctrl::UpdateRoleTaskState, this);
  for (const auto& [id, task] : model.buildingTaskInfo) {
    SlotPart("Treat{0}State", id).Text(GetRoleReadState(task.state, task.Progress()));
    const bool isBusy = model.GetRoleBusyState(id);
    SlotPart("State{0}Txt", id).Text(GetRoleStateInfo(isBusy ? DeskRoleState::Busy : StatusOf(task.state)));
    SlotPart("Head{0}", id)["Progress_n"].Fill(float(task.Progress()) / 100);
  }
}

std::string CareMain_Ctrl::GetRoleStateInfo(DeskRoleState state) {
  HOOK(&CareMain_Ctrl::GetRoleStateInfo, state);
  switch (state) {
    case DeskRoleState::Idle:
      return TxTExtensions::txt(TxT::build_State_idle);
    case DeskRoleState::Busy:
      return TxTExtensions::txt(TxT::build_State_using);
    case DeskRoleState::Having:
      return TxTExtensions::txt(TxT::build_State_having);
    case DeskRoleState::Suspend:
      return TxTExtensions::txt(TxT::build_State_suspend);
    case DeskRoleState::Finish:
      break;
  }
  return "--";
}

std::string CareMain_Ctrl::GetRoleReadState(RoleBuildingTaskState readState, int progress) const {
  HOOK(&CareMain_Ctrl::GetRoleReadState, this, readState, progress);
  switch (readState) {
    case RoleBuildingTaskState::NonUse:
      return TxTExtensions::txt_f(TxT::build_strengthen_Surplus, 1);
    case RoleBuildingTaskState::Used:
      return TxTExtensions::txt(look_.done);
    case RoleBuildingTaskState::Playing:
      return Format("{0}%", progress);
    case RoleBuildingTaskState::Suspend:
      return TxTExtensions::txt_f(TxT::build_strengthen_Suspending, progress);
  }
  return {};
}

void CareMain_Ctrl::SetBtnState(TrainBtnState btnState) {
  HOOK(&CareMain_Ctrl::SetBtnState, this, btnState);
  Child("EnterBtn").Show(btnState == TrainBtnState::Start);
  Child("OccupyBtn").Show(btnState == TrainBtnState::Occupied);
  Child("PauseAndResumeBtn").Show(btnState == TrainBtnState::Pause || btnState == TrainBtnState::Resume);
  Child("PauseAndResumeBtnTxt")
      .Text(btnState == TrainBtnState::Pause ? TxT::build_strengthen_Suspend : TxT::build_strengthen_continue);
}

void CareMain_Ctrl::btn_ok() {
  HOOK(&CareMain_Ctrl::btn_ok, this);
  const TrainBtnState button = model.GetTrainBtnState();
  if (button == TrainBtnState::Occupied || kit::Refused(WhatBars(button))) return;
  if (button == TrainBtnState::Pause)
    return Confirm(TxTExtensions::txt(TxT::building_TrainState_suspend), &CareMain_Ctrl::PauseOfflineTrainReauest);
  if (button == TrainBtnState::Resume)
    return Confirm(TxTExtensions::txt(TxT::building_TrainState_reStart), &CareMain_Ctrl::ResumeOfflineTrainReauest);
  Confirm(WhatStartBrings(), &CareMain_Ctrl::StartOfflineTrainReauest);
}

std::string CareMain_Ctrl::WhatStartBrings() const {
  constexpr TxT kComma{10519};
  std::string gains;
  for (const rules::CareSession::Gain& gain : model.session.gains)
    gains += (gains.empty() ? "" : TxTExtensions::txt(kComma)) +
             Format("{0}\u00A0+{1:0.##}", heroes::NameOf(gain.attribute), gain.points * Effect());
  return TxTExtensions::txt_f(TxT::building_TrainState_start, heroes::Role(model.selectRoleID).defaultName,
                              FormatClock(model.onceTotalTime()), gains);
}

void CareMain_Ctrl::Confirm(const std::string& question, void (CareMain_Ctrl::*request)()) {
  kit::Ask(question, {ViewComponent.Get(), [this, request] { (this->*request)(); }});
}

template <class Request>
bool CareMain_Ctrl::Send() const {
  Request request;
  request.heroGUID = heroes::Record(model.selectRoleID).heroGUID;
  request.buildingGUID = model.buildingGUID;
  return RequestLock::Send(&ViewComponent->Owner(), request,
                           [hero = heroes::Engage(model.selectRoleID)](const NetMessage&) {});
}

void CareMain_Ctrl::StartOfflineTrainReauest() {
  HOOK(&CareMain_Ctrl::StartOfflineTrainReauest, this);
  if (Send<StartOfflineTrainRequest>()) Leave();
}

void CareMain_Ctrl::PauseOfflineTrainReauest() {
  HOOK(&CareMain_Ctrl::PauseOfflineTrainReauest, this);
  Send<PauseOfflineTrainRequest>();
}

void CareMain_Ctrl::ResumeOfflineTrainReauest() {
  HOOK(&CareMain_Ctrl::ResumeOfflineTrainReauest, this);
  if (Send<ResumeOfflineTrainRequest>()) Leave();
}

// Leave closes all windows of the building: when the player has sent a hero in, nothing is left to do there.
void CareMain_Ctrl::Leave() {
  ViewComponent->CloseWindow();
  BuildingKind::CloseWindowsBut(WindowID{});
}

TYPES_BY([](TypeTable& types) {
  types.Add<DeskRoleState>();
  for (const char* name : {"DeskMain_View.DeskRoleState", "TrainMain_View.TrainRoleState"})
    types.AddAs<DeskRoleState>(name);
});

}  // namespace game
