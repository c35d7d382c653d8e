// Everything that goes into or out of the hero's bag passes through these functions.
#include "game/data/depot/RolePickItemData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/offline/Offline.h"

namespace game {
namespace {

bool IsBandage(const ItemNumData& stack) {
  return stack.itemType == ItemType::Pills && stack.itemId == offline::PlayerOffLineMethodCtrl::BandageId();
}

void AnnounceStack(const ItemNumData& stack) {
  if (IsBandage(stack)) {
    MsgCenter::SendMsgEasy(PvP_RoleUseItemTip::ShowBandage, stack.itemNum);
    MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::Mobile_ShowBandage, stack.itemNum);
  } else {
    MsgCenter::SendMsgEasy(PvP_RoleCollectItemBagPanel::SetItemData,
                           PvP_RoleCollectItemBagPanelView_ItemData{stack.itemId, stack.itemNum, stack.itemType});
  }
}

}  // namespace

bool ItemUtil::SetItem(offline::PlayerOffLineView* view, ItemType type, int id, int count, bool batteryCheck) {
  HOOK(&ItemUtil::SetItem, view, type, id, count, batteryCheck);
  const Item_Fix* item = StaticData::Current().FindItem(type, id);
  if (!view || !item) return false;
  offline::OffLineCharactorData& data = view->Numbers();
  data.currItemBag[type].Add(id, {type, id});
  ItemNumData& stack = data.currItemBag[type][id];
  const auto weight = float(int64_t(count) * item->itemWeight);
  if (count > 0 && ItemWeightCheck(data.currItemWeight, data.maxItemWeight, weight)) return false;
  if (int64_t(stack.itemNum) + count < 0) return false;

  stack.AddNum(count);
  data.currItemWeight += weight;
  data.UI().SetWeight(FP::FromFloat(data.currItemWeight));
  if (count > 0)
    MsgCenter::SendMsgEasy(PVP_RolePickItemInfoPanel::ShowItemData,
                           RolePickItemData{item->itemName, count, item->itemQuality, false});
  AnnounceStack(stack);
  if (count > 0 && IsBandage(stack)) view->TellThatBandagesStay();
  return true;
}

}  // namespace game
