// SocketLoop is a thread that runs TCP lines and timers. Lines and all callbacks live on that thread; other threads
// reach it through Post and Call.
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

// A Line is one connection. It sends the heartbeats, does not pass on those that it receives, and lives until
// it ends or is closed.
class Line {
 public:
  virtual ~Line() = default;
  virtual void Send(const Frame& frame) = 0;
  // Close sends what is queued, then closes the line. No callback follows.
  virtual void Close() = 0;
  // Address returns the IP address at the other end. It is empty once the line has ended.
  virtual std::string Address() const = 0;

  std::function<void()> opened;
  std::function<void(Frame)> received;
  std::function<void(LineEnd, const std::string& reason)> ended;  // at most once
};

// IsKeptForFiles tells whether a socket has got one of the process's last descriptors, which are kept for files however
// many clients come. The system gives out the lowest number that is free.
bool IsKeptForFiles(int descriptor);

class SocketLoop {
 public:
  explicit SocketLoop(LineTimes times = {});
  ~SocketLoop();

  // Stop ends the thread: no callback runs afterwards. Do not call it from the loop's own thread.
  void Stop();

  void Post(std::function<void()> work);
  void After(std::chrono::milliseconds delay, std::function<void()> work);
  // Call runs the work on the loop's thread and waits for it. An exception of the work is thrown here.
  void Call(const std::function<void()>& work);

  // Listen accepts lines on the loopback address and returns the port: the preferred one if it is free, else any free
  // one. `accepted` sets the line's callbacks.
  int Listen(std::function<void(std::shared_ptr<Line>)> accepted, int preferredPort = 0);
  // Call Connect on the loop's thread only, and set the line's callbacks at once.
  std::shared_ptr<Line> Connect(const std::string& host, int port);

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
