// What both ends of a line to the relay know. Its messages travel in the frames of engine/socket: requests and replies,
// pushes for what happens in the room, and events, which are pushes without a name. An event's id is its code and its
// body is whatever the sender put in.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/core/Type.h"

namespace engine {

struct RelayWire {
  // Requests of the client.
  static constexpr const char *kJoinAny = "JoinAny", *kCreate = "Create", *kRejoin = "Rejoin", *kLeave = "Leave",
                              *kPing = "Ping";
  // Pushes. The client only sends the first one.
  static constexpr const char *kProperties = "Properties", *kEntered = "Entered", *kGone = "Gone",
                              *kRoomProperties = "RoomProperties";

  // What a reply can say under "code".
  static constexpr int kOk = 200, kRefused = 400, kNoToken = 401, kNoSuchRoom = 404, kRoomIsFull = 409, kFull = 503;
};

// Why a connection ended or never came about.
enum class RelayCause {
  None,
  Unreachable = 1022,
  LineLost = 1039,
  Silence = 1040,
  Refused = 1041,
  ServerUserLimit = 1042
};
ENUM(RelayCause, None, Unreachable, LineLost, Silence, Refused, ServerUserLimit)

// The content of an event that is sent often: short values under the keys 0 to 255. Reading drops what is damaged.
using RelayTable = std::map<uint8_t, std::string>;
std::string WriteRelayTable(const RelayTable &table);
RelayTable ReadRelayTable(std::string_view bytes);

}  // namespace engine
