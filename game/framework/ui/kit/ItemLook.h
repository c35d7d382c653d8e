// Small things that all windows about items do alike.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/kit/Node.h"

namespace game::items {

// The icon of the item, or nothing if the tables lack it.
void ShowIcon(kit::Node image, ItemType type, int itemID);
std::string NameOf(ItemType type, int itemID);
std::string ListOf(std::span<const ItemInfo> items);  // "Tin × 2, Bottle × 1"; what the tables lack is left out
// Names take the theme's shade for the quality. Up to this one they keep the plain ink, for those shades are too dark
// to read.
constexpr int kBestPlainQuality = 2;
std::string ColouredName(const Item_Fix& item);
std::string Coloured(const std::string& name, int itemQuality);
// A count as the player reads it: some ingredients are weighed, in tenths of a kilogram.
std::string Amount(ItemType type, int itemID, int count);
bool IsWeighed(ItemType type, int itemID);
// "14", or "14 (2 taken)" while orders are under way.
std::string InStock(ItemType type, int itemID);
// "1 short", or "2 taken" if that is why.
std::string Short(ItemType type, int itemID, int missing);

// An opening colour tag: too few, enough, or none needed.
std::string NeedColorTag(int held, int needed);

// What one piece is made from or, for rubbish, crushed into; without empty slots.
std::vector<ItemInfo> RecipeOf(const Item_Fix& item);

void ScrollToTop(kit::Node list);
void ScrollTo(kit::Node row);  // it then stands at the top, if enough rows follow

inline ItemNet StackOf(const ItemInfo& item) {
  return {int(item.itemType), item.itemID, item.itemCount};
}

}  // namespace game::items
