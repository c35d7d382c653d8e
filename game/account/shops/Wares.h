// Wares is what the windows of the shops have in common: how a trade of the shops' table reads, and the way to buy it.
#pragma once

#include "game/Common.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

struct ShopItemFix;
struct ShopItemNet;

// The shelf of the motel's store that a message is about.
enum class ShowWhichStore { CashStore, integralStore };
ENUM(ShowWhichStore, CashStore, integralStore)

struct Wares {
  std::string name{};
  std::string colouredName{};  // coloured by quality
  std::string description{};
  std::string atlas{}, icon{};
};

// Nothing if the tables do not have the goods.
std::optional<Wares> WaresOf(const ShopItemFix& trade);

// PriceText is red if the player cannot pay the price.
std::string PriceText(const ShopItemFix& trade);

// ShopRow is a row of any shop. It buys one unit at a time, after a question.
class ShopRow : public Component {
 public:
  int shopID = 0, tradeID = 0;
  FIELDS(ShopRow, shopID, tradeID)

  void Buy();

 protected:
  // ShowLeft fills the row's part UIPanel/Parts/LeftToday. `buy` is locked while the shelf is empty.
  void ShowLeft(const ShopItemNet& slot, kit::Node buy) const;
};

}  // namespace game
