// All local servers in one object, on free ports of the loopback address and on threads of their own. The program
// marrowick-services makes one, and so can any test. Its methods may be called from any thread.
#pragma once

#include <boost/json/fwd.hpp>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "services/Faults.h"
#include "services/web/LoginRoutes.h"

namespace services {

struct Account;

struct Options {
  std::filesystem::path home{};            // gets settings.json for the game, and a folder "services"
  std::filesystem::path content{};         // by default the package beside the program
  double speed = 1;                        // seconds of the game in a real one; 0 leaves time to SkipTime
  std::vector<std::string> gameMasters{};  // the names that may use "gm." routes
};

class Services {
 public:
  // Throws if it cannot start, or if other services use the same home.
  explicit Services(Options options);
  ~Services();

  std::string Url(const std::string& path = "") const;
  std::filesystem::path AuthorityFile() const;
  int GatePort() const;
  int GamePort() const;
  int ChatGatePort() const;
  WebServer& Web();

  // What the login server does with a typed name. An unknown one gets a new motel.
  Login SignIn(const std::string& name);

  // For tests.
  services::Faults& Faults();
  void DropLines();
  void Kick(const std::string& userID, int reason);
  void Push(const std::string& userID, const std::string& name, const boost::json::object& body);
  void SkipTime(int seconds);
  void WithAccount(const std::string& userID, const std::function<void(Account&)>& readOrChange);
  size_t PlayersOnline();

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace services
