// The main screen's numbers and bars. Messages update the stores, each frame the clock, and each second the gauges.
#include "engine/core/Format.h"
#include "game/base/hud/DayDial.h"
#include "game/base/hud/MainPanelView.h"
#include "game/base/work/BuildCI.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/CarRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

constexpr TxT kNightIn{11514}, kDawnIn{11515}, kNightFalls{11522}, kDayBreaks{11523};

const BuildingLvFix* StandingTowerLevel() {
  const auto towers = model::Buildings().GetFinishBuilding(BuildType::SignalTower);
  return towers.empty() ? nullptr : BuildCI::LevelOf(*towers.front());
}

// The clock's dial moves in steps of a twentieth, and is never empty.
float DialFill(int gone, int length) {
  constexpr int kSteps = 20;
  const int step = length / kSteps;
  return float(std::clamp(step > 0 ? gone / step : 0, 1, kSteps)) / kSteps;
}

float ShareOf(int part, int whole) {
  return whole > 0 ? float(part) / float(whole) : 0;
}

// HasEverHad is true for good once the player has owned some of the resource, even if it has all been spent.
bool HasEverHad(IdentityValueType resource) {
  LocalStorage& device = LocalStorage::GetInstance();
  const std::string key = fmt::format("{}Of{}", EnumName(resource), model::Login().UserID);
  if (!device.GetValue(key, "").empty()) return true;
  if (model::Player().currAssestsData.Get(resource) == 0) return false;
  device.SetValue(key, "seen");
  device.Write();
  return true;
}

bool InTheMotel() {
  return LevelScene::id() == int(GameSceneID::Main_Motel);
}

}  // namespace

void MainPanelView::UpdateAccountRelate() {
  HOOK(&MainPanelView::UpdateAccountRelate, this);
  InitPanel();
  InitPanel_Ctrl();
}

void MainPanelView::InitPanel_Ctrl() {
  HOOK(&MainPanelView::InitPanel_Ctrl, this);
  using enum IdentityValueType;
  const PlayerInfo& player = model::Player();
  hotelNameText->SetText(player.nickName);
  ShowTowerLevel();

  const std::string gas = Format("{0:0.0}", player.gas);
  gasValText->SetText(
      rules::IsPetrolEnough(player.gas, float(maxGas)) ? gas : Format("<color=#{0}>{1}</color>", redColor, gas));
  constexpr int kBonusToFetch = PlayerInfo::kGasBonusHeld | PlayerInfo::kGasOfDayOpen;
  gasPoint->SetActive((player.gasState & kBonusToFetch) == kBonusToFetch);

  const std::pair<Ref<ui::Text>, IdentityValueType> counters[] = {{foodValText, Food},     {waterValText, Water},
                                                                  {energyValText, Energy}, {scoreValText, Score},
                                                                  {HonourValText, Renown}, {moneyValText, PB}};
  for (const auto& [counter, resource] : counters)
    counter->SetText(std::to_string(player.currAssestsData.Get(resource)));
  const bool hasScore = HasEverHad(Score), hasRenown = HasEverHad(Renown);
  const kit::Node window(this);
  window["ScoreBtn"].Show(hasScore);
  window["HonourBtn"].Show(hasRenown);
  window["Earned_n"].Show(hasScore || hasRenown);
  moneyValText->color = player.currAssestsData.Get(PB) < 0 ? pbLaterColor : pbColor;
  UpdateTime();
}

void MainPanelView::ShowTowerLevel() {
  const BuildingLvFix* level = StandingTowerLevel();
  if (!level) return;
  hotelLevelBar->SetFill(ShareOf(level->BuildingLv, BuildCI::GetBuildMaxLevel(BuildType::SignalTower)));
  kit::Node(this)["TowerLevel_n"].Text(level->BuildingLv);
}

void MainPanelView::UpdateDay() {
  HOOK(&MainPanelView::UpdateDay, this);
  dayCountText->SetText(std::to_string(model::Player().currDays));
}

void MainPanelView::UpdateTime() {
  HOOK(&MainPanelView::UpdateTime, this);
  const PlayerInfo& player = model::Player();
  const bool isNight = player.dayType == DayType::Night;
  const std::tuple time{player.currTime, player.endTime, isNight};
  if (std::exchange(shownTime_, time) == time) return;

  // The clock stops at the end of the day or night, because dusk and dawn wait for the player.
  const int shown = player.endTime > 0 ? std::min(player.currTime, player.endTime) : player.currTime;
  clockText->SetText(FormatClock(shown, ClockStyle::MinutesSeconds));
  const int left = player.endTime - player.currTime;
  const bool isOver = left <= 0 && player.endTime > 0;
  until_->SetText(TxTExtensions::txt(isNight ? (isOver ? kDayBreaks : kDawnIn) : (isOver ? kNightFalls : kNightIn)));
  timeLeft_->SetText(FormatClock(left));
  oclockImage->SetFill(DialFill(player.currTime, player.endTime));
  dial_->Show(isNight, Clamp01(ShareOf(player.currTime, player.endTime)));
}

void MainPanelView::UpdateBuildAndHope() {
  HOOK(&MainPanelView::UpdateBuildAndHope, this);
  const PlayerInfo& player = model::Player();
  const BuildingLvFix* level = StandingTowerLevel();
  const bool canRise = level && level->NextBuildingLvID >= 1;
  const bool earned = !canRise || player.propBuild >= level->NeedBuildPoint;
  const int percent = earned ? 100 : player.propBuild * 100 / std::max(level->NeedBuildPoint, 1);
  buildValText->SetText(canRise ? Format("{0}%", percent) : "");
  buildValueFill->SetFill(earned ? 1 : ShareOf(player.propBuild, level->NeedBuildPoint));
  LevelupTip->SetActive(canRise && earned);

  // Hope and hunger share a gauge. In the motel it shows hunger only; otherwise it would switch to hope with every
  // payment.
  if (InTheMotel()) return SetHungerLeftTimeProcress();
  constexpr int kFullHope = 120;
  hopeImg->SetFill(ShareOf(player.currHopeValue, kFullHope));
  hopeValText->SetText(std::to_string(player.currHopeValue));
}

void MainPanelView::UpdateDoor() {
  HOOK(&MainPanelView::UpdateDoor, this);
  safeValue->SetText("100%");
  safefill->SetFill(1);
}

void MainPanelView::OnUpdateJudgmentLogic() {
  HOOK(&MainPanelView::OnUpdateJudgmentLogic, this);
  if (!InTheMotel()) return;
  ShowGauges();
  shownWay_ = NextStep();
  ShowButtonsInNeed();
  KeepTipsTrue();
  NameWhatToDoMeanwhile();
  ShowOffers();  // pressing the button hides it, but its offer may still be open
}

void MainPanelView::ShowGauges() {
  if (!InTheMotel()) return;
  GateWarningIncoShowAndHide();
  SetGateWarningIncoShowAndHide();
  SetHungerLeftTimeProcress();
  SetGuestNumInfo();
  UpdateDefenceDoorInfo();
}

void MainPanelView::GateWarningIncoShowAndHide() {
  HOOK(&MainPanelView::GateWarningIncoShowAndHide, this);
  const bool wanted = model::Buildings().GetDefenceDoorHpPercentage() < warningDoorHpRate;
  if (std::exchange(showGateWarning, wanted) != wanted) gateStateIsChange = true;
}

void MainPanelView::SetGateWarningIncoShowAndHide() {
  HOOK(&MainPanelView::SetGateWarningIncoShowAndHide, this);
  if (!std::exchange(gateStateIsChange, false)) return;
  ShowByScale(gateWarningObj.Get(), showGateWarning);
  gateWarningObj->SetActive(showGateWarning);  // when it is hidden, the notices below move up
}

void MainPanelView::SetHungerLeftTimeProcress() {
  HOOK(&MainPanelView::SetHungerLeftTimeProcress, this);
  constexpr int kFullSeconds = 48 * 3600;
  const PlayerInfo& player = model::Player();
  hungerProcress_i = ReturnProcress(player.hungerLeftTime, kFullSeconds);
  hungerProcress_f = float(hungerProcress_i) / 100;
  hopeValText->SetText(Format("{0}%", hungerProcress_i));
  hopeImg->SetFill(hungerProcress_f);
  if (Object* warning = GetGameObject("StarvWarning")) warning->SetActive(player.currHopeValue <= 0);
}

int MainPanelView::ReturnProcress(int current, int maximum) const {
  HOOK(&MainPanelView::ReturnProcress, this, current, maximum);
  return int(ShareOf(current, maximum) * 100);
}

void MainPanelView::SetGuestNumInfo() {
  HOOK(&MainPanelView::SetGuestNumInfo, this);
  const auto& guests = model::Player().guestInfo;
  const auto staying = std::count_if(guests.begin(), guests.end(), [](const auto& guest) { return !guest->checkOut; });
  const auto tower = model::Buildings().GetSignalTower();
  const auto* rooms = tower ? StaticData::Current().StaticFix<BuildingLvSpecialFix>(tower->buildingLvID) : nullptr;
  SetGuestNumInfoContent(int(staying), rooms ? rooms->RoomCount : 0);
}

void MainPanelView::SetGuestNumInfoContent(int current, int maximum) {
  HOOK(&MainPanelView::SetGuestNumInfoContent, this, current, maximum);
  if (auto* count = GetGOComponent<ui::Text>("txt_GuestNumInfo")) count->SetText(Format("{0}/{1}", current, maximum));
  if (auto* bar = GetGOComponent<ui::Image>("guestProcessImg")) bar->SetFill(ShareOf(current, maximum));
}

void MainPanelView::UpdateDefenceDoorInfo() {
  HOOK(&MainPanelView::UpdateDefenceDoorInfo, this);
  const int percent = model::Buildings().GetDefenceDoorHpPercentage();
  color_f = percent > 59   ? "<color=#00FF00FF>{0}%</color>"
            : percent > 19 ? "<color=#FFFF00FF>{0}%</color>"
                           : "<color=#FF0000FF>{0}%</color>";
  safeValue->SetText(Format(color_f, percent));
  safefill->SetFill(ShareOf(percent, 100));
}

}  // namespace game
