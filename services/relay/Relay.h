// Relay is a lobby of rooms in which matches are played. It has a thread of its own, because the game server's thread
// stands still for a moment when it writes its file, and a match must not. The relay believes no client: the game
// server says whose token a line shows and which hero fights, and an address that a client names is never called.
#pragma once

#include <list>
#include <map>

#include "engine/core/FunctionRef.h"
#include "services/lines/Door.h"
#include "services/lines/Outlet.h"
#include "services/relay/Room.h"

namespace services {

class Design;
class Office;
class Site;

class Relay {
 public:
  Relay(Site& site, const Office& office, MatchPace pace);
  ~Relay();

  int Port() const { return port_; }
  // DropAll cuts every line without a message, for tests.
  void DropAll();
  size_t Rooms();

 private:
  // Guest is one line and the player at its other end.
  struct Guest {
    uint64_t serial = 0;
    std::shared_ptr<engine::Line> line{};
    Outlet send;
    std::string userID{}, nickname{};
    std::weak_ptr<Room> room{};
    uint64_t joining = 0;  // the attempt to join that the game server is checking; 0 for none
    std::string address{};
    Quota quota;
  };

  void Accept(std::shared_ptr<engine::Line> line);
  void Receive(Guest& guest, const engine::Frame& frame);
  void Handle(Guest& guest, const engine::Frame& frame);
  void Serve(Guest& guest, uint32_t id, const std::string& request, const json::object& body);
  void Drop(Guest& guest);
  Guest* Find(uint64_t serial);

  void Greet(Guest& guest, uint32_t id, const json::object& user);
  void JoinAny(Guest& guest, uint32_t id, const json::object& body);
  void Create(Guest& guest, uint32_t id, const json::object& body);
  void Rejoin(Guest& guest, uint32_t id, const json::object& body);
  void Leave(Guest& guest);

  // WithEntrant asks the game server which hero fights, and calls `next` if the guest still wants to join. Otherwise it
  // sends the hero home.
  void WithEntrant(Guest& guest, uint32_t id, const json::object& body, int scene,
                   std::function<void(Guest&, Entrant)> next);
  // FindRoom finds a room that takes this player; null if there is none.
  Room* FindRoom(int maxPlayers, const Entrant& entrant, engine::FunctionRef<bool(const json::object& listed)> fits);
  std::string UnusedName();
  void Enter(Guest& guest, uint32_t id, Room& room, Entrant entrant, bool created);
  void Reply(Guest& guest, uint32_t id, json::object body);
  void Refuse(Guest& guest, uint32_t id, int code, const std::string& why);
  void Sweep();

  class Desk;

  Site& site_;
  const Office& office_;
  const MatchPace pace_;
  std::unique_ptr<Desk> desk_;
  std::list<Guest> guests_;
  std::map<std::string, std::shared_ptr<Room>> rooms_;
  uint64_t lastGuest_ = 0, lastAttempt_ = 0, lastRoom_ = 0;
  engine::SocketLoop loop_;
  int port_ = 0;
};

}  // namespace services
