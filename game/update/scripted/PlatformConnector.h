// PlatformConnector is a second, small bridge to the activity, for platform logins that scripts start. Its answers are
// JSON.
#pragma once

#include "game/Common.h"

namespace game {

class JsonObject;

struct PlatformConstants {
  static constexpr const char* KEY_COMMAND_ID = "command";
  static constexpr const char* KEY_MESSAGE = "message";
  static constexpr const char* KEY_STATUS = "status";
  static constexpr int STATUS_OK = 0;
  static constexpr int STATUS_ERR = 1;
  static constexpr const char* COMMAND_SEND_AUTH_RESP_USER_INFO = "send_auth_resp_user_info";
  static constexpr const char* COMMAND_WX_NOT_FOUND = "wx_not_found";
  static constexpr const char* COMMAND_LOGOUT = "logout";
  static constexpr const char* USERINFO_KEY_CODE = "code";
  static constexpr const char* USERINFO_KEY_ID = "id";
  static constexpr const char* USERINFO_KEY_TIME = "time";
  static constexpr const char* USERINFO_KEY_SIGN = "sign";
  static constexpr const char* USERINFO_KEY_ERR_CODE = "errCode";
};

class PlatformConnector : public Entry {
 public:
  FIELDS(PlatformConnector)

  // GetInstance also makes the object that receives the answers, which stays for the rest of the run.
  static PlatformConnector& GetInstance();
  static void Destroy();

  void Login();
  void Logout();
  void Log(const std::string& level, const std::string& message);
};

class PlatformConnectorBehaviour : public Component {
 public:
  FIELDS(PlatformConnectorBehaviour)

  // Malformed answers are ignored.
  void OnBrevanePlatformMessage(const std::string& text);
  void OnCall(std::string_view method, const std::string& argument) override;

 private:
  void SendSDKLoginSuccess(const JsonObject& message);
  void SendSDKLoginFail(const JsonObject& message);
};

}  // namespace game
