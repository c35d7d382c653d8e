/*
 * Runs queued connections on a growing set of threads and shuts the sockets of clients that
 * overrun their time. Serve queues a connection, a thread in Work takes it, and the connection
 * reports its progress through BeginsToAsk, HasAsked and TakesAPiece, which find their client by
 * the id of the calling thread. CutTheSlow compares those deadlines with the clock. One mutex
 * guards the shared state, and is released while a connection runs.
 */
#include "services/web/Connections.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/socket/SocketLoop.h"

namespace services {
namespace {

constexpr size_t kMostThreads = 128;  // a client takes two descriptors, and a third for a file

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
    // An idle thread counts until it has really woken, so the queue is compared with the idle
    // ones. With one idle and two waiting, a second thread is started.
    if (waiting_.size() > idle_ && threads_.size() < kMostThreads) threads_.emplace_back([this] { Work(); });
  }
  changed_.notify_one();
  CutTheSlow();
}

void Connections::Cut(Client& client) {
  client.isCut = true;
  // This ends the blocked reads and writes of the client's thread, which then returns to Work,
  // where Forget closes the duplicate.
  shutdown(client.socket, SHUT_RDWR);
}

void Connections::MakeRoom() {
  std::map<std::string, int> kept;
  for (const auto& [thread, client] : clients_)
    if (!client.isCut) ++kept[client.address];
  Client* slowest = nullptr;
  // The lowest rank goes first: three open connections give -3, which comes before -1, and among
  // equals the earliest deadline decides.
  const auto rank = [&](const Client& client) { return std::pair(-kept[client.address], client.due); };
  for (auto& [thread, client] : clients_)
    if (client.due && !client.isCut && (!slowest || rank(client) < rank(*slowest))) slowest = &client;
  if (slowest) Cut(*slowest);
}

void Connections::CutTheSlow() {
  const std::lock_guard lock(mutex_);
  for (auto& [thread, client] : clients_)
    if (client.due && (closed_ || *client.due <= Clock::now())) Cut(client);
  if (waiting_.size() > idle_ && threads_.size() == kMostThreads) MakeRoom();
}

void Connections::Close() {
  {
    const std::lock_guard lock(mutex_);
    closed_ = true;
  }
  changed_.notify_all();
  CutTheSlow();
  // The workers need the mutex to finish, so it is not held here, and Serve must not run any more.
  for (std::thread& thread : threads_) thread.join();
}

void Connections::BeginsToAsk(int socket) {
  const std::lock_guard lock(mutex_);
  // A further handshake on the same connection does not extend the client's time.
  if (clients_.contains(std::this_thread::get_id())) return;
  const int copy = fcntl(socket, F_DUPFD_CLOEXEC, 0);
  if (closed_ || copy < 0 || engine::IsKeptForFiles(copy)) shutdown(socket, SHUT_RDWR);
  clients_[std::this_thread::get_id()] = {
      .socket = copy, .address = AddressOf(socket), .due = Clock::now() + patience_};
}

void Connections::HasAsked() {
  const std::lock_guard lock(mutex_);
  clients_[std::this_thread::get_id()].due.reset();
}

void Connections::TakesAPiece() {
  const std::lock_guard lock(mutex_);
  clients_[std::this_thread::get_id()].due = Clock::now() + patience_;
}

void Connections::Forget() {
  const std::lock_guard lock(mutex_);
  if (const auto entry = clients_.extract(std::this_thread::get_id())) close(entry.mapped().socket);
}

void Connections::Work() {
  for (std::unique_lock lock(mutex_);; lock.lock()) {
    ++idle_;
    changed_.wait(lock, [this] { return closed_ || !waiting_.empty(); });
    --idle_;
    // After Close, the threads still empty the queue before they end.
    if (waiting_.empty()) return;
    const std::function<void()> connection = std::move(waiting_.front());
    waiting_.pop_front();
    lock.unlock();
    connection();
    Forget();
  }
}

}  // namespace services
