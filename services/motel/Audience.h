// Audience knows which players are connected, by which line, and in which channels.
#pragma once

#include <boost/json/object.hpp>
#include <functional>
#include <map>
#include <set>
#include <string>

namespace services {

enum class LineKind { Game, Chat };

// Seat is one line of a player, who has at most one of each kind.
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
  // Players returns the user ids of the players whose game is connected.
  std::vector<std::string> Players() const;
  // IsSeen says whether the player looks at the game, as far as the game has said. On a new line it is true.
  bool IsSeen(const std::string& userID) const;
  void SetSeen(const std::string& userID, bool isSeen);

  // Invite opens a match's channel to a player, or closes it again and takes the player out.
  void Invite(const std::string& userID, const std::string& channel, bool invited);
  bool IsInvited(const std::string& userID, const std::string& channel) const;

  // Push and Join do nothing for a player without that line.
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
  std::set<std::pair<std::string, std::string>> invited_;  // user ids and channels
};

}  // namespace services
