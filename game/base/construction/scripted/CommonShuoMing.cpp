#include "game/base/construction/scripted/CommonShuoMing.h"

#include "game/base/construction/BuildingCare.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/work/LevelGains.h"
#include "game/base/work/MeterialItem.h"
#include "game/data/rules/BuildingRules.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/BuildingRequests.h"

namespace game {
namespace {

struct Explanation {
  BuildFunc action{};
  BuildState job{};
  TxT title{};
  std::string BuildingLvFix::*detail = nullptr;
};

constexpr Explanation kExplanations[] = {
    {BuildFunc::Build, BuildState::Building, TxT::commonShuoMing_buildInfo, &BuildingLvFix::BuildIntroduce},
    {BuildFunc::Repair, BuildState::Repairing, TxT::commonShuoMing_repairInfo, &BuildingLvFix::RepairIntroduce},
    {BuildFunc::LevelUp, BuildState::LevelUping, TxT::commonShuoMing_upgradeInfo, &BuildingLvFix::LevelUpIntroduce},
    {BuildFunc::TakeDown, BuildState::Tearing, TxT::commonShuoMing_dismantleInfo, &BuildingLvFix::TakeDownIntroduce}};

const Explanation* ExplanationOf(BuildFunc action) {
  for (const Explanation& explanation : kExplanations)
    if (explanation.action == action) return &explanation;
  return nullptr;
}

std::vector<ItemInfo> MaterialsToExplain(BuildFunc action, const BuildingNet& building) {
  BuildingCheck& check = BuildingCheck::Instance();
  if (action == BuildFunc::TakeDown) return check.GetTmpDict(check.GetTakeDownCount(building)).Values();
  const BuildingLvFix* level = BuildCI::LevelOf(building);
  if (!level || (action != BuildFunc::Repair && action != BuildFunc::LevelUp)) return {};
  const auto sets = check.GetRepairNum(building);
  const auto slots = action == BuildFunc::LevelUp
                         ? level->LevelUpMaterials()
                         : rules::RepairSets(*level, sets ? sets->Get(BuildingCheck::kSetsNeeded) : 0);
  std::vector<ItemInfo> filled(slots.begin(), slots.end());
  std::erase_if(filled, [](const ItemInfo& slot) { return slot.itemType == ItemType::None || slot.itemID == 0; });
  return filled;
}

}  // namespace

PanelTables CommonShuoMingView::Tables() {
  return {.captions = {{"txt_Confirm", TxT::panel_confirm}},
          .clicks = {{"ExcuteBtn", [this] { m_ctrl->ExecuteBtnCallBack(); }}}};
}

void CommonShuoMingView::OnCreated() {
  m_ctrl = std::make_shared<CommonShuoMingCtrl>(*this);
  On<&CommonShuoMingView::Open>(UICommonShuoMing::Show);
  On<&UIPanel::CloseWindow>(UICommonShuoMing::Hide);
  On<&CommonShuoMingView::OnHeroes>(UICommonShuoMing::SetSelectRole);
  On<&CommonShuoMingView::OnNoHeroes>(UICommonShuoMing::SetSelectRole);
  On<&CommonShuoMingView::OnMaterialEnough>(UICommonShuoMing::SetMaterialEnough);
}

void CommonShuoMingView::OnStarted() {
  if (simpleModel) Initial();
}

void CommonShuoMingView::OnFrame() {
  if (m_ctrl->m_bMaterialInit)
    kit::Node(GetGameObject("ExcuteBtn")).Enable(m_ctrl->m_bMeterialEnough && !m_ctrl->m_roleIdList.empty());
}

void CommonShuoMingView::Open(BuildFunc action, const std::shared_ptr<BuildingNet>& building) {
  if (!building) return;
  OpenWindow();
  m_ctrl->InitData(action, building);
  FillAnew();
}

void CommonShuoMingView::FillAnew() {
  HOOK_OVER(&CommonShuoMingView::FillAnew, UIPanel::FillAnew, this);
  if (!m_ctrl->m_buildInfo) return;
  m_ctrl->m_bMeterialEnough = true;  // until a row reports that its material is short
  m_ctrl->InitMeterialList(m_ctrl->m_buildFunc, *m_ctrl->m_buildInfo);
  m_ctrl->InitView();
  OnFrame();
}

void CommonShuoMingCtrl::InitData(BuildFunc action, const std::shared_ptr<BuildingNet>& building) {
  HOOK(&CommonShuoMingCtrl::InitData, this, action, building);
  m_buildFunc = action;
  m_buildInfo = building;
  BindTo(uiBase, building);
  m_bMaterialInit = false;
  m_roleIdList.clear();
}

void CommonShuoMingCtrl::InitMeterialList(BuildFunc action, const BuildingNet& building) {
  HOOK(&CommonShuoMingCtrl::InitMeterialList, this, action, building);
  kit::Node(&uiBase)["MaterailItemListContent_c/MaterialNeedItem"].Repeat(
      MaterialsToExplain(action, building), [&](kit::Node row, const ItemInfo& item) {
        row.As<MeterialItem>().InitMeterialItem(item.itemType, item.itemID, item.itemCount, &uiBase,
                                                action == BuildFunc::TakeDown);
      });
  m_bMaterialInit = true;
}

void CommonShuoMingCtrl::InitView() {
  HOOK(&CommonShuoMingCtrl::InitView, this);
  const kit::Node window(&uiBase);
  const bool gives = m_buildFunc == BuildFunc::TakeDown;
  window["MeterialText"].Text(gives ? TxT::commonShuoMing_returnAsset : TxT::commonShuoMing_requirAsset);
  const Explanation* explanation = ExplanationOf(m_buildFunc);
  const BuildingLvFix* level = BuildCI::LevelOf(*m_buildInfo);
  if (!explanation || !level) return;
  window["TitleShuoMing"].Text(explanation->title);
  window["DetailText"].Text(m_buildFunc == BuildFunc::LevelUp ? WhatRisingBrings(*level, m_buildInfo.get())
                                                              : level->*explanation->detail);
}

void CommonShuoMingCtrl::ExecuteBtnCallBack() {
  HOOK(&CommonShuoMingCtrl::ExecuteBtnCallBack, this);
  constexpr TxT kChooseHero{1216};
  if (!m_buildInfo) return;
  const bool needsNoHero = m_buildFunc == BuildFunc::TakeDown && m_buildInfo->State() == BuildState::WaitBuild;
  if (m_roleIdList.empty() && !needsNoHero) return kit::Tell(kChooseHero);
  executeTask();
}

void CommonShuoMingCtrl::executeTask() {
  HOOK(&CommonShuoMingCtrl::executeTask, this);
  constexpr TxT kTakeItDown{1299};
  const Explanation* explanation = ExplanationOf(m_buildFunc);
  if (!explanation || kit::Refused(BuildingCheck::Instance().IsCanExecute(m_buildFunc, *m_buildInfo))) return;
  AppointedPersonRequest request;
  request.buildingGUID = m_buildInfo->buildingGUID;
  auto price = BuildingCheck::Instance().PriceOf(m_buildFunc, *m_buildInfo);
  if (m_buildFunc == BuildFunc::Repair)
    std::ranges::copy(MaterialsToExplain(m_buildFunc, *m_buildInfo), std::back_inserter(price));
  const Action<> send{&uiBase, [view = &uiBase, request, price, job = explanation->job] {
                        RequestLock::Around(
                            view->GetGameObject("ExcuteBtn"), [&] { request.Request(job); },
                            RequestLock::Holding(price));
                      }};
  if (m_buildFunc != BuildFunc::TakeDown) return send();
  if (m_buildInfo->IsFinished()) kit::AskForGood(kTakeItDown, send);
}

const bool kShuoMingExposed = script::Expose<&CommonShuoMingCtrl::UiBase>();
TYPES(CommonShuoMingView, CommonShuoMingCtrl);
LIVE_FIELDS(CommonShuoMingView, m_ctrl);

}  // namespace game
