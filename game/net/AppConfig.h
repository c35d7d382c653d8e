// What the application calls itself and where its servers are. The channel and the sign-in fill most of it.
#pragma once

#include <chrono>

#include "game/Common.h"

namespace game {

// How this copy of the game was distributed.
enum class Channel { Self_9 = 9999, Self, Google, Maze, Smartisan, Steam, Dev = 20000 };
ENUM(Channel, Self_9, Self, Google, Maze, Smartisan, Steam, Dev)

// Whose accounts the player signs in with.
enum class LoginChannel { Dev = 90001, WeChat, Maze, Steam, Google, Facebook };
ENUM(LoginChannel, Dev, WeChat, Maze, Steam, Google, Facebook)

struct AppConfig : Hookable {
  // At first the settings of the deployment, from "settings.json" in the persistent folder. That file may also name
  // the "authority" whose certificates the servers show.
  static AppConfig& Current();
  // Reads that file again if it has changed, as it does when the local services come back at another address.
  static void FollowSettings();

  // Settings of a deployment.
  std::string urlDir;                   // the directory service
  std::string urlRes;                   // the update check
  std::string urlGoogle, urlGooglePay;  // the servers of the two Google channels: scheme, host and port
  std::string updateKey;                // the public key that every update must be signed with
  std::string analyticsAppId;
  std::string appID = "tarnmoor";
  std::string urlLogin_f2 = "https://{0}:{1}/login";  // of host and port
  std::chrono::milliseconds signInPatience{15000};    // for the answer to one step, in real time

  Channel channelID = Channel::Dev;
  LoginChannel loginChannelID = LoginChannel::Dev;
  std::vector<LoginChannel> loginChannelIDs{LoginChannel::Dev};  // what the login window offers

  // What the directory has answered.
  std::string urlLogin, urlFeedback;
  int serverID = 0;
  std::string gateHost, pvpHost, chatHost;  // without a chat host there is no chat
  int gatePort = 0, pvpPort = 0, chatPort = 0;

  std::string UrlDirLogin() const { return urlDir + "/login"; }
  std::string UrlDirServers() const { return urlDir + "/servers"; }

  FIELDS(AppConfig, urlDir, urlRes, analyticsAppId, appID, urlLogin_f2, channelID, loginChannelID, loginChannelIDs,
         urlLogin, urlFeedback, serverID, gateHost, pvpHost, chatHost, gatePort, pvpPort, chatPort)
};

}  // namespace game
