// ItemGoodsPackage holds stacks of items, by AID. PackageByKind is the index of a battle's things by their kind.
#pragma once

#include "game/battle/goods/ThingSpecial.h"

namespace game {

struct ItemGoods : Goods {
  static constexpr int NUMBERMIN = 0;
  static constexpr int NUMBERMAX = 1'000'000'000;

  int basis_weight = 0;
  int number = 0;
  FIELDS(ItemGoods, basis_weight, number)

  explicit ItemGoods(int id = 0, GoodsType type = {}, int number = 0);

  int weight() const;
  // Modify changes the count. It returns false, and changes nothing, if the count would leave its bounds.
  bool Modify(int count);
  bool Plus(uint32_t plus);
  bool Minus(uint32_t minus);
};

// ItemGoodsPackage has at most one stack of each item.
class ItemGoodsPackage : public Hookable {
 public:
  using Stack = std::shared_ptr<ItemGoods>;
  using Stacks = std::vector<Stack>;

  Dictionary<int, Stack> all;
  Dictionary<GoodsType, Stacks> types;
  FIELDS(ItemGoodsPackage, all, types)

  Stacks ItemsAll() const;
  Stacks* ItemsType(GoodsType type);  // null for a type that is no kind of item
  bool isAllEmpty() const;
  bool isTypeEmpty(GoodsType type) const;
  int weight() const;

  bool HasItemGoods(GoodsType type, int id) const;
  bool HasItemGoods(int aid) const;
  Stack GetItemGoods(GoodsType type, int id) const;
  Stack GetItemGoods(int aid) const;
  bool PutInItemGoods(Stack stack);
  bool TakeOutItemGoods(Stack stack);
  Stacks DevourPackage(ItemGoodsPackage* other);  // returns the stacks that are new or have grown
};

// PackageByKind lists its items in the order of registration.
template <class Kind, class Item>
class PackageByKind : public Hookable {
 public:
  Dictionary<Kind, std::vector<Item>> types;

  virtual ~PackageByKind() = default;  // so that scripts can replace a method for one of the two alone

  std::vector<Item>& ItemsType(Kind type) {
    HOOK_INLINE(&PackageByKind::ItemsType, this, type);
    return types[type];
  }

  bool PutInItem(Item item) {
    HOOK_INLINE(&PackageByKind::PutInItem, this, item);
    if (item) types[item->type].push_back(item);
    return bool(item);
  }

  // TakeOutItem returns true if the item's kind is known, whether or not the item was listed.
  bool TakeOutItem(Item item) {
    HOOK_INLINE(&PackageByKind::TakeOutItem, this, item);
    std::vector<Item>* list = item ? types.Find(item->type) : nullptr;
    if (!list) return false;
    if (const auto listed = std::find(list->begin(), list->end(), item); listed != list->end()) list->erase(listed);
    return true;
  }
};

struct ThingGoodsPackage : PackageByKind<GoodsType, ThingGoods*> {
  FIELDS(ThingGoodsPackage, types)
};

struct ThingSpecialPackage : PackageByKind<GTSpecialID, Ref<ThingSpecial>> {
  FIELDS(ThingSpecialPackage, types)
};

// GarbageItemData is for scripts.
struct GarbageItemData {
  ItemType itemType{};
  int itemId = 0, itemNum = 0;
  FIELDS(GarbageItemData, itemType, itemId, itemNum)
};

}  // namespace game
