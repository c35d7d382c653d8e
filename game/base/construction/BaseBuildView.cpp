#include "game/base/construction/BaseBuildView.h"

#include "game/base/construction/PlanQuestion.h"
#include "game/base/goal/GoalStep.h"
#include "game/base/work/BuildingCheck.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingPlan.h"
#include "game/data/depot/BuildMakeItemListData.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/WayBack.h"

namespace game {
namespace {

bool IsPlanned(int buildingID) {
  const auto plan = BuildingPlan::Noted();
  return plan && plan->buildMakeItemListType == BuildMakeItemListType::Build && plan->buildingID == buildingID;
}

int BaseBuildSort(const std::shared_ptr<BuildingFix>& x, const std::shared_ptr<BuildingFix>& y) {
  HOOK_AS("BaseBuildSort.Compare", &BaseBuildSort, x, y);
  return x->GUIIndex - y->GUIIndex;
}

}  // namespace

PanelTables BaseBuildView::Tables() {
  return {.captions = {{"txt_Title", TxT::BaseBuild_Title}},
          .clicks = {{"ClosePanel", [this] { SendMsgEasy(UIBaseBuild::Hide); }},
                     {"LeftBtn", [this] { TurnTo(m_currIndex - 1); }},
                     {"RightBtn", [this] { TurnTo(m_currIndex + 1); }}}};
}

void BaseBuildView::OnCreated() {
  On<&UIPanel::OpenWindow>(UIBaseBuild::Show);
  On<&UIPanel::CloseWindow>(UIBaseBuild::Hide);
  On<&BaseBuildView::ShowScrollView>(UIBaseBuild::ShowScrollView);
}

void BaseBuildView::Activate(const script::Values& args) {
  HOOK_OVER(&BaseBuildView::Activate, UIPanel::Activate, this, args);
  constexpr int kInMotel = 0, kInLesson = 2;
  const int offered = IDExtensions::IsMainBuild(GameSceneID(LevelScene::id())) ? kInMotel : kInLesson;
  m_buildList = StaticData::Current().AllStaticFix<BuildingFix>().Values();
  std::erase_if(m_buildList, [offered](const auto& type) { return type->IsNotNeedBuild != offered; });
  std::stable_sort(m_buildList.begin(), m_buildList.end(), [](auto& a, auto& b) { return BaseBuildSort(a, b) < 0; });
  m_totalIndex = (int(m_buildList.size()) + baseBuildPerPageCount - 1) / baseBuildPerPageCount;
  if (kit::IsComingBack()) return TurnTo(m_currIndex);
  const auto wanted = std::ranges::find(m_buildList, NextToBuild(), [](const auto& type) { return type->BuildingID; });
  TurnTo(wanted == m_buildList.end() ? 1 : 1 + int(wanted - m_buildList.begin()) / baseBuildPerPageCount);
}

void BaseBuildView::FillAnew() {
  HOOK_OVER(&BaseBuildView::FillAnew, UIPanel::FillAnew, this);
  ShowScrollView(m_currIndex);
}

void BaseBuildView::TurnTo(int page) {
  m_currIndex = page;
  SendMsgEasy(UIBaseBuild::ShowScrollView, page);
  const kit::Node window(this);
  window["LeftBtn"].Enable(page > 1);
  window["RightBtn"].Enable(page < m_totalIndex);
  window["txt_Page"].Text(fmt::format("{} / {}", page, m_totalIndex));
}

void BaseBuildView::ShowScrollView(int page) {
  HOOK(&BaseBuildView::ShowScrollView, this, page);
  kit::Node(this)["BuildInfoContent_c/BuildInfoItem"].Repeat(
      kit::Page(m_buildList, page, baseBuildPerPageCount),
      [](kit::Node card, const auto& type) { card.As<BuildInfoItem>().Show(*type); });
}

void BuildInfoItem::Show(const BuildingFix& type) {
  HOOK(&BuildInfoItem::Show, this, type);
  m_buildID = type.BuildingID;
  const kit::Node card(this);
  const ui::SpritePtr picture = ui::Sprite::Find(fmt::format("Pictures/Buildings/{}", type.BuildingID));
  card["BuildingPicture"].Icon(picture);
  card["buildImage"].Show(!picture).Icon(type.Atlas, type.Sprite);
  card["BuildName"].Text(type.BuildingName);
  card["BuildDesc"].Text(type.Desc);
  if (const auto* level = StaticData::Current().StaticFix<BuildingLvFix>(type.BuildingLvID))
    card["txt_BuildValue"].Text(TxT::build_degreeUp_f1, level->BuildPointPlus);
  ShowMaterials(type);
  ShowButtons();
}

// A card has room for three of a building type's four materials.
void BuildInfoItem::ShowMaterials(const BuildingFix& type) {
  const auto all = type.BuildMaterials();
  const std::vector<ItemInfo> materials = Stock::Merged(std::span(all).first(3));
  const kit::Node card(this);
  card["txt_Material"].Text(TxT::build_makeNeed);
  const bool isBuilt = BuildingCheck::Instance().IsNumLimit(BuildType(m_buildID));
  kit::CostRow::ShowAll(card["itemPanel/item1Panel"], materials, !isBuilt);
  itemListDic = BuildMakeItemListData::Of(BuildMakeItemListType::Build, m_buildID, materials).itemData;
}

// A building that is planned already need not be noted again, so its card leads to the plan.
void BuildInfoItem::ShowButtons() {
  constexpr TxT kPlanned{13033}, kSeePlan{13034};
  BuildingCheck& check = BuildingCheck::Instance();
  const bool full = check.IsNumLimit(BuildType(m_buildID)), affordable = check.IsMeterialEnough(BuildType(m_buildID));
  buildBtnList = full ? BuildBtnList::None : affordable ? BuildBtnList::Build : BuildBtnList::MakeList;
  const Action<> press = Act<&BuildInfoItem::ItemListCallBack>(this);
  const kit::Node card(this);
  card["plotState"].Show(full).Text(TxT::build_limit_num);
  const bool isPlanned = buildBtnList == BuildBtnList::MakeList && IsPlanned(m_buildID);
  card["ItemListBtn"].Show(!full && !affordable).Enable(!isPlanned).OnClick(press);
  card["ItemListBtn/Icon_n"].Show(!isPlanned);
  card["txt_ItemList"].Text(isPlanned ? kPlanned : TxT::BaseBuild_buildBtn_makeList);
  card["SeePlanBtn"].Show(isPlanned).Text(kSeePlan).OnClick(
      [] { UIWindows::OpenWindow(WindowID::BuildItemListPanel); });
  card["BuildBtn"].Show(!full && affordable).OnClick(press);
  card["txt_BuildBtn"].Text(TxT::BaseBuild_buildBtn_build);
}

void BuildInfoItem::ItemListCallBack() {
  HOOK(&BuildInfoItem::ItemListCallBack, this);
  if (buildBtnList == BuildBtnList::Build) {
    kit::LeadOn(*Owner().GetAbove<BaseBuildView>(), [this] {
      MsgCenter::SendMsgEasy(CharacterBuilding::BuildConstruction, m_buildID);
      MsgCenter::SendMsgEasy(UIBaseBuild::Hide);
    });
  } else if (buildBtnList == BuildBtnList::MakeList) {
    // The card of the building that was planned before changes, too.
    AskToPlan({BuildMakeItemListType::Build, m_buildID, itemListDic},
              Act<&BaseBuildView::FillAnew>(Owner().GetAbove<BaseBuildView>()));
  }
}

const bool kBaseBuildViewConstants = script::Expose<&BaseBuildView::baseBuildPerPageCount>();
TYPES(BaseBuildView, BuildInfoItem, BuildBtnList);
LIVES(InTheMotel, BaseBuild);

}  // namespace game
