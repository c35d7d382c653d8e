// An older window, which only scripts open. It shows either a pump's tank or a gramophone's discs.
#include "game/data/depot/ListOrders.h"
#include "game/data/tables/rows/Items.h"
#include "game/facilities/pump/PumpTank.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

class FuelDeviceView : public UIPanel {
 public:
  std::shared_ptr<BuildingNet> m_buildInfo;
  BuildFunc m_buildFunc = BuildFunc::Make;
  int discID = 0;  // the chosen one
  FIELDS(FuelDeviceView, m_buildFunc, discID)

  void ShowUI();
  void AddFuelBtnCallBack();
  void ShowGramophone();
  void ChangeGramophoneData(int itemID);
  void CleanGramophone();
  void PlayerMusicBtnCallBack();  // for a script to fill

  PanelTables Tables() override;
  void OnCreated() override;

 private:
  void OpenTank(BuildFunc action, const std::shared_ptr<BuildingNet>& pump);
  void OpenDiscs(BuildFunc action, const std::shared_ptr<BuildingNet>& gramophone);
  void Open(BuildFunc action, const std::shared_ptr<BuildingNet>& building, bool discs);
  void ShowDisc(kit::Node row, const DepotDataBase& stack);
  void ShowTimeLeft();
  bool IsAtGramophone() const { return m_buildInfo && m_buildInfo->Kind() == BuildType::Gramophone; }
};

PanelTables FuelDeviceView::Tables() {
  constexpr TxT kFuelInTheTank{14004}, kFillTheTank{14005}, kNoDiscs{14012}, kRoomLeft{14013};
  return {.captions = {{"txt_LeftFuel", kFuelInTheTank},
                       {"txt_CanAddFuel", kRoomLeft},
                       {"txt_Water", TxT::buildWork_waterProduct},
                       {"txt_AddFuel", kFillTheTank},
                       {"txt_HaveNone", kNoDiscs}},
          .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"AddFuelBtn", Act<&FuelDeviceView::AddFuelBtnCallBack>(this)},
                     {"PlayMusic", Act<&FuelDeviceView::PlayerMusicBtnCallBack>(this)}}};
}

void FuelDeviceView::OnCreated() {
  On<&FuelDeviceView::OpenTank>(UIFuelDevice::Show);
  On<&UIPanel::OpenWindow>(UIFuelDevice::Show);
  On<&UIPanel::CloseWindow>(UIFuelDevice::Hide);
  On<&FuelDeviceView::ShowUI>(UIFuelDevice::Update);
  On<&FuelDeviceView::OpenDiscs>(UIFuelDevice::ShowGramophone);
  On<&FuelDeviceView::ChangeGramophoneData>(UIFuelDevice::ChangeGramophone);
  On<&FuelDeviceView::CleanGramophone>(UIFuelDevice::ChangeGramophone);
  On<&FuelDeviceView::ShowGramophone>(UIFuelDevice::UpdateGramophone);
  CallAfter(1, Act<&FuelDeviceView::ShowTimeLeft>(this), 1);
}

void FuelDeviceView::Open(BuildFunc action, const std::shared_ptr<BuildingNet>& building, bool discs) {
  OpenWindow();
  m_buildFunc = action;
  m_buildInfo = building;
  const kit::Node window(this);
  window["txt_Title"].Text(discs ? TxT::fuelDevice_startPlay : TxT::build_WaterPumpEnter_WaterPumpTitleTxt);
  window["FuelDevice"].Show(!discs);
  window["Gramophone"].Show(discs);
}

void FuelDeviceView::OpenTank(BuildFunc action, const std::shared_ptr<BuildingNet>& pump) {
  Open(action, pump, false);
  ShowUI();
}

void FuelDeviceView::OpenDiscs(BuildFunc action, const std::shared_ptr<BuildingNet>& gramophone) {
  Open(action, gramophone, true);
  CleanGramophone();
}

void FuelDeviceView::ShowUI() {
  HOOK(&FuelDeviceView::ShowUI, this);
  const PumpTank tank = PumpTank::Of(m_buildInfo.get());
  if (tank.capacity == 0) return;
  const kit::Node window(this);
  window["LeftFuel"].Text(tank.fuel);
  window["CanAddFuel"].Text(tank.capacity - tank.fuel);
  window["Water"].Text(tank.fuel * tank.waterPerFuel);
  window["AddFuelBtn"].Enable(tank.fuel == 0);
}

void FuelDeviceView::AddFuelBtnCallBack() {
  HOOK(&FuelDeviceView::AddFuelBtnCallBack, this);
  if (m_buildInfo) Refuel(*m_buildInfo);
}

void FuelDeviceView::ShowGramophone() {
  HOOK(&FuelDeviceView::ShowGramophone, this);
  if (!IsAtGramophone()) return;
  const bool playing = !m_buildInfo->progressDict.Empty();
  const std::vector<DepotDataBase> discs = playing ? std::vector<DepotDataBase>() : StacksOf(ItemType::CD);
  const kit::Node window(this);
  window["PlayingView"].Show(playing);
  window["txt_HaveNone"].Show(!playing && discs.empty());
  window["PlayMusic"]
      .Enable(!playing && discID != 0)
      .Text(playing ? TxT::fuelDevice_playering : TxT::fuelDevice_startPlay);
  window["GramophoneItem"].Repeat(discs, [this](kit::Node row, const DepotDataBase& stack) { ShowDisc(row, stack); });
  if (!playing) return;
  const int seconds = m_buildInfo->progressDict.Values().back()->buildLeftTime;
  window["txt_PlayingLeftTime"].Text(TxT::fuelDevice_remainingTime, seconds / 60, seconds % 60);
}

void FuelDeviceView::ShowTimeLeft() {
  if (IsVisible()) ShowGramophone();
}

void FuelDeviceView::ShowDisc(kit::Node row, const DepotDataBase& stack) {
  const auto& disc = static_cast<const Item_24CDFix&>(*stack.dataBase);
  row["txt_Name_n"].Text(disc.itemName);
  row["txt_Time_n"].Text(TxT::Gramophone_Time, disc.TimeLasting / 60);
  row["txt_Des_n"].Text(TxT::Gramophone_Ability, disc.Desc);
  row["txt_Num_n"].Text(TxT::Gramophone_Num, stack.num);
  row.Select(disc.itemID == discID).OnClick([this, id = disc.itemID] {
    id == discID ? SendMsgEasy(UIFuelDevice::ChangeGramophone) : SendMsgEasy(UIFuelDevice::ChangeGramophone, id);
  });
}

void FuelDeviceView::ChangeGramophoneData(int itemID) {
  HOOK(&FuelDeviceView::ChangeGramophoneData, this, itemID);
  if (Stock::RowOf({ItemType::CD, itemID})) discID = itemID;
  ShowGramophone();
}

void FuelDeviceView::CleanGramophone() {
  HOOK(&FuelDeviceView::CleanGramophone, this);
  discID = 0;
  ShowGramophone();
}

void FuelDeviceView::PlayerMusicBtnCallBack() {
  HOOK(&FuelDeviceView::PlayerMusicBtnCallBack, this);
}

TYPES(FuelDeviceView);
LIVE_FIELDS(FuelDeviceView, m_buildInfo);

}  // namespace game
