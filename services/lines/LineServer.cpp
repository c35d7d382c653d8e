#include "services/lines/LineServer.h"

#include <boost/json/parse.hpp>

#include "engine/core/Log.h"
#include "services/Site.h"
#include "services/accounts/AccountStore.h"

namespace services {

using engine::Frame;
using engine::FrameKind;

namespace {

constexpr size_t kLongestBody = 1 << 16, kMostBytesWaiting = 1 << 18, kMostOfAStranger = 8;

// AsksTooMuch limits the requests that wait: a peer that has not signed in needs few, and a player's must not fill the
// memory.
bool AsksTooMuch(const Peer& peer) {
  size_t bytes = 0;
  for (const Frame& frame : peer.waiting) bytes += frame.body.size();
  return bytes > kMostBytesWaiting || (!peer.signedIn && peer.waiting.size() > kMostOfAStranger);
}

}  // namespace

LineServer::LineServer(engine::SocketLoop& loop, Turns& turns, Site& site, std::string type)
    : loop_(loop),
      turns_(turns),
      site_(site),
      type_(std::move(type)),
      port_(site.OpenPort(type_, [this](int formerPort) {
        return loop_.Listen([this](std::shared_ptr<engine::Line> line) { Accept(std::move(line)); }, formerPort);
      })) {}

void LineServer::DropAll() {
  while (!peers_.empty()) Drop(peers_.front());
}

void LineServer::Push(Peer& peer, const std::string& name, const json::object& body) {
  Frame push{FrameKind::Push, 0, name, ToJsonText(body)};
  if (&peer == answering_) return behindAnswer_.push_back(std::move(push));
  Send(peer, {std::move(push)});
}

void LineServer::PushAheadOfAnswer(Peer& peer) {
  if (!behindAnswer_.empty()) Send(peer, std::exchange(behindAnswer_, {}));
}

void LineServer::Kick(Peer& peer, int reason) {
  peer.line->Send({FrameKind::Kick, 0, "", ToJsonText(json::object{{"reason", reason}})});
  Drop(peer);
}

void LineServer::Accept(std::shared_ptr<engine::Line> line) {
  const std::string address = line->Address();
  const auto standingOf = [](const Peer& peer) { return peer.userID.empty() ? Standing::Stranger : Standing::Known; };
  if (Peer* leaving = FindClientToDrop(peers_, address, site_.mostLines, standingOf)) Drop(*leaving);
  Peer& peer = peers_.emplace_back(Peer{.line = line, .send = {loop_, site_.faults, line}, .address = address});
  peer.line->received = [this, &peer](Frame frame) { Receive(peer, std::move(frame)); };
  peer.line->ended = [this, &peer](engine::LineEnd, const std::string&) {
    const bool hasATurn = (peer.signedIn || !peer.waiting.empty()) && ServeSoon(peer);
    if (!hasATurn) Drop(peer);
  };
  peer.serial = ++accepted_;
  ExpectNextStep(peer);
}

Peer* LineServer::Find(uint64_t serial) {
  const auto found = std::ranges::find(peers_, serial, &Peer::serial);
  return found == peers_.end() ? nullptr : &*found;
}

// A new peer has `patience` for the handshake, and as long again to sign in. Heartbeats don't extend that, or they
// alone would hold a line for ever. A gate signs nobody in, so a peer must have left it by then.
void LineServer::ExpectNextStep(const Peer& peer) {
  loop_.After(site_.patience, [this, serial = peer.serial, greeted = peer.greeted] {
    if (Peer* late = Find(serial); late && late->greeted == greeted && !late->signedIn) Drop(*late);
  });
}

// DropDoubleOf drops another line of the same account that has not signed in either. Otherwise one account could hold
// any number of lines by handshakes alone.
void LineServer::DropDoubleOf(const Peer& peer) {
  const auto isDouble = [&](const Peer& other) {
    return &other != &peer && !other.signedIn && !other.userID.empty() && other.userID == peer.userID;
  };
  if (const auto found = std::ranges::find_if(peers_, isDouble); found != peers_.end()) Drop(*found);
}

void LineServer::Receive(Peer& peer, Frame frame) {
  const bool serves = frame.kind == FrameKind::Handshake || frame.kind == FrameKind::Request;
  if (!serves) return Drop(peer);
  if (frame.body.size() > kLongestBody) {  // it will be refused, and takes no memory until then
    frame.body.clear();
    frame.body.shrink_to_fit();
  }
  // The first handshake is answered at once, without a turn, because it decides whether the peer may stay.
  if (frame.kind == FrameKind::Handshake && !std::exchange(peer.introduced, true)) return Reply(peer, frame);
  peer.waiting.push_back(std::move(frame));
  if (AsksTooMuch(peer) || !ServeSoon(peer)) Drop(peer);
}

// All lines of an account share their turns, as one client.
bool LineServer::ServeSoon(const Peer& peer) {
  return turns_.Add(peer.userID.empty() ? fmt::format("{} {}", type_, peer.serial) : peer.userID,
                    [this, serial = peer.serial] {
                      const std::chrono::milliseconds delay = site_.faults.LineDelay();
                      if (delay.count() == 0) return ServeNext(serial);
                      loop_.After(delay, [this, serial] { ServeNext(serial); });
                    });
}

// A peer that has hung up keeps one turn more than it has messages. So all its requests are still carried out, and the
// last turn drops it.
void LineServer::ServeNext(uint64_t serial) {
  Peer* peer = Find(serial);
  if (!peer) return;
  if (peer->waiting.empty()) return Drop(*peer);
  const Frame frame = std::move(peer->waiting.front());
  peer->waiting.pop_front();
  Reply(*peer, frame);
}

void LineServer::Reply(Peer& peer, const Frame& frame) {
  const bool handshake = frame.kind == FrameKind::Handshake;
  const std::optional<Fault> fault = site_.faults.Take(handshake ? type_ + ".handshake" : frame.name);
  const auto is = [&](Fault::Kind kind) { return fault && fault->kind == kind; };
  if (is(Fault::Kind::Drop)) return Drop(peer);
  if (is(Fault::Kind::Text)) return Send(peer, {{FrameKind::Reply, frame.id, "", fault->text}});

  answering_ = &peer;
  Answer answer = is(Fault::Kind::Code) ? static_cast<Code>(fault->code) : Handle(peer, frame);
  answering_ = nullptr;
  answer.body["code"] = static_cast<int>(answer.code);
  if (handshake) answer.body["type"] = type_;

  std::vector<Frame> frames = std::exchange(behindAnswer_, {});
  frames.insert(frames.begin(), {FrameKind::Reply, frame.id, "", ToJsonText(answer.body)});
  if (is(Fault::Kind::DropRest)) frames.resize(1);
  const bool cut = CutShort(frames, is(Fault::Kind::DropAnswer)) || is(Fault::Kind::DropRest);
  Send(peer, std::move(frames), fault ? fault->delay : std::chrono::milliseconds::zero());
  if (!cut) return;
  peer.send.Flush();  // what comes before the cut arrives
  Drop(peer);
}

bool LineServer::CutShort(std::vector<Frame>& frames, bool atAnswer) {
  const auto isLost = [&](const Frame& frame) {
    return frame.kind == FrameKind::Reply ? atAnswer : site_.faults.Take(frame.name).has_value();
  };
  const auto firstLost = std::find_if(frames.begin(), frames.end(), isLost);
  const bool cut = firstLost != frames.end();
  frames.erase(firstLost, frames.end());
  return cut;
}

Answer LineServer::Handle(Peer& peer, const Frame& frame) {
  json::error_code error;
  const json::value body = json::parse(frame.body, error);
  if (!body.is_object()) return Code::BadRequest;
  try {
    if (frame.kind == FrameKind::Request) {
      return peer.greeted ? Serve(peer, frame.name, body.get_object()) : Code::NotSignedIn;
    }
    if (peer.greeted) return Code::BadRequest;
    Answer answer = Greet(peer, body.get_object());
    peer.greeted = answer.code == Code::Ok;
    if (peer.greeted) {
      DropDoubleOf(peer);
      ExpectNextStep(peer);
    }
    return answer;
  } catch (const NotSaved& failure) {
    engine::Log::Error("\"{}\" has not happened: {}", frame.name, failure.what());
    return Code::NotSaved;
  } catch (const std::exception& failure) {
    engine::Log::Error("The {} failed at \"{}\": {}", type_, frame.name, failure.what());
    return Code::ServerError;
  }
}

void LineServer::Send(Peer& peer, std::vector<Frame> frames, std::chrono::milliseconds delay) {
  auto send = [out = peer.send, frames = std::move(frames)] {
    for (const Frame& frame : frames) out(frame);
  };
  if (delay.count() == 0) return send();
  loop_.After(delay, std::move(send));
}

void LineServer::Drop(Peer& peer) {
  std::list<Peer> leaving;  // taken off the list first, whatever Left does
  const auto place = std::find_if(peers_.begin(), peers_.end(), [&](const Peer& other) { return &other == &peer; });
  leaving.splice(leaving.end(), peers_, place);
  peer.line->Close();
  Left(peer);
}

std::string TextAt(const json::object& message, std::string_view key) {
  const json::value* value = message.if_contains(key);
  return value && value->is_string() ? std::string(value->get_string()) : "";
}

}  // namespace services
