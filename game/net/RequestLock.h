// RequestLock locks a button, or a whole panel, from a request until the outcome: reply or refusal. If the line is lost
// first, the widget stays locked until the burst after the reconnection is over, because nobody knows the outcome
// before.
//   RequestLock::Send(window["BuyBtn"].Get(), request, [this](const NetMessage& outcome) {
//     if (outcome.OK()) Refresh();
//   });
// The session's handler runs before `then`, so the model is up to date and the player has been told of a refusal.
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

  // Send returns false if nothing was sent: either there is no line, which the player has been told, or the widget is
  // already locked.
  template <class Record>
  static bool Send(Object* widget, const Record& request, const Outcome& then = {}) {
    return Around(
        widget, [&] { request.Request(); }, then);
  }
  // Buy is Send for a request that costs something. The price is set aside until the outcome, so that nothing else can
  // be bought with it.
  template <class Record>
  static bool Buy(Object* widget, std::vector<ItemInfo> price, const Record& request, const Outcome& then = {}) {
    return Send(widget, request, Holding(std::move(price), then));
  }
  static Outcome Holding(std::vector<ItemInfo> price, const Outcome& then = {});
  // Pay is Buy for an order that no button waits for.
  template <class Record>
  static bool Pay(std::vector<ItemInfo> price, const Record& request, const Outcome& then = {}) {
    return ByMessenger([&] { request.Request(); }, Holding(std::move(price), then));
  }

  // Around locks the widget for the first request that `send` makes, in whatever way.
  static bool Around(Object* widget, FunctionRef<void()> send, const Outcome& then = {});
  static bool IsLocked(const Object* widget);

  // NoteSent is called by NetRequest for each request that has been sent.
  static void NoteSent(NetClient& client, const std::string& route, const JsonObject& body);

  void OnNetMessage(const NetMessage& message) override;
  void OnFrame() override;

 private:
  static bool ByMessenger(FunctionRef<void()> send, const Outcome& then);
  void SetLocked(bool locked);
  void Finish(const NetMessage& outcome);

  std::optional<NetMessage> asked_;
  bool isLost_ = false;  // the line was lost before the answer
  std::weak_ptr<NetClient> client_;
  Outcome then_;
};

}  // namespace game
