#include "services/lines/Connector.h"

#include "services/motel/Feature.h"

namespace services {

Connector::Connector(engine::SocketLoop& loop, Turns& turns, Site& site, Realm& realm, LineKind kind)
    : LineServer(loop, turns, site, kind == LineKind::Game ? "connector" : "connector_chat"),
      realm_(realm),
      kind_(kind) {}

void Connector::KickUser(const std::string& userID, int reason) {
  if (const auto found = visits_.find(userID); found != visits_.end()) Kick(*found->second.peer, reason);
}

Answer Connector::Greet(Peer& peer, const json::object& user) {
  const Account* account = realm_.accounts.FindByToken(TextAt(user, "token"));
  if (!account || account->userID != TextAt(user, "userID")) return Code::BadToken;
  peer.userID = account->userID;
  return Code::Ok;
}

Answer Connector::Serve(Peer& peer, const std::string& route, const json::object& body) {
  if (route == "connector.loginHandler.login") return LogIn(peer, body);
  if (!peer.signedIn) return Code::NotSignedIn;
  // The chat line need not take a new nickname over: both lines read the same account.
  if (kind_ == LineKind::Chat && route == "connector.loginHandler.update") return Code::Ok;

  bool& hadBurst = visits_.at(peer.userID).hadBurst;
  if (kind_ == LineKind::Game && route == kUserInfoRoute)
    hadBurst = true;
  else if (hadBurst)
    realm_.ForgetEndedTimers(peer.userID);

  realm_.CatchUp(peer.userID);
  PushAheadOfAnswer(peer);  // otherwise their older totals would overwrite the answer's
  return realm_.Serve({peer.userID, kind_}, route, body);
}

void Connector::Left(Peer& peer) {
  if (!peer.signedIn) return;
  visits_.erase(peer.userID);
  realm_.Leave({peer.userID, kind_});
}

Answer Connector::LogIn(Peer& peer, const json::object& body) {
  if (TextAt(body, "userID") != peer.userID) return Code::BadToken;
  const Account* account = realm_.accounts.Find(peer.userID);
  if (body.contains("token") && realm_.accounts.FindByToken(TextAt(body, "token")) != account) return Code::BadToken;
  if (peer.signedIn) return Code::Ok;

  KickUser(peer.userID, static_cast<int>(Code::SignedInElsewhere));
  realm_.Arrive({peer.userID, kind_},
                [this, &peer](const std::string& name, const json::object& push) { Push(peer, name, push); });
  visits_[peer.userID] = {&peer};
  peer.signedIn = true;
  return Code::Ok;
}

}  // namespace services
