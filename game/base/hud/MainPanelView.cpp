#include "game/base/hud/MainPanelView.h"

#include "game/base/heroes/WayHome.h"
#include "game/base/hud/DayDial.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/EmailInfo.h"
#include "game/data/social/MessageCenterInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Config.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/tools/PoolManager.h"
#include "game/framework/ui/kit/Node.h"
#include "game/net/requests/NeighbourRequests.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

constexpr PanelTables::Caption kHudCaptions[] = {{"txt_Day", TxT(11501)},
                                                 {"txt_DayEnd", TxT(11526)},
                                                 {"txt_Tower", TxT(11502)},
                                                 {"txt_Growth", TxT(11503)},
                                                 {"txt_Money", TxT(7203)},
                                                 {"txt_Gas", TxT::MsgBoxTitle_Oil},
                                                 {"txt_Energy", TxT(7204)},
                                                 {"txt_Water", TxT(7205)},
                                                 {"txt_Food", TxT(7206)},
                                                 {"txt_Score", TxT(11504)},
                                                 {"txt_Honour", TxT::rank_Renown},
                                                 {"txt_Fed", TxT(11505)},
                                                 {"txt_Safety", TxT(11506)},
                                                 {"txt_Guests", TxT(11507)},
                                                 {"txt_GateWarning", TxT(11508)},
                                                 {"txt_StarvWarning", TxT(11509)},
                                                 {"txt_Message", TxT::motel_record},
                                                 {"txt_Teach", TxT::mainPanel_Teach},
                                                 {"txt_RoleInfo", TxT::mainPanel_RoleInfo},
                                                 {"txt_Warehouse", TxT::mainPanel_Warehouse},
                                                 {"txt_Building", TxT::mainPanel_Building},
                                                 {"txt_OuterTask", TxT::mainPanel_OuterTask},
                                                 {"txt_Setting", TxT::mainPanel_Setting},
                                                 {"DailyTxt", TxT::build_mainPanel_Daily},
                                                 {"EmailPackageTxt", TxT::build_mainPanel_emailPackage},
                                                 {"buildItemListTxt", TxT::build_mainPanel_buildItemList},
                                                 {"txt_StoreBtn", TxT::Main_Shop},
                                                 {"txt_EquipData", TxT(11510)},
                                                 {"txt_Rank", TxT(11511)},
                                                 {"txt_Chat", TxT(11512)},
                                                 {"txt_OuterTaskCave", TxT(11520)},
                                                 {"txt_OuterTaskPVP", TxT(11521)},
                                                 {"txt_New", TxT(11525)},
                                                 {"txt_PVE", TxT(11513)}};

}  // namespace

void MainPanelView::OnCreated() {
  using Self = MainPanelView;
  On<&Self::Open>(UIMainPanel::Show);
  On<&UIPanel::CloseWindow>(UIMainPanel::Hide);
  On<&Self::DeleteBaseWindows>(UIMainPanel::Delete);
  On<&Self::UpdateAccountRelate>(UIMainPanel::UpdateAccountRelate);
  On<&Self::UpdateDay>(UIMainPanel::UpdateDay);
  On<&Self::UpdateBuildAndHope>(UIMainPanel::UpdateBuildAndHope);
  On<&Self::SetGuestNumInfoContent>(UIMainPanel::UpdateGuestNumUI);
  On<&Self::ShowTimeBox>(UIMainPanel::TimeTreasureBtn);
  On<&Self::ScoreExchangeCallBack>(UIMainPanel::ScoreExchange);
  On<&Self::ShowMailMark>(UIMainPanel::ReadEmail);
  On<&Self::ShowChatMark>(UIChat::OnChat);
  On<&Self::ShowRewardMark>(BuildAchievement::UpdateAchievementPanel);
  On<&Self::OuterTaskBtn>(SettingOut::Choose);
  On<&Self::SetMainBtnsShowOrHideState>(UIMainPanel::UpdateMainBtnShowState);
  ListenToOffers();
  ListenToGoals();
}

PanelTables MainPanelView::Tables() {
  return {.children = {{"Name", hotelNameText},
                       {"DatCountText", dayCountText},
                       {"oclockImage", oclockImage},
                       {"oclockImage", dial_},
                       {"txt_Oclock", clockText},
                       {"txt_Until", until_},
                       {"txt_TimeLeft", timeLeft_},
                       {"starbar_fill", hotelLevelBar},
                       {"BuildValuefill", buildValueFill},
                       {"txt_BuildValue", buildValText},
                       {"LevelupTip", LevelupTip},
                       {"GasVal", gasValText},
                       {"GasPoint", gasPoint},
                       {"FoodVal", foodValText},
                       {"WaterVal", waterValText},
                       {"EnergyVal", energyValText},
                       {"MoneyVal", moneyValText},
                       {"ScoreVal", scoreValText},
                       {"HonourVal", HonourValText},
                       {"Starvefill", hopeImg},
                       {"txt_Starve", hopeValText},
                       {"Safefill", safefill},
                       {"txt_Safe", safeValue},
                       {"GateWarning", gateWarningObj},
                       {"ReadImage", readIcon},
                       {"TimeBoxBtn", timeBoxBtn},
                       {"OuterTaskCaveBtn", outerTaskCaveBtn},
                       {"OuterTaskPVPBtn", outerTaskPVPBtn},
                       {"Touch_Btn", touch_btn},
                       {"Touch_KeyBtn", touch_keyBtn},
                       {"AchievementAbbrBtn", AchievementObj},
                       {"AchievementAbbrTxt", AchievementAbbrTxt},
                       {"AcFinish", AcFinish}},
          .captions = {std::begin(kHudCaptions), std::end(kHudCaptions)}};
}

void MainPanelView::Initial() {
  HOOK_OVER(&MainPanelView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  if (model::Dungeon().IsInPVE()) UIWindows::OpenWindow(WindowID::PVEMapPanel);
  MainPanelCtrl();
  pbColor = moneyValText->color;
  for (const char* name : {"GateWarning", "TeachBtn", "TimeBoxBtn"}) ShowByScale(GetGameObject(name), false);
  gasPoint->SetActive(false);
  WireExplanations();
  WireButtons();
  SetUpActionButtons();
  AskForOffers();
  SetUpGoal();
  model::Mail().SetReadEmail();
  InitialMainBtnOrderData();
  UpdateTime();
}

// Only maxGas is kept. Records and other table rows are looked up when they are needed, because both are replaced while
// the game runs.
void MainPanelView::MainPanelCtrl() {
  HOOK(&MainPanelView::MainPanelCtrl, this);
  constexpr int kLowPetrol = 10104;
  StaticData& tables = StaticData::Current();
  if (tables.StaticFix<ConfigFix>(kLowPetrol)) maxGas = tables.ConfigData<int>(Config(kLowPetrol));
}

void MainPanelView::OnStarted() {
  if (simpleModel) Initial();
  InitPanel();
}

void MainPanelView::InitPanel() {
  HOOK(&MainPanelView::InitPanel, this);
  UIWindows::ReadyWindow(WindowID::RolePickItemInfoPanel);
}

void MainPanelView::Ready() {
  HOOK_OVER(&MainPanelView::Ready, UIPanel::Ready, this);
  UIPanel::Ready();
  if (const auto* scene = LevelScene::Scene<GameScene>(); scene && scene->input()) scene->input()->SetTouch(this);
  SetOpenPanelShowAchieveTips();
  FillAnew();  // a window that is made anew gets no message to open
}

void MainPanelView::Open() {
  OpenWindow();
  UpdateDoor();
  FillAnew();
  SendMsgEasy(UIRoleStatePanel::Show);
  if (model::Player().nickName.empty()) SendMsgEasy(UINickName::Show);
}

void MainPanelView::FillAnew() {
  HOOK_OVER(&MainPanelView::FillAnew, UIPanel::FillAnew, this);
  InitPanel_Ctrl();
  UpdateDay();
  UpdateBuildAndHope();
  ShowGauges();
  ShowChatMark();
  ShowRewardMark();
}

void MainPanelView::Show() {
  HOOK_OVER(&MainPanelView::Show, UIPanel::Show, this);
  UIPanel::Show();
  StartOneSecondUpdateShowInfo();
}

void MainPanelView::ReShow() {
  HOOK_OVER(&MainPanelView::ReShow, UIPanel::ReShow, this);
  UIPanel::ReShow();
  StartOneSecondUpdateShowInfo();
}

void MainPanelView::Hide() {
  HOOK_OVER(&MainPanelView::Hide, UIPanel::Hide, this);
  UIPanel::Hide();
  RemoveOneSecondUpdateJudgmentLogic();
}

void MainPanelView::Delete() {
  HOOK_OVER(&MainPanelView::Delete, UIPanel::Delete, this);
  UIPanel::Delete();
  RemoveOneSecondUpdateJudgmentLogic();
}

void MainPanelView::StartOneSecondUpdateShowInfo() {
  HOOK(&MainPanelView::StartOneSecondUpdateShowInfo, this);
  if (LevelScene::id() != int(GameSceneID::Main_Motel)) return;
  CenterTimer::AttachTimerAction(TimerAction::OneSecond, Act<&MainPanelView::OnUpdateJudgmentLogic>(this));
}

void MainPanelView::RemoveOneSecondUpdateJudgmentLogic() {
  HOOK(&MainPanelView::RemoveOneSecondUpdateJudgmentLogic, this);
  CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&MainPanelView::OnUpdateJudgmentLogic>(this));
}

void MainPanelView::OnFrame() {
  if (!clockText) return;
  UpdateTime();
  KeepTipsAside();
  KeepGoalInSight();
  KeepRingOnItsButton();
}

void MainPanelView::ShowMailMark(bool shown) {
  if (readIcon) readIcon->SetActive(shown);
}

void MainPanelView::ShowChatMark() {
  const bool isUnread = model::Messages().HasUnread(kGlobalChannel);
  kit::Node(this)["ChatBtn/Unread"].Show(isUnread && !UIWindows::IsVisible(WindowID::Chat));
}

void MainPanelView::ShowRewardMark() {
  kit::Node(this)["ShowAchievement/Ready"].Show(model::Achievements().IsAnyRewardReady());
}

// The time box lies where the buttons for placing a building stand, so it is hidden until the building is placed.
void MainPanelView::ShowTimeBox(bool shown) {
  hasTimeBox_ = shown;
  ShowByScale(timeBoxBtn.Get(), shown && !isBuild);
}

void MainPanelView::DeleteBaseWindows() {
  UIWindows::DeleteWindowsOf(WindowHome::InTheMotel);
  PoolManager::UnLoadAllPool();
}

TYPES(MainPanelView, MainPanelMainBtnOrder, MainBtnType);
LIVE_FIELDS(MainPanelView, oclockImage, hotelLevelBar, buildValueFill, hopeImg, safefill, clockText, dayCountText,
            hotelNameText, buildValText, hopeValText, safeValue, gasValText, foodValText, waterValText, energyValText,
            moneyValText, scoreValText, HonourValText, gasPoint, LevelupTip, gateWarningObj, readIcon, timeBoxBtn,
            touch_btn, touch_keyBtn, AchievementAbbrTxt, AchievementObj, AcFinish, pbColor, color_f, needFood,
            needEnergy, hungerProcress_i, hungerProcress_f, showGateWarning, gateStateIsChange, orderData);
LIVES(InTheMotel, MainPanel);

}  // namespace game
