// RelayWire is what both ends of a line to the relay know. The relay's messages travel in the frames of engine/socket:
// requests and replies, pushes for what happens in the room, and events, which are pushes without a name. An event's id
// is its code, and its body is what the sender has put in.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/core/Type.h"

namespace engine {

struct RelayWire {
  // Requests of the client:
  static constexpr const char *kJoinAny = "JoinAny", *kCreate = "Create", *kRejoin = "Rejoin", *kLeave = "Leave",
                              *kPing = "Ping";
  // Pushes, of which the client only sends the first one:
  static constexpr const char *kProperties = "Properties", *kEntered = "Entered", *kGone = "Gone",
                              *kRoomProperties = "RoomProperties";

  // Values of "code" in a reply:
  static constexpr int kOk = 200, kRefused = 400, kNoToken = 401, kNoSuchRoom = 404, kRoomIsFull = 409, kFull = 503;
};

// RelayCause tells why a connection ended or never came about.
enum class RelayCause {
  None,
  Unreachable = 1022,
  LineLost = 1039,
  Silence = 1040,
  Refused = 1041,
  ServerUserLimit = 1042
};
ENUM(RelayCause, None, Unreachable, LineLost, Silence, Refused, ServerUserLimit)

// A RelayTable is the content of an event that is sent often: short values under the keys 0 to 255. Reading drops
// damaged ones.
using RelayTable = std::map<uint8_t, std::string>;
std::string WriteRelayTable(const RelayTable &table);
RelayTable ReadRelayTable(std::string_view bytes);

}  // namespace engine
