// The game server: one line for each player, requests handed to the handlers of services/motel, and the passing of
// time. A request either succeeds whole, and is on disk before it is answered, or changes nothing.
#pragma once

#include "services/lines/Connector.h"
#include "services/motel/Routes.h"

namespace services {

class GameServer : public Connector {
 public:
  // `speed` is how many seconds of the game pass in a real one. The game masters are names of accounts.
  GameServer(engine::SocketLoop& loop, Faults& faults, AccountStore& accounts, const Design& design, double speed,
             std::vector<std::string> gameMasters);

  size_t PlayersOnline() const { return online_.size(); }
  void SkipTime(int seconds);
  // Both do nothing for a player who is away.
  void KickUser(const std::string& userID, int reason);
  void PushToUser(const std::string& userID, const std::string& name, const json::object& body);

 private:
  struct Visit {
    Peer* peer = nullptr;
    bool hadBurst = false;
  };

  void SignedIn(Peer& peer, Account& account) override;
  Answer ServeAccount(Account& account, const std::string& route, const json::object& body) override;
  void Left(Peer& peer) override;

  int64_t Now() const;
  void Tick();
  void CatchUp(Account& account);
  void SendPushes(const Player& player);

  engine::SocketLoop& loop_;
  const Design& design_;
  Routes routes_ = AllRoutes();
  std::vector<std::string> gameMasters_;
  std::map<std::string, Visit> online_;

  double speed_;
  std::chrono::steady_clock::time_point started_ = std::chrono::steady_clock::now();
  int64_t timeAtStart_;
  int64_t lastTick_ = 0;
};

}  // namespace services
