// The current goal (achievement) on the main screen: a strip that names it, its tips, and a ring around the button
// where it begins.
#include "engine/animation/Tweens.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvases.h"
#include "game/base/avatar/CharactorView.h"
#include "game/base/goal/GoalStep.h"
#include "game/base/hud/Headroom.h"
#include "game/base/hud/MainPanelView.h"
#include "game/base/yard/Yard.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

using StripByState = void (MainPanelView::*)(int, AchievementAchievedState);
using StripByWords = void (MainPanelView::*)(const std::string&, const std::string&);

const AchievementFixData* GoalRow(int achievementID) {
  return StaticData::Current().StaticFix<AchievementFixData>(achievementID);
}

bool IsAvatarWalking() {
  const Yard* motel = Yard::Current();
  const auto* man = motel && motel->oldMan ? motel->oldMan->Get<CharactorView>() : nullptr;
  return man && man->charactorCtrl && man->charactorCtrl->offset != Vec3{};
}

// The notices stand in a column, so a hidden one is also switched off, to free its place.
void ShowInColumn(Object* notice, bool shown) {
  ShowByScale(notice, shown);
  kit::Node(notice).Show(shown);
}

// EnterAnew plays a part's Entrance again, though the part may be in sight.
void EnterAnew(Object& part) {
  part.SetActive(false);
  part.SetActive(true);
}

}  // namespace

void MainPanelView::ListenToGoals() {
  using Self = MainPanelView;
  On<&Self::BackOriginStateAndSetAchievementAbbrContent>(UIMainPanel::BackOriginAchievementState);
  On<StripByState(&Self::UpdateAchievementAbbrTxtState)>(UIMainPanel::UpdateAchievementAbbrTxt);
  On<&Self::AwaitTurnOfGoal>(UIMainPanel::SetAchievementEndState);
  On<&Self::HideGoal>(UIMainPanel::HideAchieveAbbr);
  On<&Self::OpenAchievementTipsPanel>(UIMainPanel::OpenAchievementTips);
  On<&Self::CloseAchievementTipsPanel>(UIMainPanel::CloseAchievementTips);
  On<&Self::ShowFocusUI>(UIMainPanel::ShowFocusUI);
  On<&Self::HideFocus>(UIMainPanel::HideFocusUI);
}

void MainPanelView::SetUpGoal() {
  AddButtonLisenter("AchievementAbbrBtn", Act<&MainPanelView::OpenAchievementPanelBtnCallBack>(this));
  AddButtonLisenter("AchievementCloseTipsBtn", Act<&MainPanelView::CloseAchievementTipsPanel>(this));
  ShowInColumn(GetGameObject("AchievementTipsPanel"), false);
  HideGoal();  // until the strip has a text
  HideFocus();
}

void MainPanelView::UpdateAchievementAbbrTxtState(int achievementID, AchievementAchievedState state) {
  HOOK(StripByState(&MainPanelView::UpdateAchievementAbbrTxtState), this, achievementID, state);
  const AchievementFixData* goal = GoalRow(achievementID);
  if (!goal) return;
  const bool done = state == AchievementAchievedState::Achieved;
  std::string suffix;
  if (done || state == AchievementAchievedState::Unachieved) {
    suffix = TxTExtensions::txt(done ? TxT::achievement_MainPanel_Done : TxT::achievement_MainPanel_Doing);
    AcFinish->SetActive(done);
  }
  if (done) CloseAchievementTipsPanel();  // the tips only say how to reach the goal
  const int progress = model::Achievements().allAchievement.Get(achievementID).progress;
  kit::Node(this)["Task_n"].Show(!done).Text(ReplaceAll(goal->content, "*n", " "));
  kit::Node(this)["Share_n"].Show(!done).Text(TxT::achievement_Doing, progress, goal->achieveCount);
  NameWhatToDoMeanwhile();
  const bool isFirst = AchievementAbbrTxt->GetText().empty();
  AchievementAbbrTxt->SetText(goal->desc + suffix);
  if (isFirst && !UIWindows::IsVisible(WindowID::NewAchievementPanel)) ShowInColumn(AchievementObj.Get(), true);
}

void MainPanelView::NameWhatToDoMeanwhile() {
  constexpr TxT kMeanwhile_f1{23027}, kTakeTheReward{23029}, kMeanwhile_f3{23030};
  const AchievementFixData* goal = CurrentGoal();
  const auto beside = goal ? GoalBeside(*goal) : nullptr;
  const kit::Node meanwhile = kit::Node(this)["Meanwhile_n"].Show(beside != nullptr);
  if (!beside) return;
  if (model::Achievements().IsRewardReady(beside->achieveID)) {
    meanwhile.Text(kMeanwhile_f1, TxTExtensions::txt(kTakeTheReward));
    meanwhile.OnClick(Act<&MainPanelView::ShowAchievementCallBack>(this));
    return;
  }
  const std::string task = ReplaceAll(beside->content, "*n", " ");
  const int count = beside->achieveCount;
  if (count > 1)
    meanwhile.Text(kMeanwhile_f3, task, model::Achievements().allAchievement.Get(beside->achieveID).progress, count);
  else
    meanwhile.Text(kMeanwhile_f1, task);
  meanwhile.OnClick([id = beside->achieveID] { LeadTo(id); });
}

void MainPanelView::UpdateAchievementAbbrTxtState(const std::string& content, const std::string& state) {
  HOOK(StripByWords(&MainPanelView::UpdateAchievementAbbrTxtState), this, content, state);
  SetContentStateColor(content, state);
}

void MainPanelView::SetContentStateColor(const std::string& content, const std::string& state) {
  HOOK(&MainPanelView::SetContentStateColor, this, content, state);
  AchievementAbbrTxt->SetText(Format("{0}<color=blue>{1}</color>", content, state));
}

void MainPanelView::BackOriginStateAndSetAchievementAbbrContent(int achievementID, AchievementAchievedState state) {
  HOOK(&MainPanelView::BackOriginStateAndSetAchievementAbbrContent, this, achievementID, state);
  UpdateAchievementAbbrTxtState(achievementID, state);
  ShowInColumn(AchievementObj.Get(), !AchievementAbbrTxt->GetText().empty());
}

void MainPanelView::HideGoal() {
  ShowInColumn(AchievementObj.Get(), false);
}

// The message comes at each sign-in. For a player who is already walking, the strip alone names the goal.
void MainPanelView::AwaitTurnOfGoal() {
  const auto isWanted = [] {
    return LevelScene::Here() != Doing::Supper && !IsAvatarWalking() && GoalRow(model::Achievements().currAchieveID);
  };
  const auto open = [] {
    MsgCenter::SendMsgEasy(UIMainPanel::HideAchieveAbbr);
    UIWindows::OpenWindow(WindowID::NewAchievementPanel);
  };
  kit::Arrivals::HandIn({.rank = kit::Rank::Goal,
                         .id = "goal",
                         .holds = isWanted,
                         .window = WindowID::NewAchievementPanel,
                         .open = open});
}

void MainPanelView::OpenAchievementPanelBtnCallBack() {
  HOOK(&MainPanelView::OpenAchievementPanelBtnCallBack, this);
  HideGoal();
  UIWindows::OpenWindow(WindowID::NewAchievementPanel);
}

void MainPanelView::OpenAchievementTipsPanel(int achievementID) {
  HOOK(&MainPanelView::OpenAchievementTipsPanel, this, achievementID);
  const AchievementFixData* goal = GoalRow(achievementID);
  if (!goal) return;
  ShowInColumn(GetGameObject("AchievementTipsPanel"), true);
  EnterAnew(*kit::Node(this)["TipsSheet_n"].Get());
  tipsGoal_ = achievementID;
  tipsDay_ = model::Player().currDays;
  tipsAreAside_ = false;
  model::Achievements().hasAchieveTips = true;
  model::Achievements().currAchieveID = achievementID;
  KeepTipsTrue();
  kit::Node(this)["AchieveTipsContent"].As<ui::Rectangle>().SetAnchoredPosition({});
}

// KeepTipsTrue updates the tips of the goal while they are open, because the player may do what they say, or undo it.
// They close when a new day begins, which has its own news, and when a hero does what they say and sets out.
void MainPanelView::KeepTipsTrue() {
  const AchievementFixData* goal = model::Achievements().hasAchieveTips ? GoalRow(tipsGoal_) : nullptr;
  if (!goal) return;
  const bool isFollowed = goal->way == GoalWay::GoOut && IsSettingOut();
  if (isFollowed || model::Player().currDays != tipsDay_) return CloseAchievementTipsPanel();
  SetAchievementContent(NextStepOf(goal).words);
}

// KeepTipsAside moves the tips so that they cover neither what they explain nor the avatar, or as little of both as
// possible. They return to their place below the strip as soon as they hardly cover more there.
void MainPanelView::KeepTipsAside() {
  const AchievementFixData* goal = model::Achievements().hasAchieveTips ? GoalRow(tipsGoal_) : nullptr;
  if (!goal || isBuild) return;
  const kit::Node window(this);
  const auto placeOf = [&](const char* name) { return window[name].As<ui::Rectangle>().ScreenArea(); };
  const ui::Area places[] = {placeOf("AchievementTipsPanel"), placeOf("OtherPlace_n")};
  const Yard* motel = Yard::Current();
  const ui::Area subject = Headroom::SubjectOf(NextStepOf(goal));
  const ui::Area man = motel && motel->oldMan ? Headroom::FigureAt(motel->oldMan->Position()) : ui::Area{};
  const auto harm = [&](bool aside) {
    return 2 * Headroom::ShareBehind(places[aside], subject) + Headroom::ShareBehind(places[aside], man);
  };
  constexpr float kWorthMoving = 0.3f, kHardlyMore = 0.1f;
  Object& sheet = *window["TipsSheet_n"].Get();
  const float gain = harm(tipsAreAside_) - harm(!tipsAreAside_);
  if (gain > kWorthMoving || (tipsAreAside_ && gain > -kHardlyMore)) {
    tipsAreAside_ = !tipsAreAside_;
    EnterAnew(sheet);
  }
  const Vec2 middle = places[tipsAreAside_].Center();
  sheet.SetPosition({middle.x, middle.y, 0});
}

// KeepGoalInSight makes the strip's plate translucent while it covers what the marks on the ground lead to.
void MainPanelView::KeepGoalInSight() {
  if (ui::IsShown(*AchievementObj)) Headroom::KeepInSight(Headroom::SubjectOf(shownWay_), *AchievementObj);
}

void MainPanelView::SetAchievementContent(const std::string& tutorial) {
  HOOK(&MainPanelView::SetAchievementContent, this, tutorial);
  constexpr float kMargins = 32;
  constexpr float kLowest = 80, kHighest = 300;  // the lowest still holds the button that closes the tips
  const kit::Node window(this);
  window["AchievementTipsTxt"].Text(ReplaceAll(tutorial, "*n", "\n"));
  const float words = window["AchievementTipsTxt"].As<ui::Text>().PreferredHeight();
  for (const char* place : {"AchievementTipsPanel", "OtherPlace_n"})
    window[place].As<ui::Rectangle>().SetSizeOn(ui::kUp, std::clamp(words + kMargins, kLowest, kHighest));
}

void MainPanelView::CloseAchievementTipsPanel() {
  HOOK(&MainPanelView::CloseAchievementTipsPanel, this);
  ShowInColumn(GetGameObject("AchievementTipsPanel"), false);
  model::Achievements().hasAchieveTips = false;
}

void MainPanelView::SetOpenPanelShowAchieveTips() {
  HOOK(&MainPanelView::SetOpenPanelShowAchieveTips, this);
  if (model::Achievements().hasAchieveTips) OpenAchievementTipsPanel(model::Achievements().currAchieveID);
}

// The ring closes in on its button, so that a player who asks for the way sees an answer even if the ring was there
// before.
void MainPanelView::ShowFocusUI(int achievementID) {
  HOOK(&MainPanelView::ShowFocusUI, this, achievementID);
  constexpr float kWide = 2.5f, kUntilTheWindowIsShut = 0.1f, kSeconds = 0.4f;
  const AchievementFixData* goal = GoalRow(achievementID);
  const bool isWish = achievementID == 0;
  if (!goal && !isWish) return;
  auto& ring = kit::Node(this)["AchievementFocusImg"].Show().As<ui::Rectangle>();
  if (goal) ring.SetAnchoredPosition({goal->PosUIX, goal->PosUIZ});
  Tween::KillAll(ring.Owner());
  ring.Owner().SetLocalScale(Vec3::One() * kWide);
  tween::Scale(ring.Owner(), Vec3::One(), kSeconds).SetDelay(kUntilTheWindowIsShut);
  const auto button = isWish ? NextStep().button : NextStepOf(goal).button;
  ringed_ = button ? FindButton(*button) : nullptr;
  KeepRingOnItsButton();
}

void MainPanelView::HideFocus() {
  kit::Node(this)["AchievementFocusImg"].Hide();
  ringed_ = nullptr;
}

// The ring follows its button, because all buttons move when another one appears.
void MainPanelView::KeepRingOnItsButton() {
  constexpr float kMargin = 44;
  if (!ringed_) return;
  const auto& button = ui::Rectangle::Of(*ringed_);
  const float size = button.Size().x + kMargin;
  const Vec2 middle = button.ScreenArea().Center();
  auto& ring = kit::Node(this)["AchievementFocusImg"].As<ui::Rectangle>();
  ring.SetSize({size, size});
  ring.Owner().SetPosition({middle.x, middle.y, 0});
}

}  // namespace game
