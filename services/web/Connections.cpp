#include "services/web/Connections.h"

#include <fcntl.h>
#include <sys/socket.h>
#include <unistd.h>

namespace services {
namespace {

constexpr size_t kMostThreads = 256;

}  // namespace

void Connections::Serve(std::function<void()> connection) {
  CutOverdue();
  const std::lock_guard lock(mutex_);
  waiting_.push_back(std::move(connection));
  if (waiting_.size() > idle_ && threads_.size() < kMostThreads) threads_.emplace_back([this] { Work(); });
  changed_.notify_one();
}

void Connections::CutOverdue() {
  const std::lock_guard lock(mutex_);
  for (const auto& [thread, asking] : asking_) {
    if (closed_ || asking.due <= std::chrono::steady_clock::now()) shutdown(asking.socket, SHUT_RDWR);
  }
}

void Connections::Close() {
  {
    const std::lock_guard lock(mutex_);
    closed_ = true;
  }
  changed_.notify_all();
  CutOverdue();
  for (std::thread& thread : threads_) thread.join();
}

void Connections::BeginsToAsk(int socket) {
  const std::lock_guard lock(mutex_);
  if (closed_) shutdown(socket, SHUT_RDWR);
  if (asking_.contains(std::this_thread::get_id())) return;
  asking_[std::this_thread::get_id()] = {fcntl(socket, F_DUPFD_CLOEXEC, 0),
                                         std::chrono::steady_clock::now() + patience_};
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
