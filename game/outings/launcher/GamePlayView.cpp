#include "game/outings/launcher/GamePlayView.h"

#include "engine/core/Strings.h"
#include "game/core/LevelScene.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

constexpr TxT kGoodLuck{1717};
constexpr int kLessons[] = {7000, 7001, 7002};

std::string WithBreaks(const std::string& words) {
  return ReplaceAll(words, "*n", "\n");
}

int MissionOfScene() {
  return IDExtensions::GetMarchID(GameSceneID(LevelScene::id()));
}

}  // namespace

PanelTables GamePlayView::Tables() {
  return {.clicks = {{"CloseBtn", Action<>(this, [this] { ctrl_->CloseBtnCallBack(); })}}};
}

void GamePlayView::Initial() {
  HOOK_OVER(&GamePlayView::Initial, UIPanel::Initial, this);
  ctrl_ = std::make_shared<GamePlayCtrl>(this);
  UIPanel::Initial();
}

void GamePlayView::Show() {
  HOOK_OVER(&GamePlayView::Show, UIPanel::Show, this);
  if (std::ranges::count(kLessons, MissionOfScene()) > 0) return;
  UIPanel::Show();
  ctrl_->isShow = true;
  ctrl_->isClose = false;
  ctrl_->InitData();
}

void GamePlayView::OnFrame() {
  if (!ctrl_) return;
  if (ctrl_->isShow) ctrl_->ShowString();
  if (ctrl_->isClose) ctrl_->CloseString();
}

// A scene without a mission has no tips, so the window closes at once.
void GamePlayCtrl::InitData() {
  HOOK(&GamePlayCtrl::InitData, this);
  stringCount = 0;
  stringArr.clear();
  goodLuck = WithBreaks(TxTExtensions::txt(kGoodLuck));
  const int mission = MissionOfScene();
  marchItem = StaticData::Current().StaticFix<MarchMissionFix>(mission);
  if (!marchItem) {
    Log::Error("{}", mission == 0 ? "没有任务ID" : "没有这个任务");
    return CloseWindow();
  }
  std::istringstream tips(marchItem->GamePlay);
  for (std::string tip; std::getline(tips, tip, '|');) stringArr.push_back(WithBreaks(tip));
  if (stringArr.empty()) stringArr.emplace_back();
}

void GamePlayCtrl::Say(const std::string& words) {
  kit::Node(view)["txt_Show"].Text(words);
  lastTime = float(Clock::Time());
}

void GamePlayCtrl::ShowString() {
  HOOK(&GamePlayCtrl::ShowString, this);
  if (!IsDue()) return;
  if (stringCount >= int(stringArr.size())) return CloseWindow();
  Say(stringArr[size_t(stringCount++)]);
}

void GamePlayCtrl::CloseBtnCallBack() {
  HOOK(&GamePlayCtrl::CloseBtnCallBack, this);
  if (isClose) return CloseWindow();  // the farewell has been read, too
  isClose = true;
  isShow = false;
  Say(goodLuck);
}

void GamePlayCtrl::CloseString() {
  HOOK(&GamePlayCtrl::CloseString, this);
  if (IsDue()) CloseWindow();
}

void GamePlayCtrl::CloseWindow() {
  HOOK(&GamePlayCtrl::CloseWindow, this);
  isShow = isClose = false;
  view->CloseWindow();
}

TYPES(GamePlayView, GamePlayCtrl);
LIVE_FIELDS(GamePlayCtrl, marchItem);

}  // namespace game
