// NetClient_Virtual is a client of the game server without a socket, which plays a recording back. Pushes come at their
// recorded times. Before each reply, the clock waits until the game has made the very request that the reply answered.
#pragma once

#include "game/net/NetClient.h"
#include "game/net/replay/NetMessage_Record.h"

namespace game {

class NetClient_Virtual : public NetClient {
 public:
  class InternalBehaviour : public Component {
   public:
    void Ask(NetMessage_Record request) { asked_.push_back(std::move(request)); }

    void OnCreated() override;
    void OnFrame() override;

    std::function<void(NetMessage)> enqueue;
    float time = 0, time_scale = 1;

    FIELDS(InternalBehaviour, time, time_scale)

   private:
    float UpperLimit() const;
    void DeliverDuePushes();

    std::deque<NetMessage_Record> pushes_, replies_;  // not yet delivered
    std::deque<NetMessage_Record> asked_;             // the game's requests that have not been looked at yet
  };

  // ReplaceNet puts a new NetClient_Virtual in the place of the game server's client.
  static void ReplaceNet();

  NetClient_Virtual();

  bool Request(const std::string& route, const JsonObject& message, const std::string& callbackName) override;
  void On(const std::string& eventName, const std::string& callbackName) override;
  void Disconnect() override;

  FIELDS(NetClient_Virtual)

 private:
  Ref<InternalBehaviour> player_;
};

}  // namespace game
