#include "services/lines/GameServer.h"

#include <climits>
#include <ctime>

#include "services/motel/DayClock.h"
#include "services/motel/Jobs.h"

namespace services {
namespace {

constexpr std::chrono::milliseconds kTick{50};
constexpr int64_t kSaveEvery = 60;  // seconds of the day clock that a kill may cost

}  // namespace

GameServer::GameServer(engine::SocketLoop& loop, Faults& faults, AccountStore& accounts, const Design& design,
                       double speed, std::vector<std::string> gameMasters)
    : Connector(loop, faults, "connector", accounts),
      loop_(loop),
      design_(design),
      gameMasters_(std::move(gameMasters)),
      speed_(speed),
      timeAtStart_(std::time(nullptr)) {
  loop_.After(kTick, [this] { Tick(); });
}

void GameServer::SkipTime(int seconds) {
  timeAtStart_ += seconds;
  for (const auto& entry : online_) CatchUp(*accounts_.Find(entry.first));
}

void GameServer::KickUser(const std::string& userID, int reason) {
  if (const auto found = online_.find(userID); found != online_.end()) Kick(*found->second.peer, reason);
}

void GameServer::PushToUser(const std::string& userID, const std::string& name, const json::object& body) {
  if (const auto found = online_.find(userID); found != online_.end()) Push(*found->second.peer, name, body);
}

void GameServer::SignedIn(Peer& peer, Account& account) {
  KickUser(account.userID, static_cast<int>(Code::SignedInElsewhere));
  CatchUp(account);
  online_[account.userID] = {&peer};
}

Answer GameServer::ServeAccount(Account& account, const std::string& route, const json::object& body) {
  const bool gameMaster = std::find(gameMasters_.begin(), gameMasters_.end(), account.name) != gameMasters_.end();
  if (route.starts_with("gm.") && !gameMaster) return Code::NoRight;
  const Routes::Handler* handler = routes_.Find(route);
  if (!handler) return Code::UnknownRoute;

  // The login burst repeats the ends of jobs. A client that talks on after it has heard them.
  bool& hadBurst = online_.at(account.userID).hadBurst;
  if (route == kUserInfoRoute) {
    hadBurst = true;
  } else if (hadBurst) {
    account.endedJobs.clear();
  }
  CatchUp(account);

  Account draft = account;
  Player player(draft, design_, accounts_);
  Answer answer = (*handler)(player, body);
  if (answer.code != Code::Ok) return answer;
  if (draft != account) accounts_.Replace(draft);
  SendPushes(player);
  return answer;
}

void GameServer::Left(Peer& peer) {
  if (!peer.signedIn) return;
  online_.erase(peer.userID);
  accounts_.Save(*accounts_.Find(peer.userID));
}

int64_t GameServer::Now() const {
  const std::chrono::duration<double> running = std::chrono::steady_clock::now() - started_;
  return timeAtStart_ + static_cast<int64_t>(running.count() * speed_);
}

void GameServer::Tick() {
  loop_.After(kTick, [this] { Tick(); });
  const int64_t now = Now();
  if (std::exchange(lastTick_, now) != now) SkipTime(0);
}

// Jobs go on while the player is away; the day waits for him.
void GameServer::CatchUp(Account& account) {
  const int64_t now = Now();
  const int64_t before = std::exchange(account.clock, now);
  const int seconds = static_cast<int>(std::clamp<int64_t>(now - before, 0, INT_MAX));
  if (seconds == 0) return;

  Player player(account, design_, accounts_);
  AdvanceJobs(player, seconds);
  if (online_.contains(account.userID)) AdvanceDay(player, seconds);
  if (!player.pushes.empty() || now / kSaveEvery != before / kSaveEvery) accounts_.Save(account);
  SendPushes(player);
}

void GameServer::SendPushes(const Player& player) {
  for (const auto& [name, body] : player.pushes) PushToUser(player.account.userID, name, body);
}

}  // namespace services
