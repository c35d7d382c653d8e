// The directory, the login server and the log server, as routes of the one web server.
#pragma once

#include <filesystem>
#include <functional>
#include <string>

namespace services {

class WebServer;

struct Login {
  std::string userID{}, token{}, nickname{};
  std::string refusal{};   // for the player to read; empty on success
  std::string namesake{};  // or this, if his name is new, and yet looks like that: does he want a motel of his own?
};

// All are called on the web server's threads.
struct LoginDesk {
  std::function<Login(const std::string& name, bool wantsOwnMotel, const std::string& address)> byName;
  std::function<Login(const std::string& token)> byToken;
  std::function<bool(const std::string& loginID)> knows;
};

// Below `urlDir`: "/login" names the login server, "/servers" the gates.
void AddDirectoryRoutes(WebServer& web, int gatePort, int chatGatePort, int relayPort);
// "/login/login" takes a name, "/login/last" a token, "/login/userserver" gives the user id.
void AddLoginRoutes(WebServer& web, LoginDesk desk);
// "/log" and "/feedback" append what they are sent to the file.
void AddLogRoutes(WebServer& web, std::filesystem::path file);

}  // namespace services
