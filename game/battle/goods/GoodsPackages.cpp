/*
 * Counts stacks of items, keeps them in packages under two indexes, and instantiates the packages
 * that list things by kind. An ItemGoodsPackage files the same shared stack in `all` by AID and in
 * `types` by type, so putting in, taking out and merging must change both together. Plus, Minus
 * and merging all go through Modify, which checks the bounds of a count.
 */
#include "game/battle/goods/GoodsPackages.h"

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Item_Fix.h"

namespace game {

using script::overload;

ItemGoods::ItemGoods(int id, GoodsType type, int number) : Goods(id, type), number(number) {
  HOOK_NEW(id, type, number);
  // A type that is no item, or an id without a row, keeps a basis weight of 0 and so weighs
  // nothing.
  if (!IsItem(this->type)) return;
  if (const Item_Fix* row = StaticData::Current().FindItem(GoodsItemPlugins::ToItem(this->type), this->id))
    basis_weight = row->itemWeight;
}

int ItemGoods::weight() const {
  HOOK_AS("ItemGoods.get_weight", &ItemGoods::weight, this);
  // The product is taken in 64 bits and capped: a basis weight of 3,000 times 1,000,000,000 pieces
  // gives INT32_MAX.
  return int(std::min<int64_t>(int64_t(basis_weight) * number, INT32_MAX));
}

bool ItemGoods::Modify(int count) {
  HOOK(&ItemGoods::Modify, this, count);
  // The sum needs 64 bits, because 1,000,000,000 plus a count of 2,000,000,000 no longer fits an
  // int.
  const int64_t sum = int64_t(number) + count;
  if (sum < NUMBERMIN || sum > NUMBERMAX) return false;
  number = int(sum);
  return true;
}

bool ItemGoods::Plus(uint32_t plus) {
  HOOK(&ItemGoods::Plus, this, plus);
  // The bound is tested before the cast. As an int, 4,000,000,000 would turn negative and take
  // items away.
  return plus <= uint32_t(NUMBERMAX) && Modify(int(plus));
}

bool ItemGoods::Minus(uint32_t minus) {
  HOOK(&ItemGoods::Minus, this, minus);
  // Without the bound, a minus of 4,000,000,000 would become negative in the cast and then add
  // items.
  return minus <= uint32_t(NUMBERMAX) && Modify(-int(minus));
}

ItemGoodsPackage::Stacks ItemGoodsPackage::ItemsAll() const {
  HOOK_AS("ItemGoodsPackage.get_ItemsAll", &ItemGoodsPackage::ItemsAll, this);
  Stacks stacks;
  for (const auto& [aid, stack] : all) stacks.push_back(stack);
  return stacks;
}

ItemGoodsPackage::Stacks* ItemGoodsPackage::ItemsType(GoodsType type) {
  HOOK(&ItemGoodsPackage::ItemsType, this, type);
  // The pointer leads into `types` itself, so an edit made through it does not reach `all`.
  return IsItem(type) ? &types[type] : nullptr;
}

bool ItemGoodsPackage::isAllEmpty() const {
  HOOK_AS("ItemGoodsPackage.get_isAllEmpty", &ItemGoodsPackage::isAllEmpty, this);
  return all.Empty();
}

bool ItemGoodsPackage::isTypeEmpty(GoodsType type) const {
  HOOK(&ItemGoodsPackage::isTypeEmpty, this, type);
  return types.Get(type).empty();
}

int ItemGoodsPackage::weight() const {
  HOOK_AS("ItemGoodsPackage.get_weight", &ItemGoodsPackage::weight, this);
  int64_t sum = 0;
  for (const auto& [aid, stack] : all) sum += stack->weight();
  return int(std::min<int64_t>(sum, INT32_MAX));
}

bool ItemGoodsPackage::HasItemGoods(GoodsType type, int id) const {
  HOOK(overload<bool(GoodsType, int) const>(&ItemGoodsPackage::HasItemGoods), this, type, id);
  // IDPOWER separates the type from the id within an AID, so an id outside this range could not be
  // told apart from another type's.
  return id > 0 && id < Goods::IDPOWER && IsItem(type) && HasItemGoods(Goods(id, type).AID);
}

bool ItemGoodsPackage::HasItemGoods(int aid) const {
  HOOK(overload<bool(int) const>(&ItemGoodsPackage::HasItemGoods), this, aid);
  return aid > 0 && all.Contains(aid);
}

ItemGoodsPackage::Stack ItemGoodsPackage::GetItemGoods(GoodsType type, int id) const {
  HOOK(overload<Stack(GoodsType, int) const>(&ItemGoodsPackage::GetItemGoods), this, type, id);
  return GetItemGoods(Goods(id, type).AID);
}

ItemGoodsPackage::Stack ItemGoodsPackage::GetItemGoods(int aid) const {
  HOOK(overload<Stack(int) const>(&ItemGoodsPackage::GetItemGoods), this, aid);
  return all.Get(aid);
}

bool ItemGoodsPackage::PutInItemGoods(Stack stack) {
  HOOK(&ItemGoodsPackage::PutInItemGoods, this, stack);
  // An AID that is already present is refused before the type's list is touched, which keeps the
  // list free of duplicates.
  if (!stack || !all.Add(stack->AID, stack)) return false;
  types[stack->type].push_back(stack);
  return true;
}

bool ItemGoodsPackage::TakeOutItemGoods(Stack stack) {
  HOOK(&ItemGoodsPackage::TakeOutItemGoods, this, stack);
  if (!stack || !all.Remove(stack->AID)) return false;
  // The match is by AID, so the caller may pass a different object for the same item.
  std::erase_if(types[stack->type], [&](const Stack& listed) { return listed->AID == stack->AID; });
  return true;
}

ItemGoodsPackage::Stacks ItemGoodsPackage::DevourPackage(ItemGoodsPackage* other) {
  HOOK(&ItemGoodsPackage::DevourPackage, this, other);
  Stacks changed;
  // Without the test for itself, a package would double its counts and then clear them away.
  if (!other || other == this) return changed;
  for (const auto& [aid, stack] : other->all) {
    // A refused stack means that its AID is already here, so its count joins the existing stack: 5
    // here and 3 there become one stack of 8.
    if (!PutInItemGoods(stack)) all[aid]->Modify(stack->number);
    changed.push_back(all[aid]);
  }
  other->all.Clear();
  other->types.Clear();
  return changed;
}

// Both packages are instantiated whole, because scripts also reach the methods that no compiled code calls.
template class PackageByKind<GoodsType, ThingGoods*>;
template class PackageByKind<GTSpecialID, Ref<ThingSpecial>>;

const bool kItemGoodsConstants = script::Expose<&ItemGoods::NUMBERMIN, &ItemGoods::NUMBERMAX>();
TYPES(ItemGoods, ItemGoodsPackage, ThingGoodsPackage, ThingSpecialPackage, GarbageItemData);

}  // namespace game
