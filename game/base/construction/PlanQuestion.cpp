#include "game/base/construction/PlanQuestion.h"

#include "game/data/depot/Stock.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Talk.h"

namespace game {

void AskToPlan(const BuildMakeItemListData& list) {
  const std::string missing = items::ListOf(Stock::Missing(list.itemData.Values()));
  kit::Ask(TxTExtensions::txt_f(TxT::BaseBuild_makeListWaring, missing),
           [list] { MsgCenter::SendMsgEasy(BuildItemListPanel::MeterialList, list); });
}

}  // namespace game
