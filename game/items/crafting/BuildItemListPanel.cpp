// BuildItemListPanel is the building plan: the materials for one building or level that the player plans, under each
// component what it takes to make it, and below the list what is missing in all, water and build points included. The
// plan also tells the crusher and the workshop which of their rows to mark. Once everything is there, it leads on to
// the building.
#include "game/base/construction/OpenPlan.h"
#include "game/base/work/PlanNeeds.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingPlan.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/UIView.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/WayBack.h"

namespace game {
namespace {

constexpr TxT kAllIsThere{13029}, kUpgradeItThere{13030};

// WhatIsToDo lists what has to be earned, found or bought, and then the parts that the workshop makes. It is empty once
// everything is there. `raised` is the building whose next level is planned; null for a new building.
std::string WhatIsToDo(std::vector<ItemInfo> needs, const BuildingNet* raised) {
  constexpr TxT kMissing_f1{13031}, kToMake_f1{13032}, kWhatAddsPoints{23022};
  const int points = raised ? BuildingCheck::Instance().PointsMissing(*raised) : 0;
  const int water = raised ? BuildHelper::GetWaterConsume(BuildFunc::LevelUp, *raised, {}) : 0;
  needs.push_back(Stock::Of(IdentityValueType::Water, water));
  const std::vector<ItemInfo> missing = Stock::Missing(WithMaterialsForParts(needs));
  std::string words;
  for (const auto& [line, isOfParts] : {std::pair{kMissing_f1, false}, {kToMake_f1, true}}) {
    std::vector<ItemInfo> items = missing;
    std::erase_if(
        items, [other = !isOfParts](const ItemInfo& item) { return (item.itemType == ItemType::Components) == other; });
    const std::string lacks = ListOfLacks(isOfParts ? 0 : points, items);
    if (!lacks.empty()) words += (words.empty() ? "" : "\n") + TxTExtensions::txt_f(line, lacks);
  }
  return points > 0 && WhatThePlanLacks().empty() ? words + "\n" + TxTExtensions::txt(kWhatAddsPoints) : words;
}

// IsUpgradeOpen is true if the plan was opened from the window in which the planned level is built.
bool IsUpgradeOpen() {
  return UIWindows::IsVisible(WindowID::Construct);
}

}  // namespace

// BuildItemListItem is the row of one thing that the plan needs.
struct BuildItemListItem : Component {
  ItemsByKind spokenFor;  // the part of the stock that the plan needs elsewhere
  FIELDS(BuildItemListItem)

  // InitItem adds the materials that it lists to `spokenFor`.
  void InitItem(const ItemInfo& need);
};

struct BuildItemListPanel_Ctrl : UICtrl {
  ChosenItems m_itemInfoDic;
  std::vector<int> resolveRubbishList, componentList;
  FIELDS(BuildItemListPanel_Ctrl, m_itemInfoDic, resolveRubbishList, componentList)

  explicit BuildItemListPanel_Ctrl(UIView* view) : UICtrl(view) {
    On<&BuildItemListPanel_Ctrl::TakePlan>(BuildItemListPanel::MeterialList);
    for (const MsgId change : {BuildSceneBuilding::LoadConstruction, BuildSceneBuilding::EnsureConstruction,
                               BuildSceneBuilding::BuildLevelUp})
      On<&BuildItemListPanel_Ctrl::Review>(change);
    Review();  // the workshops' windows are loaded by now, and hear what to mark
  }

  void TakePlan(const BuildMakeItemListData& plan);
  void Activate(const script::Values&) override { FillAnew(); }
  void FillAnew() override;
  void SendMeterialList();
  void ShowList();

 private:
  void Review();
  void Take(const BuildMakeItemListData& plan);
  void DropPlan();
  void TellWorkshops() const;

  bool isNoted_ = false;  // BuildingPlan keeps what is shown
};

struct BuildItemListPanel_View : UIView {
  FIELDS(BuildItemListPanel_View)

  std::shared_ptr<UICtrl> NewCtrl() override { return std::make_shared<BuildItemListPanel_Ctrl>(this); }
  PanelTables Tables() override {
    return {.captions = {{"txt_Title", TxT::MakeList_Title}, {"txt_NoItem", TxT::MakeList_Nothing}},
            .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)}, {"BuildBtn", [this] { Build(); }}}};
  }

 private:
  void Build();
};

void BuildItemListItem::InitItem(const ItemInfo& need) {
  HOOK(&BuildItemListItem::InitItem, this, need);
  const kit::Node entry(this);
  const bool covered = Stock::CanPay(need);
  ItemInfo toMake = need;
  if (!covered) toMake.itemCount -= Stock::Spendable(need.itemType, need.itemID);
  entry["Need"].As<kit::CostRow>().Show(need);
  entry["txt_Meterial"].Repeat(
      MaterialsForParts({{need.itemID, toMake}}).Values(), [&](kit::Node line, const ItemInfo& material) {
        const auto [type, id, count] = material;
        items::ShowIcon(line["ItemIcon"], type, id);
        line["txt_MeterialName"].Text(items::NameOf(type, id));
        const kit::Node amount = line["txt_MeterialNum"];
        if (covered) {
          amount.Text(kit::Inked(TxTExtensions::txt(TxT::MakeList_Enough), kit::Ink::Good));
          return;
        }
        int& elsewhere = spokenFor[type][id];
        amount.Text(kit::HeldOfNeeded(std::max(0, Stock::Spendable(type, id) - elsewhere), count));
        elsewhere += count;
      });
}

// Build returns to the window in which the planned level is built. For a new building it also closes the window from
// which the plan was opened, because the building is placed in the yard.
void BuildItemListPanel_View::Build() {
  const std::optional<BuildMakeItemListData> plan = BuildingPlan::Noted();
  CloseWindow();
  if (!plan || plan->buildMakeItemListType == BuildMakeItemListType::LevelUp) return;
  kit::LeadOn(*this, [this, &plan] {
    SendMsgEasy(BuildResolveRubbishPanel::Hide);
    SendMsgEasy(BuildMakeComponentPanel::Hide);
    SendMsgEasy(UIBaseBuild::Hide);
    SendMsgEasy(CharacterBuilding::BuildConstruction, plan->buildingID);
  });
}

void BuildItemListPanel_Ctrl::TakePlan(const BuildMakeItemListData& plan) {
  BuildingPlan::Note(plan);
  Take(plan);
}

void BuildItemListPanel_Ctrl::Take(const BuildMakeItemListData& plan) {
  const auto* building = StaticData::Current().StaticFix<BuildingFix>(plan.buildingID);
  const bool raises = plan.buildMakeItemListType == BuildMakeItemListType::LevelUp;
  const TxT title = raises ? TxT::MakeList_LevelText : TxT::MakeList_MakeText;
  kit::Node(ViewComponent)["txt_Title"].Text(building ? TxTExtensions::txt_f(title, building->BuildingName) : "");
  m_itemInfoDic = plan.itemData;
  isNoted_ = BuildingPlan::Noted().has_value();
  SendMeterialList();
  ShowList();
}

// Review finds the plan that was noted before this window was loaded, and drops one that is carried out.
void BuildItemListPanel_Ctrl::Review() {
  const std::optional<BuildMakeItemListData> noted = OpenPlan();
  if (noted && !isNoted_) Take(*noted);
  if (!noted && isNoted_) DropPlan();
}

void BuildItemListPanel_Ctrl::SendMeterialList() {
  HOOK(&BuildItemListPanel_Ctrl::SendMeterialList, this);
  if (m_itemInfoDic.Empty()) return;
  resolveRubbishList.clear();
  componentList.clear();
  for (const auto& [key, material] : MaterialsForParts(m_itemInfoDic)) resolveRubbishList.push_back(material.itemID);
  for (const auto& [key, need] : m_itemInfoDic) {
    if (need.itemType == ItemType::Components) componentList.push_back(need.itemID);
    if (need.itemType == ItemType::Material_Chip) resolveRubbishList.push_back(need.itemID);
  }
  TellWorkshops();
}

void BuildItemListPanel_Ctrl::TellWorkshops() const {
  MsgCenter::SendMsgEasy(BuildResolveRubbishPanel::BuildItemList, resolveRubbishList);
  MsgCenter::SendMsgEasy(BuildMakeComponentPanel::BuildItemList, componentList);
}

void BuildItemListPanel_Ctrl::DropPlan() {
  isNoted_ = false;
  m_itemInfoDic.Clear();
  resolveRubbishList.clear();
  componentList.clear();
  TellWorkshops();
  kit::Node(ViewComponent)["txt_Title"].Text(TxT::MakeList_Title);
  ShowList();
}

void BuildItemListPanel_Ctrl::FillAnew() {
  Review();
  ShowList();
}

// What the building itself takes is set aside first. So a material that is also needed for its parts, or for two of
// them, is not counted twice.
void BuildItemListPanel_Ctrl::ShowList() {
  HOOK(&BuildItemListPanel_Ctrl::ShowList, this);
  const kit::Node window(ViewComponent);
  std::vector<ItemInfo> needs = m_itemInfoDic.Values();
  std::erase_if(needs, [](const ItemInfo& need) { return !Stock::RowOf(need); });
  window["txt_NoItem"].Show(needs.empty());
  const auto plan = BuildingPlan::Noted();
  const auto raised = plan ? model::Buildings().Find(plan->buildingGUID) : nullptr;
  const std::string toDo = needs.empty() ? "" : WhatIsToDo(needs, raised.get());
  const bool isReady = !needs.empty() && toDo.empty(), leadsOn = !raised || IsUpgradeOpen();
  window["Ready_n"].Show(isReady).Text(leadsOn ? kAllIsThere : kUpgradeItThere);
  window["Missing_n"].Show(!toDo.empty()).Text(toDo);
  window["BuildBtn"].Show(isReady && leadsOn);
  window["txt_Build"].Text(raised ? TxT::Construct_LevelUpBuild : TxT::BaseBuild_buildBtn_build);
  ItemsByKind spokenFor;
  for (const auto& [type, id, count] : needs) spokenFor[type][id] += count;
  window["Components_c"].Repeat(needs, [&](kit::Node entry, const ItemInfo& need) {
    auto& row = entry.As<BuildItemListItem>();
    row.spokenFor = spokenFor;
    row.InitItem(need);
    spokenFor = row.spokenFor;
  });
}

TYPES(BuildItemListPanel_View, BuildItemListPanel_Ctrl, BuildItemListItem);
LIVES(InTheMotel, BuildItemListPanel);

}  // namespace game
