/*
 * Gets the materials for a plan in two steps: work out what is short and buy it, then order the
 * parts from the workshop. Missing reckons on a copy of the stock and changes nothing in the home,
 * whereas Buy and Procure send real requests. Buying has to come first, since the workshop's
 * orders need the raw materials.
 */
#include "tests/services/campaign/Supplies.h"

#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/Shops.h"
#include "game/net/requests/ItemRequests.h"
#include "game/net/requests/ShopRequests.h"

namespace services {
namespace {

// RecipeOf returns null for an item that the workshop does not make.
const game::Item_17CoFix* RecipeOf(Household& home, const ItemInfo& item) {
  // Without a workshop a component has no recipe, so it counts as missing itself and has to be
  // bought whole.
  if (item.itemType != ItemType::Components || !home.Find(BuildType::CraftsmanTable)) return nullptr;
  return home.design.Find<game::Item_17CoFix>(item.itemID);
}

// Takes what the shelf has and breaks the rest down into parts, recursively. All materials share
// one shelf, so a piece claimed by one is gone for the next. If 5 are wanted and 2 are there, 3
// are lacking, and a part needed 4 times for each is asked for 12 times. Entries with id 0 or no
// count are skipped.
void Take(Household& home, const ItemInfo& item, Amounts& shelf, Amounts& missing) {
  if (item.itemID == 0 || item.itemCount <= 0) return;
  int& there = shelf[{item.itemType, item.itemID}];
  const int taken = std::min(there, item.itemCount), lacking = item.itemCount - taken;
  there -= taken;
  if (lacking == 0) return;
  if (const auto* recipe = RecipeOf(home, item)) {
    for (const ItemInfo& part : recipe->Materials())
      Take(home, {part.itemType, part.itemID, part.itemCount * lacking}, shelf, missing);
  } else {
    missing[{item.itemType, item.itemID}] += lacking;
  }
}

// If several trades offer the same item for the same currency, the last one in the table is used.
const game::ShopItemFix* OfferOf(const Design& design, const ItemInfo& wanted, const ItemInfo& currency) {
  return design.Last<game::ShopItemFix>([&](const game::ShopItemFix& trade) {
    return ItemType(trade.GetItemType) == wanted.itemType && trade.GetItemID == wanted.itemID &&
           ItemType(trade.YitemType) == currency.itemType && trade.YitemID == currency.itemID;
  });
}

}  // namespace

Amounts Missing(Household& home, std::span<const ItemInfo> materials) {
  Amounts shelf = StockOf(home.Motel().account), missing;
  for (const ItemInfo& material : materials) Take(home, material, shelf, missing);
  return missing;
}

// Score is spent first, down to 0, then PB down to `leastPb`. Trades go one at a time and the
// stock is counted again after each, as one trade may yield several pieces. With 25 PB, a price of
// 10 and `leastPb` 10, one trade leaves 15 and a second would leave 5, so buying stops. A refused
// trade ends the loop for that currency only.
int Buy(Household& home, const ItemInfo& wanted, int leastPb) {
  const int before = home.Count(wanted);
  for (const auto& [currency, least] : {std::pair{Score(0), 0}, {Pb(0), leastPb}}) {
    const auto* trade = OfferOf(home.design, wanted, currency);
    if (!trade) continue;
    while (home.Count(wanted) - before < wanted.itemCount && home.Count(currency) - trade->YitemCount >= least) {
      if (home.Ask(game::TradItemRequest{.shopID = trade->ShopID, .tradeID = trade->TradeID, .count = 1}) != Code::Ok)
        break;
    }
  }
  return home.Count(wanted) - before;
}

// Gives up at the first kind that cannot be had in full; what was bought until then stays in the
// home.
bool Procure(Household& home, std::span<const ItemInfo> materials, int leastPb) {
  for (const auto& [kind, count] : Missing(home, materials))
    if (Buy(home, {kind.first, kind.second, count}, leastPb) < count) return false;

  for (const ItemInfo& material : materials) {
    const int lacking = material.itemCount - home.Count(material);
    if (lacking <= 0 || !RecipeOf(home, material)) continue;
    // The workshop is sure to be found here, because RecipeOf returns null without one.
    const std::string workshop = home.Find(BuildType::CraftsmanTable)->buildingGUID;
    const Stack order{int(material.itemType), material.itemID, lacking};
    if (home.Ask(game::Produce{.buildingGUID = workshop, .items = {order}}) != Code::Ok) return false;
  }
  return true;
}

// Items that the tables don't know add nothing to the value.
int ValueOf(const Design& design, std::span<const ItemInfo> materials) {
  int value = 0;
  for (const ItemInfo& material : materials)
    if (const auto* item = design.FindItem(int(material.itemType), material.itemID))
      value += item->GoodsValue * material.itemCount;
  return value;
}

}  // namespace services
