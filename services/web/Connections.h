// The web server's connections. Each has a thread of its own, so that a slow client delays nobody else, and only so
// long to deliver its request. When all threads are taken, a newcomer gets that of the client who has been asking the
// longest, among those of the address that keeps the most.
#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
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
  // Cuts those that are still asking, and waits for the others.
  void Close();

  // For a connection's own thread: its patience runs between these two.
  void BeginsToAsk(int socket);
  void HasAsked();

 private:
  struct Asking {
    int socket = -1;  // a duplicate, so that its number cannot come to mean another client
    std::string address{};
    std::chrono::steady_clock::time_point due{};
    bool isCut = false;
  };

  static void Cut(Asking& client);
  void MakeRoom();
  void Work();

  std::chrono::milliseconds patience_;
  std::mutex mutex_;
  std::condition_variable changed_;
  std::deque<std::function<void()>> waiting_;
  std::vector<std::thread> threads_;
  std::map<std::thread::id, Asking> asking_;
  size_t idle_ = 0;
  bool closed_ = false;
};

}  // namespace services
