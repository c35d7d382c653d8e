/*
 * Keeps one line to a server and matches replies to requests by id. Public methods post their work
 * to the loop's thread, which alone touches the line, the listeners and the unanswered requests;
 * only the state is shared, as an atomic. Frames arrive in Receive, and every loss of the line
 * goes through Lose, which drops the open requests and reports the new state.
 */
#include "engine/socket/SocketClient.h"

#include <boost/json/object.hpp>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

namespace engine {
namespace {

SocketState StateAfter(LineEnd end) {
  if (end == LineEnd::ClosedByPeer) return SocketState::Disconnected;
  return end == LineEnd::Silence ? SocketState::Timeout : SocketState::Error;
}

}  // namespace

SocketClient::SocketClient(StateCallback stateChanged, LineTimes times)
    : stateChanged_(std::move(stateChanged)), loop_(times) {}

SocketClient::~SocketClient() {
  loop_.Call([] {});  // waits for the loop, so that requests which were just made are sent
  // The thread must have ended before the members declared after `loop_` are destroyed, because
  // its work uses them.
  loop_.Stop();
}

void SocketClient::Open(const std::string& host, int port, std::function<void()> opened) {
  if (state_ == SocketState::Connecting || state_ == SocketState::Connected) return;
  // The state changes before anything is posted, so a second Open right after this one is ignored.
  Report(SocketState::Connecting, "");
  loop_.Post([this, host, port, opened = std::move(opened)] {
    // Listeners added after Open are posted behind this work and survive it, while those added
    // before are dropped.
    listeners_.clear();
    everyPush_ = nullptr;
    line_ = loop_.Connect(host, port);
    line_->opened = [this, opened] {
      Report(SocketState::Connected, "");
      if (opened) opened();
    };
    line_->received = [this](const Frame& frame) { Receive(frame); };
    line_->ended = [this](LineEnd end, const std::string& reason) { Lose(StateAfter(end), reason); };
  });
}

bool SocketClient::Handshake(const boost::json::object& user, Callback answered, Patience patience) {
  return Ask({FrameKind::Handshake, 0, "", boost::json::serialize(user)}, std::move(answered), patience);
}

bool SocketClient::Request(const std::string& route, const boost::json::object& body, Callback answered,
                           Patience patience) {
  return Ask({FrameKind::Request, 0, route, boost::json::serialize(body)}, std::move(answered), patience);
}

void SocketClient::On(const std::string& push, Callback listener) {
  loop_.Post([this, push, listener = std::move(listener)] { listeners_[push].push_back(listener); });
}

void SocketClient::OnEvery(NamedCallback listener) {
  loop_.Post([this, listener = std::move(listener)] { everyPush_ = listener; });
}

void SocketClient::Disconnect(const std::string& reason) {
  loop_.Call([&] {
    if (line_) Lose(SocketState::Disconnected, reason);
  });
}

bool SocketClient::Ask(Frame frame, Callback answered, Patience patience) {
  if (state_ != SocketState::Connected || !frame.Fits()) return false;
  loop_.Post([this, frame = std::move(frame), answered = std::move(answered), patience]() mutable {
    // The line may have been lost since the check in the caller's thread. The request is then
    // dropped without an answer.
    if (!line_) return;
    frame.id = ++lastId_;
    unanswered_[frame.id] = std::move(answered);
    line_->Send(frame);
    if (patience) loop_.After(*patience, [this, id = frame.id] { Expire(id); });
  });
  return true;
}

// The timer is not cancelled by an answer, so it looks whether the id is still waiting. Ids go on
// counting across lines, so a timer from an earlier line does not hit a new request.
void SocketClient::Expire(uint32_t id) {
  if (unanswered_.contains(id)) Lose(SocketState::Timeout, "no answer");
}

void SocketClient::Receive(const Frame& frame) {
  boost::json::error_code error;
  boost::json::value body = boost::json::parse(frame.body, error);
  // Text that cannot be parsed leaves a null value, so this one check covers it, too.
  if (!body.is_object()) return Lose(SocketState::Error, "malformed message");

  if (frame.kind == FrameKind::Kick) return Lose(SocketState::Disconnected, frame.body);
  if (frame.kind == FrameKind::Push && everyPush_) everyPush_(frame.name, body.get_object());
  if (frame.kind == FrameKind::Reply) {
    // The request is taken out before its callback runs, as the callback may call Disconnect,
    // which clears the map.
    const auto request = unanswered_.extract(frame.id);
    if (request && request.mapped()) request.mapped()(std::move(body.get_object()));
  } else if (const auto push = listeners_.find(frame.name); frame.kind == FrameKind::Push && push != listeners_.end()) {
    for (const Callback& listener : push->second) listener(body.get_object());
  }
}

void SocketClient::Lose(SocketState how, const std::string& reason) {
  // `line_` must be set. It is emptied before the callbacks run, and a line closed this way does
  // not call `ended`, so the loss is not reported twice.
  std::exchange(line_, nullptr)->Close();
  unanswered_.clear();
  if (how != SocketState::Timeout) return Report(how, reason);
  state_ = SocketState::Closed;  // set only once, as another thread may call Open when it hears of the Timeout
  stateChanged_(how, reason);
  // If the callback has called Open, the state is already Connecting and Closed would be wrong.
  if (state_ == SocketState::Closed) stateChanged_(SocketState::Closed, reason);
}

void SocketClient::Report(SocketState state, const std::string& reason) {
  state_ = state;
  stateChanged_(state, reason);
}

}  // namespace engine
