// BuildSeedingView is an older panel, which only scripts open. It offers one seed for the plot's first position.
#include "game/base/construction/BuildingCare.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/FieldRequests.h"

namespace game {

// The seed that is offered.
struct SeedingPlantItem : Component {
  int itemId = 0;
  FIELDS(SeedingPlantItem, itemId)

  void InitData(int seedID, bool chosen);
};

class BuildSeedingCtrl : public Hookable {
 public:
  static constexpr int kOfferedSeed = 1002;

  std::shared_ptr<BuildingNet> m_buildInfo;
  int plantID = 0;
  FIELDS(BuildSeedingCtrl, m_buildInfo, plantID)

  explicit BuildSeedingCtrl(kit::Node window) : view(window) {}

  void InitData(const std::shared_ptr<BuildingNet>& plot);
  void InitView();
  void ChangePlant(int seedID);
  void SendRequestPlantSeed();
  void SendRequestPlantCollect(const std::shared_ptr<BuildingNet>& plot);

 private:
  kit::Node view;
};

class BuildSeedingView : public UIPanel {
 public:
  std::shared_ptr<BuildSeedingCtrl> ctrl;
  FIELDS(BuildSeedingView)

  PanelTables Tables() override;
  void OnCreated() override;
  void FillAnew() override { ctrl->ChangePlant(ctrl->plantID); }

 private:
  void OpenFor(const std::shared_ptr<BuildingNet>& plot);
  void Remove() { UIWindows::DeleteWindows({WindowID::SeedList, WindowID::SeedingPanel}); }
  void Change(int seedID) { ctrl->ChangePlant(seedID); }
  void Reset() { ctrl->InitView(); }
  void Collect(const std::shared_ptr<BuildingNet>& plot) { ctrl->SendRequestPlantCollect(plot); }
};

void SeedingPlantItem::InitData(int seedID, bool chosen) {
  HOOK(&SeedingPlantItem::InitData, this, seedID, chosen);
  itemId = seedID;
  const int count = Stock::Spendable(ItemType::Seed, seedID);
  const kit::Node row = kit::Node(this).Enable(count > 0).Select(chosen);
  items::ShowIcon(row, ItemType::Seed, seedID);
  row["txt_Name"].Text(items::NameOf(ItemType::Seed, seedID));
  row["txt_Count"].Text(count).Tint(count > 0 ? kit::Ink::Text : kit::Ink::Short);
  row.OnClick([seedID, chosen] {
    MsgCenter::SendMsgEasy(chosen ? SeedingPanel::RemovePlant : SeedingPanel::ChangePlant, seedID);
  });
}

void BuildSeedingCtrl::InitData(const std::shared_ptr<BuildingNet>& plot) {
  HOOK(&BuildSeedingCtrl::InitData, this, plot);
  m_buildInfo = plot;
}

void BuildSeedingCtrl::InitView() {
  HOOK(&BuildSeedingCtrl::InitView, this);
  ChangePlant(0);
}

void BuildSeedingCtrl::ChangePlant(int seedID) {
  HOOK(&BuildSeedingCtrl::ChangePlant, this, seedID);
  const BuildingLvFix* level = m_buildInfo ? m_buildInfo->Level() : nullptr;
  const auto* seed = level ? StaticData::Current().StaticFix<Item_18SeFix>(seedID) : nullptr;
  plantID = seed ? seedID : 0;
  view["Seed2"].As<SeedingPlantItem>().InitData(kOfferedSeed, seed != nullptr);
  view["WorkBtn"].Enable(seed != nullptr);
  for (const char* fact : {"txt_Type", "txt_Time", "txt_Product"}) view[fact].Text("--");
  if (!seed) return;
  const auto* strength = StaticData::Current().StaticFix<OfflineBuildingFixedData>(m_buildInfo->buildingID);
  const float picking =
      strength ? rules::CropOfPicking(*strength, m_buildInfo->enhanceLevel, m_buildInfo->enhanceValue, *seed) : 0;
  view["txt_Type"].Text(seed->Desc);
  view["txt_Time"].Text(FormatClock(seed->GrowTime, ClockStyle::HoursMinutesSeconds));
  view["txt_Product"].Text(TxT::item_multiply_f2, items::NameOf(ItemType(seed->FieldBonusType), seed->FieldBonusID),
                           int(picking * float(rules::PickingsOf(*seed))));
}

void BuildSeedingCtrl::SendRequestPlantSeed() {
  HOOK(&BuildSeedingCtrl::SendRequestPlantSeed, this);
  if (!m_buildInfo) return;
  Plant request;
  request.buildingGUID = m_buildInfo->buildingGUID;
  request.plantList = {{1, plantID}};
  RequestLock::Buy(view["WorkBtn"].Get(), {{ItemType::Seed, plantID, 1}}, request);
  UIWindows::CloseWindow(WindowID::SeedingPanel);
}

void BuildSeedingCtrl::SendRequestPlantCollect(const std::shared_ptr<BuildingNet>& plot) {
  HOOK(&BuildSeedingCtrl::SendRequestPlantCollect, this, plot);
  if (!plot) return;
  PlantCollect request;
  request.buildingGUID = plot->buildingGUID;
  request.processes = {1};
  request.Request();
}

PanelTables BuildSeedingView::Tables() {
  return {.captions = {{"txt_PlantChange_Language", TxT::buildWork_plantSelect},
                       {"txt_Cost_Language", TxT::buildWork_taskBudget},
                       {"txt_Plant_Language", TxT::buildWork_plantKind},
                       {"txt_Time_Language", TxT::buildWork_growthTime},
                       {"txt_Product_Language", TxT::buildWork_cropOutput},
                       {"txt_Count_Language", TxT::item_repertory},
                       {"txt_Confirm", TxT::build_seedPool_sow},
                       {"txt_Cancel", TxT::panel_cancel}},
          .clicks = {{"WorkBtn", [this] { ctrl->SendRequestPlantSeed(); }},
                     {"CancelBtn", [this] { ctrl->InitView(); }},
                     {"CloseBtn", Act<&UIPanel::CloseWindow>(this)}}};
}

void BuildSeedingView::OnCreated() {
  ctrl = std::make_shared<BuildSeedingCtrl>(this);
  On<&BuildSeedingView::OpenFor>(SeedingPanel::Show);
  On<&UIPanel::OpenWindow>(SeedingPanel::Show);
  On<&UIPanel::CloseWindow>(SeedingPanel::Hide);
  On<&BuildSeedingView::Remove>(SeedingPanel::Delete);
  On<&BuildSeedingView::Change>(SeedingPanel::ChangePlant);
  On<&BuildSeedingView::Reset>(SeedingPanel::RemovePlant);
  On<&BuildSeedingView::Collect>(SeedingPanel::ProductPlant);
}

void BuildSeedingView::OpenFor(const std::shared_ptr<BuildingNet>& plot) {
  OpenWindow();
  BindTo(*this, plot);
  ctrl->InitData(plot);
  ctrl->InitView();
}

TYPES(SeedingPlantItem, BuildSeedingView);
LIVE_FIELDS(BuildSeedingView, ctrl);
LIVES(InTheMotel, SeedingPanel);

}  // namespace game
