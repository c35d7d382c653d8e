/*
 * Looks up the name and quality of a gained item and posts them as a notice. An item that the
 * tables lack gives no notice.
 */
#include "game/data/depot/RolePickItemData.h"

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

namespace game {

void TellOfGain(const ItemInfo& gain, bool isFromDog) {
  const Item_Fix* row = StaticData::Current().FindItem(gain.itemType, gain.itemID);
  if (!row) return;
  const RolePickItemData notice{row->itemName, gain.itemCount, row->itemQuality, false, isFromDog};
  MsgCenter::SendMsgEasy(PVP_RolePickItemInfoPanel::ShowItemData, notice, true);
}

TYPES(RolePickItemData);

}  // namespace game
