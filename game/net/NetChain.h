// NetChain is the bridge by which scripts send requests and bind pushes. All answers come to one callback, as text.
#pragma once

#include "engine/script/Value.h"
#include "game/framework/Commands.h"
#include "game/net/NetMessage.h"

namespace game {

class NetChain : public Hookable {
 public:
  // `header` marks the names of the scripts' handlers on their way through NetClient.
  static constexpr std::string_view header = "Lua.";

  // `function` takes the client's type, the handler's name and the reply, which holds its "code".
  static void SetCallback(const script::Value& function);
  static void ClearCallback();
  // The binding ends with the present line.
  static void BindPush(const std::string& push, const std::string& back, NetClientType type);
  // Request returns false while there is no line. It throws if `json` is no JSON object.
  static bool Request(const std::string& route, const std::string& json, const std::string& back, NetClientType type);
  static void Response(NetClientType type, const std::string& back, const NetMessage& message);

  FIELDS(NetChain)
};

// Two commands that only scripts register and send.
class Player_Connect_Success : public SingleCmd {
 public:
  void Execute(INotice& notice) override;
  FIELDS(Player_Connect_Success)
};

class Player_Login_Success : public SingleCmd {
 public:
  void Execute(INotice& notice) override;
  FIELDS(Player_Login_Success)
};

}  // namespace game
