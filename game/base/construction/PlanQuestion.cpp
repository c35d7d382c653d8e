#include "game/base/construction/PlanQuestion.h"

#include "game/data/buildings/BuildingPlan.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Talk.h"

namespace game {
namespace {

// WhatGoes names the plan that would be replaced.
std::string WhatGoes(const BuildMakeItemListData& list) {
  constexpr TxT kReplaces_f1{11061};
  const auto old = BuildingPlan::Noted();
  const auto same = [&list](const BuildMakeItemListData& plan) {
    return std::tie(plan.buildMakeItemListType, plan.buildingID) ==
               std::tie(list.buildMakeItemListType, list.buildingID) &&
           plan.itemData.Values() == list.itemData.Values();
  };
  const auto* building = old ? StaticData::Current().StaticFix<BuildingFix>(old->buildingID) : nullptr;
  if (!building || same(*old)) return "";
  return "\n" + TxTExtensions::txt_f(kReplaces_f1, building->BuildingName);
}

}  // namespace

void AskToPlan(const BuildMakeItemListData& list, const Action<>& then) {
  const std::string missing = items::ListOf(Stock::Missing(list.itemData.Values()));
  kit::Ask(TxTExtensions::txt_f(TxT::BaseBuild_makeListWaring, missing) + WhatGoes(list), [list, then] {
    MsgCenter::SendMsgEasy(BuildItemListPanel::MeterialList, list);
    then();
  });
}

}  // namespace game
