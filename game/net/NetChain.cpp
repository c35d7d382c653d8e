#include "game/net/NetChain.h"

#include "game/Common.h"
#include "game/net/NetClient.h"
#include "game/scriptframe/ScriptManager.h"

namespace game {
namespace {

struct ScriptCallback {
  using Function = Action<int, std::string, std::string>;  // the client's type, the handler's name, the reply
  Function call;
};

}  // namespace

void NetChain::SetCallback(const script::Value& function) {
  HOOK(&NetChain::SetCallback, function);
  ClearCallback();
  if (function.Is<ScriptCallback::Function>())
    PerWorld<ScriptCallback>().call = function.As<ScriptCallback::Function>();
  else
    Log::Error("NetChain SetCallback Error!");
}

void NetChain::ClearCallback() {
  HOOK(&NetChain::ClearCallback);
  PerWorld<ScriptCallback>().call = nullptr;
}

void NetChain::BindPush(const std::string& push, const std::string& back, NetClientType type) {
  HOOK(&NetChain::BindPush, push, back, type);
  NetClient::GetInstance(type).On(push, std::string(header) + back);
}

bool NetChain::Request(const std::string& route, const std::string& json, const std::string& back, NetClientType type) {
  HOOK(&NetChain::Request, route, json, back, type);
  const JsonObject body = JsonObject::Parse(json);
  return NetClient::GetInstance(type).Request(route, body, std::string(header) + back);
}

void NetChain::Response(NetClientType type, const std::string& back, const NetMessage& message) {
  HOOK(&NetChain::Response, type, back, message);
  if (auto call = PerWorld<ScriptCallback>().call)
    call(static_cast<int>(type), back.substr(header.size()), message.response.ToString());
}

void Player_Connect_Success::Execute(INotice& notice) {
  HOOK(&Player_Connect_Success::Execute, this, notice);
  scriptframe::ScriptManager::Instance().SafeDoString("NetChain:Startup()");
}

void Player_Login_Success::Execute(INotice& notice) {
  HOOK(&Player_Login_Success::Execute, this, notice);
}

TYPES(NetChain, Player_Connect_Success, Player_Login_Success);

}  // namespace game
