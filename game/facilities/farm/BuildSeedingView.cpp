// An older panel, which only scripts open: it offers one seed, for the plot's first position.
#include "game/data/buildings/BuildingNet.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/rules/Production.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/items/ItemLook.h"
#include "game/net/requests/FieldRequests.h"

namespace game {

class BuildSeedingView : public UIPanel {
 public:
  static constexpr int kOfferedSeed = 1002;

  std::shared_ptr<BuildingNet> m_buildInfo;
  int plantID = 0;
  FIELDS(BuildSeedingView, plantID)

  void InitView();
  void ChangePlant(int seedID);
  void SendRequestPlantSeed();
  void SendRequestPlantCollect(const std::shared_ptr<BuildingNet>& plot);

  PanelTables Tables() override;
  void OnCreated() override;

 private:
  void OpenFor(const std::shared_ptr<BuildingNet>& plot);
  void Remove() { UIWindows::DeleteWindows({WindowID::SeedList, WindowID::SeedingPanel}); }
  void ShowOffer();
};

PanelTables BuildSeedingView::Tables() {
  return {.captions = {{"txt_PlantChange_Language", TxT::buildWork_plantSelect},
                       {"txt_Cost_Language", TxT::buildWork_taskBudget},
                       {"txt_Plant_Language", TxT::buildWork_plantKind},
                       {"txt_Time_Language", TxT::buildWork_growthTime},
                       {"txt_Product_Language", TxT::buildWork_cropOutput},
                       {"txt_Count_Language", TxT::item_repertory},
                       {"txt_Confirm", TxT::build_seedPool_sow},
                       {"txt_Cancel", TxT::panel_cancel}},
          .clicks = {{"WorkBtn", Act<&BuildSeedingView::SendRequestPlantSeed>(this)},
                     {"CancelBtn", Act<&BuildSeedingView::InitView>(this)},
                     {"CloseBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"Seed2", [this] {
                        SendMsgEasy(plantID ? SeedingPanel::RemovePlant : SeedingPanel::ChangePlant, kOfferedSeed);
                      }}}};
}

void BuildSeedingView::OnCreated() {
  On<&BuildSeedingView::OpenFor>(SeedingPanel::Show);
  On<&UIPanel::OpenWindow>(SeedingPanel::Show);
  On<&UIPanel::CloseWindow>(SeedingPanel::Hide);
  On<&BuildSeedingView::Remove>(SeedingPanel::Delete);
  On<&BuildSeedingView::ChangePlant>(SeedingPanel::ChangePlant);
  On<&BuildSeedingView::InitView>(SeedingPanel::RemovePlant);
  On<&BuildSeedingView::SendRequestPlantCollect>(SeedingPanel::ProductPlant);
}

void BuildSeedingView::OpenFor(const std::shared_ptr<BuildingNet>& plot) {
  OpenWindow();
  m_buildInfo = plot;
  InitView();
}

void BuildSeedingView::InitView() {
  HOOK(&BuildSeedingView::InitView, this);
  ChangePlant(0);
}

void BuildSeedingView::ShowOffer() {
  const int count = Stock::Count(ItemType::Seed, kOfferedSeed);
  const kit::Node row = kit::Node(this)["Seed2"].Enable(count > 0).Select(plantID != 0);
  items::ShowIcon(row, ItemType::Seed, kOfferedSeed);
  row["txt_Name"].Text(items::NameOf(ItemType::Seed, kOfferedSeed));
  row["txt_Count"].Text(count).Tint(count > 0 ? kit::Ink::Text : kit::Ink::Short);
}

void BuildSeedingView::ChangePlant(int seedID) {
  HOOK(&BuildSeedingView::ChangePlant, this, seedID);
  const BuildingLvFix* level = m_buildInfo ? m_buildInfo->Level() : nullptr;
  const auto* seed = level ? StaticData::Current().StaticFix<Item_18SeFix>(seedID) : nullptr;
  const kit::Node window(this);
  plantID = seed ? seedID : 0;
  ShowOffer();
  window["WorkBtn"].Enable(seed != nullptr);
  for (const char* fact : {"txt_Type", "txt_Time", "txt_Product"}) window[fact].Text("--");
  if (!seed) return;
  const int harvest = rules::CropOfSeed(*seed) * rules::PickingsOf(*seed);
  window["txt_Type"].Text(seed->Desc);
  window["txt_Time"].Text(FormatClock(seed->GrowTime, ClockStyle::HoursMinutesSeconds));
  window["txt_Product"].Text(TxT::item_multiply_f2, items::NameOf(ItemType(seed->FieldBonusType), seed->FieldBonusID),
                             harvest);
}

void BuildSeedingView::SendRequestPlantSeed() {
  HOOK(&BuildSeedingView::SendRequestPlantSeed, this);
  if (!m_buildInfo) return;
  Plant request;
  request.buildingGUID = m_buildInfo->buildingGUID;
  request.plantList = {{1, plantID}};
  request.Request();
  CloseWindow();
}

void BuildSeedingView::SendRequestPlantCollect(const std::shared_ptr<BuildingNet>& plot) {
  HOOK(&BuildSeedingView::SendRequestPlantCollect, this, plot);
  PlantCollect request;
  request.buildingGUID = plot->buildingGUID;
  request.processes = {1};
  request.Request();
}

TYPES(BuildSeedingView);
LIVE_FIELDS(BuildSeedingView, m_buildInfo);

}  // namespace game
