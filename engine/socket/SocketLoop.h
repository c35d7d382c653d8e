// A thread that runs TCP lines and timers. Lines and all callbacks live on that thread; other threads reach it through
// Post and Call.
#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>

#include "engine/socket/Frame.h"

namespace engine {

struct LineTimes {
  std::chrono::milliseconds heartbeat{5000};
  std::chrono::milliseconds silence{15000};  // also the limit for connecting
};

enum class LineEnd { ClosedByPeer, Silence, Error };

// One connection. It sends and swallows the heartbeats itself, and lives until it ends or is closed.
class Line {
 public:
  virtual ~Line() = default;
  virtual void Send(const Frame& frame) = 0;
  // Sends what is queued, then closes. No callback follows.
  virtual void Close() = 0;
  // Whose it is: the IP address at its other end. Empty once it has ended.
  virtual std::string Address() const = 0;

  std::function<void()> opened;
  std::function<void(Frame)> received;
  std::function<void(LineEnd, const std::string& reason)> ended;  // at most once
};

// However many clients come, sockets leave the process's last descriptors to its files: the system gives out the lowest
// number that is free.
bool IsKeptForFiles(int descriptor);

class SocketLoop {
 public:
  explicit SocketLoop(LineTimes times = {});
  ~SocketLoop();

  // Ends the thread: no callback runs afterwards. Not from the loop's own thread.
  void Stop();

  void Post(std::function<void()> work);
  void After(std::chrono::milliseconds delay, std::function<void()> work);
  // Runs the work on the loop's thread and waits for it; what it throws is thrown here.
  void Call(const std::function<void()>& work);

  // Listens on the loopback address and returns the port: the preferred one if it is free, else any that is.
  // `accepted` sets the line's callbacks.
  int Listen(std::function<void(std::shared_ptr<Line>)> accepted, int preferredPort = 0);
  // On the loop's thread only. The caller sets the callbacks at once.
  std::shared_ptr<Line> Connect(const std::string& host, int port);

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
