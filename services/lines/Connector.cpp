#include "services/lines/Connector.h"

namespace services {

Answer Connector::Greet(Peer& peer, const json::object& user) {
  const Account* account = accounts_.FindByToken(TextAt(user, "token"));
  if (!account || account->userID != TextAt(user, "userID")) return Code::BadToken;
  peer.userID = account->userID;
  return Code::Ok;
}

Answer Connector::Serve(Peer& peer, const std::string& route, const json::object& body) {
  Account& account = *accounts_.Find(peer.userID);
  if (route != "connector.loginHandler.login") {
    return peer.signedIn ? ServeAccount(account, route, body) : Code::NotSignedIn;
  }
  if (TextAt(body, "userID") != peer.userID) return Code::BadToken;
  if (body.contains("token") && accounts_.FindByToken(TextAt(body, "token")) != &account) return Code::BadToken;
  if (!peer.signedIn) SignedIn(peer, account);
  peer.signedIn = true;
  return Code::Ok;
}

}  // namespace services
