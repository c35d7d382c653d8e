// The web server's connections. Each has a thread of its own, so that a slow client delays nobody else, and only so
// long to deliver its request, and to take each piece of the answer. When all threads are taken, a newcomer gets that
// of the client who has not moved on for the longest, among those of the address that keeps the most.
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

  // For the thread that accepts.
  void Serve(std::function<void()> connection);
  void CutTheSlow();
  // Cuts those that wait for their clients, and lets the others finish their answers.
  void Close();

  // For a connection's own thread. We wait for the client until he has asked, and again while he takes each piece of
  // the answer; in between he waits for us.
  void BeginsToAsk(int socket);
  void HasAsked();
  void TakesAPiece();

 private:
  using Clock = std::chrono::steady_clock;

  struct Client {
    int socket = -1;  // a duplicate, so that its number cannot come to mean another client
    std::string address{};
    std::optional<Clock::time_point> due{};  // when our patience ends; none while he waits for us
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
