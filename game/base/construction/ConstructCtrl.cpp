// ConstructCtrl: the construction window's header, its sums, and the order that it gives in the end.
#include "engine/core/Strings.h"
#include "game/base/construction/BuildingCare.h"
#include "game/base/construction/ConstructView.h"
#include "game/base/construction/Construct_Model.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildHelper.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/LevelGains.h"
#include "game/base/yard/BuildCell.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Care.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/requests/BuildingRequests.h"

namespace game {
namespace {

constexpr TxT kReallyTakeDown{1299}, kPurifierInUse{11004}, kRisesTo{11005}, kWhereKitsAre{11016},
    kGivesBackLess{11030}, kStrengthIsLost{11031}, kCropIsLost{11032}, kPausedIsLost{11033}, kWillBeWhole{11042};

struct ActionHeader {
  BuildFunc action{};
  const char* symbol = "";
  TxT title{}, listCaption{};
  std::string BuildingLvFix::*detail = nullptr;
};

constexpr ActionHeader kActionHeaders[] = {
    {BuildFunc::Build, "build", TxT::Construct_BuildBuilding, TxT::Construct_PutItem, &BuildingLvFix::BuildIntroduce},
    {BuildFunc::Repair, "repair", TxT::Construct_RepairBuild, TxT::Construct_NeedItem},
    {BuildFunc::LevelUp, "upgrade", TxT::Construct_LevelUpBuild, TxT::Construct_NeedItem,
     &BuildingLvFix::LevelUpIntroduce},
    {BuildFunc::TakeDown, "demolish", TxT::Construct_TakeDownBuild, TxT::Construct_ReturnItem,
     &BuildingLvFix::TakeDownIntroduce}};

std::string WhatTakingDownLoses(const BuildingNet& building, const BuildingLvFix& level) {
  std::string losses;
  if (building.curHp < level.HP)
    losses += "\n" + Format(TxTExtensions::txt(kGivesBackLess), building.curHp * 100 / level.HP);
  if (building.enhance > 0) losses += "\n" + TxTExtensions::txt(kStrengthIsLost);
  // Work for hire is not listed as a loss, even if it is paused: it is paid up to that moment.
  if (!building.progressDict.Empty()) {
    if (building.Kind() == BuildType::VegetationPool) losses += "\n" + TxTExtensions::txt(kCropIsLost);
    if (rules::SessionAt(building.Kind())) losses += "\n" + TxTExtensions::txt(kPausedIsLost);
  }
  return losses;
}

// HeroOrder is the request that leaves when the hero has arrived at the building, even if the window has been closed
// meanwhile.
Action<> HeroOrder(NpcAiState walk, BuildState job, int heroId, std::shared_ptr<BuildingNet> building,
                   std::vector<ItemInfo> price, const ChosenItems& items = {}) {
  AppointedPersonRequest request;
  request.buildingGUID = building->buildingGUID;
  if (job == BuildState::Repairing) {
    request.items.emplace();
    for (const auto& [id, item] : items) request.items->push_back({int(item.itemType), item.itemID, item.itemCount});
  }
  return [=] { NpcMgr::Order(walk, heroId, *building, [=, goods = Stock::SetAside(price)] { request.Request(job); }); };
}

}  // namespace

void ConstructCtrl::ShowWorkSurface() {
  HOOK(&ConstructCtrl::ShowWorkSurface, this);
  m_buildInfo = Construct_Model::Current().InteractTarget;
  m_buildFunc = Construct_Model::Current().TargetControl;
  m_makeItemDict.Clear();
  BindTo(view, m_buildInfo);
  FillAnew();
}

void ConstructCtrl::FillAnew() {
  HOOK(&ConstructCtrl::FillAnew, this);
  SetTaskExpectPanel();
  if (!m_buildInfo) return;
  SetFinishTime();
  m_bMeterialEnough = true;
  view.InitMeterialList(m_buildFunc, *m_buildInfo);
  InitView2();
}

void ConstructCtrl::InitView2() {
  HOOK(&ConstructCtrl::InitView2, this);
  const auto* type = StaticData::Current().StaticFix<BuildingFix>(m_buildInfo->buildingID);
  const BuildingLvFix* level = BuildCI::LevelOf(*m_buildInfo);
  const kit::Node window(&view);
  const bool isAskedFirst = m_buildFunc == BuildFunc::TakeDown;
  window["ExcuteBtn"].Enable(false).Style(isAskedFirst ? "MainButton" : "CommitButton");
  window["RepairShowText"].Show(m_buildFunc == BuildFunc::Repair);
  window["txt_MeterialText"].Text(TxT::Construct_NeedItem);
  if (!type || !level) return;

  ShowStanding(window["img_Building"], level);
  const auto* next = StaticData::Current().StaticFix<BuildingLvFix>(level->NextBuildingLvID);
  ShowStanding(window["Next_n"].Show(m_buildFunc == BuildFunc::LevelUp), next);
  window["txt_Building"].Text(type->BuildingName);
  window["txt_Level"].Text(m_buildFunc == BuildFunc::LevelUp ? kRisesTo : TxT::Construct_BuildLV, level->BuildingLv,
                           level->BuildingLv + 1);
  for (const ActionHeader& header : kActionHeaders) {
    if (header.action != m_buildFunc) continue;
    for (const char* sign : {"BuildFuncImg", "TagIcon_n"}) window[sign].Icon(header.symbol);
    window["txt_BuildFunc"].Text(header.title);
    window["txt_MeterialText"].Text(header.listCaption);
    std::string detail = header.detail ? ReplaceAll(level->*header.detail, "\\n", "\n") : "";
    if (m_buildFunc == BuildFunc::TakeDown) detail += WhatTakingDownLoses(*m_buildInfo, *level);
    window["txt_DetailText"]
        .Show(header.detail)
        .Text(m_buildFunc == BuildFunc::LevelUp ? WhatRisingBrings(*level, m_buildInfo.get()) : detail);
  }
  const int missing = m_buildFunc == BuildFunc::LevelUp ? BuildingCheck::Instance().PointsMissing(*m_buildInfo) : 0;
  window["txt_PointsMissing"].Show(missing > 0).Text(TxT::motel_upSignalBuidlVal, missing);
  if (m_buildFunc != BuildFunc::Repair) return;
  const bool hasKits =
      Stock::Count(ItemType::Other, rules::kRepairKit) > 0 || Stock::Count(ItemType::Other, rules::kRepairCrate) > 0;
  window["txt_DetailText"].Show(!hasKits).Text(kWhereKitsAre);
  ShowRepairPreview();
}

void ConstructCtrl::saveMakeItem(const ChosenItems& reported) {
  HOOK(&ConstructCtrl::saveMakeItem, this, reported);
  for (const auto& [id, item] : reported) {
    if (item.itemCount != 0)
      m_makeItemDict.Set(id, item);
    else
      m_makeItemDict.Remove(id);
  }
  if (m_buildInfo && m_buildFunc == BuildFunc::Repair) ShowRepairPreview();
}

int ConstructCtrl::MostUseful(int itemID) const {
  const BuildingLvFix* level = m_buildInfo ? BuildCI::LevelOf(*m_buildInfo) : nullptr;
  if (!level) return 0;
  const Table<ConfigFix>& config = StaticData::Current().AllStaticFix<ConfigFix>();
  int missing = level->HP - m_buildInfo->curHp;
  for (const auto& [id, item] : m_makeItemDict)
    if (id != itemID) missing -= rules::HitPointsFrom(id, item.itemCount, *level, config);
  int count = 0;
  while (count < ConstructItem::m_maxItemCount && rules::HitPointsFrom(itemID, count, *level, config) < missing)
    ++count;
  return count;
}

void ConstructCtrl::ShowRepairPreview() {
  const BuildingNet& building = *m_buildInfo;
  const BuildingLvFix* level = BuildCI::LevelOf(building);
  if (!level) return;
  const auto gainFrom = [&](int itemID, int fewer = 0) {
    const Table<ConfigFix>& config = StaticData::Current().AllStaticFix<ConfigFix>();
    return rules::HitPointsFrom(itemID, m_makeItemDict.Get(itemID).itemCount - fewer, *level, config);
  };
  const int crates = gainFrom(rules::kRepairCrate), kits = gainFrom(rules::kRepairKit);
  const int total = building.curHp + crates + kits;
  const bool isOver = total > level->HP;
  const auto isWholeWithOneLess = [&](int itemID) {
    return m_makeItemDict.Get(itemID).itemCount > 0 && total - gainFrom(itemID) + gainFrom(itemID, 1) >= level->HP;
  };
  const bool wasteful = isWholeWithOneLess(rules::kRepairCrate) || isWholeWithOneLess(rules::kRepairKit);
  const bool hasMinimum = building.Kind() != BuildType::SignalTower && building.Kind() != BuildType::DefenseDoor;

  const kit::Node preview = kit::Node(&view)["RepairShowText"];
  preview["txt_CurrHp"].Text(building.curHp);
  preview["txt_Percent"].Text(crates);
  preview["txt_Point"].Text(kits);
  preview["Minimum_n"].Show(hasMinimum);
  preview["txt_MinPointLanguage"].Text(hasMinimum ? TxTExtensions::txt(TxT::extramendingtip) : "");
  preview["txt_MinPoint"].Text(hasMinimum ? std::to_string(level->LeastWorkHP) : "");
  preview["txt_Num"].Text(TxT::Construct_CurrAndMaxHp, Format(isOver ? "<color=#F0FF00FF>{0}</color>" : "{0}", total),
                          level->HP);
  preview["AfterBar"].Fill(InverseLerp(0, float(level->HP), float(total)));
  preview["txt_Over"]
      .Text(wasteful ? TxT::Construct_CostTooMuch : kWillBeWhole)
      .Tint(wasteful ? kit::Ink::Amber : kit::Ink::Good);
  ShowByScale(preview["txt_Over"].Get(), isOver);
}

void ConstructCtrl::SetFinishTime() {
  HOOK(&ConstructCtrl::SetFinishTime, this);
  if (!m_buildInfo) return;
  const int water = BuildHelper::GetWaterConsume(m_buildFunc, *m_buildInfo, m_makeItemDict);
  cost_enough = Stock::Spendable(IdentityValueType::Water) >= water;
  kit::Node(&view)["txt_ConsumeWater"].Text(water).Tint(cost_enough ? kit::Ink::Text : kit::Ink::Short);
}

void ConstructCtrl::SetTaskExpectPanel() {
  HOOK(&ConstructCtrl::SetTaskExpectPanel, this);
  kit::Node(&view)["txt_ConsumeWater"].Text("--").Tint(kit::Ink::Text);
}

void ConstructCtrl::CheckExecuteBtnState() {
  HOOK(&ConstructCtrl::CheckExecuteBtnState, this);
  const bool hasGoods = m_buildFunc == BuildFunc::Repair ? !m_makeItemDict.Empty() : m_bMeterialEnough;
  const bool lacksPoints =
      m_buildFunc == BuildFunc::LevelUp && m_buildInfo && !BuildingCheck::Instance().IsBuildPoint(*m_buildInfo);
  kit::Node(view.GetGameObject("ExcuteBtn"))
      .Enable(m_buildInfo && hasGoods && cost_enough && !lacksPoints && view.selectHero != 0);
}

void ConstructCtrl::ExecuteBtnCallBack() {
  HOOK(&ConstructCtrl::ExecuteBtnCallBack, this);
  executeTask();
  view.CloseWindow();
}

void ConstructCtrl::executeTask() {
  HOOK(&ConstructCtrl::executeTask, this);
  if (!m_buildInfo || kit::Refused(BuildingCheck::Instance().IsCanExecute(m_buildFunc, *m_buildInfo, m_makeItemDict)))
    return;
  const int hero = view.selectHero;
  const auto price = BuildingCheck::Instance().PriceOf(m_buildFunc, *m_buildInfo, m_makeItemDict);
  if (m_buildFunc == BuildFunc::Repair)
    return HeroOrder(NpcAiState::WorkRepair, BuildState::Repairing, hero, m_buildInfo, price, m_makeItemDict)();
  if (m_buildFunc == BuildFunc::LevelUp)
    return HeroOrder(NpcAiState::WorkLevelUp, BuildState::LevelUping, hero, m_buildInfo, price)();
  if (m_buildFunc != BuildFunc::TakeDown) return;
  if (const BuildCell* cell = BuildCell::Of(*m_buildInfo); cell && !cell->CanTear()) return kit::Tell(kPurifierInUse);
  kit::AskForGood(kReallyTakeDown, HeroOrder(NpcAiState::WorkTakeDown, BuildState::Tearing, hero, m_buildInfo, price));
}

TYPES(ConstructCtrl);

}  // namespace game
