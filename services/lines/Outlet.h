// Outlet sends frames to one client. Tests may change the delay at any time, and the frames still keep their order.
#pragma once

#include <deque>

#include "engine/socket/SocketLoop.h"
#include "services/Faults.h"

namespace services {

class Outlet {
 public:
  Outlet(engine::SocketLoop& loop, const Faults& faults, std::shared_ptr<engine::Line> line)
      : loop_(&loop), faults_(&faults), line_(std::move(line)) {}

  // Only for the loop's thread.
  void operator()(engine::Frame frame) const {
    const std::chrono::milliseconds delay = faults_->LineDelay();
    if (delay.count() == 0 && late_->empty()) return line_->Send(frame);
    late_->push_back(std::move(frame));
    loop_->After(delay, [line = line_, late = late_] {  // each call sends the oldest frame
      if (late->empty()) return;
      line->Send(late->front());
      late->pop_front();
    });
  }

  // Flush sends at once what is late.
  void Flush() const {
    for (const engine::Frame& frame : std::exchange(*late_, {})) line_->Send(frame);
  }

 private:
  engine::SocketLoop* loop_;
  const Faults* faults_;
  std::shared_ptr<engine::Line> line_;
  std::shared_ptr<std::deque<engine::Frame>> late_ = std::make_shared<std::deque<engine::Frame>>();
};

}  // namespace services
