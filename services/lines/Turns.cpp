#include "services/lines/Turns.h"

#include "engine/socket/SocketLoop.h"

namespace services {
namespace {

constexpr std::chrono::milliseconds kBreath{10};
constexpr size_t kMostWaiting = 300;

}  // namespace

bool Turns::Add(const std::string& client, std::function<void()> work) {
  Client& asking = clients_.try_emplace(client, Client{.quota = Quota(pace_)}).first->second;
  if (asking.waiting.size() == kMostWaiting) return false;
  if (asking.waiting.empty()) {
    asking.round = std::max(asking.round, round_ - 1);
    asking.since = ++count_;
  }
  asking.waiting.push_back(std::move(work));
  ServeSoon();
  return true;
}

void Turns::ServeSoon() {
  if (std::exchange(servesSoon_, true)) return;
  loop_.Post([this] {
    servesSoon_ = false;
    ServeNext();
  });
}

void Turns::ServeNext() {
  std::erase_if(clients_,
                [](const auto& entry) { return entry.second.waiting.empty() && entry.second.quota.IsWhole(); });
  const auto turn = [](const Client& client) { return std::pair(client.round, client.since); };
  Client* next = nullptr;
  bool somebodyWaits = false;
  for (auto& [name, client] : clients_) {
    if (client.waiting.empty()) continue;
    somebodyWaits = true;
    if (client.quota.Left() >= 1 && (!next || turn(client) < turn(*next))) next = &client;
  }
  if (!next) return somebodyWaits ? loop_.After(kBreath, [this] { ServeSoon(); }) : void();

  next->quota.Use();
  round_ = std::max(round_, next->round++);
  next->since = ++count_;
  const std::function<void()> work = std::move(next->waiting.front());
  next->waiting.pop_front();
  ServeSoon();  // first, as the work may throw, and the others wait
  work();
}

}  // namespace services
