// How much the player owns of anything that can be a price: the warehouse's items, and the counters of the main screen,
// which tables write as items of the kinds Resource, PB, Renown, Score and Gas.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "game/data/tables/rows/IdentityValueType.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

struct Item_Fix;

struct RESOURCEExtensions {
  static IdentityValueType ReturnIdentityValueType(RESOURCE e);
};

struct Stock {
  static int Count(ItemType type, int id);
  static int Count(IdentityValueType counter);
  // More than Count by the PB that may be owed, and less by what is set aside.
  static int Spendable(ItemType type, int id);
  static int Spendable(IdentityValueType counter);
  // Less than Count by what is set aside. PB may be owed.
  static int Unspent(ItemType type, int id);
  static int Unspent(IdentityValueType counter);

  static int Promised(ItemType type, int id);  // it is set aside

  static bool CanPay(const ItemInfo& price);
  static bool CanPay(std::span<const ItemInfo> prices);  // all of them together
  static std::vector<ItemInfo> Missing(std::span<const ItemInfo> prices);

  // An order is paid for when its hero has arrived. Until this handle goes, nothing else can be bought for its price.
  [[nodiscard]] static std::shared_ptr<const void> SetAside(std::vector<ItemInfo> price);

  // Without the empty slots of a table's row, and with each item once.
  static std::vector<ItemInfo> Merged(std::span<const ItemInfo> items);

  // A counter's amount as a price: Stock::Of(IdentityValueType::Water, 5).
  static ItemInfo Of(IdentityValueType counter, int amount);
  // The row that names and pictures it, or none.
  static const Item_Fix* RowOf(const ItemInfo& item);
};

}  // namespace game
