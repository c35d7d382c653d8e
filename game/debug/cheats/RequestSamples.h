// Two requests that try the mapping of records to JSON against a server, which returns what it gets.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/net/NetRequest.h"

namespace game {

// ItemNetAddRequestSample sends a list of records beside the keys of its own fields.
struct ItemNetAddRequestSample : NetRequest {
  static constexpr Route kRoute{"logic.testHandler.testMessageType", "UpdateItems"};
  std::vector<ItemNet> addItems;

  bool Request() const;
  FIELDS(ItemNetAddRequestSample, addItems)
};

// NetTemp sends a sample when its scene starts.
class NetTemp : public Component {
 public:
  FIELDS(NetTemp)

  void OnStarted() override;
};

}  // namespace game
