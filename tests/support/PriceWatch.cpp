#include "tests/support/PriceWatch.h"

#include "game/app/SceneHelper.h"
#include "game/base/yard/Yard.h"
#include "game/data/depot/ItemNet.h"
#include "game/data/depot/SetAside.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/net/NetClient.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

// TellWhatWasTaken compares with the stored account, which does not change until the request is through.
void TellWhatWasTaken(Player& player, json::object& answer) {
  Account stored = *player.everyone.Find(player.account.userID);
  const Player before(stored, player.design, player.everyone);
  // Petrol is left out: it is burnt in fractions, and buys nothing.
  std::vector<ItemInfo> kinds{Food(0), Water(0), Fuel(0), Score(0), Pb(0), Renown(0)};
  for (const Stack& stack : stored.items) kinds.push_back({ItemType(stack.itemType), stack.itemID, 0});
  std::vector<Stack> taken;
  for (const ItemInfo& kind : kinds) {
    const int count = before.Count(kind) - player.Count(kind);
    if (count > 0) taken.push_back({int(kind.itemType), kind.itemID, count});
  }
  answer["taken"] = WriteNested(taken);
}

}  // namespace

// The Z makes this feature the last one, so that it knows the routes of all others.
FEATURE(ZPriceWatch) {
  for (const auto& [route, handler] : feature.routes) feature.AddsTo(route, TellWhatWasTaken);
}

}  // namespace services

namespace game {

void PriceWatch::Begin(const bool& looksAway) {
  Object& watch = Object::Create("PriceWatch");
  watch.KeepAcrossScenes();
  watch.Add<PriceWatch>().looksAway_ = &looksAway;
  NetClient::AddReceiver(watch);
}

void PriceWatch::OnNetMessage(const NetMessage& message) {
  Settle();
  if (message.code == NetCode::LINE_LOST) lost_.insert(message.route);
  // Answers that only finish what an earlier game has left have no price: the bag of an outing, and the rest of a
  // night.
  const bool isLeftOver = message.callbackName == "KeptResultResponse" || message.callbackName == "StartDayResponse";
  if (isLeftOver || *looksAway_ || !message.OK() || !message.response.Has("taken")) return;
  // A repeated request costs nothing if the server had carried out the first one, whose answer was lost.
  const std::vector<ItemNet> taken = message.response.Get<std::vector<ItemNet>>("taken");
  if (lost_.erase(message.route) > 0 && taken.empty()) return;
  bill_ = {.route = message.route};
  for (const ItemNet& part : taken) Add(bill_->taken, {ItemType(part.itemType), part.itemID, part.count});
  for (const auto& order : PricesSetAside())
    if (const auto price = order.lock()) bill_->open.emplace_back(order, *price);
}

// Settle runs when all receivers have read the answer, and have released what was set aside for it.
void PriceWatch::Settle() {
  const std::optional<Bill> bill = std::exchange(bill_, std::nullopt);
  if (!bill) return;
  Sums told;
  for (const auto& [order, price] : bill->open)
    if (order.expired())
      for (const ItemInfo& part : price) Add(told, part);
  // A yard that closes sends the orders that are still under way, and releases their prices before the answers come.
  const SceneHelper* loader = SceneHelper::Existing();
  if (told.empty() && (!Yard::Current() || (loader && loader->IsSwitching()))) return;
  if (told != bill->taken)
    Log::Error("{} was to take {}, and took {}", bill->route, WordsFor(told), WordsFor(bill->taken));
}

// Add counts the resources as one kind, although a resource can be written as an item in two ways.
void PriceWatch::Add(Sums& sums, const ItemInfo& part) {
  constexpr std::pair<ItemType, RESOURCE> kCounters[] = {{ItemType::PB, RESOURCE::PB},
                                                         {ItemType::Score, RESOURCE::SCORE},
                                                         {ItemType::Renown, RESOURCE::REPUTATION},
                                                         {ItemType::Gas, RESOURCE::GAS}};
  if (part.itemCount <= 0) return;
  std::pair kind{part.itemType, part.itemID};
  for (const auto& [type, counter] : kCounters)
    if (part.itemType == type) kind = {ItemType::Resource, int(counter)};
  sums[kind] += part.itemCount;
}

std::string PriceWatch::WordsFor(const Sums& sums) {
  std::string words;
  for (const auto& [kind, count] : sums) {
    const Item_Fix* row = Stock::RowOf({kind.first, kind.second});
    words += fmt::format("{}{} {}", words.empty() ? "" : ", ", count, row ? row->itemName : "of something unknown");
  }
  return words.empty() ? "nothing" : words;
}

}  // namespace game
