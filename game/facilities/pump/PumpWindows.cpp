// The water pump's entry window, its strengthen window, and the panel that fills its tank. The script Base/Refuel.lua
// leads from the entry window to that panel.
#include "game/base/construction/BuildingCare.h"
#include "game/base/work/BuildingCheck.h"
#include "game/facilities/pump/PumpTank.h"
#include "game/facilities/strengthen/FacilityEnter_Ctrl.h"
#include "game/facilities/strengthen/FacilityStrengthen_Ctrl.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

struct WaterPump_Model : FacilityModel {
  WaterPump_Model() : FacilityModel(BuildType::WaterPump) {}
  FIELDS(WaterPump_Model)

  // A pump that works has no job, because a job would keep heroes from working at the building.
  TrainBuildingState BuildingState() const override {
    HOOK_INLINE(&WaterPump_Model::BuildingState, this);
    const bool pumps = Building() && Building()->State() == BuildState::Making;
    return pumps ? TrainBuildingState::Using : FacilityModel::BuildingState();
  }
};

// PumpEnter_Ctrl is the entry window, which also shows the tank.
struct PumpEnter_Ctrl : FacilityEnter_Ctrl {
  FIELDS(PumpEnter_Ctrl)

  using FacilityEnter_Ctrl::FacilityEnter_Ctrl;

  void UpdateUIInfo() override {
    constexpr TxT kFuelInTheTank{14004}, kFillTheTank{14005};
    FacilityEnter_Ctrl::UpdateUIInfo();
    const PumpTank tank = PumpTank::Of(model.Building().get());
    const kit::Node window(ViewComponent);
    window["TankTitleTxt"].Text(kFuelInTheTank);
    window["TankTxt"]
        .Text(Format("{0}/{1}", tank.fuel, tank.capacity))
        .Tint(tank.fuel > 0 ? kit::Ink::Text : kit::Ink::Short);
    window["TankImg"].Fill(tank.capacity > 0 ? float(tank.fuel) / float(tank.capacity) : 0);
    const bool works = model.Building() && BuildingCheck::Instance().WhatBarsUse(*model.Building()) == 0;
    window["RefuelBtn"].Text(kFillTheTank).Enable(works && tank.fuel < tank.capacity);
  }

 protected:
  WorkButtons Buttons() const override {
    WorkButtons buttons = FacilityEnter_Ctrl::Buttons();
    buttons.workInIt.push_back(kit::Node(ViewComponent)["RefuelBtn"]);
    return buttons;
  }
};

class BuildAddFuelCtrl : public Hookable {
 public:
  std::shared_ptr<BuildingNet> m_buildInfo;
  BuildFunc m_buildFunc = BuildFunc::Make;
  bool isEnough = false;
  FIELDS(BuildAddFuelCtrl, m_buildInfo, m_buildFunc, isEnough)

  explicit BuildAddFuelCtrl(UIPanel& owner) : view(owner) {}

  void InitData(BuildFunc action, const std::shared_ptr<BuildingNet>& pump);
  void ShowUI();
  void AddFuelBtnCallBack();

 private:
  UIPanel& view;
};

class BuildAddFuelView : public UIPanel {
 public:
  std::shared_ptr<BuildAddFuelCtrl> ctrl;
  FIELDS(BuildAddFuelView)

  PanelTables Tables() override;
  void OnCreated() override;
  void FillAnew() override { ctrl->ShowUI(); }

 private:
  void OpenFor(BuildFunc action, const std::shared_ptr<BuildingNet>& pump);
};

void BuildAddFuelCtrl::InitData(BuildFunc action, const std::shared_ptr<BuildingNet>& pump) {
  HOOK(&BuildAddFuelCtrl::InitData, this, action, pump);
  m_buildFunc = action;
  m_buildInfo = pump;
  BindTo(view, pump);
}

void BuildAddFuelCtrl::ShowUI() {
  HOOK(&BuildAddFuelCtrl::ShowUI, this);
  const PumpTank tank = PumpTank::Of(m_buildInfo.get());
  if (tank.capacity == 0) return;
  const int room = tank.capacity - tank.fuel;
  isEnough = Stock::Spendable(IdentityValueType::Energy) >= room;
  const kit::Node window(&view);
  window["AddFuelBtn"].Enable(isEnough && room > 0);
  window["txt_FuelDis_Language"]
      .Text(isEnough ? TxT::buildWork_fuelDes : TxT::AddFuel_NotEnoughFuel)
      .Tint(isEnough ? kit::Ink::Soft : kit::Ink::Short);
  window["txt_UseEnergy"].Text(room).Tint(isEnough ? kit::Ink::Good : kit::Ink::Short);
  window["txt_UseWater"].Text(tank.WaterFrom(room));
  const int whenFull = BuildHelper::GetWaterPumpLeftTime(*m_buildInfo, false);
  const int asItIs = BuildHelper::GetWaterPumpLeftTime(*m_buildInfo, true);
  window["txt_UseTime"].Text(FormatClock(whenFull - asItIs, ClockStyle::HoursMinutesSeconds));
}

void BuildAddFuelCtrl::AddFuelBtnCallBack() {
  HOOK(&BuildAddFuelCtrl::AddFuelBtnCallBack, this);
  if (m_buildInfo && Refuel(kit::Node(&view)["AddFuelBtn"].Get(), *m_buildInfo)) view.CloseWindow();
}

PanelTables BuildAddFuelView::Tables() {
  constexpr TxT kFillTheTank{14005};
  return {.captions = {{"txt_Title", kFillTheTank},
                       {"txt_AddFuel", kFillTheTank},
                       {"txt_produceWater_Language", TxT::buildWork_waterProduct},
                       {"txt_UseEnergy_Language", TxT::buildWork_energyDemand},
                       {"txt_UseTime_Language", TxT::buildWork_productTime}},
          .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"AddFuelBtn", [this] { ctrl->AddFuelBtnCallBack(); }}}};
}

void BuildAddFuelView::OnCreated() {
  ctrl = std::make_shared<BuildAddFuelCtrl>(*this);
  On<&BuildAddFuelView::OpenFor>(AddFuelPanel::Show);
  On<&UIPanel::OpenWindow>(AddFuelPanel::Show);
  On<&UIPanel::CloseWindow>(AddFuelPanel::Hide);
  On<&BuildAddFuelView::FillAnew>(AddFuelPanel::Update);
}

void BuildAddFuelView::OpenFor(BuildFunc action, const std::shared_ptr<BuildingNet>& pump) {
  OpenWindow();
  ctrl->InitData(action, pump);
  ctrl->ShowUI();
}

FACILITY_WINDOW(WaterPumpEnter, FacilityEnterView, PumpEnter_Ctrl, WaterPump_Model)
FACILITY_WINDOW(WaterPumpStrengthen, FacilityStrengthenView, FacilityStrengthen_Ctrl, WaterPump_Model)
TYPES(WaterPump_Model, BuildAddFuelView);
LIVE_FIELDS(BuildAddFuelView, ctrl);
LIVES(InTheMotel, AddFuelPanel, WaterPumpEnterPanel, WaterPumpStrengthenPanel);

}  // namespace game
