#include "game/base/construction/PlanQuestion.h"

#include "game/base/construction/OpenPlan.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Talk.h"

namespace game {
namespace {

bool IsSame(const BuildMakeItemListData& plan, const BuildMakeItemListData& other) {
  return std::tie(plan.buildMakeItemListType, plan.buildingID) ==
             std::tie(other.buildMakeItemListType, other.buildingID) &&
         plan.itemData.Values() == other.itemData.Values();
}

}  // namespace

void AskToPlan(const BuildMakeItemListData& list, const Action<>& then) {
  constexpr TxT kReplaces_f1{11061};
  const auto old = OpenPlan();
  if (old && IsSame(*old, list)) return then();
  std::string question =
      TxTExtensions::txt_f(TxT::BaseBuild_makeListWaring, items::ListOf(Stock::Missing(list.itemData.Values())));
  if (const auto* building = old ? StaticData::Current().StaticFix<BuildingFix>(old->buildingID) : nullptr)
    question += "\n" + TxTExtensions::txt_f(kReplaces_f1, building->BuildingName);
  kit::Ask(question, [list, then] {
    MsgCenter::SendMsgEasy(BuildItemListPanel::MeterialList, list);
    then();
  });
}

}  // namespace game
