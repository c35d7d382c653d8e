// LoginInfo says who is signed in: what the platform, the login server and the chosen game server call this player.
#pragma once

#include "game/Common.h"

namespace game {

class LoginInfo : public Hookable {
 public:
  std::string LoginID;  // on the login server
  std::string UserID;   // on the game server
  std::string Code;     // the platform's authorisation code, or the typed name
  std::string OpenID;
  std::string Token;  // a secret: never logged, shown or stored in the clear
  std::string Nickname;
  std::string Time;
  std::string Sign;

  void Clone(const LoginInfo& other) {
    HOOK_INLINE(&LoginInfo::Clone, this, other);
    *this = other;
  }

  FIELDS(LoginInfo, LoginID, UserID, Code, OpenID, Token, Nickname, Time, Sign)
};

}  // namespace game
