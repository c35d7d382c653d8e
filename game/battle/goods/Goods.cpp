/*
 * Shifts item types into the range of goods types and back, and orders goods by AID.
 */
#include "game/battle/goods/Goods.h"

namespace game {

GoodsType GoodsItemPlugins::ToGoods(ItemType type) {
  HOOK(&GoodsItemPlugins::ToGoods, type);
  return GoodsType(int(type) + int(GoodsType::Min_Item_Value));
}

ItemType GoodsItemPlugins::ToItem(GoodsType type) {
  HOOK(&GoodsItemPlugins::ToItem, type);
  // The range is not checked, so IsItem should hold first: 105 becomes 5.
  return ItemType(int(type) - int(GoodsType::Min_Item_Value));
}

int Goods::CompareTo(const Goods& other) const {
  HOOK(&Goods::CompareTo, this, other);
  // SID plays no part, so two things of the same kind compare equal.
  return (AID > other.AID) - (AID < other.AID);
}

const bool kGoodsExposed =
    script::Expose<&Goods::TYPEPOWER, &Goods::IDPOWER>() && script::ExposeNew<Goods, int, GoodsType>();
TYPES(Goods, GoodsType, GoodsItemPlugins, GTSpecialID);

}  // namespace game
