#include "game/account/goals/Achievement_View.h"

#include "engine/animation/Tweens.h"
#include "game/account/goals/GoalList.h"
#include "game/audio/AudioController.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {
namespace {

constexpr float kUntilItStands = 0.1f;

const AchievementFixData* GoalOf(int achievementID) {
  return StaticData::Current().StaticFix<AchievementFixData>(achievementID);
}

// ProgressOf returns zeros for an achievement that the server has not mentioned yet.
AchievementNet ProgressOf(int achievementID) {
  return model::Achievements().allAchievement.Get(achievementID);
}

AchievementAchievedState StateOf(int achievementID) {
  return ProgressOf(achievementID).achieved == 1 ? AchievementAchievedState::Achieved
                                                 : AchievementAchievedState::Unachieved;
}

bool LeadAlike(const GoalStep& one, const GoalStep& other) {
  return one.building == other.building && one.spot.has_value() == other.spot.has_value() && one.button == other.button;
}

// LeadByDay shows no marks at night, when the avatar walks nowhere and windows show the yard as a picture. The last of
// these pictures is dawn's, and after a night on watch the day has begun when it is still open.
void LeadByDay(GuideLine& line, Vec3 place) {
  const Doing here = LevelScene::Here();
  const bool isNight = here == Doing::Supper || here == Doing::Watch || here == Doing::Morning ||
                       UIWindows::IsVisible(WindowID::NightDefenceResultPanel);
  isNight ? line.Clear() : line.LeadTo(place);
}

std::string WithBreaks(const std::string& text) {
  return ReplaceAll(text, "*n", "\n");
}

}  // namespace

std::shared_ptr<UICtrl> Achievement_View::NewCtrl() {
  HOOK(&Achievement_View::NewCtrl, this);
  return std::make_shared<Achievement_Ctrl>(this);
}

PanelTables Achievement_View::Tables() {
  return {.captions = {{"TeachTxt", TxT::achievement_ShowHelpContent},
                       {"TipsBtnTxt", TxT::achievement_ShowTips},
                       {"RewardTxt", TxT::achievement_AchievedTarget},
                       {"RewardGrayTxt", TxT::achievement_AchievedTarget}},
          .clicks = {{"HideBtn", [this] { Leave(false); }},
                     {"CloseBtn", [this] { Leave(false); }},
                     {"TeachBtn", [this] { Leave(true); }},
                     {"TipsBtn", [this] { Leave(true); }},
                     {"CloseHelpBtn", [this] { ShowByScale(GetGameObject("HelpPanel"), false); }},
                     {"RewardBtn", [this] { Claim("RewardBtn"); }},
                     {"RewardGrayBtn", [this] { Claim("RewardGrayBtn"); }}}};
}

void Achievement_View::Initial() {
  HOOK_OVER(&Achievement_View::Initial, UIView::Initial, this);
  UIView::Initial();
  On<&Achievement_View::OnPlaced>(BuildSceneBuilding::EnsureConstruction);
  On<&Achievement_View::OnAsked>(GoalWayNews::Asked);
  Run(KeepShowingTheWay());
}

void Achievement_View::Show() {
  HOOK_OVER(&Achievement_View::Show, UIPanel::Show, this);
  UIPanel::Show();
  ShowByScale(GetGameObject("HelpPanel"), false);
  guide_.Clear();
  SendMsgEasy(UIMainPanel::HideFocusUI);
}

void Achievement_View::Hide() {
  HOOK_OVER(&Achievement_View::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  ShowTheWay();
}

// KeepShowingTheWay shows the way again when the player comes back to the motel, where this window is closed at first.
Routine Achievement_View::KeepShowingTheWay() {
  AWAIT(Until([] { return model::Player().loadIsDone; }));
  if (!IsVisible()) ShowTheWay();
  while (true) {
    AWAIT(Seconds(1));
    if (IsVisible()) continue;
    const GoalStep next = NextStep();
    if (!LeadAlike(next, shown_))
      ShowTheWay();
    else if (next.spot)
      LeadByDay(guide_, *next.spot);
  }
}

// A placed building becomes visible only a moment later, so the way is drawn after kUntilItStands.
void Achievement_View::OnPlaced() {
  CallAfter(kUntilItStands, [this] {
    if (!IsVisible()) ShowTheWay();
  });
}

void Achievement_View::OnAsked() {
  if (!IsVisible()) ShowTheWay();
}

void Achievement_View::ShowTheWay() {
  guide_.Clear();
  SendMsgEasy(UIMainPanel::HideFocusUI);
  const AchievementFixData* goal = GoalInHand();
  shown_ = NextStep();
  if (shown_.spot)
    LeadByDay(guide_, *shown_.spot);
  else if (shown_.button || (goal && goal->hasUIPos == 1))
    SendMsgEasy(UIMainPanel::ShowFocusUI, goal ? goal->achieveID : 0);  // 0 is a wish
}

void Achievement_View::Leave(bool withTips) {
  const int goal = static_cast<Achievement_Ctrl&>(*ctrlComponent).currID;
  if (withTips) ShowCurrentGoal();
  if (withTips) SendMsgEasy(UIMainPanel::OpenAchievementTips, goal);
  CloseWindow();
  SendMsgEasy(UIMainPanel::BackOriginAchievementState, goal, StateOf(goal));
}

void Achievement_View::Claim(const char* button) {
  AchievementConfirmRequest request;
  request.achievementID = static_cast<Achievement_Ctrl&>(*ctrlComponent).currID;
  // The window closes, because it would cover the notice that the reward has come by mail.
  RequestLock::Send(GetGameObject(button), request, {this, [this](const NetMessage& outcome) {
                                                       if (outcome.OK()) Leave(false);
                                                     }});
}

void Achievement_View::Fill(int achievementID) {
  HOOK(&Achievement_View::Fill, this, achievementID);
  const AchievementFixData* goal = GoalOf(achievementID);
  if (!goal) {
    CloseWindow();
    return SendMsgEasy(UIMainPanel::HideAchieveAbbr);
  }
  const AchievementNet progress = ProgressOf(achievementID);
  const bool achieved = progress.achieved == 1;
  const kit::Node window(this);
  window["TitleTxt"].Text(goal->desc);
  window["ContentTxt"].Text(WithBreaks(goal->content));
  achieved ? window["ProcessTxt"].Text(TxT::achievement_Done)
           : window["ProcessTxt"].Text(TxT::achievement_Doing, progress.progress, goal->achieveCount);
  window["RewardBtn"].Show(achieved);
  window["RewardGrayBtn"].Show(!achieved).Enable(false);
  for (const char* way : {"TeachBtn", "TipsBtn"}) window[way].Show(!achieved);
  window["Waiting_n"].Show(!achieved);
  window["Reached_n"].Show(achieved);
  window["HelpTitleTxt"].Text(goal->desc);
  window["HelpContentTxt"].Text(WithBreaks(NextStepOf(goal).words));
  SendMsgEasy(UIMainPanel::UpdateAchievementAbbrTxt, achievementID, StateOf(achievementID));
}

void Achievement_View::PlayAnimation() {
  HOOK(&Achievement_View::PlayAnimation, this);
  const auto* how = Owner().Get<AchievementAniParm>();
  if (!how) return;
  if (how->way1) {
    tween::PunchPosition(Owner(), how->punch * float(how->punchCross), how->duration, how->vibrato);
    return;
  }
  Tween::Sequence(Owner())
      .Append(tween::Turn(Owner(), {0, 0, how->rotateAngle}, how->time))
      .Append(tween::Turn(Owner(), {0, 0, -how->rotateAngle}, how->time * 2))
      .Append(tween::Turn(Owner(), {}, how->time))
      .SetLoops(how->cycleTimes);
}

void Achievement_View::ShowFirst() {
  HOOK(&Achievement_View::ShowFirst, this);
  const auto goals = GoalsInOrder();
  if (goals.empty()) return;
  const AchievementFixData& first = *goals.front();
  const kit::Node window(this);
  window["TitleTxt"].Text(first.desc);
  window["ContentTxt"].Text(WithBreaks(first.content));
  window["ProcessTxt"].Text(Format("{0}/{1}", 0, first.achieveCount));
  SendMsgEasy(UIMainPanel::UpdateAchievementAbbrTxt, first.achieveID, AchievementAchievedState::Unachieved);
}

std::string Achievement_View::AchievedText(int count) const {
  HOOK(&Achievement_View::AchievedText, this, count);
  return TxTExtensions::txt_f(TxT::achievement_Achieved, count);
}

Achievement_Ctrl::Achievement_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  On<&Achievement_Ctrl::UpdatePanel>(BuildAchievement::UpdateAchievementPanel);
  On<&Achievement_Ctrl::CheerAgain>(BuildAchievement::PlayUpdateIDAni);
}

void Achievement_Ctrl::CheerAgain() {
  ViewAs<Achievement_View>().PlayAnimation();
}

void Achievement_Ctrl::OnRegister() {
  HOOK_OVER(&Achievement_Ctrl::OnRegister, ICtrl::OnRegister, this);
  const auto goals = GoalsInOrder();
  currID = goals.empty() ? -1 : goals.front()->achieveID;
  if (std::exchange(model::Achievements().loginRecord, false))
    MsgCenter::SendMsgEasy(UIMainPanel::SetAchievementEndState);
  UpdatePanel();
}

int Achievement_Ctrl::GetSuitCurrAchievementID() {
  HOOK(&Achievement_Ctrl::GetSuitCurrAchievementID, this);
  AchievementInfo& all = model::Achievements();
  all.currAchieveID = all.nextAchieveID = -1;
  for (const auto& goal : GoalsInOrder()) {
    const AchievementNet* record = all.allAchievement.Find(goal->achieveID);
    if (all.currAchieveID == -1 && (!record || record->received == 0)) {
      all.currAchieveID = goal->achieveID;
      if (record) continue;
    }
    if (all.currAchieveID == -1 || (record && record->achieved == 1)) continue;
    all.nextAchieveID = goal->achieveID;
    break;
  }
  if (all.currAchieveID == -1) {
    Log::Info("所有成就都已完成且领取");
    all.allAchieveAchieved = true;
  }
  return currID = all.currAchieveID;
}

void Achievement_Ctrl::UpdatePanel() {
  HOOK(&Achievement_Ctrl::UpdatePanel, this);
  ViewAs<Achievement_View>().Fill(GetSuitCurrAchievementID());
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateMainBtnShowState, currID);
  const int reached = ProgressOf(currID).achieved == 1 ? currID : -1;
  if (std::exchange(reachedID_, reached) == reached || reached == -1) return;
  AudioController::Instance().SoundPlay("Sound/level_up");
  ViewAs<Achievement_View>().ClearGuideLine();
  MsgCenter::SendMsgEasy(UIMainPanel::HideFocusUI);
}

void Achievement_Ctrl::LogCtrl() const {
  HOOK(&Achievement_Ctrl::LogCtrl, this);
  Log::Info("LogCtrl");
}

TYPES(Achievement_View, Achievement_Ctrl, AchievementAniParm);

}  // namespace game
