#include "game/base/night/windows/NightBeginView.h"

#include "engine/ui/events/Surprise.h"
#include "game/audio/AudioController.h"
#include "game/base/night/NightScene.h"
#include "game/base/night/UnitManager.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/NightRules.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/HeroRequests.h"

namespace game {
namespace {

constexpr TxT kSupperTitle{16001}, kSupperQuestion{16002}, kNightFalls{16003}, kInStock{16004}, kOnCredit{16005};
constexpr TxT kTooLittle{16006}, kHungryGuests{16007}, kAllHaveEaten{16008};
constexpr float kDinnerSeconds = 3, kNoticeSeconds = 2;

// The key under which the device notes the evening on which the player ordered in. The order is paid when the night has
// begun; a player who leaves and comes back before that is not asked again.
constexpr const char* kOrderedIn = "orderedIn";

std::string ThisEvening() {
  return fmt::format("{} {}", model::Login().UserID, model::Player().currDays);
}

int SupperInPB() {
  return rules::SupperInPB(model::Player().needFood, StaticData::Current().AllStaticFix<ConfigFix>());
}

// On credit, the player can spend more than is in stock.
void ShowMeans(kit::Node option, int owned, int spendable, int price) {
  const bool affordable = spendable >= price;
  option.Enable(affordable);
  option["Means_n"].Tint(owned < price ? kit::Ink::Short : kit::Ink::Plain);
  if (!affordable)
    option["Means_n"].Text(kTooLittle, price - spendable);
  else
    option["Means_n"].Text(owned < price ? kOnCredit : kInStock, std::max(0, owned));
}

}  // namespace

PanelTables NightBeginView::Tables() {
  return {.captions = {{"txt_Title", kSupperTitle},
                       {"txt_Question", kSupperQuestion},
                       {"txt_Hungry", kHungryGuests},
                       {"Mode1", TxT::nightView_CostPB},
                       {"Mode2", TxT::nightView_CostFood},
                       {"CostMode3", TxT::nightView_CostHope}},
          .clicks = {{"CostPB", [this] { ctrl->CostPBCallBack(); }},
                     {"CostFood", [this] { ctrl->CostFoodCallBack(); }},
                     {"CostHope", [this] { ctrl->CostHopeCallBack(); }}}};
}

void NightBeginView::OnCreated() {
  On<&NightBeginView::OnAsked>(NightBeginUI::Show);
  On<&NightBeginView::OnDismissed>(NightBeginUI::Hide);
  On<&NightBeginView::OnFadeAlone>(NightBeginUI::ShowProcress);
}

void NightBeginView::OnStarted() {
  if (simpleModel && !ctrl->view) Initial();
}

void NightBeginView::Initial() {
  HOOK_OVER(&NightBeginView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  ctrl->view = this;
  ctrl->SetTextValueOnceImplement();
  ctrl->InitinalData();
}

void NightBeginView::Activate(const script::Values& args) {
  HOOK_OVER(&NightBeginView::Activate, UIPanel::Activate, this, args);
  FillAnew();
}

// InitinalData also ends the fade after a meal by day, which would otherwise go on and begin the night.
void NightBeginView::OnAsked() {
  ctrl->InitinalData();
  OpenWindow();
  if (LocalStorage::GetInstance().GetValue(kOrderedIn, "") == ThisEvening()) return ctrl->CostPBCallBack();
  AudioController::Instance().SoundPlay("Sound/clock_warning");
}

// After a meal by day, the yard itself darkens: the picture behind supper shows the dusk.
void NightBeginView::OnFadeAlone() {
  OpenWindow();
  kit::Node(this)["Dusk_n"].Show(model::Player().DayHasRunOut());
  ctrl->Show2HideProcress();
}

void NightBeginCtrl::SetTextValueOnceImplement() {
  HOOK(&NightBeginCtrl::SetTextValueOnceImplement, this);
  const kit::Node window(view);
  window["Mode1HopeChangedValue"].Text(Format("+{0}", ConfigExtensions::Value<int>(Config::CostPBUpHopeAmount)));
  window["Mode2HopeChangedValue"].Text(Format("+{0}", ConfigExtensions::Value<int>(Config::CostFoodUpHopeAmount)));
  window["Mode3HopeChangedValue"].Text(Format("-{0}", ConfigExtensions::Value<int>(Config::CostHopeDownHopeAmount)));
}

void NightBeginCtrl::SetTextValueEveryTime() {
  HOOK(&NightBeginCtrl::SetTextValueEveryTime, this);
  model::Player().needFood = heroes::FoodForSupper();
  kit::Node(view)["Mode1CostPBValue"].Text(Format("-{0}", SupperInPB()));
  kit::Node(view)["Mode2CostPBValue"].Text(Format("-{0}", model::Player().needFood));
}

void NightBeginCtrl::SelectCostTypeJudgment() {
  HOOK(&NightBeginCtrl::SelectCostTypeJudgment, this);
  SetTextValueEveryTime();
  const int pb = Stock::Unspent(IdentityValueType::PB), food = Stock::Unspent(IdentityValueType::Food);
  const int pbWithCredit = Stock::Spendable(IdentityValueType::PB);
  canCostPB = pbWithCredit >= SupperInPB();
  overdraftPB = canCostPB && pb < SupperInPB();
  // The choices change places, so a press could hit the wrong one.
  if (canCostFood != (food >= model::Player().needFood)) ui::IgnorePresses(view->Owner());
  canCostFood = food >= model::Player().needFood;

  const kit::Node window(view);
  ShowMeans(window["CostPB"], pb, pbWithCredit, SupperInPB());
  ShowMeans(window["CostFood"], food, food, model::Player().needFood);
  window["CostHope"].Show(!canCostFood);
}

// A script can open supper by day. No night follows then that would pay for it, so nothing is set aside for the night.
void NightBeginCtrl::CostPBCallBack() {
  HOOK(&NightBeginCtrl::CostPBCallBack, this);
  if (!canCostPB) return;
  Serve(DailyFoodMethod::PB);
  UnitManager* units = UnitManager::Instance();
  if (!units || !model::Player().DayHasRunOut()) return;
  LocalStorage::GetInstance().SetValue(kOrderedIn, ThisEvening());
  LocalStorage::GetInstance().Write();
  units->supperMoney = Stock::SetAside({Stock::Of(IdentityValueType::PB, SupperInPB())});
}

void NightBeginCtrl::CostFoodCallBack() {
  HOOK(&NightBeginCtrl::CostFoodCallBack, this);
  if (!canCostFood) return;
  Serve(DailyFoodMethod::FOOD);
  UnitManager* units = UnitManager::Instance();
  if (!units) return;
  const std::vector<ItemInfo> meal = {Stock::Of(IdentityValueType::Food, model::Player().needFood)};
  if (!model::Player().DayHasRunOut()) {
    RequestLock::Pay(meal, RecoveryHungerRequest());
    return;
  }
  // If the connection is lost before the heroes have eaten, the start of the night pays for the meal.
  units->supperMoney = Stock::SetAside(meal);
  const auto isServed = [units, larder = Stock::Count(IdentityValueType::Food)](const NetMessage& outcome) {
    if (outcome.OK() || Stock::Count(IdentityValueType::Food) < larder) units->supperMoney.reset();
  };
  RequestLock::Pay({}, RecoveryHungerRequest(), {units, isServed});
}

void NightBeginCtrl::CostHopeCallBack() {
  HOOK(&NightBeginCtrl::CostHopeCallBack, this);
  Serve(DailyFoodMethod::NONE);
}

void NightBeginCtrl::Serve(DailyFoodMethod method) {
  dailyCostFoodType = int(method);
  if (UnitManager* units = UnitManager::Instance()) units->supper = dailyCostFoodType;
  AudioController::Instance().SoundPlay(method == DailyFoodMethod::NONE ? "Sound/dog_whine" : "Sound/eat");
  CommonUseOfBtnCallBackLogic();
}

void NightBeginCtrl::CommonUseOfBtnCallBackLogic() {
  HOOK(&NightBeginCtrl::CommonUseOfBtnCallBackLogic, this);
  Show2HideProcress();
}

void NightBeginCtrl::Show2HideProcress() {
  HOOK(&NightBeginCtrl::Show2HideProcress, this);
  const kit::Node window(view);
  window["Menu_n"].Hide();
  fade_.Stop();
  fade_ =
      view->Run(ImageColerCrossFade(&window["Dark_n"].As<ui::Image>(), Color::Black(), kDinnerSeconds, kNoticeSeconds));
}

Routine NightBeginCtrl::ImageColerCrossFade(Ref<ui::Image> image, Color target, float durationOfDinner,
                                            float durationOfNightMask) {
  HOOK_ROUTINE(&NightBeginCtrl::ImageColerCrossFade, this, image, target, durationOfDinner, durationOfNightMask);
  image->CrossFadeColor(target, durationOfDinner);
  AWAIT(Seconds(durationOfDinner));
  const std::string words = model::Player().DayHasRunOut() ? TxTExtensions::txt_f(kNightFalls, model::Player().currDays)
                                                           : TxTExtensions::txt(kAllHaveEaten);
  kit::Node(view)["NightStartText"].Text(words).Show();
  AWAIT(Seconds(durationOfNightMask));
  HideUI();
  NightProcess();
}

void NightBeginCtrl::HideUI() {
  HOOK(&NightBeginCtrl::HideUI, this);
  view->CloseWindow();
  InitinalData();
}

void NightBeginCtrl::InitinalData() {
  HOOK(&NightBeginCtrl::InitinalData, this);
  fade_.Stop();
  const kit::Node window(view);
  window["Menu_n"].Show();
  window["Dusk_n"].Show();
  window["CostHope"].Hide();
  window["NightStartText"].Hide();
  window["Dark_n"].As<ui::Image>().CrossFadeColor(Color::Clear(), 0);
}

void NightBeginCtrl::NightProcess() {
  HOOK(&NightBeginCtrl::NightProcess, this);
}

Vec3 NightBeginCtrl::GetDefenceDoorPos() {
  HOOK(&NightBeginCtrl::GetDefenceDoorPos);
  return {54, 10, 34};
}

void NightBeginCtrl::LoadBuildingHPBar() {
  HOOK(&NightBeginCtrl::LoadBuildingHPBar, this);
  night::AddBuildingBars(true);
}

void NightBeginCtrl::CameraNightModuel() {
  HOOK(&NightBeginCtrl::CameraNightModuel, this);
  night::Darken();
}

void NightBeginCtrl::StartCameraGestureCtrl() {
  HOOK(&NightBeginCtrl::StartCameraGestureCtrl, this);
  night::HandCameraToPlayer();
}

void NightBeginCtrl::EndCameraGestureCtrl() {
  HOOK(&NightBeginCtrl::EndCameraGestureCtrl, this);
  night::TakeCameraBack();
}

TYPES(NightBeginView, NightBeginCtrl, DailyFoodMethod);
LIVE_FIELDS(NightBeginView, ctrl);
LIVES(InTheMotel, NightBeginePanel);

}  // namespace game
