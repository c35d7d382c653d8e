// The counters follow messages, the clock the player's model.
#include "game/base/hud/MainPanelView.h"

#include "engine/core/Format.h"
#include "game/scene/GameScene.h"
#include "game/core/GlobalConfig.h"
#include "game/base/day/SunRiseView.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Ink.h"
#include "game/base/work/BuildCI.h"
#include "game/base/hud/DayDial.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/input/scene/SceneInput.h"
#include "game/Common.h"

namespace game {
namespace {

constexpr TxT kHudDay{7200}, kHudNight{7201}, kHudLook{7202}, kHudMoney{7203}, kHudEnergy{7204}, kHudWater{7205},
    kHudFood{7206}, kHudBuildingFacts{7207};

constexpr std::pair<const char*, IdentityValueType> kCounters[] = {{"MoneyVal", IdentityValueType::PB},
                                                                   {"EnergyVal", IdentityValueType::Energy},
                                                                   {"WaterVal", IdentityValueType::Water},
                                                                   {"FoodVal", IdentityValueType::Food}};

}  // namespace

void MainPanelView::OnCreated() {
  using Self = MainPanelView;
  On<&Self::Open>(UIMainPanel::Show);
  On<&Self::OnOffer>(UIMainPanel::ShowBuildInteractBtn);
  On<&Self::UpdateAccountRelate>(UIMainPanel::UpdateAccountRelate);
  On<&Self::UpdateDay>(UIMainPanel::UpdateDay);
  On<&Self::EnterBuildMode>(UIMainPanel::BuildShow);
  On<&Self::LeaveBuildMode>(UIMainPanel::BuildHide);
}

PanelTables MainPanelView::Tables() {
  return {.children = {{"Touch_Btn", touchButton_},
                       {"Touch_KeyBtn", keyHint_},
                       {"DatCountText", dayCount_},
                       {"txt_Oclock", clock_},
                       {"txt_TimeLeft", timeLeft_},
                       {"oclockImage", dial_}},
          .captions = {{"txt_Touch", kHudLook},
                       {"txt_Money", kHudMoney},
                       {"txt_Gas", TxT::MsgBoxTitle_Oil},
                       {"txt_Energy", kHudEnergy},
                       {"txt_Water", kHudWater},
                       {"txt_Food", kHudFood}},
          .clicks = {{"Touch_Btn", Act<&MainPanelView::Touch>(this)}}};
}

void MainPanelView::Initial() {
  HOOK_OVER(&MainPanelView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  keyHint_->SetActive(GlobalConfig::Current().platform != Platform::MOBILE);
  SetTouchBtn(false);
}

void MainPanelView::Ready() {
  HOOK_OVER(&MainPanelView::Ready, UIPanel::Ready, this);
  if (const auto* scene = LevelScene::Scene<GameScene>(); scene && scene->input()) scene->input()->SetTouch(this);
  UpdateAccountRelate();  // a window that is rebuilt is opened without its message
  UpdateDay();
}

void MainPanelView::Open() {
  OpenWindow();
  UpdateAccountRelate();
  UpdateDay();
}

void MainPanelView::OnFrame() {
  if (clock_) UpdateTime();
}

void MainPanelView::UpdateAccountRelate() {
  HOOK(&MainPanelView::UpdateAccountRelate, this);
  const PlayerInfo& player = model::Player();
  for (const auto& [name, resource] : kCounters) ShowCounter(name, player.currAssestsData.Get(resource));
  ShowCounter("GasVal", int(player.gas));
}

void MainPanelView::ShowCounter(const std::string& name, int amount) {
  auto* counter = GetGOComponent<ui::Text>(name);
  if (!counter) return;
  counter->SetText(std::to_string(amount));
  counter->color = kit::ColorOf(amount > 0 ? kit::Ink::Text : kit::Ink::Short);
}

void MainPanelView::UpdateDay() {
  HOOK(&MainPanelView::UpdateDay, this);
  const PlayerInfo& player = model::Player();
  const TxT pattern = player.dayType == DayType::Night ? kHudNight : kHudDay;
  dayCount_->SetText(TxTExtensions::txt_f(pattern, player.currDays));
}

// Dial and digits tell the hour that the light shows; the line below, how long the player has in real time.
void MainPanelView::UpdateTime() {
  HOOK(&MainPanelView::UpdateTime, this);
  const PlayerInfo& player = model::Player();
  const bool isNight = player.dayType == DayType::Night;
  const std::tuple time{player.currTime, player.endTime, isNight};
  if (std::exchange(shownTime_, time) == time) return;

  const float hour = SunRiseView::ClockHour();
  const std::string countdown = fmt::format("<b>{}</b>", FormatClock(player.endTime - player.currTime));
  clock_->SetText(FormatClock(hour * 3600, ClockStyle::HoursMinutes));
  timeLeft_->SetText(isNight ? TxTExtensions::txt(TxT::NightMain_Time) + " " + countdown
                             : TxTExtensions::txt_f(TxT::ShowDay_ShowNight, countdown));
  dial_->Show(hour, isNight, InverseLerp(0, float(player.endTime), float(player.currTime)));
}

void MainPanelView::OnOffer(bool shown, const std::shared_ptr<BuildingNet>& building) {
  PutNoteAway();
  isBuildShow = shown && building;
  m_buildingInfo = building;
  SetTouchBtn(isBuildShow && !isBuild);
}

void MainPanelView::EnterBuildMode() {
  isBuild = true;
  SetTouchBtn(false);
}

void MainPanelView::LeaveBuildMode() {
  isBuild = false;
  SetTouchBtn(isBuildShow);
}

void MainPanelView::SetTouchBtn(bool shown) {
  HOOK(&MainPanelView::SetTouchBtn, this, shown);
  touchButton_->SetActive(shown);
}

void MainPanelView::Touch() {
  HOOK(&MainPanelView::Touch, this);
  if (PutNoteAway() || MsgBoxTipView::IsUp()) return;
  if (isBuildShow && !isBuild) Touch_BuildInteractBtnCallBack();
}

// Buildings have no windows of their own yet; the message box tells what this one is and how it is doing.
void MainPanelView::Touch_BuildInteractBtnCallBack() {
  HOOK(&MainPanelView::Touch_BuildInteractBtnCallBack, this);
  const auto* type =
      m_buildingInfo ? StaticData::Current().StaticFix<BuildingFix>(m_buildingInfo->buildingID) : nullptr;
  if (!type) return;
  const BuildingNet& building = *m_buildingInfo;
  note_ = TxTExtensions::txt_f(kHudBuildingFacts, type->BuildingName, type->Desc, BuildCI::GetBuildLevel(building),
                               building.curHp, BuildCI::GetMaxHp(building));
  SendMsgEasy(UIMsgBoxTip::Show, note_);
}

// The key that brought it up does this, and so does walking on.
bool MainPanelView::PutNoteAway() {
  return !note_.empty() && MsgBoxTipView::Withdraw(std::exchange(note_, {}));
}

TYPES(MainPanelView);

}  // namespace game
