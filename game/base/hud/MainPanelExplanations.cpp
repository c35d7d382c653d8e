// What the main screen says when the player presses one of its figures.
#include "game/base/goal/GoalStep.h"
#include "game/base/hud/MainPanelView.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/NightRules.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Defence.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

std::string WhatTheTowerNeeds(const BuildingLvFix& level) {
  const int missing = level.NeedBuildPoint - model::Player().propBuild;
  if (level.NextBuildingLvID == 0) return TxTExtensions::txt(TxT::motel_signalTowerMax);
  return missing > 0 ? TxTExtensions::txt_f(TxT::motel_upSignalBuidlVal, missing)
                     : TxTExtensions::txt(TxT::motel_canUpSignal);
}

}  // namespace

void MainPanelView::WireExplanations() {
  using Self = MainPanelView;
  constexpr int kSafetyExplained = 2277;
  const Action<> openHunger = [] { UIWindows::OpenWindow(WindowID::StarvePanel); };
  const std::pair<const char*, Action<>> taps[] = {
      {"GasBtn", Act<&Self::GasBtnCallBack>(this)},
      {"OclickBtn", Act<&Self::OclockBtnCallBack>(this)},
      {"FoodBtn", Act<&Self::FoodBtnCallBack>(this)},
      {"WaterBtn", Act<&Self::WaterBtnCallBack>(this)},
      {"EnergyBtn", Act<&Self::EnergyBtnCallBack>(this)},
      {"MoneyBtn", Act<&Self::MoneyBtnCallBack>(this)},
      {"ScoreBtn", Act<&Self::ScoreBtnCallBack>(this)},
      {"HonourBtn", Act<&Self::HonourBtnCallBack>(this)},
      {"GateWarning", Act<&Self::GateWarningBtnCallBack>(this)},
      {"Starvefill", openHunger},
      {"StarvWarning", openHunger},
      {"Guest", [] { UIWindows::OpenWindow(WindowID::GuestDetailedInfos); }},
      {"Safe", [] { MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, int(kSafetyExplained)); }}};
  for (const auto& [name, action] : taps) AddButtonLisenter(name, action);
  AddPointerDownLisenter("HopeValue", {this, [this](const ui::Event&) { ShowHopeDis(); }});
  AddPointerDownLisenter("BuildValue", {this, [this](const ui::Event&) { ShowBuildDis(); }});
}

void MainPanelView::GasBtnCallBack() {
  HOOK(&MainPanelView::GasBtnCallBack, this);
  UIWindows::OpenWindow(WindowID::GasBonusPanel);
  SendMsgEasy(GasBonusPanel::ShowString, TxTExtensions::txt(TxT::GasolineDesc));
}

void MainPanelView::OclockBtnCallBack() {
  HOOK(&MainPanelView::OclockBtnCallBack, this);
  SendMsgEasy(WorkSuggest::ShowTips);  // opens the morning's list again, for players who missed it
  kit::Tell(TxT::ClockDesc);
}

void MainPanelView::FoodBtnCallBack() {
  HOOK(&MainPanelView::FoodBtnCallBack, this);
  SendMsgEasy(UIMsgBoxTip::Show, TxTExtensions::txt(TxT::motel_FoodDec),
              TxTExtensions::txt_f(TxT::mainPanel_FoodNeed, GetFoodNeed()));
}

void MainPanelView::WaterBtnCallBack() {
  HOOK(&MainPanelView::WaterBtnCallBack, this);
  kit::Tell(TxT::motel_WaterDec);
}

void MainPanelView::EnergyBtnCallBack() {
  HOOK(&MainPanelView::EnergyBtnCallBack, this);
  SendMsgEasy(UIMsgBoxTip::Show, TxTExtensions::txt(TxT::motel_EnergyDec),
              TxTExtensions::txt_f(TxT::mainPanel_EnergyNeed, NeedEnergy()));
}

void MainPanelView::MoneyBtnCallBack() {
  HOOK(&MainPanelView::MoneyBtnCallBack, this);
  SendMsgEasy(UIMsgBoxTip::Show, TxTExtensions::txt(TxT::motel_PbDec), ShowStringType::PB);
}

void MainPanelView::ScoreBtnCallBack() {
  HOOK(&MainPanelView::ScoreBtnCallBack, this);
  kit::Tell(TxT::motel_ScoreDec);
}

void MainPanelView::HonourBtnCallBack() {
  HOOK(&MainPanelView::HonourBtnCallBack, this);
  kit::Tell(TxT::reliefPanel_RenownDes);
}

void MainPanelView::GateWarningBtnCallBack() {
  HOOK(&MainPanelView::GateWarningBtnCallBack, this);
  kit::Tell(TxT::mainPanel_gateWarning);
  ShowWish(WishFor(GoalWay::Repair, int(BuildType::DefenseDoor)),
           [self = Ref<MainPanelView>(this)] { return self && self->showGateWarning; });
}

void MainPanelView::ShowHopeDis() {
  HOOK(&MainPanelView::ShowHopeDis, this);
  const float factor = std::min(1.f, GetHopePoint(float(model::Player().currHopeValue)));
  SendMsgEasy(UIMsgBoxTip::ShowHope, TxTExtensions::txt_f(TxT::motel_hopePoint, Format("{0:0.00}", factor)),
              TxTExtensions::txt(TxT::motel_hopeDec));
}

void MainPanelView::ShowBuildDis() {
  HOOK(&MainPanelView::ShowBuildDis, this);
  const auto tower = model::Buildings().GetSignalTower();
  const BuildingLvFix* level = tower ? BuildCI::LevelOf(*tower) : nullptr;
  if (!level) return Log::Info("there is no signal tower to tell of");
  SendMsgEasy(UIMsgBoxTip::ShowBuilding, WhatTheTowerNeeds(*level), TxTExtensions::txt(TxT::motel_buildValDec));
}

float MainPanelView::GetHopePoint(float hopeValue) const {
  HOOK(&MainPanelView::GetHopePoint, this, hopeValue);
  constexpr Config kBase{10019}, kFactor{10020}, kDivisor{10028};
  const auto setting = ConfigExtensions::Value<float>;
  return (hopeValue / setting(kDivisor) + setting(kBase)) * setting(kFactor);
}

int MainPanelView::GetFoodNeed() {
  HOOK(&MainPanelView::GetFoodNeed, this);
  return needFood = heroes::FoodForSupper();
}

int MainPanelView::NeedEnergy() {
  HOOK(&MainPanelView::NeedEnergy, this);
  const auto door = model::Buildings().GetDefenseDoor();
  const auto* guns =
      door ? StaticData::Current().StaticFix<DefenseGateFix>(rules::WeaponRowOf(door->buildingLvID, door->skillLvID))
           : nullptr;
  return needEnergy = guns ? guns->totalConsume : 0;
}

}  // namespace game
