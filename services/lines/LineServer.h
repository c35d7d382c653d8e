// LineServer is the base of the socket servers. It has the port, the peers, the handshake that must come first, and the
// faults of tests. All of it runs on the loop's thread.
#pragma once

#include <deque>
#include <list>

#include "engine/socket/SocketLoop.h"
#include "services/Answer.h"
#include "services/lines/Outlet.h"
#include "services/lines/Turns.h"

namespace services {

class Site;

struct Peer {
  std::shared_ptr<engine::Line> line{};
  Outlet send;
  std::string address{};
  std::deque<engine::Frame> waiting{};  // its requests that are not answered yet
  bool introduced = false;              // it has sent a handshake, valid or not
  bool greeted = false;
  uint64_t serial = 0;
  std::string userID{};  // of the account whose token the handshake showed
  bool signedIn = false;
};

class LineServer {
 public:
  LineServer(const LineServer&) = delete;
  virtual ~LineServer() = default;

  int Port() const { return port_; }
  void DropAll();

 protected:
  // `type` is the server's name in the answer to a handshake, such as "gate".
  LineServer(engine::SocketLoop& loop, Turns& turns, Site& site, std::string type);

  virtual Answer Greet(Peer& peer, const json::object& user) = 0;
  virtual Answer Serve(Peer& peer, const std::string& route, const json::object& body) = 0;
  virtual void Left(Peer&) {}

  // Push to the peer that is being answered sends the push behind the answer.
  void Push(Peer& peer, const std::string& name, const json::object& body);
  // PushAheadOfAnswer sends the pushes that have gathered so far at once.
  void PushAheadOfAnswer(Peer& peer);
  // Kick deletes the peer, so it must not be used afterwards.
  void Kick(Peer& peer, int reason);

 private:
  void Accept(std::shared_ptr<engine::Line> line);
  Peer* Find(uint64_t serial);
  void ExpectNextStep(const Peer& peer);
  void DropDoubleOf(const Peer& peer);
  void Receive(Peer& peer, engine::Frame frame);
  bool ServeSoon(const Peer& peer);
  void ServeNext(uint64_t serial);
  void Reply(Peer& peer, const engine::Frame& frame);
  Answer Handle(Peer& peer, const engine::Frame& frame);
  // CutShort removes the frames from the first one on at which a fault cuts the line; true if there is one.
  bool CutShort(std::vector<engine::Frame>& frames, bool atAnswer);
  void Send(Peer& peer, std::vector<engine::Frame> frames, std::chrono::milliseconds delay = {});
  void Drop(Peer& peer);

  engine::SocketLoop& loop_;
  Turns& turns_;
  Site& site_;
  uint64_t accepted_ = 0;
  std::string type_;
  std::list<Peer> peers_;
  Peer* answering_ = nullptr;
  std::vector<engine::Frame> behindAnswer_;
  int port_;
};

// TextAt returns the text under a key of a client's message, or an empty one.
std::string TextAt(const json::object& message, std::string_view key);

}  // namespace services
