// The main screen's buttons to the other windows, and the order in which a new player gets them.
#include "engine/animation/Tweens.h"
#include "game/base/goal/GoalStep.h"
#include "game/base/hud/MainPanelView.h"
#include "game/core/GlobalConfig.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/input/KeyInput.h"
#include "game/input/scene/SceneInput.h"
#include "game/net/requests/ShopRequests.h"

namespace game {
namespace {

void OpenInsteadOf(WindowID window, std::initializer_list<WindowID> others) {
  UIWindows::OpenWindow(window);
  for (const WindowID other : others)
    if (UIWindows::IsVisible(other)) UIWindows::CloseWindow(other);
}

// The name of the hero who is on an outing, if there is one. "Somebody" if the server has not named the hero yet.
std::optional<std::string> NameOfAbsentHero() {
  constexpr TxT kUnnamedHero{11516};
  const RelayInfo& match = model::Relay();
  const DungeonInfo& outing = model::Dungeon();
  if (!match.role_pvpe && !outing.isSingle && !outing.isMap) return std::nullopt;
  const int heroId = !match.role_pvpe && outing.heroNet ? outing.heroNet->RoleId : match.roleId_pvpe;
  const auto* hero = StaticData::Current().StaticFix<RoleFix>(heroId);
  return hero ? hero->defaultName : TxTExtensions::txt(kUnnamedHero);
}

// A hidden button is also switched off, so that the row of buttons has no gap.
void ShowMainButton(Object* button, bool shown) {
  ShowByScale(button, shown);
  kit::Node(button).Show(shown);
}

// The second button slides past the place of the first, and takes twice as long.
void SlideSubButton(ui::Button* button, bool out, int place, float secondsPerPlace) {
  if (!button) return;
  const float seconds = secondsPerPlace * float(place);
  button->SetEnabled(out);
  tween::MoveLocalAxis(button->Owner(), &Vec3::y, out ? button->Box().ExtraSize().y * float(place) : 0, seconds);
  tween::Scale(button->Owner(), out ? Vec3::One() : Vec3{}, seconds);
}

}  // namespace

void MainPanelView::WireButtons() {
  using Self = MainPanelView;
  const std::pair<const char*, Action<>> clicks[] = {
      {"BaseBuildBtn", Act<&Self::BaseBuildBtnCallBack>(this)},
      {"OuterTaskBtn", Act<&Self::OuterTaskBtn>(this)},
      {"OuterTaskCaveBtn", Act<&Self::OuterTaskCaveBtn>(this)},
      {"OuterTaskPVPBtn", Act<&Self::OuterTaskPVPBtn>(this)},
      {"PVEBtn", Act<&Self::PVEBtnCallBack>(this)},
      {"AvoidPersonBtn", Act<&Self::AvoidPersonBtnCallBack>(this)},
      {"BigWareHouseBtn", Act<&Self::BigWareHouseBtnCallBack>(this)},
      {"EquipData", [] { UIWindows::OpenWindow(WindowID::EquipDataPanel); }},
      {"StoreBtn", [] { GetShopItemsRequest().Request(); }},
      {"ProfileBtn", [] { MsgCenter::SendMsgEasy(UIHotelProfile::Show); }},
      {"Email", Act<&Self::EmaliBtnCallBack>(this)},
      {"ShowAchievement", Act<&Self::ShowAchievementCallBack>(this)},
      {"MessageCenterBtn", Act<&Self::ShowMessageCenter>(this)},
      {"BuildItemListBtn", Act<&Self::BuildListBtnCallBack>(this)},
      {"RankBtn", Act<&Self::RankBtnCallBack>(this)},
      {"ChatBtn", Act<&Self::ChatBtnCallBack>(this)},
      {"TimeBoxBtn", Act<&Self::TouchTimeBox>(this)}};
  for (const auto& [name, action] : clicks) AddButtonLisenter(name, action);
  GetGameObject("OuterTaskWays")->SetActive(false);  // the mission board has replaced them; scripts may show them

  if (GlobalConfig::Current().platform == Platform::STANDALONE)
    AddButtonLisenter("SettingBtn", Act<&SceneInput::SwitchMenu>());
  else
    AddPressLisenter("SettingBtn", [](bool pressed) { KeyInput::SetButton(KeyBtn::Menu, pressed); });
}

void MainPanelView::InitialMainBtnOrderData() {
  HOOK(&MainPanelView::InitialMainBtnOrderData, this);
  using enum MainBtnType;
  const auto* ranks = GetGOComponent<MainPanelMainBtnOrder>("MainBtnsPanel");
  if (!ranks) return Log::Error("MainPanelMainBtnOrder脚本缺失！");
  const std::pair<MainBtnType, int> buttons[] = {{Teach, ranks->Teach},
                                                 {BaseBuild, ranks->BaseBuild},
                                                 {OuterTask, ranks->OuterTask},
                                                 {AvoidPerson, ranks->AvoidPerson},
                                                 {BigWareHouse, ranks->BigWareHouse},
                                                 {Setting, ranks->Setting}};
  for (const auto& [type, rank] : buttons) {
    orderData.Set(type, rank);
    if (rank >= 1) ShowButton(type, false);
  }
}

Object* MainPanelView::FindButton(MainBtnType type) {
  return GetGameObject(EnumName(type) + "Btn");
}

void MainPanelView::ShowButton(MainBtnType type, bool shown) {
  Object* button = FindButton(type);
  const bool appears = shown && button && !button->IsActive();
  ShowMainButton(button, shown);
  if (type == MainBtnType::OuterTask) ShowWayOut(shown, appears);
}

// The button to the outings is announced and marked as new until the first hero has left, because outings are half of
// the game. The map's button, PVEBtn, is shown together with it.
void MainPanelView::ShowWayOut(bool shown, bool appears) {
  constexpr TxT kTheRoadIsOpen{11524};
  ShowMainButton(GetGameObject("PVEBtn"), shown);
  const bool isNew = shown && !HasEverSentHeroOut();
  kit::Node(this)["OuterTaskNew"].Show(isNew);
  if (isNew && appears) SendMsgEasy(BuildMessageLog::ShowString, TxTExtensions::txt(kTheRoadIsOpen));
}

void MainPanelView::SetMainBtnsShowOrHideState(int achievementID) {
  HOOK(&MainPanelView::SetMainBtnsShowOrHideState, this, achievementID);
  const auto* goal = StaticData::Current().StaticFix<AchievementFixData>(achievementID);
  for (const auto& [type, rank] : orderData) {
    const bool due = achievementID == -1 || (goal && rank <= goal->order);
    if (due && type != MainBtnType::Teach) ShowButton(type, true);
  }
  if (isBuild) HideMenus();  // until the building is placed
}

// ShowButtonsInNeed shows the button that the current goal needs, even if a later goal brings it: the building may have
// been taken down, or the rubbish thrown away. After the first outing, the button to the outings always stays.
void MainPanelView::ShowButtonsInNeed() {
  if (isBuild) return;
  for (const GoalStep& step : {NextStepOf(CurrentGoal()), shownWay_})
    if (step.button) ShowButton(*step.button, true);
  if (HasEverSentHeroOut()) ShowButton(MainBtnType::OuterTask, true);
}

void MainPanelView::BaseBuildBtnCallBack() {
  HOOK(&MainPanelView::BaseBuildBtnCallBack, this);
  SendMsgEasy(UIBaseBuild::Show);
}

void MainPanelView::AvoidPersonBtnCallBack() {
  HOOK(&MainPanelView::AvoidPersonBtnCallBack, this);
  SendMsgEasy(UIRoleInfoPanel_New::Show);
}

void MainPanelView::BigWareHouseBtnCallBack() {
  HOOK(&MainPanelView::BigWareHouseBtnCallBack, this);
  SendMsgEasy(UIDepot::Show);
}

void MainPanelView::BuildListBtnCallBack() {
  HOOK(&MainPanelView::BuildListBtnCallBack, this);
  UIWindows::OpenWindow(WindowID::BuildItemListPanel);
}

void MainPanelView::ShowAchievementCallBack() {
  HOOK(&MainPanelView::ShowAchievementCallBack, this);
  OpenInsteadOf(WindowID::AchievementPanel, {WindowID::MessageCenterPanel, WindowID::SurvivalRewardPanel});
}

void MainPanelView::ShowMessageCenter() {
  HOOK(&MainPanelView::ShowMessageCenter, this);
  OpenInsteadOf(WindowID::MessageCenterPanel, {WindowID::AchievementPanel, WindowID::SurvivalRewardPanel});
}

void MainPanelView::RankBtnCallBack() {
  HOOK(&MainPanelView::RankBtnCallBack, this);
  SendMsgEasy(UIRank::Show);
}

void MainPanelView::ChatBtnCallBack() {
  HOOK(&MainPanelView::ChatBtnCallBack, this);
  SendMsgEasy(UIChat::Show);
  ShowChatMark();
}

void MainPanelView::EmaliBtnCallBack() {
  HOOK(&MainPanelView::EmaliBtnCallBack, this);
  SendMsgEasy(BuildEmail::Show);
}

void MainPanelView::PVEBtnCallBack() {
  HOOK(&MainPanelView::PVEBtnCallBack, this);
  UIWindows::OpenWindow(WindowID::PVEMapPanel);
}

void MainPanelView::OuterTaskBtn() {
  HOOK(&MainPanelView::OuterTaskBtn, this);
  if (const auto hero = NameOfAbsentHero()) return kit::Tell(TxTExtensions::txt_f(TxT::overlapwarning, *hero));
  const auto* next = StaticData::Current().StaticFix<AchievementFixData>(model::Achievements().nextAchieveID);
  if (next && AchievementInfo::ShowSceneIdList(*next).empty()) return kit::Tell(TxT::PVE_NotFinishLog);
  outerTaskShow = !outerTaskShow;
  SlideSubButton(outerTaskCaveBtn.Get(), outerTaskShow, 1, outerTaskOpenTime);
  SlideSubButton(outerTaskPVPBtn.Get(), outerTaskShow, 2, outerTaskOpenTime);
  SendMsgEasy(UIRedarPanel::Show);
}

void MainPanelView::OuterTaskPVPBtn() {
  HOOK(&MainPanelView::OuterTaskPVPBtn, this);
  OuterTaskBtn();
  SendMsgEasy(UIOuterTask::Show);
}

void MainPanelView::OuterTaskCaveBtn() {
  HOOK(&MainPanelView::OuterTaskCaveBtn, this);
  OuterTaskBtn();
  if (LevelScene* scene = LevelScene::scene()) scene->ToScene(GameSceneID::PVE_Garbage);
}

void MainPanelView::ScoreExchangeCallBack() {
  HOOK(&MainPanelView::ScoreExchangeCallBack, this);
  constexpr int kLeastScore = ScoreExchangeRequest::kScore, kTooLittleScore = 1316;
  if (model::Player().currAssestsData.Get(IdentityValueType::Score) < kLeastScore)
    return SendMsgEasy(UIMsgBoxTip::Show, kTooLittleScore);
  ScoreExchangeRequest().Request();
}

// TouchTimeBox does nothing here: the script that shows the box decides what is in it.
void MainPanelView::TouchTimeBox() {
  HOOK(&MainPanelView::TouchTimeBox, this);
}

void MainPanelView::LogBtnCallBack() {
  HOOK(&MainPanelView::LogBtnCallBack, this);
  kit::Tell(TxT::Warning_Making);
}

void MainPanelView::StartRecoveryHunger() {
  HOOK(&MainPanelView::StartRecoveryHunger, this);
  SendMsgEasy(NightBeginUI::Show);
}

}  // namespace game
