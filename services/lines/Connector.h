// The game server and the chat connector: each gives a player one line to the realm. The handshake needs a login token,
// and the token alone says who the peer is: a user id that differs is refused, and the nickname that a client claims is
// never believed.
#pragma once

#include "services/lines/LineServer.h"
#include "services/motel/Realm.h"

namespace services {

class Connector : public LineServer {
 public:
  Connector(engine::SocketLoop& loop, Turns& turns, Site& site, Realm& realm, LineKind kind);

  // Does nothing for a player who is away.
  void KickUser(const std::string& userID, int reason);

 private:
  struct Visit {
    Peer* peer = nullptr;
    bool hadBurst = false;
  };

  Answer Greet(Peer& peer, const json::object& user) override;
  Answer Serve(Peer& peer, const std::string& route, const json::object& body) override;
  void Left(Peer& peer) override;
  Answer LogIn(Peer& peer, const json::object& body);

  Realm& realm_;
  LineKind kind_;
  std::map<std::string, Visit> visits_;
};

}  // namespace services
