// The farm plot's windows. The player puts a seed in at the seed window; it starts to grow when the main window closes.
#include "game/audio/AudioController.h"
#include "game/base/construction/BuildingCare.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/rules/Production.h"
#include "game/facilities/farm/VegetationPool_Model.h"
#include "game/facilities/stock/StockChooser_Ctrl.h"
#include "game/facilities/strengthen/FacilityEnter_Ctrl.h"
#include "game/facilities/strengthen/FacilityStrengthen_Ctrl.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/FacilityRequests.h"
#include "game/net/requests/FieldRequests.h"

namespace game {

class VegetationPoolMain_Ctrl : public UICtrl {
 public:
  FIELDS(VegetationPoolMain_Ctrl)
  explicit VegetationPoolMain_Ctrl(UIView* view) : UICtrl(view) {
    On<&VegetationPoolMain_Ctrl::Refresh>(VgtaionPoolDevelop::UpdateMainPanel);
    On<&VegetationPoolMain_Ctrl::TakeSeed>(VgtaionPoolDevelop::UpdateSeedItemData);
  }

  void OnRegister() override;
  void Activate(const script::Values&) override { Refresh(); }
  void FillAnew() override { Refresh(); }

  void Refresh();
  void KeepRefreshing();
  void StopRefreshing();
  void StartNewSeed();
  void Harvest();
  void TakeSeed(int seed);

 private:
  static void Start(const std::string& plot);

  VegetationPool_Model& model = VegetationPool_Model::Current();
};

struct VegetationPoolMain_View : UIView {
  Signal<> Act_onShow, Act_onHide, Act_onDelete, Act_sendReq;
  Signal<> Act_updateCore;  // for scripts
  FIELDS(VegetationPoolMain_View)

  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<VegetationPoolMain_Ctrl>(this); }

  PanelTables Tables() override;
  void Show() override;
  void Hide() override;
  void Delete() override;
};

class VegetationPoolMainSeed_Ctrl : public StockChooser_Ctrl {
 public:
  FIELDS(VegetationPoolMainSeed_Ctrl)

  explicit VegetationPoolMainSeed_Ctrl(UIView* view)
      : StockChooser_Ctrl(view,
                          {ItemType::Seed, VegetationPoolSeed::UpdateSeedItemData, TxT::build_seedPool_title,
                           TxT::build_seedPool_sow, TxT::build_seedPool_cancel, TxT::building_seedsPool_SeedNull}) {}

  void OnRegister() override;

 private:
  void Activate(const script::Values& args) override {
    StockChooser_Ctrl::Activate(args);
    ShowStanding(kit::Node(ViewComponent)["Standing_n"], model.Building());
  }
  DepotDataBase& Chosen() override { return model.currSelectSeed; }
  std::string FactsOf(const Item_Fix& item) const override;
  int WhatBars() const override;
  void Enter() override;

  VegetationPool_Model& model = VegetationPool_Model::Current();
};

struct VegetationPoolMainSeed_View : StockChooserView {
  FIELDS(VegetationPoolMainSeed_View)
  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<VegetationPoolMainSeed_Ctrl>(this); }
};

void VegetationPoolMain_Ctrl::OnRegister() {
  HOOK_OVER(&VegetationPoolMain_Ctrl::OnRegister, UICtrl::OnRegister, this);
  auto& view = ViewAs<VegetationPoolMain_View>();
  view.Act_onShow.Add(Act<&VegetationPoolMain_Ctrl::KeepRefreshing>(this));
  view.Act_onHide.Add(Act<&VegetationPoolMain_Ctrl::StopRefreshing>(this));
  view.Act_onDelete.Add(Act<&VegetationPoolMain_Ctrl::StopRefreshing>(this));
  view.Act_sendReq.Add(Act<&VegetationPoolMain_Ctrl::StartNewSeed>(this));
}

void VegetationPoolMain_Ctrl::KeepRefreshing() {
  StopRefreshing();
  ViewComponent->CallAfter(1, {ViewComponent.Get(), [this] { Refresh(); }}, 1);
}

void VegetationPoolMain_Ctrl::StopRefreshing() {
  ViewComponent->CancelCalls();
}

void VegetationPoolMain_Ctrl::TakeSeed(int seed) {
  const std::string sown = std::exchange(model.sownPlot, ""), plot = sown.empty() ? model.buildingGUID : sown;
  model.newSeeds.Set(plot, seed);
  // The player has closed the window, or opened that of another plot, before the answer came.
  if (!ViewComponent->IsVisible() || plot != model.buildingGUID) Start(plot);
  Refresh();
}

void VegetationPoolMain_Ctrl::Refresh() {
  constexpr TxT kPickedSoOften{14001}, kPickedAtOnce{14017};
  const kit::Node window(ViewComponent);
  const Item_18SeFix* seed = model.CurrSeed();
  BindTo(*ViewComponent, model.Building());
  ShowStanding(window["Standing_n"], model.Building());
  ShowFitted(window, seed, TxT::build_VegetationPoolMain_noneSeed);
  window["CoreLeftTimeTxt"].Text(TimeLeftText(model.SecondsToTheEnd()));
  const bool isByHand = model.IsHarvestedByHand();
  const int pickedAtOnce = isByHand ? model.CurrMaxGrowTiems() * int(model.Jobs().size()) : 1;
  window["ProduceTxt"].Text(TxT::build_strengthen_EffectTimes1, model.CurrTotalProduce() * float(pickedAtOnce));
  window["txt_Pickings"].Show(seed != nullptr).Text(kPickedSoOften, model.CurrMaxGrowTiems(), model.CurrGrowInterval());
  if (isByHand) window["txt_Pickings"].Text(kPickedAtOnce);
  window["GetBtn"].Show(!model.RipePositions().empty());
  window["TowerProduceTipTxt"].Show(!isByHand).Text(
      Format(TxTExtensions::txt(TxT::build_VegetationPoolMain_TowerProduceTipTxt)));
  window["EnterBtn"].Show(!seed);
  window["StartBtn"].Show(model.newSeed());
}

void VegetationPoolMain_Ctrl::Harvest() {
  PlantCollect request;
  request.buildingGUID = model.buildingGUID;
  request.processes = model.RipePositions();
  RequestLock::Send(kit::Node(ViewComponent)["GetBtn"].Get(), request);
}

// The seed stays in `newSeeds` until the server says that it grows.
void VegetationPoolMain_Ctrl::StartNewSeed() {
  if (model.newSeed() && model.Seeds().empty()) Start(model.buildingGUID);
}

void VegetationPoolMain_Ctrl::Start(const std::string& plot) {
  PlantSeedStartRequest request;
  request.buildingGUID = plot;
  request.Request();
}

PanelTables VegetationPoolMain_View::Tables() {
  constexpr TxT kLetItGrow{14002}, kHarvestAll{14011};
  const Action<> close = Act<&UIPanel::CloseWindow>(this);
  const Action<> harvest = [this] { static_cast<VegetationPoolMain_Ctrl&>(*ctrlComponent).Harvest(); };
  const Action<> chooseSeed = [] { UIWindows::OpenWindow(WindowID::VegetationPoolSeedPanel); };
  return {.captions = {{"EnterBtnTxt", TxT::build_VegetationPoolMain_EnterBtnTxt},
                       {"StartBtnTxt", kLetItGrow},
                       {"txt_Get", kHarvestAll},
                       {"ProduceNameTitleTxt", TxT::build_VegetationPoolMain_ProduceNameTitleTxt},
                       {"ProduceTitleTxt", TxT::build_VegetationPoolMain_ProduceTitleTxt},
                       {"CoreLeftTimeTitleTxt", TxT::building_VegetationPoolMain_CoreLeftTimeTitleTxt}},
          .clicks = {{"CloseBtn", close},
                     {"StartBtn", close},
                     {"GetBtn", harvest},
                     {"EnterBtn", chooseSeed},
                     {"CoreBtn", chooseSeed}}};
}

void VegetationPoolMain_View::Show() {
  HOOK_OVER(&VegetationPoolMain_View::Show, UIView::Show, this);
  UIView::Show();
  Act_onShow.Raise();
  // On an empty plot the player can only choose a seed, so the seed window opens at once. If there are no seeds, it
  // says where to get some.
  if (!VegetationPool_Model::Current().CurrSeed()) UIWindows::OpenWindow(WindowID::VegetationPoolSeedPanel);
}

void VegetationPoolMain_View::Hide() {
  HOOK_OVER(&VegetationPoolMain_View::Hide, UIView::Hide, this);
  UIView::Hide();
  Act_onHide.Raise();
  Act_sendReq.Raise();
  UIWindows::CloseWindow(WindowID::VegetationPoolSeedPanel);
}

void VegetationPoolMain_View::Delete() {
  HOOK_OVER(&VegetationPoolMain_View::Delete, UIView::Delete, this);
  Act_onDelete.Raise();
  UIView::Delete();
}

// On an empty plot, the main window has opened only to open this one, and is left together with it.
void VegetationPoolMainSeed_Ctrl::OnRegister() {
  StockChooser_Ctrl::OnRegister();
  for (const char* button : {"CloseBtn", "CancelBtn"})
    kit::Node(ViewComponent)[button].OnClick([this] {
      UIWindows::CloseWindow(model.CurrSeed() ? WindowID::VegetationPoolSeedPanel : WindowID::VegetationPoolMainPanel);
    });
}

std::string VegetationPoolMainSeed_Ctrl::FactsOf(const Item_Fix& item) const {
  constexpr TxT kCropInTime{14003};
  const auto& seed = static_cast<const Item_18SeFix&>(item);
  const float picking = model.BaseEffectValue() + model.StrengthenEffectValue() + float(rules::CropOfSeed(seed));
  const int pickings = rules::PickingsOf(seed);
  return TxTExtensions::txt_f(kCropInTime, items::NameOf(ItemType(seed.FieldBonusType), seed.FieldBonusID),
                              int(picking * float(pickings)), FormatClock(seed.GrowTime), pickings);
}

int VegetationPoolMainSeed_Ctrl::WhatBars() const {
  if (!model.Seeds().empty()) return int(TxT::building_seedsPool_InGrowth);
  if (model.newSeed()) return int(TxT::building_seedsPool_BeenAdded);
  return model.Building() ? BuildingCheck::Instance().WhatBarsUse(*model.Building()) : 0;
}

void VegetationPoolMainSeed_Ctrl::Enter() {
  PlantAddSeedsRequest request;
  request.buildingGUID = model.buildingGUID;
  request.seeds = {Chosen().dataBase->itemID};
  const auto sow = [request, window = &ViewComponent->Owner()] {
    const auto closeAll = [plot = request.buildingGUID](const NetMessage& outcome) {
      if (!outcome.OK()) return;
      AudioController::Instance().SoundPlay("Sound/harvest");
      const bool isStillThere = plot == VegetationPool_Model::Current().buildingGUID;
      if (!isStillThere || !UIWindows::IsVisible(WindowID::VegetationPoolSeedPanel)) return;
      // The player need not watch the seed, so all windows close. Closing the main window makes the seed grow.
      UIWindows::CloseWindow(WindowID::VegetationPoolSeedPanel);
      UIWindows::CloseWindow(WindowID::VegetationPoolMainPanel);
      BuildingKind::CloseWindowsBut(WindowID{});
    };
    RequestLock::Buy(window, {{ItemType::Seed, request.seeds.front(), 1}}, request, closeAll);
  };
  const Item_Fix& seed = *Chosen().dataBase;
  const int seconds = static_cast<const Item_18SeFix&>(seed).GrowTime;
  kit::Ask(TxTExtensions::txt_f(TxT::building_seedsPool_AddSeed, seed.itemName, FormatClock(seconds)),
           {ViewComponent.Get(), sow});
}

FACILITY_WINDOW(VegetationPoolEnter, FacilityEnterView, FacilityEnter_Ctrl, VegetationPool_Model)
FACILITY_WINDOW(VegetationPoolStrengthen, FacilityStrengthenView, FacilityStrengthen_Ctrl, VegetationPool_Model)
TYPES(VegetationPoolMain_View, VegetationPoolMain_Ctrl, VegetationPoolMainSeed_View, VegetationPoolMainSeed_Ctrl);
LIVE_FIELDS(VegetationPoolMain_View, Act_onShow, Act_onHide, Act_onDelete, Act_sendReq, Act_updateCore);
LIVES(InTheMotel, VegetationPoolEnterPanel, VegetationPoolMainPanel, VegetationPoolStrengthenPanel,
      VegetationPoolSeedPanel);

}  // namespace game
