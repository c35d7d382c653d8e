// Connector is the game server or the chat server: each gives a player one line to the realm. The handshake needs a
// login token, which alone says whose line it is: a differing user id is refused, and a nickname that the client claims
// is ignored.
#pragma once

#include "services/lines/LineServer.h"
#include "services/motel/Realm.h"

namespace services {

class Connector : public LineServer {
 public:
  Connector(engine::SocketLoop& loop, Turns& turns, Site& site, Realm& realm, LineKind kind);

  // KickUser does nothing for a player who is not connected.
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
