// Connections gives each connection of the web server a thread of its own, so that a slow client delays no other. A
// client has a limited time to deliver its request, and to take each piece of the answer. When all threads are taken, a
// new client replaces one that has been slow for the longest, among those of the address with the most connections.
#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

namespace services {

class Connections {
 public:
  explicit Connections(std::chrono::milliseconds patience) : patience_(patience) {}

  // Serve is for the thread that accepts connections.
  void Serve(std::function<void()> connection);
  void CutTheSlow();
  // Close cuts the connections that wait for their clients, and lets the others finish their answers.
  void Close();

  // These three are for a connection's own thread. The client's time runs from BeginsToAsk to HasAsked, and again from
  // each TakesAPiece; in between, the client waits for the server.
  void BeginsToAsk(int socket);
  void HasAsked();
  void TakesAPiece();

 private:
  using Clock = std::chrono::steady_clock;

  struct Client {
    int socket = -1;  // a duplicate, so that its number cannot come to mean another client
    std::string address{};
    std::optional<Clock::time_point> due{};  // when the client's time ends; none while it waits for the server
    bool isCut = false;
  };

  static void Cut(Client& client);
  void MakeRoom();
  void Forget();
  void Work();

  std::chrono::milliseconds patience_;
  std::mutex mutex_;
  std::condition_variable changed_;
  std::deque<std::function<void()>> waiting_;
  std::vector<std::thread> threads_;
  std::map<std::thread::id, Client> clients_;
  size_t idle_ = 0;
  bool closed_ = false;
};

}  // namespace services
