// Small functions for all windows that show items.
#pragma once

#include "game/data/depot/ArmRecords.h"
#include "game/data/depot/ItemNet.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/framework/ui/kit/Node.h"

namespace game::items {

// ShowIcon shows the icon of the item, or nothing if the tables lack the item.
void ShowIcon(kit::Node image, ItemType type, int itemID);
std::string NameOf(ItemType type, int itemID);
std::string ListOf(std::span<const ItemInfo> items);  // "Tin X2, Bottle X1"; what the tables lack is left out
// WornOut writes "Worn out on the way: Wooden bat."; nothing if there are no such arms.
std::string WornOut(std::span<const WeaponNet> arms);
// ColouredName writes a name in the theme's colour for the item's quality. Up to kBestPlainQuality names keep the plain
// colour, because the colours of those qualities are too dark to read.
constexpr int kBestPlainQuality = 2;
std::string ColouredName(const Item_Fix& item);
std::string Coloured(const std::string& name, int itemQuality);
// Amount writes a count as the player reads it: some ingredients are weighed, in tenths of a kilogram.
std::string Amount(ItemType type, int itemID, int count);
bool IsWeighed(ItemType type, int itemID);
// Kilograms returns text such as "12.5".
std::string Kilograms(float grams);
// LoadText returns text such as "12.5 / 20.0 kg". The colour of the load shows how near it is to the limit, and the
// limit is marked if it is above the usual one.
std::string LoadText(float grams, float limit, float usualLimit);
// InStock writes "14", or "14 (2 taken)" while orders are under way.
std::string InStock(ItemType type, int itemID);
// Short writes "1 short", or "2 taken" if that is the reason.
std::string Short(ItemType type, int itemID, int missing);

// NeedColorTag returns an opening colour tag: for too few, enough, or none needed.
std::string NeedColorTag(int held, int needed);

// RecipeOf returns what one piece is made from or, for rubbish, crushed into, without empty slots.
std::vector<ItemInfo> RecipeOf(const Item_Fix& item);

// PutUpShelves repeats a UIPanel/Parts/Shelf behind a grid, until so many things have one and the list is filled.
void PutUpShelves(kit::Node shelf, int things);
void ScrollToTop(kit::Node list);
void ScrollTo(kit::Node row);  // the row is then at the top, if enough rows follow

inline ItemNet StackOf(const ItemInfo& item) {
  return {int(item.itemType), item.itemID, item.itemCount};
}

}  // namespace game::items
