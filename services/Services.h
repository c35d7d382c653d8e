// Services runs all local servers in one object, on free ports of the loopback address and on threads of its own. The
// program marrowick-services makes one, and so can any test. All methods may be called from any thread.
#pragma once

#include <boost/json/fwd.hpp>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "services/Faults.h"
#include "services/Options.h"
#include "services/web/LoginRoutes.h"

namespace services {

struct Account;
struct Telling;
class Office;
class Player;

class Services {
 public:
  // The constructor throws if the services cannot start, or if other services use the same home.
  explicit Services(Options options);
  ~Services();

  std::string Url(const std::string& path = "") const;
  std::filesystem::path AuthorityFile() const;
  int GatePort() const;
  int GamePort() const;
  int ChatGatePort() const;
  int RelayPort() const;
  WebServer& Web();
  const services::Office& Office() const;

  // SignIn does what the login server does with a typed name: an unknown name gets a new motel.
  Login SignIn(const std::string& name);

  // All methods from here on are for tests.
  services::Faults& Faults();
  void DropLines();
  void DropMatchLines();
  void Kick(const std::string& userID, int reason);
  void Push(const std::string& userID, const std::string& name, const boost::json::object& body);
  void SkipTime(int seconds);
  // WithPlayer works on a draft, like a request: listeners hear of the changes, and a connected game gets the pushes.
  void WithPlayer(const std::string& userID, const std::function<void(Player&)>& readOrChange);
  // WithAccount works on the stored account itself: no time passes, and nothing is pushed.
  void WithAccount(const std::string& userID, const std::function<void(Account&)>& readOrChange);
  // WouldTell returns what a sign-in would send now. It changes nothing and pushes nothing.
  Telling WouldTell(const std::string& userID);
  size_t PlayersOnline();

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace services
