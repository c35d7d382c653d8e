// SdkLoginListener receives the platform's login. The login scene is the listener while it is open; otherwise there is
// none.
#pragma once

#include "game/core/Provided.h"

namespace game {

class ISdkLoginListener {
 public:
  virtual ~ISdkLoginListener() = default;
  virtual void OnSDKLoginSuccess(bool isLastLogin) = 0;
  virtual void OnSDKLoginFail() = 0;
};

}  // namespace game
