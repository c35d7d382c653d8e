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
  std::string namesake{};  // set instead if the new name looks like this one; the game then asks
};

// LoginDesk answers the login routes. Its functions are called on the web server's threads.
struct LoginDesk {
  std::function<Login(const std::string& name, bool wantsOwnMotel, const std::string& address)> byName;
  std::function<Login(const std::string& token)> byToken;
  std::function<bool(const std::string& loginID)> knows;
};

// AddDirectoryRoutes serves, below `urlDir`, "/login" (names the login server) and "/servers" (names the gates).
void AddDirectoryRoutes(WebServer& web, int gatePort, int chatGatePort, int relayPort);
// AddLoginRoutes serves "/login/login" (takes a name, or a guest's code), "/login/last" (takes a token) and
// "/login/userserver" (gives the user id).
void AddLoginRoutes(WebServer& web, LoginDesk desk);
// AddLogRoutes serves "/log" and "/feedback", which append what they are sent to the file.
void AddLogRoutes(WebServer& web, std::filesystem::path file);

}  // namespace services
