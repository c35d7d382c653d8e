// The signal tower's three windows: its entry window, its output with the fitted core, and the cores in stock.
#include "game/audio/AudioController.h"
#include "game/base/construction/BuildingCare.h"
#include "game/base/construction/Construct_Model.h"
#include "game/base/work/BuildingCheck.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/TowerProduceInfo.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/StaticData.h"
#include "game/facilities/stock/StockChooser_Ctrl.h"
#include "game/facilities/strengthen/BuildingInteractivePanelOnlyOne.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/framework/ui/kit/WayBack.h"
#include "game/net/RequestLock.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/FacilityRequests.h"

namespace game {
namespace {

using TowerCoreRow = Item_33TowerCore_FixedData;

const TowerCoreRow* WorkingCore() {
  const TowerProduceInfo& tower = model::Tower();
  return tower.HasCore() ? StaticData::Current().StaticFix<TowerCoreRow>(tower.currCore->item.itemID) : nullptr;
}

std::string CoreTimeText() {
  return TimeLeftText(WorkingCore() ? model::Tower().currCore->leftTime : 0);
}

std::string PowerText(const TowerCoreRow& core) {
  return Format(core.PowerMin == core.PowerMax ? "+{0}%" : "+{0}-{1}%", core.PowerMin, core.PowerMax);
}

}  // namespace

struct SignalTower_Model : UIModel {
  FIELDS(SignalTower_Model)

  int SignalTowerLv() const;
  float signalTowerBasicEffectValue() const;
};

// Signals that the views of the entry and the output window raise. Their controllers listen to them, and so can
// scripts.
struct TowerPanelActions {
  Signal<> Act_show, Act_updateSecond;
};

// TowerPanel_Ctrl updates its window when the window is shown, and every second from then on.
struct TowerPanel_Ctrl : UICtrl {
  FIELDS(TowerPanel_Ctrl)

  explicit TowerPanel_Ctrl(UIView* view) : UICtrl(view) {
    On<&TowerPanel_Ctrl::UpdateTimeOnSecond>(TowerCore::UpdateCoreInfo);
  }

  virtual void UpdateTimeOnSecond() = 0;

  void Activate(const script::Values&) override { Actions().Act_show.Raise(); }
  void FillAnew() override { UpdateTimeOnSecond(); }
  void OnRegister() override {
    for (Signal<>* action : {&Actions().Act_show, &Actions().Act_updateSecond})
      action->Add([this] { UpdateTimeOnSecond(); });
    const auto tick = [this] {
      if (ViewComponent->IsVisible()) Actions().Act_updateSecond.Raise();
    };
    ViewComponent->CallAfter(1, {ViewComponent.Get(), tick}, 1);
  }

  SignalTower_Model& tower = Face::facade().ModifyModel<SignalTower_Model>();

 private:
  TowerPanelActions& Actions() const { return dynamic_cast<TowerPanelActions&>(*ViewComponent); }
};

struct SignalTowerEnter_Ctrl : TowerPanel_Ctrl {
  using TowerPanel_Ctrl::TowerPanel_Ctrl;
  FIELDS(SignalTowerEnter_Ctrl)

  void OnRegister() override;
  void UpdateTimeOnSecond() override;
  void btn_LvUp();
};

struct SignalTowerEnter_View : BuildingInteractivePanelOnlyOne, TowerPanelActions {
  Signal<> Act_lvUp;
  FIELDS(SignalTowerEnter_View)

  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<SignalTowerEnter_Ctrl>(this); }
  PanelTables Tables() override;
};

struct SignalTower_Ctrl : TowerPanel_Ctrl {
  using TowerPanel_Ctrl::TowerPanel_Ctrl;
  FIELDS(SignalTower_Ctrl)

  void UpdateTimeOnSecond() override;
};

struct SignalTower_View : UIView, TowerPanelActions {
  FIELDS(SignalTower_View)

  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<SignalTower_Ctrl>(this); }
  PanelTables Tables() override;
};

class SignalTowerCore_Ctrl : public StockChooser_Ctrl {
 public:
  static constexpr TxT kNoCoresInStock{14006}, kPowerAndTime{14007};
  FIELDS(SignalTowerCore_Ctrl)

  explicit SignalTowerCore_Ctrl(UIView* view)
      : StockChooser_Ctrl(
            view, {ItemType::TowerCore, TowerCore::UpdateCoreItemData, TxT::build_signalTowerCore_coreDepotTitle,
                   TxT::build_signalTowerCore_implant, TxT::build_signalTowerCore_cancle, kNoCoresInStock}) {}

 private:
  DepotDataBase& Chosen() override { return model::Tower().currSelectCore; }
  std::string FactsOf(const Item_Fix& item) const override {
    const auto& core = static_cast<const TowerCoreRow&>(item);
    return TxTExtensions::txt_f(kPowerAndTime, PowerText(core), FormatClock(core.Duration));
  }
  int WhatBars() const override {
    const auto tower = model::Buildings().GetSignalTower();
    return tower ? BuildingCheck::Instance().WhatBarsUse(*tower) : 0;
  }
  void Enter() override;
};

struct SignalTowerCore_View : StockChooserView {
  FIELDS(SignalTowerCore_View)
  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<SignalTowerCore_Ctrl>(this); }
};

int SignalTower_Model::SignalTowerLv() const {
  HOOK_AS("SignalTower_Model.get_SignalTowerLv", &SignalTower_Model::SignalTowerLv, this);
  return model::Buildings().SignalTowerLevel();
}

float SignalTower_Model::signalTowerBasicEffectValue() const {
  HOOK_AS("SignalTower_Model.get_signalTowerBasicEffectValue", &SignalTower_Model::signalTowerBasicEffectValue, this);
  const auto* row = StaticData::Current().StaticFix<TowerFixedData>(SignalTowerLv());
  return row ? float(row->BasicOutput) / 100 : 0;
}

void SignalTowerEnter_Ctrl::OnRegister() {
  TowerPanel_Ctrl::OnRegister();
  ViewAs<SignalTowerEnter_View>().Act_lvUp.Add(Act<&SignalTowerEnter_Ctrl::btn_LvUp>(this));
}

void SignalTowerEnter_Ctrl::btn_LvUp() {
  HOOK(&SignalTowerEnter_Ctrl::btn_LvUp, this);
  kit::LeadOn(*ViewComponent, [] { Construct_Model::Current().Begin(BuildFunc::LevelUp); });
}

PanelTables SignalTowerEnter_View::Tables() {
  return {.captions = {{"txt_SignaleTowerTitle", TxT::building_signalTowerEnter_title},
                       {"txt_LvTitle", TxT::building_signalTowerEnter_txt_LvTitle},
                       {"txt_CoreLeftTimeTitle", TxT::building_signalTowerEnter_txt_CoreLeftTimeTitle},
                       {"txt_CoreType", TxT::building_signalTowerEnter_txt_CoreType},
                       {"txt_EnterBtn", TxT::building_signalTowerEnter_txt_EnterBtn},
                       {"txt_CoreEffectTxtle", TxT::building_signalTowerEnter_txt_CoreEffectTxtle},
                       {"txt_BaseEffectTitle", TxT::building_signalTowerEnter_txt_BaseEffectTitle},
                       {"txt_LvUpBtn", TxT::building_signalTowerEnter_txt_LvUpBtn}},
          .clicks = {{"btn_Close", Act<&UIPanel::CloseWindow>(this)},
                     {"btn_Enter", [] { UIWindows::OpenWindow(WindowID::SignalTowerProducePanel); }},
                     {"btn_LvUp", [this] { Act_lvUp.Raise(); }}}};
}

void SignalTowerEnter_Ctrl::UpdateTimeOnSecond() {
  HOOK(&SignalTowerEnter_Ctrl::UpdateTimeOnSecond, this);
  constexpr TxT kBringsNothing{14014};
  const kit::Node window(ViewComponent);
  OfferCare(*ViewComponent, Construct_Model::Current().InteractTarget, {.raise = {window["btn_LvUp"]}});
  const TowerCoreRow* core = WorkingCore();
  window["txt_Lv"].Text(TxT::build_Enter_Lv, tower.SignalTowerLv());
  window["txt_BaseEffect"].Text(TxT::build_strengthen_EffectTimes,
                                Format("{0:0.0}", tower.signalTowerBasicEffectValue()));
  window["txt_Core"].Text(core ? core->itemName : "--");
  window["txt_CoreEffect"].Text(core ? PowerText(*core) : "--");
  window["txt_CoreLeftTime"].Text(CoreTimeText());
  const auto building = model::Buildings().GetSignalTower();
  window["txt_Down"].Show(building && !building->IsSound()).Text(kBringsNothing);
}

PanelTables SignalTower_View::Tables() {
  const Action<> chooseCore = [] { UIWindows::OpenWindow(WindowID::SignalTowerCorePanel); };
  const Action<> close = [this] {
    CloseWindow();
    UIWindows::CloseWindow(WindowID::SignalTowerCorePanel);
  };
  return {
      .captions = {{"ProduceNameTitleTxt", TxT::build_signalTowerPorduce_title},
                   {"CoreLeftTimeTitleTxt", TxT::build_signalTower_coreLeftTime},
                   {"SignalTowerLvTitleTxt", TxT::build_signalTower_LV},
                   {"BaseProduceTitleTxt", TxT::build_signalTower_baseRaward},
                   {"AdditionalProduceTitelTxt", TxT::build_signalTower_additionalRaward},
                   {"EnterBtnTxt", TxT::build_signalTowerCore_install},
                   {"ReplaceBtnTxt", TxT::build_signalTowerCore_replace}},
      .clicks = {{"CloseBtn", close}, {"EnterBtn", chooseCore}, {"ReplaceBtn", chooseCore}, {"CoreBtn", chooseCore}}};
}

void SignalTower_Ctrl::UpdateTimeOnSecond() {
  HOOK(&SignalTower_Ctrl::UpdateTimeOnSecond, this);
  const kit::Node window(ViewComponent);
  window["TowerLv_c"].Repeat(
      StaticData::Current().AllStaticFix<TowerFixedData>().Values(), [this](kit::Node row, const auto& level) {
        const kit::Ink ink = level->TowerLevel == tower.SignalTowerLv() ? kit::Ink::Amber : kit::Ink::Soft;
        row["TowerLvTxt"].Text(TxT::build_signalTower_Lv, level->TowerLevel).Tint(ink);
        row["TowerLvPorduceTxt"].Text(rules::FuelADay(*level)).Tint(ink);
      });

  if (!model::Tower().HasCore()) model::Tower().currCore.reset();
  const TowerCoreRow* core = WorkingCore();
  ShowFitted(window, core, TxT::build_signalTowerCore_nil);
  window["CorePowerTxt"].Text(core ? PowerText(*core) : "--");
  window["CoreLeftTimeTxt"].Text(CoreTimeText());
  window["TowerProduceTipTxt"].Text(Format(TxTExtensions::txt(TxT::build_signalTowerCore_TowerProduceTipTxt)));
  window["EnterBtn"].Show(!core);
  window["ReplaceBtn"].Show(core != nullptr);
}

void SignalTowerCore_Ctrl::Enter() {
  TowerCoreRequest request;
  request.item = {int(ItemType::TowerCore), Chosen().dataBase->itemID, 1};
  const auto fit = [request, window = &ViewComponent->Owner()] {
    const ItemInfo core{ItemType::TowerCore, request.item.itemID, 1};
    RequestLock::Buy(window, {core}, request, [](const NetMessage& outcome) {
      if (outcome.OK()) UIWindows::CloseWindow(WindowID::SignalTowerCorePanel);
    });
  };
  kit::AskForGood(TxT::build_signalTowerCore_installWarning, {ViewComponent.Get(), fit});
}

NET_HANDLER(UseTowerCoreCallBack, StopWithTip) {
  const auto core = reply.RequireObject("core").As<TowerCoreNet>();
  model::Tower().currCore = core;
  model::Tower().recordTime = true;
  Post(TowerCore::UpdateCoreInfo, core.item.itemID, core.leftTime);
  model::Depot().UpdateItemDic(reply.RequireObject("item").As<ItemNet>());
  Post(TowerCore::UpdateCoreItemData);
  AudioController::Instance().SoundPlay("Sound/level_up");
}

TYPES(SignalTower_Model, SignalTowerEnter_View, SignalTowerEnter_Ctrl, SignalTower_View, SignalTower_Ctrl,
      SignalTowerCore_View, SignalTowerCore_Ctrl);
LIVE_FIELDS(SignalTowerEnter_View, Act_show, Act_lvUp, Act_updateSecond);
LIVE_FIELDS(SignalTower_View, Act_show, Act_updateSecond);
LIVES(InTheMotel, SignalTowerProducePanel, SignalTowerCorePanel);

}  // namespace game
