#include "game/base/night/windows/NightDefenceModelView.h"

#include "engine/ui/controls/Slider.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/night/DefenceModuleProcess.h"
#include "game/base/night/MonsterGenerateFactory.h"
#include "game/base/night/NightCourier.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/base/work/BuildHelper.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/ShopInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/GuestRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Defence.h"
#include "game/data/tables/rows/Shops.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/ShopRequests.h"

namespace game {
namespace {

constexpr TxT kNightNumber{16003}, kComing{16010}, kBigOnesComing{16050}, kSendRobots{16047}, kDoorAt{16011},
    kFuelFor{16012}, kFuelShort{16037}, kGunsAreDown{16052}, kStandWatch{16013};
constexpr TxT kSleep{16014}, kSleepCosts{16015}, kSleepLoses{16016}, kSleepNeedsFuel{16056}, kUnarmedCosts{16018},
    kUnarmedLoses{16019};
constexpr TxT kDoorIsDown{16017}, kNothingElseStands{16045}, kTheyGoFor{16046};
constexpr TxT kFuelMayRunOut{16048}, kWatchMayFail{16054};
constexpr TxT kBuyFuel{16039}, kBarrelsOfFuel{16041}, kBuySomeFirst{16042}, kNoFuelInTheShop{16043},
    kCreditIsUsedUp{16044};
constexpr int kWorryingDoorPercent = 40;

std::array<std::pair<std::string, std::shared_ptr<BuildingNet>>, 2> TowerAndGate() {
  return {{{"Tower", model::Buildings().GetSignalTower()}, {"Gate", model::Buildings().GetDefenseDoor()}}};
}

// TellDayScreen calls `operation` on the windows of the day's screen. They are hidden at night, because what they show
// is not true then, but stay open and are shown again in the morning.
void TellDayScreen(void (IWindow::*operation)()) {
  for (const WindowID id : {WindowID::MainPanel, WindowID::Input, WindowID::RoleState, WindowID::AdvicePanel}) {
    IWindow* window = UIWindows::IsVisible(id) ? UIWindows::Loaded(id) : nullptr;
    if (window) (window->*operation)();
  }
}

// ShowWhatTheNightCosts says what sleeping through the night would cost, and returns whether the player is advised to
// stand watch. The damage is given in steps of five percent, to be read as an estimate. Without fuel the guns are
// silent, and standing watch saves nothing; with too little fuel they may fall silent before the last wave.
// `fuelAsleep` is what the guns need to fire all night, which they do if the player sleeps.
bool ShowWhatTheNightCosts(kit::Node text, const rules::NightCosts& lost, int fuel, int fuelAsleep) {
  constexpr int kStep = 5;
  const auto door = model::Buildings().GetDefenseDoor();
  const bool isDown = !door || door->curHp == 0, falls = isDown || lost.doorDamage >= door->curHp;
  const bool armed = fuel > 0, lasts = fuel >= lost.fuelOnWatch;
  text.Tint(falls || !armed ? kit::Ink::Short : kit::Ink::Soft);
  if (isDown) {
    text.Text(lost.yard.empty() ? kNothingElseStands : kDoorIsDown);
    return false;
  }
  if (falls) {
    const TxT onWatch = !lasts ? kFuelMayRunOut : lost.defeatsTheWatch ? kWatchMayFail : kSleepLoses;
    text.Text(armed ? onWatch : kUnarmedLoses);
    return lasts && !lost.defeatsTheWatch;
  }
  const int percent = rules::HealthPercent(lost.doorDamage, door->MaxHP());
  const bool isShortAsleep = lasts && fuel < fuelAsleep;
  text.Text(!armed          ? kUnarmedCosts
            : isShortAsleep ? kSleepNeedsFuel
                            : kSleepCosts,
            std::max(1, (percent + kStep / 2) / kStep) * kStep, isShortAsleep ? fuelAsleep : lost.fuel,
            lost.fuelOnWatch);
  return armed;
}

const ShopItemFix* FuelInTheShop() {
  for (const auto& [id, trade] : StaticData::Current().AllStaticFix<ShopItemFix>()) {
    const bool isFuel =
        ItemType(trade->GetItemType) == ItemType::Resource && RESOURCE(trade->GetItemID) == RESOURCE::FUEL;
    if (trade->ShopID == GetShopItemsRequest::kMotelStore && isFuel) return trade.get();
  }
  return nullptr;
}

bool IsInStock(const ShopItemFix& trade) {
  const ShopInfo::Stock* shelves = model::Shops().GetShopNetData(trade.ShopID);
  const ShopItemNet* slot = shelves ? shelves->Find(trade.TradeID) : nullptr;
  return slot && slot->leftCount > 0;
}

// NightWaits is false once the player has chosen, so that a second press, or a press on the other button, does nothing.
bool NightWaits() {
  const UnitManager* units = UnitManager::Instance();
  return units && (units->stage == NightStage::Dusk || units->stage == NightStage::Day);
}

}  // namespace

PanelTables NightDefenceModelView::Tables() {
  return {.captions = {{"txt_Start", kStandWatch}, {"txt_Skip", kSleep}},
          .clicks = {{"StartOKButton", [this] { ctrl->StartOkButtonCallBack(); }},
                     {"SkipButton", [this] { ctrl->SkipButtonCallBack(); }}}};
}

void NightDefenceModelView::OnCreated() {
  ctrl->view = this;
  for (MsgId id = NightDefenceUI::Show; id <= NightDefenceUI::SendNightResult; ++id) msgIds.push_back(id);
  RegistSelf();
}

void NightDefenceModelView::Activate(const script::Values& args) {
  HOOK_OVER(&NightDefenceModelView::Activate, UIPanel::Activate, this, args);
  FillAnew();
}

void NightDefenceModelView::FillAnew() {
  ctrl->ShowForecast();
}

void NightDefenceModelView::Show() {
  HOOK_OVER(&NightDefenceModelView::Show, UIPanel::Show, this);
  UIPanel::Show();
  TellDayScreen(&IWindow::Hide);
}

// When NightMainView closes, it shows all windows that it had hidden. The day's screen stays hidden, because the
// night's result is still to come.
void NightDefenceModelView::ReShow() {
  HOOK_OVER(&NightDefenceModelView::ReShow, UIPanel::ReShow, this);
  UIPanel::ReShow();
  TellDayScreen(&IWindow::Hide);
}

void NightDefenceModelView::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&NightDefenceModelView::ProcessEvent, MsgProcess::ProcessEvent, this, msg);
  switch (msg ? msg->msgId : 0) {
    case NightDefenceUI::Show:
      kit::LeaveWindows();  // any other open window would hide the choice
      OpenWindow();
      return ctrl->CameraNightModuel();
    case NightDefenceUI::Hide:
      // While NightMainView is open, the day's screen stays hidden: NightMainView closes when the servers have reported
      // the end of the fight, and shows the day's screen again itself.
      if (UIWindows::IsVisible(WindowID::NightDefenceModelPanel) && !UIWindows::IsVisible(WindowID::NightMainPanel))
        TellDayScreen(&IWindow::ReShow);
      CloseWindow();
      return ShowByScale(GetGameObject("DefenceModuleStart"), true);
    case NightDefenceUI::ShowData:
      return ctrl->ShowResourceInfoOnceImplement();
    case NightDefenceUI::UpdateData:
      return ctrl->UpdateRealTimeData();
    case NightDefenceUI::CancelUpdateData:
      return ctrl->RemoveOnUpdateJudgmentLogic();
    case NightDefenceUI::SendNightResult:
      return ctrl->SendDefenceModuleInfoRequest();
  }
}

void NightDefenceModelCtrl::ShowForecast() {
  const kit::Node window(view);
  const auto warnIf = [](bool bad) { return bad ? kit::Ink::Short : kit::Ink::Text; };
  window["txt_Night"].Text(kNightNumber, model::Player().currDays);
  const MonsterWavesFix* waves = night::Waves();
  const bool areBig = waves && rules::AreBig(*waves);
  window["txt_Robots"].Show(areBig).Text(kSendRobots);
  if (waves)
    window["txt_Coming"].Text(areBig ? kBigOnesComing : kComing, waves->GroupNum * waves->WaveNum, waves->WaveNum);
  const int door = model::Buildings().GetDefenceDoorHpPercentage();
  window["txt_Door"].Text(kDoorAt, door).Tint(warnIf(door < kWorryingDoorPercent));
  const int fuel = model::Player().currAssestsData.Get(IdentityValueType::Energy);
  const rules::NightCosts lost = night::LostAsleep();
  const bool haveGuns = night::Turret() && door > 0;  // the guns fall together with the door
  const bool isShort = fuel < lost.fuelOnWatch;
  const TxT fuelForGuns = isShort ? kFuelShort : kFuelFor;
  window["txt_Fuel"]
      .Text(haveGuns ? fuelForGuns : kGunsAreDown, fuel, lost.fuelOnWatch)
      .Tint(warnIf(!haveGuns || isShort));
  const int fuelAsleep = haveGuns ? night::Turret()->totalConsume : 0;
  const bool isAdvised = ShowWhatTheNightCosts(window["txt_SkipCosts"], lost, fuel, fuelAsleep);
  std::vector<std::string> yard;
  for (const rules::YardDamage& damage : lost.yard) yard.push_back(damage.guid);
  window["txt_Yard"].Show(!yard.empty()).Tint(kit::Ink::Short).Text(kTheyGoFor, NamesOf(yard));
  const bool isAnythingLeft = door > 0 || !yard.empty();  // if not, the monsters leave before the player has seen them
  const bool isChosen = UnitManager::Instance() && !NightWaits();  // on a bad connection the answer may take a while
  window["StartOKButton"].Style(isAdvised ? "CommitButton" : "Button").Enable(isAnythingLeft && !isChosen);
  window["SkipButton"].Enable(!isChosen);
  OfferFuel(fuel < fuelAsleep, isAdvised);
  if (isChosen) window["BuyFuelButton"].Enable(false);  // the night has begun without it
}

// OfferFuel offers the shop's fuel here, because the player cannot go to the shop at dusk any more.
void NightDefenceModelCtrl::OfferFuel(bool isShort, bool watchIsAdvised) {
  const ShopItemFix* trade = isShort ? FuelInTheShop() : nullptr;
  const kit::Node button = kit::Node(view)["BuyFuelButton"].Show(trade),
                  advice = kit::Node(view)["txt_FuelAdvice"].Show(trade);
  if (!trade) return;
  const std::string goods = TxTExtensions::txt_f(kBarrelsOfFuel, trade->GetItemCount);
  const TradItemRequest order{.shopID = trade->ShopID, .tradeID = trade->TradeID, .count = 1};
  const ItemInfo price{ItemType(trade->YitemType), trade->YitemID, trade->YitemCount};
  const Action<> buy{view.Get(), [button, order, price] { RequestLock::Buy(button.Get(), {price}, order); }};
  const bool inStock = IsInStock(*trade), affordable = Stock::CanPay(price);
  advice.Text(!inStock ? kNoFuelInTheShop : !affordable ? kCreditIsUsedUp : kBuySomeFirst);
  advice.Show(!watchIsAdvised || !inStock || !affordable);
  button.Enable(inStock && affordable);
  button.Text(kBuyFuel).OnClick([price, goods, buy] { kit::AskToBuy(price, goods, buy); });
}

void NightDefenceModelCtrl::StartOkButtonCallBack() {
  HOOK(&NightDefenceModelCtrl::StartOkButtonCallBack, this);
  Yard* motel = Yard::Current();
  if (!motel || !NightWaits()) return;
  UnitManager& units = *UnitManager::Instance();
  ShowByScale(view->GetGameObject("DefenceModuleStart"), false);
  auto& process = units.Owner().Add<DefenceModuleProcess>();
  MsgCenter::SendMsgEasy(NightDefenceMainUI::Show);
  units.Courier().StartNight();
  LoadBuildingHPBar();
  StartCameraGestureCtrl();
  NpcMgr::Instance()->NpcToSleep();
  motel->oldMan->SetActive(false);
  process.LoadNightDefenseDoor();
  units.Owner().GetOrAdd<MonsterGenerateFactory>().GenerateMonsterCtrl();
}

// The night's start is sent even if the player sleeps through it, because only that request tells the server what the
// supper was.
void NightDefenceModelCtrl::SkipButtonCallBack() {
  HOOK(&NightDefenceModelCtrl::SkipButtonCallBack, this);
  if (!NightWaits()) return;
  UnitManager::Instance()->Courier().StartNight();
  UnitManager::Instance()->Courier().Skip();
}

void NightDefenceModelCtrl::CameraNightModuel() {
  HOOK(&NightDefenceModelCtrl::CameraNightModuel, this);
  night::Darken();
  night::LookAtTheGate();
}

void NightDefenceModelCtrl::LoadBuildingHPBar() {
  HOOK(&NightDefenceModelCtrl::LoadBuildingHPBar, this);
  night::AddBuildingBars(false);
}

void NightDefenceModelCtrl::StartCameraGestureCtrl() {
  HOOK(&NightDefenceModelCtrl::StartCameraGestureCtrl, this);
  night::HandCameraToPlayer();
}

void NightDefenceModelCtrl::EndCameraGestureCtrl() {
  HOOK(&NightDefenceModelCtrl::EndCameraGestureCtrl, this);
  night::TakeCameraBack();
}

void NightDefenceModelCtrl::ShowResourceInfoOnceImplement() {
  HOOK(&NightDefenceModelCtrl::ShowResourceInfoOnceImplement, this);
  ShowNightLimits(kit::Node(view)["DefenceModuleInfo"].Show().Get());
}

void NightDefenceModelCtrl::UpdateRealTimeData() {
  HOOK(&NightDefenceModelCtrl::UpdateRealTimeData, this);
  ShowNightFigures(kit::Node(view)["DefenceModuleInfo"].Get());
}

void NightDefenceModelCtrl::RemoveOnUpdateJudgmentLogic() {
  HOOK(&NightDefenceModelCtrl::RemoveOnUpdateJudgmentLogic, this);
}

void NightDefenceModelCtrl::SendDefenceModuleInfoRequest() {
  HOOK(&NightDefenceModelCtrl::SendDefenceModuleInfoRequest, this);
  if (UnitManager* units = UnitManager::Instance()) units->Courier().Report();
}

void ShowNightLimits(Object* figures) {
  constexpr int kLastThreatDay = 10;
  const kit::Node table(figures);
  for (const auto& [name, building] : TowerAndGate()) {
    const int most = building ? building->MaxHP() : 0;
    table[name + "MaxValue"].Text(Format("/{0}", most));
    table[name + "Slider"].As<ui::Slider>().SetLimits(0, float(most));
  }
  table["FacilityCurrentValue"].Text(
      Format("{0}-{1}", model::Buildings().SignalTowerLevel(), std::min(model::Player().relativeDay, kLastThreatDay)));
  table["StepSlider"].As<ui::Slider>().SetLimits(0, float(night::Waves() ? night::Waves()->WaveNum : 0));
}

void ShowNightFigures(Object* figures) {
  const kit::Node table(figures);
  for (const auto& [name, building] : TowerAndGate()) {
    const BuildingUnit* unit = night::UnitOf(building);
    const int left = unit ? unit->HitPoints() : 0;
    table[name + "CurrentValue"].Text(left);
    table[name + "Slider"].As<ui::Slider>().SetValue(float(left));
  }
  const UnitManager* units = UnitManager::Instance();
  const auto* waves = units ? units->Owner().Get<MonsterGenerateFactory>() : nullptr;
  if (!waves) return;
  table["LeftTime"].Text(int(waves->sumTimer - waves->currentTime));
  table["MonsterCountCurrentValue"].Text(int(units->monsterUnit.Size()));
  table["StepSlider"].As<ui::Slider>().SetValue(float(waves->currentWaveCount));
}

TYPES(NightDefenceModelView, NightDefenceModelCtrl);
LIVE_FIELDS(NightDefenceModelView, ctrl);
LIVES(InTheMotel, NightDefenceModelPanel);

}  // namespace game
