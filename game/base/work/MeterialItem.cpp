#include "game/base/work/MeterialItem.h"

#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/UIBases.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

void MeterialItem::InitMeterialItem(ItemType itemType, int itemID, int needNum, UIBases* uiView, bool bTakeDown) {
  HOOK(script::overload<void(ItemType, int, int, UIBases*, bool)>(&MeterialItem::InitMeterialItem), this, itemType,
       itemID, needNum, uiView, bTakeDown);
  const bool covered = bTakeDown || Stock::Spendable(itemType, itemID) >= needNum;
  Show({itemType, itemID, needNum}, covered);
  if (!covered) PostShortage();
}

void MeterialItem::InitMeterialItem(ItemType itemType, int itemID, UIBases* uiView, int getNum) {
  HOOK(script::overload<void(ItemType, int, UIBases*, int)>(&MeterialItem::InitMeterialItem), this, itemType, itemID,
       uiView, getNum);
  MsgCenter::SendMsgEasy(UIMake::SetMaterialEnough, true);
  Show({itemType, itemID, getNum}, true);
}

void MeterialItem::PostShortage() {
  MsgCenter::SendMsgEasy(UICommonShuoMing::SetMaterialEnough, false);
  MsgCenter::SendMsgEasy(UIMake::SetMaterialEnough, false);
}

void MeterialItem::Show(const ItemInfo& item, bool covered) {
  constexpr Color kCovered = Color::Hex(0xB4F32C);
  const kit::Node row(this);
  if (const Item_Fix* known = Stock::RowOf(item)) {
    row["name"].Text(known->itemName);
    row.Find("icon").Icon(*known);
  } else if (StaticData::Current().GetItemFixData().Contains(item.itemType)) {
    Log::Info("@@@@@@@@没有对应的ItemType,itemID{},{}", EnumName(item.itemType), item.itemID);
  } else {
    Log::Info("@@@@@@@@没有对应的ItemType{}", EnumName(item.itemType));
  }
  row["needCount"].Text(item.itemCount).Tint(covered ? kCovered : kit::ColorOf(kit::Ink::Short));
  row["totalCount"].Text(Stock::Spendable(item.itemType, item.itemID));
}

TYPES(MeterialItem);

}  // namespace game
