// Throwing things away, and trading materials for repair kits.
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/net/requests/ItemRequests.h"
#include "services/production/Producing.h"

namespace services {
namespace {

constexpr Code kNotToBeThrownAway{13802};

// What is left over from a trade stays with the player, so that material too little for a whole
// kit still counts the next time.
struct ToolTrade {
  int progress = 0;  // pieces of material paid towards the next kit
  FIELDS(ToolTrade, progress)
};

// Stacks are checked and paid in the order of the request, and the first code other than Ok ends
// the loop and becomes the answer. The count is checked before Pay, so a zero or negative count
// never gets that far.
Answer DiscardStacks(Player& player, const game::Warehouse_DEL_Request& request) {
  if (request.items.empty()) return Code::BadRequest;
  for (const Stack& stack : request.items) {
    const game::Item_Fix* item = player.design.FindItem(stack.itemType, stack.itemID);
    if (!item || stack.count < 1) return Code::BadRequest;
    if (item->noDrop != 0) return kNotToBeThrownAway;
    if (const Code code = player.Pay(AsItem(stack)); code != Code::Ok) return code;
  }
  return player.WithStock();
}

Answer TradeForKits(Player& player, const game::RepairToolShopRequest& request) {
  const int price = player.design.Value(Config::RepairToolCostMaterialCount);
  if (!player.FindFinished(BuildType::RepairToolShop)) return Code::NoSuchBuilding;
  // The price is a divisor below, so a price under 1 must be refused before the loop.
  if (request.items.empty() || price < 1) return Code::BadRequest;
  // This is a reference into the player's state: what the loop changes stays there without being
  // written back.
  int& progress = player.State<ToolTrade>().progress;
  for (const Stack& stack : request.items) {
    const game::Item_Fix* item = player.design.FindItem(stack.itemType, stack.itemID);
    if (!item || item->itemType != ItemType::Material_Chip || item->patchType != 1 || stack.count < 1)
      return Code::BadRequest;
    if (const Code code = player.Pay(AsItem(stack)); code != Code::Ok) return code;
    progress += stack.count;
    // With a price of 10, 7 pieces paid before and a stack of 25, progress is 32: the player gets
    // 3 kits and keeps 2 pieces of progress.
    player.Give({ItemType::Other, game::rules::kRepairKit, progress / price});
    progress %= price;
  }
  return player.WithStock({{"progress", progress}});
}

void PushToolTrade(Player& player) {
  // The key is the same as in the answer to a trade, so the client reads one number in both cases.
  player.Push("OnUpdateProgress", {{"progress", player.State<ToolTrade>().progress}});
}

}  // namespace

FEATURE(Warehouse) {
  feature.Keeps<ToolTrade>();
  feature.Serves(DiscardStacks);
  feature.Serves(TradeForKits);
  feature.AtLogin(PushToolTrade);
}

}  // namespace services
