// SeedPaneView and SeedListView are the older way to farm, which only scripts open: a grid of sixteen positions, and
// the list of seeds beside it.
#include "game/base/construction/BuildingCare.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/facilities/farm/VegetationPool_Model.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/FieldRequests.h"

namespace game {

enum class PlantType { Single, Togther };
ENUM(PlantType, Single, Togther)

// SeedGridItem is one position of the grid. The model counts its job down.
struct SeedGridItem : Component {
  FIELDS(SeedGridItem)

  void UpdateItem(const BuildingProcessNet* job, int buildingLvID);
};

class SeedPanelCtrl : public Hookable {
 public:
  std::shared_ptr<BuildingNet> m_buildInfo;
  int m_selectIndex = 0;
  FIELDS(SeedPanelCtrl, m_buildInfo, m_selectIndex)

  explicit SeedPanelCtrl(kit::Node window) : view(window) {}

  void InitView();
  void GetBtnCallBack();
  void SendRequestPlantCollect(const std::vector<int>& positions);
  void SendRequestPlantSeed(PlantType type, int seedID);
  std::vector<int> GetPlantPos(int seedID, PlantType type) const;

 private:
  std::vector<int> RipePositions() const;

  kit::Node view;
};

class SeedPaneView : public UIPanel {
 public:
  std::shared_ptr<SeedPanelCtrl> ctrl;
  FIELDS(SeedPaneView)

  PanelTables Tables() override;
  void OnCreated() override { ListenAs<UISeedPanel>(); }
  void OnStarted() override { UIWindows::ReadyWindow(WindowID::SeedList); }
  void FillAnew() override { ctrl->InitView(); }

 protected:
  template <class Group, class Ctrl = SeedPanelCtrl>
  void ListenAs() {
    ctrl = std::make_shared<Ctrl>(this);
    hide_ = Group::Hide;
    On<&SeedPaneView::OpenFor>(Group::Show);
    On<&UIPanel::OpenWindow>(Group::Show);
    On<&SeedPaneView::Close>(Group::Hide);
    On<&SeedPaneView::Remove>(Group::Delete);
    On<&SeedPaneView::FillAnew>(Group::ShowSeed);
    On<&SeedPaneView::Point>(Group::SetSelectGridIndex);
    On<&SeedPaneView::Sow>(Group::RequestPlantSeed);
    On<&SeedPaneView::Collect>(Group::RequestPlantCollect);
    CallAfter(1, Act<&SeedPaneView::FillAnew>(this), 1);
  }

 private:
  void OpenFor(const std::shared_ptr<BuildingNet>& plot);
  void Close();
  void Remove();
  void Point(int position) { ctrl->m_selectIndex = position; }
  void Sow(PlantType type, int seedID) { ctrl->SendRequestPlantSeed(type, seedID); }
  void Collect(int position) { ctrl->SendRequestPlantCollect({position}); }

  MsgId hide_ = 0;
};

// BuildHarvestCtrl and BuildHarvestView are the same panel for the messages of HarvestPanel. They are not in the window
// list, so the panel stands in a scene, sets itself up, and shows and hides itself.
struct BuildHarvestCtrl : SeedPanelCtrl {
  FIELDS(BuildHarvestCtrl)
  using SeedPanelCtrl::SeedPanelCtrl;
};

struct BuildHarvestView : SeedPaneView {
  FIELDS(BuildHarvestView)
  void OnCreated() override { ListenAs<HarvestPanel, BuildHarvestCtrl>(); }
  void OnStarted() override;
  void OpenWindow() override { Show(); }
};

// SeedItem is the row of one kind of seed.
struct SeedItem : Component {
  int m_itemID = 0;
  FIELDS(SeedItem, m_itemID)

  void InitItem(int itemID, bool chosen);
  void UpdateNum();
};

class SeedListCtrl : public Hookable {
 public:
  int m_selectSeedId = 0;
  FIELDS(SeedListCtrl, m_selectSeedId)

  explicit SeedListCtrl(kit::Node window) : view(window) {}

  void InitSeedItemList();
  void SingleBtnCallBack();
  void TogtherBtnCallBack();

 private:
  void Sow(PlantType type);

  kit::Node view;
};

class SeedListView : public UIPanel {
 public:
  std::shared_ptr<SeedListCtrl> ctrl;
  FIELDS(SeedListView)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values&) override { Choose(0); }
  void FillAnew() override { ctrl->InitSeedItemList(); }

 private:
  void Choose(int seedID);
  void ChooseNone() { Choose(0); }
};

void SeedGridItem::UpdateItem(const BuildingProcessNet* job, int buildingLvID) {
  HOOK(&SeedGridItem::UpdateItem, this, job, buildingLvID);
  const auto* seed = job ? StaticData::Current().StaticFix<Item_18SeFix>(SeedOfJob(*job)) : nullptr;
  const kit::Node position = kit::Node(this).Enable(seed && job->buildLeftTime < 1);
  for (const char* part : {"Seed", "ProcessImg", "processText"}) position[part].Show(seed != nullptr);
  if (!seed) return;
  const auto* level = StaticData::Current().StaticFix<BuildingLvFix>(buildingLvID);
  const float length = float(seed->GrowTime) / (level && level->TimeSavingRate > 0 ? level->TimeSavingRate : 1);
  const float grown = length > 0 ? std::clamp(1 - float(job->buildLeftTime) / length, 0.f, 1.f) : 1;
  items::ShowIcon(position["Seed"], ItemType(seed->FieldBonusType), seed->FieldBonusID);
  position["ProcessImg"].Fill(grown);
  position["processText"].Text(Format("{0}%", int(std::ceil(grown * 100))));
}

void SeedPanelCtrl::InitView() {
  HOOK(&SeedPanelCtrl::InitView, this);
  const auto plot = m_buildInfo ? model::Buildings().Find(m_buildInfo->buildingGUID) : nullptr;
  int position = 0;
  for (const kit::Node grid : view["Grid"].Copies(rules::kPlantingPositions)) {
    grid.Get()->name = fmt::format("Grid{}", ++position);
    grid.As<SeedGridItem>().UpdateItem(plot ? plot->FindProgress(position) : nullptr, plot ? plot->buildingLvID : 0);
    grid.OnClick([position] { MsgCenter::SendMsgEasy(UISeedPanel::RequestPlantCollect, position); });
  }
  view["GetBtn"].Enable(!RipePositions().empty());
}

std::vector<int> SeedPanelCtrl::RipePositions() const {
  std::vector<int> ripe;
  if (!m_buildInfo) return ripe;
  for (const auto& [position, job] : m_buildInfo->progressDict) {
    if (job->buildLeftTime < 1) ripe.push_back(position);
  }
  return ripe;
}

void SeedPanelCtrl::GetBtnCallBack() {
  HOOK(&SeedPanelCtrl::GetBtnCallBack, this);
  SendRequestPlantCollect(RipePositions());
}

void SeedPanelCtrl::SendRequestPlantCollect(const std::vector<int>& positions) {
  HOOK(&SeedPanelCtrl::SendRequestPlantCollect, this, positions);
  if (!m_buildInfo) return;
  PlantCollect request;
  request.buildingGUID = m_buildInfo->buildingGUID;
  request.processes = positions;
  RequestLock::Send(view["Field"].Get(), request);
}

std::vector<int> SeedPanelCtrl::GetPlantPos(int seedID, PlantType type) const {
  HOOK(&SeedPanelCtrl::GetPlantPos, this, seedID, type);
  const int most = type == PlantType::Single ? 1 : Stock::Count(ItemType::Seed, seedID);
  std::vector<int> free;
  for (int position = 1; position <= rules::kPlantingPositions && std::ssize(free) < most; ++position) {
    if (m_buildInfo && !m_buildInfo->FindProgress(position)) free.push_back(position);
  }
  return free;
}

void SeedPanelCtrl::SendRequestPlantSeed(PlantType type, int seedID) {
  HOOK(&SeedPanelCtrl::SendRequestPlantSeed, this, type, seedID);
  if (!m_buildInfo) return;
  Plant request;
  request.buildingGUID = m_buildInfo->buildingGUID;
  for (const int position : GetPlantPos(seedID, type)) request.plantList.push_back({position, seedID});
  request.Request();
}

PanelTables SeedPaneView::Tables() {
  constexpr TxT kHarvestAll{14011};
  const Action<> close = [this] {
    SendMsgEasy(hide_);
    SendMsgEasy(UISeedList::Hide);
    SendMsgEasy(UIBuildInfo::Hide);
  };
  return {.captions = {{"txt_Title", TxT::build_VegetationPool_TitleTxt}, {"txt_Get", kHarvestAll}},
          .clicks = {{"CloseBtn", close}, {"GetBtn", [this] { ctrl->GetBtnCallBack(); }}}};
}

void SeedPaneView::OpenFor(const std::shared_ptr<BuildingNet>& plot) {
  OpenWindow();
  ctrl->m_buildInfo = plot;
  BindTo(*this, plot);
  ctrl->InitView();
}

void SeedPaneView::Close() {
  if (Fix()) return CloseWindow();
  Hide();
}

void SeedPaneView::Remove() {
  UIWindows::DeleteWindow(WindowID::SeedList);
  if (Fix()) return UIWindows::DeleteWindow(WindowID(Fix()->UIID));
  Delete();
}

void BuildHarvestView::OnStarted() {
  SeedPaneView::OnStarted();
  Initial();
  SendMsgEasy(HarvestPanel::Show);
}

void SeedItem::InitItem(int itemID, bool chosen) {
  HOOK(&SeedItem::InitItem, this, itemID, chosen);
  const Item_Fix* seed = Stock::RowOf({ItemType::Seed, itemID});
  if (!seed) return Log::Info("InitItem没有对应的itemID{}", itemID);
  m_itemID = itemID;
  const kit::Node row(this);
  row.Icon(*seed).Select(chosen);
  row["name"].Text(seed->itemName);
  UpdateNum();
}

void SeedItem::UpdateNum() {
  HOOK(&SeedItem::UpdateNum, this);
  const int count = Stock::Spendable(ItemType::Seed, m_itemID);
  kit::Node(this).Enable(count > 0)["totalCount"].Text(count);
}

void SeedListCtrl::InitSeedItemList() {
  HOOK(&SeedListCtrl::InitSeedItemList, this);
  view["SeedListItem"].Repeat(
      StaticData::Current().AllStaticFix<Item_18SeFix>().Keys(),
      [this](kit::Node row, int seedID) { row.As<SeedItem>().InitItem(seedID, seedID == m_selectSeedId); },
      [](int seedID) { MsgCenter::SendMsgEasy(UISeedList::SelectSeed, seedID); });
}

void SeedListCtrl::SingleBtnCallBack() {
  HOOK(&SeedListCtrl::SingleBtnCallBack, this);
  Sow(PlantType::Single);
}

void SeedListCtrl::TogtherBtnCallBack() {
  HOOK(&SeedListCtrl::TogtherBtnCallBack, this);
  Sow(PlantType::Togther);
}

void SeedListCtrl::Sow(PlantType type) {
  constexpr TxT kOutOfThatSeed{1259}, kChooseASeed{1260};
  if (m_selectSeedId == 0) return kit::Tell(kChooseASeed);
  const int left = Stock::Spendable(ItemType::Seed, m_selectSeedId);
  if (left < 1) return kit::Tell(kOutOfThatSeed);
  const auto sow = [&] { MsgCenter::SendMsgEasy(UISeedPanel::RequestPlantSeed, type, m_selectSeedId); };
  const ItemInfo seeds{ItemType::Seed, m_selectSeedId, type == PlantType::Single ? 1 : left};
  RequestLock::Around(view["Buttons"].Get(), sow, RequestLock::Holding({seeds}));
}

PanelTables SeedListView::Tables() {
  constexpr TxT kSowOne{14009}, kSowAll{14010};
  return {.captions = {{"txt_Title", TxT::build_seedPool_title}, {"txt_Single", kSowOne}, {"txt_Togther", kSowAll}},
          .clicks = {{"SingleBtn", [this] { ctrl->SingleBtnCallBack(); }},
                     {"TogtherBtn", [this] { ctrl->TogtherBtnCallBack(); }}}};
}

void SeedListView::OnCreated() {
  ctrl = std::make_shared<SeedListCtrl>(this);
  On<&UIPanel::OpenWindow>(UISeedList::Show);
  On<&UIPanel::CloseWindow>(UISeedList::Hide);
  On<&SeedListView::Choose>(UISeedList::SelectSeed);
  On<&SeedListView::ChooseNone>(UISeedList::RemoveSeed);
  On<&SeedListView::FillAnew>(UISeedList::UpdateItemData);
}

void SeedListView::Choose(int seedID) {
  ctrl->m_selectSeedId = seedID;
  ctrl->InitSeedItemList();
}

TYPES(PlantType, SeedGridItem, SeedItem, SeedPaneView, BuildHarvestView, SeedListView);
LIVE_FIELDS(SeedPaneView, ctrl);
LIVE_FIELDS(SeedListView, ctrl);

}  // namespace game
