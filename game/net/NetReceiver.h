// INetReceiver is a component that takes the servers' messages, once its object has been given to
// NetClient::AddReceiver:
//   void LoginScene::OnNetMessage(const NetMessage& message) {
//     Deliver(this, message, {{"OnGetUserInfo", &LoginScene::OnGetUserInfo}});
//   }
#pragma once

#include "game/net/NetMessage.h"

namespace game {

class INetReceiver {
 public:
  virtual void OnNetMessage(const NetMessage& message) = 0;

 protected:
  ~INetReceiver() = default;

  template <class C>
  struct NamedHandler {
    std::string_view name{};
    void (C::*method)(const NetMessage&) = nullptr;
  };

  // Deliver calls the handler that the message names. It returns false if the list has no such handler.
  template <class C>
  static bool Deliver(C* self, const NetMessage& message,
                      std::initializer_list<NamedHandler<std::type_identity_t<C>>> handlers) {
    for (const auto& handler : handlers) {
      if (handler.name != message.callbackName) continue;
      (self->*handler.method)(message);
      return true;
    }
    return false;
  }
};

}  // namespace game
