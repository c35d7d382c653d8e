// NetMessage_Record_List is a session's traffic as "net_virtual.json" keeps it. Tokens are masked, so that testers can
// pass a recording on.
#pragma once

#include "game/net/NetMessage.h"

namespace game {

struct NetMessage_Record {
  NetClientType clientType = NetClientType::GameServer;
  std::string callbackName{};
  int code = 0;
  std::string response{};  // JSON text
  std::string route{};     // empty for a push or the handshake
  std::string message{};   // the request as JSON text, or "null"
  float time = 0;          // seconds since the recording began

  // The text of a body without its secrets. Recordings store it, and the replay compares requests by it.
  static std::string MaskedText(const JsonObject& body);

  void Write(const NetMessage& from);
  NetMessage Read() const;
  std::string WriteToJson(const NetMessage& from);
  static NetMessage ReadFromJson(const std::string& json);

  FIELDS(NetMessage_Record, clientType, callbackName, code, response, route, message, time)
};

struct NetMessage_Record_List {
  std::vector<NetMessage_Record> push{};   // pushes and the handshake
  std::vector<NetMessage_Record> quest{};  // replies

  void Record(NetMessage_Record record);
  void Save() const;
  // Load reads "net_virtual.json". It returns nothing, and logs it, if there is no such file.
  static std::optional<NetMessage_Record_List> Load();

  FIELDS(NetMessage_Record_List, push, quest)
};

}  // namespace game
