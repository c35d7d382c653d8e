// A server whose handshake needs a login token. The token alone says who the peer is: a user id that differs is
// refused, and the nickname that a client claims is never believed.
#pragma once

#include "services/accounts/AccountStore.h"
#include "services/lines/LineServer.h"

namespace services {

class Connector : public LineServer {
 protected:
  Connector(engine::SocketLoop& loop, Faults& faults, std::string type, AccountStore& accounts)
      : LineServer(loop, faults, std::move(type)), accounts_(accounts) {}

  virtual void SignedIn(Peer&, Account&) {}
  virtual Answer ServeAccount(Account& account, const std::string& route, const json::object& body) = 0;

  AccountStore& accounts_;

 private:
  Answer Greet(Peer& peer, const json::object& user) final;
  Answer Serve(Peer& peer, const std::string& route, const json::object& body) final;
};

// The chat connector. It signs players in; it has no channels yet.
class ChatServer : public Connector {
 public:
  ChatServer(engine::SocketLoop& loop, Faults& faults, AccountStore& accounts)
      : Connector(loop, faults, "connector_chat", accounts) {}

 private:
  Answer ServeAccount(Account&, const std::string& route, const json::object&) override {
    // A new nickname needs no taking over: both servers read the same account.
    return route == "connector.loginHandler.update" ? Code::Ok : Code::UnknownRoute;
  }
};

}  // namespace services
