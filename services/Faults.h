// Lets tests make the servers misbehave. A step is a route ("connector.loginHandler.login"), a handshake
// ("gate.handshake", "connector.handshake", "gate_chat.handshake", "connector_chat.handshake") or the path of an HTTP
// request ("/servers"). Of the relay it is a request or an event's number ("relay.JoinAny", "relay.32"), at which a
// line can only be cut. A line can also be dropped at a push that follows an answer ("OnPushEnd"). Each fault acts the
// next `times` that its step comes up. Usable from any thread.
#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace services {

struct Fault {
  enum class Kind { Drop, DropAnswer, DropRest, Late, Code, Text };

  std::string step{};
  int times = 1;
  Kind kind = Kind::Drop;
  std::chrono::milliseconds delay{};
  int code = 0;
  std::string text{};
  double sentShare = 0.5;  // of an HTTP answer that is cut
  int round = 0;           // how often the faults had been cleared when it was added
};

class Faults {
 public:
  // The line is cut instead of the step being carried out. An HTTP answer is cut after half its bytes.
  void DropAt(std::string step, int times = 1);
  // The same for an HTTP answer, after this share of its bytes.
  void CutAfter(std::string step, double sentShare);
  // The step is carried out, and the line is cut before its answer.
  void DropAfter(std::string step);
  // The line is cut once at each route that players use after their sign-in: instead of the step, before its answer, or
  // (DropRest) between the answer and the pushes that follow it. Until Clear. Those where it has been are spared.
  void DropOnceAtEach(Fault::Kind how, const std::set<std::string>& spared = {"logic.userHandler.userInfo"});
  std::set<std::string> DroppedAt();
  // The step is carried out at once, but its answer waits.
  void AnswerLate(std::string step, std::chrono::milliseconds delay, int times = 1);
  // The same for good, while the line itself stays alive.
  void NeverAnswer(std::string step, int times = 1) { AnswerLate(std::move(step), std::chrono::hours(24), times); }
  // The step is refused with this code; over HTTP it is the status.
  void AnswerWith(std::string step, int code, int times = 1);
  // The step is answered with this body, which need not make sense.
  void AnswerText(std::string step, std::string text, int times = 1);
  // Every reply and push takes this long from now on.
  void DelayLines(std::chrono::milliseconds delay) { lineDelay_ = delay; }
  // Also lets the late HTTP answers go.
  void Clear();

  // For the servers.
  std::optional<Fault> Take(const std::string& step);
  // Sleeps, but no longer than until the next Clear.
  void Wait(const Fault& fault);
  std::chrono::milliseconds LineDelay() const { return lineDelay_; }

 private:
  void Add(Fault fault);

  std::mutex mutex_;
  std::vector<Fault> waiting_;
  std::optional<Fault::Kind> atEach_;
  std::set<std::string> dropped_;  // by that
  int round_ = 0;
  std::condition_variable cleared_;
  std::atomic<std::chrono::milliseconds> lineDelay_{};
};

}  // namespace services
