// The constants of the protocol between the game and its servers: codes, keys and the routes of the sign-in.
#pragma once

namespace game {

// A code other than OK is also the id of the text that explains it.
struct NetCode {
  static constexpr int OK = 200, ERROR = 500, OLD_CLIENT = 501;
  static constexpr int LOGIN_OK = 0;  // the login server's code for success
  // The only code that no server sends: the line was lost. It answers every request that was still waiting.
  static constexpr int LINE_LOST = 1015;
};

struct NetKey {
  static constexpr const char *STATUS = "status", *CODE = "code", *MESSAGE = "message", *REASON = "reason";
  static constexpr const char *APP_ID = "appID", *APP_VERSION = "appVersion", *RES_VERSION = "resVersion";
  static constexpr const char *CHANNEL_ID = "channelID", *LOGIN_CHANNEL_ID = "loginChannelID";
  static constexpr const char *USER_ID = "userID", *LOGIN_ID = "loginID", *OPEN_ID = "openID";
  static constexpr const char *TOKEN = "token", *NICKNAME = "nickname", *DISPLAY_ID = "displayID";
  static constexpr const char *SCORE = "score", *GAME_COUNT = "gameCount", *WIN_COUNT = "winCount";
  static constexpr const char *KILL_COUNT = "killCount";
  static constexpr const char *SERVER_ID = "serverID", *SERVER = "server", *SERVERS = "servers";
  static constexpr const char *PVP = "pvp", *LOGIC = "logic", *CHAT = "chat", *URL_FEEDBACK = "feedbackUrl";
  static constexpr const char *TYPE = "type", *HOST = "host", *PORT = "port";
  static constexpr const char *HTTP_HOST = "httpHost", *HTTP_PORT = "httpPort";
};

struct NetRoute {
  static constexpr const char *GATE_QUERY_ENTRY = "gate.gateHandler.queryEntry";
  static constexpr const char *CONNECTOR_LOGIN = "connector.loginHandler.login";
  static constexpr const char *GET_USER_INFO = "logic.userHandler.userInfo";
};

// The names by which servers introduce themselves in their handshakes.
struct NetServerType {
  static constexpr const char *GATE = "gate", *CONNECTOR = "connector";
  static constexpr const char *GATE_CHAT = "gate_chat", *CONNECTOR_CHAT = "connector_chat";
};

struct ServerStatus {
  static constexpr int OK = 0, MAINTENANCE = 1;
};

}  // namespace game
