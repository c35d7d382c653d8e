// Locks a button, or a whole panel, from a request until that request's outcome: reply or refusal. If the line is lost
// first, nobody knows the outcome until the server has told of everything anew, so it stays locked until then.
//   RequestLock::Send(window["BuyBtn"].Get(), request, [this](const NetMessage& outcome) { if (outcome.OK()) Refresh();
//   });
// The session's handler has run by then, so the model is up to date and a refusal has been told.
#pragma once

#include "engine/core/FunctionRef.h"
#include "game/Common.h"
#include "game/data/depot/Stock.h"
#include "game/net/NetReceiver.h"

namespace game {

class NetClient;

class RequestLock : public Component, public INetReceiver {
 public:
  using Outcome = Action<const NetMessage&>;
  FIELDS(RequestLock)

  // False if nothing was sent: there is no line, which the player has been told, or the widget is locked already.
  template <class Record>
  static bool Send(Object* widget, const Record& request, const Outcome& then = {}) {
    return Around(
        widget, [&] { request.Request(); }, then);
  }
  // The same for what costs something. Until the outcome, nothing else is offered for that price.
  template <class Record>
  static bool Buy(Object* widget, std::vector<ItemInfo> price, const Record& request, const Outcome& then = {}) {
    return Send(widget, request, Holding(std::move(price), then));
  }
  static Outcome Holding(std::vector<ItemInfo> price, const Outcome& then = {});
  // The same for an order that no button waits for.
  template <class Record>
  static bool Pay(std::vector<ItemInfo> price, const Record& request, const Outcome& then = {}) {
    return ByMessenger([&] { request.Request(); }, Holding(std::move(price), then));
  }

  // The same for the first request that `send` makes, in whatever way.
  static bool Around(Object* widget, FunctionRef<void()> send, const Outcome& then = {});
  static bool IsLocked(const Object* widget);

  // From NetRequest, for each request that has left.
  static void NoteSent(NetClient& client, const std::string& route, const JsonObject& body);

  void OnNetMessage(const NetMessage& message) override;
  void OnFrame() override;

 private:
  static bool ByMessenger(FunctionRef<void()> send, const Outcome& then);
  void SetLocked(bool locked);
  void Finish(const NetMessage& outcome);

  std::optional<NetMessage> asked_;
  bool isLost_ = false;  // with the line
  std::weak_ptr<NetClient> client_;
  Outcome then_;
};

}  // namespace game
