#include "game/data/depot/Stock.h"

#include "game/data/Model.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/SetAside.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

struct CounterItem {
  IdentityValueType counter{};
  ItemType type{};
  int id = 0;  // only compared for the kind Resource
};

// kCounterItems lists the items that stand for a counter. The first row of a counter is the one whose picture is shown.
constexpr CounterItem kCounterItems[] = {
    {IdentityValueType::Food, ItemType::Resource, 1001},   {IdentityValueType::Water, ItemType::Resource, 1002},
    {IdentityValueType::Energy, ItemType::Resource, 1003}, {IdentityValueType::Score, ItemType::Resource, 1004},
    {IdentityValueType::PB, ItemType::Resource, 1005},     {IdentityValueType::PB, ItemType::PB, 1001},
    {IdentityValueType::Score, ItemType::Score, 1001},     {IdentityValueType::Renown, ItemType::Renown, 1001},
    {IdentityValueType::Gas, ItemType::Gas, 1001},         {IdentityValueType::Renown, ItemType::Resource, 1006},
    {IdentityValueType::Gas, ItemType::Resource, 1007}};

IdentityValueType CounterOf(ItemType type, int id) {
  for (const CounterItem& row : kCounterItems)
    if (row.type == type && (type != ItemType::Resource || row.id == id)) return row.counter;
  return IdentityValueType::None;
}

using Price = std::vector<ItemInfo>;

struct SetAsides {
  std::vector<std::weak_ptr<const Price>> all;
};

// LeftOf is never below 0. When the server has taken a price, the price stays set aside until all have read the answer.
int LeftOf(int stock, int setAside) {
  return std::max(0, stock - setAside);
}

}  // namespace

IdentityValueType RESOURCEExtensions::ReturnIdentityValueType(RESOURCE e) {
  HOOK(&RESOURCEExtensions::ReturnIdentityValueType, e);
  return CounterOf(ItemType::Resource, int(e));
}

int Stock::Count(ItemType type, int id) {
  const IdentityValueType counter = CounterOf(type, id);
  return counter == IdentityValueType::None ? DepotDataHelper::GetItemCount(type, id) : Count(counter);
}

int Stock::Count(IdentityValueType counter) {
  const PlayerInfo& player = model::Player();
  return counter == IdentityValueType::Gas ? int(player.gas) : player.currAssestsData.Get(counter);
}

int Stock::Spendable(ItemType type, int id) {
  if (const IdentityValueType counter = CounterOf(type, id); counter != IdentityValueType::None)
    return Spendable(counter);
  return LeftOf(Count(type, id), Promised(type, id));
}

int Stock::Spendable(IdentityValueType counter) {
  const int most = counter == IdentityValueType::PB ? model::Player().GetAbsolutelyPbPoint() : Count(counter);
  const ItemInfo kind = Of(counter, 0);
  return LeftOf(most, Promised(kind.itemType, kind.itemID));
}

int Stock::Promised(ItemType type, int id) {
  const IdentityValueType counter = CounterOf(type, id);
  int sum = 0;
  for (const auto& order : PerWorld<SetAsides>().all) {
    const auto price = order.lock();
    for (const ItemInfo& part : price ? *price : Price()) {
      const bool isIt = part.itemType == type && part.itemID == id;
      if (counter == IdentityValueType::None ? isIt : CounterOf(part.itemType, part.itemID) == counter)
        sum += part.itemCount;
    }
  }
  return sum;
}

int Stock::Unspent(ItemType type, int id) {
  const IdentityValueType counter = CounterOf(type, id);
  return counter == IdentityValueType::None ? Spendable(type, id) : Unspent(counter);
}

int Stock::Unspent(IdentityValueType counter) {
  const int credit = counter == IdentityValueType::PB ? model::Player().configPbPoint : 0;
  return Spendable(counter) - credit;
}

bool Stock::CanPay(const ItemInfo& price) {
  return CanPay(std::span(&price, 1));
}

bool Stock::CanPay(std::span<const ItemInfo> prices) {
  return Missing(prices).empty();
}

std::vector<ItemInfo> Stock::Missing(std::span<const ItemInfo> prices) {
  std::vector<ItemInfo> missing = Merged(prices);
  for (ItemInfo& item : missing) item.itemCount -= Spendable(item.itemType, item.itemID);
  std::erase_if(missing, [](const ItemInfo& item) { return item.itemCount <= 0; });
  return missing;
}

std::shared_ptr<const void> Stock::SetAside(std::vector<ItemInfo> price) {
  const auto order = std::make_shared<const Price>(std::move(price));
  std::vector<std::weak_ptr<const Price>>& all = PerWorld<SetAsides>().all;
  std::erase_if(all, [](const auto& earlier) { return earlier.expired(); });
  all.push_back(order);
  return order;
}

std::vector<std::weak_ptr<const Price>> PricesSetAside() {
  return PerWorld<SetAsides>().all;
}

std::vector<ItemInfo> Stock::Merged(std::span<const ItemInfo> items) {
  std::vector<ItemInfo> merged;
  for (const ItemInfo& item : items) {
    if (item.itemType == ItemType::None || item.itemCount <= 0) continue;
    const auto same = std::find_if(merged.begin(), merged.end(), [&](const ItemInfo& other) {
      return other.itemType == item.itemType && other.itemID == item.itemID;
    });
    if (same == merged.end())
      merged.push_back(item);
    else
      same->itemCount += item.itemCount;
  }
  return merged;
}

ItemInfo Stock::Of(IdentityValueType counter, int amount) {
  for (const CounterItem& row : kCounterItems)
    if (row.counter == counter) return {row.type, row.id, amount};
  return {};
}

const Item_Fix* Stock::RowOf(const ItemInfo& item) {
  if (const Item_Fix* own = StaticData::Current().FindItem(item.itemType, item.itemID)) return own;
  const ItemInfo counter = Of(CounterOf(item.itemType, item.itemID), 0);
  return StaticData::Current().FindItem(counter.itemType, counter.itemID);
}

}  // namespace game
