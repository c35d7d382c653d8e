// A request and a reply with one field of every kind, for trying out the mapping to JSON against a server. The game
// itself does not send them.
#pragma once

#include "game/data/json/ListKV.h"
#include "game/net/NetRequest.h"

namespace game {

struct NetMessageSampleResponse {
  int nameInt = 0;
  float nameFloat = 0;
  std::optional<std::string> nameString{};
  std::optional<std::vector<std::string>> nameListString{};
  std::optional<std::vector<ListKV<int>>> nameListIntString{};
  std::optional<std::vector<ListKV<std::string>>> nameListStringString{};
  FIELDS(NetMessageSampleResponse, nameInt, nameFloat, nameString, nameListString, nameListIntString,
         nameListStringString)
};

// The server answers with the fields of the request.
struct NetMessageSampleRequest : NetRequest, NetMessageSampleResponse {
  static constexpr Route kRoute{"logic.testHandler.testMessageType", "NetMessageSample"};

  bool Request() const;
  FIELDS(NetMessageSampleRequest)
};

}  // namespace game
