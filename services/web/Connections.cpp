#include "services/web/Connections.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/socket/SocketLoop.h"

namespace services {
namespace {

constexpr size_t kMostThreads = 128;  // a client who is asking takes two descriptors

std::string AddressOf(int socket) {
  sockaddr_in peer{};
  socklen_t size = sizeof peer;
  char text[INET_ADDRSTRLEN] = "";
  if (getpeername(socket, reinterpret_cast<sockaddr*>(&peer), &size) == 0)
    inet_ntop(AF_INET, &peer.sin_addr, text, sizeof text);
  return text;
}

}  // namespace

void Connections::Serve(std::function<void()> connection) {
  {
    const std::lock_guard lock(mutex_);
    waiting_.push_back(std::move(connection));
    if (waiting_.size() > idle_ && threads_.size() < kMostThreads) threads_.emplace_back([this] { Work(); });
  }
  changed_.notify_one();
  CutTheSlow();
}

void Connections::Cut(Asking& client) {
  client.isCut = true;
  shutdown(client.socket, SHUT_RDWR);
}

void Connections::MakeRoom() {
  std::map<std::string, int> kept;
  for (const auto& [thread, asking] : asking_)
    if (!asking.isCut) ++kept[asking.address];
  Asking* longest = nullptr;
  const auto rank = [&](const Asking& asking) { return std::pair(-kept[asking.address], asking.due); };
  for (auto& [thread, asking] : asking_)
    if (!asking.isCut && (!longest || rank(asking) < rank(*longest))) longest = &asking;
  if (longest) Cut(*longest);
}

void Connections::CutTheSlow() {
  const std::lock_guard lock(mutex_);
  for (auto& [thread, asking] : asking_)
    if (closed_ || asking.due <= std::chrono::steady_clock::now()) Cut(asking);
  if (waiting_.size() > idle_ && threads_.size() == kMostThreads) MakeRoom();
}

void Connections::Close() {
  {
    const std::lock_guard lock(mutex_);
    closed_ = true;
  }
  changed_.notify_all();
  CutTheSlow();
  for (std::thread& thread : threads_) thread.join();
}

void Connections::BeginsToAsk(int socket) {
  const std::lock_guard lock(mutex_);
  if (asking_.contains(std::this_thread::get_id())) return;
  const int copy = fcntl(socket, F_DUPFD_CLOEXEC, 0);
  if (closed_ || copy < 0 || engine::IsKeptForFiles(copy)) shutdown(socket, SHUT_RDWR);
  asking_[std::this_thread::get_id()] = {
      .socket = copy, .address = AddressOf(socket), .due = std::chrono::steady_clock::now() + patience_};
}

void Connections::HasAsked() {
  const std::lock_guard lock(mutex_);
  if (const auto entry = asking_.extract(std::this_thread::get_id())) close(entry.mapped().socket);
}

void Connections::Work() {
  for (std::unique_lock lock(mutex_);; lock.lock()) {
    ++idle_;
    changed_.wait(lock, [this] { return closed_ || !waiting_.empty(); });
    --idle_;
    if (waiting_.empty()) return;
    const std::function<void()> connection = std::move(waiting_.front());
    waiting_.pop_front();
    lock.unlock();
    connection();
    HasAsked();
  }
}

}  // namespace services
