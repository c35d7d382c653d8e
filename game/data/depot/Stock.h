// Stock says how much the player owns of anything that can be a price: the warehouse's items, and the counters of the
// main screen, which tables write as items of the kinds Resource, PB, Renown, Score and Gas.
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
  // Spendable is Count without what is set aside, and with the PB that the player may owe.
  static int Spendable(ItemType type, int id);
  static int Spendable(IdentityValueType counter);
  // Unspent is Count without what is set aside. For PB it is negative if the player owes some.
  static int Unspent(ItemType type, int id);
  static int Unspent(IdentityValueType counter);

  static int Promised(ItemType type, int id);  // how much of it is set aside

  static bool CanPay(const ItemInfo& price);
  static bool CanPay(std::span<const ItemInfo> prices);  // all prices together
  static std::vector<ItemInfo> Missing(std::span<const ItemInfo> prices);

  // SetAside reserves the price of an order that is only paid for when its hero has arrived. As long as the returned
  // handle lives, nothing else can be bought with it.
  [[nodiscard]] static std::shared_ptr<const void> SetAside(std::vector<ItemInfo> price);

  // Merged leaves out the empty slots of a table's row, and lists each item once.
  static std::vector<ItemInfo> Merged(std::span<const ItemInfo> items);

  // Of writes an amount of a counter as a price: Stock::Of(IdentityValueType::Water, 5).
  static ItemInfo Of(IdentityValueType counter, int amount);
  // RowOf returns the row with the item's name and picture, or null.
  static const Item_Fix* RowOf(const ItemInfo& item);
};

}  // namespace game
