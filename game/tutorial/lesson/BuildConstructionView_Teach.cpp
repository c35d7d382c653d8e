#include "game/tutorial/lesson/BuildConstructionView_Teach.h"

#include "engine/core/Strings.h"
#include "game/base/construction/BuildingCare.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Loot.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/tutorial/lesson/LessonTriggers.h"

namespace game {
namespace {

constexpr const char* kJobButtons[] = {"TakeDownBtn", "BuildBtn", "RepairBtn", "MakeBtn"};

struct FixedWords {
  const char* name = "";
  TxT text{};
};
constexpr FixedWords kHeads[] = {{"txt_WorkHead", TxT(1868)},
                                 {"txt_WorkValHead", TxT(1869)},
                                 {"txt_WorkTitle", TxT(1636)},
                                 {"txt_ConWaterHead", TxT(1129)},
                                 {"txt_ConEnergyHead", TxT(1255)},
                                 {"txt_ConTimeHead", TxT(1127)},
                                 {"txt_FinTimeHead", TxT(1128)},
                                 {"txt_RoleTitle", TxT(1636)},
                                 {"txt_work", TxT(1495)},
                                 {"txt_ability", TxT(1414)},
                                 {"txt_Cost_Language", TxT(1636)},
                                 {"txt_CostWater_Language", TxT(1129)},
                                 {"txt_CostEnergy_Language", TxT(1255)},
                                 {"txt_CostTime_Language", TxT(1127)},
                                 {"txt_CompleteTime_Language", TxT(1128)},
                                 {"txt_Book_Language", TxT(1682)},
                                 {"txt_Ability_Language", TxT(1210)},
                                 {"txt_Name_Treat", TxT(1874)},
                                 {"txt_Ability", TxT(1875)},
                                 {"txt_BuildEndu", TxT(1110)},
                                 {"txt_BuildState", TxT(1135)},
                                 {"txt_CurrHpLanguage", TxT(1718)},
                                 {"txt_PercentLanguage", TxT(1719)},
                                 {"txt_PointLanguage", TxT(1720)},
                                 {"txt_NumLanguage", TxT(1721)},
                                 {"txt_TakeDown", TxT(25020)},
                                 {"txt_Build", TxT(25004)},
                                 {"txt_Repair", TxT(25021)},
                                 {"txt_Make", TxT(25022)},
                                 {"txt_Practice", TxT(25053)},
                                 {"txt_Confirm", TxT(25023)},
                                 {"txt_Treat", TxT(25024)}};

// A lesson's job costs nothing, so these numbers are only examples.
constexpr std::pair<const char*, const char*> kFigures[] = {
    {"txt_Work", "660"},  {"txt_ConsumeWater", "20"}, {"txt_ConsumeEnergy", "50"}, {"txt_FinishTime", "04:15"},
    {"txt_Percent", "0"}, {"txt_Point", "100"},       {"txt_Num", "125/500"}};

constexpr TxT kTakeDown{1633}, kRepair{1632}, kReturned{1131}, kCrush{1661}, kCompose{1660}, kStock{1680}, kTimes{1391};
constexpr TxT kMendByDay{1876};

const char* IconOfWork(ConstructPanelCmd work) {
  if (work == ConstructPanelCmd::Function_Treat) return "treat";
  return work == ConstructPanelCmd::Function_Decompose ? "gears" : "craft";
}

const Item_Fix* ItemOf(const TeachBuildBonusData& entry) {
  StaticData& tables = StaticData::Current();
  const Item_Fix* item = tables.FindItem(entry.type, entry.id);
  if (!item) Log::Error("there is no item {} of the type {}", entry.id, int(entry.type));
  return item;
}

std::string Lines(const std::string& text) {
  return ReplaceAll(text, "*n", "\n");
}

std::vector<ItemInfo> UpToGap(const std::array<ItemInfo, 3>& parts) {
  return {parts.begin(), std::ranges::find(parts, 0, &ItemInfo::itemID)};
}

Vec3 PlaceOf(const Ref<Object>& point) {
  return point ? point->Position() : Vec3{};
}

}  // namespace

void BuildMixItem::InitMakeItem(ItemType type, int id, int count) {
  HOOK(&BuildMixItem::InitMakeItem, this, type, id, count);
  m_itemType = type;
  m_itemId = id;
  m_itemCount = count;
  const kit::Node row(this);
  const Item_Fix* item = ItemOf({type, id, count});
  if (item) row["txt_Name"].Text(items::ColouredName(*item));
  if (item) row["ItemIcon"].Icon(*item);
  row["txt_totalCount_n"].Text(kStock);
  row["txt_ItemTotalCount"].Text(count);
  row["txt_setCount"].Text(kTimes, count);
  const std::vector<ItemInfo> parts = item ? PartsOf(*item) : std::vector<ItemInfo>();
  for (size_t slot = 0; slot < 3; ++slot) {
    const kit::Node part = row[fmt::format("SplitItemIcon_{}", slot + 1)].Show(slot < parts.size());
    if (slot >= parts.size()) continue;
    const Item_Fix* material = StaticData::Current().FindItem(parts[slot].itemType, parts[slot].itemID);
    if (material) part.Icon(*material);
    row[fmt::format("txt_ItemSplitCount_{}", slot + 1)].Text(kTimes, parts[slot].itemCount);
  }
}

std::vector<ItemInfo> BuildComposeItem::PartsOf(const Item_Fix& item) const {
  const auto* recipe = dynamic_cast<const Item_17CoFix*>(&item);
  return recipe ? UpToGap(recipe->Materials()) : std::vector<ItemInfo>();
}

std::vector<ItemInfo> BuildDecomposeItem::PartsOf(const Item_Fix& item) const {
  const auto* yield = StaticData::Current().StaticFix<BonusCrushFix>(item.CrushBonusID);
  return yield ? UpToGap(yield->Yield()) : std::vector<ItemInfo>();
}

PanelTables BuildConstructionView_Teach::Tables() {
  using Self = BuildConstructionView_Teach;
  PanelTables tables{.clicks = {{"TakeDownBtn", Act<&Self::ShowWork>(this)},
                                {"BuildBtn", Act<&Self::ShowWork>(this)},
                                {"RepairBtn", Act<&Self::ShowRepair>(this)},
                                {"MakeBtn", Act<&Self::ShowFunction>(this)},
                                {"ExcuteBtn", Act<&Self::Begin>(this)},
                                {"WorkBtn", Act<&Self::Begin>(this)},
                                {"CloseBtn", Act<&Self::Close>(this)}}};
  for (const FixedWords& head : kHeads) tables.captions.push_back({head.name, head.text});
  return tables;
}

void BuildConstructionView_Teach::OnCreated() {
  On<&BuildConstructionView_Teach::Open>(TeachConstructionPanel::Open);
}

void BuildConstructionView_Teach::Initial() {
  HOOK_OVER(&BuildConstructionView_Teach::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  const kit::Node window(this);
  for (const auto& [name, figure] : kFigures) window[name].Text(figure);
  for (const char* part : {"WorkSurface", "TreatPanel", "txt_DetailText", "RepairShowText", "RepairItem", "DepotItem"})
    window[part].Hide();
  for (const char* pattern : {"MaterialNeedItem", "ResolveRubbishItem", "SetMakeItem"})
    window[pattern].Repeat(std::vector<int>(), [](kit::Node, int) {});
  ShowButton({});
}

void BuildConstructionView_Teach::ShowButton(std::string_view name) {
  kit::Node(this)["Buttons_n"].Show(!name.empty());
  for (const char* button : kJobButtons) kit::Node(this)[button].Show(button == name);
}

void BuildConstructionView_Teach::Open(const std::shared_ptr<TeachBuildData>& job) {
  HOOK(&BuildConstructionView_Teach::Open, this, job);
  const kit::Node window(this);
  if (state == TeachBuildWorkState::open) return;
  if (state == TeachBuildWorkState::wait) {
    data = job;
    if (!data || !StaticData::Current().StaticFix<BuildingFix>(data->buildId)) return;
    state = TeachBuildWorkState::open;
    SendMsgEasy(CharacterEvent::SheildCtrl);
    ShowStatus();
  } else {
    ShowButton({});
    window["txt_StateText"].Text(TxT(data->workId));
  }
  OpenWindow();
  window["WorkSurface"].Hide();
  window["TreatPanel"].Hide();
}

void BuildConstructionView_Teach::ShowStatus() {
  const kit::Node window(this);
  const auto& building = *StaticData::Current().StaticFix<BuildingFix>(data->buildId);
  ShowStanding(window["Standing_n"], StaticData::Current().StaticFix<BuildingLvFix>(building.BuildingLvID));
  window["txt_BuildName"].Text(building.BuildingName);
  window["TagIcon_n"].Icon(building.Atlas, building.Sprite);
  window["txt_BuildLevel"].Text(TxT::roleEquip_LV, 1);
  window["txt_WorkVal"].Text(TxT::roleEquip_LV, 0);
  window["txt_HpText"].Text(fmt::format("{}/{}", data->currHp, data->maxHp));
  window["txt_StateText"].Text(TxT(data->waitId));
  // A heap and an empty plot have no level and no durability.
  window["Level_n"].Show(data->cmd != ConstructPanelCmd::Delete && data->cmd != ConstructPanelCmd::Build);
  window["MakeBtn/Icon_n"].Icon(IconOfWork(data->cmd));
  ShowButton(kJobButtons[std::min(size_t(data->cmd), std::size(kJobButtons) - 1)]);
}

void BuildConstructionView_Teach::ShowJobView(kit::Node window, const char* icon, TxT description) {
  ShowButton({});  // hides the button that the player has pressed
  window["WorkSurface"].Show();
  window["BuildFuncImg"].Icon(icon);
  window["txt_BuildFunc"].Text(description);
  window["txt_TitleShuoMing"].Text(TxT(data->titleId));
  window["txt_ConsumeTime"].Text(TxT::panel_seconds_f1, int(data->actionTime));
}

void BuildConstructionView_Teach::ShowWork() {
  HOOK(&BuildConstructionView_Teach::ShowWork, this);
  if (!data) return;
  const kit::Node window(this);
  const bool tearing = data->cmd == ConstructPanelCmd::Delete;
  ShowJobView(window, tearing ? "demolish" : "repair", tearing ? kTakeDown : kRepair);
  window["txt_MeterialText"].Show(tearing).Text(kReturned);
  window["MaterialNeedItem"].Repeat(data->bonusList, [](kit::Node row, const TeachBuildBonusData& entry) {
    const Item_Fix* item = ItemOf(entry);
    if (!item) return;
    row["image"].Icon(*item);
    row["txt_name"].Text(item->itemName);
    row["txt_needCount"].Text(entry.num);
  });
  const auto* building = StaticData::Current().StaticFix<BuildingFix>(data->buildId);
  window["txt_DetailText"].Show().Text(
      Lines(data->cmd == ConstructPanelCmd::Fix ? TxTExtensions::txt(kMendByDay) : building->InteractingDesc));
}

void BuildConstructionView_Teach::ShowRepair() {
  HOOK(&BuildConstructionView_Teach::ShowRepair, this);
  if (!data) return;
  const kit::Node window(this);
  ShowJobView(window, "repair", kRepair);
  window["txt_MeterialText"].Hide();
  window["txt_DetailText"].Hide();
  window["RepairShowText"].Show();
  window["txt_CurrHp"].Text(data->currHp);
  const Item_Fix* item = data->bonusList.empty() ? nullptr : ItemOf(data->bonusList.front());
  const kit::Node row = window["RepairItem"].Show(item != nullptr);
  if (!item) return;
  row["ItemIcon"].Icon(*item);
  row["txt_totalCount"].Text(kStock);
  row["txt_ItemTotalCount_r"].Text(data->bonusList.front().num);
  row["txt_setCount_r"].Text(kTimes, data->bonusList.front().num);
  row["txt_Name_r"].Text(item->itemName);
  row["txt_Desc_r"].Text(item->Desc);
  ShowWhatIsMended(data->bonusList.front());
}

// ShowWhatIsMended shows what the kits would give the same building in the motel.
void BuildConstructionView_Teach::ShowWhatIsMended(const TeachBuildBonusData& kits) {
  StaticData& tables = StaticData::Current();
  const auto* building = tables.StaticFix<BuildingFix>(data->buildId);
  const auto* level = building ? tables.StaticFix<BuildingLvFix>(building->BuildingLvID) : nullptr;
  if (!level) return;
  const int gain = rules::HitPointsFrom(kits.id, kits.num, *level, tables.AllStaticFix<ConfigFix>());
  const kit::Node window(this);
  window["Gain_n"].Text(gain);
  window["Sum_n"].Text(TxT::Construct_CurrAndMaxHp, std::min(data->currHp + gain, data->maxHp), data->maxHp);
}

void BuildConstructionView_Teach::ShowFunction() {
  HOOK(&BuildConstructionView_Teach::ShowFunction, this);
  if (!data) return;
  if (data->cmd == ConstructPanelCmd::Function_Decompose) ShowRecipes<BuildDecomposeItem>("ResolveRubbishItem", kCrush);
  if (data->cmd == ConstructPanelCmd::Function_Compose) ShowRecipes<BuildComposeItem>("SetMakeItem", kCompose);
  if (data->cmd != ConstructPanelCmd::Function_Treat) return;
  ShowButton({});
  const kit::Node panel = kit::Node(this)["TreatPanel"].Show();
  panel["Time0_n"].Text(TxT::panel_seconds_f1, int(data->actionTime));
}

template <class Row>
void BuildConstructionView_Teach::ShowRecipes(const char* pattern, TxT description) {
  const kit::Node window(this);
  ShowJobView(window, IconOfWork(data->cmd), description);
  window["txt_MeterialText"].Hide();
  window["ExplainPart"].Hide();
  const bool isThere = data->cmd == ConstructPanelCmd::Function_Decompose;  // the products are not in stock yet
  window[pattern].Repeat(data->bonusList, [isThere](kit::Node row, const TeachBuildBonusData& entry) {
    row.Get()->GetOrAdd<Row>().InitMakeItem(entry.type, entry.id, entry.num);
    row["Stock_n"].Show(isThere);
  });
}

void BuildConstructionView_Teach::Begin() {
  HOOK(&BuildConstructionView_Teach::Begin, this);
  if (state != TeachBuildWorkState::open) return;
  state = TeachBuildWorkState::work;
  SendMsgEasy<IProgressBar*>(UIProgressBar::AddShowItems, data->bar.Get());
  SendMsgEasy(UIRoleStatePanel::TeachTime, data->actionTime, data->roleWorkId);
  SendHero();
  CloseWindow();
  SendMsgEasy(CharacterEvent::ReleaseCtrl);
  start = true;
  Run(FinishWork());
}

void BuildConstructionView_Teach::SendHero() {
  const bool treating = data->cmd == ConstructPanelCmd::Function_Treat;
  const bool making =
      data->cmd == ConstructPanelCmd::Function_Decompose || data->cmd == ConstructPanelCmd::Function_Compose;
  NpcMsgBase order{.id = data->npcId,
                   .targetState = treating ? NpcAiState::Treat
                                  : making ? NpcAiState::WorkMake
                                           : NpcAiState::WorkBuild,
                   .pos = PlaceOf(data->workPoint),
                   .lookAtPos = PlaceOf(data->workLook)};
  if (treating) {
    order.usePos = PlaceOf(data->actPoint);
    order.useLookPos = PlaceOf(data->actLook);
  }
  SendMsgEasy(NpcEvent::SetNpcWork, order);
}

void BuildConstructionView_Teach::OnFrame() {
  if (!start) return;
  data->currTime = std::min(data->currTime + Clock::Delta(), data->actionTime);
  start = data->currTime < data->actionTime;
}

// If the player skips the lessons in the middle of a job, the hero must be free in the motel.
void BuildConstructionView_Teach::OnDestroyed() {
  if (state == TeachBuildWorkState::work) model::Heroes().StopNpcWork(data->npcId);
  UIPanel::OnDestroyed();
}

// The window closes before the last step's end deletes it, because the talk that follows needs the screen.
Routine BuildConstructionView_Teach::FinishWork() {
  AWAIT(Seconds(data->actionTime));
  CloseWindow();
  if (auto* spot = dynamic_cast<TeachBuildTrigger*>(data->bar.Get())) spot->Finish();
  SendMsgEasy<IProgressBar*>(UIProgressBar::RemoveShowItems, data->bar.Get());
  SendMsgEasy(NpcEvent::StopNpcWork, data->npcId);
  SendMsgEasy(EventSceneCheck::FinishAction);
}

void BuildConstructionView_Teach::Close() {
  HOOK(&BuildConstructionView_Teach::Close, this);
  if (state == TeachBuildWorkState::open) state = TeachBuildWorkState::wait;
  SendMsgEasy(CharacterEvent::ReleaseCtrl);
  CloseWindow();
}

void BuildConstructionView_Teach::Treat() {
  HOOK(&BuildConstructionView_Teach::Treat, this);
}

TYPES(BuildConstructionView_Teach, BuildComposeItem, BuildDecomposeItem, TeachBuildWorkState);

}  // namespace game
