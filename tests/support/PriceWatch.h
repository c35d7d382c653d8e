// PriceWatch runs in every story. It logs an error, so that the test fails, if the server takes something else for a
// request than the window has set aside for it.
#pragma once

#include <map>
#include <set>

#include "game/Common.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/net/NetReceiver.h"

namespace game {

class PriceWatch : public Component, public INetReceiver {
 public:
  FIELDS(PriceWatch)

  // Begin watches this world. While `looksAway` is true, the test sends requests itself, and no window has named a
  // price.
  static void Begin(const bool& looksAway);

  void OnNetMessage(const NetMessage& message) override;
  void OnFrame() override { Settle(); }

 private:
  using Price = std::vector<ItemInfo>;
  using Sums = std::map<std::pair<ItemType, int>, int>;

  // Bill is what the server has taken, and the prices that were set aside when its answer came.
  struct Bill {
    std::string route{};
    Sums taken{};
    std::vector<std::pair<std::weak_ptr<const Price>, Price>> open{};
  };

  void Settle();
  static void Add(Sums& sums, const ItemInfo& part);
  static std::string WordsFor(const Sums& sums);

  const bool* looksAway_ = nullptr;
  std::optional<Bill> bill_;
  std::set<std::string> lost_;  // routes whose last answer was lost
};

}  // namespace game
