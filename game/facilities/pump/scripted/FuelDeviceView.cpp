// FuelDeviceView is an older window, which only scripts open. It shows either a pump's tank or a gramophone's discs.
#include "game/data/depot/ListOrders.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Items.h"
#include "game/facilities/pump/PumpTank.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

// GramophoneItem is the row of a disc that the player owns.
struct GramophoneItem : Component {
  FIELDS(GramophoneItem)

  void InitItem(int itemID, int count, bool chosen);
};

class FuelDeviceCtrl : public Hookable {
 public:
  std::shared_ptr<BuildingNet> m_buildInfo;
  BuildFunc m_buildFunc = BuildFunc::Make;
  int discID = 0;  // the chosen disc
  FIELDS(FuelDeviceCtrl, m_buildInfo, m_buildFunc, discID)

  explicit FuelDeviceCtrl(kit::Node window) : view(window) {}

  void InitData(BuildFunc action, const std::shared_ptr<BuildingNet>& building);
  void ShowUI();
  void AddFuelBtnCallBack();
  void ShowGramophone();
  void ChangeGramophoneData(int itemID);
  void CleanGramophone();
  void PlayerMusicBtnCallBack();  // does nothing, unless a script replaces it

 private:
  kit::Node view;
};

class FuelDeviceView : public UIPanel {
 public:
  std::shared_ptr<FuelDeviceCtrl> ctrl;
  FIELDS(FuelDeviceView)

  PanelTables Tables() override;
  void OnCreated() override;
  void FillAnew() override;

 private:
  void OpenTank(BuildFunc action, const std::shared_ptr<BuildingNet>& pump);
  void OpenDiscs(BuildFunc action, const std::shared_ptr<BuildingNet>& gramophone);
  void OpenSection(bool discs);
  void ChooseDisc(int itemID) { ctrl->ChangeGramophoneData(itemID); }
  void ChooseNoDisc() { ctrl->CleanGramophone(); }
  void ShowTimeLeft();
};

void GramophoneItem::InitItem(int itemID, int count, bool chosen) {
  HOOK(&GramophoneItem::InitItem, this, itemID, count, chosen);
  const auto* disc = dynamic_cast<const Item_24CDFix*>(Stock::RowOf({ItemType::CD, itemID}));
  if (!disc) return;
  const kit::Node row(this);
  row["txt_Name_n"].Text(disc->itemName);
  row["txt_Time_n"].Text(TxT::Gramophone_Time, disc->TimeLasting / 60);
  row["txt_Des_n"].Text(TxT::Gramophone_Ability, disc->Desc);
  row["txt_Num_n"].Text(TxT::Gramophone_Num, count);
  row.Select(chosen).OnClick([itemID, chosen] {
    chosen ? MsgCenter::SendMsgEasy(UIFuelDevice::ChangeGramophone)
           : MsgCenter::SendMsgEasy(UIFuelDevice::ChangeGramophone, itemID);
  });
}

void FuelDeviceCtrl::InitData(BuildFunc action, const std::shared_ptr<BuildingNet>& building) {
  HOOK(&FuelDeviceCtrl::InitData, this, action, building);
  m_buildFunc = action;
  m_buildInfo = building;
}

void FuelDeviceCtrl::ShowUI() {
  HOOK(&FuelDeviceCtrl::ShowUI, this);
  const PumpTank tank = PumpTank::Of(m_buildInfo.get());
  if (tank.capacity == 0) return;
  view["LeftFuel"].Text(tank.fuel);
  view["CanAddFuel"].Text(tank.capacity - tank.fuel);
  view["Water"].Text(tank.WaterFrom(tank.fuel));
  view["AddFuelBtn"].Enable(tank.fuel == 0);
}

void FuelDeviceCtrl::AddFuelBtnCallBack() {
  HOOK(&FuelDeviceCtrl::AddFuelBtnCallBack, this);
  if (m_buildInfo) Refuel(view["AddFuelBtn"].Get(), *m_buildInfo);
}

void FuelDeviceCtrl::ShowGramophone() {
  HOOK(&FuelDeviceCtrl::ShowGramophone, this);
  if (!m_buildInfo || m_buildInfo->Kind() != BuildType::Gramophone) return;
  const bool playing = !m_buildInfo->progressDict.Empty();
  const std::vector<DepotDataBase> discs = playing ? std::vector<DepotDataBase>() : StacksOf(ItemType::CD);
  view["PlayingView"].Show(playing);
  view["txt_HaveNone"].Show(!playing && discs.empty());
  view["PlayMusic"]
      .Enable(!playing && discID != 0)
      .Text(playing ? TxT::fuelDevice_playering : TxT::fuelDevice_startPlay);
  view["GramophoneItem"].Repeat(discs, [this](kit::Node row, const DepotDataBase& stack) {
    const int id = stack.dataBase->itemID;
    row.As<GramophoneItem>().InitItem(id, stack.num, id == discID);
  });
  if (!playing) return;
  const int seconds = m_buildInfo->progressDict.Values().back()->buildLeftTime;
  view["txt_PlayingLeftTime"].Text(TxT::fuelDevice_remainingTime, seconds / 60, seconds % 60);
}

void FuelDeviceCtrl::ChangeGramophoneData(int itemID) {
  HOOK(&FuelDeviceCtrl::ChangeGramophoneData, this, itemID);
  if (Stock::RowOf({ItemType::CD, itemID})) discID = itemID;
  ShowGramophone();
}

void FuelDeviceCtrl::CleanGramophone() {
  HOOK(&FuelDeviceCtrl::CleanGramophone, this);
  discID = 0;
  ShowGramophone();
}

void FuelDeviceCtrl::PlayerMusicBtnCallBack() {
  HOOK(&FuelDeviceCtrl::PlayerMusicBtnCallBack, this);
}

PanelTables FuelDeviceView::Tables() {
  constexpr TxT kFuelInTheTank{14004}, kFillTheTank{14005}, kNoDiscs{14012}, kRoomLeft{14013};
  return {.captions = {{"txt_LeftFuel", kFuelInTheTank},
                       {"txt_CanAddFuel", kRoomLeft},
                       {"txt_Water", TxT::buildWork_waterProduct},
                       {"txt_AddFuel", kFillTheTank},
                       {"txt_HaveNone", kNoDiscs}},
          .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"AddFuelBtn", [this] { ctrl->AddFuelBtnCallBack(); }},
                     {"PlayMusic", [this] { ctrl->PlayerMusicBtnCallBack(); }}}};
}

void FuelDeviceView::OnCreated() {
  ctrl = std::make_shared<FuelDeviceCtrl>(this);
  On<&FuelDeviceView::OpenTank>(UIFuelDevice::Show);
  On<&UIPanel::OpenWindow>(UIFuelDevice::Show);
  On<&UIPanel::CloseWindow>(UIFuelDevice::Hide);
  On<&FuelDeviceView::FillAnew>(UIFuelDevice::Update);
  On<&FuelDeviceView::OpenDiscs>(UIFuelDevice::ShowGramophone);
  On<&FuelDeviceView::ChooseDisc>(UIFuelDevice::ChangeGramophone);
  On<&FuelDeviceView::ChooseNoDisc>(UIFuelDevice::ChangeGramophone);
  On<&FuelDeviceView::FillAnew>(UIFuelDevice::UpdateGramophone);
  CallAfter(1, Act<&FuelDeviceView::ShowTimeLeft>(this), 1);
}

void FuelDeviceView::OpenSection(bool discs) {
  OpenWindow();
  const kit::Node window(this);
  window["txt_Title"].Text(discs ? TxT::fuelDevice_startPlay : TxT::build_WaterPumpEnter_WaterPumpTitleTxt);
  window["FuelDevice"].Show(!discs);
  window["Gramophone"].Show(discs);
}

void FuelDeviceView::OpenTank(BuildFunc action, const std::shared_ptr<BuildingNet>& pump) {
  OpenSection(false);
  ctrl->InitData(action, pump);
  ctrl->ShowUI();
}

void FuelDeviceView::OpenDiscs(BuildFunc action, const std::shared_ptr<BuildingNet>& gramophone) {
  OpenSection(true);
  ctrl->InitData(action, gramophone);
  ctrl->CleanGramophone();
}

void FuelDeviceView::FillAnew() {
  HOOK_OVER(&FuelDeviceView::FillAnew, UIPanel::FillAnew, this);
  ctrl->ShowUI();
  ctrl->ShowGramophone();
}

void FuelDeviceView::ShowTimeLeft() {
  if (IsVisible()) ctrl->ShowGramophone();
}

TYPES(GramophoneItem, FuelDeviceView);
LIVE_FIELDS(FuelDeviceView, ctrl);

}  // namespace game
