// LoadingView's layouts and its bar.
#include "game/app/scripted/LoadingView.h"

#include <fmt/ranges.h>

#include "engine/core/Random.h"
#include "game/Common.h"
#include "game/app/SceneHelper.h"
#include "game/core/GlobalConfig.h"
#include "game/core/LevelScene.h"
#include "game/core/Logger.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/input/KeyInput.h"
#include "game/input/UICursor.h"

namespace game {
namespace {

constexpr float kHeldAt = 0.9f;  // where a load stops that may not activate its scene yet
constexpr int kLoaded = 50;      // the first half of the bar is the load, the second half the wait for the scene
constexpr int kFull = 100;

// The battle layout explains the keys, so a phone, which has none, does not use it.
bool UsesBattleLayout(GameSceneID id) {
  using enum GameSceneID;
  if (id > OffLine_PVE) return true;
  const bool fight = (id >= PVP_Plumbum_Pak && id <= PVP_Fuel_Smk) || IDExtensions::IsTeachPVE(id) || id == OffLine_PVE;
  return fight && !GlobalConfig::IsOnPhone();
}

// ShowKeys shows the keys that the player has bound, each with its purpose.
void ShowKeys(const UIPanel& panel) {
  using enum KeyBtn;
  const std::pair<const char*, std::vector<KeyBtn>> kLabels[] = {
      {"key_Move", {Up, Left, Down, Right}},
      {"key_Run", {Sprint}},
      {"key_Sneak", {Squat}},
      {"key_Define", {Defense}},
      {"key_UseItem", {UseCastHp, UseCastVit, UseMolotov, UseBandage}}};
  // The captions of one label are joined by spaces, so the four of key_Move may read "W A S D". A
  // label that the panel lacks is passed over.
  for (const auto& [name, buttons] : kLabels) {
    std::vector<std::string> captions;
    for (const KeyBtn button : buttons) captions.push_back(KeyInput::Caption(button));
    if (auto* label = panel.GetGOComponent<ui::Text>(name)) label->SetText(fmt::format("{}", fmt::join(captions, " ")));
  }
}

}  // namespace

void LoadingView::OnCreated() {
  HOOK_OVER(&LoadingView::OnCreated, Component::OnCreated, this);
  msgIds = {UILoading::ToScene, UILoading::HidePanel};
  RegistSelf();
}

void LoadingView::OnStarted() {
  HOOK_OVER(&LoadingView::OnStarted, Component::OnStarted, this);
  if (simpleModel) Initial();
}

PanelTables LoadingView::Tables() {
  return {.children = {{"PVPloading", pvpLoading}, {"Main_Motel", mainLoading}},
          .captions = {{"txt_UseItem", TxT::loading_item},
                       {"txt_Move", TxT::loading_move},
                       {"txt_Run", TxT::loading_run},
                       {"txt_Sneak", TxT::loading_sneak},
                       {"txt_Define", TxT::loading_define},
                       {"txt_Attack", TxT::loading_attack},
                       {"txt_Skill", TxT::loading_skill},
                       {"txt_Load1", TxT::loading_load},
                       {"txt_Load", TxT::loading_load}}};
}

// Until this has run there is no loadingCtrl, and OnFrame and ProcessEvent do no work.
void LoadingView::Initial() {
  HOOK_OVER(&LoadingView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  loadingCtrl = std::make_shared<LoadingCtrl>(*this);
}

void LoadingView::OnFrame() {
  HOOK_OVER(&LoadingView::OnFrame, Component::OnFrame, this);
  if (loadingCtrl) loadingCtrl->UpdateLoading();
}

void LoadingView::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&LoadingView::ProcessEvent, UIPanel::ProcessEvent, this, msg);
  if (!msg || !loadingCtrl) return;
  if (msg->msgId == UILoading::HidePanel) return loadingCtrl->SceneReady();
  const GameSceneID* target = msg->Get<GameSceneID>();
  if (msg->msgId != UILoading::ToScene || !target) return;
  // Comes before GoToScene, so that the bar's first values go to the widgets of the chosen layout.
  ToSceneUI(*target);
  // Read while the old scene is still the current one, because Hide uses it after the login scene
  // has been left.
  isShowDay = LevelScene::id() == int(GameSceneID::Login);
  loadingCtrl->GoToScene(*target);
}

// Each layout has its own widgets, so the controller is pointed at those of the visible one. The
// caller must have made sure that loadingCtrl exists.
void LoadingView::ToSceneUI(GameSceneID id) {
  HOOK(&LoadingView::ToSceneUI, this, id);
  const bool battle = UsesBattleLayout(id);
  ShowByScale(pvpLoading.Get(), battle);
  ShowByScale(mainLoading.Get(), !battle);
  if (battle) ShowKeys(*this);
  loadingCtrl->loadingPercent = GetGOComponent<ui::Text>(battle ? "PVP_LoadingPercent" : "LoadingPercent");
  loadingCtrl->fillNow = GetGOComponent<ui::Image>(battle ? "PVPFillNow" : "FillNow");
  loadingCtrl->fillNext = GetGOComponent<ui::Image>(battle ? "PVPFillNext" : "FillNext");
}

void LoadingView::Hide() {
  HOOK_OVER(&LoadingView::Hide, UIPanel::Hide, this);
  ShowByScale(&Owner(), false);
  if (isShowDay) SendMsgEasy(BuildShowTime::ShowAlpha, model::Player().currDays, model::Player().nickName);
}

void LoadingView::ChangeRe() {
  HOOK(&LoadingView::ChangeRe, this);
}

// Loads straight through Scenes, so SceneHelper's IsSwitching and Progress do not show this load.
// An id that SceneHelper does not know falls back to the name of its enum value.
void LoadingCtrl::GoToScene(GameSceneID scene) {
  HOOK(&LoadingCtrl::GoToScene, this, scene);
  const std::string name = SceneHelper::Instance().GetName(int(scene)).value_or(EnumName(scene));
  if (name == Scenes::ActiveName()) return;
  // Tested before OpenView, so that a missing scene does not leave the panel open and loadIsDone
  // false.
  if (!Scenes::Exists(name)) return Logger::LogError("the loading panel finds no scene \"{0}\"", name);
  OpenView();
  uiBase_.Run(LoadSceneAsync(name));
}

void LoadingCtrl::OpenView() {
  HOOK(&LoadingCtrl::OpenView, this);
  uiBase_.OpenWindow();
  UICursor::SetCursor("Loading");
  model::Player().loadIsDone = false;
}

void LoadingCtrl::CloseView() {
  HOOK(&LoadingCtrl::CloseView, this);
  uiBase_.CloseWindow();
  UICursor::SetCursor("Normal");
  model::Player().loadIsDone = true;
}

// Only sets a flag; UpdateLoading closes the panel once the bar is full. A message that comes
// while the panel is hidden is ignored.
void LoadingCtrl::SceneReady() {
  HOOK(&LoadingCtrl::SceneReady, this);
  if (uiBase_.IsVisible()) sceneReady_ = true;
}

void LoadingCtrl::SetCurrentProgress(int value) {
  HOOK(&LoadingCtrl::SetCurrentProgress, this, value);
  currentProgress_ = value;
  if (fillNow) fillNow->SetFill(float(value) / kFull);
  if (loadingPercent) loadingPercent->SetText(fmt::format("{}%", value));
}

void LoadingCtrl::SetTargetProgress(int value) {
  HOOK(&LoadingCtrl::SetTargetProgress, this, value);
  targetProgress_ = value;
  if (fillNext) fillNext->SetFill(float(value) / kFull);
}

// A request during a load keeps the bar where it is; otherwise the bar starts at 0 with a target
// of 1.
Routine LoadingCtrl::LoadSceneAsync(std::string scencName) {
  HOOK_ROUTINE(&LoadingCtrl::LoadSceneAsync, this, scencName);
  sceneReady_ = false;
  if (!inLoading_) {
    SetCurrentProgress(0);
    SetTargetProgress(1);
    // Gives the opened panel a frame to appear before the load begins.
    AWAIT(EndOfFrame());
  }
  async_ = Scenes::LoadAsync(scencName);
  inLoading_ = async_ != nullptr;
  // Held back, the load stops at kHeldAt until UpdateLoading lets it activate. Without a load the
  // panel must be closed here, since UpdateLoading returns early.
  if (inLoading_)
    async_->allowActivation = false;
  else
    CloseView();
}

// The target may jump, but the bar follows by one point a call, so filling it from 0 takes at
// least 100 calls, and the next one closes the panel.
void LoadingCtrl::UpdateLoading() {
  HOOK(&LoadingCtrl::UpdateLoading, this);
  if (!inLoading_) return;
  if (async_->Progress() < kHeldAt) {
    // A progress of 0.5 gives 25. The maximum keeps the target from falling back.
    SetTargetProgress(std::max(targetProgress_, int(kLoaded * async_->Progress())));
  } else {
    // The exchange yields false only once per load, so the target is set to the half once and the
    // later steps of CreepOn stand.
    if (!std::exchange(async_->allowActivation, true)) SetTargetProgress(std::max(currentProgress_, kLoaded));
    sceneReady_ ? SetTargetProgress(kFull) : CreepOn();
  }

  if (currentProgress_ < targetProgress_) {
    SetCurrentProgress(currentProgress_ + 1);
  } else if (currentProgress_ == kFull) {
    // The target reaches 100 only through sceneReady_, as CreepOn ends at 99, so the panel stays
    // open until the scene has reported.
    inLoading_ = false;
    CloseView();
  }
}

// While the scene gets ready, the bar takes one step a second. The steps become smaller, and end at 99.
void LoadingCtrl::CreepOn() {
  // The next step waits until the bar has caught up with the last one, and for more than a second
  // after it.
  if (currentProgress_ != targetProgress_ || Clock::Time() - waitReady_ <= 1) return;
  waitReady_ = Clock::Time();
  const int rest = kFull - 1 - targetProgress_;
  // At 50 the rest is 49 and the step is drawn from 6 to 10; at 92 the rest is 7 and the step is
  // drawn from 3 to 5; at 96 the rest of 3 is taken whole. A target of 100 leaves -1, which
  // becomes 0.
  const int step = rest > 10 ? Random::Range(6, 10) : rest > 5 ? Random::Range(3, 5) : std::max(rest, 0);
  SetTargetProgress(targetProgress_ + step);
}

const bool kLoadingExposed = script::Expose<&LoadingCtrl::UiBase>();
TYPES(LoadingView);
LIVE_FIELDS(LoadingCtrl, waitReady_, async_);
LIVES(Everywhere, kLoadingWindow);

}  // namespace game
