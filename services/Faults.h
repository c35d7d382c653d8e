// Faults lets tests make the servers misbehave. A fault names a step: a route ("connector.loginHandler.login"), a
// handshake ("gate.handshake", "connector.handshake", "gate_chat.handshake", "connector_chat.handshake") or the path of
// an HTTP request ("/servers"). Steps of the relay are a request's name or an event's number ("relay.JoinAny",
// "relay.32"); there, a fault can only cut the line. A line can also be cut at a push that follows an answer
// ("OnPushEnd"). Each fault acts the next `times` that its step comes up. All methods may be called from any thread.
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
  double sentShare = 0.5;  // of a cut HTTP answer's bytes
  int round = 0;           // the number of calls of Clear before the fault was added
};

class Faults {
 public:
  // DropAt cuts the line instead of carrying the step out. An HTTP answer is cut after half its bytes.
  void DropAt(std::string step, int times = 1);
  // CutAfter cuts an HTTP answer after this share of its bytes.
  void CutAfter(std::string step, double sentShare);
  // DropAfter carries the step out, and cuts the line before the answer.
  void DropAfter(std::string step);
  // DropOnceAtEach cuts the line once at each route that is used after the sign-in: instead of the step, before its
  // answer, or (DropRest) between the answer and the pushes that follow it. This lasts until Clear. Routes in `spared`
  // are left alone; DroppedAt returns those at which a line has been cut.
  void DropOnceAtEach(Fault::Kind how, const std::set<std::string>& spared = {"logic.userHandler.userInfo"});
  std::set<std::string> DroppedAt();
  // AnswerLate carries the step out at once, but delays the answer.
  void AnswerLate(std::string step, std::chrono::milliseconds delay, int times = 1);
  // NeverAnswer carries the step out and holds the answer back for good, while the line stays alive.
  void NeverAnswer(std::string step, int times = 1) { AnswerLate(std::move(step), std::chrono::hours(24), times); }
  // AnswerWith refuses the step with this code; over HTTP, the code is the status.
  void AnswerWith(std::string step, int code, int times = 1);
  // AnswerText answers the step with this body, which need not make sense.
  void AnswerText(std::string step, std::string text, int times = 1);
  // DelayLines delays every later request, reply and push.
  void DelayLines(std::chrono::milliseconds delay) { lineDelay_ = delay; }
  // Clear also releases the HTTP answers that are being delayed.
  void Clear();

  // Take, Wait and LineDelay are for the servers.
  std::optional<Fault> Take(const std::string& step);
  // Wait sleeps for the fault's delay, but no longer than until the next Clear.
  void Wait(const Fault& fault);
  std::chrono::milliseconds LineDelay() const { return lineDelay_; }

 private:
  void Add(Fault fault);

  std::mutex mutex_;
  std::vector<Fault> waiting_;
  std::optional<Fault::Kind> atEach_;
  std::set<std::string> dropped_;  // the routes at which `atEach_` has struck
  int round_ = 0;
  std::condition_variable cleared_;
  std::atomic<std::chrono::milliseconds> lineDelay_{};
};

}  // namespace services
