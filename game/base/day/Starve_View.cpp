#include "game/base/day/Starve_View.h"

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Refusal.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/HeroRequests.h"

namespace game {
namespace {

constexpr TxT kMealCosts{16040}, kFoodInStock{16004};

}  // namespace

NET_HANDLER(RecoveryHungerResponse, StopWithTip) {
  AnalysisResouce(reply);
  model::Player().hungerLeftTime = reply.Require<int>("leftTime");
}

PanelTables Starve_View::Tables() {
  return {.captions = {{"txt_title", TxT::build_mainPanel_starveTitle},
                       {"txt_ChargeBtn", TxT::build_mainpanel_starveOkBtn},
                       {"txt_Meal", kMealCosts}},
          .clicks = {{"ShowStringCloseBtn", [this] { CloseWindow(); }},
                     {"ChargeBtn", [this] { onChilk_recoveryHunger(); }}}};
}

void Starve_View::Show() {
  HOOK_OVER(&Starve_View::Show, UIPanel::Show, this);
  UIPanel::Show();
  kit::Node(this)["txt_MsgText"].Text(Format(TxTExtensions::txt(TxT::build_mainPanel_starveDesc)));
  Act_show.Raise();
}

void Starve_View::SetCostResourceTxt(int cost, int food) {
  HOOK(&Starve_View::SetCostResourceTxt, this, cost, food);
  kit::Node(this)["txt_CostNum"].Text(Format(food < cost ? "<color=#FF0000FF>{0}</color>" : "{0}", cost));
  kit::Node(this)["txt_Stock"].Text(kFoodInStock, food);
}

void Starve_View::onChilk_recoveryHunger() {
  HOOK(&Starve_View::onChilk_recoveryHunger, this);
  Act_recoveryHunger.Raise();
}

void Starve_Ctrl::OnRegister() {
  HOOK_OVER(&Starve_Ctrl::OnRegister, UICtrl::OnRegister, this);
  ViewAs<Starve_View>().Act_show.Add(Act<&Starve_Ctrl::UpdateUI>(this));
  ViewAs<Starve_View>().Act_recoveryHunger.Add(Act<&Starve_Ctrl::act_recoverHunger>(this));
}

int Starve_Ctrl::CostNum() {
  HOOK_AS("Starve_Ctrl.get_CostNum", &Starve_Ctrl::CostNum);
  return heroes::FoodForSupper();
}

int Starve_Ctrl::CurrFoodNum() {
  HOOK_AS("Starve_Ctrl.get_CurrFoodNum", &Starve_Ctrl::CurrFoodNum);
  return Stock::Spendable(IdentityValueType::Food);
}

bool Starve_Ctrl::IsShort() {
  return model::Player().currHopeValue == 0 && CurrFoodNum() < CostNum();
}

void Starve_Ctrl::UpdateUI() {
  HOOK(&Starve_Ctrl::UpdateUI, this);
  ViewAs<Starve_View>().SetCostResourceTxt(CostNum(), CurrFoodNum());
  const kit::Node window(ViewComponent);
  const bool isShort = IsShort(), isFed = model::Player().currHopeValue == 1;
  window["ChargeBtn"].Enable(!isShort && !isFed);
  const kit::Node stock = window["txt_Stock"].Tint(isShort ? kit::Ink::Short : kit::Ink::Soft);
  if (isShort) stock.Text(TxT(rules::Refusal::TooLittleFood));
  if (isFed) stock.Text(TxT::build_mainpanel_starveLimit);
}

void Starve_Ctrl::act_recoverHunger() {
  HOOK(&Starve_Ctrl::act_recoverHunger, this);
  const int hope = model::Player().currHopeValue;
  if (IsShort()) return kit::Tell(TxT(rules::Refusal::TooLittleFood));
  const ItemInfo meal = Stock::Of(IdentityValueType::Food, CostNum());
  if (hope == 0 && RequestLock::Pay({meal}, RecoveryHungerRequest())) Post(NightBeginUI::ShowProcress);
  if (hope == 1) kit::Tell(TxT::build_mainpanel_starveLimit);
  ViewComponent->CloseWindow();
}

TYPES(Starve_View, Starve_Ctrl);
LIVE_FIELDS(Starve_View, Act_show, Act_recoveryHunger);

}  // namespace game
