#include "services/lines/Turns.h"

#include <utility>

#include "engine/socket/SocketLoop.h"

namespace services {
namespace {

constexpr std::chrono::milliseconds kBreath{10};
constexpr size_t kMostWaiting = 300;

}  // namespace

bool Turns::Add(const std::string& client, std::function<void()> work) {
  Client& asking = clients_.try_emplace(client, Client{.quota = Quota(pace_)}).first->second;
  if (asking.waiting.size() == kMostWaiting) return false;
  asking.waiting.push_back(std::move(work));
  if (asking.waiting.size() > 1) return true;
  if (asking.quota.IsWhole()) asking.round = 0;  // a client with a full quota comes first
  asking.round = std::max(asking.round, round_ - 1);
  asking.since = ++count_;
  LineUp(asking);
  return true;
}

void Turns::LineUp(Client& client) {
  if (client.quota.Left() >= 1) {
    ready_.insert(&client);
    return ServeSoon();
  }
  if (tired_.empty()) loop_.After(kBreath, [this] { WakeTheTired(); });
  tired_.push_back(&client);
}

void Turns::WakeTheTired() {
  for (Client* client : std::exchange(tired_, {})) LineUp(*client);
}

void Turns::ServeSoon() {
  if (std::exchange(servesSoon_, true)) return;
  loop_.Post([this] {
    servesSoon_ = false;
    ServeNext();
  });
}

void Turns::ServeNext() {
  if (clients_.size() >= nextLook_) {  // a search at every turn would slow all clients down
    std::erase_if(clients_,
                  [](const auto& entry) { return entry.second.waiting.empty() && entry.second.quota.IsWhole(); });
    nextLook_ = 2 * clients_.size() + 8;
  }
  if (ready_.empty()) return;
  Client& next = **ready_.begin();
  ready_.erase(ready_.begin());
  next.quota.Use();
  round_ = std::max(round_, next.round++);
  next.since = ++count_;
  const std::function<void()> work = std::move(next.waiting.front());
  next.waiting.pop_front();
  if (!next.waiting.empty()) LineUp(next);
  if (!ready_.empty()) ServeSoon();  // before `work`, which may throw
  work();
}

}  // namespace services
