// Who is connected, by which line, and in which channels.
#pragma once

#include <boost/json/object.hpp>
#include <functional>
#include <map>
#include <set>
#include <string>

namespace services {

enum class LineKind { Game, Chat };

// A player has at most one line of each kind.
struct Seat {
  std::string userID{};
  LineKind line = LineKind::Game;

  auto operator<=>(const Seat&) const = default;
};

class Audience {
 public:
  using Outlet = std::function<void(const std::string& name, const boost::json::object& body)>;

  void Add(const Seat& seat, Outlet outlet) { seats_[seat] = {std::move(outlet)}; }
  void Remove(const Seat& seat) { seats_.erase(seat); }
  bool Has(const Seat& seat) const { return seats_.contains(seat); }
  // The user ids of those whose game is connected.
  std::vector<std::string> Players() const;
  // Whether somebody looks at that player's game, as far as it has said. A new line begins with it.
  bool IsSeen(const std::string& userID) const;
  void SetSeen(const std::string& userID, bool isSeen);

  // A channel of a few is open to those alone who are invited; whoever no longer is leaves it.
  void Invite(const std::string& userID, const std::string& channel, bool invited);
  bool IsInvited(const std::string& userID, const std::string& channel) const;

  // These do nothing for an empty seat.
  void Push(const Seat& seat, const std::string& name, const boost::json::object& body) const;
  void Join(const Seat& seat, const std::string& channel, bool joins);

  bool IsIn(const Seat& seat, const std::string& channel) const;
  void Broadcast(const std::string& channel, const std::string& name, const boost::json::object& body) const;

 private:
  struct Taken {
    Outlet outlet{};
    std::set<std::string> channels{};
    bool isSeen = true;
  };

  std::map<Seat, Taken> seats_;
  std::set<std::pair<std::string, std::string>> invited_;  // a user id, and a channel
};

}  // namespace services
