// AppConfig says how this copy of the game presents itself to the servers, and where the servers are. The channel and
// the sign-in fill most of it.
#pragma once

#include <chrono>

#include "game/Common.h"

namespace game {

// How this copy of the game was distributed.
enum class Channel { Self_9 = 9999, Self, Google, Maze, Smartisan, Steam, Dev = 20000 };
ENUM(Channel, Self_9, Self, Google, Maze, Smartisan, Steam, Dev)

// The provider of the account that the player signs in with.
enum class LoginChannel { Dev = 90001, WeChat, Maze, Steam, Google, Facebook };
ENUM(LoginChannel, Dev, WeChat, Maze, Steam, Google, Facebook)

struct AppConfig : Hookable {
  // Current starts with the settings of the deployment, from "settings.json" in the persistent folder. That file may
  // also name the "authority" whose certificates the servers show.
  static AppConfig& Current();
  // FollowSettings reads "settings.json" again if it has changed, as it does when the local services come back at
  // another address.
  static void FollowSettings();

  // Settings of the deployment.
  std::string urlDir;                   // the directory service
  std::string urlRes;                   // the update check
  std::string urlGoogle, urlGooglePay;  // the servers of the two Google channels: scheme, host and port
  std::string updateKey;                // the public key that every update must be signed with
  std::string analyticsAppId;
  std::string appID = "tarnmoor";
  std::string urlLogin_f2 = "https://{0}:{1}/login";  // {0} is the host, {1} the port
  std::chrono::milliseconds signInPatience{15000};    // how long a step of the sign-in may stay unanswered

  Channel channelID = Channel::Dev;
  LoginChannel loginChannelID = LoginChannel::Dev;
  std::vector<LoginChannel> loginChannelIDs{LoginChannel::Dev};  // offered by the login window

  // What the directory service has answered.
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
