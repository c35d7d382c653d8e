// Who waits for the platform's login: the login scene while it is up, else nobody.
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
