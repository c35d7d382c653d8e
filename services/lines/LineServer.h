// What the socket servers share: a port, its peers, the handshake that must come first, and the faults of tests.
// Everything here runs on the loop's thread.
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
  std::deque<engine::Frame> waiting{};  // what he has asked, and has not been answered
  bool introduced = false;              // he has said who he is, whether it is true or not
  bool greeted = false;
  uint64_t serial = 0;
  std::string userID{};  // whose token the handshake showed
  bool signedIn = false;
};

class LineServer {
 public:
  LineServer(const LineServer&) = delete;
  virtual ~LineServer() = default;

  int Port() const { return port_; }
  void DropAll();

 protected:
  // The type is what the handshake answers, such as "gate".
  LineServer(engine::SocketLoop& loop, Turns& turns, Site& site, std::string type);

  virtual Answer Greet(Peer& peer, const json::object& user) = 0;
  virtual Answer Serve(Peer& peer, const std::string& route, const json::object& body) = 0;
  virtual void Left(Peer&) {}

  // A push to the peer that is being answered follows the answer.
  void Push(Peer& peer, const std::string& name, const json::object& body);
  // Sends those that have gathered so far at once.
  void PushAheadOfAnswer(Peer& peer);
  // The peer is gone when this returns; not for the one that is being answered.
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
  // Takes out the frames from where a fault cuts the line, and says whether one does.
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

// The text under a key of a message from outside; empty if there is none.
std::string TextAt(const json::object& message, std::string_view key);

}  // namespace services
